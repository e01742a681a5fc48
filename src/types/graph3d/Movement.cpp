/*
 * Keeps the window's timers, scroll bars and image in step with the view. RotationAnimating says
 * whether the timer that turns the box runs, InteractiveScrolling whether the user is moving it.
 * Steps of the timer, and the end of the user's movement, go through ShowNewView, which builds the
 * image before it repaints the window.
 */
#include "types/graph3d/Movement.h"

#include "chart/ChartCall.h"
#include "chart/interact/Repaint.h"
#include "types/graph3d/SGraph3D.h"

#include <iterator>

namespace {

enum Timer { RotationTimer = 1, DetailTimer = 101 };

void RepaintAll(const SGraph3D &chart)
{
    RepaintArea(chart, {0, 0, chart.LogicalExtent.Width, chart.LogicalExtent.Height});
}

} // namespace

void FollowViewSettings(SGraph3D &chart)
{
    if (!chart.HasWindow())
        return;
    // The wish is compared with the state, so repeated calls neither start a running timer again
    // nor stop one twice.
    if (chart.RotationAnimation && !chart.RotationAnimating) {
        SetTimer(chart.Handle(), RotationTimer, chart.AnimationInterval);
        chart.RotationAnimating = 1;
    } else if (!chart.RotationAnimation && chart.RotationAnimating) {
        KillTimer(chart.Handle(), RotationTimer);
        chart.RotationAnimating = 0;
        RepaintAll(chart);
    }
    if (chart.VerticalScrollBar3D)
        SetScrollPos(chart.Handle(), SB_VERT, chart.ViewingHeight);
    if (chart.HorizontalScrollBar3D) {
        SetScrollPos(chart.Handle(), SB_HORZ, chart.RotationAngle);
        SetScrollPos(chart.AlternateTargetWindow, SB_HORZ, chart.RotationAngle);
    }
}

void ShowNewView(SGraph3D &chart)
{
    ChartCall call(chart);
    chart.ResetImage(ImageAction::LegendAndData, {});
    if (call.Alive())
        RepaintAll(chart);
}

void BeginMovement(SGraph3D &chart)
{
    constexpr int rest = 2000; // milliseconds
    chart.ChangedByUser = 1;
    chart.InteractiveScrolling = 1;
    // Setting a timer that already runs starts its time anew, so EndMovement comes two seconds
    // after the last step, not the first.
    SetTimer(chart.Handle(), DetailTimer, rest);
}

void EndMovement(SGraph3D &chart)
{
    KillTimer(chart.Handle(), DetailTimer);
    if (!chart.InteractiveScrolling)
        return;
    chart.InteractiveScrolling = 0;
    ShowNewView(chart);
}

void AnswerTimer(SGraph3D &chart, int timer)
{
    if (timer == DetailTimer) {
        EndMovement(chart);
    } else if (timer == RotationTimer && !chart.BuildInProgress) { // a host may wait inside a build
        TurnOneStep(chart);
        ShowNewView(chart);
    }
}

void TurnOneStep(SGraph3D &chart)
{
    constexpr int steps[] = {15, 10, 5, 2, 1, -1, -2, -5, -10, -15}, usual = 2, fullTurn = 360;
    const int increment = chart.RotationIncrement;
    const bool isStep = increment >= 0 && increment < int(std::size(steps));
    // The added full turn keeps steps backwards from going below 0: 5 - 15 + 360 gives 350, and
    // 355 + 15 + 360 gives 10.
    chart.RotationAngle =
        (chart.RotationAngle % fullTurn + steps[isStep ? increment : usual] + fullTurn) % fullTurn;
}
