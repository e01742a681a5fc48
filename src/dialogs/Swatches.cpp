#include "dialogs/Swatches.h"

#include "platform/gdi/DeviceContext.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace {

constexpr int FirstSwatch = 403, LastSwatch = 418;
// Six radio buttons of the Color page follow the swatches, and arrow keys lead to them. They stay as they
// are: the chart gets a quick style only when the user chooses it there.
constexpr int LastReached = 424;

// The inverted colour; in the middle of the greys, where that is the same, white.
COLORREF RingColor(COLORREF color)
{
    constexpr int leastDifference = 60;
    const auto isNear = [](int part) { return std::abs(255 - 2 * part) < leastDifference; };
    const bool isLost = isNear(Red(color)) && isNear(Green(color)) && isNear(Blue(color));
    return isLost ? 0xFFFFFF : 0xFFFFFF - color;
}

void DrawSwatch(DeviceContext &dc, ControlPanel::PictureSize size, COLORREF color, bool isMarked)
{
    constexpr int ring = 4;
    dc.SelectPen({Pen::Solid, 1, Rgb(100, 100, 100)});
    dc.SelectBrush(Brush::Solid(isMarked ? RingColor(color) : color));
    dc.Rectangle(0, 0, size.Width, size.Height);
    dc.SelectBrush(Brush::Solid(color));
    if (isMarked)
        dc.Rectangle(ring, ring, size.Width - ring, size.Height - ring);
}

int NextSwatch(int id, int key)
{
    constexpr int row = 8;
    switch (key) {
    case VK_LEFT:
        return id > FirstSwatch ? id - 1 : LastReached;
    case VK_RIGHT:
        return id < LastReached ? id + 1 : FirstSwatch;
    case VK_UP:
        return id >= FirstSwatch + row ? id - row : id;
    case VK_DOWN:
        return id <= LastReached - row ? id + row : id;
    default:
        return 0;
    }
}

} // namespace

void ColorSwatches::Show(const std::array<COLORREF, 16> &swatchColors)
{
    colors = swatchColors;
    for (size_t i = 0; i < colors.size(); ++i)
        Draw(i);
}

// The tabulator key comes to the marked one only.
void ColorSwatches::Draw(size_t swatch)
{
    page.SetTabStop(FirstSwatch + int(swatch), swatch == marked);
    page.SetPicture(FirstSwatch + int(swatch), [&](DeviceContext &dc, ControlPanel::PictureSize size) {
        DrawSwatch(dc, size, colors[swatch], swatch == marked);
    });
}

void ColorSwatches::MoveMark(size_t swatch)
{
    const size_t before = std::exchange(marked, swatch);
    Draw(before);
    Draw(marked);
}

void ColorSwatches::Mark(COLORREF color)
{
    const auto found = std::ranges::find(colors, color);
    if (found != colors.end())
        MoveMark(size_t(found - colors.begin()));
}

std::optional<COLORREF> ColorSwatches::Answer(int id, ControlEvent event)
{
    if (id < FirstSwatch || id > LastSwatch || event == ControlEvent::Left)
        return std::nullopt;
    const size_t swatch = size_t(id - FirstSwatch);
    if (event == ControlEvent::DoubleClicked) {
        const std::optional<COLORREF> changed = ChooseColor(page.WindowHandle(), colors[swatch]);
        if (!changed)
            return std::nullopt;
        colors[swatch] = *changed;
    }
    MoveMark(swatch);
    return colors[swatch];
}

bool ColorSwatches::AnswerKey(int id, int key)
{
    const int next = NextSwatch(id, key);
    if (!next)
        return false;
    page.FocusControl(next);
    return true;
}
