// The keys of the chart: which ones it takes from the dialog that it lies in, and what they do.
#include "chart/ChartCall.h"
#include "chart/menu/Commands.h"

#include <algorithm>

namespace {

bool AnswersKeys(const RBaseEnt &chart)
{
    enum { MouseAndKeys = 1, KeysOnly = 3 };
    return chart.InteractionMode == MouseAndKeys || chart.InteractionMode == KeysOnly;
}

// Expects an upper-case letter, which is also its virtual key code, so keys and characters share
// this list. C, F and U have no case in RunKeyCommand: claiming them lets the host get them
// through NotifyKeyDown. Q waits for OnKeyUp.
bool ClaimsLetter(const RBaseEnt &chart, int letter)
{
    switch (letter) {
    case 'X':
    case 'P':
    case 'D':
        return chart.AllowExport;
    case 'M':
        return chart.AllowMaximize;
    case 'U':
        return chart.ClaimUndoKey;
    case 'C':
    case 'F':
    case 'Q':
    case 'S':
    case 'T':
    case 'Z':
        return true;
    default:
        return false;
    }
}

// Answers by what the key could do at present: Home, End and the page keys stay with the dialog
// unless a bar or the data cursor can use them.
bool ClaimsKey(const RBaseEnt &chart, int key)
{
    const int cursor = chart.DataCursor.Mode;
    switch (key) {
    case VK_UP:
    case VK_DOWN:
        return true;
    case VK_HOME:
    case VK_END:
    case VK_PRIOR:
    case VK_NEXT:
        return chart.VertScrollActive || chart.HorzScrollActive || cursor;
    case VK_LEFT:
    case VK_RIGHT:
        return chart.HorzScrollActive || cursor || (chart.HorizontalBarMode && chart.VertScrollActive);
    case VK_SPACE:
        return chart.AllowCustomize;
    default:
        return ClaimsLetter(chart, key);
    }
}

int UpperCase(int character)
{
    return character >= 'a' && character <= 'z' ? character - 'a' + 'A' : character;
}

struct CursorKey {
    int Key;
    CursorAction Plain;
    CursorAction Shifted;
};
// Shift changes only Home, End and the page keys; the arrows do the same with and without it.
constexpr CursorKey cursorKeys[] = {
    {VK_HOME, CursorAction::FirstPoint, CursorAction::FirstSubset},
    {VK_END, CursorAction::LastPoint, CursorAction::LastSubset},
    {VK_RIGHT, CursorAction::NextPoint, CursorAction::NextPoint},
    {VK_LEFT, CursorAction::PreviousPoint, CursorAction::PreviousPoint},
    {VK_NEXT, CursorAction::PageForward, CursorAction::FiveSubsetsBack},
    {VK_PRIOR, CursorAction::PageBack, CursorAction::FiveSubsetsOn},
    {VK_DOWN, CursorAction::NextSubset, CursorAction::NextSubset},
    {VK_UP, CursorAction::PreviousSubset, CursorAction::PreviousSubset},
};

// Cursors 1 and 4 stay on their subset: these steps scroll instead. Over horizontal bars the steps to points
// and those to subsets change places.
bool LeavesSubset(const RBaseEnt &chart, CursorAction action)
{
    // Relies on the order of CursorAction: what stands before FirstSubset counts as a step between
    // points.
    if (chart.HorizontalBarMode)
        return action < CursorAction::FirstSubset;
    return action == CursorAction::NextSubset || action == CursorAction::PreviousSubset ||
           action == CursorAction::FiveSubsetsOn || action == CursorAction::FiveSubsetsBack;
}

// True when the key is a step of the data cursor.
bool MoveCursorByKey(RBaseEnt &chart, int key, bool shift)
{
    enum { Off = 0, AtPoint = 1, AtPointWithFreeHeight = 4 };
    const int mode = chart.DataCursor.Mode;
    if (mode <= Off || mode > AtPointWithFreeHeight)
        return false;
    const auto step = std::find_if(std::begin(cursorKeys), std::end(cursorKeys),
                                   [key](const CursorKey &entry) { return entry.Key == key; });
    if (step == std::end(cursorKeys))
        return false;
    const CursorAction action = shift ? step->Shifted : step->Plain;
    // A refusal sends the key on to ScrollByKey. In mode 1 without horizontal bars, Down becomes
    // NextSubset, is refused here and scrolls by WM_VSCROLL with SB_LINEDOWN; in mode 2 it moves
    // the cursor.
    if ((mode == AtPoint || mode == AtPointWithFreeHeight) && LeavesSubset(chart, action))
        return false;
    chart.MoveDataCursor(action);
    return true;
}

struct ScrollKey {
    int Key;
    int Message; // 0 the page message, which Shift turns
    int Code;
};
// The vertical line codes serve WM_HSCROLL too, as SB_LINELEFT and SB_LINERIGHT have the same
// values.
constexpr ScrollKey scrollKeys[] = {
    {VK_PRIOR, 0, SB_PAGEUP},         {VK_NEXT, 0, SB_PAGEDOWN},           {VK_HOME, 0, SB_TOP},
    {VK_END, 0, SB_BOTTOM},           {VK_UP, WM_VSCROLL, SB_LINEUP},      {VK_DOWN, WM_VSCROLL, SB_LINEDOWN},
    {VK_LEFT, WM_HSCROLL, SB_LINEUP}, {VK_RIGHT, WM_HSCROLL, SB_LINEDOWN},
};

// `code` takes the place of the key's own.
bool ScrollByKey(const RBaseEnt &chart, int key, bool shift, std::optional<int> code = std::nullopt)
{
    for (const ScrollKey &entry : scrollKeys) {
        if (entry.Key != key)
            continue;
        const int message = entry.Message ? entry.Message : shift ? WM_HSCROLL : WM_VSCROLL;
        // The key goes the way of a scroll bar message. The host may destroy the chart before this
        // call returns, so nothing here touches the chart afterwards.
        SendMessageA(chart.Handle(), UINT(message), WPARAM(code.value_or(entry.Code)), 0);
        return true;
    }
    return false;
}

void ToggleViewingStyle(RBaseEnt &chart)
{
    StyleSet &chosen = chart.ChosenStyleSet();
    if (chosen.ViewingStyle)
        chosen.ViewingStyle = InColor;
    else
        chosen.ViewingStyle = chart.MonochromeSymbols ? MonochromeWithSymbols : Monochrome;
    chart.RefreshAfterUserChange();
}

void ToggleStyleSet(RBaseEnt &chart)
{
    if (chart.UserChangesToDefaultSet || !chart.CustomStyleSetValid)
        return;
    chart.StyleSetSelector = !chart.StyleSetSelector;
    chart.RefreshAfterUserChange();
}

// Tests the Allow flags again, since ClaimsLetter only answers a dialog's question: a window
// outside a dialog gets its keys without being asked.
void RunKeyCommand(RBaseEnt &chart, int key)
{
    switch (key) {
    case VK_SPACE:
        if (chart.AllowCustomize)
            chart.ShowCustomizeDialog();
        break;
    case 'D':
        if (chart.AllowExport)
            chart.LaunchTextExport(std::nullopt);
        break;
    case 'M':
        if (chart.AllowMaximize)
            chart.ShowMaximized();
        break;
    case 'P':
        if (chart.AllowExport)
            chart.LaunchPrintDialog({}, true);
        break;
    case 'X':
        if (chart.AllowExport)
            chart.RunExport();
        break;
    case 'S':
        ToggleViewingStyle(chart);
        break;
    case 'T':
        ToggleStyleSet(chart);
        break;
    case 'Z':
        SendMessageA(chart.Handle(), WM_COMMAND, UndoZoomCommand, 0);
        break;
    }
}

} // namespace

