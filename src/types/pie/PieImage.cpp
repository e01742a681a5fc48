// The image of a pie chart: the pie of the shown subset with its labels, under the subset's name and above
// the note on small slices.
#include "chart/Rounding.h"
#include "chart/image/BuildFrame.h"
#include "chart/legend/LegendSizing.h"
#include "chart/legend/SceneLegend.h"
#include "chart/text/TextHeight.h"
#include "types/pie/Labels.h"
#include "types/pie/PieChart.h"
#include "types/pie/PieLegend.h"
#include "types/pie/SliceDrawing.h"

#include <algorithm>

namespace {

class PieImage {
public:
    explicit PieImage(PieChart &target) : chart(target) {}

    bool LayOut()
    {
        slices = GroupPieSlices(chart);
        labels = MakeSliceLabels(chart, slices);
        const RECT whole = chart.GraphRect;
        FitLegendAndLabels();
        const bool hasLegend = chart.ShowPieLegend && !chart.LegendItems.empty();
        if (layout.Room == PieRoom::None && chart.PieSizePercent == 0 && hasLegend) {
            if (HasSmallerTexts(chart))
                return false;
            chart.GraphRect = whole; // numbers say more than the legend
            ResetLegendLayout(chart);
            FitLabels();
        }
        constexpr double fair = 0.45; // of the image
        const RECT area = SpaceForPie().Area;
        const int shorter = std::min(chart.LogicalExtent.Width, chart.LogicalExtent.Height);
        return slices.empty() || std::min(area.right - area.left, area.bottom - area.top) >= shorter * fair;
    }

    void Draw(DeviceContext &dc)
    {
        chart.HotSpotLists[SubsetLabelSpots].RemoveAll();
        chart.HotSpotLists[PointLabelSpots].RemoveAll();
        chart.SliceOutlines = {};
        if (slices.empty()) {
            DrawNoData(dc);
            return;
        }
        DrawSlices(chart, dc, layout, slices);
        DrawSliceLabels(chart, dc, layout, slices, labels);
        DrawGroupNote(chart, dc);
        DrawSubsetTitle(dc);
    }

    // The name of the subset is found by the mouse like those in legends, whose list it joins.
    void DrawLegend()
    {
        if (!slices.empty() && chart.ShowPieLegend)
            DrawSceneLegend(chart);
        if (chart.LegendHotSpots && title.right > title.left)
            chart.HotSpotLists[SubsetLabelSpots].Add({title.left, title.top, title.right, title.bottom,
                                                      HotSpotSubsetLabel, ShownPieSubset(chart), 0});
    }

private:
    // Where labels have little room, the texts of the legend become smaller, too, and leave them more.
    void FitLegendAndLabels()
    {
        const RECT whole = chart.GraphRect;
        if (chart.ShowPieLegend)
            LayOutPieLegend(chart, 1);
        FitLabels();
        constexpr float nearly = 0.8f;
        const float wanted = float(chart.TextSize.Height) * chart.GridNumberScale;
        const float size = float(chart.LabelTextSize.Height) / std::max(wanted * nearly, 1.0f);
        if (!chart.ShowPieLegend || labels.empty() || size >= 1)
            return;
        const float legend = std::max(float(chart.TextSize.Height) * chart.LegendFontScale, 1.0f);
        chart.GraphRect = whole;
        LayOutPieLegend(chart, std::clamp(float(LegibleHeight) / legend, size, 1.0f));
        FitLabels();
    }

    // Labels become smaller, as all texts do, until they have enough room.
    void FitLabels()
    {
        constexpr float least = 0.4f;
        std::vector<CharSize> sizes = {{Scaled(chart.TextSize.Height, chart.GridNumberScale),
                                        Scaled(chart.TextSize.Width, chart.GridNumberScale)}};
        const int smallest = std::max(Scaled(sizes[0].Height, least), LegibleHeight);
        while (sizes.back().Height > smallest)
            sizes.push_back(TextOfHeight(std::max(SmallerHeight(sizes.back().Height), smallest)));

        const double height = double(chart.GraphRect.bottom) - chart.GraphRect.top;
        for (const CharSize &size : sizes) {
            const bool isLast = size.Height == sizes.back().Height;
            if (!isLast && chart.PieSizePercent == 0 && double(labels.size()) > 2 * height / size.Height)
                continue; // more labels than lines on both sides
            LayOutWithLabels(size);
            if (layout.Room == PieRoom::Enough)
                return;
        }
        if (layout.Room == PieRoom::None)
            LayOutWithLabels(SizeThatShowsMost(sizes));
    }

