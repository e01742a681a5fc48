// Draws the date axis of a Graph: lines at the points that begin a step, their labels below the graph, and in
// the style with two rows the coarser dates at its top.
#include "chart/Rounding.h"
#include "graph2d/core/DateLabels.h"
#include "graph2d/core/DateNames.h"
#include "platform/kernel/Numbers.h"
#include "types/graph/DateMarks.h"

#include <algorithm>
#include <set>

namespace {

using Step = DateTimeGranularity;

TextDirection DirectionOf(const Graph &chart)
{
    return !chart.PointLabelsVertical ? LevelText : chart.XNumbersUpward ? UpwardText : DownwardText;
}

int XOf(const Graph &chart, const DateMark &mark)
{
    return TruncToInt(chart.GraphRect.left + (mark.Place - chart.XDrawn.Min) * chart.XDrawn.UnitsPerValue);
}

// Room that a text takes along the axis.
int WidthOf(const Graph &chart, const std::string &text)
{
    const CharSize size = chart.AxisNumberSize();
    return DirectionOf(chart) == LevelText
               ? chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, text})
               : size.Height;
}

// Where its label stands: those at the ends are moved into the image.
int LabelXOf(const Graph &chart, const DateMark &mark, int width)
{
    const int x = XOf(chart, mark);
    return DirectionOf(chart) == LevelText ? std::min(x, chart.LogicalExtent.Width - (width + 1) / 2) : x;
}

// A label in one of the rows. Without a text it is not shown.
struct DateLabel {
    DateMark Mark;
    Step Unit;
    std::string Text;
    int X; // of its mark
    int Width;
};

// The labels below the axis, before some are left out.
std::vector<DateLabel> LowerRow(Graph &chart, const DateMarks &dates)
{
    std::vector<DateLabel> labels;
    for (const DateMark &mark : dates.Marks) {
        const std::string text =
            mark.HasText ? chart.DateAxisText(mark.Unit, mark.Point.Date,
                                              chart.DateLabelFlag != Graph::TwoDateRows, mark.Point.Serial)
                         : "";
        const int width = WidthOf(chart, text);
        labels.push_back({mark, mark.Unit, text, LabelXOf(chart, mark, width), width});
    }
    return labels;
}

// Texts that stand side by side need a character between them.
int GapBetween(const Graph &chart)
{
    return DirectionOf(chart) == LevelText ? std::min(chart.AxisNumberSize().Width, chart.TextSize.Width) : 0;
}

bool Touch(const Graph &chart, const DateLabel &one, const DateLabel &next)
{
    return next.X - next.Width / 2 <= one.X + one.Width / 2 + GapBetween(chart);
}

// The labels of one row, of which only those stay that have room.
class LabelRow {
public:
    LabelRow(const Graph &target, std::vector<DateLabel> row) : chart(target), labels(std::move(row))
    {
        std::erase_if(labels, [](const DateLabel &label) { return label.Text.empty(); });
        for (const DateLabel &label : labels)
            finest = std::max(finest, label.Mark.Unit);
        for (size_t i = 0; i < labels.size(); ++i)
            widest = std::max(widest, IsCoarse(i) ? 0 : labels[i].Width);
        PlaceCoarse();
        const int interval = FindInterval();
        FindCrowded(interval != 0);
        Number(interval);
    }

    // Where labels of the finest unit would touch, every second one stays, or fewer.
    std::vector<DateLabel> Thinned() const
    {
        for (int every = 1;; ++every) {
            if (std::optional<std::vector<DateLabel>> shown = Choose(every))
                return *std::move(shown);
        }
    }

private:
    static constexpr int Hour = 3600, Day = 24 * Hour; // seconds

    bool IsCoarse(size_t i) const { return labels[i].Mark.Unit < finest || labels[i].Mark.Upper.has_value(); }
    int SecondOf(size_t i) const { return labels[i].Mark.Clock.SecondOfDay(); }

    // At the edge a label is moved into the image.
    bool IsInPlace(size_t i) const { return labels[i].X == XOf(chart, labels[i].Mark); }

    // One of those that are placed.
    bool TouchesCoarse(size_t i) const
    {
        size_t before = i, next = i + 1;
        while (before > 0 && !placed[before - 1])
            --before;
        while (next < labels.size() && !placed[next])
            ++next;
        return (before > 0 && Touch(chart, labels[before - 1], labels[i])) ||
               (next < labels.size() && Touch(chart, labels[i], labels[next]));
    }

