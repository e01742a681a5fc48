// The exported functions that hand a call on to the chart: rebuilding, pictures, dialogs, hot spots.
#include "frame/Charts.h"

#include "chart/Rounding.h"
#include "graph2d/BaseGrph.h"
#include "output/Metafiles.h"
#include "output/Pictures.h"
#include "output/Printing.h"

#include <cmath>

namespace {

// Takes the width from the first number and the height from the second. A null pointer gives the
// default Extent, which can only come from QClaunchprintdialog: the other callers refuse a missing
// size beforehand.
Extent ToExtent(const int *size)
{
    return size ? Extent{size[0], size[1]} : Extent{};
}

// A std::string must not be made from a null pointer, so a missing name becomes an empty one.
std::string ToText(const char *text)
{
    return text ? text : "";
}

// Runs an operation whose result is to be seen in the chart's window.
template <typename Body> int withShownChart(int chart, Body body)
{
    return withChart(chart, 0, [&](RBaseEnt &c) {
        // The call object inside withChart is out of reach here, so a second one tells whether the
        // chart was destroyed while the operation ran.
        const ChartCall call(c);
        const bool done = body(c);
        // A destroyed chart must not be shown. A living one is, even when the operation reports
        // failure.
        if (call.Alive())
            ShowChange(c);
        return done;
    });
}

// Runs an export that takes a size; without one it fails.
template <typename Body> int withSize(int chart, const int *size, Body body)
{
    // The check comes before ToExtent, so the body is not run with a default size. The && also
    // turns its result into 0 or 1.
    return withChart(chart, 0, [&](RBaseEnt &c) { return size && body(c, ToExtent(size)); });
}

// Hands a new memory block to the host and returns the number of bytes in it.
int HandOut(const std::optional<GlobalBlock> &made, HGLOBAL *block)
{
    *block = made ? made->Handle : 0;
    return made ? made->ByteCount : 0;
}

// Limits each edge to the range from -32767 to 32767: a right edge of 100000 becomes 32767, a left
// edge of -40000 becomes -32767. The rectangle is a copy, so the host's own keeps its values.
RECT WithinAnyDevice(RECT rect)
{
    constexpr LONG farthest = 32767;
    for (LONG *edge : {&rect.left, &rect.top, &rect.right, &rect.bottom})
        *edge = std::clamp(*edge, -farthest, farthest);
    return rect;
}

// Choosing colours or fonts for the viewing style in effect ends with that style's menu command.
void ApplyViewingStyle(RBaseEnt &chart)
{
    constexpr int FirstViewingStyleCommand = 52999;
    // The clamp keeps the command in its block whatever the setting holds: 0 and -1 both send
    // 52999, 1 sends 53000.
    const int style = std::clamp(chart.WorkingStyle.ViewingStyle, 0, int(MonochromeWithSymbols));
    if (chart.HasWindow())
        SendMessageA(chart.Handle(), WM_COMMAND, WPARAM(FirstViewingStyleCommand + style), 0);
}

bool IsDrawnPosition(const BaseGrph &chart, int position)
{
    return position >= 0 && position < chart.VisibleAxes.GetSize();
}

} // namespace

// Rebuilding

int QCreinitialize(int chart)
{
    return withShownChart(chart, [](RBaseEnt &c) { return c.Reinitialize(); });
}

int QCreinitializecustoms(int chart)
{
    // Goes through withChart alone, so unlike after QCreinitialize no repaint is asked for here.
    return withChart(chart, 0, [](RBaseEnt &c) { return c.ReinitializeCustoms(); });
}

int QCresetimage(int chart, int width, int height)
{
    return withShownChart(chart, [=](RBaseEnt &c) {
        return c.ResetImage(ImageAction::Full, {width, height});
    });
}

int QCresetimageEx(int chart, int width, int height, int xOffset, int yOffset)
{
    return withChart(chart, 0, [=](RBaseEnt &c) {
        // The target size counts for this build only, however it ends. A build in whose middle the host calls
        // goes on with its own.
        struct Target {
            // The reference stays good even when the chart is destroyed during the build, because
            // the ChartCall in withChart holds the object until the body is left. The destructor
            // also runs when the build throws, before withChart turns the exception into 0.
            RBaseEnt &Chart;
            TargetImage Before;
            ~Target() { Chart.TargetImageSize = Before; }
        } target{c, c.TargetImageSize};
        c.TargetImageSize = {width, height, xOffset, yOffset};
        return c.ResetImage(ImageAction::Full, {width, height});
    });
}

int QCpartialresetimage(int chart, int firstPoint, int pointCount)
{
    return withShownChart(chart, [=](RBaseEnt &c) { return c.PartialResetImage(firstPoint, pointCount); });
}

HMETAFILE QCgetmeta(int chart)
{
    // The handle passes through the int that withChart returns. It is the one the chart goes on
    // using, not a copy, and it is 0 when a rebuild that was due fails.
    return withChart(chart, 0, [](RBaseEnt &c) { return c.RebuildIfMarked() ? c.ImageMetafile : 0; });
}

