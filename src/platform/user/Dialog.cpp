// Dialogs as windows: how they open, change pages and end.
#include "platform/kernel/Application.h"
#include "platform/kernel/Turn.h"
#include "platform/user/DialogParts.h"
#include "platform/user/WindowState.h"
#include "platform/user/WindowWidget.h"

#include <QApplication>
#include <QDialog>
#include <QPushButton>
#include <QScreen>
#include <QSignalBlocker>
#include <QStyle>
#include <QTimer>

#include <algorithm>
#include <utility>

// The Qt window of a Dialog. It shares the parts, which therefore last as long as the window does,
// even if the Dialog goes first. Owner is used only after a look at Panel, here or in
// PanelParts::Answer.
class DialogWindow : public QDialog {
public:
    DialogWindow(QWidget *parent, std::shared_ptr<PanelParts> dialog)
        : QDialog(parent,
                  Qt::Dialog | Qt::WindowTitleHint | Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint),
          parts(std::move(dialog))
    {
    }

    ~DialogWindow() override
    {
        // Qt also deletes the window together with its parent, without End. Leave makes up for the
        // OnEnd that would be missing, and does nothing if it has already run.
        if (parts->Panel)
            parts->Owner->Leave();
    }

    // The Esc key and the window's own button.
    void reject() override { ControlLink{parts, CancelButton}.Send(ControlEvent::Clicked); }

    // What a program does to the dialog as to any window.
    static LRESULT Answer(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        const WindowState *state = FindWindowState(window);
        auto *dialog = state ? dynamic_cast<DialogWindow *>(state->Widget.data()) : nullptr;
        // Both messages count as Cancel, and the dialog ends before the default handling sees
        // them.
        if (dialog && dialog->parts->Panel && (message == WM_DESTROY || message == WM_CLOSE))
            dialog->parts->Owner->End(CancelButton);
        return DefWindowProcA(window, message, wParam, lParam);
    }

protected:
    bool event(QEvent *event) override
    {
        if (event->type() == QEvent::WindowDeactivate) // what takes its place is not active yet
            QTimer::singleShot(0, this, &DialogWindow::CheckActive);
        return QDialog::event(event);
    }

private:
    void CheckActive()
    {
        // A window opened from this dialog has it among its parents and does not count as leaving
        // it. Modal dialogs are never told.
        const QWidget *active = QApplication::activeWindow();
        while (active && active != this)
            active = active->parentWidget();
        if (!active && !QApplication::activeModalWidget() && !isModal())
            parts->Answer([this] { parts->Owner->OnDeactivate(); });
    }

    const std::shared_ptr<PanelParts> parts;
};

namespace {

// The tabulator key follows the order in which controls were made, and the pages were the last ones.
void PutButtonsBehindPages(QWidget &window, const QTabWidget &pages)
{
    // The focus chain is a ring, so the widget before the window is the last of all. Each button
    // outside the pages goes behind it and becomes the last itself: after the final field comes
    // OK, then Cancel, in the order they are found.
    QWidget *last = window.previousInFocusChain();
    for (QPushButton *button : window.findChildren<QPushButton *>()) {
        if (!pages.isAncestorOf(button))
            QWidget::setTabOrder(std::exchange(last, button), button);
    }
}

int AreaOf(const QRect &rect)
{
    // Without the limits, two negative sides would multiply to a positive area.
    return std::max(rect.width(), 0) * std::max(rect.height(), 0);
}

// Where the dialog hides as little of its owner as the screen allows: at its right, its left, below or above.
// It stays in the middle of the owner when no place is better, and when that is a dialog, too.
void PlaceBesideOwner(QWidget &window)
{
    const QWidget *const owner = window.parentWidget();
    if (!owner || qobject_cast<const QDialog *>(owner))
        return;
    constexpr int gap = 8; // also for the frame, which has no size before it is shown
    const int title = window.style()->pixelMetric(QStyle::PM_TitleBarHeight);
    const QRect screen = owner->screen()->availableGeometry();
    const QRect covered(owner->mapToGlobal(QPoint()), owner->size());
    window.adjustSize();
    // The frame is allowed for by adding the gap to the width, and title bar and gap to the
    // height.
    const QSize size = window.size() + QSize(gap, title + gap);
    // Their order decides between equals, as only a smaller overlap replaces the best. On a screen
    // 1920 wide, an owner from 100 to 1499 leaves room for a size of 400 at its right: it goes
    // from 1507 to 1906 and covers nothing.
    const QPoint places[] = {covered.center() - QRect({}, size).center(),
                             {covered.right() + gap, covered.top()},
                             {covered.left() - gap - size.width(), covered.top()},
                             {covered.left(), covered.bottom() + gap},
                             {covered.left(), covered.top() - gap - size.height()}};
    QRect best;
    for (const QPoint &place : places) {
        QRect there(place, size);
        there.moveBottomRight(
            {std::min(there.right(), screen.right()), std::min(there.bottom(), screen.bottom())});
        // Comes after the other corner, so that a dialog larger than the screen still shows its
        // top left.
        there.moveTopLeft({std::max(there.left(), screen.left()), std::max(there.top(), screen.top())});
        if (best.isNull() || AreaOf(there & covered) < AreaOf(best & covered))
            best = there;
    }
    window.move(best.topLeft());
}

} // namespace

