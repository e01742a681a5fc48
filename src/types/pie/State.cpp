// The pie's part of the state stream: its settings and those of every chart that the common part leaves out.
#include "chart/state/StateStream.h"
#include "types/pie/PieChart.h"

// Loading and saving go through the same calls, so the order of the fields is the format itself.
// Moving or removing one would shift whatever follows it.
void PieChart::SerializeState(Archive &archive, StatePart part)
{
    RBaseEnt::SerializeState(archive, part);
    if (archive.Version == EmptyStateVersion)
        return;

    StateStream stream(archive, part);
    stream(DefaultPieSet.GroupPercent, CustomPieSet.GroupPercent, DefaultPieSet.DataLabelType,
           CustomPieSet.DataLabelType, CustomPieSet.SliceMode, ChartSliceList, ExplodeSliceList,
           ExplodeOnDoubleClick, KeepMemoryDC);
    // The helpers work on the same stream, so their place between the Since calls counts as much
    // as that of the fields.
    MoveCursors(stream, *this);

    stream.Since(3000);
    stream(UserChangesToDefaultSet, NoHelp, HelpFile, ChartCharset, Reserved2928, PageEnableFlags,
           MaxPrecisionOffered);
    MoveSwatches(stream, *this);
    // Must follow the line that moves this setting, or the loaded value would replace the 1 again.
    if (stream.IsLoading() && stream.Version() < 3009)
        UserChangesToDefaultSet = 1;
    stream.Since(3004);
    stream(FixedFontSize);
    stream.Since(3007);
    stream.OrElse(NoColor, HatchBackColor);
    stream(SubsetHatchStyles);
    stream.Since(3013);
    stream(GraphBorderStyle);
    stream.Since(3016);
    stream(GridNumberScale, TitleLineScales);
    stream.Since(3017);
    stream.OrElse('|', CustomMenuSeparator);

    MoveFirstTable(stream, *this);
    stream.Since(3019);
    stream(SymbolOption, LegendLineSamples, LegendNoSymbolBox);
    stream.Since(3020);
    stream(LegendStyle, Reserved2976);
    stream.Since(3022);
    stream(HatchInColor, SliceLabelStyle, ShowPieLegend);
    MoveOtherTables(stream, *this);
    stream(PieStartAngle);
    MoveImageMargins(stream, *this);

    // A reference, so that loading fills the chart's own settings and not a copy.
    MenuOffers &offers = MenuItemSettings;
    stream.Since(3027);
    stream(LegendLocation);
    MoveDialogModes(stream, *this);
    MovePieShadow(stream, *this);
    MoveCommonOffers(stream, *this);
    stream(offers.DataLabelType, offers.GroupPercent, offers.BorderStyle, offers.ShowLegend,
           offers.LegendStyle, offers.TableAnnotations, offers.FixedFont, LegendFontScale, NoShadowIn3D);
    MoveSingleBackgrounds(stream, *this);
    MoveBackgroundOffers(stream, *this);
    stream.Since(3032);
    stream(PrintingStyleOffer);

    MoveExportDefaults(stream, *this);
    stream.Since(4009);
    stream(LabelWidthChars);
    stream.Since(4011);
    // ReservedState2 is moved like any other field and has to keep its place, as do Reserved2928
    // and Reserved2976 above.
    stream(MouseWheelSetting, ReservedState2);
    MoveShadows(stream, *this);
    stream.Since(4014);
    stream.Unused(3);
    MoveTablePlaces(stream, *this);
    stream.Since(4019);
    stream(PieSizePercent);
    MoveResolution(stream, *this);
    MoveCustomMenus(stream, *this);
}