// Pictures for the host

int QCcopymetatofile(int chart, const int *size, const char *fileName)
{
    // The name becomes a string inside the body, so that running out of memory for it ends in the
    // catch of withChart and gives 0.
    return withSize(chart, size,
                    [=](RBaseEnt &c, Extent s) { return CopyMetaToFile(c, s, ToText(fileName)); });
}

int QCcopybitmaptofile(int chart, const int *size, const char *fileName)
{
    return withSize(chart, size,
                    [=](RBaseEnt &c, Extent s) { return CopyBitmapToFile(c, s, ToText(fileName)); });
}

int QCcopyjpegtofile(int chart, const int *size, const char *fileName)
{
    return withSize(chart, size,
                    [=](RBaseEnt &c, Extent s) { return CopyJpegToFile(c, s, ToText(fileName)); });
}

int QCcopypngtofile(int chart, const int *size, const char *fileName)
{
    return withSize(chart, size,
                    [=](RBaseEnt &c, Extent s) { return CopyPngToFile(c, s, ToText(fileName)); });
}

int QCcopymetatoclipboard(int chart, const int *size)
{
    return withSize(chart, size, [](RBaseEnt &c, Extent s) { return CopyMetaToClipboard(c, s); });
}

int QCcopybitmaptoclipboard(int chart, const int *size)
{
    return withSize(chart, size, [](RBaseEnt &c, Extent s) { return CopyBitmapToClipboard(c, s); });
}

// No program pastes a JPEG.
int QCcopyjpegtoclipboard(int chart, const int *size)
{
    return QCcopybitmaptoclipboard(chart, size);
}

int QCcopypngtoclipboard(int chart, const int *size)
{
    return withSize(chart, size, [](RBaseEnt &c, Extent s) { return CopyPngToClipboard(c, s); });
}

int QCcopyoletoclipboard(int chart, const int *size)
{
    return withSize(chart, size, [](RBaseEnt &c, Extent s) { return CopyOleToClipboard(c, s); });
}

int QCcopyjpegtohglobal(int chart, const int *size, HGLOBAL *block)
{
    // Not by way of withSize, whose && would reduce the number of bytes to 1.
    return withChart(chart, 0, [=](RBaseEnt &c) {
        // When either pointer is null, nothing is written to the host's variable. Once HandOut
        // runs, a failed picture sets it to 0.
        return size && block ? HandOut(CopyJpegToHGlobal(c, ToExtent(size)), block) : 0;
    });
}

int QCcopypngtohglobal(int chart, const int *size, HGLOBAL *block)
{
    return withChart(chart, 0, [=](RBaseEnt &c) {
        return size && block ? HandOut(CopyPngToHGlobal(c, ToExtent(size)), block) : 0;
    });
}

int QCdrawtable(int chart, int table, HDC dc)
{
    return withChart(chart, 0, [=](RBaseEnt &c) {
        // The result is 1 for every known chart, whatever comes of the drawing.
        c.DrawTableAnnotation(table, dc);
        return true;
    });
}

int QCdrawcursor(int chart, HDC dc, int callType)
{
    return withChart(chart, 0, [=](RBaseEnt &c) {
        c.DrawDataCursor(dc, CursorDraw(callType));
        return true;
    });
}

int QCbitmapandgradients(int chart, HDC, HDC target, const RECT *rect)
{
    return withChart(chart, 0, [=](RBaseEnt &c) {
        // The first device context of the call is ignored. Without a context found for the target,
        // or without a rectangle, nothing is painted and the result is still 1.
        DeviceContext *const dc = DeviceContext::Find(target);
        if (dc && rect)
            c.PaintBackground(*dc, WithinAnyDevice(*rect));
        return true;
    });
}

int QCallocateindmemory(int chart)
{
    return withChart(chart, 0, [](RBaseEnt &c) { return c.AllocateMemoryDC(); });
}

// Dialogs and menu

int QClaunchcustomize(int chart)
{
    // The failure value is -1 here, which keeps an unknown handle apart from a dialog that returns
    // 0.
    return withChart(chart, -1, [](RBaseEnt &c) { return c.ShowCustomizeDialog(); });
}

int QClaunchcustomizeEx(int chart, int page)
{
    return withChart(chart, -1, [page](RBaseEnt &c) {
        // Has to be set before the dialog opens. It is not put back here afterwards.
        c.CustomizeStartPage = page;
        return c.ShowCustomizeDialog();
    });
}

int QClaunchcolordialog(int chart)
{
    return withChart(chart, -1, [](RBaseEnt &c) {
        const int result = c.LaunchColorDialog();
        // Only a result of 1 applies the style. After a font dialog every result except 0 does.
        if (result == 1)
            ApplyViewingStyle(c);
        return result;
    });
}

int QClaunchfontdialog(int chart)
{
    return withChart(chart, -1, [](RBaseEnt &c) {
        const int result = c.LaunchFontDialog();
        if (result != 0)
            ApplyViewingStyle(c);
        return result;
    });
}

int QClaunchexport(int chart)
{
    return withChart(chart, 0, [](RBaseEnt &c) { return c.RunExport(); });
}

