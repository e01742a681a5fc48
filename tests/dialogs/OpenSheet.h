// The customisation sheet of a chart, as its user works with it.
#pragma once

#include "frame/Charts.h"

#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QApplication>
#include <QComboBox>
#include <QDialog>
#include <QLineEdit>
#include <QListView>
#include <QPointer>
#include <QScrollBar>
#include <QTabWidget>
#include <QTimer>

#include <functional>

enum PageId {
    GeneralPage = 2930,
    SecondPage = 2931, // Plot, Slices, More
    SubsetsPage = 2932,
    PointsPage = 2933,
    FontPage = 2934,
    ColorPage = 2935,
    StylePage = 2936,
    AxisPage = 2937,
};

class OpenSheet {
public:
    explicit OpenSheet(int chart, int page = GeneralPage)
    {
        QClaunchcustomizeEx(chart, page);
        Find();
    }
    // Of a modal sheet that is open.
    OpenSheet() { Find(); }

    bool IsOpen() const { return window && window->isVisible(); }
    QDialog *Window() const { return window; }
    QTabWidget &Tabs() const { return *window->findChild<QTabWidget *>(); }

    // A control of the page that is shown, or a button of the sheet.
    template <class Control> Control &Get(int id) const
    {
        const QString name = QString::number(id);
        auto *control = Tabs().currentWidget()->findChild<Control *>(name);
        for (auto *button : window->findChildren<Control *>(name)) {
            if (!control && !Tabs().isAncestorOf(button)) // pages have the same numbers
                control = button;
        }
        EXPECT_TRUE(control) << "no control " << id;
        return *control;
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
    void Find()
    {
        for (QWidget *widget : QApplication::topLevelWidgets()) {
            auto *dialog = qobject_cast<QDialog *>(widget);
            if (dialog && dialog->isVisible() && dialog->findChild<QTabWidget *>())
                window = dialog;
        }
    }

    QPointer<QDialog> window;
};

// Answers the message box that the given step opens; false when it opens none.
inline bool AnswerBox(const std::function<void()> &step, const char *button)
{
    bool isAnswered = false;
    QTimer whenItWaits;
    QObject::connect(&whenItWaits, &QTimer::timeout, [&isAnswered, button] {
        if (QWidget *box = QApplication::activeModalWidget()) {
            for (auto *choice : box->findChildren<QAbstractButton *>()) {
                if (choice->text().remove('&') == QLatin1String(button)) {
                    isAnswered = true;
                    choice->click();
                }
            }
        }
    });
    whenItWaits.setSingleShot(true);
    whenItWaits.start(0);
    step();
    return isAnswered;
}
