/*
 * Answers malloc, calloc and realloc itself, with null or with what glibc's own functions give. A
 * countdown per thread decides which. Tests set it just before the call in question and put
 * NoneFails back afterwards.
 */
#include "Allocations.h"

#include <dlfcn.h>

#include <cstddef>
#include <cstring>

#ifdef QC_ALLOCATIONS_CAN_FAIL

// Fontconfig does not survive its own, also where the C library allocates for it.
static bool IsFragile(void *caller)
{
    Dl_info library = {};
    return dladdr(caller, &library) && library.dli_fname &&
           (std::strstr(library.dli_fname, "libfontconfig") || std::strstr(library.dli_fname, "libc.so"));
}

static bool Fails(void *caller)
{
    // Starting from 2, two calls succeed, the third finds 0 and is the one to fail, and the -1 it
    // leaves lets the rest succeed.
    if (allocationsLeft == NoneFails || allocationsLeft < 0 || allocationsLeft-- > 0)
        return false;
    if (!IsFragile(caller))
        return true;
    allocationsLeft = 0; // the next one
    return false;
}

extern "C" {
void *__libc_malloc(size_t);
void *__libc_calloc(size_t, size_t);
void *__libc_realloc(void *, size_t);

__attribute__((visibility("default"))) void *malloc(size_t size)
{
    return Fails(__builtin_return_address(0)) ? nullptr : __libc_malloc(size);
}
__attribute__((visibility("default"))) void *calloc(size_t count, size_t size)
{
    return Fails(__builtin_return_address(0)) ? nullptr : __libc_calloc(count, size);
}
__attribute__((visibility("default"))) void *realloc(void *block, size_t size)
{
    return Fails(__builtin_return_address(0)) ? nullptr : __libc_realloc(block, size);
}
}

#endif
