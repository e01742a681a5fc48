// The legend of a 3-D chart. Surfaces and bars have one only for contour colours and for entries of the host.
#pragma once

class SGraph3D;

// Takes its room from GraphRect.
void LayOutLegend3D(SGraph3D &chart);
void DrawLegend3D(SGraph3D &chart);
