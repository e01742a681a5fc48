// Labelled points, number templates, and hosts that rewrite numbers while their room is being found.
#include "SampleChart.h"
#include "graph_image/ShownGraph.h"

#include <cstring>

TEST(PointLabels, StepFollowsTheWantedNumber)
{
    // The count is the number of points divided by the step, rounded down: 95 points in steps of 9
    // have 10 labels. A target of -1 leaves a single label, at point 50 of 50. If the host lists
    // steps, one of them is taken; a 0 among them is passed over, and 5 is used although it gives
    // 20 labels where 9 were wanted.
    const struct {
        int Points, Target;
        NCUIntArray Steps;
        int Step, First, Count; // count 0: all
    } cases[] = {
        {100, 9, {}, 10, 10, 10},   {95, 9, {}, 9, 9, 10},
        {30, 10, {}, 3, 3, 10},     {100, 9, {1, 2, 5, 10}, 10, 10, 10},
        {20, 9, {}, 1, 0, 0}, // so few are all labelled
        {25, 60, {}, 1, 0, 0},      {50, -1, {}, 50, 50, 1},
        {100, 9, {0, 5}, 5, 5, 20},
    };
    for (const auto &c : cases) {
        const auto chart = MakeChart(QCGRAPH, 2, c.Points);
        chart->PointLabelTarget = c.Target;
        chart->XLabelList = c.Steps;
        chart->Reinitialize();
        chart->ChoosePointLabelStep();
        SCOPED_TRACE(std::to_string(c.Points) + " points, " + std::to_string(c.Target) + " labels");
        // Steps are stored in hundredths here too, so every tenth point gives 1000.
        EXPECT_EQ(chart->XDrawn.MajorTickStep, 100 * c.Step);
        // The first label stands one step in, at point 10 for steps of 10. When all points are
        // labelled the offset is 0.
        EXPECT_EQ(chart->PointLabelOffset, c.First);
        EXPECT_EQ(chart->PointLabelCount, c.Count);
    }
}

TEST(NumberTemplates, SayWhatStandsAroundANumber)
{
    // A template has the form prefix, number, suffix, parted by the separator; without one it says
    // nothing. Zeros after the point are counted as decimals, as are those in "00", which has no
    // point, but not the one in ",0." before it. Zeros in prefix and suffix are plain text, as in
    // "a0|#|0b".
    const struct {
        const char *Template;
        int Prefix, Suffix, Decimals;
    } cases[] = {
        {"", 0, 0, 0},      {"no separator 0", 0, 0, 0}, {"ab|0.00|cd", 2, 2, 2}, {"|.000|", 0, 0, 3},
        {"||%", 0, 1, 0},   {"$|,|", 1, 0, 0},           {"a0|#|0b", 2, 2, 0},    {"|00|", 0, 0, 2},
        {"|,0.|", 0, 0, 0},
    };
    for (const auto &c : cases) {
        const NumberLayout layout = ReadNumberTemplate(c.Template, '|');
        EXPECT_EQ(layout.PrefixLength, c.Prefix) << c.Template;
        EXPECT_EQ(layout.SuffixLength, c.Suffix) << c.Template;
        EXPECT_EQ(layout.MinDecimals, c.Decimals) << c.Template;
    }
}

// The layout asks for every number in every round, and must end whatever it is told.
TEST(CustomNumbers, AnyAnswerLeavesAnImage)
{
    int calls = 0;
    const std::string unprintable("\x01\xff\n", 3);
    // The changing answers depend on `calls`. Steps of 7 modulo 46 run through every length from 0
    // to 45: 7, 14, up to 42, then 3. The growing answer gains a letter with every fourth call
    // until it has 45.
    const struct {
        const char *Name;
        std::function<std::string()> Answer;
    } cases[] = {
        {"nothing", [] { return std::string(); }},
        {"always the longest text", [] { return std::string(45, 'W'); }},
        {"every time another length", [&] { return std::string(size_t(calls * 7 % 46), 'W'); }},
        {"longer and longer", [&] { return std::string(size_t(std::min(calls / 4, 45)), 'x'); }},
        {"more than the record holds", [] { return std::string(48, 'W'); }},
        {"no text", [&] { return unprintable; }},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        calls = 0;
        ShownGraph graph({{1, 2, 3}, {3, 2, 5}}, {400, 300});
        // Called back while the image is being made. The answer goes into the chart's own record,
        // which is cleared first so that a short text does not end in the rest of a longer one.
        graph.OnNotify = [&](int code) {
            if (code != NotifyCustomGridNumber)
                return;
            ++calls;
            const std::string answer = c.Answer();
            char *text = graph.Chart().CustomGridNumber.Text;
            std::memset(text, 0, sizeof CustomGridNumberRec::Text);
            std::memcpy(text, answer.data(), answer.size());
        };
        graph.Set({{QCP_nCUSTOMYGRIDNUMBERS, 1}});
        EXPECT_EQ(QCresetimage(graph.Handle, 400, 300), 1);
        const RECT &plot = graph.Chart().GraphRect;
        EXPECT_GT(plot.right - plot.left, 50);
        EXPECT_GT(plot.bottom - plot.top, 50);
        // Without a call the case would pass untested. The upper limit shows that the search for
        // room ends instead of following the changing answers.
        EXPECT_GT(calls, 0);
        EXPECT_LT(calls, 1000);
    }
}

