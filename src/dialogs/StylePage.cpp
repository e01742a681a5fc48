// Colour, point symbol and line of each subset; of a pie's slices and of a surface the colours. Every choice
// changes the chart at once.
#include "chart/HelpTopics.h"
#include "dialogs/CustomizePages.h"
#include "dialogs/Pages.h"
#include "dialogs/Swatches.h"
#include "platform/kernel/Resources.h"
#include "types/graph3d/BoxRanges.h"
#include "types/graph3d/Legend.h"
#include "types/graph3d/SGraph3D.h"

namespace {

enum Control {
    ItemList = 1638,
    PointTypes = 1639,
    PointTypesLabel = 1641,
    LineTypes = 1640,
    LineTypesLabel = 1642,
};

// The index is the point type itself: DrawSamples passes it to DrawPointSymbol, and OnControl
// stores the selected row. Another order would put the names beside the wrong symbols.
constexpr const char *pointTypeNames[] = {
    "Plus",
    "Cross",
    "Circle",
    "Solid Circle",
    "Square",
    "Solid Square",
    "Diamond",
    "Solid Diamond",
    "Upward Triangle",
    "Solid Upward Triangle",
    "Downward Triangle",
    "Solid Downward Triangle",
};
// The row is not the type: the sixth row, at index 5, holds type 9. Lines are therefore selected
// and read by value, points by row.
constexpr struct {
    int Type;
    int PenStyle;
    int Width;
} lineTypes[] = {
    {0, Pen::Solid, 1},      {1, Pen::Dash, 1},   {2, Pen::Dot, 1},   {3, Pen::DashDot, 1},
    {4, Pen::DashDotDot, 1}, {9, Pen::Solid, 2},  {5, Pen::Solid, 3}, {10, Pen::Solid, 4},
    {6, Pen::Solid, 5},      {11, Pen::Solid, 6},
};

constexpr HelpTopics helpTopics = {121, 211, 291, 520};

// The selected row of ItemList is the item whose colour, symbol and line the other controls show
// and change. MethodOfColors decides what the rows are; ListItems and SurfaceColorOf both go by it
// and have to agree on the order of the rows.
class CProppg11 : public ChartPage {
public:
    explicit CProppg11(RBaseEnt &chart) : ChartPage(149, chart), solid(dynamic_cast<SGraph3D *>(&chart)) {}

protected:
    void OnInit() override;
    void OnEnter() override;
    bool WritesAtOnce() const override { return true; }
    bool OnLeave() override
    {
        // Swatches that the user changed by a double click are kept in this page until it is left;
        // here the chart receives them.
        CommitSingle([this] { Chart.SubsetSwatches = swatches.Colors(); });
        return true;
    }
    void OnControl(int id, ControlEvent event) override;
    bool OnKey(int id, int key) override { return swatches.AnswerKey(id, key); }

private:
    // Compared with PlottingMethod3D as numbers, so the order, from 0 to 4, has to stay.
    enum SurfaceMethod { WireFrame, PlainSurface, ShadedSurface, Pixels, ContouredSurface };

    // The surface of a 3-D chart has colours of its own, but for its contours.
    bool HasSurface() const { return solid && solid->PolyMode != Scatter; }
    // Filled bars have the colours of their subsets, as contours do.
    int MethodOfColors() const
    {
        // Charts without a surface count as ContouredSurface, which here stands for the colours of
        // the subsets. The other methods come up only when solid is set, which is why
        // SurfaceColorOf uses solid without testing it.
        const int method = HasSurface() ? solid->WorkingPlotSet3D.PlottingMethod3D : int(ContouredSurface);
        const bool isFilled = method == PlainSurface || method == ShadedSurface;
        return isFilled && solid->PolyMode == Bars ? int(ContouredSurface) : method;
    }
    // The bands of contour colours, which take the colours of the subsets; empty without them.
    std::vector<std::string> BandNames() const;
    // Slices and bands may be more than there are colours, which repeat then. 0 for other items.
    int CountOfRepeating() const;
    void ListItems();
    // Where the colour of an item is kept.
    COLORREF ColorOf(int item) const;
    void SetColor(int item, COLORREF color);
    COLORREF *SurfaceColorOf(int item) const;
    void ShowItem(int item);
    void DrawSamples(COLORREF color);

