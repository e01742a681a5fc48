// Lines through the points of each subset: joined, as steps, or as sticks down to the base line.
#include "graph2d/plot/Lines.h"

#include "chart/draw/DataPoints.h"
#include "graph2d/plot/LineCorners.h"

namespace {

// The colour of shadows, of the marks' filling, and of pens that are asked only for their width
// and dashes.
constexpr COLORREF Black = 0;

// Collects the places of a line and draws them in as few pieces as its colours allow.
template <class At> class LinePath {
public:
    // The corners need the width and dashes of the pen before it is selected, so one in black
    // serves: the colour is settled only when a piece is drawn. The line type has to stay the same
    // for the life of the path.
    LinePath(BaseGrph &target, const PlotCall &call, int type)
        : chart(target), dc(call.Target), lineType(type), corners(target.LineTypePen(type, Black))
    {
    }

    // Ends the piece before the gap and puts down the first corner of the next. The colour stays
    // open until a segment follows.
    void Start(At place)
    {
        // Also forgets a lone corner: one place alone draws nothing but is cleared all the same.
        Draw();
        corners.Add(place);
    }
    void Add(At place, COLORREF segmentColor)
    {
        // A piece has one colour. When it changes, the piece so far is drawn and the next begins
        // at its last corner, so the line stays connected: with A-B in red and C in blue, A-B is
        // drawn, then B-C is collected. With a single corner there is no segment yet, and the new
        // colour is simply taken.
        if (corners.Count() > 1 && segmentColor != color)
            Start(End());
        // Only after Start, which draws the earlier piece in the old colour.
        color = segmentColor;
        corners.Add(place);
    }
    void Draw()
    {
        // Selected here and not earlier, as symbols drawn while the corners were collected may
        // have left another pen in the context.
        if (corners.Count() > 1)
            chart.SelectCachedPen(dc, lineType, 0, color);
        corners.Draw(dc);
    }
    // Needs a corner in the path, whose column the range is in. It doesn't split the piece at a
    // new colour, so it suits only lines of one colour, as in DrawPieces.
    void AddRange(int top, int bottom, int64_t length, COLORREF rangeColor)
    {
        color = rangeColor;
        corners.AddRange(top, bottom, length);
    }
    At End() const { return corners.End(); }

private:
    BaseGrph &chart;
    DeviceContext &dc;
    const int lineType;
    COLORREF color = Black;
    LineCorners<At> corners;
};

// Symbols on the middles of the line's segments, to tell the lines of a monochrome chart apart.
void DrawSymbolsAlong(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset,
                      const LineRules &rules)
{
    const Extent half = chart.SubsetSymbolSize();
    // One spacing for the whole line, asked in the order of its segments.
    SymbolSpacing spacing(chart.SubsetSymbolSpacing());
    LineWalk line(chart, call, subset, rules);
    while (line.Next()) {
        POINT from = PlaceOf(line.Previous), to = PlaceOf(line.Point());
        // A stick has its middle between tip and foot and needs no neighbour, so gaps don't matter
        // to it. A step gets the symbol on its level part: from (10,40) to (30,80), the end
        // becomes (30,40).
        if (rules.Form == LineForm::Sticks)
            from = line.Points().Map.Foot(to);
        else if (!line.Joined)
            continue;
        else if (rules.Form == LineForm::Steps)
            to.y = from.y;
        const POINT middle = Middle(from, to);
        if (spacing.Takes(middle))
            DrawSubsetSymbol(chart, call, subset, middle, half, subset.Color);
    }
}

template <class At>
void DrawUnbrokenLine(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset, int shadowOffset,
                      std::optional<Extent> loneSymbol)
{
    // Takes all places at once, without looking for gaps or for colours of single points.
    std::vector<At> places = SubsetPoints(chart, call, subset).AllPlaces<At>();
    for (At &place : places) {
        place.x += shadowOffset;
        place.y += shadowOffset;
    }
    const COLORREF color = shadowOffset ? Black : subset.Color;
    // A single place gives no segment, so without the symbol the subset would be invisible.
    if (places.size() == 1 && loneSymbol)
        DrawSubsetSymbol(chart, call, subset, {int(places[0].x), int(places[0].y)}, *loneSymbol, color);
    // After the symbol, which selects a pen of its own, and before DrawPath, which reads width and
    // dashes from the selected pen.
    chart.SelectCachedPen(call.Target, int(chart.SubsetLineTypes[subset.Subset]), 0, color);
    DrawPath(call.Target, std::span<const At>(places));
}

// Sticks that stand on one place. Those that others cover are left out: of one colour, the longest on each
// side of the base remains.
class StickColumn {
public:
    StickColumn(BaseGrph &target, DeviceContext &context, int type)
        : chart(target), dc(context), lineType(type), isDashed(Pen{type}.IsDashed())
    {
    }

