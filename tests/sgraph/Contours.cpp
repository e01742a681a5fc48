// Contours in the picture, beside the heights that they stand for.
#include "ScienceChart.h"
#include "chart/Rounding.h"
#include "graph2d/core/ContourScale.h"

#include <cmath>
#include <random>

namespace {

// A COLORREF holds blue in its high byte, so this background has a blue of 240. The band colours
// below have 128, which is how IsBandColor tells them apart.
constexpr COLORREF Back = 0xF0F0F0;
constexpr Extent Size = {640, 480};

// Each band takes 6 from red and gives 6 to green, so band 0 is (255, 0, 128) and band 39 is (21,
// 234, 128). Bands up to 42 stay within a byte and differ from each other.
COLORREF ColorOfBand(int band)
{
    return Rgb(255 - 6 * band, 6 * band, 128);
}
// Blue alone decides, so this says that some band covers the pixel, but not which one. Other
// colours of the picture must keep away from a blue of 128, or gaps would count as covered.
bool IsBandColor(COLORREF color)
{
    return Blue(color) == 128;
}
// Looks at the pixel and its eight neighbours, because a place is rounded to whole pixels and may
// fall just beside a border. The colour must match exactly; a blend of two colours does not count.
bool HasColorNear(const RgbImage &image, POINT place, COLORREF color)
{
    for (int y = -1; y <= 1; ++y) {
        for (int x = -1; x <= 1; ++x) {
            if (ColorAt(image, place.x + x, place.y + y) == color)
                return true;
        }
    }
    return false;
}

struct Node {
    double X, Y, Height;
};

// Row by row.
struct Grid {
    // The node at (row, column) has the index row * Columns + column in all three vectors, which
    // therefore have Rows * Columns entries each.
    int Rows, Columns;
    std::vector<double> X;
    std::vector<float> Y, Z;
};

// Calls at once per node, in the order of the indices. A callable with a state, such as the noise
// below, therefore yields the same grid in each run. Y and height are narrowed to float, X stays
// double.
template <typename At> Grid MakeGrid(int rows, int columns, const At &at)
{
    Grid grid = {rows, columns, {}, {}, {}};
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            const auto [x, y, z] = at(row, column);
            grid.X.push_back(x);
            grid.Y.push_back(float(y));
            grid.Z.push_back(float(z));
        }
    }
    return grid;
}

// Each row of the grid becomes a subset and each column a point. The constructor only sets
// properties; a test may add its own before it calls Build and looks at the picture.
class ContourChart : public ScienceChart {
public:
    ContourChart(const Grid &grid, PlotMethod method) : ScienceChart(Size)
    {
        SetData(grid.Rows, grid.X, grid.Y, grid.Z);
        std::vector<COLORREF> colors;
        // More colours than most grids here have bands, since colours would start again from the
        // first once they run out, and a band could no longer be told by its colour.
        for (int i = 0; i < 40; ++i)
            colors.push_back(ColorOfBand(i));
        QCvset(Handle, QCP_dwaSUBSETCOLORS, colors.data(), int(colors.size()));
        // Grid lines would cross the areas in a colour of their own and be counted as gaps.
        Set({{QCP_nALLOWCONTOURCOLORS, 1},
             {QCP_nGRAPHBACK, int(Back)},
             {QCP_nGRIDLINES, 3}, // none
             {QCP_nAXISMETHOD, int(method)}});
    }
    // The final 1 reverses the conversion: x and y go in, and the pixel comes out in place. The
    // function wants addresses, so it gets those of the parameters, which are copies.
    POINT Place(double x, double y) const
    {
        struct {
            int Axis, X, Y;
        } place = {};
        QCconvpixeltograph(Handle, &place.Axis, &place.X, &place.Y, &x, &y, 0, 0, 1);
        return {place.X, place.Y};
    }
};

} // namespace

