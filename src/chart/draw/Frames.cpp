// The areas of the image: graph, data table and table annotations, each with its back colour, drop shadow and
// border, and the desk around them.
#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"
#include "chart/tables/Cells.h"

#include <algorithm>

namespace {

// Sides of the shadows that PaintBackground draws.
enum ShadowSide { GraphRight = 5, GraphBelow = 6, TableRight = 7, TableBelow = 8 };

// What lies behind an area. It decides which colours a table annotation borrows and which
// background its shadow falls on.
enum class Surroundings { Desk, Graph, TableArea };

// Paints one area in one pass. The constructor settles border, shadow depth, rectangle and
// colours, and Draw uses them. Draw is meant to run once for each painter, because DrawInset moves
// the rectangle.
class FramePainter {
public:
    FramePainter(RBaseEnt &target, DeviceContext &context, const FramedArea &wanted, bool insideImage)
        : chart(target), dc(context), area(wanted), inImage(insideImage), rect(wanted.Rect)
    {
        borderStyle = chart.GraphBorderStyle;
        depth = chart.ShadowDepth;
        // A table annotation brings its own border and depth, which must replace those of the
        // graph before the depth is scaled below.
        if (area.Table) {
            borderStyle = Table().BorderStyle;
            depth = Table().ShadowDepth;
            LeaveOutHeaders();
        }
        if (chart.IsScalable() && chart.BitmapGradientStyles) {
            depth.Height = Scaled(depth.Height, inImage ? 0.8f : 0.7f);
            depth.Width = Scaled(depth.Width, inImage ? 0.7f : 0.8f);
        }
        ChooseColors();
    }

    // Goes from back to front: shadow, grid of the data table, sunken edge, body. The shadow is
    // taken from the rectangle before DrawInset shifts it.
    void Draw()
    {
        // Over a painted background the shadow is only noted down as regions; otherwise it is
        // drawn at once, unless the pass wants the border alone.
        if (inImage && HasPaintedBackground())
            RecordShadow();
        else if (area.Pass != FramePass::BorderWithoutShadow)
            DrawShadow();
        if (area.Pass == FramePass::ShadowOnly)
            return;
        // In the TableFill pass an opaque body is painted over these lines. The TableBorder pass
        // does not fill, so there they stay visible.
        if (inImage && !area.Table && IsTableArea())
            DrawTableGrid();
        if (borderStyle == InsetBorder)
            DrawInset();
        DrawBody();
    }

private:
    const TableAnnotation &Table() const { return chart.Tables[size_t(*area.Table)]; }
    bool IsFill() const { return area.Pass == FramePass::GraphFill || area.Pass == FramePass::TableFill; }
    bool IsTableArea() const
    {
        return area.Pass == FramePass::TableFill || area.Pass == FramePass::TableBorder;
    }

    // The frame of a table annotation stands around its cells.
    void LeaveOutHeaders()
    {
        const TableAnnotation &table = Table();
        const TableCells cells(chart, table);
        // A header height that is set wins over the computed one: without it, two header rows of
        // text 30 high move the top down by 60.
        rect.top +=
            table.HeaderRowHeight ? table.HeaderRowHeight : cells.HeaderRows() * table.CellTextSize.Height;
        rect.left += cells.HeaderColumnWidth();
    }

    // Where a table annotation lies decides its colours and what is behind its shadow.
    Surroundings TablePlace() const
    {
        const int location = Table().Location;
        if (location == BelowGraph)
            return Surroundings::TableArea;
        return HasGraphColors(location) ? Surroundings::Graph : Surroundings::Desk;
    }

