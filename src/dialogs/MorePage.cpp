// How a 3-D chart looks while it turns and when it stands still.
#include "dialogs/CustomizePages.h"
#include "dialogs/MethodNames.h"
#include "dialogs/Pages.h"
#include "dialogs/SettingRows.h"
#include "platform/kernel/Resources.h"
#include "types/graph3d/SolidSettings.h"

namespace {

enum Control {
    WireframeRadio = 1621,
    DetailGroup = 1697,
    IncrementLabel = 1698,
    Increments = 1620,
    ShadingGroup = 1637,
    ContourGroup = 1635,
    MethodLabel = 1636,
    MethodList = 1632,
    AltMethodLabel = 1634,
    AltMethodList = 1633,
};
constexpr int Scatter = 4; // of PolyMode; below 2 are surfaces

// The cast is not checked, so these offers may only be asked about a 3-D chart.
const SGraph3D &Solid(const RBaseEnt &chart)
{
    return static_cast<const SGraph3D &>(chart);
}
// Scatter has no shading; for the rest the buttons go with the host's offer of plotting methods,
// not with one of their own.
int OfferShading(const RBaseEnt &chart)
{
    return Solid(chart).PolyMode == Scatter ? int(NotOffered) : chart.MenuItemSettings.PlotMethod;
}
// Contours need PolyMode 0 or 1 and ContourMenuAllowed as well; if either is lacking, the host's
// menu setting does not count.
int OfferContour(const RBaseEnt &chart)
{
    const bool isPossible = Solid(chart).ContourMenuAllowed && Solid(chart).PolyMode < 2;
    return isPossible ? chart.MenuItemSettings.Contour2D : int(NotOffered);
}
int OfferMethods(const RBaseEnt &chart)
{
    return Solid(chart).AllowMethodChange ? chart.MenuItemSettings.PlotMethod : int(NotOffered);
}
// Needs a scatter chart with a nonzero AltMethodSubsetCount; OfferMethods then still hides the
// list when AllowMethodChange is off.
int OfferAltMethods(const RBaseEnt &chart)
{
    const bool isUsed = Solid(chart).PolyMode == Scatter && Solid(chart).AltMethodSubsetCount;
    return isUsed ? OfferMethods(chart) : int(NotOffered);
}

constexpr SettingRow settingRows[] = {
    {WireframeRadio, 3, Single<&Graph3DRecord::RotationDetail, SGraph3D>, Offered<&MenuOffers::Rotation>,
     DetailGroup},
    {1625, 2, Single<&Graph3DRecord::ShadingStyle, SGraph3D>, OfferShading, ShadingGroup},
    {1627, 5, Single<&Graph3DRecord::Contour2D, SGraph3D>, OfferContour, ContourGroup},
};

// Method is the value of the list entry and need not follow the order of the rows: Contouring is 4
// but stands before Pixels, which is 3.
struct MethodEntry {
    int Text;
    int Method; // as in PlotSet3D
    int MethodOffers3D::*Offer;
    bool OnMeshOnly = false; // of PolyMode 1
};
constexpr MethodEntry scatterMethods[] = {
    {61758, 0, &MethodOffers3D::Point},
    {61756, 1, &MethodOffers3D::Line},
    {61777, 2, &MethodOffers3D::PointsLine},
};
constexpr MethodEntry surfaceMethods[] = {
    {62153, 0, &MethodOffers3D::WireFrame},    {62154, 1, &MethodOffers3D::Surface},
    {62155, 2, &MethodOffers3D::Shading},      {62156, 4, &MethodOffers3D::Contouring, true},
    {62157, 3, &MethodOffers3D::Pixels, true},
};

class Proppg10 : public ChartPage {
public:
    explicit Proppg10(RBaseEnt &chart) : ChartPage(147, chart), solid(static_cast<SGraph3D &>(chart)) {}

protected:
    void OnInit() override
    {
        OfferControls(*this, Chart, settingRows);
        // Comes after OfferControls, which handles the same button: a scatter chart does not get
        // this choice, whatever the host offers.
        if (solid.PolyMode == Scatter)
            ShowControl(WireframeRadio, false);
        const int rotation = Chart.MenuItemSettings.Rotation;
        for (int id : {IncrementLabel, Increments})
            OfferControl(*this, id, rotation);
        for (int id : {MethodLabel, MethodList})
            OfferControl(*this, id, OfferMethods(Chart));
        for (int id : {AltMethodLabel, AltMethodList})
            OfferControl(*this, id, OfferAltMethods(Chart));

        // The value of an entry equals its position, 0 to 9, which is why OnEnter may select by
        // position while TakeChoice reads the value.
        constexpr int firstText = 62174, steps = 10;
        std::vector<ListEntry> increments;
        for (int i = 0; i < steps; ++i)
            increments.push_back({LoadString(firstText + i), i});
        SetEntries(Increments, std::move(increments));
    }
    // The method lists are filled on entering, not once in OnInit, so they follow the flags and
    // the PolyMode of the moment.
    void OnEnter() override
    {
        ShowSettings(*this, Chart, settingRows);
        Select(Increments, solid.RotationIncrement);
        ListMethods(MethodList, solid.WorkingPlotSet3D.PlottingMethod3D);
        ListMethods(AltMethodList, solid.WorkingPlotSet3D.AltPlottingMethod3D);
    }
    bool OnLeave() override
    {
        Commit([this] {
            TakeSettings(*this, Chart, settingRows);
            TakeChoice(Increments, Single<&Graph3DRecord::RotationIncrement, SGraph3D>);
            TakeChoice(MethodList, InPlotSet3D<&PlotSet3D::PlottingMethod3D>);
            TakeChoice(AltMethodList, InPlotSet3D<&PlotSet3D::AltPlottingMethod3D>);
        });
        return true;
    }

private:
    // Writes only if the user changed the list and it has a selection. A stored method that the
    // list does not offer thus survives a visit to the page.
    void TakeChoice(int id, UserSetting setting)
    {
        if (const std::optional<int> value = SelectedValue(id); value && IsChanged(id))
            ChangeSetting(solid, setting, *value);
    }
    // Both lists draw on the same table, chosen by PolyMode. With PolyMode 0, Contouring and
    // Pixels drop out even if MethodMenuFlags3D allows them; with 1 the flags alone decide.
    void ListMethods(int id, int method)
    {
        const std::span<const MethodEntry> methods =
            solid.PolyMode == Scatter ? std::span<const MethodEntry>(scatterMethods) : surfaceMethods;
        std::vector<ListEntry> entries;
        for (const MethodEntry &entry : methods) {
            if (solid.MethodMenuFlags3D.*entry.Offer && (!entry.OnMeshOnly || solid.PolyMode == 1))
                entries.push_back({LoadMethodName(entry.Text), entry.Method});
        }
        SetEntries(id, std::move(entries));
        SelectValue(id, method);
    }

    // The same object as Chart, under its own type.
    SGraph3D &solid;
};

} // namespace

std::unique_ptr<DialogPage> MakeMorePage(RBaseEnt &chart)
{
    return MakePage<Proppg10>(chart);
}
