// What a program does with the controls of a dialog.
#include "platform/gdi/Pictures.h"
#include "platform/gdi/Surface.h"
#include "platform/kernel/HostText.h"
#include "platform/kernel/Turn.h"
#include "platform/user/DialogParts.h"
#include "platform/user/WindowState.h"
#include "platform/user/WindowWidget.h"

#include <QApplication>
#include <QComboBox>
#include <QGroupBox>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QListView>
#include <QPainter>
#include <QScrollBar>
#include <QSignalBlocker>

#include <algorithm>
#include <cmath>

namespace {

// Ranges of neighbours: a chart may have very many entries.
QItemSelection SelectionOf(const QAbstractItemModel &model, std::span<const uint32_t> entries)
{
    // Ascending entries give the fewest ranges. In a model of 8 rows, {2, 3, 4, 9} becomes the
    // range 2 to 4, and 9 is dropped; {6, 7, 8} is cut to 6 to 7.
    QItemSelection selection;
    const auto count = uint32_t(model.rowCount());
    for (size_t first = 0; first < entries.size();) {
        size_t last = first;
        while (last + 1 < entries.size() && entries[last + 1] == entries[last] + 1)
            ++last;
        // When this holds, count is at least 1, so count - 1 does not wrap in an empty list.
        if (entries[first] < count)
            selection.select(model.index(int(entries[first]), 0),
                             model.index(int(std::min(entries[last], count - 1)), 0));
        first = last + 1;
    }
    return selection;
}

QPixmap Draw(ControlPanel::PictureSize size, const ControlPanel::DrawPicture &draw)
{
    // The surface gets the pixel ratio of the screen, at least 1, besides the size that the
    // drawing function reckons with.
    const auto surface =
        std::make_shared<Surface>(size.Width, size.Height, std::max(1.0, qApp->devicePixelRatio()));
    DeviceContext *dc = CreateSurfaceContext(surface);
    draw(*dc, size);
    DeleteContext(dc);
    // The copy has pixels of its own; the surface is let go when the function returns.
    return QPixmap::fromImage(surface->View().copy());
}

} // namespace

ControlPanel::ControlPanel(int templateId) : parts(std::make_shared<PanelParts>(this, templateId))
{
}

ControlPanel::~ControlPanel()
{
    // The parts are shared and may outlive the panel, so their pointer back to it must not stay.
    parts->Panel = nullptr;
}

void ControlPanel::SetText(int id, const std::string &text)
{
    const QString shown = DecodeText(text);
    if (id == 0 && parts->Root)
        parts->Root->setWindowTitle(shown);
    else if (auto *edit = parts->Find<QLineEdit>(id)) {
        edit->setText(shown);
        // A text longer than the edit is shown from its beginning, not its end.
        edit->setCursorPosition(0);
        // Keeps what the edit holds after setText, which need not equal what it was given, as with
        // a limit on its length. GetText compares with this to tell whether the text is still the
        // same.
        parts->Texts[id] = {text, edit->text()};
    } else if (auto *label = parts->Find<QLabel>(id))
        label->setText(shown);
    else if (auto *button = parts->Find<QAbstractButton>(id))
        button->setText(shown);
    else if (auto *group = parts->Find<QGroupBox>(id))
        group->setTitle(shown);
}

std::string ControlPanel::GetText(int id) const
{
    if (const auto *choice = parts->Find<QComboBox>(id))
        return choice->currentText().toStdString();
    const auto *edit = parts->Find<QLineEdit>(id);
    if (!edit)
        return {};
    // An edit that was never set gets an empty record here, so it reads as empty until something
    // is typed. As long as the shown text equals the record, the original bytes go back, even
    // those that decoding could not keep; a changed text goes back as UTF-8.
    const PanelParts::GivenText given = parts->Texts[id];
    return edit->text() == given.Shown ? given.Bytes : edit->text().toStdString();
}

void ControlPanel::ShowControl(int id, bool shown)
{
    if (QWidget *control = parts->Find(id))
        control->setVisible(shown);
}

void ControlPanel::KeepRoom(int id)
{
    if (QWidget *control = parts->Find(id)) {
        // sizePolicy returns a copy, so the changed one has to be set again.
        QSizePolicy policy = control->sizePolicy();
        policy.setRetainSizeWhenHidden(true);
        control->setSizePolicy(policy);
    }
}

