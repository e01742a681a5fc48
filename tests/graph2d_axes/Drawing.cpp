// Axes in a picture: numbers stand apart from each other and where their hot spots say, grid lines belong to
// one axis.
#include "AxisChart.h"

#include <cmath>

namespace {

// The cells of two texts may share their blank rows.
bool Overlap(const HotSpot &a, const HotSpot &b)
{
    // Cells must share more than four pixels in both directions to count as overlapping. Rows 100
    // to 112 and 108 to 120 share exactly four, and 108 + 4 < 112 is false, so they are still
    // apart.
    constexpr int blank = 4;
    return std::max(a.left, b.left) + blank < std::min(a.right, b.right) &&
           std::max(a.top, b.top) + blank < std::min(a.bottom, b.bottom);
}

std::string Name(const AxisChart &chart, const HotSpot &text)
{
    // Titles have to be told apart first, because only for numbers is id2 an index into
    // GridNumberValues.
    if (text.type == HotSpotYTitle || text.type == HotSpotXTitle)
        return "title " + std::to_string(text.type) + ' ' + std::to_string(text.id1) + ' ' +
               std::to_string(text.id2);
    return "number " + std::to_string(chart.GridNumberValues[size_t(text.id2)]) + " of " +
           std::to_string(text.type);
}

bool HasInk(const Pixels &picture, const HotSpot &area)
{
    for (int y = area.top; y < area.bottom; ++y) {
        for (int x = area.left; x < area.right; ++x) {
            if (picture.At(x, y) != 0xFFFFFF)
                return true;
        }
    }
    return false;
}

void ShowLog(AxisChart &chart, DrawnScale &scale, double low, double high)
{
    // A logarithmic scale holds the powers, not the values: 1e-20 to 1e20 becomes -20 to 20, which
    // leaves 280 / 40 = 7 pixels for a decade. The label step of 1 is one decade.
    chart.Show(scale, {std::log10(low), std::log10(high)}, chart.Height(), 1, "%.0f");
    scale.Log = 1;
}

void DrawAll(AxisChart &chart, DeviceContext &dc, AxisPass pass)
{
    for (AxisSide side : {AxisSide::Left, AxisSide::Right}) {
        const YSide axis = chart.ViewYAxis(0, side);
        // A Y scale that no test has put to use is skipped here; the X axes below are handed over
        // in any case.
        if (!axis.Drawn.Used)
            continue;
        if (axis.Drawn.Log)
            chart.DrawLogYAxis(dc, axis, pass);
        else
            chart.DrawLinearYAxis(dc, axis, pass);
    }
    chart.DrawXAxis(dc, chart.ViewXAxis(XAxisKind::Bottom), pass);
    chart.DrawXAxis(dc, chart.ViewXAxis(XAxisKind::Top), pass);
}

} // namespace

TEST(DrawnAxes, TextsKeepApart)
{
    // Each case changes one thing about the same four plain scales. Set runs before Reserve, so it
    // can replace a scale as well as a style.
    const struct {
        const char *Name;
        void (*Set)(AxisChart &);
    } cases[] = {
        {"plain", [](AxisChart &) {}},
        {"swapped", [](AxisChart &c) { c.XAxisPositionsSwapped = c.YAxisPositionsSwapped = 1; }},
        {"rotated", [](AxisChart &c) { c.MinorSpacingRule = c.DefaultPlotSet.PointLabelOrientation = 1; }},
        {"rotated upward",
         [](AxisChart &c) { c.XNumbersUpward = c.DefaultPlotSet.PointLabelOrientation = 1; }},
        {"at the edge", [](AxisChart &c) { c.LeftAxis[0].Display = c.RightAxis[0].Display = 6; }},
        {"crowded",
         [](AxisChart &c) {
             // A label step of 1 puts neighbouring numbers only 2.8 pixels apart, so most of them
             // have to be left out.
             c.Show(c.LeftDrawn[0], {0, 100}, c.Height(), 1, "%.0f");
         }},
        {"long X numbers",
         [](AxisChart &c) {
             // Numbers of up to 13 characters, such as 1000000000.00, with only 44 pixels from one
             // to the next.
             c.Show(c.XDrawn, {0, 1e9}, c.Width(), 1e8, "%.2f");
         }},
        {"powers", [](AxisChart &c) { ShowLog(c, c.LeftDrawn[0], 1e-20, 1e20); }},
        {"part of a decade", [](AxisChart &c) { ShowLog(c, c.LeftDrawn[0], 3, 70); }},
        {"rotated powers",
         [](AxisChart &c) {
             ShowLog(c, c.LeftDrawn[0], 1e-6, 1e6);
             c.MinorSpacingRule = 1;
         }},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        AxisChart chart;
        chart.Show(chart.LeftDrawn[0], {0, 100}, chart.Height(), 20, "%.0f");
        chart.Show(chart.RightDrawn[0], {-1, 1}, chart.Height(), 0.5, "%.1f");
        chart.Show(chart.XDrawn, {0, 50}, chart.Width(), 10, "%.0f");
        chart.Show(chart.TopXDrawn, {0, 5}, chart.Width(), 1, "%.0f");
        c.Set(chart);
        // Strips are measured after the case has made its changes; measured earlier, they would
        // fit the plain numbers and not the ones drawn.
        chart.Reserve();
        const Pixels picture(AxisChart::Size, [&](DeviceContext &dc) {
            DrawAll(chart, dc, AxisPass::InFrontOfData);
            chart.DrawAxisTitles(dc, AxisTitles::All);
        });

        // The list is filled while drawing, so it is read only after the picture is made.
        const std::vector<HotSpot> texts(chart.HotSpotLists[TitlesAndNumbers].begin(),
                                         chart.HotSpotLists[TitlesAndNumbers].end());
        // The plain scales alone offer 6 + 5 + 6 + 6 = 23 numbers. The lower bound keeps the
        // checks below from passing on a list that is nearly empty.
        EXPECT_GT(texts.size(), 16u);
        for (size_t i = 0; i < texts.size(); ++i) {
            const HotSpot &text = texts[i];
            SCOPED_TRACE(Name(chart, text));
            EXPECT_TRUE(HasInk(picture, text));
            EXPECT_TRUE(text.left >= 0 && text.top >= 0 && text.right <= AxisChart::Size.Width &&
                        text.bottom <= AxisChart::Size.Height);
            // Each pair is compared once, with the text of the lower index as the partner.
            for (size_t k = 0; k < i; ++k)
                EXPECT_FALSE(Overlap(text, texts[k])) << Name(chart, texts[k]);
        }
    }
}

