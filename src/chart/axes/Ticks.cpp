#include "chart/axes/Ticks.h"

#include "chart/Rounding.h"

#include <algorithm>
#include <cmath>

std::optional<std::vector<AxisTick>> LinearTicks(const DrawnScale &scale, double tickStep, double labelStep,
                                                 double length, bool fromMinimum)
{
    constexpr double mostTicks = 4000;
    constexpr double closestTicks = 0.001; // logical units
    constexpr double nearlyWhole = 1e-9;   // of a step

    const double step = tickStep / 100;
    const double spacing = step * scale.UnitsPerValue;
    // Counted in whole steps, so that no error adds up along the axis.
    const double first = fromMinimum ? 0 : std::ceil(scale.Min / step - nearlyWhole);
    const double start = fromMinimum ? 0 : std::max((first * step - scale.Min) * scale.UnitsPerValue, 0.0);
    if (!(spacing >= closestTicks) || !((length - start) / spacing <= mostTicks) || !std::isfinite(first))
        return std::nullopt;

    const bool limited = scale.DataSpanMin != 0 || scale.DataSpanMax != 0;
    const double margin = step * nearlyWhole;
    const double tolerance = 0.98 * tickStep / labelStep;
    std::vector<AxisTick> ticks;
    for (int i = 0; start + i * spacing <= length; ++i) {
        const double value = (first + i) * step + (fromMinimum ? scale.Min : 0);
        if (limited && (value < scale.DataSpanMin - margin || value > scale.DataSpanMax + margin))
            continue;
        const double labels = (first + i) * tickStep / labelStep;
        const double fraction = std::abs(labels - std::trunc(labels));
        ticks.push_back({value, start + i * spacing, fraction <= tolerance || fraction >= 1 - tolerance});
    }
    return ticks;
}

// Logarithmic scales

namespace {

// Logarithms closer than this are equal: 3 and the logarithm of 1000 may differ in their last bit.
constexpr double sameLog = 1e-12;

// Which multipliers of a decade have numbers. The fewer decades an axis has, the more.
enum class Numbers { Decades, EvenMultipliers, AllMultipliers, Refined };

// The multipliers of a decade, in steps of 10^-Decimals.
struct Multipliers {
    Numbers Numbered = Numbers::Decades;
    int Decimals = 0;
    long long First = 2; // where the decade is not the first one of the axis
    long long Last = 10;
    long long Step = 1;
};

double Snapped(double log)
{
    const double whole = std::round(log);
    return std::abs(log - whole) < sameLog ? whole : log;
}

Multipliers ChooseMultipliers(double low, double high)
{
    Multipliers chosen;
    // Two powers of ten are enough for an axis, but for one that hardly reaches beyond them.
    constexpr int enoughDecades = 2;
    constexpr double oneDecade = 1.5; // with its margins
    const double width = high - low;
    if (std::floor(high) - std::floor(low) >= enoughDecades && width > oneDecade)
        return chosen;
    chosen.Numbered = width <= 0.6f ? Numbers::AllMultipliers : Numbers::EvenMultipliers;
    if (chosen.Numbered == Numbers::EvenMultipliers)
        return chosen;

    // Multipliers lie closest at the end of a decade: there the same width holds more of them.
    const double fraction = std::max(high - std::floor(high), low - std::floor(low));
    const double density = width / (fraction == 0 ? 1 : std::min(1 / fraction, 10.0));
    if (!(density > 0 && density <= 0.2f))
        return chosen;

    constexpr int mostDecimals = 9; // beyond them neighbouring logarithms are hardly different
    chosen.Numbered = Numbers::Refined;
    for (double limit = 0.2; density <= limit && chosen.Decimals < mostDecimals;
         limit = 0.2 * std::pow(10.0, -chosen.Decimals)) {
        ++chosen.Decimals;
        chosen.Step = limit / 4 >= density ? 1 : limit / 2 >= density ? 2 : 5;
    }
    const long long one = std::llround(std::pow(10.0, chosen.Decimals));
    chosen.First = one;
    chosen.Last = 10 * one - chosen.Step; // the next decade begins with the last one's end
    return chosen;
}

// The same after the first decade. There a multiplier is worth ten times as much: steps of one or two would
// leave hardly a number on the rest of a short axis, so that they keep their size.
Multipliers ForLaterDecades(Multipliers chosen)
{
    if (chosen.Numbered != Numbers::Refined)
        return chosen;
    if (chosen.Step > 2) {
        chosen.Step = 1;
        return chosen;
    }
    ++chosen.Decimals;
    chosen.First *= 10;
    chosen.Last = 10 * chosen.First - chosen.Step;
    return chosen;
}

} // namespace

