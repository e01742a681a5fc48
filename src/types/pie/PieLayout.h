// Where a pie stands in its area, how large it is, and where its labels are. Nothing here draws.
#pragma once

#include "chart/Shapes.h"
#include "types/pie/Slices.h"

#include <span>
#include <vector>

struct PiePoint {
    double X = 0, Y = 0;
};

// What a layout has to work with; logical units.
struct PieSpace {
    RECT Area = {};             // for the pie with its labels
    double Middle = 0;          // where the pie stands if labels leave the choice
    double Aspect = 1;          // height of the pie by its width; below 1 it is tilted
    double Thickness = 0;       // of a tilted pie
    double ExplodeDistance = 0; // from the centre to the tip of an exploded slice
    double LabelDistance = 0;   // from the edge of the pie to the end of a leader line
    double FixedRadius = 0;     // wanted by the host; 0 the largest that leaves room for the labels
    double FixedLabelRoom = 0;  // at each side, whatever the labels need; 0 as they need
    CharSize Text;              // of the labels
};

struct PieLabelWidth {
    int Whole = 0;
    int Least = 0; // of what must not be cut
};

struct PieLabelPlace {
    bool Shown = false;   // there was room
    bool AtRight = false; // its text begins at the line
    RECT Area = {};       // narrower than the text when that must be cut
    // The line from the slice to the label; beyond its first piece when the label is not beside the slice
    std::vector<PiePoint> Leader{};
};

// What a pie leaves to its labels.
enum class PieRoom {
    Enough, // they stand beside their slices, around a pie that is nearly as large as one without labels
    Little, // smaller ones would look better
    None    // not even the numbers have places
};

struct PieLayout {
    PiePoint Center;
    double RadiusX = 0, RadiusY = 0;
    double Thickness = 0, ExplodeDistance = 0;
    std::vector<PieLabelPlace> Labels{}; // one for each slice; empty without labels
    PieRoom Room = PieRoom::Little;

    // From the centre of the pie to the tip of a slice.
    PiePoint OffsetOf(const PieSlice &slice) const;
};

// The widths are those of the labels, in the order of the slices; none for a pie without labels.
PieLayout LayOutPie(const PieSpace &space, std::span<const PieSlice> slices,
                    std::span<const PieLabelWidth> widths);
