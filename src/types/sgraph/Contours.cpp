/*
 * Draws contours as lines or as filled bands over a grid whose rows are subsets and whose columns
 * are points. A ContourPlot is built for one call: it picks the rows, reads the nodes, and
 * measures the lowest and highest value of each cell, so that drawing can pass over cells a level
 * does not touch. For bands, a LevelStrip joins neighbouring cells of a row into one polygon, and
 * higher levels are painted over lower ones. For lines, each cell gives its own pieces, and the
 * labels found on the way are written at the end.
 */
#include "types/sgraph/Contours.h"

#include "chart/draw/ContourCell.h"
#include "graph2d/annotations/Places.h"
#include "graph2d/core/ContourScale.h"
#include "graph2d/core/MissingValues.h"
#include "graph2d/plot/PlotCore.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>

namespace {

// The subsets that are drawn together. A single one has the method for the whole chart.
std::vector<int> RowsOf(const BaseGrph &chart, const PlotCall &call)
{
    const NCUIntArray &shown = chart.VisibleAxisSubsets[size_t(call.Position)];
    std::vector<int> rows;
    if (call.SubsetPosition == PlotCall::AllSubsets) {
        const NCUIntArray &ofAxis = chart.AxisSubsetLists[chart.VisibleAxes[call.Position]];
        rows.assign(ofAxis.begin(), ofAxis.end());
    } else {
        for (int i = 0; i < call.RunLength; ++i)
            rows.push_back(int(shown[call.SubsetPosition + i]));
    }
    // Cells lie between two rows, so a single one cannot make a grid and all subsets of the chart
    // take its place. The result can still be short or empty when the chart has no more.
    if (rows.size() < 2)
        rows.assign(chart.SubsetList.begin(), chart.SubsetList.end());
    return rows;
}

// What lies above a level in neighbouring cells of a row. It is filled as one area, which takes half the time
// of single cells.
class LevelStrip {
public:
    LevelStrip(DeviceContext &context, const PlaceMap &places, double lowEnd)
        : dc(context), map(places), level(lowEnd)
    {
    }

    // The next cell to the right.
    void Add(const ContourCell &cell)
    {
        const auto &[topLeft, topRight, bottomRight, bottomLeft] = cell;
        // Only a new strip needs its left side. In a running one, the right side of the cell
        // before has already given these points.
        if (top.empty() && bottom.empty())
            AddSide(topLeft, bottomLeft);
        // In a saddle, opposite corners agree and neighbours differ, so the cell may hold two
        // separate areas. With level 5 and corners 8, 2, 9, 1 clockwise from the top left, the
        // strip ends in a triangle at the 8, and a new one begins at the 9.
        const bool isSaddle = IsAbove(topLeft) == IsAbove(bottomRight) &&
                              IsAbove(topRight) == IsAbove(bottomLeft) &&
                              IsAbove(topLeft) != IsAbove(topRight);
        if (isSaddle && IsAbove(topLeft)) {
            AddCrossing(top, topLeft, topRight);
            Fill();
            AddCrossing(bottom, bottomLeft, bottomRight);
        } else if (isSaddle) {
            // Here the low corner is at the top left, so the area from the left ends on the bottom
            // edge and the new one starts on the top edge.
            AddCrossing(bottom, bottomLeft, bottomRight);
            Fill();
            AddCrossing(top, topLeft, topRight);
        } else {
            AddCrossing(top, topLeft, topRight);
            AddCrossing(bottom, bottomLeft, bottomRight);
        }
        // Nothing of the right side is above the level, so the area cannot reach the next cell and
        // ends here.
        if (!AddSide(topRight, bottomRight))
            Fill();
    }

    void Fill()
    {
        // The top chain runs to the right and the bottom one back to the left, which gives a
        // closed outline. With both chains empty nothing is drawn, so callers may end a strip that
        // has not begun.
        top.insert(top.end(), bottom.rbegin(), bottom.rend());
        if (top.size() > 2)
            dc.Polygon(top);
        top.clear();
        bottom.clear();
    }

private:
    using Chain = std::vector<RealPoint>; // points of the area from left to right

