// Texts at annotated lines: inside the graph beside the line, where there is room, or outside at its end.
#include "graph2d/annotations/Places.h"
#include "graph2d/annotations/ValueLines.h"

#include <algorithm>

namespace {

// Places and writes the text of one line. The constructor measures the text, so Draw and the
// methods behind it can rely on the finished box and font.
class LineTextPainter {
public:
    LineTextPainter(BaseGrph &target, DeviceContext &context, const ValueLine &annotated, int across,
                    int clearance)
        : chart(target), dc(context), line(annotated), graph(target.GraphRect), at(across), reach(clearance),
          turned(line.Place == LineTextPlace::BeforeTurned || line.Place == LineTextPlace::AfterTurned),
          size(PercentOfText(target, target.LineAnnotationTextSize)),
          font(target.CreateChartFont(size, target.WorkingStyle.LabelFont, turned ? Downward : 0))
    {
        // The widest line gives the width. The height is that of all lines together: three lines
        // of 12 make 36.
        for (const std::string &text : line.TextLines)
            box.Width = std::max(box.Width, font.TextWidth(text));
        box.Height = int(line.TextLines.size()) * size.Height;
    }

    void Draw()
    {
        dc.SelectFont(font);
        // The color that an empty list yields counts as the default one. Outside the graph it
        // gives way to the color for text on the desk, while a color of the line's own stays.
        const bool plain = line.TextColor == AnnotationColor(chart, {}, 0);
        chart.SetTextColor(dc, plain && IsOutside(line.Place) ? chart.WorkingColors.DeskForeColor
                                                              : line.TextColor);
        // Turned texts have their own way, since the box is measured unturned. Of the others only
        // inside texts look for a free place; those outside stand where their line ends.
        if (turned)
            DrawTurned();
        else
            DrawLines(!IsOutside(line.Place) ? FindPlaceInside()
                      : line.IsLevel         ? BesideGraph()
                                             : BeyondGraph());
    }

private:
    static constexpr int Downward = 2700;

    // Distances from the graph, past the ticks of axis and line.
    int GapAbove() const { return std::max(Scaled(chart.TextSize.Height, 0.25f), reach + size.Height / 8); }
    // The larger of two distances wins: with both heights 16, a reach of 4 gives max(8, 6) = 8,
    // and a reach of 11 gives max(8, 13) = 13.
    int GapBelow() const { return std::max(Scaled(chart.TextSize.Height, 0.5f), reach + size.Height / 8); }

    RECT BesideGraph() const
    {
        // The block is centred on the line: at 100 with a height of 30 it covers 85 to 115.
        const int gap = std::max(size.Width, reach + size.Width / 2), top = at - box.Height / 2;
        const int left =
            IsAfter(line.Place) ? graph.right + gap + chart.ShadowDepth.Width : graph.left - gap - box.Width;
        return {left, top, left + box.Width, top + box.Height};
    }

    RECT BeyondGraph() const
    {
        const int left = at - box.Width / 2;
        // Below the graph the top of the block keeps the gap, above it the bottom does, hence the
        // height taken off as well.
        const int top = IsAfter(line.Place) ? graph.bottom + GapBelow() : graph.top - GapAbove() - box.Height;
        return {left, top, left + box.Width, top + box.Height};
    }

    // The text would stand above and right of the spot.
    LabelSpot SpotInside() const
    {
        // Point is on the line and Gap leads away from it. In a graph from 100 to 500, with
        // characters 8 wide and a text of 60, x becomes 116 at the start, 270 in the middle and
        // 432 at the end.
        const int gap = size.Width, middle = (graph.left + graph.right - box.Width) / 2;
        if (line.IsLevel) {
            const int x = line.Place == LineTextPlace::Start    ? graph.left + 2 * gap
                          : line.Place == LineTextPlace::Middle ? middle
                                                                : graph.right - gap - box.Width;
            return {.Point = {x, at}, .Gap = {0, reach}, .Size = box};
        }
        const int ticks = chart.TextSize.Height / 2;
        // This y is the lower edge of the text, so the height is added at the start and half of it
        // in the middle. A graph from 100 to 300 and a height of 40 give 220, which centres the
        // text on 200.
        const int y = line.Place == LineTextPlace::Start    ? chart.AxisRects[0].top + ticks + box.Height
                      : line.Place == LineTextPlace::Middle ? (graph.top + graph.bottom + box.Height) / 2
                                                            : graph.bottom - ticks;
        return {.Point = {at, y}, .Gap = {reach + gap / 2, 0}, .Size = box};
    }

