// What the steps of drawing one image of a 3-D chart share.
#pragma once

#include "types/graph3d/BoxView.h"
#include "types/graph3d/SGraph3D.h"

// Numbers and grid are there, which a moving box may do without.
inline bool HasDetails(const SGraph3D &chart, bool isMoving)
{
    constexpr int full = 2; // RotationDetail
    return !isMoving || chart.RotationDetail == full;
}

struct BoxScene {
    SGraph3D &Chart;
    DeviceContext &Dc;
    const BoxView View;
    const bool IsMoving; // by the timer, a scroll bar or the wheel

    // Only outlines are drawn, as fast as possible.
    bool IsFast() const
    {
        constexpr int wireFrame = 0; // RotationDetail
        return IsMoving && Chart.RotationDetail == wireFrame;
    }
    bool HasDetails() const { return ::HasDetails(Chart, IsMoving); }
};

// Half the size of the hot spot of a data point, logical units.
Extent HotSpotSize(const SGraph3D &chart);
