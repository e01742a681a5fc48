// A 2-D chart in the window of a host, which notes what it is told.
#pragma once

#include "graph2d/BaseGrph.h"
#include "support/HostChart.h"

#include <gtest/gtest.h>

class LiveChart : public HostChart<BaseGrph> {
public:
    explicit LiveChart(int type, const Values &y, const Values &x = {}, Extent size = {400, 300})
        : HostChart(type, size, true)
    {
        SetData(y);
        if (!x.empty())
            SetData(x, QCP_faXDATA);
        Set({});
        Log.clear();
    }

    // Sets properties and brings the image up to date.
    void Set(const Settings &settings) const
    {
        HostChart::Set(settings);
        QCresetimage(Handle, 0, 0);
    }
};
