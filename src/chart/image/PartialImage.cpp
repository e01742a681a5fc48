/*
 * Draws added points straight into the kept surface, or marks the image for a rebuild when that
 * surface is not current.
 */
#include "chart/image/PartialImage.h"

#include "chart/image/KeptSurface.h"

#include <algorithm>

PointRange CutToPoints(const ChartRecord &chart, int first, int count)
{
    const int from = std::clamp(first, 0, chart.PointCount);
    // Added in 64 bits, as the sum can exceed int. With 10 points, first -2 and count 5 give 0 to
    // 3; a negative count gives an empty range.
    return {from, int(std::clamp<int64_t>(int64_t(first) + count, from, chart.PointCount))};
}

void DrawOverPicture(RBaseEnt &chart, const std::function<void(DeviceContext &dc, const RECT &client)> &draw)
{
    KeptSurface surface(chart.MemoryDC, chart.MemoryBitmap);
    const bool isShown = surface.Context() && !chart.ImageChanged;
    if (chart.HasWindow() && !isShown) {
        chart.NeedsResetImage = 1;
        return;
    }
    if (DeviceContext *dc = surface.Context()) {
        const BitmapSize size = GetBitmapSize(chart.MemoryBitmap);
        chart.MapImage(*dc, {size.Width, size.Height});
        draw(*dc, {0, 0, size.Width, size.Height});
    }
    // If ImageChanged stayed set, the next paint would render ImageMetafile over what was just
    // drawn.
    chart.ImageChanged = chart.NeedsReinitialize = chart.NeedsResetImage = 0;
}
