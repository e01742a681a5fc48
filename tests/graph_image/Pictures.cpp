// Built images: everything stands where the scales, the hot spots and the conversion of pixels say.
#include "graph_image/ShownGraph.h"

namespace {

// One spot seen from both sides: pixels in X and Y, scale values in XValue and YValue. The
// conversion takes a pointer to each member, so the same structure carries the input and receives
// the answer, whichever way it goes.
struct Place {
    int Axis, X, Y;
    double XValue, YValue;
};

// Points are counted from 1 on the x scale, and position picks one of the stacked axes from the
// top, starting at 0. The pixels hold for the image built last, so the picture has to be drawn
// before this is called.
Place ToPixel(const ShownGraph &graph, int position, double x, double y, bool right = false)
{
    Place place = {position, 0, 0, x, y};
    // The last argument gives the direction: 1 turns values into pixels, while ToValue passes 0
    // for the way back. A result other than 1 fails the test here, although the place is still
    // returned.
    EXPECT_EQ(QCconvpixeltograph(graph.Handle, &place.Axis, &place.X, &place.Y, &place.XValue, &place.YValue,
                                 right, 0, 1),
              1);
    return place;
}

// Unlike ToPixel this leaves the result of the call unchecked, because a pixel outside of the axes
// is a legitimate question: the caller then finds -1 in Axis.
Place ToValue(const ShownGraph &graph, int x, int y, bool right = false)
{
    Place place = {0, x, y, 0, 0};
    QCconvpixeltograph(graph.Handle, &place.Axis, &place.X, &place.Y, &place.XValue, &place.YValue, right, 0,
                       0);
    return place;
}

// Something of the colour lies within two pixels.
bool HasColorNear(const RgbImage &image, const Place &place, COLORREF color)
{
    // The search covers 5 by 5 pixels around the place. That leaves room for rounding in the
    // conversion and for thin lines, yet a curve drawn at a clearly different height is not found.
    constexpr int near = 2;
    for (int y = -near; y <= near; ++y) {
        for (int x = -near; x <= near; ++x) {
            if (ColorAt(image, place.X + x, place.Y + y) == color)
                return true;
        }
    }
    return false;
}

// Two subsets of four points, shared by several tests. Indices start at 0 but the scale counts
// from 1, so values[1][3], which is 45, is looked for at x = 4.
const ShownGraph::Values values = {{10, 25, 40, 15}, {30, 5, 20, 45}};

} // namespace

// The check goes round in a circle: a value is converted to a pixel, the image must show the
// colour of the subset there, and the pixel converted back must give the value again. A conversion
// that is consistent in itself but disagrees with the drawing fails at the colour.
TEST(GraphPictures, ValuesStandWhereTheScalesSay)
{
    enum { Line = 0, Points = 2, Spline = 16, PointsLine = 17, HorzBar = 18 };
    struct Case {
        const char *Name;
        Extent Size;
        std::vector<std::pair<int, int>> Settings;
        // Left out in the cases that use one scale. Where it is true, the second subset is
        // converted on the right scale, in both directions.
        bool SecondOnRight = false;
    } const cases[] = {
        {"lines", {640, 480}, {{QCP_nAXISMETHOD, Line}}},
        {"a small image", {130, 90}, {{QCP_nAXISMETHOD, Line}}},
        {"a narrow image", {150, 1400}, {{QCP_nAXISMETHOD, PointsLine}}},
        {"a scalable image", {5000, 4000}, {{QCP_nAXISMETHOD, PointsLine}, {QCP_nPLOTSIZE, 2}}},
        {"symbols", {640, 480}, {{QCP_nAXISMETHOD, Points}}},
        {"splines", {640, 480}, {{QCP_nAXISMETHOD, Spline}}},
        {"a grid in front",
         {640, 480},
         {{QCP_nAXISMETHOD, PointsLine}, {QCP_nGRIDINFRONT, 1}, {QCP_nGRIDLINES, 3}}},
        {"a legend at the side", {640, 480}, {{QCP_nLEGENDSTYLE2, 2}}},
        {"a data table", {640, 480}, {{QCP_nGRAPHTABLE, 2}}},
        {"a right scale", {640, 480}, {{QCP_nRIGHTAXISSUBSETS, 1}}, true},
        {"a logarithmic scale", {640, 480}, {{QCP_nYSCALE, 2}}},
    };
    for (const Case &c : cases) {
        SCOPED_TRACE(c.Name);
        const ShownGraph graph(values);
        for (const auto &[id, value] : c.Settings)
            QCnset(graph.Handle, unsigned(id), value);
        // The settings are made singly and the graph is initialized once after the last of them,
        // before the picture is drawn. The conversions further down depend on the scales that come
        // out of this.
        QCreinitialize(graph.Handle);
        const RgbImage image = graph.Picture(c.Size);
        for (size_t subset = 0; subset < values.size(); ++subset) {
            const bool right = subset == 1 && c.SecondOnRight;
            for (size_t point = 0; point < values[subset].size(); ++point) {
                const Place place = ToPixel(graph, 0, double(point + 1), values[subset][point], right);
                EXPECT_TRUE(HasColorNear(image, place, SubsetColors[subset]))
                    << subset << ", " << point << " at " << place.X << ", " << place.Y;
                const Place back = ToValue(graph, place.X, place.Y, right);
                EXPECT_EQ(back.Axis, 0);
                // A pixel cannot give back the exact number. In the image of 90 rows, data that
                // span 40, from 5 to 45, leave at least 40 / 90 or about 0.44 per row, so the
                // tolerance for y has to be far wider than the one for x.
                EXPECT_NEAR(back.XValue, double(point + 1), 0.1);
                EXPECT_NEAR(back.YValue, values[subset][point], 2);
            }
        }
    }
}

