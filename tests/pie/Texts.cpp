// The texts of whole pictures: labels, legend, titles and the note on small slices.
#include "graph2d_layout/SampleChart.h"
#include "pie/ShownPie.h"
#include "types/pie/Labels.h"

namespace {

// Checks the texts of finished pictures, mostly through the sizes and hot spots that a layout
// leaves in the chart. A test sets options and names, calls QCresetimage for a size, and only then
// reads the chart, whose fields a further layout replaces. Some tests compare two layouts and
// bound the change, others call MakeSliceLabels again on the chart to learn what the texts should
// be. ShortNames, LongNames and values have twelve entries each, so that they can be combined
// freely.
constexpr char ShortNames[] = "A\tB\tC\tD\tE\tF\tG\tH\tI\tJ\tK\tL";
constexpr char LongNames[] =
    "North and the islands\tSouth\tOverseas\tThe western region\t2024\tJanuary\tGross profit\t"
    "Other countries of the continent\tEast\tHarbour\tMountains\tEverything else that was sold";

// They add up to 96, so a limit of 3 percent is 2.88: the two 1s and the 2 are small, while 3
// stays a slice. The 0 has no slice of its own.
const std::vector<float> values = {12, 3, 25, 8, 1, 1, 17, 2, 9, 0, 4, 14};

} // namespace

TEST(PieTexts, DoNotCoverEachOther)
{
    const struct {
        const char *Name;
        ShownPie::Settings Settings;
    } cases[] = {
        {"labels only", {}},
        {"names only", {{QCP_nPIELABELMODE, 2}}},
        {"a legend above", {{QCP_nPIENOCENTER, 1}, {QCP_nLEGENDSTYLE2, 0}}},
        {"a legend below in one row", {{QCP_nPIENOCENTER, 1}, {QCP_nLEGENDSTYLE2, 1}, {QCP_nLEGENDSTYLE, 1}}},
        {"a legend at the left", {{QCP_nPIENOCENTER, 1}, {QCP_nLEGENDSTYLE2, 2}}},
        {"a legend at the right", {{QCP_nPIENOCENTER, 1}, {QCP_nLEGENDSTYLE2, 3}, {QCP_nLEGENDSTYLE, 1}}},
        {"grouped slices", {{QCP_nGROUPPERCENT, 3}}},
        {"a tilted pie", {{QCP_nDATASHADOWS, 2}}},
        {"large letters", {{QCP_nFONTSIZE, 0}, {QCP_nLABELBOLD, 1}}},
    };
    for (const auto &c : cases) {
        const ShownPie pie({values, values}, c.Settings);
        pie.Set({{QCP_nMAINTITLEHOTSPOT, 1}, {QCP_nSUBSETLABELHOTSPOTS, 1}, {QCP_nPOINTLABELHOTSPOTS, 1}});
        for (const char *names : {ShortNames, LongNames}) {
            QCvset(pie.Handle, QCP_szaPOINTLABELS, names, 12);
            QCreinitialize(pie.Handle);
            for (const Extent size : {Extent{640, 400}, {300, 200}, {250, 600}, {1200, 300}, {2000, 1500}}) {
                QCresetimage(pie.Handle, size.Width, size.Height);
                EXPECT_EQ(FindCollisions(pie.Chart()), "")
                    << c.Name << ", " << names << ", " << size.Width << " x " << size.Height;
                // A picture without texts has no collisions either, so their number is checked
                // too.
                EXPECT_GT(TextsOf(pie.Chart()).size(), 5u);
            }
        }
    }
}

// Names give way, then the legend.
TEST(PieTexts, NumbersAreNeverCut)
{
    for (const int location : {0, 1, 2, 3}) {
        for (const Extent size : {Extent{240, 180}, {320, 200}, {640, 400}}) {
            SCOPED_TRACE(std::to_string(location) + ", " + std::to_string(size.Width));
            const ShownPie pie({{50, 20, 12, 9, 6, 3}},
                               {{QCP_nPIENOCENTER, 1}, {QCP_nLEGENDSTYLE2, location}, {QCP_nPRECISION, 3}});
            pie.Set({{QCP_nPOINTLABELHOTSPOTS, 1}});
            QCvset(pie.Handle, QCP_szaPOINTLABELS, LongNames, 12);
            QCresetimage(pie.Handle, size.Width, size.Height);
            const PieChart &chart = pie.Chart();
            // Values are drawn bold, so the comparison is measured in bold. The six values add up
            // to 100 and the smallest is 3, which makes 3.000% the shortest number; no label may
            // be narrower, even if its name has gone.
            FontSetting bold = chart.WorkingStyle.LabelFont;
            bold.Bold = 1;
            const int number = chart.MeasureTextWidth({chart.LabelTextSize, bold, "3.000%"});
            // Counted because a label that was dropped would otherwise go unnoticed.
            size_t labels = 0;
            for (const PlacedText &text : TextsOf(chart)) {
                if (text.Name.starts_with("point")) {
                    EXPECT_GE(text.Area.right - text.Area.left, number);
                    ++labels;
                }
            }
            EXPECT_EQ(labels, 6u);
        }
    }
}

