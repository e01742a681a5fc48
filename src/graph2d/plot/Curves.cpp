#include "graph2d/plot/Curves.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>

namespace {

bool HasDifferentX(const std::vector<CurvePoint> &points, size_t wanted)
{
    std::vector<double> found;
    for (const CurvePoint &point : points) {
        if (std::find(found.begin(), found.end(), point.X) == found.end())
            found.push_back(point.X);
        if (found.size() == wanted)
            return true;
    }
    return false;
}

// (x - root) * polynomial
std::vector<double> TimesLinear(const std::vector<double> &polynomial, double root)
{
    std::vector<double> product(polynomial.size() + 1);
    for (size_t i = 0; i < polynomial.size(); ++i) {
        product[i + 1] += polynomial[i];
        product[i] -= root * polynomial[i];
    }
    return product;
}

void AddMultiple(std::vector<double> &sum, const std::vector<double> &polynomial, double factor)
{
    for (size_t i = 0; i < polynomial.size(); ++i)
        sum[i] += factor * polynomial[i];
}

constexpr size_t WindowSize = 6;

// From one point to the next.
struct Chord {
    double Width, Slope;
};

// Second derivatives at both ends of a chord, on the natural spline through the ends of a few chords.
struct Curvatures {
    double From, To;
};
Curvatures CurvaturesAlong(std::span<const Chord> chords, size_t chord)
{
    // Row i of a tridiagonal system says that the slope is continuous at point i. The rows are eliminated
    // from both ends up to the chord: two short ways take less time than a long one.
    struct Row {
        double Diagonal, Result;
        double Inverse = 1 / Diagonal;

        Row Without(const Row &neighbour, double width) const
        {
            const double factor = width * neighbour.Inverse;
            return {Diagonal - factor * width, Result - factor * neighbour.Result};
        }
    };
    const auto rowAt = [&](size_t i) {
        return Row{2 * (chords[i - 1].Width + chords[i].Width), 6 * (chords[i].Slope - chords[i - 1].Slope)};
    };
    constexpr Row end = {std::numeric_limits<double>::infinity(), 0}; // holds the curvature at 0
    Row from = end, to = end;
    for (size_t i = 1; i <= chord; ++i)
        from = rowAt(i).Without(from, chords[i - 1].Width);
    for (size_t i = chords.size() - 1; i > chord; --i)
        to = rowAt(i).Without(to, chords[i].Width);
    const double width = chords[chord].Width;
    const Row first = from.Without(to, width), last = to.Without(from, width);
    return {first.Result * first.Inverse, last.Result * last.Inverse};
}

} // namespace

std::vector<double> Polynomial::Coefficients() const
{
    std::vector<double> powers;
    for (auto term = terms.rbegin(); term != terms.rend(); ++term) {
        powers = TimesLinear(powers, center);
        for (double &coefficient : powers)
            coefficient /= scale;
        powers[0] += *term;
    }
    powers.resize(terms.size());
    return powers;
}

// Builds the fit from polynomials that are orthogonal on the points. Each adds its share without changing the
// others, and none of the precision is lost that a system of power sums would cost.
std::optional<Polynomial> FitPolynomial(const std::vector<CurvePoint> &points, int degree)
{
    const size_t size = size_t(degree) + 1;
    if (!HasDifferentX(points, size))
        return std::nullopt;
    const auto [low, high] = std::minmax_element(
        points.begin(), points.end(), [](const CurvePoint &a, const CurvePoint &b) { return a.X < b.X; });
    const double center = low->X / 2 + high->X / 2, scale = high->X / 2 - low->X / 2;

    struct Sample {
        double T;        // X between -1 and 1
        double Rest;     // what the fit leaves of Y so far
        double Value;    // of the current orthogonal polynomial
        double Previous; // of the one before
    };
    std::vector<Sample> samples;
    samples.reserve(points.size());
    for (const CurvePoint &point : points)
        samples.push_back({(point.X - center) / scale, point.Y, 1, 0});

    std::vector<double> fit(size), current = {1}, previous;
    double previousNorm = 0;
    for (int k = 0; k <= degree; ++k) {
        double norm = 0, share = 0, mean = 0;
        for (const Sample &s : samples) {
            norm += s.Value * s.Value;
            share += s.Rest * s.Value;
            mean += s.T * s.Value * s.Value;
        }
        if (!(norm > 0))
            return std::nullopt;
        share /= norm;
        mean /= norm;
        AddMultiple(fit, current, share);
        if (k == degree)
            break;

        const double carry = k > 0 ? norm / previousNorm : 0;
        for (Sample &s : samples) {
            s.Rest -= share * s.Value;
            const double next = (s.T - mean) * s.Value - carry * s.Previous;
            s.Previous = s.Value;
            s.Value = next;
        }
        std::vector<double> next = TimesLinear(current, mean);
        AddMultiple(next, previous, -carry);
        previous = std::move(current);
        current = std::move(next);
        previousNorm = norm;
    }
    return Polynomial(center, scale, std::move(fit));
}

std::vector<CubicPiece> LocalSpline(const std::vector<CurvePoint> &points)
{
    std::vector<CubicPiece> pieces;
    if (points.size() < 3)
        return pieces;
    const size_t window = std::min(points.size(), WindowSize);
    const size_t lastStart = points.size() - window;
    std::vector<Chord> chords;
    chords.reserve(points.size() - 1);
    for (size_t i = 0; i + 1 < points.size(); ++i) {
        const double width = points[i + 1].X - points[i].X;
        chords.push_back({width, (points[i + 1].Y - points[i].Y) / width});
    }
    pieces.reserve(chords.size());
    for (size_t i = 0; i < chords.size(); ++i) {
        // The piece lies in the middle of its window, except at both ends of the curve.
        const size_t start = std::min(i < 2 ? 0 : i - 2, lastStart);
        const auto [from, to] = CurvaturesAlong(std::span(chords).subspan(start, window - 1), i - start);
        const auto [width, slope] = chords[i];
        pieces.push_back({.Start = points[i].X,
                          .Value = points[i].Y,
                          .Slope = slope - width * (to + 2 * from) / 6,
                          .Curvature = from / 2,
                          .Change = (to - from) / (6 * width)});
    }
    return pieces;
}
