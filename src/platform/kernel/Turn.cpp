#include "platform/kernel/Turn.h"

#include <pthread.h>

#include <mutex>
#include <utility>

namespace {

thread_local int depth = 0; // open turns of this thread

std::mutex &Gate()
{
    static auto *const gate = new std::mutex; // also for charts that a host ends at the very last
    return *gate;
}

void Enter()
{
    // A forked process has no other threads that could finish their turn, so nobody forks while one runs.
    static const int registered = pthread_atfork([] { depth > 0 ? void() : Gate().lock(); },
                                                 [] { depth > 0 ? void() : Gate().unlock(); },
                                                 [] { depth > 0 ? void() : Gate().unlock(); });
    (void)registered;
    Gate().lock();
}

} // namespace

Turn::Turn()
{
    if (depth == 0)
        Enter();
    ++depth;
}

Turn::~Turn()
{
    if (--depth == 0)
        Gate().unlock();
}

Interlude::Interlude() : before(std::exchange(depth, 0))
{
    if (before > 0)
        Gate().unlock();
}

Interlude::~Interlude()
{
    if (before > 0)
        Gate().lock();
    depth = before;
}
