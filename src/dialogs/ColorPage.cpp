// The colours of the chart's frame and areas, and ready-made looks. Both change the chart at once.
#include "chart/HelpTopics.h"
#include "dialogs/CustomizePages.h"
#include "dialogs/Pages.h"
#include "dialogs/SettingRows.h"
#include "dialogs/Swatches.h"
#include "platform/kernel/Resources.h"
#include "types/graph3d/SGraph3D.h"

namespace {

enum Control {
    // Id of the first button of the group. The others follow without a gap, in the order of
    // attributes.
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
constexpr int Attributes = int(std::size(attributes));
constexpr int Floor = 5, Walls = 6; // of a 3-D chart, in place of the table's

constexpr HelpTopics helpTopics = {120, 210, 290, 518};

class CPropPgColor : public ChartPage {
public:
    explicit CPropPgColor(RBaseEnt &chart) : ChartPage(142, chart), solid(dynamic_cast<SGraph3D *>(&chart)) {}

protected:
    void OnInit() override;
    void OnEnter() override;
    bool WritesAtOnce() const override { return true; }
    bool OnLeave() override;
    void OnControl(int id, ControlEvent event) override;
    bool OnKey(int id, int key) override { return swatches.AnswerKey(id, key); }
    // Copies both colour sets, so the user's colours survive whichever of them ViewingStyle
    // selects.
    void KeepUsersSettings() override
    {
        Chart.DefaultStyleSet.MonochromeColors = Chart.CustomStyleSet.MonochromeColors;
        Chart.DefaultStyleSet.ChartColors = Chart.CustomStyleSet.ChartColors;
    }

private:
    // The colour that a radio button stands for, in a set of styles; floor and walls are in none.
    COLORREF &ColorOf(int attribute, StyleSet &style) const;
    void ShowAttribute();
    void ChooseQuickStyle(int style);

    SGraph3D *const solid; // null for the other types
    ColorSwatches swatches{*this};
};

void CPropPgColor::OnInit()
{
    // The last two attributes belong to the table of a QCGRAPH or to the floor and walls of a 3-D
    // chart. For other types they have no use.
    for (int table : {5, 6})
        EnableControl(AttributeRadios + table, Chart.ObjectType == QCGRAPH || solid);
    if (solid) {
        SetText(AttributeRadios + Floor, LoadString(62201));
        SetText(AttributeRadios + Walls, LoadString(62202));
    }
    SetText(BitmapGradientCheck, LoadString(62243));
    constexpr int rows[] = {1713, 1712, 1711}, rowTexts[] = {62253, 62252, 62251};
    constexpr int borderTexts[] = {62247, 62248, 62250, 62249};
    for (int i = 0; i < 3; ++i)
        SetText(rows[i], LoadString(rowTexts[i]));
    // The four border texts repeat three times over the twelve styles: index 6 gets text 6 % 4 =
    // 2.
    for (int i = 0; i < QuickStyles; ++i)
        SetText(QuickStyleRadios + i, LoadString(borderTexts[i % 4]));

    const MenuOffers &offers = Chart.MenuItemSettings;
    for (int i = 0; i < QuickStyles; ++i)
        OfferControl(*this, QuickStyleRadios + i, offers.QuickStyles);
    if (offers.QuickStyles == NotOffered)
        ShowControl(QuickStyleGroup, false);
    // The check follows greyed styles. It is greyed with them if it has an offer of its own, and
    // otherwise not offered.
    if (offers.QuickStyles == Greyed)
        OfferControl(*this, BitmapGradientCheck, offers.BitmapGradientStyles ? Greyed : NotOffered);
    SetHelpTopic(helpTopics.Of(Chart.ObjectType));
}

void CPropPgColor::OnEnter()
{
    swatches.Show(Chart.AttributeSwatches);
    SetChecked(BitmapGradientCheck, Chart.BitmapGradientStyles);
    // QuickStyle counts from 1, so 0 leaves all the buttons unchecked.
    for (int i = 0; i < QuickStyles; ++i)
        SetChecked(QuickStyleRadios + i, Chart.QuickStyle == i + 1);
    // Each visit starts with the first attribute. This must precede ShowAttribute, which asks the
    // buttons which colour to mark.
    for (int i = 0; i < Attributes; ++i)
        SetChecked(AttributeRadios + i, i == 0);
    ShowAttribute();
}

// Returns a reference, so the same choice serves for reading from WorkingStyle and for writing
// into the set that keeps changes. The attribute must be a valid index; callers rule out -1 first.
COLORREF &CPropPgColor::ColorOf(int attribute, StyleSet &style) const
{
    if (solid && attribute >= Floor)
        return attribute == Floor ? solid->FloorColor3D : solid->WallColor3D;
    // WorkingStyle decides even when another set is passed in. A change thus lands in the same
    // kind of colours that the page shows.
    ColorSet &colors = Chart.WorkingStyle.ViewingStyle ? style.MonochromeColors : style.ChartColors;
    return colors.*attributes[attribute];
}

void CPropPgColor::ShowAttribute()
{
    const int attribute = CheckedRadio(AttributeRadios, Attributes);
    if (attribute >= 0)
        swatches.Mark(ColorOf(attribute, Chart.WorkingStyle));
}

void CPropPgColor::ChooseQuickStyle(int style)
{
    Commit([&] { ChangeQuickStyle(Chart, style); });
    // The new style may have changed the colour of the chosen attribute, so the mark is set again.
    ShowAttribute();
}

void CPropPgColor::OnControl(int id, ControlEvent event)
{
    const int attribute = CheckedRadio(AttributeRadios, Attributes);
    // The swatches are asked first, and a colour from them ends the matter even when no attribute
    // is checked.
    if (const std::optional<COLORREF> color = swatches.Answer(id, event)) {
        // Picking the colour already in effect commits nothing. StyleSetForChanges is called
        // inside Commit, after KeepUsersSettings has had its chance to save the old colours.
        if (attribute >= 0 && ColorOf(attribute, Chart.WorkingStyle) != *color)
            Commit([&] { ColorOf(attribute, StyleSetForChanges(Chart)) = *color; });
        return;
    }
    if (event != ControlEvent::Clicked)
        return;
    if (id >= AttributeRadios && id < AttributeRadios + Attributes) {
        ShowAttribute();
    } else if (id == BitmapGradientCheck) {
        // The flag is written before the current style is applied again, so that ChangeQuickStyle
        // finds the new value in the chart.
        Chart.BitmapGradientStyles = IsChecked(id);
        ChooseQuickStyle(Chart.QuickStyle);
    } else if (id >= QuickStyleRadios && id < QuickStyleRadios + QuickStyles) {
        // Turns the id into a style from 1: 419 gives 1 and 430 gives 12.
        ChooseQuickStyle(id - QuickStyleRadios + 1);
    }
}

bool CPropPgColor::OnLeave()
{
    // The chosen colours are in the chart already; what remains is the row of swatches, which
    // OnEnter shows again.
    Commit([this] { Chart.AttributeSwatches = swatches.Colors(); });
    return true;
}

} // namespace

std::unique_ptr<DialogPage> MakeColorPage(RBaseEnt &chart)
{
    return MakePage<CPropPgColor>(chart);
}
