// Makes the controls of a template and lays them out by its groups.
#include "platform/kernel/HostText.h"
#include "platform/user/DialogParts.h"
#include "platform/user/WindowState.h"

#include <QCheckBox>
#include <QComboBox>
#include <QFocusEvent>
#include <QGridLayout>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QListView>
#include <QPushButton>
#include <QRadioButton>
#include <QScrollBar>

#include <algorithm>

namespace {

// Tells the program when the keyboard comes to a control and leaves it, and when its size changes.
class ControlWatch : public QObject {
public:
    // The watch is a child of its control, so Qt destroys both together; whoever makes one needs
    // neither to keep nor to delete it.
    ControlWatch(QWidget *control, ControlLink to) : QObject(control), link(std::move(to))
    {
        control->installEventFilter(this);
    }

protected:
    bool eventFilter(QObject *, QEvent *event) override
    {
        // A resize goes on to the next check as well, which returns false for it because it is no
        // focus event.
        if (event->type() == QEvent::Resize)
            link.Send(ControlEvent::Resized);
        if (event->type() != QEvent::FocusIn && event->type() != QEvent::FocusOut)
            return false;
        // The cast holds because the check above lets only focus events through. A popup menu or a
        // change to another window takes the focus for a while, but the user has not left the
        // control, so neither Entered nor Left is sent for these reasons.
        const Qt::FocusReason reason = static_cast<QFocusEvent *>(event)->reason();
        if (reason != Qt::PopupFocusReason && reason != Qt::ActiveWindowFocusReason)
            link.Send(event->type() == QEvent::FocusIn ? ControlEvent::Entered : ControlEvent::Left);
        // False passes the event on; with true the control would never see its own focus change.
        return false;
    }

private:
    const ControlLink link;
};

QWidget *MakeLabel(QWidget *parent, const QString &text)
{
    auto *label = new QLabel(parent);
    // By default a label guesses the format, and a text with something like a tag in it would be
    // shown as rich text.
    label->setTextFormat(Qt::PlainText);
    label->setText(text);
    return label;
}

template <class Button> QWidget *MakeButton(QWidget *parent, const ControlLink &link, const QString &text)
{
    auto *button = new Button(text, parent);
    // Qt emits clicked for the user's action but not for setChecked, so ControlPanel::SetChecked
    // causes no event here.
    QObject::connect(button, &Button::clicked, [link] { link.Send(ControlEvent::Clicked); });
    return button;
}

// The tabulator key comes to the checked button of a group.
class GroupedRadioButton : public QRadioButton {
public:
    using QRadioButton::QRadioButton;

protected:
    void focusInEvent(QFocusEvent *event) override
    {
        QRadioButton::focusInEvent(event);
        const bool isByTabulator =
            event->reason() == Qt::TabFocusReason || event->reason() == Qt::BacktabFocusReason;
        if (!isByTabulator || isChecked())
            return;
        // Only direct children of the same parent count, as in Qt's own grouping of radio buttons.
        // With the third of three checked, a tabulator key that reaches the first is sent on to
        // the third. That one gets the same reason but is checked, so it returns above and the
        // handing on ends. If the checked button is hidden or disabled, the focus stays here.
        for (auto *other : parentWidget()->findChildren<QRadioButton *>(Qt::FindDirectChildrenOnly)) {
            if (other->isChecked() && other->isVisible() && other->isEnabled())
                return other->setFocus(event->reason());
        }
    }
};

QWidget *MakePushButton(QWidget *parent, const ControlLink &link, const QString &text)
{
    auto *button = static_cast<QPushButton *>(MakeButton<QPushButton>(parent, link, text));
    // The Return key presses the default button of a dialog.
    button->setDefault(link.Id == OkButton);
    return button;
}

QWidget *MakeEdit(QWidget *parent, const ControlLink &link)
{
    auto *edit = new QLineEdit(parent);
    // textEdited comes from typing, not from setText, so a text that the program sets is no Edited
    // event.
    QObject::connect(edit, &QLineEdit::textEdited, [link] { link.Send(ControlEvent::Edited); });
    new ControlWatch(edit, link);
    return edit;
}

QWidget *MakeDisplay(QWidget *parent, const ControlLink &link)
{
    // Built as an edit so that SetText and GetText find a QLineEdit under its number, and the user
    // can still mark and copy the text.
    auto *edit = static_cast<QLineEdit *>(MakeEdit(parent, link));
    edit->setReadOnly(true);
    return edit;
}

QWidget *MakeChoice(QWidget *parent, const ControlLink &link)
{
    constexpr int leastWidth = 14; // characters
    auto *choice = new QComboBox(parent);
    // The box is still empty when it is laid out; without a least length it would ask for hardly
    // any width.
    choice->setMinimumContentsLength(leastWidth);
    choice->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    // activated is emitted for a choice of the user, not for setCurrentIndex, which Select uses.
    QObject::connect(choice, &QComboBox::activated, [link] { link.Send(ControlEvent::Selected); });
    return choice;
}

QWidget *MakeList(QWidget *parent, const ControlLink &link, QAbstractItemView::SelectionMode mode)
{
    constexpr int leastLines = 5, leastWidth = 22; // characters
    auto *list = new QListView(parent);
    list->setSelectionMode(mode);
    list->setEditTriggers(QAbstractItemView::NoEditTriggers);
    // The least size follows the font: with characters of 7 and lines of 16 pixels it is 154 by
    // 80. Selected is not connected here, because the selection model comes only with the entries,
    // in PanelParts::FillList.
    const QFontMetrics metrics = list->fontMetrics();
    list->setMinimumSize(metrics.averageCharWidth() * leastWidth, metrics.lineSpacing() * leastLines);
    new ControlWatch(list, link);
    return list;
}

QWidget *MakeScrollBar(QWidget *parent, const ControlLink &link)
{
    constexpr int leastWidth = 24; // characters
    auto *bar = new QScrollBar(Qt::Horizontal, parent);
    bar->setFocusPolicy(Qt::StrongFocus);
    // A click beside the slider moves by one position instead of Qt's default of ten.
    bar->setPageStep(1);
    bar->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    bar->setMinimumWidth(bar->fontMetrics().averageCharWidth() * leastWidth);
    // Unlike the signals used for the other controls, valueChanged also follows a setValue by the
    // program; SetScrollRange therefore has to block it.
    QObject::connect(bar, &QScrollBar::valueChanged, [link] { link.Send(ControlEvent::Scrolled); });
    return bar;
}

QWidget *MakeArea(QWidget *parent, const ControlLink &link)
{
    auto *area = new QWidget(parent);
    area->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    new ControlWatch(area, link);
    return area;
}

QWidget *MakeControl(const ControlRow &row, QWidget *parent, const ControlLink &link, const QString &text)
{
    switch (row.Kind) {
    case ControlKind::Dialog:
    case ControlKind::Panel:
    case ControlKind::Buttons:
        return new QWidget(parent);
    case ControlKind::Group:
        return new QGroupBox(text, parent);
    case ControlKind::Area:
        return MakeArea(parent, link);
    case ControlKind::Pages:
        return new QTabWidget(parent);
    case ControlKind::Label:
    case ControlKind::Icon:
        return MakeLabel(parent, text);
    case ControlKind::Edit:
        return MakeEdit(parent, link);
    case ControlKind::Display:
        return MakeDisplay(parent, link);
    case ControlKind::Radio:
        return MakeButton<GroupedRadioButton>(parent, link, text);
    case ControlKind::Check:
        return MakeButton<QCheckBox>(parent, link, text);
    case ControlKind::Button:
        return MakePushButton(parent, link, text);
    case ControlKind::Swatch:
        return new SwatchButton(parent, link);
    case ControlKind::Choice:
        return MakeChoice(parent, link);
    case ControlKind::List:
        return MakeList(parent, link, QAbstractItemView::SingleSelection);
    case ControlKind::MultiList:
        return MakeList(parent, link, QAbstractItemView::ExtendedSelection);
    case ControlKind::ScrollBar:
        return MakeScrollBar(parent, link);
    }
    // Reached only by a kind without a case; the caller gets a widget that it can place all the
    // same.
    return new QWidget(parent);
}

// The controls of one group in lines. The last one of a line takes what is left of it.
struct Line {
    std::vector<QWidget *> Controls;
    bool Grows = false; // there is a list in it, which uses every height
};

// The last line of a group, and those that hold the group.
void LetGrow(const std::vector<ControlRow> &rows, std::vector<std::vector<Line>> &lines, size_t group)
{
    // Needs a line in the group, and its last one must be the line in question. Build calls it
    // right after placing the control, while the last line of each group around it still holds the
    // inner one. A list in group 3, inside 1, inside the root 0, marks a line in 3, 1 and 0, where
    // it stops.
    lines[group].back().Grows = true;
    if (group > 0)
        LetGrow(rows, lines, rows[group].Parent);
}

// Labels, buttons and swatches have a size of their own; all others take the room that there is.
bool HasOwnSize(const QWidget *control)
{
    // Check boxes, radio buttons and swatches are all QAbstractButtons, so the first cast covers
    // them.
    return qobject_cast<const QAbstractButton *>(control) || qobject_cast<const QLabel *>(control);
}

// An edit with something behind it is for a number.
bool IsShort(const QWidget *control, const Line &line)
{
    return control != line.Controls.back() && qobject_cast<const QLineEdit *>(control);
}

void PlaceLine(QGridLayout &grid, const Line &line, int row, int firstColumn, int columns)
{
    constexpr int numberWidth = 12; // characters
    int column = firstColumn;
    // Lines with fewer controls still reach the right edge: with 4 columns and 2 controls, the
    // first takes one column and the second spans 4 - 2 + 1 = 3.
    const int lastSpan = columns - int(line.Controls.size()) + 1;
    for (QWidget *control : line.Controls) {
        const bool isLast = control == line.Controls.back();
        // Beside a tall list, a label or button would otherwise be centred in the height of the
        // row.
        const bool isAtTop = line.Grows && HasOwnSize(control) && !isLast;
        grid.addWidget(control, row, column++, 1, isLast ? lastSpan : 1,
                       isAtTop ? Qt::AlignTop : Qt::Alignment());
        if (IsShort(control, line))
            control->setMaximumWidth(control->fontMetrics().averageCharWidth() * numberWidth);
    }
}

void LayOut(QWidget &group, const std::vector<Line> &lines, ControlKind kind)
{
    auto *grid = new QGridLayout(&group);
    if (kind == ControlKind::Panel || kind == ControlKind::Buttons)
        grid->setContentsMargins(0, 0, 0, 0);
    // For buttons this is 1: column 0 stays empty, and its stretch below pushes them to the right.
    const int first = kind == ControlKind::Buttons; // they stand at the right
    int columns = 0, row = 0;
    bool usesWidth = false;
    // The widest line must be known before any is placed, since the spans are reckoned from it.
    for (const Line &line : lines)
        columns = std::max(columns, int(line.Controls.size()));
    for (const Line &line : lines) {
        PlaceLine(*grid, line, row, first, columns);
        for (const QWidget *control : line.Controls)
            usesWidth |= !HasOwnSize(control) && !IsShort(control, line);
        // A list grows by itself, and when it is hidden another one takes its room.
        const bool hasList =
            std::ranges::any_of(line.Controls, [](QWidget *c) { return qobject_cast<QListView *>(c); });
        grid->setRowStretch(row++, line.Grows && !hasList);
    }
    // What is left lies beside and below the controls, not between them.
    if (!usesWidth) {
        // The stretch goes to an empty column. Three columns of controls use 0 to 2 and leave 3;
        // with buttons they use 1 to 3 and leave 0.
        grid->setColumnStretch(first ? 0 : columns, 1);
        if (!first)
            grid->setHorizontalSpacing(grid->horizontalSpacing() * 2);
    }
    // After the loop, row is the number of lines, so the spacer stands in a new row below them and
    // takes the height that no line uses.
    if (std::ranges::none_of(lines, &Line::Grows)) {
        grid->addItem(new QSpacerItem(0, 0, QSizePolicy::Minimum, QSizePolicy::Expanding), row, 0);
        grid->setRowStretch(row, 1);
    }
}

bool UsesHeight(ControlKind kind)
{
    return kind == ControlKind::List || kind == ControlKind::MultiList || kind == ControlKind::Pages ||
           kind == ControlKind::Area;
}

} // namespace

