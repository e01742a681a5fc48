// Finds the property that a number means for a chart, and copies all of them between charts.
#pragma once

#include "frame/properties/Property.h"

// The property of the chart's own type, else that of the type it is made from. None: no function knows the
// number.
const Property *FindProperty(const RBaseEnt &chart, unsigned id);

// The number appends data, on whatever type of chart.
bool IsAppendProperty(unsigned id);

// Gives the chart every setting of another one of its type. What belongs to its window stays.
void CopySettings(RBaseEnt &from, RBaseEnt &to);

// A value of the chart by its number; 0 when its type has none. The caller knows the type of the value.
template <typename T> T ReadValue(RBaseEnt &chart, unsigned id)
{
    const Property *const property = FindProperty(chart, id);
    const void *const place = property ? property->Place(chart) : nullptr;
    return place ? *static_cast<const T *>(place) : T{};
}
