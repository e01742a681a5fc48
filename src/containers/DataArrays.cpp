/*
 * Shifts new points into data series and moves arrays to and from an archive. One Serialize serves
 * both directions: it exchanges the count first, then ExchangeCells handles the cells as one
 * block. The count's form depends on the cell type and the archive's version, so both sides must
 * choose it alike.
 */
#include "containers/DataArrays.h"

#include <bit>
#include <type_traits>

// Cells travel as they lie in memory.
static_assert(std::endian::native == std::endian::little);

namespace {

constexpr int FirstVersionWithLongCounts = 3000;

} // namespace

// With 5 points and n = 2, atEnd moves points 2 to 4 to 0 to 2 and fills 3 and 4; otherwise 0 to 2
// move to 2 to 4 and 0 and 1 are filled. An n outside 1 to Points, or too few cells, changes
// nothing.
template <typename T>
void DataArray<T>::ShiftAppendBlock(const void *source, const CellBlock &block, int n, bool atEnd, T missing)
{
    if (n < 1 || n > block.Points || block.Subsets < 1 ||
        cells.size() < size_t(block.Subsets) * size_t(block.Points))
        return;
    const int kept = block.Points - n;
    const int firstFree = atEnd ? kept : 0;
    // The source has only n points per subset, so its cells need an index of their own.
    const CellBlock given{block.Subsets, n, block.SubsetMajor};
    for (int subset = 0; subset < block.Subsets; ++subset) {
        // Toward the free end, so that no point is overwritten before it has moved.
        for (int i = 0; i < kept; ++i) {
            const int point = atEnd ? i : kept - 1 - i;
            cells[block.Index(subset, point + (atEnd ? 0 : n))] =
                cells[block.Index(subset, point + (atEnd ? n : 0))];
        }
        for (int k = 0; k < n; ++k) {
            T value = missing;
            if (source)
                std::memcpy(&value,
                            static_cast<const unsigned char *>(source) + sizeof(T) * given.Index(subset, k),
                            sizeof(T));
            cells[block.Index(subset, firstFree + k)] = value;
        }
    }
}

template <typename T> void DataArray<T>::Serialize(Archive &archive)
{
    auto count = std::uint32_t(cells.size());
    if (std::is_floating_point_v<T> && archive.Version < FirstVersionWithLongCounts) {
        auto shortCount = std::uint16_t(count);
        archive.Exchange(shortCount);
        count = shortCount;
    } else {
        archive.Exchange(count);
    }
    ExchangeCells(archive, count);
}

template <typename T> void DataArray<T>::ExchangeCells(Archive &archive, std::uint32_t count)
{
    if (archive.IsStoring()) {
        archive.Write(cells.data(), cells.size() * sizeof(T));
        return;
    }
    // The count comes from the stream, so it is checked before memory is taken for it.
    archive.CheckCount(count, sizeof(T));
    cells.assign(count, T{});
    if (count)
        archive.Read(cells.data(), cells.size() * sizeof(T));
}

// This hides the base's Serialize, which is not virtual: a call through DataArray would use the
// other form of the count.
void NCDWordArray::Serialize(Archive &archive)
{
    std::uint32_t count = std::uint32_t(GetSize());
    if (archive.IsStoring())
        archive.WriteCount(count);
    else
        count = archive.ReadCount();
    ExchangeCells(archive, count);
}

// The header declares these extern, so a further cell type needs a line in both places.
template class DataArray<float>;
template class DataArray<double>;
template class DataArray<std::uint32_t>;
