// Where diagnostic texts go: standard error, unless the host wants them.
#include "platform/kernel/Application.h"
#include "platform/kernel/Resources.h"
#include "platform/kernel/Turn.h"

#include <cstdio>

static void (*debugSink)(const char *text) = nullptr;

void SetDebugOutput(void (*sink)(const char *text))
{
    const Turn turn;
    debugSink = sink;
}

void OutputDebugString(const std::string &text)
{
    if (const auto sink = ProcessEnds() ? nullptr : debugSink) {
        const Interlude hosts;
        sink(text.c_str());
    } else {
        std::fputs(text.c_str(), stderr);
    }
}
