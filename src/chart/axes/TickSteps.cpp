/*
 * Finds steps that make short numbers, and the formats to write them. FirstSteps or GivenSteps
 * makes the first pair, AsFractions can turn it into binary fractions, and LargerSteps and
 * SmallerSteps move it by one size per call. They look only at the major step and make the minor
 * one anew from it.
 */
#include "chart/axes/TickSteps.h"

#include "chart/Rounding.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double LeastWithoutFractions = 99; // decade of steps

// A major step as a multiple of its decade. Steps come out of repeated products, so they are compared with a
// tolerance, and a power of ten may lie a little below itself.
class Step {
public:
    explicit Step(double major) : value(major)
    {
        constexpr double rounding = 1e-10;
        Decade = TimesPowerOfTen(1, TruncToInt(std::floor(std::log10(major) + rounding)));
    }

    bool Is(double multiple) const
    {
        constexpr double tolerance = 1e-10;
        return std::abs(value / (multiple * Decade) - 1) < tolerance;
    }

    double Decade;

private:
    double value;
};

TickSteps Times(TickSteps steps, double factor, int minorSteps)
{
    const double major = steps.Major * factor;
    return {major, major / minorSteps};
}

} // namespace

TickSteps FirstSteps(double width, double factor)
{
    constexpr int mostPowers = 307;
    double scaled = std::abs(width) * factor;
    // Zero and NaN fail the comparison, too; all of these count as a width of 1.
    if (!(scaled > 0) || !std::isfinite(scaled))
        scaled = factor;
    int power = 0;
    // A width of 3 gives 30, raised to 300 with power -1. Step 500 then becomes 50 hundredths,
    // half an axis unit, with minor steps of 0.1.
    for (int i = 0; i < mostPowers && scaled < 100; ++i, --power)
        scaled *= 10;
    for (int i = 0; i < mostPowers && scaled > 1000; ++i, ++power)
        scaled /= 10;
    const double step = scaled <= 250 ? 100 : scaled < 750 ? 500 : 1000;
    const double major = TimesPowerOfTen(step, power);
    return {major, major / 5};
}

TickSteps GivenSteps(double major, double minor)
{
    constexpr double rounding = 0.01; // a third may come as 0.333
    // Major 1 with minor 0.333 has ratio 3.003, so the minor step becomes an exact third. Minor
    // 0.4 has ratio 2.5, misses the major ticks and gives way to the major step.
    const double ratio = minor > 0 ? major / minor : 1, parts = std::max(std::round(ratio), 1.0);
    return {major * 100, (std::abs(ratio - parts) < rounding ? major / parts : major) * 100};
}

TickSteps AsFractions(TickSteps steps)
{
    const Step step(steps.Major);
    // Tenths of a unit: 10 becomes 12.5, an eighth, and 20 becomes 25, a quarter; 50 already is a
    // half.
    if (step.Decade == 10)
        return step.Is(2) || step.Is(1) ? Times(steps, 1.25, 4) : steps;
    // 5 becomes 6.25, a sixteenth, while 1 and 2 both become 3.125, a thirty-second. Of the next
    // smaller decade, 0.5, 0.2 and 0.1 all meet at 1.5625, a sixty-fourth.
    double factor = 0;
    if (step.Decade == 1)
        factor = step.Is(5) ? 1.25 : step.Is(1) ? 3.125 : step.Is(2) ? 1.5625 : 0;
    else if (step.Decade < 1)
        factor = step.Is(5) ? 3.125 : step.Is(1) ? 15.625 : step.Is(2) ? 7.8125 : 0;
    return factor != 0 ? Times(steps, factor, 2) : steps;
}

TickSteps LargerSteps(TickSteps steps, StepForm form)
{
    // For pixels 100 grows to 200, 500 and 1000, otherwise to 250, 500 and 1000. Fractions double,
    // 25 to 50 to 100, and from there on follow the decimal rules.
    const Step step(steps.Major);
    if (form.Fractions && step.Decade < LeastWithoutFractions)
        return Times(steps, step.Is(2) || step.Is(1) ? 1.25 : 2, 4);
    if (form.PixelUnits && step.Is(1))
        return Times(steps, 2, 4);
    if (step.Is(5))
        return Times(steps, 2, form.PixelUnits ? 2 : 5);
    return Times(steps, step.Is(2.5) ? 2 : 2.5, 5);
}

TickSteps SmallerSteps(TickSteps steps, StepForm form)
{
    // Not the reverse of LargerSteps: 1000 shrinks to 500, 250, 200 and 100, so going up and down
    // again may end at another step.
    const Step step(steps.Major);
    if (form.Fractions && step.Decade < LeastWithoutFractions)
        return Times(steps, step.Is(2) ? 0.625 : 0.5, 2);
    if (step.Is(2.5))
        return Times(steps, 0.8, 4);
    return Times(steps, 0.5, step.Is(5) || step.Is(1) ? 5 : 2);
}

int DecimalsOf(double value)
{
    constexpr double smallest = 1e-5; // smaller numbers would lose some of their digits
    // Counted on the text, so that rounding errors do not show.
    const std::string text = FormatFixed(value, std::abs(value) < smallest ? MostDecimals : 7);
    const size_t point = text.find('.');
    // In 3.0000000 this finds the point itself, which makes 0 decimals.
    const size_t last = text.find_last_not_of('0');
    return point == std::string::npos ? 0 : std::min(int(last - point), MostDecimals);
}

int DecimalsOf(double value, double step)
{
    // Step 0.5 gives power -4, so 1.23456 is rounded to 1.2346 and has 4 decimals.
    const int power = TruncToInt(std::floor(std::log10(step))) - 3;
    return DecimalsOf(TimesPowerOfTen(std::round(TimesPowerOfTen(value, -power)), power));
}

std::string DecimalFormat(int decimals)
{
    return "%." + FormatInt(std::clamp(decimals, 0, MostDecimals)) + 'f';
}

std::string TickFormat(const Range &numbers, double step, int decimals)
{
    constexpr double exact = 1e-3; // of a step
    // True when the step survives being written with the most decimals and read back; 2e-11 would
    // come back as 0.
    if (!(std::abs(ParseDouble(FormatFixed(step, MostDecimals)) - step) > exact * step))
        return DecimalFormat(decimals);
    const double largest = std::max({std::abs(numbers.Min), std::abs(numbers.Max), step});
    constexpr int ofStep = 6, most = 15; // zeros at the end are left out
    // Significant digits must reach from the largest number down to the step: 1e-6 in steps of
    // 2e-11 needs 4 + 6 = 10.
    const int digits = TruncToInt(std::log10(largest / step)) + ofStep;
    return "%." + FormatInt(std::clamp(digits, ofStep, most)) + 'g';
}
