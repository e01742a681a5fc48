#include "chart/Diagnostics.h"

#include "platform/gdi/Objects.h"
#include "platform/kernel/Resources.h"

int DiagnosticsEnabled = 0;

void Report(Diagnostic diagnostic, std::optional<unsigned> about)
try {
    if (!DiagnosticsEnabled)
        return;
    constexpr size_t longest = 254;
    std::string text = LoadString(int(diagnostic)).substr(0, longest);
    if (about)
        text.insert(text.find_last_not_of(".\n") + 1, ": " + std::to_string(*about));
    if (!text.empty() && text.back() != '\n') // some are texts of message boxes
        text += '\n';
    OutputDebugString(text);
} catch (...) {
    // Without memory for the text there is nobody to tell.
}

void ReportMissingFonts()
{
    static bool isTold = false;
    if (!DiagnosticsEnabled || isTold || HasFonts())
        return;
    isTold = true;
    Report(Diagnostic::NoFonts);
}
