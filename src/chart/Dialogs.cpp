// The maximized view and the print dialog. Neither exists yet: both answer that they could not be shown.
#include "chart/RBaseEnt.h"

bool RBaseEnt::ShowMaximized()
{
    return false;
}

bool RBaseEnt::LaunchPrintDialog(Extent, bool)
{
    return false;
}