    // Labels of coarser units displace the others beside them. Of two that touch the later one stays: it
    // names what follows.
    void PlaceCoarse()
    {
        placed.resize(labels.size());
        for (Step unit = Step::Years20; unit <= finest; unit = Step(int(unit) + 1)) {
            for (size_t i = labels.size(); i-- > 0;)
                placed[i] = placed[i] || (labels[i].Unit == unit && IsCoarse(i) && !TouchesCoarse(i));
        }
    }

    // Seconds between the times where all days have the same ones; 0 for others.
    int FindInterval() const
    {
        using Distance = std::pair<int, int>; // seconds and points
        std::optional<Distance> usual[2][2];  // from one label to the next, by whether they are coarse
        for (size_t i = 1; finest > Step::Day && i < labels.size(); ++i) {
            const Distance distance(SecondOf(i) - SecondOf(i - 1),
                                    labels[i].Mark.Place - labels[i - 1].Mark.Place);
            std::optional<Distance> &same = usual[IsCoarse(i - 1)][IsCoarse(i)];
            if (distance != same.value_or(distance))
                return 0;
            same = distance;
        }
        const std::optional<Distance> &fromTime = usual[false][false], &fromDay = usual[true][false];
        return std::max(fromTime ? fromTime->first : fromDay ? fromDay->first : 0, 0);
    }

    // Where all days have the same times, one without room beside the label of a day is left out on all.
    void FindCrowded(bool sameTimes)
    {
        std::set<int> times;
        for (size_t i = 0; i < labels.size(); ++i) {
            crowded.push_back(!IsCoarse(i) && TouchesCoarse(i));
            if (crowded[i] && IsInPlace(i) && (i + 1 == labels.size() || IsInPlace(i + 1)))
                times.insert(SecondOf(i));
        }
        for (size_t i = 0; sameTimes && i < labels.size(); ++i)
            crowded[i] = crowded[i] || times.contains(SecondOf(i));
    }

    // Labels count from the coarser one before. Where all days have the same times, each has its number, also
    // in a day that began before the view: hours count from the opening, minutes from midnight, or from the
    // opening where that has its time in the row.
    void Number(int interval)
    {
        size_t opening = 0;
        while (opening < labels.size() && !IsCoarse(opening))
            ++opening;
        const bool fromOpening =
            opening < labels.size() && (interval >= Hour || labels[opening].Unit > Step::Day);
        const int start = fromOpening ? SecondOf(opening) : 0;
        for (size_t i = 0; i < labels.size(); ++i) {
            const int second = (SecondOf(i) - start + Day) % Day;
            const int sinceCoarse = i == 0 || IsCoarse(i) ? 0 : numbers[i - 1] + 1;
            numbers.push_back(interval ? std::max((second + interval / 2) / interval, 1) : sinceCoarse);
        }
    }

    // So that no other label of the finest unit can touch both. Days and times count alike among themselves,
    // whether they have one digit or two.
    bool AreFarApart(size_t i, size_t next) const
    {
        const bool areNumbers = finest > Step::Month && !IsCoarse(i) && !IsCoarse(next);
        const int widths = areNumbers ? 2 * widest : labels[i].Width + labels[next].Width;
        return labels[next].X - labels[i].X > std::max(widths, widest + GapBetween(chart));
    }

    // Far from its neighbours, as among uneven dates.
    bool IsAlone(size_t i) const
    {
        return (i == 0 || AreFarApart(i - 1, i)) && (i + 1 == labels.size() || AreFarApart(i, i + 1));
    }

    // Nothing when two labels of the finest unit touch.
    std::optional<std::vector<DateLabel>> Choose(int every) const
    {
        std::vector<DateLabel> shown;
        bool isNamed = true; // the coarser unit to which the next labels belong
        for (size_t i = 0; i < labels.size(); ++i) {
            if (IsCoarse(i)) {
                isNamed = placed[i] || labels[i].Mark.Upper;
                if (placed[i])
                    shown.push_back(labels[i]);
                continue;
            }
            if ((numbers[i] % every != 0 && !IsAlone(i)) || !isNamed || crowded[i])
                continue;
            if (!shown.empty() && Touch(chart, shown.back(), labels[i])) {
                if (!IsInPlace(i))
                    continue;
                if (i != 1 || labels[i].Unit <= Step::Day)
                    return std::nullopt;
                shown.clear(); // the first time in view may stand just before a step
            }
            shown.push_back(labels[i]);
        }
        return shown;
    }

