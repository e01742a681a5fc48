// The PieChart: one pie per subset, its points are the slices.
#pragma once

#include "chart/RBaseEnt.h"
#include "types/pie/PieRecord.h"

class PieChart : public RBaseEnt, public PieRecord {
public:
    // The chart type (types/pie/PieChart.cpp)

    PieChart();
    bool InitDefaults() override;

    // State (types/pie/State.cpp)

    // Adds the pie's settings; the slices of the image are not stored.
    void SerializeState(Archive &archive, StatePart part) override;
};
