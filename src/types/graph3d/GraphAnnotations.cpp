/*
 * Draws the graph annotations of a 3-D chart as flat figures at places projected from the box.
 * ReadFigures turns the chart's arrays into entries with image points, and the painter shared with
 * other charts draws them pass by pass. Since projection can swap left and right or top and
 * bottom, Corners gathers the two corner annotations and puts a sorted pair ahead of each shape
 * that needs them. The order of the arrays therefore matters: corners have to come before their
 * shape.
 */
#include "types/graph3d/GraphAnnotations.h"

#include "chart/draw/PlotTools.h"
#include "chart/figures/Annotations.h"
#include "chart/figures/FigurePainter.h"
#include "types/graph3d/BoxData.h"
#include "types/graph3d/BoxRanges.h"
#include "types/graph3d/Surface.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {

// Shaded polygons would hide or be hidden by them in a way that tells nothing.
bool AreShown(const BoxScene &scene, FigureDepth depth)
{
    const SGraph3D &chart = scene.Chart;
    const bool suitsMethod = chart.AnnotationsAllMethods || chart.PolyMode == Scatter ||
                             chart.WorkingPlotSet3D.PlottingMethod3D == WireFrame || scene.IsFast();
    // The chart's setting has to match the depth asked for, so a caller that draws at both depths
    // gets the figures once.
    return chart.WorkingStyle.ShowAnnotations && !chart.GraphAnnotationZ.IsEmpty() && suitsMethod &&
           chart.AnnotationsInFront == (depth == FigureDepth::BeforeData);
}

// Symbols stand within the axes; lines and shapes may reach beyond them.
bool IsWithin(const Range &axis, double value)
{
    return value > axis.Min && value < axis.Max;
}

bool StandsBetweenCorners(Figure shape)
{
    return shape == Figure::Rectangle || shape == Figure::RoundRect || shape == Figure::Ellipse ||
           shape == Figure::KeptFree;
}

// Painters want the upper left corner first. Which one that is changes when the box turns.
class Corners {
public:
    void Note(const FigureEntry &entry)
    {
        if (entry.Type.Shape == Figure::FirstCorner)
            first = entry.Point;
        else if (entry.Type.Shape == Figure::SecondCorner)
            second = entry.Point;
    }
    void AddInOrder(std::vector<FigureEntry> &entries, int index) const
    {
        // Without both corners nothing is added, though the shape itself still becomes an entry.
        // The corners are not cleared after use, so a later shape without new ones takes the same
        // pair.
        if (!first || !second)
            return;
        constexpr int firstCode = 46, secondCode = 47;
        // Corners at (80, 20) and (30, 60) become (30, 20) and (80, 60). The names refer into
        // `first` and `second`, which stay unchanged meanwhile.
        const auto [left, right] = std::minmax(first->x, second->x);
        const auto [top, bottom] = std::minmax(first->y, second->y);
        entries.push_back({index, firstCode, FindFigureType(firstCode), {left, top}, {}, {}, {}});
        entries.push_back({index, secondCode, FindFigureType(secondCode), {right, bottom}, {}, {}, {}});
    }

private:
    std::optional<POINT> first, second;
};

std::vector<FigureEntry> ReadFigures(const BoxScene &scene)
{
    constexpr int notDrawn = 30000, lastSymbol = 37;
    const SGraph3D &chart = scene.Chart;
    const BoxAxis &xAxis = chart.Axes[DataX], &yAxis = chart.Axes[DataY], &zAxis = chart.Axes[DataZ];
    std::vector<FigureEntry> entries;
    Corners corners;
    for (int i = 0; i < chart.GraphAnnotationX.GetSize(); ++i) {
        const int code = int(chart.GraphAnnotationTypes[i]);
        const double x = chart.GraphAnnotationX[i], y = chart.GraphAnnotationY[i];
        const BoxPoint place = {InBox(xAxis, x), InBox(yAxis, y), InBox(zAxis, chart.GraphAnnotationZ[i])};
        // One sum tests all three coordinates, as an infinity or a value that is no number in any
        // of them makes it not finite. Symbols, up to code 37, are also held to the drawn X and Y
        // ranges, in data units and without the borders; Z is not tested.
        if (code < 0 || code >= notDrawn || !std::isfinite(place.X + place.Y + place.Z) ||
            (code <= lastSymbol && !(IsWithin(xAxis.DrawnSpan, x) && IsWithin(yAxis.DrawnSpan, y))))
            continue;
        const FigureType &type = FindFigureType(code);
        if (StandsBetweenCorners(type.Shape))
            corners.AddInOrder(entries, i);
        // Index is the position in the chart's arrays, which differs from the position in
        // `entries` once annotations are skipped or sorted corners added.
        entries.push_back({.Index = i,
                           .Code = code,
                           .Type = type,
                           .Point = scene.View.At(place),
                           .Half = HalfSizeOf(type.Size, chart),
                           .Color = AnnotationColor(chart, chart.GraphAnnotationColors, i),
                           .Text = chart.GraphAnnotationTexts.GetAt(i).empty()
                                       ? FigureText{}
                                       : ReadFigureText(chart, i, {})});
        // Noted after projection, so the corners are compared as they lie on the image.
        corners.Note(entries.back());
    }
    return entries;
}

} // namespace

void DrawGraphAnnotations3D(const BoxScene &scene, FigureDepth depth)
{
    if (!AreShown(scene, depth))
        return;
    const PlotTools tools(scene.Chart, scene.Dc);
    const std::vector<FigureEntry> entries = ReadFigures(scene);
    FigurePainter painter(scene.Chart, scene.Dc);
    painter.KeepFree(entries, scene.Chart.GraphRect);
    for (const FigurePass pass : PassesOf(scene.Chart)) {
        painter.StartPass();
        painter.Draw(entries, pass, scene.Chart.GraphRect);
    }
}
