// What lies behind the image and cannot be recorded in it: gradients, bitmaps and translucent shadows. The
// image build leaves the areas, painting fills them.
#include "chart/RBaseEnt.h"
#include "chart/image/SeeThrough.h"
#include "platform/gdi/Pictures.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

// AddBackgroundRegion drops what would go beyond this number.
constexpr size_t MostRegions = 30;

// AddBackground in BuildFrame.cpp writes 0 and 1 from an enum of its own, so the order here must
// match it.
enum RegionKind { GradientRegion, BitmapRegion, ShadowRegion };

// Bitmap styles 3-9 put the bitmap at its own size to a place.
enum BitmapStyle { NoBitmap = 0, Tiled = 2, FirstPlaced = 3, LastPlaced = 9 };
enum class Align { Low, Middle, High };
struct Place {
    Align Across, Down;
};
// Indexed by style minus FirstPlaced, one entry for each style from 3 to 9. Style 4 takes entry 1:
// middle across, at the top.
constexpr Place places[] = {
    {Align::Low, Align::Low},       {Align::Middle, Align::Low},  {Align::High, Align::Low},
    {Align::Low, Align::High},      {Align::Middle, Align::High}, {Align::High, Align::High},
    {Align::Middle, Align::Middle},
};

// A bitmap as the source of copies.
class BitmapSource {
public:
    // Members are initialised in the order of their declaration, so `dc` has to stay declared
    // before `before`: the bitmap is selected into a context that must exist already.
    explicit BitmapSource(HBITMAP bitmap) : dc(CreateMemoryContext()), before(SelectBitmap(*dc, bitmap)) {}
    ~BitmapSource()
    {
        // The former bitmap goes back in before the context is deleted. The source does not own
        // the bitmap given to it, which the caller can use or delete afterwards.
        SelectBitmap(*dc, before);
        DeleteContext(dc);
    }
    // A copy would delete the same context a second time.
    BitmapSource(const BitmapSource &) = delete;
    BitmapSource &operator=(const BitmapSource &) = delete;

    DeviceContext &Context() { return *dc; }

private:
    DeviceContext *dc;
    HBITMAP before;
};

// Where a bitmap of a length begins inside an area; negative when it is larger and its edges are cut.
int Offset(int areaLength, int length, Align align)
{
    // In an area of 100, a length of 40 begins at 30 for Middle and at 60 for High. A length of
    // 140 begins at -20 and -40.
    const int free = areaLength - length;
    return align == Align::Low ? 0 : align == Align::Middle ? free / 2 : free;
}

// A pixel of a bitmap is as large on paper as on a screen.
double PixelScale(const DeviceContext &dc)
{
    constexpr double screenDensity = 96;
    // At 600 pixels per inch the scale is 6.25; below 96 it stays 1, so bitmaps are never made
    // smaller.
    return std::max(dc.Metrics().PixelsPerInchX / screenDensity, 1.0);
}

// `size` is already scaled to the device, and x and y tell where the whole bitmap would begin.
// Only the part inside `area` is drawn, and its source rectangle is counted back into the bitmap's
// own pixels: at scale 2, ten device pixels cut off at the left skip five pixels of the source.
void DrawBitmapPart(DeviceContext &dc, BitmapSource &source, BitmapSize size, const RECT &area, int x, int y)
{
    const double scale = PixelScale(dc);
    const auto toSource = [scale](int length) { return int(std::lround(length / scale)); };
    const int left = std::max<int>(x, area.left), top = std::max<int>(y, area.top);
    const int right = std::min<int>(x + size.Width, area.right);
    const int bottom = std::min<int>(y + size.Height, area.bottom);
    // A narrow strip may round to no source pixel at all, such as 2 / 6.25, hence at least 1.
    if (left < right && top < bottom)
        dc.StretchBlt(left, top, right - left, bottom - top, source.Context(), toSource(left - x),
                      toSource(top - y), std::max(toSource(right - left), 1),
                      std::max(toSource(bottom - top), 1));
}