void ControlPanel::EnableControl(int id, bool enabled)
{
    QWidget *control = parts->Find(id);
    if (!control)
        return;
    // Else the keyboard goes on to the next control, and the Return key presses that.
    if (!enabled && control->hasFocus())
        parts->Owner->FocusControl(OkButton);
    // Only now, after the focus has moved. OK is looked for in the owner because the control may
    // stand on a page, while the button belongs to the dialog.
    control->setEnabled(enabled);
}

void ControlPanel::FocusControl(int id)
{
    if (QWidget *control = parts->Find(id))
        control->setFocus();
}

void ControlPanel::SetTabStop(int id, bool stops)
{
    // With ClickFocus the mouse and FocusControl still bring the keyboard there.
    if (QWidget *control = parts->Find(id))
        control->setFocusPolicy(stops ? Qt::StrongFocus : Qt::ClickFocus);
}

void ControlPanel::SetChecked(int id, bool checked)
{
    auto *button = parts->Find<QAbstractButton>(id);
    if (!button)
        return;
    // Remembered so that it can be put back: it is true for radio buttons and false for ordinary
    // check boxes, which must not start to exclude each other.
    const bool excludesOthers = button->autoExclusive();
    if (!checked)
        button->setAutoExclusive(false); // else Qt keeps one of them checked
    button->setChecked(checked);
    button->setAutoExclusive(excludesOthers);
}

bool ControlPanel::IsChecked(int id) const
{
    const auto *button = parts->Find<QAbstractButton>(id);
    return button && button->isChecked();
}

int ControlPanel::CheckedRadio(int first, int count) const
{
    for (int i = 0; i < count; ++i) {
        if (IsChecked(first + i))
            return i;
    }
    return -1;
}

void ControlPanel::SetEntries(int id, std::vector<ListEntry> entries)
{
    if (auto *choice = parts->Find<QComboBox>(id)) {
        const QSignalBlocker quiet(choice);
        choice->clear();
        // The value goes in as Qt's user data, from where SelectedValue and SelectValue read it.
        for (const ListEntry &entry : entries)
            choice->addItem(DecodeText(entry.Text), entry.Value);
        // Qt makes the first entry current when it is added to an empty box; a fresh one is to
        // have none selected, like a list.
        choice->setCurrentIndex(-1);
        return;
    }
    std::vector<int> values;
    for (const ListEntry &entry : entries)
        values.push_back(entry.Value);
    // Taken before the call: the order in which arguments are evaluated is open, and entries is
    // moved from in one of them.
    const int count = int(entries.size());
    parts->FillList(
        id, count, [entries = std::move(entries)](int i) { return DecodeText(entries[size_t(i)].Text); },
        std::move(values));
}

void ControlPanel::SetEntries(int id, int count, std::function<std::string(int)> text)
{
    // No values are given, so SelectedValue reads 0 for whichever entry is selected.
    parts->FillList(id, count, [text = std::move(text)](int i) { return DecodeText(text(i)); });
}

void PanelParts::FillList(int id, int count, std::function<QString(int)> text, std::vector<int> values)
{
    auto *list = Find<QListView>(id);
    if (!list)
        return;
    // Texts that are longer than the first one can be scrolled to; in very long lists that takes too long.
    constexpr int mostMeasured = 1000;
    list->setUniformItemSizes(count > mostMeasured);
    // Before the first filling there is no model, and deleting a null pointer does nothing.
    delete list->model(); // with its selection
    list->setModel(new EntryModel(list, count, std::move(text), std::move(values)));
    // setModel makes a new selection model, so the connection has to be made again after each
    // filling.
    QObject::connect(list->selectionModel(), &QItemSelectionModel::selectionChanged,
                     [link = ControlLink{shared_from_this(), id}] { link.Send(ControlEvent::Selected); });
}

void ControlPanel::Select(int id, int entry)
{
    // Neither way sends Selected: setCurrentIndex does not emit activated, and SelectAll blocks
    // the signal of the list.
    if (auto *choice = parts->Find<QComboBox>(id))
        choice->setCurrentIndex(entry);
    else if (entry < 0)
        SelectAll(id, {});
    else
        SelectAll(id, {{uint32_t(entry)}});
}

int ControlPanel::Selected(int id) const
{
    if (const auto *choice = parts->Find<QComboBox>(id))
        return choice->currentIndex();
    // AllSelected sorts, so of the entries 7 and 3 in a list with several selected this gives 3.
    const std::vector<uint32_t> all = AllSelected(id);
    return all.empty() ? -1 : int(all.front());
}

