/*
 * Turns the ends of the data into the range kept in an AxisScale: ChooseEnds makes them usable,
 * IsLogarithmic judges them, and StoreRange writes them, as exponents of ten for a logarithmic
 * scale, which needs positive ends.
 */
#include "graph2d/core/ScaleRange.h"

#include "chart/Rounding.h"

Range ManualRange(const AxisScale &scale)
{
    return {scale.ManualMin, scale.ManualMax};
}

void ChooseEnds(WorkingScale &working, const Range &fallback)
{
    const int mode = working.Scale.RangeMode;
    // Must come before the ends are chosen, as they may then hold the fallback and no longer tell
    // whether there were data.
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
    // Counts whole decades: 1 to 1000 gives 3 - 0 and stays linear, 5 to 2000 gives 4 - 0 and
    // becomes logarithmic.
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
