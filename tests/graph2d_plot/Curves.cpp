// Fitted polynomials and splines against what defines them.
#include "graph2d/plot/Curves.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

// Spreads count points evenly with both ends included, so count must be at least 2. Y depends on
// the index and not on X, which gives each range the same rough curve on every run.
std::vector<CurvePoint> Noisy(double from, double to, int count)
{
    std::vector<CurvePoint> points;
    for (int i = 0; i < count; ++i) {
        const double x = from + (to - from) * i / (count - 1);
        points.push_back({x, 40 * std::sin(5.0 * i / count) + 7 * std::cos(i * i)});
    }
    return points;
}

// Solves a small system with pivoting; the unknowns stand in the last column.
std::vector<long double> Solve(std::vector<std::vector<long double>> rows)
{
    // Each row has size + 1 entries. The rows are a copy, so the caller's system stays as it is.
    const size_t size = rows.size();
    for (size_t column = 0; column < size; ++column) {
        // Ends with the largest entry of the column on the diagonal; a zero there would make the
        // division below fail.
        for (size_t row = column + 1; row < size; ++row) {
            if (std::abs(rows[row][column]) > std::abs(rows[column][column]))
                std::swap(rows[row], rows[column]);
        }
        for (size_t row = 0; row < size; ++row) {
            // The pivot row itself gets 0, or it would cancel itself. Rows above are cleared as
            // well as those below, so a diagonal remains and no substitution backwards is needed.
            const long double factor = row == column ? 0 : rows[row][column] / rows[column][column];
            for (size_t i = column; i <= size; ++i)
                rows[row][i] -= factor * rows[column][i];
        }
    }
    std::vector<long double> unknowns;
    for (size_t row = 0; row < size; ++row)
        unknowns.push_back(rows[row][size] / rows[row][row]);
    return unknowns;
}

} // namespace

TEST(FitPolynomial, FindsTheCoefficientsOfExactData)
{
    const std::vector<std::vector<double>> polynomials = {
        {1, 2}, {-4, 0, 3}, {0.5, -1, 0, 2}, {1, -1, 1, -1, 1, -1, 1, -1, 1, -1}};
    for (const std::vector<double> &wanted : polynomials) {
        std::vector<CurvePoint> points;
        for (int i = 0; i < 20; ++i) {
            // From 1 to 2.9.
            const double x = 1 + i * 0.1;
            double y = 0;
            // Horner's rule from the highest power down: {1, 2} at x = 1 gives 2, then 2 * 1 + 1 =
            // 3.
            for (size_t power = wanted.size(); power-- > 0;)
                y = y * x + wanted[power];
            points.push_back({x, y});
        }
        const auto fit = FitPolynomial(points, int(wanted.size()) - 1);
        ASSERT_TRUE(fit);
        const std::vector<double> found = fit->Coefficients();
        ASSERT_EQ(found.size(), wanted.size());
        // The tolerance is wide because on so short a range the powers up to 9 look much alike, so
        // tiny rounding errors move the coefficients.
        for (size_t power = 0; power < wanted.size(); ++power)
            EXPECT_NEAR(found[power], wanted[power], 1e-4) << "degree " << wanted.size() - 1;
    }
}

// What the fit leaves over has no share of any power up to its degree: no other polynomial comes closer.
TEST(FitPolynomial, LeavesTheLeastSquares)
{
    const struct {
        const char *Name;
        double From, To;
        int Count;
    } ranges[] = {
        {"point numbers", 1, 500, 500}, {"dates", 45000, 45030, 31}, {"small steps", 1e-6, 9e-6, 40}};
    for (const auto &range : ranges) {
        const std::vector<CurvePoint> points = Noisy(range.From, range.To, range.Count);
        for (int degree = 1; degree <= 9; ++degree) {
            const auto fit = FitPolynomial(points, degree);
            ASSERT_TRUE(fit);
            for (int power = 0; power <= degree; ++power) {
                long double share = 0, size = 0;
                for (const CurvePoint &point : points) {
                    // Maps the range to -1 to 1, so 45015 among the dates becomes 0. Powers of the
                    // raw dates would drown the sums in rounding errors, while powers of t span
                    // the same polynomials.
                    const long double t = 2 * (point.X - range.From) / (range.To - range.From) - 1;
                    share += (point.Y - fit->At(point.X)) * std::pow(t, power);
                    // Makes the tolerance relative to the size of the data.
                    size += std::abs(point.Y);
                }
                EXPECT_LT(std::abs(share), 1e-8 * size) << range.Name << ", " << degree << ", " << power;
            }
        }
    }
}

