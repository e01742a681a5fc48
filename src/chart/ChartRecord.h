// What every chart has: its data, settings, and the values that building and painting its image leave behind.
// Hosts reach most of it through numbered properties, stored states keep the settings.
#pragma once

#include "chart/Shapes.h"
#include "chart/axes/AxisExponent.h"
#include "chart/draw/GdiObjectCache.h"
#include "chart/draw/LabelAreas.h"
#include "containers/DataArrays.h"
#include "containers/LabelArray.h"
#include "containers/RectArrays.h"
#include "platform/gdi/DeviceContext.h"

#include <vector>

// The three coordinates of a data cell, as indexes into DataArrays.
enum DataCoordinate { DataX, DataY, DataZ };

// Read once when the library starts, copied into every new chart.
struct LocaleSettings {
    enum { HoursOnly24 = 2 }; // TimeFormat24

    std::string ThousandsSeparator = ",";               // between groups of three digits
    std::string ListSeparator = ",";                    // the chart's copy has a blank behind it
    std::string TimeSeparator = ":";                    // between hours and minutes
    std::string DateSeparator = "/";                    // between day, month and year
    std::string DecimalSeparator = ".";                 // before the decimals
    std::string AmText = "am";                          // before noon
    std::string PmText = "pm";                          // after noon
    std::string ShortDateFormat = "M/d/yy";             // copied; kept for hosts
    std::string LongDateFormat = "dddd, MMMM dd, yyyy"; // copied; kept for hosts
    int LeadingZeroFlag = 0;                            // hours with a leading zero
    int TimeFormat24 = 0; // 1 24-hour clock, and names of days before their numbers; HoursOnly24 behind them
    int DateOrder = 0;    // 0 month/day/year, 1 day/month/year, 2 year/month/day
};

// In 1/5000 of the image width.
struct PieShadow {
    int OffsetX = 50; // shift across, used while Layers is above 1
    int OffsetY = 50; // shift down
    int Layers = 1;   // 1 one black shadow; more: each layer darker than the one before
    int Width = 200;  // pen width of the first layer
};

// One area to fill behind the image, in device pixels.
struct BackgroundRegion {
    int Kind = 0;            // 0 gradient or solid fill, 1 bitmap, 2 drop shadow
    RECT Area = {};          // offsets from the top left of the painted rectangle
    COLORREF StartColor = 0; // as Gradient
    COLORREF EndColor = 0;   // as Gradient
    // Kind 0: 1 vertical; kind 2: side, 5 and 6 before the fills, 7 and 8 after them
    int Direction = 0;
    HBITMAP Bitmap = 0;  // not owned
    int BitmapStyle = 0; // as BackgroundBitmap.Style
    int Outline = 0;     // outline the area after filling
    int Table = -1;      // kind 2: the table annotation that casts the shadow; -1 none
};

// One entry of the legend.
struct LegendItem {
    int Id = 0;             // subset index, or 10000 + k for the k-th entry of the host
    int Sample = 0;         // sample code; 900 keeps the place empty
    COLORREF Color = 0;     // colour of the sample
    int HasSymbol = 0;      // draw the point symbol on the sample
    int Symbol = 0;         // point symbol
    int Method = 0;         // plotting method of its axis
    int HasHatch = 0;       // fill with a hatch
    int Hatch = 0;          // hatch style
    COLORREF LineColor = 0; // line of the sample
    int SampleWidth = 0;    // logical units
    int LabelWidth = 0;     // logical units
    int Axis = 0;           // axis index
};

// One table that the host puts on the chart. A cell is row x Columns + column; lists read 0 or an empty text
// past their end.
struct TableAnnotation {
    int Shown = 0;   // the table exists and is shown
    int Rows = 0;    // 0 hides the table
    int Columns = 0; // 0 hides the table
    // Where it stands: 0-7 around the graph, 8-15 inside, 16 free, 100 and above by axes
    int Location = 0;
    // Modulo 100: 8 and 9 columns follow the points; 0, 4, 8, 9 a text block takes the graph's width; 100
    // and above the width of the table before
    int Type = 0;
    int Left = 1;                   // free position, window pixels
    int Top = 1;                    // free position, window pixels
    int Movable = 0;                // the user may drag it while it is free
    int TextBlock = 0;              // one block of wrapped text instead of a grid
    int FixedWidth = 0;             // width of that block in window pixels; 0 measured
    int BorderStyle = 0;            // 0 shadow, 1 line, 2 none, 3 inset
    int GridLines = 0;              // 0 none, 1 between columns, 2 between rows, 3 both
    COLORREF BackColor = 1;         // 1 the colour of its place
    COLORREF ForeColor = 1;         // texts and lines; 1 the colour of its place
    int HeaderRows = 0;             // leading rows that are headers
    int HeaderColumn = 0;           // column 0 is a header
    int VerticalHeader = 0;         // one header row written 1 upward, 2 downward
    int TextSizePercent = 100;      // text size in percent of the chart text
    std::string FontFace = "Arial"; // face of the cells
    NCLabelArray CellTexts;         // text of each cell
    NCUIntArray CellKinds;          // 0 text, else the code of a legend sample
    NCDWordArray CellColors;        // colour of text or sample; 1 default
    NCLabelArray CellFonts;         // face of each cell; empty FontFace
    NCUIntArray CellJustify;        // 0 left, 1 centred, 2 right
    NCUIntArray CellHotSpots;       // the cell is a hot spot
    NCUIntArray MinColumnWidths;    // least width of each column, in X characters
    CharSize ShadowDepth;           // computed: shadow down and across
    CharSize CellTextSize;          // computed
    NCUIntArray ColumnWidths;       // computed
    int HeaderRowHeight = 0;        // computed: height of a rotated header row
    CharSize Size;                  // computed: height and width
    RECT Rect = {};                 // computed: place in the image
};