std::vector<DecadeTick> DecadeTicks(const Range &drawn, const Range &numbered, int markLimit)
{
    constexpr double largestDecade = 308; // that a double can hold
    const double low = Snapped(drawn.Min), high = Snapped(drawn.Max);
    if (!(low <= high) || low > largestDecade || high < -largestDecade)
        return {};
    const bool limited = numbered.Min != 0 || numbered.Max != 0;
    const double from = limited ? Snapped(numbered.Min) : low, to = limited ? Snapped(numbered.Max) : high;

    const Multipliers firstRule = ChooseMultipliers(from, to), laterRule = ForLaterDecades(firstRule);
    const Numbers numbers = firstRule.Numbered;
    const int firstDecade = int(std::max(std::floor(low), -largestDecade));
    const int endDecade = int(std::min(std::ceil(high), largestDecade));
    // Ends of hosts are rounded: a tick this near beyond one stands on it.
    const double near = std::max(sameLog, 1e-6 * (high - low));

    std::vector<DecadeTick> ticks;
    // False beyond the high end.
    const auto add = [&](double multiplier, int decimals, int decade, bool hasNumber) {
        const double log = decade + std::log10(multiplier);
        if (log < low - near || log < from - near || log > to + near)
            return log <= high + near;
        const bool wholeDecade = multiplier == 1 || multiplier == 10;
        ticks.push_back({.Value = TimesPowerOfTen(multiplier, decade),
                         .Log = log,
                         .Multiplier = multiplier,
                         .Decade = decade,
                         .Decimals = decimals,
                         .Minor = !wholeDecade || numbers >= Numbers::AllMultipliers,
                         .Marked = wholeDecade || endDecade - firstDecade < markLimit,
                         .Numbered = hasNumber || wholeDecade});
        return true;
    };
    // From 1 to 2 a short axis would have its widest gap.
    const auto addBetweenOneAndTwo = [&](int decade) {
        const bool endsThere = high < decade + std::log10(2);
        for (int tenths = endsThere ? 11 : 15; tenths < 20; tenths += endsThere ? 1 : 5) {
            if (!add(tenths / 10.0, 1, decade, true))
                return false;
        }
        return true;
    };
    for (int decade = firstDecade; decade < endDecade; ++decade) {
        const bool first = decade == firstDecade;
        const Multipliers &rule = first ? firstRule : laterRule;
        const double one = std::pow(10.0, rule.Decimals);
        long long start = first ? 1 : rule.First;
        if (first && numbers == Numbers::Refined) {
            start = (long long)(std::pow(10.0, low - decade) * one);
            start -= start % rule.Step;
        }
        for (long long m = start; m <= rule.Last; m += rule.Step) {
            if (m == 2 && numbers == Numbers::AllMultipliers && !addBetweenOneAndTwo(decade))
                return ticks;
            const bool hasNumber =
                numbers >= Numbers::AllMultipliers || (numbers == Numbers::EvenMultipliers && m % 2 == 0);
            if (!add(double(m) / one, rule.Decimals, decade, hasNumber))
                return ticks;
        }
    }
    return ticks;
}
