// Lets the allocations of this thread fail.
#pragma once

#include <climits>

#if defined(__GLIBC__) && !defined(__SANITIZE_ADDRESS__) && !defined(__SANITIZE_THREAD__)
#define QC_ALLOCATIONS_CAN_FAIL 1
#endif

constexpr int NoneFails = INT_MAX;

inline thread_local int allocationsLeft = NoneFails; // before one fails; all behind it succeed
