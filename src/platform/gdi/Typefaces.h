// The faces of the machine's fonts. They are plain data of the process: they belong to no thread and need no
// Qt application.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

struct FT_FaceRec_;
struct FT_Outline_;
struct _FcFontSet;

// How far upright letters lean for a slanted face.
constexpr double SlantOfLetters = 0.2;

// One face: a family in one weight and slope. Lengths are fractions of the em, the nominal size of a font.
struct Typeface {
    Typeface() = default;
    ~Typeface();
    Typeface(const Typeface &) = delete;
    Typeface &operator=(const Typeface &) = delete;

    FT_FaceRec_ *File = nullptr; // null when the machine has no font: texts have a size but no letters
    std::string FileName;
    int Index = 0;            // in the file
    bool IsSlanted = false;   // the file has upright letters only
    bool IsThickened = false; // it has thin ones only

    double Ascent = 0.9;
    double Descent = 0.2;
    double AverageWidth = 0.5;
    double UnderlineDepth = 0.1; // below the base line
    double UnderlineThickness = 0.07;

    struct Glyph {
        uint32_t Index = 0;
        double Advance = 0;
    };
    std::array<Glyph, 128> Ascii;
    bool HasAscii = true; // none of them comes from another face, as in fonts of one script only
};

// Sets the size at which texts are measured, for those who ask the file directly.
constexpr int ReferenceSize = 1000; // pixels per em
void SetReferenceSize(const Typeface &face);

// The outline of a glyph with an em of so many pixels, in 64ths of a pixel, y upwards. Hinted letters have
// their horizontal edges on pixels. Null for a glyph without an outline; valid until the next call.
FT_Outline_ *LoadOutline(const Typeface &face, uint32_t glyph, double size, bool isHinted);

struct FaceName {
    std::string Family; // UTF-8
    bool IsBold = false;
    bool IsItalic = false;

    auto operator<=>(const FaceName &) const = default;
};

// The face that comes nearest to a name, and the others that lend it the letters that it lacks.
class FaceFamily {
public:
    explicit FaceFamily(FaceName name);
    ~FaceFamily();

    const Typeface &Main() const { return main; }
    // The face that has the most of a text, from its first character on; the main one when none has any.
    const Typeface &FaceFor(std::u32string_view text);

private:
    const FaceName name;
    const Typeface &main;
    struct EndSet {
        void operator()(_FcFontSet *set) const;
    };
    std::unique_ptr<_FcFontSet, EndSet> substitutes; // from the nearest on; found when a letter is missing
};
// How many characters of a text the face has before one that it lacks.
size_t CountLetters(const Typeface &face, std::u32string_view text);
