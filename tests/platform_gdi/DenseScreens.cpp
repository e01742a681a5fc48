// Surfaces of screens on which a unit is more than one pixel.
#include "Canvas.h"

#include <set>

namespace {

// Draws on bitmaps whose units can cover more than one pixel and compares what comes out pixel by
// pixel. DenseCanvas takes drawing in units through its context, while Pixels returns the real
// pixels, so an image of 40 units at density 2 is 80 wide. Tests draw the same figures at several
// densities, directly, through a metafile or in pieces, and look for differences, gaps, overlaps
// and steps. The canvas owns both bitmap and context and frees them.
class DenseCanvas {
public:
    explicit DenseCanvas(double density, int size = 40)
        : bitmap(CreateBitmap({size, size, density})), dc(CreateMemoryContext())
    {
        SelectBitmap(*dc, bitmap);
        dc->FillRect({0, 0, size, size}, Brush::Solid(White));
    }
    ~DenseCanvas()
    {
        // The bitmap is still selected into the context, which therefore goes first.
        DeleteContext(dc);
        DeleteObject(bitmap);
    }
    // A copy would delete the same bitmap and context again.
    DenseCanvas(const DenseCanvas &) = delete;
    DenseCanvas &operator=(const DenseCanvas &) = delete;

    DeviceContext *operator->() { return dc; }
    DeviceContext &operator*() { return *dc; }
    RgbImage Pixels() const { return ReadBitmap(bitmap); }

private:
    HBITMAP bitmap;
    DeviceContext *dc;
};

COLORREF At(const RgbImage &image, int x, int y)
{
    // Three bytes per pixel and no padding between rows: with a width of 80, column 2 of row 1
    // starts at 3 * 82 = 246.
    const unsigned char *pixel = &image.Pixels[size_t(3) * size_t(y * image.Width + x)];
    return Rgb(pixel[0], pixel[1], pixel[2]);
}

TEST(DenseScreens, HaveEachPixelOfUprightFiguresTwice)
{
    const auto frame = [](DeviceContext &dc, int left, int top, int right, int bottom) {
        // Five points, since Polyline does not close a figure by itself.
        const POINT corners[] = {{left, top}, {right, top}, {right, bottom}, {left, bottom}, {left, top}};
        dc.Polyline(corners);
    };
    struct Case {
        const char *Name;
        std::function<void(DeviceContext &)> Draw;
    };
    const Case cases[] = {
        {"lines in all directions",
         [](DeviceContext &dc) {
             for (const POINT end : {POINT{30, 20}, POINT{10, 20}, POINT{20, 30}, POINT{20, 10}}) {
                 dc.MoveTo(20, 20);
                 dc.LineTo(end.x, end.y);
             }
         }},
        {"frames", [&](DeviceContext &dc) { frame(dc, 3, 4, 30, 25); }},
        {"inverted frames, which lie over each other",
         [&](DeviceContext &dc) {
             // Pixels where the frames cross are inverted twice, so one hit too often or too
             // seldom shows as a wrong colour.
             dc.SetROP2(R2_NOT);
             frame(dc, 3, 4, 30, 25);
             frame(dc, 30, 4, 3, 12);
         }},
        {"dashes with and without gaps",
         [&](DeviceContext &dc) {
             dc.SelectPen({Pen::Dash, 1, Red1});
             dc.SetBkColor(Green1);
             frame(dc, 3, 4, 35, 30);
             dc.SetBkMode(TRANSPARENT);
             dc.SelectPen({Pen::DashDot, 1, Red1});
             frame(dc, 5, 6, 33, 28);
         }},
        {"rectangles with outlines of every kind",
         [](DeviceContext &dc) {
             int width = 0;
             for (const Pen &pen : {Pen{Pen::Null}, Pen{Pen::Solid, 1, Red1}, Pen{Pen::Solid, 2, Red1},
                                    Pen{Pen::Dot, 1, Red1}}) {
                 dc.SelectPen(pen);
                 dc.SelectBrush(Brush::Solid(Blue1));
                 dc.Rectangle(2 + 7 * width, 3, 8 + 7 * width, 15);
                 ++width;
             }
         }},
        {"polygons",
         [](DeviceContext &dc) {
             dc.SelectBrush(Brush::Solid(Blue1));
             dc.Polygon(std::vector<POINT>{{3, 3}, {20, 3}, {20, 10}, {30, 10}, {30, 30}, {3, 30}});
         }},
        {"wide lines",
         [](DeviceContext &dc) {
             for (int width = 2; width < 6; ++width) {
                 dc.SelectPen({Pen::Solid, width, Black});
                 // Begins and ends outside the 40 units, so the ends of wide lines play no part.
                 // The lines lie at 6, 14, 22 and 30.
                 dc.MoveTo(-10, 8 * width - 10);
                 dc.LineTo(60, 8 * width - 10);
             }
         }},
        {"patterns",
         [](DeviceContext &dc) {
             dc.FillRect({0, 0, 10, 30}, Brush::Dots());
             dc.FillRect({10, 0, 20, 30}, Brush::Hatched(Red1, Brush::Horizontal));
             dc.FillRect({20, 0, 30, 30}, Brush::Hatched(Red1, Brush::Vertical));
             dc.FillRect({30, 0, 40, 30}, Brush::Hatched(Red1, Brush::Cross));
         }},
        {"single pixels in a part of the picture",
         [](DeviceContext &dc) {
             dc.SetClipRect({5, 5, 12, 9});
             for (int i = 0; i < 100; ++i)
                 dc.SetPixel(i * 7 % 20, i * 3 % 20, Black);
         }},
        {"a picture at another size",
         [&](DeviceContext &dc) {
             DeviceContext *const recording = CreateMetaFile();
             recording->SetWindowExt(100, 100);
             recording->SetClipRect({0, 0, 80, 50});
             frame(*recording, 10, 10, 70, 90);
             recording->FillRect({20, 20, 33, 71}, Brush::Solid(Red1));
             const HMETAFILE picture = CloseMetaFile(recording);
             dc.SetMapMode(MM_ANISOTROPIC);
             // 37 for a window of 100 puts edges between units: 10 becomes 3.7 and 70 becomes
             // 25.9. Both densities must still round to the same units.
             dc.SetViewportExt(37, 37);
             dc.PlayMetaFile(picture);
             DeleteMetaFile(picture);
         }},
    };
    for (const auto &[name, draw] : cases) {
        DenseCanvas plain(1), dense(2);
        draw(*plain);
        draw(*dense);
        const RgbImage single = plain.Pixels(), twice = dense.Pixels();
        // Checked first, because the loop takes x / 2 as a column of the single image. Columns 6
        // and 7 both compare with 3.
        ASSERT_EQ(twice.Width, 2 * single.Width);
        int different = 0;
        for (int y = 0; y < twice.Height; ++y)
            for (int x = 0; x < twice.Width; ++x)
                different += At(twice, x, y) != At(single, x / 2, y / 2);
        EXPECT_EQ(different, 0) << name;
    }
}

TEST(DenseScreens, ShowLinesOfOneStrengthAndNeighboursWithoutGaps)
{
    for (const double density : {1.25, 1.5, 1.75, 2.0, 3.0}) {
        DenseCanvas lines(density);
        for (int x = 1; x < 40; x += 3) {
            lines->MoveTo(x, 0);
            lines->LineTo(x, 40);
        }
        const RgbImage drawn = lines.Pixels();
        std::set<int> widths;
        // Measures the runs of black in row 5. A run counts when white follows; the last line
        // starts at 37 of 40 units, so white does follow it.
        for (int x = 0, width = 0; x < drawn.Width; ++x) {
            if (At(drawn, x, 5) == Black) {
                ++width;
            } else if (width > 0) {
                widths.insert(width);
                width = 0;
            }
        }
        EXPECT_EQ(widths.size(), 1u) << density;

        // An overlap would be white again.
        DenseCanvas areas(density);
        for (int y = 0; y < 40; y += 5)
            for (int x = 0; x < 40; ++x)
                areas->InvertRect({x, y, x + 1, y + 5});
        DenseCanvas bars(density);
        bars->SelectPen({Pen::Null});
        bars->SelectBrush(Brush::Solid(Black));
        // With a null pen GDI makes a rectangle one unit smaller at right and bottom, hence x + 2
        // and 41 for bars of 1 by 40.
        for (int x = 0; x < 40; ++x)
            bars->Rectangle(x, 0, x + 2, 41);
        // Black is three bytes of 0, so one remaining white pixel lowers the count.
        for (const RgbImage &image : {areas.Pixels(), bars.Pixels()})
            EXPECT_EQ(std::count(image.Pixels.begin(), image.Pixels.end(), 0), long(image.Pixels.size()))
                << density;
    }
}

// A gentle curve climbs pixel by pixel there, and unit by unit elsewhere, drawn at once or as a picture.
TEST(DenseScreens, ShowCurvesBetweenTheirUnits)
{
    std::vector<RealPoint> curve;
    // y grows by i * i / 60, in the last step by 59 / 60, so the curve never moves more than one
    // unit per column.
    for (int i = 0; i <= 30; ++i)
        curve.push_back({5.0 + i, 10 + i * i / 60.0});
    std::vector<RealPoint> area = curve;
    area.insert(area.end(), {{35, 39}, {5, 39}});
    std::vector<POINT> units;
    for (const RealPoint &point : curve)
        units.push_back(point.Whole());

    for (const bool filled : {false, true}) {
        const auto draw = [&](DeviceContext &dc) { filled ? dc.Polygon(area) : dc.Polyline(curve); };
        for (const double density : {1.0, 1.5, 2.0}) {
            DenseCanvas canvas(density), played(density), coarse(density);
            draw(*canvas);
            DeviceContext *const recording = CreateMetaFile();
            draw(*recording);
            const HMETAFILE picture = CloseMetaFile(recording);
            played->PlayMetaFile(picture);
            DeleteMetaFile(picture);
            EXPECT_EQ(played.Pixels().Pixels, canvas.Pixels().Pixels) << density;
            coarse->Polyline(units);
            const bool isCoarse = coarse.Pixels().Pixels == canvas.Pixels().Pixels;
            // Whole units may give the same picture only at density 1. A filled area differs from
            // the bare line in either case.
            EXPECT_EQ(isCoarse, density == 1 && !filled) << density;

            const RgbImage image = canvas.Pixels();
            // Needs a column with something drawn in it, or it runs past the image. The curve
            // spans 5 to 35 units, so the loop stays between 6 and 34.
            const auto topAt = [&image](int x) {
                int y = 0;
                while (At(image, x, y) == White)
                    ++y;
                return y;
            };
            for (int x = int(6 * density); x < int(34 * density); ++x)
                EXPECT_LE(topAt(x + 1) - topAt(x), 1) << density << ", column " << x;
        }
    }
}

TEST(DenseScreens, LoseNothingOfWhatIsInvertedOrCopiedBack)
{
    for (const double density : {1.25, 1.5, 2.0}) {
        DenseCanvas canvas(density), kept(density);
        // The product stays below the 24 bits of a colour, at most 1599 * 7919 = 12662481, so the
        // 1600 units all differ.
        for (int i = 0; i < 1600; ++i)
            canvas->SetPixel(i % 40, i / 40, COLORREF(i * 7919) & White);
        kept->BitBlt(0, 0, 40, 40, *canvas, 0, 0);
        const std::vector<unsigned char> before = canvas.Pixels().Pixels;
        EXPECT_EQ(kept.Pixels().Pixels, before);

        const auto invert = [&] {
            canvas->SetROP2(R2_NOT);
            canvas->Polyline(std::vector<POINT>{{3, 4}, {31, 4}, {31, 22}, {3, 22}, {3, 4}});
            canvas->Polyline(std::vector<POINT>{{35, 3}, {7, 30}});
            canvas->SetROP2(R2_COPYPEN);
        };
        invert();
        // Shows that the first round drew something; otherwise the comparison after the second
        // would pass without any inversion.
        EXPECT_NE(canvas.Pixels().Pixels, before);
        invert();
        EXPECT_EQ(canvas.Pixels().Pixels, before);

        canvas->FillRect({0, 0, 40, 40}, Brush::Solid(Black));
        // Tiles of 5 units are 6.25 pixels wide at density 1.25, so their edges fall inside
        // pixels. The black ground shows a gap between tiles.
        for (int y = 0; y < 40; y += 8)
            for (int x = 0; x < 40; x += 5)
                canvas->BitBlt(x, y, 5, 8, *kept, x, y);
        EXPECT_EQ(canvas.Pixels().Pixels, before) << density;
    }
}

} // namespace
