#include "graph2d/interact/Zoom.h"

void LeaveZoom(BaseGrph &chart)
{
    enum { Across = 1, BothWays = 3 };
    if (!chart.Zoomed)
        return;
    chart.Zoomed = 0;
    const bool pagesPoints = chart.ObjectType == QCGRAPH;
    if (pagesPoints && (chart.ZoomDirection == Across || chart.ZoomDirection == BothWays)) {
        chart.PointPage = chart.SavedPaging[0];
        chart.DefaultPlotSet.PointsPerPage = chart.SavedPaging[1];
        chart.CustomPlotSet.PointsPerPage = chart.SavedPaging[2];
    }
}
