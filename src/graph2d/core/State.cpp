// The part of the state stream that Graph, SGraph and PGraph share, and its continuation for the first two.
// Old files must stay readable: fields are only ever added, at the end of a version of their own.
#include "chart/state/StateStream.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/ScaledData.h"
#include "graph2d/core/Statistics.h"

#include <algorithm>

namespace {

// One routine both stores and loads, so the order of the arguments is the layout of the stream.
// Left and right scales don't follow the same pattern: the left title stands before its range, the
// right one behind it. Tidying that up would make stored charts load into the wrong fields.
void MoveAxis(StateStream &stream, BaseGrph &chart, size_t axis)
{
    PlotSet &host = chart.DefaultPlotSet, &user = chart.CustomPlotSet;
    AxisScale &left = chart.LeftAxis[axis], &right = chart.RightAxis[axis];
    DrawnScale &leftDrawn = chart.LeftDrawn[axis], &rightDrawn = chart.RightDrawn[axis];
    stream(host.AxisMethod[axis], user.AxisMethod[axis], host.ComparisonMethod[axis],
           user.ComparisonMethod[axis]);
    stream(left.ScaleControl, left.Exponent, left.Title, left.RangeMode, left.ManualMin, left.ManualMax);
    stream(chart.RightAxisSubsetCounts[axis], right.ScaleControl, right.Exponent, right.RangeMode,
           right.ManualMin, right.ManualMax, right.Title);
    stream(chart.AxisHighLowType[axis], chart.BarsFromZero[axis]);
    // Three values of the left scale come first, then the same three of the right one.
    for (AxisScale *scale : {&left, &right})
        stream(scale->ManualSpacing, scale->ManualMinorStep, scale->ManualMajorStep);
    stream(right.ForceShown, chart.ComparisonSubsetCounts[axis]);
    stream(leftDrawn.ZoomMin, leftDrawn.ZoomMax, rightDrawn.ZoomMin, rightDrawn.ZoomMax);
    stream(left.Display, right.Display, left.NumbersNegated, right.NumbersNegated, left.Color, right.Color,
           left.TickExtension, right.TickExtension);
}

// All 2-D types, every version.
void MoveSharedPart(StateStream &stream, BaseGrph &c)
{
    // This part has no version marks, so nothing can be added or moved here without shifting all
    // that follows in stored charts. New settings belong in the versioned parts that
    // SerializeState calls afterwards.
    PlotSet &host = c.DefaultPlotSet, &user = c.CustomPlotSet;
    AxisScale &bottom = c.XAxis, &top = c.TopXAxis;
    MethodOffers &offers = c.AllowMethod;
    stream(c.PointPage, host.RandomSubsetsToGraph, user.RandomSubsetsToGraph, host.TableAllSubsets,
           user.TableAllSubsets, host.RandomPointsToGraph, user.RandomPointsToGraph,
           c.DefaultStyleSet.GraphTableDisplay, c.CustomStyleSet.GraphTableDisplay, c.PointIndexX,
           host.PointsPerPage, user.PointsPerPage, c.GoToLastPointPage, host.PointLabelOrientation,
           user.PointLabelOrientation);
    // The number of axes is part of the layout too. Everything behind this loop starts where the
    // last axis ends, so a longer array would no longer match stored charts.
    for (size_t axis = 0; axis < c.LeftAxis.size(); ++axis)
        MoveAxis(stream, c, axis);
    stream(host.GridLines, user.GridLines, bottom.ScaleControl, bottom.Exponent, bottom.Title);

    stream(c.LimitZoneMode, c.UpperZone.Limit, c.LowerZone.Limit, c.UpperZone.Text, c.LowerZone.Text);
    stream(c.VertZoneMode, c.LeftZone.Limit, c.RightZone.Limit, c.LeftZone.Text, c.RightZone.Text);
    stream(c.PageSubsetList, host.ComparisonAsNormal, user.ComparisonAsNormal, host.RandomPointsOn,
           user.RandomPointsOn, c.NoStacking, c.NoSubsetScrolling, host.IncludeDataLabels,
           user.IncludeDataLabels, host.GridInFront, user.GridInFront);
    stream(bottom.RangeMode, bottom.ManualMin, bottom.ManualMax, c.DateZoomScroll);

    ValueAnnotations &atX = c.XAxisAnnotations, &atY = c.YAxisAnnotations;
    ValueAnnotations &across = c.HorzLineAnnotations, &down = c.VertLineAnnotations;
    stream.WholeOnly(c.DataPointLabels, atX.Texts, atY.Texts, across.Texts, down.Texts, across.Types,
                     down.Types, atX.Values, atY.Values, across.Values, down.Values, across.Colors,
                     down.Colors, atX.Colors, atY.Colors);
    // The layout has both arrays twice, and dropping the repetition would shift the point colors
    // and all that comes after them.
    stream.WholeOnly(across.Colors, down.Colors); // a second time
    stream.WholeOnly(c.PointColors, c.AxisSubsetCounts, c.GraphAnnotationAxes, across.Axes, down.Axes,
                     c.AxisProportions, c.ZoomAxes, c.ZoomAxisProportions, c.ExtraLegendAxes, c.XDataD,
                     c.YDataD);

    stream(c.AllowMethodMenu, offers.Histogram, offers.Bubble, c.BubbleSize, c.DataLabelsAllowed,
           bottom.ManualSpacing, bottom.ManualMinorStep, bottom.ManualMajorStep, c.PointLabelTarget,
           c.PointLabelMinPoints, c.NullValue, c.PointSize, offers.BestFitCurve, c.FitDegreeSetting,
           offers.Spline, c.CurveResolution, c.StackedMaxOverride, c.Reserved3407, c.PointChoiceRestricted,
           c.XLabelList, c.SubsetPointTypes, c.SubsetLineTypes);
    stream(c.ZoomDirection, c.Zoomed, c.XDrawn.ZoomMin, c.XDrawn.ZoomMax);
    stream(offers.Line, offers.Bar, offers.Point, offers.BestFitLine, offers.Area, offers.Stick,
           c.MonoSymbolSpacing, offers.BestFitLine2, offers.BestFitCurve2, offers.PointsSpline,
           offers.PointsLine, c.DataHotSpotLimit, c.MaxXGap, c.ScaledNullValue);
    // One place in the stream serves two settings, chosen by the chart type, so ObjectType must be
    // right before this line runs. Both fields must also keep one type: only then does the
    // conditional name the field itself, which loading has to write into, and not a temporary
    // copy.
    stream(c.ObjectType == QCGRAPH ? offers.HorzBarStacked : c.XZeroPad);
    // Goes by setting and not by annotation: Shown of all four sets, then HotSpots of all four.
    for (int ValueAnnotations::*setting : {&ValueAnnotations::Shown, &ValueAnnotations::HotSpots})
        stream(atX.*setting, atY.*setting, across.*setting, down.*setting);
    stream(c.AxisAnnotationTextSize, c.LineAnnotationTextSize, offers.HorzBar, c.KeepZoomOnEmpty,
           c.WaitCursorLimit, c.ComparisonPass, c.XNumbersUpward, c.LogDecadeTicks, c.BarWidth, c.XDataDouble,
           c.YDataDouble, c.DateTimeMode, c.LastSubsetsCount);

    stream(top.ScaleControl, top.Exponent, top.RangeMode, top.ManualMin, top.ManualMax, top.Title,
           top.ManualSpacing, top.ManualMinorStep, top.ManualMajorStep, top.ForceShown, c.TopXDrawn.ZoomMin,
           c.TopXDrawn.ZoomMax);
    stream(c.XAxisPositionsSwapped, c.YAxisPositionsSwapped, c.PointLabelPhase, bottom.Display, top.Display,
           c.GridLineStyle, bottom.Color, top.Color, c.Reserved3041, c.LegendFontScale, bottom.NumbersNegated,
           top.NumbersNegated, bottom.TickExtension, top.TickExtension, c.SeparatorStyleOrPolarAngle,
           c.MarginSample1, c.MarginSample2, c.MarginSample3, c.MarginSample4, c.AutoExponent);
}

// Old streams hold data that were divided by their powers of ten.
bool AnyExponent(const BaseGrph &c)
{
    // Looks at the exponents as they are now. While loading, that is of use only after
    // MoveSharedPart has filled them in; one scale with an exponent other than 0 is enough.
    bool any = false;
    VisitScales(c, [&any](const AxisScale &scale) { any |= scale.Exponent != 0; });
    return any;
}

// Versions up to 3017: settings of the axes, dates and backgrounds of bars.
void MoveAxisSettings(StateStream &stream, BaseGrph &c)
{
    stream(c.AxisGroupCounts, c.NoAreaEdgeLine, c.KeepMemoryDC);
    // The cursors are moved in full, to keep the place in the stream, and reset afterwards. Only
    // the separator survives loading, since the new value is built from the old one before it is
    // assigned.
    MoveCursors(stream, c);
    if (stream.IsLoading()) // a stored handle means nothing here
        c.CursorSettings = {1, 0, 0, 0, c.CursorSettings.Separator};
    stream(c.RangeMarginPercent, c.HighLowSubsetColors, c.StackedMinOverride);

    // Opens the fields of one version, which last until the next mark. The code behind a mark runs
    // for older streams as well, and the check for versions below 3009 further down depends on
    // that. A new field needs a new mark with a higher number, not a place among the existing
    // ones.
    stream.Since(3000);
    stream(c.BreakLineAtNulls, c.AllowMethod.Step, c.SubsetFitDegrees, c.VertZoomScroll,
           c.UserChangesToDefaultSet, c.NoHelp, c.HelpFile);
    // The shared part has these four under WholeOnly, and here they stand under SettingsOnly.
    // Whoever changes the type of one must look at both places.
    stream.SettingsOnly(c.AxisSubsetCounts, c.AxisProportions, c.ZoomAxes, c.ZoomAxisProportions);
    // All left scales come first, then all right ones: left 0, left 1 and so on, then right 0,
    // right 1. The tick styles and the expansion percentages below alternate instead, left 0,
    // right 0, left 1, right 1. The loops look alike but can't be merged or exchanged.
    for (auto *scales : {&c.LeftAxis, &c.RightAxis}) {
        for (AxisScale &scale : *scales)
            stream(scale.NumberTemplate);
    }
    stream(c.XAxis.NumberTemplate, c.TopXAxis.NumberTemplate, c.AreaPercent, c.TitleHotSpots,
           c.TopLineHotSpots, c.BottomLineHotSpots, c.XAxisHotSpots, c.AxisTitleHotSpots, c.NoQuickUpdate,
           c.MarkerScale, c.LegendLocation, c.FitRelativeToXMin, c.NoFlatSubsetList, c.ChartCharset,
           c.Reserved2928, c.GridNumberFit, c.Reserved3088);
    stream(c.ContourRangeMode, c.ContourMin, c.ContourMax, c.ContourManualStep, c.AllowMethod.ContourLines,
           c.AllowMethod.ContourColors, c.ContourLabelSpacing, c.AllowMethod.Ribbon,
           c.ContourBandsFromMinimum);
    for (auto *scales : {&c.LeftAxis, &c.RightAxis}) {
        for (AxisScale &scale : *scales)
            stream(scale.FractionSteps);
    }
    stream(c.DateInterval, c.DatePointsPerDay, c.DateStart, c.DailyWindowEnd, c.DailyWindowMode,
           c.LogDecadeLimit, c.GraphAnnotationHotSpotFlags, c.PlotClampMinX, c.PlotClampMaxX, c.SkipWeekends);
    stream(c.PageEnableFlags, c.GraphTableEnabled, c.MaxPrecisionOffered, c.MinimumPointPixels);
    MoveSwatches(stream, c);

    stream.Since(3001);
    stream(c.SubsetMethods);
    stream.Since(3002);
    stream(c.PointSkipDistance, c.XAxis.TickStyle, c.TopXAxis.TickStyle, c.StreamOnlyFlag, c.StackFromZData);
    // Here the sides alternate within each axis.
    for (size_t axis = 0; axis < c.LeftAxis.size(); ++axis)
        stream(c.LeftAxis[axis].TickStyle, c.RightAxis[axis].TickStyle);
    stream(c.BarPixelWidth);
    stream.Since(3003);
    stream(c.ContourLegendScale, c.ContourBandTexts);
    stream.Since(3004);
    stream(c.FixedFontSize, c.SeparatorHotSpots);
    stream.Since(3005);
    stream(c.DstEnabled);
    stream.Since(3006);
    stream(c.MinorSpacingRule);
    stream.Since(3007);
    // The first argument is what the fields get from streams that are too old to hold them.
    stream.OrElse(NoColor, c.BarBorderColor, c.HatchBackColor);
    stream(c.SubsetHatchStyles, c.PointHatchStyles);
    stream.Since(3009);
    // If an old stream has a power of ten on any scale, its data are already divided, so the chart
    // must go on in that mode: 25000 with exponent 3 lies there as 25. Without exponents the
    // setting is handed its own value and stays as it was. The exponents come from the shared
    // part, which therefore has to be moved first.
    stream.OrElse(AnyExponent(c) ? 1 : c.ScaleDataInPlace, c.ScaleDataInPlace);
    // Overrules what the fields of version 3000 have just brought, so it must stay behind them.
    if (stream.IsLoading() && stream.Version() < 3009)
        c.UserChangesToDefaultSet = 1;
    stream(c.LeftMarginFactor, c.RightMarginFactor, c.YNumberBandExtra);
    stream.Since(3010);
    stream(c.YTitlesAtTop, c.YGridNumberHotSpots, c.GridNumberHotSpots);
    stream.Since(3011);
    stream(c.GraphAspectRatio, c.ArrowSymbolOffset);
    stream.Since(3012);
    // Both arrays are walked with one index and alternate in the stream, so they need the same
    // length.
    for (size_t i = 0; i < c.ExtraAxes.size(); ++i)
        stream(c.ExtraAxes[i], c.ExtraTopAxes[i]);
    stream(c.DstStartRule, c.DstEndRule, c.DateTextStyle);
    stream.Since(3013);
    stream(c.GraphBorderStyle, c.DataClippingOff);
    stream.Since(3014);
    stream(c.DateLabelFlag, c.DateHourStyle, c.DateDayNameStyle, c.DateMonthNameStyle);
    MoveTextFactors(stream, c);
    stream.Since(3017);
    for (size_t axis = 0; axis < c.LeftAxis.size(); ++axis) {
        for (AxisScale *scale : {&c.LeftAxis[axis], &c.RightAxis[axis]})
            stream(scale->ExpandLowPercent, scale->ExpandShiftPercent);
    }
    // Charts from before version 3017 get the usual bar as their separator.
    stream.OrElse('|', c.CustomMenuSeparator);
}

// Versions 3018 to 3035: tables, legend, menus and backgrounds.
void MoveTablesAndMenus(StateStream &stream, BaseGrph &c)
{
    MoveFirstTable(stream, c);
    stream.Since(3019);
    stream(c.SymbolOption, c.KeepSubsetOrder, c.LegendLineSamples, c.LegendNoSymbolBox, c.FloatingBars);
    stream.Since(3020);
    stream.OrElse(0, c.LegendStyle);
    stream(c.Reserved2976, c.StreamOnlyValue, c.MultiAxisStyle, c.AuxLabelLists);
    stream.Since(3021);
    stream(c.MousePromptPlace);
    stream.OrElse(100, c.AxisSeparationPercent);
    // Checked only on loading. 0 and 300 are still accepted; -5 or 301 becomes 100, the same value
    // that older streams get.
    if (stream.IsLoading() && (c.AxisSeparationPercent < 0 || c.AxisSeparationPercent > 300))
        c.AxisSeparationPercent = 100;
    stream.Since(3023);
    stream(c.ZoomBoxInverted, c.PointColorSubsets, c.BarWidthInPixels, c.PointSymbolSubsets, c.PointSymbols,
           c.TickExtensionStyle, c.GridLineColor);
    MoveOtherTables(stream, c);
    // Has to follow the fields above, so that nothing loaded before this point leaves custom
    // numbers on a scale.
    if (stream.IsLoading())
        c.ForgetCustomNumbers();
    stream.Since(3025);
    stream(c.LineXPad, c.AreaXPad, c.BarXPad);
    MoveImageMargins(stream, c);
    Move2DOffers(stream, c);

    stream.Since(3029);
    // Gradients and bitmaps go in the order desk, axes, table. The names of the bitmaps follow
    // separately below, behind the JPEG quality, in the same order; the two sequences must stay in
    // step.
    MoveBackground(stream, c.DeskGradient, c.DeskBitmap);
    for (size_t axis = 0; axis < c.AxisGradient.size(); ++axis)
        MoveBackground(stream, c.AxisGradient[axis], c.AxisBitmap[axis]);
    MoveBackground(stream, c.TableGradient, c.TableBitmap);
    stream(c.Reserved2683, c.Reserved2684, c.Reserved2685, c.JpegQuality);
    MoveBitmapName(stream, c.DeskBitmap);
    for (BackgroundBitmap &bitmap : c.AxisBitmap)
        MoveBitmapName(stream, bitmap);
    MoveBitmapName(stream, c.TableBitmap);
    MoveBackgroundOffers(stream, c);
    stream.Since(3032);
    stream(c.PrintingStyleOffer);
    stream.Since(3033);
    stream(c.TableValueText, c.PointLabelSizingText);
    stream.Since(3034);
    stream(c.QuickHorizontalRepaint);
    MoveUnitPrefixes(stream, c);
    stream.Since(3035);
    stream(c.YNumberGap, c.XNumberBandExtra, c.XNumberGap, c.AnnotationSizeScale, c.UseVisibleLists);
}

// Versions from 4000 on: labels, exports, tick rules.
void MoveLaterSettings(StateStream &stream, BaseGrph &c)
{
    // The helpers move fields of the same stream, so their calls are as much a part of the order
    // as the lines between them.
    MoveLabelPlacement(stream, c);
    MoveExportDefaults(stream, c);
    stream.Since(4006);
    stream.OrElse(1, c.AnnotationBackColor);
    stream.Since(4008);
    stream(c.SavedRange1, c.SavedRange2, c.SavedRange3, c.SavedRange4);
    stream.Since(4009);
    stream(c.MinimumFontStep);
    stream.Since(4010);
    stream(c.DataTableSizeFactor);
    stream.Since(4011);
    stream(c.MouseWheelSetting, c.ReservedState2, c.XTickLimits.MaxGridLabels, c.TopXTickLimits.MaxGridLabels,
           c.ContourTickLimits.MaxGridLabels);
    // Axis by axis, left before right, and the label limits of both sides before their integer
    // steps. The X and contour scales have the two settings in separate calls around this loop.
    for (size_t axis = 0; axis < c.LeftTickLimits.size(); ++axis) {
        TickLimits &left = c.LeftTickLimits[axis], &right = c.RightTickLimits[axis];
        stream(left.MaxGridLabels, right.MaxGridLabels, left.IntegerSteps, right.IntegerSteps);
    }
    stream(c.XTickLimits.IntegerSteps, c.TopXTickLimits.IntegerSteps, c.ContourTickLimits.IntegerSteps);
    MoveShadows(stream, c);
    stream(c.MultiLinePointLabels, c.DataTableSizeFactor); // the factor a second time
    stream.Since(4012);
    stream(c.PlotClipMargin);
    stream.Since(4014);
    // Places in the layout that no field takes. Without this call the fonts and all that follows
    // would be read from the wrong position.
    stream.Unused(3);
    MoveAnnotationFonts(stream, c);
    MoveTablePlaces(stream, c);
    stream.Since(4018);
    stream(c.TableAreaGridLines);
    MoveResolution(stream, c);
    stream(c.TableDataBold, c.TableDataItalic, c.TableDataUnderline);
    MoveCustomMenus(stream, c);
    stream.Since(4021);
    stream(c.SegmentColorFromStart);
    stream.Since(4024);
    // Older charts knew one missing value for all coordinates, so Z takes over NullValue. The
    // shared part has loaded that by now.
    stream.OrElse(c.NullValue, c.ZNullValue);
    // Done for every loaded stream, whatever its version.
    if (stream.IsLoading()) {
        c.ExtraXCustomNumbers.fill(0);
        c.ExtraTopXCustomNumbers.fill(0);
    }
    stream.Since(4025);
    stream(c.ContourLineLegend);
    stream.Since(4026);
    stream(c.ContourMaxDecimals);
}

// A zoom keeps at most six axes; one that a damaged stream invents is none.
void CheckZoomAxes(BaseGrph &c)
{
    // With six axes the list {0, 2} stays and {0, 6} is dropped as a whole. The comparison is
    // unsigned, so a stored -1 turns into a huge number and fails as well. An empty list passes.
    const int axes = int(c.LeftAxis.size());
    const auto exists = [axes](std::uint32_t axis) { return axis < std::uint32_t(axes); };
    if (c.ZoomAxes.GetSize() <= axes && std::ranges::all_of(c.ZoomAxes, exists))
        return;
    // The proportions belong to the listed axes and can't stay without them.
    c.ZoomAxes.RemoveAll();
    c.ZoomAxisProportions.RemoveAll();
}

// Charts are stored with the names of their subsets, also while the bands of contours are listed.
class NamesInPlace {
public:
    // The three members are copied before the body runs, and only then are the bands taken out of
    // the chart. The copies therefore hold the listed state that the destructor puts back.
    explicit NamesInPlace(BaseGrph &target)
        : chart(target), labels(target.SubsetLabels), order(target.LegendSubsets), behind(target.BehindBands)
    {
        chart.UnlistContourBands();
    }
    // Runs when the scope in SerializeState ends, also if storing throws, so that storing leaves
    // the chart as it was.
    ~NamesInPlace()
    {
        chart.SubsetLabels = std::move(labels);
        chart.LegendSubsets = std::move(order);
        chart.BehindBands = std::move(behind);
    }
    NamesInPlace(const NamesInPlace &) = delete;
    NamesInPlace &operator=(const NamesInPlace &) = delete;

private:
    BaseGrph &chart;
    NCLabelArray labels;
    NCUIntArray order;
    decltype(BaseGrph::BehindBands) behind;
};

// By this a stored chart tells the host's dates from its own.
class HostDatesOnce {
public:
    // The swap leaves the chart with an empty date array while the stream is written, so repeated
    // dates are not stored. On loading nothing is swapped.
    HostDatesOnce(BaseGrph &target, bool isStoring) : dates(target.XDataD)
    {
        if (isStoring && RepeatsHostDates(target))
            std::swap(dates, kept);
    }
    ~HostDatesOnce()
    {
        // What was kept doubles as the flag: it is empty unless the constructor has swapped, and
        // then the chart's array must not be touched, as it may have just been loaded.
        if (!kept.IsEmpty())
            std::swap(dates, kept);
    }
    HostDatesOnce(const HostDatesOnce &) = delete;
    HostDatesOnce &operator=(const HostDatesOnce &) = delete;

private:
    // A reference to the chart's own array, so the chart must outlive this object.
    NCDoubleArray &dates;
    NCDoubleArray kept;
};

} // namespace

