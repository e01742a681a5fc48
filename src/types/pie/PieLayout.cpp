// Labels stand beside their slices. Where they would cover each other they move up in the upper half and down
// in the lower one, so that their lines run side by side and never cross. The smaller the pie, the more room
// they have: the largest one that leaves them enough is found by trying. Where that would be a small one,
// they fill the whole side, and the lines of those that find no room near their slices run around the pie.
#include "types/pie/PieLayout.h"

#include "chart/Rounding.h"
#include "types/pie/SideLabels.h"

#include <array>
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

class Fitter {
public:
    Fitter(const PieSpace &given, std::span<const PieSlice> all, std::span<const PieLabelWidth> widths)
        : space(given), slices(all), sides{SideLabels(1, given.Text), SideLabels(-1, given.Text)},
          pitch(sides[0].Pitch), gap(sides[0].Gap)
    {
        for (size_t i = 0; i < widths.size(); ++i) {
            constexpr double rightBeyondTop = Pi / 2 + 0.1;
            double angle = std::fmod(slices[i].Middle() + Pi / 2, 2 * Pi);
            angle += (angle <= 0 ? 2 * Pi : 0) - Pi / 2;
            sides[angle > rightBeyondTop].Labels.push_back({i, widths[i], angle});
            longest = std::max(longest, double(widths[i].Whole));
        }
        readable = ReadableWidth(widths);
        for (SideLabels &side : sides) {
            LeaveOutSmallest(side);
            side.Sort();
        }
    }

