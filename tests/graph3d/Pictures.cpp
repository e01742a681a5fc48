// Whole pictures of 3-D charts.
#include "support/HostChart.h"
#include "types/graph3d/BoxView.h"
#include "types/graph3d/SGraph3D.h"
#include "types/graph3d/TextRoom.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstring>
#include <limits>

namespace {

// Single points in one subset, with all three axes fixed from 0 to 10. Other heights therefore do
// not change the scales, and two such charts can be compared pixel by pixel. X and Z are given for
// four points; a test with another number has to set both again.
struct Points : HostChart<SGraph3D> {
    explicit Points(const std::vector<float> &heights) : HostChart(QCSGRAPH3D, {400, 300}, true)
    {
        const double ends[] = {0, 10};
        SetData({heights});
        SetData({{2, 4, 6, 8}}, QCP_faXDATA);
        SetData({{5, 5, 5, 5}}, QCP_faZDATA);
        // Each row holds the properties of one axis: the mode, its low end and its high end. Mode
        // 3 fixes both ends, so neither follows the data.
        for (const auto &[mode, low, high] : {std::tuple{QCP_nXRANGEMODE, QCP_dXMANUALMIN, QCP_dXMANUALMAX},
                                              {QCP_nYRANGEMODE, QCP_dAXISMANUALMIN, QCP_dAXISMANUALMAX},
                                              {QCP_nZRANGEMODE, QCP_dCONTOURMIN, QCP_dCONTOURMAX}}) {
            QCnset(Handle, mode, 3);
            QCvset(Handle, low, &ends[0], 1);
            QCvset(Handle, high, &ends[1], 1);
        }
        Set({{QCP_nPOLYMODE, 4}, {QCP_nAXISMETHOD, 2}, {QCP_nROTATION, 20}});
        QCresetimage(Handle, 0, 0);
    }
};

// How much of a text lies under another one, at most: 0 to 1.
double LargestOverlap(const std::vector<HotSpot> &texts, Extent image)
{
    const size_t count = texts.size();
    // A table of count by count. Every pixel adds to all pairs of texts that contain it, and a
    // text paired with itself counts its own size.
    std::vector<int> shared(count * count); // pixels, by pairs; on the diagonal those of one text
    for (int y = 0; y < image.Height; ++y) {
        for (int x = 0; x < image.Width; ++x) {
            std::vector<size_t> here;
            for (size_t i = 0; i < count; ++i) {
                if (Contains(texts[i], POINT{x, y}))
                    here.push_back(i);
            }
            for (const size_t a : here) {
                for (const size_t b : here)
                    ++shared[a * count + b];
            }
        }
    }
    double largest = 0;
    for (size_t i = 0; i < shared.size(); ++i) {
        // The index splits into a row and a column: with three texts, 5 is row 1 and column 2, and
        // the size of text 1 stands at 1 * 4 = 4. Each pair occurs in both orders, so a small text
        // under a large one is measured by its own size. Where shared[i] is not 0, that size is
        // not 0 either.
        if (i / count != i % count && shared[i])
            largest = std::max(largest, double(shared[i]) / shared[i / count * (count + 1)]);
    }
    return largest;
}

// Pure red, since the lowest byte of a COLORREF is red.
constexpr COLORREF TitleColor = 0x0000FF;
// Where a title in that colour has its letters.
std::vector<POINT> FindTitle(const RgbImage &image)
{
    std::vector<POINT> places;
    for (int y = 0; y < image.Height; ++y) {
        for (int x = 0; x < image.Width; ++x) {
            const COLORREF color = ColorAt(image, x, y);
            // Letters are blended with what lies behind them. Half red on white is still 255
            // against 128 and counts, while greys have equal parts and do not.
            if (Red(color) > Green(color) + 60)
                places.push_back({x, y});
        }
    }
    return places;
}
constexpr int TitleOnly = 4; // of an axis

} // namespace

