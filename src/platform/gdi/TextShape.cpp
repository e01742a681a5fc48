#include "platform/gdi/TextShape.h"

#include <QChar>
#include <QString>
#include <QTextBoundaryFinder>

#include <fribidi.h>
#include <hb-ft.h>

#include <algorithm>
#include <map>
#include <memory>
#include <new>
#include <numeric>

namespace {

template <auto End> struct Ender {
    template <typename T> void operator()(T *object) const { End(object); }
};
using ShapingFont = std::unique_ptr<hb_font_t, Ender<hb_font_destroy>>;
using ShapingBuffer = std::unique_ptr<hb_buffer_t, Ender<hb_buffer_destroy>>;

// The libraries refuse nothing but a lack of memory.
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

// What decides which neighbours are shaped together.
struct Character {
    const Typeface *Face = nullptr;
    hb_script_t Script = HB_SCRIPT_COMMON;
    FriBidiLevel Level = 0; // odd where letters run to the left

    bool operator==(const Character &) const = default;
};

// The letters of a text, each with all that belongs to it: accents, vowel signs, joiners, the other half of a
// flag.
std::vector<std::u32string> FindLetters(const std::u32string &text)
{
    const QString characters = QString::fromStdU32String(text);
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, characters);
    std::vector<std::u32string> letters;
    for (qsizetype begin = 0, end; (end = finder.toNextBoundary()) > begin; begin = end) {
        const QString letter = characters.sliced(begin, end - begin);
        letters.push_back(letter.toStdU32String());
        if (letters.back().size() > 1) // more faces have an accented letter than an accent
            letters.back() = letter.normalized(QString::NormalizationForm_C).toStdU32String();
    }
    return letters;
}

hb_script_t ScriptOf(char32_t character)
{
    return hb_unicode_script(hb_unicode_funcs_get_default(), character);
}

// Digits, blanks and accents belong to no script of their own.
bool IsShared(hb_script_t script)
{
    return script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED;
}

// A letter and its marks come from one face, and so does a word that the main face lacks, if one has it all:
// some have a few letters of a script, which would neither join the others nor look like them.
std::vector<Character> ChooseFaces(FaceFamily &family, std::u32string &text)
{
    const auto isIn = [](const Typeface &face, std::u32string_view letter) {
        return CountLetters(face, letter) == letter.size();
    };
    const Typeface &main = family.Main();
    if (isIn(main, text))
        return std::vector<Character>(text.size(), {&main});

    const std::vector<std::u32string> letters = FindLetters(text);
    const auto findEndOfWord = [&](auto letter) {
        const hb_script_t script = ScriptOf(letter->front());
        return std::find_if(letter + 1, letters.end(), [&](const std::u32string &next) {
            return IsShared(script) || ScriptOf(next.front()) != script || isIn(main, next);
        });
    };
    std::vector<Character> characters;
    text.clear();
    const Typeface *face = &main;
    auto endOfWord = letters.begin();
    for (auto letter = letters.begin(); letter != letters.end(); ++letter) {
        if (isIn(main, *letter)) {
            face = &main;
        } else if (letter >= endOfWord || !isIn(*face, *letter)) {
            endOfWord = findEndOfWord(letter);
            face = &family.FaceFor(std::accumulate(letter, endOfWord, std::u32string()));
        }
        for (char32_t character : *letter) {
            const std::u32string_view alone(&character, 1);
            if (!isIn(*face, alone)) // no face has the whole letter
                face = &family.FaceFor(alone);
            characters.push_back({face});
            text += character;
        }
    }
    return characters;
}

// Shared characters belong to the script before them, at the beginning to the one behind them.
void FindScripts(const std::u32string &text, std::vector<Character> &characters)
{
    hb_script_t before = HB_SCRIPT_COMMON;
    for (size_t i = 0; i < text.size(); ++i) {
        const hb_script_t script = ScriptOf(text[i]);
        if (!IsShared(script) && IsShared(before)) {
            for (size_t shared = 0; shared < i; ++shared)
                characters[shared].Script = script;
        }
        characters[i].Script = before = IsShared(script) ? before : script;
    }
}

// The sign of a number belongs to it, also in texts that run to the left.
void KeepSigns(const std::u32string &text, std::vector<FriBidiCharType> &types)
{
    constexpr std::u32string_view signs = U"+-\u2212";
    for (size_t i = 0; i + 1 < text.size(); ++i) {
        const bool begins = i == 0 || !(FRIBIDI_IS_STRONG(types[i - 1]) || FRIBIDI_IS_NUMBER(types[i - 1]));
        if (begins && signs.find(text[i]) != signs.npos && FRIBIDI_IS_NUMBER(types[i + 1]))
            types[i] = types[i + 1];
    }
}