    // What gives way, one after the other: the pie, a little; the ends of long names; the pie, more; the
    // places beside the slices; the names.
    PieLayout Fit()
    {
        if (space.FixedRadius > 0)
            return FitAround(std::min(space.FixedRadius, LargestInside()));
        constexpr double large = 0.8, least = 0.6; // of a pie without labels
        constexpr double wide = 0.65;              // of the height: a tilted pie needs no more to look large
        const double alone = RadiusAlone(), fair = std::min(alone, Height() * wide), small = fair * least;
        const double whole = longest;
        std::optional<PieLayout> layout;
        if (longest > readable) {
            layout = FitLargest(fair * large, alone);
            if (!layout)
                layout = FitNames(fair * large, Crowd::BesideSlices, readable);
        }
        if (!layout)
            layout = FitSmaller(small, alone, whole);
        if (layout) {
            layout->Room = hasAll ? PieRoom::Enough : PieRoom::Little;
            return *layout;
        }
        const double length = longest;
        constexpr double smallest = 0.45; // when even the numbers need more room
        for (const double radius : {small, fair * smallest}) {
            longest = length;
            if ((layout = FitNames(radius, Crowd::AlongSide, 0)))
                return *layout;
        }
        longest = length;
        return FitAround(small);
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
            const PieOutline::Reach pie = PieOutline(space, slices, radius).PieReach();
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

    // Names that were cut in vain have their ends again.
    std::optional<PieLayout> FitSmaller(double small, double alone, double wholeNames)
    {
        Crowd crowd = Crowd::BesideSlices;
        std::optional<PieLayout> layout = FitLargest(small, alone);
        if (!layout)
            layout = Try(small, crowd = Crowd::AlongSide);
        if (!layout || longest >= wholeNames)
            return layout;
        longest = wholeNames;
        return FitNames(layout->RadiusX, crowd, readable);
    }

    // The longest names that this pie leaves room for. Without any, they are as short as may be.
    std::optional<PieLayout> FitNames(double radius, Crowd crowd, double shortest)
    {
        const std::optional<double> length = FindLargest(shortest, longest, [&](double most) {
            longest = most;
            return Try(radius, crowd).has_value();
        });
        longest = length.value_or(shortest);
        return length ? Try(radius, crowd) : std::nullopt;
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
        return layout;
    }

    double ReadableWidth(std::span<const PieLabelWidth> widths) const
    {
        constexpr int characters = 32;
        constexpr double muchLonger = 1.5; // than the median
        std::vector<int> whole;
        for (const PieLabelWidth &width : widths)
            whole.push_back(width.Whole);
        const auto middle = whole.begin() + ptrdiff_t(whole.size() / 2);
        std::nth_element(whole.begin(), middle, whole.end());
        const double usual = whole.empty() ? 0 : *middle;
        return std::max(double(characters) * space.Text.Width, muchLonger * usual);
    }

    // A side has room for as many labels as it has lines.
    void LeaveOutSmallest(SideLabels &side)
    {
        std::vector<SideLabel> &labels = side.Labels;
        const size_t lines = size_t(std::max(Height() / pitch - 0.5, 0.0));
        if (labels.size() <= lines)
            return;
        std::sort(labels.begin(), labels.end(), [&](const SideLabel &a, const SideLabel &b) {
            const double shareA = slices[a.Slice].Share, shareB = slices[b.Slice].Share;
            return shareA != shareB ? shareA > shareB : Turn(a.Slice) < Turn(b.Slice);
        });
        labels.erase(labels.begin() + ptrdiff_t(lines), labels.end());
        hasAll = false;
    }
    // Among equal slices the next one lies far from those before.
    static double Turn(size_t slice) { return std::fmod(double(slice) * std::numbers::phi, 1); }

    double WidthOf(const SideLabel &label) const
    {
        return std::max(std::min<double>(label.Width.Whole, longest), double(label.Width.Least));
    }

    // The pie with its labels; none when they do not fit.
    std::optional<PieLayout> Try(double radius, Crowd crowd)
    {
        const PieOutline outline(space, slices, radius);
        const PieOutline::Reach pie = outline.PieReach();
        double up = pie.Above, down = pie.Below;
        for (SideLabels &side : sides) {
            side.Spread(outline);
            for (const SideLabel &label : side.Labels) {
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
            for (SideLabels &side : sides)
                side.Stack(outline, pitch * 0.75 - up, down - pitch * 0.75);
        }

        double left = pie.Beside + space.FixedLabelRoom, right = left;
        for (const SideLabels &side : sides) {
            double &room = side.Direction > 0 ? right : left;
            for (const SideLabel &label : side.Labels)
                room = std::max(room, label.X + WidthOf(label) + 2 * gap);
        }
        if (left + right > Width()) {
            if (crowd != Crowd::WhatFits)
                return std::nullopt;
            left = right = Width() / 2;
        }
        const double middleY = (double(space.Area.top) + space.Area.bottom - space.Thickness) / 2;
        return Result(outline, radius,
                      {std::max(std::min(space.Middle, space.Area.right - right), space.Area.left + left),
                       std::max(std::min(middleY, space.Area.bottom - down), space.Area.top + up)});
    }

    PieLayout Result(const PieOutline &outline, double radius, PiePoint center) const
    {
        PieLayout layout = {.Center = center,
                            .RadiusX = radius,
                            .RadiusY = radius * space.Aspect,
                            .Thickness = space.Thickness,
                            .ExplodeDistance = space.ExplodeDistance};
        for (const SideLabels &side : sides) {
            const double edge = side.Direction > 0 ? space.Area.right - center.X : center.X - space.Area.left;
            for (const SideLabel &label : side.Labels) {
                layout.Labels.resize(slices.size());
                const double width = std::min(WidthOf(label), edge - label.X - 2 * gap);
                const double start = center.Y + outline.At(label.To, outline.Ring).Y;
                if (width >= label.Width.Least && start >= space.Area.top && start <= space.Area.bottom)
                    layout.Labels[label.Slice] = PlaceOf(outline, side, label, width, center);
            }
        }
        return layout;
    }

    PieLabelPlace PlaceOf(const PieOutline &outline, const SideLabels &side, const SideLabel &label,
                          double width, PiePoint center) const
    {
        const double near = center.X + label.X * side.Direction, far = near + width * side.Direction;
        const int top = TruncToInt(center.Y + label.Y - space.Text.Height / 2.0);
        PieLabelPlace place = {.Shown = true,
                               .AtRight = side.Direction > 0,
                               .Area = {TruncToInt(std::min(near, far)), top,
                                        TruncToInt(std::max(near, far)) + 1, top + space.Text.Height},
                               .Leader = side.LeaderOf(outline, slices[label.Slice], label)};
        for (PiePoint &point : place.Leader)
            point = point + center;
        return place;
    }

    const PieSpace &space;
    std::span<const PieSlice> slices;
    std::array<SideLabels, 2> sides;
    const double pitch, gap; // of the labels
    double readable = 0;     // names much longer than the others may be cut there
    double longest = 0;      // they are cut at this width
    bool hasAll = true;      // no label was left out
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