    const Graph &chart;
    std::vector<DateLabel> labels;
    Step finest = Step::Years20;
    int widest = 0;            // of the finest unit
    std::vector<bool> placed;  // coarse ones that stay
    std::vector<bool> crowded; // others without room beside those
    std::vector<int> numbers;
};

// What a reader, who takes the next date that a label may mean, would get wrong: its month, or its year.
std::string MissingContext(const Graph &chart, const DateLabel &before, const DateLabel &label)
{
    const DateTimeRec &last = before.Mark.Clock.Date, &date = label.Mark.Clock.Date;
    const int years = date.year - last.year;
    std::string text;
    if (label.Mark.Clock.Serial < before.Mark.Clock.Serial) // dates in no order
        return text;
    if (label.Unit >= Step::QuarterMonth && label.Unit <= Step::Day) {
        const int lastMonth = before.Unit <= Step::Year ? 1 : last.month;
        const int lastDay = before.Unit <= Step::Month ? 1 : last.day;
        if (12 * years + date.month - lastMonth == (date.day <= lastDay))
            return text;
        text = ' ' + chart.FormatDateTimeLabel(Step::Month, label.Mark.Point.Date, false);
    }
    const int lastMonth = before.Unit <= Step::Year ? 0 : last.month;
    if (label.Unit > Step::Year && label.Unit <= Step::Day && years != (date.month <= lastMonth))
        text += ' ' + chart.FormatDateTimeLabel(Step::Year, label.Mark.Point.Date, false);
    return text;
}

// Whether a reader knows the day of a time from the label before it. That of the day may have had no room.
bool TellsDayOf(const DateLabel &before, const DateLabel &time)
{
    const PointDate &last = before.Mark.Clock;
    return last.Number(Step::Day) == time.Mark.Clock.Number(Step::Day) &&
           (before.Unit > Step::Month || last.Date.day == 1);
}

// After gaps.
void AddContext(const Graph &chart, std::vector<DateLabel> &labels)
{
    for (size_t i = 1; i < labels.size(); ++i) {
        DateLabel named = labels[i];
        if (named.Unit > Step::Day && !TellsDayOf(labels[i - 1], named)) {
            named.Unit = Step::Day;
            named.Text = chart.FormatDateTimeLabel(Step::Day, named.Mark.Point.Date, true);
        }
        const std::string missing = MissingContext(chart, labels[i - 1], named);
        if (named.Unit == labels[i].Unit && named.Text.ends_with(missing))
            continue;
        named.Text += missing;
        named.Width = WidthOf(chart, named.Text);
        named.X = LabelXOf(chart, named.Mark, named.Width);
        const auto isCoarser = [&](size_t other) {
            return other < labels.size() && labels[other].Unit < named.Unit;
        };
        if ((isCoarser(i - 1) && Touch(chart, labels[i - 1], named)) ||
            (isCoarser(i + 1) && Touch(chart, named, labels[i + 1]))) {
            labels.erase(labels.begin() + std::ptrdiff_t(i--));
            continue;
        }
        if (Touch(chart, labels[i - 1], named)) { // which is compared with the one before that, then
            labels.erase(labels.begin() + std::ptrdiff_t(i) - 1);
            i = i > 1 ? i - 2 : 0;
            continue;
        }
        labels[i] = named;
        while (i + 1 < labels.size() && Touch(chart, named, labels[i + 1]))
            labels.erase(labels.begin() + std::ptrdiff_t(i) + 1);
    }
}

std::vector<DateLabel> ShownBelow(Graph &chart, const DateMarks &dates)
{
    std::vector<DateLabel> labels = LowerRow(chart, dates);
    labels = LabelRow(chart, std::move(labels)).Thinned();
    if (chart.DateLabelFlag != Graph::TwoDateRows && !chart.XAxis.CustomNumbers)
        AddContext(chart, labels);
    return labels;
}

class DateAxis {
public:
    DateAxis(Graph &target, DeviceContext &context, AxisPass drawnPass, const DateMarks &found)
        : chart(target), dc(context), guard(context), pass(drawnPass), dates(found),
          twoRows(target.DateLabelFlag == Graph::TwoDateRows), direction(DirectionOf(target)),
          size(target.AxisNumberSize())
    {
        dc.SetBkMode(TRANSPARENT);
    }

