// The PieChart: one pie per subset, its points are the slices.
#pragma once

#include "chart/RBaseEnt.h"
#include "types/pie/PieRecord.h"

class PieChart : public RBaseEnt, public PieRecord {
public:
    // The chart type (types/pie/PieChart.cpp)

    PieChart();
    bool InitDefaults() override;
    // The common look. Leader lines keep their colour: that of grid lines would hardly be seen.
    void SetQuickStyle(int style) override;

    // From settings to what drawing reads (types/pie/Reinitialize.cpp)

    // False: there are negative values, or no memory.
    bool Reinitialize() override;
    bool ReinitializeCustoms() override;
    void StartUsersSettings() override;
    void EndUsersSettings() override;

    // Pop-up menu (types/pie/Menu.cpp)

    std::span<const MenuRow> MenuRows() const override;

    // Paging and exploding (types/pie/Interaction.cpp)

    void OnVScroll(int code, int thumb) override;
    void OnMouseWheel(int turn) override;
    void OnLButtonDblClk(int keys, POINT client) override;

    // The image (types/pie/PieImage.cpp)

    bool ResetImage(ImageAction action, Extent size) override;

    // Legend (types/pie/PieLegend.cpp)

    void BuildLegendItems() override;
    // The label of a slice.
    std::string LegendLabel(const LegendItem &item) const override;

    // State (types/pie/State.cpp)

    // Adds the pie's settings; the slices of the image are not stored.
    void SerializeState(Archive &archive, StatePart part) override;

    // Export as text (types/pie/ExportedData.cpp)

    std::vector<std::string> ExportedKinds() const override;
    ExportedCells ExportedData(int kind, ExportPrecision precision) const override;
};
