// What the library keeps once per process: its charts, the settings of the user and of the host that count
// for all of them.
#pragma once

#include "chart/ChartRecord.h"

#include <unordered_map>

class RBaseEnt;

struct LibraryState {
    LibraryState(); // started by the first call into the library
    void End();     // with the process: reports and deletes the charts that are left

    std::unordered_map<int, RBaseEnt *> ChartRegistry; // by chart handle
    int LowestFreeHandle = 1;                          // none below it is free for charts without a window
    int ResourceCharset = 0;                           // character set of the resource library found
    ::LocaleSettings LocaleSettings;                   // copied into every new chart
};

LibraryState &Library();
