// The frame of every image build: its size and coordinates, the layers that are recorded, and the picture
// that they become. A window image keeps its layers, so that a scroll draws only some of them again; an
// export image is drawn in one pass.
#include "chart/Diagnostics.h"
#include "chart/RBaseEnt.h"
#include "chart/tables/Cells.h"
#include "platform/gdi/Pictures.h"
#include "platform/kernel/Processor.h"

#include <algorithm>
#include <utility>

namespace {

struct LayerRule {
    ImageLayer ChartRecord::*Layer;
    bool LegendAndData; // drawn again by that partial action
    bool LabelsAndData;
};

// In the order in which they are played: later layers cover earlier ones.
constexpr LayerRule layerRules[] = {
    {&ChartRecord::DataLayer, true, true},
    {&ChartRecord::FrameLayer, false, false},
    {&ChartRecord::LegendLayer, true, false},
    {&ChartRecord::LabelLayer, false, true},
};

bool Redraws(ImageAction action, const LayerRule &rule)
{
    switch (action) {
    case ImageAction::Full:
        return true;
    case ImageAction::LegendAndData:
        return rule.LegendAndData;
    case ImageAction::LabelsAndData:
        return rule.LabelsAndData;
    default:
        return false;
    }
}

void Replace(HMETAFILE &picture, HMETAFILE next)
{
    if (picture)
        DeleteMetaFile(picture);
    picture = next;
}

HMETAFILE Close(DeviceContext *&recording)
{
    return recording ? CloseMetaFile(std::exchange(recording, nullptr)) : 0;
}

void Discard(DeviceContext *&recording)
{
    HMETAFILE picture = Close(recording);
    Replace(picture, 0);
}

constexpr int LargestSide = 32767; // as in a metafile

// A request that no window could show is answered with the size of the window. Pictures may be narrower.
bool IsUsable(Extent requested, bool forExport)
{
    constexpr float widest = 10;
    const float narrowest = forExport ? 0.1f : 0.33f;
    if (std::min(requested.Width, requested.Height) < 1 ||
        std::max(requested.Width, requested.Height) > LargestSide)
        return false;
    const float aspect = float(requested.Width) / float(requested.Height);
    return aspect <= widest && aspect >= narrowest;
}

Extent WindowSize(const RBaseEnt &chart)
{
    constexpr int leastClient = 50;
    constexpr Extent tinyWindow = {500, 500};
    RECT client = {};
    if (IsWindow(chart.AlternateTargetWindow)) {
        GetClientRect(chart.AlternateTargetWindow, &client);
        return {client.right, client.bottom};
    }
    client = chart.GetChartClientRect();
    if (chart.HasWindow() && (client.right < leastClient || client.bottom < leastClient))
        return tinyWindow;
    return {client.right, client.bottom};
}

Extent ChooseSize(const RBaseEnt &chart, Extent requested, bool forExport)
{
    constexpr int leastRequest = 75, leastImage = 50;
    Extent size;
    if (IsUsable(requested, forExport))
        size = {std::max(requested.Width, leastRequest), std::max(requested.Height, leastRequest)};
    else
        size = WindowSize(chart);
    if (size.Width < 1 || size.Height < 1)
        size = {RBaseEnt::ScalableWidth, RBaseEnt::ScalableWidth};
    return {std::clamp(size.Width, leastImage, LargestSide),
            std::clamp(size.Height, leastImage, LargestSide)};
}

// A partial build needs the other layers of an image of the same size and settings.
bool CanRedrawPartly(const RBaseEnt &chart, ImageAction action, Extent size)
{
    if (chart.NeedsResetImage || size.Width != chart.ImageSize.Width || size.Height != chart.ImageSize.Height)
        return false;
    return std::all_of(std::begin(layerRules), std::end(layerRules), [&](const LayerRule &rule) {
        return Redraws(action, rule) || (chart.*rule.Layer).Metafile;
    });
}

// A table stays in the picture when its layer is not drawn again.
bool KeepsTable(const RBaseEnt &chart, ImageAction action, int table)
{
    if (table < 0 || table >= int(chart.Tables.size()))
        return false;
    const ImageLayer &layer = TableCells(chart, chart.Tables[size_t(table)]).Layer();
    return std::none_of(std::begin(layerRules), std::end(layerRules), [&](const LayerRule &rule) {
        return &(chart.*rule.Layer) == &layer && Redraws(action, rule);
    });
}

} // namespace

