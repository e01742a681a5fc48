// What Graph, SGraph and PGraph have beyond every chart: stacked axes, value scales, plotting methods, dates
// and annotations. Fields marked "computed" are results of the last reinitialisation or image build.
#pragma once

#include "chart/ChartRecord.h"
#include "chart/axes/AxisExponent.h"
#include "chart/figures/LineAnnotations.h"
#include "graph2d/core/DateData.h"

#include <optional>

// One value scale: the bottom or top X axis, or the left or right scale of one axis. Kept by axis number.
struct AxisScale : AxisExponent {
    std::string Title; // axis title
    // Texts around the numbers and a digit pattern, split by the separator character
    std::string NumberTemplate;
    // 0 ticks, numbers, title; 1 no numbers; 2 no title; 3 ticks only; 4 title only; 5 hidden; 6 numbers at
    // the graph edge (Y)
    int Display = 0;
    COLORREF Color = 1; // numbers and title; 1 desk foreground
    // Numbers with the sign reversed; bottom X of a PGraph: angles run clockwise
    int NumbersNegated = 0;
    int CustomNumbers = 0; // each number is offered to the host (0xF8B)
    int TickStyle = 0;     // ticks 0 inside, 1 outside, 2 no minor ones
    int TickExtension = 0; // minor ticks run across the graph as grid lines
    // Right scales and top X: shown without subsets, mirroring the other side; major ticks start on the
    // axis line
    int ForceShown = 0;
    int ScaleControl = 1;   // 0 automatic, 1 linear, 2 logarithmic
    int RangeMode = 0;      // 0 automatic, 1 manual minimum, 2 manual maximum, 3 both
    double ManualMin = 0;   // manual end; receives the computed one while it is not fixed
    double ManualMax = 100; // manual end; receives the computed one while it is not fixed
    // The host gives the steps; otherwise the computed steps are written back into them
    int ManualSpacing = 0;
    double ManualMajorStep = 1.0; // axis units; 0 or less becomes 1.0
    double ManualMinorStep = 1.0; // axis units; 0 or less becomes 1.0
    int FractionSteps = 0;        // Y scales: steps and numbers in halves to 64ths
    int ExpandLowPercent = 0;     // Y scales: share of the axis that its data take; 0 all
    int ExpandShiftPercent = 0;   // Y scales: share left below the data
    double RangeMin = 1.0;        // computed range; in log10 units while Log is set
    double RangeMax = 100;        // computed range
    int Log = 0;                  // computed: the range is logarithmic
    // Computed. Left scales: the range of the data before zones and margins; X axes: the range before it gets
    // room for bars
    double SavedMin = 0;
    double SavedMax = 100;
    NumberLayout Numbers; // computed
};

// Values of PlotSet.GridLines. Lines of an axis are those through its numbers.
enum GridLineCode : int { AllGridLines = 0, YGridLines = 1, XGridLines = 2, NoGridLines = 3 };
constexpr bool ShowsYGrid(int gridLines)
{
    return gridLines == AllGridLines || gridLines == YGridLines;
}
constexpr bool ShowsXGrid(int gridLines)
{
    return gridLines == AllGridLines || gridLines == XGridLines;
}

// Values of PolarMode.
enum PolarModeCode : int { PolarView = 0, SmithView = 1, StackedPolarView = 2, MirroredSmithView = 3 };
constexpr bool IsSmith(int polarMode)
{
    return polarMode == SmithView || polarMode == MirroredSmithView;
}

// What a user may change on the 2-D types only. Held three times: DefaultPlotSet, CustomPlotSet,
// WorkingPlotSet.
struct PlotSet {
    // Subsets to show; while subsets scroll: those that stay. The working copy stays empty, see
    // SubsetsInUse
    NCUIntArray RandomSubsetsToGraph;
    // Points to show. The working copy stays empty, see VisiblePointList
    NCUIntArray RandomPointsToGraph;
    // That list replaces paging; methods 8 and 13 fit the shown points only
    int RandomPointsOn = 0;
    int PointsPerPage = 0; // points shown at once; 0 all
    // 0 automatic, 1 vertical, 2 horizontal, 3 slanted; SGraph, PGraph: not 0 turns the X numbers
    int PointLabelOrientation = 0;
    std::array<int, 6> AxisMethod{};       // plotting method of each axis
    std::array<int, 6> ComparisonMethod{}; // method of its comparison subsets
    int ComparisonAsNormal = 0;            // comparison subsets are drawn like the others
    int IncludeDataLabels = 0;             // points get labels; 0 while DataLabelsAllowed is 0
    int TableAllSubsets = 0;               // the data table lists 0 the drawn subsets, 1 all
    int GridLines = AllGridLines;          // GridLineCode
    int GridInFront = 0;                   // the grid is drawn over the data; PGraph: radius labels are shown
};

