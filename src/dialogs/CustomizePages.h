// What the pages of the customisation sheet have in common. A page shows the settings in effect, and writes
// what the user has changed there into the chart when he leaves it. All else stays as he sees it: menu and
// host may have changed it while the sheet was open.
#pragma once

#include "chart/state/UserSettings.h"
#include "graph2d/BaseGrph.h"

class ChartPage : public DialogPage {
protected:
    ChartPage(int templateId, RBaseEnt &chart) : DialogPage(templateId), Chart(chart) {}

    // Lets the page write its settings into the copy that keeps changes of the user, and shows the new image.
    void Commit(const std::function<void()> &write);
    // The same for settings without copies.
    void CommitSingle(const std::function<void()> &write);

    // The page shows fonts or colours of the user's, and the host's copy is about to take effect: it gets
    // those of the page, too.
    virtual void KeepUsersSettings() {}

    RBaseEnt &Chart;
};

// The page of a kind for the chart.
std::unique_ptr<DialogPage> MakeCustomizePage(CustomizePageKind kind, RBaseEnt &chart);

// The set that keeps changes of the user.
inline PlotSet &PlotSetForChanges(BaseGrph &chart)
{
    return CopyOf(chart.WorkingPlotSet, chart.DefaultPlotSet, chart.CustomPlotSet, BeginUserChange(chart));
}

// Lists of subsets and points, which lists of controls know in ascending order only.
std::vector<uint32_t> SortedEntries(const NCUIntArray &list);
NCUIntArray ListOf(const std::vector<uint32_t> &entries);

// The keys of controls are marked with "&"; a text of the host may have one of its own.
std::string WithoutKey(std::string text);

template <class Page> std::unique_ptr<DialogPage> MakePage(RBaseEnt &chart)
{
    return std::make_unique<Page>(chart);
}
