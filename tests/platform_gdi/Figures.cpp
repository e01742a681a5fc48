// Which pixels belong to lines, polygons and the other figures.
#include "Canvas.h"

#include <cmath>
#include <limits>
#include <random>

namespace {

// Each case draws on a white canvas of its own and the whole surface is compared as text, '#' for
// a drawn pixel and '.' for an empty one, so a stray pixel fails a case just as a missing one
// does. Pens and brushes chosen in one case cannot reach the next.
TEST(Figures, OwnTheirLeftAndUpperEdges)
{
    struct Case {
        const char *Name;
        std::function<void(DeviceContext &)> Draw;
        // Four rows of six characters, each ended by a line break, because the loop below asks for
        // exactly 6 by 4 pixels.
        const char *Picture;
    };
    const Case cases[] = {
        {"a line leaves out its last pixel",
         [](DeviceContext &dc) {
             dc.MoveTo(0, 0);
             dc.LineTo(4, 0);
             // The end is left out in upward lines too: from (5, 3) to (5, 0) the rows 3, 2 and 1
             // are drawn and row 0 stays empty.
             dc.MoveTo(5, 3);
             dc.LineTo(5, 0);
             // A line that ends where it starts has no pixels at all, so column 1 stays empty in
             // the last row.
             dc.MoveTo(1, 3);
             dc.LineTo(1, 3);
         },
         "####..\n"
         ".....#\n"
         ".....#\n"
         ".....#\n"},
        {"corners of a polyline are drawn",
         [](DeviceContext &dc) {
             // Each piece leaves out its end, but the next one starts there, so (3, 0) and (3, 3)
             // are set. Only the end of the last piece, (0, 3), is missing.
             dc.Polyline(std::vector<POINT>{{0, 0}, {3, 0}, {3, 3}, {0, 3}});
         },
         "####..\n"
         "...#..\n"
         "...#..\n"
         ".###..\n"},
        {"strokes do not meet",
         [](DeviceContext &dc) {
             // Points are taken in pairs. Nothing connects (3, 0) with (1, 3), and each pair loses
             // its own end: the last one, from (5, 0) to (5, 2), draws rows 0 and 1 only.
             dc.Strokes(std::vector<POINT>{{0, 0}, {3, 0}, {1, 3}, {5, 3}, {5, 0}, {5, 2}});
         },
         "###..#\n"
         ".....#\n"
         "......\n"
         ".####.\n"},
        {"a rectangle in any order of its corners",
         [](DeviceContext &dc) {
             dc.SelectBrush(Brush::Hollow());
             // The corners are put in order first. Left 1 and right 5 then give columns 1 to 4,
             // upper 0 and lower 4 give rows 0 to 3.
             dc.Rectangle(5, 4, 1, 0);
         },
         ".####.\n"
         ".#..#.\n"
         ".#..#.\n"
         ".####.\n"},
        {"without a pen it is one smaller",
         [](DeviceContext &dc) {
             dc.SelectPen({Pen::Null});
             dc.SelectBrush(Brush::Solid(Black));
             // The same box as above now covers columns 1 to 3 and rows 0 to 2: the right and
             // lower edges that a pen would have drawn are not filled by the brush.
             dc.Rectangle(1, 0, 5, 4);
         },
         ".###..\n"
         ".###..\n"
         ".###..\n"
         "......\n"},
        {"a filled area",
         [](DeviceContext &dc) {
             // Unlike a rectangle without a pen, a filled area loses nothing beyond its right and
             // lower edges: 4 - 1 = 3 columns and 3 - 1 = 2 rows, with the corners in any order.
             dc.FillRect({4, 3, 1, 1}, Brush::Solid(Black));
         },
         "......\n"
         ".###..\n"
         ".###..\n"
         "......\n"},
        {"an ellipse touches its box",
         [](DeviceContext &dc) {
             dc.SelectBrush(Brush::Solid(Black));
             dc.Ellipse(0, 0, 6, 4);
         },
         ".####.\n"
         "######\n"
         "######\n"
         ".####.\n"},
        {"a wide line has its width",
         [](DeviceContext &dc) {
             // A width of 2 cannot lie evenly around row 2, so the rows are 1 and 2, the extra one
             // above. The line starts and ends far outside, which keeps the shape of its ends out
             // of the picture.
             dc.SelectPen({Pen::Solid, 2, Black});
             dc.MoveTo(-5, 2);
             dc.LineTo(20, 2);
         },
         "......\n"
         "######\n"
         "######\n"
         "......\n"},
        {"a polygon without a pen",
         [](DeviceContext &dc) {
             dc.SelectPen({Pen::Null});
             dc.SelectBrush(Brush::Solid(Black));
             // Here the box from (1, 0) to (5, 3) is filled in its full 4 by 3 pixels. A polygon
             // must not get the reduction by one that a rectangle has without a pen.
             dc.Polygon(std::vector<POINT>{{1, 0}, {5, 0}, {5, 3}, {1, 3}});
         },
         ".####.\n"
         ".####.\n"
         ".####.\n"
         "......\n"},
    };
    for (const Case &c : cases) {
        Canvas canvas(6, 4);
        c.Draw(*canvas);
        EXPECT_EQ(canvas.Picture(6, 4), c.Picture) << c.Name;
    }
}

// Every step along the longer side, the nearest pixel across it.
std::vector<POINT> LinePixels(POINT from, POINT to)
{
    std::vector<POINT> pixels;
    // The distance between two int coordinates can be twice as large as an int holds, so it is
    // widened before the subtraction.
    const int64_t dx = int64_t(to.x) - from.x, dy = int64_t(to.y) - from.y;
    const int64_t steps = std::max(std::abs(dx), std::abs(dy));
    auto rounded = [&](int64_t length, int64_t step) {
        // Rounds length * step / steps to the nearest number, halves upwards. From (0, 0) to (4,
        // 2) step 1 lies at 0.5 and gives floor(8 / 8) = 1; with a length of -2 it lies at -0.5
        // and gives 0. An integer division would cut towards zero and turn the -1 of step 2 into
        // 0.
        return int(std::floor((2.0L * length * step + steps) / (2.0L * steps)));
    };
    // Stops before the end, which a line leaves out. When both points are the same, steps is 0 and
    // the division in rounded is never reached.
    for (int64_t i = 0; i < steps; ++i)
        pixels.push_back({from.x + rounded(dx, i), from.y + rounded(dy, i)});
    return pixels;
}

TEST(Lines, TakeTheNearestPixelsHoweverTheyAreCut)
{
    std::mt19937 random(7);
    // With 40 both ends lie on the surface, between 10 and 90. With 60 they can lie just outside,
    // and with 3000 most of the line has to be cut away.
    for (const int reach : {40, 60, 3000}) {
        std::uniform_int_distribution<int> anywhere(50 - reach, 50 + reach);
        for (int i = 0; i < 300; ++i) {
            const POINT from = {anywhere(random), anywhere(random)},
                        to = {anywhere(random), anywhere(random)};
            // Left and upper edges are at most 59, right and lower ones at least 60, so the area
            // is never empty, but it may reach beyond the 100 pixels of the surface.
            const RECT clip = {int(random() % 60), int(random() % 60), 60 + int(random() % 60),
                               60 + int(random() % 60)};
            Canvas canvas, expected;
            canvas->SetClipRect(clip);
            canvas->MoveTo(from.x, from.y);
            canvas->LineTo(to.x, to.y);
            // The expected pixels are computed for the whole line and selected afterwards. Cutting
            // a line must therefore not move its start and round anew from there, as that would
            // shift pixels along the rest of it.
            for (const POINT &pixel : LinePixels(from, to)) {
                if (pixel.x >= clip.left && pixel.x < clip.right && pixel.y >= clip.top &&
                    pixel.y < clip.bottom)
                    expected->SetPixel(pixel.x, pixel.y, Black);
            }
            ASSERT_EQ(canvas.Pixels(), expected.Pixels())
                << from.x << "," << from.y << " to " << to.x << "," << to.y;
        }
    }
}

// Long series have many points in each column of pixels.
TEST(Lines, OfCrowdedPointsLookLikeTheirPieces)
{
    std::mt19937 random(3);
    for (int run = 0; run < 60; ++run) {
        std::vector<POINT> points;
        // The divisor runs from 1 to 12 and is the number of points that share a column: with 12,
        // points 0 to 11 all lie at x = -5. Heights from -20 to 119 go beyond the surface at both
        // ends.
        for (int i = 0; i < 700; ++i)
            points.push_back({i / (1 + run % 12) - 5, int(random() % 140) - 20});
        // Every other series runs from right to left, since the pixel that a piece leaves out
        // depends on its direction.
        if (run % 2)
            std::reverse(points.begin(), points.end());
        Canvas whole, pieces;
        for (Canvas *canvas : {&whole, &pieces})
            (*canvas)->SetClipRect({run % 7, run % 5, 100 - run % 3, 100 - run % 9});
        whole->Polyline(points);
        // Each pair of neighbours is a line of its own. The end that one leaves out is the start
        // of the next, so together they have the pixels of the whole series, and the very last
        // point is missing in both.
        for (size_t i = 1; i < points.size(); ++i)
            pieces->Polyline(std::span(points).subspan(i - 1, 2));
        ASSERT_EQ(whole.Pixels(), pieces.Pixels()) << run;
    }
}

TEST(Lines, FromBeyondTheWorldCrossTheSurface)
{
    // The width and height between these two are 2^32 - 1, too much for an int, so any difference
    // taken in 32 bits overflows. The diagonal has equal coordinates throughout and must still
    // pass exactly through (70, 70).
    constexpr int most = std::numeric_limits<int>::max(), least = std::numeric_limits<int>::min();
    Canvas canvas;
    canvas->MoveTo(least, least);
    canvas->LineTo(most, most);
    // Three pixels around row 20 are rows 19 to 21, so the check at row 19 also shows that the
    // width survives the cutting.
    canvas->SelectPen({Pen::Solid, 3, Red1});
    canvas->MoveTo(least, 20);
    canvas->LineTo(most, 20);
    EXPECT_EQ(canvas.At(70, 70), Black);
    EXPECT_EQ(canvas.At(50, 19), Red1);
    canvas->SelectBrush(Brush::Solid(Blue1));
    canvas->Rectangle(least, least, most, most);
    canvas->Ellipse(least, least, most, most);
    canvas->Arc({least, least, most, most}, {least, 0}, {most, 0});
    // The last figure covers the whole surface and its red outline lies far away, so the count
    // sees its filling above all. The figures before it mainly have to come to an end with such
    // coordinates.
    canvas->Polygon(std::vector<POINT>{{least, least}, {most, least}, {most, most}, {least, most}});
    EXPECT_EQ(canvas.Count(Blue1), 100 * 100);
}

// How often a polygon goes around the middle of a pixel; edges on the middle itself count as left of it.
int Windings(const std::vector<POINT> &corners, int x, int y)
{
    int windings = 0;
    for (size_t i = 0; i < corners.size(); ++i) {
        const POINT a = corners[i], b = corners[(i + 1) % corners.size()];
        // Only edges with one end at or above the row and the other below it count: an edge from y
        // = 2 to y = 5 counts for rows 2, 3 and 4. Horizontal edges never do, and a corner that
        // two edges pass through is not counted twice.
        if ((a.y <= y) == (b.y <= y))
            continue;
        // The sign tells on which side of the edge the pixel lies, 0 being on it. For the edge
        // from (2, 0) to (2, 4), pixel (2, 1) gives 0 and counts, while pixel (1, 1) gives 4 and
        // does not.
        const int64_t side = int64_t(b.x - a.x) * (y - a.y) - int64_t(x - a.x) * (b.y - a.y);
        // Edges downwards add one, edges upwards take one away, and their test is reversed because
        // b.y - a.y is negative. In the square (0, 0), (4, 0), (4, 4), (0, 4), pixel (1, 1) has
        // only the upward edge on its left and gets -1.
        if (a.y < b.y ? side <= 0 : side >= 0)
            windings += a.y < b.y ? 1 : -1;
    }
    return windings;
}

TEST(Polygons, AreFilledByBothRules)
{
    std::mt19937 random(3);
    std::uniform_int_distribution<int> anywhere(-30, 130);
    for (int i = 0; i < 300; ++i) {
        std::vector<POINT> corners;
        // The count is drawn once, from 3 to 14 corners. With that many at random places the
        // polygons cross themselves, and only then do the two rules give different areas.
        for (size_t count = 3 + random() % 12; count > 0; --count)
            corners.push_back({anywhere(random), anywhere(random)});
        const int mode = i % 2 ? WINDING : ALTERNATE;
        Canvas canvas, expected;
        canvas->SelectPen({Pen::Null});
        canvas->SelectBrush(Brush::Solid(Black));
        canvas->SetPolyFillMode(mode);
        canvas->Polygon(corners);
        for (int y = 0; y < 100; ++y) {
            for (int x = 0; x < 100; ++x) {
                const int windings = Windings(corners, x, y);
                // The remainder of a negative odd number is -1 in C++, so it has to be compared
                // with 0 and not with 1.
                if (mode == WINDING ? windings != 0 : windings % 2 != 0)
                    expected->SetPixel(x, y, Black);
            }
        }
        ASSERT_EQ(canvas.Pixels(), expected.Pixels()) << "polygon " << i;
    }
}

TEST(Inversion, TwiceRestoresEveryPixelAndOnceMissesNone)
{
    struct Case {
        const char *Name;
        std::function<void(DeviceContext &)> Draw;
        int Changed; // pixels; 0 when only the second drawing counts
    };
    const Case cases[] = {
        {"rectangle", [](DeviceContext &dc) { dc.Rectangle(10, 20, 60, 50); }, 50 * 30},
        {"hollow rectangle",
         [](DeviceContext &dc) {
             dc.SelectBrush(Brush::Hollow());
             // The frame is the full box less its inside, 1500 - 1344 = 156 pixels. A corner
             // inverted by two sides would be back in its old colour and missing from the count.
             dc.Rectangle(10, 20, 60, 50);
         },
         50 * 30 - 48 * 28},
        {"wide hollow rectangle",
         [](DeviceContext &dc) {
             dc.SelectBrush(Brush::Hollow());
             dc.SelectPen({Pen::Solid, 2, Black});
             // Two pixels of width reach one beyond the box at the left and above: columns 9 to 59
             // and rows 19 to 49 outside, columns 11 to 57 and rows 21 to 47 left free inside.
             dc.Rectangle(10, 20, 60, 50);
         },
         51 * 31 - 47 * 27},
        {"closed polyline",
         [](DeviceContext &dc) {
             // The last piece leaves out (10, 20), which the first has already inverted, so the
             // closed line has the same 156 pixels as the hollow rectangle.
             dc.Polyline(std::vector<POINT>{{10, 20}, {59, 20}, {59, 49}, {10, 49}, {10, 20}});
         },
         50 * 30 - 48 * 28},
        {"inverted area",
         [](DeviceContext &dc) {
             dc.InvertRect({60, 50, 10, 20});
         },
         50 * 30},
        {"ellipse", [](DeviceContext &dc) { dc.Ellipse(10, 20, 60, 51); }, 0},
        {"polygon",
         [](DeviceContext &dc) {
             dc.Polygon(std::vector<POINT>{{10, 20}, {90, 30}, {50, 99}, {20, 5}});
         },
         0},
        {"wide lines",
         [](DeviceContext &dc) {
             dc.SelectPen({Pen::Solid, 5, Black});
             dc.Polyline(std::vector<POINT>{{10, 20}, {90, 30}, {50, 99}, {20, 5}});
         },
         0},
        {"arc",
         [](DeviceContext &dc) {
             dc.Arc({10, 10, 90, 90}, {0, 0}, {99, 5});
         },
         0},
        {"dashes",
         [](DeviceContext &dc) {
             dc.SelectPen({Pen::Dot, 1, Black});
             // Setting the position belongs to the drawing, so that both passes start at the same
             // place.
             dc.MoveTo(3, 5);
             dc.LineTo(90, 30);
         },
         0},
    };
    for (const Case &c : cases) {
        Canvas canvas;
        canvas.Scatter();
        const std::vector<unsigned char> before = canvas.Pixels();
        auto draw = [&] {
            const StateGuard guard(*canvas);
            canvas->SetROP2(R2_NOT);
            c.Draw(*canvas);
        };
        draw();
        const std::vector<unsigned char> once = canvas.Pixels();
        int changed = 0;
        // Pixels have three bytes. No byte equals 255 minus itself, so an untouched pixel is never
        // taken for an inverted one.
        for (size_t i = 0; i < once.size(); i += 3)
            changed += once[i] == 255 - before[i] && once[i + 1] == 255 - before[i + 1] &&
                       once[i + 2] == 255 - before[i + 2];
        // Exact numbers stand where they can be worked out by hand. The other figures must change
        // more than 20 pixels, or one that draws nothing would pass the comparison after the
        // second drawing.
        if (c.Changed)
            EXPECT_EQ(changed, c.Changed) << c.Name;
        else
            EXPECT_GT(changed, 20) << c.Name;
        draw();
        EXPECT_EQ(canvas.Pixels(), before) << c.Name;
    }
}

TEST(Gaps, TakeTheBackgroundInOpaqueModeOnly)
{
    for (const int mode : {TRANSPARENT, OPAQUE}) {
        // Used as factors below: in opaque mode all pixels between the lines are expected in the
        // background colour and none in white, in transparent mode the other way round.
        const int gap = mode == OPAQUE ? 0 : 1, background = 1 - gap;
        for (int hatch = Brush::Horizontal; hatch <= Brush::DiagonalCross; ++hatch) {
            Canvas canvas(64, 64);
            canvas->SetBkMode(mode);
            canvas->SetBkColor(Green1);
            canvas->FillRect({0, 0, 64, 64}, Brush::Hatched(Red1, hatch));
            const int lines = canvas.Count(Red1);
            // Lines eight pixels apart give 8 * 64 = 512 pixels, the lower limit. Two such sets
            // that cross share 64 and give 960, just below the upper one.
            EXPECT_GE(lines, 64 * 64 / 8) << hatch;
            EXPECT_LE(lines, 64 * 64 / 4) << hatch;
            EXPECT_EQ(canvas.Count(Green1), background * (64 * 64 - lines)) << hatch;
            EXPECT_EQ(canvas.Count(White), gap * (64 * 64 - lines)) << hatch;
        }
        for (int style = Pen::Dash; style <= Pen::DashDotDot; ++style) {
            // The canvas is one pixel high, so a count of colours is a length along the line.
            Canvas canvas(240, 1);
            canvas->SetBkMode(mode);
            canvas->SetBkColor(Green1);
            canvas->SelectPen({style, 1, Red1});
            canvas->MoveTo(0, 0);
            canvas->LineTo(240, 0);
            const int ink = canvas.Count(Red1);
            EXPECT_GE(ink, 240 / 3) << style;
            EXPECT_LE(ink, 240 * 3 / 4) << style;
            EXPECT_EQ(canvas.Count(Green1), background * (240 - ink)) << style;
        }
    }
    // Unknown styles are solid.
    for (const Pen pen : {Pen{7, 1, Red1}, Pen{-1, 1, Red1}}) {
        Canvas canvas(100, 9);
        canvas->SelectPen(pen);
        canvas->MoveTo(0, 4);
        canvas->LineTo(100, 4);
        EXPECT_EQ(canvas.Count(Red1), pen.Width * 100) << pen.LineStyle;
    }
}

TEST(Arcs, RunCounterClockwiseAndMeetWithoutOverlap)
{
    for (const int width : {1, 2, 3}) {
        Canvas whole, halves;
        whole->SelectPen({Pen::Solid, width, Black});
        // The same point for start and end means the whole ellipse, not an empty arc.
        whole->Arc({10, 10, 90, 80}, {50, 0}, {50, 0});
        halves->SelectPen({Pen::Solid, width, Red1});
        // Only the directions from the centre at (50, 45) matter, not the distances. From straight
        // up, counter-clockwise, the arc runs down the left side, so x = 10 is red and x = 89
        // stays white.
        halves->Arc({10, 10, 90, 80}, {50, -100000}, {50, 100000});
        EXPECT_EQ(halves.At(10, 45), Red1);
        EXPECT_EQ(halves.At(89, 45), White);
        const int left = halves.Count(Red1);
        halves->SelectPen({Pen::Solid, width, Blue1});
        halves->Arc({10, 10, 90, 80}, {50, 100000}, {50, -100000});
        // The blue half is drawn second and would cover red pixels where the two overlap, so the
        // red count must not fall. The sum in the next check then shows that there is no gap
        // either.
        EXPECT_EQ(halves.Count(Red1), left);
        EXPECT_EQ(halves.Count(Red1) + halves.Count(Blue1), whole.Count(Black));
    }
}

TEST(ClipAreas, AreInPixelsAndReplaceEachOther)
{
    Canvas canvas;
    canvas->SetMapMode(MM_ANISOTROPIC);
    canvas->SetWindowExt(1000, 1000);
    canvas->SetViewportExt(100, 100);
    // Ten units make a pixel here, but the clip area is not scaled: it is 10 by 20 pixels, and the
    // fill, which covers the whole surface, shows its size.
    canvas->SetClipRect({10, 10, 20, 30});
    canvas->FillRect({0, 0, 1000, 1000}, Brush::Solid(Red1));
    EXPECT_EQ(canvas.Count(Red1), 10 * 20);
    // This area does not touch the one before. If they were combined instead of replaced, nothing
    // would be filled.
    canvas->SetClipEllipse({50, 50, 90, 90});
    canvas->FillRect({0, 0, 1000, 1000}, Brush::Solid(Blue1));
    EXPECT_NEAR(canvas.Count(Blue1), 20 * 20 * 3.1416, 20);
    canvas->SelectPen({Pen::Solid, 1, Green1});
    canvas->MoveTo(0, 700);
    // 700 units are pixel row 70, the middle of the ellipse, where it has its full width of 40.
    canvas->LineTo(1000, 700);
    EXPECT_EQ(canvas.Count(Green1), 40);
    // Equal left and right edges make an empty area. It has to keep everything out and must not be
    // taken for having no clip area.
    canvas->SetClipRect({5, 5, 5, 90});
    canvas->FillRect({0, 0, 1000, 1000}, Brush::Solid(Black));
    canvas->RemoveClip();
    EXPECT_EQ(canvas.Count(Black), 0);
}

// Areas under lines are filled by columns, and their outline too when it has the same colour. They take the
// pixels that they have when they are inverted or outlined by a line.
TEST(Figures, CrowdedAreasTakeTheSamePixelsInEveryWay)
{
    std::mt19937 random(5);
    constexpr int size = 100;
    for (int round = 0; round < 300; ++round) {
        const int step = 1 + round % 7, ground = int(random() % 160) - 30;
        std::vector<POINT> corners = {{-20, ground}};
        // About one time in three x stays where it is, so that several points follow each other in
        // the same column. The series starts and ends outside the surface.
        for (int x = -20; x < 130; x += random() % 3 ? step : 0)
            corners.push_back({x, int(random() % 160) - 30});
        // Both ends go down to the same height, which closes the area along a horizontal line.
        corners.push_back({corners.back().x, ground});
        if (round % 2)
            std::reverse(corners.begin(), corners.end());
        std::vector<POINT> closed = corners;
        // A polygon closes itself, a polyline does not, so the first corner is repeated.
        closed.push_back(corners[0]);

        Canvas area(size, size), inverted(size, size), outlinedArea(size, size), areaAndLine(size, size);
        for (Canvas *canvas : {&area, &inverted, &outlinedArea, &areaAndLine}) {
            (*canvas)->SelectPen({Pen::Null});
            (*canvas)->SelectBrush(Brush::Solid(Black));
            (*canvas)->SetPolyFillMode(round % 3 ? WINDING : ALTERNATE);
        }
        // Inverting white gives black, so the picture can be compared with the filled one. A pixel
        // that is touched twice turns white again and shows as a difference.
        inverted->SetROP2(R2_NOT);
        outlinedArea->SelectPen({Pen::Solid, 1, Black});
        for (Canvas *canvas : {&area, &inverted, &outlinedArea, &areaAndLine})
            (*canvas)->Polygon(corners);
        areaAndLine->SelectPen({Pen::Solid, 1, Black});
        areaAndLine->Polyline(closed);
        ASSERT_EQ(area.Picture(size, size), inverted.Picture(size, size)) << "round " << round;
        ASSERT_EQ(outlinedArea.Picture(size, size), areaAndLine.Picture(size, size)) << "round " << round;
    }
}

// Figures like the last one are copied, those after another one are drawn: nobody sees which.
TEST(Figures, RepeatedOnesLookLikeTheFirst)
{
    const std::vector<std::function<void(DeviceContext &, int, int)>> figures = {
        [](DeviceContext &dc, int x, int y) { dc.Ellipse(x - 4, y - 4, x + 5, y + 4); },
        [](DeviceContext &dc, int x, int y) {
            dc.Arc({x - 4, y - 4, x + 4, y + 4}, {x - 4, y}, {x - 4, y});
        },
        [](DeviceContext &dc, int x, int y) {
            // From the right to the top, counter-clockwise, is a quarter of the circle, while
            // equal points in the figure before give all of it.
            dc.Arc({x - 4, y - 4, x + 4, y + 4}, {x + 4, y}, {x, y - 4});
        },
        [](DeviceContext &dc, int x, int y) {
            dc.Polygon(std::vector<POINT>{{x, y - 4}, {x + 4, y + 4}, {x - 4, y + 4}});
        },
        [](DeviceContext &dc, int x, int y) {
            dc.Polyline(std::vector<POINT>{{x, y - 4}, {x + 4, y + 4}, {x - 4, y + 4}, {x, y - 4}});
        },
        [](DeviceContext &dc, int x, int y) {
            dc.Strokes(std::vector<POINT>{{x, y - 4}, {x, y + 4}, {x - 4, y}, {x + 4, y}});
        },
    };
    for (size_t i = 0; i < figures.size(); ++i) {
        for (const Pen pen : {Pen{Pen::Solid, 1, Red1}, Pen{Pen::Solid, 3, Red1}, Pen{Pen::Null}}) {
            Canvas copied, drawn;
            for (Canvas *canvas : {&copied, &drawn}) {
                (*canvas)->SelectPen(pen);
                (*canvas)->SetClipRect({3, 5, 97, 90});
                // Places are 14 pixels apart and figures reach about 4 to each side, so they do
                // not touch, and those at the border are cut by the clip area. From place 32 on
                // the brush is another one, so a copy with the old colour would show. On the
                // second canvas an ellipse comes in between, so no figure there follows one like
                // itself.
                for (int place = 0; place < 64; ++place) {
                    (*canvas)->SelectBrush(Brush::Solid(place < 32 ? Blue1 : Green1));
                    if (canvas == &drawn)
                        (*canvas)->Ellipse(200, 200, 203, 203 + place % 2); // out of sight
                    figures[i](**canvas, place % 8 * 14, place / 8 * 14);
                }
            }
            EXPECT_EQ(copied.Pixels(), drawn.Pixels()) << "figure " << i << ", pen " << pen.Width;
        }
    }
}

// Dashes of a wide pen are as wide as its lines, and longer than those of a thin one.
TEST(Figures, HaveWideDashes)
{
    Canvas canvas;
    canvas->SelectPen({Pen::Dash, 4, Red1});
    canvas->MoveTo(0, 50);
    canvas->LineTo(100, 50);
    canvas->SelectPen({Pen::Dot, 4, Blue1});
    canvas->MoveTo(20, 0);
    canvas->LineTo(20, 40);
    const auto has = [&](int x, int y, COLORREF color) { return canvas->GetPixel(x, y) == color; };
    // A width of 4 around row 50 is rows 48 to 51, the extra row above as with the line of width
    // 2.
    EXPECT_TRUE(has(10, 48, Red1) && has(10, 51, Red1) && has(60, 50, Red1));
    EXPECT_FALSE(has(10, 47, Red1) || has(10, 52, Red1) || has(80, 50, Red1)); // 72 on, 24 off
    EXPECT_TRUE(has(20, 5, Blue1) && has(20, 30, Blue1));
    EXPECT_FALSE(has(20, 18, Blue1));
}

} // namespace