// Tiles before the edge of the device cannot be seen.
int FirstTile(int start, int length)
{
    // The remainder keeps the sign of `start`, so the pattern stays in step: a start of -250 with
    // tiles of 100 gives -50. `length` must not be 0, which DrawBitmap ensures by refusing empty
    // bitmaps.
    return start < 0 ? start % length : start;
}

// Readers of a document show a hair between pictures that touch. On paper each tile therefore goes on for
// some pixels, under the next ones.
HBITMAP TileWithSeam(HBITMAP bitmap, BitmapSize size)
{
    // Never more than the tile itself, because only one further copy is drawn in each direction. A
    // tile of 10 by 10 becomes 14 by 14.
    constexpr int seam = 4;
    const HBITMAP tile =
        CreateBitmap(size.Width + std::min(seam, size.Width), size.Height + std::min(seam, size.Height));
    BitmapSource source(bitmap), target(tile);
    // Four copies side by side; the bitmap's edge cuts off what goes beyond the seam.
    for (const int y : {0, size.Height})
        for (const int x : {0, size.Width})
            target.Context().BitBlt(x, y, size.Width, size.Height, source.Context(), 0, 0);
    // Both sources end on return, so the tile is no longer selected when the caller gets it. The
    // caller deletes it.
    return tile;
}

// `step` is the distance between tiles, while the size drawn comes from the bitmap and includes a
// seam. With 14 pixels for a tile of 10 at scale 2, tiles are 28 wide and stand 20 apart.
void DrawTiles(DeviceContext &dc, HBITMAP bitmap, BitmapSize step, const RECT &area)
{
    const double scale = PixelScale(dc);
    const BitmapSize own = GetBitmapSize(bitmap);
    const BitmapSize size = {int(std::lround(own.Width * scale)), int(std::lround(own.Height * scale))};
    BitmapSource source(bitmap);
    const DeviceMetrics device = dc.Metrics();
    const int right = std::min<int>(area.right, device.Width);
    const int bottom = std::min<int>(area.bottom, device.Height);
    // Going right and down lets the next tile cover the seam of the one before.
    for (int y = FirstTile(area.top, step.Height); y < bottom; y += step.Height)
        for (int x = FirstTile(area.left, step.Width); x < right; x += step.Width)
            DrawBitmapPart(dc, source, size, area, x, y);
}

void DrawBitmap(DeviceContext &dc, HBITMAP bitmap, int style, const RECT &area)
{
    const BitmapSize own = GetBitmapSize(bitmap);
    // Besides having nothing to show, an empty bitmap would give DrawTiles a step of 0 and a loop
    // without end.
    if (own.Width < 1 || own.Height < 1)
        return;
    const double scale = PixelScale(dc);
    const BitmapSize size = {int(std::lround(own.Width * scale)), int(std::lround(own.Height * scale))};
    // Styles outside 2 to 9 hand the whole area to the bitmap, without regard to its own size.
    if (style != Tiled && (style < FirstPlaced || style > LastPlaced)) {
        dc.DrawBitmap(bitmap, area);
        return;
    }
    if (style == Tiled) {
        const HBITMAP tile = scale > 1 ? TileWithSeam(bitmap, own) : 0;
        DrawTiles(dc, tile ? tile : bitmap, size, area);
        // DrawTiles has released the tile by now, as its source ended there.
        DeleteObject(tile);
        return;
    }
    BitmapSource source(bitmap);
    const Place place = places[style - FirstPlaced];
    DrawBitmapPart(dc, source, size, area,
                   area.left + Offset(area.right - area.left, size.Width, place.Across),
                   area.top + Offset(area.bottom - area.top, size.Height, place.Down));
}

void FillGradient(DeviceContext &dc, const RECT &area, COLORREF start, COLORREF end, int direction)
{
    if (start == end)
        dc.FillRect(area, Brush::Solid(start));
    else
        dc.GradientFill(area, start, end, direction == 1);
}

// Regions are recorded relative to the image. With the image painted at 50, a region from 10 to
// 110 lies from 60 to 160.
RECT RegionArea(const BackgroundRegion &region, const RECT &painted)
{
    return {painted.left + region.Area.left, painted.top + region.Area.top, painted.left + region.Area.right,
            painted.top + region.Area.bottom};
}

