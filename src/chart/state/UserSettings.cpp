/*
 * Decides whether the host's or the user's style set keeps a change, and brings it into effect.
 * ChangeSetting and ChangeQuickStyle go through BeginUserChange, which may first copy settings
 * between the sets. FinishUserChange comes last and refreshes the chart.
 */
#include "chart/state/UserSettings.h"
#include "chart/ChartCall.h"

bool EndsUsersSettings(const RBaseEnt &chart)
{
    return chart.StyleSetSelector && chart.UserChangesToDefaultSet;
}

SettingCopy BeginUserChange(RBaseEnt &chart)
{
    const bool keepsUsers = !chart.UserChangesToDefaultSet;
    if (keepsUsers && !chart.StyleSetSelector)
        chart.StartUsersSettings();
    if (EndsUsersSettings(chart))
        chart.EndUsersSettings();
    // Set only after both copies: the tests above need the old selector to tell whether the sets
    // change places. On a second change they find nothing to copy.
    chart.StyleSetSelector = keepsUsers;
    if (keepsUsers)
        chart.CustomStyleSetValid = 1;
    return keepsUsers ? SettingCopy::Users : SettingCopy::Hosts;
}

StyleSet &StyleSetForChanges(RBaseEnt &chart)
{
    return CopyOf(chart.WorkingStyle, chart.DefaultStyleSet, chart.CustomStyleSet, BeginUserChange(chart));
}

void ChangeSetting(RBaseEnt &chart, UserSetting setting, int value)
{
    setting(chart, BeginUserChange(chart)) = value;
    setting(chart, SettingCopy::InEffect) = value;
}

void ChangeQuickStyle(RBaseEnt &chart, int style)
{
    StyleSet &kept = StyleSetForChanges(chart);
    chart.SetQuickStyle(style);
    kept.ChartColors = chart.DefaultStyleSet.ChartColors;
}

bool FinishUserChange(RBaseEnt &chart)
{
    ChartCall call(chart);
    BeginUserChange(chart); // settings without copies switch, too
    chart.ChangedByUser = 1;
    chart.RefreshAfterUserChange();
    return call.Alive();
}
