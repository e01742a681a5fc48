// Labels stand beside their slices. Where they would cover each other they move up in the upper half and down
// in the lower one, so that their lines run side by side and never cross. The smaller the pie, the more room
// they have: the largest one that leaves them enough is found by trying. Where that would be a small one,
// they fill the whole side, and the lines of those that find no room near their slices run around the pie.
#include "types/pie/PieLayout.h"

#include "chart/Rounding.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>

namespace {

constexpr double Pi = std::numbers::pi;

PiePoint operator+(PiePoint a, PiePoint b)
{
    return {a.X + b.X, a.Y + b.Y};
}

PiePoint TipOffset(const PieSlice &slice, double distance, double aspect)
{
    if (!slice.Exploded)
        return {};
    return {std::cos(slice.Middle()) * distance, -std::sin(slice.Middle()) * distance * aspect};
}

// A pie of a certain radius around 0, 0, with y downwards, and the ring around all its slices at which the
// labels begin.
class Outline {
public:
    Outline(const PieSpace &given, std::span<const PieSlice> slices, double radius)
        : space(given), rim(radius)
    {
        const bool exploded =
            std::any_of(slices.begin(), slices.end(), [](const PieSlice &slice) { return slice.Exploded; });
        Tip = radius + (exploded ? space.ExplodeDistance : 0);
        Ring = Tip + space.LabelDistance * (exploded ? 0.6 : 1); // the other slices have longer lines then
    }

    // Room that the pie itself needs on each side of its centre.
    struct Reach {
        double Beside, Above, Below;
    };
    Reach PieReach() const
    {
        const double margin = space.LabelDistance * 0.75, height = Tip * space.Aspect + margin;
        return {Tip + margin, height, height + space.Thickness};
    }

    PiePoint EdgePoint(const PieSlice &slice) const
    {
        return At(slice.Middle(), rim + (slice.Exploded ? space.ExplodeDistance : 0));
    }
    PiePoint At(double angle, double radius) const
    {
        const double up = std::sin(angle);
        return {std::cos(angle) * radius, (up < 0 ? space.Thickness : 0) - up * radius * space.Aspect};
    }
    // The height above the middle that a place would have if the pie was a flat circle.
    double Upright(double y) const
    {
        return (y < 0 ? -y : std::min(space.Thickness - y, 0.0)) / space.Aspect;
    }

    // How far the ring reaches to either side between two heights.
    double RingBetween(double top, double bottom) const
    {
        const double thick = space.Thickness, height = Ring * space.Aspect;
        const double y = bottom < 0 ? bottom : top > thick ? top - thick : 0;
        return std::abs(y) < height ? Ring * std::sqrt(1 - y * y / height / height) : 0;
    }

    double Tip, Ring; // radii

private:
    const PieSpace &space;
    const double rim;
};

// Places are relative to the centre of the pie.
struct Label {
    size_t Slice;
    PieLabelWidth Width;
    double Angle;         // from above -90 to 270 degrees
    double Wanted = 0;    // y of its middle beside its slice
    double Y = 0;         // where that is
    double X = 0;         // how far from the centre its text begins
    bool Crowded = false; // its line runs past other slices, or another line past its own
    int Lane = 0;         // lines that run side by side around the pie: how many lie farther in
};

struct Side {
    int Direction;               // 1 right, -1 left
    std::vector<Label> Labels{}; // from top to bottom
    int Lanes = 0;               // 0: all labels stand near their slices

