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

    // Image build (types/graph3d/Image.cpp)

    // Also starts or stops the timer that turns the box.
    bool ResetImage(ImageAction action, Extent size) override;

    // Settings (types/graph3d/Reinitialize.cpp)

    // The same for angle, height and the sizes of 3-D charts.
    void CheckSizes() override;
    // Finds ranges and builds the mesh.
    bool Reinitialize() override;
    // Also shows or hides the scroll bars that turn the box and raise the eye.
    bool ReinitializeCustoms() override;

    // State (types/graph3d/State.cpp)

    // Adds the 3-D settings and, in PolyMode 3, the polygons of the host.
    void SerializeState(Archive &archive, StatePart part) override;

    // Export as text (types/graph3d/ExportedData.cpp)

    std::vector<std::string> ExportedKinds() const override;
    ExportedCells ExportedData(int kind, ExportPrecision precision) const override;
};
