// Figures of the host in the box: they stand where the data of the same values do, and only where they can be
// seen among them.
#include "support/HostChart.h"
#include "types/graph3d/SGraph3D.h"

#include <gtest/gtest.h>

#include <map>

namespace {

// A chart with three rows of five data points and four figures. Y is 10 * row + column, X the
// column and Z the row, so the first figure at (2, 12, 1) shares its place with point 2 of row 1,
// and the second at (4, 24, 2) with point 4 of row 2.
struct Annotated : HostChart<SGraph3D> {
    explicit Annotated(const Settings &settings) : HostChart(QCSGRAPH3D, {500, 400}, false)
    {
        const double xs[] = {2, 4, 0, 0}, ys[] = {12, 24, 5, 5}, zs[] = {1, 2, 0, 0};
        const unsigned types[] = {4, 1, 1, 38}; // the third symbol stands on the end of the X axis
        SetData({{0, 1, 2, 3, 4}, {10, 11, 12, 13, 14}, {20, 21, 22, 23, 24}});
        SetData({{0, 1, 2, 3, 4}, {0, 1, 2, 3, 4}, {0, 1, 2, 3, 4}}, QCP_faXDATA);
        SetData({{0, 0, 0, 0, 0}, {1, 1, 1, 1, 1}, {2, 2, 2, 2, 2}}, QCP_faZDATA);
        QCvset(Handle, QCP_daGRAPHANNOTX, xs, 4);
        QCvset(Handle, QCP_daGRAPHANNOTY, ys, 4);
        QCvset(Handle, QCP_daGRAPHANNOTZ, zs, 4);
        QCvset(Handle, QCP_naGRAPHANNOTTYPE, types, 4);
        Set({{QCP_nSHOWANNOTATIONS, 1},
             {QCP_nGRAPHANNOTATIONHOTSPOTS, 1},
             {QCP_nPOINTHOTSPOTS, 1},
             {QCP_nXRANGEMODE, 1},
             {QCP_nROTATION, 35},
             {QCP_nVIEWINGHEIGHT, 20}});
        // The settings of a test come after the common ones, so they win. The image is built last,
        // with both in force.
        Set(settings);
        QCresetimage(Handle, 500, 400);
    }
};

POINT MiddleOf(const HotSpot &spot)
{
    return {(spot.left + spot.right) / 2, (spot.top + spot.bottom) / 2};
}

// Places of the figures that the mouse finds, by their index.
std::map<int, POINT> Figures(const Annotated &box)
{
    std::map<int, POINT> places;
    for (const HotSpot &spot : box.HotSpots(DataSpots, HotSpotGraphAnnotation))
        places[spot.id1] = MiddleOf(spot);
    return places;
}

} // namespace

TEST(BoxFigures, StandWhereTheDataDo)
{
    for (const int kind : {1, 4}) {
        const Annotated box({{QCP_nPOLYMODE, kind}, {QCP_nSHOWLEGEND, 0}});
        std::map<int, POINT> figures = Figures(box);
        int found = 0;
        for (const HotSpot &data : box.HotSpots(DataSpots, HotSpotDataPoint)) {
            // Picks the two data points that have a figure at the same values and skips the
            // others.
            const int figure = data.id1 == 1 && data.id2 == 2 ? 0 : data.id1 == 2 && data.id2 == 4 ? 1 : -1;
            if (figure < 0)
                continue;
            ++found;
            // A figure without a spot is added to the map here as (0, 0), so its absence shows as
            // a wrong place.
            EXPECT_NEAR(MiddleOf(data).x, figures[figure].x, 1);
            EXPECT_NEAR(MiddleOf(data).y, figures[figure].y, 1);
        }
        // Without this count the test would pass if the data had no spots at all.
        EXPECT_EQ(found, 2);
    }
}

TEST(BoxFigures, AreShownWhereTheyCanBeSeen)
{
    // The third and fourth figures have the same place but different types. In the first case only
    // the third is hidden, and changing the range mode of X brings it back.
    const struct {
        HostChart<SGraph3D>::Settings Settings;
        std::vector<int> Shown;
    } cases[] = {
        {{}, {0, 1, 3}},
        {{{QCP_nSHOWANNOTATIONS, 0}}, {}},
        {{{QCP_nAXISMETHOD, 2}}, {}},
        {{{QCP_nAXISMETHOD, 2}, {QCP_nANNOTATIONOPTION3D, 1}}, {0, 1, 3}},
        {{{QCP_nANNOTATIONPASS, 0}}, {0, 1, 3}},
        {{{QCP_nXRANGEMODE, 0}}, {0, 1, 2, 3}},
    };
    for (const auto &c : cases) {
        std::vector<int> shown;
        // The chart is needed only until Figures returns, since the map holds its own copies of
        // the places.
        for (const auto &[figure, place] : Figures(Annotated(c.Settings)))
            shown.push_back(figure);
        // The map goes through its keys in ascending order, so the lists above must be ascending
        // too. The number in the message is the index of the case.
        EXPECT_EQ(shown, c.Shown) << &c - cases;
    }
}

TEST(BoxFigures, ShapesStayWhenTheBoxTurns)
{
    constexpr COLORREF red = 0x0000FF;
    const unsigned filledRectangle[] = {46, 47, 55}, colors[] = {red, red, red};
    // The first two entries differ in X, Y and Z alike, so the shape extends along every axis of
    // the box.
    const double xs[] = {1, 3, 0}, ys[] = {5, 20, 0}, zs[] = {0.5, 1.5, 0};
    const Annotated box({});
    // These three entries take the place of the four that the constructor has set.
    QCvset(box.Handle, QCP_daGRAPHANNOTX, xs, 3);
    QCvset(box.Handle, QCP_daGRAPHANNOTY, ys, 3);
    QCvset(box.Handle, QCP_daGRAPHANNOTZ, zs, 3);
    QCvset(box.Handle, QCP_naGRAPHANNOTTYPE, filledRectangle, 3);
    QCvset(box.Handle, QCP_dwaGRAPHANNOTCOLOR, colors, 3);
    for (int angle = 0; angle < 360; angle += 60) {
        box.Set({{QCP_nROTATION, angle}});
        const RgbImage image = box.Picture({500, 400});
        int filled = 0;
        // Three bytes make a pixel, red first, so only pure red counts. Shaded or blended pixels
        // are left out.
        for (size_t i = 0; i < image.Pixels.size(); i += 3)
            filled += image.Pixels[i] == 255 && image.Pixels[i + 1] == 0 && image.Pixels[i + 2] == 0;
        EXPECT_GT(filled, 100) << angle;
    }
}
