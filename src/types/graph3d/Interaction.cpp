// How the user looks at the box: scroll bars, keys and the wheel turn it or raise the eye, a double click
// lets it turn by itself.
#include "chart/ChartCall.h"
#include "chart/FlagScope.h"
#include "chart/interact/Mouse.h"
#include "chart/interact/Scroll.h"
#include "types/graph3d/Movement.h"
#include "types/graph3d/SGraph3D.h"

namespace {

// Turns a member pointer into a plain function, the form in which ScrollRole takes it. The cast is
// unchecked: the chart must be an SGraph3D.
template <int Graph3DRecord::*Setting> int PositionOf(const RBaseEnt &chart)
{
    return static_cast<const SGraph3D &>(chart).*Setting;
}

struct ViewScroll {
    ScrollRole Role;
    ScrollSteps Steps;
    int SGraph3D::*Setting;
};
// A full turn has 360 positions, and 360 would be 0 again, so the last is 359.
constexpr ViewScroll angleScroll = {
    {SB_HORZ, NotifyHorzScroll, PositionOf<&SGraph3D::RotationAngle>},
    {.First = 0, .Last = 359, .Page = 15, .Wheel = 30, .FollowsThumb = true, .WheelGoesRound = true},
    &SGraph3D::RotationAngle};
// A vertical scroll bar counts downward from its top, while the eye is highest at 50; TopIsLast
// joins the two.
constexpr ViewScroll heightScroll = {
    {SB_VERT, NotifyVertScroll, PositionOf<&SGraph3D::ViewingHeight>},
    {.First = -50, .Last = 50, .Page = 15, .Wheel = 15, .TopIsLast = true, .FollowsThumb = true},
    &SGraph3D::ViewingHeight};

// The way that scroll bars and wheel share. RepaintGuard is held until the return, so a scroll
// that arrives during the handling is dropped. After OfferScroll the code of its request counts,
// not the argument; without a request nothing moves.
void ScrollView(SGraph3D &chart, const ViewScroll &view, int code, int thumb)
{
    if (chart.RepaintGuard)
        return;
    ChartCall call(chart);
    const FlagScope handling(chart.RepaintGuard);
    const std::optional<ScrollRequest> scroll = OfferScroll(chart, view.Role, code, thumb);
    if (!scroll)
        return;
    if (scroll->Code == SB_ENDSCROLL)
        EndMovement(chart);
    if (!call.Alive())
        return;
    Scroll(chart, view.Role, *scroll, view.Steps, [&](int position) {
        BeginMovement(chart);
        chart.*view.Setting = position;
        // Compares addresses, so callers must pass the constants above and not copies of them.
        if (&view == &heightScroll && chart.RotationAnimating)
            TurnOneStep(chart); // the scroll keeps its timer waiting
        ShowNewView(chart);
        // Windows sends WM_PAINT only when no other messages wait, so a dragged thumb could outrun
        // the picture; this paints at once. Handle() is asked only of a chart that is still alive.
        if (!chart.AlternateTargetWindow && call.Alive())
            UpdateWindow(chart.Handle());
    });
}

} // namespace

void SGraph3D::OnVScroll(int code, int thumb)
{
    ScrollView(*this, heightScroll, code, thumb);
}

void SGraph3D::OnHScroll(int code, int thumb)
{
    ScrollView(*this, angleScroll, code, thumb);
}

// A MouseWheelSetting other than 1 and 2 raises or lowers the eye. While the box turns by itself
// the wheel does nothing.
void SGraph3D::OnMouseWheel(int turn)
{
    enum { TurnsBox = 1, Ignored = 2 }; // MouseWheelSetting
    if (RotationAnimating || MouseWheelSetting == Ignored)
        return;
    ScrollView(*this, MouseWheelSetting == TurnsBox ? angleScroll : heightScroll, WheelCode(turn), 0);
}

// The parent hears of the double click even when the chart may not turn, but not when the chart
// has ended on the way.
void SGraph3D::OnLButtonDblClk(int keys, POINT client)
{
    ChartCall call(*this);
    FindHotSpot(client);
    if (AnswersMouse(*this) && AllowRotationAnimation) {
        RotationAnimation = !RotationAnimation;
        ShowNewView(*this);
    }
    if (!call.Alive())
        return;
    ButtonKeyFlags = keys;
    NotifyParent(NotifyDoubleClick);
}

// Timer messages end here and do not reach the base class.
LRESULT SGraph3D::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    if (message != WM_TIMER)
        return RBaseEnt::WindowProc(message, wParam, lParam);
    const ChartCall call(*this);
    AnswerTimer(*this, int(wParam));
    return 0;
}
