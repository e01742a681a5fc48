// Fonts of the chart and the widths of its texts. A width depends on font and text only, so that it can be
// measured at any time.
#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"
#include "chart/text/Parts.h"

#include <algorithm>
#include <cstdint>
#include <limits>
#include <map>
#include <unordered_set>
#include <utility>
#include <vector>

namespace {

constexpr int LargestMeasured = 1000; // font height and character width that are still measured

// Places in LabelMeasureCache.
enum MeasuredLabel { SubsetLabel, PointLabelOnOneLine, WrappedPointLabel };

// Point labels stand with a blank behind them.
int PointLabelWidth(const Font &font, std::string_view label)
{
    return font.TextWidth(std::string(label) + ' ');
}

std::string WidestPart(const Font &font, const std::string &label, char separator)
{
    std::string widest;
    int width = -1;
    for (std::string_view part : SplitText(label, separator)) {
        const int partWidth = PointLabelWidth(font, part);
        if (partWidth > width) {
            width = partWidth;
            widest = part;
        }
    }
    return widest;
}

// In nearly all fonts numbers of the same length have the same width.
bool HasEvenDigits(const Font &font)
{
    const auto widthOf = [&font](char digit) { return font.TextWidth(std::string(16, digit)); };
    const int width = widthOf('0');
    for (char digit = '1'; digit <= '9'; ++digit) {
        if (widthOf(digit) != width)
            return false;
    }
    return true;
}

// How wide a text can be at most. The widths of letters are known, while those of texts in most scripts take
// long to find.
class WidthEstimate {
public:
    explicit WidthEstimate(const Font &sized) : font(sized) {}

    double AtMost(std::string_view text)
    {
        constexpr double spaced = 1.05; // some pairs of letters stand apart
        double width = 0;
        while (!text.empty()) {
            const std::string_view letter = FirstLetter(text);
            auto found = widths.find(letter);
            if (found == widths.end())
                found = widths.emplace(letter, WidestForm(std::string(letter))).first;
            width += found->second;
            text.remove_prefix(letter.size());
        }
        return width * spaced;
    }

private:
    // Letters that join others have up to four forms.
    double WidestForm(const std::string &letter) const
    {
        const std::string joiner = "\u200D";
        double widest = 0;
        for (const std::string &form : {letter, letter + joiner, joiner + letter, joiner + letter + joiner})
            widest = std::max(widest, font.TextWidth(form) + 0.5);
        return widest;
    }

    const Font &font;
    std::map<std::string, double, std::less<>> widths;
};

// Texts that differ in their digits only look equally long.
std::string WithoutDigits(std::string text)
{
    std::ranges::replace_if(
        text, [](char c) { return c >= '0' && c <= '9'; }, '0');
    return text;
}

// The next point with a longer number.
int LongerNumber(int point)
{
    int64_t number = 10;
    while (number <= point + 1)
        number *= 10;
    return int(std::min<int64_t>(number - 1, std::numeric_limits<int>::max()));
}

// The first point with the widest label. Of many labels only the longest are measured.
template <typename WidthOf>
int FindWidestPoint(const RBaseEnt &chart, const Font &font, const WidthOf &widthOf)
{
    int widest = 0, width = -1;
    const auto compare = [&](int point) {
        const int found = widthOf(point);
        if (found > width || (found == width && point < widest)) {
            width = found;
            widest = point;
        }
    };
    constexpr int many = 100;
    if (chart.PointCount <= many || !HasEvenDigits(font)) {
        for (int point = 0; point < chart.PointCount; ++point)
            compare(point);
        return widest;
    }
    WidthEstimate estimate(font);
    std::vector<std::pair<double, int>> others; // widths at most, below 0 so that the longest come first
    for (int point = 0; point < chart.PointCount;
         point = chart.IsNumbered(point) ? LongerNumber(point) : point + 1) {
        const std::string label = chart.NameOfPoint(point);
        if (IsAscii(label))
            compare(point);
        else
            others.emplace_back(-estimate.AtMost(label + ' '), point);
    }
    std::ranges::sort(others);
    std::unordered_set<std::string> seen;
    for (const auto &[length, point] : others) {
        if (-length < width)
            break;
        if (seen.insert(WithoutDigits(chart.NameOfPoint(point))).second)
            compare(point);
    }
    return widest;
}

} // namespace

