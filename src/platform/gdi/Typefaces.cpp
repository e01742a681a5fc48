/*
 * Finds font files by name through Fontconfig, opens them with FreeType and measures them in
 * fractions of the em. Describe makes a pattern of a name, Fontconfig finds a font for it, and
 * OpenTypeface turns that into a Typeface which is kept until the process ends, so references to
 * it stay valid. FaceFamily holds the main face and looks through further fonts only when letters
 * are missing. The users of a face share its FreeType size and glyph slot: LoadOutline changes
 * both, so SetReferenceSize must come before measuring.
 */
#include "platform/gdi/Typefaces.h"

#include "platform/gdi/Objects.h"

#include <fontconfig/fontconfig.h>

#include <ft2build.h>

#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

#include <strings.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <iterator>
#include <map>
#include <new>
#include <set>
#include <tuple>
#include <utility>

namespace {

constexpr int Unit = 64; // FreeType counts in 64ths of a pixel

// Free fonts with the same widths as those that hosts name.
constexpr struct {
    const char *Asked, *Used;
} families[] = {
    {"", "Liberation Sans"},
    {"System", "Liberation Sans"},
    {"Arial", "Liberation Sans"},
    {"Helvetica", "Liberation Sans"},
    {"Times New Roman", "Liberation Serif"},
    {"Times", "Liberation Serif"},
    {"Courier New", "Liberation Mono"},
    {"Courier", "Liberation Mono"},
};

// True when the call has worked. A lack of memory is not taken for a font without letters.
bool Works(FT_Error error)
{
    if (error == FT_Err_Out_Of_Memory)
        throw std::bad_alloc();
    return error == 0;
}

FT_Library FreeType()
{
    static FT_Library library = nullptr;
    if (!library && !Works(FT_Init_FreeType(&library)))
        throw std::bad_alloc();
    return library;
}

struct EndPattern {
    void operator()(FcPattern *pattern) const { FcPatternDestroy(pattern); }
};
using Pattern = std::unique_ptr<FcPattern, EndPattern>;

// Fontconfig crashes where it finds no memory. It needs less than this.
void RequireMemory()
{
    constexpr size_t enough = 100'000;
    // Volatile keeps the compiler from dropping an allocation that nobody uses.
    void *volatile const block = std::malloc(enough);
    if (!block)
        throw std::bad_alloc();
    std::free(block);
}

Pattern Describe(const FaceName &name)
{
    RequireMemory();
    Pattern pattern(FcPatternCreate());
    if (!pattern)
        throw std::bad_alloc();
    const auto addFamily = [&](const char *family) {
        FcPatternAddString(pattern.get(), FC_FAMILY, reinterpret_cast<const FcChar8 *>(family));
    };
    // Replacements go in ahead of the name itself, because Fontconfig prefers earlier families:
    // "arial" asks for Liberation Sans first and for arial second.
    for (const auto &family : families) {
        if (strcasecmp(name.Family.c_str(), family.Asked) == 0)
            addFamily(family.Used);
    }
    if (!name.Family.empty())
        addFamily(name.Family.c_str());
    FcPatternAddInteger(pattern.get(), FC_WEIGHT, name.IsBold ? FC_WEIGHT_BOLD : FC_WEIGHT_NORMAL);
    FcPatternAddInteger(pattern.get(), FC_SLANT, name.IsItalic ? FC_SLANT_ITALIC : FC_SLANT_ROMAN);
    FcPatternAddBool(pattern.get(), FC_SCALABLE, FcTrue);
    FcPatternAddBool(pattern.get(), FC_COLOR, FcFalse); // those have pictures, no outlines
    // Both substitutions have to come before any matching: the first applies the configuration's
    // rules, the second fills in what the pattern still leaves open.
    FcConfigSubstitute(nullptr, pattern.get(), FcMatchPattern);
    FcDefaultSubstitute(pattern.get());
    return pattern;
}

// A font's character width is that of common text, where small letters and blanks prevail; the mean of all
// its characters would be a third wider.
double CommonWidth(const Typeface &face)
{
    // Of a thousand characters, a to z
    constexpr int letters[] = {64, 14, 27, 35, 100, 20, 14, 42, 63, 3,  6, 35, 20,
                               56, 56, 17, 4,  49,  56, 71, 31, 10, 18, 3, 18, 2};
    // The weights of the letters add up to 834, with the blanks to 1000, the divisor below.
    // Whoever changes one must keep that sum, or the width of every font shifts.
    constexpr int blanks = 166;
    double width = blanks * face.Ascii[' '].Advance;
    for (size_t i = 0; i < std::size(letters); ++i)
        width += letters[i] * face.Ascii['a' + i].Advance;
    return width / 1000;
}

void MeasureLines(Typeface &face)
{
    // Turns font units into ems by way of the reference size, which must be set: at 2048 units per
    // em, 1536 units become 48000 64ths, which are 750 pixels or 0.75.
    const auto toEm = [scale = face.File->size->metrics.y_scale](int length) {
        return double(FT_MulFix(length, scale)) / Unit / ReferenceSize;
    };
    face.Ascent = toEm(face.File->ascender);
    face.Descent = toEm(-face.File->descender);
    // A character's cell is as high as the font's maker wanted lines on a screen to be.
    if (const auto *table = static_cast<TT_OS2 *>(FT_Get_Sfnt_Table(face.File, FT_SFNT_OS2))) {
        constexpr int usesTypographicLines = 1 << 7;
        const bool isTypographic = table->fsSelection & usesTypographicLines;
        const int ascent = isTypographic ? table->sTypoAscender : table->usWinAscent;
        const int descent = isTypographic ? -table->sTypoDescender : table->usWinDescent;
        // Where the table has only zeros, the ascender and descender of the face itself remain.
        if (ascent != 0 || descent != 0) {
            face.Ascent = toEm(ascent);
            face.Descent = toEm(descent);
        }
    }
    const int thickness = face.File->underline_thickness; // its position is that of its middle
    // This is the upper edge of the line: a position of -100 with a thickness of 50 gives 100 - 25
    // = 75 units below the base line.
    face.UnderlineDepth = toEm(-face.File->underline_position - thickness / 2);
    face.UnderlineThickness = toEm(thickness);
}

void MeasureLetters(Typeface &face)
{
    for (FT_ULong code = 0; code < face.Ascii.size(); ++code) {
        Typeface::Glyph &glyph = face.Ascii[code];
        glyph.Index = FT_Get_Char_Index(face.File, std::max<FT_ULong>(code, ' ')); // controls are blanks
        // Index 0 is the glyph for missing characters. Code 127 may lack its own without counting
        // against the face.
        face.HasAscii &= glyph.Index != 0 || code == 127;
        // The advance comes in 65536ths of a pixel, and the shift makes 64ths of it: 556 pixels
        // become 35584, then 0.556. A glyph that does not load keeps the advance 0.
        if (Works(FT_Load_Glyph(face.File, glyph.Index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)))
            glyph.Advance = double(face.File->glyph->linearHoriAdvance >> 10) / Unit / ReferenceSize;
    }
    if (const double width = CommonWidth(face); width > 0)
        face.AverageWidth = width;
}

int Number(FcPattern *font, const char *property, int missing)
{
    int value = 0;
    return FcPatternGetInteger(font, property, 0, &value) == FcResultMatch ? value : missing;
}

// Opens a font that was found for a name, or finds it among those that are open. They stay as long as the
// process.
const Typeface &OpenTypeface(FcPattern *font, const FaceName &name)
{
    // Stands for a font that cannot be had: File is null and the lengths keep their defaults, so
    // texts can still be measured.
    static const auto *const none = new Typeface;
    FcChar8 *file = nullptr;
    if (!font || FcPatternGetString(font, FC_FILE, 0, &file) != FcResultMatch)
        return *none;
    // The highest bit marks a font of any weight between two; its ordinary one will do.
    const int index = Number(font, FC_INDEX, 0) & 0x7FFFFFFF;
    // Slant and weight are imitated only where the name asks for them and the font found lacks
    // them. A font that does not tell its weight counts as bold and is not thickened.
    const bool isSlanted = name.IsItalic && Number(font, FC_SLANT, FC_SLANT_ROMAN) == FC_SLANT_ROMAN;
    const bool isThickened = name.IsBold && Number(font, FC_WEIGHT, FC_WEIGHT_BOLD) <= FC_WEIGHT_MEDIUM;

    using Key = std::tuple<std::string, int, bool, bool>;
    static auto *const faces = new std::map<Key, std::unique_ptr<const Typeface>>;
    // The imitations are part of the key: one file that serves both a normal and a bold name is
    // opened twice, since IsThickened belongs to the Typeface. The key also copies the path, which
    // belongs to the pattern.
    const Key key(reinterpret_cast<const char *>(file), index, isSlanted, isThickened);
    if (const auto found = faces->find(key); found != faces->end())
        return *found->second;

    auto face = std::make_unique<Typeface>();
    face->IsSlanted = isSlanted;
    face->IsThickened = isThickened;
    face->FileName = std::get<0>(key);
    face->Index = index;
    // A file that does not open is not remembered, so a later call tries it again.
    if (!Works(FT_New_Face(FreeType(), face->FileName.c_str(), index, &face->File)))
        return *none;
    // The order matters: both measurements read values scaled to this size.
    SetReferenceSize(*face);
    MeasureLines(*face);
    MeasureLetters(*face);
    return *faces->emplace(key, std::move(face)).first->second;
}

const Typeface &FindMain(const FaceName &name)
{
    FcResult result;
    // The patterns live until the end of this statement, long enough for OpenTypeface to copy what
    // it needs. It also takes the null that comes when nothing matches.
    return OpenTypeface(Pattern(FcFontMatch(nullptr, Describe(name).get(), &result)).get(), name);
}

// Joiners and choices of a shape only change the letters beside them.
bool NeedsNoGlyph(char32_t character)
{
    const auto isIn = [character](char32_t first, char32_t last) {
        return character >= first && character <= last;
    };
    return isIn(0x200C, 0x200D) || isIn(0xFE00, 0xFE0F) || isIn(0xE0000, 0xE0FFF);
}

template <typename Has> size_t CountWhere(std::u32string_view text, const Has &has)
{
    // Counts up to the first gap, not all that is there: with a, b and d present, "abcd" gives 2.
    // Characters that need no glyph never make a gap.
    const auto missing =
        std::ranges::find_if(text, [&has](char32_t c) { return !NeedsNoGlyph(c) && !has(c); });
    return size_t(missing - text.begin());
}

} // namespace

