// The end of a PGraph's state stream: the polar settings, and those of the 2-D engine that a Graph stores in
// an order of its own.
#include "chart/state/StateStream.h"
#include "graph2d/core/ScaledData.h"
#include "types/polar/PGraph.h"

// Moves a PGraph's settings between the chart and an archive. Loading and saving share the same
// statements, so their order is the order of the stream: a field put in between or moved would
// shift those after it. The base class goes first, then the polar settings, then blocks of fields,
// with a Since before the fields of a later version and Move helpers for groups. Steps that only
// make sense after reading ask IsLoading.
void PGraph::SerializeState(Archive &archive, StatePart part)
{
    BaseGrph::SerializeState(archive, part);
    // Asked only after the base class has had its turn; with this version nothing of the settings
    // below is moved.
    if (archive.Version == EmptyStateVersion)
        return;

    StateStream stream(archive, part);
    AxisScale &left = LeftAxis[0], &right = RightAxis[0];
    stream(PolarMode, SmithDetail, SmithCenterLines, PolarZoomOrigin.x, PolarZoomOrigin.y,
           PolarZoomFractions.X, PolarZoomFractions.Y, PolarZoomFactor, AxisGroupCounts, NoAreaEdgeLine,
           KeepMemoryDC);
    MoveCursors(stream, *this);
    stream(RangeMarginPercent, HighLowSubsetColors);

    stream.Since(3000);
    stream(BreakLineAtNulls, AllowMethod.Step, SubsetFitDegrees, VertZoomScroll, UserChangesToDefaultSet,
           NoHelp, HelpFile, TitleHotSpots, TopLineHotSpots, BottomLineHotSpots, XAxisHotSpots,
           AxisTitleHotSpots, NoQuickUpdate, MarkerScale, LegendLocation, FitRelativeToXMin, NoFlatSubsetList,
           ChartCharset, Reserved2928, GraphAnnotationHotSpotFlags, PlotClampMinX, PlotClampMaxX);
    stream(PageEnableFlags, GraphTableEnabled, MaxPrecisionOffered, MinimumPointPixels);
    MoveSwatches(stream, *this);
    stream.Since(3001);
    stream(SubsetMethods);
    stream.Since(3002);
    stream(PointSkipDistance, XAxis.TickStyle, left.TickStyle, right.TickStyle, StreamOnlyFlag);
    stream.Since(3004);
    stream(FixedFontSize);
    stream.Since(3009);
    // With an exponent on one of these three axes the alternative is 1; otherwise it is the
    // field's own value, which changes nothing.
    const bool anyExponent = left.Exponent || right.Exponent || XAxis.Exponent;
    stream.OrElse(anyExponent ? 1 : ScaleDataInPlace, ScaleDataInPlace);
    // Has to come after the block of 3000, which moves this same field and would overwrite the 1.
    // A stream of 3004 ends with 1, one of 3009 keeps what it held.
    if (stream.IsLoading() && stream.Version() < 3009)
        UserChangesToDefaultSet = 1;
    stream(DegreeLineStart);
    stream.Since(3013);
    stream(GraphBorderStyle, DataClippingOff);
    MoveTextFactors(stream, *this);
    stream.Since(3017);
    stream.OrElse('|', CustomMenuSeparator);

    MoveFirstTable(stream, *this);
    stream.Since(3019);
    stream(SymbolOption, KeepSubsetOrder, LegendLineSamples, LegendNoSymbolBox);
    stream.Since(3020);
    stream(LegendStyle, Reserved2976);
    stream.Since(3021);
    stream(MousePromptPlace);
    stream.Since(3023);
    stream(ZoomBoxInverted, PointColorSubsets, PointSymbolSubsets, PointSymbols, TickExtensionStyle,
           GridLineColor);
    MoveOtherTables(stream, *this);
    // Saving must leave the chart as it is, so this happens on loading alone.
    if (stream.IsLoading())
        ForgetCustomNumbers();
    MoveImageMargins(stream, *this);
    Move2DOffers(stream, *this);
    MoveSingleBackgrounds(stream, *this);
    MoveBackgroundOffers(stream, *this);
    stream.Since(3032);
    stream(PrintingStyleOffer);
    stream.Since(3034);
    stream(QuickHorizontalRepaint);
    MoveUnitPrefixes(stream, *this);
    stream(TableValueText, PointLabelSizingText);
    stream.Since(3035);
    stream(AnnotationSizeScale);

    MoveLabelPlacement(stream, *this);
    MoveExportDefaults(stream, *this);
    stream.Since(4006);
    stream.OrElse(1, AnnotationBackColor);
    stream.Since(4011);
    stream(MouseWheelSetting, ReservedState2, LeftTickLimits[0].MaxGridLabels,
           RightTickLimits[0].MaxGridLabels, LeftTickLimits[0].IntegerSteps, RightTickLimits[0].IntegerSteps);
    MoveShadows(stream, *this);
    stream.Since(4012);
    stream(PlotClipMargin);
    stream.Since(4014);
    // Names no member, yet has its place in the order like the fields around it.
    stream.Unused(3);
    MoveAnnotationFonts(stream, *this);
    MoveTablePlaces(stream, *this);
    MoveResolution(stream, *this);
    MoveCustomMenus(stream, *this);
    stream.Since(4021);
    stream(SegmentColorFromStart);
    stream.Since(4022);
    stream(PolarClampBelowMin);
    stream.Since(4024);
    stream(ZNullValue);
    stream.Since(4025);
    stream(ContourLineLegend);
    stream.Since(4026);
    stream(ContourMaxDecimals);
    // Comes last, when the axes and all other settings have their loaded values.
    if (stream.IsLoading())
        TakeLoadedExponents(*this, part);
}
