// One build of a 2-D image: what is found out before the layout, and the drawing from the back to the front.
#pragma once

#include "chart/tables/TableLocation.h"
#include "graph2d/BaseGrph.h"

#include <initializer_list>
#include <vector>

// Neighbouring positions whose axes share the height of a band.
struct Band {
    size_t Position; // the first of them
    size_t Owner;    // group, or the axis alone: the index of its background and of its tables
};

class ImageBuild {
public:
    explicit ImageBuild(BaseGrph &target)
        : chart(target), separated(target.MultiAxisStyle == SeparatedBands),
          gridInFront(target.WorkingPlotSet.GridInFront != 0)
    {
    }

    // False: there is no place for it, or a scale has no range.
    bool Run(ImageAction wanted, Extent size);

private:
    static constexpr int SeparatedBands = 1; // MultiAxisStyle

    bool IsFull() const { return action == ImageAction::Full; }
    // The layout leaves out a table that would have no rows.
    int Display() const
    {
        return chart.ObjectType == QCGRAPH ? chart.WorkingStyle.GraphTableDisplay : GraphOnly;
    }
    bool ShowsGraph() const { return Display() != TableOnly; }

    // Before anything is drawn (graph2d/image/ImageBuild.cpp)
    bool FindAxes(ImageAction wanted);
    void PrepareHotSpots();
    void ChoosePointAxisPad();

    bool LayOut();
    void TakeBands();
    size_t OwnerOf(uint32_t axis) const;

    // Drawing, from the back to the front (graph2d/image/ImageDrawing.cpp)
    void Draw();
    void ReserveBandEdges();
    void DrawBackgrounds();
    void DrawBehindData();
    void PlotBands();
    void DrawAnnotations();
    void DrawOverData();
    void DrawInFront();
    void DrawLegend();
    void DrawDataTable();

    void DrawYAxes(AxisPass pass);
    void DrawXAxes(AxisPass pass);
    void CheckYNumbers();
    void DrawLineAnnotations(LinePass pass);
    void ContinueTablesOverGaps(DeviceContext &dc);
    void DrawAxisTables(std::initializer_list<TableLocation> places, bool rowLabels = false);
    void DrawFrames(FramePass pass, DeviceContext &dc);
    bool HasBackground(size_t owner) const;

    BaseGrph &chart;
    const bool separated, gridInFront;
    ImageAction action = ImageAction::Full;
    std::vector<Band> bands;
    DeviceContext *data = nullptr;  // the layer that every build draws again
    DeviceContext *front = nullptr; // titles and a grid in front; complete builds only
};
