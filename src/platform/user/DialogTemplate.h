// The templates of dialogs, as they stand in the resources: one line for each control.
#pragma once

#include <string>
#include <vector>

enum class ControlKind {
    Dialog, // the first row: the dialog itself
    Panel,
    Buttons, // a panel for the buttons below a dialog
    Group,
    Area,  // for a window of the program
    Pages, // tabs, filled with the pages of the dialog
    Label,
    Icon,
    Edit,
    Display, // an edit that only the program fills
    Radio,
    Check,
    Button,
    Swatch, // a button that only shows a picture
    Choice, // drop-down list
    List,
    MultiList,
    ScrollBar,
};

struct ControlRow {
    ControlKind Kind = ControlKind::Label;
    int Id = 0;
    int HelpTopic = 0;
    std::string Text;
    size_t Parent = 0;     // row of the group or panel that it stands in
    bool IsBeside = false; // to the right of the control before
};

// The rows of a dialog, its own first. A resource library that has the dialog replaces it; what cannot be
// read in it is left out. Empty for a number that names no dialog.
std::vector<ControlRow> LoadDialogTemplate(int id);