    void ChooseColors()
    {
        const ColorSet &colors = chart.WorkingColors;
        if (area.Table) {
            const Surroundings place = TablePlace();
            const COLORREF fore = place == Surroundings::TableArea ? colors.TableAreaForeColor
                                  : place == Surroundings::Graph   ? colors.GraphForeColor
                                                                   : colors.DeskForeColor;
            const COLORREF back = place == Surroundings::TableArea ? colors.TableAreaBackColor
                                  : place == Surroundings::Graph   ? colors.GraphBackColor
                                                                   : colors.DeskBackColor;
            // A transparent colour of the annotation means that it takes the one of its
            // surroundings.
            lineColor = Table().ForeColor == Transparent ? fore : Table().ForeColor;
            fillColor = Table().BackColor == Transparent ? back : Table().BackColor;
            return;
        }
        lineColor = IsTableArea() ? colors.TableAreaForeColor : colors.GraphForeColor;
        fillColor = IsTableArea() ? colors.TableAreaBackColor : colors.GraphBackColor;
        // Without gradients or bitmaps a transparent area takes the desk colour, and DrawBody then
        // treats it as filled unless the desk is transparent too.
        if (fillColor == Transparent && !chart.BitmapGradientStyles)
            fillColor = colors.DeskBackColor;
    }

    // A gradient or bitmap shows behind the area: its shadow must be blended over it when the chart is
    // painted.
    bool HasPaintedBackground() const
    {
        const ColorSet &colors = chart.WorkingColors;
        if (!chart.BitmapGradientStyles)
            return false;
        // The graph and the data table both lie on the desk; only annotations can lie on something
        // else.
        const Surroundings place = area.Table ? TablePlace() : Surroundings::Desk;
        if (place == Surroundings::Graph)
            return colors.GraphBackColor == Transparent;
        if (place == Surroundings::TableArea)
            return colors.TableAreaBackColor == Transparent &&
                   (chart.TableGradient.Style || chart.TableBitmap.Style);
        return colors.DeskBackColor == Transparent && (chart.DeskGradient.Style || chart.DeskBitmap.Style);
    }

    // The shadow is a strip below the area and one beside it. They do not overlap, so that a translucent
    // shadow is as dark in the corner.
    struct Strips {
        RECT Below, Right;
    };
    // A rectangle from 0, 0 to 100, 50 with a depth of 4 and no reach gives a lower strip from 4,
    // 50 to 104, 54 and a right one from 100, 4 to 104, 50. They meet at 50, and the corner
    // belongs to the lower strip.
    Strips ShadowStrips() const
    {
        // The reach is a number of pixels, so it is added only where one logical unit is one pixel
        // of the output.
        const bool inPixels = inImage && chart.LogicalExtent.Width == OutputSize().Width;
        const int reach = inPixels ? ShadowReach : 0;
        const int across = depth.Width + reach, down = depth.Height + reach;
        return {{rect.left + across, rect.bottom, rect.right + across, rect.bottom + down},
                {rect.right, rect.top + down, rect.right + across, rect.bottom}};
    }

    void RecordShadow()
    {
        // An area is drawn in several passes; recording only in those that fill keeps the border
        // passes from adding the same strips again.
        if (!IsFill() || borderStyle != ShadowBorder)
            return;
        const Strips strips = ShadowStrips();
        BackgroundRegion region;
        region.Kind = 2;
        // -1 stands for the graph or the data table, which have no index among the annotations.
        region.Table = area.Table.value_or(-1);
        // Regions are kept in pixels of the output, while DrawShadow works in logical units.
        region.Area = ToPixels(strips.Below);
        region.Direction = area.Table ? TableBelow : GraphBelow;
        chart.AddBackgroundRegion(region);
        region.Area = ToPixels(strips.Right);
        region.Direction = area.Table ? TableRight : GraphRight;
        chart.AddBackgroundRegion(region);
    }

    // A target size counts only when its width is set; otherwise the image has its own size.
    Extent OutputSize() const
    {
        if (chart.TargetImageSize.Width)
            return {chart.TargetImageSize.Width, chart.TargetImageSize.Height};
        return chart.ImageSize;
    }