enum LoadedCursor { TooSmallCursor, ZoomCursor, HotSpotCursor, MoveCursor, DragCursor };

// 0 is replaced by the library's cursor at ReinitializeCustoms.
struct CursorSettings {
    int Default = 1;      // over the chart
    int Zoom = 0;         // while a zoom box is drawn
    int HotSpot = 0;      // over hot spots
    int ZoomTooSmall = 0; // while the zoom box is too small
    int Separator = 11;   // over a separator
};

// Written before notifications 0xF8D and 0xF8E and read back after them.
struct ScrollRequest {
    int Code = 0;     // scroll code
    int Position = 0; // thumb position
};

// A graph annotation being moved.
struct AnnotationDrag {
    int Active = 0;     // the drag is on
    int Annotation = 0; // its index
    int Axis = 0;       // its axis number
    int CodedText = 0;  // its text begins with a placement code
    int Kind = 0;       // 1 for annotation type 1037
};

// DataCursor.Mode. Those from FreeCross on follow the mouse, LineAtPointAndHeight does so with its height.
enum CursorMode : int {
    NoCursor = 0,
    LineAtPoint = 1,
    CrossAtPoint = 2,
    BoxAtPoint = 3,
    LineAtPointAndHeight = 4,
    FreeCross = 5,
    VerticalLine = 6,
    HorizontalLine = 7,
};

// Kept by the Graph, SGraph and PGraph; other types only store the settings.
struct DataCursor {
    int Mode = 0;
    int Subset = 0;         // subset number; modes 4, 5, 7: window y
    int Point = 0;          // point number; modes 5, 6: window x
    int SubsetPosition = 0; // place in the list of visible subsets
    int PointPosition = 0;  // place in the list of visible points; Graph: the point itself
    int PromptContents = 2; // 0 none, 1 X, 2 Y, 3 both
    int FollowsMouse = 0;   // clicks and mouse moves place the cursor
    int PageStep = 20;      // points moved by a page key
    int NotifiedSubset = 0; // last reported to the host
    int NotifiedPoint = 0;  // last reported to the host
    int MoveGuard = 0;      // a move is being reported; setters do not move it again
    int Drawn = 0;          // it stands on the window
    // What was drawn: vertical line from top to bottom, horizontal from left to right, window pixels
    RECT Lines = {};
    int LineX = 0;            // x of the vertical line; -1 none
    int LineY = 0;            // y of the horizontal line; -1 none. Without lines it is a box.
    int HalfX = 0, HalfY = 0; // what the lines cover on both sides of their place
    double XValue = 0;        // value at the cursor
    double YValue = 0;        // value at the cursor

    // It would lie on whatever the mouse drags.
    bool FollowsDrags() const { return FollowsMouse && Mode >= LineAtPointAndHeight; }
};

