// The parts of the axes that a zoomed chart shows. The scroll bars move them over the whole axes.
#pragma once

#include "graph2d/BaseGrph.h"

#include <algorithm>
#include <vector>

constexpr int ZoomPositions = 30000; // of a bar that moves a zoomed range

// For a place from 0 to 1.
inline int ZoomPosition(double place)
{
    return std::clamp(TruncToInt(place * ZoomPositions), 1, ZoomPositions);
}

// In the last image.
inline bool ShowsZoom(const DrawnScale &drawn)
{
    return drawn.Min == drawn.ZoomMin && drawn.Max == drawn.ZoomMax;
}

struct ZoomWindow {
    DrawnScale *Scale;
    Range Whole; // the axis without a zoom

    double Width() const { return Scale->ZoomMax - Scale->ZoomMin; }
    double Room() const { return Whole.Max - Whole.Min - Width(); }
    // How far the window stands from the low end: 0 to 1. A window as wide as the axis stands at 0.
    double Place() const { return Room() != 0 ? (Scale->ZoomMin - Whole.Min) / Room() : 0; }
    void MoveTo(double place) const;
};

// The first one is the scale that the steps of the bar suit: if possible one that is shown and has room to
// move.
std::vector<ZoomWindow> ZoomedValueScales(BaseGrph &chart);
std::vector<ZoomWindow> ZoomedXScales(BaseGrph &chart);

// Hosts may give the ends of a window in either order.
void OrderZoomWindows(BaseGrph &chart);

// While a chart is zoomed, its scales may become logarithmic or cease to be so. What they have shown stays in
// view.
class ShownWindows {
public:
    explicit ShownWindows(BaseGrph &chart);

    // Once the scales have their whole ranges.
    void FollowScales() const;

private:
    struct Window {
        DrawnScale *Scale;
        int Log;
    };
    std::vector<Window> windows;
};

// The next image shows the windows in place of the whole ranges.
void TakeZoomWindows(BaseGrph &chart);
