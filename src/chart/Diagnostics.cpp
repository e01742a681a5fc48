#include "chart/Diagnostics.h"

#include "platform/kernel/Resources.h"

int DiagnosticsEnabled = 0;

void Report(Diagnostic diagnostic)
try {
    constexpr size_t longest = 254;
    if (DiagnosticsEnabled)
        OutputDebugString(LoadString(int(diagnostic)).substr(0, longest));
} catch (...) {
    // Without memory for the text there is nobody to tell.
}