    // Expects sticks of one foot in succession: another foot draws and empties the column. What is
    // kept stays in drawing order, so later colours lie on top.
    void Add(POINT tip, POINT foot, COLORREF color)
    {
        if (!sticks.empty() && (sticks[0].Foot.x != foot.x || sticks[0].Foot.y != foot.y))
            Draw();
        Stick stick = {tip, foot, color};
        // Covered by one of its colour, if nothing else has been drawn over that.
        for (auto other = sticks.rbegin(); other != sticks.rend() && other->Color == color; ++other) {
            if (other->Covers(stick)) {
                ++other->Count;
                return;
            }
        }
        // The new stick is drawn later, so it hides shorter ones of whatever colour. It inherits
        // the counts of its own colour only: red sticks of 10, 20 and 30 leave one of 30 with a
        // count of 3.
        std::erase_if(sticks, [&](const Stick &other) {
            const bool covered = stick.Covers(other);
            stick.Count += covered && other.Color == color ? other.Count : 0;
            return covered;
        });
        sticks.push_back(stick);
    }
    void Draw()
    {
        // The fifth stick of a colour is the first to turn the line solid.
        constexpr int withoutGaps = 4; // the dashes of so many fill the gaps of each other
        for (const Stick &stick : sticks) {
            const Pen pen = chart.SelectCachedPen(dc, lineType, 0, stick.Color);
            // Replaces the dashed pen just selected, at the same width but at least one pixel.
            if (isDashed && stick.Count > withoutGaps)
                chart.SelectCachedPen(dc, Pen::Solid, std::max(pen.Width, 1), stick.Color);
            const POINT ends[] = {stick.Tip, stick.Foot};
            dc.Polyline(ends);
        }
        sticks.clear();
    }

private:
    struct Stick {
        POINT Tip, Foot;
        COLORREF Color;
        int Count = 1; // of those that it stands for

        // Compares the signed distances from the foot, which has to be the same for both. 30
        // covers 20 and -30 covers -20, but -30 doesn't cover 20, as that lies on the other side
        // of the base. Both directions must agree.
        bool Covers(const Stick &other) const
        {
            const auto covers = [](int length, int otherLength) {
                return otherLength >= 0 ? length >= otherLength : length <= otherLength;
            };
            return covers(Tip.x - Foot.x, other.Tip.x - other.Foot.x) &&
                   covers(Tip.y - Foot.y, other.Tip.y - other.Foot.y);
        }
    };

