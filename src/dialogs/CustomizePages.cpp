#include "dialogs/CustomizePages.h"

std::unique_ptr<DialogPage> MakeGeneralPage(RBaseEnt &chart);

std::unique_ptr<DialogPage> MakeCustomizePage(CustomizePageKind kind, RBaseEnt &chart)
{
    switch (kind) {
    case CustomizePageKind::General:
    case CustomizePageKind::PieGeneral:
    case CustomizePageKind::General3D:
        return MakeGeneralPage(chart);
    default:
        return nullptr;
    }
}