TEST(DrawnAxes, OneAxisDrawsTheGrid)
{
    const auto linesAcross = [](bool left, bool right) {
        AxisChart chart;
        if (left)
            chart.Show(chart.LeftDrawn[0], {0, 100}, chart.Height(), 50, "%.0f");
        if (right)
            chart.Show(chart.RightDrawn[0], {0, 4}, chart.Height(), 1, "%.0f");
        const Pixels picture(AxisChart::Size,
                             [&](DeviceContext &dc) { DrawAll(chart, dc, AxisPass::BehindData); });
        int lines = 0;
        // Counts inked rows in one column near the middle of the graph. That equals the number of
        // lines as long as each is one pixel thick. Three rows at either end are left out, so
        // lines at the limits of the scale do not count.
        for (int y = chart.GraphRect.top + 3; y < chart.GraphRect.bottom - 3; ++y)
            lines += picture.At(300, y) != 0xFFFFFF;
        return lines;
    };
    // Left numbers at 0, 50 and 100 leave one line inside the graph; right ones from 0 to 4 leave
    // three, at 1, 2 and 3.
    EXPECT_EQ(linesAcross(true, false), 1);
    EXPECT_EQ(linesAcross(false, true), 3);
    EXPECT_EQ(linesAcross(true, true), 1) << "the left axis owns them";
}

TEST(DrawnAxes, GridLinesLeaveOutTheGaps)
{
    AxisChart chart;
    chart.VisibleAxes = {0, 1, 2};
    chart.AxisRects[0] = chart.AxisFrameRect[0] = {80, 60, 520, 140};
    chart.AxisRects[1] = chart.AxisFrameRect[1] = {80, 160, 520, 240};
    chart.AxisRects[2] = chart.AxisFrameRect[2] = {80, 260, 520, 340};
    const auto drawn = [&](int from, int to) {
        // Gaps are worked out anew on each call, because the test changes bands and groups in
        // between.
        chart.ComputeAxisGaps();
        const Pixels picture(AxisChart::Size, [&](DeviceContext &dc) {
            dc.SelectPen({Pen::Solid, 1, 0});
            chart.DrawGapLine(dc, 300, from, to);
        });
        std::vector<int> ends;
        // Collects the rows where the colour of the column changes, so each piece of line gives
        // its first row and the first row after it.
        for (int y = 1; y < AxisChart::Size.Height; ++y) {
            if (picture.At(300, y) != picture.At(300, y - 1))
                ends.push_back(y);
        }
        return ends;
    };
    // Bands are 80 pixels high with gaps at 140 to 160 and 240 to 260. The line is asked for from
    // bottom to top here and from top to bottom below; both directions must work.
    EXPECT_EQ(drawn(340, 60), (std::vector<int>{60, 140, 160, 240, 260, 340}));
    EXPECT_EQ(drawn(150, 340), (std::vector<int>{160, 240, 260, 340})) << "begins inside a gap";
    EXPECT_EQ(drawn(70, 150), (std::vector<int>{70, 140})) << "ends inside a gap";

    // Axes 0 and 1 share a band.
    chart.AxisGroupCounts = {2, 1};
    // Axis 1 moves into the band of axis 0, which leaves a single gap from 140 to 260.
    chart.AxisRects[1] = chart.AxisFrameRect[1] = chart.AxisRects[0];
    EXPECT_EQ(drawn(60, 340), (std::vector<int>{60, 140, 260, 340}));
}

