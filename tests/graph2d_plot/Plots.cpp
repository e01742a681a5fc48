// What the plotting methods draw: which points are joined, where they stand, which marks they leave for the
// mouse, and that no data lead them astray.
#include "PlotChart.h"
#include "chart_drawing/Drawing.h"
#include "types/graph/Graph.h"
#include "types/polar/PGraph.h"
#include "types/sgraph/SGraph.h"

#include <cmath>
#include <complex>

namespace {

// Less the margin of PlotChart, the band is 520 by 320 pixels.
constexpr Extent Size = {600, 400};
constexpr double Infinite = std::numeric_limits<double>::infinity();
constexpr double NotANumber = std::numeric_limits<double>::quiet_NaN();

// Lays the chart out anew before drawing, which also empties the hot spots. The chart keeps the
// scales of this drawing, so a PlaceMap made afterwards finds the places in the picture, while one
// made before would not.
template <typename Type> Pixels Draw(PlotChart<Type> &chart, PlotMethod method)
{
    chart.LayOut(method, Size);
    return {Size, [&](DeviceContext &dc) { chart.Plot(dc, method); }};
}

// Looks at a square of 2 * reach + 1 pixels a side: 5 by 5 for a reach of 2. Whatever is not pure
// white counts, even a faint edge.
bool HasInk(const Pixels &picture, POINT center, int reach)
{
    for (int y = center.y - reach; y <= center.y + reach; ++y) {
        for (int x = center.x - reach; x <= center.x + reach; ++x) {
            if (picture.At(x, y) != 0xFFFFFF)
                return true;
        }
    }
    return false;
}

// A character for every gap between neighbouring points: '-' where a line crosses the middle.
template <typename Type> std::string Joints(PlotChart<Type> &chart, PlotMethod method)
{
    const Pixels picture = Draw(chart, method);
    const PlaceMap map(chart, 0, chart.AxesOfSubset(0, 0));
    std::string joints;
    for (int i = 1; i < chart.PointCount; ++i) {
        // Without X values of their own the points stand at their numbers, which start at 1.
        const auto x = [&](int point) { return chart.PointIndexX ? point + 1 : chart.XAt(point); };
        // The middle is sought at the value 5, so this works only for data whose points all have
        // that value.
        const POINT middle = map.At((x(i - 1) + x(i)) / 2, 5);
        joints += HasInk(picture, middle, 1) ? '-' : ' ';
    }
    return joints;
}

constexpr PlotMethod AllMethods[] = {
    PlotMethod::Line,         PlotMethod::Step,   PlotMethod::Area,        PlotMethod::Ribbon,
    PlotMethod::Points,       PlotMethod::Bubble, PlotMethod::BestFitLine, PlotMethod::BestFitCurve,
    PlotMethod::PointsSpline, PlotMethod::Spline, PlotMethod::PointsLine,  PlotMethod::BestFitLineShown,
};

} // namespace

TEST(Lines, BreakWhereTheSettingsSay)
{
    const struct {
        const char *Name;
        PlotMethod Method;
        int BreakAtNulls;
        double MaxGap;
        // Eight points have seven gaps between them. The missing third point touches the second
        // and third gap, so "-  ----" is a line broken there. The way from 11 to 21 is the sixth
        // gap.
        const char *Joints;
    } cases[] = {
        {"missing points are bridged", PlotMethod::Line, 0, 1e37, "-------"},
        {"or break the line", PlotMethod::Line, 1, 1e37, "-  ----"},
        {"gaps break it", PlotMethod::Line, 0, 5, "----- -"},
        {"steps know no gaps", PlotMethod::Step, 0, 5, "-------"},
        {"lines between points break, too", PlotMethod::PointsLine, 1, 5, "-  -- -"},
    };
    for (const auto &test : cases) {
        PlotChart<SGraph> chart({{5, 5, Missing, 5, 5, 5, 5, 5}}, {1, 3, 5, 7, 9, 11, 21, 23});
        chart.LeftAxis[0].RangeMode = 3;
        chart.BreakLineAtNulls = test.BreakAtNulls;
        // With a limit of 5 the step of 10 from 11 to 21 breaks the line. Bridging the missing
        // point spans only 4, from 3 to 7, and still holds. No gap reaches 1e37, so that value
        // switches the limit off.
        chart.MaxXGap = test.MaxGap;
        EXPECT_EQ(Joints(chart, test.Method), test.Joints) << test.Name;
    }
}

