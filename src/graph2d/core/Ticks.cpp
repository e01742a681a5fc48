// Steps of ticks and numbers. A scale starts with a simple decimal step for its width; the step then grows or
// shrinks until the numbers neither touch nor leave the axis empty.
#include "chart/Rounding.h"
#include "graph2d/BaseGrph.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int MostDecimals = 9; // the format has one digit for them

// Significant decimals of a number, counted on its text so that rounding errors do not show.
int DecimalsOf(double value)
{
    constexpr double smallest = 1e-6; // smaller numbers would lose all of their digits
    const std::string text = FormatFixed(value, std::abs(value) < smallest ? MostDecimals : 7);
    const size_t point = text.find('.');
    const size_t last = text.find_last_not_of('0');
    return point == std::string::npos ? 0 : std::min(int(last - point), MostDecimals);
}

// Steps are in hundredths of an axis unit.
struct Steps {
    double Major = 0;
    double Minor = 0;
};

// What the steps of one scale depend on.
struct TickScale {
    DrawnScale &Drawn;
    TickLimits Limits = {};
    int ManualSpacing = 0;
    double ManualMajorStep = 0; // axis units; 0 or less automatic
    double ManualMinorStep = 0;
    int MinDecimals = 0;
    int Exponent = 0;           // taken out of the numbers
    bool Fractions = false;     // halves, quarters and so on
    int Length = 0;             // logical units
    int TemplateCharacters = 0; // around the numbers
};

// The decade of a step. Steps come out of repeated products, so a power of ten may lie a little below itself.
double DecadeOf(double step)
{
    constexpr double rounding = 1e-10;
    return TimesPowerOfTen(1, TruncToInt(std::floor(std::log10(step) + rounding)));
}

// The search for the steps of one scale.
class StepSearch {
public:
    StepSearch(const BaseGrph &chart, const TickScale &scale, TickAxisType type)
        : Chart(chart), Scale(scale), Type(type),
          // Only an image of 5000 units has a coordinate range of its own.
          PixelUnits(chart.LogicalExtent.Width == chart.ImageSize.Width)
    {
    }

    Steps Run()
    {
        const bool manual = Scale.ManualSpacing && IsUsable(Scale.ManualMajorStep);
        if (manual) {
            Result.Major = Scale.ManualMajorStep * 100;
            Result.Minor = IsUsable(Scale.ManualMinorStep) ? Scale.ManualMinorStep * 100 : Result.Major;
        } else {
            SetDecimalStep(10);
        }
        if (Scale.Fractions)
            TurnIntoFraction();
        if (manual)
            return Result;
        // Numbers of a colour scale stand beside its bands, those of points beside the points.
        const bool points = Type == TickAxisType::BottomX && Chart.ObjectType == QCGRAPH;
        if (Type != TickAxisType::Contour) {
            if (!points)
                AvoidCrowding();
            LimitNumbers();
        }
        while (Scale.Limits.IntegerSteps && Result.Major < 100)
            Grow();
        return Result;
    }

private:
    // The axis can be walked in such steps.
    bool IsUsable(double step) const
    {
        constexpr double mostSteps = 4000;
        return step > 0 && std::abs(Scale.Drawn.Width) / step <= mostSteps;
    }

    bool Is(double multiple, double decade) const
    {
        return RBaseEnt::AlmostEqual(Result.Major, multiple * decade);
    }

    // 1 or 5 times a power of ten. A factor of 10 gives four to thirteen steps, a larger one fewer.
    void SetDecimalStep(double factor)
    {
        constexpr int mostSteps = 307;
        double scaled = std::abs(Scale.Drawn.Width) * factor;
        if (!(scaled > 0) || !std::isfinite(scaled))
            scaled = factor;
        int power = 0;
        for (int i = 0; i < mostSteps && scaled < 100; ++i, --power)
            scaled *= 10;
        for (int i = 0; i < mostSteps && scaled > 1000; ++i, ++power)
            scaled /= 10;
        const double step = scaled <= 250 ? 100 : scaled < 750 ? 500 : 1000;
        Result.Major = TimesPowerOfTen(step, power);
        Result.Minor = Result.Major / 5;
    }

    void Multiply(double factor, int minorSteps)
    {
        Result.Major *= factor;
        Result.Minor = Result.Major / minorSteps;
    }

