// The chart window: what every type of chart can do. Its records are in ChartRecord.h; the types of charts
// override the virtual operations. Each group of operations stands in the file that its heading names.
#pragma once

#include "chart/ChartRecord.h"
#include "chart/Customize.h"
#include "chart/Dialogs.h"
#include "chart/Operations.h"
#include "chart/text/HostTexts.h"
#include "platform/framework/Archive.h"
#include "platform/user/Window.h"

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

struct MenuRow;

class Drag;

class RBaseEnt : public Window, public ChartRecord {
public:
    // Creation and defaults (chart/state/Defaults.cpp)

    // Every member gets the default of the record; InitDefaults must follow before the chart is used.
    RBaseEnt();
    virtual ~RBaseEnt();
    // Sample data and colour lists of a new chart. False: the chart cannot be used.
    virtual bool InitDefaults();
    // Colour of the next subset in drawing order; SubsetColorIndex restarts the sequence.
    // Monochrome styles skip shades equal to the graph background, for one pass over the list.
    COLORREF NextSubsetColor();

    // Sizes of window and device (chart/image/Scale.cpp)

    // Client area of the window that shows the chart, in pixels; without one the size of the last image.
    RECT GetChartClientRect() const;
    // Window pixels to logical units of the image. None while the client area has no size.
    std::optional<POINT> ClientToLogical(POINT client) const;
    // Stores the pixels per inch of the device.
    void GetDeviceMetrics(const DeviceContext &device);
    // The same, and the size of the image in inches on that device.
    void SetDeviceScale(const DeviceContext &device);

    // Window life and focus (chart/Window.cpp)

    // Reinitializes the chart and loads its cursors. False fails the creation of the window.
    virtual bool OnCreate();
    // Rebuilds the image at the new client size, unless SizeHandlingHeld is set.
    virtual void OnSize();
    // Shows the focus frame and tells the host.
    virtual void OnSetFocus();
    // Removes the focus frame and tells the host.
    virtual void OnKillFocus();
    // Moves the chart to its design rectangle, scaled to the parent's client area.
    virtual void OnAutoResize();
    // Smallest size in pixels to which the user can drag the window.
    virtual Extent OnGetMinMaxInfo() const;
    // The size in pixels that a window asked to become `requested` gets; not asked for plain moves.
    virtual Extent OnWindowPosChanging(Extent requested) const;

    // Scrolling: the chart types that scroll or turn answer these
    virtual void OnVScroll(int, int) {} // SB_ code, thumb position
    virtual void OnHScroll(int, int) {} // the same
    virtual void OnMouseWheel(int) {}   // the turn; negative towards the user

    // Keyboard (chart/interact/Keyboard.cpp)

    // DLGC_ flags of the keys that the chart claims inside a dialog.
    // `message` is the message being asked about, 0 when unknown; `key` its key or character.
    virtual int OnGetDlgCode(int message, int key) const;
    // Tells the host, then moves the data cursor, scrolls or carries out the key's command.
    virtual void OnKeyDown(int key, int repeatCount, int flags);
    // Ends key scrolling of a 3-D chart; Q opens the pop-up menu.
    virtual void OnKeyUp(int key);

    // Mouse (chart/interact/Mouse.cpp)
    // Points are window pixels, `keys` the MK_ flags. Chart types call these at the end of their own
    // handlers.

