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
#include "types/pie/PieTerms.h"
#include "types/pie/SliceDrawing.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace {

class PieImage {
public:
    explicit PieImage(PieChart &target) : chart(target) {}

    bool LayOut()
    {
        slices = GroupPieSlices(chart);
        labels = MakeSliceLabels(chart, slices);
        room = chart.GraphRect;
        const bool hasLegend = chart.ShowPieLegend && chart.ShowLegend && !slices.empty();
        const bool fits = FitAll(hasLegend);
        // Names beside the slices say more than those in the legend; beside a pie of the host's few have
        // room.
        const bool needsLegend = chart.PieSizePercent > 0 || !HasNamesBesideSlices(chart);
        if (!fits && (!hasLegend || needsLegend || !FitAll(false)))
            FitSome(hasLegend);
        if (slices.empty() || IsCrowd(LegibleHeight)) // smaller titles would not help
            return true;
        const RECT area = SpaceForPie(room).Area;
        const int shorter = std::min(chart.LogicalExtent.Width, chart.LogicalExtent.Height);
        constexpr double fair = 0.45; // of the image
        return (fits || !hasLegend || chart.PieSizePercent > 0) &&
               std::min(area.right - area.left, area.bottom - area.top) >= shorter * fair;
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
    // The first terms that leave all texts their room. What the legend alone asks for says nothing about
    // labels: beside it they are as large as if there were no more than the graph that it leaves.
    bool FitAll(bool hasLegend)
    {
        const std::vector<PieTerms> list = ListPieTerms(chart, hasLegend);
        const std::optional<PieTerms> common =
            FindTerms(list, room, [&](const PieTerms &terms) { return LayOutLegend(terms, hasLegend); });
        if (!common || !hasLegend)
            return common.has_value();
        return FindTerms(list, chart.GraphRect, [](const PieTerms &) { return true; }).has_value();
    }

    // The size of the pie counts by that of one alone in the given area.
    template <typename MakeRoom>
    std::optional<PieTerms> FindTerms(std::span<const PieTerms> list, const RECT &area,
                                      const MakeRoom &hasRoom)
    {
        double most = std::numeric_limits<double>::infinity();
        for (const PieTerms &terms : list) {
            if (IsCrowd(terms.Text.Height) || !hasRoom(terms))
                continue;
            chart.LabelTextSize = terms.Text;
            PieDemand demand = DemandOf(terms, area);
            demand.MostRadius = std::max(most, demand.LeastRadius);
            std::optional<PieLayout> found =
                LayOutPie(SpaceForPie(chart.GraphRect), slices, MeasureLabels(), demand);
            if (found) {
                layout = std::move(*found);
                return terms;
            }
            // It grows with its image as steadily as the texts do.
            constexpr double nearly = 1.15;
            most = demand.LeastRadius * nearly;
        }
        return std::nullopt;
    }

    // More labels than lines on both sides.
    bool IsCrowd(int textHeight) const
    {
        return double(labels.size()) * textHeight > 2.0 * (room.bottom - room.top);
    }

    // The largest texts that show most: smaller ones do not always help.
    void FitSome(bool hasLegend)
    {
        const std::vector<PieTerms> list = ListPieTerms(chart, hasLegend);
        PieTerms best = list.back();
        ptrdiff_t most = -1;
        int tried = 0;
        for (const PieTerms &terms : list) {
            if (IsCrowd(terms.Text.Height) || std::exchange(tried, terms.Text.Height) == terms.Text.Height)
                continue;
            if (const ptrdiff_t shown = FitCrowd(terms, hasLegend); shown > most) {
                most = shown;
                best = terms;
            }
        }
        FitCrowd(best, hasLegend);
    }

    // Returns how many labels there are, the whole ones twice.
    ptrdiff_t FitCrowd(PieTerms terms, bool hasLegend)
    {
        terms.PieSize = 0.6; // a smaller pie would not show them all, either
        LayOutLegend(terms, hasLegend);
        const std::vector<PieLabelWidth> widths = MeasureLabels();
        layout = LayOutCrowdedPie(SpaceForPie(chart.GraphRect), slices, widths, DemandOf(terms, room));
        ptrdiff_t shown = 0;
        for (size_t i = 0; i < layout.Labels.size(); ++i) {
            const PieLabelPlace &place = layout.Labels[i];
            shown += place.Shown + (place.Shown && place.Area.right - place.Area.left >= widths[i].Whole);
        }
        return shown;
    }

    bool LayOutLegend(const PieTerms &terms, bool hasLegend)
    {
        chart.LabelTextSize = terms.Text;
        chart.GraphRect = room;
        if (!hasLegend) {
            ResetLegendLayout(chart);
            return true;
        }
        return LayOutPieLegend(chart, terms.TextSize, terms.LegendEnd);
    }

    PieDemand DemandOf(const PieTerms &terms, const RECT &area) const
    {
        return {.LeastRadius = UsualRadius(SpaceForPie(area), slices) * terms.PieSize,
                .NameWidth = double(terms.LabelEnd) * terms.Text.Height,
                .ValueWidth = double(RoomForValue) * terms.Text.Height};
    }

    std::vector<PieLabelWidth> MeasureLabels()
    {
        if (chart.LabelTextSize.Height < 1)
            labels.clear();
        MeasureSliceLabels(chart, labels);
        std::vector<PieLabelWidth> widths;
        for (const SliceLabel &label : labels)
            widths.push_back(label.Width);
        return widths;
    }

    PieSpace SpaceForPie(RECT area) const
    {
        const bool tilted = chart.WorkingStyle.DataShadows == ThreeDimensionalData;
        const Extent image = chart.LogicalExtent;
        const int shorter = std::min(image.Width, image.Height);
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
        return std::min(double(chart.TextSize.Width) * chart.LabelWidthChars, graphWidth * most);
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
    RECT room = {};  // of pie and legend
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
