// Writes the labels of a Graph's points below the graph, or above the data table when only that is shown. A
// histogram has the limits of its classes in their place.
#include "chart/text/Parts.h"
#include "chart/text/ShortNames.h"
#include "graph2d/layout/PointAxis.h"
#include "graph2d/layout/PointLabelLines.h"
#include "platform/gdi/Pictures.h"
#include "types/graph/Graph.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace {

// A painter serves a single drawing of the labels: it sets up the device context once and
// remembers from text to text which row comes next. Reusing one for a second drawing could start
// in the lower row.
class PointLabelPainter {
public:
    // The font is made from size and direction, so both must stay declared before it. Slanting
    // counts only when the labels are vertical at all, and upright text above the table runs
    // upward whatever XNumbersUpward says.
    PointLabelPainter(Graph &target, DeviceContext &context, bool aboveTable)
        : chart(target), dc(context), guard(context), axis(target), inTable(aboveTable),
          direction(!chart.PointLabelsVertical           ? LevelText
                    : chart.PointLabelsSlanted           ? SlantedText
                    : aboveTable || chart.XNumbersUpward ? UpwardText
                                                         : DownwardText),
          size(chart.PointLabelTextSize),
          font(chart.CreateChartFont(size, chart.WorkingStyle.LabelFont, direction))
    {
        dc.SelectFont(font);
        chart.SetTextColor(dc,
                           chart.XAxis.Color == 1 ? chart.WorkingColors.DeskForeColor : chart.XAxis.Color);
        dc.SetBkMode(TRANSPARENT);
        // Level text is centred on its x, while turned text starts there. Draw and AddHotSpot
        // reckon with this difference.
        dc.SetTextAlign((direction == LevelText ? TA_CENTER : TA_LEFT) | TA_TOP);
    }

    void DrawLabels();
    void DrawClassLimits();

private:
    std::vector<std::string> LinesOf(int point) const;
    // Draws a text at a place of the point axis.
    void Draw(double place, std::span<const std::string> lines, std::optional<int> point);
    int LongestName() const;
    int Top(int length) const;
    void AddHotSpot(int x, int y, int length, int lines, int point);

    Graph &chart;
    DeviceContext &dc;
    StateGuard guard;
    const PointAxis axis;
    const bool inTable;
    const int direction;
    const CharSize size;
    const Font font;
    // Changes with each text drawn, so the first stands in the upper row, the second in the lower
    // one and so on.
    bool lowerRow = false;
};

void PointLabelPainter::DrawLabels()
{
    const auto pointOf = [this](int label) {
        return int(chart.VisiblePointList->GetAt(axis.PlaceOf(label) - 1));
    };
    // The names are shortened together, so their lines go into one list. Names of 2, 1 and 3 lines
    // give six lines and the counts 2, 1 and 3, by which the second loop deals them out again.
    // This relies on ShortenNames keeping the number of lines.
    std::vector<std::string> lines; // of all names, one after the other
    std::vector<size_t> counts;
    for (int label = 1; label <= axis.Labels(); ++label) {
        const std::vector<std::string> name = LinesOf(pointOf(label));
        lines.insert(lines.end(), name.begin(), name.end());
        counts.push_back(name.size());
    }
    if (const int longest = LongestName())
        ShortenNames(lines, [&](size_t, const std::string &line) { return font.TextWidth(line) <= longest; });
    std::span<const std::string> rest = lines;
    for (int label = 1; label <= axis.Labels(); ++label) {
        const size_t count = counts[size_t(label) - 1];
        Draw(axis.PlaceOf(label), rest.first(count), pointOf(label));
        rest = rest.subspan(count);
    }
}

// Names of several lines stand in one when they are turned.
std::vector<std::string> PointLabelPainter::LinesOf(int point) const
{
    std::string name = chart.NameOfPoint(point);
    if (chart.MultiLinePointLabels && direction == LevelText) {
        // The parts are views into the local name, so they are copied into strings before it is
        // destroyed.
        const std::vector<std::string_view> parts = SplitText(name, chart.SeparatorCharacter());
        return std::vector<std::string>(parts.begin(), parts.end());
    }
    if (chart.MultiLinePointLabels)
        std::replace(name.begin(), name.end(), chart.SeparatorCharacter(), ' ');
    return {name};
}

// There is one limit more than there are classes, and each stands half a place before or behind a
// class. Four classes of width 10 from 20 give 20, 30, 40, 50 and 60 at the places 0.5 to 4.5. No
// point belongs to a limit, so it gets no hot spot.
void PointLabelPainter::DrawClassLimits()
{
    const double low = chart.LeftAxis[0].SavedMin;
    for (int i = 0; i <= chart.HistogramBins; ++i) {
        const std::string limit = chart.ClassLimitText(low + i * chart.HistogramBinWidth);
        Draw(i + 0.5, {&limit, 1}, std::nullopt);
    }
}

void PointLabelPainter::Draw(double place, std::span<const std::string> lines, std::optional<int> point)
{
    int length = 0;
    for (const std::string &line : lines)
        length = std::max(length, font.TextWidth(line));

    int x = TruncToInt(chart.GraphRect.left + axis.Offset(place));
    // In an image 10000 wide, a text of 801 meant for 9900 is centred at 9599, so that its right
    // half still fits. On the left the centre is at least 400.
    if (direction == LevelText) // the last one may be wider than the room beside the graph
        x = std::max(std::min(x, chart.LogicalExtent.Width - (length + 1) / 2), length / 2);
    else // the middle of the text stands under its point
        x += direction == DownwardText ? Scaled(size.Width, 1.25f) : -Scaled(size.Width, 1.25f);
    int y = Top(length);
    // The lower row begins below all lines of the upper one. With two lines of height 100 it lies
    // about 195 units further down.
    if (chart.TwoRowPointLabels && lowerRow)
        y += (LinesOfPointLabels(chart) - 1) * size.Height + Scaled(size.Height, 0.95f);
    lowerRow = !lowerRow;

    for (size_t i = 0; i < lines.size(); ++i)
        chart.DrawLabelText(dc, x, y + int(i) * size.Height, lines[i]);
    if (point && chart.PointLabelHotSpots)
        AddHotSpot(x, y, length, int(lines.size()), *point);
}

