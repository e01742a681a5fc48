// The markers of data points, legend samples and annotations.
#include "chart/RBaseEnt.h"

#include <algorithm>
#include <array>

namespace {

// Corners in half sizes from the centre.
struct Corner {
    int X, Y;
};
constexpr Corner Top = {0, -1}, TopRight = {1, -1}, Right = {1, 0}, BottomRight = {1, 1}, Bottom = {0, 1},
                 BottomLeft = {-1, 1}, Left = {-1, 0}, TopLeft = {-1, -1};

// Strokes, Outline and Filled are drawn from corners. Circle, Disc and Box use only the rectangle
// around the centre, so their rows carry no corners.
enum class Form { Strokes, Outline, Filled, Circle, Disc, Box };

struct Symbol {
    Form Shape;
    int CornerCount; // strokes take two corners each
    // Six is what the three lines of an arrow need. The buffer in DrawPointSymbol takes its length
    // from this array, so a larger one here enlarges that too.
    std::array<Corner, 6> Corners;
};

constexpr int GroupSize = 12;
constexpr int GroupCount = 3;

// Each group of codes draws these; callers give the groups different sizes.
constexpr Symbol pointSymbols[] = {
    {Form::Strokes, 4, {Top, Bottom, Left, Right}},
    {Form::Strokes, 4, {TopLeft, BottomRight, TopRight, BottomLeft}},
    {Form::Circle, 0, {}},
    {Form::Disc, 0, {}},
    {Form::Outline, 5, {TopLeft, TopRight, BottomRight, BottomLeft, TopLeft}},
    {Form::Box, 0, {}},
    {Form::Outline, 5, {Top, Right, Bottom, Left, Top}},
    {Form::Filled, 5, {Top, Right, Bottom, Left, Top}},
    {Form::Outline, 4, {Top, BottomRight, BottomLeft, Top}},
    {Form::Filled, 4, {Top, BottomRight, BottomLeft, Top}},
    {Form::Outline, 4, {TopLeft, TopRight, Bottom, TopLeft}},
    {Form::Filled, 4, {TopLeft, TopRight, Bottom, TopLeft}},
};
static_assert(std::size(pointSymbols) == GroupSize,
              "one row more or less gives other symbols to the codes that hosts have stored");
static_assert(pointSymbols[RBaseEnt::SolidCircle].Shape == Form::Disc);

constexpr int DashCode = 72, PixelCode = 73, FirstArrow = 92;
constexpr Symbol dash = {Form::Strokes, 2, {Left, Right}};
// Clockwise from upward: the two lines of the head, then the shaft.
constexpr Symbol arrows[] = {
    {Form::Strokes, 6, {Top, Right, Top, Left, Top, Bottom}},
    {Form::Strokes, 6, {TopRight, Top, TopRight, Right, TopRight, BottomLeft}},
    {Form::Strokes, 6, {Right, Top, Right, Bottom, Right, Left}},
    {Form::Strokes, 6, {BottomRight, Bottom, BottomRight, Right, BottomRight, TopLeft}},
    {Form::Strokes, 6, {Bottom, Right, Bottom, Left, Bottom, Top}},
    {Form::Strokes, 6, {BottomLeft, Left, BottomLeft, Bottom, BottomLeft, TopRight}},
    {Form::Strokes, 6, {Left, Top, Left, Bottom, Left, Right}},
    {Form::Strokes, 6, {TopLeft, Top, TopLeft, Left, TopLeft, BottomRight}},
};

// The codes below GroupSize * GroupCount repeat the same twelve rows: code 27 gives 27 % 12 = 3,
// the disc. PixelCode is not found here, as it has no shape to scale, and DrawPointSymbol must
// deal with it first.
const Symbol *FindSymbol(int code)
{
    if (code >= 0 && code < GroupSize * GroupCount)
        return &pointSymbols[code % GroupSize];
    if (code == DashCode)
        return &dash;
    // The eight rows cover the codes 92 to 99; code 94 takes row 2, the arrow to the right.
    if (code >= FirstArrow && code < FirstArrow + int(std::size(arrows)))
        return &arrows[code - FirstArrow];
    return nullptr;
}

} // namespace

// The colour serves the single pixel only. All other symbols are drawn with the pen and brush
// already selected in the device context, so callers select these first. An unknown code draws
// nothing.
void RBaseEnt::DrawPointSymbol(DeviceContext &dc, int symbol, POINT center, Extent halfSize, COLORREF color)
{
    if (symbol == PixelCode) {
        dc.SetPixel(center.x, center.y, color);
        return;
    }
    const Symbol *found = FindSymbol(symbol);
    if (!found)
        return;

    // Only the first CornerCount places are filled below, and the span must end there because the
    // others hold no values.
    std::array<POINT, std::tuple_size_v<decltype(Symbol::Corners)>> points;
    for (size_t i = 0; i < size_t(found->CornerCount); ++i) {
        const Corner corner = found->Corners[i];
        // With the centre at (100, 50) and half sizes of 4 and 3, BottomRight becomes (104, 53).
        points[i] = {center.x + corner.X * halfSize.Width, center.y + corner.Y * halfSize.Height};
    }
    const std::span<const POINT> corners(points.data(), size_t(found->CornerCount));
    const RECT box = {center.x - halfSize.Width, center.y - halfSize.Height, center.x + halfSize.Width,
                      center.y + halfSize.Height};
    switch (found->Shape) {
    case Form::Strokes:
        dc.Strokes(corners);
        break;
    case Form::Outline:
        dc.Polyline(corners);
        break;
    case Form::Filled:
        dc.Polygon(corners);
        break;
    case Form::Circle:
        // An arc that ends where it starts goes all the way round. Unlike an ellipse it is not
        // filled, so what lies below stays visible.
        dc.Arc(box, {box.left, center.y}, {box.left, center.y});
        break;
    case Form::Disc:
        dc.Ellipse(box.left, box.top, box.right, box.bottom);
        break;
    case Form::Box:
        dc.Rectangle(box);
        break;
    }
}
