// What the user does to the view of the box: scroll bars, keys, wheel and mouse, the timer that turns it, and
// its menu.
#include "qccodes.h"
#include "support/HostChart.h"
#include "support/UserMenu.h"
#include "types/graph3d/BoxRanges.h"
#include "types/graph3d/SGraph3D.h"

#include <gtest/gtest.h>

namespace {

// The tests post these as the WPARAM of WM_TIMER instead of waiting, so both must equal the ids
// under which the chart knows its timers.
constexpr int RotationTimer = 1, DetailTimer = 101;

// Packs a scroll message as Windows does: code in the low word, position in the high word.
// Thumb(90) gives 0x5A0004. A negative position stays as 16 bits in two's complement, so -7
// travels as 0xFFF9 and has to be read back as a signed number.
constexpr WPARAM Thumb(int position, int code = SB_THUMBPOSITION)
{
    return WPARAM(code | uint16_t(position) << 16);
}

// A box in a window of 400 by 300 that is already built when the constructor returns, so a test
// can send messages at once.
struct LiveBox : HostChart<SGraph3D> {
    explicit LiveBox(const Settings &settings = {}) : HostChart(QCSGRAPH3D, {400, 300}, true)
    {
        Show(settings);
    }
    // Settings that are not named keep their values from earlier calls, so a test that reuses a
    // box has to undo what it no longer wants. The build at the end makes the new values count
    // before the next message.
    void Show(const Settings &settings)
    {
        Set(settings);
        QCresetimage(Handle, 0, 0);
    }
};

} // namespace

// Rotation runs from 0 to 359 and height from -50 to 50. Scroll bar steps stop at these ends: a
// page is 15, so 350 leads to 359 and not to 5. The wheel turns by 30 and wraps round: 10 leads to
// 340.
TEST(BoxScrolling, LeadsToAnglesAndHeights)
{
    const struct {
        UINT Message;
        WPARAM Code;
        int From, To;
    } steps[] = {
        {WM_HSCROLL, SB_LINEUP, 0, 0},
        {WM_HSCROLL, SB_LINEDOWN, 359, 359},
        {WM_HSCROLL, SB_LINEDOWN, 30, 31},
        {WM_HSCROLL, SB_PAGEUP, 10, 0},
        {WM_HSCROLL, SB_PAGEDOWN, 350, 359},
        {WM_HSCROLL, SB_TOP, 20, 0},
        {WM_HSCROLL, SB_BOTTOM, 20, 359},
        {WM_HSCROLL, Thumb(90), 20, 90},
        {WM_HSCROLL, Thumb(91, SB_THUMBTRACK), 20, 91},
        {WM_VSCROLL, SB_LINEUP, -50, -50},
        {WM_VSCROLL, SB_PAGEUP, 0, -15},
        {WM_VSCROLL, SB_PAGEUP, -40, -50},
        {WM_VSCROLL, SB_PAGEDOWN, 40, 50},
        {WM_VSCROLL, SB_TOP, 0, 50},
        {WM_VSCROLL, SB_BOTTOM, 0, -50},
        {WM_VSCROLL, Thumb(-7), 0, -7},
        {WM_MOUSEWHEEL, TurnAway, 10, 340},
        {WM_MOUSEWHEEL, TurnTowards, 340, 10},
    };
    // Both rounds expect the same angles and heights, since hiding the bars must not disable the
    // messages. What differs is the bar's own position, which stays 0 without a bar.
    for (const int hasBars : {1, 0}) {
        LiveBox live({{QCP_nROTATIONSCROLLBAR, hasBars}, {QCP_nHEIGHTSCROLLBAR, hasBars}});
        for (const auto &s : steps) {
            SCOPED_TRACE(testing::Message() << std::hex << s.Message << ' ' << s.Code << " bars " << hasBars);
            const bool raises = s.Message == WM_VSCROLL;
            const int property = raises ? QCP_nVIEWINGHEIGHT : QCP_nROTATION;
            // Each row starts from its own value, and the build hands that value to the scroll bar
            // too, so the order of the rows does not matter.
            QCnset(live.Handle, property, s.From);
            QCresetimage(live.Handle, 0, 0);
            // Send answers with the codes of the notifications as hexadecimal words parted by
            // spaces. Here the first one counts: F8E for height, F8D for rotation, even when the
            // value was at its end and could not move.
            EXPECT_EQ(live.Send(s.Message, s.Code).substr(0, 3), raises ? "F8E" : "F8D");
            EXPECT_EQ(live.Get(property), s.To);
            EXPECT_EQ(GetScrollPos(live.Handle, raises ? SB_VERT : SB_HORZ), hasBars ? s.To : 0);
        }
        // With 0 the wheel moves the height, a page of 15 for one notch, and with 2 it does
        // nothing and the host hears nothing. The table above ran with the default, which rotates.
        live.Show({{QCP_nWHEELZOOM, 0}, {QCP_nVIEWINGHEIGHT, 0}});
        live.Send(WM_MOUSEWHEEL, TurnAway);
        EXPECT_EQ(live.Get(QCP_nVIEWINGHEIGHT), -15);
        live.Show({{QCP_nWHEELZOOM, 2}});
        EXPECT_EQ(live.Send(WM_MOUSEWHEEL, TurnAway), "");
    }
}

