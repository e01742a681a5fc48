// The 3-D part of the state stream: data in double precision, axes, surface and view, and the settings of
// every chart that the common part leaves out.
#include "chart/axes/Ranges.h"
#include "chart/state/StateStream.h"
#include "types/graph3d/BoxRanges.h"
#include "types/graph3d/SGraph3D.h"

#include <algorithm>

namespace {

// The same function loads and stores, as all Move functions here do: the stream decides the
// direction. The order of the arguments is therefore the order in the state.
void MoveLineAnnotations(StateStream &stream, ValueAnnotations &lines)
{
    stream(lines.Shown, lines.Values, lines.Types, lines.Colors, lines.Texts);
}

// The box and its axes.
void MoveAxes(StateStream &stream, SGraph3D &c)
{
    BoxAxis &x = c.Axes[DataX], &y = c.Axes[DataY], &z = c.Axes[DataZ];
    // The ranges of all three axes come first, and the steps of all three follow in a loop of
    // their own. Joining the two loops would change the order in the stream, and states already
    // stored could not be read.
    for (BoxAxis *axis : {&x, &y, &z})
        stream(axis->RangeMode, axis->ManualMin, axis->ManualMax);
    for (BoxAxis *axis : {&x, &y, &z})
        stream(axis->ManualSpacing, axis->ManualMinorStep, axis->ManualMajorStep);
    stream(c.Contour2D, c.ContourMenuAllowed, c.LegendLocation, c.ShowContourLegend, c.LegendFontScale,
           c.ContourIntervalSetting, c.ContourMin, c.ContourMax, c.ContourScaleMode, c.ShadingStyle,
           c.ResetCachesWhileAnimating, c.LineAnnotationTextSize);
    // Y goes before X and Z, with the point settings in between. This order belongs to the format,
    // however uneven it looks.
    MoveLineAnnotations(stream, y.LineAnnotations);
    stream(c.PointSize3D, c.PointColors);
    MoveLineAnnotations(stream, x.LineAnnotations);
    MoveLineAnnotations(stream, z.LineAnnotations);
    stream(c.GraphAnnotationZ, c.AnnotationsAllMethods, c.AppendDirection);
}

// Data, numbers at the axes and scatter points.
void MoveDataSettings(StateStream &stream, SGraph3D &c)
{
    BoxAxis &x = c.Axes[DataX], &y = c.Axes[DataY], &z = c.Axes[DataZ];
    MethodOffers3D &methods = c.MethodMenuFlags3D;
    stream(methods.Line, methods.Point, methods.PointsLine, methods.WireFrame, methods.Surface,
           methods.Shading, methods.Contouring, methods.Pixels, c.PointDataLabels3D, c.SymbolSpacing,
           c.ExponentScaling, c.KeepMemoryDC);
    MoveCursors(stream, c);
    stream(c.AxisMarginPercent, c.UserChangesToDefaultSet, c.NoHelp, c.HelpFile, c.TitleHotSpots,
           c.TopLineHotSpots, c.BottomLineHotSpots);
    // A load fills PointSize3D here again, after MoveAxes has done so. Dropping either place would
    // shift everything that follows.
    stream(c.PointSize3D, // a second time
           c.ContourStartAtMin, c.BarsFromZero, c.ScatterPointSize, c.SubsetPointTypes, c.SubsetLineTypes);
    stream.WholeOnly(x.DoubleData, y.DoubleData, z.DoubleData);
    stream(x.UseDoubleData, y.UseDoubleData, z.UseDoubleData);
    for (BoxAxis *axis : {&x, &y, &z})
        stream(axis->NumbersNegated, axis->LabelMode, axis->MinorGridLines);
    stream(c.GridLineStyle3D, c.GraphAnnotationHotSpotFlags, c.ReservedFloats, x.Exponent, y.Exponent,
           z.Exponent, c.DefaultPlotSet3D.ShowDataLabels3D, c.CustomPlotSet3D.ShowDataLabels3D,
           c.DataLabelType3D, y.NullValue, x.NullValue, z.NullValue, c.AnimationInterval, c.ProjectionDepth,
           c.AltMethodSubsetCount, c.ShowRotationAngle);
}

// Decides after a load whether the exponent of one axis still applies. In range mode 0 the loaded
// ManualMin and ManualMax serve as the range. In other modes the data are asked if they came
// along. Without them, two fixed ends still serve as the range, but a free end leaves nothing to
// judge by.
void TakeLoadedExponent(SGraph3D &chart, DataCoordinate coordinate, StatePart part)
{
    BoxAxis &axis = chart.Axes[coordinate];
    const bool inPlace = chart.ScaleDataInPlace != 0, withData = part == StatePart::Full;
    Range values = {axis.ManualMin, axis.ManualMax};
    // This looks at the data of the chart, so it must run after they have been loaded, not while
    // the axes are read.
    if (axis.RangeMode != 0 && withData) // fixed ends are not those of the values
        values = RangesOfData(chart, chart)[coordinate];
    else if (axis.RangeMode != 0 && axis.RangeMode != BothFixed && chart.ExponentScaling && !inPlace)
        axis.Exponent = 0; // nobody knows the free one
    // NeedsExponent gets the exponent as it is now, which is 0 if the branch above has just
    // cleared it. It is asked only while ExponentScaling is on.
    axis.KeepLoadedExponent(inPlace, withData, chart.ExponentScaling && NeedsExponent(values, axis.Exponent));
}

} // namespace

