// The first page: titles, and what concerns the chart as a whole. Each type of chart has its own template
// with the controls that it needs.
#include "dialogs/CustomizePages.h"
#include "dialogs/SettingRows.h"
#include "graph2d/interact/MenuRows.h"

namespace {

enum Control {
    GridInFrontCheck = 1557,
    PrecisionRadios = 1560,
    MainTitleEdit = 1600,
    SubtitleEdit = 1601,
    TableGroup = 1607,
    TableSubsetsGroup = 1608,
};

int OfferAnnotations(const RBaseEnt &chart)
{
    const int offer = chart.MenuItemSettings.Annotations;
    return offer == NotOffered || chart.AllowAnnotations ? offer : int(Greyed);
}

template <int MenuOffers::*Setting> int OfferTable(const RBaseEnt &chart)
{
    return chart.ObjectType == QCGRAPH && chart.GraphTableEnabled ? Offered<Setting>(chart) : int(NotOffered);
}

constexpr SettingRow commonRows[] = {
    {1568, 4, Single<&ChartRecord::GraphBorderStyle>, Offered<&MenuOffers::BorderStyle>, 1692},
    {1101, 3, InStyleSet<&StyleSet::ViewingStyle>, Offered<&MenuOffers::ViewingStyle>, 1688},
    {1086, 3, InStyleSet<&StyleSet::FontSizeSetting>, Offered<&MenuOffers::FontSize>, 1689},
    {1610, 0, Single<&ChartRecord::FixedFontSize>, Offered<&MenuOffers::FixedFont>},
    {1609, 0, InStyleSet<&StyleSet::ShowAnnotations>, OfferAnnotations},
    {1613, 0, Single<&ChartRecord::TablesShown>, Offered<&MenuOffers::TableAnnotations>},
    {PrecisionRadios, 8, InStyleSet<&StyleSet::NumericPrecision>, Offered<&MenuOffers::Precision>, 1690},
};
constexpr SettingRow graph2DRows[] = {
    {1540, 4, InPlotSet<&PlotSet::GridLines>, Offered<&MenuOffers::GridLines>, 1691},
    {GridInFrontCheck, 0, InPlotSet<&PlotSet::GridInFront>, Offered<&MenuOffers::GridInFront>},
    {1106, 3, InStyleSet<&StyleSet::GraphTableDisplay>, OfferTable<&MenuOffers::GraphTable>, TableGroup},
    {1111, 2, InPlotSet<&PlotSet::TableAllSubsets>, OfferTable<&MenuOffers::WhatToTable>, TableSubsetsGroup},
};

class CPropPgGeneral : public ChartPage {
public:
    CPropPgGeneral(int templateId, RBaseEnt &chart, std::span<const SettingRow> typeRows)
        : ChartPage(templateId, chart), rows(typeRows)
    {
    }

protected:
    void OnInit() override
    {
        OfferControls(*this, Chart, commonRows);
        OfferControls(*this, Chart, rows);
        for (int decimals = 4; decimals <= 7; ++decimals) {
            if (decimals > Chart.MaxPrecisionOffered)
                ShowControl(PrecisionRadios + decimals, false);
        }
    }
    void OnEnter() override
    {
        SetText(MainTitleEdit, Chart.MainTitle);
        SetText(SubtitleEdit, Chart.Subtitle);
        ShowSettings(*this, Chart, commonRows);
        ShowSettings(*this, Chart, rows);
    }
    bool OnLeave() override
    {
        Chart.MainTitle = GetText(MainTitleEdit);
        Chart.Subtitle = GetText(SubtitleEdit);
        TakeSettings(*this, Chart, commonRows);
        TakeSettings(*this, Chart, rows);
        FinishUserChange(Chart);
        return true;
    }

private:
    const std::span<const SettingRow> rows;
};

} // namespace

std::unique_ptr<DialogPage> MakeGeneralPage(RBaseEnt &chart)
{
    switch (chart.ObjectType) {
    case QCPIECHART:
        return std::make_unique<CPropPgGeneral>(143, chart, std::span<const SettingRow>());
    case QCSGRAPH3D:
        return std::make_unique<CPropPgGeneral>(146, chart, std::span<const SettingRow>());
    default:
        return std::make_unique<CPropPgGeneral>(137, chart, graph2DRows);
    }
}
