/*
 * Places the labels on one side of a pie and finds the lines that lead to them. Sort brings them
 * into order from top to bottom, Spread moves them apart, Stack fits them between two heights and
 * decides which lines must bend around the pie, and LeaderOf then gives the points of each line.
 * Each step relies on the positions, lanes and order left by the one before. X is a distance from
 * the centre for both sides and gets its sign from Direction only when a line is made.
 */
#include "types/pie/SideLabels.h"

#include <numbers>

namespace {

constexpr double Pi = std::numbers::pi;
constexpr double HalfLine = 0.4; // of the pitch: lines end beside the letters

} // namespace

SideLabels::SideLabels(int towards, CharSize text)
    : Direction(towards), Pitch(text.Height * 1.05), Gap(text.Width / 2.0 + 1)
{
}

// Mirrors the left side onto the right: 0 points straight outwards and positive angles go up, so
// 135 degrees on the left becomes 45. This makes angles comparable with those of atan2 on either
// side.
double SideLabels::AngleOf(const SideLabel &label) const
{
    return Direction > 0 ? label.Angle : Pi - label.Angle;
}

void SideLabels::Sort()
{
    std::sort(Labels.begin(), Labels.end(),
              [&](const SideLabel &a, const SideLabel &b) { return (a.Angle - b.Angle) * Direction > 0; });
}

// Labels move apart, away from the one that is nearest to the middle.
void SideLabels::Spread(const PieOutline &outline)
{
    lanes = 0;
    for (SideLabel &label : Labels) {
        // Y is the middle of the label. At the very top it is lifted by half a pitch, at the very
        // bottom lowered by as much, and beside the pie it is level with the end of its line.
        label.Y = outline.At(label.To, outline.Ring).Y - label.To.Sin * Pitch / 2;
        label.Crowded = false;
        label.Lane = 0;
    }
    const auto nearest =
        std::min_element(Labels.begin(), Labels.end(), [&](const SideLabel &a, const SideLabel &b) {
            return std::abs(AngleOf(a)) < std::abs(AngleOf(b));
        });
    // Without labels there is no neighbour to start from, and nearest + 1 would be past the end.
    if (nearest == Labels.end())
        return;
    // Each label is pushed by the one before it, so the order matters: with a pitch of 12 and the
    // nearest at 0, labels at 5 and 20 go to 12 and 24.
    for (auto lower = nearest + 1; lower < Labels.end(); ++lower)
        lower->Y = std::max(lower->Y, (lower - 1)->Y + Pitch);
    for (auto upper = nearest; upper != Labels.begin(); --upper)
        (upper - 1)->Y = std::min((upper - 1)->Y, upper->Y - Pitch);
    PutBesideRing(outline);
}

// Outside the ring, and not nearer to the centre than the end of its line.
void SideLabels::PutBesideRing(const PieOutline &outline)
{
    const double distance = Gap + RoomForFan(outline);
    for (SideLabel &label : Labels) {
        // The widest part of the ring over the whole height of the label counts, so that its
        // corners stay outside too.
        const double ring = outline.RingBetween(label.Y - Pitch / 2, label.Y + Pitch / 2);
        label.X = std::max(outline.At(label.To, outline.Ring).X * Direction, ring) + distance;
    }
}

// Many lines that lead up or down together would run into each other without it.
double SideLabels::RoomForFan(const PieOutline &outline) const
{
    constexpr double fewLines = 7, slope = 0.25;
    double farthest = 0;
    for (const SideLabel &label : Labels)
        farthest = std::max(farthest, std::abs(label.Y - outline.At(label.To, outline.Ring).Y));
    // Shifts of up to seven pitches need no extra room. With a pitch of 10, a shift of 110 adds
    // (110 - 70) / 4 = 10.
    return std::max(farthest - fewLines * Pitch, 0.0) * slope;
}

void SideLabels::Stack(const PieOutline &outline, double top, double bottom)
{
    for (size_t i = 0; i < Labels.size(); ++i) {
        // Leaves room for the labels above and below: of three with a pitch of 10 between -50 and
        // 50, the second stays within -40 and 40. Both limits move by one pitch per label, so
        // clamping keeps the distances made by Spread.
        const double highest = top + double(i) * Pitch;
        const double lowest = bottom - double(Labels.size() - 1 - i) * Pitch;
        // With too many labels lowest falls below highest, and std::clamp must not get reversed
        // limits; the labels then stack down from the top.
        Labels[i].Y = std::clamp(Labels[i].Y, highest, std::max(lowest, highest));
    }
    PutBesideRing(outline);
    CountLanes(outline);
    // Moving labels into a common column changes the directions of their lines, which may call for
    // more lanes. The count does not fall here, so the loop ends once a round adds none.
    for (int counted = 0; counted < lanes;) {
        counted = lanes;
        const auto isCrowded = [](const SideLabel &label) { return label.Crowded; };
        const auto first = std::find_if(Labels.begin(), Labels.end(), isCrowded);
        const auto last = std::find_if(Labels.rbegin(), Labels.rend(), isCrowded).base();
        const double column = LaneRadius(outline, lanes) + Gap + RoomForFan(outline);
        std::for_each(first, last, [&](SideLabel &label) { label.X = column; });
        CountLanes(outline);
    }
}

