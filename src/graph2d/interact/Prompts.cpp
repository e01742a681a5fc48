/*
 * Turns a data point or a free place under the mouse into text and writes it into an upper corner
 * of the window. GetPointPromptText decides between the two: PointText reads the data, PlaceText
 * the scales, and both leave it to Join whether X, Y or both appear. ShowMousePrompt hands the
 * result to ShowPrompt, which notes the covered rectangle in PromptAreas. The next prompt needs
 * that rectangle to remove the old one, and OnPaint empties it when a painting touches it.
 */
#include "graph2d/interact/Prompts.h"

#include "chart/Rounding.h"
#include "chart/interact/Repaint.h"
#include "graph2d/core/PlotMethods.h"
#include "graph2d/core/PointPlaces.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/interact/CursorFigure.h"
#include "graph2d/interact/DataCursor.h"

#include <algorithm>

namespace {

enum Contents { XOnly = 1, YOnly = 2, Both = 3 }; // DataCursor.PromptContents

// Makes only the texts that are wanted.
template <typename XText, typename YText> std::string Join(const BaseGrph &chart, XText xText, YText yText)
{
    switch (chart.DataCursor.PromptContents) {
    case XOnly:
        return xText();
    case YOnly:
        return yText();
    case Both:
        return xText() + chart.Locale.ListSeparator + yText();
    default:
        return "";
    }
}

// The height that a contour chart has at a place: that of the next grid point.
std::string ContourText(const BaseGrph &chart, double x, double y)
{
    // Both searches stop at the first grid value that is not below the place, so they count on
    // rising values. With rows at 0, 10 and 20 a Y of 12 takes the row at 20. Past the last row or
    // column the first one is taken, which keeps the index inside the grid.
    int subset = 0, point = 0;
    while (subset < chart.SubsetCount && chart.YAt(chart.GridCell(subset, 0)) < y)
        ++subset;
    subset = subset == chart.SubsetCount ? 0 : subset;
    while (point < chart.PointCount && chart.XAt(chart.GridCell(subset, point)) < x)
        ++point;
    const double height = chart.ZAt(chart.GridCell(subset, point == chart.PointCount ? 0 : point));
    const ValueScale scale = {.Ends = {chart.ContourRangeMin, chart.ContourRangeMax}};
    return chart.Locale.ListSeparator + ValueText(chart, height, scale);
}

// The axis of a Graph has labels or dates, of the points nearest to them, or the limits of classes.
std::string PointAxisText(const BaseGrph &chart, double x)
{
    const NCUIntArray &points = *chart.VisiblePointList;
    const double place = PlaceOfPoint(chart, x);
    // Whole places are the middles of the bars, hence the half. With a minimum of 10 and bars 4
    // wide, place 1 gives 10 + 0.5 * 4 = 12, and place 0.5 gives the minimum itself.
    if (chart.HistogramMode)
        return chart.ClassLimitText(chart.LeftAxis[0].SavedMin + (place - 0.5) * chart.HistogramBinWidth);
    if (!chart.DateTimeMode)
        return XValueText(chart, x, false);
    // Places count from 1, the list from 0. Place 2.6 becomes 3 and reads points[2]; places before
    // the first or after the last point take the nearest end.
    const int nearest = std::clamp(TruncToInt(place + 0.5), 1, std::max(points.GetSize(), 1));
    return chart.FormatDateTimeText(chart.DateOfPoint(int(points[nearest - 1])));
}

// What the axes say at a place of the graph.
std::string PlaceText(const BaseGrph &chart, POINT at)
{
    const std::optional<ShownPlace> shown = ReadShownScales(chart, at);
    if (!shown)
        return "";
    const std::string text = Join(
        chart,
        [&] {
            // Labels, dates and classes belong to the lower axis of a Graph; an upper X axis is
            // read as plain values.
            if (chart.ObjectType == QCGRAPH && !shown->TopX)
                return PointAxisText(chart, shown->X);
            return XValueText(chart, shown->X, shown->TopX);
        },
        [&] {
            return YValueText(chart, shown->Y, int(chart.VisibleAxes[int(shown->Position)]), shown->Side);
        });
    const bool contours = IsContour(PlotMethod(chart.WorkingPlotSet.AxisMethod[0]));
    // The height is added only to a text that exists, so a host that wants neither X nor Y gets no
    // lone height.
    return contours && !text.empty() ? text + ContourText(chart, shown->X, shown->Y) : text;
}

// Between separate graphs there is nothing to say.
bool IsPromptPlace(const BaseGrph &chart, POINT client)
{
    const std::optional<POINT> at = chart.ClientToLogical(client);
    if (!chart.MultiAxisStyle || chart.ObjectType == QCPGRAPH)
        return true;
    // A place without logical coordinates skips the loop and counts as outside, too.
    for (int i = 0; at && i < chart.VisibleAxes.GetSize(); ++i) {
        if (Contains(chart.AxisRects[size_t(i)], *at))
            return true;
    }
    return false;
}

} // namespace

