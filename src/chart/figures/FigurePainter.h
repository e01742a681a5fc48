// The host's own drawing layer: symbols, lines, shapes, pointers and texts. Chart types say where they stand.
// Entries may prepare what later ones draw: the start of a line, the corners of a shape, the points of a
// polygon.
#pragma once

#include "chart/figures/FigureTexts.h"
#include "chart/figures/FigureTypes.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

// One graph annotation with its place in the image.
struct FigureEntry {
    int Index; // in the host's lists
    int Code;  // of its type, without the choice of the scale
    const FigureType &Type;
    POINT Point; // logical units
    Extent Half; // half the size of its figure
    COLORREF Color;
    FigureText Text;

    // Code of DrawPointSymbol.
    int Symbol() const { return Type.FirstSymbol + Code - Type.First; }
};

// Texts with a code have fixed places and go first, with their figures; the others then look for room.
enum class FigurePass { All, Coded, Free };

// The passes that an image needs; one when texts do not search.
std::vector<FigurePass> PassesOf(const ChartRecord &chart);

class FigurePainter {
public:
    FigurePainter(RBaseEnt &target, DeviceContext &context);

    // Keeps texts away from the figures, and from texts that follow them.
    void KeepFree(std::span<const FigureEntry> entries, const RECT &area);

    // Forgets what entries have prepared, before each pass.
    void StartPass() { prepared = {}; }

    // Draws entries with their texts and hot spots into an area of the graph. A pass may need several calls.
    void Draw(std::span<const FigureEntry> entries, FigurePass pass, const RECT &area);

private:
    struct PreparedFigures {
        std::optional<POINT> LineEnd;      // last point of the line being drawn
        std::optional<POINT> SegmentStart; // the point before it; none while the line begins
        Pen LinePen;
        // Corners of a shape. Those not yet set lie so that nothing is between them.
        RECT Corners = {1 << 30, 1 << 30, -(1 << 30), -(1 << 30)};
        std::vector<POINT> Points; // of a polygon or polyline; empty while none was begun
        std::string Text;          // a text in several parts
    };

    void DrawEntry(const FigureEntry &entry, FigurePass pass, const RECT &band);
    bool DrawFigure(const FigureEntry &entry, const std::optional<RECT> &text);
    void Prepare(const FigureEntry &entry);
    Pen SelectTools(const FigureEntry &entry);
    void ContinueLine(const FigureEntry &entry);
    bool DrawShape(const FigureEntry &entry);
    void DrawPoints(const FigureEntry &entry);
    void DrawPointer(const FigureEntry &entry, const RECT &text);
    void AddHotSpots(const FigureEntry &entry, const std::optional<RECT> &text, const RECT &band);
    RECT SegmentArea(const FigureEntry &entry) const;

    RBaseEnt &chart;
    DeviceContext &dc;
    FigureTextPainter texts;
    PreparedFigures prepared;
};