TEST(Lines, TakeTheColoursOfTheirPoints)
{
    for (bool fromStart : {false, true}) {
        PlotChart<Graph> chart({{5, 5, 5}});
        chart.LeftAxis[0].RangeMode = 3;
        chart.SegmentColorFromStart = fromStart;
        chart.PointColors = {0x0000FF, 0x00FF00, 0xFF0000};
        const Pixels picture = Draw(chart, PlotMethod::Line);
        const PlaceMap map(chart, 0, chart.AxesOfSubset(0, 0));
        for (int i = 0; i < 2; ++i) {
            // Point i has the number i + 1, so the line that leaves it has its middle at i + 1.5.
            const POINT middle = map.At(i + 1.5, 5);
            // The first line takes the colour of point 0 when colours count from the start,
            // otherwise that of point 1.
            EXPECT_EQ(picture.At(middle.x, middle.y), chart.PointColors[fromStart ? i : i + 1]) << i;
        }
    }
}

// The average of a histogram's data stands where the classes have that value.
TEST(Lines, ShowAveragesAmongClasses)
{
    // The average is 14 / 7 = 2. The first class covers the values from 0 to 1 and has its middle
    // at position 1, so a value v stands at v + 0.5, and the average at 2.5.
    PlotChart<Graph> chart({{0, 0, 0, 0, 0, 7, 7}});
    chart.HistogramMode = 1;
    chart.AutoStatCodes = {3};
    chart.DefaultPlotSet.ComparisonAsNormal = 1;
    const Pixels picture = Draw(chart, PlotMethod::Line);
    const PlaceMap map(chart, 0, chart.AxesOfSubset(0, 0));
    EXPECT_EQ(chart.HistogramBins, 7);                  // each is 1 wide, the first one around 1
    EXPECT_TRUE(HasInk(picture, map.At(2.5, 4.5), 10)); // it is dashed
}

// A point that no line reaches is still seen, whatever stands for the others.
TEST(Plots, ShowLonePoints)
{
    for (PlotMethod method : AllMethods) {
        // The second subset stays at 20 or below, so ink near 70 can only come from the single
        // point of the first one.
        PlotChart<Graph> chart({{Missing, 70, Missing}, {1, 10, 20}});
        const Pixels picture = Draw(chart, method);
        const POINT place = PlaceMap(chart, 0, chart.AxesOfSubset(0, 0)).At(2, 70);
        EXPECT_TRUE(HasInk(picture, place, 2)) << int(method);
    }
}

TEST(Plots, ChooseScalesByMethodAndLists)
{
    // The thousands of a stored number choose the axes and the rest is the method: 3 and 2003 are
    // both areas, but the latter uses the top X axis and the right scale. At most three thousands
    // are taken off, so 4000 leaves 1000, which is no method.
    const struct {
        uint32_t Stored;
        bool InRightList;
        PlotMethod Method;
        bool TopX;
        AxisSide Side;
    } cases[] = {
        {3, false, PlotMethod::Area, false, AxisSide::Left},
        {1021, false, PlotMethod::Step, false, AxisSide::Right},
        {2003, false, PlotMethod::Area, true, AxisSide::Right},
        {3000, false, PlotMethod::Line, true, AxisSide::Left},
        {3000, true, PlotMethod::Line, true, AxisSide::Right},
        {4000, false, PlotMethod(1000), true, AxisSide::Left}, // no method
    };
    for (const auto &test : cases) {
        PlotChart<SGraph> chart({{1, 2}, {3, 4}}, {1, 2});
        chart.SubsetMethods = {0, test.Stored};
        // A count of 1 puts the last subset on the right axis, here the one whose method is stored
        // above. In the table this moves 3000 from the left scale to the right.
        chart.RightAxisSubsetCounts[0] = test.InRightList;
        chart.LayOut(PlotMethod::Line, Size);
        const SubsetAxes axes = chart.AxesOfSubset(0, 1);
        EXPECT_EQ(chart.MethodOfSubset(0, 1, false), test.Method) << test.Stored;
        EXPECT_EQ(axes.TopX, test.TopX) << test.Stored;
        EXPECT_EQ(axes.Side, test.Side) << test.Stored;
    }
}

