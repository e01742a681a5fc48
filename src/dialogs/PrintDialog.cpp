/*
 * Lets the user choose a printer, its page setup, a style and a number of pages, and then prints
 * the chart. ChoosePrinter sets printer, abilities and setup, and ShowSetup displays them; the
 * style buttons act on the preview. OK leads to Accept, where the host may change the printer or
 * stop, and CarryOut prints with what Accept left in the members. The preview changes the style of
 * the chart itself, so both ways out end it: OnEnd after a cancel, CarryOut after printing. Asking
 * the host or a printer may end the dialog or the chart, hence the checks of IsOpen and Alive.
 */
#include "dialogs/PrintDialog.h"

#include "chart/Dialogs.h"
#include "chart/HelpTopics.h"
#include "dialogs/PrintProgress.h"
#include "dialogs/PrinterSetup.h"
#include "dialogs/SettingRows.h"
#include "output/Metafiles.h"
#include "platform/gdi/Pictures.h"
#include "platform/kernel/Numbers.h"
#include "platform/kernel/Resources.h"

#include <algorithm>
#include <new>

namespace {

enum Control {
    PrinterChoiceList = 1067,
    OrientationIcon = 1068,
    SetupButton = 1071,
    OrientationLabel = 1079,
    PaperLabel = 1080,
    SourceTitle = 1572,
    SourceLabel = 1081,
    StyleGroup = 1714,
    // The buttons follow the order of the viewing styles, so FirstStyle + style is the button and
    // id - FirstStyle the style.
    FirstStyle = 1715,
    SymbolStyle = 1717,
    PagesGroup = 1530,
    OnePage = 1531,
    SeveralPages = 1532,
    PageCount = 1533,
    PageCountBar = 1537,
    HelpButton = 9,
};
constexpr int Template = 130, HelpTopic = 340, StyleCount = 3;

// Also in the queue of the printer.
std::string DocumentTitle(const RBaseEnt &chart)
{
    constexpr size_t longest = 30;
    const std::string title = NameOfChart(chart, longest);
    return title.empty() ? "chart" : title;
}

// A sheet with lines of writing.
void DrawSheet(DeviceContext &dc, ControlPanel::PictureSize size)
{
    constexpr int distance = 4, margin = 4;
    dc.SelectPen({Pen::Solid, 1, 0x404040});
    dc.SelectBrush(Brush::Solid(0xFFFFFF));
    dc.Rectangle(0, 0, size.Width, size.Height);
    dc.SelectPen({Pen::Solid, 1, 0xA0A0A0});
    for (int y = margin; y < size.Height - margin; y += distance) {
        dc.MoveTo(margin, y);
        dc.LineTo(size.Width - margin, y);
    }
}

// While a chart is printed, its user can only cancel that.
class BusyWindows {
public:
    explicit BusyWindows(RBaseEnt &target) : call(target), chart(target) { Enable(false); }
    ~BusyWindows()
    {
        // The chart may have gone during printing; its members and windows are then out of reach.
        if (!call.Alive())
            return;
        // Comes before SetFocus, as a disabled window cannot take the focus.
        Enable(true);
        chart.InvalidateOutput();
        SetFocus(chart.OutputWindow());
    }
    BusyWindows(const BusyWindows &) = delete;
    BusyWindows &operator=(const BusyWindows &) = delete;

private:
    void Enable(bool enable)
    {
        for (const HWND window : {chart.AlternateTargetWindow, chart.Handle()})
            EnableWindow(window, enable);
    }
    const ChartCall call;
    RBaseEnt &chart;
};

// Fonts of a fixed size count on the resolution of the printer.
class PrinterMetrics {
public:
    PrinterMetrics(RBaseEnt &target, const DeviceContext &printer) : chart(target)
    {
        chart.GetDeviceMetrics(printer);
    }
    ~PrinterMetrics() { chart.DevicePixelsPerInch = {}; }
    PrinterMetrics(const PrinterMetrics &) = delete;
    PrinterMetrics &operator=(const PrinterMetrics &) = delete;

private:
    RBaseEnt &chart;
};

} // namespace

PrintDialog::PrintDialog(RBaseEnt &target, std::optional<Extent> wanted)
    : TaskDialog(Template, target), size(wanted), preview(target)
{
}

PrintDialog::~PrintDialog()
{
    End(CancelButton);
}

