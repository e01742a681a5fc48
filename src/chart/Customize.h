// The customisation sheet as the chart sees it: its pages, and the buttons that close it.
#pragma once

#include "platform/user/Dialog.h"

class RBaseEnt;

// What ShowCustomizeDialog returns and CustomizeButton keeps, besides OkButton and CancelButton.
enum CustomizeButtonId : int {
    ExportButton = 1015,
    MaximizeButton = 1016,
    OriginalButton = 1109, // back to the host's settings
    ApplyButton = 12321,   // the sheet stays open
};

// The pages by their place in PageEnableFlags.
enum class CustomizePageKind {
    General,
    Plot,
    Subsets,
    Points,
    Font,
    Color,
    PieGeneral,
    Slices,
    General3D,
    More3D,
    Style,
    Axis,
};

struct CustomizePage {
    int Id; // 2930-2937, as hosts name it
    CustomizePageKind Kind;
};

// The pages for a chart that the host allows, in the order of their tabs.
std::vector<CustomizePage> ShownCustomizePages(const RBaseEnt &chart);
