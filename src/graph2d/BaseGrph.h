// The 2-D engine: what Graph, SGraph and PGraph share. Its records are in Graph2DRecord.h; each group of
// operations stands in the file that its heading names.
#pragma once

#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"
#include "graph2d/Graph2DRecord.h"
#include "graph2d/core/PlotMethods.h"
#include "graph2d/layout/AxisView.h"
#include "graph2d/layout/LayoutPass.h"
#include "graph2d/plot/PlotCall.h"

#include <span>

class BaseGrph : public RBaseEnt, public Graph2DRecord {
public:
    // Construction (graph2d/core/Defaults.cpp)

    BaseGrph();

    // Sets the defaults that need texts or lists; false makes the creation of the chart fail.
    bool InitDefaults() override;

    // Adds the pages of the 2-D charts.
    std::vector<CustomizePage> CustomizePages() const override;

    // Data cells

    // Place of a value in the data arrays.
    int Cell(int subset, int point) const
    {
        return int(CellBlock{SubsetCount, PointCount, SubsetMajorCells != 0}.Index(subset, point));
    }
    // The same for the grid of contours: its rows lie one after the other, whatever order other cells have.
    int GridCell(int subset, int point) const
    {
        return int(CellBlock{SubsetCount, PointCount}.Index(subset, point));
    }
    // The values in whichever precision the host gives them; 0 outside the arrays. Missing ones are equal to
    // the value that means so.
    double XAt(int cell) const
    {
        return XDataDouble ? XDataD[cell] : ReadCell(DataArrays[DataX][cell], ScaledNullValue);
    }
    double YAt(int cell) const
    {
        return YDataDouble ? YDataD[cell] : ReadCell(DataArrays[DataY][cell], NullValue);
    }
    double ZAt(int cell) const { return ReadCell(DataArrays[DataZ][cell], MissingZ()); }
    // The same for a loop over many cells.
    DataColumn XColumn() const
    {
        return XDataDouble ? DataColumn(XDataD, ScaledNullValue)
                           : DataColumn(DataArrays[DataX], ScaledNullValue);
    }
    DataColumn YColumn() const
    {
        return YDataDouble ? DataColumn(YDataD, NullValue) : DataColumn(DataArrays[DataY], NullValue);
    }
    DataColumn ZColumn() const { return DataColumn(DataArrays[DataZ], MissingZ()); }
    double MissingZ() const { return ObjectType == QCGRAPH ? NullValue : ZNullValue; }

    std::vector<std::string_view> AxisTexts() const override;

    // Reinitialising (graph2d/core/Reinitialize.cpp)

    // Checks all settings and rebuilds the derived lists; false leaves the chart not drawable.
    bool Reinitialize() override;

    // Takes the chosen settings into effect and sets up paging and scroll bars; false on failure.
    bool ReinitializeCustoms() override;
    void StartUsersSettings() override;
    void EndUsersSettings() override;
    void CheckSizes() override;

    // The stored settings that the next image follows: the host's or the user's.
    PlotSet &ChosenPlotSet() { return StyleSetSelector ? CustomPlotSet : DefaultPlotSet; }
    const PlotSet &ChosenPlotSet() const { return StyleSetSelector ? CustomPlotSet : DefaultPlotSet; }

    // Fills the X values of a Graph with dates from DateStart on, or continues those that it has made
    // (graph2d/core/DateData.cpp).
    void FillDateData();

    // The serial date of a Graph's point, with the minutes that single precision has lost.
    double DateOfPoint(int point) const;

    // Lists the axes that show a subset, their subsets, groups and heights (graph2d/core/VisibleAxes.cpp).
    // False: the zoom leaves none.
    bool ListVisibleAxes();

    // Methods with a higher priority are drawn first.
    static int GetPlotMethodPriority(PlotMethod method);

    // State (graph2d/core/State.cpp)

    // Stores or loads the chart's part of a state stream, as the archive says.
    void SerializeState(Archive &archive, StatePart part) override;

    // Grid numbers are offered to the host that asks for it, not to one that loads the chart.
    void ForgetCustomNumbers();

    // Statistics (graph2d/core/Statistics.cpp)

    // Appends the subsets that AutoStatCodes asks for and empties that list. Needs subset-major cells.
    void BuildAutoStatSubsets();

