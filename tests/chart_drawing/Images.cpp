// Size and layers of an image, and what a kept image costs to paint.
#include "Drawing.h"

namespace {

constexpr COLORREF Red = 0x0000FF, Green = 0x00FF00, Blue = 0xFF0000;

TEST(ImageSize, ARequestThatNoChartCouldFillKeepsTheSize)
{
    struct Case {
        Extent Requested, Built;
    };
    const Case cases[] = {
        {{0, 0}, {5000, 5000}}, // the first image without a window
        {{640, 480}, {640, 480}},   {{0, 0}, {640, 480}},
        {{30, 60}, {75, 75}}, // too small, but of a sensible form
        {{20, 100}, {75, 75}},      {{1000, 99}, {75, 75}},
        {{1000, 100}, {1000, 100}}, {{-5, 300}, {1000, 100}},
    };
    DrawnChart chart;
    for (const Case &c : cases) {
        chart.Build(ImageAction::Full, c.Requested, Red);
        EXPECT_EQ(chart.ImageSize.Width, c.Built.Width) << c.Requested.Width << " x " << c.Requested.Height;
        EXPECT_EQ(chart.ImageSize.Height, c.Built.Height) << c.Requested.Width << " x " << c.Requested.Height;
    }
}

TEST(ImageLayers, APartialBuildKeepsTheLayersItDoesNotDraw)
{
    DrawnChart chart;
    auto colors = [&] {
        const Pixels pixels(chart.ImageMetafile, {40, 10});
        return std::array{pixels.At(5, 5), pixels.At(15, 5), pixels.At(25, 5), pixels.At(35, 5)};
    };
    constexpr Extent size = {200, 200};
    // Without an image there is nothing to keep.
    EXPECT_EQ(chart.Build(ImageAction::LegendAndData, size, Red), ImageAction::Full);
    EXPECT_EQ(colors(), (std::array{Red, Red, Red, Red}));
    EXPECT_EQ(chart.Build(ImageAction::LegendAndData, size, Green), ImageAction::LegendAndData);
    EXPECT_EQ(colors(), (std::array{Green, Red, Green, Red}));
    EXPECT_EQ(chart.Build(ImageAction::LabelsAndData, size, Blue), ImageAction::LabelsAndData);
    EXPECT_EQ(colors(), (std::array{Blue, Red, Green, Blue}));
    EXPECT_EQ(chart.Build(ImageAction::Reassemble, size, Red), ImageAction::Reassemble);
    EXPECT_EQ(colors(), (std::array{Blue, Red, Green, Blue}));

    // An export leaves the window's image, but not layers that would fit its next layout.
    const HMETAFILE window = chart.ImageMetafile;
    EXPECT_EQ(chart.Build(ImageAction::Export, {400, 300}, Red), ImageAction::Full);
    EXPECT_EQ(chart.ImageMetafile, window);
    EXPECT_EQ(Pixels(chart.ExportMetafile, {40, 10}).At(35, 5), Red);
    EXPECT_EQ(chart.Build(ImageAction::LabelsAndData, size, Green), ImageAction::Full);
    EXPECT_EQ(colors(), (std::array{Green, Green, Green, Green}));
}

TEST(ImageLayers, CellsOfTablesThatStayKeepTheirHotSpots)
{
    DrawnChart chart;
    chart.Build(ImageAction::Full, {200, 200}, Red);
    chart.Tables[0].Location = 1;   // above the graph
    chart.Tables[1].Location = 8;   // inside it, drawn with the data
    chart.Tables[2].Location = 16;  // free
    chart.Tables[3].Location = 201; // beside an axis
    for (int type :
         {int(HotSpotDataPoint), HotSpotTable + 0, HotSpotTable + 1, HotSpotTable + 2, HotSpotTable + 3})
        chart.HotSpotLists[DataSpots].Add({0, 0, 10, 10, type, 0, 0});
    auto types = [&] {
        std::vector<int> found;
        for (const HotSpot &spot : chart.HotSpotLists[DataSpots])
            found.push_back(spot.type);
        return found;
    };
    chart.Build(ImageAction::LegendAndData, {200, 200}, Red);
    EXPECT_EQ(types(), (std::vector{HotSpotTable + 0, HotSpotTable + 2, HotSpotTable + 3}));
    chart.Build(ImageAction::LabelsAndData, {200, 200}, Red);
    EXPECT_EQ(types(), (std::vector{HotSpotTable + 0, HotSpotTable + 3}));
    chart.Build(ImageAction::Full, {200, 200}, Red);
    EXPECT_TRUE(types().empty());
}

} // namespace
