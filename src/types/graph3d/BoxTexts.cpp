/*
 * Places and draws the texts around the box, leaving out or shrinking those that would collide.
 * DrawBoxTexts makes one painter for each axis shown; all of them record what they draw in one
 * shared list, against which every new text is tested. Bar names of all axes come first, then
 * numbers and title axis by axis, so earlier texts win. Within an axis the title must come last,
 * because its distance from the edge follows from the labels already drawn. DrawAngle works apart
 * from this.
 */
#include "types/graph3d/BoxTexts.h"

#include "chart/Rounding.h"
#include "chart/axes/GridNumber.h"
#include "chart/text/ShortNames.h"
#include "chart/text/TextHeight.h"
#include "platform/gdi/Pictures.h"
#include "platform/kernel/Numbers.h"
#include "types/graph3d/BarNames.h"
#include "types/graph3d/LineAnnotations.h"
#include "types/graph3d/TextRoom.h"

#include <algorithm>
#include <cmath>

namespace {

// Code of the host's hot spots for each axis.
struct AxisCodes {
    int Number;   // hot spot of a number
    int BarLabel; // hot spot of a label that stands for a row of bars
};
// Indexed by DataCoordinate, so the order must stay X, Y, Z. The Y axis never has bar labels,
// hence its 0.
constexpr AxisCodes codes[] = {
    {HotSpotBottomNumber, HotSpotPointLabel}, {HotSpotLeftNumber, 0}, {HotSpotZNumber, HotSpotSubsetLabel}};

using Place = BoxView::Place;

class TextPainter {
public:
    // Members are set in the order of their declaration, not of this list. MayBeHidden reads scene
    // and coordinate, so these two must stay declared before isBehindData. The scene and the list
    // of texts are held by reference and must outlive the painter.
    TextPainter(const BoxScene &drawn, DataCoordinate index, std::vector<PlacedText> &texts)
        : scene(drawn), chart(drawn.Chart), coordinate(index), axis(chart.Axes[index]),
          title(Readable(chart, axis.Title)), walls(drawn.View), hasBars(HasBarLabels(drawn.Chart, index)),
          isBehindData(MayBeHidden()), ticks(TicksOf(drawn.Chart, index)),
          lineTexts(PlacesOfLineTexts(drawn, index)), written(texts)
    {
        // Texts of the host's lines count as covered from the start, so that the title keeps
        // beyond them as well.
        for (const PlacedText &text : lineTexts)
            covered.insert(covered.end(), text.Corners.begin(), text.Corners.end());
    }

    void DrawNames()
    {
        if (!hasBars || !HasNumbers(axis))
            return;
        UseColor();
        for (const BarName &name : PlaceBarNames(scene, coordinate))
            WriteLabel(name.Tick, name.Placed, name.Size, name.Text, name.Tick.Value);
    }

    void DrawNumbersAndTitle()
    {
        UseColor();
        if (!hasBars && HasNumbers(axis))
            DrawNumbers();
        if (HasTitle(axis))
            DrawTitle();
    }

private:
    void UseColor()
    {
        chart.SetTextColor(scene.Dc, axis.NumberColor == Transparent ? GridColor(chart) : axis.NumberColor);
    }

    // An edge of the floor lies free only when the eye sees the box from that side.
    bool MayBeHidden() const
    {
        // At angle 0 and the usual depth the eye is at X 0 and Z 25: the X axis lies free, while
        // the Z axis may have data before it. At 90 degrees it is the other way round.
        const BoxPoint eye = scene.View.Eye();
        return coordinate != DataY && std::abs(coordinate == DataX ? eye.Z : eye.X) < BoxEnd;
    }

    // Of the major ticks.
    double LeastDistance() const
    {
        // Perspective spaces equal steps unequally, so the closest pair decides for the whole
        // axis. Sizes of 1 by 1 measure the places themselves rather than the texts. With fewer
        // than two major ticks the huge start value remains.
        double nearest = 1e9;
        const BoxTick *before = nullptr;
        for (const BoxTick &tick : ticks) {
            if (!tick.Major)
                continue;
            if (before)
                nearest = std::min(nearest, LineDistance(PlaceOf(*before, {1, 1}), PlaceOf(tick, {1, 1})));
            before = &tick;
        }
        return nearest;
    }

