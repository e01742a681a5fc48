// A user and a host who do anything to the window of a chart, one after the other and inside each other.
// Whatever they do, the window shows what a complete painting of the same chart does.
//
// STRESS_ROUNDS sets how many games are played, STRESS_SEED which one is the first.
#include "chart/menu/Commands.h"
#include "graph2d/BaseGrph.h"
#include "qccodes.h"
#include "support/HostChart.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <numeric>
#include <random>
#include <sstream>

namespace {

// Plays random games on charts and looks for a picture that differs from a complete painting. A
// Game builds a chart from its seed, Step lets a host or a user act on it, and notifications may
// set off further actions inside that one. Play runs a list of steps and returns what FindFault
// finds, where an empty text means no fault. DescribeFault plays a failed game again with steps
// left out. This works because Step seeds the generator anew from the numbers of game and step.
int Setting(const char *variable, int usual)
{
    const char *const text = std::getenv(variable);
    // A text that is not a number counts as 0, so with such a text in STRESS_ROUNDS no game is
    // played.
    return text ? std::atoi(text) : usual;
}

// What changes how a chart is moved, what lies over its picture, or how much of it is painted again.
constexpr unsigned settings[] = {
    QCP_nCURSORMODE,
    QCP_nCURSORPROMPT,
    QCP_nCURSORSUBSET,
    QCP_nCURSORPOINT,
    QCP_nMOUSECURSORMOVES,
    QCP_nMOUSEPROMPT,
    QCP_nMOUSEPROMPTPLACE,
    QCP_nZOOMDIRECTION,
    QCP_nZOOMBOXINVERT,
    QCP_nKEEPZOOM,
    QCP_nVERTZOOMSCROLL,
    QCP_nDATEZOOMSCROLL,
    QCP_nSCROLLSUBSETS,
    QCP_nPOINTSPERPAGE,
    QCP_nPAGINGREDRAW,
    QCP_nREPAINTRECT,
    QCP_nWHEELZOOM,
    QCP_nPOINTHOTSPOTS,
    QCP_nDRAGAXISSEPARATORS,
    QCP_nMULTIAXISSTYLE,
    QCP_nGRAPHTABLE,
    QCP_nAXISMETHOD,
    QCP_nSHOWLEGEND,
    QCP_nLEGENDSTYLE2,
    QCP_nSUBSETS,
    QCP_nPOINTS,
    QCP_nINTERACTION,
    QCP_nBITMAPGRADIENTSTYLES,
    QCP_nQUICKSTYLE,
    QCP_nPOLARMODE,
    QCP_nYSCALE,
    QCP_nDATETIMEMODE,
    QCP_nNOSTACKING,
    QCP_nGRIDINFRONT,
    QCP_nUSEVISIBLELISTS,
    QCP_nFIXEDFONT,
    QCP_nFONTSIZE,
    QCP_nDATASHADOWS,
    QCP_nXSCALE,
    QCP_nPOINTLABELORIENT,
    QCP_nLEGENDSTYLE,
    QCP_nMARKPOINTS,
    QCP_nHIGHLOWTYPE,
    QCP_nRIGHTAXISSUBSETS,
};

// Entries that open no dialog
constexpr int firstCommand = ViewingStyleCommand, lastCommand = ExtendYTicksCommand;

class Game {
public:
    explicit Game(int number)
        : seed(number), dice(unsigned(number)),
          live(Pick({QCGRAPH, QCGRAPH, QCGRAPH, QCSGRAPH, QCSGRAPH, QCPGRAPH, QCPIECHART, QCSGRAPH3D}),
               {400, 300}, true)
    {
        std::vector<std::vector<float>> y(5, std::vector<float>(30)), x = y;
        for (std::vector<float> &row : y)
            std::generate(row.begin(), row.end(), [&] { return float(Below(900)) / 10; });
        // Each row gets a fresh copy of the lambda, so i starts again at 1 and the row runs from 1
        // to 30.
        for (std::vector<float> &row : x)
            std::generate(row.begin(), row.end(), [i = 1.0f]() mutable { return i++; });
        live.SetData(y);
        if (live.Get(QCP_nOBJECTTYPE) != QCGRAPH)
            live.SetData(x, QCP_faXDATA);
        if (OneIn(3)) {
            const unsigned axes[] = {1, 2, 2};
            QCvset(live.Handle, QCP_naAXISSUBSETS, axes, 3);
        }
        if (OneIn(3))
            AddMovables();
        // None of these is in the list of settings, so the host does not turn them on again during
        // the game.
        live.Set({{QCP_nALLOWCUSTOMIZE, 0}, {QCP_nALLOWEXPORT, 0}, {QCP_nALLOWMAXIMIZE, 0}});
        if (OneIn(6))
            ShowElsewhere();
        // Assigned last, so that nothing acts while the chart is still being set up.
        live.OnNotify = [this](int) {
            // At most two answers run inside the action of a step. Up to that depth about one
            // notification in twelve is answered.
            if (depth > 1 || !OneIn(12))
                return;
            ++depth;
            Story << " (";
            Act();
            Story << " )";
            --depth;
        };
    }

