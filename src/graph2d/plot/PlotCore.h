// What the plotting methods are made of: the points of a subset with their places, and the drawing tools of
// one call.
#pragma once

#include "chart/draw/HatchGaps.h"
#include "chart/draw/PlotTools.h"
#include "chart/draw/SymbolSpacing.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/ScaleRange.h"
#include "graph2d/plot/PlaceMap.h"

// The function of the chart type that draws a method. Nothing when the type has none, or not for comparison
// subsets.
PlotFunction FindPlotFunction(const BaseGrph &chart, PlotMethod method, bool comparison);

// The sides of figures with depth are darker than their front.
inline COLORREF Darker(COLORREF color, float shade = 0.75f)
{
    return Rgb(Scaled(Red(color), shade), Scaled(Green(color), shade), Scaled(Blue(color), shade));
}

// Points beside the graph, as a zoom leaves them, have no labels.
inline bool HasLabelAt(const BaseGrph &chart, const PlotCall &call, POINT place)
{
    const RECT &band = chart.AxisRects[size_t(call.Position)];
    return place.x >= band.left && place.x <= band.right && place.y >= band.top && place.y <= band.bottom;
}

// What the points are for.
enum class PointRules {
    Lines,
    Outlines, // of areas: the first point always counts
    Symbols   // and the lines between them
};

// Of BaseGrph::MaxXGap: as wide as the points lie apart, lines join them.
constexpr double NoGap = 1e30f;

// Farther out than any place in an image.
constexpr POINT NoPlace = {std::numeric_limits<int>::min() / 2, 0};

// The points of one subset in the order of the call. Made once per subset, so that a point costs little more
// than reading its values.
class SubsetPoints {
public:
    SubsetPoints(const BaseGrph &target, const PlotCall &call, const PlottedSubset &subset);

    // Points of the call, or the bins of a histogram.
    int Count() const { return histogram ? chart.HistogramBins : points.GetSize(); }

    // Reads the values of the i-th point; false when it is not in view.
    bool Read(int i, PlottedPoint &point) const
    {
        point = ValuesOf(histogram ? i : int(points[i]));
        if (!numbered)
            return true;
        point.XValue = i + 1;
        return !partial || ReadPartial(point);
    }

    // The data of a point by its number.
    PlottedPoint ValuesOf(int point) const
    {
        const int cell = int(firstCell + point * cellStep);
        return {.Point = point,
                .Cell = cell,
                .XValue = numbered ? 0 : xValues[cell],
                .YValue = yValues[cell],
                .X = 0,
                .Y = 0};
    }

    // Values without a size are missing, too.
    bool IsMissing(const PlottedPoint &point) const
    {
        return point.YValue == missingY || !(std::abs(point.YValue) < LargestValue) ||
               (!numbered && (point.XValue == missingX || !(std::abs(point.XValue) < LargestValue) ||
                              (smith && point.XValue < 0)));
    }

    // Places of all points that are drawn, for a line that nothing breaks. The speed of most charts depends
    // on it: it is twice as fast as a walk. They are real ones for curves.
    template <class At = POINT> std::vector<At> AllPlaces() const;

    // Whether they go from left to right, with their values one behind the other in memory.
    bool LieInRow() const;
    // Those that can be seen, with the next one on either side, which lines lead to; all when they are few.
    struct Part {
        int First, End;
    };
    Part InReach() const;

    // The X value on its axis, without the hours that this leaves out.
    double AxisX(const PlottedPoint &point) const
    {
        return windowed ? chart.WithoutClosedHours(point.XValue) : point.XValue;
    }
    template <class At = POINT> At PlaceOf(const PlottedPoint &point) const
    {
        return Map.BesideFrame(Map.At<At>(AxisX(point), point.YValue));
    }
    void Place(PlottedPoint &point) const
    {
        const POINT found = PlaceOf(point);
        point.X = found.x;
        point.Y = found.y;
    }

    PlaceMap Map;

private:
    // A redrawn range keeps the positions of the whole image.
    bool ReadPartial(PlottedPoint &point) const
    {
        const NCUIntArray &all = *chart.FullVisiblePointList;
        point.XValue = double(point.Point) - double(all[0]) + 1;
        return point.XValue >= 0 && point.XValue <= all.GetSize();
    }

    bool FindRow() const;

    const BaseGrph &chart;
    const NCUIntArray &points;
    const bool histogram;
    const bool numbered; // X values are the numbers of the points shown
    const bool partial, smith, windowed;
    const double missingX, missingY;
    const DataColumn xValues, yValues;
    int64_t firstCell, cellStep;
    mutable std::optional<bool> inRow; // found when it is first asked for
};

// Goes through the points that are drawn: none that is missing, and none that lies on the one before.
class PointWalk {
public:
    PointWalk(const BaseGrph &target, const PlotCall &call, const PlottedSubset &subset,
              PointRules rules = PointRules::Lines)
        : Points(target, call, subset), chart(target), skipDistance(target.PointSkipDistance / 10)
    {
        const SubsetPoints::Part part = Points.InReach();
        Index = part.First - 1;
        count = part.End;
        if (rules == PointRules::Outlines)
            last = NoPlace;
    }

    // Goes on to the next point; false behind the last one, or when the host stops the drawing.
    bool Next()
    {
        AfterMissing = false;
        while (++Index < count && !chart.DrawingAbortRequest) {
            PlottedPoint next;
            if (!Points.Read(Index, next))
                continue;
            if (Points.IsMissing(next)) {
                AfterMissing = true;
                continue;
            }
            Points.Place(next);
            PreviousX = lastX;
            lastX = next.XValue;
            if (AreNear({next.X, next.Y}, last, skipDistance)) {
                AfterMissing = false;
                continue;
            }
            last = {next.X, next.Y};
            Point = next;
            return true;
        }
        return false;
    }

    // Leaves out the points before this one.
    void GoTo(int index)
    {
        Index = index - 1;
        last = NoPlace;
    }

    SubsetPoints Points;
    PlottedPoint Point = {};
    int Index = -1;            // of the point in the call's list
    bool AfterMissing = false; // points between this one and the one before are missing
    double PreviousX = 0;      // X value of the one before, drawn or not

private:
    const BaseGrph &chart;
    int count; // up to the last point of the walk
    const int skipDistance;
    // With a clip margin of 0, everything beyond the top left corner lands on it and is left out.
    POINT last = {0, 0};
    double lastX = 0;
};

// What the stack of a call adds up to at each of its points, regardless of signs.
std::vector<double> TotalsOfStack(const BaseGrph &chart, const PlotCall &call);

// Adds the values of one scale to a stack. Heights are logical units from the place of value 0 (of value 1 on
// a logarithmic scale), so that subsets of both scales can stand on one another.
class StackScale {
public:
    StackScale(const PlaceMap &placeMap, const DrawnScale &scale)
        : map(placeMap), unitsPerValue(scale.UnitsPerValue), log(scale.Log != 0)
    {
    }

    double HeightOf(double value) const { return map.YUnits(value) * unitsPerValue; }
    double Raised(double height, double value) const
    {
        return log ? HeightOf(std::pow(10.0, height / unitsPerValue) + value)
                   : height + value * unitsPerValue;
    }
    // Place in the image; X in the unit of its scale.
    POINT At(double xUnits, double height) const { return map.AtUnits(xUnits, height / unitsPerValue); }

private:
    const PlaceMap &map;
    const double unitsPerValue;
    const bool log;
};