    // A node exactly on the level counts as above it. The tests on Low and High in FillRow and
    // DrawLevel draw the same border and have to change along with this one.
    bool IsAbove(const CellPoint &node) const { return node.Height >= level; }
    void AddPoint(Chain &chain, const CellPoint &point)
    {
        const RealPoint place = map.At<RealPoint>(point.X, point.Y);
        const size_t count = chain.size();
        // Even grids have many points within level lines, which would only take time.
        if (count > 1 && chain[count - 2].y == place.y && chain[count - 1].y == place.y &&
            chain[count - 2].x <= chain[count - 1].x && chain[count - 1].x <= place.x)
            chain.pop_back();
        chain.push_back(place);
    }
    void AddCrossing(Chain &chain, const CellPoint &a, const CellPoint &b)
    {
        // Two nodes on the same side of the level have no crossing. Otherwise their heights
        // differ, and the lower node is passed first whichever end it is.
        if (IsAbove(a) != IsAbove(b))
            AddPoint(chain, IsAbove(b) ? Crossing(a, b, level) : Crossing(b, a, level));
    }

    // A side between two cells, as far as it lies above the level; false when nothing of it does.
    bool AddSide(const CellPoint &upper, const CellPoint &lower)
    {
        if (!IsAbove(upper) && !IsAbove(lower))
            return false;
        // Both chains get a point even when just one end is above: the crossing then goes into the
        // chain of the other end, so that the next cell can continue both.
        IsAbove(upper) ? AddPoint(top, upper) : AddCrossing(top, upper, lower);
        IsAbove(lower) ? AddPoint(bottom, lower) : AddCrossing(bottom, upper, lower);
        return true;
    }

    DeviceContext &dc;
    const PlaceMap &map;
    const double level;
    Chain top, bottom;
};

class ContourPlot {
public:
    ContourPlot(BaseGrph &target, const PlotCall &plotCall)
        : chart(target), dc(plotCall.Target), tools(target, plotCall.Target),
          levels(LevelsOfContours(target)), columns(target.PointCount)
    {
        const std::vector<int> subsets = RowsOf(chart, plotCall);
        // Without rows the map stays empty and must not be used. The row count is then 0, so the
        // loops that would need it do not run.
        if (subsets.empty())
            return;
        // A single subset draws the rows of all others on its own scales: only they are in use.
        const NCUIntArray &shown = chart.VisibleAxisSubsets[size_t(plotCall.Position)];
        const uint32_t first = shown[std::max(plotCall.SubsetPosition, 0)];
        map.emplace(chart, plotCall.Position, chart.AxesOfSubset(plotCall.Position, int(first)));
        // ReadNodes reserves by this count, and MeasureCells needs the nodes, so the three steps
        // keep this order.
        rows = int(subsets.size());
        ReadNodes(subsets);
        MeasureCells();
    }

    void FillBands();
    void DrawLines();

private:
    struct CellHeights {
        double Low, High; // a hole has no height between them
        bool Mirrored;    // where the grid folds back: one area would cover itself there
    };
    struct Label {
        RECT Area;
        std::string Text;
    };

    void ReadNodes(const std::vector<int> &subsets);
    void MeasureCells();
    // Nodes lie row after row: with 4 columns, row 2 and column 1 give index 9.
    const CellPoint &Node(int row, int column) const { return nodes[size_t(row) * columns + column]; }
    const CellHeights &Heights(int row, int column) const { return cells[size_t(row) * columns + column]; }
    // Clockwise from the top left, the order in which MeasureCells and LevelStrip take the corners
    // apart. Top is the row with the smaller index, wherever it appears in the picture.
    ContourCell Cell(int row, int column) const
    {
        return {Node(row, column), Node(row, column + 1), Node(row + 1, column + 1), Node(row + 1, column)};
    }
    RealPoint Place(const CellPoint &point) const { return map->At<RealPoint>(point.X, point.Y); }

    void FillRow(int row, double level, double next);
    void DrawLevel(double level);
    void DrawLine(const RealPoint &from, const RealPoint &to);
    // Shared by PlaceLabel and WriteLabels, so that the space reserved for a label fits the
    // letters written into it.
    CharSize LabelSize() const
    {
        const CharSize numbers = chart.AxisNumberSize();
        return {Scaled(numbers.Height, 0.75f), Scaled(numbers.Width, 0.75f)};
    }
    bool PlaceLabel(POINT center, double level);
    void WriteLabels();

