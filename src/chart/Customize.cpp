// Opening the customisation sheet, and what the button that closed it does to the chart.
#include "chart/Customize.h"
#include "chart/ChartCall.h"
#include "chart/state/UserSettings.h"

#include <algorithm>

namespace {

// Runs the customisation sheet modally for a chart and acts on the button that closed it. The
// launch methods store a page id in CustomizeStartPage, which ShowCustomizeDialog turns into a tab
// index among the pages the host allows. The closing button then goes to FinishCustomize, which
// repaints, applies, exports or maximises, and except after Cancel notifies the parent.
constexpr int FontPage = 2934, ColorPage = 2935;

} // namespace

int RBaseEnt::ShowCustomizeDialog()
{
    const int tab = GetCustomizePageIndex(CustomizeStartPage);
    // The start page serves one opening only, so it is cleared after the lookup; otherwise the
    // next plain opening would land on the same tab.
    CustomizeStartPage = 0;
    ChartCall call(*this);
    const int button = OpenDialog(*this, KeptDialog::Customize, Dialogs().Customize, tab);
    // Members may be touched only while the chart is alive, so this check comes before
    // CustomizeButton is written.
    if (button <= 0 || !call.Alive())
        return button;
    CustomizeButton = button;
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
    if (button == OkButton) {
        FinishUserChange(*this);
    } else if (button == OriginalButton) {
        ChangedByUser = 1;
        StyleSetSelector = 0;
        RefreshAfterUserChange();
    } else if (button == ExportButton) {
        UpdateWindow(Handle());
        UpdateWindow(OutputWindow());
        RunExport();
        CustomizeButton = button; // the export dialog has left its own
    } else if (button == MaximizeButton) {
        UpdateWindow(OutputWindow());
        ShowMaximized();
    }
    // Buttons without a branch above still get here. The branches can run outside code, hence the
    // second check.
    if (call.Alive())
        NotifyParent(NotifyCustomizeDone);
}

std::vector<CustomizePage> RBaseEnt::CustomizePages() const
{
    using enum CustomizePageKind;
    std::vector<CustomizePage> pages;
    if (ObjectType == QCSGRAPH3D)
        pages = {{2930, General3D}, {2931, More3D}};
    if (ObjectType == QCPIECHART) {
        pages = {{2930, PieGeneral}};
        if (!UserChangesToDefaultSet) // the slices are the user's own settings only
            pages.push_back({2931, Slices});
    }
    pages.push_back({FontPage, Font});
    pages.push_back({ColorPage, Color});
    pages.push_back({2936, Style});
    return pages;
}

std::vector<CustomizePage> ShownCustomizePages(const RBaseEnt &chart)
{
    std::vector<CustomizePage> pages = chart.CustomizePages();
    std::erase_if(pages, [&](const CustomizePage &p) { return !chart.PageEnableFlags[size_t(p.Kind)]; });
    return pages;
}

int RBaseEnt::GetCustomizePageIndex(int pageId) const
{
    // The index counts shown pages only. For a pie chart with all pages enabled, FontPage gives 2;
    // with Slices disabled it gives 1. A page that is absent gives 0, the first tab.
    const std::vector<CustomizePage> pages = ShownCustomizePages(*this);
    const auto found = std::ranges::find(pages, pageId, &CustomizePage::Id);
    return found == pages.end() ? 0 : int(found - pages.begin());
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
