// A single table annotation drawn by the host: on a device context of its own, or over the picture in the
// window.
#include "chart/ChartCall.h"
#include "chart/Rounding.h"
#include "chart/image/KeptSurface.h"
#include "chart/interact/Repaint.h"
#include "chart/tables/Cells.h"
#include "chart/tables/PaintTable.h"

namespace {

// Extents and mode of a context that belongs to somebody else.
class MappingGuard {
public:
    explicit MappingGuard(DeviceContext &context)
        : dc(context), mode(dc.SetMapMode(MM_ANISOTROPIC)), window(dc.SetWindowExt(1, 1)),
          viewport(dc.SetViewportExt(1, 1))
    {
    }
    ~MappingGuard()
    {
        dc.SetMapMode(MM_ANISOTROPIC);
        dc.SetWindowExt(window.x, window.y);
        dc.SetViewportExt(viewport.x, viewport.y);
        dc.SetMapMode(mode);
    }
    MappingGuard(const MappingGuard &) = delete;
    MappingGuard &operator=(const MappingGuard &) = delete;

private:
    DeviceContext &dc;
    int mode;
    POINT window, viewport;
};

void DrawOutside(RBaseEnt &chart, DeviceContext &dc, int table)
{
    const RECT client = chart.GetChartClientRect();
    const MappingGuard guard(dc);
    chart.MapImage(dc, {client.right, client.bottom});
    PaintTable(chart, dc, table, TableContent::Everything, false);
}

// The table with its border, in window pixels.
RECT PixelsOf(const RBaseEnt &chart, const TableAnnotation &table)
{
    const RECT client = chart.GetChartClientRect();
    const int border = std::max({table.ShadowDepth.Height, table.ShadowDepth.Width, chart.TextSize.Width});
    auto across = [&](int x) { return MapExtent(x, chart.LogicalExtent.Width, client.right); };
    auto down = [&](int y) { return MapExtent(y, chart.LogicalExtent.Height, client.bottom); };
    return {across(table.Rect.left - border), down(table.Rect.top - border),
            across(table.Rect.right + border) + 1, down(table.Rect.bottom + border) + 1};
}

} // namespace

void RBaseEnt::DrawTableAnnotation(int table, HDC target)
{
    if (!HasWindow() || table < 0 || table >= int(Tables.size()))
        return;
    const TableAnnotation &annotation = Tables[size_t(table)];
    if (!TableCells(*this, annotation).IsShown() ||
        (annotation.Location == BelowGraph && !WorkingStyle.GraphTableDisplay))
        return;
    if (target) {
        if (DeviceContext *dc = DeviceContext::Find(target))
            DrawOutside(*this, *dc, table);
        return;
    }

    if (KeepMemoryDC && DoubleBuffer) {
        // The table changes on the kept picture: the next paint copies that and builds nothing.
        NeedsReinitialize = NeedsResetImage = 0;
        ChartCall call(*this);
        if (ImageChanged || !MemoryBitmap)
            RepaintOutput();
        if (!call.Alive())
            return;
        KeptSurface surface(MemoryDC, MemoryBitmap);
        if (surface.Context()) {
            DrawOutside(*this, *surface.Context(), table);
            const RECT changed = PixelsOf(*this, annotation);
            InvalidateRect(OutputWindow(), &changed, false);
            return;
        }
    }
    DrawOnWindow(*this, [&](DeviceContext &dc) { DrawOutside(*this, dc, table); });
}
