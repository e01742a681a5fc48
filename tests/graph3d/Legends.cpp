// What the legend of a 3-D chart lists, and that it leaves the settings of the host alone.
#include "support/HostChart.h"
#include "types/graph3d/Contours.h"

#include <gtest/gtest.h>

namespace {

using Box = HostChart<SGraph3D>;

// Joins the labels in the order of the items, so a wrong order shows as well as a wrong name. No
// items give an empty text.
std::string Entries(const SGraph3D &chart)
{
    std::string text;
    for (const LegendItem &item : chart.LegendItems)
        text += (text.empty() ? "" : ", ") + chart.LegendLabel(item);
    return text;
}

} // namespace

TEST(BoxLegend, ListsWhatColoursMean)
{
    // The data go from 0.1234 to 30, so steps of 5 make six bands from 0, or six from 0.12, the
    // last of which ends at 30.12. Of the listed subsets 3, 1 and 9 the last does not exist and
    // gets no entry.
    const struct {
        const char *Name;
        Box::Settings Settings;
        std::vector<int> Subsets;
        const char *Entries;
    } cases[] = {
        {"a surface has no subsets", {}, {}, ""},
        {"points", {{QCP_nPOLYMODE, 4}}, {}, "A, B, C, D"},
        {"listed ones in their order", {{QCP_nPOLYMODE, 4}}, {3, 1, 9}, "D, B"},
        {"hidden", {{QCP_nPOLYMODE, 4}, {QCP_nSHOWLEGEND, 0}}, {}, ""},
        {"bands", {{QCP_nAXISMETHOD, 4}}, {2}, "0 to 5, 5 to 10, 10 to 15, 15 to 20, 20 to 25, 25 to 30"},
        {"bands of the flat map",
         {{QCP_n2DCONTOUR, 3}},
         {},
         "0 to 5, 5 to 10, 10 to 15, 15 to 20, 20 to 25, 25 to 30"},
        {"bands from the lowest value",
         {{QCP_nAXISMETHOD, 4}, {QCP_nTICKSFROMMINIMUM, 1}},
         {},
         "0.12 to 5.12, 5.12 to 10.12, 10.12 to 15.12, 15.12 to 20.12, 20.12 to 25.12, 25.12 to 30.12"},
        {"lines have no colours", {{QCP_n2DCONTOUR, 1}}, {}, ""},
        {"bands without a legend", {{QCP_nAXISMETHOD, 4}, {QCP_nCONTOURLEGEND3D, 0}}, {}, ""},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        const Box box(QCSGRAPH3D, {500, 400}, false);
        box.SetData({{0.1234f, 3, 6, 9}, {10, 13, 16, 19}, {20, 23, 26, 29}, {21, 24, 27, 30}});
        QCvset(box.Handle, QCP_szaSUBSETLABELS, "A\tB\tC\tD", 4);
        QCvset(box.Handle, QCP_naLEGENDSUBSETS, c.Subsets.data(), int(c.Subsets.size()));
        box.Set(c.Settings);
        QCresetimage(box.Handle, 500, 400);
        SGraph3D &chart = box.Chart();
        EXPECT_EQ(Entries(chart), c.Entries);
        // Checked after drawing: the list must still have the length the host gave, with the 9 in
        // it, and the first label must not have become the text of a band.
        EXPECT_EQ(chart.LegendSubsets.GetSize(), int(c.Subsets.size()));
        EXPECT_EQ(chart.SubsetLabels.GetLabel(0), "A");
    }
}

// Surface, flat map and legend: hosts give as many colours as they have subsets.
TEST(BoxLegend, ColoursOfBandsRepeat)
{
    for (const int scale : {0, 1}) {
        const Box box(QCSGRAPH3D, {500, 400}, false);
        const auto pictureOf = [&](const std::vector<COLORREF> &colors) {
            QCvset(box.Handle, QCP_dwaSUBSETCOLORS, colors.data(), int(colors.size()));
            box.Set({{QCP_nAXISMETHOD, 4}, {QCP_n2DCONTOUR, 4}, {QCP_nCONTOURCOLORLEGEND, scale}});
            return box.Picture({500, 400}).Pixels;
        };
        constexpr COLORREF a = 0xE00000, b = 0x00C0F0, c = 0x30A030;
        // The three colours written out seven times, enough for 21 bands.
        const std::vector<COLORREF> most = {a, b, c, a, b, c, a, b, c, a, b, c, a, b, c, a, b, c, a, b, c};
        EXPECT_TRUE(pictureOf({a, b, c}) == pictureOf(most));
        // With six bands or fewer, colours would repeat once at most. The seventh needs the first
        // colour for the third time.
        EXPECT_GT(ContourLevelsOf(box.Chart()).Bands, 6);
    }
}

// Each band covers the whole surface: thousands of them would take all time and memory.
TEST(BoxLegend, BandsOfTinyStepsAreAutomatic)
{
    const Box box(QCSGRAPH3D, {500, 400}, false);
    box.Set({{QCP_nAXISMETHOD, 4}, {QCP_n2DCONTOUR, 4}});
    const Range heights = box.Chart().Axes[DataY].DataSpan;
    // Taken before any step is set, as the number to which the tiny steps must fall back.
    const int automatic = ContourLevelsOf(box.Chart()).Bands;
    const auto bandsOf = [&](double step) {
        QCvset(box.Handle, QCP_dCONTOURSTEP3D, &step, 1);
        box.Set({});
        // The setting keeps what the host wrote, even where the bands do not follow it.
        EXPECT_EQ(box.Chart().ContourIntervalSetting, step);
        return ContourLevelsOf(box.Chart()).Bands;
    };
    // A thousand bands are still drawn, give or take those cut by the ends of the data; eleven
    // hundred are not. The last step, 4.9e-324, is the smallest double above 0, and dividing by it
    // overflows to infinity.
    EXPECT_NEAR(bandsOf((heights.Max - heights.Min) / 1000), 1000, 2);
    for (const double step : {(heights.Max - heights.Min) / 1100, 1e-9, 4.9e-324})
        EXPECT_EQ(bandsOf(step), automatic) << step;
}

// A legend takes room from the box on its side, whichever form it has.
TEST(BoxLegend, StandsBesideTheBox)
{
    for (const int place : {0, 1, 2, 3}) {
        for (const int scale : {0, 1}) {
            SCOPED_TRACE(testing::Message() << place << " scale " << scale);
            const Box box(QCSGRAPH3D, {500, 400}, false);
            box.Set({{QCP_nAXISMETHOD, 4}, {QCP_nLEGENDSTYLE2, place}, {QCP_nCONTOURCOLORLEGEND, scale}});
            QCresetimage(box.Handle, 500, 400);
            // This has to be a copy, because the next image changes GraphRect.
            const RECT with = box.Chart().GraphRect;
            box.Set({{QCP_nSHOWLEGEND, 0}});
            QCresetimage(box.Handle, 500, 400);
            const RECT without = box.Chart().GraphRect;
            // Comparing two truth values checks both ways: the side of the legend must move
            // inwards, and the other three must not.
            EXPECT_EQ(with.top > without.top, place == 0);
            EXPECT_EQ(with.bottom < without.bottom, place == 1);
            EXPECT_EQ(with.left > without.left, place == 2);
            EXPECT_EQ(with.right < without.right, place == 3);
        }
    }
}