// The pie and the size of the letters give way first.
TEST(PieTexts, NamesAreWholeWhereAReadablePieLeavesThemRoom)
{
    constexpr char sentences[] =
        "Research and development of new products\tMaintenance of buildings and machines\t"
        "Administration\tEnergy\tMarketing, exhibitions and advertising\tPersonnel";
    constexpr char words[] = "Tool change\tSpare parts\tSet-up\tWaiting\tProduction\tOther";
    const ShownPie::Settings legendAtRight = {
        {QCP_nPIENOCENTER, 1}, {QCP_nLEGENDSTYLE2, 3}, {QCP_nPIELABELMODE, ValueOnly}};
    const ShownPie::Settings longValues = {{QCP_nDATALABELTYPE, 1}, {QCP_nPRECISION, 3}};
    const struct {
        const char *Names;
        Extent Size;
        ShownPie::Settings Settings;
    } cases[] = {
        {words, {200, 120}, {}},
        {words, {200, 280}, {}},
        {sentences, {480, 320}, {}},
        {sentences, {600, 340}, {{QCP_nDATASHADOWS, 2}}},
        {sentences, {600, 340}, legendAtRight},
        {sentences, {400, 300}, legendAtRight},
        {words, {600, 340}, {{QCP_nPIEDIAMETER, 28}}}, // as high as the graph
        {words, {320, 200}, longValues},
        {ShortNames, {320, 200}, longValues},
        {words, {600, 340}, {{QCP_nPIEDIAMETER, 25}, longValues[0], longValues[1]}},
        {words, {600, 340}, {{QCP_nDATASHADOWS, 2}, longValues[0], longValues[1]}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Size.Width << " x " << c.Size.Height << ", " << c.Names);
        const ShownPie pie({{4.5e6f, 2e6f, 1.2e6f, 1.5e6f, 3e5f, 2e5f}});
        // Set first, so that cases with longValues can replace precision 0 by 3. The shorter
        // numbers leave more room for names in the other cases.
        pie.Set({{QCP_nPRECISION, 0}, {QCP_nPOINTLABELHOTSPOTS, 1}});
        pie.Set(c.Settings);
        QCvset(pie.Handle, QCP_szaPOINTLABELS, c.Names, 6);
        QCresetimage(pie.Handle, c.Size.Width, c.Size.Height);
        PieChart &chart = pie.Chart();
        // Built and measured again with the letter size that the layout chose, which gives the
        // width of the uncut text. A hot spot narrower than that belongs to a label that was
        // shortened.
        std::vector<SliceLabel> labels = MakeSliceLabels(chart, GroupPieSlices(chart));
        MeasureSliceLabels(chart, labels);
        const auto &spots = chart.HotSpotLists[PointLabelSpots];
        // The loop below would pass with no spots, so all six must be there.
        EXPECT_EQ(std::distance(spots.begin(), spots.end()), 6);
        for (const HotSpot &spot : spots)
            EXPECT_GE(spot.right - spot.left, labels[size_t(spot.id1)].Width.Whole);
        if (chart.ShowPieLegend) {
            EXPECT_EQ(chart.LegendItems.size(), 6u);
            // A legend entry is whole if its text equals the full name of its point.
            for (const LegendItem &item : chart.LegendItems)
                EXPECT_EQ(chart.LegendLabel(item), chart.PointLabels.GetLabel(item.Id));
        }
    }
}

TEST(PieTexts, CutNamesDoNotReadAlike)
{
    // Names appear beside the pie in one round and only in the legend in the other, where
    // ValueOnly also turns on QCP_nPIENOCENTER.
    for (const int labels : {NameOnly, ValueOnly}) {
        const ShownPie pie(
            {{30, 40, 50}},
            {{QCP_nPIELABELMODE, labels}, {QCP_nPIENOCENTER, labels == ValueOnly}, {QCP_nLEGENDSTYLE2, 3}});
        QCvset(pie.Handle, QCP_szaPOINTLABELS,
               "Regional office for statistics and census, North\t"
               "Regional office for statistics and census, South\tEnergy",
               3);
        QCresetimage(pie.Handle, 180, 280);
        // Both offices begin alike, so cutting the end would leave two equal texts. The picture
        // must contain the dots of a cut and still the last words, North and South.
        const std::string picture = pie.Recording();
        for (const char *text : {"...", "North", "South", "Energy"})
            EXPECT_NE(picture.find(text), std::string::npos) << labels << ", " << text;
    }
}

