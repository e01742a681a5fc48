// The box in space without any drawing: places on the image, polygons of the data, and what hides what.
#include "types/graph3d/BoxRanges.h"
#include "types/graph3d/BoxTicks.h"
#include "types/graph3d/Faces.h"
#include "types/graph3d/Mesh.h"
#include "types/graph3d/SGraph3D.h"
#include "types/graph3d/Surface.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>
#include <random>
#include <set>

namespace {

// Neither the left nor the top edge is 0, and width and height differ (600 by 500), so a view that
// forgets the offset or mixes up the two directions fails the tests below.
constexpr RECT Area = {100, 50, 700, 550};

// A chart of this many subsets and points with values of a function of both.
template <typename Function> void Fill(SGraph3D &chart, int subsets, int points, const Function &value)
{
    // Both counts have to fit the arrays: X becomes the number of the point, Z that of the subset,
    // and Y the given value. Callers that want other places overwrite them afterwards, before
    // Reinitialize makes the mesh.
    chart.SubsetCount = subsets;
    chart.PointCount = points;
    const CellBlock cells = {subsets, points};
    for (NCFloatArray &data : chart.DataArrays)
        data.SetSize(subsets * points);
    for (int s = 0; s < subsets; ++s) {
        for (int p = 0; p < points; ++p) {
            const int cell = int(cells.Index(s, p));
            chart.DataArrays[DataX].SetAt(cell, float(p));
            chart.DataArrays[DataY].SetAt(cell, float(value(s, p)));
            chart.DataArrays[DataZ].SetAt(cell, float(s));
        }
    }
}

} // namespace

TEST(BoxView, HoldsTheBoxAtEveryAngleAndHeight)
{
    for (int height = -50; height <= 50; height += 10) {
        // The extremes are gathered over all 72 angles of one height. A single view may leave room
        // at the sides; what has to fill Area is the whole turn. The start values lie far outside
        // any image, so the first corner replaces them.
        double left = 1e9, right = -1e9, top = 1e9, bottom = -1e9;
        for (int angle = 0; angle < 360; angle += 5) {
            const BoxView view(angle, height, -25, Area);
            for (int corner = 0; corner < 8; ++corner) {
                // The three bits of the number choose the end on each axis: corner 5 is binary
                // 101, so X and Z are at BoxEnd and Y is at -BoxEnd.
                const auto at = view.PlaceOf({corner & 1 ? BoxEnd : -BoxEnd, corner & 2 ? BoxEnd : -BoxEnd,
                                              corner & 4 ? BoxEnd : -BoxEnd});
                left = std::min(left, at.X);
                right = std::max(right, at.X);
                top = std::min(top, at.Y);
                bottom = std::max(bottom, at.Y);
            }
        }
        SCOPED_TRACE(height);
        // Across, 3 pixels are allowed: the angle at which a corner reaches farthest to the side
        // can lie between two steps of 5 degrees. Up and down, the extreme belongs to a corner
        // that points at the eye, at 45 degrees, which is one of the steps.
        EXPECT_NEAR(left, Area.left, 3);
        EXPECT_NEAR(right, Area.right, 3);
        EXPECT_NEAR(top, Area.top, 0.01);
        EXPECT_NEAR(bottom, Area.bottom, 0.01);
    }
}

