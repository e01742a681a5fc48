// The plotting methods of a 2-D chart: one for each axis, or one for each subset when the host gave them
// their own. And how the data stand out.
#include "dialogs/CustomizePages.h"
#include "dialogs/MethodNames.h"
#include "dialogs/Pages.h"
#include "dialogs/SettingRows.h"
#include "graph2d/interact/MenuRows.h"
#include "platform/kernel/Resources.h"

#include <array>

namespace {

enum Control {
    AxesGroup = 1607,
    AxisPanel = 1600,
    AxisRadios = 1601,
    SubsetList = 1638,
    MethodList = 1089,
    ComparisonGroup = 1739,
    ComparisonList = 1090,
    ComparisonsCheck = 1549,
};
// Also the length of choices. The radio buttons take the ids 1601 to 1606, just below AxesGroup,
// so a seventh would collide with it.
constexpr int Axes = 6;

// Looks at the special subsets of the first axis alone. Without any, the check box is greyed, but
// NotOffered still goes before that.
int OfferComparisonsCheck(const RBaseEnt &chart)
{
    const int offer = chart.MenuItemSettings.ComparisonsAsNormal;
    const bool hasNone = static_cast<const BaseGrph &>(chart).SpecialSubsetLists[0].IsEmpty();
    return hasNone && offer != NotOffered ? int(Greyed) : offer;
}

constexpr SettingRow settingRows[] = {
    {1685, 3, InStyleSet<&StyleSet::DataShadows>, Offered<&MenuOffers::DataShadows>, 1693},
    {1615, 0, InStyleSet<&StyleSet::MarkDataPoints>, Offered<&MenuOffers::MarkDataPoints>},
    {ComparisonsCheck, 0, InPlotSet<&PlotSet::ComparisonAsNormal>, OfferComparisonsCheck},
};

// High-low figures: for an axis they are one method, and AxisHighLowType tells which; a subset has each as a
// method.
enum HighLowType { NoHighLow = 0, WithClose = 3, WithOpen = 4, AsCandles = 5 };
constexpr int highLow = 61767, highLowClose = 61768, openHighLowClose = 61769, candleStick = 61770;
// Used for subsets only. Bars and sticks share one name, so the text does not tell these methods
// apart.
constexpr struct {
    PlotMethod Method;
    int Text;
} highLowMethods[] = {
    {PlotMethod::HighLowBars, highLow},       {PlotMethod::HighLowSticks, highLow},
    {PlotMethod::HighLowClose, highLowClose}, {PlotMethod::OpenHighLowClose, openHighLowClose},
    {PlotMethod::CandleStick, candleStick},
};

// What an entry of the method list stands for: a method, and the kind of its high-low figures.
constexpr int KindUnit = 1000;
// Packs both into one list value: method 7 of type 4 becomes 4007, which OnControl splits again by
// % and /. Methods must stay below KindUnit.
constexpr int EntryValue(int method, int highLowType = NoHighLow)
{
    return method + highLowType * KindUnit;
}

// Works in one of two ways, as HasSubsetMethods tells. For axes, what the user picks gathers in
// choices and reaches the chart in OnLeave; for subsets, ChooseForSubset writes a pick at once.
class CPropPgPlot : public ChartPage {
public:
    explicit CPropPgPlot(RBaseEnt &chart) : ChartPage(138, chart), graph(static_cast<BaseGrph &>(chart)) {}

protected:
    void OnInit() override;
    void OnEnter() override;
    bool OnLeave() override;
    void OnControl(int id, ControlEvent event) override;

private:
    bool HasSubsetMethods() const { return !graph.SubsetMethods.IsEmpty(); }
    std::vector<ListEntry> Methods(const std::function<bool(const OfferedMethod &)> &condition) const;
    void AddHighLow(std::vector<ListEntry> &entries, int type) const;
    void ShowAxis(int axis);
    void ShowSubset(int subset);
    void ChooseForSubset(int method);

