// Bars from the base line to the value of each point: side by side or stacked, upright or lying. A histogram
// has one for each of its bins.
#include "graph2d/plot/BarLook.h"
#include "graph2d/plot/Silhouette.h"

namespace {

// The room of a point, in logical units across its bars, and how they share it.
struct Slot {
    double Half = 0;      // from the point to both ends
    double Step = 0;      // from one bar to the next
    double Thickness = 1; // of a bar
    int FirstPlace = 0;   // of the first bar of the call
    bool Crowded = false; // bars are a pixel wide and cover each other
};

class BarPlot {
public:
    BarPlot(BaseGrph &target, const PlotCall &plotCall)
        : chart(target), call(plotCall), band(target.AxisRects[size_t(plotCall.Position)]),
          lies(target.HorizontalBarMode != 0), stacked(TraitsOf(plotCall.Method).Stack == StackKind::Bars),
          alone(target.VisibleAxisSubsets[size_t(plotCall.Position)].GetSize() == 1),
          count(target.HistogramMode ? target.HistogramBins : plotCall.Points.GetSize()),
          subsets(FindSubsets()), slot(FindSlot()), joint(FindJoint()), look(target, plotCall, FindForm())
    {
        // Bars with colours of their own cannot be drawn together.
        const bool shapes = slot.Crowded && chart.PointColors.IsEmpty() && chart.PointHatchStyles.IsEmpty();
        for (size_t i = 0; i < subsets.size(); ++i) {
            const double unitsPerValue = subsets[i].Axes.XUnitsPerValue;
            const double place = stacked ? 0 : slot.FirstPlace + double(i);
            rows.push_back({.Subset = subsets[i],
                            .Points = SubsetPoints(chart, call, subsets[i]),
                            .Paint = look.PaintOf(subsets[i]),
                            .Offset = (place * slot.Step - slot.Half) / unitsPerValue,
                            .SlotWidth = 2 * slot.Half / unitsPerValue});
            if (shapes)
                rows.back().Shape = EmptyShape();
        }
    }

    // All bars of a point before those of the next: they cover shadows and sides of their neighbours.
    void Draw()
    {
        if (rows.empty())
            return;
        if (stacked)
            BeginStack();
        // A bar meets the one before it in its point; the only one of a point meets that of the last point,
        // and so does every bar where points are so close that their bars cover each other.
        int neighbour = NoBar;
        for (int i = 0; i < count; ++i) {
            int end = NoBar;
            for (size_t row = 0; row < rows.size(); ++row) {
                if (chart.DrawingAbortRequest)
                    return;
                int &before = slot.Crowded && !stacked ? rows[row].End : neighbour;
                end = DrawBar(row, i, before);
                if (!stacked)
                    before = end;
            }
            neighbour = stacked || alone ? end : NoBar;
        }
        if (rows[0].Shape)
            DrawShapes();
    }

private:
    static constexpr int NoBar = std::numeric_limits<int>::min();

    struct Row {
        const PlottedSubset &Subset;
        SubsetPoints Points;
        BarLook::Paint Paint;
        double Offset;                        // from a point to its bar, in the unit of the X scale
        double SlotWidth;                     // in the same unit
        int End = NoBar;                      // of its last bar, across the length
        std::optional<Silhouette> Shape = {}; // of its bars, when they are not drawn one by one
    };
    // What is done about the pixels that rounding leaves between a bar and the one before it.
    enum class Joint { None, Touch, OnePixel };
    // The places of both ends of a bar.
    struct Ends {
        POINT Base, Value;
    };

    std::vector<PlottedSubset> FindSubsets() const
    {
        const NCUIntArray &special = chart.SpecialSubsetLists[chart.VisibleAxes[call.Position]];
        std::vector<PlottedSubset> found;
        for (const PlottedSubset &subset : chart.SubsetsToPlot(call, MonochromeRule::Shades)) {
            const uint32_t number = uint32_t(subset.Subset);
            // Neither the totals of a stack nor the counts of a histogram hold these.
            const bool leftOut = chart.HistogramMode ? chart.FlatSubsets.Contains(number)
                                                     : stacked && special.Contains(number);
            if (!leftOut)
                found.push_back(subset);
        }
        return found;
    }

    Slot FindSlot() const
    {
        constexpr double narrowest = 0.75;  // a point spacing of two pixels
        constexpr float thinnest = 0.0004f; // in image widths
        constexpr double thinnestTimes = 3.25;
        double half = HalfBarSlot(chart);
        const auto drawnHalf = [&] { return DrawnHalfSlot(chart, half, chart.BarPixelWidth); };
        const RECT &graph = chart.GraphRect;
        const int room = lies ? graph.bottom - graph.top : graph.right - graph.left;
        Slot found = {};
        found.Crowded = drawnHalf() < narrowest && chart.VisiblePointList->GetSize() > room / 2;
        const bool sized = chart.TargetImageSize.Width && chart.TargetImageSize.Height;
        if (!sized && half < double(thinnest) * chart.ImageSize.Width)
            half *= thinnestTimes;
        found.Half = drawnHalf();
        const int places = CountPlaces(found.FirstPlace);
        found.Thickness = std::max(2 * found.Half / places, 1.0);
        found.Step = found.Crowded ? 0 : found.Thickness;
        if (2 * found.Half < places)
            found.Half = 0.5;
        return found;
    }

