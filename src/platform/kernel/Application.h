// The Qt application behind windows and fonts.
#pragma once

// Makes one unless the host program has its own; without a display nothing is shown but everything is drawn.
// False when the host runs a Qt application without graphics: there is neither text nor a window then.
bool StartApplication();
