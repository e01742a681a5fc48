// Straight lines in whole numbers.
#pragma once

#include <cstdint>

inline int64_t FloorDiv(int64_t value, int64_t divisor)
{
    return value / divisor - (value % divisor < 0);
}

// A straight line, followed in whole steps of one direction and rounded down in the other.
struct Slope {
    int At;
    int Step, StepRest; // whole pixels and Length-ths
    int Error, Length;

    // The line rises from `start` over the length. It is raised by some Length-ths and entered after some
    // steps.
    Slope(int start, int64_t rise, int64_t length, int64_t raised, int64_t entry) : Length(int(length))
    {
        const int64_t position = rise * entry + raised;
        const int64_t whole = FloorDiv(position, length), step = FloorDiv(rise, length);
        At = int(start + whole);
        Step = int(step);
        StepRest = int(rise - step * length);
        Error = int(position - whole * length);
    }

    void Advance()
    {
        At += Step;
        Error += StepRest;
        if (Error >= Length) {
            Error -= Length;
            ++At;
        }
    }
};
