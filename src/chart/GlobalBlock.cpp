/*
 * Copies bytes into a movable global block and hands its handle over unlocked.
 */
#include "chart/Operations.h"
#include "qccodes.h"

#include <cstring>

std::optional<GlobalBlock> MakeGlobalBlock(std::span<const unsigned char> bytes)
{
    const HGLOBAL block = GlobalAlloc(GMEM_MOVEABLE | GMEM_ZEROINIT, bytes.size());
    void *const memory = GlobalLock(block);
    // Empty input ends here too: a movable block of zero bytes cannot be locked.
    if (!memory) {
        GlobalFree(block);
        return std::nullopt;
    }
    std::memcpy(memory, bytes.data(), bytes.size());
    GlobalUnlock(block);
    return GlobalBlock{block, int(bytes.size())};
}
