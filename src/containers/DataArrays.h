// The growable arrays that hold a chart's data series and per-subset settings. Reading outside the bounds
// gives 0 instead of failing, writing outside is ignored unless the operation grows the array.
#pragma once

#include "platform/framework/Archive.h"

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <span>
#include <vector>

// How the cells of subsets x points lie in a data array.
struct CellBlock {
    int Subsets = 0;
    int Points = 0;
    bool SubsetMajor = true; // subset x Points + point, else point x Subsets + subset

    size_t Index(int subset, int point) const
    {
        return SubsetMajor ? size_t(subset) * Points + point : size_t(point) * Subsets + subset;
    }
};

template <typename T> class DataArray {
public:
    DataArray() = default;
    DataArray(std::initializer_list<T> values) : cells(values) {}

    int GetSize() const { return int(cells.size()); }
    int GetUpperBound() const { return GetSize() - 1; }
    bool IsEmpty() const { return cells.empty(); }
    void SetSize(int size) { cells.resize(size_t(std::max(size, 0))); }
    void RemoveAll() { cells.clear(); }

    T GetAt(int index) const { return Has(index) ? cells[size_t(index)] : T{}; }
    T operator[](int index) const { return GetAt(index); }
    void SetAt(int index, T value)
    {
        if (Has(index))
            cells[size_t(index)] = value;
    }
    void SetAtGrow(int index, T value)
    {
        if (index < 0)
            return;
        if (index >= GetSize())
            SetSize(index + 1);
        cells[size_t(index)] = value;
    }
    int Add(T value)
    {
        cells.push_back(value);
        return GetUpperBound();
    }
    void RemoveAt(int index, int count = 1)
    {
        if (!Has(index) || count <= 0)
            return;
        auto first = cells.begin() + index;
        cells.erase(first, first + std::min(count, GetSize() - index));
    }
    bool Contains(T value) const { return std::find(begin(), end(), value) != end(); }

    // Host buffers may lie at any address, so whole blocks are copied bytewise.
    void CopyToBuffer(void *destination) const { CopyRangeToBuffer(destination, 0, GetSize()); }
    void CopyRangeToBuffer(void *destination, int start, int count) const
    {
        if (destination && start >= 0 && count > 0 && start < GetSize())
            std::memcpy(destination, cells.data() + start, sizeof(T) * std::min(count, GetSize() - start));
    }
    void SetFromBuffer(const void *source, int count)
    {
        if (count < 0)
            return;
        cells.assign(size_t(count), T{});
        if (count > 0 && source)
            std::memcpy(cells.data(), source, sizeof(T) * size_t(count));
    }
    // Copies the source into the cells from start on, or fills them with one value; grows when needed.
    void SetRange(const void *source, int start, int count, const void *fill)
    {
        if (start < 0 || count < 0)
            return;
        if (GetSize() < start + count)
            SetSize(start + count);
        if (source && count > 0) {
            std::memcpy(cells.data() + start, source, sizeof(T) * size_t(count));
        } else if (fill) {
            T value;
            std::memcpy(&value, fill, sizeof(T));
            std::fill_n(cells.begin() + start, count, value);
        }
    }

    // Makes room for n new points of every subset and fills them: at the end, so that the oldest leave, or at
    // the beginning. The source holds them in the order of the cells; without one they take `missing`.
    void ShiftAppendBlock(const void *source, const CellBlock &block, int n, bool atEnd, T missing);

    void Serialize(Archive &archive);

    const T *begin() const { return cells.data(); }
    const T *end() const { return cells.data() + cells.size(); }
    const T *Data() const { return cells.data(); }

    bool operator==(const DataArray &other) const { return cells == other.cells; }

protected:
    // The stream form behind the count, which arrays write in different ways.
    void ExchangeCells(Archive &archive, uint32_t count);

private:
    bool Has(int index) const { return index >= 0 && size_t(index) < cells.size(); }

    std::vector<T> cells;
};

// Colours and other 32-bit values; stored with the shorter count of a word array.
class NCDWordArray : public DataArray<uint32_t> {
public:
    using DataArray::DataArray;
    void Serialize(Archive &archive);

    // Begins again behind the end, where a host gives fewer colours than there are things to tell apart.
    uint32_t Repeated(int index) const { return IsEmpty() ? 0 : GetAt(index % GetSize()); }
};

using NCFloatArray = DataArray<float>;
using NCDoubleArray = DataArray<double>;
using NCUIntArray = DataArray<uint32_t>;

extern template class DataArray<float>;
extern template class DataArray<double>;
extern template class DataArray<uint32_t>;

// Reads a value. Single precision may not hold the one that means "no data" exactly: such a cell reads as
// that very number, so that comparing with it finds every missing value.
template <typename T> double ReadCell(T value, double missing)
{
    return value == T(missing) ? missing : double(value);
}

// Multiplies a value in place, unless it is the one that means "no data".
template <typename T> void MultiplyCell(DataArray<T> &cells, int cell, double factor, double missing)
{
    if (ReadCell(cells[cell], missing) != missing)
        cells.SetAt(cell, T(cells[cell] * factor));
}

// One coordinate of all cells, in whichever precision the host gives them; 0 outside.
class DataColumn {
public:
    DataColumn(const NCFloatArray &data, double missingValue)
        : singles(data.Data()), size(data.GetSize()), missing(missingValue)
    {
    }
    DataColumn(const NCDoubleArray &data, double missingValue)
        : doubles(data.Data()), size(data.GetSize()), missing(missingValue)
    {
    }

    double operator[](int cell) const
    {
        if (cell < 0 || cell >= size)
            return 0;
        return doubles ? doubles[cell] : ReadCell(singles[cell], missing);
    }

    // Calls with cells that lie one behind the other, as they are stored; false when they don't all exist.
    template <typename Visitor> bool VisitRow(size_t first, size_t count, Visitor visit) const
    {
        if (first + count > size_t(size))
            return false;
        if (doubles)
            visit(std::span(doubles + first, count));
        else
            visit(std::span(singles + first, count));
        return true;
    }

private:
    const float *singles = nullptr;
    const double *doubles = nullptr;
    int size;
    double missing;
};
