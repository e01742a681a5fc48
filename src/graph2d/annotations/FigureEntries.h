// The graph annotations of one axis as the host's lists give them, with their places in the image.
#pragma once

#include "graph2d/annotations/FigureTexts.h"
#include "graph2d/annotations/FigureTypes.h"

#include <vector>

struct FigureEntry {
    int Index;
    int Code; // of its type, without the choice of the scale
    const FigureType &Type;
    POINT Point; // logical units
    Extent Half; // half the size of its figure
    COLORREF Color;
    FigureText Text;

    // Code of DrawPointSymbol.
    int Symbol() const { return Type.FirstSymbol + Code - Type.First; }
};

// The entries that the image shows, in their order.
std::vector<FigureEntry> ReadFigures(BaseGrph &chart, int position);
