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
template <typename T> int GetCells(const DataArray<T> &cells, int start, int count, void *destination)
{
    if (destination) {
        std::memset(destination, 0, sizeof(T) * size_t(count));
        cells.CopyRangeToBuffer(destination, start, count);
    }
    return 1;
}

int GetCells(const NCLabelArray &labels, int start, int count, void *destination)
{
    if (!destination)
        return labels.GetSize();
    const std::string text = labels.GetTabbed(start, CheckedSize(count, NCLabelArray::MostLabels));
    std::memcpy(destination, text.data(), text.size());
    return 1;
}

// Runs the body with the list at that place. Memory that runs out is reported.
template <typename Body>
int WithCells(int handle, unsigned id, int start, int count, void *(Property::*place)(RBaseEnt &) const,
              const Body &body)
{
    return withChart(handle, 0, [&](RBaseEnt &chart) {
        return WithProperty(chart, id, 0, [&](const Property &property) {
            return Guarded([&] {
                return WithListAt((property.*place)(chart), property, [&](auto &list) {
                    return start < 0 || count < 0 ? 0 : body(property, list);
                });
            });
        });
    });
}

} // namespace

int QCvsetEx(int chart, unsigned id, int start, int count, const void *source, const void *fill)
{
    return WithCells(chart, id, start, count, &Property::Place, [=](const Property &p, auto &list) -> Answer {
        if (p.IsReadOnly)
            return std::nullopt;
        CheckedSize(p, list, std::int64_t(start) + count);
        SetCells(list, start, count, source, fill);
        return 1;
    });
}

int QCvgetEx(int chart, unsigned id, int start, int count, void *destination)
{
    return WithCells(chart, id, start, count, &Property::ReadPlace,
                     [=](const Property &, const auto &list) -> Answer {
                         return GetCells(list, start, count, destination);
                     });
}
