// An SGraph whose host gives no X values.
#include "ScienceChart.h"

TEST(PointAxes, NumberThePointsAtTheBottomAndAtTheTop)
{
    const ScienceChart chart({600, 400});
    for (unsigned list : {QCP_faXDATA, QCP_daXDATA})
        QCvset(chart.Handle, list, nullptr, 0);
    // Each axis gets one subset of four points, the last subset going to the top.
    chart.Set({{QCP_nSUBSETS, 2}, {QCP_nPOINTS, 4}, {QCP_nLASTSUBSETS, 1}});
    const std::vector<float> y = {3, 1, 4, 1, 5, 9, 2, 6};
    QCvset(chart.Handle, QCP_faYDATA, y.data(), int(y.size()));
    ASSERT_TRUE(chart.Build());

    const RECT &graph = chart.Chart().GraphRect;
    std::vector<double> below, above;
    // A number that begins at or under the lower edge of the graph belongs to the bottom axis, and
    // the others count as the top one's.
    for (const ScienceChart::Number &number : chart.XNumbers())
        (number.Area.top >= graph.bottom ? below : above).push_back(number.Value);
    EXPECT_EQ(below, (std::vector<double>{1, 2, 3, 4}));
    EXPECT_EQ(above, below);
}
