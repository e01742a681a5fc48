// Memory blocks that the library and its hosts hand to each other: whoever holds the handle frees the block.
#include "platform/kernel/Handles.h"
#include "platform/kernel/Lasting.h"
#include "platform/kernel/Turn.h"
#include "qccodes.h"
#include "qcplatform.h"

#include <cstdlib>
#include <memory>
#include <new>

namespace {

struct FreeBytes {
    void operator()(void *bytes) const { std::free(bytes); }
};
struct Block {
    std::unique_ptr<void, FreeBytes> Bytes;
    size_t Size = 0;
    int Locks = 0;
};

HandleTable<Block> &Blocks()
{
    return Lasting<HandleTable<Block>>();
}

} // namespace

HGLOBAL GlobalAlloc(UINT flags, size_t size)
try {
    const Turn turn;
    Block block;
    block.Size = size;
    block.Bytes.reset(flags & GMEM_ZEROINIT ? std::calloc(size, 1) : std::malloc(size));
    // An empty block may have no bytes, as malloc may return null for size 0; only a larger one
    // has failed then.
    if (size > 0 && !block.Bytes)
        return 0;
    return Blocks().Add(std::move(block));
} catch (const std::bad_alloc &) {
    // The table may run out of memory as well; the block frees its bytes on the way here.
    return 0;
}

void *GlobalLock(HGLOBAL handle)
{
    const Turn turn;
    Block *block = Blocks().Find(handle);
    // An empty block gives null and counts no lock, so it needs no unlock.
    if (!block || block->Size == 0)
        return nullptr;
    ++block->Locks;
    return block->Bytes.get();
}

// Non-zero while the block is still locked by others.
BOOL GlobalUnlock(HGLOBAL handle)
{
    const Turn turn;
    Block *block = Blocks().Find(handle);
    if (!block || block->Locks == 0)
        return 0;
    // After two locks the first unlock gives 1 and the second 0, the same as for an unknown or
    // unlocked handle.
    return --block->Locks > 0;
}

size_t GlobalSize(HGLOBAL handle)
{
    const Turn turn;
    const Block *block = Blocks().Find(handle);
    return block ? block->Size : 0;
}

HGLOBAL GlobalFree(HGLOBAL handle)
{
    const Turn turn;
    // The block taken out is a temporary that frees its bytes here, whatever its lock count. An
    // unknown handle comes back unchanged as the sign of failure.
    return Blocks().Take(handle) ? 0 : handle;
}