    BaseGrph &graph;
    // The entry of choices that the next pick in a method list goes to.
    int shownAxis = 0;
    // What the user chose, until he leaves the page.
    struct AxisChoice {
        // Empty means untouched: the lists then show the stored value, and OnLeave keeps it.
        std::optional<int> Method, ComparisonMethod, HighLowType;
    };
    std::array<AxisChoice, Axes> choices;
};

void CPropPgPlot::OnInit()
{
    OfferControls(*this, Chart, settingRows);
    ShowControl(SubsetList, HasSubsetMethods());
    ShowControl(AxisPanel, !HasSubsetMethods());
    ShowControl(ComparisonGroup, !HasSubsetMethods());
    if (HasSubsetMethods())
        SetText(AxesGroup, LoadString(62010));
    for (int axis = 0; axis < Axes; ++axis) {
        const bool isUsed = graph.AxisSubsetCounts.GetAt(axis) != 0;
        EnableControl(AxisRadios + axis, isUsed);
        const std::string title = Readable(graph, graph.LeftAxis[size_t(axis)].Title);
        // Only the part before the separator names the button; without a separator find gives npos
        // and substr keeps all. An axis without a title keeps the text of the template.
        if (isUsed && !title.empty())
            SetText(AxisRadios + axis, WithoutKey(title.substr(0, title.find(graph.SeparatorCharacter()))));
    }
}

void CPropPgPlot::OnEnter()
{
    ShowSettings(*this, Chart, settingRows);
    // Picks from an earlier visit must not show up again.
    choices = {};
    for (int axis = 0; axis < Axes; ++axis)
        SetChecked(AxisRadios + axis, axis == 0);
    if (HasSubsetMethods()) {
        SetEntries(SubsetList, graph.SubsetCount, [this](int i) { return graph.SubsetName(i); });
        Select(SubsetList, 0);
        ShowSubset(0);
    } else {
        ShowAxis(0);
    }
    // Later calls of ShowAxis and ShowSubset do not undo this, as they test AllowMethodMenu before
    // they enable a list.
    if (!graph.AllowMethodMenu) {
        for (int axis = 0; axis < Axes; ++axis)
            EnableControl(AxisRadios + axis, false);
        EnableControl(MethodList, false);
        EnableControl(ComparisonList, false);
    }
}

// A method without PageText has no name for the pages and is left out, whatever the condition
// says.
std::vector<ListEntry> CPropPgPlot::Methods(const std::function<bool(const OfferedMethod &)> &condition) const
{
    std::vector<ListEntry> entries;
    for (const OfferedMethod &method : offeredMethods) {
        if (method.PageText && method.IsOffered(graph) && condition(method))
            entries.push_back({LoadMethodName(method.PageText), EntryValue(int(method.Method))});
    }
    return entries;
}

// Types 4 and 5 get both figures, so the user can switch between them. Other types but 0 get one
// entry without a type, and picking it leaves AxisHighLowType as it is.
void CPropPgPlot::AddHighLow(std::vector<ListEntry> &entries, int type) const
{
    constexpr int method = int(PlotMethod::HighLow);
    if (type == WithOpen || type == AsCandles) {
        entries.push_back({LoadMethodName(openHighLowClose), EntryValue(method, WithOpen)});
        entries.push_back({LoadMethodName(candleStick), EntryValue(method, AsCandles)});
    } else if (type != NoHighLow) {
        entries.push_back({LoadMethodName(type == WithClose ? highLowClose : highLow), EntryValue(method)});
    }
}

void CPropPgPlot::ShowAxis(int axis)
{
    shownAxis = axis;
    const size_t a = size_t(axis);
    const bool canStack = axis == graph.StackedAxis; // only one can
    std::vector<ListEntry> entries =
        Methods([=](const OfferedMethod &method) { return canStack || !method.Stacks(); });
    AddHighLow(entries, graph.AxisHighLowType[a]);
    if (graph.AxisHighLowType[0] < NoHighLow || graph.AxisHighLowType[0] > AsCandles)
        entries.push_back({LoadString(62035), EntryValue(int(PlotMethod::Line))});
    SortByName(entries);
    SetEntries(MethodList, entries);
    // A pick not yet written goes before the stored value, so that going to another axis and back
    // shows it again.
    const int method = choices[a].Method.value_or(graph.WorkingPlotSet.AxisMethod[a]);
    const int type = choices[a].HighLowType.value_or(graph.AxisHighLowType[a]);
    // Must match the values from AddHighLow, or there is no such entry to select: with type 5 it
    // is 5000 plus the method, with type 3 the bare method.
    const bool showsType = method == int(PlotMethod::HighLow) && type >= WithOpen;
    SelectValue(MethodList, EntryValue(method, showsType ? type : NoHighLow));

    std::vector<ListEntry> comparisons = Methods(&OfferedMethod::ForComparisons);
    SortByName(comparisons);
    SetEntries(ComparisonList, comparisons);
    const bool hasComparisons = !graph.SpecialSubsetLists[a].IsEmpty();
    EnableControl(ComparisonList, hasComparisons && graph.AllowMethodMenu);
    if (hasComparisons)
        SelectValue(ComparisonList, EntryValue(choices[a].ComparisonMethod.value_or(
                                        graph.WorkingPlotSet.ComparisonMethod[a])));
}

// A subset that stacks, or that is one part of a high-low figure, keeps its method.
void CPropPgPlot::ShowSubset(int subset)
{
    const PlotMethod method = ReadSubsetMethod(graph.SubsetMethods.GetAt(subset)).Method;
    std::vector<ListEntry> entries = Methods([](const OfferedMethod &free) { return !free.Stacks(); });
    // Nonzero once the method turns out to be one that the user may not change; it then names the
    // entry and locks the list.
    int ownText = 0;
    for (const OfferedMethod &stack : offeredMethods) {
        if (stack.Method == method && stack.Stacks() && graph.ObjectType == QCGRAPH && !graph.NoStacking)
            ownText = stack.PageText;
    }
    for (const auto &figure : highLowMethods) {
        if (figure.Method == method)
            ownText = figure.Text;
    }
    // Methods has left the stacking ones out, so the subset's own has to be added, or the locked
    // list could not show it.
    if (ownText)
        entries.push_back({LoadMethodName(ownText), EntryValue(int(method))});
    SortByName(entries);
    SetEntries(MethodList, entries);
    SelectValue(MethodList, EntryValue(int(method)));
    EnableControl(MethodList, !ownText && graph.AllowMethodMenu);
}

void CPropPgPlot::ChooseForSubset(int method)
{
    constexpr uint32_t unit = 1000, mostScales = 3;
    const int subset = Selected(SubsetList);
    if (subset < 0 || subset >= graph.SubsetMethods.GetSize())
        return;
    // Keeps what the stored number holds above the method: 2013 with method 5 becomes 2005. More
    // than 3 thousands are cut to 3, so 7013 becomes 3005.
    const uint32_t scales = std::min(graph.SubsetMethods.GetAt(subset) / unit, mostScales);
    CommitSingle([&] {
        graph.SubsetMethods.SetAt(subset, scales * unit + uint32_t(method));
        graph.NeedsReinitialize = 1;
    });
}

void CPropPgPlot::OnControl(int id, ControlEvent event)
{
    if (event == ControlEvent::Clicked && id >= AxisRadios && id < AxisRadios + Axes) {
        ShowAxis(id - AxisRadios);
        return;
    }
    // Only a selection gives a value; the other events end at the check below.
    const std::optional<int> value = event == ControlEvent::Selected ? SelectedValue(id) : std::nullopt;
    if (id == SubsetList && event == ControlEvent::Selected && Selected(id) >= 0)
        ShowSubset(Selected(id));
    if (!value)
        return;
    AxisChoice &choice = choices[size_t(shownAxis)];
    if (id == ComparisonList) {
        choice.ComparisonMethod = *value;
    } else if (id == MethodList && HasSubsetMethods()) {
        ChooseForSubset(*value);
    } else if (id == MethodList) {
        choice.Method = *value % KindUnit;
        // Type 0 stands for an entry without a type of its own, so one picked earlier, or the
        // stored one, remains.
        if (const int type = *value / KindUnit)
            choice.HighLowType = type;
    }
}

bool CPropPgPlot::OnLeave()
{
    Commit([this] {
        TakeSettings(*this, Chart, settingRows);
        PlotSet &kept = PlotSetForChanges(graph);
        for (size_t a = 0; a < Axes; ++a) {
            const AxisChoice &choice = choices[a];
            // Where the user picked nothing, the value is written back to itself.
            kept.AxisMethod[a] = choice.Method.value_or(kept.AxisMethod[a]);
            kept.ComparisonMethod[a] = choice.ComparisonMethod.value_or(kept.ComparisonMethod[a]);
            graph.AxisHighLowType[a] = choice.HighLowType.value_or(graph.AxisHighLowType[a]);
        }
        // They are written now; another OnLeave without OnEnter would otherwise put them over
        // newer values.
        choices = {};
    });
    return true;
}

} // namespace

std::unique_ptr<DialogPage> MakePlotPage(RBaseEnt &chart)
{
    return MakePage<CPropPgPlot>(chart);
}
