// A user who tries every control in any order, and a host that changes or destroys the chart meanwhile. SEED
// plays other games.
#include "OpenSheet.h"
#include "interaction/LiveChart.h"

#include <QFileDialog>
#include <QMouseEvent>

#include <cstdlib>
#include <filesystem>
#include <random>
#include <set>

namespace {

// The source of all chance in these tests, and the moves that a user and a host can make with it.
// Each decision draws from one generator, so a seed repeats a game as long as the same events
// occur in the same order.
class Game {
public:
    explicit Game(unsigned seed) : dice(seed) {}

    // Gives 0 to sides - 1, so Roll(6) is 0 to 5 and "Roll(6) == 0" happens about once in six.
    // There must be at least one side, as zero would divide by zero.
    int Roll(int sides) { return int(dice() % unsigned(sides)); }
    // Returns a reference into the list, which must not be empty.
    template <class List> auto &Pick(List &list) { return list[size_t(Roll(int(std::size(list))))]; }

    // Counts, offers, modes, axes: what pages are made from.
    void ChangeChart(int chart)
    {
        constexpr unsigned properties[] = {
            QCP_nSUBSETS,           QCP_nPOINTS,       QCP_nEDITDEFAULTSET,
            QCP_nUSECUSTOMSET,      QCP_nMAXPRECISION, QCP_nHIGHLOWTYPE,
            QCP_nNOSTACKING,        QCP_nPOLYMODE,     QCP_nPOLARMODE,
            QCP_nCLOSEONDEACTIVATE, QCP_nQUICKSTYLE,   QCP_nNOSUBSETSCROLL,
            QCP_nNOAXISEXPONENT,    QCP_nCHARSET,      QCP_nPAGE2930,
        };
        // The value is 0 to 7 whatever the property is, so counts of zero and modes that do not
        // exist come up as well.
        QCnset(chart, Pick(properties), Roll(8));
    }

    // The user does something with one of the controls.
    void UseOne(const QList<QWidget *> &controls)
    {
        QWidget *const control = Pick(controls);
        // A user cannot reach such controls, so this move is simply lost.
        if (!control->isVisible() || !control->isEnabled())
            return;
        if (auto *button = qobject_cast<QAbstractButton *>(control)) {
            QMouseEvent press(QEvent::MouseButtonPress, QPointF(5, 5), QPointF(5, 5), Qt::LeftButton,
                              Qt::LeftButton, {});
            // Buttons are named by their numbers. A name that is no number gives 0, which is
            // treated as an ordinary button.
            const int id = button->objectName().toInt();
            // The swatches act on the press of the mouse, so they get that event instead of a
            // click. Buttons that end the work get their click only once in six times, or games
            // would be over too soon.
            if (id >= 403 && id <= 418)
                QApplication::sendEvent(button, &press);
            else if (!endings.contains(id) || Roll(6) == 0)
                button->click();
        } else if (auto *choice = qobject_cast<QComboBox *>(control)) {
            // With three entries this gives -1 to 2, where -1 means no choice. Qt emits activated
            // only for a user's choice, so it is sent by hand.
            choice->setCurrentIndex(Roll(choice->count() + 1) - 1);
            emit choice->activated(choice->currentIndex());
        } else if (auto *list = qobject_cast<QListView *>(control)) {
            // A row beyond the end gives an invalid index, which selects nothing.
            if (list->model())
                list->selectionModel()->select(list->model()->index(Roll(6), 0), QItemSelectionModel::Toggle);
        } else if (auto *edit = qobject_cast<QLineEdit *>(control)) {
            constexpr const char *texts[] = {"", "12", "-1e300", "abc", "1e-9", "a|b"};
            edit->setText(Pick(texts));
        } else if (auto *bar = qobject_cast<QScrollBar *>(control)) {
            // The bar itself limits the value to its range.
            bar->setValue(Roll(100));
        } else if (auto *tabs = qobject_cast<QTabBar *>(control)) {
            tabs->setCurrentIndex(Roll(tabs->count()));
        }
    }

