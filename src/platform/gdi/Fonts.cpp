#include "platform/gdi/Fonts.h"

#include "platform/gdi/DeviceContext.h"
#include "platform/kernel/Application.h"
#include "platform/kernel/HostText.h"

#include <QFont>
#include <QGlyphRun>
#include <QPainter>
#include <QTextLayout>

#include <algorithm>
#include <cmath>
#include <deque>

namespace {

constexpr int ReferenceSize = 1000; // pixels per em at which faces are measured
constexpr int BoldFrom = 600;       // weights lie between 100 and 900; 0 is a normal one
constexpr size_t MostShapedTexts = 5000;

struct FamilyName {
    const char *Asked, *Used;
};
// Free fonts with the same widths as those that hosts name.
constexpr FamilyName families[] = {
    {"", "Liberation Sans"},
    {"System", "Liberation Sans"},
    {"Arial", "Liberation Sans"},
    {"Helvetica", "Liberation Sans"},
    {"Times New Roman", "Liberation Serif"},
    {"Times", "Liberation Serif"},
    {"Courier New", "Liberation Mono"},
    {"Courier", "Liberation Mono"},
};

QString ChooseFamily(const QString &asked)
{
    for (const FamilyName &family : families) {
        if (asked.compare(QLatin1String(family.Asked), Qt::CaseInsensitive) == 0)
            return QLatin1String(family.Used);
    }
    return asked;
}

QFont ReferenceFont(const FontSpec &spec)
{
    QFont font(ChooseFamily(DecodeText(spec.Face, spec.CharSet)));
    font.setPixelSize(ReferenceSize);
    font.setBold(spec.Weight >= BoldFrom);
    font.setItalic(spec.Italic);
    font.setKerning(false); // texts that are drawn in pieces are as long as in one
    font.setHintingPreference(QFont::PreferFullHinting);
    return font;
}

// A font's character width is that of common text, where small letters and blanks prevail; the mean of all
// its characters would be a third wider.
double CommonWidth(const Typeface &face)
{
    // Of a thousand characters, a to z
    constexpr int letters[] = {64, 14, 27, 35, 100, 20, 14, 42, 63, 3,  6, 35, 20,
                               56, 56, 17, 4,  49,  56, 71, 31, 10, 18, 3, 18, 2};
    constexpr int blanks = 166;
    double width = blanks * face.Ascii[' '].Advance;
    for (size_t i = 0; i < std::size(letters); ++i)
        width += letters[i] * face.Ascii['a' + i].Advance;
    return width / 1000;
}

std::shared_ptr<const Typeface> OpenTypeface(const FontSpec &spec)
{
    auto face = std::make_shared<Typeface>();
    if (!StartApplication())
        return face;
    face->Reference = QRawFont::fromFont(ReferenceFont(spec));
    const QRawFont &font = face->Reference;
    if (!font.isValid())
        return face;
    face->Ascent = font.ascent() / ReferenceSize;
    face->Descent = font.descent() / ReferenceSize;
    face->UnderlineDepth = font.underlinePosition() / ReferenceSize;
    face->UnderlineThickness = font.lineThickness() / ReferenceSize;
    for (char16_t code = 0; code < face->Ascii.size(); ++code) {
        const QChar character(code < ' ' ? u' ' : code); // control characters are blanks
        Typeface::Glyph &glyph = face->Ascii[code];
        int count = 1;
        font.glyphIndexesForChars(&character, 1, &glyph.Index, &count);
        QPointF advance;
        font.advancesForGlyphIndexes(&glyph.Index, &advance, 1, QRawFont::UseDesignMetrics);
        glyph.Advance = advance.x() / ReferenceSize;
    }
    if (const double width = CommonWidth(*face); width > 0)
        face->AverageWidth = width;
    return face;
}

std::shared_ptr<const Typeface> FindTypeface(const FontSpec &spec)
{
    using Key = std::tuple<std::string, bool, bool>;
    static auto *faces = new std::map<Key, std::shared_ptr<const Typeface>>;
    std::shared_ptr<const Typeface> &face = (*faces)[{spec.Face, spec.Weight >= BoldFrom, spec.Italic}];
    if (!face)
        face = OpenTypeface(spec);
    return face;
}

bool IsAscii(std::string_view text)
{
    return std::all_of(text.begin(), text.end(), [](char c) { return (c & 0x80) == 0; });
}

// Lets Qt find the glyphs: it knows combining marks, and other fonts for letters that the face does not have.
ShapedText ShapeForeignText(const FontSpec &spec, std::string_view text)
{
    ShapedText result;
    QString decoded = DecodeText(text, spec.CharSet);
    for (QChar &character : decoded) {
        if (character.category() == QChar::Other_Control || character == QChar::LineSeparator ||
            character == QChar::ParagraphSeparator)
            character = u' ';
    }
    QTextLayout layout(decoded, ReferenceFont(spec));
    layout.beginLayout();
    const QTextLine line = layout.createLine();
    layout.endLayout();
    if (!line.isValid())
        return result;
    result.Length = line.naturalTextWidth() / ReferenceSize;
    for (const QGlyphRun &run : layout.glyphRuns()) {
        ShapedText::Run &added = result.Runs.emplace_back();
        added.Face = run.rawFont();
        for (const quint32 glyph : run.glyphIndexes())
            added.Glyphs.push_back(glyph);
        for (const QPointF &position : run.positions())
            added.Positions.push_back(position.x() / ReferenceSize);
    }
    return result;
}

} // namespace

