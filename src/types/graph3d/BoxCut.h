// Data end at the box. Hosts may give its axes smaller ranges than the data have, and what went on beyond
// them would hide the numbers.
#pragma once

#include "types/graph3d/BoxView.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <span>
#include <vector>

// Walls and top or floor, or the walls alone.
enum class BoxLimits { All, Walls };

inline bool IsInBox(const BoxPoint &place, BoxLimits limits = BoxLimits::All)
{
    constexpr double end = BoxEnd + 1e-5; // rounding of single precision
    return std::abs(place.X) <= end && std::abs(place.Z) <= end &&
           (limits == BoxLimits::Walls || std::abs(place.Y) <= end);
}

struct BoxWay {
    BoxPoint From, To;
};
std::optional<BoxWay> PartInBox(const BoxWay &way, BoxLimits limits = BoxLimits::All);

// Leaves the corners of what lies in the box: none when it is nothing.
void CutToBox(std::vector<BoxPoint> &polygon);

// A polygon on the image, one after the other.
class BoxOutline {
public:
    BoxOutline(const BoxView &usedView, bool endsAtBox) : view(usedView), isCut(endsAtBox) {}

    // Takes the corners of the next polygon; false when nothing of it is to be seen.
    template <typename CornerAt> bool Take(int count, const CornerAt &cornerAt)
    {
        points.resize(size_t(count) + 1);
        bool isInside = true;
        for (int i = 0; i < count; ++i) {
            const BoxPoint corner = cornerAt(i);
            isInside &= !isCut || IsInBox(corner);
            points[size_t(i)] = view.ExactlyAt(corner);
        }
        if (!isInside) {
            corners.clear();
            for (int i = 0; i < count; ++i)
                corners.push_back(cornerAt(i));
            CutToBox(corners);
            points.resize(corners.size() + 1);
            std::transform(corners.begin(), corners.end(), points.begin(),
                           [this](const BoxPoint &corner) { return view.ExactlyAt(corner); });
        }
        points.back() = points.front();
        return points.size() > 1;
    }

    std::span<const RealPoint> Corners() const { return {points.data(), points.size() - 1}; }
    // With the first corner once more at the end.
    std::span<const RealPoint> Closed() const { return points; }

private:
    const BoxView &view;
    const bool isCut;
    std::vector<RealPoint> points; // both kept for the next one
    std::vector<BoxPoint> corners;
};
