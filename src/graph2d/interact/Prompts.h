// The values under the mouse or at the data cursor, as the axes count them.
#pragma once

#include "graph2d/core/ValueScales.h"

// The X value, the Y value or both of a data point, as the host wants them; empty when he wants none.
std::string PointText(const BaseGrph &chart, int subset, int point, PowerOfTen power);

enum class WindowCorner { TopLeft, TopRight };

// Polar charts have one corner for all prompts.
inline WindowCorner CornerOfMousePrompt(const BaseGrph &chart)
{
    return chart.ObjectType != QCPGRAPH && chart.MousePromptPlace == 1 ? WindowCorner::TopRight
                                                                       : WindowCorner::TopLeft;
}

// Writes a prompt into a corner of the window, in the place of the one before; without a text that one goes.
void ShowPrompt(BaseGrph &chart, DeviceContext &dc, const std::string &text, WindowCorner corner);

// Does so with the values under the mouse, while the host wants them; no place: the mouse has left.
void ShowMousePrompt(BaseGrph &chart, std::optional<POINT> client, WindowCorner corner);
