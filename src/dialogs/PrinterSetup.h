// The dialog in which the user chooses paper, source and orientation of a printer.
#pragma once

#include "platform/print/Printers.h"
#include "platform/user/Dialog.h"

// False: the user left the set-up as it was.
bool ChoosePageSetup(HWND owner, const PrinterAbilities &abilities, PageSetup &setup);