    BaseGrph &chart;
    DeviceContext &dc;
    const int lineType;
    const bool isDashed;
    std::vector<Stick> sticks;
};

template <class At>
void DrawSticks(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset, const LineRules &rules,
                int shadowOffset)
{
    const int lineType = int(chart.SubsetLineTypes[subset.Subset]);
    StickColumn column(chart, call.Target, lineType);
    LineWalk line(chart, call, subset, rules);
    while (line.Next()) {
        At tip = line.PlaceOn<At>();
        // The foot comes from the place without shadow, and both ends are then moved alike, so the
        // shadow keeps the length of the stick.
        POINT foot = line.Points().Map.Foot(PlaceOf(line.Point()));
        for (auto *end : {&tip.x, &tip.y})
            *end += shadowOffset;
        for (auto *end : {&foot.x, &foot.y})
            *end += shadowOffset;
        const COLORREF own = subset.OwnColors ? chart.PointColors[line.Point().Cell] : subset.Color;
        const COLORREF color = shadowOffset ? Black : own;
        if constexpr (std::is_same_v<At, POINT>) {
            column.Add(tip, foot, color);
        } else { // around a centre each has a direction of its own
            chart.SelectCachedPen(call.Target, lineType, 0, color);
            const At ends[] = {tip, {double(foot.x), double(foot.y)}};
            call.Target.Polyline(ends);
        }
    }
    // The last column has no successor that would draw it. On a curve nothing was collected, and
    // this does nothing.
    column.Draw();
}

// A line that may have gaps and several colours.
template <class At>
void DrawPieces(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset, const LineRules &rules,
                int shadowOffset, std::optional<Extent> loneSymbol)
{
    LineWalk line(chart, call, subset, rules);
    LinePath<At> path(chart, call, int(chart.SubsetLineTypes[subset.Subset]));
    const auto moved = [&]<class Place>(Place place) {
        return Place{place.x + shadowOffset, place.y + shadowOffset};
    };
    const auto colorOf = [&](const PlottedPoint &point) {
        return shadowOffset ? Black : subset.OwnColors ? chart.PointColors[point.Cell] : subset.Color;
    };
    // A crowd is drawn as one range in one colour, so subsets with colours of their own go
    // without.
    std::optional<Crowds> crowds;
    if (!subset.OwnColors)
        crowds.emplace(chart, subset, line.Points());
    // Tells whether the last point started a piece that no segment has continued. With point 1, a
    // gap, and 2 joined to 3, the symbol of 1 is drawn on reaching 2, and 2 gets none because 3
    // joins it. False at first, so nothing is shown before the first point.
    bool alone = false; // no line has reached the last point yet
    const auto showLonePoint = [&](const PlottedPoint &point) {
        if (alone && loneSymbol)
            DrawSubsetSymbol(chart, call, subset, moved(PlaceOf(point)), *loneSymbol, colorOf(point));
    };

    while (line.Next()) {
        const At place = moved(line.PlaceOn<At>());
        if (line.Joined) {
            // A segment takes its colour from the point at its start or at its end, as the chart
            // says.
            const COLORREF color = colorOf(chart.SegmentColorFromStart ? line.Previous : line.Point());
            // Goes level to the new x first, then up or down: from (10,40) to (30,80) by way of
            // (30,40). The end of the path is already moved by the shadow offset, so it isn't
            // added again.
            if (rules.Form == LineForm::Steps)
                path.Add({place.x, path.End().y}, color);
            path.Add(place, color);
            alone = false;
        } else {
            showLonePoint(line.Previous);
            path.Start(place);
            alone = true;
        }
        // After the point itself has been added, because the range continues from the last corner
        // of the path.
        if (const auto crowd = crowds ? line.Pass(*crowds) : std::nullopt)
            path.AddRange(crowd->Top + shadowOffset, crowd->Bottom + shadowOffset, crowd->Length,
                          colorOf(line.Point()));
    }
    // The last point has no successor that would find it alone; after the walk it is the previous
    // one.
    showLonePoint(line.Previous);
    path.Draw();
}

// The caller must have selected the pen, whose width and dashes decide which corners can go.
template <class At> void DrawCorners(DeviceContext &dc, std::span<const At> places)
{
    LineCorners<At> corners(dc.State().Pen);
    for (const At &place : places)
        corners.Add(place);
    corners.Draw(dc);
}

// Limits and averages that a histogram shows: one value, as a line from bottom to top.
void DrawValueLine(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset, int shadowOffset)
{
    const AxisScale &scale = chart.LeftAxis[0];
    const RECT &graph = chart.GraphRect;
    const double value = chart.YAt(chart.Cell(subset.Subset, 0));
    // Distance from the start of the first class, counted in classes. From 10 in steps of 5, the
    // value 20 gives 2 and so 2.5 on the axis, the border of the second and third class.
    const double classes =
        ((scale.Log ? std::log10(value) : value) - scale.SavedMin) / chart.HistogramBinWidth;
    // The first class reaches half its width to either side of 1.
    const double x = (0.5 + classes - chart.XDrawn.Min) * chart.XDrawn.UnitsPerValue + graph.left;
    // Written as a negation so that it also turns away NaN, as from the logarithm of a negative
    // value, before the conversion to int.
    if (!(x >= graph.left && x <= graph.right))
        return;
    const POINT line[] = {{TruncToInt(x) + shadowOffset, graph.bottom + shadowOffset},
                          {TruncToInt(x) + shadowOffset, graph.top + shadowOffset}};
    chart.SelectCachedPen(call.Target, int(chart.SubsetLineTypes[subset.Subset]), 0,
                          shadowOffset ? Black : subset.Color);
    call.Target.Polyline(line);
    if (!shadowOffset && chart.SymbolsTellSubsetsApart())
        DrawSubsetSymbol(chart, call, subset, Middle(line[0], line[1]), chart.SubsetSymbolSize(),
                         subset.Color);
}

// The lines of one plotting call. Those in outline rules lie with the first subset on top.
class LinePlot {
public:
    LinePlot(BaseGrph &target, const PlotCall &plotCall, const LineRules &lineRules)
        : chart(target), call(plotCall), rules(lineRules)
    {
        // A histogram shows its flat subsets as value lines, even if they are on the right axis;
        // the other subsets of that axis are left out. Without a histogram all are ordinary lines.
        for (const PlottedSubset &subset : chart.SubsetsToPlot(call, MonochromeRule::LineTypes)) {
            const uint32_t number = uint32_t(subset.Subset);
            if (chart.HistogramMode && chart.FlatSubsets.Contains(number))
                valueLines.push_back(subset);
            else if (!chart.HistogramMode || !chart.RightAxisSubsetLists[0].Contains(number))
                subsets.push_back(subset);
        }
    }

