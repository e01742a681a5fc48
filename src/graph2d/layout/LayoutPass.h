// The layout of a 2-D image: the room for titles, numbers, legends and tables around the data.
#pragma once

#include "graph2d/Graph2DRecord.h"

class BaseGrph;

enum class LayoutResult { ZeroScale = -1, Unsettled = 0, Done = 1, TryAgain = 2 };

// Finds the room for everything around the data. Legend, bands, tick steps and numbers depend on each other,
// so the steps repeat until nothing changes; what one round hands to the next is kept here.
class LayoutPass {
public:
    explicit LayoutPass(BaseGrph &chart);
    LayoutResult Run();

private:
    enum class Step { Next, Repeat, End }; // End: Result holds the answer

    // Once per run, then the steps of a round in their order (graph2d/layout/LayoutPass.cpp)
    void Prepare();
    void SizeXStrips();
    Step ReserveLegendAndAnnotations();
    Step FitHeight();
    Step ReserveDataTable();
    Step TakeMargins();
    void KeepAspectRatio();
    void PlaceDataTable();
    Step Settle();
    LayoutResult CheckScales() const;
    LayoutResult GiveUp();

    // Stacked axes (graph2d/layout/Bands.cpp)
    void DivideIntoBands();
    void PlaceBandTables(int position, bool outsideFrame);

    BaseGrph &Chart;
    LayoutResult Result = LayoutResult::Done;

    // Reference sizes and flags of the run
    RECT EntryRect{};
    CharSize GridNumberSize{};
    CharSize AxisTitleSize{};
    bool LeftLabels = false;
    bool RightLabels = false;

    // Of the current round
    int LeftAnnotationRoom = 0;
    int RightAnnotationRoom = 0;
    int TopLegendHeight = 0;
    int BottomLegendHeight = 0;
    int SubsetLabelWidth = 0;
    bool LegendOutdated = false;

    // Compared with the next round
    int LegendBandHeights[6]{};
    int LegendWidth = 0;
    int LegendLabelWidth = -1; // left label strip for which the legend was laid out
    int LeftDigits = 0;
    int RightDigits = 0;
    int XDecimals = 0;
    int TopXDecimals = 0;
    double XUnitsPerValue = 0;
    bool FirstMeasurement = true;
};
