#include "dialogs/Dialogs.h"

#include "chart/Dialogs.h"
#include "dialogs/CustomizeSheet.h"

void OfferDialogs()
{
    Dialogs().Customize = [](RBaseEnt &chart) -> std::shared_ptr<Dialog> {
        return std::make_shared<CPropSheet>(chart);
    };
}
