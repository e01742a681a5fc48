/*
 * Turns the data into lists of four-cornered polygons in the coordinates of the box, as a surface
 * or as bars. MakeSurface joins neighbouring points to cells and can hang walls from the outer
 * edges down to the floor; MakeBars builds six faces around each value. Both pass their corners to
 * a MeshBuilder, which packs the row and column of the cell into Flags, where CellOf finds them
 * again. The order of the corners tells front from back, so it must be kept when a face is
 * changed.
 */
#include "types/graph3d/Mesh.h"

#include "types/graph3d/BoxCut.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace {

// Flags holds the row in bits 6 to 18 and the column in bits 19 to 31, 13 bits each, so numbers up
// to 8191 fit. Row 2 and column 3 with the first shade give 1 + 128 + 1572864.
constexpr int ColumnBits = 19, RowBits = 6, CellMask = 0x1FFF;
constexpr uint32_t FirstShade = 1;
constexpr COLORREF BarListColor = 0x006400;

using Quad = std::array<BoxPoint, 4>;

bool IsPlace(const BoxPoint &point)
{
    // One test does for three values: a coordinate that is infinite or not a number makes the sum
    // so too, since opposite infinities add up to no number.
    return std::isfinite(point.X + point.Y + point.Z);
}

// Whether corners with these places along an axis of the floor lie beside the box.
bool AreBeside(std::initializer_list<double> corners)
{
    const auto [low, high] = std::minmax(corners);
    // With BoxEnd as 1, corners from -1.2 to -1 lie beside the box, but a cell flat on the wall,
    // with all corners at -1, does not.
    return (high <= -BoxEnd && low < -BoxEnd) || (low >= BoxEnd && high > BoxEnd);
}
// Height is not asked: a cell above or below the box stays in the list, which is then marked as
// open.
bool StandsBeside(const Quad &cell)
{
    return AreBeside({cell[0].X, cell[1].X, cell[2].X, cell[3].X}) ||
           AreBeside({cell[0].Z, cell[1].Z, cell[2].Z, cell[3].Z});
}

bool LooksLike(const Polygon3D &a, const Polygon3D &b)
{
    // Leaves Flags out, so equal polygons from different cells count as alike.
    return a.Color == b.Color && std::memcmp(a.Vertex, b.Vertex, sizeof a.Vertex) == 0;
}

class MeshBuilder {
public:
    explicit MeshBuilder(size_t most) { list.Polygons.reserve(most); }

    void Add(const Quad &corners, COLORREF color, MeshCell cell)
    {
        // Starts from zeros, so that members not set below hold no chance values.
        Polygon3D polygon = {};
        for (size_t i = 0; i < corners.size(); ++i) {
            polygon.Vertex[i][0] = float(corners[i].X);
            polygon.Vertex[i][1] = float(corners[i].Y);
            polygon.Vertex[i][2] = float(corners[i].Z);
        }
        polygon.VertexCount = int(corners.size());
        polygon.Color = color;
        polygon.Flags = FirstShade | uint32_t(cell.Row) << RowBits | uint32_t(cell.Column) << ColumnBits;
        // All points without data lie in one place.
        if (list.Polygons.empty() || !LooksLike(polygon, list.Polygons.back()))
            list.Polygons.push_back(polygon);
    }

    // Hangs from an edge down to the floor; under it there is none.
    void AddWall(BoxPoint a, BoxPoint b, COLORREF color, MeshCell cell)
    {
        // Both refer to the copies a and b. Cutting the lower one thus keeps the order of the
        // corners and leaves the caller's points alone.
        BoxPoint &lower = a.Y < b.Y ? a : b;
        const BoxPoint &upper = a.Y < b.Y ? b : a;
        if (upper.Y < -BoxEnd)
            return;
        if (lower.Y < -BoxEnd) {
            // With the floor at -1, a lower end at -2 and an upper end at 0 the share is 0.5: the
            // wall begins halfway along the edge. The divisor cannot be 0, since one end lies
            // below the floor and the other does not.
            const double share = (-BoxEnd - lower.Y) / (upper.Y - lower.Y);
            lower = {std::lerp(lower.X, upper.X, share), -BoxEnd, std::lerp(lower.Z, upper.Z, share)};
        }
        Add({a, b, {b.X, -BoxEnd, b.Z}, {a.X, -BoxEnd, a.Z}}, color, cell);
    }

    void SetOpen() { list.IsOpen = true; }
    // Moves the list out, so it has to be the last call on the builder.
    PolygonList Finish(COLORREF listColor)
    {
        list.ListColor = listColor;
        return std::move(list);
    }

private:
    PolygonList list;
};

COLORREF ColorOf(const NCDWordArray &pointColors, int cell, COLORREF otherwise)
{
    // The colours of the points, if there are any, must cover every cell number.
    return pointColors.IsEmpty() ? otherwise : pointColors[cell];
}

// Where a bar begins and ends in its row; a third of the way to the next one stays free.
struct BarEnds {
    double Low, High;
};
BarEnds EndsOf(int bar, int count)
{
    constexpr double gap = 1.0 / 3;
    // Two bars have a width of BoxEnd each; the first runs from -5/6 to -1/6 of BoxEnd. Half a gap
    // also stays free at each wall.
    const double width = 2 * BoxEnd / count;
    return {-BoxEnd + width * (bar + gap / 2), -BoxEnd + width * (bar + 1 - gap / 2)};
}