// A signal of 0 and 1 on a scale from 0 to 1, beside frames of every kind.
TEST(GraphPictures, ValuesAtTheEndsOfAScaleAreSeen)
{
    enum { Line = 0, Points = 2, PointsLine = 17, Step = 21 };
    const std::vector<float> signal = {0, 0, 1, 1, 0, 1, 1, 0, 0};
    // Two sizes, four borders and four methods make 32 graphs, each built anew so that no setting
    // is carried over from the one before.
    for (const Extent &size : {Extent{300, 200}, Extent{1500, 900}}) {
        for (int border = 0; border <= 3; ++border) {
            for (int method : {Line, Points, PointsLine, Step}) {
                const ShownGraph graph({signal});
                // Zero counts as missing data unless the host names another value. Half of this
                // signal's levels are zeros, so without -9999 as the missing value the lower end
                // of the scale would have nothing to show.
                const double ends[] = {0, 1}, missing = -9999;
                QCvset(graph.Handle, QCP_dNULLDATAVALUE, &missing, 1);
                QCvset(graph.Handle, QCP_dAXISMANUALMIN, &ends[0], 1);
                QCvset(graph.Handle, QCP_dAXISMANUALMAX, &ends[1], 1);
                // Range mode 3 makes the two manual ends count. With the scale running exactly
                // from 0 to 1, the data lie on the upper and lower edges of the graph, where a
                // frame could cover them.
                graph.Set({{QCP_nYRANGEMODE, 3}, {QCP_nBORDERSTYLE, border}, {QCP_nAXISMETHOD, method}});
                const RgbImage image = graph.Picture(size);
                for (size_t i = 0; i < signal.size(); ++i) {
                    const Place place = ToPixel(graph, 0, double(i) + 1, signal[i]);
                    EXPECT_TRUE(HasColorNear(image, place, SubsetColors[0]))
                        << "method " << method << ", border " << border << ", width " << size.Width
                        << ", point " << i;
                }
            }
        }
    }
}

// Without stacking, stacked methods still show their data, whether they belong to the axis or to a subset.
TEST(GraphPictures, NothingIsLostWithoutStacking)
{
    // Pairs of a stacked method and the plain one it must look like: 19 and 20 fall back to the
    // horizontal bars, 18, and the other six to lines, 0.
    const struct {
        unsigned Stacked, Shown;
    } cases[] = {{4, 0}, {5, 0}, {6, 0}, {7, 0}, {19, 18}, {20, 18}, {30, 0}, {31, 0}};
    for (const auto &[stacked, shown] : cases) {
        for (const bool ownMethods : {false, true}) {
            // Draws one graph from scratch and returns its bytes. For methods of subsets, both
            // subsets get the method and the axis itself stays at 0, so what is seen can come from
            // the subsets' setting alone.
            const auto draw = [&](unsigned method) {
                const ShownGraph graph(values);
                const unsigned methods[] = {method, method};
                if (ownMethods)
                    QCvset(graph.Handle, QCP_naSUBSETMETHODS, methods, 2);
                graph.Set({{QCP_nNOSTACKING, 1}, {QCP_nAXISMETHOD, ownMethods ? 0 : int(method)}});
                return graph.Picture({400, 300}).Pixels;
            };
            // Two whole images are compared, so a difference in scales or legends counts as much
            // as one in the data. The comparison stands inside EXPECT_TRUE to keep the bytes out
            // of the message when it fails.
            EXPECT_TRUE(draw(stacked) == draw(shown)) << stacked << (ownMethods ? " of subsets" : "");
        }
    }
}

