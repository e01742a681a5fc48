// Twelve ready-made looks, light to dark, each in a plain form and one with bitmaps and gradients. They go
// into the host's settings; the caller rebuilds the chart.
#include "chart/RBaseEnt.h"
#include "platform/kernel/Numbers.h"

namespace {

// Behind desk, axis bands or table area: a bitmap of the resources, a gradient, or nothing.
struct Backdrop {
    // A bitmap number of 0 means no bitmap; only then does SetBackdrop look at the two colours.
    int Bitmap = 0;
    COLORREF Start = 0;
    COLORREF End = 0;

    // Compares all three fields, so a run from black to black equals Nothing and SetBackdrop
    // paints no gradient for it.
    bool operator==(const Backdrop &) const = default;
};
constexpr Backdrop Nothing = {};
constexpr Backdrop Tiles(int bitmap)
{
    return {bitmap};
}
constexpr Backdrop Run(COLORREF start, COLORREF end)
{
    return {0, start, end};
}

struct PaintedStyle {
    Backdrop Desk;
    Backdrop Axes;
    Backdrop Table;
    COLORREF DeskFore;
    COLORREF GraphFore;
    COLORREF GridLines;
    COLORREF TableFore;
    BorderStyle Border;
};
// Style n uses row n - 1, as style 0 has no row. Colours are COLORREFs with red in the lowest
// byte, so 0x00FFFF is yellow.
constexpr PaintedStyle paintedStyles[] = {
    {Tiles(1700), Run(0xB4DCDC, 0x968282), Run(0xB4DCDC, 0x968282), 0, 0, 0xA0EBEB, 0, InsetBorder},
    {Tiles(1701), Run(0xD7F0D7, 0x329632), Run(0xD7F0D7, 0x329632), 0, 0, 0xCDF5CD, 0, ShadowBorder},
    {Tiles(1702), Tiles(1709), Tiles(1710), 0, 0, 0xEBCDCD, 0, LineBorder},
    {Tiles(1703), Nothing, Nothing, 0, 0, 0xE6C8C8, 0, NoBorder},
    {Tiles(1704), Run(0xC8C800, 0x787800), Run(0xC8C800, 0x787800), 0xFFFFFF, 0, 0x696900, 0, InsetBorder},
    {Tiles(1705), Run(0xCDDCCD, 0x145014), Run(0xCDE6CD, 0x287828), 0xFFFFFF, 0, 0x468C46, 0, ShadowBorder},
    {Run(0x46146E, 0x286E6E), Run(0x146464, 0x14A0A0), Run(0x000000, 0x822828), 0xFFFFFF, 0, 0x555555,
     0xFFFFFF, LineBorder},
    {Tiles(1706), Nothing, Nothing, 0xFFFFFF, 0xE8E8E8, 0x7D7D7D, 0xFFFFFF, NoBorder},
    {Run(0x28326E, 0x46143C), Run(0x000000, 0x5A005A), Run(0x000000, 0x822828), 0xFFFFFF, 0xAAAAAA, 0x2D2D2D,
     0xFFFFFF, InsetBorder},
    {Tiles(1707), Run(0x004600, 0x001400), Run(0x004600, 0x001400), 0xFFFFFF, 0xA0A0A0, 0x005A00, 0x00FFFF,
     ShadowBorder},
    {Tiles(1708), Run(0x6E3C3C, 0x32140A), Run(0x6E3C3C, 0x32140A), 0xC0C0C0, 0xA0A0A0, 0x280000, 0xFFFFFF,
     LineBorder},
    {Run(0x462828, 0x000000), Nothing, Nothing, 0xFFFFFF, 0x8A8A8A, 0x323232, 0xFFFFFF, NoBorder},
};
constexpr int DarkShadowStyle = 1; // its light bands let dark texts cast shadows

// Its table runs parallel to paintedStyles: the same row has the same border in both, so switching
// between the two forms keeps the border of a look.
struct PlainStyle {
    ColorSet Colors;
    COLORREF GridLines;
    BorderStyle Border;
};
// Colours: desk back and fore, shadow, graph fore and back, table fore and back.
constexpr PlainStyle plainStyles[] = {
    {{0xC0C0C0, 0x000000, 0x808080, 0x808080, 0xFFFFFF, 0x000000, 0xFFFFFF}, 0xE1E1E1, InsetBorder},
    {{0xC0C0C0, 0x000000, 0xA0A0A0, 0x808080, 0xE1E1E1, 0x000000, 0xFFFFFF}, 0xF5F5F5, ShadowBorder},
    {{0xC0C0C0, 0x000000, 0xA0A0A0, 0x000000, 0xC8FFFF, 0x000000, 0xFFFFFF}, 0xC0C0C0, LineBorder},
    {{0xC0C0C0, 0x800000, 0xA0A0A0, 0x808000, 0xC0C0C0, 0x808000, 0xC0C0C0}, 0xE1E1E1, NoBorder},
    {{0xC0C0C0, 0x000000, 0xA0A0A0, 0xC0C0C0, 0x808080, 0xFFFFFF, 0x808080}, 0x555555, InsetBorder},
    {{0xC0C0C0, 0x000000, 0xA0A0A0, 0xFFFFFF, 0x808000, 0x000000, 0xFFFFFF}, 0xA0A000, ShadowBorder},
    {{0x286E6E, 0x000000, 0x000000, 0x000000, 0x008080, 0x000000, 0x008080}, 0x005A5A, LineBorder},
    {{0x767676, 0xFFFFFF, 0x000000, 0xC0C0C0, 0x767676, 0xFFFFFF, 0x767676}, 0x5A5A5A, NoBorder},
    {{0x8C8C8C, 0xFFFFFF, 0x3C3C3C, 0x808080, 0x000000, 0xFFFFFF, 0x000000}, 0x323232, InsetBorder},
    {{0x500000, 0x00FFFF, 0x000000, 0x808080, 0x52102F, 0xFFFFFF, 0x52102F}, 0x781E3C, ShadowBorder},
    {{0x000000, 0x00FF00, 0x3C3C3C, 0xC0C0C0, 0x3C3C3C, 0x00FF00, 0x000000}, 0x505050, LineBorder},
    {{0x000000, 0xFFFFFF, 0x3C3C3C, 0x808080, 0x000000, 0xFFFFFF, 0x000000}, 0x323232, NoBorder},
};
// Styles count from 1, so the number of rows is also the highest style, 12. SetQuickStyle checks
// against this table alone, so the other one must be as long.
constexpr int LastStyle = int(std::size(plainStyles));
static_assert(std::size(paintedStyles) == std::size(plainStyles));

// Clears what was there, then turns on the bitmap or the gradient, never both. With Nothing both
// stay off, while the old name and gradient colours remain unused.
void SetBackdrop(Gradient &gradient, BackgroundBitmap &bitmap, const Backdrop &backdrop)
{
    enum { Off = 0, Vertical = 1, Tiled = 2 };
    if (bitmap.Loaded)
        DeleteObject(bitmap.Loaded);
    // The handle is deleted now, so it must not stay behind to be drawn with or deleted again.
    bitmap.Loaded = 0;
    bitmap.Style = Off;
    gradient.Style = Off;
    if (backdrop.Bitmap) {
        // The name holds the resource number as text: Tiles(1700) becomes "1700".
        bitmap.Name = FormatInt(backdrop.Bitmap);
        bitmap.Style = Tiled;
    } else if (backdrop != Nothing) {
        gradient = {backdrop.Start, backdrop.End, Vertical};
    }
}

// Expects a style from 1 to LastStyle, which SetQuickStyle has checked; 0 would index before the
// table.
void ApplyPainted(RBaseEnt &chart, int style)
{
    const PaintedStyle &look = paintedStyles[style - 1];
    chart.DarkTextShadows = style == DarkShadowStyle;
    SetBackdrop(chart.DeskGradient, chart.DeskBitmap, look.Desk);
    for (size_t axis = 0; axis < chart.AxisGradient.size(); ++axis)
        SetBackdrop(chart.AxisGradient[axis], chart.AxisBitmap[axis], look.Axes);
    SetBackdrop(chart.TableGradient, chart.TableBitmap, look.Table);

    // A pie has no bands of its own: its texts stand on the desk.
    const bool onDarkDesk = chart.ObjectType == QCPIECHART && look.DeskFore == 0xFFFFFF && !look.GraphFore;
    constexpr COLORREF shadow = 0x808080;
    // The back colours are Transparent because the backdrops stand there. In a pie, style 5 has
    // white desk text and a graph fore colour of 0, so its graph texts turn white, too; style 8
    // brings its own 0xE8E8E8 and keeps it.
    chart.DefaultStyleSet.ChartColors = {
        Transparent, look.DeskFore,  shadow,     onDarkDesk ? look.DeskFore : look.GraphFore,
        Transparent, look.TableFore, Transparent};
    chart.GridLineColor = look.GridLines;
    chart.GraphBorderStyle = look.Border;
}

// Sets colours, grid lines and border only; gradients, bitmaps and DarkTextShadows stay as they
// are.
void ApplyPlain(RBaseEnt &chart, int style)
{
    const PlainStyle &look = plainStyles[style - 1];
    chart.DefaultStyleSet.ChartColors = look.Colors;
    chart.GridLineColor = look.GridLines;
    chart.GraphBorderStyle = look.Border;
}

} // namespace

// A style outside 0 to 12 changes nothing, not even QuickStyle. Style 0 is remembered but leaves
// the present look alone.
void RBaseEnt::SetQuickStyle(int style)
{
    if (style < 0 || style > LastStyle)
        return;
    QuickStyle = style;
    if (style == 0)
        return;
    // Both forms write their colours to the host's set only; ChangeQuickStyle copies them on to
    // the set that keeps the user's changes.
    if (BitmapGradientStyles)
        ApplyPainted(*this, style);
    else
        ApplyPlain(*this, style);
}
