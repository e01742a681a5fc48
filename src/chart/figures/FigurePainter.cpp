/*
 * Turns a sequence of annotation entries into drawing calls, placed texts and hot spots. The order
 * of entries counts, because some only leave a point, a corner or a piece of text in the shared
 * prepared state for a later one to draw. KeepFree goes over them first and reserves room; Draw
 * then runs once or more for each pass. StartPass has to come before a pass, or what KeepFree or
 * the last pass prepared would leak into it. Within an entry the place of the text is settled
 * before the figure is drawn, since a pointer starts at its text.
 */
#include "chart/figures/FigurePainter.h"

#include "chart/figures/Annotations.h"

#include <algorithm>
#include <utility>

namespace {

// Such entries have no figure or place of their own. Drawing only collects their text, for a
// TextBlock entry to write, and KeepFree passes over them.
bool IsTextPart(Figure shape)
{
    return shape == Figure::FirstText || shape == Figure::NextText;
}

RECT Around(POINT center, Extent half)
{
    return {center.x - half.Width, center.y - half.Height, center.x + half.Width, center.y + half.Height};
}

// At the end of a pointer.
Extent DotSize(const FigureEntry &entry)
{
    constexpr int part = 6, least = 2;
    // A half size of 30 gives a dot of 5; below 18 the least size takes over.
    return {std::max(entry.Half.Width / part, least), std::max(entry.Half.Height / part, least)};
}

// Where a pointer leaves its text: the middle or corner that faces the point.
POINT PointerStart(const RECT &text, POINT point)
{
    const POINT middle = {(text.left + text.right) / 2, (text.top + text.bottom) / 2};
    const bool beside = point.x < text.left || point.x >= text.right;
    // For a text from 10 to 50 across and 20 to 30 down, the point (80, 25) gives the start (50,
    // 25) and the point (30, 60) gives (30, 30). A point inside the text is treated like one below
    // it.
    return {point.x < text.left ? text.left
            : beside            ? text.right
                                : middle.x,
            point.y < text.top                ? text.top
            : beside && point.y < text.bottom ? middle.y
                                              : text.bottom};
}

} // namespace

std::vector<FigurePass> PassesOf(const ChartRecord &chart)
{
    if (chart.LabelPlacementRounds == 0)
        return {FigurePass::All};
    return {FigurePass::Coded, FigurePass::Free};
}

FigurePainter::FigurePainter(RBaseEnt &target, DeviceContext &context)
    : chart(target), dc(context), texts(target, context)
{
}

// Prepares each entry just as drawing does, so that the end of a line knows its segment and a kept
// area its corners.
void FigurePainter::KeepFree(std::span<const FigureEntry> entries, const RECT &area)
{
    for (const FigureEntry &entry : entries) {
        Prepare(entry);
        const Figure shape = entry.Type.Shape;
        if (IsTextPart(shape))
            continue;
        // A pointer reserves only the dot at its end, because the place of its text, and so its
        // line, is not known yet.
        if (shape != Figure::None && shape != Figure::TextBlock)
            chart.LabelOccupancy.Add(shape == Figure::KeptFree  ? prepared.Corners
                                     : shape == Figure::LineEnd ? SegmentArea(entry)
                                     : shape == Figure::Pointer ? Around(entry.Point, DotSize(entry))
                                                                : Around(entry.Point, TextGap(entry.Half)));
        if (!entry.Text.Shown.empty()) {
            // Comes before Expect, which measures the text with the font and size selected here.
            texts.Select(entry.Index, entry.Color);
            texts.Expect(entry.Text, entry.Point, entry.Half, area);
        }
    }
}

void FigurePainter::Draw(std::span<const FigureEntry> entries, FigurePass pass, const RECT &area)
{
    for (const FigureEntry &entry : entries)
        DrawEntry(entry, pass, area);
}

