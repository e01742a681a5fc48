// The pop-up menu of a pie.
#include "chart/menu/CommonRows.h"
#include "types/pie/PieSettings.h"

namespace {

constexpr MenuChoice labelTypeChoice = Choice<InPieSet<&PieSet::DataLabelType>>;
constexpr MenuRow labelTypeRows[] = {
    MenuEntry(62070, DataLabelTypeCommand, labelTypeChoice, 0),
    MenuEntry(62071, DataLabelTypeCommand + 1, labelTypeChoice, 1),
};

// Text and command both count up with the percentage: GroupRow(3) has text 62075 and
// GroupPercentCommand + 3. The texts for 0 to 5 end at 62077, and 62078 already names a submenu,
// so a row for 6 would need another numbering.
constexpr MenuRow GroupRow(int percent)
{
    constexpr int firstText = 62072;
    return MenuEntry(firstText + percent, GroupPercentCommand + percent,
                     Choice<InPieSet<&PieSet::GroupPercent>>, percent);
}
constexpr MenuRow groupRows[] = {GroupRow(0), GroupRow(1), GroupRow(2),
                                 GroupRow(3), GroupRow(4), GroupRow(5)};

constexpr MenuRow menuRows[] = {
    HostEntries(0),
    PlainStyleMenu,
    BorderStyleMenu,
    FontSizeMenu,
    LegendMenu,
    LegendSwitch,
    PrecisionMenu,
    DataShadowsMenu,
    Submenu(62078, labelTypeRows, Offered<&MenuOffers::DataLabelType>),
    Submenu(62079, groupRows, Offered<&MenuOffers::GroupPercent>),
    TableAnnotationsSwitch,
    RowsInPlace(LastRows),
};

} // namespace

// The rows are constants with static storage, so the span stays valid after the call.
std::span<const MenuRow> PieChart::MenuRows() const
{
    return menuRows;
}
