// Dialogs whose OK button starts a task of the chart: an export or a print job. A modeless dialog carries it
// out itself; after a modal one whoever launched it does, when the dialog has gone.
#pragma once

#include "chart/ChartCall.h"

class TaskDialog : public Dialog {
public:
    // The task as the user chose it. True when it succeeded.
    virtual bool CarryOut() = 0;

protected:
    TaskDialog(int templateId, RBaseEnt &target) : Dialog(templateId), chart(target) {}
    // The user has chosen all that the task needs.
    void Finish();
    void OnDeactivate() override;
    std::shared_ptr<void> Guard() override;

    RBaseEnt &chart;
};

constexpr size_t LongestNameInCaption = 48;

enum class TaskState {
    NotShown,
    Waiting, // for the user, in a modeless dialog
    Cancelled,
    Failed,
    Done,
};
// Opens the dialog that `make` returns, or brings the chart's open one to the front, as OpenDialog does.
TaskState LaunchTask(RBaseEnt &chart, KeptDialog kind,
                     const std::function<std::shared_ptr<TaskDialog>()> &make);
