#include "platform/kernel/HostText.h"

#include "platform/kernel/Characters.h"

#include <iconv.h>

#include <QStringConverter>
#include <QTextBoundaryFinder>

#include <algorithm>
#include <bit>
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

// Converts as much as it can and puts a replacement for what it cannot; without one it ends there. Counts
// what it could not convert. A unit has one byte in a page, two in UTF-16.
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
        if (!isControl && replacement.empty())
            return 1;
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

// False when the page lacks a letter.
bool EncodePage(const QString &text, const CodePage &page, std::string &encoded)
{
    const std::string_view units(reinterpret_cast<const char *>(text.constData()),
                                 size_t(text.size()) * sizeof(QChar));
    return Convert(page.Name, "UTF-16LE", units, sizeof(QChar), page.HasPairs(), {}, encoded) == 0;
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

// Many keyboards and fonts have letters that no code page knows, though it has the ones that everybody reads
// in their place.
QString WithKnownLetters(const QString &text)
{
    constexpr std::u16string_view letters = u"\u0218\u0219\u021A\u021B" // S and T with a comma
                                            u"\u06CC\u03BC"             // Persian yeh, mu
                                            u"\u2212\u2010\u2011"       // minus, hyphens
                                            u"\u2007\u2009\u202F",      // narrow blanks
        known = u"\u015E\u015F\u0162\u0163\u064A\u00B5\u2013--\u00A0\u00A0\u00A0";
    QString result = text.normalized(QString::NormalizationForm_C);
    for (QChar &letter : result) {
        if (const size_t found = letters.find(letter.unicode()); found != letters.npos)
            letter = known[found];
    }
    return result;
}

// Empty when the page lacks a letter.
std::string EncodeWhole(const QString &text, const CodePage &page)
{
    std::string bytes;
    if (EncodePage(text, page, bytes) || EncodePage(WithKnownLetters(text), page, bytes))
        return bytes;
    return {};
}

bool RunsToTheLeft(const QString &text)
{
    return std::ranges::any_of(text, [](QChar letter) {
        return letter.direction() == QChar::DirR || letter.direction() == QChar::DirAL;
    });
}

// Pages of East Asian languages have the letters of many others, but show them as wide as their own.
bool IsEastAsian(const QString &text)
{
    return std::ranges::any_of(text, [](QChar letter) {
        const QChar::Script script = letter.script();
        return script == QChar::Script_Han || script == QChar::Script_Hiragana ||
               script == QChar::Script_Katakana || script == QChar::Script_Hangul;
    });
}

// What a line break would leave together, and the pages that have all of it, one bit for each.
struct Word {
    QString Text;
    unsigned Pages = 0;

    bool IsIn(const CodePage *page) const { return Pages >> (page - codePages) & 1; }
};
std::vector<Word> FindWords(const QString &text)
{
    std::vector<Word> words;
    QTextBoundaryFinder finder(QTextBoundaryFinder::Line, text);
    for (qsizetype start = 0, end; (end = finder.toNextBoundary()) > start; start = end) {
        Word &word = words.emplace_back(text.mid(start, end - start));
        for (size_t i = 0; i < std::size(codePages); ++i)
            word.Pages |= unsigned(!EncodeWhole(word.Text, codePages[i]).empty()) << i;
    }
    return words;
}

// The page with the most words, the one that was asked for if none has more.
const CodePage *FindCommonPage(const std::vector<Word> &words, const CodePage &asked, bool isEastAsian)
{
    const auto count = [&words](const CodePage &page) {
        return std::ranges::count_if(words, [&page](const Word &word) { return word.IsIn(&page); });
    };
    const CodePage *common = &asked;
    for (const CodePage &page : codePages) {
        if ((isEastAsian || !page.HasPairs()) && count(page) > count(*common))
            common = &page;
    }
    return common;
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
    const bool isWhole = EncodePage(characters, PageOf(encoding.CharSet), bytes);
    return isWhole && DecodeText(bytes, encoding) == characters ? bytes : text;
}

std::vector<EncodedText> EncodeText(const QString &text, int charSet)
{
    const CodePage &asked = PageOf(charSet);
    if (std::string bytes = EncodeWhole(text, asked); !bytes.empty() || text.isEmpty())
        return {{text.toStdString(), std::move(bytes), charSet}};
    const std::vector<Word> words = FindWords(text);
    const CodePage *const common = FindCommonPage(words, asked, IsEastAsian(text));
    std::vector<EncodedText> pieces;
    const CodePage *page = nullptr;
    for (const Word &word : words) {
        const CodePage *next = word.IsIn(common) ? common : page && word.IsIn(page) ? page : nullptr;
        if (!next && word.Pages)
            next = &codePages[std::countr_zero(word.Pages)];
        if (pieces.empty() || next != page)
            pieces.push_back({{}, {}, next ? next->CharSet : charSet});
        page = next;
        pieces.back().Text += word.Text.toStdString();
        if (page)
            pieces.back().Bytes += EncodeWhole(word.Text, *page);
    }
    // Letters that run to the left join, and their words would have to change places.
    if (pieces.size() > 1 && RunsToTheLeft(text))
        return {{text.toStdString(), {}, charSet}};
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