    // Every subset has a place in the slot; all stacked ones share the first place that one of them takes.
    int CountPlaces(int &firstPlace) const
    {
        if (stacked && chart.SubsetMethods.IsEmpty())
            return 1;
        if (chart.SubsetMethods.IsEmpty())
            return std::max(int(subsets.size()), 1);
        const NCUIntArray &list = chart.VisibleAxisSubsets[size_t(call.Position)];
        int places = 0;
        bool stackSeen = false;
        for (int i = 0; i < list.GetSize(); ++i) {
            if (i == call.SubsetPosition && !stacked)
                firstPlace = places;
            const PlotMethod method = chart.MethodOfSubset(call.Position, int(list[i]), false);
            const bool stacks = TraitsOf(method).Stack == StackKind::Bars;
            if (stacks ? !stackSeen : method == PlotMethod::Bar || method == PlotMethod::HorzBar)
                ++places;
            stackSeen |= stacks;
        }
        return std::max(places, 1);
    }

    Joint FindJoint() const
    {
        constexpr double fullWidth = 0.99; // in point spacings
        if (chart.ObjectType != QCGRAPH)
            return Joint::None;
        const bool shared = !stacked && !alone;
        if (chart.BarWidthInPixels && IsForScreen(chart)) // however far apart the points are
            return shared ? Joint::Touch : Joint::None;
        const double gap = chart.XDrawn.UnitsPerValue - 2 * slot.Half;
        if (chart.BarWidth >= fullWidth || shared || gap < 1.5)
            return Joint::Touch;
        return gap < 2.25 ? Joint::OnePixel : Joint::None;
    }

    BarLook::Form FindForm() const
    {
        constexpr double narrowestBlock = 3; // the whole slot
        return {.Thickness = slot.Thickness,
                .Lies = lies,
                .Deep = chart.WorkingStyle.DataShadows == ThreeDimensionalData &&
                        count <= chart.AreaPercent && 2 * slot.Half >= narrowestBlock,
                .Stacked = stacked,
                .Thin = joint == Joint::OnePixel};
    }

    void DrawShapes()
    {
        // From front to back. Those of a stack reach down to its foot.
        std::vector<Row *> order;
        for (Row &row : rows)
            order.push_back(&row);
        if (!stacked)
            std::reverse(order.begin(), order.end());
        Silhouette cover = EmptyShape();
        for (Row *row : order) {
            row->Shape->SimplifyBehind(cover);
            cover.Add(*row->Shape);
        }
        for (size_t i = order.size(); i-- > 0;) {
            call.Target.SelectBrush(order[i]->Paint.Fill);
            order[i]->Shape->Fill(call.Target);
        }
    }

    Silhouette EmptyShape() const
    {
        return {lies ? chart.LogicalExtent.Height : chart.LogicalExtent.Width, lies};
    }

    // A stack that takes several calls goes on where the last one ended.
    void BeginStack()
    {
        StackBuild &stack = call.Stack;
        if (IsPercent(call.Method))
            totals = TotalsOfStack(chart, call);
        if (stack.Positive.size() != size_t(count)) {
            const StackScale scale(rows[0].Points.Map, rows[0].Subset.Axes.Y);
            stack.Positive.assign(size_t(count), scale.HeightOf(0));
            stack.Negative = stack.Positive;
            for (int i = 0; chart.StackFromZData && !IsPercent(call.Method) && i < count; ++i) {
                const double start = chart.ZAt(int(call.Points[i]));
                if (start != chart.MissingZ() && std::abs(start) < LargestValue)
                    Raise(i, start, scale);
            }
        }
        if (rows[0].Shape)
            feet = stack;
    }

    double Raise(int i, double value, const StackScale &scale)
    {
        double &height = (value < 0 ? call.Stack.Negative : call.Stack.Positive)[size_t(i)];
        return height = scale.Raised(height, value);
    }