    void Draw()
    {
        if (!chart.HistogramMode)
            Record();
        // Shadows of all subsets come before the first line, so none falls on a line. Symbols and
        // labels follow when all lines are there, so no line crosses them.
        const StyleSet &style = chart.WorkingStyle;
        if (chart.DataShadowsAllowed && style.ViewingStyle == InColor && style.DataShadows)
            DrawLines(LineShadowOffset(chart));
        DrawLines(0);
        for (size_t i = 0; chart.SymbolsTellSubsetsApart() && i < subsets.size(); ++i)
            DrawSymbolsAlong(chart, call, Layer(i), rules);
        for (size_t i = 0; chart.HasDataLabels() && i < subsets.size(); ++i)
            LabelPoints(chart, call, Layer(i), rules.Points);
    }

private:
    // The subsets from the lowest to the one on top.
    const PlottedSubset &Layer(size_t i) const
    {
        // In outline rules three subsets are drawn as 2, 1, 0, which leaves the first on top.
        // Lines, symbols and labels all go through here to agree on the order.
        return subsets[rules.Points == PointRules::Outlines ? subsets.size() - 1 - i : i];
    }

    void Record()
    {
        DataMarks marks = {.MarkerSize = chart.ComputeMarkerSize(0.003f)};
        for (const PlottedSubset &subset : subsets) {
            AddHotSpots(chart, call, marks, subset, rules.Points);
            BlockLabels(chart, call, marks, subset, rules);
        }
    }

    void DrawLines(int shadowOffset)
    {
        const bool marked = chart.WorkingStyle.MarkDataPoints != 0;
        // Where every point gets a mark, a lone one needs no symbol to be seen.
        const auto loneSymbol = marked ? std::nullopt : std::optional(chart.SubsetSymbolSize());
        for (const PlottedSubset &subset : valueLines)
            DrawValueLine(chart, call, subset, shadowOffset);
        for (size_t i = 0; i < subsets.size(); ++i) {
            const PlottedSubset &subset = Layer(i);
            DrawLine(chart, call, subset, rules, shadowOffset, loneSymbol);
            // Directly after the line of its subset, so that the subsets above cover the marks
            // too.
            if (marked && !shadowOffset && !chart.HistogramMode)
                MarkPoints(chart, call, subset, rules.Points);
        }
    }