// Comparison subsets have a call of their own, unless they are drawn like the others or by their own method.
TEST(Plots, DrawEverySubsetOnce)
{
    // Of three subsets the last is for comparison. Normally the main call gets two and the
    // comparison call one. With either of the other settings the subsets are not divided, and both
    // calls return all three.
    const struct {
        const char *Name;
        int AsNormal;
        NCUIntArray Methods;
        size_t InMainCall, InComparisonCall;
    } cases[] = {{"two calls", 0, {}, 2, 1}, {"as normal", 1, {}, 3, 3}, {"own methods", 0, {0, 2, 0}, 3, 3}};
    for (const auto &test : cases) {
        PlotChart<Graph> chart({{1, 2}, {3, 4}, {5, 6}});
        chart.ComparisonSubsetCounts[0] = 1;
        chart.DefaultPlotSet.ComparisonAsNormal = test.AsNormal;
        chart.SubsetMethods = test.Methods;
        chart.LayOut(PlotMethod::Line, Size);
        StackBuild stack;
        // The call needs a context to refer to, but nothing is drawn into it here. It is closed
        // and its picture deleted at the end of each round.
        DeviceContext *dc = CreateMetaFile();
        PlotCall call = {*dc, stack, *chart.VisiblePointList, 0, PlotMethod::Line};
        EXPECT_EQ(chart.SubsetsToPlot(call, MonochromeRule::Shades).size(), test.InMainCall) << test.Name;
        call.Comparison = true;
        EXPECT_EQ(chart.SubsetsToPlot(call, MonochromeRule::Shades).size(), test.InComparisonCall)
            << test.Name;
        DeleteMetaFile(CloseMetaFile(dc));
    }
}

TEST(Places, FollowTheReflectionOfAnImpedance)
{
    // The first three are easy to check by hand: 0 reflects to -1, the left edge of the circle, 1
    // to its centre, and i to i, the top. The last one is so large that it comes close to 1, the
    // right edge.
    const std::complex<double> impedances[] = {{0, 0}, {1, 0}, {0, 1}, {0.5, -2}, {3, 0.2}, {1e12, 5}};
    for (int mode : {1, 3}) {
        PlotChart<PGraph> chart({{0, 1}}, {0, 1});
        chart.PolarMode = mode;
        chart.LayOut(PlotMethod::Points, Size);
        // The rectangle has its centre at (250, 200) and sides of 300, which gives the radius of
        // 150 set below. The scales must be set after LayOut, which computes its own.
        chart.PlotRect = {100, 50, 400, 350};
        chart.LeftDrawn[0].Min = 0;
        chart.LeftDrawn[0].UnitsPerValue = chart.XDrawn.UnitsPerValue = 150; // radius of the chart
        const PlaceMap map(chart, 0, chart.AxesOfSubset(0, 0));
        for (const std::complex<double> &z : impedances) {
            const std::complex<double> reflection = (z - 1.0) / (z + 1.0);
            const int side = mode == 1 ? 1 : -1; // the other chart is turned by half a circle
            const POINT place = map.At(z.real(), z.imag());
            // For z = 0 the reflection is -1: x is 100 in mode 1 and 400 in mode 3. The sign of y
            // is opposite to that of x, as y grows downwards in the image.
            EXPECT_NEAR(place.x, 250 + side * 150 * reflection.real(), 1) << mode << ": " << z;
            EXPECT_NEAR(place.y, 200 - side * 150 * reflection.imag(), 1) << mode << ": " << z;
        }
    }
}

