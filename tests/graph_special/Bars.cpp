// Horizontal bars and the data table: what their axes and rows say, and that nothing covers it.
#include "SpecialChart.h"

#include <cmath>
#include <set>

namespace {

// A smooth curve for each subset, 20 up and down around 50, 60, 70 and so on. With four subsets
// the numbers stay between 30 and 100, so none is zero or negative, and the results are the same
// on each run.
double Wave(int subset, int point)
{
    return 50 + 10 * subset + 20 * std::sin(point * 0.7 + subset);
}

// The texts of the data table, row by row.
std::vector<std::string> TableRows(SpecialChart &chart)
{
    std::vector<std::string> rows;
    // No text in the table has this top, so the first one opens a row and rows.back() is valid
    // from then on.
    int top = -1;
    for (const DrawnText &text : chart.Draw({800, 600})) {
        if (text.Area.top < chart.DataTableRect.top || text.Area.bottom > chart.DataTableRect.bottom)
            continue;
        // A new row begins when the top differs from that of the text before. This relies on the
        // texts of a row being drawn one after the other and at the same height.
        if (text.Area.top != top)
            rows.emplace_back();
        top = text.Area.top;
        rows.back() += (rows.back().empty() ? "" : " ") + text.Text;
    }
    return rows;
}

} // namespace

TEST(DataTable, Rows)
{
    using Rows = std::vector<std::string>;
    enum { GraphAndTable = 2 };
    // The first two subsets hold 1000, 2000, 3000 and 2000, missing, 4000. The third is 4
    // throughout, tiny beside them, which shows how rounding treats small numbers.
    const auto value = [](int subset, int point) {
        return subset == 2                 ? 4
               : point == 1 && subset == 1 ? SpecialChart::Missing
                                           : 1000 * (subset + point + 1);
    };
    const struct {
        const char *What;
        std::function<void(SpecialChart &)> Set;
        // A missing cell writes no text, so its row is simply shorter. The percentages are shares
        // of a column: 1000 of 3004 is 33.3%, and 4 of 3004 is 0.1%. The counts come from seven
        // classes between 4 and 4000, each about 571 wide: 1000 is 996 above the start and falls
        // into the second.
        Rows Expected;
    } cases[] = {
        {"missing value",
         [](SpecialChart &) {},
         {"Subset 1 1000.0 2000.0 3000.0", "Subset 2 2000.0 4000.0", "Subset 3 4.0 4.0 4.0"}},
        {"no value",
         [](SpecialChart &c) { c.YDataD.SetAt(0, HUGE_VAL); },
         {"Subset 1 2000.0 3000.0", "Subset 2 2000.0 4000.0", "Subset 3 4.0 4.0 4.0"}},
        {"power of ten",
         [](SpecialChart &c) {
             c.AutoExponent = 1;
             // The data become a thousand times larger to reach the millions. Missing cells are
             // passed over, since a scaled one would no longer equal NullValue and would be taken
             // for data. The third subset, now 4000, is 0.004 million and reads 0.0M.
             for (int cell = 0; cell < c.YDataD.GetSize(); ++cell) {
                 if (c.YDataD[cell] != c.NullValue)
                     c.YDataD.SetAt(cell, 1000 * c.YDataD[cell]);
             }
         },
         {"Subset 1 1.0M 2.0M 3.0M", "Subset 2 2.0M 4.0M", "Subset 3 0.0M 0.0M 0.0M"}},
        {"target line",
         [](SpecialChart &c) { c.ComparisonSubsetCounts[0] = 1; },
         {"Subset 1 1000.0 2000.0 3000.0", "Subset 2 2000.0 4000.0"}},
        {"percent",
         [](SpecialChart &c) { c.DefaultPlotSet.AxisMethod[0] = int(PlotMethod::BarStackedPercent); },
         {"Subset 1 33.3% 99.8% 42.8%", "Subset 2 66.6% 57.1%", "Subset 3 0.1% 0.2% 0.1%"}},
        {"with the host's texts",
         [](SpecialChart &c) {
             c.GridNumberFit = 1;
             // The parts between the bars are the text before the number, its format and the text
             // after it. The one decimal place in $1,000.0x comes from the precision set for all
             // cases.
             c.LeftAxis[0].NumberTemplate = "$|#,##0|x";
         },
         {"Subset 1 $1,000.0x $2,000.0x $3,000.0x", "Subset 2 $2,000.0x $4,000.0x",
          "Subset 3 $4.0x $4.0x $4.0x"}},
        {"counts",
         [](SpecialChart &c) { c.DefaultPlotSet.AxisMethod[0] = int(PlotMethod::Histogram); },
         {"Subset 1 0 1 0 1 0 1 0", "Subset 2 0 0 0 1 0 0 1", "Subset 3 3 0 0 0 0 0 0"}},
    };
    for (const auto &c : cases) {
        SpecialChart chart(3, 3, value);
        chart.DefaultStyleSet.GraphTableDisplay = GraphAndTable;
        chart.DefaultStyleSet.NumericPrecision = 1;
        // The common settings are made before c.Set, so that a case such as the power of ten can
        // override them.
        chart.AutoExponent = 0;
        c.Set(chart);
        EXPECT_EQ(TableRows(chart), c.Expected) << c.What;
    }
}