    BaseGrph &chart;
    // Only referred to: the call has to outlive the plot.
    const PlotCall &call;
    const LineRules rules;
    std::vector<PlottedSubset> subsets;
    std::vector<PlottedSubset> valueLines;
};

// One polyline per subset is much faster than a walk from point to point, but cannot show gaps, point colours
// or hours that are left out.
bool AreUnbroken(const BaseGrph &chart, const PlotCall &call)
{
    constexpr int mostPoints = 32000, mostWithWideLines = 1000;
    // The negated comparison also refuses a NaN as the longest gap.
    if (chart.DailyWindowMode || !chart.PointColors.IsEmpty() || chart.HistogramMode ||
        chart.BreakLineAtNulls || !(chart.MaxXGap >= NoGap) || call.Partial)
        return false;
    const auto isWide = [&chart](uint32_t subset) {
        const uint32_t type = chart.SubsetLineTypes[int(subset)];
        return type >= 5 && type != 12 && type != 13;
    };
    const NCUIntArray &subsets = chart.VisibleAxisSubsets[size_t(call.Position)];
    // One wide line lowers the limit for all: 1500 points pass with narrow lines only, but not if
    // a single subset is wide. A comparison isn't held to either limit.
    const int limit = std::any_of(subsets.begin(), subsets.end(), isWide) ? mostWithWideLines : mostPoints;
    return call.Comparison || (!chart.TargetImageSize.Width && call.Points.GetSize() <= limit);
}

} // namespace

void BaseGrph::PlotLine(const PlotCall &call, LineForm form)
{
    // Steps and sticks need the walk. PlotPolylines sets up its own tools, so this returns before
    // any are made here.
    if (form == LineForm::Joined && AreUnbroken(*this, call))
        return PlotPolylines(*this, call);
    const PlotTools tools(*this, call.Target);
    // Needs a second subset, because ReferenceHasGap looks into subset 1 while subset 0 is drawn.
    const bool stations = XZeroPad && SubsetCount > 1;
    LinePlot(*this, call, {.Form = form, .ConfirmsGaps = stations}).Draw();
}

void PlotPolylines(BaseGrph &chart, const PlotCall &call)
{
    const PlotTools tools(chart, call.Target);
    LinePlot(chart, call, {.Points = PointRules::Outlines}).Draw();
}

// Leaves its pen and brush selected. Whoever goes on with a line has to select the pen again.
void DrawSubsetSymbol(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset, POINT place,
                      Extent half, COLORREF color)
{
    chart.SelectCachedPen(call.Target, 0, chart.LineWidths.Thin, color);
    chart.SelectCachedBrush(call.Target, color);
    RBaseEnt::DrawPointSymbol(call.Target, int(chart.SubsetPointTypes[subset.Subset]), place, half, color);
}

// The caller owns the spacing, so it carries on from one path to the next. Paths of fewer than two
// places have no segment and get no symbol.
void DrawSymbolsOnPath(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset,
                       std::span<const POINT> path, SymbolSpacing &spacing, Extent half, COLORREF color)
{
    for (size_t i = 1; i < path.size(); ++i) {
        const POINT middle = Middle(path[i - 1], path[i]);
        if (spacing.Takes(middle))
            DrawSubsetSymbol(chart, call, subset, middle, half, color);
    }
}

void DrawPath(DeviceContext &dc, std::span<const POINT> places)
{
    DrawCorners(dc, places);
}

void DrawPath(DeviceContext &dc, std::span<const RealPoint> curve)
{
    DrawCorners(dc, curve);
}

int LineShadowOffset(const BaseGrph &chart)
{
    // Never 0, because the drawing functions take an offset of 0 for the line itself and anything
    // else for its shadow. A thin width of 1 gives 1, one of 6 gives 3.
    return std::max(1, chart.LineWidths.Thin / 2);
}

void DrawLine(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset, const LineRules &rules,
              int shadowOffset, std::optional<Extent> loneSymbol)
{
    // Lines around a centre are curves.
    const bool isCurve = chart.ObjectType == QCPGRAPH;
    // Asked before the outline rules, so sticks remain sticks under those as well.
    if (rules.Form == LineForm::Sticks) {
        const auto draw = isCurve ? DrawSticks<RealPoint> : DrawSticks<POINT>;
        draw(chart, call, subset, rules, shadowOffset);
    } else if (rules.Points == PointRules::Outlines) {
        const auto draw = isCurve ? DrawUnbrokenLine<RealPoint> : DrawUnbrokenLine<POINT>;
        draw(chart, call, subset, shadowOffset, loneSymbol);
    } else {
        const auto draw = isCurve ? DrawPieces<RealPoint> : DrawPieces<POINT>;
        draw(chart, call, subset, rules, shadowOffset, loneSymbol);
    }
}

