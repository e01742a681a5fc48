// Sizes, places and characters of texts.
#include "Canvas.h"
#include "platform/gdi/Fonts.h"
#include "platform/kernel/HostText.h"

#include <QString>

#include <set>

namespace {

// The rectangle that is not white.
RECT Ink(Canvas &canvas)
{
    // Starting with left and top at the far edges and right and bottom at 0 lets the first
    // coloured pixel set all four sides. Right and bottom lie one past the last such pixel, as
    // RECT has it. A canvas that is all white gives the start values back, with left greater than
    // right.
    const BitmapSize size = canvas.Size();
    RECT ink = {size.Width, size.Height, 0, 0};
    for (int y = 0; y < size.Height; ++y) {
        for (int x = 0; x < size.Width; ++x) {
            if (canvas.At(x, y) != White)
                ink = {std::min(ink.left, x), std::min(ink.top, y), std::max(ink.right, x + 1),
                       std::max(ink.bottom, y + 1)};
        }
    }
    return ink;
}

// Rectangles are compared as texts, so a failed check prints both of them, as in "20,10 57,30".
std::string Say(const RECT &rect)
{
    return std::to_string(rect.left) + "," + std::to_string(rect.top) + " " + std::to_string(rect.right) +
           "," + std::to_string(rect.bottom);
}

TEST(Text, FillsACellOfTheHeightThatWasAskedForAndTheWidthThatIsMeasured)
{
    for (const char *face : {"Arial", "Times New Roman", "Courier New", "No Such Face"}) {
        for (const int height : {7, 8, 9, 10, 11, 12, 13, 15, 20, 37, 60}) {
            const Font font = MakeFont(height, face);
            Canvas canvas(500, 100);
            // Background and letters get one colour, so the ink is the whole cell and not just the
            // strokes. The expected rectangle can then be worked out from the height asked for and
            // TextWidth alone.
            canvas->SetBkColor(Green1);
            canvas->SetTextColor(Green1);
            canvas->SelectFont(font);
            canvas->TextOut(20, 10, "M 12");
            RECT ink = Ink(canvas);
            // What stands for an unknown face may have letters that reach beyond their cell.
            if (face == std::string("No Such Face") && ink.right == 21 + font.TextWidth("M 12"))
                --ink.right;
            EXPECT_EQ(Say(ink), Say({20, 10, 20 + font.TextWidth("M 12"), 10 + height})) << face;
        }
    }
}

TEST(Text, GrowsWithItsFontAndAddsUpFromPieces)
{
    // The two heights differ by a factor of 100, so one unit of rounding in the small width
    // becomes 100 in the large one. That is the tolerance of the first check.
    const Font small = MakeFont(20), large = MakeFont(2000);
    const std::string text = "To AVATAR 1,000.5";
    EXPECT_NEAR(large.TextWidth(text), small.TextWidth(text) * 100, 100);
    int pieces = 0;
    for (const char c : text)
        pieces += large.TextWidth(std::string(1, c));
    // Widths have to add up letter by letter. Kerning, as in "AV" or "To", would make the whole
    // text narrower than its pieces. Each of the 17 characters may add one unit of rounding.
    EXPECT_NEAR(large.TextWidth(text), pieces, int(text.size()));
    // Arial's letters are 0.556 and 0.722 of the em wide, and its cell is 1.117 of it high.
    EXPECT_NEAR(large.TextWidth("0"), 2000 * 0.5562 / 1.1172, 1);
    // The 2000 are the height of the cell, so the em is 2000 / 1.1172, about 1790, and a letter of
    // 0.667 em is about 1194 wide.
    EXPECT_NEAR(large.TextWidth("A"), 2000 * 0.6670 / 1.1172, 1);
    // Heights of zero or less are no error: texts in such a font have the width 0.
    EXPECT_EQ(MakeFont(0).TextWidth(text), 0);
    EXPECT_EQ(MakeFont(-5).TextWidth(text), 0);
    FontSpec narrow;
    narrow.Height = 200;
    // Both fonts keep the height 200 and differ in Width alone, 30 against 90, so the text has to
    // become three times as wide. One unit of rounding in the narrow width counts three times as
    // well.
    narrow.Width = 30;
    FontSpec wide = narrow;
    wide.Width = 90;
    EXPECT_NEAR(Font(wide).TextWidth(text), 3 * Font(narrow).TextWidth(text), 3);
}

// Some have the letters of one script only, or pictures.
TEST(Text, CanBeReadInEveryFaceThatUsersMayChoose)
{
    for (const std::string &face : InstalledFaces()) {
        const Font font = MakeFont(20, face.c_str());
        int missing = 0;
        // Glyph 0 is what a font shows for a character it lacks. The sample has letters, a colon,
        // a blank and digits, as labels in charts do.
        for (const PlacedLetter &letter : LayText(font, "Total: 12", TA_LEFT, 1, 1).Letters)
            missing += letter.Glyph == 0;
        EXPECT_EQ(missing, 0) << face;
        // Nine characters in a cell 20 high stay well below 300, unless a face has pictures or
        // oddly wide letters in their place.
        EXPECT_LT(font.TextWidth("Total: 12"), 300) << face;
    }
}

TEST(Text, StandsAtTheReferencePointOfItsAlignment)
{
    const int width = MakeFont(20).TextWidth("label");
    struct Case {
        unsigned Align;
        int Across, Up; // of the cell that lie before the point: halves of its width, its height
    };
    const Case cases[] = {{TA_LEFT | TA_TOP, 0, 0},      {TA_CENTER | TA_TOP, 1, 0},
                          {TA_RIGHT | TA_TOP, 2, 0},     {TA_LEFT | TA_BOTTOM, 0, 1},
                          {TA_CENTER | TA_BOTTOM, 1, 1}, {TA_RIGHT | TA_BOTTOM, 2, 1}};
    for (const Case &c : cases) {
        // Draws the label at the same point in a given direction, in tenths of a degree
        // counterclockwise, and returns its cell. The coloured background makes the whole cell
        // visible to Ink.
        auto cell = [&](int escapement) {
            Canvas canvas(201, 201);
            canvas->SetBkColor(Green1);
            canvas->SelectFont(MakeFont(20, "Arial", escapement));
            canvas->SetTextAlign(c.Align);
            canvas->TextOut(100, 100, "label");
            return Ink(canvas);
        };
        // Across counts halves of the width and odd widths round up: a centred cell 37 wide has
        // (37 + 1) / 2 = 19 before the point. Across 2 gives (74 + 1) / 2 = 37, the full width. Up
        // counts whole heights of 20.
        const int before = (c.Across * width + 1) / 2, above = c.Up * 20;
        // A width of 40 with TA_LEFT and TA_TOP gives 100,100 140,120. Turned by 900 this is
        // 100,60 120,100, as an edge at e moves to 200 - e or changes its axis.
        const RECT level = {100 - before, 100 - above, 100 - before + width, 120 - above};
        EXPECT_EQ(Say(cell(0)), Say(level)) << c.Align;
        // The same cell, turned about the point: right becomes up.
        EXPECT_EQ(Say(cell(900)), Say({level.top, 200 - level.right, level.bottom, 200 - level.left}))
            << c.Align;
        // Turned the other way, right becomes down: 100,100 140,120 moves to 80,100 100,140.
        EXPECT_EQ(Say(cell(2700)), Say({200 - level.bottom, level.left, 200 - level.top, level.right}))
            << c.Align;
        EXPECT_EQ(Say(cell(1800)),
                  Say({200 - level.right, 200 - level.bottom, 200 - level.left, 200 - level.top}))
            << c.Align;
    }
}

TEST(Text, HasTheSameLettersInEveryRightAngle)
{
    Canvas level(200, 200), up(200, 200), down(200, 200);
    for (const int height : {9, 11, 13, 20}) {
        // The cell of height 11 covers the rows 55 to 65 and that of 13 begins at 65. Without a
        // background, the later text leaves the pixels of the earlier one standing.
        auto draw = [&](Canvas &canvas, int escapement, int x, int y) {
            canvas->SetBkMode(TRANSPARENT);
            canvas->SelectFont(MakeFont(height, "Arial", escapement));
            canvas->TextOut(x, y, "Crisp 0.0012");
        };
        // The three starting points are one point, turned with its canvas: (10, y) becomes (y,
        // 190) going up and (200 - y, 10) going down.
        draw(level, 0, 10, height * 5);
        draw(up, 900, height * 5, 190);
        draw(down, 2700, 200 - height * 5, 10);
    }
    for (int y = 0; y < 200; ++y) {
        for (int x = 0; x < 200; ++x) {
            // Pixels are counted here, not edges, hence 199 and not 200: the pixel at x = 10 lies
            // at 189, just above the edge at 190. ASSERT stops at the first difference, where
            // EXPECT could print one message for each of 40,000 pixels.
            ASSERT_EQ(up.At(y, 199 - x), level.At(x, y)) << x << "," << y;
            ASSERT_EQ(down.At(199 - y, x), level.At(x, y)) << x << "," << y;
        }
    }
}

TEST(Text, MovesThePositionOnlyWhenAsked)
{
    Canvas canvas;
    const Font font = MakeFont(12);
    canvas->SelectFont(font);
    canvas->MoveTo(30, 40);
    canvas->TextOut(0, 0, "one");
    EXPECT_EQ(canvas->FullState().Position.x, 30);
    // With TA_UPDATECP, TextOut starts at the current position, whatever coordinates it is given,
    // and moves it on by the width of the text.
    canvas->SetTextAlign(TA_UPDATECP);
    canvas->TextOut(0, 0, "one");
    EXPECT_EQ(canvas->FullState().Position.x, 30 + font.TextWidth("one"));
    EXPECT_EQ(canvas->FullState().Position.y, 40);
}

TEST(HostText, IsUtf8OrTheCodePageOfItsCharacterSet)
{
    struct Case {
        const char *Bytes;
        int CharSet;
        const char16_t *Text;
    };
    const Case cases[] = {
        {"plain", 134, u"plain"},
        {"Gr\xC3\xB6\xC3\x9F\x65", 128, u"Gr\u00F6\u00DFe"},
        {"Gr\xF6\xDF\x65 \x80", 0, u"Gr\u00F6\u00DFe \u20AC"},
        {"\x93\xFA\x96\x7B", 128, u"\u65E5\u672C"},
        {"\xD6\xD0\xB9\xFA", 134, u"\u4E2D\u56FD"},
        {"a\x81", 128, u"a\uFFFD"},                                  // the second half is missing
        {"\xFF\x81 b", 0, u"\u00FF\u0081 b"},                        // no character, but it comes back
        {"Gr\xC3\xB6\xC3\x9F\x65 \xE2\x82", 0, u"Gr\u00F6\u00DFe "}, // cut by its bytes
        {"\xF9\xEC\xE5\xED", 177, u"\u05E9\u05DC\u05D5\u05DD"},      // the last letter may wait for an accent
        {"", 0, u""},
    };
    for (const Case &c : cases) {
        EXPECT_EQ(DecodeText(c.Bytes, c.CharSet).toStdU16String(), c.Text) << c.Bytes;
        // U+FFFD no longer tells which byte it stands for, so such a text cannot make the way
        // back.
        if (std::u16string_view(c.Text).find(u'\uFFFD') == std::u16string_view::npos) {
            const QString text = QString::fromUtf16(c.Text);
            // The first encoding may use another character set than the one asked for, so decoding
            // has to take the set that comes with the bytes.
            const EncodedText encoded = EncodeText(text, c.CharSet).front();
            EXPECT_EQ(DecodeText(encoded.Bytes, encoded.CharSet), text);
        }
    }
    // Set 0 lacks this letter, so EncodeText answers with 204, which has it.
    EXPECT_EQ(EncodeText(QStringLiteral("\u0416"), 0)[0].CharSet, 204);
    EXPECT_EQ(EncodeText(QStringLiteral("x\u0416\u0915"), 0)[0].Bytes, "") << "nobody has all of it";
}

// Marks find their place at letters of the same face only.
TEST(Text, TakesALetterAndItsMarksFromOneFace)
{
    const char *const words[] = {
        "5\u20DD", // in a ring
        "\u0391\u20DD",
        "x\u0304",
        "1\uFE0F\u20E3",                  // on a key
        "\u0BAA\u0BBE\u0B9F\u0BB2\u0BCD", // song, in Tamil
        "\u0915\u094D\u200D\u0937",       // the first letter as half of one
    };
    std::vector<std::string> faces = InstalledFaces();
    faces.push_back("Standard Symbols PS"); // has Greek letters without marks
    for (const std::string &face : faces) {
        for (const char *word : words) {
            std::set<const Typeface *> used;
            for (const PlacedLetter &letter :
                 LayText(MakeFont(20, face.c_str()), word, TA_LEFT, 1, 1).Letters) {
                // Letters that no face has are left out of the count, as their frames come from no
                // chosen face.
                if (letter.Glyph != 0)
                    used.insert(letter.Face);
            }
            // None is allowed as well as one: a machine may lack every letter of a word.
            EXPECT_LE(used.size(), 1u) << word << " in " << face;
        }
    }
}

// Some have a few letters of a script, which do not look like the others.
TEST(Text, TakesAWordFromOneFace)
{
    const char *const athens = "\u0391\u03B8\u03AE\u03BD\u03B1";
    const std::span<const PlacedLetter> letters =
        LayText(MakeFont(20, "Standard Symbols PS"), athens, TA_LEFT, 1, 1).Letters;
    // Comes before letters[0] is used, and shows that the accented letter stays one glyph.
    ASSERT_EQ(letters.size(), 5u);
    for (const PlacedLetter &letter : letters)
        EXPECT_EQ(letter.Face, letters[0].Face);
}

TEST(Text, LooksTheSameWithAccentsOfTheirOwn)
{
    // A glyph number means something within its own face only, so both are compared. The lists
    // must also be equally long, so a letter and its mark have to become one glyph.
    const auto glyphsOf = [](const char *text) {
        std::vector<std::pair<const Typeface *, uint32_t>> glyphs;
        for (const PlacedLetter &letter : LayText(MakeFont(20), text, TA_LEFT, 1, 1).Letters)
            glyphs.emplace_back(letter.Face, letter.Glyph);
        return glyphs;
    };
    EXPECT_EQ(glyphsOf("Zu\u0308rich, Orle\u0301ans"), glyphsOf("Z\u00FCrich, Orl\u00E9ans"));
}

TEST(Text, KeepsTheSignOfANumberBeforeIt)
{
    const Font font = MakeFont(20);
    // Finds a letter by the glyph it has when laid out alone, and returns the place of the first
    // such glyph in the text.
    const auto placeOf = [&font](const char *text, const char *letter) {
        const uint32_t glyph = LayText(font, letter, TA_LEFT, 1, 1).Letters[0].Glyph;
        for (const PlacedLetter &placed : LayText(font, text, TA_LEFT, 1, 1).Letters) {
            if (placed.Glyph == glyph)
                return placed.X;
        }
        return -1.0;
    };
    for (const char *text : {"-5", "-5 \u05E9\u05D7", "\u05E9\u05D7 -5", "-5 \u062F"}) {
        // A sign that is not found gives -1, which would pass the next check as being left of the
        // digit.
        EXPECT_GE(placeOf(text, "-"), 0) << text;
        EXPECT_LT(placeOf(text, "-"), placeOf(text, "5")) << text;
    }
}

// Qt crashes when it has to draw letters like threads.
TEST(Text, DistortedBeyondReadingIsLeftOut)
{
    constexpr int width = 800, height = 600;
    const struct {
        int Across, Down; // stretching, percent
        bool IsDrawn;
    } cases[] = {{100, 100, true}, {300, 100, true}, {20, 200, true}, {8000, 20, false}, {1, 20000, false}};
    for (const auto &c : cases) {
        for (const int direction : {0, 300, 900}) {
            Canvas canvas(width, height);
            // The mode comes first, since extents can be set freely in this mode but not in those
            // with a fixed scale. Across 100 gives 10000 / 10000, no stretching; 8000 against 20
            // makes letters 400 times too wide.
            canvas->SetMapMode(MM_ANISOTROPIC);
            canvas->SetWindowExt(10000, 10000);
            canvas->SetViewportExt(100 * c.Across, 100 * c.Down);
            // With its origin in the middle, the text begins on the canvas in each direction.
            canvas->SetViewportOrg(width / 2, height / 2);
            canvas->SelectFont(MakeFont(20, "Times New Roman", direction));
            canvas->TextOut(0, 0, "Y Axis @&");
            EXPECT_EQ(canvas.Count(White) < width * height, c.IsDrawn)
                << c.Across << " x " << c.Down << " in direction " << direction;
        }
    }
}

TEST(HostText, OfAnyKindIsDrawn)
{
    // Holds byte 0 too, which must not end the text: the length counts, not a terminator.
    std::string every;
    for (int c = 0; c < 256; ++c)
        every += char(c);
    for (const int charSet : {0, 128, 134, 77, -1}) {
        constexpr int width = 2000, height = 30;
        Canvas canvas(width, height);
        const Font font = MakeFont(12, "Arial", 0, charSet);
        canvas->SelectFont(font);
        canvas->TextOut(0, 0, every);
        EXPECT_GT(font.TextWidth(every), 500);
        // Whatever the machine's fonts lack stands as a frame; small letters need not have a wholly black
        // pixel.
        EXPECT_GT(width * height - canvas.Count(White), 500);
    }
    // Two words whose letters few machines have: Hindi and Syriac.
    for (const char *word : {"\xE0\xA4\xB9\xE0\xA4\xBF\xE0\xA4\xA8", "\xDC\xA3\xDC\x98\xDC\xAA"}) {
        Canvas canvas(200, 30);
        canvas->SelectFont(MakeFont(20));
        canvas->TextOut(0, 0, word);
        EXPECT_GT(200 * 30 - canvas.Count(White), 20) << word;
    }
    // A line break is as wide as a blank, in plain ASCII and, below, beside a letter of two bytes.
    EXPECT_EQ(MakeFont(12).TextWidth("a\nb"), MakeFont(12).TextWidth("a b"));
    EXPECT_EQ(MakeFont(12).TextWidth("\xC3\xA4\nb"), MakeFont(12).TextWidth("\xC3\xA4 b"));
}

// The time for accents grows with the square of their number.
TEST(Text, IsShapedAsFarAsPicturesCanShowIt)
{
    // The leading x gives the accents a letter to stand on.
    const auto widthOf = [](std::string_view letter, int count) {
        std::string text = "x";
        for (int i = 0; i < count; ++i)
            text += letter;
        return MakeFont(9).TextWidth(text);
    };
    constexpr int widestPicture = 15'000;
    EXPECT_GT(widthOf("\xC3\xB6", 1'000'000), widestPicture);
    // Equal widths for 10,000 and a million letters show that shaping stops early, while the check
    // before makes sure that the part kept is wider than any picture.
    EXPECT_EQ(widthOf("\xC3\xB6", 1'000'000), widthOf("\xC3\xB6", 10'000));
    // With quadratic time, a hundred times as many accents would take ten thousand times as long,
    // so the text has to be cut before it is shaped.
    EXPECT_EQ(widthOf("\xCC\x81", 1'000'000), widthOf("\xCC\x81", 10'000));
}

} // namespace