struct LimitZone {
    double Limit = 0;  // where it begins
    double Factor = 1; // by which that has followed the data since the host gave it
    std::string Text;  // caption
    int Shown = 0;     // computed: it lies in the range and is drawn
};

// The method is offered.
struct MethodOffers {
    int Line = 1;           // lines
    int Step = 0;           // steps
    int Bar = 1;            // bars
    int HorzBar = 0;        // 0 with more than one axis
    int HorzBarStacked = 0; // stacked horizontal bars
    int Point = 1;          // points
    int Area = 1;           // areas
    int Ribbon = 0;         // ribbons
    int Spline = 1;         // splines
    int Stick = 1;          // SGraph
    int Histogram = 0;      // 0 with more than one axis
    // SGraph, PGraph; ranges then take in the Z values; 0 with more than one axis
    int Bubble = 0;
    int PointsLine = 1;    // points and line
    int PointsSpline = 1;  // points and spline
    int BestFitLine = 1;   // points and best fit line
    int BestFitLine2 = 1;  // over the shown points
    int BestFitCurve = 1;  // points and best fit curve
    int BestFitCurve2 = 1; // over the shown points
    int ContourLines = 0;  // SGraph; also switches the contour scale and its legend on
    int ContourColors = 0; // the same
};

// Logical units.
struct SeparatorDragLimits {
    int UpperLimit = 0; // highest place of the separator
    int LowerLimit = 0; // lowest place of the separator
    int Separator = 0;  // its index
    int BelowBand = 0;  // drawing position of the band below
    int Group = 0;      // axis group
};

struct AxisGap {
    int Start = 0; // y where it begins
    int End = 0;   // y where it ends
};

// Sizes across the axis, from outside: title, numbers, ticks.
struct AxisStrips {
    int Title = 0;  // axis title
    int Labels = 0; // numbers or labels
    int Ticks = 0;  // tick marks
};

// The dates that the chart has made for its points.
struct DatesMade {
    DateSequence Points, Following; // from the first point on, and behind the last one
    double StartLeft;               // DateStart since then
    int Appended = 0;               // of the last points the host may still append dates of its own
};

// What the chart has changed on the first axis when it added subsets of its own.
struct AddedSubsets {
    struct Count {
        int Before = 0, After = 0;
        bool IsFromHost = false; // which has given the number since
    };
    int SubsetCount = 0; // with the added ones, or as the settings were loaded; 0 otherwise
    Count Comparison, Right;
    // Before Pareto curves; their labels are empty without any
    NCLabelArray PointLabels, SortedPointLabels;
    AxisScale RightScale;
};

// Where a subset belongs.
struct SubsetRole {
    int Axis = -1;        // axis number; -1 none
    bool Right = false;   // measured by the right scale
    bool TopX = false;    // measured by the top X axis
    bool Special = false; // a comparison or right-hand subset, which statistics and stacks leave out
};

