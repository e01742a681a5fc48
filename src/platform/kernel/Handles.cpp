#include "platform/kernel/Handles.h"

#include "platform/kernel/Lasting.h"
#include "platform/kernel/Turn.h"

#include <limits>

int32_t HandleNumbers::Take()
{
    // Numbers lie apart, so that a slip in a host's arithmetic seldom meets another handle. When the last one
    // is reached, the gaps are used, and then the numbers that are free again: a server draws for months.
    constexpr int32_t step = 16;
    int32_t number;
    do {
        number = next;
        if (next > last - step)
            next = first + ++pass % step;
        else
            next += step;
    } while (!inUse.insert(number).second);
    return number;
}

namespace {

HandleNumbers &Numbers()
{
    return Lasting<HandleNumbers>(65536, std::numeric_limits<int32_t>::max());
}

} // namespace

int32_t NewHandle()
{
    const Turn turn; // windows take theirs outside
    return Numbers().Take();
}

void FreeHandle(int32_t handle)
{
    const Turn turn;
    Numbers().GiveBack(handle);
}
