/*
 * Works out how wide bars are and paints them one at a time, as flat rectangles or as blocks with
 * a side and an end. The two width functions come first: one takes the share of the point spacing
 * from the chart, the other turns it into a width that can be drawn. A BarLook is then built for
 * one plot call with a form that all its bars share. The caller gets a paint for each subset and
 * hands it back with every bar; Draw replaces it where a cell has its own, then paints shadow,
 * body and symbol in that order. Whether flat bars are shaded is kept in the chart for each band,
 * so it outlasts the BarLook.
 */
#include "graph2d/plot/BarLook.h"

#include "graph2d/core/BarSpacing.h"
#include "graph2d/core/ShownScales.h"

namespace {

constexpr COLORREF Black = 0, White = 0xFFFFFF;
enum ShadeState : uint32_t { Undecided, Plain, Shaded }; // of a band, in BarShadeStates

RECT Moved(const RECT &rect, POINT by)
{
    return {rect.left + by.x, rect.top + by.y, rect.right + by.x, rect.bottom + by.y};
}

// Behind thin bars a shadow would be half of what one sees: they would turn dark when a window gets a little
// wider.
int ShadowOffsetOf(const BaseGrph &chart, const BarLook::Form &form)
{
    constexpr double narrowest = 4;
    // Half the thickness is the upper limit: in an image 3000 wide a bar 10 thick gets 5, not 6.
    // Blocks skip the test for thin bars, because their depth is four times this offset.
    return form.Deep || form.Thickness >= narrowest ? ShadowOffset(chart, TruncToInt(form.Thickness / 2)) : 0;
}

} // namespace

double HalfBarSlot(const BaseGrph &chart)
{
    constexpr double automatic = 2.75;
    const double spacing = ShownXScale(chart).UnitsPerValue;
    if (chart.ObjectType != QCGRAPH)
        return spacing * HalfBarGroup(chart, ShowsOnlyTopX(chart));
    const bool isSet = std::abs(chart.BarWidth) > 0; // false for NaN, too
    // BarWidth is a share of the point spacing. With 55 units between points, 0.5 gives a half of
    // 13.75; without a setting it is 55 / 2.75 = 20, so bars take 40 of the 55.
    return isSet ? spacing * chart.BarWidth / 2 : spacing / automatic;
}

double DrawnHalfSlot(const BaseGrph &chart, double half, int fixedWidth)
{
    constexpr double forPrinters = 2.25;
    // A fixed width replaces the one from the scale: 8 gives a half of 4, or 9 when the target
    // image has a width.
    if (IsForScreen(chart) && chart.BarWidthInPixels)
        half = fixedWidth * (chart.TargetImageSize.Width ? forPrinters : 1) / 2;
    else if (IsForScreen(chart) && half < 0.5)
        half = 0.6;
    // The inner maximum keeps the upper limit above 0.5 for an image without width; clamp is
    // undefined when its limits are reversed.
    return std::clamp(half, 0.5, double(std::max(chart.LogicalExtent.Width, 1)));
}

BarLook::BarLook(BaseGrph &target, const PlotCall &plotCall, const Form &barForm)
    : chart(target), call(plotCall), dc(plotCall.Target), form(barForm),
      offset(ShadowOffsetOf(target, barForm)),
      hatches(!target.SubsetHatchStyles.IsEmpty() || !target.PointHatchStyles.IsEmpty()),
      symbols(target.SymbolsTellSubsetsApart()), symbolSize(target.SubsetSymbolSize())
{
    if (hatches)
        FillHatchGaps(chart, dc);
}

BarLook::Paint BarLook::PaintOf(const PlottedSubset &subset) const
{
    // Tested before the array is read, as there is no entry to look up when no hatches are set.
    if (chart.SubsetHatchStyles.IsEmpty())
        return MakePaint(subset.Color, std::nullopt);
    return MakePaint(subset.Color, chart.SubsetHatchStyles[subset.Subset]);
}