    // Angles on the left count as if they were on the right.
    double AngleOf(const Label &label) const { return Direction > 0 ? label.Angle : Pi - label.Angle; }
};

class Fitter {
public:
    Fitter(const PieSpace &given, std::span<const PieSlice> all, std::span<const PieLabelWidth> widths)
        : space(given), slices(all), pitch(given.Text.Height * 1.05),
          gap(given.Text.Width / 2.0 + 1), sides{Side{1}, Side{-1}}
    {
        for (size_t i = 0; i < widths.size(); ++i) {
            constexpr double rightBeyondTop = Pi / 2 + 0.1;
            double angle = std::fmod(slices[i].Middle() + Pi / 2, 2 * Pi);
            angle += (angle <= 0 ? 2 * Pi : 0) - Pi / 2;
            sides[angle > rightBeyondTop].Labels.push_back({i, widths[i], angle});
            longest = std::max(longest, double(widths[i].Whole));
        }
        for (Side &side : sides) {
            LeaveOutSmallest(side);
            std::sort(side.Labels.begin(), side.Labels.end(), [&](const Label &a, const Label &b) {
                return (a.Angle - b.Angle) * side.Direction > 0;
            });
        }
    }

    // What gives way, one after the other: the pie, a little; the places beside the slices; the names.
    PieLayout Fit()
    {
        if (space.FixedRadius > 0)
            return FitAround(std::min(space.FixedRadius, LargestInside()));
        constexpr double least = 0.6; // of a pie without labels
        const double alone = RadiusAlone(), small = alone * least;
        std::optional<PieLayout> layout = FitLargest(small, alone);
        if (!layout)
            layout = Try(small, Crowd::AlongSide);
        if (layout) {
            layout->Room = complete ? PieRoom::Enough : PieRoom::Little;
            return *layout;
        }
        complete = false;
        const double whole = longest;
        const std::optional<double> length = FindLargest(0, whole, [&](double most) {
            longest = most;
            return Try(small, Crowd::AlongSide).has_value();
        });
        longest = length.value_or(whole);
        return length ? *Try(small, Crowd::AlongSide) : FitAround(small);
    }

private:
    enum class Crowd { BesideSlices, AlongSide, WhatFits };

    double Width() const { return double(space.Area.right) - space.Area.left; }
    double Height() const { return double(space.Area.bottom) - space.Area.top; }

    // The largest value that passes the test.
    template <typename Test>
    static std::optional<double> FindLargest(double low, double high, const Test &test)
    {
        if (test(high))
            return high;
        if (!test(low))
            return std::nullopt;
        while (high - low > std::max(0.5, low / 200)) {
            const double middle = (low + high) / 2;
            (test(middle) ? low : high) = middle;
        }
        return low;
    }

    // The largest pie that the area does not cut.
    double LargestInside() const
    {
        return std::max(std::min(Width(), (Height() - space.Thickness) / space.Aspect) / 2 - 2, 1.0);
    }

    // The largest one that looks good without labels.
    double RadiusAlone() const
    {
        const auto fits = [&](double radius) {
            const Outline::Reach pie = Outline(space, slices, radius).PieReach();
            return 2 * (pie.Beside + space.FixedLabelRoom) <= Width() && pie.Above + pie.Below <= Height();
        };
        return FindLargest(1, std::max(Width() / 2, 1.0), fits).value_or(1);
    }

    std::optional<PieLayout> FitLargest(double low, double high)
    {
        std::optional<PieLayout> best;
        FindLargest(low, high, [&](double radius) {
            std::optional<PieLayout> layout = Try(radius, Crowd::BesideSlices);
            if (layout)
                best = std::move(layout);
            return layout.has_value();
        });
        return best;
    }

    // A pie of this size, whatever it leaves to its labels.
    PieLayout FitAround(double radius)
    {
        if (std::optional<PieLayout> layout = Try(radius, Crowd::BesideSlices)) {
            layout->Room = PieRoom::Enough;
            return *layout;
        }
        PieLayout layout = *Try(radius, Crowd::WhatFits);
        layout.Room = PieRoom::None;
        layout.Complete = false;
        return layout;
    }

