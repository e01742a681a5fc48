#include "platform/kernel/Handles.h"

#include "platform/kernel/Turn.h"

#include <limits>

int32_t NewHandle()
{
    // Numbers lie apart, so that a slip in a host's arithmetic seldom meets another handle. When the last one
    // is reached, the gaps are used: a chart that is redrawn for months needs them all.
    constexpr int32_t first = 65536, step = 16;
    const Turn turn; // windows take theirs outside
    static int32_t pass = 0, next = first;
    if (pass == step)
        return 0;
    const int32_t handle = next;
    if (next > std::numeric_limits<int32_t>::max() - step)
        next = first + ++pass;
    else
        next += step;
    return handle;
}
