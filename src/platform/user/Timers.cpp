// Timers of windows: each sends WM_TIMER with its number until it is ended, or until its window is.
#include "platform/user/WindowState.h"

#include <QCoreApplication>
#include <QObject>
#include <QPointer>
#include <QTimerEvent>

#include <map>
#include <utility>

namespace {

class WindowTimers : public QObject {
public:
    void Start(HWND window, int id, int milliseconds)
    {
        Stop(window, id);
        timers[{window, id}] = startTimer(milliseconds);
    }
    void Stop(HWND window, int id)
    {
        if (const auto node = timers.extract({window, id}))
            killTimer(node.mapped());
    }
    void StopAll(HWND window)
    {
        std::erase_if(timers, [&](const auto &timer) {
            if (timer.first.first == window)
                killTimer(timer.second);
            return timer.first.first == window;
        });
    }

protected:
    void timerEvent(QTimerEvent *event) override
    {
        for (const auto &[owner, number] : timers) {
            if (number == event->timerId()) {
                DeliverInput(owner.first, WM_TIMER, WPARAM(owner.second), 0);
                return;
            }
        }
    }

private:
    std::map<std::pair<HWND, int>, int> timers; // window and its number: Qt's number
};

// Null when there is no application, and so no timer. A host may end one and make another.
WindowTimers *Timers()
{
    static QPointer<WindowTimers> timers;
    if (!timers && QCoreApplication::instance()) {
        timers = new WindowTimers;
        timers->setParent(QCoreApplication::instance());
    }
    return timers;
}

} // namespace

void SetTimer(HWND window, int id, int milliseconds)
{
    constexpr int shortest = 10; // milliseconds
    if (IsWindow(window) && Timers())
        Timers()->Start(window, id, std::max(milliseconds, shortest));
}

void KillTimer(HWND window, int id)
{
    if (WindowTimers *timers = Timers())
        timers->Stop(window, id);
}

void ForgetTimers(HWND window)
{
    if (WindowTimers *timers = Timers())
        timers->StopAll(window);
}