    // Starts a table drag or finds the hot spot, takes the focus, tells the host.
    virtual void OnLButtonDown(int keys, POINT client);
    // Ends a table drag, tells the host.
    virtual void OnLButtonUp(int keys, POINT client);
    // Opens the customisation sheet when no hot spot was hit, tells the host.
    virtual void OnLButtonDblClk(int keys, POINT client);
    // Shows the pop-up menu, or finds the hot spot while there is none; tells the host.
    virtual void OnRButtonDown(int keys, POINT client);
    virtual void OnRButtonUp(int keys); // tells the host
    // Finds the hot spot, tells the host.
    virtual void OnRButtonDblClk(int keys, POINT client);
    virtual void OnMButtonDown(int keys);   // tells the host
    virtual void OnMButtonUp(int keys);     // tells the host
    virtual void OnMButtonDblClk(int keys); // tells the host
    // Chooses the cursor shape for what lies under the mouse, tells the host.
    virtual void OnMouseMove(int keys, POINT client);
    // Takes away what was shown of the place under the mouse.
    virtual void OnMouseLeave() {}
    // The hot spot at a window point, of type 0 where there is none. Hosts read it from LastHotSpot.
    virtual HotSpot FindHotSpot(POINT client);
    // Keeps for the host which values lie at a point of the image; only 2-D charts know.
    virtual void KeepGraphPosition(POINT) {}
    // True when the window point lies on a drag handle of a movable table: the drag is on.
    bool BeginTableDrag(POINT client);
    // What the mouse moves while its button is held (chart/interact/Drag.h); none otherwise.
    std::shared_ptr<Drag> CurrentDrag;
    // A cursor code 1-11 or a cursor handle; 0 leaves the cursor as it is.
    void SetMouseCursor(int cursor);

    // Notifications and repaint after a change (chart/interact/Notifications.cpp)

    // Sends a notification code to the parent window and waits for the host.
    // False: the host destroyed the chart meanwhile, and the caller must return at once.
    bool NotifyParent(int code);
    // The same, to another window (some notifications go to AlternateTargetWindow).
    bool NotifyWindow(HWND receiver, int code);
    // That the chart has been reinitialised. A host that does so again in its answer is not told again.
    bool TellReinitialized();
    // The window that shows the chart: AlternateTargetWindow when set, else the chart's own.
    HWND OutputWindow() const;
    // Marks the output window for painting, without erasing it.
    void InvalidateOutput();
    // The same, and it is painted before the call returns.
    void RepaintOutput();
    // Tells AlternateTargetWindow that all of the picture is new: its host may keep a copy. False as above.
    bool RequestRepaint();
    // After a change by the user: working style, image and window are renewed.
    void RefreshAfterUserChange();

    // Axis numbers (chart/axes/GridNumberExchange.cpp)

    // Letter or "e" form for a power of ten taken out of the numbers; empty for 0.
    std::string ExponentSuffix(int exponent) const;
    // Offers a text to the host and returns what to draw. Host code runs here and may call any exported
    // function.
    std::string ExchangeGridNumber(int kind, int index, double value, const std::string &text);

    // Painting (chart/image/Paint.cpp)

    // Background, image, focus frame and data cursor; rebuilds a marked chart first.
    virtual void OnPaint();
    // Brings settings and image up to date, unless the host does so itself (AutoRebuild off). False: the host
    // destroyed the chart meanwhile.
    bool RebuildIfMarked();
    // Makes the kept off-screen surface anew, in client size (without a window: image size). False on
    // failure.
    bool AllocateMemoryDC();
    // What the window shows while there is no image.
    void DrawPlaceholderImage(DeviceContext &dc) const;
    // Draws or erases the data cursor. Target 0 is the output window. Chart types without a cursor draw
    // nothing.
    virtual bool HasCursorToDraw() const; // or to remove
    virtual void DrawDataCursor(HDC target, CursorDraw step);
    // Carries out a step of the data cursor. Chart types without a cursor do nothing.
    virtual void MoveDataCursor(CursorAction action);
    // Text for the data point at a window point; none when there is no point.
    virtual std::optional<std::string> GetPointPromptText(POINT client);

    // Draws background and picture onto a surface, from its top left corner; size in pixels.
    void RenderPicture(DeviceContext &dc, Extent surface, HMETAFILE picture);

    // Maps the image onto a surface of this size, in pixels; a scalable image is stretched.
    void MapImage(DeviceContext &dc, Extent surface) const;

    // Background (chart/image/Background.cpp)

