// Parts of a Graph that are still being written. They draw nothing; the real operations take their place when
// they are linked.
#include "types/Graph.h"

#define PENDING __attribute__((weak))

PENDING void Graph::DrawDataTable(DeviceContext &, bool)
{
}
PENDING void Graph::DrawTableAxisTitle(DeviceContext &)
{
}
PENDING void Graph::DrawHorzBarPointAxis(DeviceContext &, AxisPass)
{
}
PENDING void Graph::DrawHorzBarValueAxis(DeviceContext &, AxisSide, AxisPass)
{
}
PENDING void Graph::DrawDateTimeXAxis(DeviceContext &, AxisPass)
{
}
PENDING int Graph::MeasureDateTimeXAxis()
{
    return 0;
}

PENDING void BaseGrph::DrawTableAnnotation(int, HDC)
{
}
PENDING void BaseGrph::DrawAxisAnnotations(DeviceContext &, AnnotatedAxis)
{
}
PENDING void BaseGrph::DrawHorzLineAnnotations(DeviceContext &, LinePass)
{
}
PENDING void BaseGrph::DrawVertLineAnnotations(DeviceContext &, LinePass)
{
}
PENDING void BaseGrph::DrawGraphAnnotations(DeviceContext &)
{
}
