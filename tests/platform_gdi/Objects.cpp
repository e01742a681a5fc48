// Bitmaps, regions and contexts behind handles, and the copies between them.
#include "Canvas.h"

#include <QColor>
#include <QImage>

#include <algorithm>
#include <cstdlib>
#include <fstream>

namespace {

// Walks handles through their life: in use, deleted while selected, and dead. Calls on handles of
// the wrong kind or without an object have to report failure by their result, without disturbing
// what is selected.
TEST(Handles, ThatAreDeadForeignOrZeroDoNothing)
{
    const HBITMAP bitmap = CreateCompatibleBitmap(0, 10, 10);
    const HDC dc = CreateCompatibleDC(0);
    const HRGN region = CreatePolygonRgn(std::vector<POINT>{{0, 0}, {10, 0}, {10, 10}, {0, 10}});
    for (const int handle : {bitmap, dc, region})
        EXPECT_GE(handle, 65536);
    // Neither a region nor a context can be selected, and the bitmap returns 0 as well because
    // nothing was selected before it. Only the pixel set below shows that the bitmap was taken and
    // that selecting the context left it in place.
    EXPECT_EQ(SelectObject(dc, region), 0);
    EXPECT_EQ(SelectObject(dc, bitmap), 0);
    EXPECT_EQ(SelectObject(dc, dc), 0);
    EXPECT_EQ(SetPixel(dc, 3, 3, Red1), Red1);

    // A bitmap that is still selected keeps its pixels until another one takes its place.
    EXPECT_TRUE(DeleteObject(bitmap));
    // The handle is dead at once, even though the context still holds the pixels.
    EXPECT_FALSE(DeleteObject(bitmap));
    EXPECT_EQ(GetPixel(dc, 3, 3), Red1);
    // Selecting 0 takes the bitmap out and returns its handle, dead as it is. Without a bitmap
    // GetPixel returns a value that is not a colour, as colours have only 24 bits.
    EXPECT_EQ(SelectObject(dc, 0), bitmap);
    EXPECT_EQ(GetPixel(dc, 3, 3), 0xFFFFFFFF);

    EXPECT_TRUE(DeleteObject(region));
    EXPECT_FALSE(PtInRegion(region, 5, 5));
    EXPECT_TRUE(DeleteDC(dc));
    // Zero, negative and small numbers, the handles deleted above and a number next to one of
    // them. None was at least 65536 and alive at this point, so each call must fail in its own
    // way.
    for (const int handle : {0, -1, 7, bitmap, dc, region, dc + 1}) {
        EXPECT_FALSE(DeleteDC(handle));
        EXPECT_FALSE(DeleteObject(handle));
        EXPECT_EQ(SelectObject(handle, handle), 0);
        EXPECT_EQ(GetPixel(handle, 0, 0), 0xFFFFFFFF);
        EXPECT_FALSE(PlayMetaFile(handle, handle));
        EXPECT_EQ(GetMetaFileBitsEx(handle, 0, nullptr), 0u);
        EXPECT_EQ(ReadBitmap(handle).Pixels.size(), 0u);
    }
    // A number is not given out again right after its bitmap is deleted, or an old handle would
    // reach a new object.
    EXPECT_NE(CreateCompatibleBitmap(0, 10, 10), bitmap);
    for (const int size : {0, -5, 2'000'000'000})
        EXPECT_EQ(CreateBitmap(size, 2'000'000'000), 0);

    // Without a bitmap nothing is drawn, and nothing fails.
    DeviceContext *empty = CreateMemoryContext();
    empty->Rectangle(0, 0, 10, 10);
    empty->TextOut(0, 0, "text");
    empty->GradientFill({0, 0, 5, 5}, 0, 1, true);
    Canvas canvas;
    canvas->BitBlt(0, 0, 100, 100, *empty, 0, 0);
    EXPECT_EQ(canvas.Count(White), 100 * 100);
    DeleteContext(empty);
}

TEST(Regions, OwnTheirLeftAndUpperEdges)
{
    const HRGN rect = CreatePolygonRgn(std::vector<POINT>{{10, 10}, {20, 10}, {20, 20}, {10, 20}});
    EXPECT_TRUE(PtInRegion(rect, 10, 10));
    EXPECT_TRUE(PtInRegion(rect, 19, 19));
    EXPECT_FALSE(PtInRegion(rect, 20, 15));
    EXPECT_FALSE(PtInRegion(rect, 15, 9));
    // The sides cross at (5, 5) and form two triangles, left and right. So (1, 5) is inside, (5,
    // 1) lies above the crossing and outside, and (10, 5) is on the right edge, which does not
    // belong to the region.
    const std::vector<POINT> bowTie = {{0, 0}, {10, 10}, {10, 0}, {0, 10}};
    const HRGN polygon = CreatePolygonRgn(bowTie);
    EXPECT_TRUE(PtInRegion(polygon, 1, 5));
    EXPECT_FALSE(PtInRegion(polygon, 5, 1));
    EXPECT_FALSE(PtInRegion(polygon, 10, 5));
    // What is drawn and what is hit are the same pixels.
    Canvas canvas;
    const std::vector<POINT> slanted = {{13, 5}, {90, 30}, {70, 90}, {40, 20}, {3, 60}};
    const HRGN drawn = CreatePolygonRgn(slanted);
    // An outline would colour pixels that the region does not have.
    canvas->SelectPen({Pen::Null});
    canvas->SelectBrush(Brush::Solid(Red1));
    canvas->Polygon(slanted);
    for (int y = 0; y < 100; ++y)
        for (int x = 0; x < 100; ++x)
            ASSERT_EQ(PtInRegion(drawn, x, y) != 0, canvas.At(x, y) == Red1) << x << "," << y;
    for (const HRGN region : {rect, polygon, drawn})
        EXPECT_TRUE(DeleteObject(region));
}

TEST(Copies, OverlapAndStopAtTheEdge)
{
    // Each direction needs another order of copying, or pixels are overwritten before they are
    // read. The shift by (4, 0) has the overlap within the same row.
    for (const POINT shift : {POINT{3, 5}, POINT{-3, 5}, POINT{3, -5}, POINT{-3, -5}, POINT{4, 0}}) {
        // Scatter has to give both canvases the same pixels, because the second one serves as the
        // unchanged source in the comparison.
        Canvas canvas, before;
        canvas.Scatter();
        before.Scatter();
        canvas->BitBlt(20 + shift.x, 20 + shift.y, 50, 50, *canvas, 20, 20);
        for (int y = 0; y < 50; ++y)
            for (int x = 0; x < 50; ++x)
                ASSERT_EQ(canvas.At(20 + shift.x + x, 20 + shift.y + y), before.At(20 + x, 20 + y));
    }
    Canvas source(10, 10, Red1), target;
    // Of the 40 by 40 pixels asked for, the source has only columns 5 to 9 and rows 0 to 9. They
    // land at x = 50 to 54 and y = 55 to 64, and the rest of the target stays as it is.
    target->BitBlt(50, 50, 40, 40, *source, 5, -5);
    EXPECT_EQ(target.Count(Red1), 5 * 10);
    EXPECT_EQ(target.At(50, 55), Red1);
    // The scaled copy does not touch the first one, so the counts add up. All 1200 pixels are pure
    // red: nothing from beyond the edge of the source is mixed in.
    target->StretchBlt(0, 0, 40, 30, *source, 0, 0, 10, 10, HALFTONE);
    EXPECT_EQ(target.Count(Red1), 5 * 10 + 40 * 30);
}

TEST(Areas, OfGradientsAndShadowsLeaveOutTheirLastPixels)
{
    Canvas canvas;
    // Red is the lowest byte of a colour. Over 40 pixels it rises by about 6.4 each, so the limits
    // for the first and the last pixel allow little more than one step.
    canvas->GradientFill({10, 10, 50, 30}, 0x000000, 0x0000FF, false);
    EXPECT_LT(Red(canvas.At(10, 20)), 8);
    EXPECT_NEAR(Red(canvas.At(30, 20)), 128, 6);
    EXPECT_GT(Red(canvas.At(49, 20)), 247);
    EXPECT_EQ(canvas.At(50, 20), White);
    EXPECT_EQ(canvas.At(20, 30), White);
    canvas->AlphaFill({60, 10, 80, 30}, Black, 128);
    EXPECT_NEAR(Red(canvas.At(60, 10)), 127, 1);
    EXPECT_EQ(canvas.At(80, 10), White);
}

HBITMAP TestImage(int width, int height)
{
    const HBITMAP bitmap = CreateBitmap(width, height);
    for (int i = 0; i < width * height; ++i) {
        // Each channel rises at its own speed, so swapped channels or rows do not go unnoticed:
        // pixel 100 has red 25, green 75 and blue 175. The caller has to delete the bitmap.
        const auto part = [i](int factor) { return uint32_t(i * factor / 4 % 256); };
        FindBitmap(bitmap)->Row(i / width)[i % width] = 0xFF000000 | part(1) << 16 | part(3) << 8 | part(7);
    }
    return bitmap;
}

TEST(ImageFiles, AreReadByOthersAsTheyWere)
{
    // A row has 37 * 3 = 111 bytes, not a multiple of four, so a mistake with padded rows would
    // show.
    const HBITMAP bitmap = TestImage(37, 21);
    const RgbImage image = ReadBitmap(bitmap);
    auto read = [](const std::vector<unsigned char> &file, const char *format) {
        return QImage::fromData(file.data(), int(file.size()), format).convertToFormat(QImage::Format_RGB888);
    };
    auto difference = [&](const QImage &other) {
        // Another size, or an image that could not be read, counts as 255 at once and skips the
        // loop, which would otherwise read beyond the pixels.
        int most = other.size() == QSize(37, 21) ? 0 : 255;
        for (int y = 0; y < other.height() && most < 255; ++y)
            for (int i = 0; i < 37 * 3; ++i)
                most = std::max(most,
                                std::abs(other.constScanLine(y)[i] - image.Pixels[size_t(y * 37 * 3 + i)]));
        return most;
    };
    const QImage png = read(EncodePng(bitmap, 300), "PNG");
    EXPECT_EQ(difference(png), 0);
    EXPECT_NEAR(png.dotsPerMeterX() * 0.0254, 300, 0.1);
    const QImage bmp = read(EncodeBmp(bitmap, 300), "BMP");
    EXPECT_EQ(difference(bmp), 0);
    EXPECT_NEAR(bmp.dotsPerMeterY() * 0.0254, 300, 0.1);
    for (const bool isProgressive : {false, true}) {
        // JPEG loses detail even at the highest quality, so a few steps per channel are allowed
        // where PNG and BMP must match exactly.
        const std::vector<unsigned char> file = EncodeJpeg(bitmap, {100, isProgressive, 300});
        const QImage jpeg = read(file, "JPEG");
        EXPECT_LE(difference(jpeg), 6);
        EXPECT_NEAR(jpeg.dotsPerMeterX() * 0.0254, 300, 1);
        // These two bytes start a progressive frame. Within compressed JPEG data 0xFF is followed
        // by a zero or a restart mark, so the pair does not turn up there by chance.
        const unsigned char progressiveFrame[] = {0xFF, 0xC2};
        EXPECT_EQ(std::search(file.begin(), file.end(), std::begin(progressiveFrame),
                              std::end(progressiveFrame)) != file.end(),
                  isProgressive);
    }
    EXPECT_LT(EncodeJpeg(bitmap, {20}).size(), EncodeJpeg(bitmap, {95}).size());
    DeleteObject(bitmap);

    // JPEG stores width and height in 16 bits, at most 65535, so this bitmap has to be refused.
    const HBITMAP tooWide = CreateBitmap(70'000, 1);
    EXPECT_TRUE(EncodeJpeg(tooWide).empty());
    DeleteObject(tooWide);
    for (const HBITMAP dead : {0, tooWide}) {
        EXPECT_TRUE(EncodePng(dead).empty());
        EXPECT_TRUE(EncodeJpeg(dead).empty());
        EXPECT_TRUE(EncodeBmp(dead).empty());
    }
}

TEST(BitmapFiles, OfEveryDepthAreReadAndBrokenOnesRefused)
{
    QImage image(13, 9, QImage::Format_RGB32);
    for (int y = 0; y < 9; ++y)
        for (int x = 0; x < 13; ++x)
            image.setPixelColor(x, y, QColor(x % 2 * 255, y % 2 * 255, (x + y) % 3 == 0 ? 255 : 0));
    const std::string fileName = testing::TempDir() + "bitmap-test.bmp";
    for (const QImage::Format format : {QImage::Format_Mono, QImage::Format_Indexed8, QImage::Format_RGB32}) {
        // With fewer colours the conversion may change pixels, so the loaded bitmap is compared
        // with what was stored and not with the image above.
        const QImage stored = image.convertToFormat(format);
        ASSERT_TRUE(stored.save(QString::fromStdString(fileName), "BMP"));
        const HBITMAP bitmap = LoadBitmapFile(fileName);
        const RgbImage loaded = ReadBitmap(bitmap);
        ASSERT_EQ(loaded.Width, 13);
        ASSERT_EQ(loaded.Height, 9);
        for (int y = 0; y < 9; ++y) {
            for (int x = 0; x < 13; ++x) {
                const unsigned char *pixel = &loaded.Pixels[size_t(y * 13 + x) * 3];
                ASSERT_EQ(QColor(pixel[0], pixel[1], pixel[2]), stored.pixelColor(x, y));
            }
        }
        DeleteObject(bitmap);

        std::ifstream file(fileName, std::ios::binary);
        const std::vector<unsigned char> bytes((std::istreambuf_iterator<char>(file)), {});
        // A file that lacks even its last byte is refused, and so is an empty one.
        for (size_t length = 0; length < bytes.size(); ++length)
            ASSERT_EQ(DecodeBmp({bytes.data(), length}).Width, 0) << length;
        // Any byte of the headers may be anything.
        for (size_t at = 0; at < 54; ++at) {
            for (const unsigned char value : {0x00, 0x01, 0x7F, 0x80, 0xFF}) {
                std::vector<unsigned char> damaged = bytes;
                damaged[at] = value;
                // Some damage does no harm, so refusal is not demanded. What must hold is that the
                // number of bytes fits the size, because callers compute positions from it.
                const RgbImage decoded = DecodeBmp(damaged);
                ASSERT_EQ(decoded.Pixels.size(), size_t(decoded.Width) * size_t(decoded.Height) * 3);
            }
        }
    }
    std::remove(fileName.c_str());
    EXPECT_EQ(LoadBitmapFile(fileName), 0);
    EXPECT_EQ(LoadBitmapFile("/"), 0);
    EXPECT_NE(LoadBitmapResource(1700), 0);
    EXPECT_EQ(LoadBitmapResource(1699), 0);
}

TEST(Surfaces, BeginBlackInTheMemoryOfEndedOnes)
{
    constexpr int side = 200;
    {
        Surface ended(side, side);
        std::fill_n(ended.Row(0), side * side, 0xFFFFFFFF);
    }
    Surface next(side, side);
    EXPECT_EQ(std::count(next.Row(0), next.Row(0) + side * side, 0xFF000000), side * side);
}

TEST(Surfaces, OfWindowsCanBeResizedUnderAContext)
{
    const auto surface = std::make_shared<Surface>(50, 40);
    DeviceContext *dc = CreateSurfaceContext(surface), *other = CreateSurfaceContext(surface);
    dc->FillRect({0, 0, 100, 100}, Brush::Solid(Red1));
    dc->SetClipRect({0, 0, 10, 10});
    other->TextOut(20, 20, "over");
    // Pixels that fit the new size are kept and the added columns are white, also for contexts
    // made before.
    surface->Resize(80, 20);
    EXPECT_EQ(dc->Metrics().Width, 80);
    EXPECT_EQ(dc->GetPixel(5, 5), Red1);
    EXPECT_EQ(dc->GetPixel(60, 5), White);
    // With a width of 0 there is nothing to draw on, and both calls must simply return. The old
    // pixels are gone after that.
    surface->Resize(0, 20);
    dc->TextOut(0, 0, "nowhere");
    dc->InvertRect({0, 0, 5, 5});
    surface->Resize(30, 30);
    dc->SetBkColor(Blue1);
    // The background of the text shows how far it may go: the clip area of 10 by 10 pixels has
    // outlived every change of size, so x = 20 stays white.
    dc->TextOut(0, 0, "clipped");
    EXPECT_EQ(dc->GetPixel(0, 0), Blue1);
    EXPECT_EQ(dc->GetPixel(20, 0), White);
    // The view has red and blue in the opposite order from a COLORREF, with an opaque alpha on
    // top.
    EXPECT_EQ(surface->View().pixel(0, 0), 0xFF0000FFu);
    DeleteContext(dc);
    DeleteContext(other);
}

} // namespace