// What the layout has left for names that had no room; 0: they are whole.
int PointLabelPainter::LongestName() const
{
    if (!chart.PointNameBand)
        return chart.LongestPointName;
    // A slanted text of length L takes L times the sine plus its height times the cosine from the
    // band. The formula solves this for L.
    const int band = chart.PointNameBand - chart.XNumberRoom();
    return direction == SlantedText ? TruncToInt((band - size.Height * SlantCosine) / SlantSine) : band;
}

// Where texts begin. Upward ones end at the axis.
int PointLabelPainter::Top(int length) const
{
    const AxisStrips &strips = chart.BottomStrips;
    // Above the table, places are measured upward from its top edge. Upward text starts next to
    // the table and runs away from it, so its length is not needed.
    if (inTable) {
        const int table = chart.DataTableRect.top;
        if (direction == UpwardText)
            return table - strips.Ticks / 4;
        return table - strips.Labels - (direction == LevelText ? 1 + Scaled(size.Height, 0.2f) : 0);
    }
    const int gap = strips.Ticks / 2 + TruncToInt(chart.TextSize.Height * chart.XNumberGap) +
                    (direction == LevelText ? 0 : strips.Ticks / 8);
    // Below the graph, upward text has to start lower by its own length. With the bottom at 5000,
    // a gap of 60 and a length of 700 it starts at 5760 and ends at 5060.
    if (!chart.XAxisPositionsSwapped)
        return chart.GraphRect.bottom + gap + (direction == UpwardText ? length : 0);
    // Above the graph the roles are exchanged: upward text starts at the gap, other turned text
    // starts higher by its length, and level text starts higher by the room of all its rows.
    const int rows = strips.Labels - chart.XNumberRoom();
    return chart.GraphRect.top - gap - (direction == LevelText ? rows : direction == UpwardText ? 0 : length);
}

void PointLabelPainter::AddHotSpot(int x, int y, int length, int lines, int point)
{
    // A slanted text does not fit a plain rectangle, so its spot is a polygon. The corners must go
    // round the outline in order, or its sides would cross.
    if (direction == SlantedText) {
        const int across = TruncToInt(length * SlantCosine), down = TruncToInt(length * SlantSine);
        const int thickness = size.Height * 3 / 4;
        const POINT end = {TruncToInt(thickness * SlantCosine), -TruncToInt(thickness * SlantSine)};
        const POINT start = {x - 2 * size.Width, y + size.Height - TruncToInt(size.Height / 2 * SlantSine)};
        const POINT corners[] = {start,
                                 {start.x + end.x, start.y + end.y},
                                 {start.x + across + end.x, start.y + down + end.y},
                                 {start.x + across, start.y + down}};
        chart.HotSpotLists[DataSpots].Add(
            RegionHotSpot(CreatePolygonRgn(corners), HotSpotPointLabel, point, 0));
        return;
    }
    // The thickness of 2.5 character widths is twice the 1.25 by which Draw moves turned text
    // sideways, so the area lies centred on the point. Changing one of them requires changing the
    // other.
    const int thickness = Scaled(size.Width, 2.5f);
    const RECT area = direction == LevelText
                          ? RECT{x - length / 2, y, x + length / 2, y + lines * size.Height}
                      : direction == UpwardText ? RECT{x, y - length, x + thickness, y}
                                                : RECT{x - thickness, y, x, y + length};
    chart.HotSpotLists[PointLabelSpots].Add(
        {area.left, area.top, area.right, area.bottom, HotSpotPointLabel, point, 0});
}

} // namespace

void Graph::DrawPointLabels(DeviceContext &dc, bool aboveTable)
{
    // Emptied before the early return, so that labels no longer shown cannot be hit.
    HotSpotLists[PointLabelSpots].RemoveAll();
    if (!ShowsNumbers(XAxis.Display))
        return;
    PointLabelPainter painter(*this, dc, aboveTable);
    if (HistogramMode)
        painter.DrawClassLimits();
    else
        painter.DrawLabels();
}

// A date axis writes its dates itself.
bool Graph::HasDateNames() const
{
    // Horizontal bars and a chart that shows only its table have no date axis, so there the names
    // of the points must carry the dates.
    const bool hasDateAxis = !HorizontalBarMode && WorkingStyle.GraphTableDisplay != TableOnly;
    return DateTimeMode && !HistogramMode && !hasDateAxis;
}

std::string Graph::NameOfPoint(int point) const
{
    if (!HasDateNames())
        return RBaseEnt::NameOfPoint(point);
    const double date = DateOfPoint(point);
    // Written as a negation so that a date that is not a number gives an empty name as well, like
    // one below 1.
    if (!(date >= 1))
        return "";
    std::string text = FormatDateTimeText(date);
    // The cut is made at the last blank, so blanks within the date survive. This relies on the
    // time coming last and holding no blank itself. A reading at exactly midnight also counts as a
    // whole day.
    if (date == std::floor(date)) // a day without a time
        text.resize(text.rfind(' '));
    return text;
}
