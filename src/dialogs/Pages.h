// Makers of the pages of the customisation sheet, each in a file of its own.
#pragma once

#include "platform/user/Dialog.h"

class RBaseEnt;
using PageMaker = std::unique_ptr<DialogPage> (*)(RBaseEnt &chart);

std::unique_ptr<DialogPage> MakeGeneralPage(RBaseEnt &chart); // of every type
std::unique_ptr<DialogPage> MakePlotPage(RBaseEnt &chart);
std::unique_ptr<DialogPage> MakeSubsetsPage(RBaseEnt &chart);
std::unique_ptr<DialogPage> MakePointsPage(RBaseEnt &chart);
std::unique_ptr<DialogPage> MakeAxisPage(RBaseEnt &chart);
std::unique_ptr<DialogPage> MakeSlicesPage(RBaseEnt &chart);
std::unique_ptr<DialogPage> MakeMorePage(RBaseEnt &chart);
std::unique_ptr<DialogPage> MakeFontPage(RBaseEnt &chart);
std::unique_ptr<DialogPage> MakeColorPage(RBaseEnt &chart);
std::unique_ptr<DialogPage> MakeStylePage(RBaseEnt &chart);
