#include "graph2d/plot/SubsetCurves.h"

#include "graph2d/plot/Curves.h"

namespace {

// Samples of a curve as places; those that fall on the one before are left out.
class CurvePath {
public:
    CurvePath(const BaseGrph &chart, const PlaceMap &placeMap, size_t most)
        : map(placeMap), skipDistance(chart.PointSkipDistance / 10)
    {
        Places.reserve(most);
    }

    void Add(double xUnits, double yUnits)
    {
        const RealPoint place = map.BesideFrame(map.AtUnits<RealPoint>(xUnits, yUnits));
        if (Places.empty() || !AreNear(place.Whole(), Places.back().Whole(), skipDistance))
            Places.push_back(place);
    }

    std::vector<RealPoint> Places;

private:
    const PlaceMap &map;
    const int skipDistance;
};

int SampleCount(const BaseGrph &chart)
{
    constexpr int counts[] = {300, 500, 900, 1200, 2400, 4800};
    const int setting = chart.CurveResolution;
    return counts[setting >= 0 && setting < int(std::size(counts)) ? setting : 1];
}

int FitDegree(const BaseGrph &chart, const PlotCall &call, int subset)
{
    constexpr int most = 9;
    if (const int own = int(chart.SubsetFitDegrees[subset]); own > 0)
        return std::min(own, most);
    if (call.Method == PlotMethod::BestFitLine || call.Method == PlotMethod::BestFitLineShown)
        return 1;
    return std::clamp(chart.FitDegreeSetting, -1, most - 2) + 2;
}

// The curve fitted to the points of one subset. Points with numbers instead of X values are fitted at their
// number in the data, whichever of them are shown.
class FittedCurve {
public:
    FittedCurve(const BaseGrph &target, const PlotCall &plotCall, const PlottedSubset &plotted)
        : chart(target), call(plotCall), subset(plotted), x(plotted.Axes.X),
          origin(target.FitRelativeToXMin && !plotted.Axes.X.Log ? plotted.Axes.X.Min : 0),
          polynomial(Fit(XOf::Axis))
    {
    }

    std::vector<RealPoint> Places() const
    {
        const PlaceMap map(chart, call.Position, subset.Axes);
        const int samples = SampleCount(chart);
        CurvePath path(chart, map, size_t(samples) + 1);
        for (int i = 0; polynomial && i <= samples && !chart.DrawingAbortRequest; ++i) {
            const double at = x.Min + (x.Max - x.Min) * i / samples;
            const double value = polynomial->At((chart.PointIndexX ? NumberAt(at) : at) - origin);
            if (std::isfinite(value))
                path.Add(at, value);
        }
        return path.Places;
    }

    // Hosts read the coefficients of the first subsets. They know nothing of the hours that an axis leaves
    // out.
    void Publish(BaseGrph &target) const
    {
        if (!polynomial || size_t(subset.Subset) >= target.FitCoefficients.size())
            return;
        const auto ofData = chart.DailyWindowMode ? Fit(XOf::Data) : polynomial;
        const std::vector<double> coefficients = ofData->Coefficients();
        std::copy(coefficients.begin(), coefficients.end(),
                  target.FitCoefficients[size_t(subset.Subset)].begin());
    }

private:
    enum class XOf { Axis, Data };

    std::optional<Polynomial> Fit(XOf xValues) const
    {
        const bool shownOnly =
            call.Method == PlotMethod::BestFitLineShown || call.Method == PlotMethod::BestFitCurveShown;
        const SubsetPoints reader(chart, call, subset);
        const int count = shownOnly ? call.Points.GetSize() : chart.PointCount;
        std::vector<CurvePoint> points;
        points.reserve(size_t(count));
        for (int i = 0; i < count; ++i) {
            const int number = shownOnly ? int(call.Points[i]) : i;
            PlottedPoint point = reader.ValuesOf(number);
            if (reader.IsMissing(point))
                continue;
            const double at = reader.Map.XUnits(chart.PointIndexX      ? number + 1
                                                : xValues == XOf::Axis ? reader.AxisX(point)
                                                                       : point.XValue);
            const double value = reader.Map.YUnits(point.YValue);
            if (std::isfinite(at) && std::isfinite(value)) // what has no logarithm is missing
                points.push_back({at - origin, value});
        }
        return FitPolynomial(points, FitDegree(chart, call, subset.Subset));
    }

    // The number, from 1, of the point shown at a place of the axis. Between two points it runs evenly from
    // one to the other.
    double NumberAt(double at) const
    {
        const NCUIntArray &shown = call.Points;
        const int before = std::clamp(TruncToInt(at), 1, std::max(shown.GetSize() - 1, 1));
        const double step = shown.GetSize() > 1 ? double(shown[before]) - double(shown[before - 1]) : 1;
        return double(shown[before - 1]) + 1 + (at - before) * step;
    }

    const BaseGrph &chart;
    const PlotCall &call;
    const PlottedSubset &subset;
    const DrawnScale &x;
    const double origin; // X that the fit counts from
    const std::optional<Polynomial> polynomial;
};

} // namespace

std::vector<RealPoint> FitPlaces(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset)
{
    const FittedCurve fit(chart, call, subset);
    fit.Publish(chart);
    return fit.Places();
}

std::vector<RealPoint> SplinePlaces(const BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset)
{
    const SubsetPoints reader(chart, call, subset);
    // An axis without the hours of the night has the end of a day where the next one begins.
    constexpr double second = 1.0 / 24 / 60 / 60;
    const double nearest = chart.DailyWindowMode ? second : 0;
    std::vector<CurvePoint> knots;
    for (int i = 0; i < reader.Count(); ++i) {
        PlottedPoint point;
        if (!reader.Read(i, point) || reader.IsMissing(point))
            continue;
        const double at = reader.AxisX(point);
        if (std::isfinite(reader.Map.XUnits(at)) &&
            (knots.empty() || std::abs(at - knots.back().X) > nearest))
            knots.push_back({at, point.YValue});
    }

    const DrawnScale &x = subset.Axes.X, &y = subset.Axes.Y;
    const double step = (x.Max - x.Min) / SampleCount(chart);
    CurvePath path(chart, reader.Map, knots.size() + size_t(SampleCount(chart)) + 1);
    const auto add = [&](double at, double value) {
        // Where the curve swings below the smallest logarithm, it runs along the axis.
        const double height = y.Log && value <= 0 ? y.Min : reader.Map.YUnits(value);
        if (std::isfinite(height))
            path.Add(at, height);
    };
    size_t next = 1;
    for (const CubicPiece &piece : LocalSpline(knots)) {
        if (chart.DrawingAbortRequest)
            break;
        const double from = reader.Map.XUnits(piece.Start), to = reader.Map.XUnits(knots[next].X);
        if (next == 1)
            add(from, piece.Value);
        // Samples only where the axis shows them: a zoom may leave a small part of the piece.
        const double first = std::max(std::min(from, to), x.Min), last = std::min(std::max(from, to), x.Max);
        const int samples = last > first ? TruncToInt((last - first) / step) + 1 : 0;
        const bool startsAtKnot = from == (from < to ? first : last); // where the piece before ended
        for (int i = startsAtKnot ? 1 : 0; i < samples; ++i) {
            const double along = (last - first) * i / samples;
            const double at = from < to ? first + along : last - along;
            add(at, piece.At(x.Log ? std::pow(10.0, at) : at));
        }
        add(to, knots[next].Y);
        ++next;
    }
    return path.Places;
}