    BaseGrph &chart;
    DeviceContext &dc;
    const PlotTools tools;
    const ContourLevels levels;
    std::optional<PlaceMap> map;
    int rows = 0;
    const int columns;
    std::vector<CellPoint> nodes;
    std::vector<CellHeights> cells; // by their first node
    std::vector<Label> labels;
};

void ContourPlot::ReadNodes(const std::vector<int> &subsets)
{
    const MissingValues missing = MissingValuesOf(chart);
    const DataColumn xValues = chart.XColumn(), yValues = chart.YColumn(), heights = chart.ZColumn();
    nodes.reserve(size_t(rows) * size_t(columns));
    for (int subset : subsets) {
        for (int point = 0; point < columns; ++point) {
            const int cell = chart.GridCell(subset, point);
            const double x = chart.PointIndexX ? point + 1 : xValues[cell];
            CellPoint node = {x, yValues[cell], heights[cell]};
            // A height that is not a number marks a hole. The node is still stored, since leaving
            // it out would shift the index of those behind it. The missing values are compared
            // before PlottedX changes X.
            if (node.X == missing.X || node.Y == missing.Y || node.Height == missing.Z ||
                !std::isfinite(node.X + node.Y))
                node.Height = std::numeric_limits<double>::quiet_NaN();
            node.X = PlottedX(chart, node.X);
            nodes.push_back(node);
        }
    }
}

void ContourPlot::MeasureCells()
{
    constexpr double infinite = std::numeric_limits<double>::infinity();
    // Cells share the index of the nodes, so the last row and column have entries too, though no
    // cell begins there. They keep the values of a hole, whose High lies below any finite level.
    cells.assign(nodes.size(), {infinite, -infinite, false});
    for (int row = 0; row + 1 < rows; ++row) {
        for (int column = 0; column + 1 < columns; ++column) {
            const ContourCell cell = Cell(row, column);
            const auto &[a, b, c, d] = cell;
            // One corner without a finite height makes the sum not finite, and the whole cell
            // stays a hole.
            if (!std::isfinite(a.Height + b.Height + c.Height + d.Height))
                continue;
            const auto [low, high] = std::minmax({a.Height, b.Height, c.Height, d.Height});
            // Compares the two products of the diagonals' cross product. The corners (0,0), (1,0),
            // (1,1), (0,1) give 1 > -1, so true; with the rows running the other way it is false.
            // Only a change between neighbours matters to FillRow.
            const bool mirrored = (c.X - a.X) * (d.Y - b.Y) > (c.Y - a.Y) * (d.X - b.X);
            cells[size_t(row) * size_t(columns) + size_t(column)] = {low, high, mirrored};
        }
    }
}

// Each level covers what lies above it, so that every area ends in the colour of its band. Where a level is
// the high end of the scale, what lies beyond has a colour of its own, the next one.
void ContourPlot::FillBands()
{
    constexpr double infinity = std::numeric_limits<double>::infinity();
    // The smallest step beyond High keeps a value equal to High in the last band; just what
    // exceeds it gets the next colour.
    const auto lowEnd = [this](int band) {
        return band < levels.Bands ? levels.At(band) : std::nextafter(levels.High, infinity);
    };
    // Where an outline overlaps itself, the alternate mode could leave gaps in the fill.
    dc.SetPolyFillMode(WINDING);
    for (int band = 0; band < levels.Count; ++band) {
        const COLORREF color = BandColor(chart, band);
        chart.SelectCachedPen(dc, Pen::Solid, 1, color);
        chart.SelectCachedBrush(dc, color);
        // A cell that lies wholly at or above the next level will be painted over by it, so this
        // band can leave it out. Nothing follows the last band.
        const double next = band + 1 < levels.Count ? lowEnd(band + 1) : infinity;
        for (int row = 0; row + 1 < rows && !chart.DrawingAbortRequest; ++row)
            FillRow(row, lowEnd(band), next);
    }
}

void ContourPlot::FillRow(int row, double level, double next)
{
    LevelStrip strip(dc, *map, level);
    bool mirrored = false;
    for (int column = 0; column + 1 < columns; ++column) {
        const CellHeights &heights = Heights(row, column);
        // With level 10 and next 20, a cell from 12 to 18 or from 5 to 25 is added; one from 20 to
        // 25 is not, nor one from 5 to 9.
        const bool isShown = heights.High >= level && heights.Low < next;
        if (!isShown || heights.Mirrored != mirrored)
            strip.Fill();
        if (isShown)
            strip.Add(Cell(row, column));
        mirrored = heights.Mirrored;
    }
    strip.Fill();
}

void ContourPlot::DrawLines()
{
    const COLORREF plain =
        chart.BarBorderColor == NoColor ? chart.WorkingColors.GraphForeColor : chart.BarBorderColor;
    const int thin = chart.LineWidths.Thin;
    for (int level = 0; level < levels.Count && !chart.DrawingAbortRequest; ++level) {
        if (chart.ContourLineLegend)
            chart.SelectCachedPen(dc, Pen::Solid, 2 * thin, BandColor(chart, level));
        else
            chart.SelectCachedPen(dc, Pen::Solid, thin, plain);
        DrawLevel(levels.At(level));
    }
    WriteLabels();
}

void ContourPlot::DrawLevel(double level)
{
    // In some rows a number follows after so many steps; a cell counts for five.
    constexpr int stepsPerCell = 5;
    // A larger spacing puts labels further apart. With 24 rows, 30 columns and a spacing of 5, the
    // distances are 3 and 16: rows 3, 7, 11 and so on are labelled, at the earliest from column 2,
    // where the steps go from 8 to 18, and then again four columns on.
    const float density = float(chart.ContourLabelSpacing) / 10;
    const int rowDistance = TruncToInt(float(rows) / (12 - 11 * density));
    const int stepDistance = TruncToInt(float(columns) / (2.7f - 1.7f * density));

    for (int row = 0; row + 1 < rows && !chart.DrawingAbortRequest; ++row) {
        const bool labelled = chart.HasDataLabels() && (row + rowDistance / 3) % (rowDistance + 1) == 0;
        int steps = stepDistance / 2;
        for (int column = 0; column + 1 < columns; ++column, steps += stepsPerCell) {
            const CellHeights &heights = Heights(row, column);
            if (heights.High < level || heights.Low >= level)
                continue;
            for (const CellPart &part : CellParts(Cell(row, column), level)) {
                const RealPoint start = Place(part.Outline().front()), end = Place(part.Outline().back());
                DrawLine(start, end);
                // PlaceLabel reserves room, so it is asked last, when a label is due. If it finds
                // none, the steps go on counting and the next piece of line tries again.
                if (labelled && steps >= stepDistance && PlaceLabel(start.Whole(), level))
                    steps = 0;
            }
        }
    }
}

// A line as long as the image comes from values that lie outside it.
void ContourPlot::DrawLine(const RealPoint &from, const RealPoint &to)
{
    if (std::abs(to.x - from.x) >= chart.LogicalExtent.Width ||
        std::abs(to.y - from.y) >= chart.LogicalExtent.Height)
        return;
    const RealPoint line[] = {from, to};
    dc.Polyline(line);
}

// Where no other label stands.
bool ContourPlot::PlaceLabel(POINT center, double level)
{
    std::string text = FormatNumber(FormatOfLevels(chart, levels), level);
    chart.LocalizeDecimalPoint(text);
    const CharSize size = LabelSize();
    // Measured after the decimal point is localized, as the text will be written. A width of 40
    // and a height of 12 around (100, 50) give the area from (80, 44) to (120, 56).
    const int width = chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, text});
    const int left = center.x - width / 2, top = center.y - size.Height / 2;
    RECT area = {left, top, left + width, top + size.Height};
    if (!chart.PlaceLabelRect(area, {}, LabelPlacement::AsGivenIfFree))
        return false;
    labels.push_back({area, text});
    return true;
}

// After all lines, which would cross them.
void ContourPlot::WriteLabels()
{
    const COLORREF back = chart.WorkingColors.GraphBackColor;
    dc.SelectFont(chart.CreateChartFont(LabelSize(), chart.WorkingStyle.LabelFont));
    dc.SetTextAlign(TA_LEFT | TA_TOP);
    // An opaque background blots out the line behind the digits; a transparent one has no colour
    // to do that with.
    dc.SetBkMode(back == Transparent ? TRANSPARENT : OPAQUE);
    dc.SetBkColor(back);
    chart.SetTextColor(dc, chart.WorkingColors.GraphForeColor);
    for (const Label &label : labels)
        chart.DrawLabelText(dc, label.Area.left, label.Area.top, label.Text);
}

} // namespace

void DrawContourLines(BaseGrph &chart, const PlotCall &call)
{
    ContourPlot(chart, call).DrawLines();
}

void DrawContourColors(BaseGrph &chart, const PlotCall &call)
{
    ContourPlot(chart, call).FillBands();
}
