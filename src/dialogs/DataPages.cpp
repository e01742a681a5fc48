// Which part of the data a 2-D chart shows: its subsets, and the points of a Graph.
#include "dialogs/CustomizePages.h"
#include "dialogs/Pages.h"
#include "dialogs/SettingRows.h"
#include "graph2d/interact/MenuRows.h"
#include "platform/kernel/Numbers.h"
#include "platform/kernel/Resources.h"

#include <algorithm>

namespace {

// A number that is chosen with a scroll bar and shown beside it.
class ScrolledNumber {
public:
    ScrolledNumber(ControlPanel &target, int editId, int barId) : page(target), edit(editId), bar(barId) {}

    void Show(int minimum, int maximum, int value)
    {
        // The text is read back from the bar, so that the two agree even if the bar holds another
        // number than the one asked for.
        page.SetScrollRange(bar, minimum, maximum, value);
        page.SetText(edit, FormatInt(page.ScrollPosition(bar)));
    }
    void Enable(bool enabled) const
    {
        page.EnableControl(edit, enabled);
        page.EnableControl(bar, enabled);
    }
    void Answer(int id, ControlEvent event)
    {
        // The edit passes the focus on to the bar, because the bar alone holds the number: a text
        // typed here would not reach Value or IsChanged.
        if (id == edit && event == ControlEvent::Entered)
            page.FocusControl(bar);
        if (id == bar && event == ControlEvent::Scrolled)
            page.SetText(edit, FormatInt(page.ScrollPosition(bar)));
    }
    int Value() const { return page.ScrollPosition(bar); }
    bool IsChanged() const { return page.IsChanged(bar); }

private:
    ControlPanel &page;
    const int edit, bar;
};

class CPropPgSubsets : public ChartPage {
public:
    // The cast is unchecked, so the chart must be a BaseGrph. The same holds for the page of
    // points.
    explicit CPropPgSubsets(RBaseEnt &chart) : ChartPage(139, chart), graph(static_cast<BaseGrph &>(chart)) {}

protected:
    void OnEnter() override
    {
        SetEntries(SubsetList, graph.SubsetCount, [this](int i) { return graph.SubsetName(i); });
        SelectAll(SubsetList, SortedEntries(graph.ChosenPlotSet().RandomSubsetsToGraph));
        perPage.Show(0, graph.SubsetCount, graph.WorkingStyle.SubsetsPerPage);
        // With more than one entry in AxisSubsetCounts, a zoomed graph locks both the list and the
        // bar. NoSubsetScrolling locks the bar alone.
        const bool isLocked = graph.AxisSubsetCounts.GetSize() > 1 && graph.Zoomed;
        EnableControl(SubsetList, !isLocked);
        perPage.Enable(!isLocked && !graph.NoSubsetScrolling);
    }
    void OnControl(int id, ControlEvent event) override { perPage.Answer(id, event); }
    bool OnLeave() override
    {
        Commit([this] {
            // The number goes before the list. Of 8 subsets, a bar moved to 8 empties the stored
            // choice, but a list that was changed as well is written afterwards and wins.
            if (perPage.IsChanged()) {
                StyleSetForChanges(graph).SubsetsPerPage = perPage.Value();
                if (perPage.Value() == graph.SubsetCount) // not only those that stayed while others scrolled
                    PlotSetForChanges(graph).RandomSubsetsToGraph.RemoveAll();
            }
            if (IsChanged(SubsetList))
                PlotSetForChanges(graph).RandomSubsetsToGraph = ListOf(AllSelected(SubsetList));
        });
        return true;
    }

private:
    enum { SubsetList = 1110 };

