// Recorded pictures: played anywhere they look as drawn there, and leave nothing behind.
#include "Canvas.h"
#include "platform/print/PageTarget.h"
#include "support/ReadMetafile.h"

#include <QImage>

#include <array>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <map>

namespace {

// One of everything, each under a state of its own.
void DrawScene(DeviceContext &dc)
{
    dc.FillRect({0, 0, 200, 150}, Brush::Solid(0xF0F0F0));
    dc.SelectPen({Pen::Solid, 2, Red1});
    dc.SelectBrush(Brush::Hatched(Blue1, Brush::DiagonalCross));
    // The gaps of the hatched rectangle take this colour, while the figures after the change to
    // TRANSPARENT leave theirs open.
    dc.SetBkColor(0xC0FFFF);
    dc.Rectangle(10, 10, 60, 50);
    dc.SetBkMode(TRANSPARENT);
    dc.RoundRect(70, 10, 110, 50, 15, 15);
    dc.SelectPen({Pen::DashDot, 1, Black});
    dc.Ellipse(120, 10, 190, 50);
    dc.SelectBrush(Brush::Dots());
    dc.SetTextColor(0x008000);
    dc.SetPolyFillMode(WINDING);
    dc.Polygon(std::vector<POINT>{{10, 60}, {60, 60}, {15, 95}, {35, 55}, {55, 95}});
    dc.SetClipRect({70, 60, 100, 90});
    dc.SelectPen({Pen::Solid, 1, Blue1});
    // The circle has a radius of 25 around (85, 75), but the corners of the clip area are only 21
    // away from there. Nothing of the arc may show, and it does as soon as the clip area is lost.
    dc.Arc({60, 50, 110, 100}, {0, 75}, {200, 75});
    dc.SetClipEllipse({110, 60, 150, 90});
    // The inverted area is larger than the clip ellipse, so what changes has the shape of the
    // ellipse.
    dc.InvertRect({100, 50, 160, 100});
    dc.RemoveClip();
    FontSpec spec;
    spec.Height = 13;
    spec.Face = "Times New Roman";
    dc.SelectFont(Font(spec));
    dc.SetTextAlign(TA_RIGHT | TA_BOTTOM);
    // The last letter of the word is written as \x65, since a plain e after \x9F would be read as
    // one more digit of that number.
    dc.TextOut(190, 120, "Gr\xC3\xB6\xC3\x9F\x65 12.5");
    // In tenths of a degree, so this text runs straight upwards.
    spec.Escapement = 900;
    spec.Underline = true;
    dc.SelectFont(Font(spec));
    dc.TextOut(190, 70, "up");
    // This mode is still set when the scene returns. Whoever goes on drawing on the same context
    // has to set R2_COPYPEN first.
    dc.SetROP2(R2_NOT);
    dc.MoveTo(5, 140);
    dc.LineTo(195, 100);
    dc.LineTo(195, 149);
    dc.SetPixel(3, 3, Green1);
}

HMETAFILE Record(const std::function<void(DeviceContext &)> &draw)
{
    DeviceContext *recording = CreateMetaFile();
    draw(*recording);
    // Closing ends the recording context, which must not be used after this, and returns a handle
    // that the caller has to delete.
    return CloseMetaFile(recording);
}

TEST(Pictures, PlayedLookAsDrawnAndLeaveTheContextAlone)
{
    Canvas drawn(200, 150), played(200, 150), nested(200, 150);
    DrawScene(*drawn);
    const HMETAFILE picture = Record(DrawScene);

    // Nothing that is set on the context shows in the picture, or is changed by it.
    played->SelectPen({Pen::Dot, 3, Green1});
    played->SetTextAlign(TA_CENTER);
    played->SetROP2(R2_NOT);
    played->SetBkMode(TRANSPARENT);
    played->MoveTo(7, 8);
    // Taken after the settings above, so that the comparison after playing covers them. The
    // position is checked on its own.
    const DrawingState before = played->State();
    EXPECT_TRUE(played->PlayMetaFile(picture));
    EXPECT_EQ(played.Pixels(), drawn.Pixels());
    EXPECT_TRUE(played->State() == before);
    EXPECT_EQ(played->FullState().Position.x, 7);
    played->SetROP2(R2_COPYPEN);
    // Fills every pixel only if the picture left no clip area and no mapping behind.
    played->FillRect({0, 0, 200, 150}, Brush::Solid(Green1));
    EXPECT_EQ(played.Count(Green1), 200 * 150);

    const HMETAFILE outer = Record([&](DeviceContext &dc) {
        dc.SetTextColor(Red1);
        dc.PlayMetaFile(picture);
        // Within a recording, too, a played picture leaves the state alone, although the scene
        // sets a text colour of its own.
        EXPECT_EQ(dc.State().TextColor, Red1);
        dc.SetROP2(R2_COPYPEN);
        dc.SetPixel(0, 0, Red1);
    });
    // Deleted before the outer picture is played, so that one cannot depend on the handle of the
    // inner one.
    DeleteMetaFile(picture);
    nested->PlayMetaFile(outer);
    drawn->SetROP2(R2_COPYPEN);
    drawn->SetPixel(0, 0, Red1);
    EXPECT_EQ(nested.Pixels(), drawn.Pixels());
    DeleteMetaFile(outer);
    EXPECT_FALSE(nested->PlayMetaFile(outer));
}

TEST(Pictures, FollowTheMappingWithTheirClipAreas)
{
    const HMETAFILE picture = Record([](DeviceContext &dc) {
        dc.SetWindowExt(5000, 5000);
        dc.SetClipRect({1000, 1000, 4000, 3000});
        dc.FillRect({0, 0, 5000, 5000}, Brush::Solid(Red1));
        dc.RemoveClip();
        dc.SelectPen({Pen::Solid, 100, Blue1});
        dc.MoveTo(0, 4500);
        dc.LineTo(5000, 4500);
    });
    Canvas canvas(140, 100);
    canvas->SetMapMode(MM_ANISOTROPIC);
    canvas->SetViewportOrg(20, 10);
    canvas->SetViewportExt(100, 50);
    // A pixel is 50 units wide and 100 high, from (20, 10) on. The clip area in the picture
    // becomes columns 40 to 99 and rows 20 to 39, and this one cuts it at 90, which leaves 50 * 20
    // pixels. Taking the clip area of the picture away must not lift this one: the line stops
    // before x = 95.
    canvas->SetClipRect({0, 0, 90, 100}); // that of the page holds as well
    canvas->PlayMetaFile(picture);
    EXPECT_EQ(canvas.Count(Red1), (90 - 40) * (40 - 20));
    EXPECT_EQ(canvas.At(40, 20), Red1);
    EXPECT_EQ(canvas.At(89, 39), Red1);
    EXPECT_EQ(canvas.At(50, 55), Blue1);
    EXPECT_EQ(canvas.At(95, 55), White);

    // Extents have no effect in text mode, origins do.
    Canvas plain(140, 100);
    plain->SetViewportOrg(-990, -980);
    plain->SetViewportExt(100, 50);
    plain->PlayMetaFile(picture);
    // One unit is one pixel here. The clip area begins at 1000 - 990 = 10 and 1000 - 980 = 20 and
    // goes beyond the surface, so 130 columns and 80 rows are left.
    EXPECT_EQ(plain.Count(Red1), 130 * 80);
    DeleteMetaFile(picture);
}

// The part of the pixels that clearly have another colour; all when the sizes differ.
double Difference(Canvas &canvas, const QImage &image, int width, int height)
{
    // An image that could not be loaded has no size and ends here as well.
    if (image.size() != QSize(width, height))
        return 1;
    // Smoothed edges differ by a part of the full range, so a pixel counts only if one of its
    // channels is off by at least half of it.
    constexpr int clear = 128;
    int different = 0;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const QRgb a = image.pixel(x, y);
            const COLORREF b = canvas.At(x, y);
            different += std::max({std::abs(qRed(a) - Red(b)), std::abs(qGreen(a) - Green(b)),
                                   std::abs(qBlue(a) - Blue(b))}) >= clear;
        }
    }
    return double(different) / (width * height);
}

