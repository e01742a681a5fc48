#include "dialogs/CustomizePages.h"

#include "chart/ChartCall.h"
#include "dialogs/Pages.h"
#include "graph2d/BaseGrph.h"
#include "types/graph3d/SGraph3D.h"
#include "types/pie/PieChart.h"

#include <algorithm>

namespace {

// The user's settings take the place of the host's, so they begin as those were.
void StartUsersSettings(RBaseEnt &chart)
{
    chart.CustomStyleSet = chart.DefaultStyleSet;
    if (auto *graph = dynamic_cast<BaseGrph *>(&chart))
        graph->CustomPlotSet = graph->DefaultPlotSet;
    else if (auto *pie = dynamic_cast<PieChart *>(&chart))
        pie->CustomPieSet = pie->DefaultPieSet;
    else if (auto *solid = dynamic_cast<SGraph3D *>(&chart))
        solid->CustomPlotSet3D = solid->DefaultPlotSet3D;
}

} // namespace

void ChartPage::Commit(const std::function<void()> &write)
{
    const bool keepsUsers = !Chart.UserChangesToDefaultSet;
    if (keepsUsers && !Chart.StyleSetSelector)
        StartUsersSettings(Chart);
    CommitSingle([&] {
        write();
        Chart.StyleSetSelector = keepsUsers;
        if (keepsUsers)
            Chart.CustomStyleSetValid = 1;
    });
}

void ChartPage::CommitSingle(const std::function<void()> &write)
{
    write();
    Chart.ChangedByUser = 1;
    Chart.RefreshAfterUserChange();
}

std::vector<uint32_t> SortedEntries(const NCUIntArray &list)
{
    std::vector<uint32_t> entries;
    for (int i = 0; i < list.GetSize(); ++i)
        entries.push_back(list.GetAt(i));
    std::ranges::sort(entries);
    return entries;
}

NCUIntArray TakeEntries(const NCUIntArray &before, const std::vector<uint32_t> &selected)
{
    if (SortedEntries(before) == selected)
        return before;
    NCUIntArray list;
    for (uint32_t entry : selected)
        list.Add(entry);
    return list;
}

std::string WithoutKey(std::string text)
{
    for (size_t at = 0; (at = text.find('&', at)) != std::string::npos; at += 2)
        text.insert(at, 1, '&');
    return text;
}

std::unique_ptr<DialogPage> MakeCustomizePage(CustomizePageKind kind, RBaseEnt &chart)
{
    constexpr struct {
        CustomizePageKind Kind;
        PageMaker Make;
    } pages[] = {
        {CustomizePageKind::General, MakeGeneralPage},   {CustomizePageKind::PieGeneral, MakeGeneralPage},
        {CustomizePageKind::General3D, MakeGeneralPage}, {CustomizePageKind::Plot, MakePlotPage},
        {CustomizePageKind::Subsets, MakeSubsetsPage},   {CustomizePageKind::Points, MakePointsPage},
        {CustomizePageKind::Font, MakeFontPage},         {CustomizePageKind::Color, MakeColorPage},
        {CustomizePageKind::Slices, MakeSlicesPage},     {CustomizePageKind::More3D, MakeMorePage},
        {CustomizePageKind::Style, MakeStylePage},       {CustomizePageKind::Axis, MakeAxisPage},
    };
    for (const auto &page : pages) {
        if (page.Kind == kind)
            return page.Make(chart);
    }
    return nullptr;
}
