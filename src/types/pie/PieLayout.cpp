// Labels stand beside their slices. Where they would cover each other they move up in the upper half and down
// in the lower one, so that their lines run side by side and never cross. The smaller the pie, the more room
// they have: the largest one that leaves them enough is found by trying.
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
        tip = radius + (exploded ? space.ExplodeDistance : 0);
        ring = tip + space.LabelDistance * (exploded ? 0.6 : 1); // the other slices have longer lines then
    }

    // Room that the pie itself needs on each side of its centre.
    struct Reach {
        double Beside, Above, Below;
    };
    Reach PieReach() const
    {
        const double margin = space.LabelDistance * 0.75, height = tip * space.Aspect + margin;
        return {tip + margin, height, height + space.Thickness};
    }

    PiePoint EdgePoint(const PieSlice &slice) const
    {
        return At(slice.Middle(), rim + (slice.Exploded ? space.ExplodeDistance : 0));
    }
    PiePoint RingPoint(const PieSlice &slice) const { return At(slice.Middle(), ring); }

    // How far the ring reaches to either side between two heights.
    double RingBetween(double top, double bottom) const
    {
        const double thick = space.Thickness, height = ring * space.Aspect;
        const double y = bottom < 0 ? bottom : top > thick ? top - thick : 0;
        return std::abs(y) < height ? ring * std::sqrt(1 - y * y / height / height) : 0;
    }

private:
    PiePoint At(double angle, double radius) const
    {
        const double up = std::sin(angle);
        return {std::cos(angle) * radius, (up < 0 ? space.Thickness : 0) - up * radius * space.Aspect};
    }

    const PieSpace &space;
    const double rim;
    double tip, ring;
};

// Places are relative to the centre of the pie.
struct Label {
    size_t Slice;
    double Width;
    double Angle; // from above -90 to 270 degrees
    PiePoint Edge{}, Ring{};
    double Wanted = 0; // y of its middle beside its slice
    double Y = 0;      // where that is
    double X = 0;      // how far from the centre its text begins
};

struct Side {
    int Direction;               // 1 right, -1 left
    std::vector<Label> Labels{}; // from top to bottom
};

class Fitter {
public:
    Fitter(const PieSpace &given, std::span<const PieSlice> all, std::span<const int> widths)
        : space(given), slices(all), pitch(given.Text.Height * 1.05),
          gap(given.Text.Width / 2.0 + 1), sides{Side{1}, Side{-1}}
    {
        for (size_t i = 0; i < widths.size(); ++i) {
            constexpr double rightBeyondTop = Pi / 2 + 0.1;
            double angle = std::fmod(slices[i].Middle() + Pi / 2, 2 * Pi);
            angle += (angle <= 0 ? 2 * Pi : 0) - Pi / 2;
            sides[angle > rightBeyondTop].Labels.push_back({i, double(widths[i]), angle});
        }
        for (Side &side : sides) {
            std::sort(side.Labels.begin(), side.Labels.end(), [&](const Label &a, const Label &b) {
                return (a.Angle - b.Angle) * side.Direction > 0;
            });
        }
    }

    // The largest pie that leaves room for all labels; none when it would be too small.
    std::optional<PieLayout> FitAll()
    {
        constexpr double least = 0.45; // of a pie without labels
        const double alone = RadiusAlone();
        std::optional<PieLayout> best;
        FindLargest(alone * least, alone, [&](double radius) {
            std::optional<PieLayout> layout = Try(radius);
            if (layout)
                best = std::move(layout);
            return layout.has_value();
        });
        return best;
    }

    // In a crowd the largest slices get the labels, cut where the area ends.
    PieLayout FitSome()
    {
        if (space.FixedRadius > 0)
            return PlaceWhatFits(std::min(space.FixedRadius, LargestInside()));
        // Whole texts, unless they would leave too little of the pie.
        constexpr double least = 0.6, most = 0.7; // of a pie without labels
        double widest = 0;
        for (const Side &side : sides) {
            for (const Label &label : side.Labels)
                widest = std::max(widest, label.Width);
        }
        const double besidePie = Outline(space, slices, 0).RingBetween(0, 0) + widest + 3 * gap;
        const double alone = RadiusAlone();
        return PlaceWhatFits(std::clamp(Width() / 2 - besidePie, alone * least, alone * most));
    }

private:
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

