// The first page: titles, and what concerns the chart as a whole. Each type of chart has its own template
// with the controls that it needs.
#include "dialogs/CustomizePages.h"
#include "dialogs/Pages.h"
#include "dialogs/SettingRows.h"
#include "graph2d/interact/MenuRows.h"
#include "platform/kernel/Characters.h"
#include "platform/kernel/Resources.h"
#include "types/graph3d/SolidSettings.h"
#include "types/pie/PieSettings.h"
#include "types/polar/PolarLayout.h"

namespace {

enum Control {
    MainTitleEdit = 1600,
    SubtitleEdit = 1601,
    DecimalsRadios = 1560,
    GridRadios = 1540, // both directions, the first, the second, none
    GridInFrontCheck = 1557,
};

// What the host does not have, or does not want the user to switch, he still sees.
int GreyedUnless(int condition, int offer)
{
    return condition || offer == NotOffered ? offer : int(Greyed);
}
int OfferAnnotations(const RBaseEnt &chart)
{
    return GreyedUnless(chart.AllowAnnotations, chart.MenuItemSettings.Annotations);
}
int OfferAnimation(const RBaseEnt &chart)
{
    return GreyedUnless(static_cast<const SGraph3D &>(chart).AllowRotationAnimation,
                        chart.MenuItemSettings.Rotation);
}
template <int MenuOffers::*Setting> int OfferTable(const RBaseEnt &chart)
{
    return chart.ObjectType == QCGRAPH && chart.GraphTableEnabled ? Offered<Setting>(chart) : int(NotOffered);
}

// A character set that the host has named decides how it gets a typed text, whatever its other texts are in.
std::string TypedForHost(const RBaseEnt &chart, const std::string &text, std::optional<int> charSet)
{
    constexpr int lastUnnamed = 1; // 0 and 1 leave it to the system
    const int named = charSet.value_or(chart.ChartCharset);
    const std::string likeOthers = ForHost(chart, text, charSet);
    if (named <= lastUnnamed || chart.TextsInPage)
        return likeOthers;
    const std::string inPage = ToHostText(likeOthers, {named, true});
    // Between texts in UTF-8, some bytes of a code page would be read as such.
    return Readable(chart, inPage, charSet) == text ? inPage : likeOthers;
}

constexpr SettingRow commonRows[] = {
    {1568, 4, Single<&ChartRecord::GraphBorderStyle>, Offered<&MenuOffers::BorderStyle>, 1692},
    {1101, 3, InStyleSet<&StyleSet::ViewingStyle>, Offered<&MenuOffers::ViewingStyle>, 1688},
    {1086, 3, InStyleSet<&StyleSet::FontSizeSetting>, Offered<&MenuOffers::FontSize>, 1689},
    {1610, 0, Single<&ChartRecord::FixedFontSize>, Offered<&MenuOffers::FixedFont>},
    {1609, 0, InStyleSet<&StyleSet::ShowAnnotations>, OfferAnnotations},
    {1613, 0, Single<&ChartRecord::TablesShown>, Offered<&MenuOffers::TableAnnotations>},
    {DecimalsRadios, 8, InStyleSet<&StyleSet::NumericPrecision>, Offered<&MenuOffers::Precision>, 1690},
};
constexpr SettingRow graphRows[] = {
    {GridRadios, 4, InPlotSet<&PlotSet::GridLines>, Offered<&MenuOffers::GridLines>, 1691},
    {GridInFrontCheck, 0, InPlotSet<&PlotSet::GridInFront>, Offered<&MenuOffers::GridInFront>},
    {1106, 3, InStyleSet<&StyleSet::GraphTableDisplay>, OfferTable<&MenuOffers::GraphTable>, 1607},
    {1111, 2, InPlotSet<&PlotSet::TableAllSubsets>, OfferTable<&MenuOffers::WhatToTable>, 1608},
};
constexpr SettingRow pieRows[] = {
    {1090, 2, InPieSet<&PieSet::DataLabelType>, Offered<&MenuOffers::DataLabelType>, 1694},
    {1574, 6, InPieSet<&PieSet::GroupPercent>, Offered<&MenuOffers::GroupPercent>, 1695},
    {1685, 3, InStyleSet<&StyleSet::DataShadows>, Offered<&MenuOffers::DataShadows>, 1693},
};
constexpr SettingRow solidRows[] = {
    {GridRadios, 4, InPlotSet3D<&PlotSet3D::GridLineControl3D>, Offered<&MenuOffers::GridLines>, 1691},
    {1624, 0, Single<&Graph3DRecord::RotationAnimation, SGraph3D>, OfferAnimation},
    {1617, 3, Single<&Graph3DRecord::BoundingBoxMode, SGraph3D>, Offered<&MenuOffers::BoundingBox>, 1696},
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
        constexpr int alwaysOffered = 3, mostDecimals = 7;
        for (int i = std::clamp(Chart.MaxPrecisionOffered, alwaysOffered, mostDecimals) + 1;
             i <= mostDecimals; ++i)
            ShowControl(DecimalsRadios + i, false);
        if (Chart.ObjectType == QCPGRAPH)
            NamePolarGrid(IsSmith(static_cast<const BaseGrph &>(Chart).PolarMode));
    }
    void OnEnter() override
    {
        SetText(MainTitleEdit, ReadableMainTitle(Chart));
        SetText(SubtitleEdit, Readable(Chart, Chart.Subtitle));
        ShowSettings(*this, Chart, commonRows);
        ShowSettings(*this, Chart, rows);
    }
    bool OnLeave() override
    {
        Commit([this] {
            TakeTitle(MainTitleEdit, Chart.MainTitle, OwnCharSetOfMainTitle(Chart));
            TakeTitle(SubtitleEdit, Chart.Subtitle);
            TakeSettings(*this, Chart, commonRows);
            TakeSettings(*this, Chart, rows);
        });
        return true;
    }

private:
    void TakeTitle(int edit, std::string &title, std::optional<int> charSet = std::nullopt)
    {
        constexpr size_t longest = 255; // as hosts may set it
        if (IsChanged(edit))
            title = TypedForHost(Chart, std::string(CutText(GetText(edit), longest)), charSet);
    }
    // Its grid runs along degrees and radius, or along the rings of a Smith chart.
    void NamePolarGrid(bool isSmith)
    {
        SetText(GridRadios + 1, isSmith ? "R" : "D");
        SetText(GridRadios + 2, isSmith ? "X" : "R");
        SetText(GridInFrontCheck, LoadString(isSmith ? 62128 : 62127));
    }

    const std::span<const SettingRow> rows;
};

} // namespace

std::unique_ptr<DialogPage> MakeGeneralPage(RBaseEnt &chart)
{
    switch (chart.ObjectType) {
    case QCPIECHART:
        return std::make_unique<CPropPgGeneral>(143, chart, pieRows);
    case QCSGRAPH3D:
        return std::make_unique<CPropPgGeneral>(146, chart, solidRows);
    default:
        return std::make_unique<CPropPgGeneral>(137, chart, graphRows);
    }
}
