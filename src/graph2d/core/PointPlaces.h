// A Graph numbers its points from 1, its X axis only those that are shown: a page, or the user's choice.
#pragma once

#include "graph2d/BaseGrph.h"

#include <algorithm>

// The place of a point on the axis. A point that the user has left out lies between its neighbours.
inline double PlaceOfPoint(const BaseGrph &chart, double number)
{
    if (chart.ObjectType != QCGRAPH || !chart.VisiblePointList || chart.VisiblePointList->IsEmpty())
        return number;
    const NCUIntArray &shown = *chart.VisiblePointList;
    if (!chart.WorkingPlotSet.RandomPointsOn || number <= shown[0] + 1.0)
        return number - shown[0];
    const int after = int(std::upper_bound(shown.begin(), shown.end(), number - 1) - shown.begin());
    const double before = shown[after - 1];
    const double distance = after < shown.GetSize() ? shown[after] - before : 1;
    return after + (number - 1 - before) / distance;
}

// The other way round.
inline double PointAtPlace(const BaseGrph &chart, double place)
{
    if (chart.ObjectType != QCGRAPH || !chart.VisiblePointList || chart.VisiblePointList->IsEmpty())
        return place;
    const NCUIntArray &shown = *chart.VisiblePointList;
    if (!chart.WorkingPlotSet.RandomPointsOn || !(place >= 1))
        return place + shown[0];
    const int before = int(std::min<double>(place, shown.GetSize()));
    const double distance = before < shown.GetSize() ? double(shown[before]) - shown[before - 1] : 1;
    return shown[before - 1] + 1 + (place - before) * distance;
}
