// Which points of a pie become slices, in which colours, and where they are drawn.
#include "types/pie/Slices.h"
#include "pie/ShownPie.h"

#include <climits>
#include <cmath>

namespace {

// Checks which slices GroupPieSlices makes of a chart, then their colours, positions and sizes. A
// test builds a ShownPie from rows of values, changes it through Set or QCvset, and calls
// QCreinitialize or QCresetimage where a new layout matters. PointsOf reduces slices to point
// numbers in drawing order, so a whole grouping compares as one vector. WidthOf reads the
// outlines, for which its callers switch on QCP_nPOINTHOTSPOTS.
std::vector<int> PointsOf(const std::vector<PieSlice> &slices)
{
    std::vector<int> points;
    for (const PieSlice &slice : slices)
        points.push_back(slice.Point);
    return points;
}

} // namespace

TEST(PieSlices, AreGroupedWhenSeveralAreSmall)
{
    // A share equal to the limit is small: at 5 percent, the 5, 3 and 2 of 100 are grouped. One
    // small point alone stays a slice. Points without a value join a group if there is one, so 96,
    // 0, 2, 2 counts three grouped and none in WithoutValue.
    const struct {
        const char *Name;
        std::vector<float> Values;
        int Percent;
        std::vector<int> Drawn;
        int Grouped = 0, WithoutValue = 0;
    } cases[] = {
        {"three small ones, one exactly at the limit", {50, 30, 10, 5, 3, 2}, 5, {0, 1, 2, GroupedPoints}, 3},
        {"a single small one", {50, 30, 18, 2}, 2, {0, 1, 2, 3}},
        {"small ones between large ones", {2, 60, 1, 37}, 2, {1, 3, GroupedPoints}, 2},
        {"no grouping", {97, 1, 1, 1}, 0, {0, 1, 2, 3}},
        {"without values", {50, 0, 50, 0}, 5, {0, 2}, 0, 2},
        {"without values beside small ones", {96, 0, 2, 2}, 5, {0, GroupedPoints}, 3},
        {"a missing value", {50, NAN, 50}, 0, {0, 2}, 0, 1},
        {"one with everything", {0, 7, 0}, 0, {1}, 0, 2},
        {"nothing", {0, 0}, 5, {}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        const ShownPie pie({c.Values}, {{QCP_nGROUPPERCENT, c.Percent}});
        const std::vector<PieSlice> slices = GroupPieSlices(pie.Chart());
        EXPECT_EQ(PointsOf(slices), c.Drawn);
        EXPECT_EQ(pie.Chart().OtherSliceCount, c.Grouped);
        EXPECT_EQ(pie.Chart().ZeroSliceCount, c.WithoutValue);
        // Sweeps are radians and must fill the whole turn, whatever was grouped or left out; no
        // slices add up to 0.
        double circle = 0;
        for (const PieSlice &slice : slices)
            circle += slice.Sweep;
        EXPECT_NEAR(circle, slices.empty() ? 0 : 2 * 3.14159265, 1e-6);
    }
}

TEST(PieSlices, AreThoseThatTheUserChoseAsLongAsTheyExist)
{
    const ShownPie pie({{10, 20, 30, 40}});
    PieChart &chart = pie.Chart();
    chart.CustomPieSet.SliceMode = ChartedSlices;
    // 77 is no point of this pie and the last 3 and 1 are repeats, so 3, 1, 0, 2 remain. Once
    // there are only two points, 3 and 2 go as well.
    chart.ChartSliceList = {3, 1, 77, 0, 2, 3, 1};
    pie.Set({{QCP_nUSECUSTOMSET, 1}});
    EXPECT_EQ(PointsOf(GroupPieSlices(chart)), (std::vector<int>{3, 1, 0, 2}));
    pie.Set({{QCP_nPOINTS, 2}});
    EXPECT_EQ(PointsOf(GroupPieSlices(chart)), (std::vector<int>{1, 0}));
}

TEST(PieSlices, KeepTheColourOfTheirPlace)
{
    const ShownPie pie({{30, 0, 40, 20, 10, 5, 5}});
    // A reference, so later checks see the colours of the new image. Entries count slices, not
    // points: point 1 has no value, so entry 1 belongs to point 2.
    const NCDWordArray &colors = pie.Chart().SliceColors;
    EXPECT_EQ(colors[0], SliceColors[0]);
    EXPECT_EQ(colors[1], SliceColors[2]) << "the point without a value keeps its colour for itself";
    EXPECT_EQ(colors[5], SliceColors[1]) << "the seventh of six colours would be that of its neighbour";

    pie.Set({{QCP_nVIEWINGSTYLE, 1}});
    QCresetimage(pie.Handle, 0, 0);
    for (int i = 1; i < colors.GetSize(); ++i)
        EXPECT_NE(colors[i], colors[i - 1]) << i;
    // The last slice meets the first where the circle closes, a pair the loop does not compare.
    EXPECT_NE(colors[5], colors[0]);
}

// Hosts without a window read the outline of the slices: first the centre, then the rim.
TEST(PieSlices, AreDrawnWhereTheirOutlinesSay)
{
    const float tips[] = {0, 1, 0, 0};
    for (const Extent size : {Extent{640, 400}, {150, 150}, {3000, 2000}, {300, 700}}) {
        for (const int subset : {1, 2}) {
            SCOPED_TRACE(std::to_string(size.Width) + ", subset " + std::to_string(subset));
            const ShownPie pie({{10, 20, 30, 40}, {40, 10, 25, 25}},
                               {{QCP_nPOINTHOTSPOTS, 1}, {QCP_nFIRSTSUBSET, subset}});
            QCvset(pie.Handle, QCP_faYDATA, tips, 4);
            QCreinitialize(pie.Handle);
            const RgbImage image = pie.Picture(size);
            std::array<CRectArray, 4> outlines;
            // Entries are no rectangles: left and top are a position, right is the subset from 0
            // and bottom the number of the slice.
            for (const RECT &entry : pie.Chart().SliceOutlines[0]) {
                ASSERT_EQ(entry.right, subset - 1);
                outlines[size_t(entry.bottom)].push_back(entry);
            }
            for (size_t i = 0; i < outlines.size(); ++i) {
                // Halfway from centre to rim lies inside the slice: between 320, 200 and 420, 200
                // it is 370, 200.
                const RECT &center = outlines[i].front(), &middle = outlines[i][outlines[i].size() / 2];
                EXPECT_EQ(ColorAt(image, (center.left + middle.left) / 2.0, (center.top + middle.top) / 2.0),
                          SliceColors[i]);
            }
            const RECT &center = outlines[0][0], &tip = outlines[1][0], &first = outlines[0][1];
            EXPECT_NE(center.left, tip.left) << "the second slice is taken out";
            EXPECT_LT(first.left, center.left) << "the first slice begins a little left of the top";
            EXPECT_LT(first.top, center.top);
        }
    }
}

int WidthOf(const ShownPie &pie)
{
    // Without entries the result is -INT_MAX, which fails the lower limits of the callers. The
    // right of an entry is a subset, so only left is compared.
    int left = INT_MAX, right = 0;
    for (const RECT &entry : pie.Chart().SliceOutlines[0]) {
        left = std::min(left, entry.left);
        right = std::max(right, entry.left);
    }
    return right - left;
}

// Sizes of the host's choice, up to impossible ones, leave a pie to see and texts to read.
TEST(PieSlices, HaveTheSizeThatTheHostWants)
{
    // Diameters 10 and 25 give up to 12.8 pixels per unit, 128 and 320. At that rate 45 would need
    // 576, more than the height of 440, so it ends at 400 or less.
    const struct {
        int Property, Value, Least, Most; // width of the pie
    } cases[] = {
        {QCP_nPIEDIAMETER, 10, 124, 128}, {QCP_nPIEDIAMETER, 25, 316, 320}, {QCP_nPIEDIAMETER, 45, 350, 400},
        {QCP_nPIEMARGIN, 25, 250, 320},   {QCP_nPIEMARGIN, 80, 100, 250},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(std::to_string(c.Property) + " = " + std::to_string(c.Value));
        const ShownPie pie({{50, 30, 10, 5, 3, 2}}, {{QCP_nPOINTHOTSPOTS, 1}});
        QCvset(pie.Handle, QCP_szaPOINTLABELS, "Wheat\tBarley\tOats\tRye\tMaize\tRice", 6);
        QCresetimage(pie.Handle, 640, 440);
        const int height = pie.Chart().TextSize.Height;
        pie.Set({{c.Property, c.Value}});
        QCresetimage(pie.Handle, 640, 440);
        EXPECT_GE(WidthOf(pie), c.Least);
        EXPECT_LE(WidthOf(pie), c.Most);
        EXPECT_EQ(pie.Chart().TextSize.Height, height);
    }
}

TEST(PieSlices, RoomForLabelsHasLimits)
{
    const ShownPie pie({{50, 30, 10}});
    for (const auto &[wanted, kept] : {std::pair{-5, 0}, {25, 25}, {200, 80}}) {
        pie.Set({{QCP_nPIEMARGIN, wanted}});
        EXPECT_EQ(pie.Get(QCP_nPIEMARGIN), kept);
    }
}

// Where long names become larger they take a little from the pie, not a quarter.
TEST(PieSlices, HardlyShrinkWhileAWindowGrows)
{
    const ShownPie pie({{13, 2, 68, 1, 16}}, {{QCP_nPOINTHOTSPOTS, 1}});
    const float tips[] = {1, 0, 0, 0, 0};
    QCvset(pie.Handle, QCP_faYDATA, tips, 5);
    QCvset(pie.Handle, QCP_szaPOINTLABELS,
           "Research and development of new products\tAdministration and general expenses\t"
           "Marketing, exhibitions and advertising\tProduction\tMaintenance of buildings and machines",
           5);
    // 0 lets the first width pass with a pie of positive size. Afterwards one more pixel may cost
    // less than a fifth: 200 must be followed by more than 160.
    int before = 0;
    for (int width = 300; width <= 760; ++width) {
        QCresetimage(pie.Handle, width, width * 3 / 5);
        const int now = WidthOf(pie);
        EXPECT_GT(now, before * 0.8) << width;
        before = now;
    }
}

TEST(PieSlices, CannotBeNegative)
{
    const ShownPie pie({{10, 20, 30}});
    EXPECT_EQ(QCresetimage(pie.Handle, 300, 200), 1);
    const float bad[] = {10, -1, 30};
    QCvset(pie.Handle, QCP_faXDATA, bad, 3);
    // One negative value makes the chart fail, and the image with it, until good data has been
    // taken in. Zeros are allowed and bring success back.
    EXPECT_EQ(QCreinitialize(pie.Handle), 0);
    EXPECT_EQ(QCresetimage(pie.Handle, 300, 200), 0);
    const float empty[] = {0, 0, 0};
    QCvset(pie.Handle, QCP_faXDATA, empty, 3);
    EXPECT_EQ(QCreinitialize(pie.Handle), 1);
    EXPECT_EQ(QCresetimage(pie.Handle, 300, 200), 1) << "a note takes the place of the pie";
}
