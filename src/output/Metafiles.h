// Charts as metafiles, pictures that other programs scale without loss. Sizes are in 0.01 mm.
#pragma once

#include "chart/RBaseEnt.h"

// A metafile has no gradients and bitmaps. The export dialog makes it readable without them; a host gets the
// colours that it has set.
enum class MetafileColors { OfChart, ForPaper };

// Whether a length can be a picture; the host learns why not.
bool CheckPictureSize(Extent size);

// With the header that tells readers the size.
bool CopyMetaToFile(RBaseEnt &chart, Extent size, const std::string &fileName,
                    MetafileColors colors = MetafileColors::OfChart);
bool CopyMetaToClipboard(RBaseEnt &chart, Extent size, MetafileColors colors = MetafileColors::OfChart);

// The picture together with the chart itself, for programs that can embed one.
bool CopyOleToClipboard(RBaseEnt &chart, Extent size, MetafileColors colors = MetafileColors::OfChart);