// While the user turns the box it is drawn as wires; every way that ends brings the whole image back.
TEST(BoxScrolling, EndsWithFullDetail)
{
    // A scroll bar reports its end and a key its release, but a wheel has no such message. Its end
    // is the detail timer, which the test fires by hand.
    const struct {
        UINT Message;
        WPARAM Value;
        UINT End;
        WPARAM EndValue;
    } cases[] = {
        {WM_HSCROLL, SB_LINEDOWN, WM_HSCROLL, SB_ENDSCROLL},
        {WM_VSCROLL, SB_PAGEUP, WM_VSCROLL, SB_ENDSCROLL},
        {WM_KEYDOWN, VK_RIGHT, WM_KEYUP, VK_RIGHT},
        {WM_KEYDOWN, VK_NEXT, WM_KEYUP, VK_NEXT},
        {WM_MOUSEWHEEL, TurnAway, WM_TIMER, DetailTimer},
    };
    // Method 2 is the shaded surface, which cannot be mistaken for wires. With a wire frame at
    // rest, the moving and the resting picture could be equal and the test would prove nothing.
    LiveBox live({{QCP_nAXISMETHOD, 2}, {QCP_nSHOWANGLE, 0}});
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << std::hex << c.Message);
        live.Send(c.Message, c.Value);
        const RgbImage moving = live.Shown();
        live.Send(c.End, c.EndValue);
        const RgbImage resting = live.Shown();
        EXPECT_FALSE(moving.Pixels == resting.Pixels);
        // The resting picture was taken before this build, so equality shows that the end message
        // itself had restored everything.
        QCresetimage(live.Handle, 0, 0);
        InvalidateRect(live.Handle, nullptr, false);
        EXPECT_TRUE(live.Shown().Pixels == resting.Pixels) << "not the whole image";
    }
}

// Numbers and grid wait until the box rests. Apart from them, data and lines look as in a resting one.
TEST(BoxScrolling, LinesTurnWithTheBox)
{
    // These numbers go straight into the properties, so the order and the gaps matter: Bars is 2,
    // and 3 is left out because Scatter is 4.
    enum { Surface = 1, Bars, Scatter = 4 };
    enum { Wires, Plain, Shaded };
    enum { Points, Lines, Both, Curtains };
    enum { Hidden = 5, Never = 2 };
    // The value none never reaches the chart as a line type: show turns it into an array of length
    // zero.
    constexpr int asSet = 1, plainLine = 0, gridLine = 8, none = -1;
    const struct {
        int Kind, Method, Detail, LineType; // while it turns
        // A row reads: turning with the first settings looks like resting with the last ones. A
        // shaded surface with detail 0 turns as wires, while detail 1 keeps the plain one plain.
        // The last row expects a line of the grid type to vanish while turning.
        int RestingMethod, RestingLineType; // what looks the same
    } cases[] = {
        {Scatter, Points, asSet, none, Points, none},
        {Scatter, Lines, asSet, none, Lines, none},
        {Scatter, Both, 0, none, Both, none},
        {Scatter, Curtains, asSet, none, Curtains, none},
        {Surface, Shaded, 0, none, Wires, none},
        {Surface, Plain, asSet, none, Plain, none},
        {Bars, Shaded, 0, none, Wires, none},
        {Scatter, Lines, asSet, plainLine, Lines, plainLine},
        {Surface, Plain, 0, plainLine, Wires, plainLine},
        {Scatter, Lines, asSet, gridLine, Lines, none},
    };
    // Hides what would differ between turning and resting anyway, so whole pictures can be
    // compared. It runs twice per row, and in the last row the second call has to clear the line
    // that the first one set, hence the length of zero.
    const auto show = [](LiveBox &live, int lineType) {
        const double value = 100;
        const unsigned type = unsigned(lineType);
        QCvset(live.Handle, QCP_daHORZLINEANNOTVALUE, &value, lineType != none);
        QCvset(live.Handle, QCP_naHORZLINEANNOTTYPE, &type, lineType != none);
        live.Show({{QCP_nSHOWHORZLINEANNOTATIONS, 1},
                   {QCP_nSHOWLEGEND, 0},
                   {QCP_nSHOWANGLE, 0},
                   {QCP_nBOUNDINGBOX, Never},
                   {QCP_nXAXISFORM, Hidden},
                   {QCP_nYAXISFORM, Hidden},
                   {QCP_nZAXISSTYLE, Hidden},
                   {QCP_nVIEWINGHEIGHT, 20}});
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Kind << ' ' << c.Method << ' ' << c.Detail << ' ' << c.LineType);
        LiveBox live({{QCP_nPOLYMODE, c.Kind}, {QCP_nAXISMETHOD, c.Method}, {QCP_nROTATIONDETAIL, c.Detail}});
        show(live, c.LineType);
        const RgbImage before = live.Shown();
        live.Send(WM_HSCROLL, Thumb(40));
        const RgbImage moving = live.Shown();
        // Guards the comparison below: if the message had changed nothing, equal pictures would
        // say little.
        EXPECT_FALSE(moving.Pixels == before.Pixels);
        live.Send(WM_HSCROLL, SB_ENDSCROLL);
        live.Set({{QCP_nAXISMETHOD, c.RestingMethod}});
        show(live, c.RestingLineType);
        // The angle has to survive the end of scrolling and the new build, or the last comparison
        // would be between two different views.
        EXPECT_EQ(live.Get(QCP_nROTATION), 40);
        EXPECT_TRUE(live.Shown().Pixels == moving.Pixels);
    }
}

