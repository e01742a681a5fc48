// The 3-D chart: a surface, bars, polygons of the host or scattered points in a box that the user turns.
#pragma once

#include "chart/RBaseEnt.h"
#include "types/graph3d/Graph3DRecord.h"

class SGraph3D : public RBaseEnt, public Graph3DRecord {
public:
    // The chart type (types/graph3d/SGraph3D.cpp)

    SGraph3D();
    bool InitDefaults() override;
    // The common look, and the colours of floor and walls that belong to it.
    void SetQuickStyle(int style) override;
    std::vector<std::string_view> AxisTexts() const override
    {
        return {Axes[DataX].Title, Axes[DataY].Title, Axes[DataZ].Title};
    }

    // What the user does (types/graph3d/Interaction.cpp)

    // Raises or lowers the eye.
    void OnVScroll(int code, int thumb) override;
    // Turns the box.
    void OnHScroll(int code, int thumb) override;
    // One of both, as the host wants; nothing while the box turns by itself.
    void OnMouseWheel(int turn) override;
    // Lets the box turn by itself, or stops it.
    void OnLButtonDblClk(int keys, POINT client) override;

    // Pop-up menu (types/graph3d/Menu.cpp)

    std::span<const MenuRow> MenuRows() const override;

    // Image build (types/graph3d/Image.cpp)

    // Also starts or stops the timer that turns the box.
    bool ResetImage(ImageAction action, Extent size) override;
    // Adds scattered points to the picture; whatever else has new data is built again.
    bool PartialResetImage(int firstPoint, int pointCount) override;

    // Legend (types/graph3d/Legend.cpp)

    // Subsets of scattered points or the bands of contour colours, and the entries of the host.
    void BuildLegendItems() override;
    std::string LegendLabel(const LegendItem &item) const override;

    // Settings (types/graph3d/Reinitialize.cpp)

    // The same for angle, height and the sizes of 3-D charts.
    void CheckSizes() override;
    // Finds ranges and builds the mesh.
    bool Reinitialize() override;
    // Also shows or hides the scroll bars that turn the box and raise the eye.
    bool ReinitializeCustoms() override;
    void StartUsersSettings() override;
    void EndUsersSettings() override;

    // State (types/graph3d/State.cpp)

    // Adds the 3-D settings and, in PolyMode 3, the polygons of the host.
    void SerializeState(Archive &archive, StatePart part) override;

    // Export as text (types/graph3d/ExportedData.cpp)

    std::vector<std::string> ExportedKinds() const override;
    ExportedCells ExportedData(int kind, ExportPrecision precision) const override;

protected:
    // Timers are those of Interaction.cpp.
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;
};
