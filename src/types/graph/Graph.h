// The Graph: subsets of points over point labels or dates.
#pragma once

#include "graph2d/BaseGrph.h"

#include <memory>

struct DateMarks;

class Graph : public BaseGrph {
public:
    // The chart type (types/graph/Graph.cpp)

    Graph();

    // Gives every subset and point a value first.
    bool Reinitialize() override;

    // Pop-up menu (types/graph/Menu.cpp)
    std::span<const MenuRow> MenuRows() const override;

    // Image (types/graph/GraphImage.cpp)

    // Builds the image; size in pixels. False when a build is running, the chart is not drawable or the build
    // broke off. A layout that finds no room still counts as built.
    bool ResetImage(ImageAction action, Extent size) override;

    std::span<const PlotTableRow> PlotTable() const override;

    // Takes stacking and histogram from the plotting methods and sets what the data table lists.
    void ChooseStacking() override;

    // Horizontal bars exchange the axes: values run along the top and bottom, points down the side.
    void DrawYAxis(DeviceContext &dc, const YSide &side, AxisPass pass) override;
    void DrawXAxes(DeviceContext &dc, AxisPass pass) override;

    // Stacked areas (types/graph/StackedArea.cpp)

    // Adds the call's subsets to the band's stack and draws it once it is complete. The method tells areas
    // from outlines and values from percent.
    void PlotStackedArea(const PlotCall &call);

    // Point labels (types/graph/PointLabels.cpp)

    // Draws the labels of the points, or the class limits of a histogram.
    void DrawPointLabels(DeviceContext &dc, bool aboveTable) override;
    std::string NameOfPoint(int point) const override;
    bool IsNumbered(int point) const override { return !HasDateNames() && RBaseEnt::IsNumbered(point); }

    // Data table (types/graph/DataTable.cpp)

    // Draws the rows of values under the graph.
    void DrawDataTable(DeviceContext &dc, bool withHotSpots) override;

    // Writes the title of the point axis beside the table.
    void DrawTableAxisTitle(DeviceContext &dc) override;

    // Axes of horizontal bars (types/graph/HorzBarAxes.cpp)

    void DrawHorzBarPointAxis(DeviceContext &dc, AxisPass pass);

    // The left scale runs along the top, the right one along the bottom.
    void DrawHorzBarValueAxis(DeviceContext &dc, AxisSide side, AxisPass pass);

    // Date axis (types/graph/DateAxis.cpp)

    // Draws grid lines, marks and labels at the points whose dates begin a step.
    void DrawDateTimeXAxis(DeviceContext &dc, AxisPass pass);

    // Room for the labels below the axis in logical units; 0 without dated points.
    int MeasureDateTimeXAxis() override;

    // Export as text (types/graph/ExportedData.cpp)

    std::vector<std::string> ExportedKinds() const override;
    ExportedCells ExportedData(int kind, ExportPrecision precision) const override;
    std::string ExportedPointText(int point) const override;

private:
    bool HasDateNames() const;
    std::shared_ptr<const DateMarks> dateMarks; // from the pass behind the data to the one in front
};
