// How real numbers become logical units: truncated toward zero, NaN as 0.
#pragma once

#include <cmath>

// Sizes are added to places, and some are multiplied by a count: farther out, that could leave the range of
// an int.
constexpr int FarthestUnit = 100'000'000;

inline int TruncToInt(double value)
{
    if (!(value == value))
        return 0;
    return value >= FarthestUnit ? FarthestUnit : value <= -FarthestUnit ? -FarthestUnit : int(value);
}

// Settings of a host, before sizes are made from them. What is no number becomes the least value.
template <typename T> void KeepWithin(T &value, T least, T most)
{
    value = !(value >= least) ? least : value > most ? most : value;
}

// A size times a constant factor. The factor is single precision and the product double: 500 x 0.02f gives 9.
inline int Scaled(int size, float factor)
{
    return TruncToInt(double(size) * double(factor));
}

// A position in one extent as a position in another. Multiplying first keeps equal extents exact.
inline int MapExtent(int value, int from, int to)
{
    return from < 1 ? 0 : TruncToInt(double(value) * double(to) / double(from));
}

// Negative powers divide: 3 x 10^-1 is then the 0.3 that prints as such.
inline double TimesPowerOfTen(double value, int power)
{
    return power < 0 ? value / std::pow(10.0, -power) : value * std::pow(10.0, power);
}
