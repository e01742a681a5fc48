/*
 * Asks which data of a chart to export as text and in what layout, then exports it. OnInit checks
 * the starting radios and fills the lists, and Follow enables what goes with the radios after each
 * click that is not on Help, OK or Cancel. OK copies the controls into choice before Finish, so
 * CarryOut needs only choice and fileName. LaunchTextExport is the way in and hands an open dialog
 * its new destination.
 */
#include "dialogs/ExportTextDialog.h"

#include "chart/Diagnostics.h"
#include "chart/HelpTopics.h"
#include "dialogs/SettingRows.h"
#include "graph2d/BaseGrph.h"
#include "platform/kernel/Resources.h"

#include <algorithm>

namespace {

enum Control {
    AllData = 1508,
    SelectedData = 1509,
    SubsetList = 1506,
    PointList = 1507,
    DataOnly = 1510,
    DataAndLabels = 1511,
    FirstKind = 1526,
    ListStyle = 1517,
    TableStyle = 1516,
    TabButton = 1558,
    CommaButton = 1559,
    SubsetsAreRows = 1519,
    PointsAreRows = 1520,
    CurrentPrecision = 1521,
    MaximumPrecision = 1522,
    HelpButton = 1518,
};
constexpr int Template = 131, HelpTopic = 320, KindCount = 3;

// Such a chart has points that nobody could tell apart in a list.
bool HasFewPoints(const RBaseEnt &chart)
{
    // The cast gives null for a chart that is no BaseGrph, and such a chart is never restricted
    // here.
    const auto *graph = dynamic_cast<const BaseGrph *>(&chart);
    return graph && graph->PointChoiceRestricted;
}

} // namespace

ExportTextDialog::ExportTextDialog(RBaseEnt &target, const std::optional<std::string> &destination)
    : TaskDialog(Template, target), fileName(destination)
{
}

void ExportTextDialog::OnInit()
{
    SetText(0, LoadString(62133) + NameOfChart(chart, LongestNameInCaption));
    const std::vector<std::string> kinds = chart.ExportedKinds();
    // There is room for three kinds. With a single kind its radio is shown but disabled, as there
    // is nothing to choose, and the other two are hidden.
    for (int i = 0; i < KindCount; ++i) {
        const bool isThere = size_t(i) < kinds.size();
        ShowControl(FirstKind + i, isThere);
        EnableControl(FirstKind + i, kinds.size() > 1);
        if (isThere)
            SetText(FirstKind + i, kinds[size_t(i)]);
    }
    // One radio of each group is checked here. This must come before Follow, which reads them.
    for (int id : {AllData, DataAndLabels, FirstKind, ListStyle, TabButton, SubsetsAreRows, CurrentPrecision})
        SetChecked(id, true);
    OfferControl(*this, HelpButton, OfferHelp(chart));
    FillLists();
    Follow();
}

void ExportTextDialog::FillLists()
{
    constexpr int mostWhileRestricted = 15;
    // A restricted chart with 40 points lists 15. The list is there to look at, since Follow never
    // enables it for such a chart.
    const int points =
        HasFewPoints(chart) ? std::min(chart.PointCount, mostWhileRestricted) : chart.PointCount;
    SetEntries(SubsetList, chart.SubsetCount, [this](int i) { return chart.SubsetName(i); });
    SetEntries(PointList, points, [this](int i) { return chart.ExportedPointText(i); });
}

void ExportTextDialog::Follow()
{
    // The lists matter only for selected data, the delimiters only for the list style and the
    // choice of rows only for the table style.
    const bool isSelection = IsChecked(SelectedData), isList = IsChecked(ListStyle);
    EnableControl(SubsetList, isSelection);
    EnableControl(PointList, isSelection && !HasFewPoints(chart));
    for (int id : {TabButton, CommaButton})
        EnableControl(id, isList);
    for (int id : {SubsetsAreRows, PointsAreRows})
        EnableControl(id, !isList);
}

void ExportTextDialog::OnControl(int id, ControlEvent event)
{
    if (event != ControlEvent::Clicked)
        return;
    if (id == HelpButton) {
        ShowHelp(chart, HelpTopic);
    } else if (id == OkButton) {
        choice = Choice();
        Finish();
    } else if (id == CancelButton) {
        End(CancelButton);
    } else {
        Follow();
    }
}

TextExportDescriptor ExportTextDialog::Choice() const
{
    TextExportDescriptor chosen;
    chosen.Kind = std::max(CheckedRadio(FirstKind, KindCount), 0);
    // For all data, Subsets and Points keep their initial state. A restricted chart leaves Points
    // so even for a selection, because its list offers no choice.
    if (IsChecked(SelectedData)) {
        chosen.Subsets = AllSelected(SubsetList);
        if (!HasFewPoints(chart))
            chosen.Points = AllSelected(PointList);
    }
    chosen.WithLabels = IsChecked(DataAndLabels);
    chosen.Precision = IsChecked(MaximumPrecision) ? ExportPrecision::Whole : ExportPrecision::AsShown;
    chosen.Style = IsChecked(TableStyle) ? ExportStyle::Table : ExportStyle::List;
    chosen.Delimiter = IsChecked(CommaButton) ? TextDelimiter::Comma : TextDelimiter::Tab;
    chosen.Rows = IsChecked(PointsAreRows) ? TableRows::Points : TableRows::Subsets;
    return chosen;
}

bool ExportTextDialog::CarryOut()
{
    return ExportTextData(chart, choice, fileName);
}

bool LaunchTextExport(RBaseEnt &chart, const std::optional<std::string> &fileName)
{
    // No name at all means the clipboard, but a name that is empty is an error. Which diagnostic
    // is reported depends on the type of the chart.
    if (fileName && fileName->empty()) {
        const bool isPolarOrSolid = chart.ObjectType == QCPGRAPH || chart.ObjectType == QCSGRAPH3D;
        Report(isPolarOrSolid ? Diagnostic::InvalidData : Diagnostic::NullFileName);
        return false;
    }
    // The cast gives null when no such dialog is kept. An open one gets its destination before
    // LaunchTask runs; a new one gets it from the function passed below.
    const auto open =
        std::dynamic_pointer_cast<ExportTextDialog>(chart.OwnedDialogs[size_t(KeptDialog::TextExport)]);
    if (open)
        open->SetDestination(fileName); // it is the same dialog, for another file now
    return LaunchTask(chart, KeptDialog::TextExport,
                      [&] { return std::make_shared<ExportTextDialog>(chart, fileName); }) == TaskState::Done;
}