TEST(BoxView, ShowsTheBoxAsHostsKnowIt)
{
    // Quarter and raised each differ from front in one argument, so a comparison shows the effect
    // of the angle or of the height alone.
    const BoxView front(0, 0, -25, Area), quarter(90, 0, -25, Area), raised(0, 30, -25, Area);
    const auto middle = front.PlaceOf({});
    // X runs to the left, Y up, and what has a high Z is near and therefore large.
    EXPECT_LT(front.PlaceOf({5, 0, 0}).X, middle.X);
    EXPECT_LT(front.PlaceOf({0, 5, 0}).Y, middle.Y);
    // Y of the image grows downwards, so the middle minus a place is its height above the middle
    // in pixels. The same 5 units of the box have to be taller at Z 5 than at Z -5.
    EXPECT_GT(middle.Y - front.PlaceOf({0, 5, 5}).Y, middle.Y - front.PlaceOf({0, 5, -5}).Y);
    // A quarter turn brings Z to the left and low X values to the front.
    EXPECT_LT(quarter.PlaceOf({0, 0, 5}).X, middle.X);
    // The eye itself is turned: 25 units away as before, but now on the side of low X values.
    EXPECT_NEAR(quarter.Eye().X, -25, 1e-9);
    // From above, the near edge of the floor lies lower.
    EXPECT_GT(raised.PlaceOf({0, -10, 10}).Y, raised.PlaceOf({0, -10, -10}).Y);
    // A nearer eye sees a larger box at the same place.
    const BoxView near(0, 30, -20, Area);
    EXPECT_NEAR(near.PlaceOf({}).Y, raised.PlaceOf({}).Y, 1e-9);
    EXPECT_LT(near.PlaceOf({10, 0, 0}).X, raised.PlaceOf({10, 0, 0}).X);
    // One in the box, or nowhere, does not divide by zero.
    for (double depth : {0.0, -10.0, double(NAN), double(INFINITY)}) {
        const auto at = BoxView(45, 20, depth, Area).PlaceOf({10, 10, 10});
        EXPECT_TRUE(std::isfinite(at.X) && std::isfinite(at.Y)) << depth;
    }
}

TEST(Mesh, HasPolygonsForAllCells)
{
    // An open surface has one polygon between four neighbouring cells: 10 by 10 gives 9 * 9 = 81.
    // A closed one adds one for each piece of the rim: 4 * 9 = 36 more, 117 in all; for 2 by 5 it
    // is 4 + 2 * (1 + 4) = 14. With one subset or one point there is no area, and so no rim
    // either.
    const struct {
        int Subsets, Points, Closed;
        size_t Polygons;
    } cases[] = {{10, 10, 0, 81}, {10, 10, 1, 117}, {2, 2, 1, 5}, {2, 5, 1, 14}, {1, 10, 1, 0}, {7, 1, 0, 0}};
    for (const auto &c : cases) {
        SGraph3D chart;
        Fill(chart, c.Subsets, c.Points, [](int s, int p) { return s * p; });
        chart.ClosedSurface = c.Closed;
        chart.Reinitialize();
        EXPECT_EQ(chart.DataPolygons.Polygons.size(), c.Polygons) << c.Subsets << 'x' << c.Points;
        EXPECT_EQ(chart.PolyMode, Surface);
    }
    // The counts promise 90000 cells, but no array is filled. Instead of 299 * 299 polygons one is
    // expected, and none for bars. The second Reinitialize works on the same chart, so the polygon
    // of the first must be gone.
    SGraph3D withoutData;
    withoutData.SubsetCount = withoutData.PointCount = 300;
    withoutData.Axes[DataY].NullValue = -1;
    withoutData.Reinitialize();
    EXPECT_EQ(withoutData.DataPolygons.Polygons.size(), 1u);
    withoutData.PolyMode = Bars;
    withoutData.Reinitialize();
    EXPECT_EQ(withoutData.DataPolygons.Polygons.size(), 0u);
}

// Nearer ones would hide the box.
TEST(Mesh, LeavesOutCellsBesideTheBox)
{
    SGraph3D chart;
    Fill(chart, 10, 10, [](int s, int p) { return s * p; });
    for (const auto &[axis, low, high] : {std::tuple{DataX, 3, 6}, {DataZ, 0, 4}}) {
        // In mode 3 both ends of the axis come from ManualMin and ManualMax.
        constexpr int fixed = 3;
        chart.Axes[axis].RangeMode = fixed;
        chart.Axes[axis].ManualMin = low;
        chart.Axes[axis].ManualMax = high;
    }
    chart.Reinitialize();
    // Sets, because many polygons share a row or a column. A cell in row r reaches from Z r to r +
    // 1, so with a range of 0 to 4 the last one is row 3: row 4 would touch the box with its edge
    // only. In the same way 3 to 6 leaves columns 3, 4 and 5.
    std::set<int> rows, columns;
    for (const Polygon3D &polygon : chart.DataPolygons.Polygons) {
        rows.insert(CellOf(polygon).Row);
        columns.insert(CellOf(polygon).Column);
    }
    EXPECT_EQ(rows, (std::set{0, 1, 2, 3}));
    EXPECT_EQ(columns, (std::set{3, 4, 5}));
}

