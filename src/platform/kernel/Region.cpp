#include "platform/kernel/Region.h"

#include <algorithm>

namespace {

// A format such as "dd.MM.yy" or "HH 'h' mm" in its parts: letters that stand for a number, and what is
// between.
struct FormatParts {
    QString Fields;    // the first letter of each number
    QString Separator; // between the first two
    bool IsPadded = false;
};

FormatParts Split(const QString &format, QLatin1String letters)
{
    FormatParts parts;
    bool isQuoted = false;
    for (qsizetype i = 0; i < format.size(); ++i) {
        const QChar c = format[i];
        if (c == u'\'')
            isQuoted = !isQuoted;
        else if (isQuoted || !letters.contains(c))
            parts.Separator += parts.Fields.size() == 1 ? QString(c) : QString();
        else if (!parts.Fields.endsWith(c))
            parts.Fields += c;
        else
            parts.IsPadded |= parts.Fields.size() == 1;
    }
    return parts;
}

FormatParts DateParts(const QLocale &locale)
{
    return Split(locale.dateFormat(QLocale::ShortFormat), QLatin1String("dMy"));
}

FormatParts TimeParts(const QLocale &locale)
{
    return Split(locale.timeFormat(QLocale::ShortFormat), QLatin1String("hHm"));
}

// Charts write the half of the day behind the hour. Where it stands before that, as in Korea, people know the
// 24-hour clock better than such an hour.
bool Has24Hours(const QLocale &locale)
{
    const QString format = locale.timeFormat(QLocale::ShortFormat);
    return TimeParts(locale).Fields.startsWith(u'H') ||
           format.indexOf(QLatin1String("AP"), 0, Qt::CaseInsensitive) < format.indexOf(u'h');
}

QString DateOrder(const QLocale &locale)
{
    constexpr QLatin1Char first[] = {QLatin1Char('M'), QLatin1Char('d'), QLatin1Char('y')};
    const QString fields = DateParts(locale).Fields;
    const auto found = std::find_if(std::begin(first), std::end(first),
                                    [&](QLatin1Char letter) { return fields.startsWith(letter); });
    return QString::number((found - std::begin(first)) % std::ssize(first));
}

QString Flag(bool value)
{
    return QString::number(int(value));
}

constexpr struct {
    std::string_view Name;
    QString (*Read)(const QLocale &locale);
} settings[] = {
    {"sDecimal", [](const QLocale &locale) { return locale.decimalPoint(); }},
    {"sThousand", [](const QLocale &locale) { return locale.groupSeparator(); }},
    {"sList",
     [](const QLocale &locale) {
         return locale.decimalPoint() == QLatin1String(",") ? QStringLiteral(";") : QStringLiteral(",");
     }},
    {"sDate", [](const QLocale &locale) { return DateParts(locale).Separator; }},
    {"sTime", [](const QLocale &locale) { return TimeParts(locale).Separator; }},
    {"s1159", [](const QLocale &locale) { return locale.amText().toLower(); }},
    {"s2359", [](const QLocale &locale) { return locale.pmText().toLower(); }},
    {"sShortDate", [](const QLocale &locale) { return locale.dateFormat(QLocale::ShortFormat); }},
    {"sLongDate", [](const QLocale &locale) { return locale.dateFormat(QLocale::LongFormat); }},
    {"iTLZero", [](const QLocale &locale) { return Flag(TimeParts(locale).IsPadded); }},
    {"iTime", [](const QLocale &locale) { return Flag(Has24Hours(locale)); }},
    {"iDate", DateOrder},
};

} // namespace

std::optional<std::string> RegionalSetting(std::string_view name, const QLocale &locale)
{
    const auto *const setting = std::ranges::find(settings, name, [](const auto &row) { return row.Name; });
    if (setting == std::end(settings) || locale.language() == QLocale::C)
        return std::nullopt;
    // Numbers have European digits everywhere, and so they need European separators.
    if (locale.zeroDigit() != QStringLiteral("0") && (name == "sDecimal" || name == "sThousand"))
        return name == "sDecimal" ? "." : ",";
    // Code pages know only the wide one of the blanks that keep a line together, and no marks of the
    // direction.
    constexpr QChar narrowBlank = QChar(0x202F), wideBlank = QChar(0xA0), toTheLeft = QChar(0x200F);
    return setting->Read(locale).replace(narrowBlank, wideBlank).remove(toTheLeft).toStdString();
}
