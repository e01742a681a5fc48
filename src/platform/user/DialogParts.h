// What the layer keeps of a panel of controls, and how what the user does there reaches the program.
#pragma once

#include "platform/user/Dialog.h"
#include "platform/user/DialogTemplate.h"

#include <QAbstractButton>
#include <QAbstractListModel>
#include <QPixmap>
#include <QPointer>
#include <QTabWidget>

#include <map>
#include <set>

// Controls may outlive the dialog for a while, so they share this with it.
struct PanelParts : std::enable_shared_from_this<PanelParts> {
    // The bytes of a text that went into an edit, and what the edit shows of them.
    struct GivenText {
        std::string Bytes;
        QString Shown;
    };

    PanelParts(ControlPanel *panel, int templateId) : Panel(panel), Template(templateId) {}

    // Makes the controls of the template inside `root`.
    void Build(QWidget &root, Dialog &dialog);

    template <class Widget = QWidget> Widget *Find(int id) const
    {
        const auto found = Controls.find(id);
        return found == Controls.end() ? nullptr : qobject_cast<Widget *>(found->second.data());
    }

    void FillList(int id, int count, std::function<QString(int)> text, std::vector<int> values = {});

    // Runs a handler of the panel. Whatever it ends, dialog and panel last until it has returned. Nothing
    // runs once the dialog has ended.
    void Answer(const std::function<void()> &handler);

    ControlPanel *Panel; // null when it is gone
    const int Template;
    Dialog *Owner = nullptr; // the dialog itself, or that of the page
    QPointer<QWidget> Root;
    std::map<int, QPointer<QWidget>> Controls;
    std::map<int, GivenText> Texts;
    std::set<int> Changed; // by the user, see IsChanged

    // Of a dialog
    std::vector<std::unique_ptr<DialogPage>> Pages;
    QPointer<QTabWidget> Tabs;
    int ShownPage = -1; // -1 none yet
    bool StaysOnTop = false;
    bool FillsScreen = false;
    bool HasOpened = false; // and not ended yet
    int Result = 0;
    int RunningHandlers = 0; // of the dialog and its pages
};

// From a control to the handlers of its panel.
struct ControlLink {
    std::shared_ptr<PanelParts> Parts;
    int Id = 0;

    void Send(ControlEvent event) const;
    bool SendKey(int key) const;
};

// The entries of a list. Their texts are made when they come into view.
class EntryModel : public QAbstractListModel {
public:
    EntryModel(QObject *parent, int count, std::function<QString(int)> text, std::vector<int> values = {});
    int rowCount(const QModelIndex &parent = {}) const override;
    QVariant data(const QModelIndex &index, int role) const override;

private:
    const int count;
    const std::function<QString(int)> text;
    const std::vector<int> values;
};

// A button that is nothing but its picture.
class SwatchButton : public QAbstractButton {
public:
    SwatchButton(QWidget *parent, ControlLink link);
    QSize sizeHint() const override;
    void SetPicture(const QPixmap &next);

protected:
    void paintEvent(QPaintEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void focusInEvent(QFocusEvent *event) override;

private:
    const ControlLink link;
    QPixmap picture;
};
