// The data table of a Graph: a row of values for each subset, its columns under the points of the graph or
// under their labels.
#include "graph2d/core/ShownScales.h"
#include "graph2d/core/ValueScales.h"
#include "graph2d/layout/AxisTitles.h"
#include "graph2d/layout/PointAxis.h"
#include "graph2d/layout/TableColumns.h"
#include "platform/kernel/Numbers.h"
#include "types/graph/DateMarks.h"
#include "types/graph/StackShare.h"

namespace {

// The points that have a column, by their places among those shown; of a histogram the classes.
std::vector<int> FindColumns(Graph &chart)
{
    // Under a date axis the columns follow the dates that have labels. If no date has one, the
    // list is still empty and the code below gives each label position its column instead.
    std::vector<int> places;
    if (HasColumnsUnderDates(chart)) {
        for (const ShownDate &date : DatesBelow(chart))
            places.push_back(date.Place);
        if (!places.empty())
            return places;
    }
    const PointAxis points(chart);
    const int columns = chart.HistogramMode ? chart.HistogramBins : points.Labels();
    // Columns count from 1. In a histogram that number is itself the place of the class; otherwise
    // PlaceOf turns the number of a label into the place of its point, so skipped labels leave no
    // column.
    for (int column = 1; column <= columns; ++column)
        places.push_back(chart.HistogramMode ? column : points.PlaceOf(column));
    return places;
}

// Does its measuring when it is constructed: the rows and their texts first, then the distance
// between drawn columns. Draw only reads these results, so one object serves for one drawing with
// the settings it was built from.
class DataTable {
public:
    DataTable(Graph &target, DeviceContext &context, bool withHotSpots)
        : chart(target), dc(context), guard(context), hotSpots(withHotSpots), points(target),
          size(target.GridNumberTextSize), valueFont{target.WorkingStyle.TableDataFace, target.TableDataBold,
                                                     target.TableDataItalic, target.TableDataUnderline},
          roles(RolesOfSubsets(target)), columns(FindColumns(target))
    {
        dc.SetBkMode(TRANSPARENT);
        // FindRows needs roles and columns, which the initializers have filled, and
        // KeepColumnsApart measures the texts that FindRows makes. The order cannot be changed.
        FindRows();
        KeepColumnsApart();
    }

    void Draw()
    {
        // The first row starts below the rows reserved at the top plus a part of the text height:
        // a height of 14 adds 4.
        int y = chart.DataTableRect.top + chart.DataTableTopRows + TruncToInt(size.Height / 3.5);
        for (const Row &row : rows) {
            DrawRowLabel(row, y);
            DrawValues(row, y);
            y += size.Height;
        }
    }

private:
    // Texts has one entry for each entry of columns, also where a value is missing, so the same
    // index serves both.
    struct Row {
        int Subset;
        bool Bold;
        std::vector<std::string> Texts; // by column
    };

    void FindRows()
    {
        const NCUIntArray &subsets = *chart.TableSubsetsInUse;
        for (int place = 0; place < subsets.GetSize(); ++place) {
            // A subset beyond the end of roles is skipped here, because ValueText uses its number
            // as an index without checking again.
            const int subset = int(subsets[place]);
            // Limits and averages are lines of one value; a histogram counts the subsets of its left scale.
            if (subset >= int(roles.size()) || chart.FlatSubsets.Contains(uint32_t(subset)) ||
                (chart.HistogramMode && chart.RightAxisSubsetLists[0].Contains(uint32_t(subset))))
                continue;
            Row row = {subset, IsBold(place), {}};
            // Counts are found by the place in the list, values by the number of the subset.
            // Skipped subsets keep their place, so the index in rows would not do for either.
            for (int column : columns)
                row.Texts.push_back(chart.HistogramMode ? CountText(place, column)
                                                        : ValueText(subset, PointAt(column)));
            rows.push_back(std::move(row));
        }
    }