TEST(BoxScrolling, TheHostHasTheLastWord)
{
    LiveBox live;
    int code = 0, position = 90;
    // The handler reads both variables by reference, so the test steers it by assigning to them.
    // What it writes replaces the message's own code and position before the chart acts: 20 was
    // sent, 90 is reached. A code of -1 cancels the step.
    live.OnNotify = [&](int) {
        QCnset(live.Handle, QCP_nSCROLLCODE, code);
        QCnset(live.Handle, QCP_nSCROLLPOS, position);
    };
    code = SB_THUMBPOSITION;
    live.Send(WM_HSCROLL, Thumb(20));
    EXPECT_EQ(live.Get(QCP_nROTATION), 90);
    code = -1;
    live.Send(WM_HSCROLL, Thumb(20));
    EXPECT_EQ(live.Get(QCP_nROTATION), 90);
}

TEST(BoxAnimation, TurnsUntilItIsStopped)
{
    // The step is a choice from a list and not a number of degrees: 9 takes the box back by 15,
    // from 5 past zero to 350.
    LiveBox live({{QCP_nROTATION, 5}, {QCP_nROTATIONSTEP, 9}});
    EXPECT_EQ(live.Send(WM_LBUTTONDBLCLK), "F73");
    EXPECT_EQ(live.Get(QCP_nANIMATE), 1);
    live.Send(WM_TIMER, RotationTimer);
    EXPECT_EQ(live.Get(QCP_nROTATION), 350);
    // A turning box ignores the wheel, and the host is not told of it.
    EXPECT_EQ(live.Send(WM_MOUSEWHEEL, TurnAway), "");
    live.Send(WM_LBUTTONDBLCLK);
    EXPECT_EQ(live.Get(QCP_nANIMATE), 0);
    EXPECT_EQ(live.Chart().RotationAnimating, 0);

    // The box is reused, so these settings pile up. The third refusal sets the interaction back to
    // 1, or the 3 before it would still be what refuses. The host hears of the double click in all
    // three cases.
    const LiveBox::Settings refusals[] = {
        {{QCP_nINTERACTION, 0}}, {{QCP_nINTERACTION, 3}}, {{QCP_nINTERACTION, 1}, {QCP_nALLOWANIMATION, 0}}};
    for (const LiveBox::Settings &refusal : refusals) {
        live.Show(refusal);
        EXPECT_EQ(live.Send(WM_LBUTTONDBLCLK), "F73");
        EXPECT_EQ(live.Get(QCP_nANIMATE), 0);
    }

    // Nobody sees a chart without a window turn: its pictures are whole.
    HostChart<SGraph3D> windowless(QCSGRAPH3D, {400, 300}, false);
    windowless.Set({{QCP_nANIMATE, 1}});
    QCresetimage(windowless.Handle, 400, 300);
    EXPECT_EQ(windowless.Chart().RotationAnimating, 0);
}

