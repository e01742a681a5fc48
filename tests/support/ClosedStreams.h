// A daemon that has closed its standard input, output and error. They come back at the end.
#pragma once

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>

class ClosedStreams {
public:
    ClosedStreams()
    {
        constexpr int high = 100; // out of the way of what opens meanwhile
        std::fflush(stdout);
        for (int i = 0; i < count; ++i) {
            kept[i] = fcntl(i, F_DUPFD_CLOEXEC, high);
            close(i);
        }
    }
    ~ClosedStreams()
    {
        for (int i = 0; i < count; ++i) {
            if (kept[i] >= 0 && dup2(kept[i], i) == i)
                close(kept[i]);
        }
    }
    ClosedStreams(const ClosedStreams &) = delete;
    ClosedStreams &operator=(const ClosedStreams &) = delete;

private:
    static constexpr int count = 3;
    int kept[count];
};