// The columns take what the graph has left of the image.
TEST(DataTable, ValuesKeepApart)
{
    const struct {
        const char *What;
        PlotMethod Method;
        int Points;
        void (*Set)(Graph &);
    } cases[] = {
        {"logarithmic scale", PlotMethod::Line, 20,
         [](Graph &c) {
             // The fourth power stretches the data from 30 to 100 to numbers between about 810
             // thousand and 100 million, which without an exponent need up to nine digits in a
             // column.
             for (int cell = 0; cell < c.YDataD.GetSize(); ++cell)
                 c.YDataD.SetAt(cell, 1 + std::pow(c.YDataD[cell], 4));
             c.AutoExponent = 0;
             c.LeftAxis[0].ScaleControl = 2;
         }},
        {"beside a table", PlotMethod::Line, 20,
         [](Graph &c) {
             TableAnnotation &table = c.Tables[0];
             table.Shown = table.Rows = table.Columns = 1;
             table.Location = 2;
             table.CellTexts.Add("Measured by the office for statistics");
         }},
        {"beside a legend", PlotMethod::Line, 20,
         [](Graph &c) {
             c.LegendStyle = 5;
             c.SubsetLabels.SetAt(0, "The western and the southern region");
         }},
        {"beside a legend and a table", PlotMethod::Line, 8,
         [](Graph &c) {
             c.LegendStyle = 5;
             TableAnnotation &table = c.Tables[0];
             table.Shown = table.Columns = 1;
             table.Rows = 30; // as high as the graph
             table.Location = 2;
             for (int row = 0; row < table.Rows; ++row)
                 table.CellTexts.Add("Measured by the office");
         }},
        {"a square graph", PlotMethod::Line, 20, [](Graph &c) { c.GraphAspectRatio = 1; }},
        {"two areas", PlotMethod::Area, 2, [](Graph &) {}},
        {"fixed ends below the data", PlotMethod::Line, 24,
         [](Graph &c) {
             // Data around fifty million meet a scale that ends at 9. Columns measured by the
             // numbers of the scale would be far too narrow for what is written in them.
             for (int cell = 0; cell < c.YDataD.GetSize(); ++cell)
                 c.YDataD.SetAt(cell, 1e6 * c.YDataD[cell]);
             c.AutoExponent = 0;
             c.LeftAxis[0].RangeMode = 3;
             c.LeftAxis[0].ManualMax = 9;
         }},
    };
    for (const auto &c : cases) {
        for (const Extent size : {Extent{400, 300}, Extent{900, 400}}) {
            SCOPED_TRACE(testing::Message() << c.What << ' ' << size.Width);
            SpecialChart chart(4, c.Points, Wave);
            chart.DefaultPlotSet.AxisMethod[0] = int(c.Method);
            chart.DefaultStyleSet.GraphTableDisplay = 2;
            chart.DataTableHotSpots = 1;
            c.Set(chart);
            ExpectTextsApart(chart.Draw(size), size);
            // Keeping the texts apart is not enough, since the table and its neighbours could
            // squeeze the graph away. At a width of 400 more than 80 pixels must remain.
            EXPECT_GT(chart.GraphRect.right - chart.GraphRect.left, size.Width / 5);
            // Eight is what the smallest case has, four subsets with two points. With more points
            // it still makes sure that a table was drawn at all.
            EXPECT_GE(chart.HotSpotLists[DataSpots].GetSize(), 8);
        }
    }
}

