/*
 * Draws the legend of a contour chart as one strip of coloured boxes with values at their borders,
 * in a row or a column. MakeColourScale pairs the colours with their texts, SizeColourScale
 * measures the texts and stores the room they need in the chart, and the drawing functions place
 * boxes and values by it. Sizing must therefore come before drawing, which reads
 * LegendColumnPitch.
 */
#include "chart/legend/ColourScale.h"

#include "chart/Rounding.h"
#include "chart/axes/ContourLevels.h"
#include "chart/legend/LegendCodes.h"

#include <algorithm>

namespace {

class ScalePainter {
public:
    ScalePainter(RBaseEnt &target, DeviceContext &context, const ColourScale &drawn)
        : chart(target), dc(context), guard(context), scale(drawn), bands(int(drawn.Colors.size())),
          font(target.CreateChartFont(target.LegendTextSize, target.WorkingStyle.LabelFont))
    {
        dc.SetBkMode(TRANSPARENT);
        dc.SelectFont(font);
        chart.SetTextColor(dc, chart.WorkingColors.DeskForeColor);
    }

    void DrawRow(int edge, int inset);
    void DrawColumn(int bottom, int length);

private:
    // Every so many bands have a value, so that values do not touch.
    int ValueStep(int64_t valueSize, int room) const
    {
        // Ten bands with values 60 wide in a room of 400 give 600 / 400 + 1 = 2, so every second
        // border has a value. Without room the step is 1, which also avoids a division by zero.
        return scale.HasOwnValues || room < 1 ? 1 : int(valueSize * bands / room) + 1;
    }
    // The upper end of the last band stands close to its lower one.
    bool HasValue(int border, int step) const
    {
        // The last border has its value at any step, and with a step above 1 the border before it
        // goes without. Nine bands at step 2 show 0, 2, 4, 6 and 9, but not 8.
        return border == bands || (border % step == 0 && (step == 1 || border < bands - 1));
    }
    void DrawBox(int band, const RECT &box)
    {
        const COLORREF color = scale.Colors[size_t(band)];
        dc.SelectPen({Pen::Solid, 1, color});
        dc.SelectBrush(Brush::Solid(color));
        // Rectangle leaves out its right and bottom edge. With 1 added, neighbouring boxes share
        // the line of their border, and no gap shows between them.
        dc.Rectangle(box.left, box.top, box.right + 1, box.bottom + 1);
    }
    template <typename Place> void DrawValues(int step, const Place &place)
    {
        for (int border = 0; border < int(scale.Values.size()); ++border) {
            if (!HasValue(border, step))
                continue;
            const POINT at = place(border);
            chart.DrawLabelText(dc, at.x, at.y, scale.Values[size_t(border)]);
        }
    }

