// The mathematics of smooth curves: polynomials fitted to points, and splines through them.
#pragma once

#include <optional>
#include <vector>

struct CurvePoint {
    double X, Y;
};

// A polynomial in powers of (x - center) / scale. Large X values, dates for instance, keep their digits that
// way.
class Polynomial {
public:
    Polynomial(double origin, double unit, std::vector<double> coefficients)
        : center(origin), scale(unit), terms(std::move(coefficients))
    {
    }

    double At(double x) const
    {
        const double t = (x - center) / scale;
        double value = 0;
        for (size_t i = terms.size(); i > 0; --i)
            value = value * t + terms[i - 1];
        return value;
    }

    // The same polynomial in powers of x, power 0 first.
    std::vector<double> Coefficients() const;

private:
    double center, scale;
    std::vector<double> terms;
};

// The polynomial of a degree above 0 with the least sum of squared distances in Y. None when the points have
// fewer different X values than it has coefficients.
std::optional<Polynomial> FitPolynomial(const std::vector<CurvePoint> &points, int degree);

// The piece of a spline behind one of its points.
struct CubicPiece {
    double Start; // X where it begins
    double Value, Slope, Curvature, Change;

    double At(double x) const
    {
        const double t = x - Start;
        return Value + ((Change * t + Curvature) * t + Slope) * t;
    }
};

// The pieces of a smooth curve through the points, one less than these. Each follows the six points around it
// only, so that a point bends the curve nearby and no farther. None for less than three points; neighbours
// must differ in X.
std::vector<CubicPiece> LocalSpline(const std::vector<CurvePoint> &points);
