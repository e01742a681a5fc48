// Gathers what belongs to one value scale from the settings by axis, the drawn values by band, and the edge
// where it stands.
#include "chart/Rounding.h"
#include "chart/draw/GridPen.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/SwappedAxes.h"

#include <algorithm>
#include <cmath>

namespace {

// Builds the views from which axes are drawn and measured, and computes how far the axes lie from
// the graph. A Y view joins settings found by axis number with drawn values found by position, and
// moves outward by the room of earlier axes in its band. An X view takes its line from GraphRect,
// from the stacking of extra axes, or from the caller. The views refer to scales inside the chart,
// so they must not outlive it or a change of those lists.
Pen Solid(Pen pen)
{
    pen.LineStyle = Pen::Solid;
    return pen;
}

} // namespace

double YSide::FractionStep() const
{
    // Unless the data was scaled in place, the exponent is taken off the step here, so that the
    // comparison with 1 is made in the units of the written numbers.
    const double step =
        TimesPowerOfTen(Drawn.MajorTickStep / 100, Numbers.DataScaled ? 0 : -Numbers.Exponent);
    return Settings.FractionSteps == 1 && step < 1 ? step : 0;
}

int YSide::GapAfterTick(const BaseGrph &chart) const
{
    // A quarter of a character, but at least 2 units: width 12 gives 3, width 4 gives 2.
    return Edge == AxisSide::Right ? std::max(chart.TextSize.Width / 4, 2) : 0;
}

int BaseGrph::RoomOfEarlierAxes(int position, AxisSide side) const
{
    // Without groups each visible axis has a band of its own, so nothing stands between it and the
    // graph.
    if (AxisGroupCounts.IsEmpty())
        return 0;
    const bool left = side == AxisSide::Left;
    const auto &drawn = left ? LeftDrawn : RightDrawn;
    const auto &settings = left ? LeftAxis : RightAxis;
    const auto &numberWidths = left ? LeftLabelWidths : RightLabelWidths;
    const int band = BandOfAxis(int(VisibleAxes.GetAt(position)));
    int room = 0;
    for (int i = 0; i < position; ++i) {
        // Settings go by axis number, but drawn scales and number widths by position; mixing the
        // two indexes would read another axis.
        const int axis = int(VisibleAxes.GetAt(i)), display = settings[size_t(axis)].Display;
        if (BandOfAxis(axis) != band || !drawn[size_t(i)].Used || display == HiddenAxis)
            continue;
        // An earlier axis with numbers 40 wide, characters 6 wide and a title 14 high takes 40 +
        // 12 + 14 = 66. Axes of other bands, undrawn ones and hidden ones take nothing.
        room += numberWidths[size_t(i)] + 2 * AxisNumberSize().Width;
        if (HasYTitle(display))
            room += AxisTitleSize().Height;
    }
    return room;
}

YSide BaseGrph::ViewYAxis(int position, AxisSide side)
{
    const bool left = side == AxisSide::Left;
    // A swap moves the scale to the other edge but leaves its side, so data, numbers and ids still
    // follow `side`.
    const bool atLeft = left != (YAxisPositionsSwapped != 0);
    // An axis number beyond the settings falls back to the last entry instead of reading past the
    // list.
    const size_t axis = std::min(size_t(VisibleAxes.GetAt(position)), LeftAxis.size() - 1);
    AxisScale &settings = left ? LeftAxis[axis] : RightAxis[axis];
    const DrawnScale &drawn = left ? LeftDrawn[size_t(position)] : RightDrawn[size_t(position)];
    // Two scales in one band share one set of grid lines: the right one draws them only where no
    // left one is drawn.
    const bool alone = left || !LeftDrawn[size_t(position)].Used;

    const int room = RoomOfEarlierAxes(position, side);
    // The room of earlier axes decides two things: display 6 turns into 0, which puts the numbers
    // outside the line, and GroupOffset gains one character width as a gap. For the first axis of
    // a band both stay as they are, with offset 0.
    return {
        .Position = position,
        .Axis = int(axis),
        .Side = side,
        .Edge = atLeft ? AxisSide::Left : AxisSide::Right,
        .Settings = settings,
        .EdgeSettings = atLeft ? LeftAxis[axis] : RightAxis[axis],
        .Drawn = drawn,
        // Inside such an axis stands another one, not the graph.
        .Display = room && settings.Display == NumbersAtEdge ? 0 : settings.Display,
        .Numbers = {.Format = drawn.LabelFormat,
                    .Template = Readable(*this, settings.NumberTemplate),
                    .Layout = settings.Numbers,
                    .Exponent = NumberExponent(int(axis), side),
                    .DataScaled = ScaleDataInPlace != 0,
                    .Negated = settings.NumbersNegated != 0,
                    .Grouped = settings.Numbers.Grouping > 0,
                    .WrittenOut = !LogDecadeTicks,
                    .OfferedToHost = settings.CustomNumbers != 0,
                    .Kind = left ? 0 : 1,
                    .Index = int(axis)},
        .Band = AxisRects[size_t(position)],
        .TickLength = left ? LeftStrips.Ticks : RightStrips.Ticks,
        .GroupOffset = room ? room + TextSize.Width : 0,
        .TicksExtended = settings.TickExtension && alone,
        .OwnsGrid = alone,
    };
}

