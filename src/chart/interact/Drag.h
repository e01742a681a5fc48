// What the user does while he holds the left mouse button: a drag begins with the press, follows the mouse
// and ends with the release. A chart has one at a time. Until it ends, mouse moves and the release go to it
// and not to the handlers of the chart.
#pragma once

#include "chart/RBaseEnt.h"

#include <span>

class Drag {
public:
    virtual ~Drag() = default;
    // Follows the mouse; window pixels. True when that was all: otherwise the chart also shows what lies
    // under the mouse, and tells the host.
    virtual bool Move(POINT client) = 0;
    // The button was released.
    virtual void Drop(int keys, POINT client) = 0;
    // The mouse was lost without a release: removes what the drag shows, and puts back what it has moved.
    virtual void Cancel() {}
    // Draws the figure that follows the mouse, in inverted pixels: doing it again removes it.
    virtual void Invert(DeviceContext &) const {}
    // The cursor while it lasts; nothing: the default one.
    virtual std::optional<int> Cursor() const { return std::nullopt; }
};

// Starts a drag, which gets the mouse. One that is still on is cancelled.
void BeginDrag(RBaseEnt &chart, std::shared_ptr<Drag> drag);
void CancelDrag(RBaseEnt &chart);

// Draws the figure of a drag on the window that shows the chart, or removes it.
void InvertInWindow(const RBaseEnt &chart, const Drag &drag);
void InvertLines(DeviceContext &dc, std::span<const POINT> corners);

// For the window's messages. True when the drag has dealt with them.
bool MoveDrag(RBaseEnt &chart, POINT client);
bool DropDrag(RBaseEnt &chart, int keys, POINT client);
