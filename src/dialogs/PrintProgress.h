// What is shown while a chart is printed: which page it is, and a button that cancels the job.
#pragma once

#include "platform/user/Dialog.h"

class PrintProgress : public Dialog {
public:
    explicit PrintProgress(const std::string &title);

    // False when the user has cancelled the job.
    bool BeginPage(int page);

protected:
    void OnInit() override;
    void OnControl(int id, ControlEvent event) override;

private:
    const std::string title;
    bool isCancelled = false;
};
