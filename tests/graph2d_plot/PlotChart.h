// A chart with one band, laid out by hand, that plots into a context of the test.
#pragma once

#include "graph2d/plot/PlotCore.h"
#include "platform/gdi/Pictures.h"

#include <limits>

// Marks a missing value in Y, Z and X alike, so test data must not use this number as a real
// value.
constexpr double Missing = -12345;

template <typename Type> class PlotChart : public Type {
public:
    using Subsets = std::vector<std::vector<double>>;

    // The subsets are stored one after another, and the first one sets the number of points. There
    // must be at least one subset, and all need the same length, or the cells of later subsets
    // would shift.
    explicit PlotChart(const Subsets &values, const std::vector<double> &xValues = {})
    {
        this->InitDefaults();
        this->NullValue = this->ScaledNullValue = this->ZNullValue = Missing;
        this->SubsetCount = int(values.size());
        this->PointCount = int(values[0].size());
        this->YDataDouble = this->XDataDouble = 1;
        this->DataArrays[DataX].RemoveAll();
        for (const std::vector<double> &subset : values) {
            for (double value : subset)
                this->YDataD.Add(value);
            // X is repeated for every subset to match Y cell by cell. Without X values the array
            // stays empty.
            for (double value : xValues)
                this->XDataD.Add(value);
        }
        // Gives each subset an entry, so that tests can change one with SetAt. Entries that are
        // already there stay.
        for (auto *lists : {&this->SubsetLineTypes, &this->SubsetPointTypes}) {
            for (int i = lists->GetSize(); i < this->SubsetCount; ++i)
                lists->Add(0);
        }
    }

    // Settles ranges and scales; the band fills the image but for a margin.
    void LayOut(PlotMethod method, Extent size)
    {
        constexpr int margin = 40;
        this->ImageSize = this->LogicalExtent = size;
        this->DefaultPlotSet.AxisMethod[0] = int(method);
        this->NoStacking = 0;
        this->StackedSide = IsStacked(method);
        this->StackedPercentSide = IsPercent(method);
        this->XDrawn.Used = this->LeftDrawn[0].Used = 1;
        this->RightDrawn[0].Used = this->RightAxisSubsetCounts[0] > 0;
        // The ranges have to be settled before the scales below, which divide by their Width.
        this->Reinitialize();
        this->PrepareDrawRanges();
        this->ComputeFontSizes();

        const RECT graph = {margin, margin, size.Width - margin, size.Height - margin};
        this->GraphRect = this->AxisRects[0] = this->AxisFrameRect[0] = graph;
        const int width = graph.right - graph.left, height = graph.bottom - graph.top;
        const bool lies = this->HorizontalBarMode != 0;
        // Pixels for one unit of value: a band 520 wide over a range of 26 gives 20. With
        // horizontal bars X runs along the height and Y along the width.
        for (DrawnScale *scale : {&this->XDrawn, &this->TopXDrawn})
            scale->UnitsPerValue = (lies ? height : width) / scale->Width;
        for (DrawnScale *scale : {&this->LeftDrawn[0], &this->RightDrawn[0]})
            scale->UnitsPerValue = (lies ? width : height) / scale->Width;
        // Coordinates may leave the image by PlotClipMargin on each side. A test that changes this
        // margin must do so before the layout.
        this->PlotClampMinX = this->PlotClampMinY = float(-this->PlotClipMargin);
        this->PlotClampMaxX = float(size.Width + this->PlotClipMargin);
        this->PlotClampMaxY = float(size.Height + this->PlotClipMargin);
        this->DataHotSpotsAllowed = 1;
        // Drawing adds to this list, so marks of an earlier drawing would be counted again if a
        // chart is drawn twice.
        this->HotSpotLists[DataSpots].RemoveAll();
        this->ResetLabelAreas();
    }

    void Plot(DeviceContext &dc, PlotMethod method, int place = PlotCall::AllSubsets, bool comparison = false)
    {
        // Each call starts with an empty stack, so that nothing is piled on an earlier drawing.
        StackBuild stack;
        const PlotCall call = {.Target = dc,
                               .Stack = stack,
                               .Points = *this->VisiblePointList,
                               .Position = 0,
                               .Method = method,
                               .SubsetPosition = place,
                               .Comparison = comparison};
        if (const PlotFunction draw = FindPlotFunction(*this, method, comparison))
            draw(*this, call);
        else // of a type that is not drawn yet
            this->PlotPoints(call);
    }
};
