#include "platform/gdi/Fonts.h"

#include "platform/gdi/DeviceContext.h"
#include "platform/gdi/ToolCache.h"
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
constexpr int RightAngle = 900; // tenths of a degree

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

QStringList ChooseFamilies(const QString &asked)
{
    for (const FamilyName &family : families) {
        if (asked.compare(QLatin1String(family.Asked), Qt::CaseInsensitive) == 0)
            return {QLatin1String(family.Used), asked};
    }
    return {asked};
}

QFont ReferenceFont(const FontSpec &spec)
{
    QFont font(ChooseFamilies(DecodeText(spec.Face, spec.CharSet)));
    font.setPixelSize(ReferenceSize);
    font.setBold(spec.Weight >= BoldFrom);
    font.setItalic(spec.Italic);
    font.setKerning(false); // texts that are drawn in pieces are as long as in one
    font.setHintingPreference(QFont::PreferVerticalHinting);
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
        if (face->Reference.isValid())
            faces.push_back(face->Reference);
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

    QString decoded = DecodeText(text, Spec.CharSet);
    for (QChar &character : decoded) {
        if (character.category() == QChar::Other_Control || character == QChar::LineSeparator ||
            character == QChar::ParagraphSeparator)
            character = u' ';
    }
    // Qt knows combining marks, and other fonts for letters that the face does not have.
    QTextLayout layout(decoded, ReferenceFont(Spec));
    layout.beginLayout();
    const QTextLine line = layout.createLine();
    layout.endLayout();
    ShapedText &result = shaped[std::string(text)];
    if (!line.isValid())
        return result;
    result.Length = line.naturalTextWidth() / ReferenceSize;
    for (const QGlyphRun &run : layout.glyphRuns()) {
        // Letters that no font has come in a nameless one without tables. They become the face's own boxes,
        // its glyph 0.
        const bool isKnown = !run.rawFont().fontTable("head").isEmpty();
        ShapedText::Run &added = result.Runs.emplace_back();
        added.Face = isKnown ? FaceIndex(run.rawFont()) : 0;
        for (const quint32 glyph : run.glyphIndexes())
            added.Glyphs.push_back(isKnown ? glyph : 0);
        for (const QPointF &position : run.positions())
            added.Positions.push_back(position.x() / ReferenceSize);
    }
    return result;
}

int LoadedFont::FaceIndex(const QRawFont &wanted)
{
    const auto found = std::find_if(faces.begin(), faces.end(), [&](const QRawFont &known) {
        return known.familyName() == wanted.familyName() && known.styleName() == wanted.styleName();
    });
    const int index = int(found - faces.begin());
    if (found == faces.end())
        faces.push_back(wanted);
    return index;
}

LoadedFont::SizedFace &LoadedFont::Sized(int index, double size)
{
    constexpr size_t most = 100;
    const auto found = sized.find({index, size});
    if (found != sized.end())
        return found->second;
    if (sized.size() >= most)
        sized.clear();
    SizedFace &made = sized[{index, size}];
    made.Face = faces[size_t(index)];
    made.Face.setPixelSize(size);
    made.Run.setRawFont(made.Face);
    return made;
}