    // Of several ones the largest.
    CharSize SizeThatShowsMost(std::span<const CharSize> sizes)
    {
        CharSize best = sizes[0];
        ptrdiff_t mostShown = -1;
        for (const CharSize &size : sizes) {
            LayOutWithLabels(size);
            const ptrdiff_t shown = std::count_if(layout.Labels.begin(), layout.Labels.end(),
                                                  [](const PieLabelPlace &place) { return place.Shown; });
            if (shown > mostShown) {
                mostShown = shown;
                best = size;
            }
        }
        return best;
    }

    void LayOutWithLabels(CharSize size)
    {
        chart.LabelTextSize = size;
        if (size.Height < 1)
            labels.clear();
        MeasureSliceLabels(chart, labels);
        std::vector<PieLabelWidth> widths;
        for (const SliceLabel &label : labels)
            widths.push_back(label.Width);
        layout = LayOutPie(SpaceForPie(), slices, widths);
    }

    PieSpace SpaceForPie() const
    {
        const bool tilted = chart.WorkingStyle.DataShadows == ThreeDimensionalData;
        const Extent image = chart.LogicalExtent;
        const int shorter = std::min(image.Width, image.Height);
        RECT area = chart.GraphRect;
        area.top += TitleHeight();
        area.bottom -= GroupNoteHeight(chart);
        const double middle = (double(area.left) + area.right) / 2;
        return {.Area = area,
                .Middle = chart.ShowPieLegend ? middle : image.Width / 2.0,
                .Aspect = tilted ? 0.5 : 1.0,
                .Thickness = tilted ? double(Scaled(image.Height, 0.04f)) : 0.0,
                .ExplodeDistance = shorter * (tilted ? 0.1 : 0.07),
                .LabelDistance = shorter * (tilted ? 0.087 : 0.057),
                .FixedRadius = double(image.Width) * chart.PieSizePercent / 100,
                .FixedLabelRoom = FixedLabelRoom(area.right - area.left),
                .Text = chart.LabelTextSize};
    }

    // Most of what hosts may ask for is more than there is.
    double FixedLabelRoom(int graphWidth) const
    {
        constexpr double most = 0.35; // of the graph: a pie remains between the labels
        const int characters = std::clamp(chart.LabelWidthChars, 0, 80);
        return std::min(double(chart.TextSize.Width) * characters, graphWidth * most);
    }

    int TitleHeight() const { return chart.VertScrollActive ? chart.LabelTextSize.Height : 0; }

    void DrawSubsetTitle(DeviceContext &dc)
    {
        const RECT &graph = chart.GraphRect;
        if (!chart.VertScrollActive || graph.bottom - graph.top < TitleHeight())
            return;
        const StateGuard guard(dc);
        chart.SetTextColor(dc, chart.WorkingColors.GraphForeColor);
        dc.SetBkMode(TRANSPARENT);
        dc.SetTextAlign(TA_LEFT | TA_TOP);
        const std::string name = Readable(chart, chart.SubsetLabels.GetLabel(ShownPieSubset(chart)));
        const FontSetting &font = chart.WorkingStyle.LabelFont;
        const CharSize size =
            chart.FitFontToWidth({chart.LabelTextSize, font, name}, graph.right - graph.left);
        const int width = chart.MeasureTextWidth({size, font, name});
        const int x = std::clamp<int>(TruncToInt(layout.Center.X) - width / 2, graph.left,
                                      std::max<int>(graph.right - width, graph.left));
        const int y = graph.top + Scaled(chart.LogicalExtent.Width, 0.0016667f);
        dc.SelectFont(chart.CreateChartFont(size, font));
        chart.DrawLabelText(dc, x, y, name);
        title = {x, y, x + width, y + size.Height};
    }

    void DrawNoData(DeviceContext &dc)
    {
        const StateGuard guard(dc);
        chart.SetTextColor(dc, chart.WorkingColors.GraphForeColor);
        dc.SetBkMode(TRANSPARENT);
        dc.SetTextAlign(TA_CENTER | TA_TOP);
        dc.SelectFont(chart.CreateChartFont(chart.TextSize, chart.WorkingStyle.LabelFont));
        chart.DrawLabelText(dc, chart.LogicalExtent.Width / 2, chart.LogicalExtent.Height / 2, "No Data!");
    }

    PieChart &chart;
    std::vector<PieSlice> slices;
    std::vector<SliceLabel> labels;
    PieLayout layout;
    RECT title = {}; // where the subset's name stands
};

} // namespace

bool PieChart::ResetImage(ImageAction action, Extent size)
{
    PieImage image(*this);
    return BuildSceneImage(*this, action, size,
                           {.LayOut = [&] { return image.LayOut(); },
                            .Draw = [&](DeviceContext &dc) { image.Draw(dc); },
                            .DrawLegend = [&] { image.DrawLegend(); }});
}
