// Fonts as they are measured and drawn. Measuring works in fractions of the font's size without any hinting,
// so that a text is as wide on one surface as on another; only the shapes of the letters follow the pixels.
#pragma once

#include "platform/gdi/Objects.h"

#include <QGlyphRun>
#include <QRawFont>

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

class QPainter;

// One face: a family in one weight and slope. Lengths are fractions of the em, the nominal size of a font.
struct Typeface {
    QRawFont Reference;
    double Ascent = 0.9;
    double Descent = 0.2;
    double AverageWidth = 0.5;
    double UnderlineDepth = 0.1; // below the base line
    double UnderlineThickness = 0.07;

    struct Glyph {
        quint32 Index = 0;
        double Advance = 0;
    };
    std::array<Glyph, 128> Ascii;
};

// A text as glyphs, placed along the base line in fractions of the em. Letters that the face lacks come from
// other fonts.
struct ShapedText {
    struct Run {
        int Face = 0; // of those that the font has used
        std::vector<quint32> Glyphs;
        std::vector<double> Positions;
    };
    std::vector<Run> Runs;
    double Length = 0;
};

class LoadedFont {
public:
    explicit LoadedFont(const FontSpec &spec);

    const FontSpec Spec;
    double Length(std::string_view text); // logical units

    // Draws the text with the upper left corner of its cell, or what the alignment names, at a point in
    // pixels. The scales turn logical units into pixels.
    struct Placement {
        double X = 0, Y = 0;
        double ScaleX = 1, ScaleY = 1;
        unsigned Align = 0;
        unsigned Color = 0; // QRgb
        bool IsOpaque = false;
        unsigned BackColor = 0;
    };
    void Draw(QPainter &painter, std::string_view text, const Placement &placement);

private:
    // A face at one size, with the list of glyphs that is drawn with it: made once, filled for every text.
    struct SizedFace {
        QRawFont Face;
        QGlyphRun Run;
    };

    const ShapedText &Shape(std::string_view text);
    int FaceIndex(const QRawFont &face);
    SizedFace &Sized(int face, double size);
    void DrawLetters(QPainter &painter, std::string_view text, double size, double widen);
    void DrawTurned(QPainter &painter, std::string_view text, double size, double widen, double length);

    std::shared_ptr<const Typeface> face;
    double em = 0;      // logical units
    double stretch = 1; // of the letters' natural width

    struct TextHash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    std::unordered_map<std::string, ShapedText, TextHash, std::equal_to<>> shaped;
    std::vector<QRawFont> faces; // the font's own, and those that lend it letters
    std::map<std::pair<int, double>, SizedFace> sized;
};

// The font behind a number.
LoadedFont &Load(const Font &font);
