// A new chart: the values that every type starts with, and the colours that its subsets take in turn.
#include "chart/RBaseEnt.h"
#include "platform/gdi/Pictures.h"
#include "platform/user/Menu.h"

#include <cmath>

namespace {

// Colours offered as swatches on the customisation pages.
constexpr std::array<COLORREF, 16> SwatchColors = {
    0x000000, 0x800000, 0x008000, 0x808000, 0x000080, 0x800080, 0x008080, 0x808080,
    0xFFFFFF, 0xFF0000, 0x00FF00, 0xFFFF00, 0x0000FF, 0xFF00FF, 0x00FFFF, 0xC0C0C0,
};

constexpr COLORREF FirstSubsetColors[] = {
    0x008000, 0x800000, 0x000080, 0x800080, 0x008080, 0x808000, 0x808080, 0x00FF00,
    0x0000FF, 0xFF00FF, 0x00FFFF, 0xFFFF00, 0xFF0000, 0xC0C0C0, 0xFFFFFF, 0x505050,
};
constexpr COLORREF FirstSubsetShades[] = {0xFFFFFF, 0xC0C0C0, 0x808080, 0x555555};
constexpr int SubsetColorCount = 160;

constexpr float LargestTextFactor = 5.0f;

// Replaces the list with 160 entries that go through the given colours in turn: 16 colours appear
// ten times, four shades forty times.
template <size_t Size> void RepeatColors(NCDWordArray &list, const COLORREF (&colors)[Size])
{
    list.RemoveAll();
    for (int i = 0; i < SubsetColorCount; ++i)
        list.Add(colors[size_t(i) % Size]);
}

void DeleteBitmaps(BackgroundBitmap &background)
{
    DeleteObject(background.Loaded);
    DeleteObject(background.Host);
}

} // namespace

RBaseEnt::RBaseEnt()
{
    AttributeSwatches = SwatchColors;
    SubsetSwatches = SwatchColors;
}

// The chart owns these GDI handles and releases them here.
RBaseEnt::~RBaseEnt()
{
    for (CHotSpotArray &list : HotSpotLists)
        list.RemoveAll();
    DeleteBitmaps(DeskBitmap);
    for (BackgroundBitmap &background : AxisBitmap)
        DeleteBitmaps(background);
    DeleteBitmaps(TableBitmap);
    for (HMETAFILE picture : {ImageMetafile, ExportMetafile, FrameLayer.Metafile, LegendLayer.Metafile,
                              LabelLayer.Metafile, DataLayer.Metafile})
        DeleteMetaFile(picture);
    // The DC goes first, since GDI does not delete a bitmap that is still selected into one.
    DeleteDC(MemoryDC);
    DeleteObject(MemoryBitmap);
    for (HCURSOR cursor : LoadedCursors)
        DestroyCursor(cursor);
}

bool RBaseEnt::InitDefaults()
{
    PreferredLabelAngles = {315, 270, 275, 355, 0, 180, 175, 225, 185, 265, 45, 85, 5, 135, 95};
    // A factor of 0 or above 5 is replaced by 1; 0.5 stays as it is.
    for (float *factor : {&AxisTitleSizeFactor, &PromptTextScale, &GridNumberScale, &TitleLineScales[0],
                          &TitleLineScales[1]}) {
        if (*factor == 0 || *factor > LargestTextFactor)
            *factor = 1.0f;
    }
    // A new chart starts with four Y values instead of no data.
    for (float value : {100.0f, 150.0f, 75.0f, 175.0f})
        DataArrays[DataY].Add(value);
    RepeatColors(SubsetShades, FirstSubsetShades);
    RepeatColors(SubsetColors, FirstSubsetColors);
    return true;
}

// Each call moves SubsetColorIndex on, so the result depends on the calls before. In colour the
// next entry is taken as it is; in monochrome the index wraps round and shades equal to the
// graph's background are passed over. On a white background with index 0, white is skipped,
// 0xC0C0C0 is returned and the index is left at 2.
COLORREF RBaseEnt::NextSubsetColor()
{
    if (WorkingStyle.ViewingStyle == InColor)
        return SubsetColors.GetAt(SubsetColorIndex++);
    COLORREF shade = SubsetShades.GetAt(SubsetColorIndex);
    // The limit ends the search when every shade equals the background; that shade is then
    // returned.
    for (int tried = 0; tried <= SubsetShades.GetSize(); ++tried) {
        // Moves on before the comparison, so that the next call starts after the shade returned.
        if (++SubsetColorIndex >= SubsetShades.GetSize())
            SubsetColorIndex = 0;
        if (shade != WorkingColors.GraphBackColor)
            break;
        shade = SubsetShades.GetAt(SubsetColorIndex);
    }
    return shade;
}
