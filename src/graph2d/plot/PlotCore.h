// What the plotting methods are made of: the points of a subset with their places, and the drawing tools of
// one call.
#pragma once

#include "graph2d/BaseGrph.h"
#include "graph2d/core/ScaleRange.h"
#include "graph2d/plot/PlaceMap.h"

// Pens and brushes of one plotting call, unless the image build holds them for many. The target gets its
// state back at the end.
class PlotTools {
public:
    PlotTools(BaseGrph &target, DeviceContext &dc) : state(dc), chart(target)
    {
        if (!chart.SharedGdiCaches)
            chart.AllocGdiCaches();
        dc.SetBkMode(TRANSPARENT);
    }
    ~PlotTools()
    {
        if (!chart.SharedGdiCaches)
            chart.FreeGdiCaches();
    }

private:
    StateGuard state;
    BaseGrph &chart;
};

// The plotting methods treat their points in three ways.
enum class PointRules {
    Lines,    // hours outside the daily window are left out; redrawn points stay in the graph area
    Outlines, // the same with all hours; the first point always counts
    Symbols   // as lines, but redrawn points may lie anywhere
};

// The points of one subset in the order of the call. Made once per subset, so that a point costs little more
// than reading its values.
class SubsetPoints {
public:
    SubsetPoints(const BaseGrph &target, const PlotCall &call, const PlottedSubset &subset,
                 PointRules rules = PointRules::Lines)
        : Map(target, call.Position, subset.Axes), chart(target),
          points(call.Points), cells{target.SubsetCount, target.PointCount, target.SubsetMajorCells != 0},
          subsetIndex(subset.Subset), place(subset.Place), histogram(target.HistogramMode != 0),
          partial(call.Partial), smith(target.ObjectType == QCPGRAPH && target.PolarMode % 2 == 1),
          windowed(rules != PointRules::Outlines && target.DailyWindowMode && target.ObjectType != QCPGRAPH)
    {
        if (partial && rules != PointRules::Symbols)
            Map.KeepWithin(target.GraphRect);
    }

    // Points of the call, or the bins of a histogram.
    int Count() const { return histogram ? chart.HistogramBins : points.GetSize(); }

    // Reads the values of the i-th point; false when it is not in view.
    bool Read(int i, PlottedPoint &point) const
    {
        if (histogram) {
            point.XValue = i + 1;
            point.Point = i;
            point.Cell = place * chart.HistogramBins + i;
            point.YValue = chart.ZAt(point.Cell);
            return true;
        }
        point = ValuesOf(int(points[i]));
        if (!chart.PointIndexX)
            return true;
        point.XValue = i + 1;
        return !partial || ReadPartial(point);
    }

    // The data of a point by its number.
    PlottedPoint ValuesOf(int point) const
    {
        const int cell = int(cells.Index(subsetIndex, point));
        return {.Point = point,
                .Cell = cell,
                .XValue = chart.PointIndexX ? 0 : chart.XAt(cell),
                .YValue = chart.YAt(cell),
                .X = 0,
                .Y = 0};
    }

    // Counts of a histogram are never missing, values without a size always.
    bool IsMissing(const PlottedPoint &point) const
    {
        if (histogram)
            return false;
        if (point.YValue == chart.NullValue || !(std::abs(point.YValue) < LargestValue))
            return true;
        if (chart.PointIndexX)
            return false;
        return point.XValue == chart.ScaledNullValue || !(std::abs(point.XValue) < LargestValue) ||
               (smith && point.XValue < 0);
    }

    void Place(PlottedPoint &point) const
    {
        const double x = windowed ? WithoutClosedHours(point.XValue) : point.XValue;
        const POINT found = Map.At(x, point.YValue);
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
    double WithoutClosedHours(double date) const;

    const BaseGrph &chart;
    const NCUIntArray &points;
    const CellBlock cells;
    const int subsetIndex, place;
    const bool histogram, partial, smith, windowed;
};

// Goes through the points that are drawn: none that is missing, and none that lies on the one before.
class PointWalk {
public:
    PointWalk(const BaseGrph &target, const PlotCall &call, const PlottedSubset &subset,
              PointRules rules = PointRules::Lines)
        : Points(target, call, subset, rules), chart(target), count(Points.Count()),
          skipDistance(target.PointSkipDistance / 10)
    {
        if (rules == PointRules::Outlines)
            last = {std::numeric_limits<int>::min() / 2, 0}; // no place is as far out
    }

    // Goes on to the next point; false behind the last one, or when the host stops the drawing.
    bool Next()
    {
        AfterMissing = false;
        while (++Index < count && !chart.DrawingAbortRequest) {
            if (!Points.Read(Index, Point))
                continue;
            if (Points.IsMissing(Point)) {
                AfterMissing = true;
                continue;
            }
            Points.Place(Point);
            PreviousX = lastX;
            lastX = Point.XValue;
            if (std::abs(Point.X - last.x) <= skipDistance && std::abs(Point.Y - last.y) <= skipDistance) {
                AfterMissing = false;
                continue;
            }
            last = {Point.X, Point.Y};
            return true;
        }
        return false;
    }

    SubsetPoints Points;
    PlottedPoint Point = {};
    int Index = -1;            // of the point in the call's list
    bool AfterMissing = false; // points between this one and the one before are missing
    double PreviousX = 0;      // X value of the one before, drawn or not

private:
    const BaseGrph &chart;
    const int count, skipDistance;
    // With a clip margin of 0, everything beyond the top left corner lands on it and is left out.
    POINT last = {0, 0};
    double lastX = 0;
};