// Whatever order a host uses for single cells.
TEST(Mesh, ReadsRowsOfSubsets)
{
    for (int subsetMajor : {0, 1}) {
        SGraph3D chart;
        // With 10 * s + p the height tells which cell it came from: 23 can only be subset 2, point
        // 3. A mesh that exchanges subsets and points would show 32 there.
        Fill(chart, 3, 5, [](int s, int p) { return 10 * s + p; });
        chart.SubsetMajorCells = subsetMajor;
        chart.Reinitialize();
        for (const Polygon3D &polygon : chart.DataPolygons.Polygons) {
            const MeshCell cell = CellOf(polygon);
            const BoxAxis &y = chart.Axes[DataY];
            // The corners go round the polygon, as pairs of steps in subset and point. For row 1
            // and column 2, corner 2 is one further in both, so its height must be that of 10 * 2
            // + 3 = 23.
            for (const auto &[corner, subset, point] : {std::tuple{0, 0, 0}, {1, 1, 0}, {2, 1, 1}, {3, 0, 1}})
                EXPECT_NEAR(CornerOf(polygon, corner).Y,
                            InBox(y, 10 * (cell.Row + subset) + cell.Column + point), 1e-4);
        }
    }
}

// Missing values leave no bar, and negative ones hang from zero.
TEST(Mesh, BarsStandOnTheirBase)
{
    for (int fromZero : {0, 1}) {
        SGraph3D chart;
        chart.PolyMode = Bars;
        chart.BarsFromZero = fromZero;
        chart.Axes[DataY].NullValue = 99;
        Fill(chart, 1, 3, [](int, int p) { return p == 0 ? -5 : p == 1 ? 99 : 5; });
        chart.Reinitialize();
        const BoxAxis &y = chart.Axes[DataY];
        // Two bars of six sides each; the 99 in the middle adds none. This has to stop the test,
        // since heights reads polygons 6 to 11 without looking at the size.
        ASSERT_EQ(chart.DataPolygons.Polygons.size(), 12u);
        const double zero = InBox(y, 0), base = fromZero ? zero : -BoxEnd;
        // Puts the heights of all 24 corners of a bar into a set. A proper bar leaves exactly two,
        // its end and its base. They are compared without tolerance, so the expected ones are
        // rounded to float as well.
        const auto heights = [&](size_t first) {
            std::set<float> found;
            for (size_t i = first; i < first + 6; ++i) {
                for (int corner = 0; corner < 4; ++corner)
                    found.insert(chart.DataPolygons.Polygons[i].Vertex[corner][1]);
            }
            return found;
        };
        EXPECT_EQ(heights(0), (std::set{float(InBox(y, -5)), float(base)}));
        EXPECT_EQ(heights(6), (std::set{float(InBox(y, 5)), float(base)}));
    }
}

TEST(Scatter, DrawsTheLastSubsetsInAnotherWay)
{
    SGraph3D chart;
    Fill(chart, 3, 5, [](int s, int p) { return 10 * s + p; });
    // Pairs of the count a host wants and the count it gets, with three subsets in the chart. All
    // three may be asked for, but 4 gives none rather than 3, and so do negative counts. INT_MIN
    // is there because its negative does not fit an int.
    constexpr std::pair<int, int> cases[] = {{0, 0}, {2, 2}, {3, 3}, {4, 0}, {-1, 0}, {INT_MIN, 0}};
    for (const auto &[wanted, found] : cases) {
        chart.AltMethodSubsetCount = wanted;
        chart.Reinitialize();
        EXPECT_EQ(chart.AltMethodSubsets.GetSize(), found) << wanted;
        // Subset 2 is the last of the three, so it belongs to every list that is not empty.
        EXPECT_EQ(chart.AltMethodSubsets.Contains(2), found > 0);
    }
}

