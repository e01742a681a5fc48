#include "platform/kernel/Turn.h"

#include <pthread.h>

#include <chrono>
#include <mutex>
#include <utility>

namespace {

thread_local int depth = 0; // open turns of this thread

// It outlives everything, also the charts that a host ends at the very last.
std::timed_mutex *&Gate()
{
    static auto *gate = new std::timed_mutex;
    return gate;
}

// A forked process has no other threads that could finish their turn, so a fork waits until none runs. But
// not for ever: Qt also forks to start programs, in threads that the one with the turn may be waiting for.
thread_local bool holdsForFork = false;

void BeforeFork()
{
    constexpr std::chrono::milliseconds patience(500);
    holdsForFork = depth == 0 && Gate()->try_lock_for(patience);
}

void AfterForkInParent()
{
    if (holdsForFork)
        Gate()->unlock();
}

void AfterForkInChild()
{
    if (holdsForFork)
        Gate()->unlock();
    else if (depth == 0)
        Gate() = new std::timed_mutex; // nobody is left who could open the old one
}

void Enter()
{
    static const int registered = pthread_atfork(BeforeFork, AfterForkInParent, AfterForkInChild);
    (void)registered;
    Gate()->lock();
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
        Gate()->unlock();
}

Interlude::Interlude() : before(std::exchange(depth, 0))
{
    if (before > 0)
        Gate()->unlock();
}

Interlude::~Interlude()
{
    if (before > 0)
        Gate()->lock();
    depth = before;
}
