// Dialogs, and pages on tabs inside them. Their controls are made from a template of the resources and laid
// out by it; the program reads, sets and hears of them by number.
#pragma once

#include "qccodes.h"
#include "qcplatform.h"

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

class DeviceContext;
struct FontSpec;
struct PanelParts;

enum DialogButton : int { OkButton = 1, CancelButton = 2 };

// What the user did with a control. What the program does to it is no event.
enum class ControlEvent {
    Clicked,       // a button; a radio button or check box that he switched; a swatch that the mouse pressed
    DoubleClicked, // a swatch
    Selected,      // entries of a list
    Edited,        // typed text
    Scrolled,      // moved the scroll bar
    Entered,       // brought the keyboard there; to a swatch in other ways than with the tabulator key
    Left,          // and took it away
    Resized,       // an area has a new size, whoever gave it
};

constexpr bool ChangesControl(ControlEvent event)
{
    return event < ControlEvent::Entered;
}

struct ListEntry {
    std::string Text;
    int Value = 0; // what it stands for
};

// Controls that belong together: those of a dialog or of a page.
// A number that names no control is passed over and reads as empty, off or 0: templates can be exchanged.
class ControlPanel {
public:
    virtual ~ControlPanel();
    ControlPanel(const ControlPanel &) = delete;
    ControlPanel &operator=(const ControlPanel &) = delete;

    // 0 is the title of a dialog or of the tab of a page. An edit that the user left alone gives back the
    // very bytes that it got.
    void SetText(int id, const std::string &text);
    std::string GetText(int id) const;
    // Groups and panels with all that stands in them.
    void ShowControl(int id, bool shown);
    // While it is hidden, its place stays empty: nothing below it moves.
    void KeepRoom(int id);
    void EnableControl(int id, bool enabled);
    void FocusControl(int id);
    // Whether the tabulator key stops at a control. It does until this is called.
    void SetTabStop(int id, bool stops);

    void SetChecked(int id, bool checked);
    bool IsChecked(int id) const;
    // Of the radio buttons numbered from `first`: the place of the checked one, -1 none.
    int CheckedRadio(int first, int count) const;

    // Lists and drop-down lists
    void SetEntries(int id, std::vector<ListEntry> entries);
    // A long list: its texts are asked for when they come into view.
    void SetEntries(int id, int count, std::function<std::string(int)> text);
    void Select(int id, int entry);                            // -1 none
    int Selected(int id) const;                                // -1 none
    void SelectAll(int id, std::span<const uint32_t> entries); // exactly these
    std::vector<uint32_t> AllSelected(int id) const;           // ascending
    std::optional<int> SelectedValue(int id) const;
    void SelectValue(int id, int value); // the first entry that stands for it; none when there is none

    // An area as a window, in which the program shows one of its own.
    HWND AreaWindow(int id) const;

    // Whether the user has changed the control, or one of the radio buttons that are numbered from it, since
    // its page was shown or left.
    bool IsChanged(int first, int count = 1) const;

    void SetScrollRange(int id, int minimum, int maximum, int position);
    int ScrollPosition(int id) const;

    // A picture on a swatch, or before the text of an entry of a drop-down list.
    struct PictureSize {
        int Width = 0;
        int Height = 0;
    };
    using DrawPicture = std::function<void(DeviceContext &dc, PictureSize size)>;
    void SetPicture(int id, const DrawPicture &draw);
    void SetIcon(int id, PictureSize size, const DrawPicture &draw);
    void SetPicture(int id, int entry, PictureSize size, const DrawPicture &draw);

    // Shows the text of a label in a font that fills its height.
    void SetTextFont(int id, const FontSpec &font);

    // The dialog as a window, for message boxes and what a program puts into it; 0 while it is not open.
    HWND WindowHandle() const;

    // The number for the window and for all controls that have none of their own.
    void SetHelpTopic(int topic);

protected:
    explicit ControlPanel(int templateId);
    friend struct PanelParts;
    friend struct ControlLink;

    // The controls are there, but not shown yet.
    virtual void OnInit() {}
    virtual void OnControl(int id, ControlEvent event) {}
    // A key, as VK_ code, on a swatch. False leaves it to the dialog.
    virtual bool OnKey(int id, int key) { return false; }

    const std::shared_ptr<PanelParts> parts;
};

// A page of a dialog. It is filled when the user first comes to it.
class DialogPage : public ControlPanel {
protected:
    using ControlPanel::ControlPanel;
    friend class Dialog;
    friend struct ControlLink;

    // There is never anything to apply.
    virtual bool WritesAtOnce() const { return false; }
    virtual void OnEnter() {}
    // False keeps the user on the page.
    virtual bool OnLeave() { return true; }
};

// Always held by a shared pointer: a handler may end the dialog, or what owns it.
class Dialog : public ControlPanel, public std::enable_shared_from_this<Dialog> {
public:
    ~Dialog() override;

    // Before it is opened.
    void AddPage(std::unique_ptr<DialogPage> page);
    void StayOnTop();
    void FillScreen();

    // Opens the dialog beside the program, which goes on. False when no window could be made.
    bool Open(HWND owner, int page = 0);
    // Opens the dialog and waits for its end. The result given to End; -1 when no window could be made.
    int Run(HWND owner, int page = 0);
    void End(int result);
    bool IsOpen() const;
    bool IsModal() const; // Run waits for it
    void BringToFront();
    // Asks the page that is shown whether it can be left, as if the user chose another.
    bool LeavePage();
    // What the page shows has changed elsewhere: it is filled again, unless the user has changed something
    // there or is about to.
    void RefreshPage();

protected:
    explicit Dialog(int templateId) : ControlPanel(templateId) {}

    // OK and Cancel end a dialog with their numbers. The Esc key and the window's own button are Cancel.
    void OnControl(int id, ControlEvent event) override;
    // The user has come to a page, or changed something there.
    virtual void OnPage(bool isChanged) {}
    // The dialog has ended, in whichever way. A class with this handler calls End when it is destroyed.
    virtual void OnEnd() {}
    // The user turned from a modeless dialog to another window, none of its own.
    virtual void OnDeactivate() {}
    // Something that must last while any handler of the dialog or its pages runs.
    virtual std::shared_ptr<void> Guard() { return nullptr; }

private:
    friend struct PanelParts;
    friend struct ControlLink;
    friend class DialogWindow;
    bool Create(HWND owner, int page);
    void ShowPage(int page);
    void ChangePage(int next);
    void Leave();
};

// Messages with an exclamation mark, but for errors.
enum class MessageAnswer { Ok, Cancel };
void ShowError(HWND owner, const std::string &text);
void ShowMessage(HWND owner, const std::string &title, const std::string &text);
MessageAnswer AskOkOrCancel(HWND owner, const std::string &title, const std::string &text);

// The system's dialog for a file to write, which asks before it replaces one; empty when the user cancelled
// it. `kinds` holds what can be shown, as in "Texts (*.txt;*.csv)|All Files (*.*)"; a name without an ending
// gets `ending`.
std::string ChooseFileToWrite(HWND owner, const std::string &kinds, const std::string &ending,
                              const std::string &initialName);

// Asks before a file of that name is replaced; true without asking when there is none.
bool MayReplace(HWND owner, const std::string &fileName);

// The system's dialog for colours; none when the user cancelled it.
std::optional<COLORREF> ChooseColor(HWND owner, COLORREF initial);