// With two passes, an entry whose text has a code is drawn in the Coded pass and any other in the
// Free pass. Entries that prepare others run in both, or a later figure would find its state
// incomplete.
void FigurePainter::DrawEntry(const FigureEntry &entry, FigurePass pass, const RECT &band)
{
    const Figure shape = entry.Type.Shape;
    // Only the first part clears the text; it then goes on to the next test and is added like the
    // parts after it.
    if (shape == Figure::FirstText)
        prepared.Text.clear();
    if (IsTextPart(shape)) {
        prepared.Text += Readable(chart, chart.GraphAnnotationTexts.GetAt(entry.Index));
        return;
    }

    texts.Select(entry.Index, entry.Color);
    const bool coded = entry.Text.Code != nullptr;
    std::optional<RECT> text;
    // A text with a code is written right here, before its figure. One without a code only gets
    // its place now and is written after the figure, so that the figure does not cover it.
    if (!entry.Text.Shown.empty() && pass != (coded ? FigurePass::Free : FigurePass::Coded))
        text = coded ? texts.WriteBeside(entry.Text, entry.Point, entry.Half, band)
                     : texts.FindPlace(entry.Text, entry.Point, entry.Half, entry.Code == 0, band);
    if (pass != FigurePass::All && coded != (pass == FigurePass::Coded) && !PreparesOthers(shape))
        return;

    const bool drawn = DrawFigure(entry, text);
    if (text && !coded)
        texts.WriteIn(*text, entry.Text);
    // An empty list of flags lets every entry be found. A figure that was not drawn gets no hot
    // spot.
    if (drawn && chart.AnnotationHotSpots &&
        (chart.GraphAnnotationHotSpotFlags.IsEmpty() || chart.GraphAnnotationHotSpotFlags[entry.Index]))
        AddHotSpots(entry, text, band);
}

// False when there is nothing to be seen of the figure.
bool FigurePainter::DrawFigure(const FigureEntry &entry, const std::optional<RECT> &text)
{
    // Runs before the switch, as the corners and the segment must already include this entry.
    Prepare(entry);
    const POINT point = entry.Point;
    std::vector<POINT> &points = prepared.Points;
    switch (entry.Type.Shape) {
    case Figure::Symbol:
        SelectTools(entry);
        chart.DrawPointSymbol(dc, entry.Symbol(), point, entry.Half, entry.Color);
        return true;
    case Figure::Pointer:
        // Without a placed text the pointer has nowhere to start. It then counts as not drawn.
        if (text)
            DrawPointer(entry, *text);
        return text.has_value();
    case Figure::LineStart:
        // Kept for the ends that follow, which are drawn with this pen and not with one of their
        // own.
        prepared.LinePen = SelectTools(entry);
        return true;
    case Figure::LineEnd:
        ContinueLine(entry);
        return true;
    case Figure::Rectangle:
    case Figure::RoundRect:
    case Figure::Ellipse:
        return DrawShape(entry);
    case Figure::FirstPoint:
        points = {point};
        return true;
    case Figure::NextPoint:
    case Figure::Polygon:
    case Figure::Polyline:
        // Points without a first one are ignored. A polygon or polyline entry adds its own point
        // before it draws, so a first point, a next point and a polygon make a triangle.
        if (points.empty())
            return false;
        points.push_back(point);
        if (entry.Type.Shape != Figure::NextPoint)
            DrawPoints(entry);
        return true;
    case Figure::TextBlock:
        texts.WriteBlock(prepared.Text, point);
        return true;
    default:
        return true;
    }
}

// Changes only what the entry itself sets. For a line through A, B and C, the entry of A leaves no
// segment start, that of B leaves A, and that of C leaves B.
void FigurePainter::Prepare(const FigureEntry &entry)
{
    RECT &corners = prepared.Corners;
    switch (entry.Type.Shape) {
    case Figure::FirstCorner:
        corners = {entry.Point.x, entry.Point.y, corners.right, corners.bottom};
        break;
    case Figure::SecondCorner:
        corners = {corners.left, corners.top, entry.Point.x, entry.Point.y};
        break;
    case Figure::LineStart:
        // Otherwise the exchange below would hand on the end of the line before, and the two lines
        // would be joined.
        prepared.LineEnd.reset();
        [[fallthrough]];
    case Figure::LineEnd:
        prepared.SegmentStart = std::exchange(prepared.LineEnd, entry.Point);
        break;
    default:
        break;
    }
}

// The pen of the type and a hollow figure; types without one have a thin line and are filled.
Pen FigurePainter::SelectTools(const FigureEntry &entry)
{
    const FigureType &type = entry.Type;
    // The table is read from the first code of the type: with First at 10, code 12 takes row 2. It
    // needs a row for each code of its type.
    const FigurePen pen = type.Pens ? type.Pens[entry.Code - type.First] : FigurePen{Pen::Solid, 0};
    chart.SelectCachedBrush(dc, type.Pens ? NoColor : entry.Color);
    int width = 1; // as all pens with dashes
    if (pen.Style == Pen::Solid)
        width = std::max(Scaled(chart.LineWidths.Thick, pen.Thickness), chart.LineWidths.Thin);
    // Keeps the pen at one unit or more even where the thin line of the chart has no width.
    return chart.SelectCachedPen(dc, pen.Style, std::max(width, 1), entry.Color);
}