TEST(GraphPictures, StackedAxesHaveBandsOfTheirOwn)
{
    const ShownGraph graph({{10, 25, 40}, {30, 5, 20}, {100, 400, 300}});
    // The numbers say how many subsets go to each axis, in order: subsets 0 and 1 to the upper
    // one, subset 2 to the lower one. The values up to 400 therefore have a scale to themselves.
    const unsigned subsets[] = {2, 1};
    QCvset(graph.Handle, QCP_naAXISSUBSETS, subsets, 2);
    for (const int separated : {0, 1}) {
        graph.Set({{QCP_nMULTIAXISSTYLE, separated}});
        const RgbImage image = graph.Picture({640, 480});
        // Both places are at the second point. The value 25 belongs to subset 0 on axis 0, and 400
        // to subset 2 on axis 1.
        const Place above = ToPixel(graph, 0, 2, 25), below = ToPixel(graph, 1, 2, 400);
        EXPECT_TRUE(HasColorNear(image, above, SubsetColors[0]));
        EXPECT_TRUE(HasColorNear(image, below, SubsetColors[2]));
        // Pixel rows grow downwards, so the smaller Y is the higher band.
        EXPECT_LT(above.Y, below.Y);
        EXPECT_EQ(ToValue(graph, below.X, below.Y).Axis, 1);
    }
    // Row 2 lies in the title above the bands. The conversion has to say so with -1 rather than
    // name the nearest axis.
    EXPECT_EQ(ToValue(graph, 300, 2).Axis, -1) << "there is no axis at the title";
}

TEST(GraphPictures, LyingBarsReachTheirValues)
{
    constexpr int horizontalBars = 18;
    const ShownGraph graph({{10, 25, 40, 15}});
    graph.Set({{QCP_nAXISMETHOD, horizontalBars}});
    const RgbImage image = graph.Picture({640, 480});
    // The third value is 40, so 39 has to be within its bar and 41 beyond the end. Although these
    // bars run along x in the image, the value is still passed and returned as the y value.
    const Place inside = ToPixel(graph, 0, 3, 39), outside = ToPixel(graph, 0, 3, 41);
    // The colour is taken three rows under the converted place, off the middle of the bar but
    // still inside its thickness. The same shift is used for the place outside, so the two differ
    // in their distance along the bar alone.
    EXPECT_EQ(ColorAt(image, inside.X, inside.Y + 3), SubsetColors[0]);
    EXPECT_NE(ColorAt(image, outside.X, outside.Y + 3), SubsetColors[0]);
    EXPECT_NEAR(ToValue(graph, inside.X, inside.Y).YValue, 39, 0.5);
}

TEST(GraphPictures, HotSpotsLieOnWhatTheyName)
{
    enum { GraphArea = 3, DataPoint = 5, PointLabel = 2, SubsetLabel = 1 };
    const ShownGraph graph(values);
    // The texts of an array property come in one string with tabs between them, and the count says
    // how many there are.
    QCvset(graph.Handle, QCP_szaPOINTLABELS, "a\tb\tc\td", 4);
    graph.Set({{QCP_nPOINTHOTSPOTS, 1},
               {QCP_nSHIFTZOOM, 1},
               {QCP_nPOINTLABELHOTSPOTS, 1},
               {QCP_nSUBSETLABELHOTSPOTS, 1}});
    // The lists of hot spots belong to a built image. After each change of settings below, the
    // image is therefore built again before the lists are read.
    QCresetimage(graph.Handle, 640, 480);

    HotSpot first;
    // The graph area has to be the first entry of list 2. Its rectangle also serves below as the
    // measure for where the point labels may begin.
    ASSERT_TRUE(QCgethotspotdata(graph.Handle, 2, 0, &first));
    EXPECT_EQ(first.type, GraphArea);
    const std::vector<HotSpot> data = graph.HotSpots(2, DataPoint), labels = graph.HotSpots(1, PointLabel);
    // Two subsets with four points give eight spots.
    EXPECT_EQ(data.size(), 8u);
    for (const HotSpot &spot : data) {
        // A data spot names its subset in id1 and its point in id2, both from 0. The scale counts
        // points from 1, hence the 1 that is added for the conversion and not for the array.
        const Place place = ToPixel(graph, 0, spot.id2 + 1, values[size_t(spot.id1)][size_t(spot.id2)]);
        EXPECT_TRUE(Contains(spot, {place.X, place.Y})) << spot.id1 << ", " << spot.id2;
    }
    ASSERT_EQ(labels.size(), 4u);
    for (const HotSpot &spot : labels) {
        // The conversion needs some y value, and 20 is merely one within the scale; just the X of
        // the result is used. The middle of a label may be one pixel off its point.
        EXPECT_NEAR((spot.left + spot.right) / 2, ToPixel(graph, 0, spot.id1 + 1, 20).X, 1);
        EXPECT_GT(spot.top, first.bottom - 1);
    }
    EXPECT_EQ(graph.HotSpots(0, SubsetLabel).size(), 2u);

    // The limit of 7 is just below the eight values of the graph, so the data spots have to vanish
    // while the rest of the settings stay the same.
    graph.Set({{QCP_nMANYVALUESLIMIT, 7}});
    QCresetimage(graph.Handle, 640, 480);
    EXPECT_TRUE(graph.HotSpots(2, DataPoint).empty()) << "too many values";

    graph.Set({{QCP_nXAXISFORM, 5}});
    QCresetimage(graph.Handle, 640, 480);
    EXPECT_TRUE(graph.HotSpots(1, PointLabel).empty()) << "no labels";
}

