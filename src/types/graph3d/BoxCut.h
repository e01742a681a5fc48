// Data end at the box. Hosts may give its axes smaller ranges than the data have, and what went on beyond
// them would hide the numbers.
#pragma once

#include "types/graph3d/BoxView.h"

#include <optional>
#include <span>
#include <vector>

// Walls and top or floor, or the walls alone.
enum class BoxLimits { All, Walls };

bool IsInBox(const BoxPoint &place, BoxLimits limits = BoxLimits::All);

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
        corners.clear();
        for (int i = 0; i < count; ++i)
            corners.push_back(cornerAt(i));
        if (isCut)
            CutToBox(corners);
        points.clear();
        for (const BoxPoint &corner : corners)
            points.push_back(view.At(corner));
        if (!points.empty())
            points.push_back(points.front());
        return !points.empty();
    }

    std::span<const POINT> Corners() const { return {points.data(), points.size() - 1}; }
    // With the first corner once more at the end.
    std::span<const POINT> Closed() const { return points; }

private:
    const BoxView &view;
    const bool isCut;
    std::vector<BoxPoint> corners; // kept for the next one
    std::vector<POINT> points;
};
