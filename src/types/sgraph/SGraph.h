// The SGraph: points with X values of their own, on a numeric, logarithmic or date axis.
#pragma once

#include "graph2d/BaseGrph.h"

class SGraph : public BaseGrph {
public:
    // The chart type and its image (types/sgraph/SGraph.cpp)

    SGraph();

    // Pop-up menu (types/sgraph/Menu.cpp)
    std::span<const MenuRow> MenuRows() const override;

    // As for a Graph.
    bool ResetImage(ImageAction action, Extent size) override;

    std::span<const PlotTableRow> PlotTable() const override;

    // Date axis (types/sgraph/DateAxis.cpp)

    // Adds the date axis to the others.
    void DrawXAxes(DeviceContext &dc, AxisPass pass) override;

    // Room for turned dates in logical units.
    int MeasureDateTimeXAxis() override;

    // Export as text (types/sgraph/ExportedData.cpp)

    std::vector<std::string> ExportedKinds() const override;
    ExportedCells ExportedData(int kind, ExportPrecision precision) const override;
};
