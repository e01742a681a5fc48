// What all scrolling has in common, by scroll bar, key or wheel: the host hears of it first and may change or
// refuse it; then bar and chart move, and the host gets the scroll message, too.
#pragma once

#include "chart/RBaseEnt.h"

#include <functional>

// Scroll codes of the wheel, beside those of the bars.
constexpr int WheelAway = 100, WheelTowards = 101; // from the user, to him
constexpr int RefusedScroll = -1;                  // a host that sets this code stops the scroll

constexpr int WheelCode(int turn)
{
    return turn < 0 ? WheelTowards : WheelAway;
}

// What a bar moves: the subsets or values of a chart, or its points.
struct ScrollRole {
    int Bar; // SB_HORZ or SB_VERT
    int Notification;
    // Where the chart stands, when it also scrolls while the bar is hidden; else the bar tells.
    int (*Position)(const RBaseEnt &chart) = nullptr;
};

// Tells the host of a scroll and gives the chart the focus. `thumb` counts for the codes that have a place.
// Returns the code and the position from which the scroll starts, or to which it leads, as the host left
// them; nothing when the host refused the scroll, destroyed the chart, or exchanged codes of the bar and the
// wheel: that scrolls nothing.
std::optional<ScrollRequest> OfferScroll(RBaseEnt &chart, const ScrollRole &role, int code, int thumb);

// Where a bar can stand, and how far each kind of step leads.
struct ScrollSteps {
    int First = 1;
    int Last = 1;
    int Line = 1;
    int Page = 1;
    int Wheel = 1;
    bool TopIsLast = false;      // SB_TOP leads to the last position
    bool FollowsThumb = false;   // the chart moves while the thumb is dragged, not only when it is released
    bool WheelGoesRound = false; // past one end to the other
    bool NearEnd = false;        // the chart stands a little before the end: a step there leads to it
};

// Carries out a scroll that the host has seen: moves the bar, has `show` bring the chart to its new position
// and passes the message on. At the end of the range nothing happens.
void Scroll(RBaseEnt &chart, const ScrollRole &role, const ScrollRequest &scroll, const ScrollSteps &steps,
            const std::function<void(int position)> &show);
