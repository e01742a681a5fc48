// Painting the window: what is drawn anew, and what is only copied.
#include "Drawing.h"

namespace {

// Checks which way a chart window gets its picture: by playing the built image, or by copying a
// surface kept from an earlier paint. A small chart class with a real window hands WM_PAINT to
// OnPaint, and reads a pixel back after a forced paint. The tests build images of one colour and
// then change the surface, the window or a setting, so that the colour read tells which source was
// shown. The colours are COLORREF values, with red in the lowest byte.
constexpr COLORREF Red = 0x0000FF, Green = 0x00FF00, Blue = 0xFF0000;

class PaintedChart : public DrawnChart {
public:
    PaintedChart()
    {
        const WNDCLASSA windowClass = {0, DefWindowProcA, "paint-test"};
        RegisterClassA(&windowClass);
        parent = CreateWindowExA(0, "paint-test", "", WS_POPUP, 0, 0, 400, 300, 0, 0);
        Create("paint-test", WS_CHILD | WS_VISIBLE, {0, 0, 200, 100}, parent, 1);
        ShowWindow(parent, SW_SHOW);
    }
    // Destroying the parent also destroys the child window of the chart, while this object's
    // WindowProc can still be called.
    ~PaintedChart() override { DestroyWindow(parent); }

    COLORREF PaintedPixel(int x, int y)
    {
        // UpdateWindow paints only if something is invalid. It does so before it returns, so the
        // pixel read below belongs to the finished paint.
        InvalidateRect(Handle(), nullptr, false);
        UpdateWindow(Handle());
        const HDC dc = GetDC(Handle());
        const COLORREF color = GetPixel(dc, x, y);
        ReleaseDC(Handle(), dc);
        return color;
    }

protected:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        if (message != WM_PAINT)
            return Window::WindowProc(message, wParam, lParam);
        OnPaint();
        return 0;
    }

private:
    HWND parent = 0;
};

TEST(Painting, AnUnchangedPictureIsCopied)
{
    PaintedChart chart;
    chart.Build(ImageAction::Full, {}, Red);
    EXPECT_EQ(chart.ImageSize.Width, 200);
    EXPECT_EQ(chart.PaintedPixel(5, 5), Red);
    EXPECT_EQ(chart.ImageChanged, 0);

    // Whatever is on the kept surface now is shown, until the next image.
    DeviceContext *surface = DeviceContext::Find(chart.MemoryDC);
    ASSERT_TRUE(surface);
    // The bitmap selected before is put back after the drawing, so that the next paint finds the
    // surface as it was left.
    const HBITMAP before = SelectBitmap(*surface, chart.MemoryBitmap);
    surface->FillRect({0, 0, 10, 10}, Brush::Solid(Green));
    SelectBitmap(*surface, before);
    // Green is on the surface alone and not in the image, so seeing it proves the copy.
    EXPECT_EQ(chart.PaintedPixel(5, 5), Green);
    chart.Build(ImageAction::Full, {}, Blue);
    EXPECT_EQ(chart.PaintedPixel(5, 5), Blue);
    EXPECT_TRUE(chart.AllocateMemoryDC()); // an empty surface shows nothing yet
    EXPECT_EQ(chart.PaintedPixel(5, 5), Blue);

    // Without a kept surface the image must still appear, and painting must leave no memory DC
    // behind.
    chart.KeepMemoryDC = 0;
    chart.Build(ImageAction::Full, {}, Red);
    EXPECT_EQ(chart.PaintedPixel(5, 5), Red);
    EXPECT_EQ(chart.MemoryDC, 0);
    EXPECT_EQ(chart.ImageChanged, 0);
}

TEST(Painting, APictureOfAnotherSizeFillsTheWindow)
{
    PaintedChart chart;
    chart.Build(ImageAction::Full, {400, 200}, Red); // columns of 10 units, up to 40
    // The image is 400 units wide and the window 200 pixels, so the edge at unit 40 falls on pixel
    // 20, between 18 and 22. Once the window is as wide as the image, pixel 36 is unit 36 and
    // still red.
    EXPECT_EQ(chart.PaintedPixel(18, 3), Red);
    EXPECT_NE(chart.PaintedPixel(22, 3), Red);
    MoveWindow(chart.Handle(), 0, 0, 400, 200, true);
    EXPECT_EQ(chart.PaintedPixel(36, 6), Red);
}

TEST(Painting, TinyWindowsGetAnImageOfALegibleSize)
{
    PaintedChart chart;
    MoveWindow(chart.Handle(), 0, 0, 40, 300, false);
    chart.Build(ImageAction::Full, {}, Red);
    EXPECT_EQ(chart.ImageSize.Width, 500);
    EXPECT_EQ(chart.ImageSize.Height, 500);
    // The window that shows the chart elsewhere counts as it is, down to the least image.
    chart.AlternateTargetWindow = CreateWindowExA(0, "paint-test", "", WS_POPUP, 0, 0, 30, 60, 0, 0);
    chart.Build(ImageAction::Full, {}, Red);
    // The width of 30 is raised to the least size of 50, while the height of 60 is above it and
    // stays.
    EXPECT_EQ(chart.ImageSize.Width, 50);
    EXPECT_EQ(chart.ImageSize.Height, 60);
    DestroyWindow(chart.AlternateTargetWindow);
}

TEST(Painting, TheFocusFrameInvertsTheEdge)
{
    PaintedChart chart;
    chart.Build(ImageAction::Full, {}, Red);
    chart.FocusFrameShown = chart.FocusRectEnabled = 1;
    // Red, 0x0000FF, inverted is 0xFFFF00. The frame is one pixel wide, so row 1 keeps its colour.
    EXPECT_EQ(chart.PaintedPixel(5, 0), 0xFFFF00u);
    EXPECT_EQ(chart.PaintedPixel(5, 1), Red);
    chart.FocusFrameShown = 0;
    // The inverted edge must not stay on the kept surface, or it would still be seen here.
    EXPECT_EQ(chart.PaintedPixel(5, 0), Red);
}

} // namespace
