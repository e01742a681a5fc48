// Charts as pictures made of pixels: files, memory blocks and the clipboard. Sizes are in pixels; every
// picture is an image of its own, built at that size.
#pragma once

#include "chart/RBaseEnt.h"

// Width by height; others are refused by every export.
constexpr float NarrowestPicture = 0.1f, WidestPicture = 10;
bool HasAllowedAspect(Extent size);
// The same for lengths on paper; hosts learn why they are refused.
bool CheckPageSize(Extent size);

// Sides of 32 to 2000 pixels.
bool CopyBitmapToFile(RBaseEnt &chart, Extent size, const std::string &fileName);
bool CopyBitmapToClipboard(RBaseEnt &chart, Extent size);

// Sides of 32 to 15000 pixels, on the clipboard to 4000. JPEG has the quality that the chart asks for.
bool CopyJpegToFile(RBaseEnt &chart, Extent size, const std::string &fileName);
bool CopyPngToFile(RBaseEnt &chart, Extent size, const std::string &fileName);
bool CopyPngToClipboard(RBaseEnt &chart, Extent size);
// The same in a new block, which the caller frees; none on failure. The JPEG is progressive.
std::optional<GlobalBlock> CopyJpegToHGlobal(RBaseEnt &chart, Extent size);
std::optional<GlobalBlock> CopyPngToHGlobal(RBaseEnt &chart, Extent size);
