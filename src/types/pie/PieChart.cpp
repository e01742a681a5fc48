// A new PieChart with four sample slices.
#include "types/pie/PieChart.h"

PieChart::PieChart()
{
    ObjectType = QCPIECHART;
    SubsetPage = 1;
    MouseWheelSetting = 0;
    MenuItemSettings.ShowLegend = 0;
    MenuItemSettings.LegendStyle = 0;
    SliceList = &PointList;
}

bool PieChart::InitDefaults()
{
    if (!RBaseEnt::InitDefaults())
        return false;
    DataArrays[DataX] = {100, 150, 75, 175};
    DataArrays[DataY].RemoveAll(); // no slice is exploded
    return true;
}

void PieChart::SetQuickStyle(int style)
{
    // GridLineColor also holds the codes for automatic and left-out leaders, so restoring it after
    // the base class has set its style keeps that choice as well as a plain colour.
    const COLORREF leaders = GridLineColor;
    RBaseEnt::SetQuickStyle(style);
    GridLineColor = leaders;
}