    // Gradients, bitmaps and translucent shadows behind the image, in device pixels. Paints only while
    // BitmapGradientStyles is on and a background colour is transparent.
    void PaintBackground(DeviceContext &target, const RECT &area);
    // The bitmap behind an area: the host's, else the one of that name, loaded at its first use. 0 when there
    // is none.
    static HBITMAP GetBackgroundBitmap(BackgroundBitmap &background);
    // Records an area for PaintBackground. Records beyond the thirtieth are ignored.
    void AddBackgroundRegion(const BackgroundRegion &region);

    // Settings (chart/state/Settings.cpp)

    // A number of subsets or points, at least 1, cut so that both together have no more cells than `most`.
    static int FitCount(int count, int otherCount, int most);
    static constexpr int MostCells = 1 << 24; // hosts reach that only on ways without the rules of properties
    // Brings counts, size factors, gaps and the like into the range that images can hold. Every image build
    // does it, because hosts may draw without reinitialising before.
    virtual void CheckSizes();
    // Validates the settings, rebuilds derived lists and pop-up menus. False: the chart cannot be drawn.
    virtual bool Reinitialize();
    // For want of memory: the chart cannot be drawn until another attempt, which the next image makes.
    bool FailToReinitialize();
    // Fills the working style from the selected style set and renews what depends on it.
    virtual bool ReinitializeCustoms();
    // The stored settings that the next image follows: the host's or the user's.
    StyleSet &ChosenStyleSet() { return StyleSetSelector ? CustomStyleSet : DefaultStyleSet; }
    // Before the user's first change (chart/state/UserSettings.h): his copy of the settings becomes as the
    // host's is.
    virtual void StartUsersSettings();
    // Before a change of the host's copy while the user's is in effect: the host's becomes as the user sees
    // it, and takes effect. Fonts and colours stay the host's.
    virtual void EndUsersSettings();

    // Quick styles (chart/state/QuickStyles.cpp)

    // Applies one of the looks 1-12 to the stored settings; 0 only forgets the last one, other values do
    // nothing.
    virtual void SetQuickStyle(int style);

    // State stream (chart/state/State.cpp)

    // Writes or reads the chart, as the archive is open for. Overrides call their base first.
    // A damaged stream raises the archive's exception.
    virtual void SerializeState(Archive &archive, StatePart part);
    // Writes the whole state behind its frame header. False when the file was not written completely.
    bool SerializeToFile(const std::string &fileName);
    // The same bytes in a new memory block; none when there is no memory.
    std::optional<GlobalBlock> SerializeToHGlobal();

    // Customisation sheet (chart/Customize.cpp)

    // Opens the sheet on CustomizeStartPage. Returns the button that closed it; 0 for a modeless sheet.
    virtual int ShowCustomizeDialog();
    // Takes over what the user chose in the sheet, by the button that closed it, and tells the host.
    void FinishCustomize(int button);
    // The pages that the sheet has for this type of chart, in the order of their tabs.
    virtual std::vector<CustomizePage> CustomizePages() const;
    // Tab of a page (2930-2937) among them; 0 when it is not shown.
    int GetCustomizePageIndex(int pageId) const;
    // Opens the sheet on the Color page. Result as ShowCustomizeDialog.
    int LaunchColorDialog();
    // Opens the sheet on the Font page. Result as ShowCustomizeDialog.
    int LaunchFontDialog();

    // Pop-up menu (chart/menu/PopupMenu.cpp)

    // The entries of the chart type.
    virtual std::span<const MenuRow> MenuRows() const;
    // Shows the menu at a window point. False when there is no menu or it could not be shown.
    virtual bool ShowPopupMenu(POINT client);
    // Carries out a menu command, rebuilds the chart and tells the host; false when the id is none of the
    // chart's.
    virtual bool OnCommand(int id);

    // Image build (chart/image/ImageFrame.cpp)

