// Messages that wait for a loop. A host that fetches messages itself gets input, timers and painting from
// GetMessageA; in a program that runs Qt's loop they arrive at the window by themselves.
#include "platform/kernel/Application.h"
#include "platform/kernel/Turn.h"
#include "platform/user/WindowState.h"

#include <QApplication>
#include <QCursor>
#include <QElapsedTimer>
#include <QGuiApplication>
#include <QThread>

#include <algorithm>
#include <deque>
#include <new>
#include <optional>

namespace {

struct MessageQueue {
    std::deque<MSG> Waiting;
    std::optional<int> ExitCode; // after PostQuitMessage
    // Depth of Qt's loops at which a host is fetching messages. A menu or dialog that it opens meanwhile runs
    // a deeper one.
    int FetchingAt = -1;
    bool HasLoop = false; // the host fetches them itself, between its dialogs
};

MessageQueue &Queue()
{
    static auto *queue = new MessageQueue;
    return *queue;
}

bool HostFetches()
{
    return Queue().FetchingAt == QThread::currentThread()->loopLevel();
}

bool HasWork()
{
    if (!Queue().Waiting.empty())
        return true;
    for (HWND window : AllWindows()) {
        if (NeedsPainting(window))
            return true;
    }
    return false;
}

// What waits now; what comes up meanwhile has its turn after Qt's own events.
void DispatchWaiting()
{
    for (size_t count = Queue().Waiting.size(); count > 0 && !Queue().Waiting.empty(); --count) {
        const MSG message = Queue().Waiting.front();
        Queue().Waiting.pop_front();
        SendMessageA(message.hwnd, message.message, message.wParam, message.lParam);
    }
    for (HWND window : AllWindows()) {
        if (NeedsPainting(window))
            PaintWindow(window);
    }
}

// The end of the host's loop also ends the one of a menu or dialog that runs within it, the innermost first.
bool LeavesInnerLoop()
{
    if (!Queue().HasLoop || !Queue().ExitCode)
        return false;
    QWidget *const menu = QApplication::activePopupWidget();
    QWidget *const waiting = menu ? menu : QApplication::activeModalWidget();
    return waiting && waiting->close();
}

class Waker : public QObject {
public:
    void Wake()
    {
        if (!isAwake)
            QCoreApplication::postEvent(this, new QEvent(QEvent::User), Qt::LowEventPriority);
        isAwake = true;
    }

protected:
    bool event(QEvent *event) override
    {
        if (event->type() != QEvent::User)
            return QObject::event(event);
        isAwake = false;
        if (!HostFetches()) {
            DispatchWaiting();
            if (LeavesInnerLoop() || HasWork())
                Wake();
        }
        return true;
    }

private:
    bool isAwake = false;
};

MSG MakeMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    static QElapsedTimer clock;
    if (!clock.isValid())
        clock.start();
    const QPoint mouse = qGuiApp ? QCursor::pos() : QPoint();
    return {window, message, wParam, lParam, DWORD(clock.elapsed()), {mouse.x(), mouse.y()}};
}

struct MessageFilter {
    HWND Window;
    UINT First, Last;

    bool Takes(HWND window, UINT message) const
    {
        const bool anyMessage = First == 0 && Last == 0;
        return (anyMessage || (message >= First && message <= Last)) && (!Window || BelongsTo(window));
    }
    bool BelongsTo(HWND window) const
    {
        while (window && window != Window)
            window = GetParent(window);
        return window == Window;
    }
};

std::optional<MSG> FindWaiting(const MessageFilter &filter, bool remove)
{
    auto &waiting = Queue().Waiting;
    for (auto message = waiting.begin(); message != waiting.end(); ++message) {
        if (!filter.Takes(message->hwnd, message->message))
            continue;
        const MSG found = *message;
        if (remove)
            waiting.erase(message);
        return found;
    }
    return std::nullopt;
}

std::optional<MSG> FindPainting(const MessageFilter &filter)
{
    for (HWND window : AllWindows()) {
        if (filter.Takes(window, WM_PAINT) && NeedsPainting(window))
            return MakeMessage(window, WM_PAINT, 0, 0);
    }
    return std::nullopt;
}

void RunQtEvents(QEventLoop::ProcessEventsFlags flags)
{
    const int outer = std::exchange(Queue().FetchingAt, QThread::currentThread()->loopLevel());
    QCoreApplication::processEvents(flags);
    Queue().FetchingAt = outer;
}

