// The image of a pie chart.
#include "chart/Rounding.h"
#include "chart/image/BuildFrame.h"
#include "types/pie/PieChart.h"
#include "types/pie/Slices.h"

#include <algorithm>
#include <cmath>

bool PieChart::ResetImage(ImageAction action, Extent size)
{
    std::vector<PieSlice> slices;
    const auto layOut = [&] {
        slices = GroupPieSlices(*this);
        return true;
    };
    const auto draw = [&](DeviceContext &dc) {
        const int x = (GraphRect.left + GraphRect.right) / 2, y = (GraphRect.top + GraphRect.bottom) / 2;
        const double radius =
            std::min(GraphRect.right - GraphRect.left, GraphRect.bottom - GraphRect.top) * 0.4;
        for (size_t i = 0; i < slices.size(); ++i) {
            dc.SelectBrush(Brush::Solid(SliceColors[int(i)]));
            const PieSlice &slice = slices[i];
            std::vector<POINT> outline = {{x, y}};
            constexpr int steps = 100;
            for (int step = 0; step <= steps; ++step) {
                const double angle = slice.Start + slice.Sweep * step / steps;
                outline.push_back(
                    {x + TruncToInt(radius * std::cos(angle)), y - TruncToInt(radius * std::sin(angle))});
            }
            dc.Polygon(outline);
        }
    };
    return BuildSceneImage(*this, action, size, {.LayOut = layOut, .Draw = draw, .DrawLegend = [] {}});
}
