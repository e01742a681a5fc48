// The numbers of linear X axes.
#include "ScienceChart.h"
#include "platform/kernel/Numbers.h"

#include <set>

// Whatever the values, with a power of ten taken out of them or without.
TEST(LinearXAxes, NumbersAreDistinctAndKeepTheirSize)
{
    const struct {
        double Low, High;
    } ranges[] = {{0, 5e8}, {1e5, 1.2e5}, {2460000, 2460001}, {1e9, 1e9 + 0.5}, {-3e12, 4e12}, {1e-9, 5e-8}};
    for (const auto &[low, high] : ranges) {
        for (int width : {300, 420, 3000}) {
            for (int exponents : {0, 1}) {
                SCOPED_TRACE(testing::Message()
                             << low << " to " << high << ", " << width << " wide, exponents " << exponents);
                const ScienceChart chart({width, width / 2});
                chart.SetData(1, {low, high}, {1, 2});
                chart.SetNumber(QCP_dNULLXVALUE, -1);
                chart.Set({{QCP_nAUTOEXPONENT, exponents}});
                ASSERT_TRUE(chart.Build());
                const SGraph &graph = chart.Chart();
                const std::vector<ScienceChart::Number> numbers = chart.XNumbers();
                EXPECT_GE(numbers.size(), 2u);
                std::set<std::string> texts;
                for (size_t i = 0; i < numbers.size(); ++i) {
                    const auto &[value, area] = numbers[i];
                    EXPECT_EQ(area.bottom - area.top, graph.AxisNumberSize().Height);
                    texts.insert(FormatNumber(graph.XDrawn.LabelFormat,
                                              TimesPowerOfTen(value, -graph.XAxis.Exponent)));
                    if (i > 1)
                        EXPECT_NEAR(value - numbers[i - 1].Value, numbers[1].Value - numbers[0].Value,
                                    (high - low) * 1e-3);
                }
                EXPECT_EQ(texts.size(), numbers.size());
            }
        }
    }
}

// A host may give no X values.
TEST(PointAxes, NumberThePointsAtTheBottomAndAtTheTop)
{
    const ScienceChart chart({600, 400});
    for (unsigned list : {QCP_faXDATA, QCP_daXDATA})
        QCvset(chart.Handle, list, nullptr, 0);
    chart.Set({{QCP_nSUBSETS, 2}, {QCP_nPOINTS, 4}, {QCP_nLASTSUBSETS, 1}});
    const std::vector<float> y = {3, 1, 4, 1, 5, 9, 2, 6};
    QCvset(chart.Handle, QCP_faYDATA, y.data(), int(y.size()));
    ASSERT_TRUE(chart.Build());

    const RECT &graph = chart.Chart().GraphRect;
    std::vector<double> below, above;
    for (const ScienceChart::Number &number : chart.XNumbers())
        (number.Area.top >= graph.bottom ? below : above).push_back(number.Value);
    EXPECT_EQ(below, (std::vector<double>{1, 2, 3, 4}));
    EXPECT_EQ(above, below);
}
