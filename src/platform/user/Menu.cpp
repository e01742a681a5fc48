/*
 * Keeps pop-up menus as plain lists of items behind handles; a QMenu exists only while one is on
 * the screen. Items are appended and changed in the table, and TrackPopupMenu builds the Qt menu
 * from them, runs it and posts the chosen command. A sub-menu is a menu of the same table that an
 * item refers to by handle, so filling, searching and destroying follow these handles recursively.
 */
#include "platform/user/Menu.h"

#include "platform/kernel/Handles.h"
#include "platform/kernel/HostText.h"
#include "platform/kernel/Lasting.h"
#include "platform/kernel/Turn.h"
#include "platform/user/WindowState.h"

#include <QApplication>
#include <QLabel>
#include <QMenu>
#include <QWidgetAction>

#include <algorithm>
#include <vector>

namespace {

struct MenuItem {
    enum Kind { Entry, Separator, Title, Submenu };

    Kind What = Entry;
    int Command = 0; // handle of the sub-menu, when it is one
    std::string Text = {};
    bool IsChecked = false;
    bool IsEnabled = true;
};
using Menu = std::vector<MenuItem>;

HandleTable<Menu> &Menus()
{
    return Lasting<HandleTable<Menu>>();
}

void Append(HMENU menu, MenuItem item)
{
    if (Menu *items = Menus().Find(menu))
        items->push_back(std::move(item));
}

// Searches depth first and returns the first match, so of two items with the same command the
// earlier one is changed. The kind has to match as well, since the handle of a sub-menu may equal
// the command of an entry. The pointer leads into the vector and holds only until items are added
// or the menu goes.
MenuItem *FindItem(HMENU menu, MenuItem::Kind kind, int command)
{
    Menu *items = Menus().Find(menu);
    if (!items)
        return nullptr;
    for (MenuItem &item : *items) {
        if (item.What == kind && item.Command == command)
            return &item;
        if (item.What == MenuItem::Submenu) {
            if (MenuItem *found = FindItem(item.Command, kind, command))
                return found;
        }
    }
    return nullptr;
}

QAction *AddTitle(QMenu &target, const QString &text)
{
    auto *label = new QLabel;
    // Text with tags in it must appear as it stands.
    label->setTextFormat(Qt::PlainText);
    label->setText(text);
    label->setAlignment(Qt::AlignCenter);
    label->setFrameStyle(QFrame::Panel | QFrame::Raised);
    // Without this the label would not paint the grey itself. Light and Dark below colour the
    // edges of the raised frame.
    label->setAutoFillBackground(true);
    QPalette colors(Qt::black, QColor(0xC0, 0xC0, 0xC0));
    colors.setColor(QPalette::Light, Qt::white);
    colors.setColor(QPalette::Dark, QColor(0x80, 0x80, 0x80));
    label->setPalette(colors);
    auto *action = new QWidgetAction(&target);
    // The action now owns the label, and the menu owns the action, so both go with the menu.
    action->setDefaultWidget(label);
    target.addAction(action);
    return action;
}

void Fill(QMenu &target, HMENU menu)
{
    const Menu *items = Menus().Find(menu);
    if (!items)
        return;
    for (const MenuItem &item : *items) {
        const QString text = DecodeText(item.Text);
        QAction *action = nullptr;
        switch (item.What) {
        case MenuItem::Separator:
            target.addSeparator();
            // A separator has neither state nor command, so the lines after the switch are
            // skipped.
            continue;
        case MenuItem::Submenu: {
            QMenu *submenu = target.addMenu(text);
            Fill(*submenu, item.Command);
            // The entry that opens the sub-menu; disabling it closes the way to everything inside.
            action = submenu->menuAction();
            break;
        }
        case MenuItem::Title:
            action = AddTitle(target, text);
            break;
        case MenuItem::Entry:
            action = target.addAction(text);
            // An unchecked entry is not even checkable, so it looks like a plain command.
            action->setCheckable(item.IsChecked);
            action->setChecked(item.IsChecked);
            break;
        }
        action->setEnabled(item.IsEnabled);
        action->setData(item.Command);
    }
}

} // namespace

HMENU CreatePopupMenu()
{
    return Menus().Add({});
}

void AppendMenuItem(HMENU menu, int command, const std::string &text)
{
    Append(menu, {MenuItem::Entry, command, text});
}

void AppendMenuSeparator(HMENU menu)
{
    Append(menu, {MenuItem::Separator});
}

void AppendMenuTitle(HMENU menu, int command, const std::string &text)
{
    Append(menu, {MenuItem::Title, command, text});
}

// A menu must not end up inside itself, at whatever depth: Fill and FindItem would never come to
// an end.
void AppendSubmenu(HMENU menu, HMENU submenu, const std::string &text)
{
    Append(menu, {MenuItem::Submenu, submenu, text});
}

// Separators and titles count too, a sub-menu as one item whatever it holds. An unknown handle
// gives 0, which TrackPopupMenu refuses.
int MenuItemCount(HMENU menu)
{
    const Menu *items = Menus().Find(menu);
    return items ? int(items->size()) : 0;
}

// Changes the kept item, so it shows the next time the menu is opened, not in one that is already
// open.
void CheckMenuItem(HMENU menu, int command, bool checked)
{
    if (MenuItem *item = FindItem(menu, MenuItem::Entry, command))
        item->IsChecked = checked;
}

void EnableMenuItem(HMENU menu, int command, bool enabled)
{
    if (MenuItem *item = FindItem(menu, MenuItem::Entry, command))
        item->IsEnabled = enabled;
}

void EnableSubmenu(HMENU menu, HMENU submenu, bool enabled)
{
    if (MenuItem *item = FindItem(menu, MenuItem::Submenu, submenu))
        item->IsEnabled = enabled;
}

void DestroyMenu(HMENU menu)
{
    // The menu leaves the table before its sub-menus are destroyed, so a handle leading back to it
    // finds nothing. An unknown handle does nothing.
    const std::optional<Menu> items = Menus().Take(menu);
    for (const MenuItem &item : items.value_or(Menu())) {
        if (item.What == MenuItem::Submenu)
            DestroyMenu(item.Command);
    }
}

bool TrackPopupMenu(HMENU menu, HWND window, POINT screen)
{
    const WindowState *state = FindWindowState(window);
    if (!state || !state->Widget || MenuItemCount(menu) == 0)
        return false;
    // Belongs to the widget, so that it goes when the window is destroyed meanwhile.
    const QPointer<QMenu> popup = new QMenu(state->Widget);
    Fill(*popup, menu);
    CloseUnlessSeen(*popup);
    const Interlude hosts;
    const QAction *chosen = popup->exec(QPoint(screen.x, screen.y));
    // Read before the popup is deleted, because the action belongs to it. 0 stands for no choice,
    // so an entry with command 0 sends nothing.
    const int command = chosen ? chosen->data().toInt() : 0;
    delete popup;
    // Posted, so that the handler runs after this call instead of within it. If the window was
    // destroyed meanwhile, PostMessageA refuses the message.
    if (command)
        PostMessageA(window, WM_COMMAND, WPARAM(command), 0);
    // Tells that the menu was run, not that something was chosen.
    return true;
}