struct Graph2DRecord {
    // Stacked axes. By axis: the index is the axis number. By position: the index is the place i among the
    // drawn axes, where VisibleAxes is the axis.
    // Number of subsets on each axis, in axis order; empty: one axis with all; at most six entries
    NCUIntArray AxisSubsetCounts;
    // Height share of each axis (or group), from the host; shares 0.05-0.95, sum 0.99-1.01
    NCFloatArray AxisProportions;
    NCFloatArray DrawnAxisProportions;               // computed: share of each drawn axis
    NCUIntArray VisibleAxes;                         // computed: axes that show a subset, in order
    std::array<NCUIntArray, 6> AxisSubsetLists{};    // computed, by axis: subsets of the axis
    std::array<NCUIntArray, 6> VisibleAxisSubsets{}; // computed, by position: those shown now
    std::array<int, 6> RightAxisSubsetCounts{}; // by axis: how many of its last subsets use the right scale
    std::array<NCUIntArray, 6> RightAxisSubsetLists{}; // computed, by axis: those subsets
    std::array<int, 6> ComparisonSubsetCounts{};       // by axis: how many before them are comparison subsets
    // Computed, by axis: comparison and right-hand subsets; statistics skip them
    std::array<NCUIntArray, 6> SpecialSubsetLists{};
    // Computed, by position: drawn subsets that are no comparison subsets
    std::array<int, 6> MainSubsetCount{};
    int LastSubsetsCount = 0; // how many of the chart's last subsets use the top X axis
    NCUIntArray LastSubsets;  // computed: those subsets
    // Axis that the per-axis properties address; 0 again at ReinitializeCustoms; not in the stream
    int WorkingAxis = 0;
    int MultiAxisStyle = 0; // 0 grouped together, 1 separated
    // Gap of separated axes in percent of the text height; outside 0-300 it becomes 100
    int AxisSeparationPercent = 100;
    // Line between axes: 0 none, 1 thin, 2 thick, 3 double, 4 also repeats the X ticks; PGraph: screen
    // angle of data angle 0, degrees
    int SeparatorStyleOrPolarAngle = 0;
    // Consecutive axes that share one band; empty every axis has its own
    NCUIntArray AxisGroupCounts;
    std::array<NCUIntArray, 6> AxisGroupLists{};   // computed: axes of each group
    NCUIntArray VisibleGroups;                     // computed: groups with a shown axis
    std::array<NCUIntArray, 6> VisibleGroupAxes{}; // computed: their shown axes
    std::array<NCLabelArray, 6> AuxLabelLists{};   // by axis: kept in the stream only

    // Value scales
    AxisScale XAxis;                        // bottom X axis
    AxisScale TopXAxis;                     // top X axis
    std::array<AxisScale, 6> LeftAxis{};    // left scales, by axis number
    std::array<AxisScale, 6> RightAxis{};   // right scales, by axis number
    DrawnScale TopXDrawn;                   // the top X axis as drawn; the bottom one is RBaseEnt's XDrawn
    std::array<DrawnScale, 6> LeftDrawn{};  // left scales as drawn, by drawing position
    std::array<DrawnScale, 6> RightDrawn{}; // right scales as drawn, by drawing position
    int XAxisPositionsSwapped = 0;          // bottom and top X axis change places
    int YAxisPositionsSwapped = 0;          // left and right scales change sides
    int AutoExponent = 1;                   // automatic power-of-ten exponents
    std::vector<SubsetRole> ScaledRoles;    // computed: those whose data were divided in place, by subset
    int RangeMarginPercent = 5;             // margin of automatic ranges, percent of their width
    // Ranges follow the subsets and points in view; computed by every image build
    int UseVisibleLists = 0;
    // Crowding is judged by the minor step; Y numbers are drawn rotated
    int MinorSpacingRule = 0;
    int LogDecadeTicks = 1; // logarithmic axes step by decades
    int LogDecadeLimit = 0; // minor marks only on fewer decades than this; 0 or less becomes 7
    std::array<int, 6> BarsFromZero = {1, 1, 1, 1, 1, 1}; // by axis: bars and areas grow from the zero line
    int XZeroPad = 0;       // X numbers padded with zeros; station form while vertical
    int XNumbersUpward = 0; // rotated X numbers read upward

    // While SubsetLabels and LegendSubsets list the bands of contours: these bands, and what was there before
    struct {
        NCLabelArray Bands, Names;
        NCUIntArray BandOrder, NameOrder;
    } BehindBands;

    // Extra X axes of an SGraph
    std::array<ExtraAxisRec, 5> ExtraAxes{};          // below the graph
    std::array<ExtraAxisRec, 5> ExtraTopAxes{};       // above the graph
    std::array<std::string, 5> ExtraAxisFormats{};    // number templates, taken from the records
    std::array<std::string, 5> ExtraTopAxisFormats{}; // number templates, taken from the records
    // Numbers are offered to the host; the sixth entry is only stored
    std::array<int, 6> ExtraXCustomNumbers{};
    std::array<int, 6> ExtraTopXCustomNumbers{};   // the same above the graph
    std::array<DrawnScale, 5> ExtraDrawn{};        // as drawn
    std::array<DrawnScale, 5> ExtraTopDrawn{};     // as drawn
    std::array<NumberLayout, 5> ExtraNumbers{};    // computed
    std::array<NumberLayout, 5> ExtraTopNumbers{}; // computed

