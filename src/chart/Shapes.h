// Small records that several parts of a chart share: sizes, ranges, fonts, colours and the state of a scale.
#pragma once

#include "qcgrpcs.h"

#include <algorithm>
#include <array>
#include <string>

// A colour that the chart chooses itself. The value 1 stands for "transparent" or "as its surroundings",
// wherever a comment says so.
constexpr COLORREF NoColor = 0xFFFFFFFF;
constexpr COLORREF Transparent = 1;

// A font size in logical units.
struct CharSize {
    int Height = 0; // text height
    int Width = 0;  // character width
};

constexpr float WidthPerHeight = 0.425532f; // character width of a text of height 1

// Width and height of an image, a device or a page.
struct Extent {
    int Width = 0;  // pixels or logical units
    int Height = 0; // pixels or logical units
};

inline RECT Intersection(const RECT &a, const RECT &b)
{
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right),
            std::min(a.bottom, b.bottom)};
}

inline bool HasArea(const RECT &rect)
{
    return rect.left < rect.right && rect.top < rect.bottom;
}

// Factors across and down.
struct ScalePair {
    float X = 1.0f; // across
    float Y = 1.0f; // down
};

// Two ends of a scale.
struct Range {
    double Min = 0;   // low end
    double Max = 100; // high end
};

// Colour run behind an area.
struct Gradient {
    COLORREF StartColor = 0; // colour at the start; equal colours paint a solid fill
    COLORREF EndColor = 0;   // colour at the end
    int Style = 0;           // 0 none, 1 vertical, other values horizontal
};

// Picture behind an area.
struct BackgroundBitmap {
    // 1700-1710: that bitmap of the resources; anything else a file path; a new name forgets the loaded
    // bitmap
    std::string Name;
    // 0 none, 2 tiled, 3-9 unscaled at a fixed place, other values stretched
    int Style = 0;
    HBITMAP Loaded = 0; // bitmap loaded from Name, kept for the next paint
    // Bitmap handed in by the host, used before the named one; the chart deletes it
    HBITMAP Host = 0;
};

// One font choice. The weight is 800 while Bold is set, else 400.
struct FontSetting {
    std::string Face = "Arial"; // face name
    int Bold = 0;               // weight 800 instead of 400
    int Italic = 0;             // italic
    int Underline = 0;          // underlined
};

// Seven colours, in the order in which properties and records list them. 1 means transparent.
struct ColorSet {
    COLORREF DeskBackColor = 0xFFFFFF;      // around the graph
    COLORREF DeskForeColor = 0x000000;      // texts around the graph
    COLORREF ShadowColor = 0x808080;        // drop shadows
    COLORREF GraphForeColor = 0x000000;     // texts and lines inside the graph
    COLORREF GraphBackColor = 0xFFFFFF;     // graph area
    COLORREF TableAreaForeColor = 0x000000; // data-table area, lines and texts
    COLORREF TableAreaBackColor = 0xFFFFFF; // data-table area
};

// Values of StyleSet.ViewingStyle.
enum ViewingStyleCode : int { InColor = 0, Monochrome = 1, MonochromeWithSymbols = 2 };

// Values of StyleSet.DataShadows.
enum DataShadowCode : int { NoDataShadows = 0, FlatDataShadows = 1, ThreeDimensionalData = 2 };

// What a user may change through the pop-up menu and the customisation sheet, and every chart has. Held
// three times: DefaultStyleSet, CustomStyleSet, WorkingStyle. Drawing reads WorkingStyle only.
struct StyleSet {
    int ViewingStyle = InColor;
    int FontSizeSetting = 1;  // 0 large, 1 medium, 2 small; 3-7 accepted
    int NumericPrecision = 3; // decimals of data values, 0-7
    int DataShadows = FlatDataShadows;
    FontSetting MainTitleFont{"Times New Roman"}; // main title
    FontSetting SubtitleFont{"Times New Roman"};  // subtitle and extra title lines
    FontSetting LabelFont;                        // labels, axis numbers and most other texts
    std::string TableDataFace = "Arial";          // face of the data table
    ColorSet MonochromeColors;                    // colours while ViewingStyle is not 0
    ColorSet ChartColors;                         // colours while ViewingStyle is 0
    int MarkDataPoints = 0;                       // data points get symbols or small dots on lines
    int ShowAnnotations = 0;                      // master switch of graph, axis and line annotations
    int SpareFlag = 0;                            // copied like the others, read by no drawing
    int SubsetsPerPage = 0;                       // subsets shown at once while subsets scroll; 0 all
    int GraphTableDisplay = 0;                    // Graph: 0 graph, 1 data table, 2 both
};

// Two limits on the tick steps of one scale.
struct TickLimits {
    int IntegerSteps = 0;  // no step below one unit
    int MaxGridLabels = 0; // most grid labels; 0 means 14
};

// How the numbers of one scale are laid out, read from its NumberTemplate by the layout.
struct NumberLayout {
    int PrefixLength = 0; // bytes of the template before the number
    int SuffixLength = 0; // bytes after it
    int Grouping = 0;     // thousands are separated
    int MinDecimals = 0;  // least decimals
    int Characters = 0;   // before and after the number
};

// One scale as the last image drew it. Kept by drawing position, not by axis number: the draw ranges and
// ticks fill it, the layout and the plotting read it.
struct DrawnScale {
    double Min = 1.0;           // drawn minimum; in log10 units while Log is set
    double Max = 100;           // drawn maximum
    double Width = 1.0;         // drawn width; the range computation checks its own widths before
    int Log = 0;                // drawn logarithmically
    double UnitsPerValue = 1.0; // logical units per axis unit
    int Length = 100;           // length in logical units (bottom X, left scales)
    double MajorTickStep = 1.0; // label step, in hundredths of an axis unit
    double MinorTickStep = 1.0; // tick step, in hundredths of an axis unit
    int LabelDecimals = 0;      // decimals of the grid numbers plus 1; 0 when none
    std::string LabelFormat;    // how the grid numbers are written
    // Lowest value with a tick or number while the range was widened by percentages; 0 and 0 no limit
    double DataSpanMin = 0;
    double DataSpanMax = 0; // highest such value
    double ZoomMin = 0;     // zoom window
    double ZoomMax = 100;   // zoom window
    int Used = 0;           // the scale is drawn in this image
};