// A PDF as another program shows it.
TEST(Pictures, LookTheSameOnPagesButForEdges)
{
    if (std::system("command -v pdftoppm > /dev/null") != 0)
        GTEST_SKIP() << "pdftoppm is not installed";
    constexpr int screen = 96;
    Canvas drawn(200, 150);
    DrawScene(*drawn);
    // The page is 200 by 150 at 96 per inch and is turned into pixels at 96 per inch below, so the
    // image has the size of the canvas.
    auto target = std::make_unique<PageTarget>(DeviceMetrics{200, 150, screen, screen});
    // The page takes over the target, but the document calls still need it. The reference is good
    // as long as the page lives.
    PageTarget &document = *target;
    DeviceContext page(std::move(target));
    document.BeginDocument("", 0);
    const HMETAFILE picture = Record(DrawScene);
    page.PlayMetaFile(picture);
    DeleteMetaFile(picture);
    document.EndPage();
    const std::vector<unsigned char> bytes = document.EndDocument();

    const std::string file = testing::TempDir() + "page-" + std::to_string(getpid());
    std::ofstream(file + ".pdf", std::ios::binary)
        .write(reinterpret_cast<const char *>(bytes.data()), std::streamsize(bytes.size()));
    // With -singlefile no page number is added to the name, so the image is found under the name
    // used below.
    const std::string command = "pdftoppm -png -singlefile -r 96 " + file + ".pdf " + file + " 2>&1";
    EXPECT_EQ(std::system(command.c_str()), 0);
    EXPECT_LT(Difference(drawn, QImage(QString::fromStdString(file + ".png")), 200, 150), 0.02);
    std::filesystem::remove(file + ".pdf");
    std::filesystem::remove(file + ".png");
}

