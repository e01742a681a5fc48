// What a 3-D chart has beyond every chart: its mesh, the axes of its box, surface, scatter, contour and view.
#pragma once

#include "chart/ChartRecord.h"
#include "chart/axes/AxisExponent.h"
#include "chart/axes/GridNumber.h"
#include "chart/figures/LineAnnotations.h"

struct PolygonList {
    std::vector<Polygon3D> Polygons; // the faces
    COLORREF ListColor = 0x8000;     // stands for the whole list
    bool BacksUpward = false;        // the surface shows the backs of its polygons to an eye above it
    bool IsOpen = false;             // it has holes or ends at the box: an eye sees into a closed surface

    void Serialize(Archive &archive); // the faces only (types/graph3d/State.cpp)
};

// One axis of the box.
struct BoxAxis : AxisExponent {
    std::string Title;            // axis title
    int RangeMode = 0;            // 0 automatic, 1 manual minimum, 2 manual maximum, 3 both
    double ManualMin = 0;         // takes the computed minimum while RangeMode is 0
    double ManualMax = 10;        // takes the computed maximum while RangeMode is 0
    int ManualSpacing = 0;        // the steps below hold
    double ManualMajorStep = 1.0; // data units
    double ManualMinorStep = 1.0; // data units
    double NullValue = 0;         // a value that means: no data
    int UseDoubleData = 0;        // values are in DoubleData
    NCDoubleArray DoubleData;     // values in double precision
    // 0 all, 1 no numbers, 2 no title, 3 neither, 4 title only, 5 nothing of the axis
    int LabelMode = 0;
    int NumbersNegated = 0;           // numbers with the sign reversed
    int MinorGridLines = 0;           // grid lines at the minor steps too
    COLORREF NumberColor = 1;         // numbers and title; 1 the grid colour
    int CustomNumbers = 0;            // each number is offered to the host (0xF8B)
    int NumberHotSpots = 0;           // numbers get hot spots
    ValueAnnotations LineAnnotations; // lines at values of this axis
    Range Span = {0, 0};              // computed: range with margin and manual ends
    Range DataSpan = {0, 0};          // computed: the range before them
    Range DrawnSpan = {0, 0};         // computed: the range that drawing maps with
    double Width = 0;                 // computed: width of DrawnSpan, + 1 on X and Z for bars
    double BoxScale = 0;              // computed: box units per data unit
    double MajorTickStep = 0;         // computed: hundredths of a data unit
    double MinorTickStep = 0;         // computed: hundredths of a data unit
    std::string LabelFormat;          // computed
    // computed: the texts of the major ticks, some of which the host may have written
    std::vector<GridNumberLabel> NumberLabels;
};

// What a user may change on the 3-D chart only. Held three times: DefaultPlotSet3D, CustomPlotSet3D,
// WorkingPlotSet3D.
struct PlotSet3D {
    // 0 wire frame, 1 surface, 2 with shading, 3 pixels, 4 with contouring; scatter: 0 points, 1 lines, 2
    // both
    int PlottingMethod3D = 0;
    int AltPlottingMethod3D = 0; // scatter: method of the last AltMethodSubsetCount subsets
    int ShowDataLabels3D = 0;    // scatter: points get labels
    int GridLineControl3D = 0;   // 0 X and Y, 1 Y only, 2 X only, 3 none
};

// The method is offered.
struct MethodOffers3D {
    int Line = 1;       // scatter
    int Point = 1;      // scatter
    int PointsLine = 1; // scatter
    int WireFrame = 1;  // wire frame
    int Surface = 1;    // surface
    int Shading = 1;    // surface with shading
    int Contouring = 1; // surface with contouring
    int Pixels = 1;     // pixels
};

struct Graph3DRecord {
    // Data and method
    // 0 and 1 surface, 2 bars, 3 polygons of the host, 4 scatter; a build turns 0 into 1
    int PolyMode = 0;
    PolygonList DataPolygons;     // the mesh
    PlotSet3D DefaultPlotSet3D;   // the host's settings
    PlotSet3D CustomPlotSet3D;    // the user's settings
    PlotSet3D WorkingPlotSet3D;   // the set in effect
    int AltMethodSubsetCount = 0; // how many of the last subsets use the other method
    NCUIntArray AltMethodSubsets; // computed: those subsets
    int AppendDirection = 1;      // 1 appended points enter at the end; 0 at the beginning
    int ClosedSurface = 0;        // the mesh gets side walls
    int BarsFromZero = 0;         // bars rise from 0
    int ExponentScaling = 1;      // automatic power-of-ten exponents
    int AxisMarginPercent = 5;    // margin of automatic ranges, percent of their width

