// The chart-state stream: its signature, the part that every type of chart begins with, and the frame in
// which hosts embed it.
#include "chart/RBaseEnt.h"
#include "chart/state/StateStream.h"
#include "platform/kernel/Files.h"

#include <algorithm>
#include <cstring>

namespace {

using Signature = std::array<unsigned char, 16>;
constexpr Signature StateSignature = {0xB0, 0x8C, 0x6D, 0xEA, 0x0E, 0x95, 0xD2, 0x11,
                                      0xA0, 0x44, 0x00, 0xA0, 0xCC, 0x23, 0x20, 0xF5};
// Begins a stream that holds no state.
constexpr Signature SkippedStateSignature = {0xB0, 0x8C, 0x6D, 0xEA, 0x0E, 0x95, 0xD2, 0x11,
                                             0xA0, 0x44, 0x00, 0xA0, 0xCC, 0x23, 0x20, 0xF4};

// An archive that asks for no version gets the newest one.
void WriteHeader(Archive &archive)
{
    if (archive.Version == UnsignedStateVersion)
        archive.Version = StateStreamVersion;
    Signature signature = StateSignature;
    archive.Write(signature.data(), signature.size());
    std::int32_t version = archive.Version;
    archive.Exchange(version);
}

// Finds the archive's version.
void ReadHeader(Archive &archive)
{
    const size_t start = archive.Position();
    Signature signature;
    std::int32_t version = 0;
    archive.Read(signature.data(), signature.size());
    archive.Exchange(version);
    if (signature == StateSignature) {
        archive.Version = version;
    } else if (signature == SkippedStateSignature) {
        archive.Version = EmptyStateVersion;
    } else {
        archive.Version = UnsignedStateVersion;
        archive.Seek(start);
    }
}

void MoveColors(StateStream &stream, ColorSet &colors)
{
    stream(colors.GraphForeColor, colors.GraphBackColor, colors.TableAreaForeColor, colors.TableAreaBackColor,
           colors.DeskBackColor, colors.DeskForeColor, colors.ShadowColor);
}

// Every list of a chart follows its counts, so those of a damaged stream must not pass. Settings may name
// more cells than the stream has data, but not so many that they alone keep the processor busy.
void CheckCounts(ChartRecord &chart, size_t streamSize)
{
    chart.SubsetCount = std::max(chart.SubsetCount, 1);
    chart.PointCount = std::max(chart.PointCount, 1);
    const std::uint64_t cells = std::uint64_t(chart.SubsetCount) * std::uint64_t(chart.PointCount);
    constexpr std::uint64_t mostWithoutData = 2'000'000;
    if (cells > std::max<std::uint64_t>(mostWithoutData, streamSize))
        throw ArchiveException("more cells than a chart can hold");
}

// Settings come without data: their counts are those of the values that follow. Each subset also takes time
// by its name and its place in the legend.
void CheckCountsOfSettings(ChartRecord &chart, size_t streamSize)
{
    constexpr int mostSubsets = 100'000;
    chart.SubsetCount = std::min(chart.SubsetCount, mostSubsets);
    CheckCounts(chart, streamSize);
}

// Blank labels of a large Graph were only room for those to come.
void MakeRoomForLabels(ChartRecord &chart)
{
    const int64_t cells = int64_t(chart.SubsetCount) * chart.PointCount;
    if (chart.ObjectType != QCGRAPH || cells < chart.FirstCellsInAdvance)
        return;
    if (!chart.PointLabels.HasTexts())
        chart.PointLabels.RemoveAll();
    chart.PointLabels.MakeRoom(chart.PointCount);
}

} // namespace

