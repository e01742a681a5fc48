// What annotations of all kinds share: where a value stands on its axis, and the colour of an entry.
#pragma once

#include "graph2d/plot/PlotCore.h"

#include <optional>

// An X value as the axis counts it: a Graph counts points from the first one shown.
double ShownX(const BaseGrph &chart, double x);

// Where data with this X value are plotted, in the values of the axis.
double PlottedX(const BaseGrph &chart, double x);

// True for values between the ends of the scale, both included.
bool IsOnScale(const DrawnScale &scale, double value);

// Distance from the low end of a scale in logical units; none for values beyond its ends.
std::optional<double> DistanceOnScale(const DrawnScale &scale, double value);
std::optional<double> DistanceOnXAxis(const BaseGrph &chart, double x);

// The colour of an entry. 1 and an empty list stand for the graph foreground; monochrome charts use black or
// white.
COLORREF AnnotationColor(const BaseGrph &chart, const NCDWordArray &colors, int index);

// A text size in percent of the chart text.
CharSize PercentOfText(const BaseGrph &chart, double percent);

// Marks a rectangle for the mouse, unless it is empty.
void AddAnnotationHotSpot(BaseGrph &chart, const RECT &rect, HotSpotType type, int index);

// Keeps annotations within their part of the graph, unless clipping is switched off. At the end the whole
// image is free again; only a PGraph stays within its circle, as its data do.
class AnnotationClip {
public:
    AnnotationClip(const BaseGrph &target, DeviceContext &context);
    ~AnnotationClip();
    AnnotationClip(const AnnotationClip &) = delete;
    AnnotationClip &operator=(const AnnotationClip &) = delete;

    void ToGraph();
    void ToBand(int position);

private:
    const BaseGrph &chart;
    DeviceContext &dc;
    const RECT image;
    const bool isOn;
};