    SGraph3D *const solid; // null for the other types
    ColorSwatches swatches{*this};
};

void CProppg11::OnInit()
{
    const bool hasSymbols = Chart.ObjectType != QCPIECHART && !HasSurface();
    for (int id : {PointTypes, PointTypesLabel, LineTypes, LineTypesLabel})
        ShowControl(id, hasSymbols);
    std::vector<ListEntry> points, lines;
    for (const char *name : pointTypeNames)
        points.push_back({name, int(points.size())});
    // No name, since DrawSamples draws each line as a picture; the value is the type that the
    // chart stores.
    for (const auto &line : lineTypes)
        lines.push_back({"", line.Type});
    SetEntries(PointTypes, std::move(points));
    SetEntries(LineTypes, std::move(lines));
    SetHelpTopic(helpTopics.Of(Chart.ObjectType));
}

std::vector<std::string> CProppg11::BandNames() const
{
    if (solid)
        return HasSurface() && solid->WorkingPlotSet3D.PlottingMethod3D == ContouredSurface
                   ? BandTexts(*solid)
                   : std::vector<std::string>();
    std::vector<std::string> bands;
    if (const auto *graph = dynamic_cast<const BaseGrph *>(&Chart)) {
        for (int i = 0; i < graph->BehindBands.Bands.GetSize(); ++i)
            bands.push_back(graph->BehindBands.Bands.GetAt(i));
    }
    return bands;
}

int CProppg11::CountOfRepeating() const
{
    return Chart.ObjectType == QCPIECHART ? Chart.PointCount : int(BandNames().size());
}

void CProppg11::ListItems()
{
    const int method = MethodOfColors();
    const std::string wires = LoadString(62158), surface = LoadString(62159), pixels = LoadString(62160);
    // A pie has no surface and so comes out as ContouredSurface too; it has to be tested first, or
    // its slices would not be listed.
    if (Chart.ObjectType == QCPIECHART)
        SetEntries(ItemList, Chart.PointCount,
                   [this](int i) { return Readable(Chart, Chart.PointLabels.GetLabel(i)); });
    else if (method == WireFrame)
        SetEntries(ItemList, {{wires}});
    else if (method == PlainSurface)
        SetEntries(ItemList, {{surface}, {wires}});
    else if (method == ShadedSurface)
        SetEntries(ItemList, {{surface}});
    else if (method == Pixels)
        SetEntries(ItemList, {{pixels}});
    else if (const std::vector<std::string> bands = BandNames(); !bands.empty())
        SetEntries(ItemList, int(bands.size()), [bands](int i) { return bands[size_t(i)]; });
    else
        SetEntries(ItemList, Chart.SubsetCount,
                   [this](int i) { return Readable(Chart, Chart.SubsetLabels.GetLabel(i)); });
}

void CProppg11::OnEnter()
{
    // The swatches need their colours before ShowItem, which looks for the item's colour among
    // them to set the mark.
    swatches.Show(Chart.SubsetSwatches);
    // Read before ListItems replaces the entries, and selected again afterwards. The first row
    // stands in when nothing was selected or the new list is too short.
    const int item = Selected(ItemList);
    ListItems();
    Select(ItemList, item);
    if (Selected(ItemList) < 0)
        Select(ItemList, 0);
    ShowItem(Selected(ItemList));
}

COLORREF *CProppg11::SurfaceColorOf(int item) const
{
    switch (MethodOfColors()) {
    case WireFrame:
    case Pixels:
        return &solid->WireFrameColor;
    case PlainSurface:
        // Row 1 is the wires, which ListItems puts second.
        return item == 1 ? &solid->SurfaceLineColor : &solid->SurfaceColor;
    case ShadedSurface:
        return &solid->SurfaceColor;
    default:
        return nullptr;
    }
}

// A colour that the host left open is that of the subset.
COLORREF CProppg11::ColorOf(int item) const
{
    const COLORREF *own = SurfaceColorOf(item);
    if (own && *own != NoColor)
        return *own;
    return CountOfRepeating() ? Chart.SubsetColors.Repeated(item) : Chart.SubsetColors.GetAt(item);
}

void CProppg11::SetColor(int item, COLORREF color)
{
    COLORREF *own = SurfaceColorOf(item);
    // A surface colour that is NoColor stays so: the new colour goes to the subset list at the
    // same index, where ColorOf then finds it.
    if (!own || *own == NoColor) {
        // The other items keep theirs when the list grows.
        const int given = Chart.SubsetColors.GetSize(), count = CountOfRepeating();
        // The list grows during the loop, so Repeated(i) would wrap at another length each time; i
        // - given is an index that exists already, if there was a colour to begin with. With 2
        // colours and 5 slices, i runs through 2, 3, 4 and copies entries 0, 1, 2, the last of
        // them itself a copy of entry 0.
        for (int i = given; i < count; ++i)
            Chart.SubsetColors.Add(Chart.SubsetColors.Repeated(i - given));
        Chart.SubsetColors.SetAtGrow(item, color);
        if (solid)
            solid->NeedsReinitialize = 1; // the mesh keeps the colours of the subsets
        return;
    }
    *own = color;
    // DataPolygons holds the surface colour a second time, so the two change together.
    if (own == &solid->SurfaceColor)
        solid->DataPolygons.ListColor = color;
}

void CProppg11::ShowItem(int item)
{
    const COLORREF color = ColorOf(item);
    DrawSamples(color);
    swatches.Mark(color);
    Select(PointTypes, int(Chart.SubsetPointTypes.GetAt(item)));
    SelectValue(LineTypes, int(Chart.SubsetLineTypes.GetAt(item)));
    // Types 7 and 8, for instance, have no row; the first row is then shown, and the chart keeps
    // its value until the user picks a line.
    if (Selected(LineTypes) < 0)
        Select(LineTypes, 0);
}

// On the colour of the graph, where the user will see them.
void CProppg11::DrawSamples(COLORREF color)
{
    const COLORREF back = Chart.WorkingColors.GraphBackColor;
    const auto clear = [back](DeviceContext &dc, PictureSize size) {
        dc.FillRect({0, 0, size.Width, size.Height}, Brush::Solid(back == Transparent ? 0xFFFFFF : back));
    };
    for (int type = 0; type < int(std::size(pointTypeNames)); ++type) {
        SetPicture(PointTypes, type, {16, 16}, [&](DeviceContext &dc, PictureSize size) {
            clear(dc, size);
            dc.SelectPen({Pen::Solid, 1, color});
            dc.SelectBrush(Brush::Solid(color));
            const POINT center = {size.Width / 2, size.Height / 2};
            RBaseEnt::DrawPointSymbol(dc, type, center, {6, 6}, color);
        });
    }
    for (int i = 0; i < int(std::size(lineTypes)); ++i) {
        SetPicture(LineTypes, i, {100, 16}, [&](DeviceContext &dc, PictureSize size) {
            clear(dc, size);
            // Lets the cleared colour show in the gaps of dashed and dotted pens, which GDI would
            // otherwise fill with the background colour of the device context.
            dc.SetBkMode(TRANSPARENT);
            dc.SelectPen({lineTypes[i].PenStyle, lineTypes[i].Width, color});
            dc.MoveTo(0, size.Height / 2);
            dc.LineTo(size.Width, size.Height / 2);
        });
    }
}

void CProppg11::OnControl(int id, ControlEvent event)
{
    const int item = Selected(ItemList);
    // Asked even when no item is selected, because Answer also moves the mark and may open the
    // colour chooser.
    const std::optional<COLORREF> color = swatches.Answer(id, event);
    if (item < 0)
        return;
    if (color && *color != ColorOf(item)) {
        DrawSamples(*color);
        CommitSingle([&] { SetColor(item, *color); });
    }
    if (event != ControlEvent::Selected)
        return;
    if (id == ItemList)
        ShowItem(item);
    else if (id == PointTypes)
        CommitSingle([&] { Chart.SubsetPointTypes.SetAtGrow(item, uint32_t(Selected(id))); });
    else if (id == LineTypes)
        CommitSingle([&] { Chart.SubsetLineTypes.SetAtGrow(item, uint32_t(SelectedValue(id).value_or(0))); });
}

} // namespace

std::unique_ptr<DialogPage> MakeStylePage(RBaseEnt &chart)
{
    return MakePage<CProppg11>(chart);
}
