// The numbers on axes and grids of all charts: how they are written, what the host makes of them, and their
// hot spots.
#pragma once

#include "chart/ChartRecord.h"
#include "chart/Rounding.h"
#include "chart/axes/Ticks.h"

#include <string>

class RBaseEnt;

// Reads the texts around the numbers and their pattern from the host's template.
NumberLayout ReadNumberTemplate(const std::string &numberTemplate, char separator);

// How the numbers of one scale are written and under which name the host is asked about them.
struct GridNumberStyle {
    const std::string &Format;
    const std::string Template = {}; // of the host, readable
    const NumberLayout &Layout;
    int Exponent = 0;        // power of ten taken out of the numbers; 0 none
    bool DataScaled = false; // the data already are divided by it
    bool Negated = false;
    bool Grouped = false;    // thousands are separated
    bool WrittenOut = false; // logarithmic scales: 0.01 instead of a power of ten
    bool OfferedToHost = false;
    int Kind = 0;  // as CustomGridNumberRec.Kind
    int Index = 0; // as CustomGridNumberRec.Axis

    // A value of the axis as its number shows it: sign and exponent applied.
    double Shown(double value) const;
};

// One number to write: by the style's format, or from digits that the caller has made.
struct GridNumber {
    double Value = 0;        // as shown, see GridNumberStyle::Shown
    std::string Digits = {}; // empty: Value in the style's format
    double FractionStep = 0; // above 0: decimals become a fraction in this step
    bool ExponentSuffix = true;
};

struct GridNumberLabel {
    std::string Text;
    double Value = 0; // with the exponent undone, as hosts and hot spots report it
};

// The pieces of a number that are drawn side by side. Most numbers are all Mantissa; a power of ten has an
// Exponent, which stands raised in a smaller font.
struct NumberPieces {
    std::string Prefix = {};
    std::string Mantissa = {};
    std::string Exponent = {};
    std::string Suffix = {};

    std::string OnBaseLine() const { return Prefix + Mantissa + Suffix; }
};
inline CharSize PowerSize(CharSize numbers) // of the raised exponent
{
    return {Scaled(numbers.Height, 0.7f), Scaled(numbers.Width, 0.7f)};
}

// A number with separators, prefix, exponent and suffix.
std::string NumberText(const RBaseEnt &chart, const GridNumberStyle &style, const GridNumber &number);

// The same for an axis, where the host may rewrite it.
GridNumberLabel GridNumberText(RBaseEnt &chart, const GridNumberStyle &style, const GridNumber &number);

// The same for a tick of a logarithmic scale.
NumberPieces DecadeNumberText(RBaseEnt &chart, const GridNumberStyle &style, const DecadeTick &tick);

// Adds a number's hot spot and keeps its value for the host, with its place as second id; nothing once the
// value table is full.
void AddGridNumberHotSpot(ChartRecord &chart, HotSpot spot, double value,
                          HotSpotList list = TitlesAndNumbers);
