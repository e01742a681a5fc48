// Where the data of polar and Smith charts lie in the window, and back.
#include "graph2d/plot/PolarPlaces.h"
#include "types/polar/PGraph.h"

#include <gtest/gtest.h>

namespace {

// A PGraph as its image build leaves it: the centre at 200, 150, ten units for a radius of 1 on the left
// scale, 5 on the right one.
struct PolarPicture : PGraph {
    // The logical extent equals the image, so one unit is one pixel. The disc has a radius of 100
    // pixels: on a polar chart a value of 10 reaches the rim on the left scale and 20 on the right
    // one. A Smith chart takes 100 units for its whole radius, the same on all four scales.
    explicit PolarPicture(PolarModeCode mode)
    {
        PolarMode = mode;
        ImageSize = LogicalExtent = {400, 300};
        PlotRect = {100, 50, 300, 250};
        VisibleAxes = {0};
        const double length = IsSmith(mode) ? 100 : 10;
        for (DrawnScale *scale : {&XDrawn, &TopXDrawn, &LeftDrawn[0], &RightDrawn[0]}) {
            scale->Min = 0;
            scale->UnitsPerValue = length;
        }
        if (!IsSmith(mode))
            TopXDrawn.UnitsPerValue = RightDrawn[0].UnitsPerValue = 5;
    }
};

} // namespace

TEST(PolarPlaces, OfValuesAndBack)
{
    // Angles run counterclockwise from the right: at 90 degrees, a radius of 8 lies 8 * 10 = 80
    // pixels above the centre, at 150 - 80 = 70. On a Smith chart the place is (z - 1) / (z + 1)
    // times the radius, so z = 0 falls on the left end and z = i on the top; the mirrored chart
    // takes the negative of that.
    const struct {
        const char *What;
        PolarModeCode Mode;
        bool Clockwise;
        int Start;
        double X, Y;
        int PixelX, PixelY;
        AxisSide Side = AxisSide::Left;
        // Subtracted from the radius before scaling: 5 above a low end of 2 gives 3 * 10 = 30
        // pixels, and 8 above -1 gives 90. For a logarithmic radius it is an exponent: 1000 above
        // 1 gives (3 - 1) * 10 = 20.
        double LowEnd = 0;
        bool Log = false;
    } cases[] = {
        {"to the right", PolarView, false, 0, 0, 8, 280, 150},
        {"upwards", PolarView, false, 0, 90, 8, 200, 70},
        {"from a turned start", PolarView, false, 90, 90, 8, 120, 150},
        {"clockwise", PolarView, true, 0, 90, 8, 200, 230},
        {"clockwise from a turned start", PolarView, true, 30, 30, 8, 280, 150},
        {"on the right scale", PolarView, false, 0, 180, 8, 160, 150, AxisSide::Right},
        {"above a low end", PolarView, false, 0, 270, 5, 200, 180, AxisSide::Left, 2},
        {"on a logarithmic radius", PolarView, false, 0, 0, 1000, 220, 150, AxisSide::Left, 1, true},
        {"stacked, around an empty disc", StackedPolarView, false, 0, 90, 8, 200, 60, AxisSide::Left, -1},
        {"a matched line", SmithView, false, 0, 1, 0, 200, 150},
        {"a short circuit", SmithView, false, 0, 0, 0, 100, 150},
        {"inductive", SmithView, false, 0, 0, 1, 200, 50},
        {"angles turn no Smith chart", SmithView, true, 90, 0, 1, 200, 50},
        {"mirrored", MirroredSmithView, false, 0, 0, 1, 200, 250},
        {"short at the right when mirrored", MirroredSmithView, false, 0, 0, 0, 300, 150},
        {"logarithms are for radii", SmithView, false, 0, 0, -1, 200, 250, AxisSide::Left, 0, true},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.What);
        PolarPicture chart(c.Mode);
        chart.XAxis.NumbersNegated = c.Clockwise;
        chart.SeparatorStyleOrPolarAngle = c.Start;
        chart.LeftDrawn[0].Min = c.LowEnd;
        chart.LeftDrawn[0].Log = c.Log;

        GraphPlace place = {0, 0, 0, c.X, c.Y};
        ASSERT_TRUE(chart.ValueToPixel(place, c.Side, false));
        EXPECT_NEAR(place.X, c.PixelX, 1);
        EXPECT_NEAR(place.Y, c.PixelY, 1);
        // Starts from fresh zeros, so that values left from the way there cannot pass as a result.
        // Angles have to come back as the table has them, 270 and not -90.
        place = {0, c.PixelX, c.PixelY, 0, 0};
        ASSERT_TRUE(chart.PixelToValue(place, c.Side, false));
        EXPECT_NEAR(place.XValue, c.X, 1e-6);
        EXPECT_NEAR(place.YValue, c.Y, 1e-6);
    }
}

// Also where a radius is longer down than across, and at odd centres.
TEST(PolarPlaces, EveryPlaceHasValuesThatLeadBackToIt)
{
    for (PolarModeCode mode : {PolarView, SmithView, StackedPolarView, MirroredSmithView}) {
        PolarPicture chart(mode);
        chart.PlotRect = {100, 40, 299, 261};
        chart.XDrawn.UnitsPerValue *= 1.1;
        chart.SeparatorStyleOrPolarAngle = 17;
        const PolarPlaces places(chart, AxisSide::Left);
        // The samples go beyond the rim, where a Smith chart has negative resistances, and must
        // still lead back. Steps of 7 pass from row 147 to 154, which misses both the centre,
        // where a polar angle is undefined, and the end of infinite impedance.
        for (int y = 0; y < 300; y += 7) {
            for (int x = 0; x < 400; x += 7) {
                const auto values = places.ValuesAt({double(x), double(y)});
                ASSERT_TRUE(values);
                const auto back = places.At(*values);
                ASSERT_NEAR(back.X, x, 1e-6) << mode << ' ' << y;
                ASSERT_NEAR(back.Y, y, 1e-6) << mode << ' ' << x;
            }
        }
    }
}

TEST(PolarPlaces, NothingIsDividedByZero)
{
    // An open line has a place on a Smith chart, and the place no finite impedance.
    const PolarPicture smith(SmithView);
    const PolarPlaces places(smith, AxisSide::Left);
    // An impedance of -1 makes the divisor z + 1 zero, and the square of 1e300 is beyond a double.
    // All three have to land exactly on the right end, and the way back from there has to be
    // refused.
    for (const PolarPlaces::Values &open : {PolarPlaces::Values{-1, 0}, {1e300, 0}, {5, -1e300}}) {
        EXPECT_EQ(places.At(open).X, 300);
        EXPECT_EQ(places.At(open).Y, 150);
    }
    GraphPlace end = {0, 300, 150, 0, 0};
    EXPECT_FALSE(smith.PixelToValue(end, AxisSide::Left, false));

    PolarPicture noLayout(PolarView);
    // A scale without a length, by which a pixel could not be divided.
    noLayout.XDrawn.UnitsPerValue = 0;
    end = {0, 20, 20, 0, 0};
    EXPECT_FALSE(noLayout.PixelToValue(end, AxisSide::Left, false));
}
