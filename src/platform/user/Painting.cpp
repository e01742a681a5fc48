// What of a window has to be painted, when that happens, and the contexts on its surface.
#include "platform/gdi/Bitmaps.h"
#include "platform/gdi/Pictures.h"
#include "platform/kernel/Application.h"
#include "platform/kernel/Turn.h"
#include "platform/user/WindowState.h"
#include "platform/user/WindowWidget.h"

#include <algorithm>
#include <mutex>
#include <new>
#include <optional>
#include <utility>

namespace {

// Collects the damaged area of a window, has the window paint it on a surface in memory, and then
// asks its Qt widget to show the result. InvalidateRect and a new size or density add to Damaged;
// PaintWindow moves that to Painted, sends WM_PAINT and updates the widget. BeginPaint and GetDC
// open contexts on the surface, which stay listed until EndPaint or ReleaseDC closes them and
// brings their area to the screen. PaintWithBitmap shows a finished bitmap instead of the surface,
// until Pixels() copies it back for the next one who draws.
struct OpenContext {
    HWND Window;
    DeviceContext *Context;
    QRect Area; // that its end brings to the screen
    bool IsPainting;
};

std::vector<OpenContext> &OpenContexts()
{
    static auto *contexts = new std::vector<OpenContext>;
    return *contexts;
}

// Hosts may name any places; no window reaches so far.
QRect Normalized(const RECT &rect)
{
    // Within these bounds a width is at most 1 << 29, so neither it nor right - 1 overflows.
    // Swapped edges are put in order: left 30 and right 10 become the columns 10 to 29.
    constexpr int far = 1 << 28;
    const auto [left, right] =
        std::minmax({std::clamp(rect.left, -far, far), std::clamp(rect.right, -far, far)});
    const auto [top, bottom] =
        std::minmax({std::clamp(rect.top, -far, far), std::clamp(rect.bottom, -far, far)});
    return QRect(QPoint(left, top), QPoint(right - 1, bottom - 1));
}

RECT ToRect(const QRect &rect)
{
    // QRect::right() is the last column inside, while a RECT names the one after it; hence x plus
    // width.
    return {rect.x(), rect.y(), rect.x() + rect.width(), rect.y() + rect.height()};
}

void BringToScreen(HWND window, const QRect &area)
{
    const WindowState *state = FindWindowState(window);
    // The window is looked up again when the call runs on its own thread, as it may have ended by
    // then.
    if (state && IsOtherThread())
        LeaveToWindowThread([=] { BringToScreen(window, area); });
    else if (state && state->Widget)
        state->Widget->update(area);
}

void Close(std::vector<OpenContext>::iterator entry)
{
    // A copy, because erasing invalidates the iterator. List and context are done with before the
    // screen is told, so ReleaseDC can still report success when telling it runs out of memory.
    const OpenContext closed = *entry;
    OpenContexts().erase(entry);
    DeleteContext(closed.Context);
    BringToScreen(closed.Window, closed.Area);
}

// Other threads draw on windows, too: pixels, size and density change behind this gate. Showing a window
// takes no turn, which may be long in coming. Whoever has the gate waits for nothing else.
std::mutex pixelGate;

void Erase(WindowState &state)
{
    if (state.Erased.isEmpty())
        return;
    const Turn turn;
    DeviceContext *dc = CreateSurfaceContext(state.Pixels());
    dc->FillRect(ToRect(state.Erased), Brush::Solid(0xFFFFFF));
    DeleteContext(dc);
    // Emptied, so that a second BeginPaint in the same WM_PAINT does not wipe out what has been
    // drawn since.
    state.Erased = {};
}

} // namespace

bool WindowState::HasSizeOf(const Surface &surface) const
{
    return surface.Density() == Density && surface.Width() == PixelsOf(ClientSize.width(), Density) &&
           surface.Height() == PixelsOf(ClientSize.height(), Density);
}

const std::shared_ptr<Surface> &WindowState::Pixels()
{
    const std::lock_guard lock(pixelGate);
    // Drawing goes on from what the bitmap showed and leaves the bitmap itself unchanged. The
    // resize comes after the copy, so the surface ends with the window's present size.
    if (const std::shared_ptr<Surface> shown = std::exchange(Bitmap, nullptr))
        pixels->Copy(*shown);
    pixels->Resize(ClientSize.width(), ClientSize.height(), Density);
    return pixels;
}