void ControlPanel::SelectAll(int id, std::span<const uint32_t> entries)
{
    auto *list = parts->Find<QListView>(id);
    // A list has no model until SetEntries has filled it.
    if (!list || !list->model())
        return;
    const QItemSelection selection = SelectionOf(*list->model(), entries);
    // Keeps a selection by the program from being reported as the user's. The view does not hear
    // of it either, which is why it is repainted by hand at the end.
    const QSignalBlocker quiet(list->selectionModel());
    list->selectionModel()->select(selection, QItemSelectionModel::ClearAndSelect);
    if (!selection.isEmpty()) {
        // The arrow keys go on from the current entry, so it moves to the first range selected;
        // NoUpdate leaves the selection itself as it is.
        list->selectionModel()->setCurrentIndex(selection.first().topLeft(), QItemSelectionModel::NoUpdate);
        list->scrollTo(selection.first().topLeft());
    }
    list->viewport()->update();
}

std::vector<uint32_t> ControlPanel::AllSelected(int id) const
{
    std::vector<uint32_t> entries;
    const auto *list = parts->Find<QListView>(id);
    if (!list || !list->selectionModel())
        return entries;
    // The ranges may stand in the order in which the user made them, hence the sorting afterwards.
    for (const QItemSelectionRange &range : list->selectionModel()->selection()) {
        for (int row = range.top(); row <= range.bottom(); ++row)
            entries.push_back(uint32_t(row));
    }
    std::ranges::sort(entries);
    return entries;
}

std::optional<int> ControlPanel::SelectedValue(int id) const
{
    const int entry = Selected(id);
    if (entry < 0)
        return std::nullopt;
    if (const auto *choice = parts->Find<QComboBox>(id))
        return choice->itemData(entry).toInt();
    // The model is there: without one, Selected would have given -1 and the function would have
    // returned above.
    return parts->Find<QListView>(id)->model()->index(entry, 0).data(Qt::UserRole).toInt();
}

void ControlPanel::SelectValue(int id, int value)
{
    const auto *choice = parts->Find<QComboBox>(id);
    const auto *list = parts->Find<QListView>(id);
    // Both kinds of control keep their values under the same role, so one search serves both. With
    // no control or no model the loop does not run.
    const QAbstractItemModel *model = choice ? choice->model() : list ? list->model() : nullptr;
    for (int i = 0; model && i < model->rowCount(); ++i) {
        if (model->index(i, 0).data(Qt::UserRole).toInt() == value)
            return Select(id, i);
    }
    Select(id, -1);
}

HWND ControlPanel::AreaWindow(int id) const
{
    QWidget *area = parts->Find(id);
    return area ? AttachWidget(area, nullptr) : 0;
}

bool ControlPanel::IsChanged(int first, int count) const
{
    // Changed is ordered, so the lowest changed number from first on decides. With {105, 120},
    // first 101 and count 3 it finds 105, which is not below 104: unchanged. With count 5 the
    // limit is 106, and the answer is true.
    const auto found = parts->Changed.lower_bound(first);
    return found != parts->Changed.end() && *found < first + count;
}

void ControlPanel::SetScrollRange(int id, int minimum, int maximum, int position)
{
    if (auto *bar = parts->Find<QScrollBar>(id)) {
        // Both calls below can change the value, which would reach the program as Scrolled.
        const QSignalBlocker quiet(bar);
        // The range must come first, as setValue keeps to the one in force: going from 0..10 to
        // 0..100 with position 50, the other order would leave 10.
        bar->setRange(minimum, maximum);
        bar->setValue(position);
        bar->update();
    }
}

int ControlPanel::ScrollPosition(int id) const
{
    const auto *bar = parts->Find<QScrollBar>(id);
    return bar ? bar->value() : 0;
}

void ControlPanel::SetPicture(int id, const DrawPicture &draw)
{
    if (auto *swatch = dynamic_cast<SwatchButton *>(parts->Find(id))) {
        // The swatch is fixed at this size, so the picture fills it without being scaled.
        const QSize size = swatch->sizeHint();
        swatch->SetPicture(Draw({size.width(), size.height()}, draw));
    }
}

void ControlPanel::SetIcon(int id, PictureSize size, const DrawPicture &draw)
{
    if (auto *icon = parts->Find<QLabel>(id))
        icon->setPixmap(Draw(size, draw));
}

