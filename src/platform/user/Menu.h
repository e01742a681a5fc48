// Pop-up menus.
#pragma once

#include "qcplatform.h"

#include <string>

HMENU CreatePopupMenu();
void AppendMenuItem(HMENU menu, int command, const std::string &text); // "&" marks the access key
void AppendMenuSeparator(HMENU menu);
// An entry that is only read: a raised grey bar as wide as its text, which stands in its middle in black.
void AppendMenuTitle(HMENU menu, int command, const std::string &text);
void AppendSubmenu(HMENU menu, HMENU submenu, const std::string &text); // the menu owns it from now on
int MenuItemCount(HMENU menu);
// The item may lie in a sub-menu; one that is absent is passed over.
void CheckMenuItem(HMENU menu, int command, bool checked);
void EnableMenuItem(HMENU menu, int command, bool enabled);
void EnableSubmenu(HMENU menu, HMENU submenu, bool enabled);
void DestroyMenu(HMENU menu); // with all its sub-menus
// Runs the menu at a screen point; the chosen command arrives at the window as WM_COMMAND afterwards.
bool TrackPopupMenu(HMENU menu, HWND window, POINT screen);
