// Start and end of the library, resource libraries, and what a host with a message loop of its
// own calls for the library's dialogs.
#include "frame/Library.h"

#include "chart/ChartCall.h"
#include "chart/Diagnostics.h"
#include "dialogs/Dialogs.h"
#include "frame/Charts.h"
#include "frame/MaximizedView.h"
#include "platform/kernel/Resources.h"
#include "platform/kernel/Turn.h"

namespace {

constexpr UINT ChartClassStyle = 0x2008; // double clicks, aligned on bytes

// Resource libraries that are taken when they lie beside the library, and the character set of their texts.
constexpr struct {
    const char *FileName;
    int CharacterSet;
} ResourceLibraries[] = {{"qc932b.dll", 128}, {"qc936b.dll", 134}, {"qcgrc32b.dll", 0}};

std::string ProfileText(const char *key, const std::string &missing, size_t longest)
{
    return GetProfileString("intl", key, missing.c_str()).substr(0, longest);
}

LocaleSettings ReadLocaleSettings()
{
    LocaleSettings locale;
    locale.ThousandsSeparator = ProfileText("sThousand", locale.ThousandsSeparator, 3);
    locale.ListSeparator = ProfileText("sList", locale.ListSeparator, 3);
    locale.TimeSeparator = ProfileText("sTime", locale.TimeSeparator, 3);
    locale.DateSeparator = ProfileText("sDate", locale.DateSeparator, 3);
    locale.DecimalSeparator = ProfileText("sDecimal", locale.DecimalSeparator, 3);
    locale.AmText = ProfileText("s1159", locale.AmText, 9);
    locale.PmText = ProfileText("s2359", locale.PmText, 9);
    locale.ShortDateFormat = ProfileText("sShortDate", locale.ShortDateFormat, 19);
    locale.LongDateFormat = ProfileText("sLongDate", locale.LongDateFormat, 39);
    locale.LeadingZeroFlag = GetProfileInt("intl", "iTLZero", locale.LeadingZeroFlag);
    locale.TimeFormat24 = GetProfileInt("intl", "iTime", locale.TimeFormat24);
    locale.DateOrder = GetProfileInt("intl", "iDate", locale.DateOrder);
    return locale;
}

} // namespace

LibraryState &Library()
{
    // Its memory stays: hosts may call from destructors that run later.
    static auto *const state = new LibraryState;
    static const struct End {
        ~End() { state->End(); }
    } end;
    return *state;
}

LibraryState::LibraryState()
{
    const std::string folder = LibraryFolder();
    for (const auto &candidate : ResourceLibraries) {
        if (OpenResourceLibrary(folder + candidate.FileName)) {
            ResourceCharset = candidate.CharacterSet;
            break;
        }
    }
    for (const char *name : {"QCGraphClass", "QCSGraphClass", "QCPieClass", "QCPGraphClass"}) {
        const WNDCLASSA windowClass = {ChartClassStyle, DefWindowProcA, name};
        RegisterClassA(&windowClass);
    }
    LocaleSettings = ReadLocaleSettings();
    OfferDialogs();
    Dialogs().Maximized = MakeMaximizedView;
}

void LibraryState::End()
{
    const Turn turn;
    if (!ChartRegistry.empty())
        Report(Diagnostic::ChartsLeft);
    // A chart may destroy others while it goes, so each leaves the registry first.
    while (!ChartRegistry.empty()) {
        const ChartOwner chart(ChartRegistry.begin()->second);
        ChartRegistry.erase(ChartRegistry.begin());
    }
    CloseResourceLibrary();
}

void QCDebugOutput(int code)
{
    const Turn turn;
    Report(Diagnostic(code));
}

int QCchangeresources(const char *fileName, int characterSet, int applyToCharts)
try {
    const Turn turn;
    CloseResourceLibrary();
    const bool opened = !fileName || OpenResourceLibrary(fileName);
    if (applyToCharts) {
        for (int chart : ChartHandles())
            QCnset(chart, QCP_nCHARSET, characterSet);
    }
    return opened;
} catch (...) {
    return 0;
}

int QCgethelpcontext(HWND control)
{
    const Turn turn;
    return GetHelpTopic(control);
}

// The dialogs take part in the event loop of the process: there is nothing to translate and no idle work
// left.

int QCfilterdllmsg(MSG *)
{
    return 0;
}

int QCprocessdllidle()
{
    return 0;
}
