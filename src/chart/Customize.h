// The customisation sheet as the chart sees it: its tabs, in their order, and the buttons that close it.
#pragma once

#include <array>
#include <span>

// What ShowCustomizeDialog returns and CustomizeButton keeps.
enum CustomizeButtonId : int {
    OkButton = 1,
    CancelButton = 2,
    ExportButton = 1015,
    MaximizeButton = 1016,
    OriginalButton = 1109, // back to the host's settings
};

struct CustomizePage {
    int Id;       // 2930-2937, as hosts name it
    int Flag;     // index into PageEnableFlags
    bool Applies; // to this chart
};

// The tab of a page among those that are shown; 0 when it is not.
inline int CustomizeTab(std::span<const CustomizePage> pages, const std::array<int, 12> &enabled, int pageId)
{
    int tab = 0;
    for (const CustomizePage &page : pages) {
        const bool shown = page.Applies && enabled[size_t(page.Flag)];
        if (shown && page.Id == pageId)
            return tab;
        tab += shown;
    }
    return 0;
}
