// What the exported property functions share: they find the chart and its property, check whether the type
// accepts the number, and mark the chart after a change.
#pragma once

#include "frame/Charts.h"
#include "frame/properties/PropertyTables.h"
#include "frame/properties/Rules.h"

#include <optional>

// What an access returns to the host. None: its function does not know this kind of property.
using Answer = std::optional<int>;

// Runs the body with the property; an unknown one is reported and gives the failure value.
template <typename Body> int WithProperty(RBaseEnt &chart, unsigned id, int failure, const Body &body)
{
    const Property *const property = FindProperty(chart, id);
    // There are five extra axes for the six working axes.
    if (property && property->Chosen == Choice::ExtraAxis && property->Element(chart) >= ExtraAxisCount)
        return 0;
    const Answer answer = property ? body(*property) : std::nullopt;
    if (!answer)
        Report(Diagnostic::UnknownProperty, id);
    return answer.value_or(failure);
}

// The frame of all accesses. A number that the type refuses gives 0, whatever the failure value.
template <typename Body> int AccessProperty(int handle, unsigned id, int failure, const Body &body)
{
    return withChart(handle, failure, [&](RBaseEnt &chart) {
        if (!QCValidateProperty(chart.ObjectType, id))
            return 0;
        return WithProperty(chart, id, failure,
                            [&](const Property &property) { return body(chart, property); });
    });
}

// Memory that runs out while an array grows is reported and gives 0.
template <typename Body> Answer Guarded(const Body &body)
try {
    return body();
} catch (...) {
    Report(Diagnostic::PropertyException);
    return 0;
}

// The frame of the setters: what they change shows after the next reinitialisation.
template <typename Body> int WriteProperty(int handle, unsigned id, const Body &body)
{
    return AccessProperty(handle, id, 0, [&](RBaseEnt &chart, const Property &property) {
        const Answer answer = Guarded([&] { return body(chart, property); });
        if (answer == 1 && !property.NeedsNoRebuild)
            chart.NeedsReinitialize = 1;
        return answer;
    });
}

// Runs the body with the list of the property's kind; other properties are unknown to its function.
template <typename Body> Answer WithListAt(void *list, const Property &property, const Body &body)
{
    if (!property.IsList())
        return std::nullopt;
    switch (property.Source.Kind) {
    case ValueKind::FloatArray:
        return body(*static_cast<NCFloatArray *>(list));
    case ValueKind::DoubleArray:
        return body(*static_cast<NCDoubleArray *>(list));
    case ValueKind::UIntArray:
        return body(*static_cast<NCUIntArray *>(list));
    default:
        return body(*static_cast<NCLabelArray *>(list));
    }
}

// The list that setters change, and the one of which getters read so many values.
template <typename Body> Answer WithList(RBaseEnt &chart, const Property &property, const Body &body)
{
    return WithListAt(property.Place(chart), property, body);
}
template <typename Body>
Answer ReadList(RBaseEnt &chart, const Property &property, int first, int count, const Body &body)
{
    NoteReadData(chart, property.Id, first, count);
    return WithListAt(property.ReadPlace(chart), property, body);
}

// Gives a text to a host whose buffer has room for the limit of the property and a zero. What came from a
// file may be longer, and a text within the limit may have more bytes than characters. Returns their number.
size_t CopyText(const RBaseEnt &chart, const Property &property, std::string_view text, char *destination);

// A size that a host names without bringing the data for it. More than this cannot be meant, and would keep
// the host waiting for memory.
int CheckedSize(std::int64_t size, int largest = 1 << 24);

int LargestList(const Property &property);

// The same for a list that grows; one that is longer already may stay so.
template <typename List> int CheckedSize(const Property &property, const List &list, std::int64_t size)
{
    return CheckedSize(size, std::max(list.GetSize(), LargestList(property)));
}

// A higher index means this cell.
constexpr int HighestIndex = 8000;

inline CellBlock DataBlock(const RBaseEnt &chart)
{
    return {chart.SubsetCount, chart.PointCount, chart.SubsetMajorCells != 0};
}

// The last cell within a bound; `stored` is the size of the list.
std::int64_t LastCell(const RBaseEnt &chart, int bound, int stored);
