// A user who plays: random boxes, scrolls and keys. Whatever he does, the window shows what the chart is, and
// he finds the way back.
#include "interaction/LiveChart.h"
#include "qccodes.h"

#include <random>

namespace {

// Plays random gestures on a chart and compares pictures of its window. A Player draws its chart,
// settings and gestures from one seeded generator, so a failing seed can be played again. Play
// sends one gesture, and GoBack undoes zoom and scrolling. The first test compares the window
// after a step with a picture built anew, and after the last step with the start. In the second,
// the host answers notifications with changes, further gestures or the end of the chart while a
// gesture is still running.
class Player {
public:
    explicit Player(unsigned seed) : dice(seed), live(Below(2) ? QCGRAPH : QCSGRAPH, SomeValues(), XValues())
    {
        const double start = 45300;
        QCvset(live.Handle, QCP_dDATESTART, &start, 1);
        QCnset(live.Handle, QCP_nNOSTACKING, 0);
        // The three counts add up to 4, which is Subsets, so another number of subsets needs other
        // counts here.
        if (Below(3) == 0) {
            const unsigned axes[] = {1, 2, 1};
            QCvset(live.Handle, QCP_naAXISSUBSETS, axes, 3);
            live.Set({{QCP_nMULTIAXISSTYLE, Below(2)}});
        }
        // Each of them pages, zooms or repaints in a way of its own.
        const std::vector<LiveChart::Settings> choices[] = {
            {{}, {{QCP_nSCROLLSUBSETS, 2}}, {{QCP_nSCROLLSUBSETS, 1}, {QCP_nLEGENDSTYLE2, 3}}},
            {{}, {{QCP_nPOINTSPERPAGE, 9}}, {{QCP_nPOINTSPERPAGE, 12}, {QCP_nPAGINGREDRAW, 1}}},
            {{}, {{QCP_nAXISMETHOD, 1}}, {{QCP_nAXISMETHOD, 18}}, {{QCP_nAXISMETHOD, 7}}},
            {{},
             {{QCP_nGRAPHTABLE, 2}},
             {{QCP_nYSCALE, 2}},
             {{QCP_nDATETIMEMODE, 1}, {QCP_nDATEINTERVAL, -1}}},
            {{}, {{QCP_nREPAINTRECT, 1}}, {{QCP_nLEGENDSTYLE2, 1}}, {{QCP_nPOINTHOTSPOTS, 1}}},
            {{{QCP_nZOOMDIRECTION, 1}}, {{QCP_nZOOMDIRECTION, 2}}, {{QCP_nZOOMDIRECTION, 3}}},
            {{}, {{QCP_nVERTZOOMSCROLL, 1}, {QCP_nDATEZOOMSCROLL, 1}}},
            {{}, {{QCP_nGRIDINFRONT, 1}}, {{QCP_nUSEVISIBLELISTS, 1}}, {{QCP_nZOOMBOXINVERT, 1}}},
        };
        // One entry is taken from each list. An empty one leaves its properties as they were, but
        // the list for QCP_nZOOMDIRECTION has none, so a player gets a value from 1 to 3.
        for (const auto &choice : choices)
            live.Set(choice[size_t(Below(int(choice.size())))]);
        SetFocus(live.Handle);
        // The test takes its first picture after the same commands that end the game, which makes
        // the two comparable.
        GoBack();
    }

    void Play()
    {
        constexpr int keys[] = {VK_PRIOR, VK_NEXT, VK_HOME, VK_END, VK_UP, VK_DOWN, VK_LEFT, VK_RIGHT, 'Z'};
        switch (Below(6)) {
        case 0:
            live.Send(Below(2) ? WM_VSCROLL : WM_HSCROLL, SomeScroll());
            break;
        case 1:
            live.Send(WM_KEYDOWN, WPARAM(keys[Below(int(std::size(keys)))]));
            break;
        case 2:
            QCnset(live.Handle, QCP_nWHEELZOOM, Below(2));
            // The turn is the signed high word: 120 one way, and 0xFF88, which is -120, the other.
            live.Send(WM_MOUSEWHEEL, Below(2) ? 120 << 16 : WPARAM(0xFF880000));
            break;
        default:
            DrawBox();
        }
    }

    // The whole axes and the first pages. The host's settings come into effect.
    void GoBack()
    {
        constexpr int undoZoom = 53053;
        live.Send(WM_COMMAND, undoZoom);
        live.Send(WM_VSCROLL, SB_TOP);
        // SB_TOP has the same value as SB_LEFT, so it suits the horizontal bar as well.
        live.Send(WM_HSCROLL, SB_TOP);
        live.Set({});
    }

    // Gives 0 to count - 1. A count of 0 would divide by zero.
    int Below(int count) { return int(dice() % unsigned(count)); }

private:
    // Has to be declared before live, whose initializer already draws from it.
    std::mt19937 dice;

public:
    LiveChart live;

private:
    static constexpr int Subsets = 4, Points = 30;

