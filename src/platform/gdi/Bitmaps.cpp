// Bitmaps, and the memory contexts that draw on them.
#include "platform/gdi/Bitmaps.h"

#include "platform/gdi/ImageFiles.h"
#include "platform/gdi/Pictures.h"
#include "platform/gdi/SurfaceTarget.h"
#include "platform/kernel/Files.h"
#include "platform/kernel/Handles.h"
#include "platform/kernel/Lasting.h"
#include "platform/kernel/ResourceFiles.h"

#include <QFile>

#include <algorithm>

namespace {

HandleTable<std::shared_ptr<Surface>> &Bitmaps()
{
    return Lasting<HandleTable<std::shared_ptr<Surface>>>();
}

// A surface without pixels gets no handle, so callers that create or load a bitmap return 0 for
// it.
HBITMAP AddBitmap(std::shared_ptr<Surface> surface)
{
    return surface->IsEmpty() ? 0 : Bitmaps().Add(std::move(surface));
}

HBITMAP AddBitmap(const RgbImage &image)
{
    auto surface = std::make_shared<Surface>(image.Width, image.Height);
    const unsigned char *in = image.Pixels.data();
    // The input pointer runs on from row to row, so the image must hold three bytes per pixel
    // without padding between rows.
    for (int y = 0; y < surface->Height(); ++y) {
        uint32_t *const row = surface->Row(y);
        // Packs the three bytes below a full alpha: 1, 2, 3 becomes 0xFF010203.
        for (int x = 0; x < surface->Width(); ++x, in += 3)
            row[x] = 0xFF000000u | uint32_t(in[0]) << 16 | uint32_t(in[1]) << 8 | in[2];
    }
    return AddBitmap(std::move(surface));
}

BitmapSize SizeOf(const Surface &surface)
{
    return {surface.UnitsAcross(), surface.UnitsDown(), surface.Density()};
}

// A context of which the surface is the selected bitmap's.
class MemoryTarget : public SurfaceTarget {
public:
    MemoryTarget() : SurfaceTarget(nullptr) {}
    HBITMAP Selected = 0;
};

} // namespace

// The caller gets a share of its own, so the pixels stay valid even if the handle is deleted
// meanwhile.
std::shared_ptr<Surface> FindBitmap(HBITMAP bitmap)
{
    const std::shared_ptr<Surface> *found = Bitmaps().Find(bitmap);
    return found ? *found : nullptr;
}

// The new handle stands for the same pixels, not a copy: what is drawn through one shows in the
// other. Each handle is deleted on its own, and the pixels last as long as anyone holds them.
HBITMAP ShareBitmap(HBITMAP bitmap)
{
    const std::shared_ptr<Surface> surface = FindBitmap(bitmap);
    return surface ? AddBitmap(surface) : 0;
}

bool DeleteBitmap(HBITMAP bitmap)
{
    return Bitmaps().Take(bitmap).has_value(); // a context that has it selected keeps its pixels
}

// The caller owns the context and ends it with DeleteContext.
DeviceContext *CreateMemoryContext()
{
    return new DeviceContext(std::make_unique<MemoryTarget>());
}

// Returns the handle selected before, which is 0 for the first selection as well as on failure.
// Passing 0 takes the bitmap out of the context.
HBITMAP SelectBitmap(DeviceContext &dc, HBITMAP bitmap)
{
    auto *target = dynamic_cast<MemoryTarget *>(&dc.Target());
    std::shared_ptr<Surface> surface = FindBitmap(bitmap);
    // Refuses contexts of another kind and dead handles before anything changes, so the earlier
    // selection stays.
    if (!target || (bitmap && !surface))
        return 0;
    // Coordinates are mapped with the density of the selected bitmap, so it has to change with the
    // surface. It is read first because the next line gives the pointer away.
    dc.FullState().Map.Density = surface ? surface->Density() : 1;
    target->Exchange(std::move(surface));
    return std::exchange(target->Selected, bitmap);
}

void DeleteContext(DeviceContext *dc)
{
    delete dc;
}

HBITMAP CreateBitmap(BitmapSize size)
{
    return AddBitmap(std::make_shared<Surface>(size.Width, size.Height, size.Density));
}

HBITMAP CreateBitmap(int width, int height)
{
    return CreateBitmap({width, height});
}

BitmapSize GetBitmapSize(HBITMAP bitmap)
{
    const std::shared_ptr<Surface> surface = FindBitmap(bitmap);
    return surface ? SizeOf(*surface) : BitmapSize{};
}

HBITMAP LoadBitmapFile(const std::string &fileName)
{
    std::vector<unsigned char> file;
    if (!ReadFile(fileName, file))
        return 0;
    return AddBitmap(DecodeBmp(file));
}

HBITMAP LoadBitmapResource(int id)
{
    QFile file(ResourceFile(QStringLiteral("bitmaps/%1.png").arg(id)));
    if (!file.open(QIODevice::ReadOnly))
        return 0;
    const QByteArray bytes = file.readAll();
    return AddBitmap(
        DecodePng({reinterpret_cast<const unsigned char *>(bytes.data()), size_t(bytes.size())}));
}

void DeviceContext::DrawBitmap(HBITMAP bitmap, const RECT &rect)
{
    const std::shared_ptr<Surface> surface = FindBitmap(bitmap);
    if (!surface)
        return;
    // A temporary context around the surface lets StretchBlt do the work without selecting the
    // bitmap anywhere.
    DeviceContext source(std::make_unique<SurfaceTarget>(surface));
    // The size is in units, not pixels, since the map of a context turns the source rectangle into
    // pixels.
    const BitmapSize size = SizeOf(*surface);
    StretchBlt(rect.left, rect.top, rect.right - rect.left, rect.bottom - rect.top, source, 0, 0, size.Width,
               size.Height, HALFTONE);
}
