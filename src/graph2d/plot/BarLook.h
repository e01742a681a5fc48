// How bars are painted: colour, hatch and outline, shading, the shadow behind them, and the faces of blocks.
#pragma once

#include "graph2d/plot/PlotCore.h"

// Images for a window and small ones give widths in pixels.
inline bool IsForScreen(const BaseGrph &chart)
{
    constexpr int largeImage = 2500;
    return chart.HasWindow() || chart.LogicalExtent.Width < largeImage;
}

// Half the width that a point has for its bars or for its high-low figure by the settings of the chart, in
// logical units along the X axis.
double HalfBarSlot(const BaseGrph &chart);

// The same as it is drawn: at least a pixel wide, and in pixels where the host wants that.
double DrawnHalfSlot(const BaseGrph &chart, double half, int fixedWidth);

// Distance of a shadow from its bar or figure, in logical units. Nothing as narrow as a pixel has a shadow.
inline int ShadowOffset(const BaseGrph &chart, int most)
{
    return most < 1 ? 0 : std::clamp(Scaled(chart.LogicalExtent.Width, 0.002f), 1, most);
}

struct PlacedBar {
    RECT Area;              // edges in order; may be empty
    int Cell;               // of its value
    bool BelowZero = false; // part of a stack that grows down from the zero line
    bool ShowsEnd = true;   // blocks: no other part of the stack covers the upper end
};

class BarLook {
public:
    // What all bars of a call have in common.
    struct Form {
        double Thickness; // logical units
        bool Lies;
        bool Deep;    // drawn as blocks
        bool Stacked; // parts of stacks
        bool Thin;    // a pixel is kept free between neighbours, which leaves no room for shades
    };
    struct Paint {
        COLORREF Color;
        Pen Outline;
        Brush Fill;
        bool Hatched;
    };

    BarLook(BaseGrph &target, const PlotCall &plotCall, const Form &barForm);

    Paint PaintOf(const PlottedSubset &subset) const;

    // Draws a bar in its subset's paint, unless its cell has one of its own.
    void Draw(const PlottedSubset &subset, const Paint &subsetPaint, const PlacedBar &bar);

private:
    Paint MakePaint(COLORREF color, std::optional<uint32_t> hatch) const;
    std::optional<Paint> OwnPaint(const PlottedSubset &subset, int cell) const;
    void DrawShadow(const PlacedBar &bar);
    void DrawPlain(const PlottedSubset &subset, const Paint &paint, const RECT &area);
    void DrawBlock(const Paint &paint, const PlacedBar &bar);
    void DrawSymbol(const PlottedSubset &subset, const Paint &paint, const RECT &area);

    BaseGrph &chart;
    const PlotCall &call;
    DeviceContext &dc;
    const Form form;
    const int offset; // of shadows; a quarter of the depth of blocks
    const bool hatches, symbols;
    const Extent symbolSize; // half
};