    // Contour scale
    int ContourRangeMode = 0;     // as AxisScale.RangeMode
    double ContourMin = 0;        // manual minimum
    double ContourMax = 100;      // manual maximum
    double ContourManualStep = 0; // step of the bands; 0 automatic
    double ContourRangeMin = 0;   // computed
    double ContourRangeMax = 0;   // computed
    DrawnScale ContourDrawn;      // its steps, decimals and format
    // Bands and ticks count from the minimum, not from multiples of the step
    int ContourBandsFromMinimum = 0;
    int ContourLabelSpacing = 0; // spacing of the labels on contour lines, 0-9

    // Limit zones
    int LimitZoneMode = 0; // 0 none, 1 upper, 2 lower, 3 both; 0 with more than one axis
    int VertZoneMode = 0;  // the same for left and right; no property
    LimitZone UpperZone;   // over the upper limit
    LimitZone LowerZone;   // under the lower limit
    LimitZone LeftZone;    // left of the left limit
    LimitZone RightZone;   // right of the right limit

    // Data
    int PointIndexX = 1;        // X positions are point numbers; 1 also when there are no X data
    int XDataDouble = 0;        // X values are in XDataD
    int YDataDouble = 0;        // Y values are in YDataD
    NCDoubleArray XDataD;       // X values in double precision
    NCDoubleArray YDataD;       // Y values in double precision
    double NullValue = 0;       // a Y value that means: no data
    double ScaledNullValue = 0; // the same for X
    double ZNullValue = 0;      // the same for Z, SGraph
    // 1 appended points enter at the end and the oldest leave; 0 they enter at the beginning
    int AppendDirection = 1;
    int NoQuickUpdate = 0;             // appending Y values to a Graph does not redraw it
    NCUIntArray AutoStatCodes;         // statistical subsets still to be made; emptied then
    AddedSubsets Added;                // those that were made; not in the stream
    NCUIntArray FlatSubsets;           // computed: subsets whose values are all equal
    int NoFlatSubsetList = 0;          // that list is not built
    int StackedAxis = 0;               // computed: axis that stacks
    int StackedSide = 0;               // computed: 0 none, 1 left, 2 right scale
    int StackedPercentSide = 0;        // computed: the same while it stacks to 100 percent
    std::vector<double> StackedTotals; // computed: stacked total of each point
    double StackedRangeMin = 1.0;      // computed
    double StackedRangeMax = 100;      // computed
    double StackedMinOverride = 0;     // fixed end of the stacked range; 0 none
    double StackedMaxOverride = 0;     // fixed end of the stacked range; 0 none
    int NoPercentStacking = 0;         // computed: a stacked value is negative
    int RoomForBubbles = 0;            // computed: the ranges of the scales have it
    double HalfXSpacing = 0;           // computed, SGraph: half the usual distance of the bars that it shows
    double HalfTopXSpacing = 0;        // computed: the same for the top X axis, in its unit
    int BarsByTopX = 0;                // computed: only the top X axis has bars in view
    int HistogramMode = 0;             // computed: the first axis draws a histogram
    int HistogramBins = 0;             // computed: number of bins
    double HistogramBinWidth = 0;      // computed
    int HistogramTop = 0;              // computed: largest bin count + 1
    // Computed: values in each bin, a block for each subset in use. While the histogram is shown, hosts read
    // them as Z data
    NCFloatArray HistogramCounts;

    // Plotting methods
    PlotSet DefaultPlotSet; // the host's settings
    PlotSet CustomPlotSet;  // the user's settings
    PlotSet WorkingPlotSet; // the set in effect
    // Method of each subset, + 1000 right scale, + 2000 right and top, + 3000 top X; 999 not drawn; empty
    // per-axis methods
    NCUIntArray SubsetMethods;
    std::array<int, 6> AxisHighLowType{}; // by axis: 1-2 high/low, 3 with close, 4 with open, 5 candle stick
    int NoStacking = 1;                   // stacked methods are neither offered nor kept on a Graph
    int KeepSubsetOrder = 0;              // subsets with own methods keep their order
    bool AxesKept = false;                // computed: the last image has the axes of the one before
    int ComparisonPass = 0;               // the image build is drawing the comparison subsets
    int AllowMethodMenu = 1;              // the method menu is offered, with one axis only
    MethodOffers AllowMethod;             // methods in it

