// Runs a part of a test in a forked process.
#pragma once

#include <sys/wait.h>
#include <unistd.h>

// The allocator of the address sanitizer may stay locked in a process that is forked while other threads
// allocate.
#ifdef __SANITIZE_ADDRESS__
constexpr bool ForksAmidThreads = false;
#else
constexpr bool ForksAmidThreads = true;
#endif

// The result is the exit status, or -1 when the process was killed or took too long.
template <class Body> int InWorker(Body body)
{
    const pid_t worker = fork();
    if (worker == 0) {
        constexpr unsigned patience = 60;
        alarm(patience);
        _exit(body());
    }
    int status = 0;
    waitpid(worker, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}
