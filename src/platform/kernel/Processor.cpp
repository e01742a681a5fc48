/*
 * Executes vzeroupper, compiled for AVX in a function of its own, where a one-time check finds
 * AVX.
 */
#include "platform/kernel/Processor.h"

#ifdef __x86_64__
#include <immintrin.h>

__attribute__((target("avx"))) static void ClearUpperHalves()
{
    _mm256_zeroupper();
}

void ReleaseWideRegisters()
{
    static const bool areWide = __builtin_cpu_supports("avx");
    if (areWide)
        ClearUpperHalves();
}
#else
void ReleaseWideRegisters()
{
}
#endif
