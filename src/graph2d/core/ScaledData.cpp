/*
 * Moves powers of ten between the data and the scales that measure them, so that cells, limit
 * zones and exponents stay in one unit. TakeFromData multiplies the cells and limits of one scale,
 * and each zone gathers in its Factor what was done to its limit. FollowScales compares the
 * remembered ScaledRoles with the present ones and converts subsets whose exponent has changed;
 * when data are no longer divided in place, it also lets the scales and zones give their powers
 * back.
 */
#include "graph2d/core/ScaledData.h"

#include "chart/Rounding.h"
#include "graph2d/core/DataRanges.h"
#include "graph2d/core/MissingValues.h"
#include "graph2d/core/ScaleRange.h"
#include "graph2d/core/SubsetRoles.h"

#include <cmath>

namespace {

// Takes that power out of data: a single-precision factor like they are, unless it is too large or small for
// one.
double FactorOf(const BaseGrph &chart, DataCoordinate data, int exponent)
{
    const double factor = TimesPowerOfTen(1, -exponent);
    const bool isDouble = (data == DataX ? chart.XDataDouble : chart.YDataDouble) != 0;
    // Exponent 3 gives float data the factor 0.001f; exponent 40 would be subnormal as a float, so
    // its factor stays a double.
    return isDouble || !std::isnormal(float(factor)) ? factor : float(factor);
}

void MultiplySubset(BaseGrph &chart, int subset, DataCoordinate data, double factor)
{
    const bool isX = data == DataX, isDouble = (isX ? chart.XDataDouble : chart.YDataDouble) != 0;
    const double missing = isX ? chart.ScaledNullValue : chart.NullValue;
    const bool withZ = !isX && HasFloatingBars(chart); // bars end at a Z value of the same scale
    const double missingZ = MissingValuesOf(chart).Z;
    for (int point = 0; point < chart.PointCount; ++point) {
        const int cell = chart.Cell(subset, point);
        if (isDouble)
            MultiplyCell(isX ? chart.XDataD : chart.YDataD, cell, factor, missing);
        else
            MultiplyCell(chart.DataArrays[data], cell, factor, missing);
        if (withZ)
            MultiplyCell(chart.DataArrays[DataZ], cell, factor, missingZ);
    }
}

// The coordinate that a scale measures.
DataCoordinate DataOn(const BaseGrph &chart, const AxisScale &scale)
{
    // Compares addresses: the scale must be the chart's own, as a copy of an X scale would count
    // as Y.
    return &scale == &chart.XAxis || &scale == &chart.TopXAxis ? DataX : DataY;
}

std::vector<LimitZone *> LimitsOn(BaseGrph &chart, const AxisScale &scale)
{
    if (&scale == &chart.XAxis)
        return {&chart.LeftZone, &chart.RightZone};
    if (&scale == &chart.LeftAxis[0]) // zones need a single axis
        return {&chart.UpperZone, &chart.LowerZone};
    return {};
}

} // namespace

double TakeFromData(BaseGrph &chart, AxisScale &scale, int exponent)
{
    const DataCoordinate data = DataOn(chart, scale);
    const double factor = FactorOf(chart, data, exponent);
    const std::vector<SubsetRole> roles = RolesOfSubsets(chart);
    for (int subset = 0; subset < int(roles.size()); ++subset) {
        if (&ScaleOf(chart, roles[size_t(subset)], data) == &scale)
            MultiplySubset(chart, subset, data, factor);
    }
    for (LimitZone *zone : LimitsOn(chart, scale)) {
        zone->Limit *= factor;
        // Factors gather over several calls: exponents 3 and then 2 leave about 0.00001, by which
        // GiveExponentsBack divides the limit once.
        zone->Factor *= factor;
    }
    scale.TakeFromData(exponent);
    chart.HostAccesses[data].Read = {};
    return factor;
}

void MultiplyStack(BaseGrph &chart, double factor)
{
    for (double &total : chart.StackedTotals)
        total *= factor;
    // Without StackFromZData the loop ends before its first cell. The point number itself is the
    // cell here, not a subset's cell.
    for (int point = 0; chart.StackFromZData && point < chart.PointCount; ++point)
        MultiplyCell(chart.DataArrays[DataZ], point, factor, chart.MissingZ());
}

void FollowScales(BaseGrph &chart)
{
    const bool inPlace = chart.ScaleDataInPlace != 0;
    std::vector<SubsetRole> now;
    if (inPlace || !chart.ScaledRoles.empty()) // few charts ever divide their data
        now = RolesOfSubsets(chart);
    const std::vector<SubsetRole> before = std::exchange(chart.ScaledRoles, std::move(now));
    // Subsets without an earlier role have nothing to convert, so the first call in place just
    // notes the roles.
    for (size_t i = 0; i < std::min(before.size(), chart.ScaledRoles.size()); ++i) {
        for (const DataCoordinate data : {DataX, DataY}) {
            const AxisScale &was = ScaleOf(chart, before[i], data);
            const int had = inPlace ? was.Exponent : was.TakenExponent;
            const int has = inPlace ? ScaleOf(chart, chart.ScaledRoles[i], data).Exponent : 0;
            // The quotient undoes the old power and applies the new one: from exponent 3 to 1 it
            // is 0.1 / 0.001, so a cell of 5 becomes 500.
            if (had != has && !chart.HostAccesses[data].Given.AreAll)
                MultiplySubset(chart, int(i), data, FactorOf(chart, data, has) / FactorOf(chart, data, had));
        }
    }
    if (inPlace)
        return;
    // Comes after the loop, which still needs the exponents taken by the scales.
    chart.ScaledRoles.clear();
    GiveExponentsBack(chart, DataX);
    GiveExponentsBack(chart, DataY);
}

void GiveExponentsBack(BaseGrph &chart, DataCoordinate data)
{
    VisitScales(chart, [&](AxisScale &scale) {
        if (DataOn(chart, scale) != data)
            return;
        scale.GiveExponentBack();
        // Leaves the factor at 1, so a second call does not change the limit again. The cells are
        // not touched here.
        for (LimitZone *zone : LimitsOn(chart, scale))
            zone->Limit /= std::exchange(zone->Factor, 1);
    });
}

void TakeLoadedExponents(BaseGrph &chart, StatePart part)
{
    VisitScales(chart, [&](AxisScale &scale) {
        const int stored = scale.Exponent;
        const bool hasDates = chart.DateTimeMode && &scale == &chart.XAxis; // it is that of earlier numbers
        const bool wasNeeded = chart.AutoExponent && (hasDates || NeedsExponent(ManualRange(scale), stored));
        scale.KeepLoadedExponent(chart.ScaleDataInPlace != 0, part == StatePart::Full, wasNeeded);
        // Stored limits are in the unit of the stored data. They follow the data that are here, and those to
        // come.
        for (LimitZone *zone : LimitsOn(chart, scale)) {
            // With a stored exponent of 3 and a limit of 5, a scale that now has exponent 0 gets
            // the limit 5000.
            zone->Limit = TimesPowerOfTen(zone->Limit, stored - scale.Exponent);
            zone->Factor = TimesPowerOfTen(1, chart.ScaleDataInPlace ? -scale.TakenExponent : 0);
        }
    });
    // Roles from before loading would make FollowScales convert cells by scales they did not
    // belong to.
    if (part == StatePart::Full)
        chart.ScaledRoles.clear();
}