TEST(DataTable, ColumnsStandUnderTheirDates)
{
    // Negative intervals are units of the calendar, -1 for days and -3 for months; a positive one
    // is in minutes, here an hour.
    for (int interval : {-1, -3, 60}) {
        for (PlotMethod method : {PlotMethod::Line, PlotMethod::Area}) {
            SCOPED_TRACE(testing::Message() << interval << ' ' << int(method));
            SpecialChart chart(2, 60, Wave);
            chart.DefaultPlotSet.AxisMethod[0] = int(method);
            chart.DefaultStyleSet.GraphTableDisplay = chart.DateTimeMode = 2;
            chart.DateInterval = interval;
            chart.DatePointsPerDay = 24;
            chart.DateStart = 36964;
            std::vector<int> dates, values;
            // The texts are sorted by position. What lies left of the table's columns or above the
            // lower edge of the graph is skipped; between graph and table are the dates, and the
            // rest are values. Values are taken until there are as many as dates, which is the
            // first row, provided the dates are drawn before it.
            for (const auto &[text, area] : chart.Draw({700, 400})) {
                const int middle = (area.left + area.right) / 2;
                if (middle < chart.DataTableRect.left || area.top < chart.GraphRect.bottom)
                    continue;
                if (area.bottom < chart.DataTableRect.top)
                    dates.push_back(middle);
                else if (values.size() < dates.size())
                    values.push_back(middle);
            }
            // With fewer than three dates, the comparison would say little about the spacing.
            // Equal lengths are needed as well, because the loop uses one index for both lists.
            ASSERT_GT(dates.size(), 2u);
            ASSERT_EQ(values.size(), dates.size());
            for (size_t i = 0; i < dates.size(); ++i)
                EXPECT_NEAR(values[i], dates[i], 1);
        }
    }
}

// A right scale that repeats the left one writes the same numbers, also before it has taken over their
// exponent.
TEST(DataTable, IsAsWideAsTheNumbersInIt)
{
    for (const int mirrored : {0, 1}) {
        // The largest number is that of the last point in the last subset: 20 + 20 + 7 = 47.
        SpecialChart chart(3, 8, [](int subset, int point) { return 20 + 10 * subset + point; });
        chart.DefaultStyleSet.GraphTableDisplay = 2;
        chart.LeftAxis[0].ExponentSetting = 3;
        chart.RightAxis[0].ForceShown = mirrored;
        chart.Draw({400, 300});
        // An exponent of 3 writes 47 as 0.047. If the right scale were measured before it had the
        // exponent, 47 itself would be recorded here.
        EXPECT_EQ(chart.WidestValue, 0.047);
    }
}

// Partial builds leave the names of the rows where they were, and none is listed twice.
TEST(DataTable, HotSpotsStay)
{
    for (int display : {1, 2}) {
        SpecialChart chart(4, 6, Wave);
        chart.DefaultStyleSet.GraphTableDisplay = display;
        chart.LegendHotSpots = chart.DataTableHotSpots = 1;
        chart.Draw({600, 400});
        const int names = chart.HotSpotLists[SubsetLabelSpots].GetSize(),
                  cells = chart.HotSpotLists[DataSpots].GetSize();
        // A table that stands alone lists the four names once. Together with the graph there are
        // four more in the legend.
        EXPECT_EQ(names, display == 1 ? 4 : 8); // with those of the legend
        // Four subsets with six points each.
        EXPECT_EQ(cells, 24);
        // The complete build comes last, after both partial ones, and has to arrive at the same
        // numbers: none of the three may add to what is already listed.
        for (ImageAction action :
             {ImageAction::LegendAndData, ImageAction::LabelsAndData, ImageAction::Full}) {
            chart.ResetImage(action, {600, 400});
            EXPECT_EQ(chart.HotSpotLists[SubsetLabelSpots].GetSize(), names) << display << ' ' << int(action);
            EXPECT_EQ(chart.HotSpotLists[DataSpots].GetSize(), cells) << display << ' ' << int(action);
        }
    }
}

