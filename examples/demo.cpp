// Opens a window with a test picture. With --pictures DIR, or without a display, writes it as a PNG file.
#include "qccodes.h"
#include "qcplatform.h"

#include <png.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <string>
#include <vector>

namespace {

// Colours that run through all hues, with a grid of single pixels: whatever blurs or shifts shows at once.
COLORREF TestColor(int x, int y, int width, int height)
{
    constexpr int grid = 20;
    if (x % grid == 0 || y % grid == 0)
        return (x + y) % 2 ? 0xFFFFFF : 0x000000;
    const auto wave = [&](double phase) {
        const double hue = std::cos(6.28318 * (double(x) / width + phase));
        return COLORREF((0.5 + 0.5 * hue) * 255 * (1 - 0.8 * y / height));
    };
    return wave(0) | wave(1 / 3.0) << 8 | wave(2 / 3.0) << 16;
}

void Paint(HWND window)
{
    RECT area;
    GetClientRect(window, &area);
    const HDC dc = GetDC(window);
    for (int y = 0; y < area.bottom; ++y) {
        for (int x = 0; x < area.right; ++x)
            SetPixel(dc, x, y, TestColor(x, y, area.right, area.bottom));
    }
    ReleaseDC(window, dc);
}

LRESULT Answer(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_PAINT:
        Paint(window);
        return 0;
    case WM_DESTROY:
        PostQuitMessage(0);
        return 0;
    }
    return DefWindowProcA(window, message, wParam, lParam);
}

bool WritePicture(HWND window, const std::string &fileName)
{
    RECT area;
    GetClientRect(window, &area);
    std::vector<unsigned char> pixels;
    const HDC dc = GetDC(window);
    for (int y = 0; y < area.bottom; ++y) {
        for (int x = 0; x < area.right; ++x) {
            const COLORREF color = GetPixel(dc, x, y);
            for (int shift : {0, 8, 16})
                pixels.push_back(static_cast<unsigned char>(color >> shift));
        }
    }
    ReleaseDC(window, dc);

    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(area.right);
    image.height = png_uint_32(area.bottom);
    image.format = PNG_FORMAT_RGB;
    return png_image_write_to_file(&image, fileName.c_str(), 0, pixels.data(), 0, nullptr);
}

bool HasDisplay()
{
    const auto isSet = [](const char *name) { return std::getenv(name) && *std::getenv(name); };
    return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY");
}

} // namespace

int main(int count, char **arguments)
{
    std::string folder;
    if (count == 3 && !std::strcmp(arguments[1], "--pictures"))
        folder = arguments[2];
    else if (count != 1)
        return std::fprintf(stderr, "Usage: %s [--pictures DIR]\n", arguments[0]), 2;
    else if (!HasDisplay())
        folder = "pictures";

    const WNDCLASSA windowClass = {0, Answer, "Demo"};
    RegisterClassA(&windowClass);
    const DWORD style = WS_OVERLAPPEDWINDOW | (folder.empty() ? WS_VISIBLE : 0);
    const HWND window = CreateWindowExA(0, "Demo", "Test picture", style, 100, 100, 800, 600, 0, 0);
    if (!window)
        return std::fprintf(stderr, "No window can be opened.\n"), 1;

    if (!folder.empty()) {
        std::error_code ignored; // writing will tell
        std::filesystem::create_directories(folder, ignored);
        UpdateWindow(window);
        const std::string fileName = folder + "/test-picture.png";
        if (!WritePicture(window, fileName))
            return std::fprintf(stderr, "%s cannot be written.\n", fileName.c_str()), 1;
        std::printf("%s\n", std::filesystem::absolute(fileName).c_str());
        return 0;
    }
    MSG message;
    while (GetMessageA(&message, 0, 0, 0) > 0)
        DispatchMessageA(&message);
    return int(message.wParam);
}
