// A PieChart with slices in six colours.
#pragma once

#include "chart_drawing/Drawing.h"
#include "support/HostChart.h"
#include "types/pie/PieChart.h"

constexpr COLORREF SliceColors[] = {0x0000C0, 0x00C000, 0xC00000, 0x00C0C0, 0xC000C0, 0xC0C000};

struct ShownPie : HostChart<PieChart> {
    // With a window size the chart fills that window.
    explicit ShownPie(const Values &values, const Settings &settings = {}, Extent window = {})
        : HostChart(QCPIECHART, window, window.Width > 0)
    {
        SetData(values, QCP_faXDATA);
        QCvset(Handle, QCP_dwaSUBSETCOLORS, SliceColors, 6);
        Set(settings);
        QCresetimage(Handle, 0, 0);
    }
};