// Data may run from the right to the left or from the front to the back.
bool RunsBackward(const BoxData &data)
{
    // Takes the sign of the cross product of both directions on the floor. Data reversed along one
    // axis give a negative value; reversed along both they give a positive one, as the two turns
    // cancel out.
    const BoxPoint first = data.PointOf(data.CellOf(0, 0)),
                   alongPoints = data.PointOf(data.CellOf(0, data.Cells.Points - 1)),
                   alongSubsets = data.PointOf(data.CellOf(data.Cells.Subsets - 1, 0));
    return (alongPoints.X - first.X) * (alongSubsets.Z - first.Z) -
               (alongPoints.Z - first.Z) * (alongSubsets.X - first.X) <
           0;
}

} // namespace

MeshCell CellOf(const Polygon3D &polygon)
{
    // Reverses the packing in MeshBuilder::Add; the mask removes the column from the row.
    return {int(polygon.Flags >> RowBits & CellMask), int(polygon.Flags >> ColumnBits & CellMask)};
}

PolygonList MakeSurface(const BoxData &data, const MeshColors &colors, bool closed)
{
    const int rows = data.Cells.Subsets - 1, columns = data.Cells.Points - 1;
    const COLORREF color = colors.Surface == NoColor ? colors.SubsetColors[0] : colors.Surface;
    // Fewer than two rows or columns make no cell. The test also keeps a negative count from
    // becoming a huge size_t.
    MeshBuilder mesh(rows < 1 || columns < 1 ? 0
                                             : size_t(rows) * columns + (closed ? 2 * (rows + columns) : 0));
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            const int cell = data.CellOf(row, column);
            const Quad quad = {data.PointOf(cell), data.PointOf(data.CellOf(row + 1, column)),
                               data.PointOf(data.CellOf(row + 1, column + 1)),
                               data.PointOf(data.CellOf(row, column + 1))};
            if (!std::all_of(quad.begin(), quad.end(),
                             [](const BoxPoint &corner) { return IsInBox(corner); })) {
                // Set before the cell may be skipped, so a hole opens the surface as well.
                mesh.SetOpen();
                if (!std::all_of(quad.begin(), quad.end(), IsPlace) || StandsBeside(quad))
                    continue; // a hole
            }
            mesh.Add(quad, ColorOf(colors.PointColors, cell, color), {row, column});
            if (!closed)
                continue;
            // Each wall takes its edge against the direction in which the cell runs through it, so
            // cell and wall face outward together. A wall has the colour of the surface, not of
            // its point, and None in place of the row or column it closes.
            if (row == 0)
                mesh.AddWall(quad[0], quad[3], color, {MeshCell::None, column});
            if (row == rows - 1)
                mesh.AddWall(quad[2], quad[1], color, {MeshCell::None, column});
            if (column == 0)
                mesh.AddWall(quad[1], quad[0], color, {row, MeshCell::None});
            if (column == columns - 1)
                mesh.AddWall(quad[3], quad[2], color, {row, MeshCell::None});
        }
    }
    PolygonList list = mesh.Finish(color);
    list.BacksUpward = RunsBackward(data);
    return list;
}

// The base is a height in the box; bars rise from it or hang from it.
PolygonList MakeBars(const BoxData &data, const MeshColors &colors, double base)
{
    constexpr int faces = 6;
    const int rows = data.Cells.Subsets, columns = data.Cells.Points;
    MeshBuilder mesh(size_t(rows) * columns * faces);
    for (int row = 0; row < rows; ++row) {
        const auto [z0, z1] = EndsOf(row, rows);
        for (int column = 0; column < columns; ++column) {
            const int cell = data.CellOf(row, column);
            const double y = data.InBox(DataY, cell);
            if (!data.HasHeight(cell) || !std::isfinite(y))
                continue;
            const auto [x0, x1] = EndsOf(column, columns);
            const double end = std::clamp(y, -BoxEnd, BoxEnd);
            // With the base on the floor, a value below the floor is clamped to it and would leave
            // a flat bar. A value exactly at the base is in the box and keeps its flat bar.
            if (end == base && !IsInBox({0, y, 0}))
                continue; // it lies beyond the box
            const double top = std::max(end, base), bottom = std::min(end, base);
            // Seen from outside, the corners of all six faces run in the same sense; top and
            // bottom are sorted above so that this holds for hanging bars too.
            const Quad sides[faces] = {
                {{{x0, top, z0}, {x0, top, z1}, {x1, top, z1}, {x1, top, z0}}},
                {{{x0, bottom, z0}, {x1, bottom, z0}, {x1, bottom, z1}, {x0, bottom, z1}}},
                {{{x0, top, z0}, {x0, bottom, z0}, {x0, bottom, z1}, {x0, top, z1}}},
                {{{x0, top, z1}, {x0, bottom, z1}, {x1, bottom, z1}, {x1, top, z1}}},
                {{{x1, top, z1}, {x1, bottom, z1}, {x1, bottom, z0}, {x1, top, z0}}},
                {{{x1, top, z0}, {x1, bottom, z0}, {x0, bottom, z0}, {x0, top, z0}}}};
            for (const Quad &side : sides)
                mesh.Add(side, ColorOf(colors.PointColors, cell, colors.SubsetColors[row]), {row, column});
        }
    }
    // BacksUpward is left alone, because the bars take their places from row and column numbers
    // and not from the direction of the data.
    return mesh.Finish(BarListColor);
}