void PrintDialog::OnInit()
{
    SetText(0, LoadString(62122) + DocumentTitle(chart));
    OfferControl(*this, HelpButton, OfferHelp(chart));
    for (const int control : {SourceTitle, SourceLabel})
        KeepRoom(control);
    OfferPages();
    ListPrinters();
    // The dialog may have been closed while the default printer was asked.
    if (IsOpen())
        OfferStyles();
}

void PrintDialog::OfferStyles()
{
    enum { NotOffered, AsShown, StartsMonochrome };
    const bool hasSymbols = chart.ObjectType != QCPIECHART && chart.ObjectType != QCSGRAPH3D;
    ShowControl(StyleGroup, chart.PrintingStyleOffer != NotOffered);
    ShowControl(SymbolStyle, hasSymbols);
    int style = std::clamp(chart.WorkingStyle.ViewingStyle, 0, StyleCount - 1);
    // A chart in colour starts in monochrome if the host wants that, with symbols only if
    // MonochromeSymbols is set and its type has them; a style that is already monochrome stays.
    const bool becomesGrey = chart.PrintingStyleOffer == StartsMonochrome && style == InColor;
    if (becomesGrey)
        style = chart.MonochromeSymbols && hasSymbols ? MonochromeWithSymbols : Monochrome;
    SetChecked(FirstStyle + style, true);
    if (becomesGrey)
        preview.Show(style);
}

void PrintDialog::OfferPages()
{
    furtherPages = CountFurtherPages(chart);
    ShowControl(PagesGroup, furtherPages > 0);
    SetChecked(OnePage, true);
    // Starts at the upper end: with 4 further pages the bar runs from 1 to 4 and stands at 4.
    SetScrollRange(PageCountBar, 1, furtherPages, furtherPages);
    FollowPages();
}

void PrintDialog::FollowPages()
{
    EnableControl(PageCount, IsChecked(SeveralPages));
    EnableControl(PageCountBar, IsChecked(SeveralPages));
    SetText(PageCount, FormatInt(ScrollPosition(PageCountBar)));
}

void PrintDialog::ListPrinters()
{
    printers = InstalledPrinters();
    std::vector<ListEntry> entries;
    for (const PrinterName &name : printers.Names)
        entries.push_back({name.Device});
    SetEntries(PrinterChoiceList, entries);
    Select(PrinterChoiceList, int(printers.Default));
    ChoosePrinter(int(printers.Default));
}

void PrintDialog::ChoosePrinter(int entry)
{
    printer = printers.Names[size_t(entry)];
    abilities = AskPrinter(printer);
    // Without an answer from the printer, setup keeps its former contents, but ShowSetup then
    // writes "unknown" in their place and greys OK.
    if (abilities) {
        setup = abilities->Usual;
        setup.IsLandscape = IsLandscape(chart.PrintOrientation, setup.IsLandscape);
    }
    ShowSetup();
}

void PrintDialog::ShowSetup()
{
    const bool isThere = abilities.has_value(), hasSource = !setup.Source.Name.empty();
    const std::string unknown = LoadString(62124);
    EnableControl(OkButton, isThere);
    EnableControl(SetupButton, isThere);
    ShowControl(OrientationIcon, isThere);
    constexpr int shortSide = 21, longSide = 29;
    SetIcon(OrientationIcon,
            setup.IsLandscape ? PictureSize{longSide, shortSide} : PictureSize{shortSide, longSide},
            DrawSheet);
    SetText(OrientationLabel, isThere ? LoadString(setup.IsLandscape ? 62126 : 62125) : unknown);
    SetText(PaperLabel, isThere ? setup.Paper.Name : unknown);
    SetText(SourceLabel, isThere ? setup.Source.Name : unknown);
    // Hidden only for a printer that answers and names no source; for one that does not answer the
    // source shows as unknown.
    ShowControl(SourceTitle, !isThere || hasSource);
    ShowControl(SourceLabel, !isThere || hasSource);
}