TEST(BoxPictures, TakeNewPointsWithoutANewImage)
{
    const Points live({3, 8, 0, 0}), fresh({3, 8, 4, 9});
    // Draws once before the new values arrive, so there is an image that can be kept. The same
    // handle at the end shows that it was not made anew.
    live.Shown();
    const HMETAFILE image = live.Chart().ImageMetafile;
    const float values[] = {3, 8, 4, 9};
    QCvset(live.Handle, QCP_faYDATA, values, 4);
    // The first two values stay as they were; those from index 2 on are new. The 100 is far more
    // than the two points that are left.
    QCpartialresetimage(live.Handle, 2, 100);
    EXPECT_TRUE(live.Shown().Pixels == fresh.Shown().Pixels);
    EXPECT_EQ(live.Chart().ImageMetafile, image);
}

// The rim of texts behind the data has the colour of the background; bitmaps and gradients have none.
TEST(BoxPictures, TextsHaveNoDarkRimOnGradients)
{
    constexpr int mediumShadow = 6;
    const Points points({3, 8, 4, 9});
    // The foreground is white, so the texts themselves bring no dark pixels.
    points.Set({{QCP_nBITMAPGRADIENTSTYLES, 1}, {QCP_nQUICKSTYLE, mediumShadow}, {QCP_nGRAPHFORE, 0xFFFFFF}});
    const RgbImage image = points.Picture({400, 300});
    const RECT &graph = points.Chart().GraphRect;
    int dark = 0;
    for (int y = graph.top + 2; y < graph.bottom - 2; ++y) {
        // Three bytes for each pixel and no padding between rows. The check reads the middle one,
        // which is green whether red or blue comes first.
        const unsigned char *row = image.Pixels.data() + 3 * y * image.Width;
        for (int x = graph.left + 2; x < graph.right - 2; ++x)
            dark += row[3 * x + 1] < 10;
    }
    EXPECT_EQ(dark, 0);
}

// Numbers and labels at the edges of the box, found by the mouse: at every angle each one can be read.
TEST(BoxPictures, NumbersDoNotCoverEachOther)
{
    for (const int kind : {1, 2}) {
        const HostChart<SGraph3D> box(QCSGRAPH3D, {400, 300}, false);
        box.SetData(
            {{5, 9, 4, 8, 7, 3, 6, 2, 5, 9}, {1, 2, 3, 4, 5, 6, 7, 8, 9, 9}, {4, 4, 4, 4, 4, 4, 4, 4, 4, 4}});
        const double floor = 0; // its number stands beside those of another axis
        QCvset(box.Handle, QCP_dAXISMANUALMIN, &floor, 1);
        QCvset(box.Handle, QCP_szaSUBSETLABELS, "Harbour\tMountains\tIslands", 3);
        box.Set({{QCP_nPOLYMODE, kind},
                 {QCP_nYRANGEMODE, 1},
                 {QCP_nSUBSETLABELHOTSPOTS, 1},
                 {QCP_nPOINTLABELHOTSPOTS, 1},
                 {QCP_nXLABELHOTSPOTS, 1},
                 {QCP_nYLABELHOTSPOTS, 1},
                 {QCP_nZLABELHOTSPOTS, 1}});
        // The steps of 70 degrees give 0, 70, 140, 210, 280 and 350, so the box is seen from all
        // sides, and mostly not straight.
        for (int angle = 0; angle < 360; angle += 70) {
            for (const int height : {0, 15, 50}) {
                box.Set({{QCP_nROTATION, angle}, {QCP_nVIEWINGHEIGHT, height}});
                QCresetimage(box.Handle, 400, 300);
                std::vector<HotSpot> texts;
                for (const int type : {HotSpotLeftNumber, HotSpotBottomNumber, HotSpotZNumber,
                                       HotSpotPointLabel, HotSpotSubsetLabel}) {
                    for (const HotSpot &spot : box.HotSpots(DataSpots, type))
                        texts.push_back(spot);
                }
                // Without this, a chart that leaves out its texts would pass the check of the
                // overlap.
                EXPECT_GT(texts.size(), 6u) << kind << " at " << angle << ", " << height;
                EXPECT_LT(LargestOverlap(texts, {400, 300}), 0.25)
                    << kind << " at " << angle << ", " << height;
            }
        }
    }
}