    ~Game()
    {
        live.OnNotify = nullptr;
        // DestroyWindow sends messages to ViewProcedure, which must not paint the chart any more.
        painted = nullptr;
        if (view)
            DestroyWindow(view);
    }
    // The callback of live holds this, and painted may point here, so a copy would lead both
    // astray.
    Game(const Game &) = delete;
    Game &operator=(const Game &) = delete;

    // What happens in a step does not depend on those before it.
    void Step(int number)
    {
        // Step 7 of game 3 starts from 3007, whichever steps were played before. Step numbers
        // below 1000 keep the games apart.
        dice.seed(unsigned(seed) * 1000 + unsigned(number));
        Story << "\n ";
        Act();
    }

    // What follows the mouse goes with it. Settings come into effect with any painting.
    std::string FindFault()
    {
        live.OnNotify = nullptr;
        live.Send(WM_MOUSELEAVE);
        // One pixel is enough to cause a painting, which brings the settings into effect. The rest
        // of the window is not invalidated here, so a part that was wrongly left unpainted still
        // shows up in the comparison.
        const RECT somewhere = {30, 30, 31, 31};
        InvalidateRect(Shown(), &somewhere, false);
        const RgbImage seen = ReadWindow(Shown());
        InvalidateRect(Shown(), nullptr, false);
        if (ReadWindow(Shown()).Pixels != seen.Pixels)
            return "a complete painting differs";
        if (live.Get(QCP_nOBJECTTYPE) == QCSGRAPH3D) // is simpler while it moves
            return "";
        // The picture may have been built during scrolling or after it, so one match out of two is
        // enough.
        for (const int scrolling : {1, 0}) { // while the user scrolls, point labels look as they did
            live.Chart().RepaintGuard = scrolling;
            QCresetimage(live.Handle, 0, 0);
            live.Chart().RepaintGuard = 0;
            InvalidateRect(Shown(), nullptr, false);
            if (ReadWindow(Shown()).Pixels == seen.Pixels)
                return "";
        }
        return "a new picture differs";
    }

    std::ostringstream Story;

private:
    const int seed;
    std::mt19937 dice;
    HostChart<RBaseEnt> live;
    HWND view = 0; // of the host, in the place of the chart's own window
    int depth = 0;
    // ViewProcedure is a plain callback and finds its game here, so one game at a time may have a
    // view.
    static inline const Game *painted = nullptr;

    int Below(int count) { return int(dice() % unsigned(count)); }
    bool OneIn(int count) { return Below(count) == 0; }
    template <typename List> auto Pick(const List &list)
    {
        return std::data(list)[Below(int(std::size(list)))];
    }
    // The template cannot deduce a type from a list in braces, so those come here.
    int Pick(std::initializer_list<int> list) { return list.begin()[Below(int(list.size()))]; }

    HWND Shown() const { return view ? view : live.Handle; }