// The values stand over their places, also on a logarithmic scale.
TEST(HorizontalBars, NumbersStandAtTheirValues)
{
    for (int control : {1, 2}) {
        // The values go from 3 to 3 * 4^6 = 12288, wide enough for a logarithmic scale to show
        // several decades.
        SpecialChart chart(2, 6, [](int subset, int point) { return 3 * std::pow(4.0, subset + point); });
        chart.DefaultPlotSet.AxisMethod[0] = int(PlotMethod::HorzBar);
        chart.LeftAxis[0].ScaleControl = control;
        chart.LogDecadeTicks = 0;
        int numbers = 0;
        for (const DrawnText &text : chart.Draw({600, 400})) {
            double value = 0;
            // The numbers of horizontal bars are above the graph. Texts that are lower or do not
            // start with a number, such as titles, are passed over.
            if (text.Area.bottom > chart.GraphRect.top || sscanf(text.Text.c_str(), "%lf", &value) != 1)
                continue;
            const DrawnScale &scale = chart.LeftDrawn[0];
            // On a logarithmic scale the minimum is kept as an exponent, so the logarithm is taken
            // before it is subtracted: 1000 on a scale that begins at 1 is 3 - 0 units from the
            // left edge.
            const double place = (control == 2 ? std::log10(value) : value) - scale.Min;
            EXPECT_NEAR((text.Area.left + text.Area.right) / 2.0,
                        chart.GraphRect.left + place * scale.UnitsPerValue, 2)
                << text.Text;
            ++numbers;
        }
        // Makes sure that the loop has compared at least three numbers and has not skipped
        // everything.
        EXPECT_GT(numbers, 2);
    }
}

TEST(HorizontalBars, LieBelowLegendsOfBands)
{
    for (const int style : {2, 3}) {
        SpecialChart chart(3, 6, Wave);
        chart.DefaultPlotSet.AxisMethod[0] = int(PlotMethod::HorzBar);
        chart.LegendStyle = style;
        chart.LegendHotSpots = 1;
        chart.Draw({600, 400});
        // Three names must be listed first, or the loop after this could pass without looking at
        // anything.
        EXPECT_EQ(chart.HotSpotLists[SubsetLabelSpots].GetSize(), 3);
        for (const HotSpot &name : chart.HotSpotLists[SubsetLabelSpots])
            EXPECT_LE(name.bottom, chart.GraphRect.top);
        // Drawing replaces style 3 by style 2 in the chart itself, so both rounds end with the
        // same setting.
        EXPECT_EQ(chart.LegendStyle, 2);
    }
}

// Beside horizontal bars and above a table that stands alone.
TEST(PointNames, AreDatesWhereNoAxisHasThem)
{
    const struct {
        int Interval; // of the dates: days, or minutes
        std::vector<std::string> Names;
    } cases[] = {{-1, {"3/14/2001", "3/15/2001", "3/16/2001"}},
                 {720, {"3/14/2001", "3/14/2001 12:00", "3/15/2001"}}};
    // An interval of 720 minutes is half a day and matches two points per day: midnight, noon and
    // midnight again. The time is written at noon alone. With whole days, the three points are
    // three successive dates.
    for (const auto &c : cases) {
        for (const bool tableOnly : {false, true}) {
            SpecialChart chart(1, 3, [](int, int point) { return point + 1; });
            chart.DefaultPlotSet.AxisMethod[0] = int(tableOnly ? PlotMethod::Line : PlotMethod::HorzBar);
            chart.DefaultStyleSet.GraphTableDisplay = tableOnly ? TableOnly : GraphOnly;
            chart.DateTimeMode = 1;
            chart.DateInterval = c.Interval;
            chart.DatePointsPerDay = 2;
            chart.DateStart = 36964;
            std::vector<std::string> names;
            // The slash marks the dates among the other texts. Comparing the complete list also
            // demands their order and that none is written twice.
            for (const DrawnText &text : chart.Draw({600, 400})) {
                if (text.Text.find('/') != std::string::npos)
                    names.push_back(text.Text);
            }
            EXPECT_EQ(names, c.Names) << tableOnly;
        }
    }
}