    void TurnIntoFraction()
    {
        const double decade = DecadeOf(Result.Major);
        if (decade == 10) {
            if (Is(2, decade) || Is(1, decade))
                Multiply(1.25, 4);
        } else if (decade == 1) {
            const double factor = Is(5, decade) ? 1.25 : Is(1, decade) ? 3.125 : Is(2, decade) ? 1.5625 : 0;
            if (factor != 0)
                Multiply(factor, 2);
        } else if (decade < 1) {
            const double factor = Is(5, decade) ? 3.125 : Is(1, decade) ? 15.625 : Is(2, decade) ? 7.8125 : 0;
            if (factor != 0)
                Multiply(factor, 2);
        }
    }

    void Grow()
    {
        const double decade = DecadeOf(Result.Major);
        if (Scale.Fractions && decade < 99) {
            Multiply(Is(2, decade) || Is(1, decade) ? 1.25 : 2, 4);
        } else if (PixelUnits && Is(1, decade)) {
            Multiply(2, 4);
        } else if (Is(5, decade)) {
            Multiply(2, PixelUnits ? 2 : 5);
        } else {
            Multiply(Is(2.5, decade) ? 2 : 2.5, 5);
        }
    }

    void Shrink()
    {
        const double decade = DecadeOf(Result.Major);
        if (Scale.Fractions && decade < 99)
            Multiply(Is(2, decade) ? 0.625 : 0.5, 2);
        else if (Is(2.5, decade))
            Multiply(0.8, 4);
        else
            Multiply(0.5, Is(5, decade) || Is(1, decade) ? 5 : 2);
    }

    // Room of a step in logical units.
    double Spacing(double step) const { return Scale.Drawn.UnitsPerValue * step / 100; }

    // The numbers stand side by side.
    bool RunsAcross() const
    {
        return (Type != TickAxisType::Left && Type != TickAxisType::Right) || Chart.HorizontalBarMode;
    }

    // The longest number with the host's texts and a gap.
    int CharactersPerNumber(int decimals) const
    {
        const int shown = std::clamp(Scale.MinDecimals, decimals, MostDecimals);
        const auto length = [&](double end) {
            return int(FormatFixed(TimesPowerOfTen(end, -Scale.Exponent), shown).size());
        };
        return std::max(length(Scale.Drawn.Min), length(Scale.Drawn.Max)) + Scale.TemplateCharacters + 1;
    }

    bool IsCrowded() const
    {
        if (Chart.MinorSpacingRule)
            return Chart.LogicalExtent.Width * 0.0083333f > Spacing(Result.Minor) / 1.5;
        // X axes keep room for numbers of usual length, the others count in lines.
        constexpr int usualCharacters = 7;
        const bool isXAxis = Type == TickAxisType::BottomX || Type == TickAxisType::TopX;
        const double linesPerNumber = Chart.MultiAxisStyle ? 1.2 : 1.6;
        const int decimals = DecimalsOf(TimesPowerOfTen(Result.Major / 100, -Scale.Exponent));
        double room = isXAxis ? Chart.TextSize.Width * (usualCharacters + decimals)
                              : Chart.TextSize.Height * linesPerNumber;
        if (RunsAcross())
            room = std::max(room, double(Chart.TextSize.Width) * CharactersPerNumber(decimals));
        return Chart.GridNumberScale * room > Spacing(Result.Major);
    }

    void AvoidCrowding()
    {
        constexpr int mostRounds = 50, coarseFactor = 50;
        enum { Undecided, Growing, Shrinking } direction = Undecided;
        for (int round = 0; round < mostRounds; ++round) {
            if (IsCrowded()) {
                if (direction == Undecided && !RunsAcross() && !Chart.MinorSpacingRule)
                    direction = Growing;
                Grow();
                continue;
            }
            const bool twoStepsFit = 2 * Spacing(Result.Major) <= Scale.Length + 2;
            if (twoStepsFit || Scale.Length < 1)
                return;
            if (direction == Undecided)
                direction = Shrinking;
            Shrink();
            if (direction == Growing) // rather crowded numbers than an empty axis
                return;
        }
        SetDecimalStep(coarseFactor);
    }

    void LimitNumbers()
    {
        constexpr int usualLimit = 14;
        const int most = Scale.Limits.MaxGridLabels > 0 ? Scale.Limits.MaxGridLabels : usualLimit;
        while (Scale.Drawn.UnitsPerValue > 0 && Scale.Length / Spacing(Result.Major) > most)
            Grow();
    }

    const BaseGrph &Chart;
    const TickScale &Scale;
    const TickAxisType Type;
    const bool PixelUnits;
    Steps Result;
};