// Per entry or submenu: 0 left out, 1 shown, 2 shown greyed. Read while the menu and the pages are built.
struct MenuOffers {
    int ViewingStyle = 1;         // submenu: colour, monochrome, symbols
    int FontSize = 1;             // submenu: large, medium, small
    int Precision = 1;            // submenu: decimals
    int DataShadows = 1;          // submenu: off, shadow, 3-D
    int BorderStyle = 1;          // submenu: border of the graph
    int QuickStyles = 1;          // inside the viewing-style menu
    int BitmapGradientStyles = 1; // inside the viewing-style menu
    int FixedFont = 0;            // inside the font-size menu
    int ShowLegend = 1;           // hide or show the legend
    int LegendStyle = 0;          // submenu: place and form of the legend
    int AxisStyle = 0;            // grouped or separated axes
    int TableAnnotations = 0;     // show table annotations
    int GridLines = 1;            // submenu: grid
    int GridInFront = 1;          // inside the grid menu
    int ExtendYTicks = 1;         // inside the grid menu
    int ExtendPolarTicks = 0;     // SGraph and PGraph
    int PlotMethod = 1;           // 3-D chart: the shading style as well
    int ComparisonsAsNormal = 0;  // comparison subsets as normal
    int MarkDataPoints = 1;       // mark data points
    int Annotations = 1;          // also needs AllowAnnotations
    int UndoZoom = 1;             // undo zoom, while a zoom direction is set
    int GraphTable = 1;           // also needs GraphTableEnabled
    int LabelOrientation = 1;     // orientation of point labels
    int WhatToTable = 0;          // submenu: graphed or all subsets
    int DataLabels = 1;           // SGraph, PGraph, 3-D chart
    int DataLabelType = 1;        // PieChart
    int GroupPercent = 1;         // PieChart
    int BoundingBox = 1;          // 3-D chart
    int Rotation = 1;             // 3-D chart, also needs AllowRotationAnimation
    int Contour2D = 1;            // 3-D chart, also needs ContourMenuAllowed
    int Separator = 1;            // line before the dialog entries
    int Maximize = 1;             // also needs AllowMaximize
    int Customize = 1;            // also needs AllowCustomize
    int Export = 1;               // also needs AllowExport
    int Help = 1;                 // not while NoHelp is set
};

// Menus of the host: one text and place per menu, one check and state per slot (menu x 30 + item; item 0 the
// menu itself).
struct CustomMenu {
    NCLabelArray Texts;     // with separators: a submenu title and its items
    NCUIntArray Placements; // place of each menu
    NCUIntArray Checks;     // 1 shows a check mark
    NCUIntArray States;     // 0 enabled, 1 greyed, 2 not shown
};

struct CustomMenuChoice {
    int Menu = 0; // its menu
    int Item = 0; // its item
};

struct ExportDefaults {
    int Format = 0;       // 0 metafile, 1 BMP, 2 JPEG, 3 PNG, 4 embedded object
    int Destination = 0;  // 0 clipboard, 1 file, 2 printer
    int Unit = 0;         // 0 none, 1 millimetres, 2 inches, 3 points
    std::string FileName; // file name
    int IsForeign = 0;    // it came with a stored chart: the user has to choose it himself
    std::string Width;    // as typed
    std::string Height;   // as typed
};

// Message 0xF76 scales Rect from the page to the parent window.
struct DesignSize {
    int PageWidth = 800;          // width of the page; 0 gives diagnostic 50003
    int PageHeight = 620;         // height of the page; 0 gives diagnostic 50004
    RECT Rect = {5, 5, 785, 605}; // the chart's place on it
};

struct TargetImage {
    int Width = 0;   // 0 no sized build
    int Height = 0;  // height of the sized build
    int OffsetX = 0; // place on the page
    int OffsetY = 0; // place on the page
};

// One of the four layers of a window image, kept so that a scroll redraws only some.
struct ImageLayer {
    DeviceContext *DC = nullptr; // recording context during a build
    HMETAFILE Metafile = 0;      // what was recorded
};

struct ImageMargins {
    int Left = 0;   // moves the grid edge and a legend there
    int Right = 0;  // moves the grid edge and a legend there
    int Top = 0;    // at the top
    int Bottom = 0; // at the bottom
};

// Logical units.
struct LineWidths {
    int Thin = 0;  // thin pen
    int Thick = 0; // thick pen
};

// Places in HotSpotLists, as hosts know them.
enum HotSpotList : size_t {
    SubsetLabelSpots = 0, // in the legend and the data table
    PointLabelSpots = 1,
    DataSpots = 2, // also annotations and table cells
    TitlesAndNumbers = 3,
    AxesAndSeparators = 4
};

struct ChartRecord {
    // What the chart is
    int ObjectType = 0; // kind of chart, set by each constructor
    // Charts with so many cells get room for their data and point labels in advance. What a host has not
    // filled yet is drawn as if it were missing.
    static constexpr int FirstCellsInAdvance = 1000;
    int SubsetCount = 1;   // number of subsets
    int PointCount = 4;    // points per subset
    LocaleSettings Locale; // separators and date habits of the user

