/*
 * Opens the chart's dialogs through makers entered from above, so no concrete dialog is named
 * here. OpenDialog keeps each dialog in its slot of OwnedDialogs and brings an open one to the
 * front instead of making another. Export, text export and print go straight to their makers, and
 * a maker that is not entered counts as failure.
 */
#include "chart/Dialogs.h"
#include "chart/ChartCall.h"

DialogMakers &Dialogs()
{
    static DialogMakers makers;
    return makers;
}

int OpenDialog(RBaseEnt &chart, KeptDialog kind, const std::function<std::shared_ptr<Dialog>()> &make,
               int page)
{
    std::shared_ptr<Dialog> &kept = chart.OwnedDialogs[size_t(kind)];
    if (kept && kept->IsOpen()) {
        kept->BringToFront();
        return 0;
    }
    // The local pointer holds the dialog too, so it outlives a slot that is refilled or destroyed
    // while it runs.
    const std::shared_ptr<Dialog> dialog = kept = make();
    if (chart.ModalDialogMode)
        return DoModalDialog(chart, *dialog, page);
    if (chart.DialogsTopmost)
        dialog->StayOnTop();
    return dialog->Open(chart.OutputWindow(), page) ? 0 : -1;
}

int OpenDialog(RBaseEnt &chart, KeptDialog kind, DialogMaker make, int page)
{
    return make ? OpenDialog(
                      chart, kind, [&] { return make(chart); }, page)
                : -1;
}

int DoModalDialog(RBaseEnt &chart, Dialog &dialog, int page)
{
    ChartCall call(chart);
    chart.ModalDialogActive = 1;
    const int result = dialog.Run(chart.OutputWindow(), page);
    // The chart may be destroyed while the dialog runs, so its members are touched only if it is
    // still alive.
    if (call.Alive()) {
        chart.ModalDialogActive = 0;
        SetFocus(chart.OutputWindow());
    }
    return result;
}

void RefreshSheet(RBaseEnt &chart)
{
    if (const std::shared_ptr<Dialog> sheet = chart.OwnedDialogs[size_t(KeptDialog::Customize)])
        sheet->RefreshPage();
}

void CloseDialogs(RBaseEnt &chart)
{
    for (const std::shared_ptr<Dialog> &dialog : chart.OwnedDialogs) {
        if (dialog)
            dialog->End(CancelButton);
    }
}

bool RBaseEnt::ShowMaximized()
{
    // A modeless window returns 0, which counts as shown.
    return AllowMaximize && OpenDialog(*this, KeptDialog::Maximized, Dialogs().Maximized) >= 0;
}

bool RBaseEnt::RunExport()
{
    return Dialogs().Export && Dialogs().Export(*this);
}

bool RBaseEnt::LaunchTextExport(const std::optional<std::string> &fileName)
{
    return Dialogs().ExportText && Dialogs().ExportText(*this, fileName);
}

bool RBaseEnt::LaunchPrintDialog(Extent size, bool fullPage)
{
    return Dialogs().Print && Dialogs().Print(*this, size, fullPage);
}
