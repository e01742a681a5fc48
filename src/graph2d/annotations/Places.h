// Where the values of annotations stand on their axes, and the part of the image that they may cover.
#pragma once

#include "chart/figures/Annotations.h"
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
