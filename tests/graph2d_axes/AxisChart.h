// A chart with one band and room around it, laid out by hand.
#pragma once

#include "chart_drawing/Drawing.h"
#include "graph2d/BaseGrph.h"

// Tests call Show for each scale they need, then Reserve if numbers or titles are to be placed,
// and then draw. The graph stays 440 by 280 pixels throughout, so expected positions can be worked
// out by hand.
class AxisChart : public BaseGrph {
public:
    static constexpr Extent Size = {600, 400};

    AxisChart()
    {
        ObjectType = QCSGRAPH;
        // Defaults come before the fields below, which would otherwise be overwritten.
        InitDefaults();
        PointIndexX = 0;
        LogDecadeLimit = 7;
        ImageSize = LogicalExtent = Size;
        TextSize = {16, 7};
        LineWidths = {1, 2};
        ShadowDepth = {3, 3};
        GraphRect = {80, 60, 520, 340};
        VisibleAxes = {0};
        AxisRects[0] = AxisFrameRect[0] = GraphRect;
        LeftStrips.Ticks = RightStrips.Ticks = TextSize.Width;
        TopStrips.Ticks = BottomStrips.Ticks = TextSize.Height;
        YGridNumberHotSpots = GridNumberHotSpots = AxisTitleHotSpots = 1;
    }

    // Puts a scale to use; steps in axis units.
    void Show(DrawnScale &scale, Range range, int length, double labelStep, const char *format)
    {
        scale.Min = range.Min;
        scale.Max = range.Max;
        // Pixels for one axis unit: 0 to 100 over a height of 280 gives 2.8. An empty range would
        // divide by zero.
        scale.UnitsPerValue = length / (range.Max - range.Min);
        // Tick steps are held in hundredths of an axis unit: a label step of 20 becomes 2000, with
        // minor ticks at 400, five to a label.
        scale.MajorTickStep = labelStep * 100;
        scale.MinorTickStep = labelStep * 20;
        scale.LabelFormat = format;
        scale.Used = 1;
    }
    // The strips that the layout would take for numbers and titles.
    void Reserve()
    {
        const int title = 2 * AxisTitleSize().Width, height = TextSize.Height;
        // Measuring depends on Log and on the format, so scales must be complete before Reserve is
        // called.
        const auto measured = [&](AxisSide side) {
            const YSide axis = ViewYAxis(0, side);
            return axis.Drawn.Log ? MeasureLogAxisLabels(axis) : MeasureLinearAxisLabels(axis);
        };
        LeftStrips = {title, measured(AxisSide::Left), TextSize.Width};
        RightStrips = {title, measured(AxisSide::Right), TextSize.Width};
        BottomStrips = {height, MeasureXAxisLabels(ViewXAxis(XAxisKind::Bottom)), height};
        TopStrips = {height, MeasureXAxisLabels(ViewXAxis(XAxisKind::Top)), height};
        // Comes last, when all four strips have their new sizes.
        FitAxisTitleFont();
    }
    int Width() const { return GraphRect.right - GraphRect.left; }
    int Height() const { return GraphRect.bottom - GraphRect.top; }

    std::vector<HotSpot> Numbers() const
    {
        return {HotSpotLists[TitlesAndNumbers].begin(), HotSpotLists[TitlesAndNumbers].end()};
    }
};