// A piece that lies wholly beside the graph is left out; the line goes on from its end.
void FigurePainter::ContinueLine(const FigureEntry &entry)
{
    // An end without a start begins the line itself, with its own pen. Prepare has already stored
    // its point, so the next end continues from here.
    if (!prepared.SegmentStart) {
        prepared.LinePen = SelectTools(entry); // nothing was there to continue
        return;
    }
    const POINT from = *prepared.SegmentStart, to = entry.Point;
    const RECT &graph = chart.GraphRect;
    // Both ends must lie on the same side; a piece that crosses the graph from left to right is
    // drawn. Height is not tested.
    if ((from.x < graph.left && to.x < graph.left) || (from.x > graph.right && to.x > graph.right)) {
        // SegmentArea then takes the end point alone for the hot spot. The next piece is not
        // affected, as it starts from LineEnd.
        prepared.SegmentStart.reset();
        return;
    }
    // Entries between the start and this end may have selected other pens.
    dc.SelectPen(prepared.LinePen);
    dc.MoveTo(from.x, from.y);
    dc.LineTo(to.x, to.y);
}

bool FigurePainter::DrawShape(const FigureEntry &entry)
{
    const RECT &box = prepared.Corners;
    if (!HasArea(Intersection(box, chart.GraphRect)))
        return false;
    constexpr int cornerSize = 5;
    SelectTools(entry);
    if (entry.Type.Shape == Figure::Rectangle)
        dc.Rectangle(box);
    else if (entry.Type.Shape == Figure::RoundRect)
        dc.RoundRect(box.left, box.top, box.right, box.bottom, cornerSize * entry.Half.Width,
                     cornerSize * entry.Half.Height);
    else
        dc.Ellipse(box.left, box.top, box.right, box.bottom);
    return true;
}

void FigurePainter::DrawPoints(const FigureEntry &entry)
{
    SelectTools(entry);
    if (entry.Type.Shape == Figure::Polygon)
        dc.Polygon(prepared.Points);
    else
        dc.Polyline(prepared.Points);
    // Points that follow without a new first point are then ignored, not added to the finished
    // figure.
    prepared.Points.clear();
}

void FigurePainter::DrawPointer(const FigureEntry &entry, const RECT &text)
{
    const POINT from = PointerStart(text, entry.Point);
    SelectTools(entry);
    dc.MoveTo(from.x, from.y);
    dc.LineTo(entry.Point.x, entry.Point.y);
    // Drawn after the line, to cover its end.
    chart.DrawPointSymbol(dc, RBaseEnt::SolidCircle, entry.Point, DotSize(entry), entry.Color);
}

void FigurePainter::AddHotSpots(const FigureEntry &entry, const std::optional<RECT> &text, const RECT &band)
{
    const auto add = [&](const RECT &rect) {
        // A rectangle wholly outside the band has no area left after the cut, and
        // AddAnnotationHotSpot drops it.
        AddAnnotationHotSpot(chart, Intersection(rect, band), HotSpotGraphAnnotation, entry.Index);
    };
    const RECT &box = prepared.Corners;
    switch (entry.Type.Area) {
    case ClickArea::None:
        break;
    case ClickArea::Box:
        add(Around(entry.Point, entry.Half));
        break;
    case ClickArea::Text:
        if (text)
            add(*text);
        break;
    case ClickArea::Corners:
        for (POINT corner : {POINT{box.left, box.top},
                             {box.right, box.top},
                             {box.right, box.bottom},
                             {box.left, box.bottom}})
            add(Around(corner, entry.Half));
        break;
    case ClickArea::Sides: {
        const POINT middle = {(box.left + box.right) / 2, (box.top + box.bottom) / 2};
        for (POINT side :
             {POINT{middle.x, box.top}, {box.right, middle.y}, {middle.x, box.bottom}, {box.left, middle.y}})
            add(Around(side, entry.Half));
        break;
    }
    case ClickArea::Segment:
        add(SegmentArea(entry));
        break;
    }
}

// Level and upright pieces of a line are found along their length, others at their end.
RECT FigurePainter::SegmentArea(const FigureEntry &entry) const
{
    const POINT to = entry.Point, from = prepared.SegmentStart.value_or(to);
    const bool hasLevelAxes = chart.ObjectType == QCGRAPH || chart.ObjectType == QCSGRAPH;
    // The two comparisons agree for a slanted piece, where both are false, and for a single point,
    // where both are true.
    if (!hasLevelAxes || (from.x == to.x) == (from.y == to.y))
        return Around(to, entry.Half);
    // From (10, 50) to (90, 50) with a half height of 4, the area runs from 10 to 90 across and
    // from 46 to 54 down.
    if (from.y == to.y)
        return {std::min(from.x, to.x), to.y - entry.Half.Height, std::max(from.x, to.x),
                to.y + entry.Half.Height};
    return {to.x - entry.Half.Width, std::min(from.y, to.y), to.x + entry.Half.Width, std::max(from.y, to.y)};
}