    // Ranges of the data (graph2d/core/AxisRanges.cpp)

    // Finds the range of every scale from data and settings; false when one of them has no width.
    bool ComputeAxisRanges();

    // Hours that a date axis leaves out (graph2d/core/DailyWindow.cpp)

    // Finds the part of each day and the weekend that the axis leaves out, and where it ends then.
    void FindDailyWindow();

    // Where a date stands on such an axis.
    double WithoutClosedHours(double date) const;
    // And back.
    double WithClosedHours(double place) const;

    // Drawn ranges (graph2d/core/DrawRanges.cpp)

    // Sets the range that each scale shows in the next image, with zoom, paging and histogram; false on
    // failure.
    bool PrepareDrawRanges();

    // Tick steps (graph2d/core/Ticks.cpp)

    // Chooses steps, decimals and number format of one scale. Index: drawing position or extra axis, else 0.
    void ComputeAxisTicks(int index, TickAxisType type);

    // The same for all scales; writes automatic steps back into the manual ones.
    void ComputeAllAxisTicks();

    // Power of ten in the numbers of a value scale; those of percent and counts have none.
    int NumberExponent(int axis, AxisSide side) const;

    // Dates as texts (graph2d/core/DateText.cpp)

    // The date one hour later when it lies in the daylight-saving period, else nothing.
    std::optional<DateTimeRec> AdjustDaylightSaving(const DateTimeRec &date) const;

    // Tick label of a date axis. Detail adds the year in January and the name of the day.
    virtual std::string FormatDateTimeLabel(DateTimeGranularity step, const DateTimeRec &date,
                                            bool detail) const;

    // Full date and time in the order and with the separators of the locale.
    std::string FormatDateTimeText(const DateTimeRec &date) const;
    std::string FormatDateTimeText(double serialDate) const;

    // Labels of date axes (graph2d/core/DateLabels.cpp)

    // Text of a tick label, after the host has seen it.
    std::string DateAxisText(DateTimeGranularity step, const DateTimeRec &date, bool detail,
                             double serialDate, bool above = false);

    // Draws a tick label beyond the axis line, at its tick's x, with shadow and hot spot.
    void DrawDateAxisText(DeviceContext &dc, const DateLabelStyle &style, int x, const std::string &text,
                          double serialDate);

    // Writes below the labels, at the left end, what the first of them leaves out: day, month or year.
    void DrawStartDate(DeviceContext &dc, DateTimeGranularity step, const DateTimeRec &date,
                       const std::string &firstLabel);

    // Pages of subsets and points (graph2d/core/Paging.cpp)

    // Finds the pages of the settings in effect and gives the scroll bars their ranges and positions.
    void PreparePages();

    // Rebuilds the list of shown subsets for the current page.
    void BuildVisibleSubsets();

    // Rebuilds the list of shown points and, on a Graph, the drawn X range.
    void BuildVisiblePoints();

    // Scrolling (graph2d/interact/Scrolling.cpp)

    void OnVScroll(int code, int thumb) override;
    void OnHScroll(int code, int thumb) override;
    void OnMouseWheel(int turn) override;

    // Data cursor and prompts (graph2d/interact/DataCursor.cpp, Prompts.cpp)

    void MoveDataCursor(CursorAction action) override;
    bool HasCursorToDraw() const override;
    void DrawDataCursor(HDC target, CursorDraw what) override;
    std::optional<std::string> GetPointPromptText(POINT client) override;

    // Mouse (graph2d/interact/Mouse.cpp)

    // Begins what the user can do at that place with the button held.
    void OnLButtonDown(int keys, POINT client) override;
    // Begins to draw a zoom box where that is possible; `keys` as in the press.
    virtual void BeginZoom(int keys, POINT client);
    // Shows the values of the place, when the host wants that.
    void OnLButtonDblClk(int keys, POINT client) override;
    // Free cursors follow, and the values under the mouse are written.
    void OnMouseMove(int keys, POINT client) override;
    void OnMouseLeave() override;
    void OnPaint() override;

    // Pixels and values (graph2d/core/PixelValues.cpp)

    // Turns XValue and YValue into client pixels; leaves them relative to the drawn minimum, as hosts expect.
    // False, without a change, for values that have no place.
    bool ValueToPixel(GraphPlace &place, AxisSide side, bool topX) const;

