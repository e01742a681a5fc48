// Settings that the user may change, through the pop-up menu and the pages of the customisation sheet. Most
// exist three times: as the host set them, as the user did, and as they are in effect. Drawing reads the last
// copy; ReinitializeCustoms fills it from one of the others.
#pragma once

#include "chart/RBaseEnt.h"

enum class SettingCopy { InEffect, Hosts, Users };

// Finds a copy of one setting; a setting that exists once gives the same place for each.
using UserSetting = int &(*)(RBaseEnt &chart, SettingCopy copy);

template <class Set> constexpr Set &CopyOf(Set &inEffect, Set &hosts, Set &users, SettingCopy copy)
{
    return copy == SettingCopy::InEffect ? inEffect : copy == SettingCopy::Hosts ? hosts : users;
}

template <int StyleSet::*Field> int &InStyleSet(RBaseEnt &chart, SettingCopy copy)
{
    return CopyOf(chart.WorkingStyle, chart.DefaultStyleSet, chart.CustomStyleSet, copy).*Field;
}

// A setting without copies, of the type of charts that has it.
template <auto Field, class Chart = RBaseEnt> int &Single(RBaseEnt &chart, SettingCopy)
{
    return static_cast<Chart &>(chart).*Field;
}

// Every change of a setting with copies, by menu or dialog, begins here: it finds the copy that keeps it, the
// host's or the user's own, and lets the chart follow that copy from now on. The copy that takes the place of
// the other begins as that one is, so that all else stays as the user sees it.
SettingCopy BeginUserChange(RBaseEnt &chart);

// Whether the next change takes the place of the user's settings: they are in effect, but changes go to the
// host's.
bool EndsUsersSettings(const RBaseEnt &chart);

// The set that keeps changes, for settings that are no numbers.
StyleSet &StyleSetForChanges(RBaseEnt &chart);

// Sets the copy in effect and the one that keeps changes.
void ChangeSetting(RBaseEnt &chart, UserSetting setting, int value);

// A look of the host's (RBaseEnt::SetQuickStyle) also gives its colours to the set that keeps changes.
void ChangeQuickStyle(RBaseEnt &chart, int style);

// After changes: takes them into effect, and builds and shows the image. False: the host destroyed the chart
// meanwhile.
bool FinishUserChange(RBaseEnt &chart);
