// A new 3-D chart with a sample surface, and its quick styles.
#include "types/graph3d/SGraph3D.h"

#include <algorithm>
#include <cmath>

namespace {

// What the quick styles 1-12 do to the box. Some also change the graph colours; 0 leaves both.
struct BoxStyle {
    COLORREF Floor;
    COLORREF Wall;
    COLORREF GraphBack = 0;
    COLORREF GraphFore = 0;
    bool WithGraphColors = false;
};
// Styles count from 1, so style 1 takes row 0 and style 12 the last row.
constexpr BoxStyle BoxStyles[] = {
    {0xFFFFFF, 0xEBEBEB},
    {0xFFFFFF, 0xFFFFFF},
    {0xC0C0C0, 0xA0A0A0},
    {0xC0C0C0, 0xC0C0C0},
    {0xD2D2D2, 0xA0A0A0},
    {0x828200, 0x969600},
    {Transparent, 0x005555},
    {Transparent, Transparent},
    {0x000000, 0x000000, 0x5A5A5A, 0x808080, true},
    {0x52102F, 0x702E4D, 0x787878, 0x000000, true},
    {0x464646, 0x5F5F5F, 0x282828, 0x808080, true},
    {Transparent, Transparent},
};

} // namespace

SGraph3D::SGraph3D()
{
    ObjectType = QCSGRAPH3D;
    MouseWheelSetting = 1; // turns the chart
    LegendFontScale = 0.8f;
    VertScrollActive = HorzScrollActive = 1; // dialogs leave the chart its keys
}

bool SGraph3D::InitDefaults()
{
    if (!RBaseEnt::InitDefaults())
        return false;
    SubsetCount = PointCount = 10;
    // Add appends, so without this a second call would put the new sample behind the old values.
    for (NCFloatArray &values : DataArrays)
        values.RemoveAll();
    // All points of a subset lie together, 10 cells to each. X runs from 500 to 1400 along the
    // points, Z from 500 to 545 over the subsets. The first cell has sine 0 and cosine 1, hence Y
    // 500.
    for (int subset = 0; subset < SubsetCount; ++subset) {
        for (int point = 0; point < PointCount; ++point) {
            const double wave = std::sin(double(float(subset) * 0.8f));
            const double slope = std::cos(double(float(point) * 0.94f));
            DataArrays[DataX].Add(float(point * 100 + 500));
            DataArrays[DataY].Add(float(500 * wave + 500 * slope));
            DataArrays[DataZ].Add(float(subset * 5 + 500));
        }
    }
    Axes[DataX].Title = "X Axis";
    Axes[DataY].Title = "Y Axis";
    Axes[DataZ].Title = "Z Axis";
    return true;
}

void SGraph3D::SetQuickStyle(int style)
{
    RBaseEnt::SetQuickStyle(style);
    // Numbers without a row leave QuickStyle and the box colours alone, though the base class has
    // already had its turn.
    if (style < 0 || style > int(std::size(BoxStyles)))
        return;
    // Style 0 is noted, too, but has no row: going on would read the one before the first.
    QuickStyle = style;
    if (style == 0)
        return;
    const BoxStyle &box = BoxStyles[style - 1];
    // With bitmap or gradient styles floor and walls let the background show, and the graph
    // colours stay as they are.
    FloorColor3D = BitmapGradientStyles ? Transparent : box.Floor;
    WallColor3D = BitmapGradientStyles ? Transparent : box.Wall;
    if (box.WithGraphColors && !BitmapGradientStyles) {
        DefaultStyleSet.ChartColors.GraphBackColor = box.GraphBack;
        DefaultStyleSet.ChartColors.GraphForeColor = box.GraphFore;
    }
}
