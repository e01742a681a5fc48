// Drawing allocates nothing once everything has been drawn before.
#include "Canvas.h"

#include <QImage>

#if defined(__GLIBC__) && !defined(__SANITIZE_ADDRESS__)

extern "C" {
// Replaces malloc, calloc and realloc for the whole process to count what drawing allocates. The
// replacements add to a counter while isCounting is set and hand the work to the __libc_ functions
// of glibc, since calling malloc by its own name would recurse without end. The test first proves
// that a library's allocations are seen, then draws each case twice and counts only the second
// time.
void *__libc_malloc(size_t);
void *__libc_calloc(size_t, size_t);
void *__libc_realloc(void *, size_t);
}

namespace {
// Both start as constants, because malloc may run before dynamic initialization does.
bool isCounting = false;
int allocations = 0;
} // namespace

extern "C" {
// Visible to the dynamic linker, so that shared libraries bind to it as well.
__attribute__((visibility("default"))) void *malloc(size_t size)
{
    allocations += isCounting;
    return __libc_malloc(size);
}
__attribute__((visibility("default"))) void *calloc(size_t count, size_t size)
{
    allocations += isCounting;
    return __libc_calloc(count, size);
}
__attribute__((visibility("default"))) void *realloc(void *block, size_t size)
{
    allocations += isCounting;
    return __libc_realloc(block, size);
}
}

namespace {

TEST(Allocations, AreOverWhenAllHasBeenDrawnOnce)
{
    std::vector<POINT> points;
    for (int i = 0; i < 1000; ++i)
        points.push_back({i, 50 + i * 7919 % 100});
    struct Case {
        const char *Name;
        std::function<void(DeviceContext &)> Draw;
    };
    const Case cases[] = {
        {"polyline", [&](DeviceContext &dc) { dc.Polyline(points); }},
        {"polygon", [&](DeviceContext &dc) { dc.Polygon(points); }},
        {"rectangle", [](DeviceContext &dc) { dc.Rectangle(10, 10, 50, 50); }},
        {"round rectangle", [](DeviceContext &dc) { dc.RoundRect(10, 10, 50, 50, 10, 10); }},
        {"ellipse", [](DeviceContext &dc) { dc.Ellipse(10, 10, 50, 50); }},
        {"arc",
         [](DeviceContext &dc) {
             dc.Arc({10, 10, 50, 50}, {0, 0}, {60, 0});
         }},
        {"text", [](DeviceContext &dc) { dc.TextOut(10, 10, "Label 12.5"); }},
        {"foreign text", [](DeviceContext &dc) { dc.TextOut(10, 10, "Gr\xC3\xB6\xC3\x9F\x65"); }},
        {"copy", [](DeviceContext &dc) { dc.BitBlt(10, 10, 50, 50, dc, 20, 20); }},
    };
    isCounting = true;
    EXPECT_FALSE(QImage(10, 10, QImage::Format_RGB32).isNull());
    isCounting = false;
    // Without this, a count that never works would look like success.
    ASSERT_GT(allocations, 0) << "those of the libraries are not counted";

    const Font fonts[] = {MakeFont(13), MakeFont(13, "Arial", 900), MakeFont(13, "Arial", 300)};
    Canvas canvas(200, 200);
    for (const Case &c : cases) {
        auto drawWithEverything = [&] {
            for (int width = 1; width < 4; ++width) {
                for (int style = Pen::Solid; style <= Pen::Null; ++style) {
                    canvas->SelectPen({style, width, COLORREF(style * width)});
                    canvas->SelectBrush(Brush::Hatched(Red1, style));
                    // Width 1 to 3 also picks the font: upright, turned by 90 degrees and by 30.
                    canvas->SelectFont(fonts[width - 1]);
                    canvas->SetTextColor(COLORREF(style));
                    canvas->SetBkMode(style % 2 ? OPAQUE : TRANSPARENT);
                    c.Draw(*canvas);
                }
            }
        };
        // Fills what drawing keeps for reuse, with the same pens, brushes and fonts as the counted
        // round.
        drawWithEverything();
        allocations = 0;
        isCounting = true;
        drawWithEverything();
        // Off before the check, whose own messages may allocate.
        isCounting = false;
        EXPECT_EQ(allocations, 0) << c.Name;
    }
}

} // namespace

#endif