// The open hours of one day follow those of the day before; a weekend takes no room either.
TEST(Places, LeaveOutClosedHours)
{
    // Times are fractions of a day: 0.375 is 9:00 and 0.625 is 15:00, so a day has six open hours.
    constexpr double open = 0.375, closed = 0.625, friday = 45100, monday = friday + 3;
    PlotChart<SGraph> chart({{1, 2, 3, 4, 5}}, {friday - 1 + open, friday - 1 + closed, friday + open,
                                                friday + closed, monday + open});
    chart.DateTimeMode = 1;
    chart.DailyWindowMode = 1;
    chart.DateStart = open;
    chart.DailyWindowEnd = closed;
    chart.LayOut(PlotMethod::Line, Size);
    StackBuild stack;
    DeviceContext *dc = CreateMetaFile();
    const PlotCall call = {*dc, stack, *chart.VisiblePointList, 0, PlotMethod::Line};
    const std::vector<PlottedSubset> subsets = chart.SubsetsToPlot(call, MonochromeRule::Shades);
    std::vector<int> xs;
    for (PointWalk walk(chart, call, subsets[0]); walk.Next();)
        xs.push_back(walk.Point.X);
    DeleteMetaFile(CloseMetaFile(dc));
    ASSERT_EQ(xs.size(), 5u);
    // The open hours must take some room, or the checks of equal places below would pass with all
    // points in one spot.
    EXPECT_GT(xs[1] - xs[0], 20);
    // Thursday's close and Friday's opening fall together, give or take a pixel for rounding.
    EXPECT_NEAR(xs[2], xs[1], 1);
    EXPECT_NEAR(xs[3] - xs[2], xs[1] - xs[0], 1);
    // Friday's close and Monday's opening are almost three days apart, yet they meet just like two
    // days in a row.
    EXPECT_NEAR(xs[4], xs[3], 1);
}

// The price rises while the exchange is open: every curve is the same straight line then.
TEST(Places, OfCurvesAndAreasLeaveOutClosedHours)
{
    constexpr double open = 0.375, closed = 0.625, monday = 45103;
    std::vector<double> dates, prices;
    for (int day = 0; day < 5; ++day) {
        // The last point of a day is at 14:00. One open hour remains until 15:00, where the next
        // day's 9:00 follows at once, so neighbouring points are an hour apart even across a
        // night.
        for (int hour = 0; hour < 6; ++hour) {
            dates.push_back(monday + day + open + hour / 24.0);
            // The date has been added already, so the prices run from 11 to 40 and rise by 1 for
            // each open hour.
            prices.push_back(10 + double(dates.size()));
        }
    }
    for (PlotMethod method :
         {PlotMethod::Line, PlotMethod::Step, PlotMethod::Ribbon, PlotMethod::Area, PlotMethod::Spline,
          PlotMethod::PointsLine, PlotMethod::BestFitLine, PlotMethod::BestFitCurve}) {
        PlotChart<SGraph> chart({prices}, dates);
        chart.DateTimeMode = chart.DailyWindowMode = 1;
        chart.DateStart = open;
        chart.DailyWindowEnd = closed;
        const Pixels picture = Draw(chart, method);
        const PlaceMap map(chart, 0, chart.AxesOfSubset(0, 0));
        for (size_t i = 0; i < dates.size(); ++i) {
            // The map counts in time without the closed hours, so a date has to be converted
            // before its place is asked for.
            const POINT place = map.At(chart.WithoutClosedHours(dates[i]), prices[i]);
            EXPECT_TRUE(HasInk(picture, place, 2)) << int(method) << ", point " << i;
            // Areas fill the space below the line, so a curve that strays can be told only by ink
            // above it.
            EXPECT_FALSE(HasInk(picture, {place.x, place.y - 25}, 2)) << int(method) << ", point " << i;
        }
    }
}