// With nothing else in the graph, labels that cover each other take fewer pixels together than alone.
TEST(BoxPictures, LabelsOfPointsKeepApart)
{
    constexpr int hidden = 5, ownTexts = 3;
    // The two labelled points are neighbours at the same height and depth, at X 2 and 4, so their
    // long texts have to make way for each other.
    const Points points({5, 5, 0, 0});
    const auto inkOf = [&](const std::vector<int> &labelled) {
        // The chart is used again for each call, so labels of the call before are removed first.
        QCvset(points.Handle, QCP_szaDATAPOINTLABELS, "", 0);
        for (const int cell : labelled)
            QCvsetcell(points.Handle, QCP_szaDATAPOINTLABELS, cell, "Harbour and islands");
        points.Set({{QCP_nXAXISFORM, hidden},
                    {QCP_nYAXISFORM, hidden},
                    {QCP_nZAXISSTYLE, hidden},
                    {QCP_nDATASHADOWS, 0},
                    {QCP_nINCLUDEDATALABELS, 1},
                    {QCP_nDATALABELSALLOWED, ownTexts}});
        const RgbImage image = points.Picture({400, 300});
        return std::count_if(image.Pixels.begin(), image.Pixels.end(), [](int shade) { return shade < 255; });
    };
    // Each is calculated before the next, so none is ready when the others subtract it. It holds
    // what is drawn without labels, such as the points themselves.
    const auto none = inkOf({}), first = inkOf({0}) - none, second = inkOf({1}) - none;
    EXPECT_GT(first, 100);
    // Exact equality works because covered pixels count once: any overlap would make the sum too
    // small.
    EXPECT_EQ(inkOf({0, 1}) - none, first + second);
}

// Also where the eye is level with the floor, which is a line then.
TEST(BoxPictures, TitlesOfTheFloorStandUnderTheData)
{
    const HostChart<SGraph3D> box(QCSGRAPH3D, {400, 300}, false);
    SGraph3D &chart = box.Chart();
    chart.Axes[DataX].NumberColor = TitleColor;
    for (int height = -10; height <= 50; ++height) {
        box.Set({{QCP_nXAXISFORM, TitleOnly}, {QCP_nVIEWINGHEIGHT, height}});
        const RgbImage image = box.Picture({400, 300});
        // Repeats the view of the picture. The room is asked for after drawing, when the chart has
        // its layout for this size and height.
        const BoxView view(0, height, chart.ProjectionDepth, RoomForBox(chart));
        const std::vector<POINT> title = FindTitle(image);
        // The check below is true for an empty list as well, so the title has to be found first.
        EXPECT_GT(title.size(), 10u) << height;
        EXPECT_TRUE(std::all_of(title.begin(), title.end(), [&](POINT at) {
            // At angle 0 the near edge of the floor is at Z BoxEnd. Y grows downwards, so larger
            // means below that edge.
            return at.y >= view.PlaceOf({0, -BoxEnd, BoxEnd}).Y;
        })) << height;
    }
}

// Seen straight from the front, too, where both sides of the edge are within the box.
TEST(BoxPictures, TitlesStandBesideTheFloor)
{
    const HostChart<SGraph3D> box(QCSGRAPH3D, {400, 300}, false);
    SGraph3D &chart = box.Chart();
    chart.Axes[DataZ].NumberColor = TitleColor;
    for (const Extent size : {Extent{400, 300}, {480, 400}, {700, 250}, {250, 500}}) {
        for (const int angle : {0, 5, 15, 355, 180}) {
            SCOPED_TRACE(std::to_string(size.Width) + " wide, from " + std::to_string(angle));
            box.Set({{QCP_nZAXISSTYLE, TitleOnly}, {QCP_nROTATION, angle}});
            const RgbImage image = box.Picture(size);
            const BoxView view(angle, 0, chart.ProjectionDepth, RoomForBox(chart));
            std::vector<POINT> corners;
            // The corners go round the floor. In a crossed order the polygon would look like a bow
            // tie, and titles on the parts beside it would go unnoticed.
            for (const auto &[x, z] : {std::pair{1, 1}, {1, -1}, {-1, -1}, {-1, 1}})
                corners.push_back(view.At({x * BoxEnd, -BoxEnd, z * BoxEnd}));
            const HRGN floor = CreatePolygonRgn(corners);
            const std::vector<POINT> title = FindTitle(image);
            EXPECT_GT(title.size(), 10u);
            EXPECT_TRUE(std::none_of(title.begin(), title.end(),
                                     [floor](POINT at) { return PtInRegion(floor, at.x, at.y); }));
            // The region belongs to this test, one for each size and angle. The checks above do
            // not leave the loop when they fail, so this line is reached.
            DeleteObject(floor);
        }
    }
}