// A power of ten belongs to the data or to the host, not to data of the past.
TEST(BoxRanges, PowersOfTenEndWithTheLargeValues)
{
    SGraph3D chart;
    // The calls share one chart on purpose: each finds the exponent that the one before has left.
    // Their order matters, as 0 after 6 and 0 after -3 prove that nothing stays behind.
    const auto exponentWith = [&](double largest, int forced) {
        // s + p goes up to 4, so the largest value is 4e6 for 1e6, which gives the power 6, and
        // 4e-6 for 1e-6, which gives -6.
        Fill(chart, 3, 3, [=](int s, int p) { return largest * (s + p); });
        // A setting of 0 leaves the choice to the data; others are taken as they are.
        chart.Axes[DataY].ExponentSetting = forced;
        chart.Reinitialize();
        return chart.Axes[DataY].Exponent;
    };
    EXPECT_EQ(exponentWith(1e6, 0), 6);
    EXPECT_EQ(exponentWith(1, 0), 0);
    EXPECT_EQ(exponentWith(1, -3), -3);
    EXPECT_EQ(exponentWith(1, 0), 0);
    EXPECT_EQ(exponentWith(1e-6, 0), -6);
    chart.ExponentScaling = 0;
    EXPECT_EQ(exponentWith(1e6, 0), 0);
}

TEST(BoxRanges, FixedEndsMayBeExchanged)
{
    SGraph3D chart;
    Fill(chart, 3, 3, [](int s, int p) { return s + p; });
    for (BoxAxis &axis : chart.Axes) {
        axis.RangeMode = 3;
        axis.ManualMin = 20;
        axis.ManualMax = 1;
    }
    chart.Reinitialize();
    for (const BoxAxis &axis : chart.Axes) {
        EXPECT_EQ(axis.DrawnSpan.Min, 1);
        EXPECT_EQ(axis.DrawnSpan.Max, 20);
    }
}

// A tick for each place would take all memory.
TEST(BoxRanges, FixedOnesHaveRoomForAnyNumberOfBars)
{
    // Up to 8192 places have a tick each. Beyond that the numbers fit a step that doubles until no
    // more than 8192 are left: 10000 places at step 2 give 5000, and 1e7 at step 2048 give 4882.8,
    // rounded up to 4883.
    const struct {
        double Places;
        size_t Ticks;
    } cases[] = {{20, 20}, {8192, 8192}, {10000, 5000}, {1e7, 4883}};
    for (const auto &c : cases) {
        SGraph3D chart;
        Fill(chart, 3, 3, [](int s, int p) { return s + p; });
        chart.PolyMode = 2;
        chart.Axes[DataX].RangeMode = 3;
        // The places count from 0, so 20 of them end at 19.
        chart.Axes[DataX].ManualMax = c.Places - 1;
        chart.Reinitialize();
        EXPECT_EQ(TicksOf(chart, DataX).size(), c.Ticks) << c.Places;
    }
}

