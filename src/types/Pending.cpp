// Parts of a Graph that are still being written. They draw nothing; the real operations take their place when
// they are linked.
#include "types/Graph.h"

#define PENDING __attribute__((weak))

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
