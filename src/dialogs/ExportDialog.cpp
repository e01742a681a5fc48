/*
 * Asks for the format, destination and size of a picture of the chart, checks the answers and
 * exports it. The radios themselves hold the choices: after a click, Follow reads them again,
 * adapts the other controls and lets FollowUnit convert the size. Accept gathers everything in
 * choice and reaches Finish once the size and the file have passed. CarryOut works from choice and
 * does not read the controls. The starting values come from chart.ExportDefaults, where numbers
 * out of range are set to 0.
 */
#include "dialogs/ExportDialog.h"

#include "chart/HelpTopics.h"
#include "chart/axes/TypedNumber.h"
#include "dialogs/SettingRows.h"
#include "output/Pictures.h"
#include "platform/gdi/Pictures.h"
#include "platform/kernel/Numbers.h"
#include "platform/kernel/Resources.h"
#include "types/graph3d/SGraph3D.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <string_view>

namespace {

// The radios of a group have consecutive ids, in the order of the enum they are cast to: format 2
// is 1502, and the third destination is PrinterButton, 1026. A new radio must keep both orders in
// step.
enum Control {
    FirstFormat = 1500,
    ObjectFormat = 1504,
    TextFormat = 1505,
    ClipboardButton = 1024,
    FileButton = 1025,
    PrinterButton = 1026,
    BrowseButton = 1030,
    FileEdit = 1027,
    SizeGroup = 1556,
    FirstUnit = 1055,
    WidthLabel = 1041,
    WidthEdit = 1037,
    HeightLabel = 1042,
    HeightEdit = 1038,
    UnitLabel = 1043,
    HelpButton = 9,
};
constexpr int Template = 127, HelpTopic = 300, FormatCount = 6, DestinationCount = 3, UnitCount = 4;

struct FileKind {
    std::array<std::string_view, 3> Endings; // new files get the first one
    int Filters;                             // text number
};
constexpr FileKind textFile = {{".dat", ".txt", ".csv"}, 61751};
// Indexed by ExportFormat. Endings are in lower case with their dot, since NameWithEnding compares
// them that way; places that are not used stay empty.
constexpr FileKind fileKinds[FormatCount] = {{{".wmf", ".mfp"}, 61749},
                                             {{".bmp", ".dib"}, 61750},
                                             {{".jpg", ".jpeg"}, 62140},
                                             {{".png"}, 62242},
                                             textFile,
                                             textFile};

// An ending that belongs to another format becomes that of this one.
std::string NameWithEnding(const std::string &fileName, ExportFormat format)
{
    std::filesystem::path name = fileName;
    std::string ending = name.extension();
    // Only the letters A to Z are lowered, whatever the locale, so ".JPG" is found as ".jpg".
    std::ranges::transform(ending, ending.begin(),
                           [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    const auto hasEnding = [&ending](const FileKind &kind) {
        // Without the first test, a name with no ending would match the empty places in the table
        // and be given one.
        return !ending.empty() && std::ranges::count(kind.Endings, ending) > 0;
    };
    const FileKind &kind = fileKinds[size_t(format)];
    // For PNG, "chart.bmp" becomes "chart.png". "chart.v2" stays, because no format owns ".v2",
    // and for JPEG "chart.jpeg" stays as well.
    if (!hasEnding(kind) && std::ranges::any_of(fileKinds, hasEnding))
        name.replace_extension(kind.Endings[0]);
    return name;
}

struct SizeRule {
    float PerInch; // 0 no length
    int Name;      // text number
    float Least, Most;
    int Refusal; // text number
};
// Indexed by ExportSizeUnit, with limits in the unit itself. The three lengths allow about the
// same range: 72 to 1224 at 72 per inch is 1 to 17 inches, and so is 25 to 432 at 25.4, nearly.
constexpr SizeRule unitRules[] = {{0, 62115, 1, 10000, 61742},
                                  {25.4f, 62116, 25, 432, 61744},
                                  {1, 62117, 1, 17, 61743},
                                  {72, 62118, 72, 1224, 61745}};
constexpr SizeRule pixelRule = {0, 62112, 32, 2000, 61741};

// Raster formats are measured in pixels, so the unit does not count for them.
const SizeRule &RuleOf(ExportFormat format, ExportSizeUnit unit)
{
    return IsRaster(format) ? pixelRule : unitRules[size_t(unit)];
}

// Why a size is refused, as a text number; 0 when it is not.
int FaultOf(const ExportChoice &choice)
{
    constexpr int tooWide = 61746, tooNarrow = 61747;
    const SizeRule &rule = RuleOf(choice.Format, choice.Unit);
    // The shorter side is held against the lower limit and the longer one against the upper, which
    // covers both. As each lower limit is at least 1, the division below cannot meet a height of
    // 0.
    if (std::min(choice.Width, choice.Height) < rule.Least ||
        std::max(choice.Width, choice.Height) > rule.Most)
        return rule.Refusal;
    const float aspect = choice.Width / choice.Height;
    return aspect > WidestPicture ? tooWide : aspect < NarrowestPicture ? tooNarrow : 0;
}

std::string LengthText(const RBaseEnt &chart, float length)
{
    constexpr int digits = 7;
    std::string text = FormatGeneral(length, digits);
    // A whole length gets a trailing point: 612 becomes "612.", while 8.5 stays. This comes before
    // the point is localized, as the search is for '.'.
    if (text.find_first_of(".e") == std::string::npos)
        text += '.';
    chart.LocalizeDecimalPoint(text);
    return text;
}

// In the proportions of the chart. Metafiles without a unit are ten times larger while one side is below
// 1000: so is the shorter side here, whatever the shape, and every chart becomes as large.
Extent ProposedSize(const RBaseEnt &chart)
{
    constexpr int longest = 1000;
    const RECT client = chart.GetChartClientRect();
    // A client area without width or height counts as square, which also avoids a division by 0.
    // An area 800 wide and 400 high gives 0.5 and so 1000 by 500; a square gives 999 by 999.
    const double aspect = client.right > 0 && client.bottom > 0 ? double(client.bottom) / client.right : 1;
    if (aspect == 1)
        return {longest - 1, longest - 1};
    return aspect < 1 ? Extent{longest, int(aspect * longest)} : Extent{int(longest / aspect), longest};
}

ScalePair SizeInInches(RBaseEnt &chart)
{
    DeviceContext *const screen = CreateMemoryContext();
    // The size is read from the chart after its scale has been set for a temporary context.
    // Clearing DevicePixelsPerInch afterwards keeps its value from outliving that context.
    chart.SetDeviceScale(*screen);
    DeleteContext(screen);
    chart.DevicePixelsPerInch = {};
    return chart.ImageSizeInches;
}

// The stored default itself is corrected, not just the number returned.
int ValidOr0(int &stored, int count)
{
    if (stored < 0 || stored >= count)
        stored = 0;
    return stored;
}

} // namespace

ExportDialog::ExportDialog(RBaseEnt &target) : TaskDialog(Template, target)
{
}

void ExportDialog::OnInit()
{
    if (!chart.ChartCharset)
        SetText(0, LoadString(62108) + NameOfChart(chart, LongestNameInCaption));
    ExportDefaults &defaults = chart.ExportDefaults;
    // The count is one short, so that the text format, 5, falls back to 0 as a default. The hidden
    // object format, 4, passes here and is replaced by the first format below.
    const int format = ValidOr0(defaults.Format, FormatCount - 1);
    const bool isOffered = FirstFormat + format != ObjectFormat;
    SetChecked(isOffered ? FirstFormat + format : FirstFormat, true);
    SetChecked(ClipboardButton + ValidOr0(defaults.Destination, DestinationCount), true);
    SetChecked(FirstUnit + ValidOr0(defaults.Unit, UnitCount), true);
    ShowControl(ObjectFormat, false);
    const auto *solid = dynamic_cast<const SGraph3D *>(&chart);
    constexpr int polygonsOfHost = 3;
    ShowControl(TextFormat, !solid || solid->PolyMode != polygonsOfHost);
    OfferControl(*this, HelpButton, OfferHelp(chart));

    for (int control : {SizeGroup, WidthLabel, WidthEdit, HeightLabel, HeightEdit, UnitLabel})
        KeepRoom(control);

    SetText(FileEdit, defaults.FileName);
    // A foreign file name is no more than a suggestion: ConfirmFile opens the file chooser for it
    // before anything is written.
    isProposal = defaults.IsForeign && !defaults.FileName.empty();
    const Extent proposed = ProposedSize(chart);
    plainWidth = defaults.Width.empty() ? FormatInt(proposed.Width) : defaults.Width;
    plainHeight = defaults.Height.empty() ? FormatInt(proposed.Height) : defaults.Height;
    inches = SizeInInches(chart);
    // This must be set before Follow. Otherwise FollowUnit would see a change from no unit and
    // take the lengths in the edits for the plain size.
    shownUnit = Unit();
    const float perInch = unitRules[size_t(shownUnit)].PerInch;
    // A size given in the defaults is shown as it stands, in whatever unit. Without one, a length
    // is worked out from the inches: 6 inches at 25.4 give "152.4".
    const auto textOf = [&](const std::string &byHost, const std::string &plain, float length) {
        return byHost.empty() && perInch > 0 ? LengthText(chart, length * perInch) : plain;
    };
    SetText(WidthEdit, textOf(defaults.Width, plainWidth, inches.X));
    SetText(HeightEdit, textOf(defaults.Height, plainHeight, inches.Y));
    Follow();
}

ExportFormat ExportDialog::Format() const
{
    // When no radio is checked, the negative answer becomes 0, the first format. Destination and
    // Unit do the same.
    return ExportFormat(std::max(CheckedRadio(FirstFormat, FormatCount), 0));
}

ExportDestination ExportDialog::Destination() const
{
    return ExportDestination(std::max(CheckedRadio(ClipboardButton, DestinationCount), 0));
}

ExportSizeUnit ExportDialog::Unit() const
{
    return ExportSizeUnit(std::max(CheckedRadio(FirstUnit, UnitCount), 0));
}

// Offers what goes with the choices made so far.
void ExportDialog::Follow()
{
    const ExportFormat format = Format();
    const bool isMetafile = format == ExportFormat::Metafile, isText = format == ExportFormat::Text;
    EnableControl(PrinterButton, isMetafile);
    // Only a metafile can be printed. The check moves to the file before the destination is read
    // below, so that the rest follows the new one.
    if (!isMetafile && IsChecked(PrinterButton))
        SetChecked(FileButton, true);
    const bool toFile = IsChecked(FileButton), toPrinter = IsChecked(PrinterButton);
    EnableControl(BrowseButton, toFile);
    EnableControl(FileEdit, toFile);
    SetText(FileEdit, NameWithEnding(GetText(FileEdit), format));
    SetText(OkButton, LoadString(toPrinter ? 62109 : isText ? 62110 : 62111));

    // The first unit is checked before FollowUnit runs, which then brings back the size without a
    // unit. The loop starts at 1 so that this radio stays enabled.
    if (IsRaster(format))
        SetChecked(FirstUnit, true);
    for (int unit = 1; unit < UnitCount; ++unit)
        EnableControl(FirstUnit + unit, !IsRaster(format));
    FollowUnit();
    const bool isFullPage = toPrinter && Unit() == ExportSizeUnit::None;
    SetText(FirstUnit, LoadString(IsRaster(format) ? 62112 : toPrinter ? 62113 : 62114));
    SetText(UnitLabel, LoadString(RuleOf(format, Unit()).Name));
    ShowControl(SizeGroup, !isText);
    for (int control : {WidthLabel, WidthEdit, HeightLabel, HeightEdit, UnitLabel})
        ShowControl(control, !isText && !isFullPage);
}

// The size is one length in all units that are lengths. Without a unit it is as typed there.
void ExportDialog::FollowUnit()
{
    const ExportSizeUnit unit = Unit();
    // Follow runs after clicks that have nothing to do with the unit, too. Leaving here keeps the
    // typed text from being converted and rounded each time.
    if (unit == shownUnit)
        return;
    const float before = unitRules[size_t(shownUnit)].PerInch, now = unitRules[size_t(unit)].PerInch;
    if (before == 0) {
        plainWidth = GetText(WidthEdit);
        plainHeight = GetText(HeightEdit);
    } else {
        // Both sides go through inches: 8.5 inches become 612 at 72 per inch. A text that is no
        // number leaves the earlier length in force.
        inches.X = float(TypedNumber(chart, GetText(WidthEdit)).value_or(inches.X * before) / before);
        inches.Y = float(TypedNumber(chart, GetText(HeightEdit)).value_or(inches.Y * before) / before);
    }
    SetText(WidthEdit, now == 0 ? plainWidth : LengthText(chart, inches.X * now));
    SetText(HeightEdit, now == 0 ? plainHeight : LengthText(chart, inches.Y * now));
    shownUnit = unit;
}

void ExportDialog::OnControl(int id, ControlEvent event)
{
    if (id == FileEdit && event == ControlEvent::Entered) {
        // The keyboard goes on from the button, and the next time past the edit.
        SetTabStop(FileEdit, false);
        FocusControl(BrowseButton);
        Browse();
    }
    if (event != ControlEvent::Clicked)
        return;
    if (id == BrowseButton)
        Browse();
    else if (id == HelpButton)
        ShowHelp(chart, HelpTopic);
    else if (id == OkButton)
        Accept();
    else if (id == CancelButton)
        End(CancelButton);
    else
        Follow();
}

bool ExportDialog::Browse()
{
    const FileKind &kind = fileKinds[size_t(Format())];
    const std::string name = ChooseFileToWrite(WindowHandle(), LoadString(kind.Filters),
                                               std::string(kind.Endings[0].substr(1)), GetText(FileEdit));
    // The chooser may outlast the dialog, so IsOpen is asked before any control is touched.
    if (!IsOpen() || name.empty())
        return false;
    isProposal = false;
    // The name is kept as chosen. If the edit then gets another ending, the two differ and
    // ConfirmFile asks about the file that is really meant.
    chosenFile = name;
    SetText(FileEdit, NameWithEnding(name, Format()));
    FocusControl(OkButton);
    return true;
}

// A file that the user has not chosen himself is not replaced without a question.
bool ExportDialog::ConfirmFile()
{
    if (isProposal && !Browse())
        return false;
    const std::string name = GetText(FileEdit);
    // The question is skipped for the very name picked in the chooser. IsOpen comes last, because
    // the dialog may have been closed while the question was shown.
    return (name == chosenFile || MayReplace(WindowHandle(), name)) && IsOpen();
}

void ExportDialog::Refuse(int message, int control)
{
    ShowMessage(WindowHandle(), "Error", LoadString(message));
    if (IsOpen())
        FocusControl(control);
}

void ExportDialog::Accept()
{
    constexpr int noNumber = 61713, noFileName = 61748;
    // Each attempt starts from a fresh choice, so nothing is left of one that was refused. For
    // text the size is neither read nor checked.
    choice = {.Format = Format(), .Destination = Destination(), .Unit = Unit(), .FileName = {}};
    if (choice.Format != ExportFormat::Text) {
        const auto width = TypedNumber(chart, GetText(WidthEdit)),
                   height = TypedNumber(chart, GetText(HeightEdit));
        // The focus goes to the edit at fault, the width first if both are.
        if (!width || !height)
            return Refuse(noNumber, width ? HeightEdit : WidthEdit);
        choice.Width = float(*width);
        choice.Height = float(*height);
        if (const int fault = FaultOf(choice))
            return Refuse(fault, WidthEdit);
    }
    if (choice.Destination == ExportDestination::File) {
        if (GetText(FileEdit).empty())
            return Refuse(noFileName, BrowseButton);
        if (!ConfirmFile())
            return;
        // The name is read again here, since ConfirmFile may have put another one into the edit.
        choice.FileName = GetText(FileEdit);
    }
    Finish();
}

bool ExportDialog::CarryOut()
{
    return ExportAs(chart, choice);
}

bool LaunchExport(RBaseEnt &chart)
{
    const ChartCall call(chart);
    const TaskState state =
        LaunchTask(chart, KeptDialog::Export, [&chart] { return std::make_shared<ExportDialog>(chart); });
    // The chart may be gone when LaunchTask returns, so it is touched only while the call says it
    // is alive. Every state but Cancelled and NotShown is stored as OK.
    if (call.Alive() && chart.ModalDialogMode && state != TaskState::NotShown)
        chart.CustomizeButton = state == TaskState::Cancelled ? CancelButton : OkButton;
    return state != TaskState::NotShown;
}
