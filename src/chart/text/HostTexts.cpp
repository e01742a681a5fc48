#include "chart/text/HostTexts.h"

#include "chart/RBaseEnt.h"
#include "platform/kernel/Characters.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>

namespace {

void Replace(std::string &text, const std::string &before, const std::string &after)
{
    // The search goes on behind the inserted text, so an `after` that contains `before` is not
    // replaced again. `before` must not be empty.
    for (size_t at = 0; (at = text.find(before, at)) != std::string::npos; at += after.size())
        text.replace(at, before.size(), after);
}

// A separator beyond ASCII, and the character that stands for it.
struct WideSeparator {
    // Bit 7 of the low byte decides: 0xA7 counts as wide, 0x3B does not.
    static bool IsUsed(const RBaseEnt &chart) { return char(chart.CustomMenuSeparator) & 0x80; }
    explicit WideSeparator(const RBaseEnt &chart)
        : Own(ToUtf8(std::string(1, char(chart.CustomMenuSeparator)), chart.ChartCharset)),
          StandIn(1, chart.SeparatorCharacter())
    {
    }
    const std::string Own, StandIn;
};

} // namespace

TextEncoding EncodingOf(const RBaseEnt &chart)
{
    return {chart.ChartCharset, chart.TextsInPage};
}

std::string Readable(const RBaseEnt &chart, std::string text, std::optional<int> charSet)
{
    // ASCII needs no conversion and cannot contain a separator beyond ASCII.
    if (IsAscii(text))
        return text;
    text = ToUtf8(std::move(text), {charSet.value_or(chart.ChartCharset), chart.TextsInPage});
    if (WideSeparator::IsUsed(chart)) {
        const WideSeparator separator(chart);
        // Has to follow the conversion, since `Own` is UTF-8 as well.
        Replace(text, separator.Own, separator.StandIn);
    }
    return text;
}

std::optional<int> OwnCharSetOfMainTitle(const RBaseEnt &chart)
{
    const std::string_view face = chart.WorkingStyle.MainTitleFont.Face;
    const size_t end = face.find(chart.SeparatorCharacter());
    // With '|' as separator, "Arial|204" gives 204; without one the caller falls back to the
    // chart's character set.
    return end == face.npos ? std::nullopt : std::optional(ParseInt(face.substr(end + 1)));
}

std::string ReadableMainTitle(const RBaseEnt &chart)
{
    return Readable(chart, chart.MainTitle, OwnCharSetOfMainTitle(chart));
}

std::string NameOfChart(const RBaseEnt &chart, size_t longest)
{
    return std::string(CutText(
        chart.MainTitle.empty() ? Readable(chart, chart.Subtitle) : ReadableMainTitle(chart), longest));
}

std::string ForHost(const RBaseEnt &chart, std::string text, std::optional<int> charSet)
{
    if (WideSeparator::IsUsed(chart)) {
        const WideSeparator separator(chart);
        // Must precede the conversion, mirroring Readable.
        Replace(text, separator.StandIn, separator.Own);
    }
    return ToHostText(std::move(text), {charSet.value_or(chart.ChartCharset), chart.TextsInPage});
}

bool FindTextsInPage(const RBaseEnt &chart)
{
    int inPage = 0, inUtf8 = 0;
    const auto count = [&](std::string_view text) {
        const TextForm form = FormOf(text);
        inPage += form == TextForm::Page;
        inUtf8 += form == TextForm::Utf8;
    };
    const auto countList = [&](const NCLabelArray &list) {
        constexpr int enough = 100;
        for (int i = 0; i < std::min(list.GetSize(), enough); ++i)
            count(list.GetAt(i));
    };
    count(chart.MainTitle);
    count(chart.Subtitle);
    for (const std::string_view text : chart.AxisTexts())
        count(text);
    for (const NCLabelArray *list :
         {&chart.SubsetLabels, &chart.PointLabels, &chart.ExtraLegendLabels, &chart.ExtraTitleLines[0],
          &chart.ExtraTitleLines[1], &chart.GraphAnnotationTexts, &chart.CustomMenu.Texts})
        countList(*list);
    for (const TableAnnotation &table : chart.Tables)
        countList(table.CellTexts);
    // A tie, or no text of either form, gives false.
    return inPage > inUtf8;
}