    RECT ToPixels(const RECT &units) const
    {
        const Extent from = chart.LogicalExtent, to = OutputSize();
        return {MapExtent(units.left, from.Width, to.Width), MapExtent(units.top, from.Height, to.Height),
                MapExtent(units.right, from.Width, to.Width),
                MapExtent(units.bottom, from.Height, to.Height)};
    }

    void DrawShadow()
    {
        // The width alone turns the shadow off, whatever the height.
        if (depth.Width < 1)
            return;
        const Strips strips = ShadowStrips();
        const Brush brush = Brush::Solid(chart.WorkingColors.ShadowColor);
        dc.FillRect(strips.Below, brush);
        dc.FillRect(strips.Right, brush);
    }

    // Lines between the rows and the point columns of the data table.
    void DrawTableGrid()
    {
        constexpr int rows = 1, columns = 2; // bits of TableAreaGridLines
        dc.SelectPen({Pen::Solid, chart.LineWidths.Thin, lineColor});
        const int rowHeight = chart.GridNumberTextSize.Height;
        // A row height of 0 would keep the loop below from ever ending.
        if (chart.TableAreaGridLines & rows && rowHeight > 0) {
            // With rows of 20 between 100 and 200, lines come at 125, 145, 165 and 185. The limit
            // of 190 keeps a line from falling close to the lower border.
            for (int y = rect.top + Scaled(rowHeight, 1.25f); y < rect.bottom - rowHeight / 2;
                 y += rowHeight) {
                dc.MoveTo(rect.left, y);
                dc.LineTo(rect.right, y);
            }
        }
        const double step = chart.XDrawn.MajorTickStep / 100;
        const double pitch = step * chart.XDrawn.UnitsPerValue;
        // Columns closer than one unit get no lines. The test is written so that NaN fails it too,
        // and it rules out a step of 0, by which the loop divides.
        if (!(chart.TableAreaGridLines & columns) || !(pitch >= 1))
            return;
        const int points = chart.VisiblePointList ? chart.VisiblePointList->GetSize() : 0;
        // A count of point labels goes before the number of visible points. With neither there are
        // no columns and no lines.
        const int shown = chart.PointLabelCount ? chart.PointLabelCount : points;
        for (int column = 1; column < shown; ++column) {
            // The half puts a line midway between two points. With a step of 1, a minimum of 0.5
            // and a pitch of 40, the first line is 40 right of the graph's left edge.
            const int x = TruncToInt(chart.GraphRect.left + (column + 0.5 - chart.XDrawn.Min / step) * pitch);
            // Positions grow with the column, so no later line could fit either.
            if (x >= rect.right)
                break;
            dc.MoveTo(x, rect.top);
            dc.LineTo(x, rect.bottom);
        }
    }

    // The area looks sunk: its surroundings get a dark edge above and left, a light one below and right.
    void DrawInset()
    {
        constexpr COLORREF dark = 0x505050, light = 0xE1E1E1;
        constexpr int largeImage = 2500;
        const int width = chart.LogicalExtent.Width;
        // A width of 500 would give an edge of 1, which is raised to 2.
        const int edge = chart.HasWindow() || width < largeImage ? std::max(2, Scaled(width, 0.002f))
                                                                 : Scaled(width, 0.0014434f);
        const auto [left, top, right, bottom] = rect;
        auto fill = [&](COLORREF color, const POINT(&corners)[6]) {
            dc.SelectPen({Pen::Solid, 1, color});
            dc.SelectBrush(Brush::Solid(color));
            dc.Polygon(corners);
        };
        // Both shapes lie outside the rectangle and share the slanted cuts at the upper right and
        // lower left corners, where dark meets light.
        fill(dark, {{left, top},
                    {right, top},
                    {right + edge, top - edge},
                    {left - edge, top - edge},
                    {left - edge, bottom + edge},
                    {left, bottom}});
        fill(light, {{right, bottom},
                     {right, top},
                     {right + edge, top - edge},
                     {right + edge, bottom + edge},
                     {left - edge, bottom + edge},
                     {left, bottom}});
        // Only DrawBody still uses the rectangle after this, so the shift moves the fill and
        // nothing else.
        rect.left += edge - 1;
        rect.top += edge - 1;
    }