void LoadedFont::Draw(QPainter &painter, std::string_view text, const Placement &place)
{
    const double length = std::round(Length(text) * place.ScaleX);
    const double size = em * place.ScaleY, widen = stretch * place.ScaleX / place.ScaleY;
    // Nobody can read letters like threads, and Qt crashes when its font renderer gives up on them.
    constexpr double mostSlender = 30;
    if (size <= 0 || faces.empty() || widen > mostSlender || widen < 1 / mostSlender)
        return;
    const double height = Spec.Height * place.ScaleY;
    const double ascent = std::round(height * face->Ascent / (face->Ascent + face->Descent));
    const double left = (place.Align & TA_CENTER) == TA_CENTER  ? -std::round(length / 2)
                        : (place.Align & TA_CENTER) == TA_RIGHT ? -length
                                                                : 0;
    const double top = place.Align & TA_BOTTOM ? -height : 0;

    // From here on the text is level, whatever its direction.
    const QTransform before = painter.transform();
    painter.translate(place.X, place.Y);
    if (Spec.Escapement != 0)
        painter.rotate(-Spec.Escapement / 10.0);
    if (place.IsOpaque)
        painter.fillRect(QRectF(left, top, length, height), QColor(place.BackColor));
    painter.translate(left, top + ascent);
    if (Spec.Underline) {
        const double thickness = std::max(1.0, std::round(size * face->UnderlineThickness));
        const double depth = std::max(1.0, std::round(size * face->UnderlineDepth));
        painter.fillRect(QRectF(0, depth, length, thickness), QColor(place.Color));
    }
    static ToolCache<QRgb, QPen> pens;
    painter.setPen(pens.Get(place.Color, [&] { return QPen(QColor(place.Color)); }));
    if (Spec.Escapement % RightAngle != 0 || Spec.Escapement == 0 ||
        painter.device()->devType() != QInternal::Image)
        DrawLetters(painter, text, size, widen);
    else
        DrawTurned(painter, text, size, widen, length);
    painter.setTransform(before);
}

void LoadedFont::DrawLetters(QPainter &painter, std::string_view text, double size, double widen)
{
    if (std::abs(widen - 1) > 0.001)
        painter.scale(widen, 1);
    static std::vector<quint32> glyphs;
    static std::vector<QPointF> positions;
    auto draw = [&](int index) {
        QGlyphRun &run = Sized(index, size).Run;
        run.setRawData(glyphs.data(), positions.data(), int(glyphs.size()));
        painter.drawGlyphRun({}, run);
    };
    glyphs.clear();
    positions.clear();
    if (IsAscii(text)) {
        double x = 0;
        for (const char c : text) {
            const Typeface::Glyph &glyph = face->Ascii[size_t(c)];
            glyphs.push_back(glyph.Index);
            positions.emplace_back(x * size, 0);
            x += glyph.Advance;
        }
        draw(0);
        return;
    }
    for (const ShapedText::Run &run : Shape(text).Runs) {
        glyphs = run.Glyphs;
        positions.clear();
        for (const double x : run.Positions)
            positions.emplace_back(x * size, 0);
        draw(run.Face);
    }
}

// Qt places turned letters on whole pixels, which makes small texts uneven. A level text that is turned as a
// picture has the same letters in the same places.
void LoadedFont::DrawTurned(QPainter &painter, std::string_view text, double size, double widen,
                            double length)
{
    // Kept with its painter, so that drawing does not allocate.
    struct LevelPicture {
        QImage Image;
        QPainter Painter;
    };
    static LevelPicture *picture = new LevelPicture;
    constexpr double mostPixels = 4e6; // larger letters are even enough
    const int margin = int(size) + 1;  // letters may reach out of their cell
    if ((length + 2 * margin) * 3 * margin > mostPixels) {
        DrawLetters(painter, text, size, widen);
        return;
    }
    const QSize needed(int(length) + 2 * margin, 3 * margin), present = picture->Image.size();
    if (present.width() < needed.width() || present.height() < needed.height()) {
        if (picture->Painter.isActive())
            picture->Painter.end();
        picture->Image = QImage(needed.expandedTo(present), QImage::Format_ARGB32_Premultiplied);
        if (!picture->Painter.begin(&picture->Image))
            return;
    }
    QPainter &level = picture->Painter;
    level.resetTransform();
    level.setCompositionMode(QPainter::CompositionMode_Clear);
    level.fillRect(QRect({}, needed), Qt::black);
    level.setCompositionMode(QPainter::CompositionMode_SourceOver);
    level.setPen(painter.pen());
    level.translate(margin, 2 * margin);
    DrawLetters(level, text, size, widen);
    painter.drawImage(QPoint(-margin, -2 * margin), picture->Image, QRect({}, needed));
}
