// Controls that each show and change one setting of the chart: pages are tables of them.
#pragma once

#include "chart/menu/MenuRow.h"
#include "platform/user/Dialog.h"

#include <span>

struct SettingRow {
    int Control; // a check box, or the first of the radio buttons that stand for the values from 0
    int Radios;  // how many; 0 for a check box
    UserSetting Setting;
    OfferRule Offer = nullptr; // as for the pop-up menu; greyed: the user only sees it
    int Group = 0;             // the frame that goes with the radio buttons
};

void OfferControl(ControlPanel &page, int id, int offer);

// Pages differ in the controls that they have; rows without one are passed over.
void OfferControls(ControlPanel &page, const RBaseEnt &chart, std::span<const SettingRow> rows);
void ShowSettings(ControlPanel &page, RBaseEnt &chart, std::span<const SettingRow> rows);
// Writes what the user has changed.
void TakeSettings(const ControlPanel &page, RBaseEnt &chart, std::span<const SettingRow> rows);