XSide BaseGrph::ViewXAxis(XAxisKind kind, int extraIndex, std::optional<int> lineY)
{
    const bool top = kind == XAxisKind::Top || kind == XAxisKind::ExtraTop;
    // For a main axis the swap flips the place: the bottom axis has top false and stands at the
    // top once the axes are swapped.
    const bool extra = kind == XAxisKind::ExtraBottom || kind == XAxisKind::ExtraTop;
    // Extra axes keep their side: they have their room there.
    const bool atTop = extra ? top : top != XAxesSwapped(*this);
    const AxisScale &settings = top ? TopXAxis : XAxis;
    const bool alone = !top || !XDrawn.Used;

    const size_t k = size_t(extraIndex);
    // This is bound for main axes too, though their values come from `settings`, so the list needs
    // an entry at extraIndex in either case.
    const ExtraAxisRec &record = top ? ExtraTopAxes[k] : ExtraAxes[k];
    const DrawnScale &drawn = extra ? (top ? ExtraTopDrawn[k] : ExtraDrawn[k]) : top ? TopXDrawn : XDrawn;
    const std::string numberTemplate = Readable(
        *this, extra ? (top ? ExtraTopAxisFormats[k] : ExtraAxisFormats[k]) : settings.NumberTemplate);
    const NumberLayout &layout = extra ? (top ? ExtraTopNumbers[k] : ExtraNumbers[k]) : settings.Numbers;
    const int customNumbers =
        extra ? (top ? ExtraTopXCustomNumbers[k] : ExtraXCustomNumbers[k]) : settings.CustomNumbers;

    // Kind in the numbers continues the codes of the Y sides, 0 and 1: bottom is 2, top 3, extra
    // bottom 4, extra top 5. A given lineY overrides the place, and a main axis then shows only
    // its ticks. The tick style belongs to the place, so it does not move along in a swap.
    return {
        .Kind = kind,
        .Index = extraIndex,
        .Drawn = drawn,
        .Numbers = {.Format = drawn.LabelFormat,
                    .Template = numberTemplate,
                    .Layout = layout,
                    .Exponent = extra ? 0 : settings.Exponent,
                    .DataScaled = ScaleDataInPlace != 0,
                    .Negated = (extra ? record.NumbersNegated : settings.NumbersNegated) != 0,
                    .Grouped = numberTemplate.find(',') != std::string::npos,
                    .WrittenOut = !LogDecadeTicks,
                    .OfferedToHost = customNumbers != 0,
                    .Kind = (top ? 3 : 2) + (extra ? 2 : 0),
                    .Index = extraIndex},
        .Display = extra ? record.Placement : settings.Display,
        .Color = extra ? record.Color : settings.Color,
        .TickStyle = atTop ? TopXAxis.TickStyle : XAxis.TickStyle,
        .LineY = lineY   ? *lineY
                 : extra ? ExtraAxisY(top, extraIndex)
                 : atTop ? GraphRect.top
                         : GraphRect.bottom,
        .Log = drawn.Log != 0,
        .AtTop = atTop,
        .TicksOnly = lineY && !extra,
        .TicksExtended = !extra && settings.TickExtension && alone,
        .OwnsGrid = alone,
    };
}

