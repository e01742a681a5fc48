/*
 * Writes the bytes, and after each failure reports whether opening or writing failed and asks
 * whether to try again. It gives up when the user cancels or the call is no longer alive.
 */
#include "output/SaveFile.h"

#include "chart/ChartCall.h"
#include "chart/Diagnostics.h"
#include "platform/kernel/Files.h"
#include "platform/kernel/Resources.h"

bool SaveFile(RBaseEnt &chart, const std::string &fileName, std::span<const unsigned char> bytes)
{
    constexpr int cannotOpen = 61735, cannotWrite = 61736;
    const ChartCall call(chart);
    if (bytes.empty())
        return false;
    while (!WriteFile(fileName, bytes)) {
        const int message = CanOpenForWriting(fileName) ? cannotWrite : cannotOpen;
        Report(Diagnostic(message));
        if (!AskRetryOrCancel(chart.OutputWindow(), "Error", LoadString(message)) || !call.Alive())
            return false;
    }
    return true;
}
