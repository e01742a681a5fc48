// Charts on paper: their image is built anew for each page, at its size and resolution.
#pragma once

#include "chart/RBaseEnt.h"

// Where a picture stands on a page, in pixels of the printer.
struct PagePlace {
    Extent Size;
    POINT Offset = {};
};
// In the middle of the page. The size is in 0.01 mm; none takes the whole page but for narrow margins.
PagePlace PlaceOnPage(const DeviceMetrics &page, std::optional<Extent> size);

// Draws the chart on the printer's page. False when it has no image, or no longer exists.
bool DrawPage(RBaseEnt &chart, DeviceContext &printer, const PagePlace &place);

// Prints one page without asking anybody: on the host's printer, or on the default one. Width and height of 0
// take the whole page.
bool PrintGraph(RBaseEnt &chart, HDC hostPrinter, Extent size, int orientation);
