/*
 * Passes the chart's help settings to the help functions; NoHelp withdraws the offer but does not
 * stop ShowHelp.
 */
#include "chart/HelpTopics.h"

#include "chart/menu/MenuRow.h"

int OfferHelp(const RBaseEnt &chart)
{
    if (chart.NoHelp)
        return NotOffered;
    return HasHelp(chart.HelpFile, chart.HelpFileIsForeign != 0) ? Shown : Greyed;
}

void ShowHelp(const RBaseEnt &chart, int topic)
{
    ShowHelp(chart.HelpFile, topic, chart.HelpFileIsForeign != 0);
}
