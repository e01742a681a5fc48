// Charts as metafiles, pictures that other programs scale without loss. Sizes are in 0.01 mm.
#pragma once

#include "chart/RBaseEnt.h"

// Whether a length can be a picture; the host learns why not.
bool CheckPictureSize(Extent size);

// With the header that tells readers the size.
bool CopyMetaToFile(RBaseEnt &chart, Extent size, const std::string &fileName);
bool CopyMetaToClipboard(RBaseEnt &chart, Extent size);

// The picture together with the chart itself, for programs that can embed one.
bool CopyOleToClipboard(RBaseEnt &chart, Extent size);
