#include "platform/kernel/HostText.h"

#include "platform/kernel/Characters.h"

#include <iconv.h>

#include <QStringConverter>

#include <algorithm>
#include <cstring>
#include <map>
#include <utility>

namespace {

struct CodePage {
    int CharSet;
    const char *Name;
    // First bytes of characters that have two; a page without such characters has none.
    struct Range {
        unsigned char First = 1, Last = 0;
    } Pairs = {}, MorePairs = {};

    bool HasPairs() const { return Pairs.First <= Pairs.Last; }
    bool BeginsPair(char byte) const
    {
        const auto value = static_cast<unsigned char>(byte);
        return (value >= Pairs.First && value <= Pairs.Last) ||
               (value >= MorePairs.First && value <= MorePairs.Last);
    }
};
// Where a text may go into any of them, the first one takes it.
constexpr CodePage codePages[] = {
    {0, "CP1252"},
    {238, "CP1250"},
    {204, "CP1251"},
    {161, "CP1253"},
    {162, "CP1254"},
    {186, "CP1257"},
    {177, "CP1255"},
    {178, "CP1256"},
    {222, "CP874"},
    {163, "CP1258"},
    {128, "CP932", {0x81, 0x9F}, {0xE0, 0xFC}},
    {134, "GBK", {0x81, 0xFE}},
    {136, "CP950", {0x81, 0xFE}},
    {129, "CP949", {0x81, 0xFE}},
};

const CodePage &PageOf(int charSet)
{
    const auto found = std::ranges::find(codePages, charSet, &CodePage::CharSet);
    return found == std::end(codePages) ? codePages[0] : *found;
}

// Opening a converter takes longer than most texts. They stay as long as the process.
iconv_t FindConverter(const char *to, const char *from)
{
    static auto *const converters = new std::map<std::pair<std::string_view, std::string_view>, iconv_t>;
    const auto [found, isNew] = converters->try_emplace({to, from});
    if (isNew)
        found->second = iconv_open(to, from);
    return found->second;
}

// Converts as much as it can and puts a replacement for what it cannot. Counts the replacements. A unit has
// one byte in a page, two in UTF-16.
size_t Convert(const char *to, const char *from, std::string_view text, size_t unit, bool hasPairs,
               std::string_view replacement, std::string &result)
{
    const iconv_t converter = FindConverter(to, from);
    if (converter == iconv_t(-1))
        return text.size();
    constexpr size_t keptBack = 8;             // what the converter holds until it is sure
    result.resize(text.size() * 2 + keptBack); // a byte gives at most one unit, a unit at most two bytes
    char *in = const_cast<char *>(text.data()), *out = result.data();
    size_t inLeft = text.size(), outLeft = result.size(), replaced = 0;
    while (inLeft >= unit && iconv(converter, &in, &inLeft, &out, &outLeft) == size_t(-1) &&
           outLeft >= replacement.size() && inLeft >= unit) {
        // What comes before the replacement may still be with the converter.
        iconv(converter, nullptr, nullptr, &out, &outLeft);
        // Bytes without a character are the control characters of their number. So texts in a page that
        // nobody has named come back as they were.
        const bool isControl = !hasPairs && (in[0] & 0xE0) == 0x80 && (unit == 1 || in[1] == 0);
        const char control[] = {in[0], 0};
        const std::string_view put = isControl ? std::string_view(control, unit == 1 ? 2 : 1) : replacement;
        std::memcpy(out, put.data(), put.size());
        out += put.size();
        outLeft -= put.size();
        in += unit;
        inLeft -= unit;
        replaced += !isControl || unit == 1;
    }
    iconv(converter, nullptr, nullptr, &out, &outLeft);
    result.resize(result.size() - outLeft);
    return replaced;
}

size_t DecodePage(std::string_view text, int charSet, QString &decoded)
{
    const CodePage &page = PageOf(charSet);
    std::string units;
    const size_t replaced = Convert("UTF-16LE", page.Name, text, 1, page.HasPairs(), {"\xFD\xFF", 2}, units);
    decoded.resize(qsizetype(units.size() / sizeof(QChar)));
    std::memcpy(decoded.data(), units.data(), size_t(decoded.size()) * sizeof(QChar));
    return replaced;
}

size_t EncodePage(const QString &text, int charSet, std::string &encoded)
{
    const std::string_view units(reinterpret_cast<const char *>(text.constData()),
                                 size_t(text.size()) * sizeof(QChar));
    const CodePage &page = PageOf(charSet);
    return Convert(page.Name, "UTF-16LE", units, sizeof(QChar), page.HasPairs(), "?", encoded);
}

// Hosts cut texts by bytes: UTF-8 may end in half a character and stays UTF-8 without it.
std::string_view WithoutTornEnd(std::string_view text)
{
    constexpr size_t longest = 4;
    size_t length = 1; // of what may be the last character
    while (length < std::min(longest, text.size()) && (text[text.size() - length] & 0xC0) == 0x80)
        ++length;
    const auto first = static_cast<unsigned char>(text.empty() ? 0 : text[text.size() - length]);
    const size_t whole = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 1;
    const std::string_view rest = text.substr(0, text.size() - std::min(length, text.size()));
    const bool isTorn =
        length < whole && !IsAscii(rest) && QByteArrayView(rest.data(), qsizetype(rest.size())).isValidUtf8();
    return isTorn ? rest : text;
}

bool IsUtf8(std::string_view text, TextEncoding encoding)
{
    const TextForm form = FormOf(text);
    QString decoded;
    return form == TextForm::Utf8 ||
           (form == TextForm::Either && !(encoding.IsPage && encoding.CharSet && !IsAscii(text) &&
                                          DecodePage(text, encoding.CharSet, decoded) == 0));
}

// In the set that was asked for when it has all characters, else in the first one that has most of them.
EncodedText EncodeMost(const QString &text, int charSet, size_t &missing)
{
    EncodedText best = {{}, charSet};
    missing = EncodePage(text, charSet, best.Bytes);
    for (const CodePage &page : codePages) {
        if (missing == 0)
            break;
        EncodedText other = {{}, page.CharSet};
        const size_t missingThere = EncodePage(text, page.CharSet, other.Bytes);
        if (missingThere < missing) {
            best = std::move(other);
            missing = missingThere;
        }
    }
    return best;
}

bool RunsToTheLeft(const QString &text)
{
    return std::ranges::any_of(text, [](QChar letter) {
        return letter.direction() == QChar::DirR || letter.direction() == QChar::DirAL;
    });
}

// The longest pieces that one page has.
std::vector<QString> SplitByPages(const QString &text)
{
    constexpr unsigned all = (1u << std::size(codePages)) - 1;
    const auto pagesWith = [](const QString &letter) {
        std::string bytes;
        unsigned pages = 0;
        for (size_t i = 0; i < std::size(codePages); ++i)
            pages |= unsigned(EncodePage(letter, codePages[i].CharSet, bytes) == 0) << i;
        return pages ? pages : all; // a question mark is everywhere
    };
    std::vector<QString> pieces(1);
    unsigned common = all; // the pages that have the whole piece
    for (const char32_t character : text.toStdU32String()) {
        const QString letter = QString::fromUcs4(&character, 1);
        const unsigned pages = pagesWith(letter);
        if (!(common & pages)) {
            pieces.emplace_back();
            common = all;
        }
        pieces.back() += letter;
        common &= pages;
    }
    return pieces;
}

std::string_view CutPairs(std::string_view text, size_t mostCharacters, size_t mostBytes,
                          const CodePage &page)
{
    size_t end = 0;
    for (size_t characters = 0; end < text.size() && characters < mostCharacters; ++characters) {
        const size_t next = end + (page.BeginsPair(text[end]) ? 2 : 1);
        if (next > mostBytes)
            break;
        end = next;
    }
    return text.substr(0, end);
}

} // namespace