    // Values that are wider than the layout could know leave room for every second column only, or less.
    void KeepColumnsApart()
    {
        int widest = 0;
        for (const Row &row : rows) {
            // Each row is measured in its own font, since a bold row can be wider than the others.
            const Font font = chart.CreateChartFont(size, FontOf(row));
            for (const std::string &text : row.Texts)
                widest = std::max(widest, font.TextWidth(text));
        }
        const auto haveRoom = [&] {
            // Compares only columns that would both be drawn. With offsets 0, 30, 60, 90 and a
            // widest text of 50, step 1 fails as 30 < 50, and step 2 passes with 60.
            for (size_t i = step; i < columns.size(); i += step) {
                if (points.Offset(columns[i]) - points.Offset(columns[i - step]) < widest)
                    return false;
            }
            return true;
        };
        // This ends at the latest when step reaches the number of columns: only the first is drawn
        // then and nothing is left to compare.
        while (!haveRoom())
            ++step;
    }

    // Places count from 1, the list of visible points from 0.
    int PointAt(int column) const { return int(chart.VisiblePointList->GetAt(column - 1)); }
    FontSetting FontOf(const Row &row) const
    {
        FontSetting font = valueFont;
        font.Bold |= row.Bold;
        return font;
    }

    // Rows that stand out: the subsets of the graph among all, or those that stay while the others scroll.
    bool IsBold(int place) const
    {
        const NCUIntArray &listed = *chart.TableSubsetsInUse, &shown = *chart.SubsetsInUse;
        // When all listed subsets are also in the graph, nothing would stand out, so no row is
        // bold.
        if (chart.WorkingPlotSet.TableAllSubsets && !chart.HistogramMode && !chart.StackedPercentSide)
            return shown.GetSize() != listed.GetSize() && shown.Contains(listed[place]);
        // With three subsets per page, places 0 to 2 stay plain and those from 3 on are bold.
        return chart.VertScrollActive && place >= chart.WorkingStyle.SubsetsPerPage;
    }

    void DrawText(int x, int y, const FontSetting &font, const std::string &text)
    {
        chart.DrawShadowedText(dc, x, y, text, font.Bold);
    }

    void DrawRowLabel(const Row &row, int y)
    {
        FontSetting font = chart.WorkingStyle.LabelFont;
        font.Bold |= row.Bold;
        const std::string text = Readable(chart, chart.SubsetLabels.GetLabel(row.Subset));
        // Labels end half a character left of the table. As the text is right-aligned, its hot
        // spot reaches from x back by the measured width.
        const int x = chart.DataTableRect.left - size.Width / 2;
        dc.SelectFont(chart.CreateChartFont(size, font));
        dc.SetTextAlign(TA_RIGHT | TA_TOP);
        chart.SetTextColor(dc, chart.WorkingColors.DeskForeColor);
        DrawText(x, y, font, text);
        if (hotSpots && chart.LegendHotSpots)
            chart.HotSpotLists[SubsetLabelSpots].Add({x - chart.MeasureTextWidth({size, font, text}), y, x,
                                                      y + size.Height, HotSpotSubsetLabel, row.Subset, 0});
    }

    void DrawValues(const Row &row, int y)
    {
        const FontSetting font = FontOf(row);
        dc.SelectFont(chart.CreateChartFont(size, font));
        dc.SetTextAlign(TA_CENTER | TA_TOP);
        chart.SetTextColor(dc, chart.WorkingColors.TableAreaForeColor);
        // Must take the same steps that KeepColumnsApart tested, or texts could overlap.
        for (size_t i = 0; i < columns.size(); i += step) {
            const std::string &text = row.Texts[i];
            // A missing value gets neither text nor hot spot.
            if (text.empty())
                continue;
            const int x = TruncToInt(chart.GraphRect.left + points.Offset(columns[i]));
            DrawText(x, y, font, text);
            if (chart.DataTableHotSpots && !chart.HistogramMode) {
                const int half = chart.MeasureTextWidth({size, font, text}) / 2;
                chart.HotSpotLists[DataSpots].Add({x - half, y, x + half, y + size.Height,
                                                   HotSpotDataTableCell, row.Subset, PointAt(columns[i])});
            }
        }
    }

    std::string CountText(int place, int bin) const
    {
        // Counts lie subset after subset, with classes from 1: for 10 classes, place 2 and class 3
        // give index 22.
        return FormatFixed(chart.HistogramCounts[place * chart.HistogramBins + bin - 1], 0);
    }

