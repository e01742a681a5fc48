// The dialog in which the user chooses a printer, the style and the number of pages.
#pragma once

#include "dialogs/StylePreview.h"
#include "dialogs/TaskDialog.h"
#include "output/Printing.h"
#include "platform/print/Printers.h"

class PrintDialog : public TaskDialog {
public:
    // The size is in 0.01 mm; none takes the whole page.
    PrintDialog(RBaseEnt &chart, std::optional<Extent> size);
    ~PrintDialog() override;

    void SetSize(std::optional<Extent> next) { size = next; }
    bool CarryOut() override;

protected:
    void OnInit() override;
    void OnControl(int id, ControlEvent event) override;
    void OnEnd() override;

private:
    void OfferStyles();
    void OfferPages();
    void ListPrinters();
    void ChoosePrinter(int entry);
    void ShowSetup();
    void FollowPages();
    void Accept();
    PrintResult Print();

    std::optional<Extent> size;
    StylePreview preview;
    PrinterList printers;
    PrinterName printer;
    std::optional<PrinterAbilities> abilities; // none while no printer is chosen that is there
    PageSetup setup;
    int furtherPages = 0;
    bool isAccepted = false;
};

// True when the chart was printed, or a modeless dialog is open.
bool LaunchPrint(RBaseEnt &chart, Extent size, bool fullPage);
