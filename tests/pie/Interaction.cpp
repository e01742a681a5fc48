// Pies in a window: paging, exploding, the menu, and hosts that interfere.
#include "chart/menu/Commands.h"
#include "pie/ShownPie.h"
#include "types/pie/Slices.h"

namespace {

constexpr Extent windowSize = {500, 400};
// The totals are 60, 42 and 60, so a total tells the middle pie from its neighbours, but only
// SubsetPage tells the first from the third.
const ShownPie::Values threePies = {{10, 20, 30}, {40, 1, 1}, {5, 5, 50}};

void Scroll(const ShownPie &pie, int code, int position = 0)
{
    // WM_VSCROLL carries the code in the low word and the position of the thumb in the high word.
    SendMessageA(pie.Handle, WM_VSCROLL, WPARAM(code) | WPARAM(position) << 16, 0);
}
void TurnWheel(const ShownPie &pie, int turn)
{
    // The cast keeps a negative turn within its 16 bits: -120 becomes 0xFF88 and is not extended
    // over the upper half of a wider WPARAM.
    SendMessageA(pie.Handle, WM_MOUSEWHEEL, WPARAM(uint16_t(turn)) << 16, 0);
}

void DoubleClickLabel(const ShownPie &pie, int index)
{
    // The place is asked for at each click, because a label may have moved since the last one. A
    // failed assertion leaves only this helper, not the test that called it.
    HotSpot spot;
    ASSERT_TRUE(QCgethotspotdata(pie.Handle, PointLabelSpots, index, &spot));
    SendMessageA(pie.Handle, WM_LBUTTONDBLCLK, 0,
                 (spot.left + spot.right) / 2 | (spot.top + spot.bottom) / 2 << 16);
}

} // namespace

TEST(PieInteraction, TurnsFromSubsetToSubset)
{
    const ShownPie pie(threePies, {}, windowSize);
    // Each step starts from the page that the one before has reached, so their order matters.
    // Dragging the thumb turns no page, releasing it does, and a position beyond the end stops at
    // the last pie.
    struct Step {
        const char *Name;
        std::function<void()> Do;
        int Reached;
    } const steps[] = {
        {"up at the first", [&] { Scroll(pie, SB_LINEUP); }, 1},
        {"down", [&] { Scroll(pie, SB_LINEDOWN); }, 2},
        {"a page down", [&] { Scroll(pie, SB_PAGEDOWN); }, 3},
        {"down at the last", [&] { Scroll(pie, SB_LINEDOWN); }, 3},
        {"the thumb is dragged", [&] { Scroll(pie, SB_THUMBTRACK, 1); }, 3},
        {"and released", [&] { Scroll(pie, SB_THUMBPOSITION, 1); }, 1},
        {"far beyond the end", [&] { Scroll(pie, SB_THUMBPOSITION, 999); }, 3},
        {"top", [&] { Scroll(pie, SB_TOP); }, 1},
        {"wheel", [&] { TurnWheel(pie, -120); }, 2},
        {"wheel back", [&] { TurnWheel(pie, 120); }, 1},
    };
    for (const Step &step : steps) {
        step.Do();
        EXPECT_EQ(pie.Chart().SubsetPage, step.Reached) << step.Name;
        EXPECT_NEAR(pie.Chart().PieTotal,
                    step.Reached == 1   ? 60
                    : step.Reached == 2 ? 42
                                        : 60,
                    1e-6)
            << step.Name;
    }
    // The wheel came back to subset 1 above, so a turn that still paged would reach 2.
    pie.Set({{QCP_nWHEELZOOM, 1}});
    TurnWheel(pie, -120);
    EXPECT_EQ(pie.Chart().SubsetPage, 1) << "the wheel is switched off";
}