// Turned and slanted labels lie under their points, too, and the second row under the first.
TEST(GraphPictures, PointLabelsInEveryDirection)
{
    enum { Vertical = 1, Horizontal = 2, Slanted = 3, PointLabel = 2 };
    const ShownGraph graph({{1, 2, 3, 4, 5, 6}});
    QCvset(graph.Handle, QCP_szaPOINTLABELS,
           "the first label\tthe second label\tthe third label\tthe fourth label\tthe fifth label\tthe last "
           "label",
           6);
    graph.Set({{QCP_nPOINTLABELHOTSPOTS, 1}, {QCP_nPOINTLABELORIENT, Vertical}});
    QCresetimage(graph.Handle, 300, 300);
    for (const HotSpot &spot : graph.HotSpots(1, PointLabel)) {
        // A label of several words that stands upright is higher than wide, which shows that the
        // rectangle was turned along with the text.
        EXPECT_GT(spot.bottom - spot.top, spot.right - spot.left);
        EXPECT_NEAR((spot.left + spot.right) / 2, ToPixel(graph, 0, spot.id1 + 1, 3).X, 2);
        EXPECT_LE(spot.bottom, 300);
    }
    graph.Set({{QCP_nPOINTLABELORIENT, Horizontal}});
    QCresetimage(graph.Handle, 300, 300);
    const std::vector<HotSpot> rows = graph.HotSpots(1, PointLabel);
    ASSERT_EQ(rows.size(), 6u);
    // Labels 0, 2 and 4 share one top and labels 1, 3 and 5 the other: the remainder by 2 picks
    // the first label of the row in question.
    for (size_t i = 0; i < rows.size(); ++i)
        EXPECT_EQ(rows[i].top, rows[i % 2].top) << "two rows take turns";
    // The second row may reach into the rectangle of the first by two pixels at most.
    EXPECT_GE(rows[1].top, rows[0].bottom - 2);

    graph.Set({{QCP_nPOINTLABELORIENT, Slanted}});
    QCresetimage(graph.Handle, 400, 300);
    // Slanted labels are found in list 2 and not in list 1 like the level and upright ones, and
    // their shape is a region instead of a rectangle.
    const std::vector<HotSpot> slanted = graph.HotSpots(2, PointLabel);
    ASSERT_EQ(slanted.size(), 6u);
    const Place place = ToPixel(graph, 0, 1, 3);
    const RECT area = graph.Chart().GraphRect;
    // For a slanted label the field left holds the handle of the region. The point 12 pixels to
    // the right and 22 under the graph must be on the text, while the one at the same x but 5
    // pixels inside the graph must not.
    EXPECT_TRUE(PtInRegion(slanted[0].left, place.X + 12, area.bottom + 22));
    EXPECT_FALSE(PtInRegion(slanted[0].left, place.X + 12, area.bottom - 5));
}

// A quick update after new points shows the same as a complete build.
TEST(GraphPictures, AppendedPointsLookLikeANewImage)
{
    std::vector<float> wave;
    // The sequence starts 0, 37, 24, 11. As 37 and 50 have no common factor, 50 successive numbers
    // hit each value from 0 to 49 once, which gives a curve with steep jumps that would betray a
    // shift by one point.
    for (int i = 0; i < 60; ++i)
        wave.push_back(float(i * 37 % 50));
    // The live graph starts with points 0 to 49, the fresh one with 10 to 59. Appending ten points
    // to the first pushes out its ten oldest, after which both hold the same data.
    const ShownGraph live({{wave.begin(), wave.begin() + 50}}, {400, 300});
    const ShownGraph fresh({{wave.begin() + 10, wave.end()}}, {400, 300});
    // Fixed ends keep the scale from depending on which points are present at the moment, so the
    // quick update and the complete build work on the same one.
    const double ends[] = {0, 50};
    for (const ShownGraph *graph : {&live, &fresh}) {
        QCvset(graph->Handle, QCP_dAXISMANUALMIN, &ends[0], 1);
        QCvset(graph->Handle, QCP_dAXISMANUALMAX, &ends[1], 1);
        graph->Set({{QCP_nYRANGEMODE, 3}});
        QCresetimage(graph->Handle, 0, 0);
    }
    // The picture is thrown away, but it has to be made: the points must arrive at a graph that
    // has already been shown.
    live.Shown();
    QCvset(live.Handle, QCP_faAPPENDYDATA, &wave[50], 10);
    EXPECT_TRUE(live.Shown().Pixels == fresh.Shown().Pixels);
}