    // Both numbers are the end of a bar across its length: of the one before, and of this one.
    int DrawBar(size_t rowIndex, int i, int before)
    {
        Row &row = rows[rowIndex];
        PlottedPoint point;
        if (!row.Points.Read(i, point))
            return NoBar;
        const DrawnScale &scale = row.Subset.Axes.X;
        const double x = row.Points.Map.XUnits(row.Points.AxisX(point)) + row.Offset;
        if (!(x + row.SlotWidth >= scale.Min && x <= scale.Min + scale.Width))
            return NoBar;

        PlacedBar bar = {.Area = {}, .Cell = point.Cell};
        const std::optional<Ends> ends =
            stacked ? StackedEnds(rowIndex, i, point, x, bar) : FreeEnds(row, point, x);
        if (!ends)
            return NoBar;
        bar.Area = AreaBetween(*ends, before);
        if (row.Shape)
            row.Shape->Add(stacked ? AreaBetween({FootOfStack(row, i, x, bar), ends->Value}, before)
                                   : bar.Area);
        else
            look.Draw(row.Subset, row.Paint, bar);
        if (!chart.HistogramMode)
            Record(row.Subset, point, bar.Area);
        return lies ? bar.Area.bottom : bar.Area.right;
    }

    std::optional<Ends> FreeEnds(const Row &row, const PlottedPoint &point, double x) const
    {
        const PlaceMap &map = row.Points.Map;
        if (row.Points.IsMissing(point))
            return std::nullopt;
        const POINT value = map.AtUnits(x, map.YUnits(point.YValue));
        if (chart.FloatingBars && !chart.HistogramMode) {
            const double start = chart.ZAt(point.Cell);
            if ((start == chart.MissingZ() && start != 0) || !(std::abs(start) < LargestValue))
                return std::nullopt;
            return Ends{map.AtUnits(x, map.YUnits(start)), value};
        }
        if (point.YValue == 0 && !lies && chart.BarsFromZero[chart.VisibleAxes[call.Position]])
            return std::nullopt;
        return Ends{map.Foot(value), value};
    }

    // Missing values take no room in a stack. Values below 0 grow down from the zero line.
    std::optional<Ends> StackedEnds(size_t rowIndex, int i, const PlottedPoint &point, double x,
                                    PlacedBar &bar)
    {
        const Row &row = rows[rowIndex];
        const StackScale scale(row.Points.Map, row.Subset.Axes.Y);
        double value = row.Points.IsMissing(point) ? 0 : point.YValue;
        if (IsPercent(call.Method))
            value = totals[size_t(i)] > 0 ? std::abs(value) / totals[size_t(i)] * 100 : 0;

        const double positive = call.Stack.Positive[size_t(i)], negative = call.Stack.Negative[size_t(i)];
        bar.BelowZero = value < 0;
        bar.ShowsEnd = !bar.BelowZero || (positive == negative && positive == scale.HeightOf(0));
        double height = Raise(i, value, scale);
        // What rounding has left over does not show at the top of the last bar.
        const bool isLast = rowIndex + 1 == rows.size();
        if (IsPercent(call.Method) && isLast && height > scale.HeightOf(99) && height < scale.HeightOf(103))
            height = scale.HeightOf(100);
        return Ends{scale.At(x, bar.BelowZero ? negative : positive), scale.At(x, height)};
    }

    POINT FootOfStack(const Row &row, int i, double x, const PlacedBar &bar) const
    {
        const std::vector<double> &heights = bar.BelowZero ? feet.Negative : feet.Positive;
        return StackScale(row.Points.Map, row.Subset.Axes.Y).At(x, heights[size_t(i)]);
    }

    RECT AreaBetween(const Ends &ends, int before) const
    {
        int start = lies ? ends.Value.y : ends.Value.x;
        const int end = start + TruncToInt(slot.Thickness);
        if (joint != Joint::None && before != NoBar && before < start)
            start = joint == Joint::Touch ? before : before + 1;
        if (lies) {
            const auto [left, right] = std::minmax(ends.Base.x, ends.Value.x);
            return {std::max(left, chart.GraphRect.left), start, right, end};
        }
        const auto [top, bottom] = std::minmax(ends.Base.y, ends.Value.y);
        return {start, top, end, std::min(bottom, band.bottom)};
    }

    void Record(const PlottedSubset &subset, const PlottedPoint &point, const RECT &area)
    {
        const RECT spot = Intersection(area, band);
        if (chart.DataHotSpots && chart.DataHotSpotsAllowed && HasArea(spot))
            chart.HotSpotLists[DataSpots].Add(
                {spot.left, spot.top, spot.right, spot.bottom, HotSpotDataPoint, subset.Subset, point.Point});
        if (chart.LabelBlockingSubsets[subset.Subset])
            chart.LabelOccupancy.Add(area);
    }

    BaseGrph &chart;
    const PlotCall &call;
    const RECT &band;
    const bool lies, stacked;
    const bool alone; // in its band
    const int count;  // of points or bins
    const std::vector<PlottedSubset> subsets;
    const Slot slot;
    const Joint joint;
    BarLook look;
    std::vector<Row> rows;
    std::vector<double> totals; // of stacks in percent
    StackBuild feet;            // of shapes in a stack
};

} // namespace

void BaseGrph::PlotBars(const PlotCall &call)
{
    const PlotTools tools(*this, call.Target);
    BarPlot(*this, call).Draw();
}
