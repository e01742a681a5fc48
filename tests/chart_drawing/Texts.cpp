// Text sizes, measuring and titles.
#include "Drawing.h"
#include "chart/text/ShortNames.h"
#include "platform/kernel/Characters.h"

namespace {

// Checks how large the texts of a chart become, how wide they are measured, how long names are
// shortened and where titles stand. Font sizes are computed between BeginImage and EndImage, since
// they depend on the size of the image. Measuring point labels goes through a cache that the tests
// reset by hand, to tell a remembered answer from a new one. The titles are judged by the hot
// spots that drawing them leaves behind, one for each piece of text.
TEST(FontSizes, FollowImageSettingAndDevice)
{
    struct Case {
        Extent Size;
        int Setting;
        bool Fixed;
        CharSize Text;
    };
    // Sizes are cut off, not rounded. By the first row the text has 14 units in 500, so 75 give
    // 2.1, which becomes 2, and a letter less than one unit wide becomes 0. The 6000 by 1000 image
    // counts as 3000 wide, and 3000 * 14 / 500 is 84.
    const Case cases[] =
        {
            {{500, 500}, 1, false, {14, 5}},
            {{500, 500}, 2, false, {9, 3}}, // a fiftieth in single precision, cut off
            {{500, 500}, 99, false, {3, 1}},
            {{6000, 1000}, 1, false, {84, 35}},  // as wide as three heights, not more
            {{5000, 2500}, 1, false, {105, 44}}, // not narrower than in any other image
            {{300, 300}, 0, true, {18, 8}},
            {{300, 300}, 8, true, {0, 0}},
            {{75, 75}, 1, false, {2, 0}},
        };
    for (const Case &c : cases) {
        DrawnChart chart;
        // The image must be begun before the sizes are computed, as they are taken from its
        // extent.
        chart.BeginImage(ImageAction::Full, c.Size);
        chart.TextStep = c.Setting;
        chart.FixedFontSize = c.Fixed;
        chart.ComputeFontSizes();
        EXPECT_EQ(chart.TextSize.Height, c.Text.Height) << c.Size.Width << " setting " << c.Setting;
        EXPECT_EQ(chart.TextSize.Width, c.Text.Width) << c.Size.Width << " setting " << c.Setting;
        chart.EndImage(ImageAction::Full);
    }
}

TEST(FontSizes, FixedOnesFollowThePageAndItsResolution)
{
    struct Case {
        int ImageWidth, TargetWidth, WindowWidth;
        POINT Device, Host;
        CharSize Text;
    };
    // A device with 600 dots across and 300 down needs letters twice as wide for their height: 33
    // to 38, against 21 to 49 when both are 300. The resolution given by the host replaces that of
    // the device.
    const Case cases[] = {
        {1000, 1000, 0, {0, 0}, {0, 0}, {27, 11}}, // nothing known: a part of the page
        {1000, 1000, 0, {600, 300}, {0, 0}, {38, 33}},
        {1000, 1000, 0, {600, 300}, {300, 300}, {49, 21}}, // the host knows better
        {1000, 0, 0, {600, 300}, {300, 300}, {16, 7}},     // a window counts in pixels
        {4000, 0, 500, {0, 0}, {0, 0}, {117, 50}},         // in proportion to that of the window
    };
    for (const Case &c : cases) {
        DrawnChart chart;
        chart.BeginImage(ImageAction::Full, {c.ImageWidth, 1000});
        chart.FixedFontSize = 1;
        chart.TargetImageSize.Width = c.TargetWidth;
        chart.FixedFontReferenceWidth = c.WindowWidth;
        chart.DevicePixelsPerInch = c.Device;
        chart.ResolutionOverride = c.Host;
        chart.ComputeFontSizes();
        // The difference of the addresses is the index of the case, which works because c refers
        // into the array and is not a copy.
        EXPECT_EQ(chart.TextSize.Height, c.Text.Height) << "case " << &c - cases;
        EXPECT_EQ(chart.TextSize.Width, c.Text.Width) << "case " << &c - cases;
        chart.EndImage(ImageAction::Full);
    }
}

TEST(FontSizes, MarginsOutOfRangeAreForgotten)
{
    DrawnChart chart;
    chart.BeginImage(ImageAction::Full, {500, 500});
    // Only the margin of 20000 is out of range. It becomes 0, so the graph reaches the right edge
    // at 500, while the margins of 200 and 100 still give 23 and 11.
    chart.ImageMargins = {200, 20000, 100, 0};
    chart.ComputeFontSizes();
    EXPECT_EQ(chart.ImageMargins.Right, 0);
    EXPECT_EQ(chart.GraphRect, (RECT{23, 11, 500, 500}));
    chart.EndImage(ImageAction::Full);
}

TEST(TextWidth, HasLimitsButNeverHangs)
{
    const DrawnChart chart;
    auto width = [&](CharSize size, int extraX) {
        return chart.MeasureTextWidth({size, {}, "Wide", extraX});
    };
    // A height of zero, or a height or width above 1000, gives the width 0 instead of an attempt
    // to measure.
    EXPECT_EQ(width({0, 5}, 0), 0);
    EXPECT_EQ(width({1001, 5}, 0), 0);
    EXPECT_EQ(width({14, 1001}, 0), 0);
    const int plain = width({14, 5}, 0);
    // The difference between one extra letter and none is the width of a single letter, which the
    // long texts below are compared with.
    const int letter = width({14, 5}, 1) - plain;
    EXPECT_GT(plain, 15);
    EXPECT_GT(letter, 5);
    // Far more letters than anybody could store are only counted.
    EXPECT_GT(width({14, 5}, 10'000'000), 10'000'000 * 5LL);
    // The tolerance allows for one unit of rounding per letter.
    EXPECT_NEAR(width({14, 5}, 2000), plain + 2000 * letter, 2000);
}

TEST(ShortNames, DoNotReadAlike)
{
    using Names = std::vector<std::string>;
    // Room counts characters with the dots included: "...ce, North" is three dots and nine
    // letters, 12 in all. Names that are equal from the start may stay equal. Where a short form
    // would mislead or does not fit, the result is an empty text.
    const struct {
        size_t Room;
        Names Whole, Cut;
    } cases[] = {
        {12,
         {"Regional office, North", "Regional office, South", "Regional office, South",
          "Maintenance and repair", "Other"},
         {"...ce, North", "...ce, South", "...ce, South", "Maintenan...", "Other"}},
        // What all have in common, at the beginning and at the end, says nothing.
        {13,
         {"Rain in June at the station", "Rain in July at the station", "Rain in August at the station"},
         {"...June at...", "...July at...", "Rain in Au..."}},
        {14,
         {"Line 12 of the plant (2023)", "Line 12 of the plant (2024)", "Line 13 of the plant (2023)",
          "Line 13 of the plant (2024)"},
         {"...12 o...023)", "...12 o...024)", "...13 o...023)", "...13 o...024)"}},
        {9, {"Pump1000012Pressure", "Pump1000013Pressure"}, {"...2Pr...", "...3Pr..."}},
        {7, {"東京都の北駅の雨量記録", "東京都の南駅の雨量記録"}, {"...北...", "...南..."}},
        {10,
         {"mail.example.com", "shop.example.com", "mail.example.org"},
         {"mai...com", "shop.ex...", "...ple.org"}},
        {16,
         {"Temperature inlet north", "Temperature inlet south", "Pressure inlet north",
          "Pressure inlet south"},
         {"Temper... north", "Temper... south", "Pressu... north", "Pressu... south"}},
        {12,
         {"Republic of Korea", "Republic of Moldova", "Republic of Korea, North"},
         {"... of Korea", "...f Moldova", "...ea, North"}},
        // Nothing tells them apart in this room.
        {7,
         {"Women, 18 to 29 years", "Men, 18 to 29 years", "Men, 30 to 49 years"},
         {"Wome...", "...ears", "...3..."}},
        {6,
         {"Flow at the outlet", "Temperature north south", "Temperature outlet south"},
         {"Flo...", "", ""}},
        // Dots would take the last letters that differ, but the first digits of a number are another one.
        {5, {"June at the station", "July at the station", "March"}, {"June", "July", "March"}},
        {5, {"123456 m", "123465 m"}, {"", ""}},
        {3, {"Maintenance"}, {""}},
    };
    for (const auto &c : cases) {
        Names names = c.Whole;
        // The caller decides what fits, so the shortening can be tested without a font. Characters
        // are counted, not bytes: a Japanese one takes three bytes in UTF-8 but only one place
        // here.
        ShortenNames(names, [&](size_t, const std::string &text) { return CountCharacters(text) <= c.Room; });
        EXPECT_EQ(names, c.Cut);
    }
}

TEST(PointLabels, TheWidestIsFoundOnceAndMeasuredByItsPieces)
{
    DrawnChart chart;
    chart.PointCount = 3;
    chart.PointLabelTextSize = {14, 5};
    // As a whole the second label is the longest. Divided at its bars, its longest piece has 14
    // characters, fewer than the 19 of the third label.
    for (const char *label : {"short", "one|two|three|the last piece", "a fairly long label"})
        chart.PointLabels.Add(label);
    const WidestLabel single = chart.MeasurePointLabels();
    EXPECT_EQ(single.Index, 1);

    chart.MultiLinePointLabels = 3;
    // The new setting is heeded without resetting the cache, so an answer for undivided labels is
    // not used for divided ones.
    const WidestLabel wrapped = chart.MeasurePointLabels();
    EXPECT_EQ(wrapped.Index, 2);
    EXPECT_EQ(wrapped.Text, "a fairly long label");
    EXPECT_LT(wrapped.Width, single.Width);

    // Until the next Reinitialize new labels do not count.
    chart.PointLabels.SetAt(0, "by far the longest label of them all");
    EXPECT_EQ(chart.MeasurePointLabels().Index, 2);
    // Setting all three values to -1 makes the cache forget, and the longer label is found at
    // last.
    chart.LabelMeasureCache = {-1, -1, -1};
    EXPECT_EQ(chart.MeasurePointLabels().Index, 0);
}

TEST(PointLabels, AmongManyTheWidestIsFound)
{
    DrawnChart chart;
    // There are far more points than labels; the points left over are labelled with numbers, which
    // can be the widest, too.
    chart.PointCount = 12345;
    chart.PointLabelTextSize = {14, 5};
    std::string words; // their letters are joined, and narrower than alone
    for (int word = 0; word < 900; ++word) {
        // The length varies from 3 to 12 letters: word 4 gives 16 % 11 = 5, and so 8 letters. The
        // two bytes added each time are one Arabic letter in UTF-8.
        for (int letter = 0; letter < 3 + word * word % 11; ++letter)
            words += "\xD8" + std::string(1, char(0xA7 + (word * 7 + letter * letter) % 20));
        // Two of three words also get a number, which mixes both writing directions in one label.
        words += word % 3 ? " 17\t" : "\t";
    }
    for (const std::string &names :
         {std::string(), std::string("A\tB\t"), std::string("A\tlonger than each number\tC\t"), words}) {
        // A tab ends each label, so the number of tabs is the number of labels.
        chart.PointLabels.SetFromTabbed(names.c_str(), int(std::ranges::count(names, '\t')));
        chart.LabelMeasureCache = {-1, -1, -1};
        const WidestLabel found = chart.MeasurePointLabels();
        WidestLabel widest;
        for (int point = 0; point < chart.PointCount; ++point) {
            // With a point but no width in the cache, only this point is measured. That gives a
            // slow but plain search to compare the fast one with.
            chart.LabelMeasureCache = {-1, point, -1};
            // Among equally wide labels the first one stays, and the fast search has to choose the
            // same.
            if (const WidestLabel label = chart.MeasurePointLabels(); label.Width > widest.Width)
                widest = label;
        }
        EXPECT_EQ(found.Width, widest.Width) << names;
        EXPECT_EQ(found.Index, widest.Index) << names;
    }
}

TEST(TextShadows, AreNotBehindSmallDarkTexts)
{
    constexpr COLORREF dark = 0, light = 0xFFFFFF;
    constexpr int large = 0, small = 2, noLimit = 0;
    // Light texts have a shadow in either size. Dark ones need all three: the shadow wanted, the
    // large setting and no low height limit.
    const struct {
        COLORREF Color;
        int Wanted, Setting, HeightLimit;
        bool Expected;
    } cases[] = {{light, 0, large, noLimit, true}, {light, 0, small, noLimit, true},
                 {dark, 0, large, noLimit, false}, {dark, 1, large, noLimit, true},
                 {dark, 1, small, noLimit, false}, {dark, 1, large, 8, false}};
    for (const auto &c : cases) {
        DrawnChart chart;
        chart.DarkTextShadows = c.Wanted;
        chart.TextStep = c.Setting;
        chart.TextHeightLimit = c.HeightLimit;
        chart.Draw({600, 400}, [&](DeviceContext &dc) {
            // The colour has to be set first, because the shadow is decided by the current text
            // colour.
            chart.SetTextColor(dc, c.Color);
            EXPECT_EQ(chart.DrawTextShadow(dc, 10, 10, "text"), c.Expected)
                << c.Color << ' ' << c.Wanted << ' ' << c.Setting << ' ' << c.HeightLimit;
        });
    }
}

class Titles : public testing::Test {
protected:
    // Without these settings the titles would leave no hot spots, and the tests would have nothing
    // to look at.
    Titles() { chart.TitleHotSpots = chart.TopLineHotSpots = chart.BottomLineHotSpots = 1; }