    // A window that paints the chart like hosts do who have drawings of their own.
    void ShowElsewhere()
    {
        const WNDCLASSA viewer = {0, ViewProcedure, "Viewer"};
        RegisterClassA(&viewer);
        // Set before the window exists, as messages arrive while it is created.
        painted = this;
        view = CreateWindowExA(0, "Viewer", "", WS_POPUP | WS_VISIBLE, 0, 0, 300 + Below(200), 300, 0, 0);
        ShowWindow(live.Handle, SW_HIDE);
        live.Set({{QCP_nALTTARGETWINDOW, view}});
    }
    static LRESULT ViewProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        const int chart = painted ? painted->live.Handle : 0;
        if (message == WM_SIZE) {
            RECT client = {};
            GetClientRect(window, &client);
            // The hidden window of the chart follows the size of the view, so that the picture
            // fits it.
            MoveWindow(chart, 0, 0, client.right, client.bottom, false);
        } else if (message == RepaintRequest) {
            InvalidateRect(window, reinterpret_cast<const RECT *>(lParam), false);
        } else if (message == WM_PAINT && chart) {
            const HMETAFILE picture = QCgetmeta(chart);
            const HDC dc = GetDC(window);
            RECT client = {};
            GetClientRect(window, &client);
            // From back to front: white, bitmaps and gradients, the chart itself, and the cursor
            // on top of it.
            DeviceContext::Find(dc)->FillRect(client, Brush::Solid(0xFFFFFF));
            QCbitmapandgradients(chart, dc, dc, &client);
            PlayMetaFile(dc, picture);
            QCdrawcursor(chart, dc, int(CursorDraw::Paint));
            ReleaseDC(window, dc);
        }
        return DefWindowProcA(window, message, wParam, lParam);
    }

    // A table and the text of a pointer
    void AddMovables()
    {
        live.Set({{QCP_nSHOWTABLES, 1},
                  {QCP_nTABLESHOW, 1},
                  {QCP_nTABLEROWS, 2},
                  {QCP_nTABLECOLUMNS, 2},
                  {QCP_nTABLELOCATION, 16},
                  {QCP_nTABLELEFT, 80},
                  {QCP_nTABLETOP, 60},
                  {QCP_nTABLEDRAGGABLE, 1}});
        QCvset(live.Handle, QCP_szaTABLECELLTEXTS, "A table\tto be\tmoved\tabout", 4);
        live.AddPointer(8, 30, "There");
    }

    void Act()
    {
        // A sixth of the actions paint, a third are the host's and half are the user's. Changes
        // can thus stay pending until a later action meets them.
        switch (Below(6)) {
        case 0:
            Story << " paint";
            UpdateWindow(Shown());
            break;
        case 1:
        case 2:
            ActAsHost();
            break;
        default:
            ActAsUser();
        }
    }
    void Rebuild()
    {
        // live is a HostChart, without the reset that LiveChart adds to Set, hence the next call.
        live.Set({});
        QCresetimage(live.Handle, 0, 0);
        InvalidateRect(Shown(), nullptr, false);
    }
    void ActAsHost()
    {
        for (int i = 1 + Below(4); i > 0; --i) {
            const unsigned property = Pick(settings);
            const int value = Below(Pick({2, 4, 8, 30}));
            Story << " set " << property << '=' << value;
            QCnset(live.Handle, property, value);
        }
        // For 4 and 5 nothing follows, and the settings wait for a later painting.
        switch (Below(6)) {
        case 0:
            Story << " reinitialize";
            QCreinitialize(live.Handle);
            break;
        case 1:
            Story << " rebuild";
            Rebuild();
            break;
        case 2: {
            const int width = 200 + Below(400), height = 150 + Below(300);
            Story << " size " << width << 'x' << height;
            MoveWindow(Shown(), 0, 0, width, height, true);
            break;
        }
        case 3: {
            Story << " append";
            // One value for each subset there is now, as the settings may have changed their
            // number.
            const std::vector<float> values(size_t(live.Get(QCP_nSUBSETS)), float(Below(90)));
            QCvset(live.Handle, QCP_faAPPENDYDATA, values.data(), 1);
            if (live.Get(QCP_nOBJECTTYPE) != QCGRAPH) // which shows them at once
                Rebuild();
            break;
        }
        }
    }