// Two grouped bands whose end numbers meet pull them in; farther apart they stay.
TEST(DrawnAxes, NumbersOfNeighbouringBands)
{
    AxisChart chart;
    chart.VisibleAxes = {0, 1};
    // The bands touch at 200, so the lowest number of the upper axis and the highest of the lower
    // one want the same place.
    chart.AxisRects[0] = {80, 60, 520, 200};
    chart.AxisRects[1] = {80, 200, 520, 340};
    for (size_t i : {0, 1})
        chart.Show(chart.LeftDrawn[i], {0, 1}, 140, 0.5, "%.1f");
    // Flag and boxes are cleared first, since each check compares with the boxes that earlier axes
    // have left. Both axes must be checked for a meeting to be noticed.
    const auto overlap = [&] {
        chart.YNumbersOverlap = 0;
        chart.YNumberBoxes.clear();
        for (int i : {0, 1})
            chart.CheckLinearYAxisOverlap(chart.ViewYAxis(i, AxisSide::Left));
        return chart.YNumbersOverlap;
    };
    EXPECT_EQ(overlap(), 1);
    // Drawn while the flag from the check above is still 1, which is what makes the axis pull its
    // end numbers in.
    Pixels(AxisChart::Size, [&](DeviceContext &dc) {
        chart.DrawLinearYAxis(dc, chart.ViewYAxis(0, AxisSide::Left), AxisPass::InFrontOfData);
    });
    // The first number stands at the lower end of the axis, and may hang at most three pixels
    // below the edge of the band.
    EXPECT_LE(chart.Numbers().at(0).bottom, 200 + 3);
    // One unit is now 140 / 1.3, about 107.7 pixels, so the number 1.0 stands near row 232, well
    // below the edge at 200.
    chart.LeftDrawn[1].Max = 1.3; // its top number is lower then
    chart.LeftDrawn[1].UnitsPerValue = 140 / 1.3;
    EXPECT_EQ(overlap(), 0);
}

TEST(DrawnAxes, LimitZonesFollowTheScale)
{
    // Returns the rectangle around all ink. Only the upper zone is ever shown, though both get the
    // limit, so a mode that asks for the lower one alone draws nothing.
    const auto zone = [](bool log, double limit, int mode, bool lies = false) {
        AxisChart chart;
        chart.HorizontalBarMode = lies;
        chart.Show(chart.LeftDrawn[0], {0, 4}, lies ? chart.Width() : chart.Height(), 1, "%.0f");
        chart.LeftDrawn[0].Log = log;
        chart.LimitZoneMode = mode;
        chart.UpperZone.Limit = chart.LowerZone.Limit = limit;
        chart.UpperZone.Shown = 1;
        return Pixels(AxisChart::Size, [&](DeviceContext &dc) { chart.DrawLimitZones(dc); }).Ink();
    };
    constexpr int upper = 1, lower = 2, both = 3, middle = 200;
    // Upright, one unit is 280 / 4 = 70 pixels, so a limit of 2 lies at 340 - 140 = 200. On the
    // logarithmic scale 100 is the power 2 and ends in the same row. A limit of -1 has no
    // logarithm and fills the whole graph.
    EXPECT_EQ(zone(false, 2, upper), (RECT{80, 60, 520, middle}));
    EXPECT_EQ(zone(true, 100, both), (RECT{80, 60, 520, middle}));
    EXPECT_EQ(zone(true, -1, upper), (RECT{80, 60, 520, 340})) << "below everything";
    // A right edge of 0 stands for a picture without ink.
    EXPECT_EQ(zone(false, 5, upper).right, 0) << "above the range";
    EXPECT_EQ(zone(false, 2, lower).right, 0) << "not in reach";
    // Lying, one unit is 440 / 4 = 110 pixels, so the zone begins at 80 + 220 = 300 and runs to
    // the right.
    EXPECT_EQ(zone(false, 2, upper, true), (RECT{300, 60, 520, 340})) << "beside lying bars";
}

TEST(DrawnAxes, LimitZonesLeaveTheirNamesFree)
{
    AxisChart chart;
    chart.Show(chart.LeftDrawn[0], {0, 4}, chart.Height(), 1, "%.0f");
    chart.LimitZoneMode = chart.UpperZone.Shown = 1;
    chart.UpperZone.Limit = 2;
    const auto inkBehindName = [&](const char *name) {
        chart.UpperZone.Text = name;
        const Pixels picture(AxisChart::Size, [&](DeviceContext &dc) { chart.DrawLimitZones(dc); });
        int ink = 0;
        // A small field around the middle column, just above the limit at row 200, where the name
        // is written.
        for (int x = 290; x < 310; ++x) {
            for (int y = 187; y < 199; ++y)
                ink += picture.At(x, y) != 0xFFFFFF;
        }
        return ink;
    };
    EXPECT_GT(inkBehindName(""), 0);
    // Blanks leave no ink of their own, so an empty field shows that the zone itself has been left
    // out behind the name.
    EXPECT_EQ(inkBehindName("                    "), 0);
}