    void Draw()
    {
        if (chart.XAxisHotSpots) {
            const RECT &graph = chart.GraphRect;
            const int half = chart.TextSize.Height / 2;
            chart.HotSpotLists[AxesAndSeparators].Add({graph.left, graph.bottom - half, graph.right,
                                                       graph.bottom + half, HotSpotXAxisOrSeparator, 0, 0});
        }
        for (const DateMark &mark : dates.Marks)
            DrawMark(mark);
        if (WithoutNumbers(chart.XAxis.Display))
            return;
        if (twoRows && pass != AxisPass::InFrontOfData)
            DrawUpperRow();
        if (pass != AxisPass::BehindData)
            DrawLowerRow();
    }

private:
    void DrawMark(const DateMark &mark);
    void DrawLowerRow();
    void DrawUpperRow();
    void DrawUpperText(int x, unsigned align, const std::string &text);
    std::string WithContext(std::string text, const DateMark *mark) const;
    int UpperTop() const { return chart.AxisRects[0].top + chart.TextSize.Height / 4; }
    bool ViewIsWithin(Step unit) const { return dates.First.Number(unit) == dates.Last.Number(unit); }

    Graph &chart;
    DeviceContext &dc;
    StateGuard guard;
    const AxisPass pass;
    const DateMarks &dates;
    const bool twoRows;
    const TextDirection direction;
    const CharSize size; // of the labels
};

// A line across the graph or a short tick, and the tick that leads to the label.
void DateAxis::DrawMark(const DateMark &mark)
{
    const bool gridOn = ShowsXGrid(chart.WorkingPlotSet.GridLines);
    const int line = chart.GraphRect.bottom, half = chart.TextSize.Height / 2;

    int top = line;
    if (pass != AxisPass::InFrontOfData && mark.FullLine && (mark.Upper || gridOn))
        top = mark.Upper && direction == LevelText ? UpperTop() + size.Height : chart.AxisRects[0].top;
    else if (pass != AxisPass::InFrontOfData && chart.XAxis.TickStyle == TicksInside)
        top = line - half;
    const bool cut = pass == AxisPass::BehindData || WithoutNumbers(chart.XAxis.Display);
    dc.SelectPen(chart.MakeAxisPens().Grid);
    chart.DrawGapLine(dc, XOf(chart, mark), top, cut ? line : line + half);
}

void DateAxis::DrawLowerRow()
{
    const std::vector<DateLabel> labels = ShownBelow(chart, dates);
    if (labels.empty())
        return;
    if (chart.XAxis.Display == 0 && chart.DateLabelFlag == Graph::WithStartDate &&
        !chart.WorkingStyle.GraphTableDisplay)
        chart.DrawStartDate(dc, labels[0].Unit > Step::Day ? std::max(dates.Step, Step::Hours6) : dates.Step,
                            labels[0].Mark.Clock.Date, labels[0].Text);
    for (const DateLabel &label : labels)
        chart.DrawDateAxisText(dc, {direction, chart.PointLabelHotSpots != 0}, label.X, label.Text,
                               label.Mark.Point.Serial);
}

void DateAxis::DrawUpperRow()
{
    std::vector<DateLabel> labels;
    for (const DateMark &mark : dates.Marks) {
        if (!mark.Upper)
            continue;
        const std::string text = chart.FormatDateTimeLabel(*mark.Upper, mark.Point.Date, true);
        labels.push_back({mark, *mark.Upper, text, XOf(chart, mark), WidthOf(chart, text)});
    }
    const RECT &graph = chart.GraphRect;
    const int margin = chart.TextSize.Width / 4, left = graph.left + margin, right = graph.right - margin;
    // No coarser step begins in view: the row tells where the view lies.
    if (labels.empty())
        return DrawUpperText(left + (direction == LevelText ? 0 : size.Width), TA_LEFT,
                             WithContext({}, nullptr));
    labels = LabelRow(chart, std::move(labels)).Thinned();
    AddContext(chart, labels);

    // The first label with enough room, and each that begins a month, say what the others leave out.
    bool needsContext = true;
    for (size_t i = 0; i < labels.size(); ++i) {
        DateLabel &label = labels[i];
        if (needsContext || label.Mark.NewMonth) {
            const std::string text = WithContext(label.Text, &label.Mark);
            const int width = WidthOf(chart, text);
            const int end = std::max(label.X - width / 2, left) + width;
            const bool fits = i + 1 == labels.size() || end < labels[i + 1].X - labels[i + 1].Width / 2;
            if (fits) {
                label.Text = text;
                label.Width = width;
                needsContext = false;
            }
        }
        if (direction != LevelText) {
            // Over a painted background the text stands beside the line, as it cannot cover it.
            const int beside = std::min<int>(label.X + size.Width, graph.right - 2 * size.Width);
            DrawUpperText(chart.BitmapGradientStyles ? beside : label.X, TA_LEFT, label.Text);
        } else if (label.X - label.Width / 2 < left) {
            DrawUpperText(left, TA_LEFT, label.Text);
        } else if (label.X + label.Width / 2 > right) {
            DrawUpperText(right, TA_RIGHT, label.Text);
        } else {
            DrawUpperText(label.X, TA_CENTER, label.Text);
        }
    }
}