    void Send(UINT message, WPARAM wParam = 0, LPARAM lParam = 0)
    {
        // Written before the message goes out, so what happens inside it follows in brackets.
        // Without std::dec the numbers after it would be hexadecimal, too.
        Story << " send " << std::hex << message << '/' << wParam << '/' << lParam << std::dec;
        SendMessageA(live.Handle, message, wParam, lParam);
    }
    LPARAM SomePlace()
    {
        RECT client = {};
        GetClientRect(Shown(), &client);
        return LPARAM(Below(client.right + 1) | Below(client.bottom + 1) << 16);
    }
    void ActAsUser()
    {
        constexpr int scrollCodes[] = {SB_LINEUP,     SB_LINEDOWN, SB_PAGEUP, SB_PAGEDOWN, SB_THUMBPOSITION,
                                       SB_THUMBTRACK, SB_TOP,      SB_BOTTOM, SB_ENDSCROLL};
        constexpr int keys[] = {VK_PRIOR, VK_NEXT,  VK_HOME, VK_END, VK_UP, VK_DOWN,
                                VK_LEFT,  VK_RIGHT, 'Z',     'S',    'T'};
        // Press, move and release are separate actions here, so a drag can last for several steps
        // and meet whatever the host does.
        switch (Below(11)) {
        case 0: {
            const UINT bar = OneIn(2) ? WM_VSCROLL : WM_HSCROLL;
            const int code = Pick(scrollCodes), thumb = Below(OneIn(2) ? 20 : 30001);
            Send(bar, WPARAM(code | thumb << 16));
            if (code == SB_THUMBTRACK) // until it is released, bar and chart may differ
                Send(bar, WPARAM(SB_THUMBPOSITION | thumb << 16));
            return;
        }
        case 1:
            return Send(WM_KEYDOWN, WPARAM(Pick(keys)));
        case 2:
            return Send(WM_MOUSEWHEEL, OneIn(2) ? TurnAway : TurnTowards);
        case 3:
            return Send(WM_COMMAND, WPARAM(OneIn(2) ? int(UndoZoomCommand)
                                                    : firstCommand + Below(lastCommand - firstCommand + 1)));
        case 4:
            return Send(OneIn(2) ? WM_SETFOCUS : WM_KILLFOCUS);
        case 5:
            return Send(OneIn(3) ? WM_CAPTURECHANGED : WM_LBUTTONUP, 0, SomePlace());
        case 6:
        case 7:
            return Send(WM_LBUTTONDOWN, WPARAM(MK_LBUTTON | (OneIn(2) ? MK_SHIFT : 0)), SomePlace());
        default:
            return Send(WM_MOUSEMOVE, 0, SomePlace());
        }
    }
};

// The fault that is left after some steps of a game.
std::string Play(int seed, const std::vector<int> &steps, std::string *story = nullptr)
{
    Game game(seed);
    for (const int step : steps)
        game.Step(step);
    const std::string fault = game.FindFault();
    if (story)
        *story = game.Story.str();
    return fault;
}

// Leaves out the steps that a fault does not need.
std::string DescribeFault(int seed, std::vector<int> steps)
{
    // Goes from the last step to the first, as leaving one out then does not move those still to
    // be tried. Any fault counts, even another than the first one.
    for (size_t i = steps.size(); i-- > 0;) {
        std::vector<int> fewer = steps;
        fewer.erase(fewer.begin() + long(i));
        if (!Play(seed, fewer).empty())
            steps.swap(fewer);
    }
    std::string story;
    // The text is joined after Play has returned, so story is filled by then.
    return Play(seed, steps, &story) + " after" + story;
}

} // namespace

TEST(RandomGestures, LeaveThePictureAsItIs)
{
    const int first = Setting("STRESS_SEED", 1), rounds = Setting("STRESS_ROUNDS", 100);
    // With STRESS_SEED at 7 and STRESS_ROUNDS at 1, game 7 is played alone.
    for (int seed = first; seed < first + rounds; ++seed) {
        std::vector<int> steps(40);
        std::iota(steps.begin(), steps.end(), 0);
        if (!Play(seed, steps).empty())
            ADD_FAILURE() << "seed " << seed << ": " << DescribeFault(seed, steps);
    }
}
