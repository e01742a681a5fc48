#include "platform/kernel/HostText.h"

#include <iconv.h>

#include <QStringConverter>

namespace {

const char *CodePage(int charSet)
{
    switch (charSet) {
    case ShiftJisCharSet:
        return "CP932";
    case Gb2312CharSet:
        return "GBK";
    default:
        return "CP1252";
    }
}

// Bytes that the code page does not have become replacement characters.
QString Convert(std::string_view text, const char *codePage)
{
    const iconv_t converter = iconv_open("UTF-16LE", codePage);
    if (converter == iconv_t(-1))
        return QString::fromLatin1(text.data(), qsizetype(text.size()));
    QString result(qsizetype(text.size()), Qt::Uninitialized); // no byte gives more than one unit
    char *in = const_cast<char *>(text.data());
    char *out = reinterpret_cast<char *>(result.data());
    size_t inLeft = text.size(), outLeft = text.size() * sizeof(QChar);
    while (inLeft > 0 && iconv(converter, &in, &inLeft, &out, &outLeft) == size_t(-1) && outLeft > 1) {
        const QChar replacement(QChar::ReplacementCharacter);
        memcpy(out, &replacement, sizeof replacement);
        out += sizeof replacement;
        outLeft -= sizeof replacement;
        ++in;
        --inLeft;
    }
    iconv_close(converter);
    result.truncate(result.size() - qsizetype(outLeft / sizeof(QChar)));
    return result;
}

} // namespace

QString DecodeText(std::string_view text, int charSet)
{
    QStringDecoder utf8(QStringConverter::Utf8, QStringConverter::Flag::Stateless);
    QString result = utf8.decode(QByteArrayView(text.data(), qsizetype(text.size())));
    return utf8.hasError() ? Convert(text, CodePage(charSet)) : result;
}
