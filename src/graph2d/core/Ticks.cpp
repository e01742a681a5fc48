// Steps of ticks and numbers. A scale starts with a simple decimal step for its width; the step then grows or
// shrinks until the numbers neither touch nor leave the axis empty.
#include "chart/Rounding.h"
#include "chart/axes/TickSteps.h"
#include "chart/text/TextHeight.h"
#include "graph2d/core/ContourScale.h"
#include "graph2d/core/ShownScales.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

// What the steps of one scale depend on.
struct TickScale {
    // The chart's own scale. ComputeAxisTicks writes its results through this reference, so the
    // chart must outlive the TickScale.
    DrawnScale &Drawn;
    TickLimits Limits = {};
    int ManualSpacing = 0;
    double ManualMajorStep = 0; // axis units; 0 or less automatic
    double ManualMinorStep = 0;
    int MinDecimals = 0;
    int Exponent = 0;           // taken out of the numbers
    bool FromMinimum = false;   // the ticks count from there
    bool Fractions = false;     // halves, quarters and so on
    int Length = 0;             // logical units
    int TemplateCharacters = 0; // around the numbers
};

// Of the numbers in a major step.
int DecimalsIn(const TickScale &scale, double majorStep)
{
    // Steps are kept in hundredths of an axis unit, so 100 is one unit, and the numbers are shown
    // without their power of ten: with exponent 3, a major step of 50000 is 500 units and is shown
    // as 0.5.
    const auto shown = [&scale](double value) { return TimesPowerOfTen(value, -scale.Exponent); };
    const double step = shown(majorStep / 100);
    const int decimals = DecimalsOf(step);
    if (!scale.FromMinimum || scale.Drawn.Log)
        return decimals;
    // Numbers that count from the minimum carry its decimals as well. From 0.25 in steps of 1 they
    // read 0.25, 1.25 and so on, though the step alone needs no decimals.
    return std::max(decimals,
                    DecimalsOf(shown(scale.Drawn.Min), std::min(step, shown(std::abs(scale.Drawn.Width)))));
}

// The search for the steps of one scale.
class StepSearch {
public:
    StepSearch(const BaseGrph &chart, const TickScale &scale, TickAxisType type)
        : Chart(chart), Scale(scale), Type(type),
          // Only an image of 5000 units has a coordinate range of its own.
          Form{chart.LogicalExtent.Width == chart.ImageSize.Width, scale.Fractions}
    {
        // The average over ten zeros smooths out the rounding of a single measured digit.
        // RunsAlong may be asked here because Chart and Type are already initialized. Where
        // numbers do not run along the axis, the width stays 0 and IsCrowded does not read it.
        constexpr int measured = 10;
        const std::string digits(measured, '0');
        if (RunsAlong())
            DigitWidth =
                double(chart.MeasureTextWidth({chart.TextSize, chart.WorkingStyle.LabelFont, digits})) /
                measured;
    }

    // Picks the first steps, then corrects them in a fixed order: fractions, crowding, the limit
    // of numbers, whole steps. The later corrections call LargerSteps alone, so they do not undo
    // the room that AvoidCrowding has made.
    TickSteps Run()
    {
        // A manual step that is zero, negative or far too small for the width falls back to the
        // automatic search. An unusable minor step does not reject the major one; it is handed on
        // as 0.
        const bool manual = Scale.ManualSpacing && IsUsable(Scale.ManualMajorStep);
        if (manual)
            Result = GivenSteps(Scale.ManualMajorStep,
                                IsUsable(Scale.ManualMinorStep) ? Scale.ManualMinorStep : 0);
        else
            Result = FirstSteps(Scale.Drawn.Width);
        if (Scale.Fractions)
            Result = AsFractions(Result);
        // Given steps skip the search below, so they hold even where the numbers touch, exceed the
        // limit or are not whole.
        if (manual)
            return Result;
        // Numbers of a colour scale stand beside its bands, those of points beside the points.
        const bool points = Type == TickAxisType::BottomX && Chart.ObjectType == QCGRAPH;
        if (Type != TickAxisType::Contour) {
            if (!points)
                AvoidCrowding();
            LimitNumbers();
        }
        // 100 hundredths are one axis unit, so the step grows until it is at least 1.
        while (Scale.Limits.IntegerSteps && Result.Major < 100)
            Result = LargerSteps(Result, Form);
        return Result;
    }

private:
    // The axis can be walked in such steps.
    bool IsUsable(double step) const
    {
        // A width of 8000 may have steps of 2, which makes 4000 of them, but not steps of 1. The
        // test for a positive step comes first and keeps the division from a zero step.
        constexpr double mostSteps = 4000;
        return step > 0 && std::abs(Scale.Drawn.Width) / step <= mostSteps;
    }