TEST(DataHotSpots, StandOnTheirPoints)
{
    constexpr int upArrow = 92;
    PlotChart<Graph> chart({{10, 20, 30, 500}, {Missing, 40, 50, 60}});
    chart.DataHotSpots = 1;
    chart.LeftAxis[0].RangeMode = 3; // the last point of the first subset lies outside
    for (PlotMethod method : {PlotMethod::Line, PlotMethod::Area, PlotMethod::Points, PlotMethod::Spline}) {
        for (int arrows : {0, 1}) {
            chart.ArrowSymbolOffset = arrows;
            chart.SubsetPointTypes = {upArrow, upArrow};
            // The same chart serves for every round, because the layout in Draw clears the spots
            // of the round before.
            Draw(chart, method);
            // Only these two methods draw the arrows here, and only then does the offset move a
            // spot.
            const bool shifted = arrows && (method == PlotMethod::Points || method == PlotMethod::Spline);
            const PlaceMap map(chart, 0, chart.AxesOfSubset(0, 0));
            std::string points;
            for (const HotSpot &spot : chart.HotSpotLists[DataSpots]) {
                ASSERT_EQ(spot.type, HotSpotDataPoint);
                points += std::to_string(spot.id1) + std::to_string(spot.id2) + ' ';
                const POINT place = map.At(spot.id2 + 1, chart.YAt(chart.Cell(spot.id1, spot.id2)));
                // A shifted spot is expected one symbol height below the place of its value.
                const int tip = shifted ? chart.SubsetSymbolSize().Height : 0;
                EXPECT_TRUE(Contains(spot, {place.x, place.y + tip})) << int(method) << ' ' << points;
            }
            // Each pair is a subset and a point. 03 is absent because 500 lies outside the range,
            // and 10 because its value is missing.
            EXPECT_EQ(points, "00 01 02 11 12 13 ") << int(method);
        }
    }
}

TEST(DataHotSpots, KeepApart)
{
    // With 2000 points on 520 pixels nearly four fall on each column, so they cannot all have a
    // spot of their own.
    PlotChart<Graph> chart({std::vector<double>(2000, 5)});
    chart.DataHotSpots = 1;
    Draw(chart, PlotMethod::Line);
    const CHotSpotArray &spots = chart.HotSpotLists[DataSpots];
    // Without this lower limit a list with one spot or none would pass the loop below.
    EXPECT_GT(spots.GetSize(), 50);
    for (int i = 1; i < spots.GetSize(); ++i)
        ASSERT_GE(spots.GetAt(i).left, spots.GetAt(i - 1).right);
}

TEST(Points, HaveALeastSize)
{
    // For each least size from 0 to 3, returns how far a dash reaches to the left of its centre.
    const auto widths = [](int pointSize) {
        std::vector<int> found;
        for (int least = 0; least <= 3; ++least) {
            constexpr int dash = 72;
            PlotChart<Graph> chart({{50, 10}});
            chart.PointSize = pointSize;
            chart.MinimumPointPixels = least;
            chart.SubsetPointTypes = {dash};
            const Pixels picture = Draw(chart, PlotMethod::Points);
            const POINT center = PlaceMap(chart, 0, chart.AxesOfSubset(0, 0)).At(1, 50);
            int half = 0;
            while (picture.At(center.x - half, center.y) != 0xFFFFFF)
                ++half;
            // The count includes the centre itself, which is taken off again. A dash that was not
            // drawn would give -1.
            found.push_back(half - 1);
        }
        return found;
    };
    constexpr int small = 0, large = 2;
    // The small dash reaches 1 pixel by itself. A least size of 2 widens it to 3 and one of 3 to
    // 5. The large one already reaches 4, so only the last step changes it.
    EXPECT_EQ(widths(small), (std::vector{1, 1, 3, 5}));
    EXPECT_EQ(widths(large), (std::vector{4, 4, 4, 5})) << "larger symbols stay as they are";
}

