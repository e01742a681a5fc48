/*
 * Carries a scroll from its message to the bar, the chart and the host. OfferScroll puts the
 * request into the chart, where the host may change it, and returns what is left of it. Scroll
 * then turns that request into a position within ScrollSteps, sets the bar, calls `show` and
 * passes the message on. Both may run host code that destroys the chart, so they ask ChartCall
 * before they touch it again.
 */
#include "chart/interact/Scroll.h"
#include "chart/ChartCall.h"

#include <algorithm>

namespace {

HWND HostOf(const RBaseEnt &chart)
{
    return chart.AlternateTargetWindow ? chart.AlternateTargetWindow : GetParent(chart.Handle());
}

int PositionOf(const RBaseEnt &chart, const ScrollRole &role)
{
    return role.Position ? role.Position(chart) : GetScrollPos(chart.Handle(), role.Bar);
}

// A step that the range stops. Beyond the end the next one stops, too.
std::optional<int> StepFrom(int position, int step, const ScrollSteps &steps)
{
    // With Last at 10 and a page of 4, a step from 8 is cut to 10 and the next one from there
    // gives nothing. NearEnd lets that next step through once more.
    if (!steps.NearEnd && (step < 0 ? position <= steps.First : position >= steps.Last))
        return std::nullopt;
    return std::clamp(position + step, steps.First, steps.Last);
}

std::optional<int> TurnFrom(int position, int step, const ScrollSteps &steps)
{
    if (!steps.WheelGoesRound)
        return StepFrom(position, step, steps);
    const int positions = steps.Last - steps.First + 1;
    // The remainder keeps the sign of the dividend, so a step back past First needs `positions`
    // added. In a range of 1 to 10, 3 steps on from 10 give 12 % 10 = 2, thus 3; 1 step back from
    // 1 gives -1, then 9, thus 10.
    const int reached = (position - steps.First + step) % positions;
    return steps.First + (reached < 0 ? reached + positions : reached);
}

struct Outcome {
    std::optional<int> Position; // none: the scroll ends here
    bool Moves = true;           // the chart, not only its bar
};

Outcome FindPosition(const ScrollRequest &scroll, const ScrollSteps &steps)
{
    const int from = scroll.Position;
    switch (scroll.Code) {
    case SB_LINEUP:
        return {StepFrom(from, -steps.Line, steps)};
    case SB_LINEDOWN:
        return {StepFrom(from, steps.Line, steps)};
    case SB_PAGEUP:
        return {StepFrom(from, -steps.Page, steps)};
    case SB_PAGEDOWN:
        return {StepFrom(from, steps.Page, steps)};
    case WheelAway:
        return {TurnFrom(from, -steps.Wheel, steps)};
    case WheelTowards:
        return {TurnFrom(from, steps.Wheel, steps)};
    case SB_THUMBPOSITION:
        return {std::clamp(from, steps.First, steps.Last)};
    case SB_THUMBTRACK:
        return {std::clamp(from, steps.First, steps.Last), steps.FollowsThumb};
    case SB_TOP:
        return {steps.TopIsLast ? steps.Last : steps.First};
    case SB_BOTTOM:
        return {steps.TopIsLast ? steps.First : steps.Last};
    default:
        // Other codes, such as SB_ENDSCROLL, move neither bar nor chart, but Scroll still passes
        // them on.
        return {from, false};
    }
}

bool IsOfWheel(int code)
{
    return code == WheelAway || code == WheelTowards;
}

void PassOn(const RBaseEnt &chart, const ScrollRole &role, int code)
{
    constexpr int positionShift = 16;
    const int reached = PositionOf(chart, role);
    SendMessageA(HostOf(chart), role.Bar == SB_VERT ? WM_VSCROLL : WM_HSCROLL,
                 WPARAM(uint16_t(code)) | WPARAM(uint16_t(reached)) << positionShift, chart.Handle());
}

} // namespace

std::optional<ScrollRequest> OfferScroll(RBaseEnt &chart, const ScrollRole &role, int code, int thumb)
{
    ChartCall call(chart);
    const bool hasPlace = code == SB_THUMBPOSITION || code == SB_THUMBTRACK;
    chart.ScrollRequest = {code, hasPlace ? thumb : PositionOf(chart, role)};
    if (!chart.NotifyWindow(HostOf(chart), role.Notification) || chart.ScrollRequest.Code == RefusedScroll) {
        chart.WheelUsed = 1; // by the host
        return std::nullopt;
    }
    // Read back only now, since the host may have written another code or position during the
    // notification.
    const ScrollRequest scroll = chart.ScrollRequest;
    if (IsWindowVisible(chart.Handle()) && GetFocus() != chart.Handle())
        SetFocus(chart.Handle());
    // SetFocus sends messages, too, in which the chart may be destroyed.
    if (!call.Alive())
        return std::nullopt;
    if (IsOfWheel(scroll.Code) == IsOfWheel(code))
        return scroll;
    chart.WheelUsed = 1;
    PassOn(chart, role, scroll.Code);
    return std::nullopt;
}

void Scroll(RBaseEnt &chart, const ScrollRole &role, const ScrollRequest &scroll, const ScrollSteps &steps,
            const std::function<void(int position)> &show)
{
    ChartCall call(chart);
    const auto [position, moves] = FindPosition(scroll, steps);
    if (!position)
        return;
    chart.WheelUsed = 1;
    // While the thumb is dragged the bar follows it, even if the chart waits for the release.
    if (moves || scroll.Code == SB_THUMBTRACK)
        SetScrollPos(chart.Handle(), role.Bar, *position);
    if (moves)
        show(*position);
    if (call.Alive())
        PassOn(chart, role, scroll.Code);
}
