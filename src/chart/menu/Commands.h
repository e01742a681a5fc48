// Commands of the pop-up menu that all chart types share. Hosts know the numbers; the chart types have more
// of their own in the same range.
#pragma once

constexpr int FirstMenuCommand = 52994;
constexpr int MaximizeCommand = 52994;
constexpr int ExportCommand = 52995;
constexpr int ColorDialogCommand = 52996;
constexpr int FontDialogCommand = 52997;
constexpr int CustomizeCommand = 52998;
constexpr int ViewingStyleCommand = 52999; // + 0-2, as ViewingStyle
constexpr int MonochromeSymbolsCommand = 53001;
constexpr int FontSizeCommand = 53002; // + 0-2, as FontSizeSetting
constexpr int UndoZoomCommand = 53053;
constexpr int HelpCommand = 53056;
constexpr int AnnotationsCommand = 53065;
constexpr int DataShadowsCommand = 53095; // + 0-2, as DataShadows
constexpr int PrecisionCommand = 53098;   // + 0-7, as NumericPrecision
constexpr int HideLegendCommand = 53106;
constexpr int LegendLocationCommand = 53107; // + 0-3, as LegendLocation
constexpr int BorderStyleCommand = 53119;    // + 0-3, as GraphBorderStyle
constexpr int FixedFontCommand = 53127;
constexpr int ShowLegendCommand = 53128;
constexpr int QuickStyleCommand = 53128; // + 1-12, as QuickStyle
constexpr int BitmapGradientCommand = 53141;
constexpr int CustomMenuCommand = 53144; // + 30 x menu + item; item 0 is the menu itself
constexpr int CustomMenuSlots = 30;
constexpr int LastCustomMenuCommand = 54045;
constexpr int TableAnnotationsCommand = 54144;
constexpr int LastMenuCommand = 54145;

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
