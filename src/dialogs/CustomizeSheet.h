// The customisation sheet: the pages of a chart, and what its buttons do.
#pragma once

#include "chart/RBaseEnt.h"

class CPropSheet : public Dialog {
public:
    explicit CPropSheet(RBaseEnt &chart);

protected:
    void OnInit() override;
    void OnControl(int id, ControlEvent event) override;
    void OnPage(bool isChanged) override;
    void OnDeactivate() override;
    std::shared_ptr<void> Guard() override;

private:
    void Report(int button);

    RBaseEnt &chart;
};