void RBaseEnt::SerializeState(Archive &archive, StatePart part)
{
    if (archive.IsStoring()) {
        WriteHeader(archive);
    } else {
        ImageChanged = 1;
        RememberedSideLegendStyle = RememberedInsideLegendStyle = -1;
        ReadHeader(archive);
        if (archive.Version == EmptyStateVersion)
            return;
    }

    StateStream stream(archive, part);
    StyleSet &host = DefaultStyleSet, &user = CustomStyleSet;
    stream.WholeOnly(DataArrays);
    stream(PrintOrientation, SubsetPage, host.SubsetsPerPage, user.SubsetsPerPage, AllowCustomize,
           AllowMaximize, AllowExport, AllowPopupMenu, InteractionMode, MonochromeSymbols,
           host.FontSizeSetting, user.FontSizeSetting, host.NumericPrecision, user.NumericPrecision,
           PrintFlag, host.DataShadows, user.DataShadows, CustomStyleSetValid);
    RECT &page = DesignSize.Rect;
    stream(DesignSize.PageWidth, DesignSize.PageHeight, page.left, page.top, page.right, page.bottom);
    // A picture keeps the range in which it was drawn until the next one is built.
    Extent extent = LogicalExtent;
    stream(extent.Width, extent.Height);
    if (!ImageMetafile && extent.Width > 0 && extent.Height > 0)
        LogicalExtent = extent;
    stream(SubsetCount, PointCount, DoubleBuffer, MainTitle, Subtitle);
    stream.WholeOnly(PointLabels, SubsetLabels);
    stream(SubsetColors, SubsetShades, StyleSetSelector, host.ViewingStyle, user.ViewingStyle);
    for (FontSetting StyleSet::*font :
         {&StyleSet::MainTitleFont, &StyleSet::SubtitleFont, &StyleSet::LabelFont}) {
        MoveFont(stream, host.*font);
        MoveFont(stream, user.*font);
    }
    stream(host.TableDataFace, user.TableDataFace, ReservedState1);
    for (StyleSet *set : {&host, &user}) {
        MoveColors(stream, set->MonochromeColors);
        MoveColors(stream, set->ChartColors);
    }
    stream(LegendHotSpots, PointLabelHotSpots, GraphAreaHotSpot, DataTableHotSpots, DataHotSpots,
           DoubleClickPrompt, host.MarkDataPoints, user.MarkDataPoints, Reserved2616, host.ShowAnnotations,
           user.ShowAnnotations, AnnotationsInFront, AllowAnnotations, AxisAnnotationLookAhead,
           host.SpareFlag, user.SpareFlag, ShowGraphAnnotations, AnnotationTextSize, AnnotationHotSpots);
    stream.WholeOnly(GraphAnnotationColors, GraphAnnotationTypes, GraphAnnotationTexts, ExtraLegendLabels,
                     LegendSubsets, ExtraLegendTypes, GraphAnnotationX, GraphAnnotationY, ExtraLegendColors,
                     ExtraTitleLines);
    stream(DataCursor.Mode, DataCursor.Subset, DataCursor.Point, DataCursor.SubsetPosition,
           DataCursor.PointPosition, DataCursor.PromptContents, MousePrompt, DataCursor.FollowsMouse,
           DataCursor.PageStep, FocusRectEnabled, TextScale, TitleScale, SubsetMajorCells, Reserved2638);
    if (stream.IsLoading()) {
        const size_t size = archive.Position() + archive.Remaining();
        if (part == StatePart::SettingsOnly)
            CheckCountsOfSettings(*this, size);
        else
            CheckCounts(*this, size);
        MakeRoomForLabels(*this);
        if (part == StatePart::Full)
            HostAccesses = {};
    }
}

namespace {

// The frame that hosts know: five numbers whose meaning is lost, and the length of the stream behind them.
std::vector<unsigned char> FramedState(RBaseEnt &chart)
{
    Archive state;
    chart.SerializeState(state, StatePart::Full);

    Archive framed;
    for (std::int32_t number : {0x10000, 3175, 3175, 96})
        framed.Exchange(number);
    std::uint16_t reserved = 0;
    std::uint8_t flag = 1;
    auto length = std::uint32_t(state.Bytes().size());
    framed.Exchange(reserved);
    framed.Exchange(flag);
    framed.Exchange(length);
    framed.Write(state.Bytes().data(), state.Bytes().size());
    return framed.Bytes();
}

} // namespace

bool RBaseEnt::SerializeToFile(const std::string &fileName)
{
    return WriteFile(fileName, FramedState(*this), FileCare::OnDisk);
}

std::optional<GlobalBlock> RBaseEnt::SerializeToHGlobal()
{
    return MakeGlobalBlock(FramedState(*this));
}