    // Builds the image, `size` in pixels; {} takes the window's size. False when nothing could be drawn.
    virtual bool ResetImage(ImageAction action, Extent size);
    // Redraws some points, counted from `firstPoint`, into the present image.
    virtual bool PartialResetImage(int firstPoint, int pointCount);
    // An image of exactly this width is stretched to any size. In all others a logical unit is a pixel.
    static constexpr int ScalableWidth = 5000;
    bool IsScalable() const { return LogicalExtent.Width == ScalableWidth; }
    // Settles ImageSize and LogicalExtent and opens the layers. Returns the action to draw for: Export
    // becomes Full.
    ImageAction BeginImage(ImageAction action, Extent requested);
    // Closes the layers into the window or export image; takes the action that BeginImage returned.
    void EndImage(ImageAction action);
    // Throws image and open layers away after a failure.
    void ReleaseImage();
    // Where a step that belongs to `layer` draws: the layer, or the image itself during an export.
    // Null when this build leaves the layer alone.
    DeviceContext *LayerContext(const ImageLayer &layer) const;
    // Empties hot-spot list 2 and deletes the regions that its records own; BeginImage does it for each
    // build. A partial build keeps the table cells on layers that it does not draw again.
    void ClearDataHotSpots(ImageAction action = ImageAction::Full);

    // The chart with its background as a bitmap, `size` in pixels (chart/image/ImageKeeper.cpp). The caller
    // deletes it; 0 on failure. The record then describes this image: an ImageKeeper brings the chart's own
    // back.
    HBITMAP RenderToBitmap(Extent size);

    // The name of a point beside its bars, under the graph or above a table.
    virtual std::string NameOfPoint(int point) const { return Readable(*this, PointLabels.GetLabel(point)); }
    // Whether the name ends with the number of the point, from 1, and the next ones do so, too.
    virtual bool IsNumbered(int point) const { return PointLabels.IsGenerated(point); }

    // What each type of chart gives to the export of its data as text

    // The kinds of data that the user can choose from, as captions.
    virtual std::vector<std::string> ExportedKinds() const { return {}; }
    // The cells of one of these kinds.
    virtual ExportedCells ExportedData(int kind, ExportPrecision precision) const { return {}; }
    // The heading of a point.
    virtual std::string ExportedPointText(int point) const
    {
        return Readable(*this, PointLabels.GetLabel(point));
    }

    // Dialogs that keys and menu commands open (chart/Dialogs.cpp)

    // Shows the chart in a window of its own. False when that is not allowed or failed.
    bool ShowMaximized();
    // Shows the export dialog; a modal one is followed by the export. False when it could not be shown.
    bool RunExport();
    // Asks what to export of the data as text. No file name: to the clipboard; an empty one is refused. True
    // when a modal dialog was followed by the export.
    bool LaunchTextExport(const std::optional<std::string> &fileName);
    // Shows the print dialog; `size` in 0.01 mm, {} leaves it to the dialog. False when it could not be
    // shown.
    bool LaunchPrintDialog(Extent size, bool fullPage);
    std::array<std::shared_ptr<Dialog>, KeptDialogCount> OwnedDialogs; // by KeptDialog; none yet, or the last

    // Font sizes and title space (chart/text/FontSizes.cpp)

    // TextSize, shadow depths, line widths and margins for an image of ImageSize; GraphRect starts at the
    // margins.
    void ComputeFontSizes();
    // Text size of the image at a font-size setting.
    CharSize TextSizeAt(int fontSizeSetting) const;
    // Sizes the titles and moves GraphRect past them.
    void ReserveTitleSpace();
    // The size, in logical units, at which the text fits `maxWidth`: its own or a smaller one.
    CharSize FitFontToWidth(const FontTextSpec &text, int maxWidth) const;

    // Titles (chart/text/Titles.cpp)

    // Main title, subtitle and extra title lines with their hot spots.
    void DrawTitles();

    // Divides titles, labels and templates of the host into parts; see SplitText in chart/text/Parts.h. One
    // beyond ASCII has several bytes in readable texts (chart/text/HostTexts.h): a control character stands
    // for it.
    char SeparatorCharacter() const
    {
        constexpr char standIn = 0x1F;
        const char own = char(CustomMenuSeparator);
        return own & char(0x80) ? standIn : own ? own : '|';
    }
    // Titles and number templates of the axes.
    virtual std::vector<std::string_view> AxisTexts() const { return {}; }

