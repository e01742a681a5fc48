// A new PGraph: a polar chart that offers lines and points.
#include "chart/Rounding.h"
#include "types/polar/PolarLayout.h"

PGraph::PGraph()
{
    constexpr size_t AxisPage = 11;
    ObjectType = QCPGRAPH;
    PointIndexX = 0;
    MouseWheelSetting = 0; // scrolls through the subsets
    DataClippingOff = 1;
    ZoomBoxMinSize = {650, 650};
    DefaultStyleSet.DataShadows = CustomStyleSet.DataShadows = NoDataShadows;
    DefaultPlotSet.GridInFront = CustomPlotSet.GridInFront = 1; // radius labels are shown
    PageEnableFlags[AxisPage] = 0;
    for (int *offer : {&AllowMethod.Stick, &AllowMethod.Bar, &AllowMethod.Area, &AllowMethod.BestFitCurve,
                       &AllowMethod.Spline, &AllowMethod.BestFitLine, &AllowMethod.PointsSpline,
                       &AllowMethod.BestFitLine2, &AllowMethod.BestFitCurve2})
        *offer = 0;
}

bool PGraph::Reinitialize()
{
    enum { Automatic, Linear };
    for (AxisScale *axis : {&XAxis, &LeftAxis[0]}) {
        if (axis->ScaleControl == Automatic)
            axis->ScaleControl = Linear;
    }
    // A damaged file must not lead to a grid of any size.
    constexpr float strongestZoom = 10;
    if (PolarMode < PolarView || PolarMode > MirroredSmithView)
        PolarMode = SmithView; // as when a host sets it
    KeepWithin(PolarZoomFactor, 0.0f, strongestZoom);
    KeepWithin(PolarZoomFractions.X, -1.0f, 1.0f);
    KeepWithin(PolarZoomFractions.Y, -1.0f, 1.0f);
    return BaseGrph::Reinitialize();
}
