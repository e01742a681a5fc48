// Settings of every chart that the parts of the chart types store in the same order.
#include "chart/state/StateStream.h"
#include "platform/kernel/HostText.h"

#include <algorithm>

namespace {

// The order of the fields is the stream format, so none may move. The caller sets the version
// first, because tables came into the stream at different times.
void MoveTable(StateStream &stream, TableAnnotation &table)
{
    stream(table.Location, table.Shown, table.Rows, table.Columns, table.HeaderRows, table.HeaderColumn,
           table.VerticalHeader, table.BorderStyle);
    // In a stream too old for the table, this and the back and fore colours get fixed values on
    // loading, while the other fields stay as they are.
    stream.OrElse(100, table.TextSizePercent);
    stream(table.Type, table.GridLines);
    stream.OrElse(1, table.BackColor, table.ForeColor);
    stream(table.CellJustify, table.FontFace, table.CellFonts, table.CellKinds, table.CellTexts,
           table.CellColors, table.CellHotSpots, table.MinColumnWidths);
}

} // namespace

// Sets no version of its own: the last Since of the caller decides whether the font is in the
// stream.
void MoveFont(StateStream &stream, FontSetting &font)
{
    stream(font.Face, font.Bold, font.Italic, font.Underline);
}

void MoveCursors(StateStream &stream, ChartRecord &chart)
{
    CursorSettings &cursors = chart.CursorSettings;
    stream(cursors.Default, cursors.Zoom, cursors.ZoomTooSmall, cursors.HotSpot);
    if (!stream.IsLoading())
        return;
    // A handle means nothing in other charts; theirs take its place at the next reinitialisation.
    constexpr int FirstHandle = 65536;
    // Numbers below FirstHandle are shapes and stay, as do handles this chart has loaded itself.
    // So 11 is kept, but 70000 becomes 0 unless LoadedCursors has it, and ReinitializeCustoms then
    // fills the gap.
    for (int *cursor : {&cursors.Default, &cursors.Zoom, &cursors.ZoomTooSmall, &cursors.HotSpot}) {
        if (*cursor >= FirstHandle && !std::ranges::count(chart.LoadedCursors, *cursor))
            *cursor = 0;
    }
}

// The two arrays alternate in the stream: attribute swatch 0, subset swatch 0, attribute swatch 1
// and so on. Moving one array after the other would misread stored charts.
void MoveSwatches(StateStream &stream, ChartRecord &chart)
{
    for (size_t i = 0; i < chart.AttributeSwatches.size(); ++i)
        stream(chart.AttributeSwatches[i], chart.SubsetSwatches[i]);
}

void MoveTextFactors(StateStream &stream, ChartRecord &chart)
{
    // Holds for all fields that follow, in later groups too, until the next Since. A group without
    // one therefore depends on what was moved before it.
    stream.Since(3016);
    stream(chart.AxisTitleSizeFactor, chart.GridNumberScale, chart.PromptTextScale, chart.TitleLineScales);
}

void MoveFirstTable(StateStream &stream, ChartRecord &chart)
{
    stream.Since(3018);
    MoveTable(stream, chart.Tables[0]);
}

void MoveOtherTables(StateStream &stream, ChartRecord &chart)
{
    stream.Since(3024);
    // Starts at 1, since MoveFirstTable has moved table 0. A stream of version 3020 holds that one
    // but none of these.
    for (size_t i = 1; i < chart.Tables.size(); ++i)
        MoveTable(stream, chart.Tables[i]);
}

// These fields came later than the tables themselves, so they form a group of their own for all
// tables, the first included, instead of extending MoveTable.
void MoveTablePlaces(StateStream &stream, ChartRecord &chart)
{
    stream.Since(4017);
    for (TableAnnotation &table : chart.Tables)
        stream(table.Left, table.Top, table.FixedWidth, table.TextBlock, table.Movable);
}

void MoveImageMargins(StateStream &stream, ChartRecord &chart)
{
    ImageMargins &margins = chart.ImageMargins;
    stream.Since(3026);
    stream(margins.Left, margins.Right, margins.Top, margins.Bottom);
}

void MovePieShadow(StateStream &stream, ChartRecord &chart)
{
    PieShadow &shadow = chart.PieShadow;
    stream(shadow.OffsetX, shadow.OffsetY, shadow.Layers, shadow.Width);
}

void MoveCommonOffers(StateStream &stream, ChartRecord &chart)
{
    MenuOffers &offers = chart.MenuItemSettings;
    stream(chart.TablesShown, chart.ShowLegend, chart.QuickStyle, offers.QuickStyles, offers.ViewingStyle,
           offers.FontSize, offers.Precision, offers.DataShadows, offers.Separator, offers.Maximize,
           offers.Customize, offers.Export, offers.Help);
}

void MoveDialogModes(StateStream &stream, ChartRecord &chart)
{
    stream(chart.ModalDialogMode, chart.DialogsTopmost, chart.DialogsCloseOnDeactivate);
}