// The way by which events of controls and window reach the dialog's code. The handler runs before
// this returns, or not at all when the dialog is closed or being destroyed.
void PanelParts::Answer(const std::function<void()> &handler)
{
    const EventScope scope;
    // Holds the dialog while the handler runs, since that may give up the last other reference to
    // it.
    const std::shared_ptr<Dialog> dialog = Panel ? Owner->weak_from_this().lock() : nullptr;
    if (!dialog || !dialog->IsOpen())
        return;
    const auto self = shared_from_this();
    const Turn turn;
    // Counted at the dialog even when the event came from one of its pages, because RefreshPage
    // looks there. It is a number, as handlers may run inside one another.
    ++dialog->parts->RunningHandlers;
    try {
        const std::shared_ptr<void> guard = dialog->Guard();
        handler();
    } catch (...) {
        // Qt's event loop must not see it; the dialog stays as it is.
    }
    --dialog->parts->RunningHandlers;
}

void ControlLink::Send(ControlEvent event) const
{
    Parts->Answer([&] {
        const auto *page = dynamic_cast<const DialogPage *>(Parts->Panel);
        // Marked before OnControl, so that the handler already finds the page changed. Pages that
        // write at once have nothing to keep and are not marked.
        if (ChangesControl(event) && page && !page->WritesAtOnce()) {
            Parts->Changed.insert(Id);
            Parts->Owner->OnPage(true);
        }
        Parts->Panel->OnControl(Id, event);
    });
}

bool ControlLink::SendKey(int key) const
{
    // Stays false when the handler could not run or threw, so the key then counts as not taken.
    bool isTaken = false;
    Parts->Answer([&] { isTaken = Parts->Panel->OnKey(Id, key); });
    return isTaken;
}

Dialog::~Dialog()
{
    // The window is ended while the pages still exist.
    End(CancelButton);
    parts->Pages.clear();
}

void Dialog::AddPage(std::unique_ptr<DialogPage> page)
{
    parts->Pages.push_back(std::move(page));
}

void Dialog::StayOnTop()
{
    parts->StaysOnTop = true;
}

void Dialog::FillScreen()
{
    parts->FillsScreen = true;
}

// Builds the window without showing it; Open and Run do that. False also when OnInit or a page has
// already ended the dialog.
bool Dialog::Create(HWND owner, int page)
{
    // A dialog has one window at a time, so an earlier one is cancelled first.
    End(CancelButton);
    if (!CanMakeWidgets() || !CanShowWindows())
        return false;
    FollowFocus();
    const WindowState *state = FindWindowState(owner);
    auto *window = new DialogWindow(state ? state->Widget.data() : nullptr, parts);
    window->setWindowFlag(Qt::WindowStaysOnTopHint, parts->StaysOnTop);
    window->setWindowModality(state ? Qt::WindowModal : Qt::ApplicationModal); // when it is modal
    parts->Build(*window, *this);
    AttachWidget(window, DialogWindow::Answer);
    if (parts->FillsScreen) {
        window->setGeometry(window->screen()->geometry());
        window->setWindowState(Qt::WindowFullScreen);
    }
    // Set before OnInit, so that a dialog ended in there still gets its OnEnd.
    parts->HasOpened = true;
    OnInit();
    for (const auto &added : parts->Pages) {
        auto *content = new QWidget;
        added->parts->Build(*content, *this);
        added->OnInit();
        if (parts->Tabs)
            parts->Tabs->addTab(content, content->windowTitle());
    }
    if (parts->Tabs && !parts->Pages.empty()) {
        PutButtonsBehindPages(*window, *parts->Tabs);
        // A page number outside the list opens the first page.
        ShowPage(page >= 0 && page < int(parts->Pages.size()) ? page : 0);
        // Connected only now: adding the first tab already changes the current one, and ChangePage
        // must not take that for the user's doing.
        QObject::connect(parts->Tabs, &QTabWidget::currentChanged, [this](int next) { ChangePage(next); });
    }
    if (IsOpen() && !parts->FillsScreen)
        PlaceBesideOwner(*window);
    // What Run returns if the window vanishes without End.
    parts->Result = CancelButton;
    return IsOpen();
}

