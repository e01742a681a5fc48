// Charts end when no memory is left: that is how a host may want to get some.
#include "qcgrpcs.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <new>

static bool isMemoryLeft = true;

void *operator new(std::size_t size)
{
    void *const memory = isMemoryLeft ? std::malloc(size) : nullptr;
    return memory ? memory : throw std::bad_alloc();
}

// The one of a sanitizer would not give memory that the others may free.
void *operator new(std::size_t size, const std::nothrow_t &) noexcept
{
    return isMemoryLeft ? std::malloc(size) : nullptr;
}

void operator delete(void *memory) noexcept
{
    std::free(memory);
}

void operator delete(void *memory, std::size_t) noexcept
{
    std::free(memory);
}

TEST(Memory, IsNotNeededToEndAChart)
{
    constexpr RECT place = {0, 0, 400, 300};
    for (int type : {QCGRAPH, QCPIECHART, QCSGRAPH, QCPGRAPH, QCSGRAPH3D}) {
        for (bool isDrawn : {false, true}) {
            const int chart = QCcreate(type, 0, &place, 0, 1);
            if (isDrawn) {
                QCreinitialize(chart);
                EXPECT_EQ(QCallocateindmemory(chart), 1);
                EXPECT_EQ(QCresetimage(chart, 400, 300), 1);
            }
            isMemoryLeft = false;
            const int isEnded = QCdestroy(chart);
            isMemoryLeft = true;
            EXPECT_EQ(isEnded, 1) << type;
        }
    }
}