    // Data
    // X, Y and Z values in single precision, one per cell; a pie keeps its values in X and the explode
    // flags in Y
    std::array<NCFloatArray, 3> DataArrays{};
    std::array<HostAccess, 3> HostAccesses{}; // by coordinate
    // Cell order: 1 subset x points + point, 0 point x subsets + subset
    int SubsetMajorCells = 1;
    NCLabelArray SubsetLabels;                     // subset names
    NCLabelArray PointLabels;                      // point names
    NCUIntArray SubsetList;                        // all subsets, 0 to count - 1, rebuilt by Reinitialize
    NCUIntArray PointList;                         // all points, 0 to count - 1, rebuilt by Reinitialize
    const NCUIntArray *VisiblePointList = nullptr; // points of the current image, in drawing order
    // The full list while a partial redraw shows only its range
    const NCUIntArray *FullVisiblePointList = nullptr;
    // Widest subset label, widest point label of one line, widest wrapped one; -1 not yet known
    std::array<int, 3> LabelMeasureCache = {-1, -1, -1};
    std::string NumberFormat = "%.3f"; // how data values are written, made from NumericPrecision
    double WidestValue = 100.0;        // widest data value, sizes the columns of the data table
    int WidestValueLength = 0;         // length of its text

    // Colours and symbols of the data
    NCDWordArray SubsetColors;         // colour of each subset in colour
    NCDWordArray SubsetShades;         // grey of each subset in monochrome, taken in drawing order
    int SubsetColorIndex = 0;          // next entry that a subset takes; 0 before each axis
    NCUIntArray SubsetPointTypes;      // point symbol of each subset
    NCUIntArray SubsetLineTypes;       // line type of each subset
    NCUIntArray SubsetHatchStyles;     // fill of each subset: 0-5 a hatch, other values solid
    COLORREF HatchBackColor = NoColor; // background behind hatches; -1 graph background
    NCDWordArray PointColors;          // colour of each cell
    NCUIntArray PointColorSubsets;     // subsets that use PointColors; empty all
    NCUIntArray PointSymbols;          // symbol of each cell
    NCUIntArray PointSymbolSubsets;    // subsets that use PointSymbols; empty all
    // A line segment takes the colour of its start point, not of its end
    int SegmentColorFromStart = 0;
    // Symbols in monochrome; set from ViewingStyle by ReinitializeCustoms
    int MonochromeSymbols = 0;
    int SymbolOption = 0;       // kept for hosts and states; nothing reads it
    int PixelLineWidths = 0;    // line widths count in device pixels
    int DataShadowsAllowed = 0; // line, point and area plots cast shadows too
    int BarShadeMinimum = 0;    // narrowest bar drawn with shading; 0 none
    // The same for sized images wider than 2000 pixels; 0 as BarShadeMinimum
    int SizedBuildBarShadeMinimum = 0;
    // Per drawn axis: 0 undecided, 1 plain, 2 shaded bars in this image
    NCUIntArray BarShadeStates;
    // Subsets whose bars were shaded in this image; legend samples follow
    NCUIntArray ShadedBarSubsets;
    ::PieShadow PieShadow; // layered shadow of pie slices

    // Titles and text sizes
    std::string MainTitle = "Main Title";                // title above the graph; name of the print job
    std::string Subtitle = "Sub Title";                  // line under it
    std::array<NCLabelArray, 2> ExtraTitleLines{};       // further lines above and below the graph
    std::array<float, 2> TitleLineScales = {1.0f, 1.0f}; // height of such a line, in text heights
    float TitleScale = 1.0f;                             // size of the main title
    float TextScale = 1.0f;                              // size of all texts
    float GridNumberScale = 1.0f;                        // size of axis numbers and point labels
    float AxisTitleSizeFactor = 1.0f;                    // size of axis titles
    float DataTableSizeFactor = 1.0f;                    // size from which the data-table font is fitted
    float PromptTextScale = 1.0f;                        // size of cursor and mouse prompts
    // Least legible step 0-7 of the data-table font; 0 normal shrinking
    int MinimumFontStep = 0;
    int FixedFontSize = 0;   // texts keep their size in device pixels
    int TextStep = 1;        // font size of the image: the FontSizeSetting in effect
    int TextHeightLimit = 0; // of the texts of that size where the image has no room for larger ones; 0 none
    // Width of the window image while an export of fixed fonts is built
    int FixedFontReferenceWidth = 0;
    // Shadows of texts: 0 none, 1 while the label font is bold, 2 always
    int TextShadowMode = 0;
    int DarkTextShadows = 0;  // dark texts cast a shadow too
    int ChartCharset = 0;     // character set of the fonts, and of the host's texts that are no UTF-8
    bool TextsInPage = false; // computed: most of them are none
    // Eight prefixes for 10^-12 to 10^12, each with a blank; at most 16 characters
    std::string UnitPrefixes = "p n u m K M B T";
    CharSize TextSize;                    // base text size of the image
    std::array<CharSize, 2> TitleSizes{}; // main title, subtitle
    CharSize LegendTextSize;              // legend
    CharSize GridNumberTextSize;          // data table; axis numbers use TextSize x GridNumberScale
    CharSize PointLabelTextSize;          // point labels; 0 when they were dropped
    COLORREF CurrentTextColor = 0;        // colour last set on the drawing context