TEST(BoxPictures, LongTitlesAreThereAtEveryAngle)
{
    const HostChart<SGraph3D> box(QCSGRAPH3D, {480, 360}, false);
    box.Chart().Axes[DataX].NumberColor = TitleColor;
    QCszset(box.Handle, QCP_szXAXISTITLE, "Longitude of the survey area, degrees east");
    // At some of the 36 angles the edge of the X axis runs almost towards the eye and is short on
    // the image. The title has to be drawn there as well.
    for (int angle = 0; angle < 360; angle += 10) {
        box.Set({{QCP_nXAXISFORM, TitleOnly}, {QCP_nROTATION, angle}});
        EXPECT_GT(FindTitle(box.Picture({480, 360})).size(), 100u) << angle;
    }
}

// One long name beside the bars leaves titles, numbers and other names as they are.
TEST(BoxPictures, LongNamesShrinkAlone)
{
    const HostChart<SGraph3D> box(QCSGRAPH3D, {500, 360}, false);
    box.SetData({{5, 9, 4}, {1, 2, 3}, {4, 4, 4}});
    // Returns the height of the texts together with the number of names, so one comparison shows
    // both whether all texts shrank and whether a name was dropped.
    const auto textsWith = [&](const char *name) {
        // Sets all three names before one is replaced, so the result does not depend on the call
        // before.
        QCvset(box.Handle, QCP_szaSUBSETLABELS, "North\tCentre\tSouth", 3);
        QCvsetcell(box.Handle, QCP_szaSUBSETLABELS, 1, name);
        box.Set({{QCP_nPOLYMODE, 2},
                 {QCP_nSUBSETLABELHOTSPOTS, 1},
                 {QCP_nPOINTLABELHOTSPOTS, 1},
                 {QCP_nVIEWINGHEIGHT, 20},
                 {QCP_nROTATION, 30}});
        QCresetimage(box.Handle, 500, 360);
        return std::pair(box.Chart().TextSize.Height, box.HotSpots(DataSpots, HotSpotSubsetLabel).size() +
                                                          box.HotSpots(DataSpots, HotSpotPointLabel).size());
    };
    const auto usual = textsWith("Centre");
    // Three subsets and three points, each with its name.
    EXPECT_EQ(usual.second, 6u);
    for (const char *name : {"Heat exchangers", "Heat exchangers and pumps",
                             "Heat exchangers and pumps of the northern and the eastern region, all of them"})
        EXPECT_EQ(textsWith(name), usual) << name;
}

// Nothing else tells whose bars these are. Towards the far corner there is little room for names, and none
// for twelve that are seen from the side.
TEST(BoxPictures, EachRowAndPointHasItsName)
{
    const struct {
        Extent Size;
        const char *Rows, *Points;
    } cases[] = {
        {{600, 340},
         "North\tSouth\tEast\tWest",
         "Jan\tFeb\tMar\tApr\tMay\tJun\tJul\tAug\tSep\tOct\tNov\tDec"},
        {{420, 200}, "Strawberries\tChocolate\tVanilla", "Field service\tHuman resources\tPurchasing\tLegal"},
    };
    for (const auto &c : cases) {
        const HostChart<SGraph3D> box(QCSGRAPH3D, c.Size, false);
        // Names are separated by tabs, so there is one more name than tabs.
        const auto rows = size_t(std::count(c.Rows, c.Rows + strlen(c.Rows), '\t') + 1),
                   points = size_t(std::count(c.Points, c.Points + strlen(c.Points), '\t') + 1);
        // A number does not turn into a vector by itself, so the braces mean this many copies of
        // the row, not a list of two elements.
        box.SetData({rows, std::vector<float>(points, 5)});
        QCvset(box.Handle, QCP_szaSUBSETLABELS, c.Rows, int(rows));
        QCvset(box.Handle, QCP_szaPOINTLABELS, c.Points, int(points));
        for (const int angle : {0, 15, 30, 45, 135, 180, 210, 225, 315, 330}) {
            box.Set({{QCP_nPOLYMODE, 2},
                     {QCP_nSUBSETLABELHOTSPOTS, 1},
                     {QCP_nPOINTLABELHOTSPOTS, 1},
                     {QCP_nROTATION, angle}});
            QCresetimage(box.Handle, c.Size.Width, c.Size.Height);
            // Equal, not at least: a name that is left out fails, and so does one that has two
            // spots.
            EXPECT_EQ(box.HotSpots(DataSpots, HotSpotSubsetLabel).size(), rows) << c.Rows << angle;
            EXPECT_EQ(box.HotSpots(DataSpots, HotSpotPointLabel).size(), points) << c.Points << angle;
        }
    }
}

