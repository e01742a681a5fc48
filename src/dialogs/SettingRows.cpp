#include "dialogs/SettingRows.h"

#include <algorithm>

namespace {

void OfferControl(ControlPanel &page, int id, int offer)
{
    if (offer == NotOffered)
        page.ShowControl(id, false);
    else if (offer == Greyed)
        page.EnableControl(id, false);
}

} // namespace

void OfferControls(ControlPanel &page, const RBaseEnt &chart, std::span<const SettingRow> rows)
{
    for (const SettingRow &row : rows) {
        const int offer = row.Offer ? row.Offer(chart) : int(Shown);
        for (int i = 0; i < std::max(row.Radios, 1); ++i)
            OfferControl(page, row.Control + i, offer);
        if (offer == NotOffered)
            page.ShowControl(row.Group, false);
    }
}

void ShowSettings(ControlPanel &page, RBaseEnt &chart, std::span<const SettingRow> rows)
{
    for (const SettingRow &row : rows) {
        const int value = row.Setting(chart, SettingCopy::InEffect);
        if (!row.Radios)
            page.SetChecked(row.Control, value != 0);
        for (int i = 0; i < row.Radios; ++i)
            page.SetChecked(row.Control + i, i == value);
    }
}

void TakeSettings(const ControlPanel &page, RBaseEnt &chart, std::span<const SettingRow> rows)
{
    for (const SettingRow &row : rows) {
        if (!page.HasControl(row.Control))
            continue;
        const int before = row.Setting(chart, SettingCopy::InEffect);
        const bool isChecked = page.IsChecked(row.Control);
        int value = before;
        if (row.Radios)
            value = page.CheckedRadio(row.Control, row.Radios);
        else if (isChecked != (before != 0))
            value = isChecked;
        ChangeSetting(chart, row.Setting, value >= 0 ? value : before);
    }
}