    // How the data is drawn
    int PointSize = 1;          // symbols and lines: 0 small, 1 medium, 2 large, 3 tiny points
    int MarkerScale = 0;        // 0-2, each step an eighth larger
    int MinimumPointPixels = 0; // least device size of symbols, 0-3; 0 none
    int ArrowSymbolOffset = 0;  // arrow symbols are shifted so that the tip marks the point
    int MonoSymbolSpacing = 8;  // spacing of symbols along monochrome lines, 0-9
    // Points nearer than a tenth of this to the last one are skipped, logical units
    int PointSkipDistance = 3;
    double MaxXGap = 1e37;        // a larger step in X starts a new line
    int BreakLineAtNulls = 0;     // missing points break the line; 0 joins across them
    int CurveResolution = 2;      // samples of curves: 0 300, 1 500, 2 900, 3 1200, 4 2400, 5 4800
    int FitDegreeSetting = 0;     // degree of fitted curves minus 2
    NCUIntArray SubsetFitDegrees; // degree of each subset; 0 by FitDegreeSetting
    int FitRelativeToXMin = 0;    // curves are fitted on X minus the axis minimum
    // Coefficients of the last fitted curves, ten per subset, power 0 first
    std::array<std::array<double, 10>, 14> FitCoefficients{};
    // Bar width in point spacings; 0 automatic; else kept within 0.25-1.5
    double BarWidth = 0;
    int BarWidthInPixels = 0;          // bars are BarPixelWidth wide
    int BarPixelWidth = 16;            // device pixels; high-low figures: 1/5000 of the image width
    COLORREF BarBorderColor = NoColor; // outline of bars; -1 the bar's colour
    NCUIntArray PointHatchStyles;      // fill of each cell's bar: 0-5 a hatch, else solid
    int FloatingBars = 0;              // bars run from the Z value to the Y value
    int StackFromZData = 0;            // stacks start at the Z value
    int AreaPercent = 0;               // most visible points drawn with the 3-D effect; 0 becomes 100
    int NoAreaEdgeLine = 0;            // areas have no line along their top
    int HighLowSubsetColors = 0;       // high-low bodies take the colours of the other subsets
    int BubbleSize = 1;                // 0 small, 1 medium, 2 large
    // Labels of points: 0 none, 1 X and Y, 2 point label, 3 DataPointLabels
    int DataLabelsAllowed = 1;
    NCLabelArray DataPointLabels;  // text of each cell
    int DataHotSpotLimit = 900000; // more values than this get no hot spots
    int DataHotSpotsAllowed = 0;   // computed for the image
    int WaitCursorLimit = 10000;   // more values than this show the wait cursor
    // Plotted positions are kept within these four, logical units; set by every build
    float PlotClampMinX = -10000.0f;
    float PlotClampMaxX = 15000.0f;  // right limit
    float PlotClampMinY = -10000.0f; // top limit
    float PlotClampMaxY = 15000.0f;  // bottom limit

    // Point axis of a Graph
    NCUIntArray XLabelList;       // allowed steps between labelled points
    int PointLabelTarget = 10;    // wanted number of labels
    int PointLabelMinPoints = 25; // fewer points are all labelled
    int PointLabelPhase = 0;      // shifts the labelled points
    float LineXPad = 0.5f;        // room at both ends for lines and points, in point spacings
    float AreaXPad = 0;           // the same for areas
    float BarXPad = 0.5f;         // the same for bars