// At the far corner the last name stands where the lowest number does.
TEST(BoxPictures, NamesStayWhereTheyMeetNumbers)
{
    const HostChart<SGraph3D> box(QCSGRAPH3D, {600, 340}, false);
    box.SetData({6, {5, 9, 4}});
    QCvset(box.Handle, QCP_szaSUBSETLABELS,
           "Human resources\tField service\tResearch and development\tLogistics\tAccounting\tMarketing", 6);
    // Two pairs of angles that are half a turn apart: 60 and 240, 75 and 255. The names meet the
    // numbers from either side.
    for (const int angle : {60, 75, 240, 255}) {
        box.Set({{QCP_nPOLYMODE, 2}, {QCP_nSUBSETLABELHOTSPOTS, 1}, {QCP_nROTATION, angle}});
        QCresetimage(box.Handle, 600, 340);
        EXPECT_EQ(box.HotSpots(DataSpots, HotSpotSubsetLabel).size(), 6u) << angle;
    }
}

// Without names they are counted: a few large numbers at even steps say more than all in tiny letters.
TEST(BoxPictures, CountedBarsHaveEvenNumbers)
{
    const HostChart<SGraph3D> box(QCSGRAPH3D, {640, 420}, false);
    box.SetData({30, std::vector<float>(30, 5)});
    box.Set({{QCP_nPOLYMODE, 2}, {QCP_nPOINTLABELHOTSPOTS, 1}, {QCP_nROTATION, 10}});
    QCresetimage(box.Handle, 640, 420);
    const std::vector<HotSpot> numbers = box.HotSpots(DataSpots, HotSpotPointLabel);
    // Stops the test if there are too few, because the loop reads the first two numbers to get the
    // step.
    ASSERT_GE(numbers.size(), 5u);
    EXPECT_LE(numbers.size(), 15u);
    // All distances must equal the first: 0, 3, 6, 9 would pass, 0, 3, 7 would not.
    for (size_t i = 2; i < numbers.size(); ++i)
        EXPECT_EQ(numbers[i].id1 - numbers[i - 1].id1, numbers[1].id1 - numbers[0].id1) << i;
}

TEST(BoxPictures, CutNamesDoNotReadAlike)
{
    const HostChart<SGraph3D> box(QCSGRAPH3D, {300, 160}, false);
    box.SetData({{5, 9}, {1, 2}, {4, 4}});
    // The first two names differ in their last word only. If the end were cut off, both would read
    // the same.
    QCvset(box.Handle, QCP_szaSUBSETLABELS,
           "Regional office for statistics and census, all of the North\t"
           "Regional office for statistics and census, all of the South\tEnergy",
           3);
    box.Set({{QCP_nPOLYMODE, 2}, {QCP_nVIEWINGHEIGHT, 20}, {QCP_nROTATION, 30}});
    QCresetimage(box.Handle, 300, 160);
    const std::string picture = box.Recording();
    // The dots prove that something was cut in this small image. The ends of both long names must
    // still be there, and the short one must be whole.
    for (const char *text : {"...", "the North", "the South", "Energy"})
        EXPECT_NE(picture.find(text), std::string::npos) << text;
}