    // A side has room for as many labels as it has lines.
    void LeaveOutSmallest(Side &side)
    {
        std::vector<Label> &labels = side.Labels;
        const size_t lines = size_t(std::max(Height() / pitch - 0.5, 0.0));
        if (labels.size() <= lines)
            return;
        std::sort(labels.begin(), labels.end(), [&](const Label &a, const Label &b) {
            const double shareA = slices[a.Slice].Share, shareB = slices[b.Slice].Share;
            return shareA != shareB ? shareA > shareB : Turn(a.Slice) < Turn(b.Slice);
        });
        labels.erase(labels.begin() + ptrdiff_t(lines), labels.end());
        complete = false;
    }
    // Among equal slices the next one lies far from those before.
    static double Turn(size_t slice) { return std::fmod(double(slice) * std::numbers::phi, 1); }

    // Lines end beside the letters.
    double HalfLine() const { return pitch * 0.4; }
    double WidthOf(const Label &label) const
    {
        return std::max(std::min<double>(label.Width.Whole, longest), double(label.Width.Least));
    }

    // The pie with its labels; none when they do not fit.
    std::optional<PieLayout> Try(double radius, Crowd crowd)
    {
        const Outline outline(space, slices, radius);
        const Outline::Reach pie = outline.PieReach();
        double up = pie.Above, down = pie.Below;
        for (Side &side : sides) {
            Spread(outline, side);
            for (const Label &label : side.Labels) {
                up = std::max(up, pitch * 0.75 - label.Y);
                down = std::max(down, pitch * 0.75 + label.Y);
            }
        }
        if (const double excess = up + down - Height(); excess > 0) {
            // Labels near the pie stay where they are.
            const double ring = outline.Ring * space.Aspect + 1.25 * pitch;
            const double above = up - std::min(up, ring);
            const double spare = above + down - std::min(down, ring + space.Thickness);
            if (crowd == Crowd::BesideSlices || (crowd == Crowd::AlongSide && spare < excess))
                return std::nullopt;
            up = spare < excess ? (Height() - space.Thickness) / 2 : up - excess * above / spare;
            down = Height() - up;
            for (Side &side : sides)
                Stack(outline, side, pitch * 0.75 - up, down - pitch * 0.75);
        }

        double left = pie.Beside + space.FixedLabelRoom, right = left;
        for (const Side &side : sides) {
            double &room = side.Direction > 0 ? right : left;
            for (const Label &label : side.Labels)
                room = std::max(room, label.X + WidthOf(label) + 2 * gap);
        }
        if (left + right > Width()) {
            if (crowd != Crowd::WhatFits)
                return std::nullopt;
            left = right = Width() / 2;
        }
        const double middleY = (double(space.Area.top) + space.Area.bottom - space.Thickness) / 2;
        return Result(outline, radius,
                      {std::clamp(space.Middle, space.Area.left + left, space.Area.right - right),
                       std::clamp(middleY, space.Area.top + up, space.Area.bottom - down)});
    }

    // Moves labels apart, away from the one that is nearest to the middle.
    void Spread(const Outline &outline, Side &side) const
    {
        std::vector<Label> &labels = side.Labels;
        side.Lanes = 0;
        for (Label &label : labels) {
            label.Y = outline.At(label.Angle, outline.Ring).Y - std::sin(label.Angle) * pitch / 2;
            label.Crowded = false;
            label.Lane = 0;
        }
        const auto nearest =
            std::min_element(labels.begin(), labels.end(), [&](const Label &a, const Label &b) {
                return std::abs(side.AngleOf(a)) < std::abs(side.AngleOf(b));
            });
        if (nearest == labels.end())
            return;
        for (auto lower = nearest + 1; lower < labels.end(); ++lower)
            lower->Y = std::max(lower->Y, (lower - 1)->Y + pitch);
        for (auto upper = nearest; upper != labels.begin(); --upper)
            (upper - 1)->Y = std::min((upper - 1)->Y, upper->Y - pitch);
        PutBesideRing(outline, side);
    }