    // Room of a step in logical units.
    double Spacing(double step) const { return Scale.Drawn.UnitsPerValue * step / 100; }

    bool IsUpright() const
    {
        // In horizontal bar mode the value axes lie flat, so their numbers need width instead of
        // height.
        return (Type == TickAxisType::Left || Type == TickAxisType::Right) && !Chart.HorizontalBarMode;
    }
    // The numbers stand in line with the axis.
    bool RunsAlong() const { return !IsUpright() || Chart.MinorSpacingRule; }

    // The longest number with its letter, the host's texts and a gap.
    int CharactersPerNumber(int decimals) const
    {
        // Shows at least the decimals that the step needs, more if the settings ask for them, up
        // to MostDecimals. std::clamp requires that decimals itself does not exceed that limit.
        const int shown = std::clamp(Scale.MinDecimals, decimals, MostDecimals);
        const auto length = [&](double end) {
            return int(FormatFixed(TimesPowerOfTen(end, -Scale.Exponent), shown).size());
        };
        // Both ends are measured because a minus sign can make the smaller one longer. From 0 to
        // 1500 with exponent 3 and one decimal, "0.0" and "1.5" have three characters; the letter
        // and the gap make five.
        return std::max(length(Scale.Drawn.Min), length(Scale.Drawn.Max)) + (Scale.Exponent != 0) +
               Scale.TemplateCharacters + 1;
    }

    // Whether the numbers, or under MinorSpacingRule also the minor ticks, stand too close with
    // the current steps. Under that rule an image 6000 units wide needs about 75 units between
    // minor ticks: 6000 * 0.0083333 * 1.5.
    bool IsCrowded() const
    {
        const int decimals = DecimalsIn(Scale, Result.Major);
        double room = RunsAlong() ? DigitWidth * CharactersPerNumber(decimals) : 0;
        if (Chart.MinorSpacingRule)
            return Chart.LogicalExtent.Width * 0.0083333f > Spacing(Result.Minor) / 1.5 ||
                   Chart.GridNumberScale * room > Spacing(Result.Major);
        // X axes keep room for numbers of usual length, the others count in lines, which need not be whole.
        // Of illegible ones a tiny image needs no more.
        constexpr int usualCharacters = 7;
        // Text up to LegibleHeight - 1 counts with its full height. Taller text counts with nine
        // tenths of it, though not with less than LegibleHeight - 1.
        constexpr double close = 0.9;
        const bool isXAxis = Type == TickAxisType::BottomX || Type == TickAxisType::TopX;
        const double linesPerNumber = Chart.MultiAxisStyle ? 1.2 : 1.6, height = ExactTextHeight(Chart),
                     line = std::max(height * close, std::min(height, LegibleHeight - 1.0));
        // With two decimals an X axis keeps nine character widths. The measured room still wins
        // where the real numbers are longer; for upright axes it is 0 here and the line height
        // decides.
        room = std::max(room, isXAxis ? Chart.TextSize.Width * (usualCharacters + decimals)
                                      : line * linesPerNumber);
        return Chart.GridNumberScale * room > Spacing(Result.Major);
    }