// Where points crowd, values that would lie on others are left out. Texts of the host all stay.
TEST(BoxPictures, ValuesOfCrowdedPointsAreNoHeap)
{
    enum { None = 0, Values = 1, OwnTexts = 3, Hidden = 5 };
    // Of texts that are all the same, beside points that are not seen.
    const auto inkOf = [](int count, int kind) {
        // All points share X and Y, so all values read the same and their texts have the same
        // number of pixels. Only Z differs, from 4 in steps of 0.2 up to 5.6 for nine points, well
        // within the axis.
        std::vector<float> same(size_t(count), 5), apart;
        for (int i = 0; i < count; ++i)
            apart.push_back(4 + 0.2f * float(i));
        // The constructor gives X and Z for four points, so both are replaced to match the count.
        const Points points(same);
        points.SetData({same}, QCP_faXDATA);
        points.SetData({apart}, QCP_faZDATA);
        const COLORREF white = 0xFFFFFF;
        QCvset(points.Handle, QCP_dwaSUBSETCOLORS, &white, 1);
        for (int i = 0; i < count; ++i)
            QCvsetcell(points.Handle, QCP_szaDATAPOINTLABELS, i, "Harbour");
        points.Set({{QCP_nXAXISFORM, Hidden},
                    {QCP_nYAXISFORM, Hidden},
                    {QCP_nZAXISSTYLE, Hidden},
                    {QCP_nDATASHADOWS, 0},
                    {QCP_nINCLUDEDATALABELS, 1},
                    {QCP_nDATALABELSALLOWED, kind}});
        const RgbImage image = points.Picture({400, 300});
        return std::count_if(image.Pixels.begin(), image.Pixels.end(), [](int shade) { return shade < 255; });
    };
    // One is the ink of a single value. If the crowd shows whole values that do not touch, its ink
    // is a multiple of that: three texts give exactly three times as much, while an overlap or a
    // cut text leaves a remainder.
    const auto none = inkOf(1, None), one = inkOf(1, Values) - none, crowd = inkOf(9, Values) - none;
    EXPECT_GT(one, 100);
    EXPECT_GT(crowd, one);
    EXPECT_EQ(crowd % one, 0);
    // Here texts may cover each other, so the ink does not grow evenly. But each further one must
    // add something, or it was left out.
    for (int count = 2; count < 10; ++count)
        EXPECT_GT(inkOf(count, OwnTexts), inkOf(count - 1, OwnTexts)) << count;
}

// Hosts may give axes smaller ranges than the data have. What lies beyond looks as if it were not there, and
// the rest as if it ended at the box.
TEST(BoxPictures, DataEndAtTheBox)
{
    struct Line {
        std::vector<float> X, Y;
    };
    const auto pictureOf = [](int kind, int method, const Line &line) {
        const HostChart<SGraph3D> box(QCSGRAPH3D, {400, 300}, false);
        const size_t count = line.X.size();
        // Two subsets with the same line, at Z 10 and Z 20, so a surface reaches through the whole
        // depth of the box.
        box.SetData({line.Y, line.Y});
        box.SetData({line.X, line.X}, QCP_faXDATA);
        box.SetData({std::vector<float>(count, 10), std::vector<float>(count, 20)}, QCP_faZDATA);
        constexpr double low = 10, high = 20;
        for (const int end : {QCP_dXMANUALMIN, QCP_dAXISMANUALMIN, QCP_dCONTOURMIN})
            QCvset(box.Handle, unsigned(end), &low, 1);
        for (const int end : {QCP_dXMANUALMAX, QCP_dAXISMANUALMAX, QCP_dCONTOURMAX})
            QCvset(box.Handle, unsigned(end), &high, 1);
        constexpr int fixed = 3;
        box.Set({{QCP_nPOLYMODE, kind},
                 {QCP_nAXISMETHOD, method},
                 {QCP_nXRANGEMODE, fixed},
                 {QCP_nYRANGEMODE, fixed},
                 {QCP_nZRANGEMODE, fixed},
                 {QCP_nDATASHADOWS, 0},
                 {QCP_nROTATION, 30},
                 {QCP_nVIEWINGHEIGHT, 20}});
        return box.Picture({400, 300}).Pixels;
    };
    enum { Surface = 1, Bars, Scatter = 4 };
    enum { Wires, Plain, Shaded };
    // Within this test Points is a number and hides the struct of that name.
    enum { Points, Lines, Both, Curtains };
    // The slope rises by 20 while X goes from 12 to 18. It enters at height 10, a quarter of the
    // way, at X 12 + 1.5 = 13.5, and leaves at height 20, three quarters of the way, at 16.5. The
    // points of the last line are all outside 10 to 20 and give the empty box.
    const Line slope = {{12, 18}, {5, 25}}, shownSlope = {{13.5f, 16.5f}, {10, 20}},
               nothing = {{0, 1}, {0, 1}};
    // Given is what the host hands in, Shown is data within the box that must look the same. The
    // curtain needs a third point: where the line is above the box, from 16.5 to 18, the curtain
    // below it still fills the full height.
    const struct {
        const char *Name;
        int Kind, Method;
        Line Given, Shown;
    } cases[] = {
        {"slope", Surface, Shaded, slope, shownSlope},
        {"wires", Surface, Wires, slope, shownSlope},
        {"surface across the walls", Surface, Plain, {{0, 30}, {15, 15}}, {{10, 20}, {15, 15}}},
        {"surface above the box", Surface, Shaded, {{12, 18}, {22, 25}}, nothing},
        {"bars", Bars, Shaded, {{1, 2, 3}, {5, 15, 25}}, {{1, 2, 3}, {0, 15, 20}}},
        {"points", Scatter, Points, {{5, 12, 15, 18, 30}, {15, 5, 12, 25, 15}}, {{15}, {12}}},
        {"line", Scatter, Lines, slope, shownSlope},
        {"line through the walls", Scatter, Lines, {{5, 30}, {15, 15}}, {{10, 20}, {15, 15}}},
        {"line beside the box", Scatter, Lines, {{2, 5}, {12, 15}}, nothing},
        {"curtain", Scatter, Curtains, slope, {{13.5f, 16.5f, 18}, {10, 20, 20}}},
        {"curtain below the floor", Scatter, Curtains, {{12, 18}, {5, 8}}, nothing},
    };
    for (const auto &c : cases) {
        const auto given = pictureOf(c.Kind, c.Method, c.Given);
        EXPECT_TRUE(given == pictureOf(c.Kind, c.Method, c.Shown)) << c.Name;
        // Two empty pictures would be equal, too. So the cases that should show something must
        // differ from the empty box, and the others must not.
        const bool isEmpty = given == pictureOf(c.Kind, c.Method, nothing);
        EXPECT_EQ(isEmpty, c.Shown.Y == nothing.Y) << c.Name;
    }
}