    void DrawBody()
    {
        const bool isTransparent = fillColor == Transparent;
        const bool isFilled = IsFill() && !isTransparent;
        // An opaque area is outlined in the passes that do not fill, a transparent one only if the
        // caller asks for it. DrawOutline can switch off both.
        const bool isOutlined = area.DrawOutline && (isTransparent ? area.OutlineTransparent : !IsFill());
        if (borderStyle == NoBorder || borderStyle == InsetBorder) {
            // These two styles have no line of their own, so the fill must not draw one.
            if (isFilled)
                dc.FillRect(rect, Brush::Solid(fillColor));
        } else if (isFilled || isOutlined) {
            dc.SelectPen({Pen::Solid, chart.LineWidths.Thin, lineColor});
            // Rectangle draws its line with the pen even when only a fill is due. The hollow brush
            // keeps what is already inside an area that gets just its outline.
            dc.SelectBrush(isFilled ? Brush::Solid(fillColor) : Brush::Hollow());
            dc.Rectangle(rect);
        }
    }

    RBaseEnt &chart;
    DeviceContext &dc;
    // A reference to the caller's area, which must outlive the painter.
    const FramedArea &area;
    bool inImage;
    // Begins as the area's rectangle, then loses the headers of an annotation and is shifted by
    // DrawInset.
    RECT rect;
    int borderStyle;
    CharSize depth;
    COLORREF lineColor;
    COLORREF fillColor;
};

} // namespace

// Draws into the image: shadows over a painted background are recorded for later, and the data
// table gets its grid. The painter selects pens and brushes without putting them back, so the
// guard must stand before it.
void RBaseEnt::DrawFramedArea(DeviceContext &dc, const FramedArea &area)
{
    const StateGuard guard(dc);
    FramePainter(*this, dc, area, true).Draw();
}

// Here every shadow is drawn at once, without the added reach, and the data table gets no grid.
void RBaseEnt::DrawFramedAreaDirect(DeviceContext &dc, const FramedArea &area)
{
    const StateGuard guard(dc);
    FramePainter(*this, dc, area, false).Draw();
}

// Fills the desk around the graph and, if given, around a second area below it. Nothing happens
// without a data layer or with a transparent desk, whose background must stay visible.
void RBaseEnt::PaintDeskMargins(const RECT &graph, const std::optional<RECT> &below)
{
    DeviceContext *dc = LayerContext(DataLayer);
    if (!dc || WorkingColors.DeskBackColor == Transparent)
        return;
    const Brush desk = Brush::Solid(WorkingColors.DeskBackColor);
    const int right = LogicalExtent.Width + LineWidths.Thin;
    auto fill = [&](const RECT &margin) {
        // Margins are empty where an area touches the edge of the image or the other area.
        if (margin.left < margin.right && margin.top < margin.bottom)
            dc->FillRect(margin, desk);
    };
    // A scalable image keeps the lower border of the graph free.
    const int border = IsScalable() && GraphBorderStyle != NoBorder ? 7 : 0;
    int top = 0; // of what is not yet covered
    // Fills the full width from `top` down to the free area, then both sides of it, and moves
    // `top` below it. Areas must therefore come from top to bottom. With a graph from 40 to 300
    // and a second area from 350 to 400, the full strips are 0 to 40 and 300 to 350, and the last
    // fill starts at 400.
    auto cover = [&](const RECT &free, int bottom) {
        fill({0, top, right, free.top});
        fill({0, free.top, free.left, bottom});
        fill({free.right, free.top, right, bottom});
        top = bottom;
    };
    // With a border of 7 the sides reach 7 units further down, and the strip right below the graph
    // stays unpainted.
    cover(graph, graph.bottom + border);
    if (below)
        cover(*below, below->bottom);
    fill({0, top, right, LogicalExtent.Height + LineWidths.Thin});
}
