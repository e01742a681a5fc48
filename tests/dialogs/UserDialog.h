// A dialog of a chart, as its user works with it.
#pragma once

#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QApplication>
#include <QComboBox>
#include <QDialog>
#include <QLineEdit>
#include <QListView>
#include <QMessageBox>
#include <QPointer>
#include <QScrollBar>
#include <QTabWidget>
#include <QTimer>

#include <functional>

class UserDialog {
public:
    // Finds the one that is open: the customisation sheet, which has pages, or another one.
    explicit UserDialog(bool hasPages = false)
    {
        for (QWidget *widget : QApplication::topLevelWidgets()) {
            auto *dialog = qobject_cast<QDialog *>(widget);
            if (dialog && dialog->isVisible() && !!dialog->findChild<QTabWidget *>() == hasPages)
                window = dialog;
        }
    }

    bool IsOpen() const { return window && window->isVisible(); }
    QDialog *Window() const { return window; }

    // A control of the page that is shown, or of the dialog itself.
    template <class Control> Control &Get(int id) const
    {
        const QString name = QString::number(id);
        const auto *pages = window->findChild<QTabWidget *>();
        auto *control = pages ? pages->currentWidget()->findChild<Control *>(name) : nullptr;
        for (auto *button : window->findChildren<Control *>(name)) {
            if (!control && !(pages && pages->isAncestorOf(button))) // pages have the same numbers
                control = button;
        }
        EXPECT_TRUE(control) << "no control " << id;
        return *control;
    }
    // A character for each control: + can be used, o cannot, - is hidden.
    std::string State(std::initializer_list<int> controls) const
    {
        std::string state;
        for (int id : controls) {
            const auto &control = Get<QWidget>(id);
            state += !control.isVisible() ? '-' : control.isEnabled() ? '+' : 'o';
        }
        return state;
    }
    void Click(int id) const { Get<QAbstractButton>(id).click(); }
    void Type(int id, const char *text) const
    {
        auto &edit = Get<QLineEdit>(id);
        edit.setText(text);
        emit edit.textEdited(text);
    }
    void Select(int id, std::vector<int> rows) const
    {
        auto &list = Get<QListView>(id);
        list.clearSelection();
        for (int row : rows)
            list.selectionModel()->select(list.model()->index(row, 0), QItemSelectionModel::Select);
    }
    void SelectText(int id, const char *text) const
    {
        auto &list = Get<QListView>(id);
        for (int row = 0; row < list.model()->rowCount(); ++row) {
            if (list.model()->index(row, 0).data() == QString(text))
                return Select(id, {row});
        }
        ADD_FAILURE() << "no entry " << text;
    }
    void Choose(int id, int entry) const
    {
        auto &choice = Get<QComboBox>(id);
        choice.setCurrentIndex(entry);
        emit choice.activated(entry);
    }

private:
    QPointer<QDialog> window;
};

// Answers the message box that the given step opens, and tells what it says; false when it opens none.
inline bool AnswerBox(const std::function<void()> &step, const char *button, QString *text = nullptr)
{
    bool isAnswered = false;
    QTimer whenItWaits;
    QObject::connect(&whenItWaits, &QTimer::timeout, [&isAnswered, button, text] {
        auto *const box = qobject_cast<QMessageBox *>(QApplication::activeModalWidget());
        if (box && text)
            *text = box->text();
        for (auto *choice : box ? box->buttons() : QList<QAbstractButton *>()) {
            if (choice->text().remove('&') == QLatin1String(button)) {
                isAnswered = true;
                choice->click();
            }
        }
    });
    whenItWaits.setSingleShot(true);
    whenItWaits.start(0);
    step();
    return isAnswered;
}
