/*
 * Cuts a cell at a level by walking around its corners and interpolating linearly where an edge
 * passes through the level.
 */
#include "chart/draw/ContourCell.h"

#include <cmath>

CellPoint Crossing(const CellPoint &below, const CellPoint &above, double level)
{
    // One end is below the level and the other is not, so the divisor is never 0. Heights 2 and 6
    // with level 3 give 0.25.
    const double part = (level - below.Height) / (above.Height - below.Height);
    return {below.X + part * (above.X - below.X), below.Y + part * (above.Y - below.Y), level};
}

CellParts::CellParts(const ContourCell &cell, double level)
{
    // One NaN or infinite corner is enough to spoil the sum.
    if (!std::isfinite(cell[0].Height + cell[1].Height + cell[2].Height + cell[3].Height))
        return; // there is a hole in the data
    const auto isAbove = [&](size_t corner) { return cell[corner % 4].Height >= level; };
    size_t first = 0;
    while (first < 4 && isAbove(first))
        ++first;
    if (first == 4) {
        for (const CellPoint &corner : cell)
            parts[0].Add(corner);
        count = 1;
        return;
    }
    // Around the cell from a corner below: every rise begins a part, every fall ends it.
    for (size_t i = first; i < first + 4; ++i) {
        const CellPoint &from = cell[i % 4], &to = cell[(i + 1) % 4];
        if (!isAbove(i) && isAbove(i + 1)) {
            parts[size_t(count)].Add(Crossing(from, to, level));
            parts[size_t(count)].Add(to);
        } else if (isAbove(i) && isAbove(i + 1)) {
            parts[size_t(count)].Add(to);
        } else if (isAbove(i)) {
            // On a fall the lower corner is `to`, so the arguments change places.
            parts[size_t(count)].Add(Crossing(to, from, level));
            parts[size_t(count++)].SetLine();
        }
    }
}