    // Axes
    std::array<BoxAxis, 3> Axes{};    // X, Y, Z
    int GridLineStyle3D = 0;          // 0 thin, 1 thick, 2 dotted, 3 dashed, 4 one pixel
    int LineAnnotationTextSize = 100; // percent of the chart text
    // Graph annotations with every method; else with scatter, wire frame and fast drawing only
    int AnnotationsAllMethods = 0;
    NCDoubleArray GraphAnnotationZ; // Z position of each graph annotation

    // Surface
    int ShadingStyle = 1;                // shades of 0 white, 1 the colours
    COLORREF WireFrameColor = NoColor;   // wire frames, pixels and fast drawing; -1 first subset colour
    COLORREF SurfaceColor = NoColor;     // surface; -1 first subset colour
    COLORREF ExtraColor3D = NoColor;     // kept in the stream only
    COLORREF SurfaceLineColor = NoColor; // edges of the polygons; -1 by the method
    int ShadedSurfaceOutline = 0;        // shaded polygons have edges
    int HideContourOutline = 0;          // contoured polygons have none
    COLORREF FloorColor3D = 1;           // floor of the box; 1 not filled
    COLORREF WallColor3D = 1;            // back walls; 1 not filled
    int BoundingBoxMode = 0;             // box and axes: 0 while rotating, 1 always, 2 never

    // Scatter points
    int ScatterPointSize = 1; // 0 small, 1 medium, 2 large, 3 tiny
    int PointSize3D = 0;      // size of the hot spots of data points, 0-2
    int SymbolSpacing = 8;    // spacing of symbols along monochrome lines
    // Ten times the least distance between drawn points; only a state changes it, 3104 is refused
    int MinPointSpacing = 3;
    int DataLabelType3D = 0;        // labels: 0 none, 1 values, 2 point label, 3 PointDataLabels3D
    NCLabelArray PointDataLabels3D; // text of each cell
    int FixedBarWidth3D = 0;        // stored and read by hosts only

    // Contours
    // Flat contour: 0 off, 1 lines at the top, 2 at the bottom, 3 colours at the top, 4 at the bottom
    int Contour2D = 0;
    int ContourMenuAllowed = 1;        // the menu offers it
    int ContourScaleMode = 0;          // range: 0 automatic, 1 manual minimum, 2 manual maximum, 3 both
    double ContourMin = 1.0;           // manual minimum
    double ContourMax = 100.0;         // manual maximum
    double ContourIntervalSetting = 0; // step of the bands; 0 the Y major step
    // The first band starts at the minimum, not at a multiple of the step
    int ContourStartAtMin = 0;
    int ShowContourLegend = 1;      // the bands have a legend
    NCLabelArray ContourBandLabels; // computed: text of each band

    // View and movement
    int RotationAngle = 0;          // degrees, 0-359
    int ViewingHeight = 0;          // height of the eye, -50 to 50; outside 0
    float ProjectionDepth = -25.0f; // added to the depth before the perspective division
    int ShowRotationAngle = 1;      // the angle is written on the image
    int RotationAnimation = 0;      // the chart turns by itself
    int AllowRotationAnimation = 1; // menu and double click offer that
    // Step: 15, 10, 5, 2, 1, -1, -2, -5, -10, -15 degrees; outside 0-9 as 2
    int RotationIncrement = 2;
    int AnimationInterval = 200;       // milliseconds
    int RotationDetail = 0;            // drawing while it moves: 0 wire frame, 1 as set, 2 full
    int ResetCachesWhileAnimating = 0; // pens and brushes are made anew for every picture
    int HorizontalScrollBar3D = 1;     // it turns the chart
    int VerticalScrollBar3D = 1;       // it moves the eye
    int RotationAnimating = 0;         // the timer runs
    int InteractiveScrolling = 0;      // a scroll or wheel change is in progress

    // Pop-up menu
    int AllowMethodChange = 1;        // the method menu is offered
    MethodOffers3D MethodMenuFlags3D; // methods in it

    // Kept for the state stream only
    std::array<float, 2> ReservedFloats = {-10000.0f, 15000.0f}; // in the stream only
};