    // A line of the host with a text tells the value itself.
    bool IsTaken(const PlacedText &number, int height) const
    {
        return std::any_of(lineTexts.begin(), lineTexts.end(), [&](const PlacedText &text) {
            return LineDistance(number, text) < height * Touching;
        });
    }

    PlacedText PlaceOf(const BoxTick &tick, Extent size) const
    {
        return PlaceAtLine(scene, coordinate, walls.LinesAt(coordinate, tick.Place), size);
    }

    void DrawNumbers()
    {
        const CharSize size = FitNumbers(chart, coordinate).Size;
        // The step is a divisor below, so it must be at least 1.
        const size_t step = size_t(LabelStep(LeastDistance(), size.Height * Touching, ticks.size()));
        std::vector<BoxTick> shown;
        std::vector<double> values;
        std::vector<std::string> texts;
        size_t count = 0;
        for (const BoxTick &tick : ticks) {
            // Counts major ticks only, since NumberLabels has its entries in that order. With a
            // step of 2 the labels 0, 2, 4 and so on are shown; major ticks beyond the last label
            // get none. The 1 for a minor tick is never used.
            const size_t number = tick.Major ? count++ : 1;
            if (!tick.Major || number % step != 0 || number >= axis.NumberLabels.size())
                continue;
            shown.push_back(tick);
            values.push_back(axis.NumberLabels[number].Value);
            texts.push_back(axis.NumberLabels[number].Text);
        }
        // The place depends on the width of the text, so it is found again below once the names
        // have been shortened.
        const auto placeOf = [&](size_t i, const std::string &text) {
            const int width = chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, text});
            return PlaceOf(shown[i], {width, size.Height});
        };
        if (axis.CustomNumbers) // a part of a number would be another one
            ShortenNames(texts, [&](size_t i, const std::string &text) {
                return IsInside(chart.GraphRect, placeOf(i, text));
            });
        for (size_t i = 0; i < shown.size(); ++i)
            WriteLabel(shown[i], placeOf(i, texts[i]), size, texts[i], values[i]);
    }

    void WriteLabel(const BoxTick &tick, const PlacedText &placed, CharSize size, const std::string &text,
                    double value)
    {
        // A label that fails any of these tests is dropped whole and gets no hot spot. The others
        // are added to the covered corners, which push the title outward.
        if (text.empty() || IsTaken(placed, size.Height) || !IsInside(chart.GraphRect, placed) ||
            CoversOthers(placed))
            return;
        Write(placed, size, text);
        covered.insert(covered.end(), placed.Corners.begin(), placed.Corners.end());
        AddHotSpot(placed, tick, value);
    }

    void AddHotSpot(const PlacedText &placed, const BoxTick &tick, double value)
    {
        const AxisCodes &code = codes[coordinate];
        std::array<POINT, 4> corners;
        std::transform(placed.Corners.begin(), placed.Corners.end(), corners.begin(),
                       [](const Place &corner) {
                           return POINT{TruncToInt(corner.X), TruncToInt(corner.Y)};
                       });
        // Bars report the index of their label, and do so even while the box moves; numbers report
        // their value and only when it stands still.
        if (hasBars) {
            if (coordinate == DataX ? chart.PointLabelHotSpots : chart.LegendHotSpots)
                chart.HotSpotLists[DataSpots].Add(
                    RegionHotSpot(CreatePolygonRgn(corners), code.BarLabel, int(tick.Value), 0));
        } else if (axis.NumberHotSpots && !scene.IsMoving) {
            AddGridNumberHotSpot(chart, RegionHotSpot(CreatePolygonRgn(corners), code.Number, 0, 0), value,
                                 DataSpots);
        }
    }

    static bool Covers(const std::vector<PlacedText> &texts, const PlacedText &placed)
    {
        return std::any_of(texts.begin(), texts.end(),
                           [&](const PlacedText &other) { return CoverEachOther(placed, other); });
    }
    bool CoversOthers(const PlacedText &placed) const { return Covers(written, placed); }

    void Write(const PlacedText &placed, CharSize size, const std::string &text)
    {
        // Recorded for the titles too, so that the axes drawn later avoid them. The rim has to be
        // drawn before the text, which then covers its inner part.
        written.push_back(placed);
        if (isBehindData)
            LiftFromData(placed, size, text);
        DrawPlacedText(scene, placed, size, text);
    }

    // A thin rim in the colour of the background keeps the text readable.
    void LiftFromData(PlacedText placed, CharSize size, const std::string &text)
    {
        const ColorSet &colors = chart.WorkingColors;
        const COLORREF back =
            colors.GraphBackColor == Transparent ? colors.DeskBackColor : colors.GraphBackColor;
        if (back == Transparent) // a bitmap or gradient, which has no colour of its own
            return;
        // Read before the first change of colour and set again at the end, because Write draws the
        // text itself right after this.
        const COLORREF color = chart.CurrentTextColor;
        // A character width of 20 gives a rim of 2, one of 6 would give 0 and is raised to 1.
        const int distance = std::max(size.Width / 8, 1);
        const POINT at = placed.At;
        chart.SetTextColor(scene.Dc, back);
        // Four copies, each moved diagonally, make up the rim. The text is a copy of the caller's,
        // so its own place stays as it was.
        for (const POINT side : {POINT{-1, -1}, {1, -1}, {-1, 1}, {1, 1}}) {
            placed.At = {at.x + side.x * distance, at.y + side.y * distance};
            DrawPlacedText(scene, placed, size, text);
        }
        chart.SetTextColor(scene.Dc, color);
    }

    // Beside the middle of the edge, beyond the numbers. A long one that meets other texts there, or would
    // have to stand on the box, becomes smaller.
    void DrawTitle()
    {
        // Away from the floor, and below one that is seen edge-on.
        constexpr double aboveFloor = 2;
        const Place low = EdgeAt(-BoxEnd), high = EdgeAt(BoxEnd),
                    inside = scene.View.PlaceOf({0, aboveFloor - BoxEnd, 0});
        const Place middle = {(low.X + high.X) / 2, (low.Y + high.Y) / 2};
        // Outward is at right angles to the edge. If it points to the same side as a place in the
        // lower part of the box, it is turned round, so that the title moves away from the box.
        Direction along = DirectionOf(low, high), outward = {-along.Y, along.X};
        if ((middle.X - inside.X) * outward.X + (middle.Y - inside.Y) * outward.Y < 0)
            outward = {-outward.X, -outward.Y};

        constexpr double steep = 0.1; // such titles read upward
        // Y grows downward here, so {0.05, 0.99} would read down and is turned into {-0.05,
        // -0.99}. Outward is already fixed and does not turn with it.
        if (along.X < 0 || (along.X < steep && along.Y > 0))
            along = {-along.X, -along.Y};
        double reach = 0; // of the numbers
        // The product is how far a corner lies from the middle of the edge, measured outward. With
        // the middle at (100, 200) and outward (0, 1), a corner at (90, 230) gives 30.
        for (const Place &corner : covered)
            reach = std::max(reach, (corner.X - middle.X) * outward.X + (corner.Y - middle.Y) * outward.Y);

        CharSize size = TitleSize(along);
        // The title shrinks by one unit of height until it finds room; if even the smallest
        // legible size has none, it is left out.
        do {
            // To the middle line of the title, with one character width as a gap: a reach of 30
            // and characters of 8 by 16 give 30 + 8 + 8 = 46.
            const double distance = reach + size.Width + size.Height / 2.0;
            const int width = chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, title});
            const Place start = {middle.X + distance * outward.X - width / 2.0 * along.X,
                                 middle.Y + distance * outward.Y - width / 2.0 * along.Y};
            const PlacedText wanted = PlaceReading(start, along, {width, size.Height}),
                             placed = KeptInside(wanted);
            // How far KeptInside has pushed the title back towards the box. With the 46 above it
            // may be at most 38, where the near side of the title just touches the edge of the
            // box.
            const double inward =
                (wanted.At.x - placed.At.x) * outward.X + (wanted.At.y - placed.At.y) * outward.Y;
            const bool isOutside = inward <= distance - size.Height / 2.0; // of the box
            if (isOutside && !CoversOthers(placed) && !Covers(lineTexts, placed))
                return Write(placed, size, title);
            size = TextOfHeight(size.Height - 1);
        } while (size.Height >= LegibleHeight);
    }

    // A long title becomes smaller to fit into the graph.
    CharSize TitleSize(Direction along) const
    {
        constexpr double least = 1e-3;
        const RECT &graph = chart.GraphRect;
        const double width = graph.right - graph.left,
                     height = graph.bottom - graph.top - HeightOfAngle(chart);
        // The longest line in this direction that stays within both width and height. For 600 by
        // 300 and a direction of (0.8, 0.6) these allow 750 and 500, so 500 counts. The least
        // divisor keeps level and upright titles from dividing by zero.
        const double room =
            std::min(width / std::max(std::abs(along.X), least), height / std::max(std::abs(along.Y), least));
        return chart.FitFontToWidth(
            {SizeOf(chart, chart.AxisTitleSizeFactor), chart.WorkingStyle.LabelFont, title},
            TruncToInt(room));
    }

    // The outer end of the line at a place.
    Place EdgeAt(double place) const
    {
        return scene.View.PlaceOf(OuterLine(scene, walls.LinesAt(coordinate, place)).Front);
    }

    // The graph area cuts what reaches out of it.
    PlacedText KeptInside(PlacedText text) const
    {
        const RECT &graph = chart.GraphRect;
        // Gives the move along one direction. Corners from 90 to 120 in an area from 0 to 100 give
        // -20. Where a text sticks out on both sides, the low side wins.
        const auto shift = [&](double Place::*side, int low, int high) {
            const auto less = [side](const Place &a, const Place &b) { return a.*side < b.*side; };
            const auto [least, most] = std::minmax_element(text.Corners.begin(), text.Corners.end(), less);
            return (*least).*side < low ? low - (*least).*side : std::min(high - (*most).*side, 0.0);
        };
        const int right = TruncToInt(shift(&Place::X, graph.left, graph.right)),
                  down = TruncToInt(shift(&Place::Y, graph.top + HeightOfAngle(chart), graph.bottom));
        // Place and corners move by the same whole units, so that later tests see the text where
        // it is drawn.
        text.At = {text.At.x + right, text.At.y + down};
        for (Place &corner : text.Corners)
            corner = {corner.X + right, corner.Y + down};
        return text;
    }

    const BoxScene &scene;
    SGraph3D &chart;
    const DataCoordinate coordinate;
    const BoxAxis &axis;
    const std::string title;
    const BoxWalls walls;
    const bool hasBars;
    const bool isBehindData; // seen from here, the data may stand before the texts
    const std::vector<BoxTick> ticks;
    const std::vector<PlacedText> lineTexts; // of the host's lines
    std::vector<Place> covered;              // corners of these and of the numbers
    std::vector<PlacedText> &written;        // of all axes
};

} // namespace

