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
    int &users = ViewingStyle(chart, SettingCopy::Users); // may have begun as the host's was meanwhile
    if (chart.StyleSetSelector && users == preview)
        users = settings->ViewingStyle;
    chart.MonochromeSymbols = settings->MonochromeSymbols;
    chart.RefreshAfterUserChange();
}