    // Fonts and text measuring (chart/text/Measure.cpp)

    // The font for a text of this size. `angle` in tenths of a degree, counter-clockwise; no `charset`: the
    // chart's own.
    Font CreateChartFont(CharSize size, const FontSetting &font, int angle = 0,
                         std::optional<int> charset = std::nullopt) const;
    // Width in logical units, at any time, also outside an image build.
    int MeasureTextWidth(const FontTextSpec &text) const;
    // The widest subset label in the label font of the given size.
    WidestLabel MeasureSubsetLabels(CharSize size, LabelledSubsets subsets);
    // The widest point label, along its text. All labels are measured only once after a Reinitialize.
    WidestLabel MeasurePointLabels();
    // Replaces the last '.' of a number text by the locale's decimal separator.
    void LocalizeDecimalPoint(std::string &text) const;

    // Text colour and shadows (chart/text/Shadows.cpp)

    // Sets the text colour and keeps it as CurrentTextColor.
    void SetTextColor(DeviceContext &dc, COLORREF color);
    // Draws the shadow of a text in CurrentTextColor; the caller then draws the text. False when it has none.
    bool DrawTextShadow(DeviceContext &dc, int x, int y, const std::string &text);
    // Whether TextShadowMode asks for the shadow of a text.
    bool WantsTextShadow(bool bold) const { return TextShadowMode == 2 || (TextShadowMode == 1 && bold); }
    // Draws a text in CurrentTextColor, with that shadow.
    void DrawShadowedText(DeviceContext &dc, int x, int y, const std::string &text, bool bold);
    // The same for a text in the label font.
    void DrawLabelText(DeviceContext &dc, int x, int y, const std::string &text)
    {
        DrawShadowedText(dc, x, y, text, WorkingStyle.LabelFont.Bold);
    }
    // The same for a text in `color`, which stays selected.
    bool DrawLabelShadow(DeviceContext &dc, COLORREF color, int x, int y, const std::string &text);

    // Pens and brushes of a drawing step (chart/draw/PenCache.cpp)

    // Starts a drawing step with empty caches. A full cache hands out the nearest colour.
    void AllocGdiCaches();
    // Ends the drawing step.
    void FreeGdiCaches();
    // Selects a pen. Width in logical units; 0 takes width and style from the line type, else `lineType` is
    // the pen style.
    Pen SelectCachedPen(DeviceContext &dc, int lineType, int width, COLORREF color);
    // Selects a solid brush; colour -1 is a hollow one.
    Brush SelectCachedBrush(DeviceContext &dc, COLORREF color);
    // Selects a hatch brush, style 0-5.
    Brush SelectCachedHatchBrush(DeviceContext &dc, COLORREF color, int hatchStyle);
    // The pen of a line type, width in logical units by LineWidths and the least pixels of the type.
    Pen LineTypePen(int lineType, COLORREF color) const;

    // Shaded bars (chart/draw/Bars.cpp)

    // Narrowest bar that this image draws shaded, in logical units; 0 none.
    int LeastShadedBar() const;
    // Draws a bar, dark at its long edges and light in the middle. False when it was drawn plain or not at
    // all.
    bool DrawShadedBar(DeviceContext &dc, const RECT &bar, COLORREF color);

    // Samples of legend and tables (chart/draw/Samples.cpp)

    // Draws a legend or cell sample above `at`, centred on it; the selected pen and brush stay as they were.
    void DrawShadedBox(DeviceContext &dc, POINT at, const SampleBox &sample);
    // Width of a sample, by the character width of its text; with a symbol in front when it has one.
    int SampleWidth(int code, int charWidth, bool hasSymbol) const;

    // Point symbols (chart/draw/Symbols.cpp)

    static constexpr int SolidCircle = 3; // the symbol that the library chooses itself
    // Draws a point symbol with the selected pen and brush, logical units. Only the pixel symbol uses
    // `color`.
    static void DrawPointSymbol(DeviceContext &dc, int symbol, POINT center, Extent halfSize, COLORREF color);

