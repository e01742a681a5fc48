// Small figures that are drawn again and again, as point symbols are: the pixels of one that looks like the
// last are copied.
#pragma once

#include "platform/gdi/DrawingTarget.h"

#include <array>
#include <vector>

class Stamp {
public:
    using DrawFigure = void(Surface &, const ContextState &, const DrawingCall &);

    // Returns false for a figure that has to be drawn: it is not like the last one, or reaches beyond the
    // visible part. The function draws a figure in the ordinary way.
    bool Put(Surface &surface, const ContextState &state, const DrawingCall &call, DrawFigure *draw);

private:
    static constexpr size_t MostPoints = 6;

    // All that the pixels of a figure depend on.
    struct Look {
        Shape What = Shape::Text;
        size_t PointCount = 0;
        std::array<int, 2 *MostPoints> Distances = {}; // from the first point
        ::Pen Pen;                                     // its width in pixels
        ::Brush Brush;
        int PolyFillMode = 0;

        bool operator==(const Look &) const = default;
    };
    struct Run {
        int X, Y, Count; // from the first point
        uint32_t Color;
    };
    void Measure(const ContextState &state, DrawFigure *draw);

    Look look;
    RECT box = {}; // from the first point, with the outline
    std::vector<Run> runs;
    int repeats = 0; // of the look
};