// Whatever a ray from the eye meets first must be drawn last. Checked on uneven grids, whose cells have no
// order by distance.
TEST(Faces, NearerOnesComeLater)
{
    // A fixed seed repeats the same grids and rays, so a failure can be seen again. Steps of at
    // least 0.1 keep neighbours from falling on one place, and steps up to 5 make cells of very
    // different widths.
    std::mt19937 random(11);
    std::uniform_real_distribution<float> step(0.1f, 5), height(0, 10), side(0, 1);
    for (int kind : {Surface, Bars}) {
        for (int round = 0; round < 12; ++round) {
            SGraph3D chart;
            chart.PolyMode = kind;
            Fill(chart, 8, 9, [&](int, int) { return height(random); });
            std::vector<float> xs = {0}, zs = {0};
            // The data may run either way on both axes. Rounds 0 to 3 already have all four
            // combinations: both down, both up, only X down, only Z down.
            const float xWay = round % 2 ? 1 : -1, zWay = round % 3 ? 1 : -1;
            for (int i = 0; i < 9; ++i) {
                xs.push_back(xs.back() + xWay * step(random));
                zs.push_back(zs.back() + zWay * step(random));
            }
            for (int s = 0; s < 8; ++s) {
                for (int p = 0; p < 9; ++p) {
                    // Replaces the even places that Fill has written, subset by subset with nine
                    // points each. This must come before Reinitialize, which makes the polygons
                    // from them.
                    chart.DataArrays[DataX].SetAt(s * 9 + p, xs[size_t(p)]);
                    chart.DataArrays[DataZ].SetAt(s * 9 + p, zs[size_t(s)]);
                }
            }
            chart.Reinitialize();
            // Over the twelve rounds the angle runs from 0 to 341 and the height from -50 to 49,
            // so the eye also looks from below.
            const BoxView view(round * 31, round * 9 - 50, -25, Area);
            const BoxPoint eye = view.Eye();
            const std::vector<Face> faces =
                FacesFromBack(chart.DataPolygons, view, {.HideBacks = kind == Bars, .IsGrid = true});
            // Turns the list round: for each polygon its position in the order of drawing, or -1
            // if it was left out. Those with -1 are skipped below, such as the backs of bars.
            std::vector<int> order(chart.DataPolygons.Polygons.size(), -1);
            for (int i = 0; i < int(faces.size()); ++i)
                order[size_t(faces[size_t(i)].Polygon)] = i;

            // A triangle of a polygon and the distance at which a ray meets it; nothing beside it.
            const auto meet = [&](const BoxPoint &to, const BoxPoint &a, const BoxPoint &b,
                                  const BoxPoint &c) {
                // The direction is not brought to length 1, so a distance of 1 means the point
                // aimed at. All hits of one ray share this measure, which is enough to compare
                // them.
                const double d[3] = {to.X - eye.X, to.Y - eye.Y, to.Z - eye.Z};
                const double e1[3] = {b.X - a.X, b.Y - a.Y, b.Z - a.Z},
                             e2[3] = {c.X - a.X, c.Y - a.Y, c.Z - a.Z};
                const double t[3] = {eye.X - a.X, eye.Y - a.Y, eye.Z - a.Z};
                const auto cross = [](const double(&u)[3], const double(&v)[3], double(&r)[3]) {
                    r[0] = u[1] * v[2] - u[2] * v[1];
                    r[1] = u[2] * v[0] - u[0] * v[2];
                    r[2] = u[0] * v[1] - u[1] * v[0];
                };
                const auto dot = [](const double(&u)[3], const double(&v)[3]) {
                    return u[0] * v[0] + u[1] * v[1] + u[2] * v[2];
                };
                double p[3], q[3];
                cross(d, e2, p);
                const double det = dot(e1, p);
                cross(t, e1, q);
                // Solves eye + at * d = a + u * e1 + v * e2. The ray meets the triangle if u and v
                // are positive and their sum is below 1. A det of 0, for a ray along the plane,
                // yields infinity or NaN here, and the check of det then returns -1.
                const double u = dot(t, p) / det, v = dot(d, q) / det;
                constexpr double inside = 0.01; // hits at an edge say nothing
                return std::abs(det) > 1e-9 && u > inside && v > inside && u + v < 1 - inside
                           ? dot(e2, q) / det
                           : -1;
            };
            for (int ray = 0; ray < 300; ++ray) {
                // Within braces the three draws happen from left to right, so the same seed gives
                // the same ray. Each coordinate lies between -10 and 10.
                const BoxPoint to = {20 * side(random) - 10, 20 * side(random) - 10, 20 * side(random) - 10};
                std::vector<std::pair<double, int>> hits;
                for (int i = 0; i < int(order.size()); ++i) {
                    const Polygon3D &polygon = chart.DataPolygons.Polygons[size_t(i)];
                    // Bent quads are no planes: only their common part counts, as two triangles.
                    for (int half : {1, 2}) {
                        // The halves are the corners 0, 1, 2 and 0, 2, 3. The distance is -1 for a
                        // miss and also negative for what lies behind the eye, so one check drops
                        // both.
                        const double at = meet(to, CornerOf(polygon, 0), CornerOf(polygon, half),
                                               CornerOf(polygon, half + 1));
                        if (at > 0 && order[size_t(i)] >= 0)
                            hits.push_back({at, order[size_t(i)]});
                    }
                }
                std::sort(hits.begin(), hits.end());
                // The hits are sorted from near to far, so the positions must not rise. Equal ones
                // are allowed, because a ray can meet both halves of one bent quad.
                for (size_t i = 1; i < hits.size(); ++i)
                    EXPECT_GE(hits[i - 1].second, hits[i].second) << "kind " << kind << ", round " << round;
            }
        }
    }
}