int BaseGrph::XNumberRoom() const
{
    // Both parts are added before truncating: 6.6 and 3.6 give 10, where separate truncation would
    // give 9.
    return TruncToInt(TextSize.Height * XNumberBandExtra + TextSize.Height * XNumberGap);
}

namespace {

// Room of the axis at an edge of the graph, with numbers and title.
int MainAxisRoom(const BaseGrph &chart, bool above)
{
    const bool swapped = XAxesSwapped(chart);
    // The bottom axis is at the asked edge when that is the lower one without a swap, or the upper
    // one with it.
    const bool bottomAxis = above == swapped;
    const AxisStrips &strips = bottomAxis ? chart.BottomStrips : chart.TopStrips;
    // The texts of the top axis stand closer to its ticks.
    return (above && !bottomAxis ? 0 : strips.Ticks / 2) + strips.Labels + strips.Title;
}

// Counts the visible axes in front of `end`, which must not exceed the length of the list. Hidden
// ones take no room, so those behind them move up.
int ExtraAxesBefore(const BaseGrph &chart, bool above, int end)
{
    const auto &axes = above ? chart.ExtraTopAxes : chart.ExtraAxes;
    return chart.ObjectType != QCSGRAPH
               ? 0
               : int(std::count_if(axes.begin(), axes.begin() + end,
                                   [](const ExtraAxisRec &axis) { return axis.Placement != HiddenAxis; }));
}

// Ticks, numbers and title, also where the main axis has none.
int ExtraAxisPitch(const BaseGrph &chart, bool above)
{
    const int height = chart.TextSize.Height;
    return height + chart.ExtraNumberRoom(above) + std::max(chart.AxisTitleSize().Height, height);
}

} // namespace

int BaseGrph::ExtraNumberRoom(bool above) const
{
    // The strip of the main axis may have no labels, so the height that one line of numbers needs
    // is the lower limit.
    return std::max((above ? TopStrips : BottomStrips).Labels, AxisNumberSize().Height + XNumberRoom());
}

int BaseGrph::XAxisRoom(bool above) const
{
    // The length of the bottom list is the end for both edges, so the two lists have to be equally
    // long.
    const int extras = ExtraAxesBefore(*this, above, int(ExtraAxes.size()));
    return MainAxisRoom(*this, above) + (extras ? extras * ExtraAxisPitch(*this, above) : 0);
}

int BaseGrph::ExtraAxisY(bool above, int extraIndex) const
{
    // With a main room of 50, text 16, a pitch of 66 and one visible axis before it, an axis below
    // lies 50 + 8 + 66 = 124 from the graph; above it would be 132.
    const int distance = MainAxisRoom(*this, above) + (above ? TextSize.Height : TextSize.Height / 2) +
                         ExtraAxesBefore(*this, above, extraIndex) * ExtraAxisPitch(*this, above);
    return above ? GraphRect.top - distance : GraphRect.bottom + distance;
}

AxisPens BaseGrph::MakeAxisPens() const
{
    constexpr int firstExtensionStyle = 1, lastExtensionStyle = 5; // others follow the grid lines
    const COLORREF color = WorkingColors.GraphForeColor;
    // GridLineColor 1 stands for no colour of its own. Another value reaches only the extensions
    // and minor ticks, since the grid pen keeps the graph's foreground.
    const bool ownColor = GridLineColor != 1;
    const COLORREF extensionColor = ownColor ? GridLineColor : color;
    const bool ownStyle =
        TickExtensionStyle >= firstExtensionStyle && TickExtensionStyle <= lastExtensionStyle;

    const Pen grid = GridPen(GridLineStyle, LineWidths, color);
    // Axis lines and minor ticks take width and colour from GridPen but are made solid, as a
    // dashed pattern would break up such short marks.
    return {
        .Grid = grid,
        .Axis = Solid(grid),
        .Extension = GridPen(ownStyle ? TickExtensionStyle : GridLineStyle, LineWidths, extensionColor),
        .MinorTick =
            Solid(GridPen(ownColor ? TickExtensionStyle : GridLineStyle, LineWidths, extensionColor)),
    };
}
