/*
 * Spreads evenly spaced levels over a range of values and turns the bands between them into texts
 * and colours. MakeContourLevels settles the counts once, and TopOf and TextsOfBands rely on them.
 * Writing and splitting of band texts share one joint, so that SplitBandText can undo what
 * TextsOfBands wrote.
 */
#include "chart/axes/ContourLevels.h"

#include "chart/RBaseEnt.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

// Ends the count when the step is tiny against the range.
constexpr int MostLevels = 1025;
constexpr std::string_view BandJoint = " to "; // between the two values of a band

// A level this near to the high end is meant to be the end: steps of a host are rounded.
bool IsAtEnd(double level, const ContourLevels &levels)
{
    // Both limits must hold. With High 1 and step 0.3333, level 3 is 0.9999: 0.0001 away, below
    // 0.0005 and 0.0167.
    constexpr double ofEnd = 0.0005, ofStep = 0.05;
    const double distance = std::abs(level - levels.High);
    return distance < ofEnd * std::max(std::abs(levels.High), levels.Step) && distance < ofStep * levels.Step;
}

double FirstLevel(double low, double step)
{
    // 0.3 / 0.1 comes out just below 3, and floor alone would start a step too low. A low end of
    // -20 with step 10 starts at -30.
    constexpr double rounding = 1e-9;
    const double steps = low / step, whole = std::round(steps);
    if (std::abs(steps - whole) > rounding * std::max(std::abs(steps), 1.0))
        return std::floor(steps) * step;
    // Below zero there is always a band beneath the lowest value.
    return (low < 0 ? whole - 1 : whole) * step;
}

} // namespace

double ContourLevels::TopOf(int band) const
{
    const double top = At(band + 1);
    return IsAtEnd(top, *this) ? High : top;
}

ContourLevels MakeContourLevels(Range range, double step, bool fromLow)
{
    ContourLevels levels;
    // The negated comparisons also turn away NaN; no levels and no bands result.
    if (!(step > 0) || !std::isfinite(step) || !(range.Min <= range.Max) ||
        !std::isfinite(range.Max - range.Min))
        return levels;
    levels.First = fromLow ? range.Min : FirstLevel(range.Min, step);
    levels.Step = step;
    levels.High = range.Max + 0.0; // never a negative zero
    while (levels.Count < MostLevels &&
           (levels.At(levels.Count) <= range.Max || IsAtEnd(levels.At(levels.Count), levels)))
        ++levels.Count;
    // 0 to 10 by 5 has three levels and two bands; 0 to 12 has three of each, the last from 10 to
    // 15. A single level keeps its band.
    levels.Bands =
        levels.Count > 1 && IsAtEnd(levels.At(levels.Count - 1), levels) ? levels.Count - 1 : levels.Count;
    return levels;
}

std::vector<std::string> TextsOfBands(const RBaseEnt &chart, const ContourLevels &levels,
                                      const std::string &format)
{
    const auto textOf = [&](double level) {
        std::string text = FormatNumber(format, level);
        chart.LocalizeDecimalPoint(text);
        return text;
    };
    std::vector<std::string> texts;
    for (int band = 0; band < levels.Bands; ++band) {
        std::string text = textOf(levels.At(band));
        text += BandJoint;
        texts.push_back(text + textOf(levels.TopOf(band)));
    }
    return texts;
}

COLORREF BandColor(const RBaseEnt &chart, int band)
{
    return (chart.WorkingStyle.ViewingStyle ? chart.SubsetShades : chart.SubsetColors).Repeated(band);
}

BandValues SplitBandText(const std::string &band)
{
    const size_t joint = band.find(BandJoint);
    if (joint == std::string::npos)
        return {band, {}};
    return {band.substr(0, joint), band.substr(joint + BandJoint.size())};
}