    // Beside the line where no other text stands; else at the wanted place, but inside the graph.
    RECT FindPlaceInside()
    {
        const LabelSpot spot = SpotInside();
        // Several lines of text at a level line try the space below it first; a single one, or a
        // text at an upright line, tries above.
        const bool below = line.IsLevel && line.TextLines.size() > 1;
        const LabelPlacement wanted = below ? LabelPlacement::BelowRight : LabelPlacement::AboveRight;
        RECT rect = {};
        if (chart.PlaceLabelRect(rect, spot, wanted) ||
            chart.PlaceLabelRect(rect, spot, LabelPlacement::FreeCorner))
            return rect;
        // The left edge wins over the right: a text wider than the graph begins at graph.left and
        // runs over at the right. With a right edge at 500, a width of 60 and a wanted left of
        // 475, it moves to 440. The top is limited in the same way.
        rect.left = std::max(std::min(spot.Point.x + spot.Gap.Width, graph.right - box.Width), graph.left);
        rect.top = std::max(std::min(spot.Point.y - spot.Gap.Height, graph.bottom) - box.Height, graph.top);
        rect.right = rect.left + box.Width;
        rect.bottom = rect.top + box.Height;
        // The answer is not asked for here: the text is drawn even where another one stands.
        chart.PlaceLabelRect(rect, spot, LabelPlacement::AsGiven);
        return rect;
    }

    void DrawLines(const RECT &rect)
    {
        unsigned align = TA_LEFT;
        int x = rect.left;
        // Lines of different width share one edge or centre of the rectangle, and x must be the
        // point that the alignment refers to. Texts left of the graph end flush at the right,
        // toward their line.
        if (line.Place == LineTextPlace::Middle || (IsOutside(line.Place) && !line.IsLevel)) {
            align = TA_CENTER;
            x = (rect.left + rect.right) / 2;
        } else if (line.IsLevel &&
                   (line.Place == LineTextPlace::End || line.Place == LineTextPlace::Before)) {
            align = TA_RIGHT;
            x = rect.right;
        }
        dc.SetTextAlign(align | TA_TOP);
        int y = rect.top;
        for (const std::string &text : line.TextLines) {
            chart.DrawLabelText(dc, x, y, text);
            y += size.Height;
        }
    }

    // Turned lines read downward, the first one at the right.
    void DrawTurned()
    {
        dc.SetTextAlign(TA_LEFT | TA_TOP);
        // Turned lines are stacked from right to left, so the height of the box is their extent
        // across. Two lines of 12 at 100 start at 112 and 100 and cover 88 to 112, centred on the
        // line.
        int x = at + box.Height / 2;
        for (const std::string &text : line.TextLines) {
            // Above the graph each line starts higher by its own width, so that all end at the
            // same gap. Below it all start level.
            const int y = IsAfter(line.Place) ? graph.bottom + GapBelow()
                                              : graph.top - GapAbove() - font.TextWidth(text);
            chart.DrawLabelText(dc, x, y, text);
            x -= size.Height;
        }
    }

    BaseGrph &chart;
    DeviceContext &dc;
    const ValueLine &line;
    const RECT &graph;
    const int at, reach;
    // Members are initialised in the order of their declaration. The font needs turned and size,
    // which must stay before it.
    const bool turned;
    const CharSize size;
    const Font font;
    Extent box = {}; // of the text, unturned
};

} // namespace

void DrawLineText(BaseGrph &chart, DeviceContext &dc, const ValueLine &line, int at, int reach)
{
    if (!line.TextLines.empty())
        LineTextPainter(chart, dc, line, at, reach).Draw();
}
