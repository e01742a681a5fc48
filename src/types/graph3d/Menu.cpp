// The pop-up menu of a 3-D chart.
#include "chart/menu/CommonRows.h"
#include "types/graph3d/BoxRanges.h"
#include "types/graph3d/SolidSettings.h"
#include "types/graph3d/Surface.h"

namespace {

// The ranges lie close together: the increments end at 53080, right before the next command. A
// further value in one of them would collide with its neighbour.
constexpr int RotationIncrementCommand = 53071; // + 0-9, as RotationIncrement
constexpr int RotationAnimationCommand = 53081;
constexpr int BoundingBoxCommand = 53082;    // + 0-2, as BoundingBoxMode
constexpr int RotationDetailCommand = 53085; // + 0-2, as RotationDetail
constexpr int ContourMapCommand = 53088;     // + 0-4, as Contour2D
constexpr int ShadingStyleCommand = 53093;   // + 0-1, as ShadingStyle

// The cast is unchecked. It holds because these rows are handed out by SGraph3D::MenuRows, so the
// rules are asked about such a chart.
const SGraph3D &Solid(const RBaseEnt &chart)
{
    return static_cast<const SGraph3D &>(chart);
}

// Ties a menu row to one member of SGraph3D, given as a member pointer.
template <auto Field> constexpr MenuChoice SingleChoice = Choice<Single<Field, SGraph3D>>;

// True if the chart is in one of the listed modes. An empty list would give false.
template <int... PolyModes> bool Shows(const RBaseEnt &chart)
{
    return ((Solid(chart).PolyMode == PolyModes) || ...);
}

// Viewing style: only scattered points have symbols

int OfferSymbolStyles(const RBaseEnt &chart)
{
    // The opposite of OfferPlainStyles: the two submenus share a title, and this keeps them from
    // appearing together. The casts to int give both branches of the condition one type.
    return Shows<Scatter>(chart) ? Offered<&MenuOffers::ViewingStyle>(chart) : int(NotOffered);
}
int OfferPlainStyles(const RBaseEnt &chart)
{
    return Shows<Scatter>(chart) ? int(NotOffered) : Offered<&MenuOffers::ViewingStyle>(chart);
}

// Only scattered points have labels.
int OfferDataLabels(const RBaseEnt &chart)
{
    // Two conditions have to hold: the chart shows scattered points, and the usual rule with
    // DataLabelType3D agrees.
    return Shows<Scatter>(chart)
               ? OfferedWhile<&MenuOffers::DataLabels, &SGraph3D::DataLabelType3D, SGraph3D>(chart)
               : int(NotOffered);
}

// Grid and box

constexpr MenuChoice gridChoice = Choice<InPlotSet3D<&PlotSet3D::GridLineControl3D>>;
// The value of a row is what GridLineControl3D receives and equals the offset of its command.
// LineAnnotations.cpp reads 0 as both directions, 1 as Y only and 2 as X only, so the order must
// stay.
constexpr MenuRow gridRows[] = {
    MenuEntry(61999, GridLinesCommand, gridChoice, 0),
    MenuEntry(62000, GridLinesCommand + 1, gridChoice, 1),
    MenuEntry(62001, GridLinesCommand + 2, gridChoice, 2),
    MenuEntry(62002, GridLinesCommand + 3, gridChoice, 3),
};
constexpr MenuChoice boxChoice = SingleChoice<&SGraph3D::BoundingBoxMode>;
// Same order as ShowsBox in Image.cpp reads the values: 0 while the box moves, 1 always, 2 not at
// all.
constexpr MenuRow boxRows[] = {
    MenuEntry(62169, BoundingBoxCommand, boxChoice, 0),
    MenuEntry(62170, BoundingBoxCommand + 1, boxChoice, 1),
    MenuEntry(62171, BoundingBoxCommand + 2, boxChoice, 2),
};

// Rotation

constexpr MenuRow IncrementRow(int increment)
{
    // The texts are numbered in sequence like the commands: increment 7 has text 62181 and command
    // 53078.
    constexpr int firstText = 62174;
    return MenuEntry(firstText + increment, RotationIncrementCommand + increment,
                     SingleChoice<&SGraph3D::RotationIncrement>, increment);
}
constexpr MenuRow incrementRows[] = {
    IncrementRow(0), IncrementRow(1), IncrementRow(2), IncrementRow(3), IncrementRow(4),
    IncrementRow(5), IncrementRow(6), IncrementRow(7), IncrementRow(8), IncrementRow(9),
};
// Scattered points have no wires.
int OfferWires(const RBaseEnt &chart)
{
    // Guards just the first row of the details; the other two remain for scattered points.
    return Shows<Scatter>(chart) ? NotOffered : Shown;
}
constexpr MenuChoice detailChoice = SingleChoice<&SGraph3D::RotationDetail>;
constexpr MenuRow detailRows[] = {
    MenuEntry(62185, RotationDetailCommand, detailChoice, 0, OfferWires),
    MenuEntry(62186, RotationDetailCommand + 1, detailChoice, 1),
    MenuEntry(62187, RotationDetailCommand + 2, detailChoice, 2),
};
// One rule for the switch and both rotation submenus, so that they come and go together.
constexpr OfferRule OfferRotation =
    OfferedWhile<&MenuOffers::Rotation, &SGraph3D::AllowRotationAnimation, SGraph3D>;

// Plotting method and shading

constexpr OfferRule OfferMethods =
    OfferedWhile<&MenuOffers::PlotMethod, &SGraph3D::AllowMethodChange, SGraph3D>;

// A method is offered only if the chart is in one of the listed modes and the host's flag for that
// method is set.
template <int MethodOffers3D::*Method, int... PolyModes> int OfferMethod(const RBaseEnt &chart)
{
    return Shows<PolyModes...>(chart) && Solid(chart).MethodMenuFlags3D.*Method ? Shown : NotOffered;
}
constexpr MenuRow MethodRow(int text, int method, OfferRule offer)
{
    // The command carries the method as its offset, and the same number goes into
    // PlottingMethod3D.
    return MenuEntry(text, PlottingMethodCommand + method, Choice<InPlotSet3D<&PlotSet3D::PlottingMethod3D>>,
                     method, offer);
}
// Listed wherever Surface is, so that a chart waiting for its next build already has the menu of a
// surface.
constexpr int FirstBuild = SurfaceAtNextBuild;
// The first three rows are for scattered points, the others for polygons, so a chart sees one
// group or the other. Bars have neither contours nor pixels, and polygons of the host have no
// contours.
constexpr MenuRow methodRows[] = {
    MethodRow(62017, 0, OfferMethod<&MethodOffers3D::Point, Scatter>),
    MethodRow(62014, 1, OfferMethod<&MethodOffers3D::Line, Scatter>),
    MethodRow(62027, 2, OfferMethod<&MethodOffers3D::PointsLine, Scatter>),
    MethodRow(62148, WireFrame,
              OfferMethod<&MethodOffers3D::WireFrame, FirstBuild, Surface, Bars, HostPolygons>),
    MethodRow(62149, PlainSurface,
              OfferMethod<&MethodOffers3D::Surface, FirstBuild, Surface, Bars, HostPolygons>),
    MethodRow(62150, ShadedSurface,
              OfferMethod<&MethodOffers3D::Shading, FirstBuild, Surface, Bars, HostPolygons>),
    MethodRow(62151, ContouredSurface, OfferMethod<&MethodOffers3D::Contouring, FirstBuild, Surface>),
    MethodRow(62152, Pixels, OfferMethod<&MethodOffers3D::Pixels, FirstBuild, Surface, HostPolygons>),
};
// Scattered points have nothing to shade; other modes follow the rule of the method submenu.
int OfferShading(const RBaseEnt &chart)
{
    return Shows<Scatter>(chart) ? int(NotOffered) : OfferMethods(chart);
}
constexpr MenuChoice shadingChoice = SingleChoice<&SGraph3D::ShadingStyle>;
constexpr MenuRow shadingRows[] = {
    MenuEntry(62189, ShadingStyleCommand, shadingChoice, 0),
    MenuEntry(62190, ShadingStyleCommand + 1, shadingChoice, 1),
};

// Contours

int OfferContourMap(const RBaseEnt &chart)
{
    // Bars and polygons of the host get no contour map, in line with the row for contouring above.
    return Shows<FirstBuild, Surface>(chart)
               ? OfferedWhile<&MenuOffers::Contour2D, &SGraph3D::ContourMenuAllowed, SGraph3D>(chart)
               : int(NotOffered);
}
constexpr MenuRow ContourRow(int map)
{
    // Map 3 has text 62195 and command 53091.
    constexpr int firstText = 62192;
    return MenuEntry(firstText + map, ContourMapCommand + map, SingleChoice<&SGraph3D::Contour2D>, map);
}
constexpr MenuRow contourRows[] = {ContourRow(0), ContourRow(1), ContourRow(2), ContourRow(3), ContourRow(4)};

// Customisation: a modal sheet would have to wait for a box that turns.
int OfferCustomize(const RBaseEnt &chart)
{
    // Asked first, so that an entry that is not offered stays away instead of turning grey.
    // Greying needs both a modal dialog and a turning box; it is decided each time the rule is
    // asked.
    const int offer = CustomizeEntry.Offer(chart);
    return offer != NotOffered && chart.ModalDialogMode && Solid(chart).RotationAnimating ? int(Greyed)
                                                                                          : offer;
}

// The order here is the order on the screen. HostEntries marks the four places where the host's
// own entries can stand, numbered from 0. A submenu whose rule says NotOffered drops out, so rows
// for different modes can stand side by side.
constexpr MenuRow menuRows[] = {
    HostEntries(0),
    Submenu(ViewingStyleTitle, ViewingStyleRows, OfferSymbolStyles),
    Submenu(ViewingStyleTitle, PlainStyleRows, OfferPlainStyles),
    BorderStyleMenu,
    FontSizeMenu,
    LegendMenu,
    LegendSwitch,
    PrecisionMenu,
    MenuSwitch(62055, DataLabelsCommand, Choice<InPlotSet3D<&PlotSet3D::ShowDataLabels3D>>, OfferDataLabels),
    Submenu(62038, gridRows, Offered<&MenuOffers::GridLines>),
    Submenu(62172, boxRows, Offered<&MenuOffers::BoundingBox>),
    TableAnnotationsSwitch,
    AnnotationsSwitch,
    MenuSwitch(62173, RotationAnimationCommand, SingleChoice<&SGraph3D::RotationAnimation>, OfferRotation),
    Submenu(62184, incrementRows, OfferRotation),
    Submenu(62188, detailRows, OfferRotation),
    Submenu(62036, methodRows, OfferMethods),
    Submenu(62191, shadingRows, OfferShading),
    Submenu(62197, contourRows, OfferContourMap),
    HostEntries(1),
    MenuLine(Offered<&MenuOffers::Separator>),
    HostEntries(2),
    MaximizeEntry,
    MenuEntry(CustomizeEntry.Text, CustomizeCommand, CustomizeAction, 0, OfferCustomize),
    ExportEntry,
    RowsInPlace(HelpRows, OfferHelpEntry),
    HostEntries(3),
};

} // namespace

// The span points at a constant array that lasts as long as the program, so callers may keep it.
std::span<const MenuRow> SGraph3D::MenuRows() const
{
    return menuRows;
}
