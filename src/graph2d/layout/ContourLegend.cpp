// The legend of a contour chart: its bands take the place of the subsets, either as legend entries or as a
// colour scale with the values at the borders of its boxes.
#include "chart/Rounding.h"
#include "chart/legend/LegendCodes.h"
#include "graph2d/core/ContourScale.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

// The number format of the scale fits multiples of its step; bands that begin between them need more
// decimals.
std::string BandFormat(const BaseGrph &chart, double first)
{
    constexpr int moreDecimals = 2;
    constexpr double exact = 1e-6;
    int decimals = std::max(chart.ContourDrawn.LabelDecimals - 1, 0);
    for (int i = 0; i < moreDecimals; ++i, ++decimals) {
        const double scaled = TimesPowerOfTen(first, decimals);
        if (std::abs(scaled - std::round(scaled)) < exact)
            break;
    }
    return "%." + FormatInt(decimals) + 'f';
}

class ColourScale {
public:
    ColourScale(BaseGrph &target, DeviceContext &context)
        : chart(target), dc(context), guard(context), bands(target.LegendSubsets.GetSize()),
          ownTexts(!target.ContourBandTexts.IsEmpty())
    {
        dc.SetBkMode(TRANSPARENT);
        dc.SelectFont(chart.CreateChartFont(chart.LegendTextSize, chart.WorkingStyle.LabelFont));
        chart.SetTextColor(dc, chart.WorkingColors.DeskForeColor);
    }

    void DrawRow();
    void DrawColumn();

private:
    // Every so many bands have a value, so that values do not touch.
    int LabelStep(int64_t valueSize, int room) const
    {
        return ownTexts || room < 1 ? 1 : int(valueSize * bands / room) + 1;
    }
    void DrawBox(int band, const RECT &box)
    {
        const NCDWordArray &colors =
            chart.WorkingStyle.ViewingStyle ? chart.SubsetShades : chart.SubsetColors;
        const COLORREF color = colors[int(chart.LegendSubsets[band])];
        dc.SelectPen({Pen::Solid, 1, color});
        dc.SelectBrush(Brush::Solid(color));
        dc.Rectangle(box.left, box.top, box.right + 1, box.bottom + 1);
    }
    std::string LabelOf(int band) const
    {
        return ownTexts ? chart.ContourBandTexts.GetAt(band) : Values(band).Low;
    }
    BandValues Values(int band) const { return SplitBandText(chart.SubsetLabels.GetAt(band)); }

    BaseGrph &chart;
    DeviceContext &dc;
    StateGuard guard;
    int bands;
    bool ownTexts;
};

void ColourScale::DrawRow()
{
    const auto [height, charWidth] = chart.LegendTextSize;
    const bool above = chart.LegendLocation == LegendAbove;
    const int left = chart.GraphRect.left, width = chart.GraphRect.right - left;
    const int bottom = chart.OuterEdge(above) + (above ? height : 2 * height);
    const int labelY = above ? bottom - 2 * height : bottom;
    const auto border = [&](int band) { return left + MapExtent(band, bands, width); };

    dc.SetTextAlign(TA_CENTER | TA_BOTTOM);
    const int step = LabelStep(chart.LegendColumnPitch, width);
    for (int band = 0; band < bands; ++band) {
        DrawBox(band, {border(band), bottom - 2 * height, border(band + 1), bottom - height});
        // The last band's upper value stands close to its lower one.
        if (band % step == 0 && (step == 1 || band < bands - 1))
            chart.DrawLabelText(dc, border(band) - charWidth, labelY, LabelOf(band));
    }
    if (!ownTexts)
        chart.DrawLabelText(dc, border(bands) - charWidth, labelY, Values(bands - 1).High);
}

void ColourScale::DrawColumn()
{
    const auto [height, charWidth] = chart.LegendTextSize;
    const bool atLeft = chart.LegendLocation == LegendAtLeft;
    const int bottom = chart.GraphRect.bottom - (chart.XAxisPositionsSwapped ? height : 0);
    const int length = std::max(chart.LeftDrawn[0].Length - 2 * height, 0);
    const auto border = [&](int band) { return bottom - MapExtent(band, bands, length); };
    const auto margin = [&](int percent) {
        return TruncToInt(chart.TextSize.Width / double(WidthPerHeight) * percent / 100);
    };
    const int x = atLeft ? chart.LegendColumnPitch + margin(chart.ImageMargins.Left)
                         : chart.LogicalExtent.Width - chart.LegendColumnPitch - 2 * chart.TextSize.Width -
                               margin(chart.ImageMargins.Right);
    const int boxWidth = Scaled(charWidth, 2.5f);
    const int labelX = atLeft ? x - charWidth : x + boxWidth + charWidth;

    dc.SetTextAlign((atLeft ? TA_RIGHT : TA_LEFT) | TA_BOTTOM);
    const int step = LabelStep(height, length);
    for (int band = 0; band < bands; ++band) {
        DrawBox(band, {x, border(band + 1), x + boxWidth, border(band)});
        if (band % step == 0 && (step == 1 || band < bands - 1))
            chart.DrawLabelText(dc, labelX, border(band) + height / 2, LabelOf(band));
    }
    if (!ownTexts)
        chart.DrawLabelText(dc, labelX, border(bands) + height / 2, Values(bands - 1).High);
}

} // namespace

void BaseGrph::ListContourBands()
{
    ComputeAxisTicks(0, TickAxisType::Contour);
    const ContourLevels levels = LevelsOfContours(*this);
    if (levels.Bands == 0)
        return;
    SubsetLabels.RemoveAll();
    for (const std::string &band : TextsOfBands(levels, ContourMaxDecimals ? ContourDrawn.LabelFormat
                                                                           : BandFormat(*this, levels.First)))
        SubsetLabels.Add(band);
    // Rows beside the graph begin with the highest values.
    const bool fallsDown = LegendStyle >= LegendsInBands && LegendLocation > LegendBelow;
    const uint32_t count = uint32_t(levels.Bands);
    LegendSubsets.RemoveAll();
    for (uint32_t band = 0; band < count; ++band)
        LegendSubsets.Add(fallsDown ? count - 1 - band : band);
}

void BaseGrph::DrawContourLegend(DeviceContext &dc)
{
    HotSpotLists[SubsetLabelSpots].RemoveAll();
    const bool inRow = LegendLocation <= LegendBelow;
    if (LegendSubsets.IsEmpty() || (inRow ? LegendRowCounts[0].empty() : LegendColumnCounts.empty()))
        return;
    ColourScale scale(*this, dc);
    if (inRow)
        scale.DrawRow();
    else
        scale.DrawColumn();
}
