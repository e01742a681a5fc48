// The legend of a 3-D chart. Surfaces and bars have one only for contour colours and for entries of the host.
#pragma once

#include <string>
#include <vector>

class SGraph3D;

// Takes its room from GraphRect.
void LayOutLegend3D(SGraph3D &chart);
void DrawLegend3D(SGraph3D &chart);
// The names of the contour bands, from the lowest.
std::vector<std::string> BandTexts(const SGraph3D &chart);