void PrintDialog::OnControl(int id, ControlEvent event)
{
    if (id == PrinterChoiceList && event == ControlEvent::Selected && Selected(id) >= 0)
        ChoosePrinter(Selected(id));
    else if (id == PageCountBar && event == ControlEvent::Scrolled)
        FollowPages();
    else if (id == PageCount && event == ControlEvent::Entered)
        FocusControl(PageCountBar); // the number is not typed
    if (event != ControlEvent::Clicked)
        return;
    // The last branch takes the clicks not claimed before it, such as those on OnePage and
    // SeveralPages. SetupButton may dereference abilities, since ShowSetup greys it without them.
    if (id >= FirstStyle && id < FirstStyle + StyleCount)
        preview.Show(id - FirstStyle);
    else if (id == SetupButton && ChoosePageSetup(WindowHandle(), *abilities, setup))
        ShowSetup();
    else if (id == HelpButton)
        ShowHelp(chart, HelpTopic);
    else if (id == OkButton)
        Accept();
    else if (id == CancelButton)
        End(CancelButton);
    else
        FollowPages();
}

void PrintDialog::Accept()
{
    // The choice goes to the host in these fields and is read back from them below, so they have
    // to be written before NotifyParent.
    chart.PrintDeviceName = printer.Device;
    chart.PrintDriverName = printer.Driver;
    chart.PrintPortName = printer.Port;
    // The host may choose another printer or, by taking the driver away, none.
    if (!chart.NotifyParent(NotifyPrintSettings) || !IsOpen() || chart.PrintDriverName.empty())
        return;
    printer = {chart.PrintDeviceName, chart.PrintDriverName, chart.PrintPortName};
    if (!ChoosePrinterFile(WindowHandle(), printer) || !IsOpen())
        return;
    // The bar has a position even while greyed, so it counts only with SeveralPages; 0 asks for no
    // further page.
    furtherPages = IsChecked(SeveralPages) ? ScrollPosition(PageCountBar) : 0;
    // Set before Finish, so that OnEnd leaves the preview, and with it the chosen style, in place
    // until CarryOut has printed.
    isAccepted = true;
    Finish();
}

void PrintDialog::OnEnd()
{
    if (!isAccepted)
        preview.End();
}

bool PrintDialog::CarryOut()
{
    constexpr int noPrinter = 61737, notPrinted = 61739;
    const ChartCall call(chart);
    PrintResult result = PrintResult::Failed;
    // Tells how far it got: noPrinter until the printer has answered, notPrinted after that.
    int message = noPrinter;
    try {
        // Alive comes second, because the chart may go while the printer is asked.
        if (AskPrinter(printer) && call.Alive()) {
            message = notPrinted;
            result = Print();
        }
    } catch (const std::bad_alloc &) {
        // A failure like any other: the chart gets its style back.
    }
    preview.End();
    // Only Failed brings a message; any other result but Printed returns false in silence.
    if (call.Alive() && result == PrintResult::Failed)
        ShowError(chart.OutputWindow(), LoadString(message));
    return result == PrintResult::Printed;
}

// The order of the locals counts, as they are destroyed in reverse: metrics goes before page, and
// the windows are enabled again only after both.
PrintResult PrintDialog::Print()
{
    const ChartCall call(chart);
    const BusyWindows windows(chart);
    const std::string title = DocumentTitle(chart);
    const auto progress = std::make_shared<PrintProgress>(title);
    progress->Open(chart.OutputWindow());
    const std::unique_ptr<DeviceContext, void (*)(DeviceContext *)> page(CreatePrinterContext(printer, setup),
                                                                         DeleteContext);
    const PrinterMetrics metrics(chart, *page);
    const PrintResult result = PrintPages(
        chart, *page, {title, size, furtherPages, [&](int number) { return progress->BeginPage(number); }});
    progress->End(OkButton);
    return result;
}

bool LaunchPrint(RBaseEnt &chart, Extent size, bool fullPage)
{
    // The size is checked only if it will be used; a full page ignores it.
    if (!chart.AllowExport || (!fullPage && !CheckPictureSize(size)))
        return false;
    const std::optional<Extent> wanted = fullPage ? std::nullopt : std::optional(size);
    if (const auto open =
            std::dynamic_pointer_cast<PrintDialog>(chart.OwnedDialogs[size_t(KeptDialog::Print)]))
        open->SetSize(wanted); // it is the same dialog, for another size now
    const TaskState state =
        LaunchTask(chart, KeptDialog::Print, [&] { return std::make_shared<PrintDialog>(chart, wanted); });
    // Waiting counts as success too, so true does not mean that a page has been printed.
    return state == TaskState::Waiting || state == TaskState::Done;
}