    // Grows the steps while the numbers are crowded and shrinks them while fewer than two major
    // steps fit on the axis. It ends when both conditions are met, or after one step back on an
    // upright axis that began crowded.
    void AvoidCrowding()
    {
        constexpr int mostRounds = 50, coarseFactor = 50;
        enum { Undecided, Growing, Shrinking } direction = Undecided;
        for (int round = 0; round < mostRounds; ++round) {
            if (IsCrowded()) {
                // Only upright axes remember that they began crowded. Others stay undecided here,
                // and may go on to shrink and grow again.
                if (direction == Undecided && IsUpright())
                    direction = Growing;
                Result = LargerSteps(Result, Form);
                continue;
            }
            // The two extra units absorb rounding: on an axis of 100 units, a spacing of 51 still
            // counts as fitting twice. An axis shorter than one unit ends the search, as no step
            // could fill it.
            const bool twoStepsFit = 2 * Spacing(Result.Major) <= Scale.Length + 2;
            if (twoStepsFit || Scale.Length < 1)
                return;
            if (direction == Undecided)
                direction = Shrinking;
            Result = SmallerSteps(Result, Form);
            if (direction == Growing) // rather crowded numbers than an empty axis
                return;
        }
        // Reached when larger and smaller steps keep taking turns, because no step is both wide
        // enough for the numbers and short enough for the axis. The search is given up for a first
        // step with the coarse factor.
        Result = FirstSteps(Scale.Drawn.Width, coarseFactor);
    }

    // Caps the major steps along the axis whether or not the numbers would fit. With 700 units and
    // the usual limit, a spacing of 40 gives 17.5 and must grow, while 50 gives 14 and stays.
    void LimitNumbers()
    {
        constexpr int usualLimit = 14;
        const int most = Scale.Limits.MaxGridLabels > 0 ? Scale.Limits.MaxGridLabels : usualLimit;
        // Without a positive UnitsPerValue the spacing would be zero or negative, and growing the
        // step could not be relied on to end the loop.
        while (Scale.Drawn.UnitsPerValue > 0 && Scale.Length / Spacing(Result.Major) > most)
            Result = LargerSteps(Result, Form);
    }

    const BaseGrph &Chart;
    // Held by reference, so the TickScale must live until Run has returned.
    const TickScale &Scale;
    const TickAxisType Type;
    const StepForm Form;
    double DigitWidth = 0; // of numbers that stand side by side
    TickSteps Result;
};

int TemplateCharacters(const AxisScale &settings)
{
    // Enough for numbers up to 999,999,999.
    constexpr int separators = 2; // between thousands
    const bool grouped = settings.NumberTemplate.find(',') != std::string::npos;
    return settings.Numbers.Characters + (grouped ? separators : 0);
}

// The position counts the visible axes and selects the drawn scale; the axis number found there
// selects settings and limits. Mixing them up goes unnoticed until an axis is hidden.
TickScale ValueScale(BaseGrph &chart, int position, AxisSide side)
{
    const bool left = side == AxisSide::Left;
    const size_t i = size_t(position);
    const size_t axis = std::min(size_t(chart.VisibleAxes[position]), chart.LeftAxis.size() - 1);
    const AxisScale &settings = left ? chart.LeftAxis[axis] : chart.RightAxis[axis];
    // Both sides take the length of the left scale, as they share the height. Horizontal bars run
    // their values along the X length.
    int length = chart.HorizontalBarMode ? chart.XDrawn.Length : chart.LeftDrawn[i].Length;
    // The numbers get just this part of the axis: of 1000 units, 60 percent leaves 600 for the
    // limit and for the two steps that must fit.
    if (settings.ExpandLowPercent > 0)
        length = TruncToInt(double(length) * settings.ExpandLowPercent / 100);
    return {.Drawn = left ? chart.LeftDrawn[i] : chart.RightDrawn[i],
            .Limits = left ? chart.LeftTickLimits[axis] : chart.RightTickLimits[axis],
            .ManualSpacing = settings.ManualSpacing,
            .ManualMajorStep = settings.ManualMajorStep,
            .ManualMinorStep = settings.ManualMinorStep,
            .MinDecimals = settings.Numbers.MinDecimals,
            .Exponent = chart.ScaleDataInPlace ? 0 : chart.NumberExponent(int(axis), side),
            .FromMinimum = chart.ContourBandsFromMinimum && chart.ObjectType != QCPGRAPH,
            .Fractions = settings.FractionSteps == 1,
            .Length = length,
            .TemplateCharacters = TemplateCharacters(settings)};
}