    // Dates on the X axis
    int DateTimeMode = 0; // X values are serial dates of this convention (1-3); 0 numbers
    // Graph: date of the first point; its time of day starts the daily window
    double DateStart = 0;
    // Not in the stream
    std::optional<DatesMade> MadeDates;
    int DateInterval = 0;     // minutes between points; -1 day, -2 week, -3 month
    int DatePointsPerDay = 0; // points per day of an interval in minutes
    int SkipWeekends = 0;     // automatic dates leave out Saturdays and Sundays
    enum { WithStartDate = 0, WithoutStartDate = 1, TwoDateRows = 2 };
    int DateLabelFlag = WithStartDate; // two rows: no dates at midnight and no am or pm
    int DateHourStyle = 0;             // 1 12 hours without am or pm, 2 24 hours
    int DateDayNameStyle = 0;          // 0 three letters, 1 one letter, 2 none, 3
    int DateMonthNameStyle = 0;        // 1 one letter, else three
    int DateYearStyle = 0;             // 1 two digits, 2 none
    int DateTextStyle = 0;             // not 0: prompts and exports show seconds
    int DstEnabled = 0;                // labels follow daylight saving
    // When daylight saving starts and ends; the week of the month stands in day, 5 is the last
    DateTimeRec DstStartRule = {4, 1, 0, 2, 0, 0, 0, 0};
    DateTimeRec DstEndRule = {10, 5, 0, 2, 0, 0, 0, 0};
    int DailyWindowMode = 0;        // hours outside the daily window are left out
    double DailyWindowEnd = 0;      // end of the window, fraction of a day
    int DailyWindowStartHour = 0;   // computed
    int DailyWindowStartMinute = 0; // computed
    int DailyWindowEndHour = 0;     // computed
    int DailyWindowEndMinute = 0;   // computed
    double DailyGap = 0;            // computed: part of a day that is left out
    int FirstSunday = 0;            // computed: day from which weekends are left out; 0 none
    double FirstOpenDay = 0;        // computed: day of the first date, before the range gets its margin
    double LastOpenDate = 0;        // computed: the last date, too
    double CompressedXMax = 0;      // computed: end of the axis without them
    double WindowDrawMin = 0;       // computed: drawn range of such an axis
    double WindowDrawMax = 100;     // computed: drawn range of such an axis

    // Annotations along axes and lines
    ValueAnnotations XAxisAnnotations;    // at X values
    ValueAnnotations YAxisAnnotations;    // at values of the first left scale
    ValueAnnotations HorzLineAnnotations; // lines across at Y values
    ValueAnnotations VertLineAnnotations; // lines down at X values
    int AxisAnnotationTextSize = 75;      // percent of the chart text; kept within 20-500
    int LineAnnotationTextSize = 75;      // percent of the chart text; kept within 20-500
    NCUIntArray GraphAnnotationAxes;      // axis of each graph annotation; missing 0
    NCUIntArray ExtraLegendAxes;          // axis of each legend entry of the host; missing 0

    // Paging
    const NCUIntArray *SubsetsInUse = nullptr;      // subsets to show: a page, the host's list or all
    const NCUIntArray *TableSubsetsInUse = nullptr; // subsets in the data table
    NCUIntArray PageSubsetList;                     // computed: subsets of the page
    NCUIntArray PagePointList;                      // computed: points of the page
    NCUIntArray SubsetPageStarts;                   // computed: first subset of every position
    int NoSubsetScrolling = 0; // subset scrolling is not offered; 1 with more than one axis
    // 1-based number of the first point shown; setting it clears PointScrollPosition
    int PointPage = 1;
    int GoToLastPointPage = 0;      // starts with the last points
    int PointScrollPositions = 0;   // positions of the horizontal scroll bar
    int PointScrollScale = 1;       // points per position; more than 1 beyond 32000 positions
    int PointScrollPosition = 0;    // current position while that scale is above 1
    int QuickHorizontalRepaint = 0; // a page of points redraws the data only
    int ScrollGuard = 0;            // the host hears of a scroll; others are ignored until it is done
    int PointChoiceRestricted = 0;  // the Points page shows its first 15 points only

    // Zoom
    enum { ZoomAcross = 1, ZoomUp = 2 };
    int ZoomDirection = 0; // their sum; 0 no zoom box
    int Zoomed = 0;        // a zoom is in effect
    // Not 0: a zoom may leave no subset, and a box is only measured into SavedRange1-4; 2 draws it as a
    // line
    int KeepZoomOnEmpty = 0;
    int ZoomBoxInverted = 0;                   // the box is an inverted area, not an outline
    NCUIntArray ZoomAxes;                      // axes that the zoom keeps
    NCFloatArray ZoomAxisProportions;          // their height shares
    int ZoomTopAxis = 0;                       // axis that holds the upper corner of the box
    int ZoomBottomAxis = 0;                    // axis that holds its lower corner
    std::array<int, 3> SavedPaging{};          // PointPage and both PointsPerPage before the first zoom
    Range SavedRange1 = {0, 100};              // last box: bottom X
    Range SavedRange2 = {0, 100};              // last box: left scale
    Range SavedRange3 = {0, 100};              // last box: right scale
    Range SavedRange4 = {0, 100};              // last box: top X
    int VertZoomScroll = 0;                    // the vertical scroll bar moves a zoomed range
    int VertZoomScrollActive = 0;              // computed: it does now
    int DateZoomScroll = 0;                    // SGraph: the horizontal bar moves a zoomed date axis
    ::SeparatorDragLimits SeparatorDragLimits; // between what a dragged separator may move