    RBaseEnt &chart;
    DeviceContext &dc;
    StateGuard guard;
    const ColourScale &scale;
    const int bands;
    const Font font;
};

void ScalePainter::DrawRow(int edge, int inset)
{
    const int height = chart.LegendTextSize.Height, charWidth = chart.LegendTextSize.Width;
    const bool above = chart.LegendLocation == LegendAbove;
    const int left = chart.GraphRect.left + inset, width = chart.GraphRect.right - inset - left;
    const int top = above ? edge - height : edge;
    // Each border is worked out from the whole width, so rounding does not add up from box to box.
    const auto border = [&](int band) { return left + MapExtent(band, bands, width); };
    for (int band = 0; band < bands; ++band)
        DrawBox(band, {border(band), top, border(band + 1), top + height});
    dc.SetTextAlign(TA_CENTER | TA_BOTTOM);
    // Text is aligned by its bottom: above the graph it stands on the boxes, below the graph it
    // takes the line under them.
    const int valueY = above ? top : top + 2 * height;
    DrawValues(ValueStep(chart.LegendColumnPitch, width), [&](int band) {
        // Those at the ends may be wider than the room beside the graph.
        const int half = (font.TextWidth(scale.Values[size_t(band)]) + 1) / 2;
        return POINT{std::max(std::min(border(band) - charWidth, chart.LogicalExtent.Width - half), half),
                     valueY};
    });
}

void ScalePainter::DrawColumn(int bottom, int length)
{
    const int height = chart.LegendTextSize.Height, charWidth = chart.LegendTextSize.Width;
    const bool atLeft = chart.LegendLocation == LegendAtLeft;
    // Counts upwards from `bottom`, so band 0 is the lowest, and the border after a band is the
    // top of its box.
    const auto border = [&](int band) { return bottom - MapExtent(band, bands, length); };
    const auto margin = [&](int percent) {
        return TruncToInt(chart.TextSize.Width / double(WidthPerHeight) * percent / 100);
    };
    const int x = atLeft ? chart.LegendColumnPitch + margin(chart.ImageMargins.Left)
                         : chart.LogicalExtent.Width - chart.LegendColumnPitch - 2 * chart.TextSize.Width -
                               margin(chart.ImageMargins.Right);
    const int boxWidth = Scaled(charWidth, 2.5f);
    for (int band = 0; band < bands; ++band)
        DrawBox(band, {x, border(band + 1), x + boxWidth, border(band)});
    dc.SetTextAlign((atLeft ? TA_RIGHT : TA_LEFT) | TA_BOTTOM);
    const int valueX = atLeft ? x - charWidth : x + boxWidth + charWidth;
    // Half a line lower than the border, because the text is aligned by its bottom and should be
    // centred on it.
    DrawValues(ValueStep(height, length), [&](int band) { return POINT{valueX, border(band) + height / 2}; });
}

} // namespace

ColourScale MakeColourScale(const RBaseEnt &chart, const std::vector<std::string> &bands,
                            std::vector<COLORREF> colors)
{
    ColourScale scale;
    scale.Colors = std::move(colors);
    scale.HasOwnValues = !chart.ContourBandTexts.IsEmpty();
    // Own texts give one value for each band. Otherwise each band gives its lower end, and the
    // last one its upper end as well, which makes one value more than there are bands.
    for (int band = 0; band < int(bands.size()); ++band)
        scale.Values.push_back(scale.HasOwnValues ? Readable(chart, chart.ContourBandTexts.GetAt(band))
                                                  : SplitBandText(bands[size_t(band)]).Low);
    if (!scale.HasOwnValues && !bands.empty())
        scale.Values.push_back(SplitBandText(bands.back()).High);
    return scale;
}

void SizeColourScale(RBaseEnt &chart, const ColourScale &scale)
{
    const int height = chart.LegendTextSize.Height, charWidth = chart.LegendTextSize.Width;
    const int bands = int(scale.Colors.size());
    // Only widens the measured text, to keep values apart; it is never drawn.
    const std::string gap = scale.HasOwnValues ? "     " : "X";
    int width = 0;
    for (const std::string &value : scale.Values)
        width = std::max(
            width, chart.MeasureTextWidth({chart.LegendTextSize, chart.WorkingStyle.LabelFont, value + gap}));
    chart.LegendColumnPitch = width + charWidth;
    if (bands < 1)
        return;
    if (chart.LegendLocation <= LegendBelow) {
        // One row or column holds all bands. A row is two lines high, one for the boxes and one
        // for the values.
        chart.LegendRowCounts[0] = {bands};
        chart.LegendBandHeight[0] = 2 * height;
    } else {
        chart.LegendColumnCounts = {bands};
        chart.LegendWidth = chart.LegendColumnPitch + 5 * charWidth;
        // Raised only after LegendWidth was taken from it, as the boxes start one character beyond
        // the values. With characters 6 wide and a widest text of 48, the pitch is 54, the width
        // 54 + 30 = 84, and the pitch then becomes 60.
        chart.LegendColumnPitch += charWidth;
    }
}

void DrawColourRow(RBaseEnt &chart, DeviceContext &dc, const ColourScale &scale, int edge, int inset)
{
    ScalePainter(chart, dc, scale).DrawRow(edge, inset);
}

void DrawColourColumn(RBaseEnt &chart, DeviceContext &dc, const ColourScale &scale, int bottom, int length)
{
    ScalePainter(chart, dc, scale).DrawColumn(bottom, length);
}
