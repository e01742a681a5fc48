// What the pages of the customisation sheet have in common. A page shows the settings in effect when the user
// comes to it, and writes what stands there into the chart when he leaves it.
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

    RBaseEnt &Chart;
};

// The page of a kind for the chart.
std::unique_ptr<DialogPage> MakeCustomizePage(CustomizePageKind kind, RBaseEnt &chart);

// The sets that keep changes of the user.
inline StyleSet &KeptStyleSet(RBaseEnt &chart)
{
    return chart.UserChangesToDefaultSet ? chart.DefaultStyleSet : chart.CustomStyleSet;
}
inline PlotSet &KeptPlotSet(BaseGrph &chart)
{
    return chart.UserChangesToDefaultSet ? chart.DefaultPlotSet : chart.CustomPlotSet;
}

// Lists of subsets and points, as the user selects them: in ascending order.
std::vector<uint32_t> SortedEntries(const NCUIntArray &list);
// While the entries are the same their order stays, too: it is the host's.
NCUIntArray TakeEntries(const NCUIntArray &before, const std::vector<uint32_t> &selected);

// The keys of controls are marked with "&"; a text of the host may have one of its own.
std::string WithoutKey(std::string text);

template <class Page> std::unique_ptr<DialogPage> MakePage(RBaseEnt &chart)
{
    return std::make_unique<Page>(chart);
}
