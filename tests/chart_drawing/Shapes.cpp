// Pens, bars, frames, samples and the places of labels.
#include "Drawing.h"

namespace {

// Checks single drawing steps of a chart without a window: cached pens and brushes, shaded bars,
// framed areas, legend samples and the search for free label places. Most tests set a few fields,
// draw through a callback into an image and examine the resulting pixels, often by the rectangle
// that holds all ink. The label tests need no picture: they set the sizes by hand and compare the
// rectangles returned. There the order of calls matters, because a placed label takes its room
// from the later ones.
constexpr COLORREF White = 0xFFFFFF;

TEST(PenCache, AFullCacheGivesTheNearestColour)
{
    DrawnChart chart;
    chart.Draw({200, 200}, [&](DeviceContext &dc) {
        // Fills the cache with the even colours 0 to 2396. The colour 101 is then missing, and as
        // far from 100 as from 102.
        for (int i = 0; i < 1199; ++i)
            EXPECT_EQ(chart.SelectCachedPen(dc, 0, 1, COLORREF(i * 2)).Color, COLORREF(i * 2));
        // 101 lies between two: the later one wins, also with another width.
        EXPECT_EQ(chart.SelectCachedPen(dc, 0, 7, 101), (Pen{0, 1, 102}));
        // The pen found must be selected into the device as well, not just returned.
        EXPECT_EQ(dc.State().Pen.Color, 102u);

        // Only colour 10 gets the crossed pattern; the other 398 brushes are vertical.
        for (int i = 0; i < 399; ++i)
            chart.SelectCachedHatchBrush(dc, COLORREF(i), i == 10 ? Brush::Cross : Brush::Vertical);
        // The pattern counts before the colour: a vertical brush of colour 300 is there, yet the
        // crossed one of colour 10 is taken. With no brush of the wanted pattern, the answer is
        // the first one, of colour 0.
        EXPECT_EQ(chart.SelectCachedHatchBrush(dc, 300, Brush::Cross).Color, 10u);
        EXPECT_EQ(chart.SelectCachedHatchBrush(dc, 300, Brush::Horizontal).Color, 0u);
        EXPECT_EQ(chart.SelectCachedBrush(dc, NoColor), Brush::Hollow());
    });
}

TEST(ShadedBar, IsDarkAtItsEdgesAndFilledAtAnyThickness)
{
    for (int lies : {0, 1}) {
        // The thicknesses reach from a single pixel, where both edges coincide, to 620, more than
        // the short side of 300.
        for (int thickness : {1, 2, 3, 10, 103, 250, 399, 620}) {
            DrawnChart chart;
            chart.HorizontalBarMode = lies;
            chart.BarShadeMinimum = 1;
            const Extent size =
                lies ? Extent{300, 700} : Extent{700, 300}; // bars may be thicker than the short side
            // Thickness runs downwards for lying bars and to the right for standing ones; the
            // other side is always 20 long.
            const RECT bar = lies ? RECT{5, 5, 25, 5 + thickness} : RECT{5, 5, 5 + thickness, 25};
            const Pixels pixels = chart.Draw(
                size, [&](DeviceContext &dc) { EXPECT_TRUE(chart.DrawShadedBar(dc, bar, 0x0000FF)); });
            // Equal rectangles mean that the bar reaches all its edges and that nothing is drawn
            // outside them.
            EXPECT_EQ(pixels.Ink(), bar) << thickness;
            // Reads along the thickness, at 15, the middle of the length from 5 to 25.
            auto across = [&](int offset) {
                return lies ? pixels.At(15, 5 + offset) : pixels.At(5 + offset, 15);
            };
            EXPECT_EQ(across(0), 0x00008Cu) << thickness;
            EXPECT_EQ(across(thickness - 1), across(0)) << thickness;
            // The shades are drawn in steps, and a rounding gap between two of them would show the
            // white ground.
            for (int offset = 0; offset < thickness; ++offset)
                EXPECT_NE(across(offset), White) << thickness << " at " << offset;
            // The bar's own colour has no green, so a high value in the middle can only come from
            // the lightening. Thin bars are not held to it.
            if (thickness > 9) {
                EXPECT_GT(Green(across(thickness / 2)), 170) << thickness;
            }
        }
    }
}

TEST(Frames, ATableGridWithoutFontOrScaleEnds)
{
    DrawnChart chart;
    chart.TableAreaGridLines = 3;
    // A step of zero would never reach the end of a scale, so a failure here may be a test that
    // does not finish.
    chart.XDrawn.MajorTickStep = 0;
    NCUIntArray points = {0, 1, 2};
    // The chart keeps a pointer to the list, which therefore has to outlive the drawing.
    chart.VisiblePointList = &points;
    const Pixels pixels = chart.Draw({200, 200}, [&](DeviceContext &dc) {
        chart.DrawFramedArea(dc, {FramePass::TableFill, {20, 20, 180, 180}, {}, false, true});
    });
    EXPECT_EQ(pixels.At(20, 20), 0u);
    EXPECT_EQ(pixels.At(100, 100), White);
}

TEST(Frames, AreasWithoutALineAreFilledToTheirEdges)
{
    DrawnChart chart;
    chart.WorkingColors.GraphBackColor = 0x402010;
    for (BorderStyle border : {NoBorder, InsetBorder}) {
        chart.GraphBorderStyle = border;
        const Pixels pixels = chart.Draw({200, 200}, [&](DeviceContext &dc) {
            chart.DrawFramedArea(dc, {.Pass = FramePass::GraphFill, .Rect = {20, 30, 180, 170}});
        });
        // Right and bottom are exclusive, so (179, 169) is the last pixel inside. A GDI rectangle
        // drawn without a pen ends one pixel earlier and would miss it.
        EXPECT_EQ(pixels.At(179, 169), 0x402010u) << "border style " << border;
    }
}

TEST(Frames, OverAGradientTheShadowIsLeftToPainting)
{
    DrawnChart chart;
    chart.BitmapGradientStyles = 1;
    chart.WorkingColors.DeskBackColor = Transparent;
    chart.WorkingColors.ShadowColor = 0x123456;
    chart.DeskGradient = {0xFFFFFF, 0xC0C0C0, 1};
    const FramedArea graph = {FramePass::GraphFill, {100, 100, 700, 700}, {}, false, true};
    const Pixels pixels = chart.Draw({800, 800}, [&](DeviceContext &dc) { chart.DrawFramedArea(dc, graph); });
    // The image holds the area alone. Its shadow is noted as two background regions, one for each
    // strip, and drawn by PaintBackground.
    EXPECT_EQ(pixels.Ink(), graph.Rect);
    ASSERT_EQ(chart.BackgroundRegions.size(), 2u);

    // The order is that of a window: first the background with its shadows, then the image on top.
    const Pixels painted({800, 800}, [&](DeviceContext &dc) {
        chart.PaintBackground(dc, {0, 0, 800, 800});
        dc.PlayMetaFile(chart.ImageMetafile);
    });
    // Each pixel of the shadow is darkened once, also where both strips meet.
    const int light = Red(painted.At(50, 702));
    // The pixel at x = 50 lies in the same row but left of the shadow, and so gives the brightness
    // without it.
    EXPECT_LT(Red(painted.At(400, 702)), light * 2 / 3);
    // At (702, 702) the two strips meet. Darkened twice, it would be clearly darker than the strip
    // beside it.
    EXPECT_NEAR(Red(painted.At(702, 702)), Red(painted.At(400, 702)), 1);
    EXPECT_NEAR(Red(painted.At(702, 400)), Red(painted.At(702, 399)), 1);

    // Two regions exist already, and 50 more would make 52, but the list stops at 30.
    for (int i = 0; i < 50; ++i)
        chart.AddBackgroundRegion({});
    EXPECT_EQ(chart.BackgroundRegions.size(), 30u);
}

TEST(Samples, EveryKindStaysInTheRoomItIsMeasuredBy)
{
    constexpr int symbol = 5, dashes = 39, dashDotDot = 42, thickLine = 44, bar = 101;
    for (int size : {300, 1200}) {
        // Three bits give the eight combinations: 1 for line samples, 2 for no symbol box and 4
        // for a symbol.
        for (int options = 0; options < 8; ++options) {
            for (int code : {symbol, dashes, dashDotDot, thickLine, bar}) {
                DrawnChart chart;
                chart.LegendLineSamples = options & 1;
                chart.LegendNoSymbolBox = options >> 1 & 1;
                SampleBox sample;
                sample.Code = code;
                sample.Color = 0x0000FF;
                if (options & 4)
                    sample.Symbol = 3;
                RECT place = {};
                const Pixels pixels = chart.Draw({size, size}, [&](DeviceContext &dc) {
                    const auto [height, width] = chart.TextSize;
                    // With letters 20 high and 8 wide and a sample 40 wide, half is 20, and the
                    // place runs from 122 to 178 across and from 110 to 131 down.
                    const int half = chart.SampleWidth(code, width, sample.Symbol.has_value()) / 2;
                    // Half a character is left free on both sides.
                    place = {150 - half - width, 150 - 2 * height, 150 + half + width, 150 - height + 1};
                    chart.DrawShadedBox(dc, {150, 150}, sample);
                });
                const RECT ink = pixels.Ink();
                // The last condition demands some ink, since a sample that draws nothing would
                // stay in any room.
                EXPECT_TRUE(ink.left >= place.left && ink.right <= place.right && ink.top >= place.top &&
                            ink.bottom <= place.bottom && ink.left < ink.right)
                    << "code " << code << " options " << options << ": " << testing::PrintToString(ink)
                    << " in " << testing::PrintToString(place);
            }
        }
    }
}

class LabelPlaces : public testing::Test {
protected:
    LabelPlaces()
    {
        chart.LogicalExtent = {1000, 800};
        chart.TextSize = {20, 8};
        chart.GraphRect = {100, 100, 900, 700};
        chart.ResetLabelAreas();
    }
    DrawnChart chart;
    // The point, the gap to keep from it, and the size of the label.
    LabelSpot spot = {{500, 400}, {5, 5}, {60, 20}};
};

TEST_F(LabelPlaces, CornersAreTriedInOrder)
{
    // Above right comes first, then above left, below left and below right. For the first, left is
    // 500 + 5 = 505 and bottom is 400 - 5 = 395; the size of 60 by 20 gives the rest.
    const RECT corners[] = {
        {505, 375, 565, 395}, {435, 375, 495, 395}, {435, 405, 495, 425}, {505, 405, 565, 425}};
    RECT rect;
    for (const RECT &corner : corners) {
        EXPECT_TRUE(chart.PlaceLabelRect(rect, spot, LabelPlacement::FreeCorner));
        EXPECT_EQ(rect, corner);
    }
    // All four corners are taken by now, so asking for a free one fails, and so does naming one of
    // them.
    EXPECT_FALSE(chart.PlaceLabelRect(rect, spot, LabelPlacement::FreeCorner));
    EXPECT_FALSE(chart.PlaceLabelRect(rect, spot, LabelPlacement::BelowLeft));
    // AnyCorner accepts an overlap rather than giving no place, and ends at the last corner tried.
    EXPECT_TRUE(chart.PlaceLabelRect(rect, spot, LabelPlacement::AnyCorner));
    EXPECT_EQ(rect, corners[3]);
}

TEST_F(LabelPlaces, LabelsSpreadAroundTheirPointWithoutTouching)
{
    chart.LabelPlacementRounds = 500;
    // CheckSizes cuts the 500 rounds down to the limit of 100, with which the search below then
    // works.
    chart.CheckSizes();
    EXPECT_EQ(chart.LabelPlacementRounds, 100);
    std::vector<RECT> placed;
    for (int i = 0; i < 40; ++i) {
        const PlacedLabel label = chart.PlaceLabelByAngle(spot, LabelPlacement::AnyCorner, 100, 700);
        ASSERT_TRUE(label.Placed);
        // Two rectangles are apart if one ends where the other begins, or before, in at least one
        // direction. Shared edges are allowed, as right and bottom are exclusive.
        for (const RECT &other : placed)
            EXPECT_TRUE(label.Rect.right <= other.left || label.Rect.left >= other.right ||
                        label.Rect.bottom <= other.top || label.Rect.top >= other.bottom)
                << testing::PrintToString(label.Rect) << " covers " << testing::PrintToString(other);
        EXPECT_TRUE(label.Rect.left >= 100 && label.Rect.right <= 900 && label.Rect.top >= 100 &&
                    label.Rect.bottom <= 700);
        placed.push_back(label.Rect);
    }

    // Without a gap the label is centred on its point: 500 - 60 / 2 = 470 and 400 - 20 / 2 = 390.
    spot.Gap = {};
    const PlacedLabel centered = chart.PlaceLabelByAngle(spot, LabelPlacement::FirstAngleFree, 100, 700);
    EXPECT_EQ(centered.Rect, (RECT{470, 390, 530, 410}));
}

} // namespace