bool RBaseEnt::ResetImage(ImageAction, Extent)
{
    return true;
}

bool RBaseEnt::PartialResetImage(int, int)
{
    return true;
}

ImageAction RBaseEnt::BeginImage(ImageAction action, Extent requested)
{
    ReportMissingFonts();
    ReleaseWideRegisters();
    CheckSizes();
    ExportImageFlag = action == ImageAction::Export;
    const Extent size = ChooseSize(*this, requested, ExportImageFlag);
    if (ExportImageFlag) {
        action = ImageAction::Full;
    } else if (action != ImageAction::Full && !CanRedrawPartly(*this, action, size)) {
        action = ImageAction::Full;
        InvalidateOutput(); // the caller expects changes in some parts only
    }
    NeedsResetImage = 0; // set meanwhile by the host, it leads to the next image
    if (!ExportImageFlag)
        ImageChanged = 1;
    if (BitmapGradientStyles)
        DoubleBuffer = 1;

    const LayerRule &dataRule = layerRules[0];
    if (Redraws(action, dataRule)) {
        ClearDataHotSpots(action);
        BarShadeStates.RemoveAll();
        ShadedBarSubsets.RemoveAll();
        std::erase_if(BackgroundRegions, [&](const BackgroundRegion &region) {
            return !KeepsTable(*this, action, region.Table);
        });
    }

    ImageSize = LogicalExtent = size;

    Discard(ImageMetafileDC);
    ImageMetafileDC = CreateMetaFile();
    ImageMetafileDC->SetWindowOrg(0, 0);
    ImageMetafileDC->SetWindowExt(LogicalExtent.Width, LogicalExtent.Height);
    ImageMetafileDC->SetViewportOrg(TargetImageSize.OffsetX, TargetImageSize.OffsetY);
    for (const LayerRule &rule : layerRules) {
        ImageLayer &layer = this->*rule.Layer;
        Discard(layer.DC);
        if (!ExportImageFlag && Redraws(action, rule))
            layer.DC = CreateMetaFile();
    }
    return action;
}

void RBaseEnt::EndImage(ImageAction action)
{
    if (!ImageMetafileDC)
        return;
    if (ExportImageFlag) {
        Replace(ExportMetafile, Close(ImageMetafileDC));
        // Sizes and positions now are those of the export: the window needs a complete build of its own.
        for (const LayerRule &rule : layerRules)
            Replace((this->*rule.Layer).Metafile, 0);
        if (HasWindow())
            NeedsResetImage = 1;
        ExportImageFlag = 0;
    } else {
        for (const LayerRule &rule : layerRules) {
            ImageLayer &layer = this->*rule.Layer;
            if (Redraws(action, rule))
                Replace(layer.Metafile, Close(layer.DC));
            ImageMetafileDC->PlayMetaFile(layer.Metafile);
        }
        Replace(ImageMetafile, Close(ImageMetafileDC));
        ImageChanged = 1; // a paint during the build has drawn the image before this one
    }
    DrawingAbortRequest = 0;
}

void RBaseEnt::ReleaseImage()
{
    Replace(ImageMetafile, 0);
    Replace(ExportMetafile, 0);
    Discard(ImageMetafileDC);
    for (const LayerRule &rule : layerRules) {
        Discard((this->*rule.Layer).DC);
        Replace((this->*rule.Layer).Metafile, 0);
    }
    ExportImageFlag = DrawingAbortRequest = 0;
}

DeviceContext *RBaseEnt::LayerContext(const ImageLayer &layer) const
{
    return ExportImageFlag ? ImageMetafileDC : layer.DC;
}

void RBaseEnt::ClearDataHotSpots(ImageAction action)
{
    std::vector<HotSpot> kept;
    std::copy_if(HotSpotLists[DataSpots].begin(), HotSpotLists[DataSpots].end(), std::back_inserter(kept),
                 [&](const HotSpot &spot) {
                     return !IsRegionHotSpot(spot) && KeepsTable(*this, action, spot.type - HotSpotTable);
                 });
    HotSpotLists[DataSpots].RemoveAll();
    for (const HotSpot &spot : kept)
        HotSpotLists[DataSpots].Add(spot);
}
