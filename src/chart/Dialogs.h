// The door to the dialogs. Menus, keys and hosts open them through the chart, but they are made above it, in
// src/dialogs: the library enters their makers here when it starts.
#pragma once

#include "chart/Shapes.h"
#include "platform/user/Dialog.h"

class RBaseEnt;

using DialogMaker = std::shared_ptr<Dialog> (*)(RBaseEnt &chart);

struct DialogMakers {
    DialogMaker Customize = nullptr;
    DialogMaker Maximized = nullptr;
    // These open their dialog and, when it is modal, do what the user chose. Sizes are in 0.01 mm.
    bool (*Export)(RBaseEnt &chart) = nullptr;
    bool (*ExportText)(RBaseEnt &chart, const std::optional<std::string> &fileName) = nullptr;
    bool (*Print)(RBaseEnt &chart, Extent size, bool fullPage) = nullptr;
};
DialogMakers &Dialogs();

// Of each of these a chart keeps one.
enum class KeptDialog { Customize, Export, TextExport, Print, Maximized };
constexpr size_t KeptDialogCount = 5;

// Opens a dialog as the chart's settings ask for it. A modal one returns its result when it has ended.
// A modeless one returns 0 at once and acts by itself; if it is open already, it only comes to the front.
// -1: there is no such dialog, or it cannot be shown.
int OpenDialog(RBaseEnt &chart, KeptDialog kind, const std::function<std::shared_ptr<Dialog>()> &make,
               int page = 0);
int OpenDialog(RBaseEnt &chart, KeptDialog kind, DialogMaker make, int page = 0);

// Runs a modal dialog and gives the focus back to the chart. Result as Dialog::Run.
int DoModalDialog(RBaseEnt &chart, Dialog &dialog, int page = 0);

// The user has changed settings elsewhere, which the customisation sheet may be showing.
void RefreshSheet(RBaseEnt &chart);

// Ends what is open.
void CloseDialogs(RBaseEnt &chart);
