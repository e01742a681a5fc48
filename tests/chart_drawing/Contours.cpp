// Contour levels, and the parts of grid cells above them.
#include "Drawing.h"
#include "chart/axes/ContourLevels.h"
#include "chart/draw/ContourCell.h"

#include <cmath>
#include <random>

namespace {

// Adds up the cross products of neighbouring corners; the remainder joins the last corner to the
// first. The sign depends on the direction of the outline, so the absolute value is returned. An
// empty outline gives 0.
double Area(std::span<const CellPoint> outline)
{
    double area = 0;
    for (size_t i = 0; i < outline.size(); ++i) {
        const CellPoint &a = outline[i], &b = outline[(i + 1) % outline.size()];
        area += (a.X * b.Y - b.X * a.Y) / 2;
    }
    return std::abs(area);
}

// Parts are simply added, so any that overlapped would count twice and show up as too large an
// area.
double AreaAbove(const ContourCell &cell, double level)
{
    double area = 0;
    for (const CellPart &part : CellParts(cell, level))
        area += Area(part.Outline());
    return area;
}

// The heights go round the unit square, so a lies opposite c and b opposite d. Square(3, 1, 3, 1)
// is therefore a saddle.
ContourCell Square(double a, double b, double c, double d)
{
    return {{{0, 0, a}, {1, 0, b}, {1, 1, c}, {0, 1, d}}};
}

} // namespace

TEST(ContourLevels, BeginAndEndWithTheRange)
{
    const struct {
        Range Span;
        double Step;
        bool FromLow;
        double First;
        int Count, Bands;
        const char *LastBand;
    } cases[] = {
        {{2.5, 6}, 1, false, 2, 5, 4, "5.0 to 6.0"},     {{-2.5, 1}, 1, false, -3, 5, 4, "0.0 to 1.0"},
        {{-3, 1}, 1, false, -4, 6, 5, "0.0 to 1.0"},     {{2.5, 5.6}, 1, true, 2.5, 4, 4, "5.5 to 6.5"},
        {{0.6, 1}, 0.2, false, 0.6, 3, 2, "0.8 to 1.0"}, {{0, 99.97}, 10, false, 0, 11, 10, "90.0 to 100.0"},
        {{5, 5}, 1, false, 5, 1, 1, "5.0 to 6.0"},       {{-4, -0.0}, 2, false, -6, 4, 3, "-2.0 to 0.0"},
        {{0, 1e6}, 1, false, 0, 1025, 1025, nullptr},    {{0, 1}, 0, false, 0, 0, 0, nullptr},
        {{0, 1}, -1, false, 0, 0, 0, nullptr},           {{0, 1}, NAN, false, 0, 0, 0, nullptr},
        {{0, INFINITY}, 1, false, 0, 0, 0, nullptr},
    };
    const DrawnChart chart;
    for (const auto &c : cases) {
        const ContourLevels levels = MakeContourLevels(c.Span, c.Step, c.FromLow);
        SCOPED_TRACE(c.LastBand ? c.LastBand : "no band");
        EXPECT_DOUBLE_EQ(levels.First, c.First);
        EXPECT_EQ(levels.Count, c.Count);
        EXPECT_EQ(levels.Bands, c.Bands);
        // Cases without a band text have either no bands or too many to spell out here.
        if (c.LastBand) {
            EXPECT_EQ(TextsOfBands(chart, levels, "%.1f").back(), c.LastBand);
        }
    }
}

TEST(ContourCell, PartsHaveTheirLines)
{
    const struct {
        ContourCell Cell;
        double Area;
        int Parts;
        bool HasLine;
    } cases[] = {
        {Square(1, 1, 1, 1), 0, 0, false},    {Square(2, 2, 2, 2), 1, 1, false},
        {Square(3, 4, 5, 6), 1, 1, false},    {Square(3, 3, 1, 1), 0.5, 1, true},
        {Square(1, 3, 3, 1), 0.5, 1, true},   {Square(3, 1, 1, 1), 0.125, 1, true},
        {Square(1, 3, 3, 3), 0.875, 1, true}, {Square(3, 1, 3, 1), 0.25, 2, true},
        {Square(1, 3, 1, 3), 0.25, 2, true},  {Square(3, NAN, 3, 3), 0, 0, false},
    };
    for (const auto &c : cases) {
        const CellParts parts(c.Cell, 2);
        EXPECT_DOUBLE_EQ(AreaAbove(c.Cell, 2), c.Area) << c.Cell[0].Height << c.Cell[1].Height;
        EXPECT_EQ(parts.end() - parts.begin(), c.Parts);
        for (const CellPart &part : parts)
            EXPECT_EQ(part.HasLine(), c.HasLine);
    }
}

// Whatever the heights, a higher level leaves less of the cell, and all points lie on it or above.
TEST(ContourCell, ShrinksWithTheLevel)
{
    std::mt19937 random(3);
    // Whole heights against levels in steps of 0.5 make the level hit corners exactly as often as
    // it falls between them.
    std::uniform_int_distribution height(0, 5);
    for (int i = 0; i < 500; ++i) {
        const ContourCell cell = Square(height(random), height(random), height(random), height(random));
        // The area of the whole cell, which the lowest level may not exceed.
        double before = 1;
        for (double level = 0; level < 6; level += 0.5) {
            const double area = AreaAbove(cell, level);
            EXPECT_LE(area, before + 1e-9);
            before = area;
            for (const CellPart &part : CellParts(cell, level)) {
                for (const CellPoint &point : part.Outline())
                    EXPECT_GE(point.Height, level);
            }
        }
        // The last level is 5.5 and no corner is higher than 5, so nothing at all may be left.
        EXPECT_EQ(before, 0);
    }
}
