// What the operations of a chart take and return: actions, places, samples and areas.
#pragma once

#include "chart/Shapes.h"
#include "platform/gdi/DeviceContext.h"

#include <cstddef>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

// What an image build redraws. The other layers are kept from the build before.
enum class ImageAction : int {
    Full = 0,          // the complete window image
    LegendAndData = 1, // after a change of the shown subsets
    LabelsAndData = 2, // after paging through points or appended data
    Reassemble = 3,    // no layer, only the image put together again
    Export = 9,        // a separate image of a given size; the window image stays
};

// What DrawDataCursor does with the cursor that may already stand on the target.
enum class CursorDraw : int {
    Paint = 0, // draw it, after the target was painted
    Move = 1,  // erase it where it was, draw it where it is now, tell the host
    Erase = 2,
};

// Steps of the data cursor.
enum class CursorAction : int {
    Recheck = -1, // no step: check the point that the host has just set
    FirstPoint = 0,
    LastPoint = 1,
    NextPoint = 2,
    PageForward = 3,
    PreviousPoint = 4,
    PageBack = 5,
    FirstSubset = 6,
    LastSubset = 7,
    NextSubset = 8,
    FiveSubsetsOn = 9,
    PreviousSubset = 10,
    FiveSubsetsBack = 11,
};

// How much of the chart travels in a state stream.
enum class StatePart {
    Full,
    SettingsOnly, // without data, labels and annotation lists
};

// A text and the font it is measured in.
struct FontTextSpec {
    CharSize Size; // logical units; a height outside 1-1000 or a width above 1000 measures 0
    FontSetting Font;
    std::string Text;
    int ExtraX = 0; // so many 'X' are measured behind the text
};

// A piece of a text, in bytes.
struct TextRange {
    std::size_t Start = 0;
    std::size_t Length = 0;
};

// The label that needs most room.
struct WidestLabel {
    int Index = -1; // -1 none was measured
    int Width = 0;  // logical units; 0 while the font has no size
    std::string Text = {};
};

// Which subset labels are measured.
enum class LabelledSubsets {
    All,
    Listed, // those of LegendSubsets; all while that list is empty
};

// Where a label may go, relative to its point.
enum class LabelPlacement : int {
    AnyCorner = 0,     // the first free place; the last one tried when all are taken
    AsGiven = 1,       // the caller's rectangle, without a test
    AsGivenIfFree = 2, // the caller's rectangle, when it is free
    FreeCorner = 3,    // the first free corner, else none
    AboveRight = 4,    // this corner, when it is free
    AboveLeft = 5,
    BelowLeft = 6,
    BelowRight = 7,
    FirstAngle = 8,     // by angle only: the first preferred direction, without a test
    FirstAngleFree = 99 // the same, and the place stays free for other labels
};

// A label looking for its place. Logical units.
struct LabelSpot {
    POINT Point; // what the label belongs to
    Extent Gap;  // distance from the point, across and down
    Extent Size; // of the text
};

struct PlacedLabel {
    RECT Rect;           // holds a position even when the label was not placed
    bool Placed = false; // the position is free and now taken by this label
};

// The small sample that stands for a subset in the legend or in a table cell.
struct SampleBox {
    int Code = 0; // symbol, line or bar; 900 draws nothing
    COLORREF Color = 0;
    COLORREF LineColor = 0;    // outline of line samples
    std::optional<int> Symbol; // point symbol drawn on the sample
    std::optional<int> Hatch;  // hatch style of a bar sample
    bool Shaded = false;       // bar sample shaded like the bars of the chart
    bool Monochrome = false;   // all black: the drop shadow of a sample
    std::optional<int> Table;  // table cell: the table that gives size and colours
    int CellWidth = 0;         // table cell: the sample is centred in this width
};

// GraphBorderStyle and the border of tables.
enum BorderStyle : int { ShadowBorder, LineBorder, NoBorder, InsetBorder };

// Pixels by which the shadow of a frame is deeper than the layout says: that of a thin one would not be seen.
constexpr int ShadowReach = 2;
// How far the shadow is seen beside its frame. Other borders have none.
constexpr CharSize ShadowRoom(CharSize depth)
{
    return {depth.Height ? depth.Height + ShadowReach : 0, depth.Width ? depth.Width + ShadowReach : 0};
}

// The passes in which an area of the image is painted.
enum class FramePass : int {
    GraphFill = 0,
    TableFill = 1, // data-table area or table annotation
    ShadowOnly = 3,
    GraphBorder = 4, // after the data
    TableBorder = 5, // data-table area, after the data
    BorderWithoutShadow = 6,
};

struct FramedArea {
    FramePass Pass = FramePass::GraphFill;
    RECT Rect;
    std::optional<int> Table = {};   // table annotation; none for graph and data-table area
    bool OutlineTransparent = false; // outline the area also while its colour is transparent
    bool DrawOutline = true;
};

// Table annotations are drawn in passes, between the other parts of the image.
enum class TablePass : int {
    InsideGraph = 0,
    AroundGraph = 1,
    OneTable = 2, // the given table; the only pass for tables anchored to an axis
    Free = 3,     // free positions, on top of everything
};

enum class TableLayoutPass {
    AroundGraph, // takes room from the graph area
    InsideGraph, // once the graph area is final
};

// How exported texts write the numbers.
enum class ExportPrecision {
    AsShown, // as many decimals as the chart shows
    Whole,
};
// Adds the texts of a data cell, as many for each.
using ExportedCells = std::function<void(int subset, int point, std::vector<std::string> &texts)>;

// A global memory block that the receiver owns and frees.
struct GlobalBlock {
    HGLOBAL Handle = 0;
    int ByteCount = 0; // bytes in use; the block may be larger
};

// The bytes in a new block of at least that size (chart/state/GlobalBlock.cpp); none when there is no memory.
std::optional<GlobalBlock> MakeGlobalBlock(std::span<const unsigned char> bytes, std::size_t leastSize = 0);
