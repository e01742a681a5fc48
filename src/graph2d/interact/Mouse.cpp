// What the left button begins on a Graph or an SGraph.
#include "chart/interact/Mouse.h"
#include "graph2d/interact/ZoomBox.h"

void BaseGrph::OnLButtonDown(int keys, POINT client)
{
    if (AnswersMouse(*this) && !BeginTableDrag(client))
        BeginZoomBox(*this, keys, client);
    RBaseEnt::OnLButtonDown(keys, client);
}
