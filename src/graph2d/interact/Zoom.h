// Zooming into a part of the axes, and back. There is one step back: to the view before the first zoom.
#pragma once

#include "graph2d/BaseGrph.h"

inline bool ZoomsX(const BaseGrph &chart)
{
    return chart.ZoomDirection & BaseGrph::ZoomAcross;
}
inline bool ZoomsValues(const BaseGrph &chart)
{
    return chart.ZoomDirection & BaseGrph::ZoomUp;
}

// KeepZoomOnEmpty
enum ZoomUse : int { ZoomShown = 0, BoxMeasured = 1, LineMeasured = 2 };

// The cursor tells while a box is drawn whether it is large enough.
inline int CursorOfBox(const BaseGrph &chart, bool isLargeEnough)
{
    return isLargeEnough ? chart.CursorSettings.Zoom : chart.CursorSettings.ZoomTooSmall;
}

// Two places of the image: where the highest and where the lowest values of a box are.
struct ZoomCorners {
    POINT Highest;
    POINT Lowest;
};

// Shows the part of the axes between the corners and tells the host. Nothing happens when it holds too
// little.
void ZoomInto(BaseGrph &chart, const ZoomCorners &corners);

// Notes the values of the corners for the host, who is told, too.
void MeasureZoom(BaseGrph &chart, const ZoomCorners &corners);

// The next ReinitializeCustoms shows the whole axes again, and the pages that were shown before.
void LeaveZoom(BaseGrph &chart);