    // Style sets
    StyleSet DefaultStyleSet; // the host's settings
    StyleSet CustomStyleSet;  // the user's settings
    // The set in effect; ReinitializeCustoms fills it from the set that StyleSetSelector names
    StyleSet WorkingStyle;
    ColorSet WorkingColors;          // the colours in effect
    int StyleSetSelector = 0;        // 0 the default set is in effect, 1 the custom set
    int UserChangesToDefaultSet = 1; // 1 user changes go into the default set, 0 into the custom set
    int CustomStyleSetValid = 0;     // the custom set holds settings of the user
    // The user changed the chart through a dialog, the menu or by scrolling
    int ChangedByUser = 0;
    int QuickStyle = 0;          // quick style 0-12 applied last; setting it applies the style
    int MaxPrecisionOffered = 3; // most decimals that menu and setters allow
    std::array<COLORREF, 16> AttributeSwatches{}; // swatches of the Color page
    std::array<COLORREF, 16> SubsetSwatches{};    // swatches of the Style page

    // Backgrounds
    // Bitmaps, gradients and shadows are painted at all; quick styles choose their variants by it
    int BitmapGradientStyles = 0;
    Gradient DeskGradient;                        // behind the whole chart
    BackgroundBitmap DeskBitmap;                  // behind the whole chart
    std::array<Gradient, 6> AxisGradient{};       // behind each axis band
    std::array<BackgroundBitmap, 6> AxisBitmap{}; // behind each axis band
    Gradient TableGradient;                       // behind the data-table area
    BackgroundBitmap TableBitmap;                 // behind the data-table area
    int GraphBorderStyle = 0;                     // border of the graph: 0 shadow, 1 line, 2 none, 3 inset
    // Areas that the image build leaves to painting; at most 30
    std::vector<BackgroundRegion> BackgroundRegions;

    // Axis rules that every type owns
    TickLimits XTickLimits;                      // bottom X axis
    TickLimits TopXTickLimits;                   // top X axis
    std::array<TickLimits, 6> LeftTickLimits{};  // left scales by axis number
    std::array<TickLimits, 6> RightTickLimits{}; // right scales by axis number
    TickLimits ContourTickLimits;                // contour scale
    int ScaleDataInPlace = 0;                    // a power of ten is taken out of the data, not the numbers
    COLORREF GridLineColor = 1; // extended tick marks and the 3-D leader lines; 1 graph foreground
    // Pen of extended tick marks: 1 thick, 2 dotted, 3 dashed, 4 one unit, 5 thin, else as the grid lines
    int TickExtensionStyle = 0;
    CustomGridNumberRec CustomGridNumber = {}; // the number offered to the host right now
    // Values of the grid numbers that have hot spots, in the order of their second number
    std::array<double, 200> GridNumberValues{};
    int GridNumberValueCount = 0; // entries in use
    // How far beyond the image plotted positions may lie, in logical units
    int PlotClipMargin = 5000;
    // Texts of the contour bands; without one a band shows its two values
    NCLabelArray ContourBandTexts;
    int ContourLegendScale = 0; // contour bands are shown as a colour scale instead of legend rows
    int ContourLineLegend = 0;  // contour lines get the band legend too
    int ContourMaxDecimals = 0; // most decimals of the contour scale plus 1; 0 no limit
    float Reserved3142 = 0;     // kept for the host only

    // Layout values that the common drawing reads, set by the 2-D types
    int HorizontalBarMode = 0;        // bars run horizontally: X and Y axes are swapped
    DrawnScale XDrawn;                // the bottom X axis; the Graph's tables and labels follow it
    float PointAxisPad = 0.5f;        // room at both ends of a point axis, in point spacings
    int PointLabelOffset = 0;         // first labelled point within a label step
    int PointLabelCount = 0;          // labelled points; 0 all
    int PointLabelsVertical = 0;      // point labels are drawn rotated
    int PointLabelsSlanted = 0;       // point labels are drawn slanted
    int TwoRowPointLabels = 0;        // point labels alternate on two rows
    int MultiLinePointLabels = 0;     // point labels may wrap at the separator character: number of rows
    std::string PointLabelSizingText; // measured in place of the widest point label
    // Read as a number in place of the widest value; centre text of a PGraph
    std::string TableValueText;
    int DataTableMode = 0;   // a table annotation is joined to the point axis (type 8 or 9)
    RECT DataTableRect = {}; // data table under the graph
    // Lines of the data-table area: 0 none, 1 horizontal, 2 vertical, 3 both
    int TableAreaGridLines = 0;
    CRectArray YNumberBoxes; // rectangles of the Y grid numbers, for the overlap test
    int YNumbersOverlap = 0; // two of them would overlap