Typeface::~Typeface()
{
    if (File)
        FT_Done_Face(File);
}

void SetReferenceSize(const Typeface &face)
{
    // With both resolutions 0, FreeType takes 72 dots per inch, where a point is a pixel. The
    // result is dropped; Works is there to throw when memory runs out.
    Works(FT_Set_Char_Size(face.File, 0, ReferenceSize * Unit, 0, 0));
}

FT_Outline *LoadOutline(const Typeface &face, uint32_t glyph, double size, bool isHinted)
{
    const int flags = isHinted ? FT_LOAD_TARGET_LIGHT : FT_LOAD_NO_HINTING;
    if (!face.File || !Works(FT_Set_Char_Size(face.File, 0, std::lround(size * Unit), 0, 0)) ||
        !Works(FT_Load_Glyph(face.File, glyph, flags | FT_LOAD_NO_BITMAP)) ||
        face.File->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
        return nullptr;
    FT_Outline *outline = &face.File->glyph->outline;
    // Adds a 24th of the em: at 24 pixels the strength is 64, one whole pixel.
    if (face.IsThickened)
        Works(FT_Outline_Embolden(outline, std::lround(size * Unit / 24)));
    if (face.IsSlanted) {
        // In 65536ths, x grows by SlantOfLetters times y: a point 10 pixels above the base line
        // moves 2 to the right, one on it stays.
        constexpr FT_Matrix slope = {0x10000, FT_Fixed(0x10000 * SlantOfLetters), 0, 0x10000};
        FT_Outline_Transform(outline, &slope);
    }
    return outline->n_points > 0 ? outline : nullptr;
}

// name is declared before main and so is already filled when FindMain reads it; asked has been
// moved from by then.
FaceFamily::FaceFamily(FaceName asked) : name(std::move(asked)), main(FindMain(name))
{
}

FaceFamily::~FaceFamily() = default;

std::vector<std::string> InstalledFaces()
{
    // The set sorts the names and drops duplicates. These three have entries in families, so
    // Describe finds a replacement where they are not installed.
    std::set<std::string> names = {"Arial", "Courier New", "Times New Roman"}; // hosts expect them everywhere
    const Pattern any(FcPatternCreate());
    FcPatternAddBool(any.get(), FC_SCALABLE, FcTrue);
    FcPatternAddBool(any.get(), FC_SYMBOL, FcFalse);
    FcPatternAddBool(any.get(), FC_COLOR, FcFalse);
    FcObjectSet *wanted = FcObjectSetBuild(FC_FAMILY, nullptr);
    FcFontSet *fonts = FcFontList(nullptr, any.get(), wanted);
    FcObjectSetDestroy(wanted);
    for (int i = 0; fonts && i < fonts->nfont; ++i) {
        FcChar8 *family = nullptr;
        if (FcPatternGetString(fonts->fonts[i], FC_FAMILY, 0, &family) == FcResultMatch)
            names.insert(reinterpret_cast<const char *>(family));
    }
    if (fonts)
        FcFontSetDestroy(fonts);
    return {names.begin(), names.end()};
}

void FaceFamily::EndSet::operator()(FcFontSet *set) const
{
    FcFontSetDestroy(set);
}

const Typeface &FaceFamily::FaceFor(std::u32string_view text)
{
    // Characters that no font has: looking through all of them takes its time.
    static auto *const unknown = new std::set<char32_t>;
    // One set serves all families, and the first character alone decides. The text must not be
    // empty.
    if (unknown->contains(text.front()))
        return main;
    if (!substitutes) {
        FcResult result;
        // Sorted once per family, at the first missing letter. FcFalse keeps also those fonts that
        // add no characters to the ones before them.
        substitutes.reset(FcFontSort(nullptr, Describe(name).get(), FcFalse, nullptr, &result));
    }
    const Typeface *best = &main;
    size_t most = CountLetters(main, text);
    // Ends at the first face that has the whole text. Otherwise the longest beginning wins, and
    // among equals the nearest font, as only a higher count replaces best.
    for (int i = 0; substitutes && i < substitutes->nfont && most < text.size(); ++i) {
        FcPattern *font = substitutes->fonts[i];
        const auto is = [font](const char *property) {
            FcBool value = FcFalse;
            return FcPatternGetBool(font, property, 0, &value) == FcResultMatch && value;
        };
        // Coloured pictures without outlines are left blank.
        if (!is(FC_SCALABLE) || (most > 0 && !is(FC_OUTLINE)))
            continue;
        // Fontconfig's own list of characters is asked first, because a font that is opened stays
        // open. The file is then counted again, as it may fail to open or have fewer.
        FcCharSet *characters = nullptr;
        if (FcPatternGetCharSet(font, FC_CHARSET, 0, &characters) != FcResultMatch ||
            CountWhere(text, [&](char32_t c) { return FcCharSetHasChar(characters, c); }) <= most)
            continue;
        const Typeface &face = OpenTypeface(font, name);
        if (const size_t count = CountLetters(face, text); count > most) {
            best = &face;
            most = count;
        }
    }
    // Only a first character that is missing everywhere gets here; a text that breaks off later
    // has most above 0.
    if (most == 0)
        unknown->insert(text.front());
    return *best;
}

size_t CountLetters(const Typeface &face, std::u32string_view text)
{
    return face.File ? CountWhere(text, [&](char32_t c) { return FT_Get_Char_Index(face.File, c) != 0; }) : 0;
}
