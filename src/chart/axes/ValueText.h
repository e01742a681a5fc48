// Data values as texts: beside their points, in data tables, under the mouse and at the cursor of all charts.
// They are written in the unit of their axis, with the decimals that the host has chosen for data, and more
// where the limits of classes would read the same.
#pragma once

#include "chart/Shapes.h"

#include <string>

class RBaseEnt;

// What the axis of a value does to its numbers.
struct ValueScale {
    int Exponent = 0; // power of ten taken out of them, which a letter tells
    bool Log = false; // they are written out instead
    bool Negated = false;
    Range Ends = {0, 0}; // of the axis; equal when they are not known
    int Classes = 0;     // that divide the axis, when the values are their limits
    // The host's texts around the numbers, for values that have them, too
    std::string Template = {};
    NumberLayout Layout = {};
};

std::string ValueText(const RBaseEnt &chart, double value, const ValueScale &scale);

// The value as its host means it, whatever the power of its scale has taken out of the data.
double HostsValue(const RBaseEnt &chart, double value, int exponent);