BarLook::Paint BarLook::MakePaint(COLORREF color, std::optional<uint32_t> hatch) const
{
    // Another outline would hide the colour of narrower bars.
    constexpr double narrowestOutlined = 4, narrowestBlock = 3;
    constexpr uint32_t hatchStyles = 6;
    const bool hatchedShades =
        chart.WorkingStyle.ViewingStyle > InColor && !chart.SubsetHatchStyles.IsEmpty();
    COLORREF outline = color;
    // A flat bar 4 thick keeps its own colour as outline, one of 5 gets the border colour. Blocks
    // thicker than 3 without a border colour turn black, and so do bars of any thickness when
    // subsets are told apart by hatches instead of colours.
    if (form.Thickness > (form.Deep ? narrowestBlock : narrowestOutlined) && chart.BarBorderColor != NoColor)
        outline = chart.BarBorderColor;
    else if ((form.Deep && form.Thickness > narrowestBlock) || hatchedShades)
        outline = Black;

    // Numbers from 6 up mean a solid fill, and such a bar may still be shaded.
    const bool hatched = hatch && *hatch < hatchStyles;
    return {.Color = color,
            .Outline = chart.SelectCachedPen(dc, Pen::Solid, chart.LineWidths.Thin, outline),
            .Fill = hatched ? chart.SelectCachedHatchBrush(dc, color, int(*hatch))
                            : chart.SelectCachedBrush(dc, color),
            .Hatched = hatched};
}

std::optional<BarLook::Paint> BarLook::OwnPaint(const PlottedSubset &subset, int cell) const
{
    // An empty result tells Draw to use the subset's paint. A cell with its own colour does not
    // take over the subset's hatch; only PointHatchStyles can give it one.
    if (chart.HistogramMode || !subset.OwnColors)
        return std::nullopt;
    const COLORREF color = chart.PointColors[cell];
    return chart.PointHatchStyles.IsEmpty() ? MakePaint(color, std::nullopt)
                                            : MakePaint(color, chart.PointHatchStyles[cell]);
}

void BarLook::Draw(const PlottedSubset &subset, const Paint &subsetPaint, const PlacedBar &bar)
{
    const std::optional<Paint> own = OwnPaint(subset, bar.Cell);
    const Paint &paint = own ? *own : subsetPaint;
    const bool isEmpty = !HasArea(bar.Area);
    // A free-standing block without height is still drawn, as its end face marks the value. Flat
    // bars and parts of stacks would show nothing.
    if (isEmpty && (form.Stacked || !form.Deep))
        return;
    if (chart.WorkingStyle.DataShadows && offset && !isEmpty)
        DrawShadow(bar);
    // Selected anew for each bar, since making a paint, the shadow, the side of a block and the
    // symbol all leave other tools behind.
    dc.SelectPen(paint.Outline);
    dc.SelectBrush(paint.Fill);
    if (form.Deep)
        DrawBlock(paint, bar);
    else
        DrawPlain(subset, paint, bar.Area);
    if (symbols)
        DrawSymbol(subset, paint, bar.Area);
}

// To the right of upright bars and above them, while their foot stays on its line; lying bars have it below.
void BarLook::DrawShadow(const PlacedBar &bar)
{
    RECT shadow = bar.Area;
    POINT by = {offset, offset};
    if (form.Deep) {
        // The shadow of a block starts from its back, which lies 4 offsets away, and reaches a
        // little further from there.
        shadow = Moved(shadow, {4 * offset, form.Lies ? 4 * offset : -4 * offset});
        by = {offset + 1, form.Lies ? offset + 1 : offset};
    }
    if (form.Lies) {
        const bool growsLeft = form.Stacked && chart.NoPercentStacking;
        shadow = Moved(shadow, {growsLeft ? -by.x : by.x, by.y});
    } else {
        shadow.left += by.x;
        shadow.right += by.x;
        // The free end casts the shadow: the lower one below the zero line, otherwise the upper
        // one. With offset 2 a flat bar (10,40,20,90) gets (12,38,22,90).
        if (bar.BelowZero)
            shadow.bottom += by.y;
        else
            shadow.top -= by.y;
        if (form.Deep && !bar.ShowsEnd)
            shadow.left = bar.Area.right + 4 * offset; // beside the bar above, not over it
        shadow.bottom = std::min(shadow.bottom, chart.AxisRects[size_t(call.Position)].bottom);
    }
    dc.SelectPen({Pen::Solid, 1, Black});
    dc.SelectBrush(Brush::Solid(Black));
    dc.Rectangle(shadow);
}

