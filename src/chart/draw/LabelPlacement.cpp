// Finds places for labels, so that they cover neither each other nor the surroundings of the graph.
#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"
#include "platform/kernel/Lasting.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <tuple>
#include <vector>

namespace {

struct Corner {
    bool Left, Below;
};

// The gap lies between the point and the nearest corner of the label. With the point at 100, 100,
// a gap of 5 by 3 and a label of 40 by 12, above right gives 105 to 145 across and 85 to 97 down.
RECT AtCorner(const LabelSpot &spot, Corner corner)
{
    const int left =
        corner.Left ? spot.Point.x - spot.Gap.Width - spot.Size.Width : spot.Point.x + spot.Gap.Width;
    const int top =
        corner.Below ? spot.Point.y + spot.Gap.Height : spot.Point.y - spot.Gap.Height - spot.Size.Height;
    return {left, top, left + spot.Size.Width, top + spot.Size.Height};
}

// One side of a label at a distance from its point: beyond it, or centred on it.
void PlaceSide(int point, int distance, int size, bool centered, LONG &low, LONG &high)
{
    // A distance of 0 centres this axis even for a label that lies beyond its point on the other
    // one, so a label straight to the right sits level with the point. Odd sizes lose a unit here:
    // 15 becomes 7 on each side.
    if (centered || distance == 0) {
        low = point + distance - size / 2;
        high = point + distance + size / 2;
    } else if (distance > 0) {
        low = point + distance;
        high = low + size;
    } else {
        high = point + distance;
        low = high - size;
    }
}

// Down grows with the sine, so angles turn clockwise on the image: 0 is to the right, 90 below.
struct Direction {
    float Across, Down;
};

// Kept for whole turns: a label in a crowd tries hundreds of places.
Direction DirectionOf(int angle)
{
    constexpr auto find = [](int degrees) {
        constexpr float radians = 0.0174532f;
        return Direction{std::cos(float(degrees) * radians), std::sin(float(degrees) * radians)};
    };
    // Filled on the first call and only read afterwards. Angles outside 0 to 359 are computed
    // afresh.
    static const std::array<Direction, 360> directions = [&] {
        std::array<Direction, 360> all;
        for (size_t i = 0; i < all.size(); ++i)
            all[i] = find(int(i));
        return all;
    }();
    return angle >= 0 && angle < 360 ? directions[size_t(angle)] : find(angle);
}

RECT AtAngle(const LabelSpot &spot, Extent distance, int angle, bool centered)
{
    Extent offset;
    // Right angles use whole numbers, which makes the other offset exactly 0, the value on which
    // PlaceSide centres. At 45 degrees a distance of 20 by 20 gives an offset of 14 by 14.
    if (angle % 90 == 0 && angle >= 0 && angle < 360) {
        constexpr Extent directions[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
        const Extent direction = directions[angle / 90];
        offset = {direction.Width * distance.Width, direction.Height * distance.Height};
    } else {
        const Direction direction = DirectionOf(angle);
        offset = {TruncToInt(direction.Across * float(distance.Width)),
                  TruncToInt(direction.Down * float(distance.Height))};
    }
    RECT rect;
    PlaceSide(spot.Point.x, offset.Width, spot.Size.Width, centered, rect.left, rect.right);
    PlaceSide(spot.Point.y, offset.Height, spot.Size.Height, centered, rect.top, rect.bottom);
    return rect;
}

// The next distance of a widening search; `first` replaces 0.
int Widen(int distance, int first)
{
    if (distance == 0)
        distance = first;
    // Small distances would stand still when scaled: 4 stays 4, so it becomes 5 instead. A start
    // from 0 is widened in the same call and thus returns more than `first`.
    const int wider = Scaled(distance, 1.1f);
    return wider == distance ? distance + 1 : wider;
}

// All places that a search looks at, as distances of a label's upper left corner from the point. Where a
// small label has no room, a larger one has none either.
struct CrowdSearch {
    struct Settings {
        Extent Gap, Label;
        CharSize Text;
        int Rounds;
    };
    template <class Wider>
    void Prepare(const Settings &wanted, const NCUIntArray &wantedAngles, const Wider &wider)
    {
        const auto key = [](const Settings &of) {
            return std::tuple(of.Gap.Width, of.Gap.Height, of.Label.Width, of.Label.Height, of.Text.Width,
                              of.Text.Height, of.Rounds);
        };
        // The key leaves out `wider`, so that function may depend on nothing but the settings
        // compared here.
        if (!Corners.empty() && key(settings) == key(wanted) && angles == wantedAngles)
            return;
        settings = wanted;
        angles = wantedAngles;
        Corners.clear();
        const bool centered = wanted.Gap.Width == 0 && wanted.Gap.Height == 0;
        Extent distance = wanted.Gap;
        // The starting gap counts as round 0, so 3 rounds with 8 angles give 32 corners. The order
        // of steps must match PlaceLabelByAngle, or the list would not hold the places which that
        // search tries.
        for (int round = 0; round <= wanted.Rounds; ++round, distance = wider(distance)) {
            for (int i = 0; i < std::max(angles.GetSize(), 1); ++i) {
                // With the point at 0, 0 the corners are plain distances, valid for every label
                // with these settings.
                const RECT rect =
                    AtAngle({{0, 0}, wanted.Gap, wanted.Label}, distance, int(angles.GetAt(i)), centered);
                Corners.push_back({rect.left, rect.top});
            }
        }
    }

    std::vector<POINT> Corners;

private:
    Settings settings = {};
    NCUIntArray angles;
};

} // namespace

void RBaseEnt::ResetLabelAreas()
{
    // Labels of the first kind must stay inside the graph; those of the second may use the whole
    // image.
    LabelOccupancy.Reset(LogicalExtent, GraphRect);
    DataLabelAreas.Reset(LogicalExtent, {0, 0, LogicalExtent.Width, LogicalExtent.Height});
}

// True means that the place is recorded as taken. On false nothing is recorded, and `rect` holds
// the last place tried.
bool RBaseEnt::PlaceLabelRect(RECT &rect, const LabelSpot &spot, LabelPlacement placement)
{
    constexpr Corner aboveRight = {false, false}, aboveLeft = {true, false}, belowLeft = {true, true},
                     belowRight = {false, true};
    auto take = [&] {
        LabelOccupancy.Add(rect);
        return true;
    };
    auto takeIfFree = [&] { return LabelOccupancy.IsFree(rect) && take(); };

    switch (placement) {
    case LabelPlacement::AsGiven:
        return take();
    case LabelPlacement::AsGivenIfFree:
        return takeIfFree();
    case LabelPlacement::AnyCorner:
    case LabelPlacement::FreeCorner:
        for (Corner corner : {aboveRight, aboveLeft, belowLeft, belowRight}) {
            rect = AtCorner(spot, corner);
            if (takeIfFree())
                return true;
        }
        // AnyCorner ends below right even if that covers something; FreeCorner leaves the label
        // unplaced.
        return placement == LabelPlacement::AnyCorner && take();
    case LabelPlacement::AboveLeft:
        rect = AtCorner(spot, aboveLeft);
        return takeIfFree();
    case LabelPlacement::BelowLeft:
        rect = AtCorner(spot, belowLeft);
        return takeIfFree();
    case LabelPlacement::BelowRight:
        rect = AtCorner(spot, belowRight);
        return takeIfFree();
    default:
        rect = AtCorner(spot, aboveRight);
        return takeIfFree();
    }
}

PlacedLabel RBaseEnt::PlaceLabelByAngle(const LabelSpot &spot, LabelPlacement placement, int minTop,
                                        int maxBottom)
{
    const bool centered = spot.Gap.Width == 0 && spot.Gap.Height == 0;
    Extent distance = spot.Gap;
    // Reads `distance` by reference, so a widening takes effect at the next call.
    auto at = [&](int index) {
        return AtAngle(spot, distance, int(PreferredLabelAngles.GetAt(index)), centered);
    };
    auto isFree = [&](const RECT &rect) {
        return rect.top >= minTop && rect.bottom <= maxBottom && LabelOccupancy.IsFree(rect);
    };

    const auto wider = [this](Extent from) {
        // Text of height 12 starts from 2, which Widen turns into 3. The lower limits keep tiny
        // text from starting at 0 and never moving away.
        return Extent{Widen(from.Width, std::max(TextSize.Width / 6, 1)),
                      Widen(from.Height, TextSize.Height < 6 ? 4 : TextSize.Height / 6)};
    };
    // In a crowd the search would try hundreds of places for nothing.
    const auto hasRoom = [&] {
        // Centred labels may lose a unit.
        const Extent least = LabelOccupancy.FindOpenings({spot.Size.Width / 2 * 2, spot.Size.Height / 2 * 2});
        auto &search = Lasting<CrowdSearch>(); // most labels look at the same places
        // The corners are those of the size that FindOpenings returned. A smaller label at the
        // same angle and distance lies within the larger one, so if it has no room, no place of
        // this search has any.
        search.Prepare({spot.Gap, least, TextSize, LabelPlacementRounds}, PreferredLabelAngles, wider);
        return LabelOccupancy.HasOpening(spot.Point, search.Corners);
    };

    RECT rect = at(0);
    // Neither checked nor recorded: later labels may cover this one.
    if (placement == LabelPlacement::FirstAngleFree)
        return {rect, true};
    if (placement != LabelPlacement::FirstAngle) {
        const bool searches =
            placement == LabelPlacement::AnyCorner || placement == LabelPlacement::FreeCorner;
        constexpr int freeCornerTries = 4;
        int tries = 1, round = 0;
        while (!isFree(rect)) {
            // Placements that do not search give up when the first angle is taken, FreeCorner
            // after its fourth place.
            if (!searches || (placement == LabelPlacement::FreeCorner && tries == freeCornerTries))
                return {rect, false};
            if (tries < PreferredLabelAngles.GetSize()) {
                rect = at(tries++);
                continue;
            }
            if (round++ == LabelPlacementRounds)
                break; // stays on the last place tried
            // Asked once, after the first distance has failed at all angles, so that labels which
            // fit at once never pay for the map of openings.
            if (round == 1 && !hasRoom()) {
                // Ends where the full search would: as many widenings as there are rounds, then
                // the last angle. The outcome is the same, only sooner.
                for (; round <= LabelPlacementRounds; ++round)
                    distance = wider(distance);
                rect = at(std::max(PreferredLabelAngles.GetSize() - 1, 0));
                break;
            }
            distance = wider(distance);
            rect = at(0);
            tries = 1;
        }
    }
    // Reached also by labels that found no room and by FirstAngle, which does not look. They are
    // recorded so that later labels keep off them.
    LabelOccupancy.Add(rect);
    return {rect, true};
}
