// From what host and user have set to what a pie is drawn from: checked values, the settings in effect, the
// list of slices and the scroll bar that turns from pie to pie.
#include "chart/ChartCall.h"
#include "chart/Diagnostics.h"
#include "chart/FlagScope.h"
#include "chart/Rounding.h"
#include "chart/state/IndexLists.h"
#include "platform/kernel/Numbers.h"
#include "types/pie/PieChart.h"

#include <algorithm>
#include <cmath>

namespace {

// A slice cannot be smaller than nothing. A missing value, which is no number, has none.
bool HasOnlySlices(const NCFloatArray &values)
{
    return std::none_of(values.begin(), values.end(),
                        [](float value) { return value < 0 || std::isinf(value); });
}

void TakeSettingsIntoEffect(PieChart &chart)
{
    DropBeyond(chart.ChartSliceList, chart.PointCount, Diagnostic::InvalidPointToGraph);
    DropBeyond(chart.ExplodeSliceList, chart.PointCount, Diagnostic::InvalidPointToGraph);
    chart.WorkingPieSet = chart.StyleSetSelector ? chart.CustomPieSet : chart.DefaultPieSet;
    chart.SliceList =
        chart.WorkingPieSet.SliceMode == ChartedSlices ? &chart.ChartSliceList : &chart.PointList;
}

void SetScrollBars(const PieChart &chart)
{
    const HWND window = chart.Handle();
    SetScrollRange(window, SB_VERT, chart.VertScrollActive ? 1 : 0, chart.SubsetPageCount);
    if (chart.VertScrollActive)
        SetScrollPos(window, SB_VERT, chart.SubsetPage);
    SetScrollRange(window, SB_HORZ, 0, 0);
}

} // namespace

bool PieChart::Reinitialize()
{
    const ChartCall call(*this);
    try {
        CheckSizes();
        if (DataArrays[DataX].GetSize() != SubsetCount * PointCount)
            DataArrays[DataX].SetSize(SubsetCount * PointCount);
        RBaseEnt::Reinitialize();
    } catch (...) {
        return FailToReinitialize();
    }
    if (ExplodeOnDoubleClick) // the mouse finds slices by their labels
        PointLabelHotSpots = 1;
    VertScrollActive = SubsetCount > 1;
    SubsetPageCount = VertScrollActive ? SubsetCount : 0;
    SubsetPage = std::clamp(SubsetPage, 1, SubsetCount);
    KeepWithin(LabelWidthChars, 0, 80);
    if (!HasOnlySlices(DataArrays[DataX])) {
        Drawable = 0;
        Report(Diagnostic::InvalidData);
        return false;
    }
    return ReinitializeCustoms();
}

bool PieChart::ReinitializeCustoms()
{
    try {
        // While scroll bars come and go the window changes its size; the image then waits for the caller.
        const FlagScope holdSizeHandling(SizeHandlingHeld);
        RBaseEnt::ReinitializeCustoms();
        TakeSettingsIntoEffect(*this);
        if (HasWindow())
            SetScrollBars(*this);
    } catch (...) {
        return FailToReinitialize();
    }
    // The host may change or destroy the chart now, so everything else is done.
    return TellReinitialized();
}

void PieChart::StartUsersSettings()
{
    RBaseEnt::StartUsersSettings();
    CustomPieSet = DefaultPieSet;
}

void PieChart::EndUsersSettings()
{
    RBaseEnt::EndUsersSettings();
    DefaultPieSet = CustomPieSet;
    DefaultPieSet.SliceMode = AllSlices; // only users choose slices
}