// Hills over straight and bent grids, noise with its saddles, and a logarithmic axis.
TEST(Contours, ColoursCoverTheGridWithoutGaps)
{
    // A fixed seed makes the noise the same in each run, so a failure can be repeated. Its heights
    // go from 0 to 99.9 in tenths.
    std::mt19937 random(5);
    const auto noise = [&] { return double(random() % 1000) / 10; };
    // Heights stay between 5 and 95.
    const auto hill = [](int row, int column) {
        return 50 + 45 * std::sin(column / 3.0) * std::cos(row / 2.0);
    };
    const struct {
        const char *Name;
        Grid Nodes;
        int XScale = 1;
    } cases[] = {
        {"hills", MakeGrid(12, 20,
                           [&](int row, int column) {
                               return Node{column + 1., row + 1., hill(row, column)};
                           })},
        {"noise", MakeGrid(9, 9,
                           [&](int row, int column) {
                               return Node{column + 1., row + 1., noise()};
                           })},
        {"bent",
         MakeGrid(
             10, 14,
             [&](int row, int column) {
                 // Rows are arcs around (20, 1) with radii from 3 to 12. The angle ends at 13 *
                 // 0.24 = 3.12, just short of half a turn, so X grows along each row and the grid
                 // does not fold.
                 const double angle = column * 0.24, radius = 3 + row;
                 return Node{20 - radius * std::cos(angle), 1 + radius * std::sin(angle), hill(row, column)};
             })},
        {"logarithmic",
         MakeGrid(8, 12,
                  [&](int row, int column) {
                      // Powers of two, from 1 to 2048, lie at even distances on a logarithmic
                      // axis.
                      return Node{std::pow(2.0, column), row + 1., hill(row, column)};
                  }),
         2},
    };
    for (const auto &test : cases) {
        SCOPED_TRACE(test.Name);
        const Grid &grid = test.Nodes;
        const ContourChart chart(grid, PlotMethod::ContourColors);
        chart.Set({{QCP_nXSCALE, test.XScale}});
        ASSERT_TRUE(chart.Build());
        const RgbImage image = chart.Picture();
        const ContourLevels levels = LevelsOfContours(chart.Chart());
        ASSERT_GT(levels.Bands, 3);
        // Outer nodes are left out, as they lie on the border of the coloured area. It also keeps
        // the index of the diagonal neighbour, i + Columns + 1, inside the grid.
        for (int row = 1; row < grid.Rows - 1; ++row) {
            for (int column = 1; column < grid.Columns - 1; ++column) {
                const size_t i = size_t(row * grid.Columns + column);
                const POINT place = chart.Place(grid.X[i], grid.Y[i]);
                // With a first level of 0, a step of 10 and 10 bands, a height of 47 is in band 4.
                // A height of 100 would give 10, and the clamp puts it into the last band, 9.
                const int band =
                    std::clamp(TruncToInt((grid.Z[i] - levels.First) / levels.Step), 0, levels.Bands - 1);
                EXPECT_TRUE(HasColorNear(image, place, ColorOfBand(band))) << "node " << row << ' ' << column;

                // On the way to the next nodes; at the very end may lie the edge of the grid.
                for (const size_t next : {i + 1, i + size_t(grid.Columns), i + size_t(grid.Columns) + 1}) {
                    const POINT end = chart.Place(grid.X[next], grid.Y[next]);
                    // The longer of the two distances is the number of steps, so that none moves
                    // more than a pixel either way and no pixel of the path is skipped. If both
                    // places coincide, it is 0 and the loop below never divides by it.
                    const int steps = std::max(std::abs(end.x - place.x), std::abs(end.y - place.y));
                    int gaps = 0;
                    for (int step = 0; step < steps * 9 / 10; ++step)
                        gaps += !IsBandColor(ColorAt(image, place.x + (end.x - place.x) * step / steps,
                                                     place.y + (end.y - place.y) * step / steps));
                    // Gaps are summed first, so that a hole gives one message for its path and not
                    // one for each pixel.
                    EXPECT_EQ(gaps, 0) << "from node " << row << ' ' << column;
                }
            }
        }
    }
}

// Zero is a place and a height as any other, though it means "no data" in other charts.
TEST(Contours, GridsMayBeginAtZero)
{
    // Nodes with row + column up to 3 have the height 0, so the corner at the origin is zero in X,
    // Y and height at once. The opposite corner rises to 20 * (3 + 4 - 3) = 80.
    const Grid grid = MakeGrid(4, 5, [](int row, int column) {
        return Node{double(column), double(row), 20. * std::max(0, row + column - 3)};
    });
    const ContourChart chart(grid, PlotMethod::ContourColors);
    ASSERT_TRUE(chart.Build());
    const RgbImage image = chart.Picture();
    const RECT &graph = chart.Chart().GraphRect;
    // Four places lie 0.05 inside the corners and one in the flat part. The first element names
    // its type; the braces after it take theirs from it.
    for (const auto &[x, y] : {std::pair(0.05, 0.05), {0.05, 2.95}, {1.5, 0.5}, {3.95, 0.05}, {3.95, 2.95}}) {
        const POINT place = chart.Place(x, y);
        // The place is compared with the graph first, so a pixel is read only when it lies inside.
        EXPECT_TRUE(place.x >= graph.left && place.x < graph.right && place.y > graph.top &&
                    place.y < graph.bottom && IsBandColor(ColorAt(image, place.x, place.y)))
            << x << ", " << y;
    }
}