    // The pie with all its labels; none when they do not fit.
    std::optional<PieLayout> Try(double radius)
    {
        constexpr int farthest = 7; // lines to a label: more of them would run together
        const Outline outline(space, slices, radius);
        const Outline::Reach pie = outline.PieReach();
        double left = pie.Beside + space.FixedLabelRoom, right = left;
        double up = pie.Above, down = pie.Below;
        for (Side &side : sides) {
            if (double(side.Labels.size()) * pitch > Height())
                return std::nullopt;
            for (Label &label : side.Labels)
                PutBesideSlice(outline, label);
            Spread(side);
            double &room = side.Direction > 0 ? right : left;
            for (Label &label : side.Labels) {
                PutBesideRing(outline, side, label);
                room = std::max(room, label.X + label.Width + 2 * gap);
                up = std::max(up, pitch * 0.75 - label.Y);
                down = std::max(down, pitch * 0.75 + label.Y);
                if (std::abs(label.Y - label.Wanted) > farthest * pitch)
                    return std::nullopt;
            }
        }
        if (left + right > Width() || up + down > Height())
            return std::nullopt;
        const double middleY = (double(space.Area.top) + space.Area.bottom - space.Thickness) / 2;
        return Result(radius, {std::clamp(space.Middle, space.Area.left + left, space.Area.right - right),
                               std::clamp(middleY, space.Area.top + up, space.Area.bottom - down)});
    }

    void PutBesideSlice(const Outline &outline, Label &label) const
    {
        const PieSlice &slice = slices[label.Slice];
        label.Edge = outline.EdgePoint(slice);
        label.Ring = outline.RingPoint(slice);
        label.Wanted = label.Ring.Y - std::sin(label.Angle) * pitch / 2;
    }

    // Moves labels apart, away from the one that is nearest to the middle.
    void Spread(Side &side) const
    {
        std::vector<Label> &labels = side.Labels;
        for (Label &label : labels)
            label.Y = label.Wanted;
        const double sideways = side.Direction > 0 ? 0 : Pi;
        const auto nearest =
            std::min_element(labels.begin(), labels.end(), [&](const Label &a, const Label &b) {
                return std::abs(a.Angle - sideways) < std::abs(b.Angle - sideways);
            });
        if (nearest == labels.end())
            return;
        for (auto lower = nearest + 1; lower < labels.end(); ++lower)
            lower->Y = std::max(lower->Y, (lower - 1)->Y + pitch);
        for (auto upper = nearest; upper != labels.begin(); --upper)
            (upper - 1)->Y = std::min((upper - 1)->Y, upper->Y - pitch);
    }

    // Outside the ring, and not nearer to the centre than the end of its line.
    void PutBesideRing(const Outline &outline, const Side &side, Label &label) const
    {
        const double ring = outline.RingBetween(label.Y - pitch / 2, label.Y + pitch / 2);
        label.X = std::max(label.Ring.X * side.Direction, ring) + gap;
    }

    PieLayout Result(double radius, PiePoint center) const
    {
        PieLayout layout = {.Center = center,
                            .RadiusX = radius,
                            .RadiusY = radius * space.Aspect,
                            .Thickness = space.Thickness,
                            .ExplodeDistance = space.ExplodeDistance};
        for (const Side &side : sides) {
            if (!side.Labels.empty())
                layout.Labels.resize(slices.size());
            for (const Label &label : side.Labels)
                layout.Labels[label.Slice] = PlaceOf(side, label, center);
        }
        return layout;
    }

    PieLabelPlace PlaceOf(const Side &side, const Label &label, PiePoint center) const
    {
        const double half = pitch * 0.4;
        const PiePoint end = {(label.X - gap) * side.Direction,
                              std::clamp(label.Ring.Y, label.Y - half, label.Y + half)};
        const bool isMoved =
            std::abs(end.Y - label.Ring.Y) > gap / 2 || std::abs(end.X - label.Ring.X) > 3 * gap;
        const double near = center.X + label.X * side.Direction, far = near + label.Width * side.Direction;
        const int top = TruncToInt(center.Y + label.Y - space.Text.Height / 2.0);
        return {.Shown = true,
                .AtRight = side.Direction > 0,
                .Area = {TruncToInt(std::min(near, far)), top, TruncToInt(std::max(near, far)) + 1,
                         top + space.Text.Height},
                .Leader = {label.Edge + center, (isMoved ? label.Ring : end) + center, end + center}};
    }

