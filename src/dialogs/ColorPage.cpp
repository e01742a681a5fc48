// The colours of the chart's frame and areas, and ready-made looks. Both change the chart at once.
#include "chart/HelpTopics.h"
#include "dialogs/CustomizePages.h"
#include "dialogs/Pages.h"
#include "dialogs/SettingRows.h"
#include "dialogs/Swatches.h"
#include "platform/kernel/Resources.h"
#include "types/graph3d/SGraph3D.h"

#include <array>

namespace {

enum Control {
    AttributeRadios = 201,
    QuickStyleGroup = 1686,
    BitmapGradientCheck = 1701,
    QuickStyleRadios = 419,
};
constexpr int QuickStyles = 12;

// In the order of the radio buttons.
constexpr COLORREF ColorSet::*attributes[] = {
    &ColorSet::DeskForeColor,      &ColorSet::DeskBackColor,  &ColorSet::ShadowColor,
    &ColorSet::GraphForeColor,     &ColorSet::GraphBackColor, &ColorSet::TableAreaForeColor,
    &ColorSet::TableAreaBackColor,
};
constexpr size_t Attributes = std::size(attributes);
enum PlaneAttributes : size_t { Floor = 5, Walls = 6 }; // of a 3-D chart, in place of the table's

constexpr HelpTopics helpTopics = {120, 210, 290, 518};

class CPropPgColor : public ChartPage {
public:
    explicit CPropPgColor(RBaseEnt &chart) : ChartPage(142, chart), solid(dynamic_cast<SGraph3D *>(&chart)) {}

protected:
    void OnInit() override;
    void OnEnter() override;
    bool OnLeave() override;
    void OnControl(int id, ControlEvent event) override;
    bool OnKey(int id, int key) override { return swatches.AnswerKey(id, key); }

private:
    ColorSet &UsedColors(StyleSet &style) const
    {
        return Chart.WorkingStyle.ViewingStyle ? style.MonochromeColors : style.ChartColors;
    }
    void ReadColors(const ColorSet &from);
    void WriteColors(ColorSet &to) const;
    void ShowAttribute();
    void ChooseQuickStyle(int style);

    SGraph3D *const solid; // null for the other types
    ColorSwatches swatches{*this};
    std::array<COLORREF, Attributes> colors{};
};

void CPropPgColor::OnInit()
{
    for (int table : {5, 6})
        EnableControl(AttributeRadios + table, Chart.ObjectType == QCGRAPH || solid);
    if (solid) {
        SetText(AttributeRadios + int(Floor), LoadString(62201));
        SetText(AttributeRadios + int(Walls), LoadString(62202));
    }
    SetText(BitmapGradientCheck, LoadString(62243));
    constexpr int rows[] = {1713, 1712, 1711}, rowTexts[] = {62253, 62252, 62251};
    constexpr int borderTexts[] = {62247, 62248, 62250, 62249};
    for (int i = 0; i < 3; ++i)
        SetText(rows[i], LoadString(rowTexts[i]));
    for (int i = 0; i < QuickStyles; ++i)
        SetText(QuickStyleRadios + i, LoadString(borderTexts[i % 4]));

    const MenuOffers &offers = Chart.MenuItemSettings;
    for (int i = 0; i < QuickStyles; ++i)
        OfferControl(*this, QuickStyleRadios + i, offers.QuickStyles);
    if (offers.QuickStyles == NotOffered)
        ShowControl(QuickStyleGroup, false);
    if (offers.QuickStyles == Greyed)
        OfferControl(*this, BitmapGradientCheck, offers.BitmapGradientStyles ? Greyed : NotOffered);
    SetHelpTopic(helpTopics.Of(Chart.ObjectType));
}

void CPropPgColor::OnEnter()
{
    swatches.Show(Chart.AttributeSwatches);
    SetChecked(BitmapGradientCheck, Chart.BitmapGradientStyles);
    for (int i = 0; i < QuickStyles; ++i)
        SetChecked(QuickStyleRadios + i, Chart.QuickStyle == i + 1);
    ReadColors(UsedColors(Chart.WorkingStyle));
    for (int i = 0; i < int(Attributes); ++i)
        SetChecked(AttributeRadios + i, i == 0);
    ShowAttribute();
}

void CPropPgColor::ReadColors(const ColorSet &from)
{
    for (size_t i = 0; i < Attributes; ++i)
        colors[i] = from.*attributes[i];
    if (solid) {
        colors[Floor] = solid->FloorColor3D;
        colors[Walls] = solid->WallColor3D;
    }
}

void CPropPgColor::WriteColors(ColorSet &to) const
{
    for (size_t i = 0; i < (solid ? size_t(Floor) : Attributes); ++i)
        to.*attributes[i] = colors[i];
    if (solid) {
        solid->FloorColor3D = colors[Floor];
        solid->WallColor3D = colors[Walls];
    }
}

void CPropPgColor::ShowAttribute()
{
    const int attribute = CheckedRadio(AttributeRadios, int(Attributes));
    if (attribute >= 0)
        swatches.Mark(colors[size_t(attribute)]);
}

// Quick styles set the host's colours, whoever chose them.
void CPropPgColor::ChooseQuickStyle(int style)
{
    Commit([&] {
        Chart.SetQuickStyle(style);
        StyleSet &kept = KeptStyleSet(Chart);
        kept.ChartColors = Chart.DefaultStyleSet.ChartColors;
        ReadColors(UsedColors(kept));
    });
    ShowAttribute();
}

void CPropPgColor::OnControl(int id, ControlEvent event)
{
    const int attribute = CheckedRadio(AttributeRadios, int(Attributes));
    if (const std::optional<COLORREF> color = swatches.Answer(id, event)) {
        if (attribute < 0 || colors[size_t(attribute)] == *color)
            return;
        colors[size_t(attribute)] = *color;
        Commit([this] { WriteColors(UsedColors(KeptStyleSet(Chart))); });
        return;
    }
    if (event != ControlEvent::Clicked)
        return;
    if (id >= AttributeRadios && id < AttributeRadios + int(Attributes)) {
        ShowAttribute();
    } else if (id == BitmapGradientCheck) {
        Chart.BitmapGradientStyles = IsChecked(id);
        ChooseQuickStyle(Chart.QuickStyle);
    } else if (id >= QuickStyleRadios && id < QuickStyleRadios + QuickStyles) {
        ChooseQuickStyle(id - QuickStyleRadios + 1);
    }
}

bool CPropPgColor::OnLeave()
{
    Commit([this] {
        Chart.AttributeSwatches = swatches.Colors();
        WriteColors(UsedColors(KeptStyleSet(Chart)));
    });
    return true;
}

} // namespace

std::unique_ptr<DialogPage> MakeColorPage(RBaseEnt &chart)
{
    return MakePage<CPropPgColor>(chart);
}
