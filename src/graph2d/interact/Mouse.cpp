// What the mouse does on a Graph or an SGraph, beside what all charts have in common.
#include "chart/interact/Mouse.h"
#include "chart/ChartCall.h"
#include "graph2d/interact/DataCursor.h"
#include "graph2d/interact/Drags.h"
#include "graph2d/interact/Prompts.h"
#include "platform/user/Menu.h"

void BaseGrph::OnLButtonDown(int keys, POINT client)
{
    ChartCall call(*this);
    // The order decides who gets the click: table, annotation, data cursor, separator, and last
    // the zoom. A drag of the table skips the others but still reaches the base class.
    if (AnswersMouse(*this) && !BeginTableDrag(client)) {
        if (BeginAnnotationDrag(*this, client))
            return; // the host hears of the drop
        PlaceDataCursor(*this, client);
        // Alive is asked first, as the chart must not be touched when placing the cursor has ended
        // it.
        if (!call.Alive() || BeginSeparatorDrag(*this, client))
            return;
        BeginZoom(keys, client);
    }
    RBaseEnt::OnLButtonDown(keys, client);
}

void BaseGrph::OnLButtonDblClk(int keys, POINT client)
{
    const bool prompts =
        AnswersMouse(*this) && DoubleClickPrompt && WorkingStyle.GraphTableDisplay != TableOnly;
    const std::optional<std::string> text = prompts ? GetPointPromptText(client) : std::nullopt;
    if (!text)
        return RBaseEnt::OnLButtonDblClk(keys, client);
    constexpr int command = 30684; // nothing answers it
    RECT window = {};
    GetWindowRect(OutputWindow(), &window);
    const HMENU menu = CreatePopupMenu();
    AppendMenuTitle(menu, command, *text);
    // The menu takes screen coordinates: a window at 100, 50 and a click at 30, 20 put it at 130,
    // 70.
    TrackPopupMenu(menu, Handle(), {window.left + client.x, window.top + client.y});
    DestroyMenu(menu);
}

void BaseGrph::OnMouseMove(int keys, POINT client)
{
    ChartCall call(*this);
    LastMousePoint = client;
    // While something is dragged, the cursor does not follow.
    if (!CurrentDrag)
        FollowWithDataCursor(*this, client);
    if (call.Alive())
        ShowMousePrompt(*this, client, CornerOfMousePrompt(*this));
    if (call.Alive())
        RBaseEnt::OnMouseMove(keys, client);
}

void BaseGrph::OnMouseLeave()
{
    // Both corners are emptied, so it does not matter which one CornerOfMousePrompt chose before.
    for (WindowCorner corner : {WindowCorner::TopRight, WindowCorner::TopLeft})
        ShowMousePrompt(*this, std::nullopt, corner);
}