TEST(PieInteraction, LetsTheHostDecideAboutAScroll)
{
    ShownPie pie(threePies, {}, windowSize);
    const auto onScroll = [&](const std::function<void()> &act) {
        // Copies act, since the parameter refers to a temporary that is gone when the notice
        // arrives.
        pie.OnNotify = [act](int code) {
            if (code == NotifyVertScroll)
                act();
        };
    };
    // A scroll code of -1, set during the notice, cancels the scroll.
    onScroll([&] { QCnset(pie.Handle, QCP_nSCROLLCODE, -1); });
    Scroll(pie, SB_LINEDOWN);
    EXPECT_EQ(pie.Chart().SubsetPage, 1);
    // The inner scroll is dropped, so the page goes from 1 to 2 and not to 3. If it were carried
    // out, it would raise a notice of its own and scroll again without end.
    onScroll([&] { Scroll(pie, SB_LINEDOWN); }); // one scroll at a time
    Scroll(pie, SB_LINEDOWN);
    EXPECT_EQ(pie.Chart().SubsetPage, 2);
    // The chart disappears during its own notice, and the scroll has to end without it.
    onScroll([&] { QCdestroy(pie.Handle); });
    Scroll(pie, SB_LINEDOWN);
    EXPECT_EQ(FindChart(pie.Handle), nullptr);
}

TEST(PieInteraction, TakesSlicesOutByDoubleClick)
{
    const struct {
        const char *Name;
        int Explodes;
        bool FromList;
        std::vector<int> Pies; // in which the slice is out afterwards
    } cases[] = {
        {"in every pie", ExplodesEverySubset, false, {1, 2, 3}},
        {"in the shown pie", ExplodesShownSubset, false, {2}},
        {"by the user's list", ExplodesEverySubset, true, {1, 2, 3}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        const ShownPie pie(threePies, {{QCP_nDBLCLICKEXPLODE, c.Explodes}, {QCP_nFIRSTSUBSET, 2}},
                           windowSize);
        PieChart &chart = pie.Chart();
        if (c.FromList) {
            // Only the mode of the custom set is changed here; it has to be in place before the
            // set is switched on.
            chart.CustomPieSet.SliceMode = ExplodedSlices;
            pie.Set({{QCP_nUSECUSTOMSET, 1}});
        }
        // Pages through all three pies and notes a subset once for each slice that is out, so a
        // second slice in the same pie would show as a repeated number.
        const auto takenOut = [&] {
            std::vector<int> pies;
            for (int subset = 1; subset <= 3; ++subset) {
                Scroll(pie, SB_THUMBPOSITION, subset);
                for (const PieSlice &slice : GroupPieSlices(chart)) {
                    if (slice.Exploded)
                        pies.push_back(subset);
                }
            }
            // Returns to the pie that was shown, where the next double click is meant to land.
            Scroll(pie, SB_THUMBPOSITION, 2);
            return pies;
        };
        DoubleClickLabel(pie, 1);
        EXPECT_EQ(takenOut(), c.Pies);
        // The same click puts the slice back, in every pie where it was taken out.
        DoubleClickLabel(pie, 1);
        EXPECT_EQ(takenOut(), std::vector<int>());
    }
}

TEST(PieInteraction, StoresWhatIsChosenInTheMenu)
{
    const ShownPie pie(threePies, {}, windowSize);
    const PieChart &chart = pie.Chart();
    const auto choose = [&](int command) { SendMessageA(pie.Handle, WM_COMMAND, WPARAM(command), 0); };
    // The number added to the command is the value chosen, here 3 percent.
    choose(GroupPercentCommand + 3);
    EXPECT_EQ(QCnget(pie.Handle, QCP_nGROUPPERCENT), 3);
    EXPECT_EQ(chart.WorkingPieSet.GroupPercent, 3);

    // From here on, a choice changes only the working set and no longer the property that the host
    // reads.
    pie.Set({{QCP_nEDITDEFAULTSET, 0}});
    choose(DataLabelTypeCommand + 1);
    EXPECT_EQ(QCnget(pie.Handle, QCP_nDATALABELTYPE), 0) << "the host's setting";
    EXPECT_EQ(chart.WorkingPieSet.DataLabelType, 1);
    EXPECT_EQ(chart.WorkingPieSet.GroupPercent, 3) << "the user's set takes over the rest";
}