void DrawBoxTexts(const BoxScene &scene)
{
    const StateGuard guard(scene.Dc);
    scene.Dc.SetBkMode(TRANSPARENT);
    scene.Dc.SetTextAlign(TA_LEFT | TA_TOP);
    // Declared before the painters, which refer to it.
    std::vector<PlacedText> written;
    std::vector<TextPainter> painters;
    for (const DataCoordinate axis : {DataX, DataY, DataZ}) {
        if (IsShown(scene, axis))
            painters.emplace_back(scene, axis, written);
    }
    // Where two texts meet, a name stays.
    for (TextPainter &painter : painters)
        painter.DrawNames();
    // X comes before Y and Z, so its numbers and title have the first choice of room.
    for (TextPainter &painter : painters)
        painter.DrawNumbersAndTitle();
}

void DrawAngle(const BoxScene &scene)
{
    SGraph3D &chart = scene.Chart;
    if (!chart.ShowRotationAngle)
        return;
    // One decimal is always written, so 45 reads 45.0 before the decimal point is adapted.
    std::string angle = FormatFixed(chart.RotationAngle, 1);
    chart.LocalizeDecimalPoint(angle);
    const StateGuard guard(scene.Dc);
    scene.Dc.SelectFont(chart.CreateChartFont(SizeOf(chart, chart.GridNumberScale),
                                              {.Face = chart.WorkingStyle.LabelFont.Face}));
    scene.Dc.TextOut(chart.GraphRect.left + chart.TextSize.Width, chart.GraphRect.top + GapAboveAngle(chart),
                     angle);
}