    // Outside the ring, and not nearer to the centre than the end of its line.
    void PutBesideRing(const Outline &outline, Side &side) const
    {
        const double distance = gap + RoomForFan(outline, side);
        for (Label &label : side.Labels) {
            const double ring = outline.RingBetween(label.Y - pitch / 2, label.Y + pitch / 2);
            label.X = std::max(outline.At(label.Angle, outline.Ring).X * side.Direction, ring) + distance;
        }
    }

    // Many lines that lead up or down together would run into each other without it.
    double RoomForFan(const Outline &outline, const Side &side) const
    {
        constexpr double fewLines = 7, slope = 0.25;
        double farthest = 0;
        for (const Label &label : side.Labels)
            farthest = std::max(farthest, std::abs(label.Y - outline.At(label.Angle, outline.Ring).Y));
        return std::max(farthest - fewLines * pitch, 0.0) * slope;
    }

    // Keeps the labels between two heights. When lines would cross each other they run around the pie, side
    // by side, to labels in a column.
    void Stack(const Outline &outline, Side &side, double top, double bottom) const
    {
        std::vector<Label> &labels = side.Labels;
        for (size_t i = 0; i < labels.size(); ++i) {
            const double highest = top + double(i) * pitch;
            const double lowest = bottom - double(labels.size() - 1 - i) * pitch;
            labels[i].Y = std::clamp(labels[i].Y, highest, std::max(lowest, highest));
        }
        PutBesideRing(outline, side);
        CountLanes(outline, side);
        for (int lanes = 0; lanes < side.Lanes;) {
            lanes = side.Lanes;
            const auto isCrowded = [](const Label &label) { return label.Crowded; };
            const auto first = std::find_if(labels.begin(), labels.end(), isCrowded);
            const auto last = std::find_if(labels.rbegin(), labels.rend(), isCrowded).base();
            const double column = LaneRadius(outline, side, lanes) + gap + RoomForFan(outline, side);
            std::for_each(first, last, [&](Label &label) { label.X = column; });
            CountLanes(outline, side);
        }
    }

    // A line that would run through the ring to pass the slice of the next label lies farther out than that
    // label's.
    void CountLanes(const Outline &outline, Side &side) const
    {
        std::vector<Label> &labels = side.Labels;
        for (Label &label : labels) {
            label.Lane = 0;
            label.Crowded = false;
        }
        const auto follow = [&](Label &label, Label &next, int turn) {
            const double x = label.X - gap, y = outline.Upright(label.Y - turn * HalfLine());
            const double direction = std::atan2(y, x);
            if ((direction - side.AngleOf(next)) * turn <= 0)
                return;
            label.Crowded = next.Crowded = true;
            const double visible = std::acos(std::min(outline.Ring / std::hypot(x, y), 1.0));
            const bool hidden = std::abs(direction - side.AngleOf(label)) > visible * 0.7;
            label.Lane = std::max(label.Lane, next.Lane + hidden);
        };
        for (size_t i = labels.size(); i-- > 1;)
            follow(labels[i - 1], labels[i], -1);
        for (size_t i = 1; i < labels.size(); ++i)
            follow(labels[i], labels[i - 1], 1);
        for (const Label &label : labels)
            side.Lanes = std::max(side.Lanes, label.Lane);
    }

    // Lanes fill the space between the slices and the ring, and more when that is not enough.
    static double LaneRadius(const Outline &outline, const Side &side, int lane)
    {
        constexpr double closest = 2, widest = 4; // logical units
        const double inner = outline.Tip + (outline.Ring - outline.Tip) * 0.3;
        const double width = std::clamp((outline.Ring - inner) / std::max(side.Lanes, 1), closest, widest);
        return std::max(outline.Ring, inner + side.Lanes * width) - (side.Lanes - lane) * width;
    }

