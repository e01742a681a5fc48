// Cuts the graph into the bands of stacked axes. A band gives some of its height to its own legend and to the
// tables that the host ties to its axis or group.
#include "chart/Rounding.h"
#include "chart/legend/LegendCodes.h"
#include "chart/tables/Cells.h"
#include "graph2d/BaseGrph.h"

#include <algorithm>
#include <vector>

namespace {

// Tables that stand side by side, and the height that they take together.
struct TableRow {
    std::vector<TableAnnotation *> Tables;
    int Key;    // further types up to this one join the row
    int Height; // of the highest table
    int Shadow;
    int Inset; // room of an inset border above and below
};

// The tables at one edge of a band, stacked from the edge towards the middle.
class EdgeTables {
public:
    EdgeTables(BaseGrph &target, bool atTop) : chart(target), top(atTop) {}

    bool IsEmpty() const { return rows.empty(); }

    void Add(TableAnnotation &table)
    {
        constexpr int joins = 80; // so much larger may the type of a table in the same row be
        const int inset = table.BorderStyle == InsetBorder ? chart.TextSize.Height / 4 : 0;
        if (rows.empty() || table.Type > rows.back().Key)
            rows.push_back({{}, table.Type + joins, 0, 0, 0});
        TableRow &row = rows.back();
        row.Tables.push_back(&table);
        row.Height = std::max(row.Height, table.Size.Height);
        row.Shadow = std::max(row.Shadow, table.ShadowDepth.Height);
        row.Inset = std::max(row.Inset, inset);
    }

    // Height of a text in the first table: gaps follow it.
    int TextHeight() const { return rows.front().Tables.front()->CellTextSize.Height; }

    // Places the rows from y on and returns where they end. Tables without a frame of their own lie `gap`
    // closer to the edge.
    int Stack(int y, int gap) const
    {
        for (const TableRow &row : rows) {
            const int height = row.Height + row.Shadow + 2 * row.Inset;
            const int rowTop = (top ? y : y - height) + row.Inset;
            for (TableAnnotation *table : row.Tables) {
                const bool onEdge = table->BorderStyle == NoBorder && table->GridLines;
                table->Rect.top = rowTop - (!onEdge ? 0 : top ? gap : -gap);
                table->Rect.bottom = table->Rect.top + row.Height;
            }
            y += top ? height : -height;
        }
        return y;
    }

private:
    BaseGrph &chart;
    bool top;
    std::vector<TableRow> rows;
};

// The tables of a band that are anchored in one way.
class BandTables {
public:
    BandTables(BaseGrph &target, TableLocation anchor, int band)
        : chart(target), inside(anchor != BesideBand), above(target, true), below(target, false)
    {
        for (TableAnnotation &table : chart.Tables) {
            const TableCells cells(chart, table);
            if (!cells.IsShown() || table.Location != anchor + band)
                continue;
            constexpr int abovePoints = 8, firstBelow = 4;
            (cells.Kind() < firstBelow || cells.Kind() == abovePoints ? above : below).Add(table);
            PlaceAcross(table, cells.Kind());
        }
    }

    // Around the frame, or inside it beside the plotted area: both make the band smaller. Tables below the
    // last frame stand beyond the X axes there.
    void TakeRoom(RECT &band, int roomOfXAxes = 0) const
    {
        const auto gapBefore = [&](const EdgeTables &tables) { return inside ? FrameGap(tables) : 0; };
        const auto gapAfter = [&](const EdgeTables &tables) {
            return inside ? TruncToInt(chart.TextSize.Height / 1.75) : tables.TextHeight() / 3;
        };
        if (!above.IsEmpty())
            band.top = above.Stack(band.top + gapBefore(above), gapBefore(above)) + gapAfter(above);
        if (!below.IsEmpty())
            band.bottom = below.Stack(band.bottom + roomOfXAxes - gapBefore(below), gapBefore(below)) -
                          roomOfXAxes - gapAfter(below) - (inside ? 0 : chart.ShadowDepth.Height);
    }

    void LieOver(const RECT &plot) const
    {
        if (!above.IsEmpty())
            above.Stack(plot.top + FrameGap(above), FrameGap(above));
        if (!below.IsEmpty())
            below.Stack(plot.bottom - FrameGap(below), FrameGap(below));
    }

private:
    int FrameGap(const EdgeTables &tables) const
    {
        const bool hasSeparators = chart.MultiAxisStyle == 0 && chart.SeparatorStyleOrPolarAngle != 0;
        return tables.TextHeight() / (hasSeparators ? 4 : 6);
    }

