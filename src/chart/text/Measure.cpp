// Fonts of the chart and the widths of its texts. A width depends on font and text only, so that it can be
// measured at any time.
#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"
#include "chart/text/Parts.h"

#include <algorithm>
#include <cstdint>
#include <limits>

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

// The next point with a longer number.
int LongerNumber(int point)
{
    int64_t number = 10;
    while (number <= point + 1)
        number *= 10;
    return int(std::min<int64_t>(number - 1, std::numeric_limits<int>::max()));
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
        return {cached, 0};

    const Font font = CreateChartFont(PointLabelTextSize, WorkingStyle.LabelFont);
    if (!PointLabelSizingText.empty())
        return {cached, PointLabelWidth(font, Readable(*this, PointLabelSizingText))};

    auto measured = [&](int point) {
        const std::string label = NameOfPoint(point);
        return wraps ? WidestPart(font, label, SeparatorCharacter()) : label;
    };
    if (cached < 0) {
        int width = -1;
        constexpr int many = 100;
        const bool skips = PointCount > many && HasEvenDigits(font);
        const auto next = [&](int point) {
            return skips && IsNumbered(point) ? LongerNumber(point) : point + 1;
        };
        for (int point = 0; point < PointCount; point = next(point)) {
            const int labelWidth = PointLabelWidth(font, measured(point));
            if (labelWidth > width) {
                width = labelWidth;
                cached = point;
            }
        }
    }
    const std::string widest = measured(cached);
    if (wraps)
        ScratchString = widest;
    return {cached, PointLabelWidth(font, widest)};
}

void RBaseEnt::LocalizeDecimalPoint(std::string &text) const
{
    const size_t point = text.rfind('.');
    if (point != std::string::npos && !Locale.DecimalSeparator.empty())
        text.replace(point, 1, Locale.DecimalSeparator);
}
