#include "chart/state/UserSettings.h"
#include "chart/ChartCall.h"

void ChangeSetting(RBaseEnt &chart, UserSetting setting, int value)
{
    setting(chart, SettingCopy::InEffect) = value;
    setting(chart, CopyForChanges(chart)) = value;
}

bool FinishUserChange(RBaseEnt &chart)
{
    ChartCall call(chart);
    chart.StoreSettings();
    chart.StyleSetSelector = !chart.UserChangesToDefaultSet;
    if (chart.StyleSetSelector)
        chart.CustomStyleSetValid = 1;
    chart.ChangedByUser = 1;
    chart.RefreshAfterUserChange();
    return call.Alive();
}