TEST(YNumbers, StandOnEachStepThatHasRoom)
{
    const auto chart = MakeChart(QCSGRAPH, 1, 30);
    SetData(*chart, 1, 30, [](int, int point) { return -0.1 * point; });
    Build(*chart, {600, 900});
    const DrawnScale &drawn = chart->LeftDrawn[0];
    // Copied as the reference for all heights, because `drawn` refers to the chart and changes
    // with each Build.
    const double step = drawn.MajorTickStep;
    int shown = 0;
    for (int height = 120; height < 900; ++height) {
        Build(*chart, {600, height});
        // Heights at which this step would leave less than 1.6 text heights between numbers are
        // skipped; there a larger step is allowed. With a text of 10 that is below 16 units.
        if (drawn.UnitsPerValue * step / 100 < 1.6 * chart->TextSize.Height)
            continue;
        EXPECT_EQ(drawn.MajorTickStep, step) << height;
        ++shown;
    }
    // Of the 780 heights more than 300 must have been compared, or the loop could pass by skipping
    // them.
    EXPECT_GT(shown, 300);
}

// There the grid lines would cover the data.
TEST(YNumbers, AreNotCrowdedInTinyImages)
{
    const auto chart = MakeChart(QCSGRAPH, 1, 30);
    chart->TextScale = 1.5f;
    for (int height = 60; height < 240; ++height) {
        for (int top = 10; top < 100; top += 3) {
            SetData(*chart, 1, 30, [&](int, int point) { return point * top / 30.0; });
            Build(*chart, {height * 3 / 2, height});
            const DrawnScale &drawn = chart->LeftDrawn[0];
            // Numbers may stand closer when the text is small, but 9.6 units, 1.6 times 6, are
            // enough for larger texts.
            EXPECT_GE(drawn.UnitsPerValue * drawn.MajorTickStep / 100,
                      1.6 * std::min(chart->TextSize.Height, 6))
                << height << ", " << top;
        }
    }
}

TEST(YNumbers, StandBetweenTicksAndTitleAtTheRight)
{
    for (const float scale : {0.6f, 1.0f, 1.6f}) {
        const auto chart = MakeChart(QCSGRAPH, 2);
        // Values up to 85100 give numbers wide enough to reach the title if their room were
        // measured too small.
        SetData(*chart, 2, 18, [](int, int point) { return 100 + point * 5000.0; });
        StackAxes(*chart, 1, true);
        chart->RightAxis[0].Title = "Price";
        chart->TextScale = scale;
        Build(*chart, {400, 300});
        // The ticks begin beyond the shadow of the graph and are taken to be as long as a
        // character is wide.
        const int ticksEnd = chart->GraphRect.right + chart->ShadowDepth.Width + chart->TextSize.Width;
        int title = 0, end = 0, numbers = 0;
        for (size_t list : {0, 1, 3}) {
            for (const HotSpot &spot : chart->HotSpotLists[list]) {
                if (spot.type == HotSpotYTitle && spot.id2 == 1)
                    title = spot.left;
                if (spot.type != HotSpotRightNumber)
                    continue;
                EXPECT_GE(spot.left, ticksEnd + 2) << scale;
                end = std::max(end, int(spot.right));
                ++numbers;
            }
        }
        EXPECT_GT(numbers, 3);
        // If no title were found, `title` would still be 0 and this check would fail.
        EXPECT_LE(end, title) << scale;
    }
}
