// Runs of cells. They do not ask whether the type of the chart accepts the number: what it keeps can be
// reached, what it does not keep is unknown. Nor do they mark the chart, so that a host can change much data
// and then reinitialise once.
#include "frame/properties/Access.h"

#include <cstring>

namespace {

template <typename T>
void SetCells(DataArray<T> &cells, int start, int count, const void *source, const void *fill)
{
    cells.SetRange(source, start, count, fill);
}

void SetCells(NCLabelArray &labels, int start, int count, const void *source, const void *)
{
    labels.SetRangeFromTabbed(source ? static_cast<const char *>(source) : "", start, count);
}

// Cells past the end read 0, as single cells do.
template <typename T>
int GetCells(const RBaseEnt &, const Property &, const DataArray<T> &cells, int start, int count,
             void *destination)
{
    if (destination) {
        std::memset(destination, 0, sizeof(T) * size_t(count));
        cells.CopyRangeToBuffer(destination, start, count);
    }
    return 1;
}

// Hosts make room for `count` labels of the longest kind.
int GetCells(const RBaseEnt &chart, const Property &property, const NCLabelArray &labels, int start,
             int count, void *destination)
{
    if (!destination)
        return labels.GetSize();
    const int end = CheckedSize(std::int64_t(start) + count, NCLabelArray::MostLabels);
    auto *next = static_cast<char *>(destination);
    for (int i = start; i < end; ++i) {
        std::string label = labels.GetTabbed(i, 1);
        label.pop_back(); // its tab
        next += CopyText(chart, property, label, next);
        *next++ = '\t';
    }
    return 1;
}

// Runs the body with the property. Memory that runs out is reported.
template <typename Body> int WithCells(int handle, unsigned id, const Body &body)
{
    return withChart(handle, 0, [&](RBaseEnt &chart) {
        return WithProperty(chart, id, 0, [&](const Property &property) {
            return Guarded([&] { return body(chart, property); });
        });
    });
}

} // namespace

int QCvsetEx(int chart, unsigned id, int start, int count, const void *source, const void *fill)
{
    return WithCells(chart, id, [=](RBaseEnt &c, const Property &p) {
        return WithList(c, p, [&](auto &list) -> Answer {
            if (start < 0 || count < 0)
                return 0;
            if (p.IsReadOnly)
                return std::nullopt;
            CheckedSize(p, list, std::int64_t(start) + count);
            SetCells(list, start, count, source, fill);
            NoteGivenData(c, id, start, count);
            return 1;
        });
    });
}

int QCvgetEx(int chart, unsigned id, int start, int count, void *destination)
{
    const bool isValid = start >= 0 && count >= 0;
    return WithCells(chart, id, [=](RBaseEnt &c, const Property &p) {
        return ReadList(c, p, start, isValid && destination ? count : 0, [&](const auto &list) {
            return isValid ? GetCells(c, p, list, start, count, destination) : 0;
        });
    });
}