    // Values are written like the numbers of their scale: without its power of ten, which a letter tells, and
    // with the host's texts around them when they take part in the layout. Missing values stay empty.
    std::string ValueText(int subset, int point)
    {
        const double value = chart.YAt(chart.Cell(subset, point));
        if (value == chart.NullValue || !std::isfinite(value))
            return {};
        const SubsetRole &role = roles[size_t(subset)];
        // A negative axis falls back to the first, which keeps the index into the axis settings
        // valid.
        const size_t axis = size_t(std::max(role.Axis, 0));
        // Shares of a stack return early with a percent sign, so neither the scale nor its
        // template applies to them.
        if (const auto share = ShareOfStack(chart, role, subset, point, value)) {
            std::string text = FormatNumber(chart.NumberFormat, *share);
            chart.LocalizeDecimalPoint(text);
            return text + '%';
        }

        const AxisSide side = role.Right ? AxisSide::Right : AxisSide::Left;
        ValueScale scale = YValueScale(chart, int(axis), side);
        if (chart.GridNumberFit) {
            const AxisScale &settings = (role.Right ? chart.RightAxis : chart.LeftAxis)[axis];
            scale.Template = Readable(chart, settings.NumberTemplate);
            scale.Layout = settings.Numbers;
        }
        // The colons are needed: without them the name would find this member and not the free
        // function.
        return ::ValueText(chart, value, scale);
    }

    Graph &chart;
    DeviceContext &dc;
    StateGuard guard;
    const bool hotSpots;
    const PointAxis points;
    const CharSize size;
    const FontSetting valueFont;
    const std::vector<SubsetRole> roles;
    // Members are initialized in the order of their declaration. The initial values of rows and
    // step are set before the constructor's body changes them.
    const std::vector<int> columns;
    std::vector<Row> rows;
    size_t step = 1; // from a column that is drawn to the next
};

} // namespace

void Graph::DrawDataTable(DeviceContext &dc, bool withHotSpots)
{
    if (GridNumberTextSize.Height == 0)
        return;
    // Without a graph there is no legend, which would have emptied the list.
    if (withHotSpots && WorkingStyle.GraphTableDisplay == TableOnly)
        HotSpotLists[SubsetLabelSpots].RemoveAll();
    DataTable(*this, dc, withHotSpots).Draw();
}

// Writes the X title to the left of the table, just above its top, in a smaller size where room is
// short.
void Graph::DrawTableAxisTitle(DeviceContext &dc)
{
    if (!ShowsTitle(XAxis.Display))
        return;
    const std::string title = XTitleText(*this);
    const FontSetting &font = WorkingStyle.LabelFont;
    int right = DataTableRect.left;
    if (ShowsDates(*this) && WorkingStyle.GraphTableDisplay == GraphAndTable) {
        const std::vector<ShownDate> dates = DatesBelow(*this); // the first one may reach beyond the table
        // Keeps half a character between the title and the first date label.
        if (!dates.empty())
            right = std::min(right, dates[0].Left - TextSize.Width / 2);
    }
    // One hundredth of the width stays free at the left edge.
    const int room = right - Scaled(LogicalExtent.Width, 0.01f);
    CharSize size = PointLabelTextSize;
    // Shrinks height and width by a tenth at a time until the title fits. If it never does, a size
    // of zero ends the loop and no title is drawn.
    while (size.Height > 0 && size.Width > 0 && XTitleWidthBesideTable(*this, size) > room)
        size = {Scaled(size.Height, 0.9f), Scaled(size.Width, 0.9f)};
    if (size.Height < 1 || size.Width < 1)
        return;

    const StateGuard guard(dc);
    // A smaller title is centred in the height of a normal line: with the table at 200, a text
    // height of 16 and a title height of 12, y is 200 - 12 - 1 - 2 = 185.
    const int x = right, y = DataTableRect.top - size.Height - 1 - (TextSize.Height - size.Height) / 2;
    dc.SelectFont(CreateChartFont(size, font));
    dc.SetTextAlign(TA_RIGHT | TA_TOP);
    dc.SetBkMode(TRANSPARENT);
    SetTextColor(dc, WorkingColors.DeskForeColor);
    DrawLabelText(dc, x, y, title);
    if (AxisTitleHotSpots)
        HotSpotLists[TitlesAndNumbers].Add(
            {x - MeasureTextWidth({size, font, title}), y, x, y + size.Height, HotSpotXTitle, 0, 0});
}