// The high end of a fixed scale belongs to its last band; what lies above has the next colour, what lies
// below has none.
TEST(Contours, HeightsBeyondTheScaleAreToldApart)
{
    // The scale from 10 to 70 in steps of 20 has the bands 10 to 30, 30 to 50 and 50 to 70. Thus
    // 60 is in band 2, 70 by division would be in band 3 but stays in 2, 95 gets the colour of
    // band 3, and 5 leaves the background.
    const float heights[] = {5, 20, 60, 70, 95};
    const COLORREF colors[] = {Back, ColorOfBand(0), ColorOfBand(2), ColorOfBand(2), ColorOfBand(3)};
    for (size_t i = 0; i < std::size(heights); ++i) {
        // All nine nodes have the same height, so a single colour fills the grid and one pixel in
        // the first cell is enough.
        const ContourChart chart(MakeGrid(3, 3,
                                          [&](int row, int column) {
                                              return Node{column + 1., row + 1., heights[i]};
                                          }),
                                 PlotMethod::ContourColors);
        chart.Set({{QCP_nZRANGEMODE, 3}});
        chart.SetNumber(QCP_dCONTOURMIN, 10);
        chart.SetNumber(QCP_dCONTOURMAX, 70);
        chart.SetNumber(QCP_dCONTOURSTEP, 20);
        ASSERT_TRUE(chart.Build());
        const POINT place = chart.Place(1.5, 1.5);
        EXPECT_EQ(ColorAt(chart.Picture(), place.x, place.y), colors[i]) << heights[i];
    }
}

// Hosts give as many colours as they have subsets; there may be more bands.
TEST(Contours, ColoursOfTheHostRepeat)
{
    const Grid slope = MakeGrid(4, 5, [](int row, int column) {
        return Node{column + 1.0, row + 1.0, row + column + 1.0};
    });
    for (const PlotMethod method : {PlotMethod::ContourColors, PlotMethod::ContourLines}) {
        const ContourChart chart(slope, method);
        // Works on the same chart each time, so that the two pictures compared below differ in
        // nothing but the list of colours.
        const auto pictureOf = [&](const std::vector<COLORREF> &colors) {
            QCvset(chart.Handle, QCP_dwaSUBSETCOLORS, colors.data(), int(colors.size()));
            chart.Set({{QCP_nSHOWLEGEND, 1}, {QCP_nCONTOURLINESLEGEND, 1}});
            EXPECT_TRUE(chart.Build());
            return chart.Picture().Pixels;
        };
        constexpr COLORREF a = 0xE00000, b = 0x00C0F0, c = 0x30A030;
        // With three colours, band 3 is the first to take one again. With fewer bands the
        // comparison below would prove nothing.
        EXPECT_GT(LevelsOfContours(chart.Chart()).Bands, 4);
        EXPECT_TRUE(pictureOf({a, b, c}) == pictureOf({a, b, c, a, b, c, a, b, c, a, b, c, a, b, c}));
    }
}

// Where rows turn back, one area lies over the other and may not cut a hole into it.
TEST(Contours, FoldedGridsHaveNoHoles)
{
    // X runs from 1 to 12 and then back over 10, 9, 8 and 7, so the cells between 7 and 12 lie
    // twice. The one height of 50 gives both layers the same colour.
    const Grid grid = MakeGrid(6, 16, [](int row, int column) {
        return Node{column < 12 ? column + 1. : 22. - column, row + 1., 50};
    });
    const ContourChart chart(grid, PlotMethod::ContourColors);
    ASSERT_TRUE(chart.Build());
    const RgbImage image = chart.Picture();
    // The places go through the part that is covered once, then through the folded one, between
    // two rows at Y = 3.3.
    for (double x = 2.3; x < 12; x += 0.2) {
        const POINT place = chart.Place(x, 3.3);
        EXPECT_TRUE(IsBandColor(ColorAt(image, place.x, place.y))) << x;
    }
}