// Whatever the host does while it hears of a step, the chart goes on or is gone.
TEST(BoxAnimation, OutlivesItsHost)
{
    const std::pair<UINT, WPARAM> events[] = {{WM_HSCROLL, SB_LINEDOWN}, {WM_VSCROLL, SB_ENDSCROLL},
                                              {WM_MOUSEWHEEL, TurnAway}, {WM_LBUTTONDBLCLK, 0},
                                              {WM_KEYUP, VK_UP},         {WM_COMMAND, 53081}};
    for (const auto &[message, value] : events) {
        SCOPED_TRACE(testing::Message() << std::hex << message);
        LiveBox live;
        live.OnNotify = [&](int) {
            // Taken away first, so that the scroll message sent below does not come back into this
            // handler.
            live.OnNotify = nullptr;
            live.Show({{QCP_nPOLYMODE, 2}, {QCP_nROTATION, 77}});
            live.Send(WM_HSCROLL, SB_LINEDOWN);
            // The next notification destroys the chart while the chart is still handling the
            // message that caused it.
            live.OnNotify = [&](int) { QCdestroy(live.Handle); };
        };
        // Three messages are enough for both handlers. A menu command can notify twice, so the
        // chart may be gone after the first one, and the others then go to a handle without a
        // chart.
        live.Send(message, value);
        live.Send(message, value);
        live.Send(message, value);
        EXPECT_FALSE(FindChart(live.Handle));
    }
}

TEST(BoxMenu, FollowsTheKindOfData)
{
    // Entries are compared as text, marks included: a star stands before a chosen entry, brackets
    // surround a greyed one, and two spaces lead an entry of a submenu. So "Rotation Animation"
    // does not match its greyed form.
    const struct {
        const char *Name;
        HostChart<SGraph3D>::Settings Settings;
        std::vector<const char *> Present, Absent;
    } cases[] = {
        {"surface",
         {},
         {"  * Wire Frame", "  Surface with Contouring", "  Pixels", "  * Color", "2D Contour",
          "  * 5 degree", "Rotation Animation", "  * While Rotating"},
         {"  Point", "  Monochrome with Symbols", "Include Data Labels"}},
        {"bars",
         {{QCP_nPOLYMODE, 2}, {QCP_nAXISMETHOD, 2}, {QCP_nDATALABELSALLOWED, 1}},
         {"  * Surface with Shading", "Shading Style"},
         {"  Surface with Contouring", "  Pixels", "2D Contour", "Include Data Labels"}},
        {"polygons", {{QCP_nPOLYMODE, 3}}, {"  Pixels"}, {"  Surface with Contouring", "2D Contour"}},
        {"scattered points",
         {{QCP_nPOLYMODE, 4}, {QCP_nDATALABELSALLOWED, 1}},
         {"  * Point", "  Points + Line", "Include Data Labels", "  * Plotting Style"},
         {"  Surface", "Shading Style", "  Wire Frame"}},
        {"no rotation", {{QCP_nALLOWANIMATION, 0}}, {}, {"Rotation Animation", "Rotation Detail"}},
        {"greyed", {{QCP_nMENUROTATION, 2}}, {"(Rotation Animation)", "(Rotation Increment)"}, {}},
        {"a modal sheet waits",
         {{QCP_nMODALDIALOGS, 1}, {QCP_nANIMATE, 1}},
         {"(Customization Dialog...)"},
         {}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        const LiveBox live(c.Settings);
        // The added line break lets the first entry match like the others. Searching for whole
        // lines keeps "  Surface" from being found in "  Surface with Contouring".
        const std::string menu = '\n' + OpenMenu(live.Handle);
        const auto has = [&](const char *entry) {
            return menu.find('\n' + std::string(entry) + '\n') != std::string::npos;
        };
        for (const char *entry : c.Present)
            EXPECT_TRUE(has(entry)) << entry << menu;
        for (const char *entry : c.Absent)
            EXPECT_FALSE(has(entry)) << entry << menu;
    }
}

TEST(BoxMenu, ChangesSettingsOnce)
{
    // The value is not always the place in the menu: entry 5 of the group at 53073 sets the step
    // to 7.
    const struct {
        int Command, Property, Value;
    } cases[] = {{53012, QCP_nAXISMETHOD, 2}, {53044, QCP_nGRIDLINES, 2},   {53073 + 5, QCP_nROTATIONSTEP, 7},
                 {53081, QCP_nANIMATE, 1},    {53083, QCP_nBOUNDINGBOX, 1}, {53087, QCP_nROTATIONDETAIL, 2},
                 {53091, QCP_n2DCONTOUR, 3},  {53093, QCP_nSHADINGSTYLE, 0}};
    LiveBox live({{QCP_nEDITDEFAULTSET, 1}});
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Command);
        EXPECT_EQ(live.Send(WM_COMMAND, WPARAM(c.Command)), "F79 F87");
        EXPECT_EQ(live.Get(c.Property), c.Value);
        // Choosing a setting that already holds changes nothing and stays silent. Animation is a
        // switch, so the second command turns it off and notifies again, which also leaves the box
        // at rest for the later rows.
        const bool switches = c.Command == 53081;
        EXPECT_EQ(live.Send(WM_COMMAND, WPARAM(c.Command)), switches ? "F79 F87" : "");
    }
}
