// One cell of a list, by its index or by subset and point.
#include "chart/Rounding.h"
#include "frame/properties/Access.h"
#include "platform/kernel/Numbers.h"
#include "types/graph3d/SGraph3D.h"

#include <cstring>
#include <limits>
#include <stdexcept>

namespace {

// Resizes a list instead of writing a cell.
constexpr int SizeIndex = -1;

// The pointer of a host need not be aligned for T, so the bytes are copied instead of
// dereferencing it.
template <typename T> T ValueAt(const void *source)
{
    T value;
    std::memcpy(&value, source, sizeof value);
    return value;
}

// The new size of a list, given as one of its values.
template <typename T> std::int64_t SizeFrom(const DataArray<T> &, const void *value)
{
    const double size = ValueAt<T>(value);
    // Written as a negation so that NaN fails too, since its comparisons are false. A value of
    // -0.5 passes and is truncated to 0.
    if (!(size > -1 && size <= std::numeric_limits<int>::max()))
        throw std::length_error("no list has that length");
    return std::int64_t(size);
}

std::int64_t SizeFrom(const NCLabelArray &, const void *value)
{
    // Cells of a label list are texts, so the new size comes as a number written in text.
    return ParseInt(static_cast<const char *>(value));
}

template <typename T>
void SetCell(const RBaseEnt &, const Property &, DataArray<T> &cells, int index, const void *value)
{
    cells.SetAtGrow(index, ValueAt<T>(value));
}

void SetCell(const RBaseEnt &chart, const Property &property, NCLabelArray &labels, int index,
             const void *value)
{
    // The text is cut to the limit of the property before it is stored, and the list gets a string
    // of its own, independent of the host's buffer.
    labels.SetAtGrow(index, std::string(CutHostText(static_cast<const char *>(value),
                                                    size_t(property.TextLimit), EncodingOf(chart))));
}

template <typename T>
void GetCell(const RBaseEnt &, const Property &, const DataArray<T> &cells, int index, void *destination)
{
    const T value = cells[index];
    std::memcpy(destination, &value, sizeof value);
}

void GetCell(const RBaseEnt &chart, const Property &property, const NCLabelArray &labels, int index,
             void *destination)
{
    // The destination needs room for the cut text and its closing zero, which CopyText writes
    // behind it.
    CopyText(chart, property, labels.GetAt(index), static_cast<char *>(destination));
}

// Behind the subset colours of the 3-D chart lie three colours of its surface.
COLORREF *SurfaceColor(RBaseEnt &chart, const Property &property, int index)
{
    // Null sends the index on as an ordinary cell. The check of the type must come first, as the
    // cast below relies on it.
    if (property.Id != QCP_dwaSUBSETCOLORS || chart.ObjectType != QCSGRAPH3D)
        return nullptr;
    auto &surface = static_cast<SGraph3D &>(chart);
    switch (index) {
    case 32000:
        return &surface.WireFrameColor;
    case 32001:
        return &surface.SurfaceColor;
    case 32002:
        return &surface.ExtraColor3D;
    }
    return nullptr;
}

bool IsWithin(int index, std::int64_t last)
{
    return index >= 0 && index <= last;
}

// The cell that a host names for writing; none outside. A high index means a cell that the chart has, or else
// the highest one of a list without bounds, where that is no value of the chart.
std::optional<int> WritableCell(const RBaseEnt &chart, int bound, int index, int stored)
{
    if (index <= HighestIndex || bound >= 0) {
        // A fixed bound still refuses high indices: with a last cell of 9, index 9000 becomes 8000
        // and lies outside. Negative ones are refused here as well.
        const int cell = std::min(index, HighestIndex);
        return IsWithin(cell, LastCell(chart, bound, 0)) ? std::optional(cell) : std::nullopt;
    }
    // For high indices a list without bounds is measured by the data of the chart. With 3 subsets
    // of 4000 points the last cell is 11999, so 9000 stays 9000.
    const std::int64_t last = LastCell(chart, bound == UpToAny ? UpToData : bound, 0);
    if (index <= last || index < stored)
        return index;
    // With 12 data cells and 20 stored ones, index 9000 lands in cell 8000. If the data or the
    // list reach beyond that cell, it could hold a real value, and the call is refused instead.
    const bool isFree = last < HighestIndex && stored <= HighestIndex + 1;
    return bound == UpToAny && isFree ? std::optional(HighestIndex) : std::nullopt;
}

// Where the cell of a subset and point lies, or of a row and column. None: there is no such cell.
std::optional<std::int64_t> CellIndex(const RBaseEnt &chart, unsigned id, int subset, int point)
{
    constexpr int MenuSlots = 30;
    // Widened so that the products below are computed in 64 bits; AtCell then checks whether the
    // result fits an int.
    const std::int64_t first = subset, second = point;
    switch (id) {
    case QCP_faXDATA:
    case QCP_daXDATA:
        // The subset is ignored, because the subsets of a graph share their x values.
        if (chart.ObjectType == QCGRAPH)
            return second;
        break;
    case QCP_naTABLECELLKINDS:
    case QCP_szaTABLECELLTEXTS:
    case QCP_dwaTABLECELLCOLORS:
    case QCP_naTABLECELLHOTSPOTS:
    case QCP_naTABLECELLJUSTIFY:
    case QCP_szaTABLECELLFONTS:
        // Tables lie row by row, with the width of the table chosen at the moment. In a table of 5
        // columns, row 2 and column 3 give 13.
        return second + first * chart.Tables[size_t(chart.CurrentTable)].Columns;
    case QCP_naCUSTOMMENUSTATE:
    case QCP_naCUSTOMMENUCHECK:
        if (!IsWithin(subset, MenuSlots) || !IsWithin(point, MenuSlots))
            return std::nullopt;
        return second + first * MenuSlots;
    }
    // For subset 2 and point 3, a chart of 4 subsets with 10 points gives 23 if the points of a
    // subset lie together, else 14.
    return chart.SubsetMajorCells ? second + first * chart.PointCount : first + second * chart.SubsetCount;
}

// Hands the call on with the index of the cell.
template <typename Access> int AtCell(int handle, unsigned id, int subset, int point, const Access &access)
{
    // The access opens the chart again by its handle, so withChart runs nested here. The outer
    // call only supplies the layout for the index.
    return withChart(handle, 0, [&](RBaseEnt &chart) {
        const std::optional<std::int64_t> index = CellIndex(chart, id, subset, point);
        if (!index)
            return 0;
        // An index that changes when narrowed to int would hit a wrong cell, so it is reported and
        // refused.
        if (*index != int(*index)) {
            Report(Diagnostic::PropertyException);
            return 0;
        }
        return access(int(*index));
    });
}

} // namespace

