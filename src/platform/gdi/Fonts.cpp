/*
 * Measures lines of text and puts their letters in place. A font carries the number of its face in
 * one table for the whole process, which opens the face's family when it is first needed and
 * remembers shaped texts. TextLayout joins a font with its typeface to find the em and the
 * stretch. Plain ASCII is added up from the advances stored in the typeface, while other texts go
 * through the table's shaping. Both the table's cache and the list of placed letters are shared
 * without a lock here, and later calls may empty or overwrite them.
 */
#include "platform/gdi/Fonts.h"

#include "platform/gdi/DeviceContext.h"
#include "platform/gdi/TextShape.h"
#include "platform/kernel/Characters.h"
#include "platform/kernel/HostText.h"

#include <QString>

#include <algorithm>
#include <cmath>
#include <deque>
#include <map>
#include <optional>
#include <unordered_map>
#include <utility>

namespace {

constexpr int BoldFrom = 600; // weights lie between 100 and 900; 0 is a normal one

// What the fonts of one face have in common.
struct FaceKey {
    std::string Name; // as the host gave it
    int CharSet = 0;
    bool IsBold = false;
    bool IsItalic = false;

    auto operator<=>(const FaceKey &) const = default;
};

// The faces that fonts have ever named, by number, and the texts that were measured with them.
class FaceTable {
public:
    // The table is never destroyed, so fonts that are used while the process ends still find their
    // faces.
    static FaceTable &Get()
    {
        static auto *const table = new FaceTable;
        return *table;
    }

    // Gives equal keys the same number, which is an index into faces. Faces are not removed, so a
    // number stays good for as long as the process runs.
    int Number(const FaceKey &key)
    {
        // Strangers' files may name anything. When there are too many, the rest looks like the system's face.
        constexpr size_t most = 1000;
        if (!faces.empty() && faces[size_t(last)].Key == key) // as with most texts that follow each other
            return last;
        if (const auto found = numbers.find(key); found != numbers.end())
            return last = found->second;
        // The replacement has an empty name, which passes the limit, so this goes one level deep
        // at most. Bold and italic survive; the name and the character set are lost.
        if (faces.size() >= most && !key.Name.empty())
            return Number({"", 0, key.IsBold, key.IsItalic});
        const int number = int(faces.size());
        faces.emplace_back().Key = key;
        numbers.emplace(key, number);
        return number;
    }

    const FaceKey &Key(int number) const { return faces[size_t(number)].Key; }

    const Typeface &Main(int number) { return Family(number).Main(); }

    // The result lives in the cache and may be gone after the next call that has to shape a new
    // text.
    const ShapedText &Shape(int number, std::string_view text)
    {
        // More than the widest picture shows. The time for accents on one letter grows with the square of
        // their number.
        constexpr size_t mostBytes = 8000;
        Face &face = faces[size_t(number)];
        // Cut before the lookup, so that the key is exactly the text that gets shaped. Long texts
        // that differ only behind the cut share one entry.
        text = CutHostTextToBytes(text, mostBytes, face.Key.CharSet);
        if (const auto found = face.Shaped.find(text); found != face.Shaped.end())
            return found->second;
        constexpr size_t mostLetters = 200'000;
        // Empties the caches of all faces at once, and before the new text is added, so that the
        // returned reference stays good. At 199,990 bytes a new text of 20 still goes in; the next
        // new one finds 200,010 and clears first.
        if (shapedLetters > mostLetters) {
            for (Face &other : faces)
                other.Shaped.clear();
            shapedLetters = 0;
        }
        ShapedText shaped = ShapeText(Family(number), DecodeText(text, face.Key.CharSet).toStdU32String());
        shapedLetters += text.size();
        return face.Shaped.emplace(text, std::move(shaped)).first->second;
    }

private:
    // Lets find take a string_view without making a string for each lookup.
    struct TextHash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    struct Face {
        FaceKey Key;
        std::optional<FaceFamily> Family; // once a text is measured
        std::unordered_map<std::string, ShapedText, TextHash, std::equal_to<>> Shaped;
    };

    // Makes the face with the empty name number 0, which HasFonts relies on.
    FaceTable() { Number({}); }

    FaceFamily &Family(int number)
    {
        auto &[key, family, shaped] = faces[size_t(number)];
        if (!family)
            family.emplace(
                FaceName{DecodeText(key.Name, key.CharSet).toStdString(), key.IsBold, key.IsItalic});
        return *family;
    }

    // A deque, because layouts hold references to typefaces in here, and adding a face at the end
    // must not move the others.
    std::deque<Face> faces;
    std::map<FaceKey, int> numbers;
    int last = 0; // the number that was asked for last
    size_t shapedLetters = 0;
};

} // namespace

