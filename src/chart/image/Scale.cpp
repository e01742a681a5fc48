// Sizes of window, image and device, and the way from one to the other.
#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"

RECT RBaseEnt::GetChartClientRect() const
{
    // The starting value serves a chart that has neither window.
    RECT client = {0, 0, ImageSize.Width, ImageSize.Height};
    if (!GetClientRect(AlternateTargetWindow, &client)) // none, or the host has ended it
        GetClientRect(Handle(), &client);
    return client;
}

std::optional<POINT> RBaseEnt::ClientToLogical(POINT client) const
{
    const RECT area = GetChartClientRect();
    // An empty client area gives no scale to map with, so there is no point to return.
    if (area.right < 1 || area.bottom < 1)
        return std::nullopt;
    // The way back from MapImage, each axis on its own: in an area 400 wide with a logical width
    // of 800, x 100 becomes 200.
    return POINT{MapExtent(client.x, area.right, LogicalExtent.Width),
                 MapExtent(client.y, area.bottom, LogicalExtent.Height)};
}

void RBaseEnt::GetDeviceMetrics(const DeviceContext &device)
{
    const DeviceMetrics metrics = device.Metrics();
    DevicePixelsPerInch = {metrics.PixelsPerInchX, metrics.PixelsPerInchY};
}

void RBaseEnt::SetDeviceScale(const DeviceContext &device)
{
    GetDeviceMetrics(device);
    // An axis with a resolution of zero keeps its former inches; 960 units at 96 per inch give 10.
    if (DevicePixelsPerInch.x)
        ImageSizeInches.X = float(ImageSize.Width) / float(DevicePixelsPerInch.x);
    if (DevicePixelsPerInch.y)
        ImageSizeInches.Y = float(ImageSize.Height) / float(DevicePixelsPerInch.y);
}