    std::vector<HotSpot> Draw(Extent size = {500, 400})
    {
        // Drawing adds to the list, so the spots of an earlier call have to go first.
        chart.HotSpotLists[TitlesAndNumbers].RemoveAll();
        ink = chart.Draw(size, [&](DeviceContext &) { chart.DrawTitles(); }).Ink();
        return {chart.HotSpotLists[TitlesAndNumbers].begin(), chart.HotSpotLists[TitlesAndNumbers].end()};
    }

    DrawnChart chart;
    RECT ink = {};
};

TEST_F(Titles, SeparatorsDivideATitle)
{
    // The subtitle would add a spot of its own and upset the count.
    chart.Subtitle.clear();
    chart.MainTitle = "Left|Centre|Right";
    const auto parts = Draw();
    ASSERT_EQ(parts.size(), 3u);
    // The three parts stand at the left edge, in the middle and at the right edge of the 500
    // units. Their id2 counts from 0, so the last one has 2.
    EXPECT_EQ(parts[0].left, 0);
    EXPECT_NEAR((parts[1].left + parts[1].right) / 2, 250, 1);
    EXPECT_EQ(parts[2].right, 499);
    EXPECT_EQ(parts[2].id2, 2);

    chart.MainTitle = "Only this|not this";
    // One separator makes no division into three: just a single part is shown.
    EXPECT_EQ(Draw().size(), 1u);
}

TEST_F(Titles, TextsOfAnyLengthStayInside)
{
    chart.MainTitle = std::string(300, 'W');
    chart.Subtitle = "\xC3\x84rger \xE2\x82\xAC";
    chart.ExtraTitleLines[0].Add(std::string(5000, 'M'));
    chart.ExtraTitleLines[1].Add("Source: nobody knows");
    for (Extent size : {Extent{500, 400}, {5000, 2500}, {75, 75}}) {
        const auto parts = Draw(size);
        // The four texts give four spots even in the smallest image, so overlong ones are neither
        // dropped nor continued on another line.
        EXPECT_EQ(parts.size(), 4u);
        for (const HotSpot &part : parts) {
            EXPECT_GE(part.left, 0) << "type " << part.type << " in " << size.Width;
            EXPECT_LE(part.right, size.Width) << "type " << part.type << " in " << size.Width;
        }
    }
}

TEST_F(Titles, TakeExactlyTheRoomThatIsReserved)
{
    chart.ExtraTitleLines[0].Add("First line");
    chart.ExtraTitleLines[0].Add("Second line");
    chart.ExtraTitleLines[1].Add("Lowest line");
    chart.ExtraTitleLines[1].Add("The one above it");
    const auto parts = Draw();
    // Main title, subtitle, two upper and two lower lines make six. The check has to stop the
    // test, as the parts are indexed below.
    ASSERT_EQ(parts.size(), 6u);
    for (size_t i = 0; i + 1 < 4; ++i)
        EXPECT_LE(parts[i].bottom, parts[i + 1].top) << "row " << i;
    EXPECT_LE(parts[3].bottom, chart.GraphRect.top);
    // The lower lines are stacked upwards: the one added first ends at the image's edge, 400, and
    // the next stands directly on it. The graph ends where the upper one begins, without gap or
    // overlap.
    EXPECT_EQ(parts[4].bottom, 400);
    EXPECT_EQ(parts[5].bottom, parts[4].top);
    EXPECT_EQ(parts[5].top, chart.GraphRect.bottom);
}

} // namespace
