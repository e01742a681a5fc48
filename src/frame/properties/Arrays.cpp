// Whole lists, real numbers and records, and data that are appended to the lists of a running chart.
#include "frame/properties/Access.h"
#include "graph2d/BaseGrph.h"

#include <cstring>

namespace {

// The points of one subset that an append moves, and the value of those that it leaves without data.
template <typename T>
void AppendCells(RBaseEnt &chart, const Property &property, DataArray<T> &cells, const void *source,
                 int count)
{
    CellBlock block = DataBlock(chart);
    // The x values of a graph form a single row shared by its subsets, so the block shrinks to one
    // subset and the shift moves that row once.
    const bool xOfGraph = chart.ObjectType == QCGRAPH && property.NullValue == QCP_dNULLXVALUE;
    if (xOfGraph) // has one for each point
        block.Subsets = 1;
    const T missing = property.NullValue ? T(ReadValue<double>(chart, property.NullValue)) : T{};
    // A list may hold fewer cells than the block that is about to shift. With 2 subsets of 5
    // points and 6 stored cells, the range from cell 6 on, 4 cells long, is filled with the
    // missing value first.
    const int size = CheckedSize(std::int64_t(block.Subsets) * block.Points);
    if (cells.GetSize() < size)
        cells.SetRange(nullptr, cells.GetSize(), size - cells.GetSize(), &missing);
    const bool atEnd = ReadValue<int>(chart, QCP_nAPPENDDIRECTION) != 0;
    // If made dates were taken back, an extra shift without data runs in the opposite direction
    // first, and only then do the new points go in at the end.
    if (xOfGraph && atEnd && TakeBackMadeDates(static_cast<BaseGrph &>(chart), count))
        cells.ShiftAppendBlock(nullptr, block, count, false, missing);
    cells.ShiftAppendBlock(source, block, count, atEnd, missing);
}

// Labels arrive as text and take their own way, without the check of the count and without the
// effect. For numbers, a count below 1 or above the points of the chart changes nothing, though
// QCvset still answers 1.
void Append(RBaseEnt &chart, const Property &property, const void *source, int count)
{
    void *const list = property.Place(chart);
    if (property.Source.Kind == ValueKind::LabelArray) {
        static_cast<NCLabelArray *>(list)->ShiftAppend(static_cast<const char *>(source), count,
                                                       ReadValue<int>(chart, QCP_nAPPENDDIRECTION) != 0);
        return;
    }
    if (count < 1 || count > chart.PointCount)
        return;
    if (property.Source.Kind == ValueKind::FloatArray)
        AppendCells(chart, property, *static_cast<NCFloatArray *>(list), source, count);
    else if (property.Source.Kind == ValueKind::DoubleArray)
        AppendCells(chart, property, *static_cast<NCDoubleArray *>(list), source, count);
    else
        AppendCells(chart, property, *static_cast<NCUIntArray *>(list), source, count);
    // After an append the effect receives the number of appended points, not the axis or table
    // that it gets after a plain value is set.
    if (property.Then)
        property.Then(chart, count);
}

void SetPolygons(PolygonList &list, const void *source, int count)
{
    constexpr COLORREF HostListColor = 0x6400;
    if (count < 0)
        return;
    // The whole record is replaced, so a list colour set earlier through QCvsetcell falls back to
    // this one. A count of 0 empties the list, while a negative one has already left it as it was.
    list = {.Polygons = std::vector<Polygon3D>(size_t(count)), .ListColor = HostListColor};
    if (count > 0)
        std::memcpy(list.Polygons.data(), source, sizeof(Polygon3D) * size_t(count));
}

template <typename T> void SetList(DataArray<T> &cells, const void *source, int count)
{
    cells.SetFromBuffer(source, count);
}

void SetList(NCLabelArray &labels, const void *source, int count)
{
    // Any negative count is handed on as -1 and skips the size check; the others may not exceed
    // the most labels a list can have.
    labels.SetFromTabbed(source ? static_cast<const char *>(source) : "",
                         count < 0 ? -1 : CheckedSize(count, NCLabelArray::MostLabels));
}

template <typename T> int GetList(const DataArray<T> &cells, void *destination)
{
    // Hosts call twice: without a destination they learn the bytes to reserve, 40 for ten floats,
    // and with one they get the data and 0.
    if (!destination)
        return int(sizeof(T)) * cells.GetSize();
    cells.CopyToBuffer(destination);
    return 0;
}

int GetList(const NCLabelArray &labels, void *destination)
{
    const std::string text = labels.GetTabbed();
    // The size is that of the text alone. The copy below moves the same number of bytes and adds
    // no closing zero.
    if (!destination)
        return int(text.size());
    std::memcpy(destination, text.data(), text.size());
    return 0;
}

// These kinds are copied by their size in bytes. Integers and single texts are neither plain here
// nor lists, so they end in WithList, which reports them as unknown to these functions.
bool IsPlainValue(const Property &property)
{
    const ValueKind kind = property.Source.Kind;
    return kind == ValueKind::Float || kind == ValueKind::Double || kind == ValueKind::Record;
}

} // namespace

int QCvset(int chart, unsigned id, const void *source, int count)
{
    // A null source is fine with a count of 0, which empties a list, and for appends, which can
    // add points without data.
    if (!source && count != 0 && !IsAppendProperty(id)) {
        Report(Diagnostic::NullSource);
        return 0;
    }
    return WriteProperty(chart, id, [=](RBaseEnt &c, const Property &p) -> Answer {
        if (p.IsReadOnly)
            return std::nullopt;
        // Appends must branch off before the lists, because IsList is false for them and WithList
        // would call them unknown.
        if (p.IsAppend) {
            Append(c, p, source, count);
            return 1;
        }
        void *const place = p.Place(c);
        if (p.Source.Kind == ValueKind::Polygons) {
            SetPolygons(*static_cast<PolygonList *>(place), source, count);
            return 1;
        }
        if (!IsPlainValue(p)) {
            return WithList(c, p, [&](auto &list) {
                SetList(list, source, count);
                NoteGivenData(c, id, 0, AllCells);
                return 1;
            });
        }
        // A null source with count 0 got past the first check, but a plain value has no empty
        // state and needs its bytes.
        if (!source) {
            Report(Diagnostic::NullSource);
            return 0;
        }
        // A type may know the property without keeping it. Then nothing is stored, yet the effect
        // still runs and the call succeeds.
        if (place)
            std::memcpy(place, source, p.Source.Size);
        if (p.Then)
            p.Then(c, p.Element(c));
        return 1;
    });
}

int QCvget(int chart, unsigned id, void *destination)
{
    return AccessProperty(chart, id, -1, [=](RBaseEnt &c, const Property &p) -> Answer {
        const void *const place = p.Place(c);
        // This is the number of rectangles, not of bytes. With a destination nothing is copied;
        // QCvgetcell hands them out one at a time.
        if (p.Source.Kind == ValueKind::RectList)
            return destination ? 0 : int(static_cast<const CRectArray *>(place)->size());
        if (!IsPlainValue(p)) {
            // A question for the size alone is noted as reading no cells.
            return ReadList(c, p, 0, destination ? AllCells : 0,
                            [=](const auto &list) { return GetList(list, destination); });
        }
        if (!place && !p.Source.Compute)
            return 0;
        if (!destination)
            return p.Source.Size;
        // A stored member wins; otherwise the value is computed straight into the buffer of the
        // host.
        if (place)
            std::memcpy(destination, place, p.Source.Size);
        else
            p.Source.Compute(c, p.Element(c), destination);
        return 0;
    });
}