int QClaunchprintdialog(int chart, int flag, const int *size)
{
    // A null size does not fail here as it does for the pictures: the dialog gets the default
    // Extent instead.
    return withChart(chart, 0, [=](RBaseEnt &c) { return c.LaunchPrintDialog(ToExtent(size), flag != 0); });
}

int QClaunchmaximize(int chart)
{
    return withChart(chart, 0, [](RBaseEnt &c) { return c.ShowMaximized(); });
}

int QClaunchtextexport(int chart, int toFile, const char *fileName)
{
    return withChart(chart, 0, [=](RBaseEnt &c) {
        // The flag alone decides whether a name is passed on. When it is set and the name is null,
        // the export gets an empty name, which differs from getting none.
        return c.LaunchTextExport(toFile ? std::optional(ToText(fileName)) : std::nullopt);
    });
}

int QClaunchpopupmenu(int chart, const POINT *point)
{
    // Tested from left to right: without a point, or when the chart does not allow the menu,
    // nothing opens and the result is 0.
    return withChart(chart, 0,
                     [point](RBaseEnt &c) { return point && c.AllowPopupMenu && c.ShowPopupMenu(*point); });
}

int QCprintgraph(int chart, HDC printer, int width, int height, int orientation)
{
    return withChart(chart, 0, [=](RBaseEnt &c) {
        return PrintGraph(c, printer, {width, height}, orientation);
    });
}

// Queries

int QCgethotspot(int chart, int x, int y)
{
    return withChart(chart, 0, [=](RBaseEnt &c) {
        // The 1 that follows says that the chart exists, not that there is a hot spot at the
        // point.
        c.FindHotSpot({x, y});
        return true;
    });
}

int QCgethotspotdata(int chart, int list, int index, HotSpot *hotSpot)
{
    return withChart(chart, 0, [=](RBaseEnt &c) {
        if (list < 0 || list >= int(c.HotSpotLists.size()))
            return 0;
        const CHotSpotArray &spots = c.HotSpotLists[size_t(list)];
        // An index of -1 asks for the length of the list. It is answered before the output pointer
        // is tested, so the host may pass null with it.
        if (index == -1)
            return spots.GetSize();
        if (!hotSpot || index < 0 || index >= spots.GetSize())
            return 0;
        // Works on a copy, since the list has to keep its logical coordinates for the next query
        // and for other image sizes.
        HotSpot spot = spots.GetAt(index);
        // A region hot spot holds a handle where others have their rectangle.
        if (!IsRegionHotSpot(spot)) {
            // Horizontal edges are mapped by the widths and vertical ones by the heights, from
            // logical units to those of the image.
            const Extent from = c.LogicalExtent, to = c.ImageSize;
            spot.left = MapExtent(spot.left, from.Width, to.Width);
            spot.right = MapExtent(spot.right, from.Width, to.Width);
            spot.top = MapExtent(spot.top, from.Height, to.Height);
            spot.bottom = MapExtent(spot.bottom, from.Height, to.Height);
        }
        *hotSpot = spot;
        return 1;
    });
}

int QCconvpixeltograph(int chart, int *axis, int *x, int *y, double *xValue, double *yValue, int rightAxis,
                       int topAxis, int toPixel)
{
    return withChart(chart, 0, [=](RBaseEnt &c) {
        // Reports success without looking at the pointers, so the variables of the host stay as
        // they were.
        if (c.ObjectType == QCSGRAPH3D)
            return true;
        // Null for a chart that is not built on BaseGrph; the call then fails with nothing
        // written.
        const auto *graph = dynamic_cast<const BaseGrph *>(&c);
        if (!graph || !axis || !x || !y || !xValue || !yValue)
            return false;
        // Only towards pixels does the axis have to be one of the visible ones: with two of them,
        // 0 and 1 pass while -1 and 2 fail.
        if (toPixel && !IsDrawnPosition(*graph, *axis))
            return false;
        const AxisSide side = rightAxis ? AxisSide::Right : AxisSide::Left;
        // Every value goes in, and every one is copied back after the conversion, even when it
        // finds nothing. The host therefore gets whatever the conversion left in the place.
        GraphPlace place = {*axis, *x, *y, *xValue, *yValue};
        const bool found = toPixel ? graph->ValueToPixel(place, side, topAxis != 0)
                                   : graph->PixelToValue(place, side, topAxis != 0);
        *axis = place.Axis;
        *x = place.X;
        *y = place.Y;
        *xValue = place.XValue;
        *yValue = place.YValue;
        return found;
    });
}

// Kept for old hosts

int QCgetgraph(int, int)
{
    // This and the functions below look at neither argument, so 1 comes back for an unknown handle
    // too.
    return 1;
}

int QCsetgraph(int, int)
{
    return 1;
}

int QCgetsgraph(int, int)
{
    return 1;
}

int QCsetsgraph(int, int)
{
    return 1;
}

int QCgetpiechart(int, int)
{
    return 1;
}

int QCsetpiechart(int, int)
{
    return 1;
}