    // A host may run messages wherever it is told something.
    void RunMessages()
    {
        if (Roll(8))
            return;
        if (Roll(2)) {
            QApplication::processEvents();
            return;
        }
        // The other half of the cases fetches messages as a Windows host does. The limit of 20
        // ends the loop even if each message posts another.
        MSG message;
        for (int i = 0; i < 20 && PeekMessageA(&message, 0, 0, 0, PM_REMOVE); ++i)
            DispatchMessageA(&message);
    }

private:
    std::mt19937 dice;
    const std::set<int> endings = {OkButton, CancelButton, ExportButton, MaximizeButton, OriginalButton};
};

TEST(Sheet, StandsUsersAndHostsWithoutManners)
{
    const char *seed = std::getenv("SEED");
    // Without SEED the game is always number 1, so a plain run can be repeated.
    Game game(seed ? unsigned(std::atoi(seed)) : 1);
    constexpr int types[] = {QCGRAPH, QCSGRAPH, QCPGRAPH, QCPIECHART, QCSGRAPH3D};
    const LiveChart::Values values = {{1, 2, 3, 4}, {2, 4, 6, 8}, {3, 1, 4, 1}};
    for (int round = 0; round < 60; ++round) {
        LiveChart live(game.Pick(types), values, values);
        game.ChangeChart(live.Handle);
        live.Set({});
        // Called from within the sheet's own work, so the chart can change or vanish in the middle
        // of a step. After a destruction the handle stays in use, and later calls get one that is
        // no longer valid.
        live.OnNotify = [&](int) {
            if (game.Roll(60) == 0)
                QCdestroy(live.Handle);
            else if (game.Roll(10) == 0)
                game.ChangeChart(live.Handle);
            game.RunMessages();
        };
        const OpenSheet sheet(live.Handle, GeneralPage + game.Roll(8));
        for (int step = 0; step < 40 && sheet.IsOpen(); ++step) {
            // Mostly the current page is used, otherwise the whole window with its tabs and
            // buttons. The list is made anew for each step, because a change may have rebuilt the
            // page and deleted the old controls.
            const auto controls = game.Roll(8) ? sheet.Tabs().currentWidget()->findChildren<QWidget *>()
                                               : sheet.Window()->findChildren<QWidget *>();
            game.UseOne(controls);
            if (game.Roll(4) == 0)
                QApplication::processEvents();
        }
        // The host stops interfering before the sheet and the chart are destroyed at the end of
        // the round.
        live.OnNotify = nullptr;
    }
}

// Works with the windows that keep the program waiting, and closes them soon.
class Impatience {
public:
    explicit Impatience(Game &game)
    {
        // A modal window runs its own event loop and holds up the step that opened it. The timer
        // still fires in that loop and so is the way to go on.
        QObject::connect(&timer, &QTimer::timeout, [&game] {
            QWidget *const modal = QApplication::activeModalWidget();
            if (!modal)
                return;
            // Message boxes and file dialogs are closed at once. Other windows are used three
            // times out of four and closed the fourth.
            const bool isOurs = !qobject_cast<QMessageBox *>(modal) && !qobject_cast<QFileDialog *>(modal);
            if (isOurs && game.Roll(4))
                game.UseOne(modal->findChildren<QWidget *>());
            else
                modal->close();
        });
        timer.start(1);
    }

private:
    QTimer timer;
};

// Exports, texts and print jobs that are begun, changed and given up, with files in a folder of their own.
TEST(Tasks, StandUsersAndHostsWithoutManners)
{
    const char *seed = std::getenv("SEED");
    Game game(seed ? unsigned(std::atoi(seed)) : 1);
    setenv("CUPS_SERVER", "/nowhere/cups.sock", 1); // no queue of the machine takes part
    const std::filesystem::path before = std::filesystem::current_path(),
                                folder = std::filesystem::temp_directory_path() /
                                         ("dialog-game-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    // Relative names such as "page.pdf" now end up in this folder.
    std::filesystem::current_path(folder);
    constexpr int types[] = {QCGRAPH, QCSGRAPH, QCPGRAPH, QCPIECHART, QCSGRAPH3D};
    constexpr unsigned settings[] = {QCP_nPRINTSTYLECHOICE,     QCP_nSCROLLSUBSETS, QCP_nVIEWINGSTYLE,
                                     QCP_nBITMAPGRADIENTSTYLES, QCP_nFIXEDFONT,     QCP_nMODALDIALOGS,
                                     QCP_nEXPORTFORMAT,         QCP_nEXPORTDEST,    QCP_nPRINTSTYLE};
    const LiveChart::Values values = {{1, 2, 3, 4}, {2, 4, 6, 8}, {3, 1, 4, 1}};
    for (int round = 0; round < 60; ++round) {
        LiveChart live(game.Pick(types), values, values);
        const Impatience impatience(game);
        for (int i = 0; i < 4; ++i)
            QCnset(live.Handle, game.Pick(settings), game.Roll(4));
        // Set after the random settings, which may have made the dialogs modal. The steps below
        // need launches that return.
        live.Set({{QCP_nMODALDIALOGS, 0}});
        live.OnNotify = [&](int code) {
            // Three times out of four the host sends the print job to a file.
            if (code == NotifyPrintSettings && game.Roll(4))
                QCszset(live.Handle, QCP_szPRINTERPORT, "page.pdf");
            if (game.Roll(60) == 0)
                QCdestroy(live.Handle);
            else if (game.Roll(10) == 0)
                game.ChangeChart(live.Handle);
            game.RunMessages();
        };
        const int size[] = {game.Roll(30000), game.Roll(30000)};
        for (int step = 0; step < 40; ++step) {
            if (game.Roll(10) == 0)
                QClaunchexport(live.Handle);
            if (game.Roll(10) == 0)
                QClaunchtextexport(live.Handle, game.Roll(2), "text");
            if (game.Roll(10) == 0)
                QClaunchprintdialog(live.Handle, game.Roll(2), size);
            // Looks again for an open dialog in each step, since the last one may have closed or
            // destroyed it.
            const UserDialog dialog;
            if (dialog.IsOpen())
                game.UseOne(dialog.Window()->findChildren<QWidget *>());
            if (game.Roll(4) == 0)
                QApplication::processEvents();
        }
        live.OnNotify = nullptr;
    }
    // The program must leave the folder before it is removed.
    std::filesystem::current_path(before);
    std::filesystem::remove_all(folder);
}

} // namespace
