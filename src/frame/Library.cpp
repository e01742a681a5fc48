// Start and end of the library, resource libraries, and what a host with a message loop of its
// own calls for the library's dialogs.
#include "frame/Library.h"

#include "chart/ChartCall.h"
#include "chart/Diagnostics.h"
#include "dialogs/Dialogs.h"
#include "frame/Charts.h"
#include "frame/MaximizedView.h"
#include "platform/kernel/Application.h"
#include "platform/kernel/Characters.h"
#include "platform/kernel/Resources.h"
#include "platform/kernel/Turn.h"

namespace {

constexpr UINT ChartClassStyle = 0x2008; // double clicks, aligned on bytes

// Resource libraries that are taken when they lie beside the library, and the character set of their texts.
constexpr struct {
    const char *FileName;
    int CharacterSet;
} ResourceLibraries[] = {{"qc932b.dll", 128}, {"qc936b.dll", 134}, {"qcgrc32b.dll", 0}};

void ReadText(std::string &setting, const char *name, size_t longest)
{
    setting = CutText(GetRegionalText(name, setting), longest);
}

// What separates the decimals can neither group the digits nor part numbers from each other.
void KeepDecimalsApart(LocaleSettings &locale)
{
    const bool isComma = locale.DecimalSeparator == ",";
    if (locale.ThousandsSeparator == locale.DecimalSeparator)
        locale.ThousandsSeparator = isComma ? "." : ",";
    if (locale.ListSeparator == locale.DecimalSeparator)
        locale.ListSeparator = ";";
}

LocaleSettings ReadLocaleSettings()
{
    constexpr size_t longestSeparator = 3, longestHalfOfDay = 9, longestShortDate = 19, longestLongDate = 39;
    LocaleSettings locale;
    ReadText(locale.ThousandsSeparator, "sThousand", longestSeparator);
    ReadText(locale.ListSeparator, "sList", longestSeparator);
    ReadText(locale.TimeSeparator, "sTime", longestSeparator);
    ReadText(locale.DateSeparator, "sDate", longestSeparator);
    ReadText(locale.DecimalSeparator, "sDecimal", longestSeparator);
    ReadText(locale.AmText, "s1159", longestHalfOfDay);
    ReadText(locale.PmText, "s2359", longestHalfOfDay);
    ReadText(locale.ShortDateFormat, "sShortDate", longestShortDate);
    ReadText(locale.LongDateFormat, "sLongDate", longestLongDate);
    locale.LeadingZeroFlag = GetRegionalNumber("iTLZero", locale.LeadingZeroFlag);
    locale.TimeFormat24 = GetRegionalNumber("iTime", locale.TimeFormat24);
    locale.DateOrder = GetRegionalNumber("iDate", locale.DateOrder);
    KeepDecimalsApart(locale);
    return locale;
}

} // namespace

LibraryState &Library()
{
    // Its memory stays: hosts may call from destructors that run later.
    static auto *const state = new LibraryState;
    static const struct End {
        ~End()
        {
            NoteProcessEnd();
            state->End();
        }
    } end;
    return *state;
}

LibraryState::LibraryState()
{
    const std::string folder = LibraryFolder();
    for (const auto &candidate : ResourceLibraries) {
        if (OpenResourceLibrary(folder + candidate.FileName, candidate.CharacterSet)) {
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
    const bool opened = !fileName || OpenResourceLibrary(fileName, characterSet);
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