    LiveChart::Values SomeValues()
    {
        LiveChart::Values rows(Subsets, std::vector<float>(Points));
        // Below gives 0 to 899, so the values run from 0.1 to 90 and none is zero or negative.
        for (auto &row : rows)
            std::generate(row.begin(), row.end(), [this] { return float(1 + Below(900)) / 10; });
        return rows;
    }
    static LiveChart::Values XValues()
    {
        std::vector<float> row;
        for (int i = 0; i < Points; ++i)
            row.push_back(float(i) / 2 + 1);
        return LiveChart::Values(Subsets, row);
    }

    // A thumb that is dragged is released, too: until then bar and chart may differ.
    WPARAM SomeScroll()
    {
        constexpr int codes[] = {SB_LINEUP,        SB_LINEDOWN, SB_PAGEUP, SB_PAGEDOWN,
                                 SB_THUMBPOSITION, SB_TOP,      SB_BOTTOM, SB_ENDSCROLL};
        // Half the thumbs lie from 0 to 19, the others reach up to 30000, far beyond the 30
        // points. Even 30000 << 16 still fits into an int.
        const int thumb = Below(Below(2) ? 20 : 30001);
        return WPARAM(codes[Below(int(std::size(codes)))] | thumb << 16);
    }

    void DrawBox()
    {
        const auto place = [&] { return LPARAM(Below(400) | Below(300) << 16); };
        live.Send(WM_LBUTTONDOWN, WPARAM(MK_LBUTTON | (Below(2) ? MK_SHIFT : 0)), place());
        for (int i = Below(4); i > 0; --i)
            live.Send(WM_MOUSEMOVE, MK_LBUTTON, place());
        // One box in five loses the mouse before the button is released. The release is sent
        // nevertheless, so no drag should last beyond the step.
        if (Below(5) == 0)
            live.Send(WM_CAPTURECHANGED);
        live.Send(WM_LBUTTONUP, 0, place());
    }
};

} // namespace

TEST(Gestures, ShowWhatTheyDoAndLeadBack)
{
    for (unsigned seed = 1; seed <= 40; ++seed) {
        SCOPED_TRACE(seed);
        Player player(seed);
        LiveChart &live = player.live;
        const RgbImage start = live.Window();
        for (int step = 0; step < 15; ++step) {
            SCOPED_TRACE(step);
            player.Play();
            ASSERT_FALSE(live.Chart().CurrentDrag);
            const RgbImage seen = live.Window();
            QCresetimage(live.Handle, 0, 0);
            InvalidateRect(live.Handle, nullptr, false);
            ASSERT_TRUE(live.Window().Pixels == seen.Pixels) << "a complete new picture differs";
        }
        player.GoBack();
        ASSERT_TRUE(live.Window().Pixels == start.Pixels);
    }
}

TEST(Gestures, SurviveWhatHostsDoInThem)
{
    for (unsigned seed = 1; seed <= 40; ++seed) {
        SCOPED_TRACE(seed);
        Player player(seed);
        LiveChart &live = player.live;
        int answers = 0;
        live.OnNotify = [&](int) {
            // Gestures within answers can notify again. About one notification in three is
            // answered, and at most four answers run inside each other.
            if (player.Below(3) || answers > 3)
                return;
            ++answers;
            const LiveChart::Settings changes[] = {
                {{QCP_nSUBSETS, 1 + player.Below(6)}},
                {{QCP_nPOINTS, 1 + player.Below(40)}},
                {{QCP_nSCROLLSUBSETS, player.Below(4)}},
                {{QCP_nPOINTSPERPAGE, player.Below(20)}},
                {{QCP_nZOOMED, player.Below(2)}},
                {{QCP_nSCROLLCODE, player.Below(9) - 1}, {QCP_nSCROLLPOS, 99999}},
                {{QCP_nAXISMETHOD, 18 * player.Below(2)}},
                {{QCP_nZOOMDIRECTION, player.Below(4)}}};
            const auto &change = changes[player.Below(int(std::size(changes)))];
            // Set without a reset, so in half the cases the gesture goes on while the image has
            // not been reset for the change.
            for (const auto &[id, value] : change)
                QCnset(live.Handle, unsigned(id), value);
            if (player.Below(2))
                live.Set({});
            if (player.Below(2))
                player.Play();
            if (player.Below(40) == 0)
                QCdestroy(live.Handle);
            --answers;
        };
        for (int step = 0; step < 15 && FindChart(live.Handle); ++step)
            player.Play();
        // The callback refers to answers, which is gone before player is, and it must not disturb
        // the comparison below.
        live.OnNotify = nullptr;
        if (!FindChart(live.Handle))
            continue;
        player.GoBack();
        // The first picture is no measure here, as the host's changes remain.
        const RgbImage seen = live.Window();
        live.Set({});
        InvalidateRect(live.Handle, nullptr, false);
        EXPECT_TRUE(live.Window().Pixels == seen.Pixels);
        EXPECT_FALSE(live.Chart().CurrentDrag);
    }
}
