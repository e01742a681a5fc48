/*
 * Creates the pages of the sheet by their kind and gives them two ways to write into the chart.
 * Commit first lets a page save what the user sees if the host's copy is about to take over, then
 * writes and finishes the change; CommitSingle just writes, marks the chart as changed and
 * refreshes it. The remaining functions convert lists and texts for the controls.
 */
#include "dialogs/CustomizePages.h"

#include "dialogs/Pages.h"

#include <algorithm>

void ChartPage::Commit(const std::function<void()> &write)
{
    if (EndsUsersSettings(Chart))
        KeepUsersSettings();
    write();
    FinishUserChange(Chart);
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

NCUIntArray ListOf(const std::vector<uint32_t> &entries)
{
    NCUIntArray list;
    list.SetFromBuffer(entries.data(), int(entries.size()));
    return list;
}

std::string WithoutKey(std::string text)
{
    // The step of 2 passes the pair just made; a step of 1 would find its second half again
    // without end. "R&D" becomes "R&&D".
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
    // CPropSheet leaves out a kind that gets null here.
    return nullptr;
}