// The first bar of a band decides whether its bars are shaded in this image.
void BarLook::DrawPlain(const PlottedSubset &subset, const Paint &paint, const RECT &area)
{
    const uint32_t state = chart.BarShadeStates[call.Position];
    // A band found Plain stays so, unless points have hatches: then its first bar may have gone
    // unshaded only because of its own hatch.
    const bool mayBeShaded = state != Plain || !chart.PointHatchStyles.IsEmpty();
    bool shaded = false;
    if (mayBeShaded && chart.LeastShadedBar() && !paint.Hatched && !form.Thin)
        shaded = chart.DrawShadedBar(dc, area, paint.Color);
    else
        dc.Rectangle(area);
    if (shaded)
        chart.ShadedBarSubsets.SetAtGrow(subset.Subset, 1);
    // Written only while undecided, so later bars cannot overturn the first decision.
    if (state == Undecided)
        chart.BarShadeStates.SetAtGrow(call.Position, shaded ? Shaded : Plain);
}

// The front, then the side and the end that can be seen: upright blocks from the right and above, lying ones
// from below and the right.
void BarLook::DrawBlock(const Paint &paint, const PlacedBar &bar)
{
    const auto &[left, top, right, bottom] = bar.Area;
    // From the front to the back plane. With offset 2 an upright block (10,40,20,90) has the top
    // face (10,40), (18,32), (28,32), (20,40).
    const POINT back = {4 * offset, form.Lies ? 4 * offset : -4 * offset};
    const auto face = [&](POINT from, POINT to) {
        const POINT corners[] = {
            from, {from.x + back.x, from.y + back.y}, {to.x + back.x, to.y + back.y}, to};
        dc.Polygon(corners);
    };
    const POINT front[] = {{left, top}, {right, top}, {right, bottom}, {left, bottom}};
    dc.Polygon(front);
    // Only after the front is painted, which needs the brush that Draw selected.
    chart.SelectCachedBrush(dc, Darker(paint.Color));
    // The long side always shows: below for lying blocks, on the right for upright ones. The end
    // face is left out where the next part of the stack covers it.
    if (form.Lies || bar.ShowsEnd)
        face(form.Lies ? POINT{left, bottom} : POINT{left, top}, form.Lies ? front[2] : front[1]);
    if (!form.Lies || bar.ShowsEnd)
        face(front[1], front[2]);
}

// In a contrasting colour, near the foot of bars with room for it.
void BarLook::DrawSymbol(const PlottedSubset &subset, const Paint &paint, const RECT &area)
{
    const int width = area.right - area.left, height = area.bottom - area.top;
    // Sizes are halves. The centre lies 2 half heights above the foot, so the symbol reaches up to
    // 3 of them and just fits into the least height allowed.
    if (height <= 3 * symbolSize.Height || width <= 2 * symbolSize.Width)
        return;
    const COLORREF ink = hatches || paint.Color == White ? Black : White;
    chart.SelectCachedPen(dc, Pen::Solid, chart.LineWidths.Thin, ink);
    chart.SelectCachedBrush(dc, ink);
    RBaseEnt::DrawPointSymbol(dc, int(chart.SubsetPointTypes[subset.Subset]),
                              {area.left + width / 2, area.bottom - 2 * symbolSize.Height}, symbolSize, ink);
}
