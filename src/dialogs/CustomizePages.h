// What the pages of the customisation sheet have in common: the chart, and controls that show its settings.
#pragma once

#include "chart/RBaseEnt.h"

class ChartPage : public DialogPage {
protected:
    ChartPage(int templateId, RBaseEnt &chart) : DialogPage(templateId), Chart(chart) {}

    RBaseEnt &Chart;
};

// The page of a kind for the chart.
std::unique_ptr<DialogPage> MakeCustomizePage(CustomizePageKind kind, RBaseEnt &chart);