TickScale XScale(const BaseGrph &chart, DrawnScale &drawn, const AxisScale &settings,
                 const TickLimits &limits)
{
    return {.Drawn = drawn,
            .Limits = limits,
            .ManualSpacing = settings.ManualSpacing,
            .ManualMajorStep = settings.ManualMajorStep,
            .ManualMinorStep = settings.ManualMinorStep,
            .MinDecimals = settings.Numbers.MinDecimals,
            .Exponent = chart.ScaleDataInPlace ? 0 : settings.Exponent,
            .FromMinimum = chart.ContourBandsFromMinimum && chart.ObjectType == QCSGRAPH,
            .Length = chart.XDrawn.Length,
            .TemplateCharacters = TemplateCharacters(settings)};
}

TickScale ExtraXScale(const BaseGrph &chart, DrawnScale &drawn, const ExtraAxisRec &axis,
                      const NumberLayout &numbers)
{
    // Manual spacing is switched on for good, so a usable TickStep is taken as it is and any other
    // starts the automatic search. Exponent and limits keep their defaults.
    return {.Drawn = drawn,
            .ManualSpacing = 1,
            .ManualMajorStep = axis.TickStep,
            .ManualMinorStep = axis.MinorStep,
            .MinDecimals = numbers.MinDecimals,
            .FromMinimum = chart.ContourBandsFromMinimum != 0,
            .Length = chart.XDrawn.Length};
}

TickScale ContourScale(BaseGrph &chart)
{
    // FirstSteps and IsUsable read the width, so it is brought up to date with the contour range
    // first. This changes the chart itself.
    chart.ContourDrawn.Width = chart.ContourRangeMax - chart.ContourRangeMin;
    return {.Drawn = chart.ContourDrawn,
            .Limits = chart.ContourTickLimits,
            .ManualSpacing = 1,
            .ManualMajorStep = chart.ContourManualStep,
            .ManualMinorStep = chart.ContourManualStep};
}

// For left and right axes the index is a position among the visible ones, for extra axes their own
// index. The other types ignore it.
TickScale FindScale(BaseGrph &chart, int index, TickAxisType type)
{
    const size_t i = size_t(index);
    switch (type) {
    case TickAxisType::Left:
        return ValueScale(chart, index, AxisSide::Left);
    case TickAxisType::Right:
        return ValueScale(chart, index, AxisSide::Right);
    case TickAxisType::TopX:
        return XScale(chart, chart.TopXDrawn, chart.TopXAxis, chart.TopXTickLimits);
    case TickAxisType::Contour:
        return ContourScale(chart);
    case TickAxisType::ExtraBottomX:
        return ExtraXScale(chart, chart.ExtraDrawn[i], chart.ExtraAxes[i], chart.ExtraNumbers[i]);
    case TickAxisType::ExtraTopX:
        return ExtraXScale(chart, chart.ExtraTopDrawn[i], chart.ExtraTopAxes[i], chart.ExtraTopNumbers[i]);
    case TickAxisType::BottomX:
        break;
    }
    return XScale(chart, chart.XDrawn, chart.XAxis, chart.XTickLimits);
}

} // namespace

// Percentages and the left numbers of histogram mode are written without a power of ten.
// YValueScale asks here too, so texts of values agree with the axis.
int BaseGrph::NumberExponent(int axis, AxisSide side) const
{
    const bool left = side == AxisSide::Left;
    const bool percent = axis == StackedAxis && (left ? StackedPercentSide != 0 : StackedPercentSide == 2);
    if (percent || (left && HistogramMode))
        return 0;
    return (left ? LeftAxis : RightAxis)[size_t(axis)].Exponent;
}

