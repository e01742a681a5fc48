// Where values lie in the window. Built pictures test the way back; polar charts are in tests/polar.
#include "TestChart.h"

TEST(ValuePlaces, ValuesWithoutLogarithmHaveNone)
{
    Graph chart;
    chart.ImageSize = chart.LogicalExtent = {400, 300};
    chart.VisibleAxes = {0};
    chart.LeftDrawn[0].Log = 1;
    for (double value : {0.0, -1.0, NotANumber}) {
        GraphPlace place = {0, 7, 8, 1, value};
        EXPECT_FALSE(chart.ValueToPixel(place, AxisSide::Left, false)) << value;
        EXPECT_EQ(place.X, 7);
    }
}
