// Where diagnostic texts go: standard error, unless the host wants them.
#include "platform/kernel/Resources.h"

#include <cstdio>

static void (*debugSink)(const char *text) = nullptr;

void SetDebugOutput(void (*sink)(const char *text))
{
    debugSink = sink;
}

void OutputDebugString(const std::string &text)
{
    if (debugSink)
        debugSink(text.c_str());
    else
        std::fputs(text.c_str(), stderr);
}
