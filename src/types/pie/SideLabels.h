// The labels on one side of a pie, with their lines. Places are relative to the centre of the pie.
#pragma once

#include "types/pie/PieOutline.h"

struct SideLabel {
    size_t Slice;
    PieLabelWidth Width;
    double Angle; // from above -90 to 270 degrees
    PieDirection To = DirectionOf(Angle);
    double X = 0;         // how far from the centre its text begins
    double Y = 0;         // of its middle
    bool Crowded = false; // its line runs past other slices, or another line past its own
    int Lane = 0;         // lines that run side by side around the pie: how many lie farther in
};

class SideLabels {
public:
    SideLabels(int towards, CharSize text);

    // From top to bottom.
    void Sort();
    // Each one stands beside its slice, or as near as the others allow.
    void Spread(const PieOutline &outline);
    // Keeps them between two heights. When lines would cross each other they run around the pie, side by
    // side, to labels in a column.
    void Stack(const PieOutline &outline, double top, double bottom);
    // From the slice to the label.
    std::vector<PiePoint> LeaderOf(const PieOutline &outline, const PieSlice &slice,
                                   const SideLabel &label) const;

    const int Direction; // 1 right, -1 left
    const double Pitch;  // from one line of text to the next
    const double Gap;    // beside a text
    std::vector<SideLabel> Labels;

private:
    // Angles on the left count as if they were on the right.
    double AngleOf(const SideLabel &label) const;
    void PutBesideRing(const PieOutline &outline);
    double RoomForFan(const PieOutline &outline) const;
    void CountLanes(const PieOutline &outline);
    double LaneRadius(const PieOutline &outline, int lane) const;
    void GoAround(const PieOutline &outline, const SideLabel &label, double radius, PiePoint end,
                  std::vector<PiePoint> &line) const;

    int lanes = 0; // 0: all labels stand near their slices
};
