// The pop-up menu of a chart as its user sees it.
#pragma once

#include "qcgrpcs.h"

#include <QApplication>
#include <QMenu>
#include <QTimer>

#include <string>

// One line for each entry, sub-menus indented: "* " is a check mark, "() " around it means greyed.
inline std::string DescribeMenu(const QMenu &menu, const std::string &indent = "")
{
    std::string text;
    for (const QAction *action : menu.actions()) {
        const std::string name = action->isSeparator() ? "-" : action->text().remove('&').toStdString();
        text += indent + (action->isChecked() ? "* " : "") + (action->isEnabled() ? name : '(' + name + ')') +
                '\n';
        if (action->menu())
            text += DescribeMenu(*action->menu(), indent + "  ");
    }
    return text;
}

// Empty when the chart has no menu.
inline std::string OpenMenu(int chart)
{
    std::string text;
    QTimer::singleShot(0, [&text] {
        if (auto *menu = qobject_cast<QMenu *>(QApplication::activePopupWidget())) {
            text = DescribeMenu(*menu);
            menu->close();
        }
    });
    const POINT at = {10, 10};
    if (!QClaunchpopupmenu(chart, &at))
        QApplication::processEvents();
    return text;
}
