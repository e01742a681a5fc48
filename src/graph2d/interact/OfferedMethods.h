// The plotting methods that users can choose, for the menus and the Plot page: how they are called there, and
// when host and data allow them.
#pragma once

#include "graph2d/BaseGrph.h"
#include "graph2d/core/PlotMethods.h"

#include <array>

struct OfferedMethod {
    PlotMethod Method;
    int MenuText;
    int PageText;             // 0 only menus have it
    int MethodOffers::*Offer; // of the host; stacks have none, they follow NoStacking
    bool OnGraphOnly = false;
    bool ForComparisons = false; // comparison subsets can be drawn so, too

    constexpr bool Stacks() const { return !Offer; }
    bool IsOffered(const BaseGrph &chart) const
    {
        // Stacks of 100 percent need values of one sign, and so do areas.
        const bool needsOneSign = IsPercent(Method) || Method == PlotMethod::AreaStacked;
        return (Stacks() ? !chart.NoStacking : chart.AllowMethod.*Offer != 0) &&
               (!OnGraphOnly || chart.ObjectType == QCGRAPH) && !(needsOneSign && chart.NoPercentStacking) &&
               !(Method == PlotMethod::AreaStacked && chart.StackFromZData);
    }
};

inline constexpr auto offeredMethods = [] {
    using enum PlotMethod;
    using Host = MethodOffers;
    constexpr bool everywhere = false, graphOnly = true, comparisons = true;
    return std::to_array<OfferedMethod>({
        {Line, 62014, 61756, &Host::Line, everywhere, comparisons},
        {Step, 62138, 62139, &Host::Step, everywhere, comparisons},
        {Bar, 62015, 61757, &Host::Bar},
        {HorzBar, 62016, 61778, &Host::HorzBar, graphOnly},
        {HorzBarStacked, 62134, 62136, &Host::HorzBarStacked, graphOnly},
        {HorzBarStackedPercent, 62135, 62137, &Host::HorzBarStacked, graphOnly},
        {Points, 62017, 61758, &Host::Point, everywhere, comparisons},
        {Area, 62018, 61759, &Host::Area},
        {BarStacked, 62019, 61762, nullptr, graphOnly},
        {BarStackedPercent, 62020, 61763, nullptr, graphOnly},
        {AreaStacked, 62021, 61760, nullptr, graphOnly},
        {AreaStackedPercent, 62022, 61761, nullptr, graphOnly},
        {BestFitLine, 62023, 61764, &Host::BestFitLine, everywhere, comparisons},
        {BestFitLineShown, 62024, 61765, &Host::BestFitLine2, graphOnly, comparisons},
        {BestFitCurve, 62025, 61772, &Host::BestFitCurve, everywhere, comparisons},
        {BestFitCurveShown, 62026, 61773, &Host::BestFitCurve2, graphOnly, comparisons},
        {PointsLine, 62027, 61777, &Host::PointsLine, everywhere, comparisons},
        {PointsSpline, 62028, 61774, &Host::PointsSpline, everywhere, comparisons},
        {Spline, 62029, 61775, &Host::Spline, everywhere, comparisons},
        {Histogram, 62030, 61766, &Host::Histogram, graphOnly},
        {Bubble, 62054, 0, &Host::Bubble},
        {Ribbon, 62144, 62141, &Host::Ribbon, everywhere, comparisons},
        {ContourLines, 62145, 62142, &Host::ContourLines},
        {ContourColors, 62146, 62143, &Host::ContourColors},
    });
}();