// Posted messages and input first, then the end of the loop, then painting.
std::optional<MSG> FetchMessage(const MessageFilter &filter, bool remove, bool wait)
{
    if (!StartApplication())
        return std::nullopt;
    Queue().HasLoop = true;
    for (;;) {
        if (const auto message = FindWaiting(filter, remove))
            return message;
        RunQtEvents(QEventLoop::AllEvents);
        if (const auto message = FindWaiting(filter, remove))
            return message;
        if (const std::optional<int> code = Queue().ExitCode) {
            if (remove)
                Queue().ExitCode.reset();
            return MakeMessage(0, WM_QUIT, WPARAM(*code), 0);
        }
        if (const auto message = FindPainting(filter))
            return message;
        if (!wait)
            return std::nullopt;
        RunQtEvents(QEventLoop::WaitForMoreEvents);
    }
}

} // namespace

void WakeMessages()
{
    static QPointer<Waker> waker; // ends with the application; a host may make another one
    if (!QCoreApplication::instance())
        return;
    if (!waker) {
        waker = new Waker;
        waker->setParent(QCoreApplication::instance());
    }
    waker->Wake();
}

LRESULT DeliverInput(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (!HostFetches())
        return SendMessageA(window, message, wParam, lParam);
    // The mouse and timers are faster than a host that is busy; only the latest news counts.
    auto &waiting = Queue().Waiting;
    if (!waiting.empty() && (message == WM_MOUSEMOVE || message == WM_TIMER)) {
        MSG &last = waiting.back();
        if (last.hwnd == window && last.message == message &&
            (message == WM_MOUSEMOVE || last.wParam == wParam)) {
            last = MakeMessage(window, message, wParam, lParam);
            return 0;
        }
    }
    waiting.push_back(MakeMessage(window, message, wParam, lParam));
    return 0;
}

void AnswerWaitingEvents()
{
    const Interlude hosts;
    if (QCoreApplication::instance())
        QCoreApplication::processEvents();
}

void ForgetMessages(HWND window)
{
    std::erase_if(Queue().Waiting, [window](const MSG &message) { return message.hwnd == window; });
}

bool HasReleaseWaiting(HWND window)
{
    return std::ranges::any_of(Queue().Waiting, [window](const MSG &message) {
        return message.hwnd == window && message.message == WM_LBUTTONUP;
    });
}

bool IsOtherThread()
{
    const QCoreApplication *const application = QCoreApplication::instance();
    return application && QThread::currentThread() != application->thread();
}

void LeaveToWindowThread(std::function<void()> call)
{
    QMetaObject::invokeMethod(QCoreApplication::instance(), std::move(call), Qt::QueuedConnection);
}

BOOL PostMessageA(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
try {
    if (IsOtherThread()) {
        LeaveToWindowThread([=] { PostMessageA(window, message, wParam, lParam); });
        return 1;
    }
    if (window && !IsWindow(window))
        return 0;
    Queue().Waiting.push_back(MakeMessage(window, message, wParam, lParam));
    WakeMessages();
    return 1;
} catch (const std::bad_alloc &) {
    return 0;
}

void PostQuitMessage(int exitCode)
{
    if (IsOtherThread())
        return LeaveToWindowThread([exitCode] { PostQuitMessage(exitCode); });
    Queue().ExitCode = exitCode;
    WakeMessages();
}

// 0 ends the loop; -1 asks for a window that does not exist.
BOOL GetMessageA(MSG *message, HWND window, UINT first, UINT last)
try {
    constexpr BOOL wrongCall = -1;
    if (!message || (window && !IsWindow(window)))
        return wrongCall;
    const std::optional<MSG> fetched = FetchMessage({window, first, last}, true, true);
    if (!fetched)
        return wrongCall;
    *message = *fetched;
    return message->message != WM_QUIT;
} catch (const std::bad_alloc &) {
    return -1;
}

BOOL PeekMessageA(MSG *message, HWND window, UINT first, UINT last, UINT remove)
try {
    if (!message || (window && !IsWindow(window)))
        return 0;
    const std::optional<MSG> fetched = FetchMessage({window, first, last}, remove & PM_REMOVE, false);
    if (fetched)
        *message = *fetched;
    return fetched.has_value();
} catch (const std::bad_alloc &) {
    return 0;
}

LRESULT DispatchMessageA(const MSG *message)
try {
    if (!message)
        return 0;
    if (HasWork() || Queue().ExitCode)
        WakeMessages(); // a menu or dialog that opens now runs Qt's loop
    if (message->message == WM_PAINT) {
        PaintWindow(message->hwnd);
        return 0;
    }
    return SendMessageA(message->hwnd, message->message, message->wParam, message->lParam);
} catch (const std::bad_alloc &) {
    return 0;
}
