/* A host program in plain C that keeps the messages of its windows. */
#pragma once

#include "qccodes.h"

#ifdef __cplusplus
extern "C" {
#endif

enum { WM_STEP = WM_USER + 1, MostMessages = 100 };
enum { StepLast, StepLater }; /* the host ends after this step; somebody will post WM_STEP for the next */

typedef struct {
    MSG Messages[MostMessages];
    int Count;
    HWND Main, Child;
} HostLog;

/* Opens two windows, runs `step` with the numbers 0, 1, ... from the message loop, closes the windows and
   returns the exit code that ended the loop. */
int RunPlainHost(HostLog *log, int (*step)(int number));

#ifdef __cplusplus
}
#endif
