// Scales and ranges of the axes of a 2-D chart with one band.
#include "chart/axes/TypedNumber.h"
#include "chart/axes/ValueText.h"
#include "dialogs/CustomizePages.h"
#include "dialogs/Pages.h"
#include "platform/kernel/Numbers.h"
#include "platform/kernel/Resources.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace {

// The values are both what RangeMode holds in the chart and the index of a button in RangeRadios,
// so the order has to suit both.
enum RangeMode { Automatic, FixedMinimum, FixedMaximum, FixedRange };

// The controls of an axis: the frame, linear and logarithmic, the range modes in their order, the ends.
struct AxisControls {
    // A function, because a pointer to member cannot name an array element such as LeftAxis[0].
    AxisScale &(*Scale)(BaseGrph &chart);
    int Group;
    std::array<int, 2> ScaleRadios;
    std::array<int, 4> RangeRadios;
    std::array<int, 2> Ends; // minimum, maximum
};
// Indexed by AxisPlace: the entries must stay in the order of that enum.
constexpr AxisControls axes[] = {
    {[](BaseGrph &c) -> AxisScale & { return c.LeftAxis[0]; },
     1734,
     {1647, 1648},
     {1645, 1653, 1654, 1655},
     {1643, 1644}},
    {[](BaseGrph &c) -> AxisScale & { return c.RightAxis[0]; },
     1677,
     {1659, 1660},
     {1661, 1662, 1663, 1666},
     {1664, 1665}},
    {[](BaseGrph &c) -> AxisScale & { return c.XAxis; },
     1675,
     {1649, 1650},
     {1646, 1656, 1657, 1658},
     {1651, 1652}},
    {[](BaseGrph &c) -> AxisScale & { return c.TopXAxis; },
     1676,
     {1667, 1668},
     {1669, 1670, 1671, 1674},
     {1672, 1673}},
};
enum AxisPlace { LeftY, RightY, BottomX, TopX };
constexpr size_t AxisCount = std::size(axes);

// Gives the index of the first checked button, or -1 when none is checked.
template <size_t Count> int CheckedOf(const ControlPanel &page, const std::array<int, Count> &radios)
{
    for (size_t i = 0; i < Count; ++i) {
        if (page.IsChecked(radios[i]))
            return int(i);
    }
    return -1;
}

std::string NumberText(double value)
{
    constexpr double largestFixed = 1000000, smallestFixed = 0.001;
    constexpr int digits = 4;
    const double size = std::abs(value);
    // Zero is below smallestFixed too and takes the general form, as do 0.0005 and 1000000; 12.5
    // takes the fixed one.
    return size >= largestFixed || size < smallestFixed ? FormatGeneral(value, digits)
                                                        : FormatFixed(value, digits);
}

// Shows the axes on entering and writes them back on leaving. In between the chart is not touched:
// clicks only enable or disable the edits. Controls that the user left alone are not written.
class CPropPg12 : public ChartPage {
public:
    // The cast is unchecked, so the page may only be made for a chart that is a BaseGrph.
    explicit CPropPg12(RBaseEnt &chart) : ChartPage(150, chart), graph(static_cast<BaseGrph &>(chart)) {}

protected:
    void OnInit() override;
    void OnEnter() override;
    void OnControl(int id, ControlEvent event) override;
    bool OnLeave() override;

private:
    bool IsShown(AxisPlace place) const;
    void ShowAxis(size_t axis);
    void EnableEnds(size_t axis);
    bool IsFixed(size_t axis, size_t end) const;
    std::optional<int> FindUnreadable() const;
    void TakeEnd(int edit, const AxisScale &scale, double &end) const;
    void TakeAxis(size_t axis);

    BaseGrph &graph;
};

bool CPropPg12::IsShown(AxisPlace place) const
{
    if (place == LeftY)
        return true;
    // The two X axes appear for QCSGRAPH only; the other types are left with the Y axes.
    if (place != RightY && graph.ObjectType != QCSGRAPH)
        return false;
    if (place == BottomX)
        return true;
    // Without methods per subset the lists decide. Once there are methods the lists are ignored,
    // and one subset on the axis is enough to show it.
    if (graph.SubsetMethods.IsEmpty())
        return !(place == RightY ? graph.RightAxisSubsetLists[0] : graph.LastSubsets).IsEmpty();
    for (int i = 0; i < graph.SubsetMethods.GetSize(); ++i) {
        const SubsetMethod method = ReadSubsetMethod(graph.SubsetMethods.GetAt(i));
        if (place == RightY ? method.Right : method.TopX)
            return true;
    }
    return false;
}

void CPropPg12::OnInit()
{
    for (size_t i = 0; i < AxisCount; ++i) {
        ShowControl(axes[i].Group, IsShown(AxisPlace(i)));
        for (int radio : axes[i].ScaleRadios)
            ShowControl(radio, graph.ObjectType != QCPGRAPH);
    }
    SetHelpTopic(graph.ObjectType == QCGRAPH ? 122 : 212);
}

void CPropPg12::OnEnter()
{
    for (size_t i = 0; i < AxisCount; ++i)
        ShowAxis(i);
}