// A line that would run through the ring to pass the slice of the next label lies farther out than that
// label's.
void SideLabels::CountLanes(const PieOutline &outline)
{
    for (SideLabel &label : Labels) {
        label.Lane = 0;
        label.Crowded = false;
    }
    // The end of the line is tested on the side towards next. If it has not passed the angle of
    // next's slice, the two lines do not get in each other's way.
    const auto follow = [&](SideLabel &label, SideLabel &next, int turn) {
        const double x = label.X - Gap, y = outline.Upright(label.Y - turn * HalfLine * Pitch);
        const double direction = std::atan2(y, x);
        if ((direction - AngleOf(next)) * turn <= 0)
            return;
        label.Crowded = next.Crowded = true;
        // The angle at which a straight line from the label touches the ring. For an end twice as
        // far out as the ring this is 60 degrees, so a slice more than 42 degrees away counts as
        // hidden.
        const double visible = std::acos(std::min(outline.Ring / std::hypot(x, y), 1.0));
        const bool hidden = std::abs(direction - AngleOf(label)) > visible * 0.7;
        label.Lane = std::max(label.Lane, next.Lane + hidden);
    };
    // Starts at the bottom so that the lane of next is final before the label above builds on it;
    // the second loop does the same from the top.
    for (size_t i = Labels.size(); i-- > 1;)
        follow(Labels[i - 1], Labels[i], -1);
    for (size_t i = 1; i < Labels.size(); ++i)
        follow(Labels[i], Labels[i - 1], 1);
    for (const SideLabel &label : Labels)
        lanes = std::max(lanes, label.Lane);
}

// Lanes fill the space between the slices and the ring, and more when that is not enough.
double SideLabels::LaneRadius(const PieOutline &outline, int lane) const
{
    constexpr double closest = 2, widest = 4; // logical units
    const double inner = outline.Tip + (outline.Ring - outline.Tip) * 0.3;
    // With Tip 100, Ring 120 and four lanes, inner is 106 and the width 3.5, so lane 0 runs at 106
    // and lane 4 at 120. Ten lanes need the least width of 2 and reach 126. Without lanes the
    // result is the ring itself.
    const double width = std::clamp((outline.Ring - inner) / std::max(lanes, 1), closest, widest);
    return std::max(outline.Ring, inner + lanes * width) - (lanes - lane) * width;
}

std::vector<PiePoint> SideLabels::LeaderOf(const PieOutline &outline, const PieSlice &slice,
                                           const SideLabel &label) const
{
    const double half = HalfLine * Pitch, radius = LaneRadius(outline, label.Lane);
    const PiePoint edge = outline.EdgePoint(slice), start = outline.At(label.To, radius);
    const PiePoint end = {(label.X - Gap) * Direction, std::clamp(start.Y, label.Y - half, label.Y + half)};
    // A label right beside its slice gets one straight piece, as a bend this small would only look
    // uneven.
    if (!label.Crowded && std::abs(end.Y - start.Y) <= Gap / 4 && std::abs(end.X - start.X) <= 3 * Gap)
        return {edge, end};
    std::vector<PiePoint> line = {edge, start};
    if (lanes > 0)
        GoAround(outline, label, radius, end, line);
    line.push_back(end);
    return line;
}

// Along the lane until nothing of the pie lies before the end.
void SideLabels::GoAround(const PieOutline &outline, const SideLabel &label, double radius, PiePoint end,
                          std::vector<PiePoint> &line) const
{
    const double x = std::abs(end.X), y = outline.Upright(end.Y), distance = std::hypot(x, y);
    const double from = AngleOf(label), direction = std::atan2(y, x);
    // What remains of the way round after the part a straight line can cover. From 90 degrees to
    // an end at 0 and twice the radius, 30 degrees or 0.52 remain, walked in six steps; zero or
    // less adds no points.
    const double hidden = std::abs(from - direction) - std::acos(std::min(radius / distance, 1.0));
    constexpr double step = 0.1;
    const int steps = hidden > 0 ? int(std::ceil(hidden / step)) : 0;
    for (int i = 1; i <= steps; ++i) {
        const double angle = from + (direction > from ? hidden : -hidden) * i / steps;
        line.push_back(outline.At(Direction > 0 ? angle : Pi - angle, radius));
    }
}
