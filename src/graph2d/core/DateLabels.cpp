// The texts under a date axis: the labels of its ticks, and beside them the date at which the axis starts.
#include "chart/Rounding.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/DateNames.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>

namespace {

// Top of the labels: their ticks end in the middle of the strip between axis line and labels.
int LabelTop(const BaseGrph &chart)
{
    return chart.GraphRect.bottom + chart.BottomStrips.Ticks / 2;
}

// Changes font, colors and alignment of the context, so callers set up a StateGuard first.
void SelectLabelText(BaseGrph &chart, DeviceContext &dc, CharSize size, TextDirection direction,
                     COLORREF color)
{
    dc.SelectFont(chart.CreateChartFont(size, chart.WorkingStyle.LabelFont, direction));
    // Color 1 is a marker for the foreground color of the desk, not a color to draw with.
    chart.SetTextColor(dc, color == 1 ? chart.WorkingColors.DeskForeColor : color);
    // Level text is centered on its tick. Turned text starts at its reference point, and
    // DrawDateAxisText shifts that point itself.
    dc.SetTextAlign((direction == LevelText ? TA_CENTER : TA_LEFT) | TA_TOP);
    dc.SetBkMode(TRANSPARENT);
}

} // namespace

std::string BaseGrph::DateAxisText(DateTimeGranularity step, const DateTimeRec &date, bool detail,
                                   double serialDate, bool above)
{
    constexpr int bottomAxis = 2, topAxis = 3; // CustomGridNumberRec.Kind
    const std::string text = FormatDateTimeLabel(step, date, detail);
    // With custom numbers on this axis, the finished text passes through ExchangeGridNumber, and
    // its answer becomes the label.
    return (above ? TopXAxis : XAxis).CustomNumbers
               ? ExchangeGridNumber(above ? topAxis : bottomAxis, 0, serialDate, text)
               : text;
}

void BaseGrph::DrawDateAxisText(DeviceContext &dc, const DateLabelStyle &style, int x,
                                const std::string &text, double serialDate)
{
    const StateGuard guard(dc);
    const CharSize size = AxisNumberSize();
    SelectLabelText(*this, dc, size, style.Direction, (style.Above ? TopXAxis : XAxis).Color);
    const int length = MeasureTextWidth({size, WorkingStyle.LabelFont, text});
    int y = LabelTop(*this);
    // Above the graph the label has to end at the ticks, so y goes up by its extent: the height of
    // level text, the length of turned text.
    if (style.Above)
        y = GraphRect.top - TopStrips.Ticks / 2 - (style.Direction == LevelText ? size.Height : length);
    if (style.Direction == LevelText) {
        // The first and the last label may be wider than the room beside the graph.
        x = std::max(std::min(x, LogicalExtent.Width - (length + 1) / 2), length / 2);
    } else if (style.Direction == DownwardText) {
        x += Scaled(size.Width, 1.25f); // the text lies left of this point
    } else {
        x -= size.Width;
        // Upward text begins at its lower end, so the starting point moves down by the whole
        // length.
        y += length;
    }
    DrawLabelText(dc, x, y, text);

    if (!style.HotSpots)
        return;
    const int thickness = 2 * TextSize.Width;
    // Built from the shifted x and y, so that the area follows the text: upward text extends up
    // and to the right of its starting point, downward text down and to the left.
    const RECT area = style.Direction == LevelText ? RECT{x - length / 2, y, x + length / 2, y + size.Height}
                      : style.Direction == UpwardText ? RECT{x, y - length, x + thickness, y}
                                                      : RECT{x - thickness, y, x, y + length};
    AddGridNumberHotSpot(*this,
                         {area.left, area.top, area.right, area.bottom,
                          style.Above ? HotSpotTopNumber : HotSpotBottomNumber, 0, 0},
                         serialDate);
}

void BaseGrph::DrawStartDate(DeviceContext &dc, DateTimeGranularity step, const DateTimeRec &date,
                             const std::string &firstLabel)
{
    // A part counts as shown when the first label is its beginning: "Mar" covers "Mar ", and then
    // the year alone is added. An empty first label is the beginning of everything, so no date is
    // drawn.
    const auto isShown = [&firstLabel](const std::string &part) { return part.starts_with(firstLabel); };

    std::string text;
    // Finer steps compare as greater. Labels of hours lack day, month and year, and those of days
    // lack month and year. For 5 March 2024 with a first label of "12:00" this can give "5 Tue Mar
    // 2024".
    if (step > DateTimeGranularity::HalfDay) {
        const std::string day = FormatInt(date.day);
        const std::string name = WeekdayName(date.weekday, NameLength::ThreeLetters);
        const std::string part = Locale.TimeFormat24 == 1 ? name + ' ' + day + ' ' : day + ' ' + name + ' ';
        if (!isShown(part))
            text = part;
    }
    if (step > DateTimeGranularity::Year) {
        const std::string month = MonthName(date.month, NameLength::ThreeLetters) + ' ';
        const std::string year = FormatDateTimeLabel(DateTimeGranularity::Year, date, false);
        const std::string part = isShown(month) ? year : month + year;
        if (!isShown(part))
            text += part;
    }
    if (text.empty())
        return;

    const StateGuard guard(dc);
    // The date stands in the row of the title, which is too low for large labels.
    const CharSize number = AxisNumberSize();
    const CharSize size = number.Height > TextSize.Height ? TextSize : number;
    SelectLabelText(*this, dc, size, LevelText, XAxis.Color);
    // Has to follow SelectLabelText, which centers level text.
    dc.SetTextAlign(TA_LEFT | TA_TOP);
    // Moves the date up if its row would run over the lower edge of the image.
    const int y = std::min(LabelTop(*this) + BottomStrips.Labels, LogicalExtent.Height - size.Height);
    DrawLabelText(dc, 2 * size.Width, y, text);
}