// Areas are drawn before bars and those before lines, but the legend keeps the order of the host.
TEST(GraphPictures, MixedMethodsLookTheSameFromTheFirstImageOn)
{
    for (int viewingStyle : {0, 1, 2}) {
        const ShownGraph graph({{5, 9, 7}, {3, 4, 6}, {8, 2, 4}});
        // The host's order is the reverse of the order of drawing, so the subsets have to be
        // rearranged for the image.
        const unsigned methods[] = {unsigned(PlotMethod::Line), unsigned(PlotMethod::Bar),
                                    unsigned(PlotMethod::Area)};
        QCvset(graph.Handle, QCP_naSUBSETMETHODS, methods, 3);
        graph.Set({{QCP_nVIEWINGSTYLE, viewingStyle}, {QCP_nSUBSETLABELHOTSPOTS, 1}});
        // The same graph is drawn twice. If the rearranging left anything behind in the order, the
        // second picture would differ from the first.
        const RgbImage first = graph.Picture({400, 300});
        EXPECT_TRUE(first.Pixels == graph.Picture({400, 300}).Pixels) << viewingStyle;
        QCresetimage(graph.Handle, 400, 300);
        const std::vector<HotSpot> labels = graph.HotSpots(SubsetLabelSpots, HotSpotSubsetLabel);
        ASSERT_EQ(labels.size(), 3u);
        // The spots of the legend must name the subsets as 0, 1, 2, in the order in which the host
        // gave them.
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(labels[size_t(i)].id1, i);
        EXPECT_LT(labels[0].left, labels[1].left);
    }
}

// The last date is moved into the picture, towards the one before.
TEST(GraphPictures, DatesKeepApartAtTheEdge)
{
    const ShownGraph graph({std::vector<float>(20, 5), std::vector<float>(20, 7)});
    graph.Set({{QCP_nDATETIMEMODE, 1},
               {QCP_nDATEINTERVAL, -1},
               {QCP_nFONTSIZE, 2},
               {QCP_nAXISMETHOD, int(PlotMethod::Area)},
               {QCP_nPOINTLABELHOTSPOTS, 1}});
    // Small steps in width shift the spacing of the 20 dates a little each time, so the last one
    // meets the right edge in many different ways.
    for (int width = 300; width < 700; width += 7) {
        QCresetimage(graph.Handle, width, 300);
        // Starting from 0, the first date is held to the same rule as the others: it has to begin
        // inside the image. After that, end is the right side of the date before.
        int end = 0;
        for (const HotSpot &date : graph.HotSpots(TitlesAndNumbers, HotSpotBottomNumber)) {
            EXPECT_GT(date.left, end) << width;
            end = date.right;
        }
        // Without any dates the loop above would check nothing and end would still be 0, which
        // fails here.
        EXPECT_GT(end, width / 2);
    }
}

TEST(GraphPictures, LegendsBesideLyingBarsKeepTheirPlace)
{
    constexpr int besideBands = 5;
    const ShownGraph graph({{5, 9, 7}, {3, 4, 6}});
    graph.Set({{QCP_nAXISMETHOD, int(PlotMethod::HorzBar)}, {QCP_nLEGENDSTYLE, besideBands}});
    // Building the legend must not change anything that the next build starts from, so a second
    // picture of the same graph is compared with the first.
    const RgbImage first = graph.Picture({400, 300});
    EXPECT_TRUE(first.Pixels == graph.Picture({400, 300}).Pixels);
}

