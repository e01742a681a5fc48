/*
 * Paints the floor, the back walls, the grid lines or tick marks, and the edges of the box.
 * DrawBoxGrid handles one axis at a time: its surface is filled first, then its lines go on top,
 * at the places that BoxWalls gives for each tick. DrawBoxEdges works apart from that and picks
 * the edges by the position of the eye.
 */
#include "types/graph3d/BoxGrid.h"

#include "chart/draw/GridPen.h"
#include "types/graph3d/BoxLines.h"
#include "types/graph3d/BoxTicks.h"

#include <algorithm>
#include <array>

namespace {

constexpr double TickPart = 0.01; // of a line across the box

class GridPainter {
public:
    GridPainter(const BoxScene &drawn, DataCoordinate index)
        : scene(drawn), chart(drawn.Chart), dc(drawn.Dc), coordinate(index), axis(chart.Axes[index]),
          walls(drawn.View)
    {
    }

    void Draw()
    {
        const StateGuard guard(dc);
        // Selected before the fills, because Polygon outlines the floor and walls with the current
        // pen too.
        dc.SelectPen(GridPen(chart.GridLineStyle3D, chart.LineWidths, GridColor(chart)));
        // Z fills nothing; its lines lie on the floor that X fills, so X has to be drawn before Z.
        if (coordinate == DataX)
            FillFloor();
        else if (coordinate == DataY)
            FillWalls();
        if (HasLines(axis))
            DrawLines();
    }

private:
    void SelectFill(COLORREF color)
    {
        constexpr COLORREF white = 0xFFFFFF;
        // A transparent surface keeps its outline but no fill. Any viewing style other than 0
        // turns the chosen colour to white.
        dc.SelectBrush(color == Transparent              ? Brush::Hollow()
                       : chart.WorkingStyle.ViewingStyle ? Brush::Solid(white)
                                                         : Brush::Solid(color));
    }

    void Fill(const std::array<BoxPoint, 4> &corners)
    {
        std::array<POINT, 4> points;
        std::transform(corners.begin(), corners.end(), points.begin(),
                       [&](const BoxPoint &corner) { return scene.View.At(corner); });
        dc.Polygon(points);
    }

    void FillFloor()
    {
        SelectFill(chart.FloorColor3D);
        Fill({{{-BoxEnd, -BoxEnd, -BoxEnd},
               {BoxEnd, -BoxEnd, -BoxEnd},
               {BoxEnd, -BoxEnd, BoxEnd},
               {-BoxEnd, -BoxEnd, BoxEnd}}});
    }

    void FillWalls()
    {
        SelectFill(chart.WallColor3D);
        const double x = walls.BackX, z = walls.BackZ;
        Fill({{{x, -BoxEnd, -BoxEnd}, {x, BoxEnd, -BoxEnd}, {x, BoxEnd, BoxEnd}, {x, -BoxEnd, BoxEnd}}});
        Fill({{{-BoxEnd, -BoxEnd, z}, {-BoxEnd, BoxEnd, z}, {BoxEnd, BoxEnd, z}, {BoxEnd, -BoxEnd, z}}});
    }

    bool ShowsGrid() const
    {
        enum { Both = 0, YOnly = 1, XOnly = 2 };
        const int grid = chart.WorkingPlotSet3D.GridLineControl3D;
        // X and Z share one setting, as both have their lines on the floor. A value other than
        // these three shows no grid.
        return grid == Both || grid == (coordinate == DataY ? YOnly : XOnly);
    }

    void DrawLines()
    {
        // Numbers of walls stand beside them, with nothing between.
        const double end = HasNumbers(axis) && coordinate != DataY ? TickEnd : 1;
        for (const BoxTick &tick : TicksOf(chart, coordinate)) {
            // Minor ticks need MinorGridLines as well to run across; otherwise they get short
            // marks like ticks without a grid.
            const bool across = ShowsGrid() && (tick.Major || axis.MinorGridLines);
            for (const BoxLine &line : walls.LinesAt(coordinate, tick.Place)) {
                // Without a grid line, a tick leaves two marks: from 0 to 0.01 at the back and
                // from 0.99 on in front. Major ticks on a numbered floor axis go on to 1.0125.
                if (!across)
                    DrawLine(line, 0, TickPart);
                DrawLine(line, across ? 0 : 1 - TickPart, tick.Major ? end : 1);
            }
        }
    }

    void DrawLine(const BoxLine &line, double from, double to)
    {
        const POINT points[] = {scene.View.At(line.At(from)), scene.View.At(line.At(to))};
        dc.Polyline(points);
    }

    const BoxScene &scene;
    const SGraph3D &chart;
    DeviceContext &dc;
    const DataCoordinate coordinate;
    const BoxAxis &axis;
    const BoxWalls walls;
};

} // namespace

void DrawBoxGrid(const BoxScene &scene, DataCoordinate axis)
{
    if (IsShown(scene, axis))
        GridPainter(scene, axis).Draw();
}

void DrawBoxEdges(const BoxScene &scene, BoxEdges edges)
{
    const BoxPoint eye = scene.View.Eye();
    const double places[] = {eye.X, eye.Y, eye.Z};
    scene.Dc.SelectPen({Pen::Solid, 1, scene.Chart.WorkingColors.GraphForeColor});
    // Along each axis, four edges between two faces.
    for (int along = 0; along < 3; ++along) {
        // The two other axes, in turn: for Y, which is 1, they are 2 and 0.
        const int first = (along + 1) % 3, second = (along + 2) % 3;
        for (const double a : {-BoxEnd, BoxEnd}) {
            for (const double b : {-BoxEnd, BoxEnd}) {
                // A face is turned to the eye when the eye lies beyond its plane. Multiplying by a
                // or b covers both signs: for -BoxEnd, the test holds only if the eye is below
                // -BoxEnd. One such face is enough to put the edge before the data.
                const bool isBefore =
                    places[first] * a > BoxEnd * BoxEnd || places[second] * b > BoxEnd * BoxEnd;
                if (edges == BoxEdges::BeforeData && !isBefore)
                    continue;
                double ends[2][3];
                for (int end : {0, 1}) {
                    ends[end][along] = end ? BoxEnd : -BoxEnd;
                    ends[end][first] = a;
                    ends[end][second] = b;
                }
                const POINT line[] = {scene.View.At({ends[0][0], ends[0][1], ends[0][2]}),
                                      scene.View.At({ends[1][0], ends[1][1], ends[1][2]})};
                scene.Dc.Polyline(line);
            }
        }
    }
}
