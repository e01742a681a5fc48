/*
 * Turns the result of a dialog into a TaskState and has CarryOut run at one place for each kind:
 * in Finish when modeless, in LaunchTask when modal.
 */
#include "dialogs/TaskDialog.h"

void TaskDialog::Finish()
{
    const bool isModal = IsModal();
    End(OkButton);
    if (!isModal)
        CarryOut();
}

void TaskDialog::OnDeactivate()
{
    if (chart.DialogsCloseOnDeactivate)
        End(CancelButton);
}

std::shared_ptr<void> TaskDialog::Guard()
{
    return std::make_shared<ChartCall>(chart);
}

TaskState LaunchTask(RBaseEnt &chart, KeptDialog kind,
                     const std::function<std::shared_ptr<TaskDialog>()> &make)
{
    const ChartCall call(chart);
    // Stays null when OpenDialog does not call make.
    std::shared_ptr<TaskDialog> dialog;
    const int result = OpenDialog(chart, kind, [&] { return dialog = make(); });
    if (result < 0)
        return TaskState::NotShown;
    if (result == 0)
        return TaskState::Waiting;
    // The chart may have been destroyed while the dialog was open.
    if (result != OkButton || !dialog || !call.Alive())
        return TaskState::Cancelled;
    return dialog->CarryOut() ? TaskState::Done : TaskState::Failed;
}
