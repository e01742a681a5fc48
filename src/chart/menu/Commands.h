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
constexpr int FontSizeCommand = 53002;       // + 0-2, as FontSizeSetting
constexpr int PlottingMethodCommand = 53010; // + PlotMethod; 3-D chart: as PlottingMethod3D
constexpr int ComparisonsCommand = 53041;
constexpr int GridLinesCommand = 53042; // + 0-3, as GridLines
constexpr int GridInFrontCommand = 53046;
constexpr int GraphTableCommand = 53047;  // + 0-2, as GraphTableDisplay
constexpr int WhatToTableCommand = 53050; // + 0-1, as TableAllSubsets
constexpr int UndoZoomCommand = 53053;
constexpr int DataLabelTypeCommand = 53054; // + 0-1, as DataLabelType
constexpr int HelpCommand = 53056;
constexpr int GroupPercentCommand = 53057; // + 0-5, as GroupPercent
constexpr int DataLabelsCommand = 53063;
constexpr int MarkPointsCommand = 53064;
constexpr int AnnotationsCommand = 53065;
constexpr int LabelOrientationCommand = 53066; // + 0-3, as PointLabelOrientation
constexpr int DataShadowsCommand = 53095;      // + 0-2, as DataShadows
constexpr int PrecisionCommand = 53098;        // + 0-7, as NumericPrecision
constexpr int HideLegendCommand = 53106;
constexpr int LegendLocationCommand = 53107; // + 0-3, as LegendLocation
constexpr int LegendInsideCommand = 53111;
constexpr int LegendOutsideCommand = 53112;
constexpr int GridLineStyleCommand = 53114; // + 0-4, as GridLineStyle
constexpr int BorderStyleCommand = 53119;   // + 0-3, as GraphBorderStyle
constexpr int MultiAxisCommand = 53124;     // + 0-1, as MultiAxisStyle
constexpr int FixedFontCommand = 53127;
constexpr int ShowLegendCommand = 53128;
constexpr int QuickStyleCommand = 53128; // + 1-12, as QuickStyle
constexpr int BitmapGradientCommand = 53141;
constexpr int ExtendYTicksCommand = 53143; // PGraph: degree ticks
constexpr int CustomMenuCommand = 53144;   // + 30 x menu + item; item 0 is the menu itself
constexpr int CustomMenuSlots = 30;
constexpr int LastCustomMenuCommand = 54045;
constexpr int TableAnnotationsCommand = 54144;
constexpr int ExtendXTicksCommand = 54145; // PGraph: radius ticks
constexpr int LastMenuCommand = 54145;
