// How wide the numbers of a Y axis are. The layout asks in every round; each number passes through the host
// as it will when it is drawn.
#include "chart/Rounding.h"
#include "chart/figures/LineAnnotations.h"
#include "graph2d/BaseGrph.h"
#include "platform/kernel/Characters.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>

namespace {

int WithGaps(const BaseGrph &chart, int width)
{
    return width + TruncToInt(chart.TextSize.Width * chart.YNumberBandExtra +
                              chart.TextSize.Width * chart.YNumberGap);
}

// Numbers along the axis take the height of a text, whatever they say.
int RotatedRoom(const BaseGrph &chart)
{
    return WithGaps(chart, chart.AxisNumberSize().Height);
}

// A template with a comma asks for thousands separators, once a number is long enough for one.
bool WantsGrouping(const GridNumberStyle &style, double shown)
{
    constexpr size_t shortNumber = 3;
    return style.Template.find(',') != std::string::npos &&
           FormatNumber(style.Format, shown).size() > shortNumber;
}

} // namespace

int BaseGrph::MeasureLinearAxisLabels(const YSide &side)
{
    const CharSize size = AxisNumberSize();
    if (!side.Drawn.Used)
        return 0;
    if (MinorSpacingRule) {
        for (double end : {side.Drawn.Min, side.Drawn.Max})
            if (side.FractionStep() == 0 && WantsGrouping(side.Numbers, side.Numbers.Shown(end)))
                side.Settings.Numbers.Grouping = 1;
        return RotatedRoom(*this);
    }
    if (!ShowsScale(side.Display))
        return 0;

    // The band has no height yet in the first round, so that the whole image counts.
    const int height = LogicalExtent.Height;
    const double span = Scaled(height, 0.98f) - Scaled(height, 0.02f) + TextSize.Height / 6;
    const double step = side.Drawn.MajorTickStep;
    const auto ticks = LinearTicks(side.Drawn, step, step, span, ContourBandsFromMinimum != 0);
    if (!ticks)
        return 2 * size.Width;

    int widest = 0;
    if (ShowsNumbers(side.Display)) {
        const Font font = CreateChartFont(size, WorkingStyle.LabelFont);
        GridNumberStyle style = side.Numbers;
        const double fractionStep = side.FractionStep(), margin = 0.5 / side.Drawn.UnitsPerValue;
        for (const AxisTick &tick : *ticks) {
            if (tick.Value > side.Drawn.Max + margin)
                break;
            const double shown = style.Shown(tick.Value);
            if (!style.Grouped && fractionStep == 0 && WantsGrouping(style, shown)) {
                style.Grouped = true;
                side.Settings.Numbers.Grouping = 1;
            }
            const GridNumberLabel number =
                GridNumberText(*this, style, {.Value = shown, .FractionStep = fractionStep});
            widest = std::max(widest, font.TextWidth(number.Text));
        }
    }
    return WithGaps(*this, widest) + side.GapAfterTick(*this);
}

int BaseGrph::MeasureLogAxisLabels(const YSide &side)
{
    const CharSize size = AxisNumberSize();
    if (!side.Drawn.Used)
        return 0;
    if (MinorSpacingRule)
        return side.Display == NumbersAtEdge ? size.Width : RotatedRoom(*this);
    if (!ShowsScale(side.Display))
        return 0;

    int widest = 0;
    if (ShowsNumbers(side.Display)) {
        const Font font = CreateChartFont(size, WorkingStyle.LabelFont);
        const Font powerFont = CreateChartFont(PowerSize(size), WorkingStyle.LabelFont);
        for (const DecadeTick &tick :
             DecadeTicks({side.Drawn.Min, side.Drawn.Max}, {side.Drawn.DataSpanMin, side.Drawn.DataSpanMax},
                         LogDecadeLimit)) {
            if (!tick.Numbered)
                continue;
            const NumberPieces label = DecadeNumberText(*this, side.Numbers, tick);
            widest =
                std::max(widest, font.TextWidth(label.OnBaseLine()) + powerFont.TextWidth(label.Exponent));
        }
    }
    return WithGaps(*this, widest) + side.GapAfterTick(*this);
}

int BaseGrph::MeasureMarginSample(const std::string &sample, const ValueAnnotations &lines) const
{
    constexpr size_t longest = 127;
    if (sample.empty() || !(WorkingStyle.ShowAnnotations || lines.Shown))
        return 0;
    const auto scaled = [this](int size) { return TruncToInt(double(size) * LineAnnotationTextSize / 100); };
    const CharSize size = {scaled(TextSize.Height), scaled(TextSize.Width)};
    const int width = MeasureTextWidth(
        {size, WorkingStyle.LabelFont, std::string(CutText(Readable(*this, sample), longest))});
    // The text stands behind the tick of its line.
    const bool hasTicks = std::any_of(lines.Types.begin(), lines.Types.end(),
                                      [](uint32_t type) { return LooksLikeGrid(int(type % OnRightScale)); });
    if (&lines == &VertLineAnnotations) { // above and below the graph the texts are turned
        const int tick = hasTicks ? GridLikeTick(TextSize, false) + size.Height / 4 : 0;
        return width + std::max(tick, AxisNumberSize().Width);
    }
    // The margin of the image is wide enough for a blank.
    const int tick = hasTicks ? GridLikeTick(TextSize, true) + ShadowDepth.Width + size.Width / 2 : 0;
    const double margin = TextSize.Width * std::min(LeftMarginFactor, RightMarginFactor);
    return width + std::max(std::max(tick, size.Width) - TruncToInt(margin), 0);
}