void ControlPanel::SetPicture(int id, int entry, PictureSize size, const DrawPicture &draw)
{
    if (auto *choice = parts->Find<QComboBox>(id)) {
        // The size holds for the whole box, not for one entry; the last call decides it for all.
        choice->setIconSize({size.Width, size.Height});
        choice->setItemIcon(entry, QIcon(Draw(size, draw)));
    }
}

void ControlPanel::SetTextFont(int id, const FontSpec &spec)
{
    auto *label = parts->Find<QLabel>(id);
    if (!label)
        return;
    QFont font(DecodeText(spec.Face));
    // Qt takes only pixel sizes above 0.
    font.setPixelSize(std::max(spec.Height, 1));
    font.setBold(spec.Weight > QFont::Normal);
    font.setItalic(spec.Italic);
    font.setUnderline(spec.Underline);
    label->setFont(font);
}

HWND ControlPanel::WindowHandle() const
{
    // A page gives the window of its dialog, not its own; before the controls are built there is
    // no owner.
    return parts->Owner ? FindWindowOf(parts->Owner->parts->Root) : 0;
}

void ControlPanel::SetHelpTopic(int topic)
{
    if (parts->Root)
        SetHelpTopicOf(*parts->Root, topic);
    // Controls that already have a topic, as from the template, keep it.
    for (const auto &[id, control] : parts->Controls) {
        if (control && !GetHelpTopic(FindWindowOf(control)))
            SetHelpTopicOf(*control, topic);
    }
}

EntryModel::EntryModel(QObject *parent, int number, std::function<QString(int)> texts,
                       std::vector<int> meanings)
    : QAbstractListModel(parent), count(number), text(std::move(texts)), values(std::move(meanings))
{
}

int EntryModel::rowCount(const QModelIndex &parent) const
{
    // An entry has no entries below it; Qt asks with a valid parent to find that out.
    return parent.isValid() ? 0 : count;
}

QVariant EntryModel::data(const QModelIndex &index, int role) const
{
    const auto row = size_t(index.row());
    if (role == Qt::DisplayRole) {
        // The text may come from a function of the program, called while Qt paints or measures the
        // list. The object lives until that call has returned.
        const Turn turn;
        return text(index.row());
    }
    // A list filled without values, or a row beyond them, gives an empty variant, which reads as
    // 0.
    if (role == Qt::UserRole && row < values.size())
        return values[row];
    return {};
}

SwatchButton::SwatchButton(QWidget *parent, ControlLink to) : QAbstractButton(parent), link(std::move(to))
{
    setFocusPolicy(Qt::StrongFocus);
    setFixedSize(SwatchButton::sizeHint());
}

QSize SwatchButton::sizeHint() const
{
    const int height = fontMetrics().height();
    // With a font 16 pixels high the swatch is 32 by 24; odd heights are rounded down, 15 giving
    // 30 by 22.
    return {height * 2, height * 3 / 2};
}

void SwatchButton::SetPicture(const QPixmap &next)
{
    picture = next;
    update();
}

void SwatchButton::paintEvent(QPaintEvent *)
{
    QPainter(this).drawPixmap(rect(), picture);
}

void SwatchButton::mousePressEvent(QMouseEvent *event)
{
    // Sent when the button goes down, not when it is released. The base class is not called, so
    // its own clicked signal does not come from the mouse.
    if (event->button() == Qt::LeftButton)
        link.Send(ControlEvent::Clicked);
}

void SwatchButton::mouseDoubleClickEvent(QMouseEvent *event)
{
    // Qt delivers the second press as this event instead of a press, so a double click reaches the
    // program as Clicked and then DoubleClicked.
    if (event->button() == Qt::LeftButton)
        link.Send(ControlEvent::DoubleClicked);
}

void SwatchButton::keyPressEvent(QKeyEvent *event)
{
    // The program is asked about every key but the space bar. What it refuses goes to QWidget
    // rather than QAbstractButton: QWidget ignores the key, and so it travels on to the dialog,
    // where Return and Esc have their meaning.
    if (event->key() == Qt::Key_Space)
        link.Send(ControlEvent::Clicked);
    else if (!link.SendKey(VirtualKey(*event)))
        QWidget::keyPressEvent(event);
}

// Whoever only passes by on his way through the dialog chooses nothing.
void SwatchButton::focusInEvent(QFocusEvent *event)
{
    // setFocus without a reason, as FocusControl calls it, counts as this one. The tabulator key
    // and the mouse have reasons of their own; a press with the left button is reported as Clicked
    // anyway.
    if (event->reason() == Qt::OtherFocusReason)
        link.Send(ControlEvent::Entered);
}
