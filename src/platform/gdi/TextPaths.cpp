/*
 * Collects the outlines of a line's letters in one QPainterPath. PathOf loads a glyph, sets its
 * place and lets FreeType walk the outline, which calls the step functions with the LetterPath
 * they share. Each step returns 0, since any other value would end the walk.
 */
#include "platform/gdi/TextPaths.h"

#include "platform/gdi/Typefaces.h"

#include <ft2build.h>

#include FT_OUTLINE_H

namespace {

struct LetterPath {
    QPainterPath Path;
    QTransform Place;

    QPointF At(const FT_Vector *point) const
    {
        return Place.map(QPointF(double(point->x), double(point->y)));
    }
};

int MoveTo(const FT_Vector *to, void *letter)
{
    auto &[path, place] = *static_cast<LetterPath *>(letter);
    // FreeType does not announce the end of a contour, so the next one closes it; PathOf closes
    // the last.
    path.closeSubpath();
    path.moveTo(static_cast<LetterPath *>(letter)->At(to));
    return 0;
}

int LineTo(const FT_Vector *to, void *letter)
{
    auto &drawn = *static_cast<LetterPath *>(letter);
    drawn.Path.lineTo(drawn.At(to));
    return 0;
}

int ConicTo(const FT_Vector *control, const FT_Vector *to, void *letter)
{
    auto &drawn = *static_cast<LetterPath *>(letter);
    drawn.Path.quadTo(drawn.At(control), drawn.At(to));
    return 0;
}

int CubicTo(const FT_Vector *first, const FT_Vector *second, const FT_Vector *to, void *letter)
{
    auto &drawn = *static_cast<LetterPath *>(letter);
    drawn.Path.cubicTo(drawn.At(first), drawn.At(second), drawn.At(to));
    return 0;
}

} // namespace

QPainterPath PathOf(const TextLine &line)
{
    constexpr double unit = 64 * 16; // measured larger than drawn, so that no corner moves
    LetterPath drawn;
    drawn.Path.setFillRule(Qt::WindingFill);
    for (const PlacedLetter &letter : line.Letters) {
        FT_Outline *const outline = LoadOutline(*letter.Face, letter.Glyph, line.Size * 16, false);
        if (!outline)
            continue;
        // At size 10 the em measures 10 * 16 * 64 = 10240 units, and 10240 / 1024 is 10 again. The
        // minus turns y, which grows upwards in outlines.
        drawn.Place = QTransform(line.Stretch / unit, 0, 0, -1 / unit, letter.X, letter.Y);
        constexpr FT_Outline_Funcs steps = {MoveTo, LineTo, ConicTo, CubicTo, 0, 0};
        FT_Outline_Decompose(outline, &steps, &drawn);
        drawn.Path.closeSubpath();
    }
    return std::move(drawn.Path);
}