    // Grid, prompts and hot spots
    int GridLineStyle = 0;             // 0 thin, 1 thick, 2 dotted, 3 dashed, 4 one pixel
    int MousePromptPlace = 0;          // mouse prompt: 1 top right, else top left
    std::array<RECT, 2> PromptAreas{}; // where prompts stand in the window: top left, top right
    int AxisTitleHotSpots = 0;         // axis titles get hot spots
    // Strips along the X and Y axes; scrolling then always rebuilds the whole image
    int XAxisHotSpots = 0;
    int YGridNumberHotSpots = 0; // Y numbers
    int GridNumberHotSpots = 0;  // X numbers
    // Last window position converted into graph values
    GraphPositionRec GraphPosition = {};

    // Layout settings
    int YTitlesAtTop = 0;            // Y titles start at the graph top
    int GridNumberFit = 0;           // number templates count for the width of the data table
    float GraphAspectRatio = 0;      // height / width of the graph; 0 free
    int AspectTrim = 0;              // computed: room that it leaves at each side of the graph
    double LeftMarginFactor = 0.75;  // free space at the left, in character widths
    double RightMarginFactor = 0.75; // free space at the right
    double YNumberBandExtra = 0.75;  // added to the width of the Y numbers
    double YNumberGap = 0.25;        // between Y ticks and numbers
    double XNumberBandExtra = 0;     // added to the height of the X numbers, in text heights
    double XNumberGap = 0.05;        // between X ticks and numbers, in text heights
    std::string MarginSample1;       // its width is kept free at the left, for annotations
    std::string MarginSample2;       // the same at the top
    std::string MarginSample3;       // the same at the right
    std::string MarginSample4;       // the same at the bottom

    // Layout results
    RECT PlotRect = {};                     // PGraph: the plotting square
    std::array<RECT, 6> AxisRects{};        // by position: where each axis plots
    std::array<RECT, 6> AxisFrameRect{};    // by position: the same with legend and tables inside the band
    std::vector<AxisGap> AxisGaps;          // gaps between separated bands
    AxisStrips TopStrips;                   // above the graph
    AxisStrips BottomStrips;                // below the graph
    AxisStrips LeftStrips;                  // at the left
    AxisStrips RightStrips;                 // at the right
    std::array<int, 6> LeftLabelWidths{};   // by axis: widest number
    std::array<int, 6> RightLabelWidths{};  // by axis: widest number
    int AnyLeftAxisInUse = 0;               // some band shows its left scale
    int AnyRightAxisInUse = 0;              // some band shows its right scale
    CharSize AxisTitleTextSize;             // kept between passes
    int PointNameBand = 0;                  // height to which upright point names are cut; 0: they are whole
    int LongestPointName = 0;               // width to which level ones are cut; 0: they are whole
    int LongXAxisTitle = 0;                 // the X title has a strip of its own, also below a data table
    std::array<int, 6> GroupLegendBottom{}; // where the legend of each group ends
    int DataTableHeight = 0;                // data table under a Graph
    int DataTableRowCount = 0;              // its rows
    int DataTableTopRows = 0;               // height of the table annotations above its rows

    // PolarMode and the Smith chart; here because an SGraph accepts the numbers too
    int PolarMode = PolarView;
    int SmithDetail = 1;        // arcs of the Smith grid end at a limit; 0 all run to 10000
    int SmithCenterLines = 1;   // lines through its centre: 0 none, 1 across, 2 also up
    int PolarClampBelowMin = 0; // radii below the minimum are drawn at the minimum

    // Kept for the state stream or the host only
    float Reserved3041 = 1.0f;  // stored, streamed and read back
    int Reserved3088 = 0;       // stored, streamed and read back
    int Reserved3407 = 10000;   // stored, streamed and read back
    int StreamOnlyFlag = 1;     // in the stream only
    int StreamOnlyValue = 1000; // in the stream only
};

// Calls with every value scale of a chart.
template <typename Chart, typename Visit> void VisitScales(Chart &chart, Visit visit)
{
    visit(chart.XAxis);
    visit(chart.TopXAxis);
    for (auto *scales : {&chart.LeftAxis, &chart.RightAxis}) {
        for (auto &scale : *scales)
            visit(scale);
    }
}
