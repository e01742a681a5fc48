/*
 * Draws the contour map on the top or bottom plane of the box and finds the levels and bands of
 * contours. DrawContourMap decides whether the map belongs to the current pass and hands the
 * levels to a MapPainter, which cuts each cell of the data grid at each level and draws the cuts
 * as lines or filled parts. ContourBands takes its levels from the same function, so its bands
 * agree with those of the map.
 */
#include "types/graph3d/Contours.h"

#include "chart/axes/TickSteps.h"
#include "chart/draw/ContourCell.h"
#include "types/graph3d/BoxCut.h"
#include "types/graph3d/BoxData.h"
#include "types/graph3d/BoxRanges.h"
#include "types/graph3d/Surface.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

// ContourScaleMode
bool HasManualMin(int mode)
{
    return mode == 1 || mode == 3;
}
bool HasManualMax(int mode)
{
    return mode == 2 || mode == 3;
}

class MapPainter {
public:
    MapPainter(const BoxScene &drawn, double planeHeight)
        : scene(drawn), chart(drawn.Chart), dc(drawn.Dc), data(drawn.Chart, drawn.Chart), height(planeHeight)
    {
    }

    // A line where each level cuts the surface.
    void DrawLines(const ContourLevels &levels)
    {
        dc.SelectPen({Pen::Solid, 1, chart.WorkingColors.GraphForeColor});
        ForParts(levels, levels.Count, [this](const CellPart &part, int) {
            if (!part.HasLine())
                return;
            // The first and last points of the outline are the two ends of the cut. Both are put
            // on the plane and clipped to the box before they are projected.
            if (const auto shown = PartInBox({At(part.Outline().front()), At(part.Outline().back())})) {
                const RealPoint line[] = {scene.View.ExactlyAt(shown->From), scene.View.ExactlyAt(shown->To)};
                dc.Polyline(line);
            }
        });
    }

    // Higher bands cover the lower ones.
    void DrawColors(const ContourLevels &levels)
    {
        BoxOutline outline(scene.View, true);
        ForParts(levels, levels.Bands, [&](const CellPart &part, int band) {
            const COLORREF color = BandColor(chart, band);
            // Polygon draws its border with the pen, so the pen takes the colour of the band and
            // no foreign edge shows between parts.
            dc.SelectPen({Pen::Solid, 1, color});
            dc.SelectBrush(Brush::Solid(color));
            const std::span<const CellPoint> points = part.Outline();
            if (outline.Take(int(points.size()), [&](int i) { return At(points[size_t(i)]); }))
                dc.Polygon(outline.Corners());
        });
    }

private:
    // Y of a cell point is Z of the box; the height of the data is given up for that of the plane.
    BoxPoint At(const CellPoint &point) const { return {point.X, height, point.Y}; }

    CellPoint PointAt(int subset, int point) const
    {
        // The place is in units of the box but the height in those of the data, since the levels
        // are too. A corner without a place gets no height either.
        const int cell = data.CellOf(subset, point);
        const BoxPoint place = data.PointOf(cell); // not a number where one of its values is missing
        return {place.X, place.Z,
                std::isfinite(place.X + place.Z) ? data.Value(DataY, cell) : place.X + place.Z};
    }

    template <typename Use> void ForParts(const ContourLevels &levels, int count, const Use &use) const
    {
        std::vector<ContourCell> cells;
        // Corners follow one another around the cell. A grid with a single row or column has no
        // cells, and nothing is drawn.
        for (int row = 0; row + 1 < data.Cells.Subsets; ++row) {
            for (int column = 0; column + 1 < data.Cells.Points; ++column)
                cells.push_back({PointAt(row, column), PointAt(row, column + 1), PointAt(row + 1, column + 1),
                                 PointAt(row + 1, column)});
        }
        std::vector<Range> heights;
        for (const auto &[a, b, c, d] : cells) {
            const auto [low, high] = std::minmax({a.Height, b.Height, c.Height, d.Height});
            heights.push_back({low, high});
        }
        constexpr double infinite = std::numeric_limits<double>::infinity();
        // Each level is finished for the whole grid before the next begins, which lets higher
        // bands cover lower ones. Cells and their heights are therefore gathered once, with the
        // same index in both lists.
        for (int level = 0; level < count; ++level) {
            const double from = levels.At(level), next = level + 1 < count ? levels.At(level + 1) : infinite;
            for (size_t i = 0; i < cells.size(); ++i) {
                if (chart.DrawingAbortRequest)
                    return;
                // The next level covers all of a cell that lies above it.
                if (heights[i].Max < from || heights[i].Min >= next)
                    continue;
                const ContourCell &cell = cells[i];
                for (const CellPart &part : CellParts(cell, from))
                    use(part, level);
            }
        }
    }

