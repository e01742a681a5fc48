// What the data points of 2-D and 3-D charts have in common: the sizes of their symbols and marks, their hot
// spots and the texts beside them. Sizes are logical units from the middle to the side.
#pragma once

#include "chart/RBaseEnt.h"
#include "platform/kernel/Characters.h"

#include <optional>

// By the setting of hosts: 0 small, 1 medium, 2 large, 3 tiny. `tiny` is a fraction of the image width.
int DataSymbolSize(const RBaseEnt &chart, int setting, float tiny = 0.001f);

// Of a hot spot or a small mark. `larger` is a setting of hosts, 0 to 2: each step is an eighth.
int DataMarkSize(const RBaseEnt &chart, float shareOfWidth, int larger);

inline RECT Around(POINT center, Extent half)
{
    return {center.x - half.Width, center.y - half.Height, center.x + half.Width, center.y + half.Height};
}

// The part of a mark inside an area; nothing when the mark meets the one before, which it then replaces.
std::optional<RECT> NextMark(const RECT &mark, const RECT &area, RECT &last);

// Adds the hot spot of a point by that rule.
void AddDataHotSpot(RBaseEnt &chart, const RECT &mark, const RECT &area, RECT &last, int subset, int point);

// Selects font and colours of the texts beside points. Returns the size of the font.
CharSize SelectDataLabelFont(RBaseEnt &chart, DeviceContext &dc);

// Such a text is made of values or comes from the host.
enum class DataLabel { None = 0, Values = 1, PointLabel = 2, OwnText = 3 };

template <typename ValueTexts>
std::string DataLabelText(const RBaseEnt &chart, DataLabel kind, const NCLabelArray &ownTexts, int point,
                          int cell, ValueTexts values)
{
    constexpr size_t longest = 63; // more would cover the points around it
    switch (kind) {
    case DataLabel::Values:
        return values();
    case DataLabel::PointLabel:
        return std::string(CutText(Readable(chart, chart.PointLabels.GetLabel(point)), longest));
    case DataLabel::OwnText:
        return std::string(CutText(Readable(chart, ownTexts.GetAt(cell)), longest));
    default:
        return {};
    }
}

// Writes one at a corner of its point, a free one if there is any.
void DrawDataLabel(RBaseEnt &chart, DeviceContext &dc, CharSize size, POINT point, Extent gap, DataLabel kind,
                   const std::string &text);

// The same where its place has been found. Values that would lie on other such texts are left out; what the
// host has written stays.
void DrawDataLabelAt(RBaseEnt &chart, DeviceContext &dc, const RECT &place, DataLabel kind,
                     const std::string &text);