// The height is (x - 1) + 2 * (y - 1). A node that lies exactly on a level belongs to two edges of
// its cell, and the line has to start there without being lost or drawn towards a wrong edge.
TEST(Contours, LinesRunThroughNodesOnTheirLevelOnce)
{
    // The line of level 1 begins in the second node, that of level 2 in the third.
    const Grid grid = {2, 2, {1, 2, 1, 2}, {1, 1, 2, 2}, {0, 1, 2, 3}};
    const ContourChart chart(grid, PlotMethod::ContourLines);
    // Lines get a pure red, which HasColorNear can look for.
    chart.Set({{QCP_nBAR3DEDGECOLOR, 0x0000FF}});
    chart.SetNumber(QCP_dCONTOURSTEP, 1);
    ASSERT_TRUE(chart.Build());
    const RgbImage image = chart.Picture();
    const auto isLine = [&](double x, double y) { return HasColorNear(image, chart.Place(x, y), 0x0000FF); };
    EXPECT_TRUE(isLine(1.99, 1.005));
    EXPECT_TRUE(isLine(1.5, 1.25)); // halfway to (1, 1.5)
    EXPECT_TRUE(isLine(1.5, 1.75)); // from (1, 2) to (2, 1.5)
    // Heights here are 0.5 and, in the next check, 1.5: halfway between levels, where no line may
    // pass.
    EXPECT_FALSE(isLine(1.3, 1.1));
    EXPECT_FALSE(isLine(1.5, 1.5));
}

// Neither the order in which a host names cells nor what the menu offers changes the picture.
TEST(Contours, FollowTheDataAlone)
{
    constexpr int rows = 4, columns = 6;
    const auto hill = [](int row, int column) {
        return Node{column + 1., row + 1., 10 * std::sin(column / 2.0) * (row + 1)};
    };
    for (PlotMethod method : {PlotMethod::ContourLines, PlotMethod::ContourColors}) {
        const ContourChart chart(MakeGrid(rows, columns, hill), method);
        ASSERT_TRUE(chart.Build());
        const RgbImage image = chart.Picture();
        // Asks in the middle of a cell, not at a node. A missing prompt becomes an empty text,
        // which the check below rejects; otherwise two missing prompts would count as equal.
        const auto prompt = [&] {
            return chart.Chart().GetPointPromptText(chart.Place(3.5, 2.5)).value_or("");
        };
        const std::string said = prompt();
        EXPECT_FALSE(said.empty());
        chart.Set({{QCP_nALLOWCONTOURCOLORS, 0}});
        ASSERT_TRUE(chart.Build());
        EXPECT_TRUE(chart.Picture().Pixels == image.Pixels) << "not offered: " << int(method);
        // The setting before stays in force, so this picture is compared with both changes made.
        chart.Set({{QCP_nSUBSETBYPOINT, 0}});
        ASSERT_TRUE(chart.Build());
        EXPECT_TRUE(chart.Picture().Pixels == image.Pixels) << "point by point: " << int(method);
        EXPECT_EQ(prompt(), said);
    }
}

// Ranges and steps that lead nowhere, holes, and a host that stops the drawing.
TEST(Contours, EndWhateverTheyAreAskedFor)
{
    const float nan = std::numeric_limits<float>::quiet_NaN();
    // Near 100000 neighbouring floats are about 0.0078 apart, so adding 0.002 to one changes
    // nothing and a loop over levels might not end. A step of 1e-9 up to 1e9 would mean 1e18
    // levels, more than an int can count.
    const struct {
        double Step;
        std::vector<float> Heights;
        int Stopped = 0;
    } cases[] = {
        {0.002, {100000, 100000.05f, 100000, 100000.05f}},
        {1e-9, {0, 1, 2, 1e9f}},
        {-1, {1, 2, 3, 4}},
        {nan, {1, 2, 3, 4}},
        {1, {nan, 2, 3, 4}},
        {1, {5, 5, 5, 5}},
        {0, {1, 2, 3, 4}, 1},
    };
    for (const auto &test : cases) {
        for (PlotMethod method : {PlotMethod::ContourLines, PlotMethod::ContourColors}) {
            // A single cell is enough: what matters is that Build returns, and with success.
            const ContourChart chart({2, 2, {1, 2, 1, 2}, {1, 1, 2, 2}, test.Heights}, method);
            chart.SetNumber(QCP_dCONTOURSTEP, test.Step);
            chart.Set({{QCP_nSTOPPLOTTING, test.Stopped}, {QCP_nINCLUDEDATALABELS, 1}});
            EXPECT_TRUE(chart.Build()) << test.Step;
        }
    }
}

