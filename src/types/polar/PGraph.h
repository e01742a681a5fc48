// The PGraph: polar and Smith charts. X values are angles, Y values radii.
#pragma once

#include "graph2d/BaseGrph.h"
#include "types/polar/PolarRecord.h"

class PGraph : public BaseGrph, public PolarRecord {
public:
    // The chart type (types/polar/PGraph.cpp)

    PGraph();
    // Does not choose a logarithmic scale by itself.
    bool Reinitialize() override;

    // Image (types/polar/PolarImage.cpp)

    bool ResetImage(ImageAction action, Extent size) override;
    std::span<const PlotTableRow> PlotTable() const override;

    // Menu and mouse (types/polar/Menu.cpp, Mouse.cpp)

    std::span<const MenuRow> MenuRows() const override;
    void OnLButtonDown(int keys, POINT client) override;
    void OnMouseMove(int keys, POINT client) override;
    void BeginZoom(int keys, POINT client) override;

    // State (types/polar/State.cpp)

    // Adds the polar settings and those that the 2-D part of the stream leaves out for a PGraph.
    void SerializeState(Archive &archive, StatePart part) override;

    // Export as text (types/polar/ExportedData.cpp)

    std::vector<std::string> ExportedKinds() const override;
    ExportedCells ExportedData(int kind, ExportPrecision precision) const override;
};