// Shares of 100 percent follow data that are drawn without a rebuild.
TEST(GraphPictures, RedrawnPercentBarsHaveTheNewShares)
{
    // The graphs differ in their last point. There the first subset has 10 of 40, or 25 percent,
    // in the live graph and 40 of 50, or 80 percent, in the fresh one.
    const ShownGraph live({{30, 20, 10}, {10, 20, 30}}, {400, 300});
    const ShownGraph fresh({{30, 20, 40}, {10, 20, 10}}, {400, 300});
    for (const ShownGraph *graph : {&live, &fresh}) {
        graph->Set({{QCP_nNOSTACKING, 0}, {QCP_nAXISMETHOD, int(PlotMethod::BarStackedPercent)}});
        QCresetimage(graph->Handle, 0, 0);
    }
    live.Shown();
    // Subset after subset, three points each: the numbers are those of the fresh graph.
    const float values[] = {30, 20, 40, 10, 20, 10};
    QCvset(live.Handle, QCP_faYDATA, values, 6);
    // Just the last point is drawn again, index 2 and one point. Its shares depend on the sum of
    // both subsets, which has to be formed from the new data.
    QCpartialresetimage(live.Handle, 2, 1);
    const RgbImage redrawn = live.Shown(), whole = fresh.Shown();
    const RECT graph = live.Chart().GraphRect;
    // Three bars divide the width, so the middle of the last is at 5/6: in a graph 300 pixels
    // wide, 250 from the left.
    const int x = graph.left + (graph.right - graph.left) * 5 / 6; // the last bar
    for (int y = graph.top + 1; y < graph.bottom - 1; ++y)         // without the frame
        ASSERT_EQ(ColorAt(redrawn, x, y), ColorAt(whole, x, y)) << y;
}

// Hosts read the counts in the place of the Z data, which stay what they are.
TEST(GraphPictures, HistogramsLeaveTheZData)
{
    const ShownGraph graph({{1, 2, 2, 3, 3, 3, 8}});
    const std::vector<float> given = {5, 6, 7};
    QCvset(graph.Handle, QCP_faZDATA, given.data(), 3);
    // Asked without a buffer, QCvget returns the size in bytes, from which the number of floats
    // follows. The second call then fills a vector of that length.
    const auto read = [&graph] {
        std::vector<float> values(size_t(QCvget(graph.Handle, QCP_faZDATA, nullptr)) / sizeof(float));
        QCvget(graph.Handle, QCP_faZDATA, values.data());
        return values;
    };
    graph.Set({{QCP_nALLOWHISTOGRAM, 1}, {QCP_nAXISMETHOD, int(PlotMethod::Histogram)}});
    graph.Picture({300, 200});
    // Seven classes divide the range from 1 to 8 into steps of 1, and a value on a limit goes to
    // the lower class. So 1, 2, 2 make three in the first class, 3, 3, 3 three in the second, and
    // 8 lies in the last.
    EXPECT_EQ(read(), (std::vector<float>{3, 3, 0, 0, 0, 0, 1}));
    float count = 0;
    QCvgetcell(graph.Handle, QCP_faZDATA, 1, &count);
    EXPECT_EQ(count, 3);
    EXPECT_TRUE(std::ranges::equal(graph.Chart().DataArrays[DataZ], given)); // what a file gets
    // With another method the same property has to give back the host's own three numbers.
    graph.Set({{QCP_nAXISMETHOD, int(PlotMethod::Bar)}});
    graph.Picture({300, 200});
    EXPECT_EQ(read(), given);
}

// Subsets that would belong to the right scale are counted on the left one.
TEST(GraphPictures, HistogramsShowEverySubset)
{
    const ShownGraph graph({{1, 2, 2, 3, 3, 3, 8}, {1, 7, 8, 8, 8, 8, 8}});
    // Adding 1000 to a method assigns its subset to the right scale.
    const unsigned methods[] = {unsigned(PlotMethod::Bar), 1000 + unsigned(PlotMethod::Bar)};
    QCvset(graph.Handle, QCP_naSUBSETMETHODS, methods, 2);
    graph.Set({{QCP_nALLOWHISTOGRAM, 1}, {QCP_nAXISMETHOD, int(PlotMethod::Histogram)}});
    const RgbImage image = graph.Picture({640, 480});
    const RECT area = graph.Chart().GraphRect;
    // The scale goes up to 6, one more than the highest count, so a sixth of the height stands for
    // one point. The rows at 4.5 and 5.5 units are then just inside and just above the bar of the
    // five eights.
    const double unit = (area.bottom - area.top) / 6.0; // five are the most
    // The seven classes stand at 1 to 7 on a scale from 0 to 8, which puts the last one at 7/8 of
    // the width.
    const int lastBar = area.left + (area.right - area.left) * 7 / 8;
    EXPECT_EQ(ColorAt(image, lastBar, int(area.bottom - 4.5 * unit)), SubsetColors[1]);
    EXPECT_NE(ColorAt(image, lastBar, int(area.bottom - 5.5 * unit)), SubsetColors[1]);
}