TEST(BoxPictures, AreGreyInMonochrome)
{
    enum { Surface = 1, Bars = 2, Scatter = 4 };
    const HostChart<SGraph3D> box(QCSGRAPH3D, {300, 240}, false);
    box.SetData({{1, 5, 3}, {4, 2, 6}});
    box.SetData({{1, 2, 3}, {1, 2, 3}}, QCP_faXDATA);
    box.SetData({{1, 1, 1}, {2, 2, 2}}, QCP_faZDATA);
    for (const int mode : {Surface, Bars, Scatter}) {
        for (const int method : {0, 1, 2, 3, 4}) {
            box.Set({{QCP_nPOLYMODE, mode}, {QCP_nAXISMETHOD, method}, {QCP_nVIEWINGSTYLE, 1}});
            const RgbImage image = box.Picture({300, 240});
            int colored = 0;
            for (int y = 0; y < image.Height; ++y) {
                for (int x = 0; x < image.Width; ++x) {
                    const COLORREF color = ColorAt(image, x, y);
                    // Grey means that red, green and blue are exactly equal; a single tinted pixel
                    // is enough to fail.
                    colored += Red(color) != Green(color) || Red(color) != Blue(color);
                }
            }
            EXPECT_EQ(colored, 0) << "mode " << mode << ", method " << method;
        }
    }
}

// White ones could not be told from the background.
TEST(BoxPictures, GreyBarsDifferFromTheBackground)
{
    const HostChart<SGraph3D> box(QCSGRAPH3D, {300, 240}, false);
    box.SetData({{5, 5, 5}, {1, 1, 1}});
    box.Set({{QCP_nPOLYMODE, 2}, {QCP_nAXISMETHOD, 1}, {QCP_nVIEWINGSTYLE, 1}, {QCP_nROTATION, 30}});
    const RgbImage image = box.Picture({300, 240});
    const RECT &graph = box.Chart().GraphRect;
    int grey = 0;
    for (int y = graph.top; y < graph.bottom; ++y) {
        for (int x = graph.left; x < graph.right; ++x) {
            // Red alone is enough, since the picture is grey. Neither near black, as lines and
            // texts are, nor near white counts.
            const int shade = Red(ColorAt(image, x, y));
            grey += shade > 0x20 && shade < 0xF0;
        }
    }
    // At least a tenth of the graph has to be in between, more than the soft edges of letters
    // would give.
    EXPECT_GT(grey, (graph.right - graph.left) * (graph.bottom - graph.top) / 10);
}