    // Legend
    int ShowLegend = 1;     // the legend is shown
    int LegendLocation = 0; // 0 top, 1 bottom, 2 left, 3 right
    // 0 label under its sample, 1 beside it, 2 and 4 inside each axis band, 3 outside, 5 one column a band
    int LegendStyle = 0;
    // Style to return to from inside the axes; -1 none; reset when LegendStyle is set
    int RememberedSideLegendStyle = -1;
    // Style to return to inside the axes; -1 none; reset when LegendStyle is set
    int RememberedInsideLegendStyle = -1;
    float LegendFontScale = 1.0f;   // size of the legend texts
    NCUIntArray LegendSubsets;      // subsets with an entry, in order; empty all; first entry -1 none
    NCLabelArray ExtraLegendLabels; // texts of the host's own entries
    NCUIntArray ExtraLegendTypes;   // their samples; 1000 and above: of the right scale
    NCDWordArray ExtraLegendColors; // their colours
    // Line samples are real lines instead of rows of small boxes; also in tables
    int LegendLineSamples = 0;
    int LegendNoSymbolBox = 0;           // symbol samples have no box behind them; also in tables
    std::vector<LegendItem> LegendItems; // the entries of this image; at most 299
    // Entries of each row, per band; set 0 serves a legend above or below
    std::array<std::vector<int>, 6> LegendRowCounts{};
    std::vector<int> LegendColumnCounts;   // entries of each column of a legend at the side
    int LegendColumnPitch = 0;             // width of one column
    std::array<int, 6> LegendBandHeight{}; // height taken by the rows, per band
    int LegendWidth = 0;                   // width of a legend at the side
    int WidestLegendItem = 100;            // widest entry measured so far

    // Graph annotations. Entry i of each list belongs to annotation i; GraphAnnotationX gives their number.
    NCDoubleArray GraphAnnotationX; // X position
    NCDoubleArray GraphAnnotationY; // Y position
    // Shape; + 1000 by the right scale; 30000 and more not drawn in 2-D
    NCUIntArray GraphAnnotationTypes;
    // Text; may begin with the separator character and a placement code
    NCLabelArray GraphAnnotationTexts;
    NCDWordArray GraphAnnotationColors;      // colour of figure and text
    NCLabelArray GraphAnnotationFonts;       // face; empty the label font
    NCFloatArray GraphAnnotationTextSizes;   // size factor; 0 or less 1.0
    NCUIntArray GraphAnnotationBold;         // a missing entry takes the label font's flag
    NCUIntArray GraphAnnotationItalic;       // the same
    NCUIntArray GraphAnnotationUnderline;    // the same
    NCUIntArray GraphAnnotationHotSpotFlags; // wants a hot spot; empty all do
    int ShowGraphAnnotations = 0;            // drawn even while ShowAnnotations is off
    int AnnotationsInFront = 1;              // drawn after the data
    int AnnotationTextSize = 75;             // text size in percent of the chart text; kept within 20-500
    double AnnotationSizeScale = 1.0;        // size of all figures
    COLORREF AnnotationBackColor = 1;        // behind the texts; 1 transparent
    // 0 free, 1 tries four corners, 2 above right, 3 above left, 4 below left, 5 below right
    int AnnotationTextPlacement = 0;
    int AnnotationHotSpots = 0; // graph annotations get hot spots
    int AnnotationsMovable = 0; // the user may drag graph annotations
    // Following axis annotations that a crowded group may take; kept within 5-200
    int AxisAnnotationLookAhead = 20;
    NCUIntArray HorzLineHotSpotFlags; // per horizontal line annotation: wants a hot spot; empty all do
    NCUIntArray VertLineHotSpotFlags; // per vertical line annotation: the same
    int AllowAnnotations = 0;         // menu and sheet offer showing and hiding annotations

    // Label placement
    // Directions tried for a label, in degrees, clockwise from the right
    NCUIntArray PreferredLabelAngles;
    int LabelPlacementRounds = 35;    // how often the search widens; kept within 0-100
    NCUIntArray LabelBlockingSubsets; // subsets whose points and lines later labels avoid
    LabelAreas LabelOccupancy;        // areas taken in this image
    LabelAreas DataLabelAreas;        // those of the texts beside its points

    // Table annotations
    int TablesShown = 1;                      // master switch
    int CurrentTable = 0;                     // table that the per-table properties address, 0-19
    std::array<TableAnnotation, 20> Tables{}; // the tables
    // 1 + index of the table that is moved, dragged at the left edge, dragged at the right edge
    std::array<int, 3> TableDragHandle{};
    POINT TableDragOffset = {}; // mouse position minus the table's corner when the drag began
    int TableDataBold = 0;      // data-table font bold
    int TableDataItalic = 0;    // data-table font italic
    int TableDataUnderline = 0; // data-table font underlined

