// The layout of a 2-D image: the room for titles, numbers, legends and tables around the data.
#pragma once

#include "graph2d/Graph2DRecord.h"
#include "graph2d/core/Methods.h"

#include <optional>

class BaseGrph;

enum class LayoutResult {
    ZeroScale = -1, // a scale has no length
    Done = 1,
    TryAgain = 2, // smaller texts were chosen: compute font sizes and ranges, then lay out again
};

// Smaller texts are hard to read: names are rather cut.
int LeastTextHeight(const BaseGrph &chart);
double LeastNameHeight(const BaseGrph &chart); // of those under points

// Finds the room for everything around the data. Legend, bands, tick steps and numbers depend on each other,
// so the steps repeat until nothing changes. Strips of numbers only grow, which is why that happens soon,
// even while the host answers every number with another text.
class LayoutPass {
public:
    explicit LayoutPass(BaseGrph &target);
    LayoutResult Run();

private:
    // Once per run (graph2d/layout/LayoutPass.cpp)
    void Prepare();
    void ReserveYAxes();
    void ChoosePointLabels();
    void MeasureSamples();

    // A round: the strips around the graph
    void SizeStrips();
    void SizePointLabels();
    int LegendHeight() const;

    // what they leave for it (graph2d/layout/Margins.cpp)
    void TakeMargins();
    void TakeXStrips();
    int EndOfTablesAboveNumbers() const;
    void TakeYStrips();
    const AxisStrips &StripsAt(AxisSide edge) const;
    int PointLabelOverhang() const;
    void KeepAspectRatio();
    void InsetPointAxis();
    int HalfOuterLabel() const;

    // the table below it (graph2d/layout/DataTable.cpp)
    void CountTableRows();
    void ReserveDataTable();
    int RoomOfOuterColumns(int graphLength) const;
    void PlaceDataTable();
    bool FitTableColumns();
    bool FitTitleBesideTable();
    int RowLabelWidth() const;

    // and whether all that still is right once the axes have their scales
    bool Settle();
    bool FitPointLabels();
    bool UpdateLegend();
    void ScaleAxes();
    bool GrowStrips();
    int LegendColumnWidth() const;
    int PointNameWidth() const;
    int XNumberLength(bool above);
    int YNumberWidth(AxisSide side);
    bool SpacePointLabels();

    // the labels under the points of a Graph (graph2d/layout/PointLabels.cpp)
    void FitPointLabelFont();
    bool KeepNamesApart();
    bool CutPointNames();

    // The end of the run
    bool HasRoom(double share) const;
    int RoomMissingAboveNames() const;
    bool HasPlots() const;
    bool ChooseSmallerTexts();
    LayoutResult CheckScales() const;

    BaseGrph &Chart;
    const RECT EntryRect; // what the titles have left
    RECT SampleRoom = {}; // for the host's annotations beside the graph

    int Round = 0;
    Extent LegendGraphSize = {};                   // the graph for which the legend was laid out
    std::optional<int> MostNameHeight;             // larger names at the ends would meet the next ones
    double HeightInTwoRows = 0;                    // of names that were turned because it is too small
    bool CutsLevelNames = false;                   // turned ones would be cut as well
    int SubsetLabelWidth = 0;                      // beside the rows of the data table
    std::optional<CharSize> LargestTableText = {}; // that the columns of the data table leave room for
    RECT TableEdges = {};                          // left and right of the data table
};