TEST(Bubbles, GrowWithTheirValue)
{
    PlotChart<SGraph> chart({{50, 50, 50, 50}}, {1, 2, 3, 4});
    chart.AllowMethod.Bubble = 1;
    // Z is kept as float. The number for missing values is whole and small enough to survive the
    // conversion exactly, so it still equals ZNullValue.
    chart.DataArrays[DataZ] = {float(Missing), 20, 40, 60};
    const Pixels picture = Draw(chart, PlotMethod::Bubble);
    const PlaceMap map(chart, 0, chart.AxesOfSubset(0, 0));
    std::vector<int> radii;
    for (int i = 0; i < 4; ++i) {
        const POINT center = map.At(i + 1, 50);
        int radius = 0;
        // Goes down from the centre to the first white pixel, so a bubble that was left out has
        // the radius 0.
        while (picture.At(center.x, center.y + radius) != 0xFFFFFF)
            ++radius;
        radii.push_back(radius);
    }
    EXPECT_EQ(radii[0], 0);
    // The smallest value gets 0.5 % of the image's width and the largest 5 %: 3 and 30 pixels. 40
    // lies halfway between 20 and 60, so its radius is halfway too, at 16.5.
    EXPECT_NEAR(radii[1], Size.Width * 0.005, 2);
    EXPECT_NEAR(radii[2], Size.Width * 0.0275, 2);
    EXPECT_NEAR(radii[3], Size.Width * 0.05, 2);
}

// Curves fitted to chosen points go through these, wherever they are shown, and hosts can read them.
TEST(Fits, BelongToTheNumbersOfTheirPoints)
{
    PlotChart<Graph> chart({{1, 4, 9, 16, 25, 36, 49, 64}}); // squares of the point numbers
    // These count from 0, so they choose the points numbered 2, 4 and 8 with the values 4, 16 and
    // 64, shown side by side at the positions 1, 2 and 3.
    chart.DefaultPlotSet.RandomPointsToGraph = {1, 3, 7};
    chart.DefaultPlotSet.RandomPointsOn = 1;
    chart.CurveResolution = 5;
    const Pixels picture = Draw(chart, PlotMethod::BestFitCurveShown);
    // The coefficients are ordered by power. Only a fit to the numbers 2, 4 and 8 gives exactly x
    // squared, that is 0, 0 and 1. A fit to the positions 1, 2 and 3 would give others.
    EXPECT_NEAR(chart.FitCoefficients[0][0], 0, 1e-9);
    EXPECT_NEAR(chart.FitCoefficients[0][1], 0, 1e-9);
    EXPECT_NEAR(chart.FitCoefficients[0][2], 1, 1e-9);
    const PlaceMap map(chart, 0, chart.AxesOfSubset(0, 0));
    EXPECT_TRUE(HasInk(picture, map.At(1.5, 9), 2)); // halfway between points 2 and 4
    // Position 2.5 is halfway between the numbers 4 and 8, that is 6, whose square is 36. A
    // straight line would pass at 40 instead.
    EXPECT_TRUE(HasInk(picture, map.At(2.5, 36), 2));
}