// Bands have the numbers of subsets, but not their symbols and lines.
TEST(Contours, LegendsHaveABoxForEachBand)
{
    const Grid slope = MakeGrid(4, 5, [](int row, int column) {
        return Node{column + 1.0, row + 1.0, row + column + 1.0};
    });
    // Each of these settings can give some of the four rows a method of their own, which must not
    // reach the legend entries of bands with the same numbers.
    for (int setting : {QCP_nCOMPARISONSUBSETS, QCP_nRIGHTAXISSUBSETS, QCP_naSUBSETMETHODS}) {
        const ContourChart chart(slope, PlotMethod::ContourColors);
        chart.Set({{QCP_nSHOWLEGEND, 1}, {QCP_nCOMPARISONMETHOD, int(PlotMethod::PointsLine)}});
        if (setting != QCP_naSUBSETMETHODS) {
            chart.Set({{setting, 2}});
        } else {
            // They count in place of the axis's method.
            const unsigned methods[] = {24, 17, 0, 0};
            QCvset(chart.Handle, QCP_naSUBSETMETHODS, methods, 4);
            // The axis itself now asks for a plain line, so contours can come only from the
            // methods of the subsets.
            chart.Set({{QCP_nAXISMETHOD, int(PlotMethod::Line)}});
        }
        ASSERT_TRUE(chart.Build());
        // There are four rows, so more than four entries show that the legend lists bands.
        EXPECT_GT(chart.Chart().LegendItems.size(), 4u);
        for (const LegendItem &item : chart.Chart().LegendItems)
            EXPECT_EQ(item.Sample, 0) << setting << ", band " << item.Id;
    }
}

// Their bands are listed where the names of the subsets stand in other charts.
TEST(Contours, GiveTheNamesOfSubsetsBack)
{
    const Grid slope = MakeGrid(4, 5, [](int row, int column) {
        return Node{column + 1.0, row + 1.0, row + column + 1.0};
    });
    // The second chart starts as a plain line chart without names; whatever it shows of them later
    // must come from the stored state.
    const ContourChart chart(slope, PlotMethod::ContourColors), loaded(slope, PlotMethod::Line);
    const unsigned order[] = {2, 0};
    QCvset(chart.Handle, QCP_szaSUBSETLABELS, "North\tSouth\tEast\tWest", 4);
    QCvset(chart.Handle, QCP_naLEGENDSUBSETS, order, 2);
    chart.Set({{QCP_nSHOWLEGEND, 1}});
    ASSERT_TRUE(chart.Build());
    // Heights run from 1 to 8, and the first band is half a unit high. While contours are shown,
    // its range stands in place of "North".
    EXPECT_EQ(chart.Chart().SubsetLabels.GetAt(0), "1.0 to 1.5");
    // A name that the host sets while bands are listed has to survive the next Build, and to
    // replace "South" once the subsets return.
    QCvsetcell(chart.Handle, QCP_szaSUBSETLABELS, 1, "Centre");
    ASSERT_TRUE(chart.Build());
    EXPECT_EQ(chart.Chart().SubsetName(1), "Centre");

    HGLOBAL state = 0;
    unsigned size = 0;
    ASSERT_TRUE(QCstore(chart.Handle, &state, &size));
    ASSERT_TRUE(QCload(loaded.Handle, &state));
    // The memory is freed here, after loading, so the loaded chart may not depend on it later.
    GlobalFree(state);
    // Leaving the contours must bring back names and legend order, in the chart that had them as
    // well as in the one that was loaded while bands were shown.
    for (const ContourChart *shown : {&chart, &loaded}) {
        shown->Set({{QCP_nAXISMETHOD, int(PlotMethod::Line)}});
        ASSERT_TRUE(shown->Build());
        EXPECT_EQ(shown->Chart().SubsetLabels.GetTabbed(), "North\tCentre\tEast\tWest\t");
        EXPECT_EQ(shown->Chart().LegendSubsets, NCUIntArray({2, 0}));
    }
}