    // Turns a client pixel into axis values and X and Y into logical units; false over no Y axis and where a
    // Smith chart has no finite values.
    bool PixelToValue(GraphPlace &place, AxisSide side, bool topX) const;

    void KeepGraphPosition(POINT at) override;

    // Views of the axes (graph2d/layout/AxisView.cpp)

    // Everything that drawing and measuring read of one value scale.
    YSide ViewYAxis(int position, AxisSide side);

    // The same for an X axis. With a LineY it only repeats its tick marks there.
    XSide ViewXAxis(XAxisKind kind, int extraIndex = 0, std::optional<int> lineY = std::nullopt);

    // Pens for grid, axis line and ticks, by the grid settings.
    AxisPens MakeAxisPens() const;

    // Numbers, gaps and titles of the axes that stand between the graph and this one; logical units.
    int RoomOfEarlierAxes(int position, AxisSide side) const;

    // Font sizes of axis numbers and of axis titles before they are fitted.
    CharSize AxisNumberSize() const
    {
        return {Scaled(TextSize.Height, GridNumberScale), Scaled(TextSize.Width, GridNumberScale)};
    }
    CharSize AxisTitleSize() const
    {
        return {Scaled(TextSize.Height, AxisTitleSizeFactor), Scaled(TextSize.Width, AxisTitleSizeFactor)};
    }

    // A value scale of this display code has a title; titles at the top also go with plain numbers.
    bool HasYTitle(int display) const
    {
        return ShowsTitle(display) || display == NumbersAtEdge || (display == 2 && YTitlesAtTop);
    }

    // The numbers of X axes are drawn rotated.
    bool XNumbersVertical() const { return DefaultPlotSet.PointLabelOrientation != 0; }

    // Height that the number band of an X axis takes beside its texts, by the host's factors.
    int XNumberRoom() const;

    // Height of the number band of the extra X axes above or below the graph.
    int ExtraNumberRoom(bool above) const;

    // Room that the X axes above or below the graph take with numbers and titles.
    int XAxisRoom(bool above) const;

    // The titles of top axes reach so far beyond that room, into the gap below what stands above them.
    int GapAboveAxes() const { return TextSize.Height * 3 / 10; }

    // The line of an extra X axis, beyond the main one and the extra ones before it.
    int ExtraAxisY(bool above, int extraIndex) const;

    // Layout (graph2d/layout/LayoutPass.cpp)

    // Places everything around the data for the image being built.
    LayoutResult LayoutGraph();

    // Bands of stacked axes (graph2d/layout/Bands.cpp)

    // Cuts GraphRect into bands and places their legends and tables.
    void DivideIntoBands();

    // Place of the band in which an axis stands, from the top; -1 when it is not shown.
    int BandOfAxis(int axis) const;

    // Point labels (graph2d/layout/PointLabels.cpp)

    // Chooses the points that have a label.
    void ChoosePointLabelStep();

    // The label between two classes of a histogram.
    std::string ClassLimitText(double value) const;

    // How far the widest level label may reach to both sides of its point.
    int HalfPointLabel();

    // Height of their band beside the axis, in logical units.
    int MeasurePointLabelBand();

    // Data table (graph2d/layout/DataTable.cpp)

    // Chooses the data-table font for the height that is left; usedHeight in logical units.
    void FitDataTableFont(int usedHeight);

    // Sizes of grid numbers (graph2d/layout/Measure.cpp)

    // Width of the number band of a value scale in logical units; 0 without numbers.
    int MeasureLinearAxisLabels(const YSide &side);
    int MeasureLogAxisLabels(const YSide &side);

    // Room that a sample text of the host keeps free beside the graph for the texts of lines.
    int MeasureMarginSample(const std::string &sample, const ValueAnnotations &lines) const;

    // Height of the number band of an X axis in logical units; 0 without numbers.
    int MeasureXAxisLabels(const XSide &side);

    // The same for a date axis, which each chart type has its own way of.
    virtual int MeasureDateTimeXAxis();

    // Y axes (graph2d/layout/YAxis.cpp)