std::shared_ptr<const Surface> WindowState::Shown()
{
    {
        const std::lock_guard lock(pixelGate);
        if (const auto &shown = Bitmap ? Bitmap : pixels; HasSizeOf(*shown))
            return shown;
    }
    // The gate must be free again here: Pixels() locks it itself, and a thread may not lock a
    // std::mutex twice.
    const Turn turn; // nobody draws while they take another size
    return Pixels();
}

bool LayOutWindow(HWND window)
{
    WindowState *state = FindWindowState(window);
    auto *widget = state ? dynamic_cast<WindowWidget *>(state->Widget.data()) : nullptr;
    if (!widget)
        return false;
    // A bar with an empty range, such as 0 to 0, is not shown and leaves its room to the client
    // area.
    const auto isShown = [state](int bar) {
        return state->Bars[size_t(bar)].Maximum > state->Bars[size_t(bar)].Minimum;
    };
    const QSize client = widget->LayOutBars(isShown(SB_HORZ), isShown(SB_VERT));
    if (client == state->ClientSize)
        return false;
    {
        const std::lock_guard lock(pixelGate);
        state->ClientSize = client;
    }
    // Replaces older damage, which may reach beyond the new size. The size is set before
    // FollowScreen, whose InvalidateRect clips to it.
    state->Damaged = QRect({0, 0}, client);
    FollowScreen(window);
    WakeMessages();
    return true;
}

void FollowScreen(HWND window)
{
    WindowState *state = FindWindowState(window);
    if (!state || !state->Widget)
        return;
    const double density = std::max(1.0, state->Widget->devicePixelRatioF());
    if (density == state->Density)
        return;
    {
        const std::lock_guard lock(pixelGate);
        state->Density = density;
    }
    InvalidateRect(window, nullptr, true);
}

double PixelsPerUnit(HWND window)
{
    const WindowState *state = FindWindowState(window);
    return state ? state->Density : 1;
}

void SendSize(HWND window)
{
    // Width in the low 16 bits, height in the high ones: 800 by 600 gives 0x02580320.
    if (const WindowState *state = FindWindowState(window))
        SendMessageA(window, WM_SIZE, 0,
                     LPARAM(uint32_t(uint16_t(state->ClientSize.width())) |
                            uint32_t(uint16_t(state->ClientSize.height())) << 16));
}

BOOL InvalidateRect(HWND window, const RECT *rect, BOOL erase)
try {
    if (IsOtherThread()) {
        // The rectangle is copied, as the caller's may be gone when the call runs; no rectangle
        // still means the whole client area.
        LeaveToWindowThread([window, area = rect ? std::optional(*rect) : std::nullopt, erase] {
            InvalidateRect(window, area ? &*area : nullptr, erase);
        });
        return 1;
    }
    WindowState *state = FindWindowState(window);
    if (!state || !state->Widget)
        return 0;
    // Attached widgets gather no damage here; Qt is asked to update them directly.
    if (state->IsAttached) {
        state->Widget->update(rect ? Normalized(*rect) : state->Widget->rect());
        return 1;
    }
    const QRect client({0, 0}, state->ClientSize);
    const QRect area = rect ? Normalized(*rect) & client : client;
    // The union is the bounding rectangle: 10 by 10 units at (0, 0) and at (90, 90) together
    // damage 100 by 100.
    state->Damaged |= area;
    if (erase)
        state->Erased |= area;
    WakeMessages();
    return 1;
} catch (const std::bad_alloc &) {
    return 0;
}

bool NeedsPainting(HWND window)
{
    const WindowState *state = FindWindowState(window);
    // Damage of a hidden or held window is kept, and counts once it is visible and released.
    return state && !state->Damaged.isEmpty() && !state->HoldsPainting && state->Widget &&
           state->Widget->isVisible();
}

void PaintWindow(HWND window)
{
    WindowState *state = FindWindowState(window);
    if (!state || state->Damaged.isEmpty() || state->HoldsPainting)
        return;
    // A host's procedure may draw with GetDC alone; the area counts as painted all the same.
    state->Painted = std::exchange(state->Damaged, {});
    if (!state->Object) // a chart begins its painting with that, unless it covers everything
        Erase(*state);
    SendMessageA(window, WM_PAINT, 0, 0);
    // The window may have ended while it handled the message.
    state = FindWindowState(window);
    if (state && state->Widget)
        state->Widget->update(std::exchange(state->Painted, {}));
}

