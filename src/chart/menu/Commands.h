// Commands of the pop-up menu that all chart types share. Hosts know the numbers; the chart types have more
// of their own in the same range.
#pragma once

enum MenuCommand : int {
    FirstMenuCommand = 52994,
    MaximizeCommand = 52994,
    ExportCommand = 52995,
    ColorDialogCommand = 52996,
    FontDialogCommand = 52997,
    CustomizeCommand = 52998,
    ViewingStyleCommand = 52999, // + 0-2, as ViewingStyle
    MonochromeSymbolsCommand = 53001,
    FontSizeCommand = 53002, // + 0-2, as FontSizeSetting
    UndoZoomCommand = 53053,
    HelpCommand = 53056,
    AnnotationsCommand = 53065,
    DataShadowsCommand = 53095, // + 0-2, as DataShadows
    PrecisionCommand = 53098,   // + 0-7, as NumericPrecision
    HideLegendCommand = 53106,
    LegendLocationCommand = 53107, // + 0-3, as LegendLocation
    BorderStyleCommand = 53119,    // + 0-3, as GraphBorderStyle
    FixedFontCommand = 53127,
    ShowLegendCommand = 53128,
    QuickStyleCommand = 53128, // + 1-12, as QuickStyle
    BitmapGradientCommand = 53141,
    CustomMenuCommand = 53144, // + 30 x menu + item
    LastCustomMenuCommand = 54045,
    TableAnnotationsCommand = 54144,
    LastMenuCommand = 54145,
};

// Places in RBaseEnt::PopupMenu.
enum MenuPlace : int {
    MainMenu,
    ViewingStyleMenu,
    FontSizeMenu,
    PrecisionMenu,
    DataShadowsMenu,
    LegendMenu,
    BorderStyleMenu,
};