    // Draws ticks, grid lines, numbers and the separator below the band.
    void DrawLinearYAxis(DeviceContext &dc, const YSide &side, AxisPass pass);
    void DrawLogYAxis(DeviceContext &dc, const YSide &side, AxisPass pass);

    // Collects the places of the numbers and sets YNumbersOverlap when two of them meet.
    void CheckLinearYAxisOverlap(const YSide &side);
    void CheckLogYAxisOverlap(const YSide &side);

    // X axes (graph2d/layout/XAxis.cpp)

    // Draws ticks, grid lines and numbers of an X axis.
    void DrawXAxis(DeviceContext &dc, const XSide &side, AxisPass pass);

    // Gaps between separated bands (graph2d/layout/Gaps.cpp)

    // Rebuilds the list of gaps from the laid-out bands.
    void ComputeAxisGaps();

    // Draws a vertical line with the selected pen, leaving out the gaps; logical units, ends in any order.
    void DrawGapLine(DeviceContext &dc, int x, int y1, int y2) const;

    // Axis titles (graph2d/layout/AxisTitles.cpp)

    // Chooses the size of the Y titles, which drawing then uses.
    void FitAxisTitleFont();

    void DrawAxisTitles(DeviceContext &dc, AxisTitles titles);

    // Separators and limit zones (graph2d/layout/Zones.cpp)

    // Paints the gaps between separated bands in the desk colour.
    void DrawAxisSeparators(DeviceContext &dc) const;

    // Fills the upper and lower limit zone and writes their captions.
    void DrawLimitZones(DeviceContext &dc);

    // Legend (graph2d/layout/LegendLayout.cpp, graph2d/layout/Legend.cpp, graph2d/layout/ContourLegend.cpp)

    // The legend shows the bands of a contour chart; with ContourLegendScale as a colour scale.
    bool HasContourLegend() const;

    // Lists the bands in SubsetLabels and LegendSubsets, where hosts can read them.
    void ListContourBands();
    // Gives the names of the subsets their place back.
    void UnlistContourBands();
    std::string SubsetName(int subset) const override;

    // Where a legend above or below the graph begins, beyond the X axes and their titles.
    int OuterEdge(bool above) const;

    // Sizes the legend; rowWidth in logical units, 0 takes what the image offers.
    void LayoutLegend(int rowWidth);

    // The same for legends in flowing rows: the compact one and those of single bands.
    void LayoutLegendRows(int rowWidth);

    // Fills LegendItems for the subsets shown and the host's own entries.
    void BuildLegendItems() override;

    // Chooses sample and colours of an entry by its Id and Axis and measures it; returns its width in logical
    // units. Without a text the subset's label counts.
    int MeasureLegendItem(LegendItem &item, const std::optional<std::string> &text) override;

    // Places and draws a standard legend. Above or below the graph it finds its own place and ignores
    // bottomY.
    void PositionLegend(int bottomY) override;

    // Draws a compact legend or those of the bands, at the place that the layout left; bottomY is ignored.
    void DrawLegend(int bottomY) override;

    // Draws the colour scale of a contour chart; nothing when the layout left no room for it.
    void DrawContourLegend(DeviceContext &dc);

    // What all plotting methods share (graph2d/plot/PlotCore.cpp; PlotCore.h has the walk over the points)

    // Method of a subset without its axis choice.
    PlotMethod MethodOfSubset(int position, int subset, bool comparison) const;

    // Scales of a subset; plotting, side flags and cursor must agree on them.
    SubsetAxes AxesOfSubset(int position, int subset) const;

    // Colour of the subset at a place of the band's list.
    COLORREF ColorInBand(int position, int place, MonochromeRule rule);

    // The subsets that a call draws, with scales and colours.
    std::vector<PlottedSubset> SubsetsToPlot(const PlotCall &call, MonochromeRule rule);

    // How many places of the band's subset list one call draws together when subsets have methods of their
    // own: neighbouring bars of one kind, and the values of a high-low figure.
    int SubsetsDrawnTogether(int position, int place) const;

    // Clips drawing to the band of an axis, unless that is switched off. The image fills `output`, in pixels.
    void ClipToBand(DeviceContext &dc, int position, const RECT &output) const;

    // In monochrome charts, symbols tell the lines and bars of several subsets apart.
    bool SymbolsTellSubsetsApart() const;

