// Where values lie in the window, and back. Built pictures test this for upright and lying charts.
#include "TestChart.h"

#include <cmath>

namespace {

// A PGraph as its image build leaves it: the centre at 200, 150, ten units for a radius of 1.
struct PolarChart : PGraph {
    PolarChart()
    {
        ImageSize = LogicalExtent = {400, 300};
        PlotRect = {100, 50, 300, 250};
        VisibleAxes = {0};
        for (DrawnScale *scale : {&XDrawn, &LeftDrawn[0]}) {
            scale->Min = 0;
            scale->UnitsPerValue = 10;
        }
    }
};

enum Mode { Polar, Smith, StackedPolar, MirroredSmith };

} // namespace

TEST(PolarPlaces, OfValuesAndBack)
{
    const struct {
        const char *What;
        Mode View;
        bool Clockwise;
        int Start;
        double X, Y;
        int PixelX, PixelY;
    } cases[] = {
        {"to the right", Polar, false, 0, 0, 8, 280, 150},
        {"upwards", Polar, false, 0, 90, 8, 200, 70},
        {"from a turned start", Polar, false, 90, 90, 8, 120, 150},
        {"clockwise", Polar, true, 0, 90, 8, 200, 230},
        {"clockwise from a turned start", Polar, true, 30, 30, 8, 280, 150},
        {"a matched line", Smith, false, 0, 1, 0, 200, 150},
        {"a short circuit", Smith, false, 0, 0, 0, 100, 150},
        {"inductive", Smith, false, 0, 0, 1, 200, 50},
        {"mirrored", MirroredSmith, false, 0, 0, 1, 200, 250},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.What);
        PolarChart chart;
        chart.PolarMode = c.View;
        chart.XAxis.NumbersNegated = c.Clockwise;
        chart.SeparatorStyleOrPolarAngle = c.Start;
        if (c.View == Smith || c.View == MirroredSmith)
            chart.XDrawn.UnitsPerValue = chart.LeftDrawn[0].UnitsPerValue = 100;

        GraphPlace place = {0, 0, 0, c.X, c.Y};
        ASSERT_TRUE(chart.ValueToPixel(place, AxisSide::Left, false));
        EXPECT_NEAR(place.X, c.PixelX, 1);
        EXPECT_NEAR(place.Y, c.PixelY, 1);
        place = {0, c.PixelX, c.PixelY, 0, 0};
        ASSERT_TRUE(chart.PixelToValue(place, AxisSide::Left, false));
        EXPECT_NEAR(place.XValue, c.X, 1e-6);
        EXPECT_NEAR(place.YValue, c.Y, 1e-6);
    }

    // An open line has no finite impedance.
    PolarChart chart;
    chart.PolarMode = Smith;
    chart.XDrawn.UnitsPerValue = chart.LeftDrawn[0].UnitsPerValue = 100;
    GraphPlace end = {0, 300, 150, 0, 0};
    EXPECT_FALSE(chart.PixelToValue(end, AxisSide::Left, false));
}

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