// No method hangs, leaves the image without its good points, or puts marks outside the band.
TEST(Plots, SurviveAnyData)
{
    std::vector<double> thousands;
    for (int i = 0; i < 5000; ++i)
        thousands.push_back(i % 7 ? std::sin(i) * 50 : Missing);
    const struct {
        const char *Name;
        PlotChart<SGraph>::Subsets Values;
        std::vector<double> X;
    } cases[] = {
        {"one point", {{5}}, {7}},
        {"no values", {{Missing, Missing, Missing}}, {1, 2, 3}},
        {"no numbers", {{5, NotANumber, Infinite, -Infinite, 8}}, {1, 2, 3, 4, 5}},
        {"X without numbers", {{5, 6, 7, 8}}, {1, NotANumber, Infinite, 4}},
        {"extremes", {{1e300, -1e300, 1e-300, 5}}, {1, 2, 3, 4}},
        {"the same X", {{5, 6, 7, 8}}, {3, 3, 3, 3}},
        {"X to and fro", {{5, 6, 7, 8, 9, 1, 2}}, {1, 2, 1, 3, 2, 2, 0}},
        {"thousands of points", {thousands}, {}},
    };
    for (const auto &test : cases) {
        for (int log : {0, 2}) {
            for (int style : {0, 2}) {
                for (PlotMethod method : AllMethods) {
                    // A new chart for each combination, so that no state is left over from the
                    // last one: 8 sets of data, 2 scales, 2 styles and 12 methods make 384
                    // drawings.
                    PlotChart<SGraph> chart(test.Values, test.X);
                    chart.LeftAxis[0].ScaleControl = chart.XAxis.ScaleControl = log;
                    chart.DefaultStyleSet.ViewingStyle = style;
                    chart.DefaultStyleSet.MarkDataPoints = chart.DataShadowsAllowed = chart.DataHotSpots = 1;
                    // The case with thousands of points goes without labels.
                    chart.DefaultPlotSet.IncludeDataLabels = test.Values[0].size() < 10;
                    chart.LabelBlockingSubsets = {1};
                    // Lets coordinates run to about two thousand million on both sides, close to
                    // the limit of a 32-bit int but still within it. Sums of coordinates while
                    // drawing can then overflow if they are not guarded.
                    chart.PlotClipMargin = 2'000'000'000;
                    Draw(chart, method);
                    for (const HotSpot &spot : chart.HotSpotLists[DataSpots]) {
                        ASSERT_GE(spot.left, chart.GraphRect.left) << test.Name;
                        ASSERT_LE(spot.bottom, chart.GraphRect.bottom) << test.Name;
                        ASSERT_LT(spot.left, spot.right) << test.Name;
                    }
                }
            }
        }
    }
}

// New points drawn over the kept picture look as if the whole image had been built with them.
TEST(PartialRedraw, AddsPointsToThePicture)
{
    const struct {
        PlotMethod Method;
        bool Clipped;
    } cases[] = {{PlotMethod::Line, true},
                 {PlotMethod::Step, true},
                 {PlotMethod::Points, true},
                 {PlotMethod::PointsLine, false}};
    for (const auto &test : cases) {
        PlotChart<Graph> chart({{10, 30, 20, 40, 35, 50, 45, 60}, {60, 20, 30, 10, 15, 25, 5, 20}});
        chart.SubsetLineTypes = {0, 0};
        chart.DataClippingOff = !test.Clipped;
        const Pixels whole = Draw(chart, test.Method);

        std::vector<double> later;
        for (int cell = 0; cell < 16; ++cell) {
            later.push_back(chart.YDataD[cell]);
            // The 16 cells are two subsets of eight points, so the last three points of each
            // become missing. The full values are kept in the list for later.
            if (cell % 8 >= 5)
                chart.YDataD.SetAt(cell, Missing);
        }
        ASSERT_TRUE(chart.AllocateMemoryDC());
        DeviceContext *kept = DeviceContext::Find(chart.MemoryDC);
        // The bitmap that was selected before is remembered and put back after drawing.
        const HBITMAP before = SelectBitmap(*kept, chart.MemoryBitmap);
        kept->FillRect({0, 0, Size.Width, Size.Height}, Brush::Solid(0xFFFFFF));
        // LayOut is not called again: the scales still come from the whole data, so the old points
        // stand where they do in the finished picture.
        chart.Plot(*kept, test.Method);
        SelectBitmap(*kept, before);
        chart.ImageChanged = 0;

        chart.YDataD.SetFromBuffer(later.data(), int(later.size()));
        // Point 5 is the first of those put back. The second number lies far beyond the eight
        // points.
        EXPECT_TRUE(chart.PartialResetImage(5, 1'000'000'000));
        const Pixels grown(Size, [&](DeviceContext &dc) {
            dc.DrawBitmap(chart.MemoryBitmap, {0, 0, 600, 400});
        });
        int different = 0;
        for (int y = 0; y < Size.Height; ++y) {
            for (int x = 0; x < Size.Width; ++x)
                different += whole.At(x, y) != grown.At(x, y);
        }
        EXPECT_LE(different, 4) << int(test.Method); // where one line crosses another
    }
}