    // Half the size of those symbols in logical units; tinyPoints is the fraction of the image width for the
    // smallest PointSize.
    Extent SubsetSymbolSize(float tinyPoints = 0.0045f) const;

    // Least distance between two symbols on a line.
    int SubsetSymbolSpacing() const;

    // Adds the hot spot of a point unless it meets the last one or lies outside the band.
    void AddDataHotSpot(const PlotCall &call, DataMarks &marks, const PlottedSubset &subset,
                        const PlottedPoint &point);

    // Keeps later labels away from a drawn line; logical units.
    void BlockLabelsAlongLine(const PlotCall &call, DataMarks &marks, POINT from, POINT to);

    // Text beside a point: its values, its point label or its own text.
    std::string DataLabelText(const PlotCall &call, const PlottedSubset &subset,
                              const PlottedPoint &point) const;

    // Points get such texts; a Graph has none.
    bool HasDataLabels() const { return WorkingPlotSet.IncludeDataLabels && ObjectType != QCGRAPH; }

    // Marker size in logical units for a fraction of the image width.
    Extent ComputeMarkerSize(float fraction) const;

    // Width and height that look as long as a given length; logical units.
    Extent ScaleToAspect(int length) const;

    // Plotting methods (graph2d/plot/Lines.cpp, Areas.cpp, Points.cpp, Bars.cpp, HighLow.cpp)

    // The methods that the chart type draws.
    virtual std::span<const PlotTableRow> PlotTable() const { return {}; }

    // Lines with their gaps, point colours and symbols.
    void PlotLine(const PlotCall &call, LineForm form);

    // Areas and ribbons.
    void PlotAreaRibbon(const PlotCall &call);

    // Symbols and bubbles, alone or with a line, spline or fitted curve. The ...Shown methods fit the shown
    // points only; the caller passes them for the plain ones while a Graph shows selected points.
    void PlotPoints(const PlotCall &call);

    // Upright and horizontal bars, side by side or stacked, and histograms.
    void PlotBars(const PlotCall &call);

    // High-low figures and candle sticks. The values come from the subsets that follow the first one.
    void PlotHighLow(const PlotCall &call);

    // Redrawing some points (graph2d/plot/Partial.cpp)

    // Draws a range of points over the painted image, for data that grow.
    bool PartialResetImage(int firstPoint, int pointCount) override;

    // Annotations (graph2d/annotations/)

    // Texts at values of the X axis or of the first left scale, joined to them by thin lines.
    void DrawAxisAnnotations(DeviceContext &dc, AnnotatedAxis axis);

    // Lines at values of the Y axes or of the X axis, with their texts. Their names hold for upright charts.
    void DrawHorzLineAnnotations(DeviceContext &dc, LinePass pass);
    void DrawVertLineAnnotations(DeviceContext &dc, LinePass pass);

    // Draws figures and texts at data positions; texts keep clear of what LabelOccupancy holds.
    void DrawGraphAnnotations(DeviceContext &dc);

    // Draws one table for the host, unless its axis is not in the image.
    void DrawTableAnnotation(int table, HDC target) override;

    // Image build of all 2-D types with axes (graph2d/image/ImageBuild.cpp)

    // Builds the image; action and size as for ResetImage. False while another build runs.
    bool BuildImage(ImageAction action, Extent size);

    // Sets the stacking and histogram state before each layout; here there is none.
    virtual void ChooseStacking();

    // Draws a value scale, linear or logarithmic.
    virtual void DrawYAxis(DeviceContext &dc, const YSide &side, AxisPass pass);

    // Draws all X axes in use.
    virtual void DrawXAxes(DeviceContext &dc, AxisPass pass);

    // Point labels and data table, which only a Graph has.
    virtual void DrawPointLabels(DeviceContext &dc, bool aboveTable);
    virtual void DrawDataTable(DeviceContext &dc, bool withHotSpots);
    virtual void DrawTableAxisTitle(DeviceContext &dc);

    // Repainting after a change of data (graph2d/interact/Repaint.cpp)

    // Marks the whole image for painting, but for the focus frame.
    void InvalidateImage();
    // Marks the graph area, on request with the band of the X axis.
    void InvalidateGraphArea(bool withAxisBand);

    void InvalidateTableArea();
};
