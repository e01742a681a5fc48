// The steps of ticks and numbers on a scale: simple decimal numbers, or halves, quarters and so on. A chart
// type starts with the steps for the width of its scale and takes larger or smaller ones until the numbers
// have room.
#pragma once

#include "chart/Shapes.h"

#include <string>

// In hundredths of an axis unit.
struct TickSteps {
    double Major = 0; // of the numbers
    double Minor = 0;
};

struct StepForm {
    bool PixelUnits = true; // false for scalable images, which have other minor steps
    bool Fractions = false;
};

// Major steps of 1 or 5 times a power of ten. A factor of 10 gives four to thirteen of them, a larger one
// fewer.
TickSteps FirstSteps(double width, double factor = 10);

// The steps that a host gives in axis units; minor 0 is none. Major ticks are found among the minor ones, so
// that a minor step that would miss them is left out: it may only be what the axis had before.
TickSteps GivenSteps(double major, double minor);

// The nearest steps that are halves, quarters and so on; those of whole numbers stay.
TickSteps AsFractions(TickSteps steps);

TickSteps LargerSteps(TickSteps steps, StepForm form);
TickSteps SmallerSteps(TickSteps steps, StepForm form);

// Significant decimals of a number.
constexpr int MostDecimals = 9; // a number format has one digit for them
int DecimalsOf(double value);
// Of one that numbers count from in steps: nobody sees a thousandth of the step.
int DecimalsOf(double value, double step);

// The format of numbers with so many decimals, as DrawnScale keeps it.
std::string DecimalFormat(int decimals);

// The same for numbers in a step. Steps that would need too many decimals get the exponent form.
std::string TickFormat(const Range &numbers, double step, int decimals);