// Long ones become smaller and are cut, but they are there.
TEST(BoxPictures, HostsMayPutWordsInPlaceOfNumbers)
{
    HostChart<SGraph3D> box(QCSGRAPH3D, {500, 360}, true);
    const auto numbersWith = [&](const char *word) {
        // The word is captured by value: the handler stays in the chart after this function has
        // returned, when the parameter no longer exists. Without a word it returns at once and the
        // numbers stay as they are.
        box.OnNotify = [&, word](int code) {
            if (code != NotifyCustomGridNumber || !word)
                return;
            CustomGridNumberRec number = {};
            // Reads the whole record first and changes the text alone, so that the other fields go
            // back as they came.
            QCvget(box.Handle, QCP_structCUSTOMGRIDNUMBER, &number);
            strcpy(number.Text, word);
            QCvset(box.Handle, QCP_structCUSTOMGRIDNUMBER, &number, 1);
        };
        box.Set({{QCP_nCUSTOMXGRIDNUMBERS, 1},
                 {QCP_nCUSTOMYGRIDNUMBERS, 1},
                 {QCP_nCUSTOMZGRIDNUMBERS, 1},
                 {QCP_nXLABELHOTSPOTS, 1},
                 {QCP_nYLABELHOTSPOTS, 1},
                 {QCP_nZLABELHOTSPOTS, 1},
                 {QCP_nROTATION, 30}});
        QCresetimage(box.Handle, 0, 0);
        return std::array{box.HotSpots(DataSpots, HotSpotBottomNumber).size(),
                          box.HotSpots(DataSpots, HotSpotLeftNumber).size(),
                          box.HotSpots(DataSpots, HotSpotZNumber).size()};
    };
    const auto numbers = numbersWith(nullptr);
    EXPECT_GT(numbers[1], 2u);
    for (const char *word :
         {"moderate", "high, with strong gusts", "much higher than in all the years before this"}) {
        const auto words = numbersWith(word);
        // Compared with the plain numbers of the same view: long words may not cause any axis to
        // have fewer entries.
        for (const int axis : {0, 1, 2})
            EXPECT_GE(words[size_t(axis)], numbers[size_t(axis)]) << word << ' ' << axis;
    }
    box.OnNotify = nullptr;
}

// A value that means "no data" leaves a hole in a surface and its contours, as no number does. Only 0 is a
// height like others, unless the host says so.
TEST(BoxPictures, SurfacesHaveGaps)
{
    constexpr float none = std::numeric_limits<float>::quiet_NaN();
    // The gap is the second point of the second subset, inside the grid, so the four cells around
    // it are affected. All other values stay the same, and pictures can differ only by how the gap
    // is treated.
    const auto pictureOf = [](float gap, double missing, int method, int map) {
        const HostChart<SGraph3D> box(QCSGRAPH3D, {400, 300}, false);
        box.SetData({{1, 2, 3, 4}, {2, gap, 5, 6}, {3, 5, 7, 8}, {4, 6, 8, 9}});
        QCvset(box.Handle, QCP_dNULLDATAVALUE, &missing, 1);
        box.Set({{QCP_nAXISMETHOD, method}, {QCP_n2DCONTOUR, map}, {QCP_nVIEWINGHEIGHT, 20}});
        return box.Picture({400, 300}).Pixels;
    };
    for (const auto &[method, map] : {std::pair{0, 2}, {2, 0}, {4, 3}}) {
        const auto hole = pictureOf(none, 0, method, map);
        // As a float, -99.9 is about -99.900002, which does not equal the double given as the
        // missing value. The two still have to be recognised as the same.
        for (const double missing : {-9999.0, -99.9, 1e20}) // single precision rounds some
            EXPECT_TRUE(pictureOf(float(missing), missing, method, map) == hole) << missing << ' ' << method;
        // Here the gap is 0 and the value for missing data is 0 as well, and still the surface
        // must be drawn there, down to height 0.
        EXPECT_FALSE(pictureOf(0, 0, method, map) == hole) << method;
    }
}