TextForm FormOf(std::string_view text)
{
    constexpr size_t mostOfEither = 2; // characters beyond ASCII: longer ones are UTF-8 by no accident
    text = WithoutTornEnd(text);
    if (!QByteArrayView(text.data(), qsizetype(text.size())).isValidUtf8())
        return TextForm::Page;
    const auto beyond = std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) == 0xC0; });
    return size_t(beyond) > mostOfEither ? TextForm::Utf8 : TextForm::Either;
}

QString DecodeText(std::string_view text, TextEncoding encoding)
{
    if (IsUtf8(text, encoding)) {
        text = WithoutTornEnd(text);
        return QString::fromUtf8(text.data(), qsizetype(text.size()));
    }
    QString decoded;
    DecodePage(text, encoding.CharSet, decoded);
    return decoded;
}

std::string ToUtf8(std::string text, TextEncoding encoding)
{
    if (IsAscii(text))
        return text; // most are, and are moved
    return DecodeText(text, encoding).toStdString();
}

std::string ToHostText(std::string text, TextEncoding encoding)
{
    if (!encoding.IsPage || IsAscii(text))
        return text;
    const QString characters = QString::fromStdString(text);
    std::string bytes;
    const bool isWhole = EncodePage(characters, encoding.CharSet, bytes) == 0;
    return isWhole && DecodeText(bytes, encoding) == characters ? bytes : text;
}

std::vector<EncodedText> EncodeText(const QString &text, int charSet)
{
    size_t missing = 0;
    EncodedText best = EncodeMost(text, charSet, missing);
    if (missing == 0 || RunsToTheLeft(text))
        return {std::move(best)};
    std::vector<EncodedText> pieces;
    for (const QString &piece : SplitByPages(text))
        pieces.push_back(EncodeMost(piece, charSet, missing));
    return pieces;
}

std::string_view CutHostText(std::string_view text, size_t mostCharacters, TextEncoding encoding)
{
    if (text.size() <= mostCharacters)
        return text;
    if (IsUtf8(text, encoding))
        return CutText(text, mostCharacters);
    // Before the character set is known, two bytes may be one character.
    constexpr CodePage unknown = {0, "", {0x81, 0xFE}};
    return CutPairs(text, mostCharacters, text.size(), encoding.CharSet ? PageOf(encoding.CharSet) : unknown);
}

std::string_view CutHostTextToBytes(std::string_view text, size_t mostBytes, TextEncoding encoding)
{
    if (text.size() <= mostBytes)
        return text;
    return IsUtf8(text, encoding) ? CutToBytes(text, mostBytes)
                                  : CutPairs(text, text.size(), mostBytes, PageOf(encoding.CharSet));
}
