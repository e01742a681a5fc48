/*
 * Cuts texts for host buffers, refuses sizes that a list may not have, and turns the symbolic
 * bounds of the property table into cell numbers. LargestList supplies the limit that CheckedSize
 * enforces by throwing, and LastCell gives the last index that is still inside.
 */
#include "frame/properties/Access.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

size_t CopyText(const RBaseEnt &chart, const Property &property, std::string_view text, char *destination)
{
    text = CutHostTextToBytes(text, size_t(property.TextLimit), EncodingOf(chart));
    std::copy(text.begin(), text.end(), destination);
    destination[text.size()] = 0;
    return text.size();
}

int CheckedSize(std::int64_t size, int largest)
{
    if (size < 0 || size > largest)
        throw std::length_error("no list is that long");
    return int(size);
}

// Only the data of a chart, and what belongs to each of them, need more cells than hosts can address singly.
int LargestList(const Property &property)
{
    if (property.Bounds.Writable >= 0)
        return HighestIndex + 1;
    return property.Source.Kind == ValueKind::LabelArray ? NCLabelArray::MostLabels : 1 << 24;
}

std::int64_t LastCell(const RBaseEnt &chart, int bound, int stored)
{
    switch (bound) {
    case UpToSubsets:
        return std::int64_t(chart.SubsetCount) - 1;
    case UpToPoints:
        return std::int64_t(chart.PointCount) - 1;
    case UpToData:
        // Widened before the multiplication, which could overflow an int. 3 subsets of 4 points
        // give 11; a chart without points gives -1, which admits no index.
        return std::int64_t(chart.SubsetCount) * chart.PointCount - 1;
    case UpToStored:
        return stored - 1;
    case UpToAny:
        return std::numeric_limits<int>::max();
    }
    return bound;
}