class FontTable {
public:
    static FontTable &Get()
    {
        static auto *table = new FontTable;
        return *table;
    }
    int Add(const FontSpec &spec)
    {
        const auto [entry, isNew] =
            indexes.try_emplace(std::make_tuple(spec.Height, spec.Width, spec.Escapement, spec.Weight,
                                                spec.Italic, spec.Underline, spec.CharSet, spec.Face),
                                int(fonts.size()));
        if (isNew)
            fonts.emplace_back(spec);
        return entry->second;
    }
    LoadedFont &At(const Font &font) { return fonts[size_t(font.index)]; }

private:
    FontTable()
    {
        FontSpec system;
        system.Height = 16;
        Add(system);
    }

    std::deque<LoadedFont> fonts;
    std::map<std::tuple<int, int, int, int, bool, bool, int, std::string>, int> indexes;
};

LoadedFont &Load(const Font &font)
{
    return FontTable::Get().At(font);
}

Font::Font(const FontSpec &spec) : index(FontTable::Get().Add(spec))
{
}

const FontSpec &Font::Spec() const
{
    return Load(*this).Spec;
}

int Font::TextWidth(std::string_view text) const
{
    return int(std::lround(std::min(Load(*this).Length(text), 1e9)));
}

LoadedFont::LoadedFont(const FontSpec &spec) : Spec(spec)
{
}

double LoadedFont::Length(std::string_view text)
{
    if (!face) {
        face = FindTypeface(Spec);
        em = std::max(Spec.Height, 0) / (face->Ascent + face->Descent);
        if (Spec.Width > 0 && em > 0)
            stretch = Spec.Width / (face->AverageWidth * em);
    }
    double length = 0;
    for (const char c : text) {
        if (c & 0x80)
            return Shape(text).Length * em * stretch;
        length += face->Ascii[size_t(c)].Advance;
    }
    return length * em * stretch;
}

const ShapedText &LoadedFont::Shape(std::string_view text)
{
    const auto found = shaped.find(text);
    if (found != shaped.end())
        return found->second;
    if (shaped.size() >= MostShapedTexts)
        shaped.clear();
    return shaped.emplace(text, ShapeForeignText(Spec, text)).first->second;
}

const QRawFont &LoadedFont::Sized(const QRawFont &from, double size)
{
    QRawFont &font = sized[{from.familyName() + from.styleName(), size}];
    if (!font.isValid()) {
        font = from;
        font.setPixelSize(size);
    }
    return font;
}

void LoadedFont::Draw(QPainter &painter, std::string_view text, const Placement &place)
{
    const double length = Length(text) * place.ScaleX;
    const double size = em * place.ScaleY;
    if (size <= 0 || !face->Reference.isValid())
        return;
    const double height = Spec.Height * place.ScaleY;
    const double ascent = std::round(height * face->Ascent / (face->Ascent + face->Descent));
    const double left = (place.Align & TA_CENTER) == TA_CENTER  ? -std::round(length / 2)
                        : (place.Align & TA_CENTER) == TA_RIGHT ? -std::round(length)
                                                                : 0;
    const double top = place.Align & TA_BOTTOM ? -height : 0;

    const QTransform before = painter.transform();
    painter.translate(place.X, place.Y);
    if (Spec.Escapement != 0)
        painter.rotate(-Spec.Escapement / 10.0);
    if (place.IsOpaque)
        painter.fillRect(QRectF(left, top, std::round(length), height), QColor(place.BackColor));
    painter.setPen(QColor(place.Color));
    painter.translate(left, top + ascent);
    if (Spec.Underline) {
        const double thickness = std::max(1.0, std::round(size * face->UnderlineThickness));
        painter.fillRect(
            QRectF(0, std::max(1.0, std::round(size * face->UnderlineDepth)), std::round(length), thickness),
            QColor(place.Color));
    }
    const double widen = stretch * place.ScaleX / place.ScaleY;
    if (std::abs(widen - 1) > 0.001)
        painter.scale(widen, 1);

    static QList<quint32> glyphs;
    static QList<QPointF> positions;
    auto draw = [&](const QRawFont &from) {
        QGlyphRun run;
        run.setRawFont(Sized(from, size));
        run.setRawData(glyphs.constData(), positions.constData(), int(glyphs.size()));
        painter.drawGlyphRun({}, run);
    };
    if (IsAscii(text)) {
        glyphs.clear();
        positions.clear();
        double x = 0;
        for (const char c : text) {
            const Typeface::Glyph &glyph = face->Ascii[size_t(c)];
            glyphs.append(glyph.Index);
            positions.append({x * size, 0});
            x += glyph.Advance;
        }
        draw(face->Reference);
    } else {
        for (const ShapedText::Run &run : Shape(text).Runs) {
            glyphs.clear();
            positions.clear();
            for (size_t i = 0; i < run.Glyphs.size(); ++i) {
                glyphs.append(run.Glyphs[i]);
                positions.append({run.Positions[i] * size, 0});
            }
            draw(run.Face);
        }
    }
    painter.setTransform(before);
}