unsigned Word(const std::vector<unsigned char> &bytes, size_t at)
{
    // Low byte first, and 0 beyond the end, so the loops below can look at fields that a short
    // record does not have.
    return at + 1 < bytes.size() ? bytes[at] | unsigned(bytes[at + 1]) << 8 : 0;
}

TEST(MetaFileBits, AreRecordsThatFitTogether)
{
    // More points than a count of 16 bits can hold, so the figures have to be split into several
    // records. The text of 100000 letters is too long for one as well.
    std::vector<POINT> many(70'000);
    for (size_t i = 0; i < many.size(); ++i)
        many[i] = {int(i % 200), int(i % 149)};
    const HMETAFILE picture = Record([&](DeviceContext &dc) {
        dc.SetWindowExt(200, 150);
        DrawScene(dc);
        dc.Polyline(many);
        dc.Polygon(many);
        dc.TextOut(0, 0, std::string(100'000, 'x'));
        dc.MoveTo(-2'000'000'000, -1'000'000'000);
        dc.LineTo(2'000'000'000, 1'000'000'000);
    });
    const std::vector<unsigned char> bits = MetaFileBits(picture);
    ASSERT_GT(bits.size(), 18u);
    // The header gives the size of the file in words of two bytes, as a number of 32 bits in two
    // halves.
    EXPECT_EQ((Word(bits, 6) | Word(bits, 8) << 16) * 2, bits.size());
    EXPECT_EQ(GetMetaFileBitsEx(picture, 0, nullptr), bits.size());

    size_t at = 18, longest = 0, alive = 0, most = 0;
    std::array<size_t, 2> points = {};
    std::vector<int> ends;
    unsigned before = 0;
    while (at + 6 <= bits.size()) {
        // Every record begins with its length in words and its number, which makes at least three
        // words. A wrong length would send the rest of the loop astray, so it stops the test.
        const size_t words = Word(bits, at) | Word(bits, at + 2) << 16;
        const unsigned record = Word(bits, at + 4);
        ASSERT_GE(words, 3u);
        ASSERT_LE(at + words * 2, bits.size());
        longest = std::max(longest, words);
        // Pens, fonts and brushes are counted while they exist. The largest number at one time has
        // to be in the header, because readers make their table of objects from it.
        if (record == 0x02FA || record == 0x02FB || record == 0x02FC)
            most = std::max(most, ++alive);
        if (record == 0x01F0)
            --alive;
        // Readers fill hatched areas and draw dashed lines as they like.
        const unsigned style = Word(bits, at + 6);
        EXPECT_TRUE(record != 0x02FC || style <= 1) << "brush";
        EXPECT_TRUE(record != 0x02FA || style == Pen::Solid || style == Pen::Null) << "pen";
        if (record == 0x0324 || record == 0x0325) {
            const size_t count = Word(bits, at + 6);
            // Three words of record head, one for the count and two for each point. The lowest bit
            // of the number then tells polylines from polygons.
            ASSERT_EQ(words, 4 + 2 * count);
            points[record & 1] += count;
        }
        // Coordinates are stored y first and can be negative. Each move starts the list anew, so
        // in the end it holds only the last line.
        if (record == 0x0214) // two points have records of their own, which all readers know
            ends = {int16_t(Word(bits, at + 8)), int16_t(Word(bits, at + 6))};
        if (record == 0x0213)
            ends.insert(ends.end(), {int16_t(Word(bits, at + 8)), int16_t(Word(bits, at + 6))});
        EXPECT_TRUE(record != 0x02FB || bits[at + 17] == 0) << "readers put boxes behind underlined fonts";
        EXPECT_TRUE(before != 0x0521 || record == 0x0214) << "readers join texts that follow each other";
        before = record;
        // Goes on before the end record leaves the loop, so that at equals the size of the file
        // when nothing follows that record.
        at += words * 2;
        if (record == 0)
            break;
    }
    EXPECT_EQ(at, bits.size());
    EXPECT_EQ(alive, 0u);
    EXPECT_EQ(Word(bits, 10), most);
    EXPECT_EQ(Word(bits, 12) | Word(bits, 14) << 16, longest);
    // Pieces of a split line may repeat the point where they meet, so there can be more points
    // than were drawn.
    EXPECT_GE(points[1], many.size());
    EXPECT_EQ(ends, (std::vector<int>{-2, -1, 202, 101})); // cut just outside the picture

    // Filled with a mark to show that not one byte is written beyond the 20 asked for.
    std::vector<unsigned char> part(30, 0xAA);
    EXPECT_EQ(GetMetaFileBitsEx(picture, 20, part.data()), 20u);
    EXPECT_TRUE(std::equal(part.begin(), part.begin() + 20, bits.begin()));
    EXPECT_EQ(part[20], 0xAA);
    DeleteMetaFile(picture);
    EXPECT_EQ(GetMetaFileBitsEx(picture, 20, part.data()), 0u);
}

// Readers take the size of a picture from the header or from the extent, so both say the same.
TEST(MetaFileBits, HaveTheirSizeInTheFile)
{
    const HMETAFILE picture = Record([](DeviceContext &dc) {
        dc.SetWindowExt(200, 100);
        dc.MoveTo(50, 25);
        dc.LineTo(200, 100);
    });
    const struct {
        int Width, Height;
        // Sizes are in hundredths of a millimetre: 10000 are 3.937 inches, or 3937 at 1000 per
        // inch. Ten times as much would be 39370, too large for a signed 16-bit coordinate, so the
        // units per inch fall to 832 and give 32755.
        unsigned Right, Bottom, PerInch;
    } cases[] = {{10000, 5000, 3937, 1968, 1000}, {100000, 50000, 32755, 16377, 832}};
    for (const auto &c : cases) {
        const std::vector<unsigned char> file = PlaceableMetaFile(picture, c.Width, c.Height);
        EXPECT_EQ(Word(file, 10), c.Right);
        EXPECT_EQ(Word(file, 12), c.Bottom);
        EXPECT_EQ(Word(file, 14), c.PerInch);
        // The checksum is an exclusive or of words in the header. The constant is for 1000 per
        // inch, so in the first case the last two terms cancel, and in the second they put 832 in
        // place of 1000.
        EXPECT_EQ(Word(file, 20), 0x54F9u ^ c.Right ^ c.Bottom ^ c.PerInch ^ 1000u);
        std::map<unsigned, std::pair<unsigned, unsigned>> records;
        // A record of length 0 still moves the loop on by one word, so it cannot run forever. Of
        // each kind of record the map keeps the last one.
        for (size_t at = 40; at + 10 <= file.size(); at += 2 * size_t(std::max(Word(file, at), 1u)))
            records[Word(file, at + 4)] = {Word(file, at + 8), Word(file, at + 6)};
        EXPECT_EQ(records[0x020C], std::pair(c.Right, c.Bottom));
        // The line ends at the corner of the window, so its end has to be the corner given in the
        // header.
        EXPECT_EQ(records[0x0213], std::pair(c.Right, c.Bottom)) << "end of the line";
        // The pen grows with the units, to at least 6 and 54 here. Left at 1, it would become a
        // hairline at this resolution.
        EXPECT_GE(records[0x02FA].first, c.Right / 600) << "width of the pen";
    }
    DeleteMetaFile(picture);
}

TEST(MetaFileBits, HaveTextsAndFontNamesInTheCodePageOfTheFont)
{
    constexpr int japanese = 128;
    const HMETAFILE picture = Record([](DeviceContext &dc) {
        dc.SelectFont(Font({.Height = 20, .CharSet = japanese, .Face = "\u660E\u671D"}));
        dc.TextOut(0, 0, "\u6771\u4EAC");
    });
    const std::vector<unsigned char> bits = MetaFileBits(picture);
    const std::string_view bytes(reinterpret_cast<const char *>(bits.data()), bits.size());
    // In this code page each of the characters takes two bytes, so both strings are looked for as
    // four bytes and not in UTF-8.
    EXPECT_TRUE(bytes.find("\x96\xBE\x92\xA9") != bytes.npos) << "name of the font";
    EXPECT_TRUE(bytes.find("\x93\x8C\x8B\x9E") != bytes.npos) << "text";
    DeleteMetaFile(picture);
}

// Another program reads the file and draws the same.
TEST(MetaFileBits, AreUnderstoodByOthers)
{
    if (!CanReadMetafiles())
        GTEST_SKIP() << "wmf2gd is not installed";
    auto draw = [](DeviceContext &dc) {
        dc.SetWindowExt(400, 300);
        dc.SetBkMode(TRANSPARENT);
        dc.FillRect({0, 0, 400, 300}, Brush::Solid(0xE0FFFF));
        dc.SelectPen({Pen::Solid, 1, Black});
        dc.SelectBrush(Brush::Solid(Red1));
        dc.Rectangle(50, 50, 150, 250);
        dc.SelectPen({Pen::Null});
        dc.SelectBrush(Brush::Solid(Blue1));
        dc.Polygon(std::vector<POINT>{{200, 250}, {350, 250}, {350, 50}});
        dc.SetClipRect({160, 20, 190, 200});
        dc.FillRect({0, 0, 400, 300}, Brush::Solid(Green1));
        dc.SelectPen({Pen::Solid, 3, Black});
        // From here on the figures go far beyond the picture, while the clip area is only 30
        // pixels wide. What another program shows of them must end at the same edges.
        dc.Polyline(std::vector<POINT>{{-5000, 0}, {175, 100}, {5400, 9000}, {175, -5000}});
        dc.Polygon(std::vector<POINT>{{-5000, 150}, {5400, 150}, {5400, 5300}, {-5000, 5300}});
        dc.Rectangle(180, -5000, 5400, 5300);
        dc.RemoveClip();
        dc.FillRect({200, 20, 240, 40}, Brush::Solid(0x808080));
        dc.SelectPen({Pen::Solid, 3, Black});
        // Two equal points again, so this is a whole circle.
        dc.Arc({20, 60, 50, 90}, {}, {});
        dc.SelectPen({Pen::Dash, 4, Black});
        dc.Polyline(std::vector<POINT>{{10, 280}, {100, 280}, {390, 265}});
        dc.SelectBrush(Brush::Solid(Green1));
        dc.Ellipse(260, 100, 300, 140);
    };
    const HMETAFILE picture = Record(draw);
    Canvas own(400, 300);
    own->PlayMetaFile(picture);

    // 10583 and 7938 hundredths of a millimetre are 400 and 300 pixels at 96 per inch, the size of
    // the canvas that the same picture was played on.
    const QImage read = ReadMetafile(PlaceableMetaFile(picture, 10583, 7938), {400, 300});
    EXPECT_LT(Difference(own, read, 400, 300), 0.02); // edges may lie a pixel aside
    DeleteMetaFile(picture);
}

} // namespace