// Runs in both directions. The common part goes first, then the fields of the 3-D chart in a fixed
// order, with newer ones behind version marks. A new field belongs at the end behind a higher
// version, because one put in between would move all that follow. Only a load goes on to the
// corrections at the end.
void SGraph3D::SerializeState(Archive &archive, StatePart part)
{
    RBaseEnt::SerializeState(archive, part);
    // The version is looked at after the common part has run. An empty state has no 3-D part, so
    // reading on would take bytes that are not there.
    if (archive.Version == EmptyStateVersion)
        return;

    StateStream stream(archive, part);
    BoxAxis &x = Axes[DataX], &y = Axes[DataY], &z = Axes[DataZ];
    stream(RotationAngle, RotationIncrement, AllowRotationAnimation, RotationAnimation, BoundingBoxMode,
           RotationDetail, ViewingHeight, HideContourOutline, VerticalScrollBar3D, HorizontalScrollBar3D,
           ChartCharset, Reserved2928, ClosedSurface, PolyMode, DefaultPlotSet3D.PlottingMethod3D,
           CustomPlotSet3D.PlottingMethod3D, DefaultPlotSet3D.AltPlottingMethod3D,
           CustomPlotSet3D.AltPlottingMethod3D, FloorColor3D, WallColor3D, x.NumberColor, y.NumberColor,
           z.NumberColor, x.Title, y.Title, z.Title);
    // PolyMode was exchanged just above, so a load already knows here whether polygons follow. It
    // has to stay ahead of them.
    if (PolyMode == HostPolygons)
        stream.WholeOnly(DataPolygons);
    MoveAxes(stream, *this);
    MoveDataSettings(stream, *this);
    stream(PageEnableFlags, MaxPrecisionOffered);
    MoveSwatches(stream, *this);

    // What follows a Since call belongs to states of that version or a later one, until the next
    // call raises the number.
    stream.Since(3002);
    stream(MinPointSpacing);
    stream.Since(3003);
    stream(ContourLegendScale, ContourBandTexts);
    stream.Since(3004);
    stream(FixedFontSize);
    stream.Since(3007);
    // An older state has no such colour and gets NoColor, with which the painter in Surface.cpp
    // uses the usual outline colour of the method.
    stream.OrElse(NoColor, SurfaceLineColor);
    stream(ShadedSurfaceOutline);
    stream.Since(3009);
    // Depends on the exponents that MoveDataSettings has exchanged. If a state older than 3009
    // has, say, exponent 3 on Y, its data count as scaled in place; with three zeros
    // ScaleDataInPlace keeps its value.
    const bool anyExponent = x.Exponent || y.Exponent || z.Exponent;
    stream.OrElse(anyExponent ? 1 : ScaleDataInPlace, ScaleDataInPlace);
    // Replaces what MoveDataSettings has read for this field, so it must come after that call.
    if (stream.IsLoading() && stream.Version() < 3009)
        UserChangesToDefaultSet = 1;
    stream.Since(3013);
    stream(GraphBorderStyle, DataClippingOff);
    MoveTextFactors(stream, *this);
    stream.Since(3017);
    stream.OrElse('|', CustomMenuSeparator);

    MoveFirstTable(stream, *this);
    stream.Since(3019);
    stream(SymbolOption, LegendLineSamples, LegendNoSymbolBox);
    stream.Since(3020);
    stream(LegendStyle, Reserved2976);
    stream.Since(3023);
    stream(PointColorSubsets, PointSymbolSubsets, PointSymbols);
    MoveOtherTables(stream, *this);
    MoveImageMargins(stream, *this);

    MenuOffers &offers = MenuItemSettings;
    stream.Since(3027);
    MovePieShadow(stream, *this);
    stream(AnnotationTextPlacement);
    MoveCommonOffers(stream, *this);
    stream(offers.GridLines, offers.PlotMethod, offers.GridInFront, offers.MarkDataPoints, offers.Annotations,
           offers.DataLabels, offers.BorderStyle, offers.ShowLegend, offers.LegendStyle,
           offers.TableAnnotations, offers.FixedFont, offers.ExtendYTicks, offers.ExtendPolarTicks);
    MoveDialogModes(stream, *this);
    stream(offers.BoundingBox, offers.Rotation, offers.Contour2D);
    MoveSingleBackgrounds(stream, *this);
    MoveBackgroundOffers(stream, *this);
    stream.Since(3031);
    stream(WireFrameColor, SurfaceColor, ExtraColor3D);
    stream.Since(3032);
    stream(PrintingStyleOffer);
    stream.Since(3035);
    stream(AnnotationSizeScale);

    MoveLabelPlacement(stream, *this);
    MoveExportDefaults(stream, *this);
    stream.Since(4006);
    stream.OrElse(1, AnnotationBackColor);
    stream.Since(4007);
    stream(x.NumberHotSpots, y.NumberHotSpots, z.NumberHotSpots);
    stream.Since(4011);
    stream(MouseWheelSetting, ReservedState2, XTickLimits.MaxGridLabels, ContourTickLimits.MaxGridLabels,
           LeftTickLimits[0].MaxGridLabels, LeftTickLimits[0].IntegerSteps, XTickLimits.IntegerSteps,
           ContourTickLimits.IntegerSteps);
    MoveShadows(stream, *this);
    stream.Since(4014);
    stream(PlotClipMargin);
    stream.Unused(3);
    MoveAnnotationFonts(stream, *this);
    MoveTablePlaces(stream, *this);
    MoveResolution(stream, *this);
    MoveCustomMenus(stream, *this);
    stream.Since(4021);
    stream(SegmentColorFromStart);
    stream.Since(4026);
    stream(ContourMaxDecimals);
    if (!stream.IsLoading())
        return;
    // Every setting that TakeLoadedExponent reads, from range modes to ScaleDataInPlace, has its
    // final value only now. CustomNumbers is cleared because the words that the host gave for the
    // numbers do not come from the state.
    for (const DataCoordinate axis : {DataX, DataY, DataZ}) {
        Axes[axis].CustomNumbers = 0;
        TakeLoadedExponent(*this, axis, part);
    }
}

// A 32-bit count, then the polygons as one block of memory. The layout of Polygon3D is thus part
// of the format: a changed or added field makes stored lists unreadable.
void PolygonList::Serialize(Archive &archive)
{
    auto count = std::int32_t(Polygons.size());
    archive.Exchange(count);
    if (archive.IsStoring()) {
        archive.Write(Polygons.data(), Polygons.size() * sizeof(Polygon3D));
        return;
    }
    // A negative count, such as -1, becomes an empty list. Cast to size_t as it is, it would ask
    // for an enormous one.
    count = std::max(count, 0);
    // Not in the stream, so a loaded list must not keep the value of the polygons that it
    // replaces.
    BacksUpward = false;
    // Has to stay before the allocation, which takes its size from the count just read.
    archive.CheckCount(std::uint64_t(count), sizeof(Polygon3D));
    Polygons.assign(size_t(count), {});
    if (count)
        archive.Read(Polygons.data(), Polygons.size() * sizeof(Polygon3D));
}