TEST(Faces, LightComesFromTheFront)
{
    SGraph3D chart;
    Fill(chart, 2, 2, [](int, int) { return 5; });
    chart.Reinitialize();
    const BoxView above(0, 40, -25, Area), below(0, -40, -25, Area);
    const auto shade = [&](const BoxView &view, bool hideBacks) {
        const std::vector<Face> faces = FacesFromBack(chart.DataPolygons, view, {.HideBacks = hideBacks});
        // Shades of drawn faces start at 1, so 0 can stand for a face that was left out.
        return faces.empty() ? 0 : faces[0].Shade;
    };
    EXPECT_EQ(shade(above, true), 1); // level: the light only passes over it
    EXPECT_EQ(shade(below, true), 0);
    EXPECT_EQ(shade(below, false), 1);

    // A COLORREF holds red in its lowest byte, so 0x0000FF is red. Towards white, level 0 keeps
    // the colour and 31 reaches white. Otherwise the colour is only darkened: 255 becomes 153 at
    // level 0, which is 60 percent, and 217 at level 31, about 85. Black stays black.
    const struct {
        COLORREF Color;
        int Level;
        bool White;
        COLORREF Shaded;
    } cases[] = {{0x204060, 0, true, 0x204060},  {0x204060, 31, true, 0xFFFFFF},
                 {0x0000FF, 0, false, 0x000099}, {0x0000FF, 31, false, 0x0000D9},
                 {0x000000, 31, false, 0},       {0x808080, 0, false, 0x4C4C4C}};
    for (const auto &c : cases)
        EXPECT_EQ(ShadedColor(c.Color, c.Level, c.White), c.Shaded) << std::hex << c.Color << ' ' << c.Level;
}

// Hosts hand in any polygons; each is left out or drawn once, in the same order every time.
TEST(Faces, TakeAnyPolygons)
{
    std::mt19937 random(5);
    PolygonList list;
    const float odd[] = {NAN, INFINITY, -INFINITY, 3e38f, 0, 1, -7};
    for (int i = 0; i < 500; ++i) {
        Polygon3D polygon = {};
        for (auto &corner : polygon.Vertex) {
            // About one place in five comes from the odd values, the rest are whole numbers from
            // -10 to 9. The cast comes before the subtraction, since the random numbers are
            // unsigned and would wrap below 0.
            for (float &place : corner)
                place = random() % 5 ? float(random() % 20) - 10 : odd[random() % std::size(odd)];
        }
        // Gives -1 to 5, so there are also counts that no polygon can have.
        polygon.VertexCount = int(random() % 7) - 1;
        polygon.Flags = uint32_t(random());
        list.Polygons.push_back(polygon);
    }
    const BoxView view(30, 20, -25, Area);
    for (bool grid : {false, true}) {
        const std::vector<Face> faces = FacesFromBack(list, view, {.IsGrid = grid});
        std::set<int> drawn;
        for (const Face &face : faces) {
            EXPECT_TRUE(IsPolygon(list.Polygons[size_t(face.Polygon)]));
            // The second part of what insert returns is false if the polygon was there already.
            // Together with the count at the end this proves that the faces are exactly those
            // polygons that IsPolygon accepts.
            EXPECT_TRUE(drawn.insert(face.Polygon).second);
            EXPECT_TRUE(face.Shade >= 1 && face.Shade <= 31);
        }
        EXPECT_EQ(int(drawn.size()), std::count_if(list.Polygons.begin(), list.Polygons.end(), IsPolygon));
    }
}