// One more pixel never makes a large change: the pie, its labels and the title keep their sizes.
TEST(PieTexts, KeepTheirSizeWhileAWindowGrows)
{
    const ShownPie pie({values}, {{QCP_nPIENOCENTER, 1}, {QCP_nLEGENDSTYLE2, 2}, {QCP_nFONTSIZE, 0}});
    QCvset(pie.Handle, QCP_szaPOINTLABELS, LongNames, 12);
    CharSize title, label;
    for (int height = 170; height <= 500; ++height) {
        QCresetimage(pie.Handle, height * 5 / 3, height);
        const PieChart &chart = pie.Chart();
        // Height is still 0 in the first round, when there is nothing to compare. The tolerance
        // uses whole numbers: 1 for a height of 9, 3 for 24.
        if (title.Height) {
            EXPECT_NEAR(chart.TextSize.Height, title.Height, 1 + title.Height / 10) << height;
            EXPECT_NEAR(chart.LabelTextSize.Height, label.Height, 1 + label.Height / 10) << height;
        }
        title = chart.TextSize;
        label = chart.LabelTextSize;
    }
}

// Its end gives way in the legend and beside the pie.
TEST(PieTexts, OneLongNameTakesLittleFromTheRest)
{
    for (const int location : {0, 1, 2, 3}) {
        const ShownPie pie({{50, 20, 12, 9, 6, 3}}, {{QCP_nPIENOCENTER, 1}, {QCP_nLEGENDSTYLE2, location}});
        const PieChart &chart = pie.Chart();
        // Returns copies, so the sizes of the first drawing outlast the second. The last one is
        // converted because the array takes its type from its elements, which must agree.
        const auto draw = [&](size_t letters) {
            const std::string names =
                "A" + std::string(letters, 'e') + "\tSouth\tOverseas\t2024\tJanuary\tEast";
            QCvset(pie.Handle, QCP_szaPOINTLABELS, names.c_str(), 6);
            QCresetimage(pie.Handle, 500, 330);
            return std::array{chart.GraphRect.right - chart.GraphRect.left,
                              chart.GraphRect.bottom - chart.GraphRect.top,
                              chart.TextSize.Height,
                              chart.LabelTextSize.Height,
                              chart.LegendTextSize.Height,
                              int(chart.LegendItems.size())};
        };
        const auto before = draw(4), after = draw(90);
        // The same limit serves pixels and the number of legend entries: of 6 entries, 3.6 means
        // that at least 4 remain.
        for (size_t i = 0; i < before.size(); ++i)
            EXPECT_GE(after[i], before[i] * 0.6) << location << ", size " << i;
    }
}

// Values beside the pie need not shrink with the names in its legend.
TEST(PieTexts, LongNamesInTheLegendLeaveLabelsTheirSize)
{
    const ShownPie pie({values}, {{QCP_nPIENOCENTER, 1}, {QCP_nPIELABELMODE, 1}, {QCP_nFONTSIZE, 0}});
    for (const int location : {0, 1, 2, 3}) {
        pie.Set({{QCP_nLEGENDSTYLE2, location}});
        // Sets names, applies them and draws, so the two calls in the comparison may run in either
        // order.
        const auto heightWith = [&](const char *names) {
            QCvset(pie.Handle, QCP_szaPOINTLABELS, names, 12);
            QCreinitialize(pie.Handle);
            QCresetimage(pie.Handle, 600, 600);
            return pie.Chart().LabelTextSize.Height;
        };
        EXPECT_GE(heightWith(LongNames), heightWith(ShortNames) * 0.6) << location;
    }
}

// It takes more lines before its letters become too small.
TEST(PieTexts, ANoteOnManySlicesCanBeRead)
{
    // The values add up to 100, so ten points of 1 percent each fall under the limit of 3 and go
    // into the note.
    const ShownPie pie({{50, 40, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1}},
                       {{QCP_nGROUPPERCENT, 3}, {QCP_nPOINTLABELHOTSPOTS, 1}});
    QCvset(pie.Handle, QCP_szaPOINTLABELS,
           "A\tB\tJanuary\tFebruary\tMarch\tApril\tMay\tJune\tJuly\tAugust\tSeptember\tOctober", 12);
    for (const Extent size : {Extent{240, 180}, {480, 320}, {200, 500}, {2000, 1500}}) {
        QCresetimage(pie.Handle, size.Width, size.Height);
        const PieChart &chart = pie.Chart();
        const RECT &graph = chart.GraphRect;
        int entries = 0;
        for (const HotSpot &spot : chart.HotSpotLists[PointLabelSpots]) {
            // The note takes the lowest part of the graph. With a bottom of 300 and a note 40
            // high, spots that start above 260 belong to slices.
            if (spot.top < graph.bottom - GroupNoteHeight(chart))
                continue;
            ++entries;
            EXPECT_GE(spot.bottom - spot.top, chart.LabelTextSize.Height * 0.6) << size.Width;
            EXPECT_TRUE(spot.left >= graph.left && spot.right <= graph.right && spot.bottom <= graph.bottom);
        }
        // Each of the ten grouped points must have its own spot in the note; fewer would mean
        // names left out.
        EXPECT_EQ(entries, 10);
    }
}