// `key` is a virtual key code for WM_KEYDOWN and a character for WM_CHAR. Only the character goes
// through UpperCase: 0x70 is 'p' as a character but F1 as a key, which must not pass for P. A
// chart that does not answer keys claims them all, so that its host hears of them.
int RBaseEnt::OnGetDlgCode(int message, int key) const
{
    const int cursor = DataCursor.Mode;
    switch (message) {
    case WM_KEYDOWN:
        return !AnswersKeys(*this) || ClaimsKey(*this, key) ? DLGC_WANTMESSAGE : 0;
    case WM_CHAR:
        return !AnswersKeys(*this) || ClaimsLetter(*this, UpperCase(key)) ? DLGC_WANTCHARS : 0;
    case WM_VSCROLL:
        // Mode 1 keeps the cursor on its subset, so it gives no claim to vertical scrolling, while
        // any cursor claims the horizontal one.
        return VertScrollActive || (HorizontalBarMode && HorzScrollActive) || cursor > 1 ? DLGC_WANTMESSAGE
                                                                                         : 0;
    case WM_HSCROLL:
        return HorzScrollActive || (HorizontalBarMode && VertScrollActive) || cursor ? DLGC_WANTMESSAGE : 0;
    default:
        return 0;
    }
}

void RBaseEnt::OnKeyDown(int key, int repeatCount, int flags)
{
    // Stored before the notification, so that the host can read the key there. The steps below go
    // on with the parameter, whatever becomes of LastKey.
    LastKey = {key, repeatCount, flags};
    if (MaximizeDialogWindow && key == VK_ESCAPE) {
        DestroyWindow(MaximizeDialogWindow); // the chart may go with it
        return;
    }
    ChartCall call(*this);
    // The host hears of a key even if the chart answers none. False means that the chart is gone,
    // so this test must come before AnswersKeys reads a member.
    if (!NotifyParent(NotifyKeyDown) || !AnswersKeys(*this) || IsKeyDown(VK_CONTROL))
        return;
    const bool shift = IsKeyDown(VK_SHIFT);
    // The order decides who gets a key that both tables hold: the cursor first, then the bars.
    // RunKeyCommand sees only what neither took.
    if (!MoveCursorByKey(*this, key, shift) && !ScrollByKey(*this, key, shift))
        RunKeyCommand(*this, key);
}

void RBaseEnt::OnKeyUp(int key)
{
    ChartCall call(*this);
    // Releasing a scroll key ends its scroll, in the direction that Shift gives at that moment.
    // Keys that are not in scrollKeys send nothing.
    if (ObjectType == QCSGRAPH3D)
        ScrollByKey(*this, key, IsKeyDown(VK_SHIFT), SB_ENDSCROLL);
    if (!call.Alive())
        return;
    if (key == 'Q' && AnswersKeys(*this) && AllowPopupMenu)
        ShowPopupMenu({1, 1});
}
