#include "dialogs/StylePreview.h"

#include "chart/ChartCall.h"

#include <utility>

namespace {

int &ViewingStyle(RBaseEnt &chart, SettingCopy copy)
{
    return InStyleSet<&StyleSet::ViewingStyle>(chart, copy);
}

} // namespace

void StylePreview::Show(int viewingStyle)
{
    if (chart.WorkingStyle.ViewingStyle == viewingStyle)
        return;
    const SettingCopy copy = chart.StyleSetSelector ? SettingCopy::Users : SettingCopy::Hosts;
    if (!before)
        before = {copy, ViewingStyle(chart, copy), chart.MonochromeSymbols};
    ViewingStyle(chart, copy) = preview = viewingStyle;
    chart.RefreshAfterUserChange();
}

void StylePreview::End()
{
    const ChartCall call(chart);
    const std::optional<Settings> settings = std::exchange(before, std::nullopt);
    if (!settings || !call.Alive())
        return;
    // The copy that was changed, even when the user has gone over to the other one meanwhile. What he chose
    // in the menu stays.
    int &style = ViewingStyle(chart, settings->Copy);
    if (style != preview)
        return;
    style = settings->ViewingStyle;
    // The other copy may have begun as this one was meanwhile.
    const bool isUsers = settings->Copy == SettingCopy::Users;
    const SettingCopy other = isUsers ? SettingCopy::Hosts : SettingCopy::Users;
    const bool otherTookOver =
        isUsers ? !chart.StyleSetSelector && chart.UserChangesToDefaultSet : chart.StyleSetSelector != 0;
    if (otherTookOver && ViewingStyle(chart, other) == preview)
        ViewingStyle(chart, other) = settings->ViewingStyle;
    chart.MonochromeSymbols = settings->MonochromeSymbols;
    chart.RefreshAfterUserChange();
}
