// Bars that look round: dark at both long edges, light along the middle.
#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"

#include <algorithm>

namespace {

// Thick bars change their colour only every few lines.
int LinesPerStep(int halfThickness)
{
    constexpr int stepWidth = 100, widest = 26;
    if (halfThickness <= stepWidth)
        return 1;
    // A half of 101 gives 2 lines, 250 gives 4, and from 1301 on the limit of 26 holds.
    return std::min(2 * ((halfThickness - 1) / stepWidth), widest);
}

} // namespace

int RBaseEnt::LeastShadedBar() const
{
    constexpr int largeImage = 2000;
    const bool isLargeSizedBuild = TargetImageSize.Width && ImageSize.Width > largeImage;
    // A minimum of 0 for large builds means that none is set, so the general one counts. If that
    // is 0 as well, DrawShadedBar shades nothing.
    return isLargeSizedBuild && SizedBuildBarShadeMinimum ? SizedBuildBarShadeMinimum : BarShadeMinimum;
}

// Draws line pairs from both long edges towards the middle. True means that the bar was shaded;
// false covers both a bar too thin to draw and a plain rectangle in the pen and brush already
// selected.
bool RBaseEnt::DrawShadedBar(DeviceContext &dc, const RECT &bar, COLORREF color)
{
    const bool lies = HorizontalBarMode != 0;
    const int thickness = lies ? bar.bottom - bar.top : bar.right - bar.left;
    if (thickness < 1)
        return false;
    const int threshold = LeastShadedBar();
    const int widest = lies ? ImageSize.Height : ImageSize.Width; // zoomed bars may be any size
    if (!threshold || thickness < threshold || thickness > widest) {
        dc.Rectangle(bar);
        return false;
    }

    constexpr float edgeShade = 0.55f;
    constexpr int middleShade = 225;
    const int start[] = {Scaled(Red(color), edgeShade), Scaled(Green(color), edgeShade),
                         Scaled(Blue(color), edgeShade)};
    const int half = thickness / 2;
    const int linesPerStep = LinesPerStep(half);
    const int steps = half / linesPerStep;
    auto shade = [&](int channel, int step) {
        // A channel that starts at 105 rises by 12 in each of 10 steps, so step 5 has 165. A bar
        // one line thick has no steps and would divide by zero.
        return steps ? start[channel] + TruncToInt(double(middleShade - start[channel]) / steps * step)
                     : start[channel];
    };
    auto line = [&](int x1, int y1, int x2, int y2) {
        dc.MoveTo(x1, y1);
        dc.LineTo(x2, y2);
    };

    const Pen before = dc.State().Pen;
    for (int step = 0; step <= steps; ++step) {
        SelectCachedPen(dc, Pen::Solid, 1, Rgb(shade(0, step), shade(1, step), shade(2, step)));
        // The last step closes the middle, including lines left over when the half is no multiple
        // of linesPerStep. At one line per step, a thickness of 7 still needs its middle line,
        // which both sides draw at offset 3; a thickness of 6 is already full after offset 2.
        const int lines = step < steps ? linesPerStep : thickness % 2 ? linesPerStep : linesPerStep - 1;
        for (int offset = step * linesPerStep; offset < step * linesPerStep + lines; ++offset) {
            if (lies) {
                line(bar.left, bar.top + offset, bar.right, bar.top + offset);
                line(bar.left, bar.bottom - offset - 1, bar.right, bar.bottom - offset - 1);
            } else {
                line(bar.left + offset, bar.top, bar.left + offset, bar.bottom);
                line(bar.right - offset - 1, bar.top, bar.right - offset - 1, bar.bottom);
            }
        }
    }
    // The shades replaced the caller's pen, so it is put back.
    dc.SelectPen(before);
    return true;
}
