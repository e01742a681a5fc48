/*
 * Turns the ends of the data into axis ends with some width between them, and finds the power of
 * ten that shortens their numbers. The mode says which ends are the host's; those move only to
 * restore order or width.
 */
#include "chart/axes/Ranges.h"

#include "chart/Rounding.h"
#include "chart/axes/AxisExponent.h"
#include "platform/kernel/Numbers.h"

void OpenFixedEnds(int mode, double &min, double &max)
{
    if (mode != BothFixed)
        return;
    if (min > max)
        std::swap(min, max);
    constexpr double room = 0.1;
    if (min == max) {
        min -= room;
        max += room;
    }
}

void ChooseEnds(Range &ends, int mode, const Range &manual, const Range &fallback)
{
    // With both ends fixed, empty data needs no fallback, as both are overwritten below. With one
    // fixed, the fallback replaces that end too.
    if (IsEmpty(ends) && mode != BothFixed) {
        ends = fallback;
    } else {
        if (MinFixed(mode))
            ends.Min = manual.Min;
        if (MaxFixed(mode))
            ends.Max = manual.Max;
    }
    if (ends.Min > ends.Max)
        std::swap(ends.Min, ends.Max);
    if (ends.Min == ends.Max) {
        // Values on a fixed end would not be seen. Zeros have nothing to show.
        const double share = 0.1 * std::abs(ends.Max), room = share != 0 ? share : 1;
        // 5 to 5 becomes 4.5 to 5.5. Zeros keep a fixed end: 0 to 1 with a fixed minimum, -1 to 0
        // with a fixed maximum, and 0 to 1 with both.
        const bool areZeros = ends.Max == 0;
        if (!areZeros || !MinFixed(mode))
            ends.Min -= room;
        if (!areZeros || !MaxFixed(mode) || ends.Min == ends.Max)
            ends.Max += room;
    }
}

std::optional<int> ExponentOf(const Range &range, bool forSmallValues)
{
    constexpr double longestNumber = 99000, shortestFraction = 0.01;
    const double min = std::abs(range.Min);
    double max = std::abs(range.Max);
    if (min > 99 * max) // numbers at the lower end would stay long
        max = min;
    if (max > longestNumber || min > longestNumber) {
        const int power = TruncToInt(std::floor(std::log10(max > longestNumber ? max : min)));
        // 250000 has power 5, which goes down to 3, so that it reads 250.
        const int exponent = std::min(power - power % 3, LargestExponent);
        // Steps of a narrow range would need more decimals than numbers have.
        constexpr double narrowest = 2e-8;
        const double width = TimesPowerOfTen(range.Max - range.Min, -exponent);
        return width > 0 && width < narrowest ? std::nullopt : std::optional(exponent);
    }
    if (forSmallValues && max < shortestFraction && min < shortestFraction) {
        // Rounded up to a multiple of three: 0.002 gives 3 and reads 2, 0.0002 gives 4, then 6,
        // and reads 200.
        const int exponent = TruncToInt(std::ceil(-std::log10(max)));
        return -std::min((exponent + 2) / 3 * 3, LargestExponent);
    }
    return std::nullopt;
}

bool NeedsExponent(const Range &ends, int exponent)
{
    // The halved ends stand for data well inside the axis: ends of 0 and 1200000 accept 6, and
    // also 3 because of 600000.
    const Range within = {ends.Min / 2, ends.Max / 2};
    return (ends.Min != 0 || ends.Max != 0) &&
           (ExponentOf(ends, true) == exponent || ExponentOf(within, true) == exponent);
}

void AddMargin(double &min, double &max, int mode, double margin, bool zeroStays)
{
    // A maximum of -2 with a margin of 5 stops at 0.
    if (!MaxFixed(mode))
        max = max < 0 && max + margin > 0 ? 0 : max + margin;
    if (!MinFixed(mode) && (min != 0 || !zeroStays))
        min = min > 0 && min - margin < 0 ? 0 : min - margin;
}
