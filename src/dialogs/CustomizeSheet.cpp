/*
 * Builds the customisation sheet from the pages the chart offers and turns its buttons into
 * actions. A button first makes the current page write its changes, unless it is the cancel or
 * original button. A modal sheet then merely ends with the id, while a modeless one stores the id
 * in the chart and either reports to the host or lets the chart finish.
 */
#include "dialogs/CustomizeSheet.h"

#include "chart/ChartCall.h"
#include "chart/HelpTopics.h"
#include "dialogs/CustomizePages.h"
#include "dialogs/SettingRows.h"
#include "platform/kernel/Characters.h"
#include "platform/kernel/Resources.h"

#include <algorithm>

namespace {

constexpr int Template = 136;
constexpr int HelpButton = 57670;

std::string CaptionOf(const RBaseEnt &chart)
{
    constexpr int customization = 62132;
    constexpr size_t longestTitle = 48;
    const std::string text = LoadString(customization);
    // With a ChartCharset the chart's title is left out; otherwise it is cut to longestTitle and
    // put in front.
    return chart.ChartCharset ? text : std::string(CutText(ReadableMainTitle(chart), longestTitle)) + text;
}

} // namespace

CPropSheet::CPropSheet(RBaseEnt &target) : Dialog(Template), chart(target)
{
    for (const CustomizePage &page : ShownCustomizePages(chart)) {
        if (auto content = MakeCustomizePage(page.Kind, chart))
            AddPage(std::move(content));
    }
}

std::shared_ptr<void> CPropSheet::Guard()
{
    return std::make_shared<ChartCall>(chart);
}

void CPropSheet::OnInit()
{
    SetText(0, CaptionOf(chart));
    SetText(OriginalButton, LoadString(62130));
    SetText(ExportButton, LoadString(62110));
    SetText(MaximizeButton, LoadString(62131));
    ShowControl(OriginalButton, !chart.UserChangesToDefaultSet);
    ShowControl(ExportButton, chart.AllowExport);
    ShowControl(MaximizeButton, chart.AllowMaximize);
    OfferControl(*this, HelpButton, OfferHelp(chart));
    SetHelpTopic(ChartTopics.Of(chart.ObjectType));
}

// There is something to apply.
void CPropSheet::OnPage(bool isChanged)
{
    EnableControl(ApplyButton, isChanged);
}

void CPropSheet::OnControl(int id, ControlEvent event)
{
    if (event != ControlEvent::Clicked)
        return;
    if (id == HelpButton) {
        // Help for the control with the focus goes first; topic 0 falls back to that of the chart
        // type.
        const int topic = GetHelpTopic(GetFocus());
        ShowHelp(chart, topic ? topic : ChartTopics.Of(chart.ObjectType));
        return;
    }
    const bool keepsPage = id != OriginalButton && id != CancelButton;
    // Leaving a page can show a message or refresh the chart, and the sheet may be closed
    // meanwhile, so both results count.
    if (keepsPage && (!LeavePage() || !IsOpen()))
        return;
    if (id == ApplyButton)
        OnPage(false);
    if (IsModal()) {
        if (id != ApplyButton)
            End(id); // the chart acts on it
        return;
    }
    // Ends before Report, which may open the next dialog.
    if (id != ApplyButton)
        End(id);
    // Set before the host is notified, so it can already ask which button it was.
    chart.CustomizeButton = id;
    if (keepsPage)
        Report(id);
    else
        chart.FinishCustomize(id);
}

// The page has taken its changes into the chart already. The host hears of the button before the dialog that
// it opens.
void CPropSheet::Report(int button)
{
    ChartCall call(chart);
    if (button == ExportButton)
        UpdateWindow(chart.Handle());
    if (button == ExportButton || button == MaximizeButton)
        UpdateWindow(chart.OutputWindow());
    // Painting above can run other code that ends the chart. Alive has to be asked first, because
    // NotifyParent already uses the chart; a false answer from it cancels the export or the
    // maximised view.
    if (!call.Alive() || !chart.NotifyParent(NotifyCustomizeDone))
        return;
    if (button == ExportButton)
        chart.RunExport();
    else if (button == MaximizeButton)
        chart.ShowMaximized();
}

void CPropSheet::OnDeactivate()
{
    if (chart.DialogsCloseOnDeactivate)
        End(CancelButton);
}
