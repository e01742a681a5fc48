// Exports and print jobs build the chart's image at sizes of their own.
#pragma once

#include "chart/ChartCall.h"

// Sizes, places and hot spots in the record belong to the image built last. When an object of this kind ends,
// the chart has the image back that it had when it began.
class ImageKeeper {
public:
    explicit ImageKeeper(RBaseEnt &target);
    ~ImageKeeper();
    ImageKeeper(const ImageKeeper &) = delete;
    ImageKeeper &operator=(const ImageKeeper &) = delete;

    // False after the host destroyed the chart.
    bool Alive() const { return call.Alive(); }

private:
    const ChartCall call;
    RBaseEnt &chart;
    const bool hadImage;
    const Extent size;
};

// Builds an image beside that of the chart. The caller deletes the picture; 0 on failure.
HMETAFILE BuildExportPicture(RBaseEnt &chart, Extent size);