    BaseGrph &graph;
    ScrolledNumber perPage{*this, 1113, 1120};
};

class CPropPgPoints : public ChartPage {
public:
    explicit CPropPgPoints(RBaseEnt &chart) : ChartPage(140, chart), graph(static_cast<BaseGrph &>(chart)) {}

protected:
    void OnInit() override
    {
        if (graph.DateTimeMode)
            EnableControl(OrientationRadios + 3, false); // dates are not slanted
    }
    void OnEnter() override;
    void OnControl(int id, ControlEvent event) override
    {
        perPage.Answer(id, event);
        if (event == ControlEvent::Clicked && (id == Sequential || id == Chosen))
            EnableChoice();
    }
    bool OnLeave() override;

private:
    enum { Sequential = 1552, Chosen = 1553, PointList = 1554, OrientationRadios = 1611 };
    // The numbers 2 and 4 are the sizes of the radio groups, 1552 to 1553 and 1611 to 1614, so the
    // radios of a group need consecutive ids.
    static constexpr SettingRow settingRows[] = {
        {Sequential, 2, InPlotSet<&PlotSet::RandomPointsOn>},
        {OrientationRadios, 4, InPlotSet<&PlotSet::PointLabelOrientation>},
    };

    // Either the bar or the list can be used, depending on the radio that is checked. OnEnter must
    // therefore call this after ShowSettings has set the radios. A restricted graph disables the
    // list and both radios, while the bar still follows the radio.
    void EnableChoice()
    {
        const bool isSequential = !IsChecked(Chosen);
        perPage.Enable(isSequential);
        EnableControl(PointList, !isSequential && !graph.PointChoiceRestricted);
        for (int radio : {Sequential, Chosen})
            EnableControl(radio, !graph.PointChoiceRestricted);
    }

    BaseGrph &graph;
    ScrolledNumber perPage{*this, 1119, 1121};
};

void CPropPgPoints::OnEnter()
{
    constexpr int mostWhileRestricted = 15;
    const int points = graph.PointCount;
    // A restricted graph with 40 points lists the first 15 of them, and none is selected below.
    SetEntries(PointList, graph.PointChoiceRestricted ? std::min(points, mostWhileRestricted) : points,
               [this](int i) { return Readable(graph, graph.PointLabels.GetLabel(i)); });
    if (!graph.PointChoiceRestricted)
        SelectAll(PointList, SortedEntries(graph.ChosenPlotSet().RandomPointsToGraph));
    ShowSettings(*this, Chart, settingRows);
    const int shown = graph.WorkingPlotSet.PointsPerPage;
    // A stored 0 stands for all points: of 12 points, 0 is shown as 12 and 5 as 5. The lower end
    // is 2 unless the graph has fewer points, so a single point gives the range 1 to 1.
    perPage.Show(std::min(points, 2), points, shown > 0 ? shown : points);
    EnableChoice();
}

bool CPropPgPoints::OnLeave()
{
    const std::vector<uint32_t> selected = AllSelected(PointList);
    // A choice of points needs at least two of them. The test comes before Commit, so that a
    // refused page stores nothing.
    if (!graph.PointChoiceRestricted && IsChecked(Chosen) && selected.size() < 2) {
        ShowMessage(WindowHandle(), "", LoadString(61779));
        return false;
    }
    Commit([&] {
        TakeSettings(*this, Chart, settingRows);
        PlotSet &kept = PlotSetForChanges(graph);
        // This reverses what OnEnter shows: of 12 points, 12 is stored as 0 and 5 as 5. A graph
        // set to show all points thus still does so when their number changes.
        if (perPage.IsChanged())
            kept.PointsPerPage = perPage.Value() < graph.PointCount ? perPage.Value() : 0;
        // An empty selection gets this far when the points are sequential or the choice is
        // restricted; the stored list then stays as it was.
        if (IsChanged(PointList) && !selected.empty())
            kept.RandomPointsToGraph = ListOf(selected);
    });
    return true;
}

} // namespace

std::unique_ptr<DialogPage> MakeSubsetsPage(RBaseEnt &chart)
{
    return MakePage<CPropPgSubsets>(chart);
}

std::unique_ptr<DialogPage> MakePointsPage(RBaseEnt &chart)
{
    return MakePage<CPropPgPoints>(chart);
}
