/*
 * Turns the ends of box lines into text rectangles on the image, and measures such rectangles for
 * room and overlap. PlacedText carries the result from step to step: PlaceAtLine picks the outer
 * line and its direction, PlaceAtEnd chooses which way the text reads, and PlaceReading computes
 * angle, anchor and corners. The corners run top start, top end, bottom end, bottom start, and the
 * functions that move and compare texts rely on that order.
 */
#include "types/graph3d/EdgeTexts.h"

#include "chart/Rounding.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

using Place = BoxView::Place;

Place Moved(const Place &from, Direction along, double distance)
{
    return {from.X + along.X * distance, from.Y + along.Y * distance};
}

} // namespace

// `lines` must not be empty, since the result of max_element is dereferenced. The returned
// reference points into `lines`, so the vector has to outlive it. Only the sideways distance from
// the image of the box origin counts; among equals the first line wins.
const BoxLine &OuterLine(const BoxScene &scene, const std::vector<BoxLine> &lines)
{
    const double middle = scene.View.PlaceOf({}).X;
    return *std::max_element(lines.begin(), lines.end(), [&](const BoxLine &a, const BoxLine &b) {
        return std::abs(scene.View.PlaceOf(a.Front).X - middle) <
               std::abs(scene.View.PlaceOf(b.Front).X - middle);
    });
}

Direction DirectionOf(const Place &from, const Place &to)
{
    const double x = to.X - from.X, y = to.Y - from.Y, length = std::hypot(x, y);
    // Two equal places give the default direction, level to the right, instead of a division by
    // zero.
    return length > 0 ? Direction{x / length, y / length} : Direction{};
}

PlacedText PlaceReading(const Place &start, Direction reading, Extent size)
{
    // Y grows downward on the image, so a text reading right, {1, 0}, has its up at {0, -1}.
    const Direction up = {reading.Y, -reading.X};
    const Place top = Moved(start, up, size.Height / 2.0), bottom = Moved(start, up, -size.Height / 2.0);
    // Reading straight down, {0, 1}, gives -900. `At` is rounded to whole pixels while the corners
    // keep their fractions for measuring.
    return {.Angle = TruncToInt(std::round(std::atan2(-reading.Y, reading.X) * 1800 / std::numbers::pi)),
            .At = {TruncToInt(std::round(top.X)), TruncToInt(std::round(top.Y))},
            .Corners = {top, Moved(top, reading, size.Width), Moved(bottom, reading, size.Width), bottom}};
}

PlacedText PlaceAtEnd(const BoxScene &scene, const Place &end, Direction outward, Extent size)
{
    // It begins at the end or stops there, so that it reads from the left; an upright one reads downward.
    constexpr double steep = 0.02, gap = 0.7; // character widths
    const Place start = Moved(end, outward, gap * scene.Chart.TextSize.Width);
    if (outward.X >= -steep)
        return PlaceReading(start, outward, size);
    // With outward {-1, 0}, a gap of 7 and a width of 40, the text begins 47 left of the end and
    // stops 7 short of it.
    return PlaceReading(Moved(start, outward, size.Width), {-outward.X, -outward.Y}, size);
}

PlacedText PlaceAtLine(const BoxScene &scene, DataCoordinate axis, const std::vector<BoxLine> &lines,
                       Extent size)
{
    const BoxLine &line = OuterLine(scene, lines);
    const Place end = scene.View.PlaceOf(line.At(axis == DataY ? 1 : TickEnd));
    Direction outward = DirectionOf(scene.View.PlaceOf(line.At(0.5)), end);
    // Only the side is kept from the slope of the line, which leaves the text level.
    if (axis == DataY)
        outward = {outward.X < 0 ? -1.0 : 1.0, 0};
    return PlaceAtEnd(scene, end, outward, size);
}

PlacedText MovedDown(PlacedText text, int lines)
{
    // From corner 0 to corner 3 is one text height, so a turned text moves at right angles to its
    // reading direction.
    const double x = lines * (text.Corners[3].X - text.Corners[0].X),
                 y = lines * (text.Corners[3].Y - text.Corners[0].Y);
    text.At = {text.At.x + TruncToInt(x), text.At.y + TruncToInt(y)};
    for (Place &corner : text.Corners)
        corner = {corner.X + x, corner.Y + y};
    return text;
}

double LineDistance(const PlacedText &a, const PlacedText &b)
{
    const Direction reading = DirectionOf(a.Corners[0], a.Corners[1]);
    const auto across = [&](const PlacedText &text) {
        // For a level text this is minus the Y of its middle: middles at 20 and 35 are 15 apart,
        // whatever their X.
        return (text.Corners[0].X + text.Corners[2].X) / 2 * reading.Y -
               (text.Corners[0].Y + text.Corners[2].Y) / 2 * reading.X;
    };
    return std::abs(across(a) - across(b));
}

namespace {

// Along the reading direction of `by` and across it, the texts share more than a blank row.
bool MeetAlongSidesOf(const PlacedText &by, const PlacedText &a, const PlacedText &b)
{
    constexpr double blank = 0.2; // text heights
    const auto &sides = by.Corners;
    const double height = std::hypot(sides[3].X - sides[0].X, sides[3].Y - sides[0].Y);
    for (const Direction along : {DirectionOf(sides[0], sides[1]), DirectionOf(sides[0], sides[3])}) {
        const auto less = [along](const Place &one, const Place &other) {
            return one.X * along.X + one.Y * along.Y < other.X * along.X + other.Y * along.Y;
        };
        const auto reach = [&](const PlacedText &text) {
            const auto [low, high] = std::minmax_element(text.Corners.begin(), text.Corners.end(), less);
            return std::pair(low->X * along.X + low->Y * along.Y, high->X * along.X + high->Y * along.Y);
        };
        const auto [lowA, highA] = reach(a);
        const auto [lowB, highB] = reach(b);
        // With `by` 10 high, an overlap of 2 still counts as apart, and one such direction settles
        // it.
        if (std::min(highA, highB) - std::max(lowA, lowB) <= blank * height)
            return false;
    }
    return true;
}

} // namespace

bool CoverEachOther(const PlacedText &a, const PlacedText &b)
{
    // Turned rectangles may overlap along the sides of one and yet be apart along the sides of the
    // other, so both pairs of sides are tried.
    return MeetAlongSidesOf(a, a, b) && MeetAlongSidesOf(b, a, b);
}

int LabelStep(double distance, double needed, size_t labels)
{
    int step = 1;
    // A distance of 5 with 18 needed gives 1, 2, 4. The number of labels ends the doubling when
    // the distance is 0: 10 labels then give 16.
    while (size_t(step) < labels && step * distance < needed)
        step *= 2;
    return step;
}

bool IsInside(const RECT &area, const PlacedText &text)
{
    return std::all_of(text.Corners.begin(), text.Corners.end(), [&area](const Place &corner) {
        return Contains(area, {TruncToInt(corner.X), TruncToInt(corner.Y)});
    });
}

void DrawPlacedText(const BoxScene &scene, const PlacedText &placed, CharSize size, const std::string &text)
{
    scene.Dc.SelectFont(scene.Chart.CreateChartFont(size, scene.Chart.WorkingStyle.LabelFont, placed.Angle));
    scene.Chart.DrawLabelText(scene.Dc, placed.At.x, placed.At.y, text);
}
