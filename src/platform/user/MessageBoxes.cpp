// Questions and messages in windows of their own, which wait for the user.
#include "platform/kernel/HostText.h"
#include "platform/kernel/Turn.h"
#include "platform/user/Dialog.h"
#include "platform/user/WindowState.h"

#include <QColorDialog>
#include <QFile>
#include <QFileDialog>
#include <QGuiApplication>
#include <QMessageBox>

namespace {

// Null for an unknown window and for one whose widget is gone.
QWidget *WidgetOf(HWND window)
{
    const WindowState *state = FindWindowState(window);
    return state ? state->Widget.data() : nullptr;
}

// Runs a box over the owner and waits for its button. Without a visible owner no box appears and
// the result is NoButton, so callers compare with the one button that means consent and take the
// rest as a refusal.
QMessageBox::StandardButton Ask(HWND owner, QMessageBox::Icon icon, const std::string &title,
                                const std::string &text, QMessageBox::StandardButtons buttons)
{
    QWidget *widget = WidgetOf(owner);
    if (!widget || !widget->isVisible())
        return QMessageBox::NoButton;
    // The box is a child of the owner's widget and is deleted with it, even while it runs. The
    // pointer is then null, and the delete below does nothing.
    const QPointer<QMessageBox> box =
        new QMessageBox(icon, DecodeText(title), DecodeText(text), buttons, widget);
    box->setTextFormat(Qt::PlainText);
    // Where No is offered, pressing Enter at once must not agree.
    if (buttons & QMessageBox::No)
        box->setDefaultButton(QMessageBox::No);
    CloseUnlessSeen(*box);
    const Interlude hosts;
    const int answer = box->exec();
    delete box;
    return QMessageBox::StandardButton(answer);
}

// "Texts (*.txt;*.csv)|All Files (*.*)||" as Qt wants it. Here all files are those without an ending too.
QString NameFilters(const std::string &kinds)
{
    // Dropping empty parts removes what the closing "||" leaves behind.
    QStringList filters = DecodeText(kinds).split(u'|', Qt::SkipEmptyParts);
    // The example becomes "Texts (*.txt *.csv);;All Files (*)". The semicolons have to go before
    // the join, which puts in its own.
    return filters.replaceInStrings(";", " ").replaceInStrings("*.*", "*").join(";;");
}

} // namespace

bool AskRetryOrCancel(HWND owner, const std::string &title, const std::string &text)
{
    // Without a screen the answer is to cancel, so a caller that repeats its attempt on true comes
    // to an end.
    return HasScreen() && Ask(owner, QMessageBox::Critical, title, text,
                              QMessageBox::Retry | QMessageBox::Cancel) == QMessageBox::Retry;
}

// The message is dropped when the owner is not visible.
void ShowMessage(HWND owner, const std::string &title, const std::string &text)
{
    Ask(owner, QMessageBox::Warning, title, text, QMessageBox::Ok);
}

void ShowError(HWND owner, const std::string &text)
{
    Ask(owner, QMessageBox::Critical, "Error", text, QMessageBox::Ok);
}

MessageAnswer AskOkOrCancel(HWND owner, const std::string &title, const std::string &text)
{
    const auto answer = Ask(owner, QMessageBox::Warning, title, text, QMessageBox::Ok | QMessageBox::Cancel);
    // Closing the box and having no visible owner both count as Cancel.
    return answer == QMessageBox::Ok ? MessageAnswer::Ok : MessageAnswer::Cancel;
}

bool MayReplace(HWND owner, const std::string &fileName)
{
    const QString name = QFile::decodeName(fileName.c_str());
    // Looked up as a text of QFileDialog, so Qt's own translation serves where one is loaded.
    const std::string question =
        QFileDialog::tr("%1 already exists.\nDo you want to replace it?").arg(name).toStdString();
    // A name that is still free needs no question. An existing file is kept unless the user says
    // Yes, so also when no box can be shown.
    return !QFile::exists(name) || Ask(owner, QMessageBox::Warning, {}, question,
                                       QMessageBox::Yes | QMessageBox::No) == QMessageBox::Yes;
}

// No value when the user cancels, which keeps that apart from choosing black.
std::optional<COLORREF> ChooseColor(HWND owner, COLORREF initial)
{
    QWidget *widget = WidgetOf(owner);
    if (!widget || !widget->isVisible())
        return std::nullopt;
    const QPointer<QColorDialog> dialog =
        new QColorDialog(QColor(Red(initial), Green(initial), Blue(initial)), widget);
    CloseUnlessSeen(*dialog);
    const Interlude hosts;
    // The dialog may have been deleted with its owner during exec, so the pointer is tested before
    // the colour is read from it.
    const bool isChosen = dialog->exec() == QDialog::Accepted && dialog;
    const QColor color = isChosen ? dialog->selectedColor() : QColor();
    delete dialog;
    if (!isChosen)
        return std::nullopt;
    return Rgb(color.red(), color.green(), color.blue());
}

// Returns an empty string when nothing was chosen or the owner is not visible. The dialog itself
// asks before it accepts an existing file, as that question is not switched off.
std::string ChooseFileToWrite(HWND owner, const std::string &kinds, const std::string &ending,
                              const std::string &initialName)
{
    QWidget *widget = WidgetOf(owner);
    if (!widget || !widget->isVisible())
        return {};
    const QPointer<QFileDialog> dialog = new QFileDialog(widget, {}, {}, NameFilters(kinds));
    dialog->setAcceptMode(QFileDialog::AcceptSave);
    // Added to a name typed without an ending: with "csv", "table" becomes "table.csv".
    dialog->setDefaultSuffix(QString::fromStdString(ending));
    if (!initialName.empty())
        dialog->selectFile(QFile::decodeName(initialName.c_str()));
    CloseUnlessSeen(*dialog);
    const Interlude hosts;
    const bool isChosen = dialog->exec() == QDialog::Accepted && dialog;
    // Copied out before the dialog is deleted; the list stays empty if the dialog was cancelled or
    // went with its owner.
    const QStringList files = isChosen ? dialog->selectedFiles() : QStringList();
    delete dialog;
    // Back to the encoding of the file system, the reverse of decodeName above.
    return files.isEmpty() ? std::string() : QFile::encodeName(files[0]).toStdString();
}
