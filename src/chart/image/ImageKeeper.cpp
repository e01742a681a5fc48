#include "chart/image/ImageKeeper.h"

#include "platform/gdi/Pictures.h"

#include <utility>

namespace {

// The size to ask for, so that the image gets this one. A window that still has it is asked itself, because
// small sizes are its privilege.
Extent RequestFor(const RBaseEnt &chart, Extent size)
{
    RECT client = {};
    if (chart.HasWindow())
        GetClientRect(chart.OutputWindow(), &client);
    return client.right == size.Width && client.bottom == size.Height ? Extent{} : size;
}

} // namespace

ImageKeeper::ImageKeeper(RBaseEnt &target)
    : call(target), chart(target), hadImage(target.ImageMetafile != 0), size(target.ImageSize)
{
}

ImageKeeper::~ImageKeeper()
{
    if (!call.Alive())
        return;
    if (hadImage) {
        try {
            chart.ResetImage(ImageAction::Full, RequestFor(chart, size));
        } catch (...) {
            // Out of memory: the chart is still marked, and is built when it is painted.
        }
    } else {
        // Hot spots stay where they are in the exported picture, also when a file has named another range.
        chart.ImageSize = chart.LogicalExtent = size;
    }
}

HMETAFILE BuildExportPicture(RBaseEnt &chart, Extent size)
{
    return chart.ResetImage(ImageAction::Export, size) ? std::exchange(chart.ExportMetafile, 0) : 0;
}

HBITMAP RBaseEnt::RenderToBitmap(Extent size)
{
    const HMETAFILE picture = BuildExportPicture(*this, size);
    const HBITMAP bitmap = picture ? CreateBitmap(size.Width, size.Height) : 0;
    if (bitmap) {
        DeviceContext *dc = CreateMemoryContext();
        const HBITMAP before = SelectBitmap(*dc, bitmap);
        RenderPicture(*dc, size, picture);
        SelectBitmap(*dc, before);
        DeleteContext(dc);
    }
    DeleteMetaFile(picture);
    return bitmap;
}