// Sides: a strip beside an area, then one below it.
void BlendShadows(DeviceContext &dc, const std::vector<BackgroundRegion> &regions, const RECT &painted,
                  int sideStrip, int bottomStrip)
{
    constexpr int halfStrength = 128;
    for (const BackgroundRegion &region : regions) {
        if (region.Kind == ShadowRegion && (region.Direction == sideStrip || region.Direction == bottomStrip))
            dc.AlphaFill(RegionArea(region, painted), 0, halfStrength);
    }
}

} // namespace

// A bitmap set by the host wins. Otherwise the named one is loaded at the first request and kept
// in `Loaded`; while that has no width, the next request tries again.
HBITMAP RBaseEnt::GetBackgroundBitmap(BackgroundBitmap &background)
{
    constexpr int firstResource = 1700, lastResource = 1710;
    if (background.Host)
        return background.Host;
    const bool isLoaded = GetBitmapSize(background.Loaded).Width > 0; // a state may have taken it away
    if (!isLoaded && !background.Name.empty()) {
        // "1703" is a resource, but "1800" is outside the range and is looked for as a file
        // although it is a number.
        const bool isNumber = background.Name.find_first_not_of(" 0123456789") == std::string::npos;
        const int id = isNumber ? ParseInt(background.Name) : 0; // "1703.bmp" is a file
        background.Loaded = id >= firstResource && id <= lastResource ? LoadBitmapResource(id)
                                                                      : LoadBitmapFile(background.Name);
    }
    return background.Loaded;
}

void RBaseEnt::AddBackgroundRegion(const BackgroundRegion &region)
{
    if (BackgroundRegions.size() < MostRegions)
        BackgroundRegions.push_back(region);
}

void RBaseEnt::PaintBackground(DeviceContext &target, const RECT &area)
{
    if (!BitmapGradientStyles || !IsSeeThrough(*this))
        return;
    const StateGuard guard(target);
    // Areas count in device pixels here. The earlier returns come before this change, so the mode
    // is put back on the only way out below.
    const int mapping = target.SetMapMode(MM_TEXT);

    // Fills leave out the right column and bottom row of their rectangle, hence one pixel more.
    // Bitmaps that are not tiled keep to the area itself.
    const RECT desk = {area.left, area.top, area.right + 1, area.bottom + 1};
    if (DeskGradient.Style)
        FillGradient(target, desk, DeskGradient.StartColor, DeskGradient.EndColor, DeskGradient.Style);
    if (DeskBitmap.Style != NoBitmap)
        DrawBitmap(target, GetBackgroundBitmap(DeskBitmap), DeskBitmap.Style,
                   DeskBitmap.Style == Tiled ? desk : area);

    // Shadows of the graph lie under its own background, those of tables on it.
    BlendShadows(target, BackgroundRegions, area, 5, 6);
    const bool outlines = IsScalable() && GraphBorderStyle != NoBorder;
    // Painted in the order of recording: AddBackground records a gradient before the bitmap of the
    // same area, so the bitmap comes on top. Shadows are skipped, as BlendShadows draws them
    // before and after.
    for (const BackgroundRegion &region : BackgroundRegions) {
        const RECT place = RegionArea(region, area);
        if (region.Kind == GradientRegion)
            FillGradient(target, place, region.StartColor, region.EndColor, region.Direction);
        else if (region.Kind == BitmapRegion)
            DrawBitmap(target, region.Bitmap, region.BitmapStyle, place);
        else
            continue;
        if (outlines && region.Outline) {
            // Drawn after the fill, which would cover it, and with a hollow brush, which leaves
            // the fill visible.
            target.SelectPen({Pen::Solid, 1, WorkingColors.GraphForeColor});
            target.SelectBrush(Brush::Hollow());
            target.Rectangle(place);
        }
    }
    BlendShadows(target, BackgroundRegions, area, 7, 8);

    target.SetMapMode(mapping);
}
