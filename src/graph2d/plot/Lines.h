// The line through the points of a subset, which line plots draw, points are joined by, and areas have along
// their top.
#pragma once

#include "graph2d/plot/Crowds.h"

inline POINT PlaceOf(const PlottedPoint &point)
{
    return {point.X, point.Y};
}

struct LineRules {
    LineForm Form = LineForm::Joined;
    PointRules Points = PointRules::Lines;
    bool ConfirmsGaps = false; // of stations: a gap counts only when the reference subset has it, too
};

// Goes through the points of a line and tells which are joined to the one before.
class LineWalk {
public:
    LineWalk(const BaseGrph &target, const PlotCall &call, const PlottedSubset &subset,
             const LineRules &lineRules)
        : walk(target, call, subset, lineRules.Points), chart(target), points(call.Points),
          subsetIndex(subset.Subset), rules(lineRules),
          checksGaps(target.MaxXGap < NoGap && rules.Form == LineForm::Joined &&
                     rules.Points != PointRules::Outlines)
    {
    }

    bool Next()
    {
        Previous = walk.Point;
        if (!walk.Next())
            return false;
        Joined = started && !Breaks();
        started = true;
        return true;
    }

    // Leaves out what lies between this point and the last one in its column of pixels, and returns what it
    // covers. Nothing when each point counts.
    std::optional<Crowds::Crowd> Pass(const Crowds &crowds)
    {
        if (walk.Point.X == column)
            return std::nullopt;
        column = walk.Point.X;
        const auto crowd = crowds.Behind(walk.Point, walk.Index);
        if (crowd)
            walk.GoTo(crowd->Last);
        return crowd;
    }

    const PlottedPoint &Point() const { return walk.Point; }
    const SubsetPoints &Points() const { return walk.Points; }
    template <class At> At PlaceOn() const
    {
        if constexpr (std::is_same_v<At, POINT>)
            return PlaceOf(walk.Point);
        else
            return walk.Points.template PlaceOf<At>(walk.Point);
    }

    PlottedPoint Previous = {};
    bool Joined = false;

private:
    bool Breaks() const
    {
        if (checksGaps && std::abs(walk.Point.XValue - walk.PreviousX) > chart.MaxXGap)
            return !rules.ConfirmsGaps || ReferenceHasGap();
        return walk.AfterMissing && chart.BreakLineAtNulls && rules.Points != PointRules::Outlines;
    }
    bool ReferenceHasGap() const;

    PointWalk walk;
    const BaseGrph &chart;
    const NCUIntArray &points;
    const int subsetIndex;
    const LineRules rules;
    const bool checksGaps;
    bool started = false;
    int column = NoPlace.x; // in which a crowd was looked for
};

// Draws a subset's own point symbol.
void DrawSubsetSymbol(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset, POINT place,
                      Extent halfSize, COLORREF color);

// Draws a line of any length with the selected pen.
void DrawPath(DeviceContext &dc, std::span<const POINT> places);
void DrawPath(DeviceContext &dc, std::span<const RealPoint> curve);

// Distance of a line's shadow, to the right and down; logical units.
int LineShadowOffset(const BaseGrph &chart);

// Draws the line; with a shadow offset its shadow. Points that no line reaches get the subset's symbol when a
// size is given.
void DrawLine(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset, const LineRules &rules,
              int shadowOffset, std::optional<Extent> loneSymbol = std::nullopt);

// Keeps later labels away from the line, when the host wants that for the subset.
void BlockLabels(BaseGrph &chart, const PlotCall &call, DataMarks &marks, const PlottedSubset &subset,
                 const LineRules &rules);

// Hot spots, small dots and texts of the points that a line or an area goes through.
void AddHotSpots(BaseGrph &chart, const PlotCall &call, DataMarks &marks, const PlottedSubset &subset,
                 PointRules rules);
void MarkPoints(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset, PointRules rules);
void LabelPoints(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset, PointRules rules);

// Symbols on the middles of a line's pieces, to tell the lines of a monochrome chart apart.
void DrawSymbolsOnPath(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset,
                       std::span<const POINT> path, SymbolSpacing &spacing, Extent halfSize, COLORREF color);

// Draws the lines of a call with the first subset on top, joined across whatever is missing.
void PlotPolylines(BaseGrph &chart, const PlotCall &call);