    const BoxScene &scene;
    const SGraph3D &chart;
    DeviceContext &dc;
    const BoxData data;
    const double height;
};

} // namespace

bool ShowsContourColors(const SGraph3D &chart)
{
    return chart.PolyMode != Scatter &&
           (chart.Contour2D >= ColorsOnTop || chart.WorkingPlotSet3D.PlottingMethod3D == ContouredSurface);
}

ContourLevels ContourLevelsOf(const SGraph3D &chart)
{
    const BoxAxis &axis = chart.Axes[DataY];
    Range range = axis.DataSpan;
    const bool fromMin = HasManualMin(chart.ContourScaleMode);
    if (fromMin)
        range.Min = chart.ContourMin;
    if (HasManualMax(chart.ContourScaleMode))
        range.Max = chart.ContourMax;
    // A single fixed end may lie beyond the data: a minimum of 80 over data up to 50 becomes 50 to
    // 80.
    if (range.Min > range.Max)
        std::swap(range.Min, range.Max);
    // Nobody can tell more bands apart, and each one covers the whole surface.
    constexpr double mostBands = 1024;
    const double ownStep = chart.ContourIntervalSetting;
    // For a range of 0 to 100 a step of 0.1 is kept, since 1024 of them reach 102.4, but 0.05
    // reaches only 51.2 and gives way to the automatic step. A negative step counts as the host's
    // own.
    const bool isOwn = ownStep != 0 && !(ownStep > 0 && range.Max - range.Min > mostBands * ownStep);
    // Lines follow the grid of the walls; colours tell more bands apart.
    const double step = isOwn                       ? ownStep
                        : ShowsContourColors(chart) ? FirstSteps(axis.Width).Major / 100
                                                    : axis.MajorTickStep / 100;
    // A step of the host starts at the minimum by itself only when that minimum is fixed too.
    return MakeContourLevels(range, step, chart.ContourStartAtMin || (isOwn && fromMin));
}

ContourBands::ContourBands(const SGraph3D &chart)
    : levels(ContourLevelsOf(chart)), lowest(InBox(chart.Axes[DataY], levels.First)),
      step(levels.Step * chart.Axes[DataY].BoxScale), isCut(HasManualMin(chart.ContourScaleMode))
{
}

int ContourBands::BandAt(double heightInBox) const
{
    // Both values are in units of the box. With the lowest level at -10 and a step of 4, a height
    // of -1 gives floor(9 / 4) = 2.
    const double band = std::floor((heightInBox - lowest) / step);
    // Without bands the upper limit below would be -1, under the lower one, so this has to be
    // tested first. Heights under the first level have no band only if the minimum is fixed;
    // otherwise they join band 0, as those above the top join the last.
    if (levels.Bands == 0 || (band < 0 && isCut))
        return -1;
    return int(std::clamp(band, 0.0, levels.Bands - 1.0));
}

void DrawContourMap(const BoxScene &scene, MapPass pass)
{
    const SGraph3D &chart = scene.Chart;
    const int map = chart.Contour2D;
    // The comparisons here and below rely on the order of the map constants, lines before colours.
    if (chart.PolyMode > Surface || map < LinesOnTop || map > ColorsOnBottom)
        return;
    const bool onTop = map == LinesOnTop || map == ColorsOnTop;
    const double height = onTop ? BoxEnd : -BoxEnd, eye = scene.View.Eye().Y;
    // An eye at 22 is above the top plane at 10, so a map there lies before the data, and one on
    // the bottom behind them. A call for the other pass draws nothing.
    const bool isBefore = onTop ? eye > height : eye < height;
    if (isBefore != (pass == MapPass::BeforeData))
        return;
    const StateGuard guard(scene.Dc);
    const ContourLevels levels = ContourLevelsOf(chart);
    MapPainter painter(scene, height);
    // While only outlines are wanted, a coloured map is replaced by its lines.
    if (map >= ColorsOnTop && !scene.IsFast())
        painter.DrawColors(levels);
    else
        painter.DrawLines(levels);
}