// Finds the levels and the order in which the characters are seen from left to right.
std::vector<FriBidiStrIndex> FindOrder(const std::u32string &text, std::vector<Character> &characters)
{
    const auto *const letters = reinterpret_cast<const FriBidiChar *>(text.data());
    const auto count = FriBidiStrIndex(text.size());
    std::vector<FriBidiStrIndex> order(text.size());
    std::iota(order.begin(), order.end(), 0);
    std::vector<FriBidiCharType> types(text.size());
    fribidi_get_bidi_types(letters, count, types.data());
    if (std::ranges::none_of(types, [](FriBidiCharType type) { return FRIBIDI_IS_RTL(type); }))
        return order;
    KeepSigns(text, types);

    std::vector<FriBidiBracketType> brackets(text.size());
    std::vector<FriBidiLevel> levels(text.size());
    FriBidiParType direction = FRIBIDI_PAR_ON; // that of the first letter
    fribidi_get_bracket_types(letters, count, types.data(), brackets.data());
    Check(
        fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data()));
    Check(fribidi_reorder_line(0, types.data(), count, 0, direction, levels.data(), nullptr, order.data()));
    for (size_t i = 0; i < text.size(); ++i)
        characters[i].Level = levels[i];
    return order;
}

// Neighbours of one kind.
struct Run {
    size_t First, Length;
};
std::vector<Run> FindRuns(const std::vector<FriBidiStrIndex> &order, const std::vector<Character> &characters)
{
    std::vector<Run> runs;
    for (size_t begin = 0, end = 0; begin < order.size(); begin = end) {
        const Character &kind = characters[size_t(order[begin])];
        const int step = kind.Level % 2 ? -1 : 1;
        for (end = begin + 1; end < order.size() && order[end] == order[end - 1] + step; ++end) {
            if (characters[size_t(order[end])] != kind)
                break;
        }
        runs.push_back({size_t(std::min(order[begin], order[end - 1])), end - begin});
    }
    return runs;
}

// The faces of one text. What the library finds out about a face is worth much more than a run.
class ShapingFonts {
public:
    hb_font_t *Of(const Typeface &face)
    {
        SetReferenceSize(face);
        ShapingFont &font = fonts[&face];
        if (!font) {
            font.reset(hb_ft_font_create_referenced(face.File));
            Check(hb_ft_font_get_face(font.get()));
            hb_ft_font_set_load_flags(font.get(), FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP);
        }
        return font.get();
    }

private:
    std::map<const Typeface *, ShapingFont> fonts;
};

void AddRun(ShapedText &shaped, ShapingFonts &fonts, const std::u32string &text, const Run &run,
            const Character &kind)
{
    hb_font_t *const font = fonts.Of(*kind.Face);
    const ShapingBuffer buffer(hb_buffer_create());
    hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const uint32_t *>(text.data()), int(text.size()),
                        unsigned(run.First), int(run.Length));
    hb_buffer_set_flags(buffer.get(), hb_buffer_flags_t(HB_BUFFER_FLAG_BOT | HB_BUFFER_FLAG_EOT));
    hb_buffer_set_script(buffer.get(), kind.Script);
    hb_buffer_set_language(buffer.get(), hb_language_get_default());
    hb_buffer_set_direction(buffer.get(), kind.Level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    // Texts drawn in pieces are as long as in one.
    const hb_feature_t noKerning = {HB_TAG('k', 'e', 'r', 'n'), 0, HB_FEATURE_GLOBAL_START,
                                    HB_FEATURE_GLOBAL_END};
    Check(hb_shape_full(font, buffer.get(), &noKerning, 1, nullptr) &&
          hb_buffer_allocation_successful(buffer.get()));

    unsigned count = 0;
    const hb_glyph_info_t *const glyphs = hb_buffer_get_glyph_infos(buffer.get(), &count);
    const hb_glyph_position_t *const places = hb_buffer_get_glyph_positions(buffer.get(), nullptr);
    constexpr double em = 64.0 * ReferenceSize;
    for (unsigned i = 0; i < count; ++i) {
        shaped.Letters.push_back({kind.Face, glyphs[i].codepoint, shaped.Length + places[i].x_offset / em,
                                  -places[i].y_offset / em});
        shaped.Length += places[i].x_advance / em;
    }
}

} // namespace

ShapedText ShapeText(FaceFamily &family, std::u32string text)
{
    ShapedText shaped;
    if (text.empty() || !family.Main().File)
        return shaped;
    std::replace_if(text.begin(), text.end(), EndsLine, U' ');
    std::vector<Character> characters = ChooseFaces(family, text);
    FindScripts(text, characters);
    ShapingFonts fonts;
    for (const Run &run : FindRuns(FindOrder(text, characters), characters))
        AddRun(shaped, fonts, text, run, characters[run.First]);
    return shaped;
}

std::vector<std::u32string> SplitByDirection(const std::u32string &text)
{
    constexpr char32_t rightToLeftMark = 0x200F;
    const auto runsToTheLeft = [](char32_t letter) {
        const QChar::Direction direction = QChar::direction(letter);
        return direction == QChar::DirR || direction == QChar::DirAL || direction == QChar::DirNSM;
    };
    std::vector<Character> characters(text.size());
    std::vector<std::u32string> parts;
    for (const Run &run : FindRuns(FindOrder(text, characters), characters)) {
        std::u32string &part = parts.emplace_back(text, run.First, run.Length);
        if (characters[run.First].Level % 2 == 0)
            continue;
        if (!runsToTheLeft(part.front()))
            part.insert(part.begin(), rightToLeftMark);
        if (!runsToTheLeft(part.back()))
            part += rightToLeftMark;
    }
    return parts;
}
