// A Graph with subsets in colours of their own, all lines solid.
#pragma once

#include "support/HostChart.h"
#include "types/graph/Graph.h"

#include <gtest/gtest.h>

constexpr COLORREF SubsetColors[] = {0x0000C0, 0x00C000, 0xC00000, 0x00C0C0};

struct ShownGraph : HostChart<Graph> {
    // With a window size the chart fills that window.
    explicit ShownGraph(const Values &values, Extent window = {})
        : HostChart(QCGRAPH, window, window.Width > 0)
    {
        SetData(values);
        QCvset(Handle, QCP_dwaSUBSETCOLORS, SubsetColors, 4);
        const unsigned solid[4] = {};
        QCvset(Handle, QCP_naSUBSETLINETYPES, solid, 4);
        QCreinitialize(Handle);
    }
};