// A font at its own size, in logical units.
class TextLayout {
public:
    // The font's height covers ascent and descent, not the em: height 24 with 0.9 and 0.3 gives an
    // em of 20. A width asks for an average letter of that size: 12 with an average of 0.5 gives
    // 12 / 10 = 1.2. The stretch is worked out from em, so em must stay declared before it.
    explicit TextLayout(const Font &sized)
        : font(sized), face(FaceTable::Get().Main(font.face)),
          em(std::max(font.height, 0) / (face.Ascent + face.Descent)),
          stretch(font.width > 0 && em > 0 ? font.width / (face.AverageWidth * em) : 1)
    {
    }

    double Length(std::string_view text) const
    {
        if (!face.HasAscii)
            return FaceTable::Get().Shape(font.face, text).Length * em * stretch;
        double length = 0;
        for (const char c : text) {
            // One byte beyond ASCII sends the whole text to shaping, and the sum so far is
            // dropped.
            if (c & 0x80)
                return FaceTable::Get().Shape(font.face, text).Length * em * stretch;
            length += face.Ascii[size_t(c)].Advance;
        }
        return length * em * stretch;
    }

    TextLine Lay(std::string_view text, unsigned align, double scaleX, double scaleY) const
    {
        const double length = std::round(Length(text) * scaleX), height = font.height * scaleY;
        // TA_CENTER contains the bit of TA_RIGHT, so the masked value must be compared as a whole;
        // testing for the bit alone would take centred text for right-aligned.
        const double left = (align & TA_CENTER) == TA_CENTER  ? -std::round(length / 2)
                            : (align & TA_CENTER) == TA_RIGHT ? -length
                                                              : 0;
        const double top = align & TA_BOTTOM ? -height : 0;
        const double base = top + std::round(height * face.Ascent / (face.Ascent + face.Descent));

        TextLine line = {
            {left, top, left + length, top + height}, {}, {}, base, em * scaleY, stretch * scaleX / scaleY};
        // Nobody can read letters like threads.
        constexpr double mostSlender = 30;
        // A font without a positive height has size 0 and ends here too, with an empty cell and no
        // letters.
        if (line.Size <= 0 || line.Stretch > mostSlender || line.Stretch < 1 / mostSlender)
            return {};
        if (font.isUnderlined) {
            const double depth = std::max(1.0, std::round(line.Size * face.UnderlineDepth));
            const double thickness = std::max(1.0, std::round(line.Size * face.UnderlineThickness));
            line.Underline = {left, base + depth, left + length, base + depth + thickness};
        }
        line.Letters = Place(text, left, base, line.Size * line.Stretch, line.Size);
        return line;
    }

private:
    std::span<const PlacedLetter> Place(std::string_view text, double left, double base, double emWidth,
                                        double emHeight) const
    {
        static auto &letters = *new std::vector<PlacedLetter>; // kept, so that drawing does not allocate
        letters.clear();
        // The same choice as in Length, so that the letters end where the measured text does.
        if (!face.HasAscii || !IsAscii(text)) {
            for (const PlacedLetter &letter : FaceTable::Get().Shape(font.face, text).Letters)
                letters.push_back(
                    {letter.Face, letter.Glyph, left + letter.X * emWidth, base + letter.Y * emHeight});
            return letters;
        }
        double x = 0;
        for (const char c : text) {
            const Typeface::Glyph &glyph = face.Ascii[size_t(c)];
            letters.push_back({&face, glyph.Index, left + x * emWidth, base});
            x += glyph.Advance;
        }
        return letters;
    }

    const Font &font;
    const Typeface &face;
    const double em;
    const double stretch; // of the letters' natural width
};

// The face knows just bold or not, so weights 600 and 900 share one. The exact weight stays in the
// font for Spec to return.
Font::Font(const FontSpec &spec)
    : face(FaceTable::Get().Number({spec.Face, spec.CharSet, spec.Weight >= BoldFrom, spec.Italic})),
      height(spec.Height), width(spec.Width), escapement(spec.Escapement), weight(spec.Weight),
      isUnderlined(spec.Underline)
{
}

// Name, character set and italic come back from the face table. For a font that was made when the
// table was full, they are those of the replacement.
FontSpec Font::Spec() const
{
    const FaceKey &key = FaceTable::Get().Key(face);
    return {height, width, escapement, weight, key.IsItalic, isUnderlined != 0, key.CharSet, key.Name};
}

bool HasFonts()
{
    return FaceTable::Get().Main(0).File != nullptr;
}

int Font::TextWidth(std::string_view text) const
{
    // The cap keeps the rounded width within an int, however long or stretched the text is.
    return int(std::lround(std::min(TextLayout(*this).Length(text), 1e9)));
}

TextLine LayText(const Font &font, std::string_view text, unsigned align, double scaleX, double scaleY)
{
    return TextLayout(font).Lay(text, align, scaleX, scaleY);
}
