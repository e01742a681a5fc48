// What the user does with the mouse on a pie: the scroll bar and the wheel turn from subset to subset, a
// double click on a label takes its slice out of the pie or puts it back.
#include "chart/ChartCall.h"
#include "chart/Dialogs.h"
#include "chart/FlagScope.h"
#include "chart/interact/Mouse.h"
#include "chart/interact/Repaint.h"
#include "chart/interact/Scroll.h"
#include "types/pie/Labels.h"
#include "types/pie/PieChart.h"

namespace {

constexpr ScrollRole Subsets = {SB_VERT, NotifyVertScroll};

// The labels of other slices may need other sizes, which all texts follow.
void ShowOtherSlices(PieChart &chart)
{
    ChartCall call(chart);
    chart.ChangedByUser = 1;
    chart.ResetImage(ImageAction::Full, {});
    if (call.Alive())
        RepaintArea(chart, {0, 0, chart.LogicalExtent.Width, chart.LogicalExtent.Height});
}

void ShowSubset(PieChart &chart, int subset)
{
    ChartCall call(chart);
    chart.SubsetPage = subset;
    ShowOtherSlices(chart);
    if (!chart.AlternateTargetWindow && call.Alive())
        UpdateWindow(chart.Handle());
}

void ScrollSubsets(PieChart &chart, int code, int thumb)
{
    if (chart.RepaintGuard || !chart.VertScrollActive)
        return;
    ChartCall call(chart);
    const FlagScope handling(chart.RepaintGuard);
    if (const std::optional<ScrollRequest> scroll = OfferScroll(chart, Subsets, code, thumb))
        Scroll(chart, Subsets, *scroll, {.Last = chart.SubsetCount},
               [&](int subset) { ShowSubset(chart, subset); });
}

// The point of a label; the entries of the note under the pie count places in the slice list.
int PointOf(const PieChart &chart, const HotSpot &label)
{
    const bool isInNote = label.top >= chart.GraphRect.bottom - GroupNoteHeight(chart);
    return isInNote ? int(chart.SliceList->GetAt(label.id1)) : label.id1;
}

void TakeOutOrPutBack(PieChart &chart, int point)
{
    if (chart.WorkingPieSet.SliceMode == ExplodedSlices) {
        NCUIntArray &list = chart.ExplodeSliceList;
        int place = 0;
        while (place < list.GetSize() && list[place] != uint32_t(point))
            ++place;
        if (place < list.GetSize())
            list.RemoveAt(place);
        else
            list.Add(uint32_t(point));
        return;
    }
    const int subset = chart.ExplodeOnDoubleClick == ExplodesShownSubset ? ShownPieSubset(chart) : 0;
    const int cell = PieCell(chart, subset, point);
    NCFloatArray &flags = chart.DataArrays[DataY];
    flags.SetAtGrow(cell, int(flags[cell]) == 0 ? 1.0f : 0.0f);
}

} // namespace

void PieChart::OnVScroll(int code, int thumb)
{
    ScrollSubsets(*this, code, thumb);
}

void PieChart::OnMouseWheel(int turn)
{
    if (!MouseWheelSetting)
        ScrollSubsets(*this, WheelCode(turn), 0);
}

void PieChart::OnLButtonDblClk(int keys, POINT client)
{
    const HotSpot hit = FindHotSpot(client);
    if (!AnswersMouse(*this) || !ExplodeOnDoubleClick || hit.type != HotSpotPointLabel ||
        hit.id1 == GroupedPoints)
        return RBaseEnt::OnLButtonDblClk(keys, client);
    TakeOutOrPutBack(*this, PointOf(*this, hit));
    ShowOtherSlices(*this);
    RefreshSheet(*this); // it lists them
}
