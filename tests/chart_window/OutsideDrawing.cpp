// Tables that a host draws on a device context of its own, or on the picture that the window keeps.
#include "Host.h"
#include "platform/gdi/Pictures.h"

namespace {

constexpr COLORREF Red = 0x0000FF;

class OutsideDrawing : public testing::Test {
protected:
    OutsideDrawing()
    {
        chart.ImageSize = chart.LogicalExtent = {400, 300};
        chart.TextSize = {20, 8};
        chart.NeedsResetImage = 0;
        TableAnnotation &table = chart.Tables[2];
        table.Shown = table.Rows = table.Columns = 1;
        table.BackColor = Red;
        table.BorderStyle = NoBorder;
        table.CellTextSize = chart.TextSize;
        table.Rect = {100, 50, 200, 70};
    }

    Host host;
    LoggedChart &chart = *host.Chart;
};

TEST_F(OutsideDrawing, LeavesTheMappingOfTheContext)
{
    const HBITMAP bitmap = CreateBitmap(400, 300);
    DeviceContext *dc = CreateMemoryContext();
    const HBITMAP before = SelectBitmap(*dc, bitmap);
    dc->SetMapMode(MM_ANISOTROPIC);
    dc->SetWindowExt(40, 30);
    dc->SetViewportExt(400, 300);
    EXPECT_EQ(QCdrawtable(host.ChartHandle, 2, dc->Handle()), 1);
    EXPECT_EQ(QCdrawtable(host.ChartHandle, 20, dc->Handle()), 1); // no such table
    EXPECT_EQ(dc->SetWindowExt(1, 1).x, 40);
    EXPECT_EQ(dc->SetMapMode(MM_TEXT), MM_ANISOTROPIC);
    EXPECT_EQ(dc->GetPixel(150, 60), Red);
    EXPECT_NE(dc->GetPixel(150, 80), Red);
    SelectBitmap(*dc, before);
    DeleteContext(dc);
    DeleteObject(bitmap);
}

// The host changes a cell and draws the table again: the window shows it, and nothing else is built.
TEST_F(OutsideDrawing, ChangesTheKeptPicture)
{
    chart.DoubleBuffer = 1;
    chart.RepaintOutput();
    chart.NeedsReinitialize = 1;
    host.Log.clear();
    EXPECT_EQ(QCdrawtable(host.ChartHandle, 2, 0), 1);
    UpdateWindow(host.ChartHandle);
    EXPECT_EQ(host.Log, "");
    const HDC window = GetDC(host.ChartHandle);
    EXPECT_EQ(GetPixel(window, 150, 60), Red);
    ReleaseDC(host.ChartHandle, window);
}

} // namespace
