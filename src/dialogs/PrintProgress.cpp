/*
 * Shows the title and the current page during a job; a click on the cancel button only sets a
 * flag, which the caller learns from BeginPage.
 */
#include "dialogs/PrintProgress.h"

#include "platform/kernel/Numbers.h"
#include "platform/user/Window.h"

namespace {

enum Control { TitleLabel = 1538, PageLabel = 1539 };
constexpr int Template = 133;

} // namespace

PrintProgress::PrintProgress(const std::string &document) : Dialog(Template), title(document)
{
}

void PrintProgress::OnInit()
{
    SetText(TitleLabel, title);
}

void PrintProgress::OnControl(int id, ControlEvent event)
{
    isCancelled |= id == CancelButton && event == ControlEvent::Clicked;
    Dialog::OnControl(id, event);
}

bool PrintProgress::BeginPage(int page)
{
    SetText(PageLabel, FormatInt(page));
    // Waiting clicks are answered first, so that a cancel counts for this page already.
    AnswerWaitingEvents();
    return !isCancelled;
}
