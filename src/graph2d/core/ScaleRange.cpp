#include "graph2d/core/ScaleRange.h"

#include "chart/Rounding.h"

void OpenFixedEnds(int mode, double &min, double &max)
{
    if (mode != BothFixed || min < max)
        return;
    const double distance = min > max ? min - max : 1;
    min -= 0.1 * distance;
    max += 0.1 * distance;
    if (min > max)
        std::swap(min, max);
}

void ChooseEnds(Range &ends, int mode, const Range &manual, const Range &fallback)
{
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
        const double room = 0.1 * std::abs(ends.Max);
        ends.Min -= room != 0 ? room : 1;
        ends.Max += room != 0 ? room : 1;
    }
}

Range ManualRange(const AxisScale &scale)
{
    return {scale.ManualMin, scale.ManualMax};
}

void ChooseEnds(WorkingScale &working, const Range &fallback)
{
    const int mode = working.Scale.RangeMode;
    working.HasData = !working.Used || !IsEmpty(working.Ends) || mode == BothFixed;
    ChooseEnds(working.Ends, mode, ManualRange(working.Scale), fallback);
}

double DataValue(const AxisScale &scale, double end)
{
    // A margin may lead beyond all numbers.
    return scale.Log ? std::clamp(std::pow(10.0, end), 1 / LargestValue, LargestValue) : end;
}

bool IsLogarithmic(const WorkingScale &working)
{
    enum { Automatic = 0, Logarithmic = 2 };
    constexpr int mostLinearDecades = 3;
    const int control = working.Scale.ScaleControl;
    const Range &ends = working.Ends;
    if (!working.Used || !(ends.Min > 0))
        return false;
    return control == Logarithmic ||
           (control == Automatic &&
            std::ceil(std::log10(ends.Max)) - std::floor(std::log10(ends.Min)) > mostLinearDecades);
}

void StoreRange(const WorkingScale &working, bool log)
{
    working.Scale.Log = log;
    working.Scale.RangeMin = log ? std::log10(working.Ends.Min) : working.Ends.Min;
    working.Scale.RangeMax = log ? std::log10(working.Ends.Max) : working.Ends.Max;
}

bool HasWidth(const AxisScale &scale)
{
    const double width = scale.RangeMax - scale.RangeMin;
    return width != 0 && std::isfinite(width);
}

std::optional<int> ExponentOf(const Range &range, bool forSmallValues)
{
    constexpr double longestNumber = 99000, shortestFraction = 0.01;
    const double min = std::abs(range.Min), max = std::abs(range.Max);
    if (max > longestNumber || min > longestNumber) {
        const int power = TruncToInt(std::floor(std::log10(max > longestNumber ? max : min)));
        const int exponent = std::min(power - power % 3, LargestExponent);
        // Steps of a narrow range would need more decimals than numbers have.
        constexpr double narrowest = 2e-8;
        const double width = TimesPowerOfTen(range.Max - range.Min, -exponent);
        return width > 0 && width < narrowest ? std::nullopt : std::optional(exponent);
    }
    if (forSmallValues && max < shortestFraction && min < shortestFraction) {
        const int exponent = TruncToInt(std::ceil(-std::log10(max != 0 ? max : min)));
        return -std::min((exponent + 2) / 3 * 3, LargestExponent);
    }
    return std::nullopt;
}

void AddMargin(double &min, double &max, int mode, double margin, bool zeroStays)
{
    if (!MaxFixed(mode))
        max = max < 0 && max + margin > 0 ? 0 : max + margin;
    if (!MinFixed(mode) && (min != 0 || !zeroStays))
        min = min > 0 && min - margin < 0 ? 0 : min - margin;
}
