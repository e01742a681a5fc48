// Turns values of a pair of scales into places of the image: upright, lying between horizontal bars, or
// polar.
#pragma once

#include "chart/Rounding.h"
#include "graph2d/plot/PlotCall.h"
#include "graph2d/plot/PolarPlaces.h"

#include <algorithm>
#include <cmath>
#include <limits>

// What the frame around a band leaves free; the first and the last place in both directions.
RECT InsideFrame(const BaseGrph &chart, const RECT &band);

class PlaceMap {
public:
    PlaceMap(const BaseGrph &chart, int position, const SubsetAxes &axes);

    // Keeps places within the rectangle instead of the limits of the image.
    void KeepWithin(const RECT &rect);

    // Counts angles from the right and counter-clockwise, whatever the chart does with those of its data.
    void UseScreenAngles()
    {
        if (polar)
            polar->UseScreenAngles();
        innerAtCenter = false;
    }

    // Place of data values: a POINT, or a RealPoint for curves.
    template <class Place = POINT> Place At(double x, double y) const
    {
        return AtUnits<Place>(XUnits(x), YUnits(y));
    }

    // The values as their scales count them: as logarithms where a scale is logarithmic. A value without a
    // logarithm lies below all others.
    double XUnits(double x) const { return xLog ? Logarithm(x) : x; }
    double YUnits(double y) const { return yLog ? Logarithm(y) : y; }
    template <class Place = POINT> Place AtUnits(double x, double y) const
    {
        if (view == View::Upright)
            return Keep<Place>(left + (x - xLow) * xLength, bottom - (y - yLow) * yLength);
        return To<Place>(AtOtherView(x, y));
    }

    // Lines and symbols at an end of a scale lie beside the frame of the graph, which would hide them.
    template <class Place> Place BesideFrame(Place place) const
    {
        const bool isFree = place.x >= inside.left && place.x <= inside.right && place.y >= inside.top &&
                            place.y <= inside.bottom;
        if (!isFree) [[unlikely]]
            place = To<Place>(MoveBesideFrame(To<RealPoint>(place)));
        return place;
    }
    // Areas stay on their axis.
    void IgnoreFrame() { inside = everywhere; }

    // Where a stick or an area that reaches to the place begins: on the base line, or in the polar centre.
    POINT Foot(POINT place) const
    {
        if (view == View::Upright)
            return {place.x, base};
        return view == View::Lying ? POINT{base, place.y} : Keep<POINT>(polar->Center().X, polar->Center().Y);
    }

private:
    enum class View { Upright, Lying, Polar };

    static double Logarithm(double value)
    {
        return value > 0 ? std::log10(value) : -std::numeric_limits<double>::infinity();
    }

    template <class Place, class Other> static Place To(const Other &place)
    {
        return {decltype(Place::x)(place.x), decltype(Place::y)(place.y)};
    }
    // In this order of the operands, what is no number ends at the low limit.
    template <class Place> Place Keep(double x, double y) const
    {
        return {decltype(Place::x)(std::min(maxX, std::max(minX, float(x)))),
                decltype(Place::y)(std::min(maxY, std::max(minY, float(y))))};
    }
    RealPoint AtOtherView(double x, double y) const;
    RealPoint MoveBesideFrame(RealPoint place) const;
    int BaseLine(const BaseGrph &chart, int position, const DrawnScale &scale) const;

    View view = View::Upright;
    bool xLog, yLog;
    double xLow, yLow;       // low ends of the scales
    double xLength, yLength; // logical units per unit of the scale
    double left, top, bottom;
    int base = 0;
    static constexpr int farthest = std::numeric_limits<int>::max();
    static constexpr RECT everywhere = {-farthest, -farthest, farthest, farthest};
    RECT band, inside = everywhere; // without the lines of its frame

    std::optional<PolarPlaces> polar; // of a PGraph
    bool innerAtCenter = false;       // radii below the low end, too

    float minX, maxX, minY, maxY;
};
