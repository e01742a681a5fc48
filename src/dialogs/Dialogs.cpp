/*
 * Fills the entries of Dialogs() with functions that make or launch the dialogs, so that callers
 * need not know the dialog classes.
 */
#include "dialogs/Dialogs.h"

#include "chart/Dialogs.h"
#include "dialogs/CustomizeSheet.h"
#include "dialogs/ExportDialog.h"
#include "dialogs/ExportTextDialog.h"
#include "dialogs/PrintDialog.h"

void OfferDialogs()
{
    Dialogs().Customize = [](RBaseEnt &chart) -> std::shared_ptr<Dialog> {
        return std::make_shared<CPropSheet>(chart);
    };
    Dialogs().Export = LaunchExport;
    Dialogs().ExportText = LaunchTextExport;
    Dialogs().Print = LaunchPrint;
}
