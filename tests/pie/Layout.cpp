// Where pies and their labels stand, without drawing them.
#include "types/pie/PieLayout.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <random>

namespace {

constexpr double Pi = std::numbers::pi;

// Slices follow one another from startDegrees on, with growing angles. For {1, 2, 3, 4} the sum is
// 10 and the sweeps are 36, 72, 108 and 144 degrees.
std::vector<PieSlice> MakeSlices(const std::vector<double> &values, double startDegrees = 95)
{
    double sum = 0, angle = startDegrees * Pi / 180;
    for (const double value : values)
        sum += value;
    std::vector<PieSlice> slices;
    for (const double value : values) {
        // The size is read before the slice is added, so it is the index of the new one.
        slices.push_back({.Point = int(slices.size()),
                          .Value = value,
                          .Share = value / sum,
                          .Start = angle,
                          .Sweep = value / sum * 2 * Pi});
        angle += slices.back().Sweep;
    }
    return slices;
}

PieSpace MakeSpace(int width, int height, bool tilted = false)
{
    const double shorter = std::min(width, height);
    // The area does not begin at 0, so a layout that forgets its origin is noticed. For 600 x 340,
    // slices explode by 27.2 and labels keep a distance of 20.4; a tilted pie is half as high as
    // wide and 13.6 thick.
    return {.Area = {10, 40, 10 + width, 40 + height},
            .Middle = 10 + width / 2.0,
            .Aspect = tilted ? 0.5 : 1.0,
            .Thickness = tilted ? height * 0.04 : 0,
            .ExplodeDistance = shorter * 0.08,
            .LabelDistance = shorter * 0.06,
            .Text = {14, 6}};
}

// Twice the signed area of the triangle: the sign tells on which side of the line from a to b the
// point c lies, and 0 means on it.
double Side(PiePoint a, PiePoint b, PiePoint c)
{
    return (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
bool DoCross(PiePoint a, PiePoint b, PiePoint c, PiePoint d)
{
    // Lines cross if the ends of each lie on opposite sides of the other, which makes both
    // products negative. Those that merely touch give about 0 and do not count.
    constexpr double touching = 1e-6;
    return Side(a, b, c) * Side(a, b, d) < -touching && Side(c, d, a) * Side(c, d, b) < -touching;
}
bool DoLeadersCross(const PieLabelPlace &a, const PieLabelPlace &b)
{
    // Compares every piece of one line with every piece of the other. Adding 1 to i, rather than
    // subtracting it from the unsigned size, keeps an empty leader from running past its end.
    for (size_t i = 0; i + 1 < a.Leader.size(); ++i) {
        for (size_t k = 0; k + 1 < b.Leader.size(); ++k) {
            if (DoCross(a.Leader[i], a.Leader[i + 1], b.Leader[k], b.Leader[k + 1]))
                return true;
        }
    }
    return false;
}

bool Overlap(const RECT &a, const RECT &b)
{
    // Strict comparisons let two labels share an edge.
    return a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
}

// A point of the slice's face lies in the label.
bool Covers(const RECT &label, const PieLayout &layout, const PieSlice &slice)
{
    // An exploded slice is moved away from the center, and its rim with it.
    const PiePoint tip = layout.OffsetOf(slice);
    constexpr int steps = 60;
    // Tries 61 points along the rim, both ends of the slice included.
    for (int i = 0; i <= steps; ++i) {
        const double angle = slice.Start + slice.Sweep * i / steps;
        const double x = layout.Center.X + tip.X + std::cos(angle) * layout.RadiusX;
        // Angles grow counterclockwise while y grows downwards on the screen, hence the minus.
        const double y = layout.Center.Y + tip.Y - std::sin(angle) * layout.RadiusY;
        if (x > label.left && x < label.right && y > label.top && y < label.bottom)
            return true;
    }
    return false;
}

// Returns one line for each fault and an empty string if there is none, so that a failed
// comparison with "" prints all of them. Labels that are not shown are left out.
std::string FindFaults(const PieSpace &space, const PieLayout &layout, const std::vector<PieSlice> &slices)
{
    std::string faults;
    const RECT &area = space.Area;
    for (size_t i = 0; i < layout.Labels.size(); ++i) {
        const PieLabelPlace &label = layout.Labels[i];
        if (!label.Shown)
            continue;
        const std::string name = std::to_string(i);
        if (label.Area.left < area.left || label.Area.right > area.right || label.Area.top < area.top ||
            label.Area.bottom > area.bottom)
            faults += name + " leaves the area\n";
        for (const PieSlice &slice : slices) {
            if (Covers(label.Area, layout, slice))
                faults += name + " covers slice " + std::to_string(slice.Point) + '\n';
        }
        // Looks only at earlier labels, so each pair is compared once.
        for (size_t k = 0; k < i; ++k) {
            const PieLabelPlace &other = layout.Labels[k];
            if (other.Shown && Overlap(label.Area, other.Area))
                faults += name + " covers " + std::to_string(k) + '\n';
            if (other.Shown && DoLeadersCross(label, other))
                faults += "the lines of " + name + " and " + std::to_string(k) + " cross\n";
        }
    }
    return faults;
}

// Whether all labels are there, with their whole texts.
bool IsComplete(const PieLayout &layout, const std::vector<PieLabelWidth> &widths)
{
    // With the ends of both ranges given, different counts are unequal, and no labels for no
    // widths are complete.
    return std::equal(layout.Labels.begin(), layout.Labels.end(), widths.begin(), widths.end(),
                      [](const PieLabelPlace &place, const PieLabelWidth &width) {
                          return place.Shown && place.Area.right - place.Area.left >= width.Whole;
                      });
}

// With all labels, or as many as have room.
PieLayout LayOut(const PieSpace &space, const std::vector<PieSlice> &slices,
                 const std::vector<PieLabelWidth> &widths)
{
    // The pie may shrink to 60 percent of its usual radius for the sake of its labels. If
    // LayOutPie finds no place for them even so, the crowded layout takes over.
    const PieDemand demand = {.LeastRadius = UsualRadius(space, slices) * 0.6};
    const std::optional<PieLayout> layout = LayOutPie(space, slices, widths, demand);
    return layout ? *layout : LayOutCrowdedPie(space, slices, widths, demand);
}

} // namespace

TEST(PieLayout, LabelsTouchNeitherEachOtherNorSlicesNorTheEdge)
{
    // The fixed seed gives the same rounds in every run, so the number in the trace is enough to
    // find a failure again. A draw that is added or moved changes all that follow.
    std::minstd_rand random(1);
    const auto below = [&](int count) { return int(random() % unsigned(count)); };
    const int sizes[][2] = {{600, 340}, {140, 110}, {240, 160}, {880, 190}, {230, 340}, {2900, 1900}};
    for (int round = 0; round < 600; ++round) {
        SCOPED_TRACE(round);
        // Three rounds in four have up to 20 slices, the others up to 220.
        const int count = below(4) ? 1 + below(20) : 1 + below(220);
        std::vector<double> values;
        std::vector<PieLabelWidth> widths;
        const bool lopsided = below(4) == 0;
        for (int i = 0; i < count; ++i) {
            // In a lopsided pie the first slice has 1000 and each other one 1.
            values.push_back(lopsided && i ? 1 : lopsided ? 1000 : 1 + below(100));
            // Every third round has names up to 319 wide, the others up to 119.
            widths.push_back({20 + below(round % 3 ? 100 : 300), 20});
        }
        std::vector<PieSlice> slices = MakeSlices(values, below(360));
        for (PieSlice &slice : slices)
            slice.Exploded = round % 4 == 0 && below(3) == 0;
        const auto &size = sizes[below(int(std::size(sizes)))];
        const PieSpace space = MakeSpace(size[0], size[1], below(3) == 0);
        const PieLayout layout = LayOut(space, slices, widths);
        EXPECT_EQ(FindFaults(space, layout, slices), "");
        // However crowded, the pie keeps more than a quarter of half the shorter side: 42.5 for
        // 600 x 340.
        EXPECT_GT(layout.RadiusX, 0.25 * std::min(size[0], size[1]) * 0.5);
        if (HasFailure())
            break;
    }
}

TEST(PieLayout, ThePieTakesTheRoomThatItsLabelsLeave)
{
    struct Case {
        const char *Name;
        std::vector<double> Values;
        int LabelWidth;
        // The area is 340 high, so no pie that fits has a radius above 170. The bounds are wide
        // enough for small changes of the layout, but tell long labels from short ones.
        double Least, Most; // radius
        bool Complete = true;
    } const cases[] = {
        {"no labels", {1, 2, 3}, 0, 145, 170},
        {"short labels", {1, 2, 3, 4}, 40, 125, 165},
        {"long labels", {1, 2, 3, 4}, 170, 85, 110},
        {"longer than the area", {1, 2, 3, 4}, 700, 80, 165, false},
        {"twelve equal slices", std::vector<double>(12, 1), 80, 115, 150},
        {"more slices than lines", std::vector<double>(200, 1), 80, 90, 130, false},
    };
    for (const Case &c : cases) {
        SCOPED_TRACE(c.Name);
        const std::vector<PieSlice> slices = MakeSlices(c.Values);
        // A label width of 0 stands for no labels at all, not for empty ones.
        const std::vector<PieLabelWidth> widths(c.LabelWidth ? c.Values.size() : 0, {c.LabelWidth, 30});
        const PieLayout layout = LayOut(MakeSpace(600, 340), slices, widths);
        EXPECT_GE(layout.RadiusX, c.Least);
        EXPECT_LE(layout.RadiusX, c.Most);
        EXPECT_EQ(IsComplete(layout, widths), c.Complete);
        // Labels without room keep their entry and are only marked as not shown, so the index of a
        // label remains that of its slice.
        EXPECT_EQ(layout.Labels.size(), widths.size());
    }
}

// A tilted pie that fills the width would leave the labels no room while much of the height is empty.
TEST(PieLayout, TiltedPiesKeepTheSizeOfTheirLabels)
{
    const std::vector<PieSlice> slices = MakeSlices({1, 2, 3, 4});
    const std::vector<PieLabelWidth> widths(slices.size(), {90, 40});
    for (const bool tilted : {false, true}) {
        const PieSpace space = MakeSpace(460, 260, tilted);
        const PieDemand demand = {.LeastRadius = UsualRadius(space, slices) * 0.6};
        // Asks LayOutPie itself, because LayOut would fall back to the crowded layout and hide
        // that there was no room.
        EXPECT_TRUE(LayOutPie(space, slices, widths, demand)) << tilted;
    }
}

// Where the height is what many labels lack, cutting a name would not help them.
TEST(PieLayout, LongNamesAreWholeWhereTheyHaveRoom)
{
    const std::vector<PieSlice> slices = MakeSlices(std::vector<double>(22, 1));
    std::vector<PieLabelWidth> widths(slices.size(), {80, 40});
    // One long name among short ones, in an area four times as wide as high.
    widths[3].Whole = 230;
    const PieSpace space = MakeSpace(800, 200);
    const PieLayout layout = LayOut(space, slices, widths);
    EXPECT_GE(layout.Labels[3].Area.right - layout.Labels[3].Area.left, 230);
    EXPECT_EQ(FindFaults(space, layout, slices), "");
}

// Beside a large slice, many small ones have their labels in the same direction.
TEST(PieLayout, EverySliceHasItsLabelWhereASideHasALineForIt)
{
    // Several directions, because the room beside the pie differs from that above and below it.
    for (const double start : {95, 0, 45, 250}) {
        for (int small = 1; small <= 20; ++small) {
            for (const bool tilted : {false, true}) {
                std::vector<double> values(size_t(small + 1), 1);
                // Twenty small slices beside this one share only 20 / 1020 of the circle, about 7
                // degrees, so their labels have to spread out far beyond the slices.
                values[0] = 1000;
                const std::vector<PieSlice> slices = MakeSlices(values, start);
                const std::vector<PieLabelWidth> widths(slices.size(), {80, 40});
                const PieSpace space = MakeSpace(600, 340, tilted);
                const PieLayout layout = LayOut(space, slices, widths);
                EXPECT_TRUE(IsComplete(layout, widths))
                    << small << " small slices from " << start << " degrees";
                EXPECT_EQ(FindFaults(space, layout, slices), "");
            }
        }
    }
}