// Wherever their methods put them, the classes divide the range of the values, and the bars stand side by
// side.
TEST(GraphPictures, HistogramsCompareBars)
{
    const ShownGraph graph({{20, 20, 50, 90}, {20, 50, 90, 90}});
    const unsigned method = 1000 + unsigned(PlotMethod::Bar), methods[] = {method, method};
    QCvset(graph.Handle, QCP_naSUBSETMETHODS, methods, 2);
    graph.Set({{QCP_nALLOWHISTOGRAM, 1}, {QCP_nAXISMETHOD, int(PlotMethod::Histogram)}});
    const RgbImage image = graph.Picture({640, 480});
    const BaseGrph &chart = graph.Chart();
    EXPECT_EQ(chart.LeftAxis[0].SavedMin, 20);
    EXPECT_EQ(chart.LeftAxis[0].SavedMax, 90);
    // Ten pixels above the base line even a bar with a count of one is met. In the first class the
    // counts are 2 and 1, in the last 1 and 2.
    const int low = chart.GraphRect.bottom - 10;
    for (const int bin : {1, chart.HistogramBins}) { // the middle of each
        // Classes count from 1 and the scale starts at 0, so the number of a class times the
        // pixels per unit is its distance from the left edge.
        const int x = chart.GraphRect.left + int(bin * chart.XDrawn.UnitsPerValue);
        EXPECT_EQ(ColorAt(image, x - 8, low), SubsetColors[0]) << bin;
        EXPECT_EQ(ColorAt(image, x + 8, low), SubsetColors[1]) << bin;
    }
}

TEST(GraphPictures, HistogramsCountPointsOfAnyKind)
{
    // The two graphs differ in the date mode alone. Classes of values have no dates, so neither
    // the scale nor the data table may change with it.
    const auto picture = [](int dates) {
        const ShownGraph graph({{1, 2, 2, 3, 3, 3, 8}});
        graph.Set({{QCP_nALLOWHISTOGRAM, 1},
                   {QCP_nAXISMETHOD, int(PlotMethod::Histogram)},
                   {QCP_nGRAPHTABLE, 2},
                   {QCP_nDATEINTERVAL, -1},
                   {QCP_nDATETIMEMODE, dates}});
        return graph.Picture({640, 480}).Pixels;
    };
    EXPECT_TRUE(picture(1) == picture(0));
}

// What a scroll does not draw again stays: tables, their hot spots, and shadows on a painted background.
TEST(GraphPictures, PartialBuildsShowAllTables)
{
    const ShownGraph graph({{3, 6, 4, 8, 5}, {2, 3, 5, 4, 6}}, {400, 300});
    Graph &chart = graph.Chart();
    chart.DeskGradient = {0xFFFFFF, 0xC0A080, 1};
    chart.DefaultStyleSet.ChartColors.DeskBackColor = Transparent;
    TableAnnotation &table = chart.Tables[0];
    table.Shown = table.HeaderColumn = 1;
    table.Rows = 2;
    // Twelve cells are enough for two rows of six columns. With three columns the first six are
    // used.
    for (int cell = 0; cell < 12; ++cell) {
        table.CellTexts.Add("text");
        table.CellHotSpots.Add(1);
    }
    constexpr int inColumns = 0, underPoints = 8;
    constexpr int above = 0, left = 3, inside = 8, free = 16, inBand = 100, besideBand = 200,
                  inDataTable = 300, atBandEdge = 400;
    // The chart is the same one throughout, so whatever an arrangement needs is set again in each
    // round, the data table included, which would otherwise stay on after location 300.
    for (int gradients : {0, 1}) {
        for (int type : {inColumns, underPoints}) {
            for (int location : {above, left, inside, free, inBand, besideBand, inDataTable, atBandEdge}) {
                table.Location = location;
                table.Type = type;
                table.Columns = type == underPoints ? 6 : 3;
                graph.Set({{QCP_nGRAPHTABLE, location == inDataTable ? 2 : 0},
                           {QCP_nBITMAPGRADIENTSTYLES, gradients}});
                std::vector<std::vector<unsigned char>> pictures;
                std::vector<int> hotSpots;
                // The complete build has to come first: it provides the pattern for the comparison
                // and the parts that the two partial builds leave as they are.
                for (ImageAction action :
                     {ImageAction::Full, ImageAction::LegendAndData, ImageAction::LabelsAndData}) {
                    chart.ResetImage(action, {});
                    chart.RepaintOutput();
                    pictures.push_back(graph.Shown().Pixels);
                    hotSpots.push_back(chart.HotSpotLists[DataSpots].GetSize());
                }
                EXPECT_TRUE(pictures[1] == pictures[0] && pictures[2] == pictures[0])
                    << "location " << location << " type " << type << " gradients " << gradients;
                // The length of the list must be the same after the three builds. A partial build
                // that added its spots without removing the old ones would make it grow.
                EXPECT_EQ(hotSpots, std::vector(3, hotSpots[0]))
                    << "location " << location << " type " << type;
            }
        }
    }
}