bool Dialog::Open(HWND owner, int page)
{
    if (!Create(owner, page))
        return false;
    // Replaces the modality set by Create, and has to come before the window is shown.
    parts->Root->setWindowModality(Qt::NonModal);
    parts->Root->show();
    return true;
}

// Returns the result given to End, or -1 when the dialog did not open. The dialog has to be held
// by a shared_ptr.
int Dialog::Run(HWND owner, int page)
{
    // The parts are read after exec, during which the last other reference may go.
    const std::shared_ptr<Dialog> self = shared_from_this();
    if (!Create(owner, page))
        return -1;
    // Becomes null if the window is deleted during exec, for example with its owner.
    const QPointer<QDialog> window = static_cast<QDialog *>(parts->Root.data());
    CloseUnlessSeen(*window);
    const Interlude hosts;
    window->exec();
    if (window)
        Discard(window);
    parts->Root = nullptr;
    return parts->Result;
}

void Dialog::End(int result)
{
    auto *window = dynamic_cast<DialogWindow *>(parts->Root.data());
    // Has to be asked before Root is cleared, as it looks at the window through it.
    const bool isModal = IsModal();
    // Cleared before OnEnd runs, so that an End called from there finds no window and returns.
    parts->Root = nullptr;
    parts->ShownPage = -1;
    if (!window || !HasWidgets())
        return;
    parts->Result = result;
    Leave();
    // A modal window is still inside exec. Run discards it once that has returned.
    if (isModal)
        window->done(result); // Run goes on
    else
        Discard(window);
}

void Dialog::Leave()
{
    // The flag is cleared before the call, so OnEnd runs once for each opening, though End and the
    // window's destructor both come here.
    if (std::exchange(parts->HasOpened, false))
        OnEnd();
}

bool Dialog::IsOpen() const
{
    return parts->Root != nullptr;
}

bool Dialog::IsModal() const
{
    return parts->Root && parts->Root->testAttribute(Qt::WA_ShowModal);
}

void Dialog::BringToFront()
{
    if (!IsOpen())
        return;
    parts->Root->show();
    parts->Root->raise();
    parts->Root->activateWindow();
}

bool Dialog::LeavePage()
{
    if (parts->ShownPage < 0)
        return true;
    DialogPage &page = *parts->Pages[size_t(parts->ShownPage)];
    // A page that refuses stays shown and keeps its marks of change.
    if (!page.OnLeave())
        return false;
    page.parts->Changed.clear();
    return true;
}

void Dialog::RefreshPage()
{
    // Showing the page again would overwrite what the user has changed, or take place in the
    // middle of a running handler.
    if (IsOpen() && parts->ShownPage >= 0 && !parts->RunningHandlers &&
        parts->Pages[size_t(parts->ShownPage)]->parts->Changed.empty())
        parts->Answer([this] { ShowPage(parts->ShownPage); });
}

void Dialog::ShowPage(int page)
{
    // Otherwise setting the tab would come back here through ChangePage.
    const QSignalBlocker quiet(parts->Tabs);
    parts->Tabs->setCurrentIndex(page);
    parts->ShownPage = page;
    parts->Pages[size_t(page)]->OnEnter();
    // Filling the controls in OnEnter may mark them as changed, so the marks are cleared after it.
    parts->Pages[size_t(page)]->parts->Changed.clear();
    OnPage(false);
}

// Qt shows the next page at once; the one before decides first.
void Dialog::ChangePage(int next)
{
    parts->Answer([this, next] {
        {
            const QSignalBlocker quiet(parts->Tabs);
            // On the way from page 0 to 2, Qt already shows 2. The tab goes back to 0 while that
            // page decides, and ShowPage moves on to 2 only if it agrees.
            parts->Tabs->setCurrentIndex(parts->ShownPage);
        }
        // OnLeave may have ended the dialog.
        if (LeavePage() && IsOpen())
            ShowPage(next);
    });
}

void Dialog::OnControl(int id, ControlEvent event)
{
    // The button's id becomes the result. Esc and the window's close button arrive here as Cancel,
    // too.
    if (event == ControlEvent::Clicked && (id == OkButton || id == CancelButton))
        End(id);
}