// Version 3027 covers the whole group: the pie shadow, common offers and dialog modes moved
// through helpers set no version and rely on this one.
void Move2DOffers(StateStream &stream, ChartRecord &chart)
{
    MenuOffers &offers = chart.MenuItemSettings;
    stream.Since(3027);
    MovePieShadow(stream, chart);
    stream(chart.AnnotationTextPlacement);
    MoveCommonOffers(stream, chart);
    stream(offers.GridLines, offers.PlotMethod, offers.GridInFront, offers.ComparisonsAsNormal,
           offers.MarkDataPoints, offers.Annotations, offers.UndoZoom, offers.GraphTable,
           offers.LabelOrientation, offers.WhatToTable, offers.DataLabels, offers.BorderStyle,
           offers.ShowLegend, offers.LegendStyle, offers.TableAnnotations, offers.AxisStyle, offers.FixedFont,
           offers.ExtendYTicks, offers.ExtendPolarTicks);
    MoveDialogModes(stream, chart);
}

void MoveBackground(StateStream &stream, Gradient &gradient, BackgroundBitmap &bitmap)
{
    stream(gradient.StartColor, gradient.EndColor, gradient.Style, bitmap.Style);
    // Writes a 0 and ignores what it reads, but keeps the place so that later fields stay aligned.
    stream.Unused(); // once the handle of the loaded bitmap
}

void MoveBitmapName(StateStream &stream, BackgroundBitmap &bitmap)
{
    stream(bitmap.Name);
    // The loaded bitmap belongs to the former name. It goes even if the stream is too old to hold
    // a name, and its handle is cleared so that nobody deletes it twice.
    if (stream.IsLoading() && bitmap.Loaded) {
        DeleteObject(bitmap.Loaded);
        bitmap.Loaded = 0;
    }
}

void MoveSingleBackgrounds(StateStream &stream, ChartRecord &chart)
{
    stream.Since(3029);
    MoveBackground(stream, chart.DeskGradient, chart.DeskBitmap);
    MoveBackground(stream, chart.AxisGradient[0], chart.AxisBitmap[0]);
    stream(chart.Reserved2683, chart.Reserved2684, chart.Reserved2685, chart.JpegQuality);
    // The names stand behind the reserved fields and the JPEG quality, not beside their styles,
    // hence the separate MoveBitmapName.
    MoveBitmapName(stream, chart.DeskBitmap);
    MoveBitmapName(stream, chart.AxisBitmap[0]);
}

void MoveBackgroundOffers(StateStream &stream, ChartRecord &chart)
{
    stream.Since(3030);
    stream(chart.MenuItemSettings.BitmapGradientStyles, chart.BitmapGradientStyles);
}

// The stream holds 18 bytes whatever the length of the text, of which at most 16 are letters.
// Three one-byte letters are followed by 15 zeros.
void MoveUnitPrefixes(StateStream &stream, ChartRecord &chart)
{
    std::array<std::uint8_t, 18> letters = {};
    constexpr size_t most = 16;
    // Filled before loading, too: if the stream is too old for the field, the chart's own text
    // comes back out of the buffer.
    std::ranges::copy(CutHostTextToBytes(chart.UnitPrefixes, most, chart.ChartCharset), letters.begin());
    stream(letters);
    letters.back() = 0;
    // Ends at the first zero or after 16 bytes, so stored bytes without a zero cannot run on.
    // Storing also passes here and leaves the chart with the shortened text.
    chart.UnitPrefixes.assign(letters.begin(), std::find(letters.begin(), letters.begin() + most, 0));
}

// Two versions meet here: a stream of 4003 has the angles and rounds but not the last two fields.
// Older ones give 35 rounds, within the 0 to 100 that CheckSizes allows.
void MoveLabelPlacement(StateStream &stream, ChartRecord &chart)
{
    stream.Since(4003);
    stream(chart.PreferredLabelAngles);
    stream.OrElse(35, chart.LabelPlacementRounds);
    stream.Since(4004);
    stream(chart.LabelBlockingSubsets, chart.AnnotationsMovable);
}

void MoveExportDefaults(StateStream &stream, ChartRecord &chart)
{
    ExportDefaults &choice = chart.ExportDefaults;
    stream.Since(4005);
    stream(choice.Format, choice.Destination, choice.FileName, choice.Unit, choice.Width, choice.Height);
}

// Sets no version, so the caller must have set the right one before.
void MoveShadows(StateStream &stream, ChartRecord &chart)
{
    stream(chart.DataShadowsAllowed, chart.BarShadeMinimum, chart.TextShadowMode, chart.DarkTextShadows);
}

void MoveAnnotationFonts(StateStream &stream, ChartRecord &chart)
{
    stream.Since(4015);
    stream(chart.GraphAnnotationTextSizes, chart.GraphAnnotationFonts, chart.GraphAnnotationBold,
           chart.GraphAnnotationItalic, chart.GraphAnnotationUnderline);
}

void MoveResolution(StateStream &stream, ChartRecord &chart)
{
    stream.Since(4020);
    stream(chart.ResolutionOverride.x, chart.ResolutionOverride.y, chart.SizedBuildBarShadeMinimum);
}

// Names 4020 again although MoveResolution does as well, so it does not depend on being called
// right after it.
void MoveCustomMenus(StateStream &stream, ChartRecord &chart)
{
    CustomMenu &menus = chart.CustomMenu;
    stream.Since(4020);
    stream(menus.States, menus.Checks, menus.Placements, menus.Texts);
}