void BlockLabels(BaseGrph &chart, const PlotCall &call, DataMarks &marks, const PlottedSubset &subset,
                 const LineRules &rules)
{
    if (!chart.LabelBlockingSubsets[subset.Subset])
        return;
    const Extent marker = marks.MarkerSize;
    LineWalk line(chart, call, subset, rules);
    while (line.Next()) {
        const POINT from = PlaceOf(line.Previous), to = PlaceOf(line.Point());
        if (rules.Form == LineForm::Sticks) {
            chart.BlockLabelsAlongLine(call, marks, to, line.Points().Map.Foot(to));
        } else if (!line.Joined) {
            continue;
        } else if (rules.Form == LineForm::Steps) {
            const auto [left, right] = std::minmax(from.x, to.x);
            const auto [top, bottom] = std::minmax(from.y, to.y);
            // Two boxes per step, one around each part. From (10,40) to (30,80) with a marker of 3
            // by 3, they are 10,37 to 30,43 and 27,40 to 33,80.
            chart.LabelOccupancy.Add({left, from.y - marker.Height, right, from.y + marker.Height});
            chart.LabelOccupancy.Add({to.x - marker.Width, top, to.x + marker.Width, bottom});
        } else if (rules.Points != PointRules::Symbols || from.x != to.x) {
            chart.BlockLabelsAlongLine(call, marks, from, to);
        }
    }
}

void AddHotSpots(BaseGrph &chart, const PlotCall &call, DataMarks &marks, const PlottedSubset &subset,
                 PointRules rules)
{
    if (!chart.DataHotSpots || !chart.DataHotSpotsAllowed)
        return;
    for (PointWalk walk(chart, call, subset, rules); walk.Next();)
        chart.AddDataHotSpot(call, marks, subset, walk.Point);
}

void MarkPoints(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset, PointRules rules)
{
    const Extent half = chart.ComputeMarkerSize(0.003f);
    chart.SelectCachedBrush(call.Target, Black);
    for (PointWalk walk(chart, call, subset, rules); walk.Next();) {
        // Outlines are drawn in the colour of the subset throughout, and their marks follow them.
        const bool ownColor = subset.OwnColors && rules != PointRules::Outlines;
        const COLORREF color = ownColor ? chart.PointColors[walk.Point.Cell] : subset.Color;
        chart.SelectCachedPen(call.Target, Pen::Solid, 1, color);
        RBaseEnt::DrawPointSymbol(call.Target, RBaseEnt::SolidCircle, PlaceOf(walk.Point), half, color);
    }
}

void LabelPoints(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset, PointRules rules)
{
    const CharSize size = SelectDataLabelFont(chart, call.Target);
    const Extent gap = chart.ComputeMarkerSize(0.003f);
    for (PointWalk walk(chart, call, subset, rules); walk.Next();) {
        // Asked first, so that the text is only made for points that get a label.
        if (HasLabelAt(chart, call, PlaceOf(walk.Point)))
            DrawDataLabel(chart, call.Target, size, PlaceOf(walk.Point), gap,
                          DataLabel(chart.DataLabelsAllowed), chart.DataLabelText(call, subset, walk.Point));
    }
}

// Tells whether the reference subset, too, has a gap between the previous point and this one.
// Walks back from this point and measures from one reference value to the next. With a longest gap
// of 1, a previous x of 10 and this one at 14, reference values at 13, 12, 11 and 10 give false;
// with only 13 and 10, the distance of 3 gives true.
bool LineWalk::ReferenceHasGap() const
{
    constexpr int farthest = 20; // points looked at
    // The first subset is compared with the second, and all others with the first.
    const int reference = subsetIndex == 0 ? 1 : 0;
    double from = walk.Point.XValue;
    for (int i = walk.Index - 1; i >= std::max(walk.Index - farthest, 0); --i) {
        const int cell = chart.Cell(reference, int(points[i]));
        // Skipping leaves the start of the distance where it was, so missing values widen the gap.
        if (chart.YAt(cell) == chart.NullValue)
            continue;
        const double x = chart.PointIndexX ? i + 1 : chart.XAt(cell);
        // At or before the previous point: what remains is the stretch from there to the earliest
        // reference value in between.
        if (x <= walk.PreviousX)
            return from - walk.PreviousX > chart.MaxXGap;
        if (from - x > chart.MaxXGap)
            return true;
        from = x;
    }
    // The gap remains unconfirmed if the points looked at run out before the previous x is
    // reached.
    return false;
}