Font RBaseEnt::CreateChartFont(CharSize size, const FontSetting &font, int angle,
                               std::optional<int> charset) const
{
    constexpr int normal = 400, bold = 800;
    FontSpec spec;
    spec.Height = size.Height; // the width follows from it: units are square in every image
    spec.Escapement = angle;
    spec.Weight = font.Bold ? bold : normal;
    spec.Italic = font.Italic != 0;
    spec.Underline = font.Underline != 0;
    spec.CharSet = charset.value_or(ChartCharset);
    spec.Face = font.Face;
    return Font(spec);
}

int RBaseEnt::MeasureTextWidth(const FontTextSpec &text) const
{
    if (text.Size.Height < 1 || text.Size.Height > LargestMeasured || text.Size.Width > LargestMeasured)
        return 0;
    const Font font = CreateChartFont(text.Size, text.Font);
    // The count may come from a host's list: beyond this many the width is only scaled.
    constexpr int mostMeasured = 1000;
    if (text.ExtraX <= mostMeasured)
        return font.TextWidth(text.Text + std::string(size_t(std::max(text.ExtraX, 0)), 'X'));
    const double extra = double(font.TextWidth(std::string(mostMeasured, 'X'))) * text.ExtraX / mostMeasured;
    return TruncToInt(font.TextWidth(text.Text) + extra);
}

WidestLabel RBaseEnt::MeasureSubsetLabels(CharSize size, LabelledSubsets subsets)
{
    WidestLabel widest{0, 0};
    LabelMeasureCache[SubsetLabel] = -1;
    if (size.Height < 1)
        return widest;
    const bool listedOnly = subsets == LabelledSubsets::Listed && !LegendSubsets.IsEmpty();
    const Font font = CreateChartFont(size, WorkingStyle.LabelFont);
    for (int subset = 0; subset < SubsetCount; ++subset) {
        if (listedOnly && !LegendSubsets.Contains(uint32_t(subset)))
            continue;
        const int width = font.TextWidth(Readable(*this, SubsetLabels.GetLabel(subset)));
        if (width > widest.Width)
            widest = {subset, width};
    }
    LabelMeasureCache[SubsetLabel] = widest.Index;
    return widest;
}

WidestLabel RBaseEnt::MeasurePointLabels()
{
    const bool wraps =
        !HorizontalBarMode && MultiLinePointLabels && !PointLabelsVertical && !PointLabelsSlanted;
    int &cached = LabelMeasureCache[wraps ? WrappedPointLabel : PointLabelOnOneLine];
    if (PointLabelTextSize.Height < 1 || PointCount < 1)
        return {cached, 0, ""};

    const Font font = CreateChartFont(PointLabelTextSize, WorkingStyle.LabelFont);
    const auto textOf = [&](int point) {
        const std::string label = NameOfPoint(point);
        return wraps ? WidestPart(font, label, SeparatorCharacter()) : label;
    };
    if (cached < 0 && PointLabelSizingText.empty())
        cached =
            FindWidestPoint(*this, font, [&](int point) { return PointLabelWidth(font, textOf(point)); });
    const std::string widest =
        PointLabelSizingText.empty() ? textOf(cached) : Readable(*this, PointLabelSizingText);
    return {cached, PointLabelWidth(font, widest), widest};
}

void RBaseEnt::LocalizeDecimalPoint(std::string &text) const
{
    const size_t point = text.rfind('.');
    if (point != std::string::npos && !Locale.DecimalSeparator.empty())
        text.replace(point, 1, Locale.DecimalSeparator);
}