int TemplateCharacters(const AxisScale &settings)
{
    constexpr int separators = 2; // between thousands
    const bool grouped = settings.NumberTemplate.find(',') != std::string::npos;
    return settings.Numbers.PrefixLength + settings.Numbers.SuffixLength + (grouped ? separators : 0);
}

TickScale ValueScale(BaseGrph &chart, int position, AxisSide side)
{
    const bool left = side == AxisSide::Left;
    const size_t i = size_t(position);
    const size_t axis = std::min(size_t(chart.VisibleAxes[position]), chart.LeftAxis.size() - 1);
    const AxisScale &settings = left ? chart.LeftAxis[axis] : chart.RightAxis[axis];
    int length = chart.HorizontalBarMode ? chart.XDrawn.Length : chart.LeftDrawn[i].Length;
    if (settings.ExpandLowPercent > 0)
        length = TruncToInt(double(length) * settings.ExpandLowPercent / 100);
    return {.Drawn = left ? chart.LeftDrawn[i] : chart.RightDrawn[i],
            .Limits = left ? chart.LeftTickLimits[axis] : chart.RightTickLimits[axis],
            .ManualSpacing = settings.ManualSpacing,
            .ManualMajorStep = settings.ManualMajorStep,
            .ManualMinorStep = settings.ManualMinorStep,
            .MinDecimals = settings.Numbers.MinDecimals,
            .Exponent = chart.ScaleDataInPlace ? 0 : chart.NumberExponent(int(axis), side),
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
            .Length = chart.XDrawn.Length,
            .TemplateCharacters = TemplateCharacters(settings)};
}

TickScale ExtraXScale(const BaseGrph &chart, DrawnScale &drawn, const ExtraAxisRec &axis,
                      const NumberLayout &numbers)
{
    return {.Drawn = drawn,
            .ManualSpacing = 1,
            .ManualMajorStep = axis.TickStep,
            .ManualMinorStep = axis.MinorStep,
            .MinDecimals = numbers.MinDecimals,
            .Length = chart.XDrawn.Length};
}

TickScale ContourScale(BaseGrph &chart)
{
    chart.ContourDrawn.Width = chart.ContourRangeMax - chart.ContourRangeMin;
    return {.Drawn = chart.ContourDrawn,
            .Limits = chart.ContourTickLimits,
            .ManualSpacing = 1,
            .ManualMajorStep = chart.ContourManualStep,
            .ManualMinorStep = chart.ContourManualStep};
}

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
    const Steps steps = StepSearch(*this, scale, type).Run();
    scale.Drawn.MajorTickStep = steps.Major;
    scale.Drawn.MinorTickStep = steps.Minor;

    constexpr int fractionDecimals = 3;
    const double shownStep = TimesPowerOfTen(steps.Major / 100, -scale.Exponent);
    int decimals = DecimalsOf(shownStep);
    if (scale.Fractions && shownStep < 1 && decimals > 0 && decimals <= fractionDecimals)
        decimals = fractionDecimals;
    scale.Drawn.LabelDecimals = decimals > 0 ? decimals + 1 : 0;

    decimals = std::max(decimals, scale.MinDecimals);
    if (type == TickAxisType::Contour && ContourMaxDecimals != 0)
        decimals = std::min(decimals, ContourMaxDecimals - 1);
    const char *zeros = type == TickAxisType::BottomX && XZeroPad ? "%03." : "%.";
    scale.Drawn.LabelFormat = zeros + FormatInt(std::clamp(decimals, 0, MostDecimals)) + 'f';
}

void BaseGrph::ComputeAllAxisTicks()
{
    // Steps that the host left open are told to it.
    const auto compute = [this](int index, TickAxisType type, DrawnScale &drawn, AxisScale &settings) {
        drawn.LabelDecimals = 0;
        if (drawn.Log && LogDecadeTicks) {
            drawn.MajorTickStep = drawn.MinorTickStep = 100;
            return;
        }
        ComputeAxisTicks(index, type);
        if (drawn.Log)
            drawn.LabelDecimals = 0;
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
    if (!PointIndexX) {
        compute(0, TickAxisType::BottomX, XDrawn, XAxis);
        if (TopXDrawn.Used)
            compute(0, TickAxisType::TopX, TopXDrawn, TopXAxis);
        if (DateTimeMode)
            XDrawn.MajorTickStep = XDrawn.MinorTickStep = 100;
        if (AllowMethod.ContourLines || AllowMethod.ContourColors)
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
        RightDrawn[position].LabelDecimals = 0;
        if (RightDrawn[position].Used)
            compute(i, TickAxisType::Right, RightDrawn[position], RightAxis[axis]);
    }
}
