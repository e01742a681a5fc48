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
        }
        for (SideLabels &side : sides) {
            LeaveOutSmallest(side);
            side.Sort();
        }
    }

    std::optional<PieLayout> FitAll(const PieDemand &demand)
    {
        if (!hasAll)
            return std::nullopt;
        if (space.FixedRadius > 0)
            return FixedRadius() < demand.LeastRadius ? std::nullopt
                                                      : Try(FixedRadius(), demand, Crowd::AlongSide);
        std::optional<PieLayout> best;
        const double most = std::clamp(RadiusAlone(), demand.LeastRadius, demand.MostRadius);
        FindLargest(demand.LeastRadius, most, [&](double radius) {
            std::optional<PieLayout> layout = Try(radius, demand, Crowd::BesideSlices);
            if (layout)
                best = std::move(layout);
            return layout.has_value();
        });
        return best ? best : Try(demand.LeastRadius, demand, Crowd::AlongSide);
    }

    // Each label that is left out may give others their places.
    PieLayout FitSome(const PieDemand &demand)
    {
        const double radius = space.FixedRadius > 0 ? FixedRadius() : demand.LeastRadius;
        for (;;) {
            const PieLayout layout = *Try(radius, demand, Crowd::WhatFits);
            if (!LeaveOutHidden(layout))
                return layout;
        }
    }

    // The largest one that looks good without labels.
    double RadiusAlone() const
    {
        if (space.FixedRadius > 0)
            return FixedRadius();
        const auto fits = [&](double radius) {
            const PieOutline::Reach pie = PieOutline(space, slices, radius).PieReach();
            return 2 * (pie.Beside + space.FixedLabelRoom) <= Width() && pie.Above + pie.Below <= Height();
        };
        return FindLargest(1, std::max(Width() / 2, 1.0), fits).value_or(1);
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

    // What the host wants, if the area does not cut it.
    double FixedRadius() const
    {
        const double inside = std::min(Width(), (Height() - space.Thickness) / space.Aspect) / 2 - 2;
        return std::min(space.FixedRadius, std::max(inside, 1.0));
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
    // Of the smallest slice, so that the next layout may show the others.
    bool LeaveOutHidden(const PieLayout &layout)
    {
        SideLabels *crowded = nullptr;
        size_t smallest = 0;
        for (SideLabels &side : sides) {
            for (size_t i = 0; i < side.Labels.size(); ++i) {
                const size_t slice = side.Labels[i].Slice;
                if (layout.Labels[slice].Shown ||
                    (crowded && slices[slice].Share >= slices[crowded->Labels[smallest].Slice].Share))
                    continue;
                crowded = &side;
                smallest = i;
            }
        }
        if (crowded)
            crowded->Labels.erase(crowded->Labels.begin() + ptrdiff_t(smallest));
        return crowded != nullptr;
    }

    // Among equal slices the next one lies far from those before.
    static double Turn(size_t slice) { return std::fmod(double(slice) * std::numbers::phi, 1); }

    // A long value takes nothing from its name.
    double NeededWidth(const PieLabelWidth &label, const PieDemand &demand) const
    {
        const double longer = std::max(label.Least + gap - demand.ValueWidth, 0.0);
        return std::min<double>(label.Whole, demand.NameWidth + longer);
    }

    // The pie with its labels; none when they do not fit.
    std::optional<PieLayout> Try(double radius, const PieDemand &demand, Crowd crowd)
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
            const bool mayTouchPie = crowd == Crowd::WhatFits || space.FixedRadius > 0;
            if (crowd == Crowd::BesideSlices || (!mayTouchPie && spare < excess))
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
                room = std::max(room, label.X + 2 * gap + NeededWidth(label.Width, demand));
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
                // Its end is cut only where the line itself ends.
                const double width = std::min<double>(label.Width.Whole, edge - label.X - 2 * gap);
                if (width >= label.Width.Least)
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
        for (PiePoint &point : place.Leader) // a pie of the host's may leave it no room above or below
            point = {point.X + center.X,
                     std::clamp<double>(point.Y + center.Y, space.Area.top + 1,
                                        std::max(space.Area.bottom - 1, space.Area.top + 1))};
        return place;
    }

    const PieSpace &space;
    std::span<const PieSlice> slices;
    std::array<SideLabels, 2> sides;
    const double pitch, gap; // of the labels
    bool hasAll = true;      // no label was left out
};

} // namespace

PiePoint PieLayout::OffsetOf(const PieSlice &slice) const
{
    return TipOffset(slice, ExplodeDistance, RadiusX > 0 ? RadiusY / RadiusX : 1);
}

double UsualRadius(const PieSpace &space, std::span<const PieSlice> slices)
{
    constexpr double wide = 0.65; // of the height: a tilted pie needs no more to look large
    const double alone = Fitter(space, slices, {}).RadiusAlone();
    return space.FixedRadius > 0 ? alone : std::min(alone, wide * (space.Area.bottom - space.Area.top));
}

std::optional<PieLayout> LayOutPie(const PieSpace &space, std::span<const PieSlice> slices,
                                   std::span<const PieLabelWidth> widths, const PieDemand &demand)
{
    return Fitter(space, slices, widths).FitAll(demand);
}

PieLayout LayOutCrowdedPie(const PieSpace &space, std::span<const PieSlice> slices,
                           std::span<const PieLabelWidth> widths, const PieDemand &demand)
{
    return Fitter(space, slices, widths).FitSome(demand);
}
