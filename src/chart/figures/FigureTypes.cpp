/*
 * Translates the type code of an annotation into a description of its figure, and a size class
 * into logical units. FindFigureType searches one constant table of code ranges and returns a
 * reference into static data, so callers may hold on to it. The row that it finds carries the
 * FigureSize that HalfSizeOf takes. Nothing is stored between calls, but the size also depends on
 * settings of the chart.
 */
#include "chart/figures/FigureTypes.h"

#include "chart/ChartRecord.h"
#include "chart/Rounding.h"

#include <algorithm>
#include <limits>

namespace {

// The rows that use this list span seven codes, as many as it has pens; a longer range would need
// more entries.
constexpr FigurePen outlines[] = {{Pen::Solid, 0},    {Pen::Dash, 0},       {Pen::Dot, 0},
                                  {Pen::DashDot, 0},  {Pen::DashDotDot, 0}, {Pen::Solid, 1},
                                  {Pen::Solid, 1.85f}};
// The same seven pens as in `outlines`, but the thick solid ones come second and third, so the two
// lists cannot be exchanged.
constexpr FigurePen polylines[] = {{Pen::Solid, 0}, {Pen::Solid, 1},   {Pen::Solid, 1.85f}, {Pen::Dash, 0},
                                   {Pen::Dot, 0},   {Pen::DashDot, 0}, {Pen::DashDotDot, 0}};
constexpr FigurePen wideLines[] = {{Pen::Solid, 0.6f}, {Pen::Solid, 1.2f}, {Pen::Solid, 3}};

// Lets the first row of the table take every negative code.
constexpr int Lowest = std::numeric_limits<int>::min();
// Both ends of a range belong to it, and the first match wins, so ranges must not overlap. Codes
// 101, 102 and those above 104 have no row.
constexpr FigureType figureTypes[] = {
    {Lowest, -1, Figure::None, FigureSize::Medium, ClickArea::Text},
    {0, 0, Figure::None, FigureSize::Text, ClickArea::Text},
    {1, 12, Figure::Symbol, FigureSize::Medium, ClickArea::Box},
    {13, 24, Figure::Symbol, FigureSize::Small, ClickArea::Box},
    {25, 36, Figure::Symbol, FigureSize::Large, ClickArea::Box},
    {37, 37, Figure::Pointer, FigureSize::Pointer, ClickArea::Text},
    {38, 44, Figure::LineStart, FigureSize::Marker, ClickArea::Box, outlines},
    {45, 45, Figure::LineEnd, FigureSize::Marker, ClickArea::Segment},
    {46, 46, Figure::FirstCorner, FigureSize::Marker, ClickArea::None},
    {47, 47, Figure::SecondCorner, FigureSize::Marker, ClickArea::None},
    {48, 54, Figure::Rectangle, FigureSize::Marker, ClickArea::Corners, outlines},
    {55, 55, Figure::Rectangle, FigureSize::Marker, ClickArea::Corners},
    {56, 62, Figure::RoundRect, FigureSize::Marker, ClickArea::Corners, outlines},
    {63, 63, Figure::RoundRect, FigureSize::Marker, ClickArea::Corners},
    {64, 70, Figure::Ellipse, FigureSize::Marker, ClickArea::Sides, outlines},
    {71, 71, Figure::Ellipse, FigureSize::Marker, ClickArea::Sides},
    {72, 73, Figure::Symbol, FigureSize::Marker, ClickArea::Box, nullptr, 72},
    {74, 74, Figure::FirstPoint, FigureSize::Marker, ClickArea::Box},
    {75, 75, Figure::NextPoint, FigureSize::Marker, ClickArea::Box},
    {76, 76, Figure::Polygon, FigureSize::Marker, ClickArea::Box},
    {77, 83, Figure::Polyline, FigureSize::Marker, ClickArea::Box, polylines},
    {84, 84, Figure::FirstText, FigureSize::Marker, ClickArea::None},
    {85, 85, Figure::NextText, FigureSize::Marker, ClickArea::None},
    {86, 86, Figure::TextBlock, FigureSize::Marker, ClickArea::None},
    {87, 89, Figure::LineStart, FigureSize::Marker, ClickArea::Box, wideLines},
    {90, 91, Figure::LineStart, FigureSize::Marker, ClickArea::None},
    {92, 99, Figure::Symbol, FigureSize::Marker, ClickArea::Box, nullptr, 92},
    {100, 100, Figure::Symbol, FigureSize::Marker, ClickArea::None, nullptr, 99},
    {103, 103, Figure::KeptFree, FigureSize::Marker, ClickArea::None},
    {104, 104, Figure::None, FigureSize::Text, ClickArea::Text},
};
// Stands in for codes without a row, so that callers get a valid reference and need no null check.
// Unlike code 0 it has no click area.
constexpr FigureType nothing = {0, 0, Figure::None, FigureSize::Marker, ClickArea::None};

} // namespace

const FigureType &FindFigureType(int code)
{
    const auto type =
        std::find_if(std::begin(figureTypes), std::end(figureTypes),
                     [code](const FigureType &row) { return code >= row.First && code <= row.Last; });
    return type == std::end(figureTypes) ? nothing : *type;
}

Extent HalfSizeOf(FigureSize size, const ChartRecord &chart)
{
    // Fractions of the image width. Only pointers follow the text size: 0.0175 at a setting of
    // 100, 0.035 at 200.
    const float fraction = size == FigureSize::Text      ? 0.0001f
                           : size == FigureSize::Medium  ? 0.01f
                           : size == FigureSize::Large   ? 0.015f
                           : size == FigureSize::Pointer ? 0.0175f * float(chart.AnnotationTextSize) / 100
                                                         : 0.005f;
    const int width = chart.LogicalExtent.Width;
    // The height plays no part, so the half size is equal in both directions. At a width of 1250
    // and a scale of 1, Medium gives 12.5, cut to 12. A figure keeps at least 1 unit in a tiny
    // image, while Text may shrink to 0.
    const int half = std::clamp(TruncToInt(double(width) * fraction * chart.AnnotationSizeScale),
                                size == FigureSize::Text ? 0 : 1, width);
    return {half, half};
}
