// Where a pie stands in its area, how large it is, and where its labels are. Nothing here draws.
#pragma once

#include "chart/Shapes.h"
#include "types/pie/Slices.h"

#include <limits>
#include <optional>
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

// What must have room.
struct PieDemand {
    double LeastRadius = 0; // of the pie, unless the host has set it
    double MostRadius = std::numeric_limits<double>::infinity();
    double NameWidth = std::numeric_limits<double>::infinity(); // longer labels may end there
    double ValueWidth = 0; // of that for the value; what a longer one needs comes on top
};

struct PieLayout {
    PiePoint Center;
    double RadiusX = 0, RadiusY = 0;
    double Thickness = 0, ExplodeDistance = 0;
    std::vector<PieLabelPlace> Labels{}; // one for each slice; empty without labels

    // From the centre of the pie to the tip of a slice.
    PiePoint OffsetOf(const PieSlice &slice) const;
};

// Radius of a pie that looks large: that of the host's, or of one that has the space for itself.
double UsualRadius(const PieSpace &space, std::span<const PieSlice> slices);

// The widths are those of the labels, in the order of the slices; none for a pie without labels. The largest
// pie that leaves all labels their room; none when that asks for more than there is.
std::optional<PieLayout> LayOutPie(const PieSpace &space, std::span<const PieSlice> slices,
                                   std::span<const PieLabelWidth> widths, const PieDemand &demand);
// A pie of the least radius with as many labels as have room, those of large slices first.
PieLayout LayOutCrowdedPie(const PieSpace &space, std::span<const PieSlice> slices,
                           std::span<const PieLabelWidth> widths, const PieDemand &demand);
