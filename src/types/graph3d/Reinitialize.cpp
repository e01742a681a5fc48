// From the settings and data of a 3-D chart to what its image needs: ranges, mesh, the settings in effect and
// the scroll bars that turn the box.
#include "chart/ChartCall.h"
#include "chart/Diagnostics.h"
#include "chart/FlagScope.h"
#include "chart/Rounding.h"
#include "chart/axes/Ranges.h"
#include "platform/kernel/Processor.h"
#include "types/graph3d/BoxRanges.h"
#include "types/graph3d/Mesh.h"
#include "types/graph3d/SGraph3D.h"

#include <algorithm>

namespace {

constexpr int FullTurn = 360, Highest = 50;

// The alternate method belongs to the last subsets: with 5 subsets and a count of 2 the list holds
// 3 and 4. A negative count, or one above the number of subsets, leaves the list empty.
void ListAltMethodSubsets(SGraph3D &chart)
{
    chart.AltMethodSubsets.RemoveAll();
    const int count = chart.AltMethodSubsetCount;
    if (count < 0 || count > chart.SubsetCount)
        return;
    for (int subset = chart.SubsetCount - count; subset < chart.SubsetCount; ++subset)
        chart.AltMethodSubsets.Add(uint32_t(subset));
}

void BuildMesh(SGraph3D &chart)
{
    const BoxData data(chart, chart);
    const MeshColors colors = {chart.PointColors, chart.SubsetColors, chart.SurfaceColor};
    if (chart.PolyMode == SurfaceAtNextBuild)
        chart.PolyMode = Surface;
    // Other modes leave DataPolygons as they are, so polygons handed in by the host outlast the
    // build.
    if (chart.PolyMode == Surface) {
        chart.DataPolygons = MakeSurface(data, colors, chart.ClosedSurface != 0);
    } else if (chart.PolyMode == Bars) {
        // Zero matters only if the drawn range goes below it; otherwise the bars stand on the
        // floor.
        const bool fromZero = chart.BarsFromZero && chart.Axes[DataY].DrawnSpan.Min < 0;
        // If all of the range is negative, zero lies above the box. The limit then lets the bars
        // hang from its top.
        const double zero = std::min(InBox(chart.Axes[DataY], 0), BoxEnd);
        chart.DataPolygons = MakeBars(data, colors, fromZero ? zero : -BoxEnd);
    }
}

void ShowScrollBar(const SGraph3D &chart, int bar, bool shown, int first, int last, int position)
{
    // Windows hides a standard scroll bar whose range has equal ends, so 0 to 0 takes it away.
    SetScrollRange(chart.Handle(), bar, shown ? first : 0, shown ? last : 0);
    if (shown)
        SetScrollPos(chart.Handle(), bar, position);
}

} // namespace

void SGraph3D::CheckSizes()
{
    RBaseEnt::CheckSizes();
    // A value out of range is replaced, not wrapped: 360 and -30 both become 0. The scroll bars
    // rely on these ranges.
    if (RotationAngle < 0 || RotationAngle >= FullTurn)
        RotationAngle = 0;
    if (ViewingHeight < -Highest || ViewingHeight > Highest)
        ViewingHeight = 0;
    KeepWithin(PointSize3D, 0, 2);
    KeepWithin(SymbolSpacing, 0, 9);
    KeepWithin(LineAnnotationTextSize, 0, 500);
    for (BoxAxis &axis : Axes)
        axis.CheckExponents();
}

bool SGraph3D::Reinitialize()
{
    ReleaseWideRegisters();
    try {
        CheckSizes();
        if (PolyMode > Surface)
            Contour2D = 0;
        constexpr int wireFrame = 0, asSet = 1; // RotationDetail; scattered points have no wires
        if (PolyMode == Scatter && RotationDetail == wireFrame)
            RotationDetail = asSet;
        // X values may be fewer than the cells. The array gets one place for each cell before
        // ranges and mesh are made from the data.
        if (DataArrays[DataX].GetSize() != SubsetCount * PointCount)
            DataArrays[DataX].SetSize(SubsetCount * PointCount);
        ListAltMethodSubsets(*this);

        RBaseEnt::Reinitialize();
        // Without ranges there is no box to place values in: the build ends here, before mesh and
        // scroll bars, and the chart is marked as not drawable.
        if (!FindBoxRanges(*this, *this)) {
            Report(Diagnostic::InvalidData);
            Drawable = 0;
            return false;
        }
        BuildMesh(*this);
    } catch (...) {
        return FailToReinitialize();
    }
    // A full build ends with the part that can also run alone when only the settings in effect
    // change. It catches its own exceptions.
    return ReinitializeCustoms();
}

bool SGraph3D::ReinitializeCustoms()
{
    try {
        // While scroll bars come and go the window changes its size; the image then waits for the caller.
        const FlagScope holdSizeHandling(SizeHandlingHeld);
        RBaseEnt::ReinitializeCustoms();
        WorkingPlotSet3D = StyleSetSelector ? CustomPlotSet3D : DefaultPlotSet3D;
        if (HasWindow()) {
            ShowScrollBar(*this, SB_VERT, VerticalScrollBar3D, -Highest, Highest, ViewingHeight);
            ShowScrollBar(*this, SB_HORZ, HorizontalScrollBar3D, 0, FullTurn - 1, RotationAngle);
        }
    } catch (...) {
        return FailToReinitialize();
    }
    return TellReinitialized();
}

void SGraph3D::StartUsersSettings()
{
    RBaseEnt::StartUsersSettings();
    // The user's settings start from the defaults, and EndUsersSettings copies them back.
    CustomPlotSet3D = DefaultPlotSet3D;
}

void SGraph3D::EndUsersSettings()
{
    RBaseEnt::EndUsersSettings();
    DefaultPlotSet3D = CustomPlotSet3D;
}