// A hidden window is painted, too: its surface can be read.
BOOL UpdateWindow(HWND window)
try {
    if (IsOtherThread()) {
        LeaveToWindowThread([window] { UpdateWindow(window); });
        return 1;
    }
    const WindowState *state = FindWindowState(window);
    if (!state)
        return 0;
    PaintWindow(window);
    state = FindWindowState(window);
    const Interlude hosts;
    // Qt does not allow repaint() from within a paint event of the same widget.
    if (state && state->Widget && !state->Widget->testAttribute(Qt::WA_WState_InPaintEvent))
        state->Widget->repaint();
    return 1;
} catch (const std::bad_alloc &) {
    return 0;
}

RECT GetDamage(HWND window)
{
    const WindowState *state = FindWindowState(window);
    return state ? ToRect(state->Painted | state->Damaged) : RECT{};
}

DeviceContext *BeginPaint(HWND window, RECT &area)
{
    WindowState *state = FindWindowState(window);
    if (!state)
        return nullptr;
    // Painted stays as it is, for PaintWindow to bring to the screen; taking Damaged avoids
    // another WM_PAINT for the same area.
    const QRect damaged = state->Painted | std::exchange(state->Damaged, {});
    Erase(*state); // also what was damaged since WM_PAINT was sent
    area = ToRect(damaged);
    DeviceContext *dc = CreateSurfaceContext(state->Pixels());
    dc->SetClipRect(area);
    OpenContexts().push_back({window, dc, damaged, true});
    return dc;
}

void EndPaint(HWND window)
{
    auto &contexts = OpenContexts();
    // From the back, so that nested paintings of one window end in reverse order.
    for (auto entry = contexts.end(); entry != contexts.begin();) {
        --entry;
        if (entry->Window == window && entry->IsPainting) {
            Close(entry);
            return;
        }
    }
}

bool PaintWithBitmap(HWND window, HBITMAP bitmap)
{
    WindowState *state = FindWindowState(window);
    const std::shared_ptr<Surface> surface = FindBitmap(bitmap);
    if (!state || !surface || !state->HasSizeOf(*surface))
        return false;
    const QRect damaged = state->Painted | state->Damaged;
    const bool isDrawnOn = std::ranges::any_of(
        OpenContexts(), [window](const OpenContext &open) { return open.Window == window; });
    // A new bitmap replaces the whole picture, so damage to a mere corner is not enough; the
    // bitmap already shown may come again for any part. An open context draws on the surface,
    // which the bitmap would hide.
    if (isDrawnOn || (state->Bitmap != surface && !damaged.contains(QRect({0, 0}, state->ClientSize))))
        return false;
    state->Bitmap = surface;
    state->Damaged = state->Erased = {};
    if (state->Widget)
        state->Widget->update(damaged);
    return true;
}

// Without a window the context belongs to no screen: it can be asked and drawn on, and nothing shows.
HDC GetDC(HWND window)
try {
    const Turn turn;
    WindowState *state = FindWindowState(window);
    if (window && !state)
        return 0;
    const std::shared_ptr<Surface> pixels = state ? state->Pixels() : nullptr;
    DeviceContext *dc = pixels ? CreateSurfaceContext(pixels) : CreateMemoryContext();
    // No unit is smaller than a pixel.
    const QRect area = pixels ? QRect(0, 0, pixels->Width(), pixels->Height()) : QRect();
    OpenContexts().push_back({window, dc, area, false});
    return dc->Handle();
} catch (const std::bad_alloc &) {
    return 0;
}

int ReleaseDC(HWND window, HDC dc)
try {
    const Turn turn;
    const DeviceContext *context = DeviceContext::Find(dc);
    auto &contexts = OpenContexts();
    const auto entry = std::find_if(contexts.begin(), contexts.end(), [&](const OpenContext &open) {
        // Contexts from BeginPaint are left to EndPaint, and the window must be the one that GetDC
        // was given.
        return context && open.Context == context && open.Window == window && !open.IsPainting;
    });
    if (entry == contexts.end())
        return 0;
    Close(entry);
    return 1;
} catch (const std::bad_alloc &) {
    return 1; // only the screen does not know yet
}
