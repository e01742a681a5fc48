// What the chart tells its host, and the repaint after a change. The host acts inside a notification: it may
// set properties, rebuild the chart or destroy it.
#include "chart/ChartCall.h"
#include "chart/Dialogs.h"
#include "chart/FlagScope.h"

bool RBaseEnt::NotifyParent(int code)
{
    return NotifyWindow(HasWindow() ? GetParent(Handle()) : 0, code);
}

bool RBaseEnt::NotifyWindow(HWND receiver, int code)
{
    constexpr int idMask = 0xFFFF, codeShift = 16;
    ChartCall call(*this);
    if (HasWindow() && receiver)
        SendMessageA(receiver, WM_COMMAND, WPARAM((GetDlgCtrlID(Handle()) & idMask) | code << codeShift),
                     Handle());
    return call.Alive();
}

bool RBaseEnt::TellReinitialized()
{
    if (ReinitializedIsTold)
        return true;
    const ChartCall call(*this);
    const FlagScope telling(ReinitializedIsTold);
    return AlternateTargetWindow ? NotifyWindow(AlternateTargetWindow, NotifyReinitialized)
                                 : NotifyParent(NotifyReinitialized);
}

HWND RBaseEnt::OutputWindow() const
{
    return AlternateTargetWindow ? AlternateTargetWindow : Handle();
}

void RBaseEnt::InvalidateOutput()
{
    if (const HWND window = OutputWindow())
        InvalidateRect(window, nullptr, false);
}

void RBaseEnt::RepaintOutput()
{
    InvalidateOutput();
    if (const HWND window = OutputWindow())
        UpdateWindow(window);
}

bool RBaseEnt::RequestRepaint()
{
    ChartCall call(*this);
    if (AlternateTargetWindow)
        SendMessageA(AlternateTargetWindow, RepaintRequest, 0, 0);
    return call.Alive();
}

void RBaseEnt::RefreshAfterUserChange()
{
    ChartCall call(*this);
    // What the host has set meanwhile may need new ranges.
    if (NeedsReinitialize && AutoRebuild)
        Reinitialize();
    else
        ReinitializeCustoms();
    if (call.Alive())
        ResetImage(ImageAction::Full, {});
    if (call.Alive() && RequestRepaint())
        RepaintOutput();
    RefreshSheet(*this);
}