// Moves the base part, then the shared 2-D part, then the versioned settings, with the same calls
// for both directions. Only loading goes on after that, to check the result and to work out what
// the stream doesn't say outright.
void BaseGrph::SerializeState(Archive &archive, StatePart part)
{
    if (archive.IsStoring()) {
        // The names need their places only while the base part is written, so the bands are listed
        // again before the 2-D part follows.
        const NamesInPlace names(*this);
        RBaseEnt::SerializeState(archive, part);
    } else {
        // Here the bands are not listed again afterwards, unlike when storing.
        UnlistContourBands();
        RBaseEnt::SerializeState(archive, part);
    }
    // Such a stream ends with the base part. Reading on would take fields that it doesn't have.
    if (archive.Version == EmptyStateVersion)
        return;
    StateStream stream(archive, part);
    // Must exist before the shared part, which moves the X dates, and lives until the function
    // returns, which gives them back.
    const HostDatesOnce dates(*this, archive.IsStoring());
    MoveSharedPart(stream, *this);
    // Streams of the unsigned version end here, and PGraph continues with settings of its own.
    if (archive.Version != UnsignedStateVersion && ObjectType != QCPGRAPH) {
        MoveAxisSettings(stream, *this);
        MoveTablesAndMenus(stream, *this);
        MoveLaterSettings(stream, *this);
    }
    if (!stream.IsLoading())
        return;
    // All fields are loaded at this point. The steps below need them together: recognizing added
    // subsets compares names, point labels and the counts of the first axis.
    CheckZoomAxes(*this);
    RecognizeAddedSubsets(*this, part);
    RecognizeMadeDates(*this);
    if (ObjectType != QCPGRAPH) // whose settings go on
        TakeLoadedExponents(*this, part);
}

void BaseGrph::ForgetCustomNumbers()
{
    // Reaches the scales that VisitScales goes through. The numbers of the extra X axes are kept
    // in arrays of their own, which MoveLaterSettings clears.
    VisitScales(*this, [](AxisScale &scale) { scale.CustomNumbers = 0; });
}
