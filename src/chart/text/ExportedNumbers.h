// The numbers of exported texts. Spreadsheets read them back, so they have the decimal point of the locale
// and are never cut.
#pragma once

#include "chart/RBaseEnt.h"

// What stands in the place of a missing value.
constexpr char MissingValue[] = " ";

class ExportedNumbers {
public:
    // `customary` is the format of whole numbers, as far as it says all of them.
    ExportedNumbers(const RBaseEnt &target, ExportPrecision precision, const char *customary = "%g")
        : chart(target), isWhole(precision == ExportPrecision::Whole),
          format(isWhole ? customary : target.NumberFormat)
    {
    }

    // A number of the data.
    std::string Text(double value) const;
    std::string Text(float value) const;
    // A number that was computed from them.
    std::string Computed(double value) const;

private:
    std::string Formatted(double value) const;
    template <class Number> std::string TextOf(Number value) const;

    const RBaseEnt &chart;
    const bool isWhole;
    const std::string format;
};
