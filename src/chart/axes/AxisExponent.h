// The power of ten that keeps the numbers of an axis short: 9,000,000 reads 9.0M. The axis takes it out of
// its numbers when it writes them. In place (QCP_nNOAXISEXPONENT) it takes it out of the data instead: each
// value is the host's divided by 10^TakenExponent, until the host gives all of them anew.
#pragma once

#include "chart/Rounding.h"
#include "chart/Shapes.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

// The largest power of ten that is still a number with room to spare.
constexpr int LargestExponent = 306;

struct AxisExponent {
    int ExponentSetting = 0; // forced by the host; 0 none
    int Exponent = 0;        // in effect
    int WrittenExponent = 0; // by the host, as the one in effect; it stays until the numbers need another
    int TakenExponent = 0;   // the part of the one in effect that the data have lost

    // Hosts and files may hold anything.
    void CheckExponents()
    {
        for (int *exponent : {&ExponentSetting, &Exponent, &WrittenExponent, &TakenExponent})
            KeepWithin(*exponent, -LargestExponent, LargestExponent);
    }

    // Each reinitialisation begins with what the host says and the data have lost, and looks for more.
    void BeginExponent(bool inPlace)
    {
        if (ExponentSetting != 0)
            WrittenExponent = TakenExponent = 0;
        if (!inPlace)
            TakenExponent = 0;
        Exponent = ExponentSetting + WrittenExponent + TakenExponent;
    }
    void TakeFromNumbers(int exponent)
    {
        Exponent = exponent;
        WrittenExponent = 0;
    }
    void TakeFromData(int exponent)
    {
        Exponent += exponent;
        TakenExponent += exponent;
    }

    // The other side of the axis repeats this one. Subsets that move there have lost as much.
    void RepeatExponent(const AxisExponent &other)
    {
        Exponent = other.Exponent;
        WrittenExponent = 0;
        TakenExponent = other.ExponentSetting + other.WrittenExponent + other.TakenExponent - ExponentSetting;
    }

    // The host has written the one in effect: it tells the unit of the data that are there.
    void KeepWrittenExponent()
    {
        WrittenExponent = Exponent;
        TakenExponent = 0;
    }

    // The host has given new data.
    void GiveExponentBack() { Exponent -= std::exchange(TakenExponent, 0); }
    // Whether new values are undivided: their size tells, where the host may have given either.
    bool IsGivenBack(const Range &before, const Range &now) const
    {
        const auto sizeOf = [](const Range &ends) {
            return std::max(std::abs(ends.Min), std::abs(ends.Max));
        };
        const double growth = std::log10(sizeOf(now) / sizeOf(before));
        return now.Min <= now.Max && std::abs(growth - TakenExponent) < std::abs(growth);
    }

    // A stored chart has brought the one in effect. What its numbers needed ends with them, and any other is
    // the host's. In place it belongs to the data, and settings alone leave those that are here.
    void KeepLoadedExponent(bool inPlace, bool withData, bool wasNeeded)
    {
        if (withData)
            TakenExponent = inPlace ? Exponent : 0;
        else if (inPlace)
            Exponent = TakenExponent;
        WrittenExponent = inPlace || wasNeeded ? 0 : Exponent;
    }
};

// Cells that the host has come by. One that it visits again and again counts once.
class VisitedCells {
public:
    void Add(int first, int count, int all)
    {
        if (AreAll || (first == 0 && count >= all)) {
            AreAll = true;
            return;
        }
        if (visited.size() != size_t(all)) {
            visited.assign(size_t(all), false);
            number = 0;
        }
        for (int cell = first; count > 0 && cell < all; ++cell, --count) {
            number += !visited[size_t(cell)];
            visited[size_t(cell)] = true;
        }
        AreAll = number == all;
    }
    bool AreAll = false;

private:
    std::vector<bool> visited;
    int number = 0;
};

// What the host does with the values of one coordinate. One that has read them all since they were divided
// may give divided ones again.
struct HostAccess {
    VisitedCells Read;  // since then
    VisitedCells Given; // since the last reinitialisation

    // A reinitialisation has looked at the data.
    void EndRun()
    {
        if (Given.AreAll)
            Read = {};
        Given = {};
    }
};