void CPropPg12::ShowAxis(size_t axis)
{
    const AxisControls &controls = axes[axis];
    const AxisScale &scale = controls.Scale(graph);
    enum { ByChart = 0, Linear = 1, Logarithmic = 2 };
    // A scale that was chosen goes before the one the chart found. With ScaleControl 0 and Log
    // set, control is 2 and the second button is checked.
    const int control = scale.ScaleControl != ByChart ? scale.ScaleControl : scale.Log ? Logarithmic : Linear;
    for (int i = 0; i < 2; ++i)
        SetChecked(controls.ScaleRadios[size_t(i)], control == i + 1);
    for (int i = 0; i < 4; ++i)
        SetChecked(controls.RangeRadios[size_t(i)], scale.RangeMode == i);

    const double ends[] = {scale.ManualMin, scale.ManualMax};
    for (size_t i = 0; i < 2; ++i) {
        // The text has few digits, so reading it back need not give the stored end. TakeEnd must
        // therefore leave an untouched edit alone.
        std::string text = NumberText(HostsValue(graph, ends[i], scale.Exponent));
        graph.LocalizeDecimalPoint(text);
        SetText(controls.Ends[i], text);
    }
    EnableEnds(axis);
}

bool CPropPg12::IsFixed(size_t axis, size_t end) const
{
    // Asks the buttons and not the chart, so the answer follows a click at once. FixedMinimum
    // fixes end 0, FixedMaximum end 1 and FixedRange both; Automatic or no checked button fixes
    // neither.
    const int mode = CheckedOf(*this, axes[axis].RangeRadios);
    return mode == FixedRange || mode == (end == 0 ? FixedMinimum : FixedMaximum);
}

void CPropPg12::EnableEnds(size_t axis)
{
    for (size_t end = 0; end < 2; ++end)
        EnableControl(axes[axis].Ends[end], IsFixed(axis, end));
}

void CPropPg12::OnControl(int, ControlEvent event)
{
    if (event != ControlEvent::Clicked)
        return;
    // The click may have been on a range button of whichever axis, so all are brought up to date
    // without a look at the id.
    for (size_t i = 0; i < AxisCount; ++i)
        EnableEnds(i);
}

// The first edit in use whose text is no number.
std::optional<int> CPropPg12::FindUnreadable() const
{
    for (size_t i = 0; i < AxisCount; ++i) {
        for (size_t end = 0; end < 2; ++end) {
            const int edit = axes[i].Ends[end];
            // Text in an end that is not fixed, or that the user did not change, cannot keep him
            // on the page.
            if (IsFixed(i, end) && IsChanged(edit) && !TypedNumber(graph, GetText(edit)))
                return edit;
        }
    }
    return std::nullopt;
}

void CPropPg12::TakeEnd(int edit, const AxisScale &scale, double &end) const
{
    const std::optional<double> value = TypedNumber(graph, GetText(edit));
    // An unreadable text gets this far when its end is not fixed; the stored number then stays.
    if (!IsChanged(edit) || !value)
        return;
    // The chart's data are scaled in place here, so the typed number has to be scaled like them:
    // with Exponent 3, a typed 5000 is stored as 5.
    const bool isScaled = graph.ScaleDataInPlace && scale.RangeMode != Automatic && scale.Exponent;
    end = isScaled ? *value / std::pow(10, scale.Exponent) : *value;
}

void CPropPg12::TakeAxis(size_t axis)
{
    const AxisControls &controls = axes[axis];
    AxisScale &scale = controls.Scale(graph);
    // Index 0 becomes 1 for linear and 1 becomes 2 for logarithmic. With no button checked, -1
    // becomes 0, which leaves the scale to the chart.
    if (std::ranges::any_of(controls.ScaleRadios, [this](int radio) { return IsChanged(radio); }))
        scale.ScaleControl = CheckedOf(*this, controls.ScaleRadios) + 1;
    // Has to come before the ends, since TakeEnd looks at the new RangeMode. With the old
    // Automatic still in place it would store the number unscaled.
    if (std::ranges::any_of(controls.RangeRadios, [this](int radio) { return IsChanged(radio); }))
        scale.RangeMode = CheckedOf(*this, controls.RangeRadios);
    TakeEnd(controls.Ends[0], scale, scale.ManualMin);
    TakeEnd(controls.Ends[1], scale, scale.ManualMax);
    // Ends typed the wrong way round are accepted: 10 and 2 become 2 and 10.
    if (scale.RangeMode == FixedRange && scale.ManualMin > scale.ManualMax)
        std::swap(scale.ManualMin, scale.ManualMax);
}

bool CPropPg12::OnLeave()
{
    constexpr int noNumber = 61713;
    // All edits are checked before the first write, so a refused page leaves the chart with none
    // of its changes.
    if (const std::optional<int> edit = FindUnreadable()) {
        ShowMessage(WindowHandle(), "Error", LoadString(noNumber));
        if (WindowHandle()) // the host may have ended the dialog meanwhile
            FocusControl(*edit);
        return false;
    }
    CommitSingle([this] {
        for (size_t i = 0; i < AxisCount; ++i)
            TakeAxis(i);
        // Set inside the function, because CommitSingle refreshes the chart right after it.
        graph.NeedsReinitialize = 1;
    });
    OnEnter(); // the sheet may stay: it shows the ends as the chart has them
    return true;
}

} // namespace

std::unique_ptr<DialogPage> MakeAxisPage(RBaseEnt &chart)
{
    return MakePage<CPropPg12>(chart);
}