int QCvsetcell(int chart, unsigned id, int index, const void *value)
{
    if (!value) {
        Report(Diagnostic::NullSource);
        return 0;
    }
    return WriteProperty(chart, id, [=](RBaseEnt &c, const Property &p) -> Answer {
        // Surface colours come before the checks of access and bounds, as their indices lie far
        // above the highest ordinary cell and would be redirected or refused there.
        if (COLORREF *const color = SurfaceColor(c, p, index)) {
            *color = ValueAt<COLORREF>(value);
            auto &surface = static_cast<SGraph3D &>(c);
            // The polygon list keeps its own copy of the surface colour, which has to follow.
            if (color == &surface.SurfaceColor)
                surface.DataPolygons.ListColor = *color;
            return 1;
        }
        if (p.IsReadOnly)
            return std::nullopt;
        const int bound = p.Bounds.Writable;
        if (p.Source.Kind == ValueKind::DoubleCells) {
            // A table of fixed size cannot grow, so it counts as having nothing stored and only
            // its bound decides.
            const std::optional<int> cell = WritableCell(c, bound, index, 0);
            if (cell)
                static_cast<double *>(p.Place(c))[*cell] = ValueAt<double>(value);
            // A refused cell gives 0, not an empty answer: the property is known, nothing is
            // reported, and the chart is not marked for reinitialisation.
            return cell.has_value();
        }
        return WithList(c, p, [&](auto &list) -> int {
            // Must be handled before WritableCell, which refuses negative indices. The value then
            // holds the new size, not the content of a cell.
            if (index == SizeIndex) {
                list.SetSize(CheckedSize(p, list, SizeFrom(list, value)));
                return 1;
            }
            const std::optional<int> cell = WritableCell(c, bound, index, list.GetSize());
            if (cell) {
                // Called for its exception alone: a list that would grow too long is refused
                // before anything is written, and Guarded turns the throw into a report and 0.
                CheckedSize(p, list, std::int64_t(*cell) + 1);
                SetCell(c, p, list, *cell, value);
                NoteGivenData(c, id, *cell, 1);
            }
            return cell.has_value();
        });
    });
}

int QCvgetcell(int chart, unsigned id, int index, void *value)
{
    return AccessProperty(chart, id, 0, [=](RBaseEnt &c, const Property &p) -> Answer {
        // Without readable cells the property is unknown to this function, which is reported; a
        // missing buffer below just gives 0.
        if (p.Bounds.Readable == NoCells)
            return std::nullopt;
        if (!value)
            return 0;
        if (const COLORREF *const color = SurfaceColor(c, p, index)) {
            std::memcpy(value, color, sizeof *color);
            return 1;
        }
        const void *const place = p.Place(c);
        if (p.Source.Kind == ValueKind::DoubleCells) {
            const bool isInside = IsWithin(index, p.Bounds.Readable);
            if (isInside)
                std::memcpy(value, static_cast<const double *>(place) + index, sizeof(double));
            return isInside;
        }
        if (p.Source.Kind == ValueKind::RectList) {
            // Rectangles are bounded by the number stored now, so an empty list has -1 as its last
            // cell and refuses each index.
            const auto &rects = *static_cast<const CRectArray *>(place);
            const bool isInside = IsWithin(index, std::int64_t(rects.size()) - 1);
            if (isInside)
                std::memcpy(value, &rects[size_t(index)], sizeof(RECT));
            return isInside;
        }
        return ReadList(c, p, index, index < 0 ? 0 : 1, [&](const auto &list) -> int {
            const bool isInside = p.Bounds.Readable == UpToAny ||
                                  IsWithin(index, LastCell(c, p.Bounds.Readable, list.GetSize()));
            // Outside the bound the buffer of the host stays untouched and the answer is 0.
            if (isInside)
                GetCell(c, p, list, index, value);
            return isInside;
        });
    });
}

int QCvsetcellEx(int chart, unsigned id, int subset, int point, const void *value)
{
    // Checked before the chart is looked up, so a null value is reported even when the subset and
    // point name no cell.
    if (!value) {
        Report(Diagnostic::NullSource);
        return 0;
    }
    return AtCell(chart, id, subset, point, [=](int index) { return QCvsetcell(chart, id, index, value); });
}

int QCvgetcellEx(int chart, unsigned id, int subset, int point, void *value)
{
    // A null buffer needs no check here, since QCvgetcell answers it with 0.
    return AtCell(chart, id, subset, point, [=](int index) { return QCvgetcell(chart, id, index, value); });
}