TEST(PieTexts, SayWhatTheSettingsAskFor)
{
    // These hide the ValueOnly and NameOnly that the tests above use, so the table states the
    // numbers of the settings itself.
    enum { Both = 0, ValueOnly = 1, NameOnly = 2 };
    enum { Percentage = 0, Value = 1 };
    // 30 of 120 is 25.0 percent. The mark |b makes letters bold up to the next bar, or for a
    // single word if there is none; a bar without it stays in the text.
    const struct {
        int Mode, Type;
        const char *Name, *Expected; // bold letters in brackets
    } cases[] = {
        {Both, Percentage, "Plums", "[25.0%] Plums"},
        {Both, Value, "Plums", "[30.0] Plums"},
        {ValueOnly, Percentage, "Plums", "[25.0%]"},
        {NameOnly, Percentage, "Plums", "Plums"},
        {NameOnly, Percentage, "All |bnew plums", "All [new ]plums"},
        {NameOnly, Percentage, "All |bnew plums| here", "All [new plums ] here"},
        {NameOnly, Percentage, "Plums|Pears", "Plums|Pears"},
    };
    for (const auto &c : cases) {
        const ShownPie pie({{30, 90}},
                           {{QCP_nPIELABELMODE, c.Mode}, {QCP_nDATALABELTYPE, c.Type}, {QCP_nPRECISION, 1}});
        QCvset(pie.Handle, QCP_szaPOINTLABELS, c.Name, 1);
        QCresetimage(pie.Handle, 400, 300);
        const SliceLabel label = MakeSliceLabels(pie.Chart(), GroupPieSlices(pie.Chart()))[0];
        std::string text = label.Value.empty() ? "" : '[' + label.Value + ']';
        if (!text.empty() && !label.Text.empty())
            text += ' ';
        // Only bold runs with text get brackets, so an empty run cannot add a bare pair.
        for (const TextRun &run : label.Text)
            text += run.Text.empty() || !run.Bold ? run.Text : '[' + run.Text + ']';
        EXPECT_EQ(text, c.Expected);
    }
    // A value this small must not read as zero, so it is written with an exponent.
    const ShownPie tiny({{3e-6f, 9e-6f}}, {{QCP_nDATALABELTYPE, Value}});
    EXPECT_EQ(MakeSliceLabels(tiny.Chart(), GroupPieSlices(tiny.Chart()))[0].Value, "3e-06");
}

TEST(PieTexts, OfTheLegendAreThoseOfTheSlices)
{
    const ShownPie pie({{50, 2, 40, 3, 5}}, {{QCP_nPIENOCENTER, 1}, {QCP_nGROUPPERCENT, 3}});
    QCvset(pie.Handle, QCP_szaPOINTLABELS, "A |bnew\tB\tC\tD\tE", 5);
    QCresetimage(pie.Handle, 400, 300);
    const PieChart &chart = pie.Chart();
    // 2 and 3 of 100 do not exceed 3 percent, so A, C, E and the group remain, in this order.
    ASSERT_EQ(chart.LegendItems.size(), 4u);
    for (const LegendItem &item : chart.LegendItems)
        EXPECT_EQ(item.Color, chart.SliceColors[item.Id]);
    EXPECT_EQ(chart.LegendLabel(chart.LegendItems[0]), "A new"); // without the mark for bold letters
    EXPECT_EQ(chart.LegendLabel(chart.LegendItems[2]), "E");
    EXPECT_EQ(chart.LegendLabel(chart.LegendItems[3]), "* Other");
    // A copy, since chart.GraphRect changes with the next image. Without a legend the graph
    // reaches higher.
    const RECT withLegend = chart.GraphRect;
    pie.Set({{QCP_nSHOWLEGEND, 0}});
    QCresetimage(pie.Handle, 400, 300);
    EXPECT_LT(chart.GraphRect.top, withLegend.top);
}
