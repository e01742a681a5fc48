// The table of the plotting methods, in the order of their codes.
#include "graph2d/core/PlotMethods.h"

#include "qcgrpcs.h"

#include <iterator>

namespace {

using enum PlotMethod;
using enum LegendSample;
using enum EndRoom;
using enum PointUpdate;
constexpr bool Plain = false, Hatched = true, Percent = true;
constexpr int AllAlike = MethodTraits::AllAlike;

// Each row fills the fields of MethodTraits in their order, and those it leaves out take the
// defaults of the struct. {Bubble} thus has priority 2, a box in the legend, no hatches, no stack
// and a new image for new points. A field inserted in the middle of the struct would shift the
// columns behind it.
constexpr MethodTraits methods[] = {
    {Line, 1, Stroke, ForLines, Plain, WithSegmentBefore},
    {Bar, 10, Box, ForBars, Hatched, ItsPoints, AllAlike},
    {Points, 5, Symbol, ForLines, Plain, ItsPoints},
    {Area, 20, Box, ForAreas, Hatched},
    {AreaStacked, 15, Box, ForAreas, Hatched, WholeImage, 1, StackKind::Areas},
    {AreaStackedPercent, 15, Box, ForAreas, Hatched, WholeImage, 1, StackKind::Areas, Percent},
    {BarStacked, 12, Box, ForBars, Hatched, ItsPoints, AllAlike, StackKind::Bars},
    {BarStackedPercent, 12, Box, ForBars, Hatched, ItsPoints, AllAlike, StackKind::Bars, Percent},
    {BestFitLine, 7, Symbol},
    {BestFitLineShown, 7, Symbol},
    {Histogram, 10, Box},
    {HighLow, 8, Box, ForBars, Plain, ItsPoints},
    {Bubble},
    {BestFitCurve, 7, Symbol},
    {BestFitCurveShown, 7, Symbol},
    {PointsSpline, 7, Symbol},
    {Spline, 1, Stroke},
    {PointsLine, 7, Symbol, ForLines, Plain, WithSegmentBefore},
    {HorzBar, 10, Box, ForBars, Hatched, WholeImage, AllAlike},
    {HorzBarStacked, 12, Box, ForBars, Hatched, WholeImage, AllAlike, StackKind::Bars},
    {HorzBarStackedPercent, 12, Box, ForBars, Hatched, WholeImage, AllAlike, StackKind::Bars, Percent},
    {Step, 1, Stroke, ForLines, Plain, WithSegmentBefore},
    {Ribbon, 19, Box, ForLines, Plain, WithSegmentBefore},
    {ContourLines, 2, Box, ForLines, Plain, WholeImage, AllAlike},
    {ContourColors, 20, Box, ForAreas, Plain, WholeImage, AllAlike},
    {HighLowBars, 8, Box, ForBars, Plain, ItsPoints, 2},
    {HighLowSticks, 8, Box, ForBars, Plain, ItsPoints, 2},
    {HighLowClose, 8, Box, ForBars, Plain, ItsPoints, 3},
    {OpenHighLowClose, 8, Box, ForBars, Plain, ItsPoints, 4},
    {CandleStick, 8, Box, ForBars, Plain, ItsPoints, 4},
    {StackedLines, 2, Stroke, ForLines, Plain, WholeImage, 1, StackKind::Areas},
    {StackedPercentLines, 2, Stroke, ForLines, Plain, WholeImage, 1, StackKind::Areas, Percent},
};
// TraitsOf takes the code as the index, so a row out of place would give one method the traits of
// another; the build stops instead. Codes behind the last row are not noticed here and get the
// traits of unknown.
static_assert([] {
    for (size_t code = 0; code < std::size(methods); ++code) {
        if (methods[code].Method != PlotMethod(code))
            return false;
    }
    return true;
}());

// The stick keeps the priority and end room of stacked areas, but has no hatches and
// StackKind::None.
constexpr MethodTraits stick = {AreaStacked, 15, Box, ForAreas}, unknown = {NotDrawn};

} // namespace

const MethodTraits &TraitsOf(PlotMethod method)
{
    // A negative code turns into a huge index and so ends at unknown, too.
    return size_t(method) < std::size(methods) ? methods[size_t(method)] : unknown;
}

const MethodTraits &TraitsOf(PlotMethod method, int chartType)
{
    // IsStacked asks by the method alone, so it stays true for AreaStacked even where this gives
    // the stick.
    return method == AreaStacked && chartType == QCSGRAPH ? stick : TraitsOf(method);
}