    PieLayout Result(const Outline &outline, double radius, PiePoint center) const
    {
        PieLayout layout = {.Center = center,
                            .RadiusX = radius,
                            .RadiusY = radius * space.Aspect,
                            .Thickness = space.Thickness,
                            .ExplodeDistance = space.ExplodeDistance,
                            .Complete = complete};
        for (const Side &side : sides) {
            const double edge = side.Direction > 0 ? space.Area.right - center.X : center.X - space.Area.left;
            for (const Label &label : side.Labels) {
                layout.Labels.resize(slices.size());
                const double width = std::min(WidthOf(label), edge - label.X - 2 * gap);
                const double start = center.Y + outline.At(label.Angle, outline.Ring).Y;
                if (width >= label.Width.Least && start >= space.Area.top && start <= space.Area.bottom)
                    layout.Labels[label.Slice] = PlaceOf(outline, side, label, width, center);
            }
        }
        return layout;
    }

    PieLabelPlace PlaceOf(const Outline &outline, const Side &side, const Label &label, double width,
                          PiePoint center) const
    {
        const double near = center.X + label.X * side.Direction, far = near + width * side.Direction;
        const int top = TruncToInt(center.Y + label.Y - space.Text.Height / 2.0);
        PieLabelPlace place = {.Shown = true,
                               .AtRight = side.Direction > 0,
                               .Area = {TruncToInt(std::min(near, far)), top,
                                        TruncToInt(std::max(near, far)) + 1, top + space.Text.Height},
                               .Leader = LeaderOf(outline, side, label)};
        for (PiePoint &point : place.Leader)
            point = point + center;
        return place;
    }

    std::vector<PiePoint> LeaderOf(const Outline &outline, const Side &side, const Label &label) const
    {
        const double half = HalfLine(), radius = LaneRadius(outline, side, label.Lane);
        const PiePoint edge = outline.EdgePoint(slices[label.Slice]), start = outline.At(label.Angle, radius);
        const PiePoint end = {(label.X - gap) * side.Direction,
                              std::clamp(start.Y, label.Y - half, label.Y + half)};
        if (!label.Crowded && std::abs(end.Y - start.Y) <= gap / 4 && std::abs(end.X - start.X) <= 3 * gap)
            return {edge, end};
        std::vector<PiePoint> line = {edge, start};
        if (side.Lanes > 0)
            GoAround(outline, side, label, radius, end, line);
        line.push_back(end);
        return line;
    }

    // Along the lane until nothing of the pie lies before the end.
    void GoAround(const Outline &outline, const Side &side, const Label &label, double radius, PiePoint end,
                  std::vector<PiePoint> &line) const
    {
        const double x = std::abs(end.X), y = outline.Upright(end.Y), distance = std::hypot(x, y);
        const double from = side.AngleOf(label), direction = std::atan2(y, x);
        const double hidden = std::abs(from - direction) - std::acos(std::min(radius / distance, 1.0));
        constexpr double step = 0.1;
        const int steps = hidden > 0 ? int(std::ceil(hidden / step)) : 0;
        for (int i = 1; i <= steps; ++i) {
            const double angle = from + (direction > from ? hidden : -hidden) * i / steps;
            line.push_back(outline.At(side.Direction > 0 ? angle : Pi - angle, radius));
        }
    }

    const PieSpace &space;
    std::span<const PieSlice> slices;
    const double pitch; // from one line of text to the next
    const double gap;   // beside a text
    std::array<Side, 2> sides;
    double longest = 0;   // names are cut at this width
    bool complete = true; // nothing is left out or cut
};

} // namespace

PiePoint PieLayout::OffsetOf(const PieSlice &slice) const
{
    return TipOffset(slice, ExplodeDistance, RadiusX > 0 ? RadiusY / RadiusX : 1);
}

PieLayout LayOutPie(const PieSpace &space, std::span<const PieSlice> slices,
                    std::span<const PieLabelWidth> widths)
{
    return Fitter(space, slices, widths).Fit();
}