// Level ones may have several lines, turned ones have one.
TEST(PointNames, DoNotReadAlikeWhenTheyAreCut)
{
    // The labels differ in this word alone, which stands near their end. Cutting off the end would
    // leave the same beginning for all of them.
    const std::string places[] = {"North", "South", "East", "West", "Centre", "Islands"};
    for (const int lines : {0, 2}) {
        for (const Extent size : {Extent{500, 120}, {400, 300}}) {
            SpecialChart chart(1, 12, Wave);
            chart.MultiLinePointLabels = lines;
            for (int point = 0; point < chart.PointCount; ++point)
                chart.PointLabels.SetAt(point, "Regional office for statistics and census in the " +
                                                   places[size_t(point) % std::size(places)] + "|2024");
            // A set keeps equal texts once. Twelve points use each of the six places twice, so six
            // different cut texts are expected: fewer would mean that two places read alike or
            // that one was not cut.
            std::set<std::string> cut;
            for (const DrawnText &text : chart.Draw(size)) {
                if (text.Text.find("...") != std::string::npos)
                    cut.insert(text.Text);
            }
            EXPECT_EQ(cut.size(), std::size(places)) << lines << " lines, " << size.Width;
        }
    }
}

TEST(Histogram, LimitsOfItsClassesKeepApart)
{
    for (int width = 300; width < 900; width += 20) {
        // Multiplied by 100000, the two curves lie between 3 and 8 million. Without an exponent
        // the limits of the classes have at least seven digits and quickly come close to one
        // another in narrow images.
        SpecialChart chart(2, 12, [](int subset, int point) { return 1e5 * Wave(subset, point); });
        chart.DefaultPlotSet.AxisMethod[0] = int(PlotMethod::Histogram);
        chart.AutoExponent = 0;
        chart.GridNumberScale = 1.5f;
        ExpectTextsApart(chart.Draw({width, 300}), {width, 300});
    }
}

TEST(SpecialGraphs, TextsKeepApartAndInside)
{
    const struct {
        const char *What;
        PlotMethod Method;
        // Table is 0 for none, 1 for a table alone and 2 for one under the graph. Dates is 0 for
        // none, -1 for days, -3 for months, or a number of minutes.
        int Points, Table, Dates;
    } charts[] = {
        {"table", PlotMethod::Bar, 10, 2, 0},
        {"table only", PlotMethod::Bar, 10, 1, 0},
        {"table of many points", PlotMethod::Line, 200, 2, 0},
        {"percent", PlotMethod::BarStackedPercent, 8, 2, 0},
        {"bars", PlotMethod::HorzBar, 12, 0, 0},
        {"many bars", PlotMethod::HorzBarStacked, 60, 0, 0},
        {"bars of hours", PlotMethod::HorzBar, 40, 0, 30},
        {"days", PlotMethod::Line, 20, 0, -1},
        {"months", PlotMethod::Line, 70, 0, -3},
        {"hours", PlotMethod::Line, 65, 0, 30},
        {"table only of days", PlotMethod::Line, 20, 1, -1},
        {"table only of hours", PlotMethod::Bar, 50, 1, 30},
        {"table of months", PlotMethod::Line, 12, 2, -3},
        {"table of many days", PlotMethod::Area, 90, 2, -1},
    };
    const Extent sizes[] = {{260, 200}, {400, 300}, {300, 700}, {1200, 500}, {5000, 5000}};
    for (const auto &c : charts) {
        // The number is read as two switches: bit 0 fixes the font size, and bit 1 sets the flag
        // of the date labels and the place of the legend to 2. Style 3 has both.
        for (int style = 0; style < 4; ++style) {
            for (const Extent size : sizes) {
                SCOPED_TRACE(testing::Message()
                             << c.What << ' ' << style << ' ' << size.Width << 'x' << size.Height);
                // Each of the 280 combinations gets a chart of its own, as drawing may change
                // settings and would otherwise influence the next size.
                SpecialChart chart(4, c.Points, Wave);
                chart.DefaultPlotSet.AxisMethod[0] = int(c.Method);
                chart.DefaultStyleSet.GraphTableDisplay = c.Table;
                chart.FixedFontSize = style & 1;
                chart.DateLabelFlag = chart.LegendLocation = style & 2;
                if (c.Dates) {
                    chart.DateTimeMode = 1;
                    chart.DateInterval = c.Dates;
                    chart.DatePointsPerDay = 13;
                    // The fraction is 9.5 of 24 hours. Starting within a day and within a week,
                    // the first point is not at a boundary of the calendar, so the first unit on
                    // the axis is an incomplete one.
                    chart.DateStart = 36964.3958334; // a Wednesday at half past nine
                }
                ExpectTextsApart(chart.Draw(size), size);
            }
        }
    }
}