// Adds to a text of the upper row what is the same in the whole view, unless the text says so already.
std::string DateAxis::WithContext(std::string text, const DateMark *mark) const
{
    enum { OneLetter = 1, NoMonth = 2, NoYear = 2, NameOnly = 3 };
    const auto add = [&text](const std::string &part) {
        if (text.find(part) == std::string::npos)
            text += (text.empty() ? "" : " ") + part;
    };
    const bool newMonth = mark && mark->NewMonth, nameMonth = newMonth || ViewIsWithin(Step::Month);
    const bool hasMonth = chart.DateMonthNameStyle != NoMonth, hasYear = chart.DateYearStyle != NoYear;
    if (ViewIsWithin(Step::Day) && chart.DateDayNameStyle != NameOnly && (hasMonth || hasYear))
        add(FormatInt(dates.First.Date.day));
    if (nameMonth && hasMonth)
        add(MonthName((newMonth ? mark->Clock : dates.First).Date.month, chart.DateMonthNameStyle == OneLetter
                                                                             ? NameLength::OneLetter
                                                                             : NameLength::ThreeLetters));
    if (ViewIsWithin(Step::Year) && hasYear && (!mark || nameMonth || *mark->Upper < Step::Day))
        add(chart.FormatDateTimeLabel(Step::Year, dates.First.Date, false));
    return text;
}

void DateAxis::DrawUpperText(int x, unsigned align, const std::string &text)
{
    const FontSetting &font = chart.WorkingStyle.LabelFont;
    int y = UpperTop();
    if (direction == DownwardText) {
        x += Scaled(size.Width, 1.25f);
    } else if (direction == UpwardText) {
        x -= size.Width;
        y += chart.MeasureTextWidth({size, font, text});
    }
    dc.SelectFont(chart.CreateChartFont(size, font, direction));
    dc.SetTextAlign(align | TA_TOP);
    chart.SetTextColor(dc, chart.WorkingColors.GraphForeColor);
    if (chart.WorkingColors.GraphBackColor != Transparent) {
        dc.SetBkColor(chart.WorkingColors.GraphBackColor);
        dc.SetBkMode(OPAQUE);
        dc.TextOut(x, y, text); // covers the lines behind it
        dc.SetBkMode(TRANSPARENT);
    }
    chart.DrawLabelText(dc, x, y, text);
}

} // namespace

void Graph::DrawDateTimeXAxis(DeviceContext &dc, AxisPass pass)
{
    if (pass != AxisPass::BehindData)
        HotSpotLists[PointLabelSpots].RemoveAll();
    const LabelClock clock(*this);
    std::shared_ptr<const DateMarks> dates = std::move(dateMarks);
    if (!dates || pass != AxisPass::InFrontOfData) {
        std::optional<DateMarks> found = FindDateMarks(*this);
        if (!found)
            return;
        dates = std::make_shared<const DateMarks>(*std::move(found));
    }
    DateAxis(*this, dc, pass, *dates).Draw();
    if (pass == AxisPass::BehindData)
        dateMarks = std::move(dates);
}

std::vector<ShownDate> DatesBelow(Graph &chart)
{
    const LabelClock clock(chart);
    const std::optional<DateMarks> dates = FindDateMarks(chart);
    if (!dates)
        return {};
    std::vector<ShownDate> shown;
    for (const DateLabel &label : ShownBelow(chart, *dates))
        shown.push_back({label.Mark.Place, label.X - label.Width / 2});
    return shown;
}

int Graph::MeasureDateTimeXAxis()
{
    const LabelClock clock(*this);
    const std::optional<DateMarks> dates = FindDateMarks(*this);
    if (!dates || WithoutNumbers(XAxis.Display))
        return 0;
    int widest = 0;
    for (const DateLabel &label : ShownBelow(*this, *dates))
        widest = std::max(widest, MeasureTextWidth({AxisNumberSize(), WorkingStyle.LabelFont, label.Text}));
    return widest;
}
