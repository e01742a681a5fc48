// Dialogs made from the templates of the resources: what a program reads from their controls, and how they
// end.
#include "platform/user/Dialog.h"
#include "platform/user/DialogTemplate.h"
#include "platform/user/Window.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QDialog>
#include <QLineEdit>
#include <QListView>
#include <QPointer>
#include <QPushButton>
#include <QTimer>

namespace {

constexpr int GeneralTemplate = 137, TextExportTemplate = 131;
constexpr int TitleEdit = 1600, FirstStyle = 1101, SubsetList = 1506, ExportButton = 1, CancelExport = 2;

class TestDialog : public Dialog {
public:
    explicit TestDialog(int templateId) : Dialog(templateId) {}

    // Called before the base class sees the click. It may drop the test's own pointer to this
    // dialog, while OnControl still calls the base with the same object, so something else has to
    // keep the dialog alive until that call returns.
    std::function<void(int id)> OnClick;

protected:
    void OnControl(int id, ControlEvent event) override
    {
        if (event == ControlEvent::Clicked && OnClick)
            OnClick(id);
        Dialog::OnControl(id, event);
    }
};

// Takes the first visible dialog among the top-level windows, so a test should have one open at a
// time. Hidden dialogs that still wait for their deletion are passed over.
QDialog *OpenedDialog()
{
    for (QWidget *window : QApplication::topLevelWidgets()) {
        if (auto *dialog = qobject_cast<QDialog *>(window); dialog && dialog->isVisible())
            return dialog;
    }
    return nullptr;
}

// A dialog must be open. The function returns straight after the click, because a handler may end
// the dialog and with it the buttons that the loop would visit next.
void Click(const QString &text)
{
    for (auto *button : OpenedDialog()->findChildren<QPushButton *>()) {
        if (button->text() == text)
            return button->click();
    }
    ADD_FAILURE() << "no button " << text.toStdString();
}

TEST(Dialogs, HaveATemplateEach)
{
    for (int id :
         {127, 130, 131, 133, 134, 136, 137, 138, 139, 140, 141, 142, 143, 144, 146, 147, 149, 150}) {
        const std::vector<ControlRow> rows = LoadDialogTemplate(id);
        ASSERT_FALSE(rows.empty()) << id;
        // The first row describes the dialog itself and carries the number of its template; the
        // rows after it are the controls.
        EXPECT_EQ(rows[0].Id, id);
        const auto dialog = std::make_shared<TestDialog>(id);
        EXPECT_TRUE(dialog->Open(0)) << id;
        for (const ControlRow &row : rows) {
            // Each control's widget is named after its number in decimal, so control 1600 is found
            // as "1600". The dialog's own row and rows with the number 0 are let through without a
            // widget.
            const bool isMade = OpenedDialog()->findChild<QWidget *>(QString::number(row.Id));
            EXPECT_TRUE(row.Id == id || row.Id == 0 || isMade) << id << " " << row.Id;
        }
    }
    EXPECT_TRUE(LoadDialogTemplate(999).empty());
}

// A title may stand there in a code page. Only what the user typed may change it.
TEST(Dialogs, KeepTheBytesOfATextThatTheUserLeftAlone)
{
    const auto dialog = std::make_shared<TestDialog>(GeneralTemplate);
    ASSERT_TRUE(dialog->Open(0));
    auto *edit = OpenedDialog()->findChild<QLineEdit *>();
    // The lone byte E4 is no valid UTF-8, the second title is the same word in UTF-8, and a line
    // edit has no second line to show. A round trip through the widget's text would change some of
    // these, so the bytes must be kept beside it.
    for (const std::string title : {"Ums\xE4tze", "Ums\xC3\xA4tze", "", "two\nlines"}) {
        dialog->SetText(TitleEdit, title);
        EXPECT_EQ(dialog->GetText(TitleEdit), title);
    }
    // Setting the text on the widget, past SetText, stands for typing. The bytes kept before no
    // longer count, and the new text comes back as UTF-8, three bytes for each of the two
    // characters.
    edit->setText(QStringLiteral("\u6771\u4EAC")); // no letters of that code page
    EXPECT_EQ(dialog->GetText(TitleEdit), "\xE6\x9D\xB1\xE4\xBA\xAC");
}

TEST(Dialogs, ChooseOneRadioButtonOrNone)
{
    const auto dialog = std::make_shared<TestDialog>(GeneralTemplate);
    ASSERT_TRUE(dialog->Open(0));
    dialog->SetChecked(FirstStyle + 1, true);
    dialog->SetChecked(FirstStyle + 2, true);
    // The answer is an offset from the first button, not a control number: checking FirstStyle + 2
    // has cleared FirstStyle + 1 and gives 2.
    EXPECT_EQ(dialog->CheckedRadio(FirstStyle, 3), 2);
    dialog->SetChecked(FirstStyle + 2, false);
    // Qt refuses to uncheck the checked button of an exclusive group, so having none chosen is a
    // case of its own, reported as -1.
    EXPECT_EQ(dialog->CheckedRadio(FirstStyle, 3), -1);
}

TEST(Dialogs, ReadLongListsOnlyWhereTheyAreSeen)
{
    const auto dialog = std::make_shared<TestDialog>(TextExportTemplate);
    ASSERT_TRUE(dialog->Open(0));
    int read = 0;
    // The list gets a count of 1048576 and a function that makes a label on demand. The counter
    // shows how many labels were really asked for.
    dialog->SetEntries(SubsetList, 1 << 20, [&read](int) {
        ++read;
        return std::string("label");
    });
    // Entry 1 << 19 lies within the list; 1 << 25 lies behind its end and must be dropped without
    // harm to the others.
    std::vector<uint32_t> chosen = {1, 2, 3, 7, 1 << 19, 1 << 25};
    dialog->SelectAll(SubsetList, chosen);
    chosen.pop_back(); // there is no such entry
    EXPECT_EQ(dialog->AllSelected(SubsetList), chosen);
    // Drawing the dialog makes the list fetch the labels in view. Without it the count could stay
    // low merely because nothing was ever shown.
    OpenedDialog()->grab();
    EXPECT_LT(read, 1000);
}

TEST(Dialogs, WaitForTheirEnd)
{
    for (const auto &[button, result] : {std::pair{"Export", ExportButton}, {"Cancel", CancelExport}}) {
        const auto dialog = std::make_shared<TestDialog>(TextExportTemplate);
        // Run returns only when the dialog has ended, so the click is arranged beforehand and
        // happens inside Run's own event loop.
        QTimer::singleShot(0, [&, text = QString(button)] { Click(text); });
        EXPECT_EQ(dialog->Run(0), result);
    }
    // Nobody sees it here: it must end without a user.
    EXPECT_EQ(std::make_shared<TestDialog>(TextExportTemplate)->Run(0), CancelButton);
}

// In its handlers a program may end the dialog, all that owns it, and the window that it belongs to.
TEST(Dialogs, MayEndInsideTheirHandlers)
{
    for (const bool isModal : {false, true}) {
        QWidget host;
        host.show();
        const HWND hostWindow = AttachWidget(&host, nullptr);
        const WNDCLASSA windowClass = {0, DefWindowProcA, "DialogOwner"};
        RegisterClassA(&windowClass);
        const HWND owner =
            CreateWindowExA(0, "DialogOwner", "", WS_CHILD | WS_VISIBLE, 0, 0, 100, 100, hostWindow, 1);
        auto dialog = std::make_shared<TestDialog>(TextExportTemplate);
        // Runs inside the button's click: first the owner goes, then the test's last pointer to
        // the dialog, while the calls that led here are still on the stack.
        dialog->OnClick = [&](int) {
            DestroyWindow(owner);
            dialog.reset();
        };
        QTimer::singleShot(0, [] { Click(QStringLiteral("Export")); });
        if (isModal)
            dialog->Run(owner);
        else
            dialog->Open(owner);
        // With Open, the click itself happens only in these rounds. Further rounds give deletions
        // that were put off the chance to run.
        for (int i = 0; i < 3; ++i)
            QApplication::processEvents();
        EXPECT_FALSE(dialog);
        EXPECT_FALSE(IsWindow(owner));
        EXPECT_FALSE(OpenedDialog());
    }
}

// A host may run its messages when one of its windows loses the focus to a dialog, which Qt still uses after
// that.
TEST(Dialogs, LiveUntilTheOutermostEventHasEnded)
{
    // Static, because a window procedure is a plain function pointer and its lambda can capture
    // nothing.
    static std::function<void()> onFocusLost;
    const WNDCLASSA windowClass = {0,
                                   [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
                                       if (message == WM_KILLFOCUS)
                                           std::exchange(onFocusLost, [] {})();
                                       return DefWindowProcA(window, message, wParam, lParam);
                                   },
                                   "PatientHost"};
    RegisterClassA(&windowClass);
    const HWND window = CreateWindowExA(0, "PatientHost", "", WS_VISIBLE, 0, 0, 300, 200, 0, 0);
    const auto dialog = std::make_shared<TestDialog>(TextExportTemplate);
    ASSERT_TRUE(dialog->Open(window));
    // Becomes null once Qt deletes the dialog, which lets the test tell a hidden dialog from a
    // deleted one.
    const QPointer<QDialog> opened = OpenedDialog();
    SetFocus(window);
    int lost = 0;
    onFocusLost = [&] {
        ++lost;
        Click(QStringLiteral("Cancel"));
        MSG message;
        // These nested rounds would carry out a pending deletion if it did not wait for the outer
        // event. The dialog must be hidden by now but still exist.
        for (int i = 0; i < 10; ++i) {
            if (PeekMessageA(&message, 0, 0, 0, PM_REMOVE))
                DispatchMessageA(&message);
        }
        EXPECT_TRUE(opened && !opened->isVisible());
    };
    // Stands for Qt moving the focus to the dialog. The signal's sender may go on using the
    // pointer after the slots return, so the deletion may come only in the next line's events.
    Q_EMIT qApp->focusChanged(nullptr, opened);
    QApplication::processEvents();
    EXPECT_EQ(lost, 1);
    EXPECT_FALSE(opened);
    DestroyWindow(window);
}

} // namespace
