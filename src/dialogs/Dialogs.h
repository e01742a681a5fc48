// Enters the dialogs of this folder into the door of chart/Dialogs.h. The library does it when it starts.
#pragma once

void OfferDialogs();
