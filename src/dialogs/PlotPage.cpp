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
constexpr int Axes = 6;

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

struct MethodEntry {
    int Text;
    PlotMethod Method;
    int MethodOffers::*Offer;
    bool OnGraphOnly = false;
    bool ForComparisons = false;
};
constexpr bool GraphOnly = true, Everywhere = false, Comparisons = true;
constexpr MethodEntry plainMethods[] = {
    {62141, PlotMethod::Ribbon, &MethodOffers::Ribbon, Everywhere, Comparisons},
    {62142, PlotMethod::ContourLines, &MethodOffers::ContourLines},
    {62143, PlotMethod::ContourColors, &MethodOffers::ContourColors},
    {61756, PlotMethod::Line, &MethodOffers::Line, Everywhere, Comparisons},
    {62139, PlotMethod::Step, &MethodOffers::Step, Everywhere, Comparisons},
    {61757, PlotMethod::Bar, &MethodOffers::Bar},
    {61778, PlotMethod::HorzBar, &MethodOffers::HorzBar, GraphOnly},
    {62136, PlotMethod::HorzBarStacked, &MethodOffers::HorzBarStacked, GraphOnly},
    {62137, PlotMethod::HorzBarStackedPercent, &MethodOffers::HorzBarStacked, GraphOnly},
    {61758, PlotMethod::Points, &MethodOffers::Point, Everywhere, Comparisons},
    {61759, PlotMethod::Area, &MethodOffers::Area},
    {61764, PlotMethod::BestFitLine, &MethodOffers::BestFitLine, Everywhere, Comparisons},
    {61765, PlotMethod::BestFitLineShown, &MethodOffers::BestFitLine2, GraphOnly, Comparisons},
    {61772, PlotMethod::BestFitCurve, &MethodOffers::BestFitCurve, Everywhere, Comparisons},
    {61773, PlotMethod::BestFitCurveShown, &MethodOffers::BestFitCurve2, GraphOnly, Comparisons},
    {61777, PlotMethod::PointsLine, &MethodOffers::PointsLine, Everywhere, Comparisons},
    {61774, PlotMethod::PointsSpline, &MethodOffers::PointsSpline, Everywhere, Comparisons},
    {61775, PlotMethod::Spline, &MethodOffers::Spline, Everywhere, Comparisons},
    {61766, PlotMethod::Histogram, &MethodOffers::Histogram, GraphOnly},
};
constexpr struct {
    int Text;
    PlotMethod Method;
} stackedMethods[] = {
    {61762, PlotMethod::BarStacked},
    {61763, PlotMethod::BarStackedPercent},
    {61760, PlotMethod::AreaStacked},
    {61761, PlotMethod::AreaStackedPercent},
};

// High-low figures: for an axis they are one method, and AxisHighLowType tells which; a subset has each as a
// method.
enum HighLowType { NoHighLow = 0, WithClose = 3, WithOpen = 4, AsCandles = 5 };
constexpr int highLow = 61767, highLowClose = 61768, openHighLowClose = 61769, candleStick = 61770;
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
constexpr int EntryValue(int method, int highLowType = NoHighLow)
{
    return method + highLowType * KindUnit;
}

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
    std::vector<ListEntry> PlainEntries(bool forComparisons) const;
    void AddStacked(std::vector<ListEntry> &entries, int axis) const;
    void AddHighLow(std::vector<ListEntry> &entries, int type) const;
    void ShowAxis(int axis);
    void ShowSubset(int subset);
    void ChooseForSubset(int method);

    BaseGrph &graph;
    int shownAxis = 0;
    // As the user chose them, until he leaves the page.
    std::array<int, Axes> methods{}, comparisonMethods{}, highLowTypes{};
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
        if (isUsed && !title.empty())
            SetText(AxisRadios + axis, WithoutKey(title.substr(0, title.find(graph.SeparatorCharacter()))));
    }
}

void CPropPgPlot::OnEnter()
{
    ShowSettings(*this, Chart, settingRows);
    methods = graph.WorkingPlotSet.AxisMethod;
    comparisonMethods = graph.WorkingPlotSet.ComparisonMethod;
    highLowTypes = graph.AxisHighLowType;
    for (int axis = 0; axis < Axes; ++axis)
        SetChecked(AxisRadios + axis, axis == 0);
    if (HasSubsetMethods()) {
        SetEntries(SubsetList, graph.SubsetCount, [this](int i) { return graph.SubsetName(i); });
        Select(SubsetList, 0);
        ShowSubset(0);
    } else {
        ShowAxis(0);
    }
    if (!graph.AllowMethodMenu) {
        for (int axis = 0; axis < Axes; ++axis)
            EnableControl(AxisRadios + axis, false);
        EnableControl(MethodList, false);
        EnableControl(ComparisonList, false);
    }
}

