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

    // State (types/graph3d/State.cpp)

    // Adds the 3-D settings and, in PolyMode 3, the polygons of the host. Afterwards the next
    // reinitialisation rebuilds the mesh.
    void SerializeState(Archive &archive, StatePart part) override;

    // Export as text (types/graph3d/ExportedData.cpp)

    std::vector<std::string> ExportedKinds() const override;
    ExportedCells ExportedData(int kind, ExportPrecision precision) const override;
};

// The six faces of the box, unrotated.
PolygonList MakeBoxPolygons();

// Turns the polygons about the vertical axis; radians.
void RotatePolygons(PolygonList &list, double angle);
