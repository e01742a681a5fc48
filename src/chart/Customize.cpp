// Opening the customisation sheet, and what the button that closed it does to the chart. The sheet itself
// does not exist yet: a modal one answers as if it had been cancelled, a modeless one stays away.
#include "chart/Customize.h"
#include "chart/ChartCall.h"

namespace {

constexpr int FontPage = 2934, ColorPage = 2935;

int RunModalSheet(RBaseEnt &, int /*tab*/)
{
    return CancelButton;
}

void ShowModelessSheet(RBaseEnt &, int /*tab*/)
{
}

} // namespace

int RBaseEnt::ShowCustomizeDialog()
{
    const int tab = GetCustomizePageIndex(CustomizeStartPage);
    CustomizeStartPage = 0;
    if (!ModalDialogMode) {
        ShowModelessSheet(*this, tab);
        return 0;
    }
    ChartCall call(*this);
    ModalDialogActive = 1;
    const int button = RunModalSheet(*this, tab);
    if (!call.Alive())
        return button;
    ModalDialogActive = 0;
    CustomizeButton = button;
    SetFocus(OutputWindow());
    if (call.Alive())
        FinishCustomize(button);
    return button;
}

void RBaseEnt::FinishCustomize(int button)
{
    ChartCall call(*this);
    if (button == CancelButton) {
        enum { FirstFreeCursor = 4, LastFreeCursor = 7 }; // these stand on the kept picture
        if (MemoryDC && DoubleBuffer && KeepMemoryDC && DataCursor.Mode >= FirstFreeCursor &&
            DataCursor.Mode <= LastFreeCursor)
            InvalidateOutput();
        return;
    }
    if (button == OkButton || button == OriginalButton) {
        ChangedByUser = 1;
        StyleSetSelector = button == OkButton && !UserChangesToDefaultSet;
        if (StyleSetSelector)
            CustomStyleSetValid = 1;
        RefreshAfterUserChange();
    } else if (button == ExportButton) {
        UpdateWindow(Handle());
        UpdateWindow(OutputWindow());
        RunExport();
    } else if (button == MaximizeButton) {
        UpdateWindow(OutputWindow());
        ShowMaximized();
    }
    if (call.Alive())
        NotifyParent(NotifyCustomizeDone);
}

int RBaseEnt::GetCustomizePageIndex(int pageId) const
{
    const bool pie = ObjectType == QCPIECHART, solid = ObjectType == QCSGRAPH3D;
    enum { Font = 4, Color, PieGeneral, Slices, SolidGeneral, More, Style };
    const CustomizePage pages[] = {
        {2930, SolidGeneral, solid},
        {2931, More, solid},
        {2930, PieGeneral, pie},
        // The slices change the user's own settings only.
        {2931, Slices, pie && !UserChangesToDefaultSet},
        {FontPage, Font, true},
        {ColorPage, Color, true},
        {2936, Style, true},
    };
    return CustomizeTab(pages, PageEnableFlags, pageId);
}

int RBaseEnt::LaunchColorDialog()
{
    CustomizeStartPage = ColorPage;
    return ShowCustomizeDialog();
}

int RBaseEnt::LaunchFontDialog()
{
    CustomizeStartPage = FontPage;
    return ShowCustomizeDialog();
}
