// Gradients and bitmaps behind the image.
#include "Drawing.h"
#include "support/HostChart.h"

namespace {

// A COLORREF holds red in its lowest byte and blue in its third, so 0x0000FF is red.
constexpr COLORREF White = 0xFFFFFF, Red = 0x0000FF;

// The caller owns the returned bitmap and has to delete it.
HBITMAP RedBitmap(int width, int height)
{
    const HBITMAP bitmap = CreateBitmap(width, height);
    DeviceContext *dc = CreateMemoryContext();
    const HBITMAP before = SelectBitmap(*dc, bitmap);
    dc->FillRect({0, 0, width, height}, Brush::Solid(Red));
    // The bitmap must leave the context before that is deleted, as it is to be used with another
    // context later.
    SelectBitmap(*dc, before);
    DeleteContext(dc);
    return bitmap;
}

class Background : public testing::Test {
protected:
    Background()
    {
        chart.BitmapGradientStyles = 1;
        // With an opaque desk colour nothing of the bitmap or gradient would show, so the tests
        // start from a transparent one.
        chart.WorkingColors.DeskBackColor = Transparent;
    }
    // The area is 160 by 80 and leaves a white margin of 20 at the sides and 10 above and below,
    // so paint that runs over the edge is found.
    Pixels Paint()
    {
        return {{200, 100}, [&](DeviceContext &dc) { chart.PaintBackground(dc, {20, 10, 180, 90}); }};
    }
    DrawnChart chart;
};

TEST_F(Background, BitmapsGoToTheirPlace)
{
    struct Case {
        Extent Bitmap;
        int Style;
        RECT Ink;
    };
    // Style 0 paints nothing, which Ink reports as the inverted rectangle {200, 100, 0, 0}. Style
    // 9 centres: a 30 by 20 bitmap starts at 20 + (160 - 30) / 2 = 85 and 10 + (80 - 20) / 2 = 40.
    // For the single pixel the halves are cut off, 20 + 159 / 2 = 99 and 10 + 79 / 2 = 49.
    const Case cases[] = {
        {{30, 20}, 0, {200, 100, 0, 0}},   {{30, 20}, 1, {20, 10, 180, 90}}, // stretched
        {{30, 20}, 3, {20, 10, 50, 30}},   {{30, 20}, 4, {85, 10, 115, 30}},
        {{30, 20}, 5, {150, 10, 180, 30}}, {{30, 20}, 6, {20, 70, 50, 90}},
        {{30, 20}, 7, {85, 70, 115, 90}},  {{30, 20}, 8, {150, 70, 180, 90}},
        {{30, 20}, 9, {85, 40, 115, 60}},  {{400, 20}, 9, {20, 40, 180, 60}}, // cut on both sides
        {{1, 1}, 9, {99, 49, 100, 50}},
    };
    for (const Case &c : cases) {
        chart.DeskBitmap.Host = RedBitmap(c.Bitmap.Width, c.Bitmap.Height);
        chart.DeskBitmap.Style = c.Style;
        EXPECT_EQ(Paint().Ink(), c.Ink) << "style " << c.Style << " width " << c.Bitmap.Width;
        DeleteObject(chart.DeskBitmap.Host);
    }
}

TEST_F(Background, TilesCoverTheAreaAndADeadBitmapNothing)
{
    chart.DeskBitmap.Style = 2;
    chart.DeskBitmap.Host = RedBitmap(30, 20);
    const Pixels tiled = Paint();
    EXPECT_EQ(tiled.At(20, 10), Red);
    // The last pixel inside the area. Five tiles of 30 cover only 150 of the 160 columns, so a
    // sixth, cut one must reach it.
    EXPECT_EQ(tiled.At(179, 89), Red);
    EXPECT_EQ(tiled.At(185, 50), White);

    // Host keeps the handle of the deleted bitmap, so the next Paint meets a handle without an
    // object. After that, Host is 0 and the name leads to no file.
    DeleteObject(chart.DeskBitmap.Host);
    EXPECT_EQ(Paint().At(100, 50), White);
    chart.DeskBitmap.Host = 0;
    chart.DeskBitmap.Name = "no such file.bmp";
    EXPECT_EQ(Paint().At(100, 50), White);
}

TEST_F(Background, IsPaintedOnlyWhereItShowsThrough)
{
    chart.DeskGradient = {0x0000FF, 0xFF0000, 1};
    const Pixels vertical = Paint();
    // Row 12 is 2 of 80 rows below the top, so red has dropped only to about 249. The leading
    // colons are needed because plain Red is the constant of this namespace.
    EXPECT_GT(::Red(vertical.At(100, 12)), 230);
    EXPECT_GT(::Blue(vertical.At(100, 88)), 230);
    EXPECT_EQ(vertical.At(30, 50), vertical.At(170, 50));

    chart.DeskGradient = {0x123456, 0x123456, 2}; // equal colours fill
    EXPECT_EQ(Paint().At(100, 50), 0x123456u);

    chart.WorkingColors.DeskBackColor = White;
    EXPECT_EQ(Paint().At(100, 50), White);
    // A transparent table area counts only while the table is shown.
    chart.WorkingColors.TableAreaBackColor = Transparent;
    EXPECT_EQ(Paint().At(100, 50), White);
    // The desk colour is still White, so the gradient that now appears comes through the table
    // area alone.
    chart.WorkingStyle.GraphTableDisplay = 2;
    EXPECT_EQ(Paint().At(100, 50), 0x123456u);
}

// The code for "no colour" is nearly black. What needs a colour over a bitmap or gradient must take another
// one.
TEST(QuickStyles, HaveNoBlackAreasOnBitmapsAndGradients)
{
    constexpr int bars = 1, mediumShadow = 6, bothZones = 3;
    // These limits put data into both zones: 8 and 7 lie above 6, and 1 lies below 2.
    const double upper = 6, lower = 2;
    const int hatches[] = {0, 4};
    for (const int type : {QCGRAPH, QCPIECHART}) {
        const HostChart<RBaseEnt> host(type, {400, 300}, false);
        host.SetData({{2, 8, 5}, {4, 1, 7}}, type == QCGRAPH ? QCP_faYDATA : QCP_faXDATA);
        QCvset(host.Handle, QCP_naSUBSETHATCH, hatches, 2);
        QCvset(host.Handle, QCP_dUPPERLIMIT, &upper, 1);
        QCvset(host.Handle, QCP_dLOWERLIMIT, &lower, 1);
        host.Set({{QCP_nBITMAPGRADIENTSTYLES, 1}, {QCP_nQUICKSTYLE, mediumShadow}, {QCP_nPIEHATCH, 1}});
        if (type == QCGRAPH)
            host.Set({{QCP_nAXISMETHOD, bars}, {QCP_nLIMITZONES, bothZones}});
        const RgbImage image = host.Picture({400, 300});
        int found = 0;
        // The image has three bytes per pixel, hence the step. A pixel counts only if it equals
        // the code exactly.
        for (size_t i = 0; i < image.Pixels.size(); i += 3)
            found += Rgb(image.Pixels[i], image.Pixels[i + 1], image.Pixels[i + 2]) == Transparent;
        EXPECT_EQ(found, 0) << type;
    }
}

} // namespace