std::string PointText(const BaseGrph &chart, int subset, int point, PowerOfTen power)
{
    // A subset that stands on none of the visible axes is read by the first of them.
    const int position = PositionOfSubset(chart, subset).value_or(0), cell = chart.Cell(subset, point);
    const SubsetAxes axes = chart.AxesOfSubset(position, subset);
    return Join(
        chart,
        [&] {
            if (chart.ObjectType == QCGRAPH && chart.DateTimeMode)
                return chart.FormatDateTimeText(chart.DateOfPoint(point));
            // With PointIndexX the number of the point stands for its X value, counted from 1:
            // point 0 reads as 1.
            return XValueText(chart, chart.PointIndexX ? point + 1 : chart.XAt(cell), axes.TopX, power);
        },
        [&] {
            return YValueText(chart, chart.YAt(cell), int(chart.VisibleAxes[position]), axes.Side, power);
        });
}

std::optional<std::string> BaseGrph::GetPointPromptText(POINT client)
{
    const HotSpot hit = FindHotSpot(client);
    const std::optional<POINT> at = ClientToLogical(client);
    if (!at || !Contains(GraphRect, *at) || !VisiblePointList || VisibleAxes.IsEmpty() ||
        hit.type == HotSpotGraphAnnotation || hit.type == HotSpotXAnnotation ||
        hit.type == HotSpotYAnnotation)
        return std::nullopt;
    // In a histogram a hit on a point is read as a place, so that PlaceText gives the value on the
    // class axis.
    const bool isPoint = hit.type == HotSpotDataPoint && !HistogramMode;
    if (!isPoint)
        KeepGraphPosition(*at);
    std::string text =
        isPoint ? PointText(*this, hit.id1, hit.id2, PowerOfTen::Letter) : PlaceText(*this, *at);
    return text.empty() ? std::nullopt : std::optional(std::move(text));
}

void ShowPrompt(BaseGrph &chart, DeviceContext &dc, const std::string &text, WindowCorner corner)
{
    constexpr int margin = 6, top = 3;
    constexpr double shareOfMenu = 1 / 1.5;
    RECT &area = chart.PromptAreas[size_t(corner)];
    const bool restored = !chart.AlternateTargetWindow && RestorePicture(chart, dc, area);
    // Without a picture to put back, the old text goes by a new painting of its rectangle. That is
    // needed only when no text follows, as a new one is written over it with an opaque background.
    if (!restored && text.empty() && HasArea(area))
        InvalidateRect(chart.OutputWindow(), &area, false);
    // Emptied before the early return, so that a removed prompt leaves no rectangle behind.
    area = {};
    if (text.empty())
        return;

    const StateGuard guard(dc);
    const COLORREF back = chart.WorkingColors.DeskBackColor;
    // Two thirds of a menu line, times the scale of the host: 20 pixels at scale 1 give 13.
    const int height = TruncToInt(GetMenuHeight() * shareOfMenu * chart.PromptTextScale);
    const Font font = chart.CreateChartFont({height, 0}, {.Face = chart.WorkingStyle.LabelFont.Face});
    const int width = font.TextWidth(text);
    // At the right the text ends at the margin, so its start depends on its width: in a window 400
    // wide a text of 80 starts at 400 - 6 - 80 = 314.
    const int left =
        corner == WindowCorner::TopLeft ? margin : chart.GetChartClientRect().right - margin - width;
    // The opaque background wipes out what stood under the letters. A transparent desk has no
    // colour for that, so white on black takes its place.
    dc.SetBkMode(OPAQUE);
    dc.SetBkColor(back == Transparent ? 0 : back);
    dc.SetTextColor(back == Transparent ? 0xFFFFFF : chart.WorkingColors.DeskForeColor);
    dc.SelectFont(font);
    dc.SetTextAlign(TA_LEFT | TA_TOP);
    dc.TextOut(left, top, text);
    area = {left - 1, top - 1, left + width + 1, top + height + 1}; // letters may reach out of their cell
}

void ShowMousePrompt(BaseGrph &chart, std::optional<POINT> client, WindowCorner corner)
{
    if (!chart.MousePrompt || chart.WorkingStyle.GraphTableDisplay == TableOnly)
        return;
    // The blanks go to the loose end of the text, left of it in the right corner and right of it
    // in the left one. There they cover the rest of a prompt that was a little longer.
    const std::string blanks(5, ' ');
    std::string text;
    if (client && IsPromptPlace(chart, *client))
        text = chart.GetPointPromptText(*client).value_or("");
    if (!text.empty())
        text = corner == WindowCorner::TopRight ? blanks + text : text + blanks;
    else if (corner == WindowCorner::TopLeft && HasValues(chart.DataCursor.Mode))
        return chart.DrawDataCursor(0, CursorDraw::Move); // its values are back in their place
    // An empty text goes this way, too, as ShowPrompt is what removes the old prompt.
    DrawBelowFigures(chart, [&](DeviceContext &dc) { ShowPrompt(chart, dc, text, corner); });
}

// A prompt goes with a painting that touches it, and whole: half of it would stay.
void BaseGrph::OnPaint()
{
    // Read before the base class paints, since painting uses up the damaged region.
    const RECT damage = GetDamage(Handle());
    for (RECT &area : PromptAreas) {
        if (AlternateTargetWindow || !HasArea(Intersection(area, damage)))
            continue;
        InvalidateRect(Handle(), &area, false);
        // Forgotten here, because after this painting there is no old prompt left to restore or to
        // invalidate.
        area = {};
    }
    RBaseEnt::OnPaint();
}