    // Framed areas (chart/draw/Frames.cpp)

    // Paints back colour, shadow or border of an area; over a painted background the shadow is left to
    // PaintBackground.
    void DrawFramedArea(DeviceContext &dc, const FramedArea &area);
    // The same on a device outside the image: the shadow is always painted here.
    void DrawFramedAreaDirect(DeviceContext &dc, const FramedArea &area);
    // Covers the data layer outside the graph area, and outside a second area below it, with the desk colour.
    void PaintDeskMargins(const RECT &graph, const std::optional<RECT> &below);

    // Places for labels (chart/draw/LabelPlacement.cpp)

    // Forgets all labels of the image; only the graph area is free.
    void ResetLabelAreas();
    // Puts a label at a corner of its point, or tests the rectangle as given. True when the place is now
    // taken by it.
    bool PlaceLabelRect(RECT &rect, const LabelSpot &spot, LabelPlacement placement);
    // Puts a label around its point, by PreferredLabelAngles and ever farther out, between `minTop` and
    // `maxBottom`.
    PlacedLabel PlaceLabelByAngle(const LabelSpot &spot, LabelPlacement placement, int minTop, int maxBottom);

    // Legend (chart/legend/Legend.cpp)
    // `bottomY` is the y of the last row of a legend above or below the graph, in logical units.

    // Name of a subset, whatever the legend lists.
    virtual std::string SubsetName(int subset) const
    {
        return Readable(*this, SubsetLabels.GetLabel(subset));
    }
    // Text of an item: the subset's label or the host's own.
    virtual std::string LegendLabel(const LegendItem &item) const;
    // Places the items in even rows or in columns and draws them.
    virtual void PositionLegend(int bottomY);
    // Draws the items in rows, one right behind the other.
    virtual void DrawLegend(int bottomY);
    // Draws an item with its sample at `at`, and adds its hot spot. No text: the item's own label.
    // `shifted` moves the sample right by half its width, except in rows of legend style 1.
    void DrawLegendItem(DeviceContext &dc, POINT at, const LegendItem &item, bool shifted,
                        const std::optional<std::string> &text);
    // Fills LegendItems; each chart type has its own.
    virtual void BuildLegendItems();
    // Sets SampleWidth and LabelWidth and returns the full width, logical units. No text: the item's own
    // label. Chart types first choose sample and colours by Id and Axis.
    virtual int MeasureLegendItem(LegendItem &item, const std::optional<std::string> &text);

    // Sizes and places of table annotations (chart/tables/Layout.cpp)

    // Sizes the tables and places those that are not anchored to an axis.
    // `availableWidth` limits anchored tables, logical units; 0 the width of GraphRect.
    void LayoutTableAnnotations(TableLayoutPass pass, int availableWidth);

    // Word wrap of text blocks (chart/tables/Wrap.cpp)

    // The lines of a text block in a table of this width. Sizing and drawing share it.
    std::vector<TextRange> WrapTextBlock(const TableAnnotation &table, int width) const;

    // Drawing of table annotations (chart/tables/Draw.cpp)

    // Draws the tables of a pass into the image, with cell hot spots and drag handles. A partial build leaves
    // those on its kept layers alone.
    // `table` counts for OneTable; `rowLabels` draws only the header column of tables that follow the points.
    void DrawTableAnnotations(TablePass pass, int table = 0, bool rowLabels = false);

    // Tables drawn by the host (chart/tables/DrawOutside.cpp)

    // Draws one table outside the image. Target 0 is the kept off-screen surface or the output window.
    // An index outside 0-19 draws nothing.
    virtual void DrawTableAnnotation(int table, HDC target);

protected:
    // Turns the messages of the window into the handlers above (chart/Window.cpp).
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    friend class ChartCall;
    int openCalls = 0;      // operations that are running on this object
    bool destroyed = false; // the host has destroyed it; the last of them deletes the object
};
