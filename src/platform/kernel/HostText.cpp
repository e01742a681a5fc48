#include "platform/kernel/HostText.h"

#include <iconv.h>

#include <QStringConverter>

#include <algorithm>
#include <cstring>

namespace {

struct CodePage {
    int CharSet;
    const char *Name;
};
constexpr CodePage codePages[] = {
    {0, "CP1252"},   {238, "CP1250"}, {204, "CP1251"}, {161, "CP1253"},
    {162, "CP1254"}, {128, "CP932"},  {134, "GBK"},
};

const char *PageOf(int charSet)
{
    const auto found = std::find_if(std::begin(codePages), std::end(codePages),
                                    [&](const CodePage &page) { return page.CharSet == charSet; });
    return found == std::end(codePages) ? codePages[0].Name : found->Name;
}

// Converts as much as it can and puts a replacement for what it cannot. Counts the replacements.
size_t Convert(const char *to, const char *from, std::string_view text, size_t unit,
               std::string_view replacement, std::string &result)
{
    const iconv_t converter = iconv_open(to, from);
    if (converter == iconv_t(-1))
        return text.size();
    result.resize(text.size() * 2); // a byte gives at most one unit, a unit at most two bytes
    char *in = const_cast<char *>(text.data()), *out = result.data();
    size_t inLeft = text.size(), outLeft = result.size(), replaced = 0;
    while (inLeft >= unit && iconv(converter, &in, &inLeft, &out, &outLeft) == size_t(-1) &&
           outLeft >= replacement.size() && inLeft >= unit) {
        std::memcpy(out, replacement.data(), replacement.size());
        out += replacement.size();
        outLeft -= replacement.size();
        in += unit;
        inLeft -= unit;
        ++replaced;
    }
    iconv_close(converter);
    result.resize(result.size() - outLeft);
    return replaced;
}

} // namespace

QString DecodeText(std::string_view text, int charSet)
{
    QStringDecoder utf8(QStringConverter::Utf8, QStringConverter::Flag::Stateless);
    QString decoded = utf8.decode(QByteArrayView(text.data(), qsizetype(text.size())));
    if (!utf8.hasError())
        return decoded;
    std::string units;
    Convert("UTF-16LE", PageOf(charSet), text, 1, {"\xFD\xFF", 2}, units);
    decoded.resize(qsizetype(units.size() / sizeof(QChar)));
    std::memcpy(decoded.data(), units.data(), size_t(decoded.size()) * sizeof(QChar));
    return decoded;
}

EncodedText EncodeText(const QString &text, int charSet)
{
    const std::string_view units(reinterpret_cast<const char *>(text.constData()),
                                 size_t(text.size()) * sizeof(QChar));
    EncodedText result = {{}, charSet};
    if (Convert(PageOf(charSet), "UTF-16LE", units, sizeof(QChar), "?", result.Bytes) == 0)
        return result;
    for (const CodePage &page : codePages) {
        EncodedText other = {{}, page.CharSet};
        if (Convert(page.Name, "UTF-16LE", units, sizeof(QChar), "?", other.Bytes) == 0)
            return other;
    }
    return result;
}
