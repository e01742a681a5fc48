// The polygons that stand for the data of a 3-D chart: quads between neighbouring points, or a bar for every
// value. They lie in the unturned box.
#pragma once

#include "types/graph3d/BoxData.h"

// Row and column in Polygon3D.Flags: subset and point of the cell.
struct MeshCell {
    static constexpr int None = 8001; // in place of a row or column: a side wall belongs to no single cell

    int Row = 0;
    int Column = 0;
};
MeshCell CellOf(const Polygon3D &polygon);

// Hosts may hand in anything; other counts mean that there is nothing to draw.
inline bool IsPolygon(const Polygon3D &polygon)
{
    return polygon.VertexCount == 3 || polygon.VertexCount == 4;
}

inline BoxPoint CornerOf(const Polygon3D &polygon, int corner)
{
    const float *const at = polygon.Vertex[corner];
    return {at[0], at[1], at[2]};
}

// Colours come from `pointColors`, one for each value, or from the subsets.
struct MeshColors {
    const NCDWordArray &PointColors;
    const NCDWordArray &SubsetColors;
    COLORREF Surface = NoColor; // -1 the first subset's
};

// A surface over subsets and points; `closed`: with walls down to the floor.
PolygonList MakeSurface(const BoxData &data, const MeshColors &colors, bool closed);

// Bars of even width, from the floor or from `base`, a height in the box.
PolygonList MakeBars(const BoxData &data, const MeshColors &colors, double base);