// A line needs two different X values and a parabola three. Repeated ones add nothing, yet do no
// harm: 1, 2, 2, 4 is enough for degree 2.
TEST(FitPolynomial, NeedsAsManyDifferentXValuesAsCoefficients)
{
    EXPECT_FALSE(FitPolynomial({}, 1));
    EXPECT_FALSE(FitPolynomial({{3, 1}, {3, 2}, {3, 5}}, 1));
    EXPECT_FALSE(FitPolynomial({{1, 1}, {2, 5}}, 2));
    EXPECT_TRUE(FitPolynomial({{1, 1}, {2, 5}, {2, 6}, {4, 0}}, 2));
}

// Up to six points share one natural spline.
TEST(LocalSpline, AgreesWithTheNaturalSplineOfSixPoints)
{
    const std::vector<CurvePoint> points = {{0, 3}, {1, -1}, {1.5, 4}, {4, 2}, {4.25, 9}, {7, 0}};
    std::vector<std::vector<long double>> rows(6, std::vector<long double>(7));
    // Natural ends: the second derivative is 0 at the first and last point, and the right sides of
    // these rows stay 0.
    rows[0][0] = rows[5][5] = 1;
    for (size_t i = 1; i < 5; ++i) {
        const long double before = points[i].X - points[i - 1].X, after = points[i + 1].X - points[i].X;
        rows[i][i - 1] = before;
        rows[i][i] = 2 * (before + after);
        rows[i][i + 1] = after;
        // Makes the slopes of both neighbours agree at point i. For i = 1 the intervals are 1 and
        // 0.5, so the diagonal is 3 and this is 6 * (5 / 0.5 + 4 / 1) = 84.
        rows[i][6] = 6 * ((points[i + 1].Y - points[i].Y) / after - (points[i].Y - points[i - 1].Y) / before);
    }
    const std::vector<long double> bend = Solve(rows); // second derivatives

    const std::vector<CubicPiece> pieces = LocalSpline(points);
    ASSERT_EQ(pieces.size(), 5u);
    for (size_t i = 0; i < 5; ++i) {
        const long double width = points[i + 1].X - points[i].X;
        // At 0 and 1 the cubic terms vanish, so there the piece has to meet the points themselves.
        for (long double share : {0.0L, 0.3L, 0.5L, 0.9L, 1.0L}) {
            const long double a = 1 - share, b = share;
            const long double wanted =
                a * points[i].Y + b * points[i + 1].Y +
                ((a * a * a - a) * bend[i] + (b * b * b - b) * bend[i + 1]) * width * width / 6;
            EXPECT_NEAR(pieces[i].At(points[i].X + double(share * width)), double(wanted), 1e-10) << i;
        }
    }
}

TEST(LocalSpline, BendsNearAChangedPointOnly)
{
    std::vector<CurvePoint> points = Noisy(0, 29, 30);
    const std::vector<CubicPiece> before = LocalSpline(points);
    points[15].Y += 100;
    const std::vector<CubicPiece> after = LocalSpline(points);
    ASSERT_EQ(after.size(), 29u);
    for (size_t i = 0; i < after.size(); ++i) {
        EXPECT_NEAR(after[i].At(points[i + 1].X), points[i + 1].Y, 1e-9) << "passes through its points";
        // Piece i depends on points i - 2 to i + 3, so point 15 reaches pieces 12 to 17. Adding 3
        // on the left avoids an unsigned value below zero.
        const bool near = i + 3 >= 15 && i <= 17; // within the six points around the piece
        // Compares exactly: pieces farther away get the same input and must give the same result
        // to the last bit.
        EXPECT_EQ(before[i].At(i + 0.5) != after[i].At(i + 0.5), near) << i;
    }
    // Two points are too few for a spline and give no pieces.
    EXPECT_TRUE(LocalSpline({{1, 1}, {2, 2}}).empty());
}