    PieLayout PlaceWhatFits(double radius)
    {
        const Outline outline(space, slices, radius);
        const Outline::Reach pie = outline.PieReach();
        const double left = space.Area.left + pie.Beside, right = space.Area.right - pie.Beside;
        const PiePoint center = {left < right ? std::clamp(space.Middle, left, right) : (left + right) / 2,
                                 (space.Area.top + pie.Above + space.Area.bottom - pie.Below) / 2};
        bool complete = true;
        constexpr size_t mostTried = 500; // the largest slices come first
        for (Side &side : sides) {
            std::vector<Label> waiting = std::move(side.Labels);
            std::sort(waiting.begin(), waiting.end(), [&](const Label &a, const Label &b) {
                const double shareA = slices[a.Slice].Share, shareB = slices[b.Slice].Share;
                return shareA != shareB ? shareA > shareB : Turn(a.Slice) < Turn(b.Slice);
            });
            side.Labels.clear();
            for (size_t i = 0; i < std::min(waiting.size(), mostTried); ++i) {
                PutBesideSlice(outline, waiting[i]);
                complete &= Insert(outline, side, waiting[i], center);
            }
            complete &= waiting.size() <= mostTried;
        }
        PieLayout layout = Result(radius, center);
        layout.Complete = complete;
        return layout;
    }

    // Among equal slices the next one lies far from those before.
    static double Turn(size_t slice) { return std::fmod(double(slice) * std::numbers::phi, 1); }

    // False: the label was left out or cut.
    bool Insert(const Outline &outline, Side &side, const Label &label, PiePoint center)
    {
        tried.Direction = side.Direction;
        tried.Labels = side.Labels;
        const auto place = std::find_if(tried.Labels.begin(), tried.Labels.end(), [&](const Label &other) {
            return (label.Angle - other.Angle) * side.Direction > 0;
        });
        tried.Labels.insert(place, label);
        Spread(tried);
        for (const Label &moved : tried.Labels) {
            constexpr int farthest = 3; // lines
            const double y = center.Y + moved.Y;
            if (std::abs(moved.Y - moved.Wanted) > farthest * pitch || y - pitch * 0.75 < space.Area.top ||
                y + pitch * 0.75 > space.Area.bottom)
                return false;
        }
        const double room = side.Direction > 0 ? space.Area.right - center.X : center.X - space.Area.left;
        bool isWhole = true;
        for (Label &moved : tried.Labels) {
            constexpr int leastCharacters = 6;
            PutBesideRing(outline, side, moved);
            const double most = room - moved.X - 2 * gap;
            if (most < std::min<double>(moved.Width, leastCharacters * space.Text.Width))
                return false;
            isWhole &= moved.Width <= most;
            moved.Width = std::min(moved.Width, most);
        }
        std::swap(side, tried);
        return isWhole;
    }

    const PieSpace &space;
    std::span<const PieSlice> slices;
    const double pitch; // from one line of text to the next
    const double gap;   // beside a text
    std::array<Side, 2> sides;
    Side tried{}; // of Insert
};

} // namespace

PiePoint PieLayout::OffsetOf(const PieSlice &slice) const
{
    return TipOffset(slice, ExplodeDistance, RadiusX > 0 ? RadiusY / RadiusX : 1);
}

PieLayout LayOutPie(const PieSpace &space, std::span<const PieSlice> slices, std::span<const int> widths)
{
    Fitter fitter(space, slices, widths);
    std::optional<PieLayout> layout;
    if (!(space.FixedRadius > 0))
        layout = fitter.FitAll();
    return layout ? *layout : fitter.FitSome();
}

bool HasRoomForLabels(const PieSpace &space, std::span<const PieSlice> slices, std::span<const int> widths)
{
    return space.FixedRadius > 0 ? LayOutPie(space, slices, widths).Complete
                                 : Fitter(space, slices, widths).FitAll().has_value();
}
