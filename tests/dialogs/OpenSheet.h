// The customisation sheet of a chart, as its user works with it.
#pragma once

#include "dialogs/UserDialog.h"
#include "frame/Charts.h"

enum PageId {
    GeneralPage = 2930,
    SecondPage = 2931, // Plot, Slices, More
    SubsetsPage = 2932,
    PointsPage = 2933,
    FontPage = 2934,
    ColorPage = 2935,
    StylePage = 2936,
    AxisPage = 2937,
};

class OpenSheet : public UserDialog {
public:
    explicit OpenSheet(int chart, int page = GeneralPage)
        : UserDialog((QClaunchcustomizeEx(chart, page), true))
    {
    }
    // Of a modal sheet that is open.
    OpenSheet() : UserDialog(true) {}

    QTabWidget &Tabs() const { return *Window()->findChild<QTabWidget *>(); }
};