void BaseGrph::ComputeAxisTicks(int index, TickAxisType type)
{
    const TickScale scale = FindScale(*this, index, type);
    TickSteps steps = StepSearch(*this, scale, type).Run();
    // Rounds up to whole points: a major step of 250 becomes 300, and the minor step follows it.
    if (PointIndexX && (type == TickAxisType::BottomX || type == TickAxisType::TopX))
        steps.Major = steps.Minor = std::ceil(steps.Major / 100) * 100; // there is nothing between two points
    scale.Drawn.MajorTickStep = steps.Major;
    scale.Drawn.MinorTickStep = steps.Minor;

    constexpr int fractionDecimals = 3;
    const auto shown = [&scale](double value) { return TimesPowerOfTen(value, -scale.Exponent); };
    const double shownStep = shown(steps.Major / 100);
    int decimals = DecimalsIn(scale, steps.Major);
    // A quarter, 0.25, gets three decimals like an eighth, 0.125, so fractional steps below 1
    // share one format.
    if (scale.Fractions && shownStep < 1 && decimals > 0 && decimals <= fractionDecimals)
        decimals = fractionDecimals;
    // Stored one too high, with 0 for none: two decimals are kept as 3. MinDecimals is applied
    // afterwards and does not enter this value.
    scale.Drawn.LabelDecimals = decimals > 0 ? decimals + 1 : 0;

    decimals = std::max(decimals, scale.MinDecimals);
    // ContourMaxDecimals is also one too high, and 0 sets no limit. Applied last, it overrides
    // MinDecimals.
    if (type == TickAxisType::Contour && ContourMaxDecimals != 0)
        decimals = std::min(decimals, ContourMaxDecimals - 1);
    scale.Drawn.LabelFormat =
        TickFormat({shown(scale.Drawn.Min), shown(scale.Drawn.Max)}, shownStep, decimals);
    // Goes in behind the first character of the format: "%.0f" becomes "%03.0f" and writes 7 as
    // 007.
    if (type == TickAxisType::BottomX && XZeroPad)
        scale.Drawn.LabelFormat.insert(1, "03");
}

// Needs VisibleAxes and the range, length and units of each drawn scale, since the search reads
// them all.
void BaseGrph::ComputeAllAxisTicks()
{
    // Steps that the host left open are told to it.
    const auto compute = [this](int index, TickAxisType type, DrawnScale &drawn, AxisScale &settings) {
        drawn.LabelDecimals = 0;
        // A step of 100 is one unit of the logarithm, hence one decade. The early return leaves
        // the manual steps as they were.
        if (drawn.Log && LogDecadeTicks) {
            drawn.MajorTickStep = drawn.MinorTickStep = 100;
            return;
        }
        ComputeAxisTicks(index, type);
        if (drawn.Log)
            drawn.LabelDecimals = 0;
        // ManualSpacing itself stays 0, so the next call searches afresh instead of taking these
        // steps as given.
        if (!settings.ManualSpacing) {
            settings.ManualMajorStep = drawn.MajorTickStep / 100;
            settings.ManualMinorStep = drawn.MinorTickStep / 100;
        }
    };
    const auto computeExtra = [this](int index, TickAxisType type, const ExtraAxisRec &axis,
                                     DrawnScale &drawn) {
        constexpr int notInUse = 5;
        if (axis.Placement == notInUse)
            return;
        if (axis.LogScale && LogDecadeTicks)
            drawn.MajorTickStep = drawn.MinorTickStep = 100;
        else
            ComputeAxisTicks(index, type);
    };

    XDrawn.LabelDecimals = TopXDrawn.LabelDecimals = ContourDrawn.LabelDecimals = 0;
    if (ObjectType != QCGRAPH) {
        compute(0, TickAxisType::BottomX, XDrawn, XAxis);
        if (TopXDrawn.Used)
            compute(0, TickAxisType::TopX, TopXDrawn, TopXAxis);
        // Must follow compute, which would otherwise overwrite these steps.
        if (HasDates(*this))
            XDrawn.MajorTickStep = XDrawn.MinorTickStep = 100;
        if (HasContours(*this))
            ComputeAxisTicks(0, TickAxisType::Contour);
        for (int i = 0; i < int(ExtraAxes.size()) && ObjectType == QCSGRAPH; ++i) {
            const size_t k = size_t(i);
            computeExtra(i, TickAxisType::ExtraBottomX, ExtraAxes[k], ExtraDrawn[k]);
            computeExtra(i, TickAxisType::ExtraTopX, ExtraTopAxes[k], ExtraTopDrawn[k]);
        }
    }
    for (int i = 0; i < VisibleAxes.GetSize(); ++i) {
        const size_t position = size_t(i), axis = VisibleAxes[i];
        compute(i, TickAxisType::Left, LeftDrawn[position], LeftAxis[axis]);
        // Cleared even for an unused right scale, so no count from an earlier chart state remains.
        RightDrawn[position].LabelDecimals = 0;
        if (RightDrawn[position].Used)
            compute(i, TickAxisType::Right, RightDrawn[position], RightAxis[axis]);
    }
}