    void PlaceAcross(TableAnnotation &table, int kind) const
    {
        const RECT &graph = chart.GraphRect;
        const bool framed = table.BorderStyle != NoBorder || !table.GridLines;
        const int width = table.Size.Width, margin = inside && framed ? table.CellTextSize.Width : 0;
        const int left = graph.left + margin, right = graph.right - margin;
        enum { Left = 1, Center = 2, Right = 3 };
        switch (kind > Right ? kind - 4 : kind) {
        case Left:
            table.Rect.left = left;
            break;
        case Center:
            table.Rect.left = (left + right - width) / 2;
            break;
        case Right:
            table.Rect.left = right - width;
            break;
        default:
            table.Rect.left = left;
            table.Rect.right = right;
            return;
        }
        table.Rect.right = table.Rect.left + width;
    }

    BaseGrph &chart;
    bool inside;
    EdgeTables above, below;
};

// Bands from top to bottom. Separated ones share the gaps between them, so that the first begins at the top
// of the graph and the last ends at its bottom.
std::vector<RECT> CutGraph(const BaseGrph &chart, int bands)
{
    const RECT &graph = chart.GraphRect;
    const double height = graph.bottom - graph.top;
    const int gaps = bands - 1;
    const int textHeight = std::max(chart.TextSize.Height, chart.AxisNumberSize().Height);
    const double allGaps = double(textHeight) * gaps * chart.AxisSeparationPercent / 100;
    const double gap = chart.MultiAxisStyle == 1 ? allGaps / (gaps + 1) : 0;

    std::vector<RECT> rects;
    int offset = 0;
    for (int band = 0; band < bands; ++band) {
        const int share = TruncToInt(chart.DrawnAxisProportions[band] * height);
        const double shift = gaps ? gap * band / gaps : 0;
        const int top = TruncToInt(graph.top + offset + shift);
        rects.push_back({graph.left, top, graph.right, TruncToInt(top + share - gap)});
        offset += share;
    }
    return rects;
}

} // namespace

int BaseGrph::BandOfAxis(int axis) const
{
    if (AxisGroupCounts.IsEmpty()) {
        const auto place = std::find(VisibleAxes.begin(), VisibleAxes.end(), uint32_t(axis));
        return place == VisibleAxes.end() ? -1 : int(place - VisibleAxes.begin());
    }
    for (int band = 0; band < VisibleGroups.GetSize(); ++band) {
        if (VisibleGroupAxes[size_t(band)].Contains(uint32_t(axis)))
            return band;
    }
    return -1;
}

void BaseGrph::DivideIntoBands()
{
    const NCUIntArray &owners = AxisGroupCounts.IsEmpty() ? VisibleAxes : VisibleGroups;
    const std::vector<RECT> bands = CutGraph(*this, owners.GetSize());
    // The data table of a Graph begins below the labels of its points.
    const int roomOfXAxes =
        WorkingStyle.GraphTableDisplay ? BottomStrips.Ticks + BottomStrips.Labels : XAxisRoom(false);
    for (size_t band = 0; band < bands.size(); ++band) {
        const int owner = int(owners[int(band)]);
        RECT plot = bands[band];
        const auto placeLegend = [&] {
            plot.top += LegendBandHeight[band];
            GroupLegendBottom[band] = plot.top;
        };
        if (LegendStyle == LegendsAboveBands)
            placeLegend();
        const bool last = band + 1 == bands.size();
        BandTables(*this, BesideBand, owner).TakeRoom(plot, last ? roomOfXAxes : 0);
        const RECT frame = plot;
        if (LegendStyle == LegendsInBands)
            placeLegend();
        BandTables(*this, InBand, owner).TakeRoom(plot);
        BandTables(*this, AtBandEdge, owner).LieOver(plot);

        for (int position = 0; position < VisibleAxes.GetSize(); ++position) {
            if (size_t(std::max(BandOfAxis(int(VisibleAxes[position])), 0)) != band)
                continue;
            AxisRects[size_t(position)] = plot;
            AxisFrameRect[size_t(position)] = frame;
            LeftDrawn[size_t(position)].Length = plot.bottom - plot.top;
        }
    }
}
