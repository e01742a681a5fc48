// Creating and ending charts, and the handles by which hosts name them.
#include "frame/Charts.h"

#include "frame/Library.h"
#include "frame/SettingsBackup.h"
#include "frame/properties/PropertyTables.h"
#include "platform/gdi/Pictures.h"
#include "platform/kernel/Characters.h"
#include "platform/kernel/Resources.h"
#include "types/graph/Graph.h"
#include "types/graph3d/SGraph3D.h"
#include "types/pie/PieChart.h"
#include "types/polar/PGraph.h"
#include "types/sgraph/SGraph.h"

#include <algorithm>
#include <new>

namespace {

// Charts without a window take the lowest free number of these; window handles lie above.
constexpr int LastWindowlessHandle = 32000;

constexpr int UnitPrefixText = 62203;
constexpr size_t LongestUnitPrefixes = 15;

template <typename Chart> ChartOwner New()
{
    return ChartOwner(new Chart);
}

constexpr struct {
    int ObjectType;
    const char *WindowClass;
    ChartOwner (*Make)();
} ChartTypes[] = {
    {QCGRAPH, "QCGraphClass", New<Graph>},        {QCPIECHART, "QCPieClass", New<PieChart>},
    {QCSGRAPH, "QCSGraphClass", New<SGraph>},     {QCPGRAPH, "QCPGraphClass", New<PGraph>},
    {QCSGRAPH3D, "QCPGraphClass", New<SGraph3D>},
};

const char *WindowClassOf(const RBaseEnt &chart)
{
    for (const auto &type : ChartTypes) {
        if (type.ObjectType == chart.ObjectType)
            return type.WindowClass;
    }
    return "";
}

// Hosts tell handles and types apart by their numbers.
bool IsChartType(int number)
{
    return std::ranges::any_of(ChartTypes, [=](const auto &type) { return type.ObjectType == number; });
}

void ForgetHandle(int handle)
{
    Library().ChartRegistry.erase(handle);
    Library().LowestFreeHandle = std::min(Library().LowestFreeHandle, handle);
}

int FreeWindowlessHandle()
{
    for (int &handle = Library().LowestFreeHandle; handle <= LastWindowlessHandle; ++handle) {
        if (!Library().ChartRegistry.contains(handle) && !IsChartType(handle))
            return handle;
    }
    return 0;
}

// Separators and date habits of the user, and the texts of the resources in use now.
void TakeLibrarySettings(RBaseEnt &chart)
{
    chart.Locale = Library().LocaleSettings;
    chart.Locale.ListSeparator += ' ';
    if (Library().ResourceCharset)
        chart.ChartCharset = Library().ResourceCharset;
    chart.UnitPrefixes = CutText(LoadString(UnitPrefixText), LongestUnitPrefixes);
}

} // namespace

RBaseEnt *FindChart(int handle)
{
    const auto &charts = Library().ChartRegistry;
    const auto found = charts.find(handle);
    return found == charts.end() ? nullptr : found->second;
}

std::vector<int> ChartHandles()
{
    std::vector<int> handles;
    for (const auto &[handle, chart] : Library().ChartRegistry)
        handles.push_back(handle);
    return handles;
}

ChartOwner MakeChart(int objectType)
{
    for (const auto &type : ChartTypes) {
        if (type.ObjectType != objectType)
            continue;
        ChartOwner chart = type.Make();
        return chart->InitDefaults() ? std::move(chart) : nullptr;
    }
    Report(Diagnostic::InvalidObjectType);
    return nullptr;
}

int RegisterChart(ChartOwner chart, const ChartPlace &place)
{
    if (!chart)
        return 0;
    // The first picture is built while the window is made, so the settings come first.
    TakeLibrarySettings(*chart);
    int handle = 0;
    if (place.Parent) {
        constexpr unsigned ChartStyle = WS_CHILD | WS_VSCROLL | WS_HSCROLL;
        if (chart->Create(WindowClassOf(*chart), place.Style | ChartStyle, place.Rect, place.Parent,
                          place.ControlId))
            handle = chart->Handle();
    } else {
        handle = FreeWindowlessHandle();
    }
    if (handle) {
        RBaseEnt *&entry = Library().ChartRegistry[handle]; // may fail: the chart goes with its window then
        entry = chart.release();
    }
    return handle;
}

void CopyChart(RBaseEnt &from, RBaseEnt &to)
{
    CopySettings(from, to); // a state leaves some out, each type others
    Archive state;
    from.SerializeState(state, StatePart::Full);
    Archive source(state.Bytes());
    to.SerializeState(source, StatePart::Full);
    to.HelpFileIsForeign = from.HelpFileIsForeign;
    to.ExportDefaults.IsForeign = from.ExportDefaults.IsForeign;
    // Each chart deletes the bitmaps that its host gave it.
    to.DeskBitmap.Host = ShareBitmap(from.DeskBitmap.Host);
    to.TableBitmap.Host = ShareBitmap(from.TableBitmap.Host);
    for (size_t axis = 0; axis < to.AxisBitmap.size(); ++axis)
        to.AxisBitmap[axis].Host = ShareBitmap(from.AxisBitmap[axis].Host);
}

void Rebuild(RBaseEnt &chart, bool withImage)
{
    const ChartCall call(chart); // the host hears of it and may destroy the chart
    try {
        chart.Reinitialize();
        if (withImage && call.Alive())
            chart.ResetImage(ImageAction::Full, {});
    } catch (const std::bad_alloc &) {
        chart.NeedsReinitialize = 1;
    }
    if (call.Alive())
        ShowChange(chart);
}

void ShowChange(RBaseEnt &chart)
{
    if (!chart.PaintInProgress)
        chart.InvalidateOutput();
}

int QCcreate(int typeOrHandle, unsigned style, const RECT *rect, HWND parent, int controlId)
try {
    const Turn turn;
    if (!rect || !controlId) {
        Report(Diagnostic::InvalidCreateArguments);
        return 0;
    }
    // A registered handle moves that chart, with all its state, into a new window.
    ChartOwner chart(FindChart(typeOrHandle));
    if (chart) {
        ForgetHandle(typeOrHandle);
        if (chart->HasWindow())
            DestroyWindow(chart->Handle());
    } else {
        chart = MakeChart(typeOrHandle);
    }
    return RegisterChart(std::move(chart), {style, *rect, parent, controlId});
} catch (...) {
    return 0;
}

int QCdestroy(int chart)
{
    return withChart(chart, 0, [chart](RBaseEnt &c) {
        ForgetHandle(chart);
        ChartCall(c).Destroy();
        return true;
    });
}

int QCreset(int chart)
{
    return withChart(chart, 0, [](RBaseEnt &c) {
        const ChartOwner fresh = MakeChart(c.ObjectType);
        if (!fresh)
            return false;
        TakeLibrarySettings(*fresh);
        SettingsBackup backup(c);
        CopyChart(*fresh, c);
        backup.Finish();
        Rebuild(c, false);
        return true;
    });
}