    // Hot spots
    std::array<CHotSpotArray, 5> HotSpotLists{}; // by HotSpotList
    HotSpot LastHotSpot = {};                    // what the last hit test found; type 0 nothing
    int DataHotSpots = 0;                        // data points, slices and surface cells get hot spots
    int TitleHotSpots = 0;                       // main title and subtitle
    int TopLineHotSpots = 0;                     // extra title lines above the graph
    int BottomLineHotSpots = 0;                  // extra title lines below the graph
    int LegendHotSpots = 0;                      // subset labels, in the legend and elsewhere
    int PointLabelHotSpots = 0;                  // point labels
    int DataTableHotSpots = 0;                   // cells of the Graph's data table
    int SeparatorHotSpots = 0;                   // the user may drag the separators between axis bands
    int GraphAreaHotSpot = 0; // the graph area is a hot spot itself; a zoom box then needs Shift
    // Points along the slice outlines of the last pie image, while DataHotSpots is on; the second list
    // stays empty
    std::array<CRectArray, 2> SliceOutlines{};

    // Input and focus
    // 0 reports only, 1 mouse and keys, 2 mouse only, 3 keys only; else 1 at Reinitialize
    int InteractionMode = 1;
    // Window that gets focus, repaints and scroll bars in the chart's place
    HWND AlternateTargetWindow = 0;
    // In a chart shown by the maximized view: that dialog; Esc closes it
    HWND MaximizeDialogWindow = 0;
    int ClaimUndoKey = 0;                   // the chart takes the U key from the dialog it lies in
    int ButtonKeyFlags = 0;                 // keys held at the last mouse button
    POINT LastMousePoint = {};              // last mouse position, client pixels
    LastKeyRec LastKey = {};                // last key press
    int FocusRectEnabled = 0;               // the focus frame is painted; repaints keep its pixel
    int FocusFrameShown = 0;                // the chart has the focus
    int DoubleClickPrompt = 0;              // a double click on a point shows its prompt
    int MousePrompt = 0;                    // a prompt for the point under the mouse
    ::CursorSettings CursorSettings;        // mouse cursors: shape codes or handles
    std::array<HCURSOR, 5> LoadedCursors{}; // the library's own, by LoadedCursor, loaded with the window
    int DefaultCursorShown = 0;             // the mouse is over no hot spot

    // Scrolling
    ::ScrollRequest ScrollRequest; // the scroll offered to the host before it happens
    int WheelUsed = 0;             // the last turn of the wheel scrolled, or the host took it
    // Mouse wheel: 0 subsets, 1 points, 2 ignored; a pie ignores it while this is not 0
    int MouseWheelSetting = 0;
    int SubsetPage = 1;       // 1-based position of the first subset shown while subsets scroll
    int SubsetPageCount = 0;  // last such position
    int VertScrollActive = 0; // subsets scroll (on the horizontal bar in HorizontalBarMode)
    int HorzScrollActive = 0; // points scroll
    int RepaintGuard = 0;     // a scroll is being shown; the layout keeps its fonts

    // Drags of the 2-D types
    Extent ZoomBoxMinSize = {20, 20}; // smaller boxes do not zoom
    ::AnnotationDrag AnnotationDrag;  // graph annotation under the mouse
    ::DataCursor DataCursor;          // cursor on a data point or on lines that follow the mouse

    // Pop-up menu
    int AllowPopupMenu = 1;      // the menu exists
    MenuOffers MenuItemSettings; // which entries it has
    ::CustomMenu CustomMenu;     // the host's entries
    // The character that splits menu texts, titles, labels and number templates; 124 is the vertical bar
    int CustomMenuSeparator = 124;
    ::CustomMenuChoice CustomMenuChoice; // the host's entry chosen last

    // Customisation sheet and other dialogs
    int AllowCustomize = 1;                // the sheet may open: menu, space bar, double click
    int AllowMaximize = 1;                 // the maximized view may open
    int AllowExport = 1;                   // export, print and text export may open
    int NoHelp = 0;                        // no help entry in the menu, no help button in dialogs
    std::string HelpFile = "qcgraphs.hlp"; // opened by the help command; restored when empty
    int HelpFileIsForeign = 0;             // it came with a stored chart: only documents are opened
    int GraphTableEnabled = 1;             // the Graph offers its data table
    // Pages of the sheet: General, Plot, Subsets, Points, Font, Color, pie General, Slices, 3-D General,
    // 3-D More, Style, Axis
    std::array<int, 12> PageEnableFlags = {1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1};
    int CustomizeStartPage = 0; // page on which the next sheet opens; 0 the first
    // Button that ended or applied the sheet, or result of a modal export dialog
    int CustomizeButton = 0;
    int ModalDialogMode = 0;          // dialogs are modal and the chart acts after them
    int ModalDialogActive = 0;        // a modal dialog is running
    int DialogsTopmost = 0;           // modeless dialogs stay on top
    int DialogsCloseOnDeactivate = 0; // modeless dialogs close when they lose activation

