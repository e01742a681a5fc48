/*
 * Goes through tables in which a row ties a check box, or a run of radio buttons with consecutive
 * ids, to one setting of the chart. The value is the place in the run: with Control 1500 and 3
 * Radios, value 2 checks control 1502.
 */
#include "dialogs/SettingRows.h"

#include <algorithm>

void OfferControl(ControlPanel &page, int id, int offer)
{
    if (offer == NotOffered)
        page.ShowControl(id, false);
    else if (offer == Greyed)
        page.EnableControl(id, false);
}

void OfferControls(ControlPanel &page, const RBaseEnt &chart, std::span<const SettingRow> rows)
{
    for (const SettingRow &row : rows) {
        const int offer = row.Offer ? row.Offer(chart) : int(Shown);
        // A check box has 0 Radios but is still one control.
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
        // A row left alone is skipped, even if its setting has changed elsewhere meanwhile.
        if (!page.IsChanged(row.Control, std::max(row.Radios, 1)))
            continue;
        ChangeSetting(chart, row.Setting,
                      row.Radios ? page.CheckedRadio(row.Control, row.Radios) : page.IsChecked(row.Control));
    }
}
