// Pens, brushes and fonts: small values that a device context keeps while they are selected.
// Nothing has to be deleted.
#pragma once

#include "qcplatform.h"

#include <string>
#include <string_view>
#include <vector>

constexpr COLORREF Rgb(int red, int green, int blue)
{
    return COLORREF(red & 255) | COLORREF(green & 255) << 8 | COLORREF(blue & 255) << 16;
}
constexpr int Red(COLORREF color)
{
    return int(color & 255);
}
constexpr int Green(COLORREF color)
{
    return int(color >> 8 & 255);
}
constexpr int Blue(COLORREF color)
{
    return int(color >> 16 & 255);
}

struct Pen {
    enum Style : int { Solid = 0, Dash = 1, Dot = 2, DashDot = 3, DashDotDot = 4, Null = 5 };

    int LineStyle = Solid; // any other number draws a solid line
    int Width = 1;         // logical units; 0 and 1 are one pixel. Dashes are longer for wider pens
    COLORREF Color = 0;

    bool IsDashed() const { return LineStyle >= Dash && LineStyle <= DashDotDot; }
    bool operator==(const Pen &) const = default;
};

struct Brush {
    enum class Kind { Solid, Hollow, Hatch, Dots };
    enum HatchStyle { Horizontal, Vertical, ForwardDiagonal, BackwardDiagonal, Cross, DiagonalCross };

    Kind Fill = Kind::Solid;
    COLORREF Color = 0xFFFFFF;
    int Hatch = 0; // HatchStyle; the gaps take the background colour in opaque mode only

    static Brush Solid(COLORREF color) { return {Kind::Solid, color, 0}; }
    static Brush Hollow() { return {Kind::Hollow, 0, 0}; }
    static Brush Hatched(COLORREF color, int style) { return {Kind::Hatch, color, style}; }
    // A fine dot pattern: dots in the context's text colour, in opaque mode on its background colour.
    static Brush Dots() { return {Kind::Dots, 0, 0}; }

    bool operator==(const Brush &) const = default;
};

struct FontSpec {
    int Height = 0;     // height of the character cell (ascent + descent), logical units; 0 draws nothing
    int Width = 0;      // 0: the natural width of the face
    int Escapement = 0; // direction of the text, tenths of a degree counter-clockwise
    int Weight = 400;
    bool Italic = false;
    bool Underline = false;
    int CharSet = 0;
    std::string Face;

    bool operator==(const FontSpec &) const = default;
};

// Names of the faces that a user may choose, in the order of their bytes: fonts of any size with letters.
std::vector<std::string> InstalledFaces();
bool HasFonts(); // else texts have a size but no letters

// A small value, too: copying and comparing cost nothing. Names of faces stand in a table of the process.
class Font {
public:
    Font() = default; // the system font
    explicit Font(const FontSpec &spec);

    FontSpec Spec() const;
    int Escapement() const { return escapement; }

    // Length along the text, whatever its direction. The same for every surface.
    int TextWidth(std::string_view text) const;

    bool operator==(const Font &) const = default;

private:
    friend class TextLayout;
    int face = 0;
    int height = 16;
    int width = 0;
    int escapement = 0;
    int weight = 400;
    int isUnderlined = false;
};