    // Export and printing
    ::ExportDefaults ExportDefaults; // what the export dialog shows at first
    int JpegQuality = 100;           // for the JPEG writer
    POINT ResolutionOverride = {};   // dots per inch for sized exports; 0 none
    std::string PrintDeviceName;     // printer chosen last
    std::string PrintDriverName;     // its driver
    std::string PrintPortName;       // its port
    int PrintOrientation = 1;        // first choice of the print dialog
    int PrintFlag = 1;               // handed to the print, progress and text-export dialogs
    // Printing style: 0 not offered, 1 starts as the chart, 2 starts in monochrome
    int PrintingStyleOffer = 1;

    // Rebuilding
    int AutoRebuild = 1;       // painting and QCgetmeta rebuild a marked chart
    int NeedsReinitialize = 0; // a setter changed the chart
    int NeedsResetImage = 0;   // reinitialised, but not yet drawn again
    int ForcedImageTold = 0;   // that painting draws it: a live chart would say so with every value
    int Drawable = 0;          // the last reinitialisation succeeded
    int ImageChanged = 0;      // the image is newer than MemoryDC
    // A size change rebuilds nothing: during construction and ReinitializeCustoms
    int SizeHandlingHeld = 1;
    int ReinitializedIsTold = 0; // the host is answering that notification
    int BuildInProgress = 0;     // an image is being built; a nested build returns 0
    int DrawingAbortRequest = 0; // not 0 stops the plotting loops; cleared at the end of a build
    ::DesignSize DesignSize;     // the place for which the host's page was designed

    // The image
    Extent ImageSize = {5000, 5000}; // size in pixels of the image being built
    // Its coordinate range; equal to ImageSize, or exactly 5000 wide for a scalable image
    Extent LogicalExtent = {5000, 5000};
    // Size asked for by QCresetimageEx and printing, during that call only
    TargetImage TargetImageSize;
    HMETAFILE ImageMetafile = 0;              // picture of the window
    HMETAFILE ExportMetafile = 0;             // picture of the last export
    DeviceContext *ImageMetafileDC = nullptr; // recording context of the picture being built
    ImageLayer FrameLayer;                    // titles, axes, grid, most tables
    ImageLayer LegendLayer;                   // the legend
    ImageLayer LabelLayer;                    // the Graph's point labels
    ImageLayer DataLayer;                     // data, played first
    int ExportImageFlag = 0;                  // an export image is being built
    int DataClippingOff = 0;                  // data is not clipped to its axis band
    int DataClippingSuspended = 0;            // the same for one build: export copies, stacked polar charts
    // Insets in hundredths of the text size; outside -10000..10000 they become 0
    ::ImageMargins ImageMargins;
    RECT MarginRect = {}; // image less the margins
    // Room left for the graph; titles, tables, legend and axes narrow it
    RECT GraphRect = {};
    // What titles and tables left for a pie or a 3-D chart with its legend; partial builds start from it
    RECT SceneRoom = {};
    CharSize ShadowDepth;            // shadow of the graph area, down and across
    ::LineWidths LineWidths;         // pens of the image
    ::GdiObjectCache GdiObjectCache; // pens and brushes of the build
    // The whole build shares the cache; otherwise each plotting method has its own
    int SharedGdiCaches = 0;

    // Painting
    // Tables that a host draws go to the kept surface; without an image only the background is shown.
    // Switched on with bitmap and gradient styles
    int DoubleBuffer = 0;
    int KeepMemoryDC = 1;     // the picture is kept on a surface and only copied until it changes
    HDC MemoryDC = 0;         // the context
    HBITMAP MemoryBitmap = 0; // its bitmap
    int PaintInProgress = 0;  // the paint handler runs and is not entered again

    // Device scale, measured for exports and printing
    ScalePair ImageSizeInches;      // ImageSize in inches on the last device
    POINT DevicePixelsPerInch = {}; // its resolution

    // Kept for the state stream or the host only
    int Reserved2616 = 0;        // stored, streamed and read back
    int Reserved2638 = 0;        // stored, streamed and read back
    int Reserved2683 = 0;        // stored, streamed and read back
    int Reserved2684 = 0xFFFFFF; // stored, streamed and read back
    int Reserved2685 = 1;        // stored, streamed and read back
    int Reserved2928 = 1;        // stored, streamed and read back
    int Reserved2976 = 0;        // stored, streamed and read back
    int ReservedState1 = 0;      // item 70 of the common stream
    // In the streams of all types from version 4011; kept for the stream
    int ReservedState2 = 0;
};
