#include "platform/gdi/TextShape.h"

#include <QChar>

#include <raqm.h>

#include <algorithm>
#include <map>
#include <memory>
#include <new>

namespace {

struct EndLayout {
    void operator()(raqm_t *layout) const { raqm_destroy(layout); }
};
using Layout = std::unique_ptr<raqm_t, EndLayout>;

// It refuses nothing but a lack of memory.
void Check(bool works)
{
    if (!works)
        throw std::bad_alloc();
}

bool EndsLine(char32_t character)
{
    const QChar::Category category = QChar::category(character);
    return category == QChar::Other_Control || category == QChar::Separator_Line ||
           category == QChar::Separator_Paragraph;
}

} // namespace

ShapedText ShapeText(FaceFamily &family, std::u32string text)
{
    ShapedText shaped;
    if (text.empty() || !family.Main().File)
        return shaped;
    std::replace_if(text.begin(), text.end(), EndsLine, U' ');
    const Layout layout(raqm_create());
    Check(layout != nullptr);
    Check(raqm_set_text(layout.get(), reinterpret_cast<const uint32_t *>(text.data()), text.size()));
    Check(raqm_add_font_feature(layout.get(), "-kern", -1)); // texts drawn in pieces are as long as in one
    Check(raqm_set_freetype_load_flags(layout.get(), FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP));

    std::map<FT_Face, const Typeface *> faces;
    const Typeface *face = &family.Main();
    for (size_t i = 0; i < text.size(); ++i) {
        // An accent comes from the face of its letter when that has it, and finds its place then.
        if (!QChar::isMark(text[i]) || !HasCharacter(*face, text[i]))
            face = &family.FaceWith(text[i]);
        if (faces.emplace(face->File, face).second)
            SetReferenceSize(*face);
        Check(raqm_set_freetype_face_range(layout.get(), face->File, i, 1));
    }
    Check(raqm_layout(layout.get()));

    size_t count = 0;
    const raqm_glyph_t *const glyphs = raqm_get_glyphs(layout.get(), &count);
    constexpr double em = 64.0 * ReferenceSize;
    for (size_t i = 0; i < count; ++i) {
        const raqm_glyph_t &glyph = glyphs[i];
        shaped.Letters.push_back(
            {faces[glyph.ftface], glyph.index, shaped.Length + glyph.x_offset / em, -glyph.y_offset / em});
        shaped.Length += glyph.x_advance / em;
    }
    return shaped;
}