// Values without a size are missing ones, in every method.
TEST(GraphPictures, ValuesWithoutASizeAreMissing)
{
    const float nan = std::numeric_limits<float>::quiet_NaN(),
                endless = std::numeric_limits<float>::infinity();
    // The odd numbers stand exactly where the plain graph has its zeros, so the two pictures agree
    // if those points are left out in both.
    const ShownGraph odd({{3, nan, 5, endless, 8, 6}, {4, 7, -endless, 2, 5, nan}});
    const ShownGraph plain({{3, 0, 5, 0, 8, 6}, {4, 7, 0, 2, 5, 0}}); // 0 stands for missing data
    for (int method = 0; method <= 31; ++method) {
        // Stacking is switched on because sums are where one such value could spread to the
        // subsets above it. Both graphs go through the methods in the same order and so carry the
        // same history.
        for (const ShownGraph *graph : {&odd, &plain})
            graph->Set({{QCP_nNOSTACKING, 0}, {QCP_nALLOWHISTOGRAM, 1}, {QCP_nAXISMETHOD, method}});
        EXPECT_TRUE(odd.Picture({300, 200}).Pixels == plain.Picture({300, 200}).Pixels)
            << "method " << method;
    }
}

// Tables that belong to an axis are drawn wherever they stand, once, however axes and grid are arranged.
TEST(GraphPictures, TablesOfAxesAreDrawn)
{
    const ShownGraph graph(values);
    const unsigned hotSpots[] = {1, 1, 1, 1};
    graph.Set({{QCP_nTABLESHOW, 1}, {QCP_nTABLEROWS, 1}, {QCP_nTABLECOLUMNS, 4}, {QCP_nTABLETYPE, 8}});
    QCvset(graph.Handle, QCP_szaTABLECELLTEXTS, "a\tb\tc\td", 4);
    QCvset(graph.Handle, QCP_naTABLECELLHOTSPOTS, hotSpots, 4);
    for (const int location : {100, 200, 400}) {
        for (const int separated : {0, 1}) {
            for (const int gridInFront : {0, 1}) {
                for (const int dataTable : {0, 2}) {
                    // The sum tells the combination: 413 means location 400, separated axes, the
                    // grid in front and a data table.
                    SCOPED_TRACE(location + 10 * separated + gridInFront + dataTable);
                    graph.Set({{QCP_nTABLELOCATION, location},
                               {QCP_nMULTIAXISSTYLE, separated},
                               {QCP_nGRIDINFRONT, gridInFront},
                               {QCP_nGRAPHTABLE, dataTable}});
                    QCresetimage(graph.Handle, 640, 480);
                    const std::vector<HotSpot> cells = graph.HotSpots(2, HotSpotTable);
                    // One row with four columns gives four spots. A table that was not drawn would
                    // have none, and one drawn twice would have eight.
                    ASSERT_EQ(cells.size(), 4u);
                    const RECT &area = graph.Chart().GraphRect;
                    // Location 400 is the one of the three that has to lie within the graph's own
                    // area.
                    EXPECT_TRUE(location != 400 ||
                                (cells[0].top >= area.top && cells[0].bottom <= area.bottom));
                }
            }
        }
    }
}

TEST(GraphPictures, HighTablesGoOnBetweenSeparatedAxes)
{
    constexpr int insideGraph = 8, tableColor = 0x80FFFF;
    for (int gridInFront : {0, 1}) {
        const ShownGraph graph(values);
        // One subset for each of two axes, which leaves a gap between their frames.
        const unsigned axes[] = {1, 1}, text = tableColor;
        QCvset(graph.Handle, QCP_naAXISSUBSETS, axes, 2);
        graph.Set({{QCP_nMULTIAXISSTYLE, 1},
                   {QCP_nGRIDINFRONT, gridInFront},
                   {QCP_nTABLEROWS, 16},
                   {QCP_nTABLECOLUMNS, 1},
                   {QCP_nTABLELOCATION, insideGraph},
                   {QCP_nTABLEOPTION2, int(text)},
                   {QCP_nTABLESHOW, 1}});
        const RgbImage image = graph.Picture({500, 400});
        const Graph &chart = graph.Chart();
        const RECT &table = chart.Tables[0].Rect;
        // The gap reaches from the bottom of the upper frame to the top of the lower one.
        const int top = chart.AxisFrameRect[0].bottom, bottom = chart.AxisFrameRect[1].top;
        // The table must begin above the gap and end below it, or the colour taken in between
        // would prove nothing. Hence the test stops here if its sixteen rows are not high enough.
        ASSERT_LT(table.top, top);
        ASSERT_GT(table.bottom, bottom);
        // In the middle of the gap, close to the right side of the table, its background has to be
        // seen with the grid behind the data as well as in front.
        EXPECT_EQ(ColorAt(image, table.right - 3, (top + bottom) / 2), COLORREF(tableColor)) << gridInFront;
    }
}