void PanelParts::Build(QWidget &root, Dialog &dialog)
{
    Owner = &dialog;
    Root = &root;
    const std::vector<ControlRow> rows = LoadDialogTemplate(Template);
    std::vector<QWidget *> widgets;
    // widgets and lines run parallel to rows, so row.Parent is an index into all three. A group
    // must come before what stands in it, or widgets[row.Parent] would not exist yet.
    std::vector<std::vector<Line>> lines(rows.size());
    QLabel *label = nullptr; // waits for the control that its key reaches
    for (const ControlRow &row : rows) {
        const QString text = QString::fromStdString(row.Text);
        // The first row is the dialog or page itself: it names the window that the caller made and
        // creates no control.
        if (widgets.empty()) {
            root.setWindowTitle(text);
            widgets.push_back(&root);
            continue;
        }
        QWidget *control = MakeControl(row, widgets[row.Parent], {shared_from_this(), row.Id}, text);
        widgets.push_back(control);
        std::vector<Line> &around = lines[row.Parent];
        // The first control of a group starts a line even when it is marked as beside another, for
        // there is no line yet that it could join.
        if (!row.IsBeside || around.empty())
            around.emplace_back();
        around.back().Controls.push_back(control);
        if (UsesHeight(row.Kind))
            LetGrow(rows, lines, row.Parent);
        if (row.Kind == ControlKind::Pages && !Tabs)
            Tabs = static_cast<QTabWidget *>(control);
        if (row.Id) {
            Controls.emplace(row.Id, control);
            control->setObjectName(QString::number(row.Id)); // for tools that look for it
        }
        if (row.HelpTopic)
            SetHelpTopicOf(*control, row.HelpTopic);

        // The label waits past controls that cannot take the keyboard, and exchange empties it so
        // that only the first one that can becomes its buddy. The check stands before the next
        // one; a new label is thus kept for a later control.
        if (label && control->focusPolicy() != Qt::NoFocus)
            std::exchange(label, nullptr)->setBuddy(control);
        // A label without a key also ends the wait of the one before it.
        if (row.Kind == ControlKind::Label)
            label = text.contains(u'&') ? static_cast<QLabel *>(control) : nullptr;
    }
    // Children have higher indices than their group, so counting down reaches them first. With
    // three rows i is 2, 1, 0; the test before the decrement ends the loop without wrapping.
    // Groups that hold nothing get no layout.
    for (size_t i = rows.size(); i-- > 0;) { // from the inside, so that each layout knows what it holds
        if (!lines[i].empty())
            LayOut(*widgets[i], lines[i], rows[i].Kind);
    }
    if (std::ranges::count(rows, ControlKind::Area, &ControlRow::Kind)) { // it goes up to the edges
        root.layout()->setContentsMargins(0, 0, 0, 0);
        root.layout()->setSpacing(0);
    }
    // The loop leaves the first row early, before it sets topics, so the root gets its own here.
    if (!rows.empty() && rows[0].HelpTopic)
        SetHelpTopicOf(root, rows[0].HelpTopic);
}
