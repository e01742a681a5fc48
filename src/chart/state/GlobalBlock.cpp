/*
 * Copies bytes into a new movable global block of at least leastSize bytes, zero-filled after
 * them; without memory the result is empty.
 */
#include "chart/Operations.h"
#include "qccodes.h"

#include <algorithm>
#include <cstring>

std::optional<GlobalBlock> MakeGlobalBlock(std::span<const unsigned char> bytes, std::size_t leastSize)
{
    const HGLOBAL block = GlobalAlloc(GMEM_MOVEABLE | GMEM_ZEROINIT, std::max(bytes.size(), leastSize));
    void *const memory = GlobalLock(block);
    if (!memory) {
        GlobalFree(block);
        return std::nullopt;
    }
    std::memcpy(memory, bytes.data(), bytes.size());
    GlobalUnlock(block);
    // Reports the bytes copied, not the padded size.
    return GlobalBlock{block, int(bytes.size())};
}