std::vector<ListEntry> CPropPgPlot::PlainEntries(bool forComparisons) const
{
    std::vector<ListEntry> entries;
    for (const MethodEntry &entry : plainMethods) {
        const bool isOffered =
            graph.AllowMethod.*entry.Offer && (!entry.OnGraphOnly || graph.ObjectType == QCGRAPH) &&
            (!forComparisons || entry.ForComparisons) &&
            !(entry.Method == PlotMethod::HorzBarStackedPercent && graph.NoPercentStacking);
        if (isOffered)
            entries.push_back({LoadMethodName(entry.Text), EntryValue(int(entry.Method))});
    }
    return entries;
}

// Only one axis can stack.
void CPropPgPlot::AddStacked(std::vector<ListEntry> &entries, int axis) const
{
    if (graph.ObjectType != QCGRAPH || graph.NoStacking || axis != graph.StackedAxis)
        return;
    for (const auto &entry : stackedMethods) {
        const bool needsOneSign = entry.Method != PlotMethod::BarStacked;
        const bool isOffered = !(needsOneSign && graph.NoPercentStacking) &&
                               !(entry.Method == PlotMethod::AreaStacked && graph.StackFromZData);
        if (isOffered)
            entries.push_back({LoadMethodName(entry.Text), EntryValue(int(entry.Method))});
    }
}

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
    std::vector<ListEntry> entries = PlainEntries(false);
    AddStacked(entries, axis);
    AddHighLow(entries, graph.AxisHighLowType[a]);
    if (graph.AxisHighLowType[0] < NoHighLow || graph.AxisHighLowType[0] > AsCandles)
        entries.push_back({LoadString(62035), EntryValue(int(PlotMethod::Line))});
    SortByName(entries);
    SetEntries(MethodList, entries);
    const bool showsType = methods[a] == int(PlotMethod::HighLow) && highLowTypes[a] >= WithOpen;
    SelectValue(MethodList, EntryValue(methods[a], showsType ? highLowTypes[a] : NoHighLow));

    std::vector<ListEntry> comparisons = PlainEntries(true);
    SortByName(comparisons);
    SetEntries(ComparisonList, comparisons);
    const bool hasComparisons = !graph.SpecialSubsetLists[a].IsEmpty();
    EnableControl(ComparisonList, hasComparisons && graph.AllowMethodMenu);
    if (hasComparisons)
        SelectValue(ComparisonList, EntryValue(comparisonMethods[a]));
}

// A subset that stacks, or that is one part of a high-low figure, keeps its method.
void CPropPgPlot::ShowSubset(int subset)
{
    const PlotMethod method = ReadSubsetMethod(graph.SubsetMethods.GetAt(subset)).Method;
    std::vector<ListEntry> entries = PlainEntries(false);
    const size_t free = entries.size();
    for (const auto &entry : stackedMethods) {
        if (entry.Method == method && graph.ObjectType == QCGRAPH && !graph.NoStacking)
            entries.push_back({LoadMethodName(entry.Text), EntryValue(int(method))});
    }
    for (const auto &entry : highLowMethods) {
        if (entry.Method == method)
            entries.push_back({LoadMethodName(entry.Text), EntryValue(int(method))});
    }
    const bool isBound = entries.size() > free;
    SortByName(entries);
    SetEntries(MethodList, entries);
    SelectValue(MethodList, EntryValue(int(method)));
    EnableControl(MethodList, !isBound && graph.AllowMethodMenu);
}

void CPropPgPlot::ChooseForSubset(int method)
{
    constexpr uint32_t unit = 1000, mostScales = 3;
    const int subset = Selected(SubsetList);
    if (subset < 0 || subset >= graph.SubsetMethods.GetSize())
        return;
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
    const std::optional<int> value = event == ControlEvent::Selected ? SelectedValue(id) : std::nullopt;
    if (id == SubsetList && event == ControlEvent::Selected && Selected(id) >= 0)
        ShowSubset(Selected(id));
    if (!value)
        return;
    const size_t a = size_t(shownAxis);
    if (id == ComparisonList) {
        comparisonMethods[a] = *value;
    } else if (id == MethodList && HasSubsetMethods()) {
        ChooseForSubset(*value);
    } else if (id == MethodList) {
        methods[a] = *value % KindUnit;
        if (const int type = *value / KindUnit)
            highLowTypes[a] = type;
    }
}

bool CPropPgPlot::OnLeave()
{
    Commit([this] {
        TakeSettings(*this, Chart, settingRows);
        const PlotSet before = graph.ChosenPlotSet(), &shown = graph.WorkingPlotSet;
        PlotSet &kept = KeptPlotSet(graph);
        for (size_t a = 0; a < Axes; ++a) {
            kept.AxisMethod[a] = methods[a] == shown.AxisMethod[a] ? before.AxisMethod[a] : methods[a];
            kept.ComparisonMethod[a] = comparisonMethods[a] == shown.ComparisonMethod[a]
                                           ? before.ComparisonMethod[a]
                                           : comparisonMethods[a];
        }
        graph.AxisHighLowType = highLowTypes;
    });
    return true;
}

} // namespace

std::unique_ptr<DialogPage> MakePlotPage(RBaseEnt &chart)
{
    return MakePage<CPropPgPlot>(chart);
}
