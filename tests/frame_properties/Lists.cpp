// Lists as a whole, cell by cell and in runs, and data appended to them.
#include "PropertyChart.h"
#include "types/graph/Graph.h"
#include "types/graph3d/SGraph3D.h"

#include <cmath>
#include <cstring>
#include <limits>

namespace {

// Checks list properties through the calls of a host and looks into the chart's members to see
// what was stored. The tests go from whole lists to single cells, runs of cells and appended data;
// a call gives 1 when it is accepted and 0 when it is refused. TakeMark clears the mark that it
// reports, so a test calls it once to drop what the setup left and again to see the effect of the
// calls in between.
template <typename T> std::vector<T> Values(const DataArray<T> &cells)
{
    return {cells.begin(), cells.end()};
}

TEST(Lists, TakeTheirSizeFromTheHost)
{
    const PropertyChart chart(QCGRAPH);
    NCFloatArray &values = chart->DataArrays[DataY];
    const float source[] = {1, 2, 3};
    EXPECT_EQ(QCvset(chart, QCP_faYDATA, source, 3), 1);
    // A count of -1 is accepted and leaves three cells, which the next line sees as 3 * 4 = 12
    // bytes.
    EXPECT_EQ(QCvset(chart, QCP_faYDATA, source, -1), 1);
    EXPECT_EQ(QCvget(chart, QCP_faYDATA, nullptr), 12);
    EXPECT_EQ(QCvset(chart, QCP_faYDATA, nullptr, 0), 1);
    EXPECT_TRUE(values.IsEmpty());

    // Leading and doubled tabs make no empty labels, so two remain although three were announced.
    QCvset(chart, QCP_szaPOINTLABELS, "\tone\t\ttwo", 3);
    EXPECT_EQ(chart->PointLabels.GetTabbed(), "one\ttwo\t");
    // The count also limits: the third label is dropped.
    QCvset(chart, QCP_szaPOINTLABELS, "one\ttwo\tthree", 2);
    EXPECT_EQ(chart->PointLabels.GetTabbed(), "one\ttwo\t");
    // An empty text still gives as many labels as the count says.
    QCvset(chart, QCP_szaPOINTLABELS, "", 3);
    EXPECT_EQ(chart->PointLabels.GetSize(), 3);
    // Nobody has that many labels, and they would fill the memory.
    EXPECT_EQ(QCvset(chart, QCP_szaPOINTLABELS, "", std::numeric_limits<int>::max()), 0);
    EXPECT_EQ(chart->PointLabels.GetSize(), 3);
}

TEST(Lists, HandOutGeneratedLabels)
{
    const PropertyChart chart(QCGRAPH);
    chart->SubsetLabels.Add("A");
    chart->SubsetLabels.Prefix = "Subset ";
    // One label is stored and two are asked for, so the second is made of the prefix and its
    // number. With a tab after each, that is 2 + 9 = 11 characters.
    chart->SubsetLabels.CountOverride = 2;
    char text[13] = {};
    ASSERT_EQ(QCvget(chart, QCP_szaSUBSETLABELS, nullptr), 11);
    QCvget(chart, QCP_szaSUBSETLABELS, text);
    EXPECT_STREQ(text, "A\tSubset 2\t");
    EXPECT_EQ(QCvgetEx(chart, QCP_szaSUBSETLABELS, 0, 0, nullptr), 1); // stored ones only
}

TEST(Cells, HaveBoundsOfTheirOwn)
{
    // The two limits differ where a list can be written further than it can be read:
    // QCP_naEXTRALEGENDAXIS takes cell 5000 but reads only up to 14. With three subsets, lists by
    // subset end at 2, and the data end at 11, which is 3 * 4 - 1 for four points.
    const struct {
        unsigned Id;
        int LastWritable;
        int LastReadable; // with that cell written
    } cases[] = {
        {QCP_szaSUBSETLABELS, 2, 2},
        {QCP_naSUBSETSTOGRAPH1, 2, 2},
        {QCP_naPOINTCOLORSUBSETS, 2, 2},
        {QCP_szaPOINTLABELS, 3, 3},
        {QCP_naPOINTSTOGRAPH2, 3, 3},
        {QCP_faYDATA, 11, 11},
        {QCP_daXDATA, 11, 11},
        {QCP_dwaPOINTCOLORS, 11, 11},
        {QCP_dwaSUBSETCOLORS, 4999, 4999},
        {QCP_naSUBSETHATCH, 4999, 4999},
        {QCP_naLEGENDSUBSETS, 5000, 5000},
        {QCP_naEXTRALEGENDAXIS, 5000, 14},
        {QCP_naLABELAVOIDSUBSETS, 1000, 1000},
        {QCP_naCUSTOMMENUSTATE, 900, 900},
        {QCP_daGRAPHANNOTX, 800, 800},
        {QCP_naLABELANGLES, 360, 360},
        {QCP_szaTOPTITLELINES, 9, 9},
        {QCP_naAUTOSTATCODES, 9, 9},
        {QCP_naAXISSUBSETS, 5, 5},
        {QCP_faAXISPROPORTIONS, 5, 5},
        {QCP_daGRIDVALUES, 198, 198},
        {QCP_naSUBSETMETHODS, 8000, 8000},
    };
    for (const auto &c : cases) {
        const PropertyChart chart(QCGRAPH);
        chart->SubsetCount = 3;
        chart.TakeMark();
        // Serves every kind of cell: as text it is the label 7, as a number its first bytes are
        // used, and the alignment suits doubles.
        alignas(8) char buffer[100] = "7";
        EXPECT_EQ(QCvsetcell(chart, c.Id, c.LastWritable, buffer), 1) << c.Id;
        EXPECT_TRUE(chart.TakeMark());
        EXPECT_EQ(QCvgetcell(chart, c.Id, c.LastReadable, buffer), 1) << c.Id;
        EXPECT_EQ(QCvgetcell(chart, c.Id, c.LastReadable + 1, buffer), 0) << c.Id;
        EXPECT_EQ(QCvgetcell(chart, c.Id, -1, buffer), 0) << c.Id;
        // Lists that end at 8000 do not refuse a higher index but write to their last cell, as the
        // next test shows.
        if (c.LastWritable < 8000) {
            EXPECT_EQ(QCvsetcell(chart, c.Id, c.LastWritable + 1, buffer), 0) << c.Id;
        }
        // The index -1 is not tried here because it sets the size of the list when written.
        EXPECT_EQ(QCvsetcell(chart, c.Id, -2, buffer), 0) << c.Id;
        EXPECT_FALSE(chart.TakeMark());
    }
}

TEST(Cells, GrowAndResizeTheirList)
{
    const PropertyChart chart(QCGRAPH);
    const float value = 24.9f;
    NCFloatArray &extra = chart->DataArrays[DataZ];
    // The index is brought down to 8000, so the list grows to 8001 cells. Reading does not do
    // this: cell 9000 gives 0 below, not the value.
    EXPECT_EQ(QCvsetcell(chart, QCP_faZDATA, 20000, &value), 1);
    EXPECT_EQ(extra.GetSize(), 8001);
    EXPECT_EQ(chart.Cell<float>(QCP_faZDATA, 8000), value);
    EXPECT_EQ(chart.Cell<float>(QCP_faZDATA, 9000), 0);
    // At index -1 the value is the new size, with its fraction cut off: 24.9 gives 24 cells.
    EXPECT_EQ(QCvsetcell(chart, QCP_faZDATA, -1, &value), 1);
    EXPECT_EQ(extra.GetSize(), 24);
    // A negative size, one above the range of int, and values that are no finite number must be
    // refused before any conversion, and the list stays as it was.
    for (const float impossible : {-5.0f, 3e9f, std::nanf(""), INFINITY}) {
        EXPECT_EQ(QCvsetcell(chart, QCP_faZDATA, -1, &impossible), 0) << impossible;
        EXPECT_EQ(extra.GetSize(), 24);
    }
    // For labels the size is read from the number at the start of the text; the blank before it
    // and the words after it do not matter.
    EXPECT_EQ(QCvsetcell(chart, QCP_szaSUBSETLABELS, -1, " 3 labels"), 1);
    EXPECT_EQ(chart->SubsetLabels.GetSize(), 3);

    const std::string text(100, 'x');
    QCvsetcell(chart, QCP_szaSUBSETLABELS, 0, text.c_str());
    // Subset labels are cut to 64 characters, while the cell texts of a table keep all 100.
    EXPECT_EQ(chart->SubsetLabels.GetAt(0).size(), 64u);
    QCvsetcell(chart, QCP_szaTABLECELLTEXTS, 0, text.c_str());
    EXPECT_EQ(chart->Tables[0].CellTexts.GetAt(0).size(), 100u);
}

// Also beyond the cell that any higher index means in smaller charts.
TEST(Cells, AreWrittenWhereTheHostNamesThem)
{
    const PropertyChart chart(QCSGRAPH);
    chart->SubsetCount = 2;
    // Two subsets of 6000 points make 12000 cells, so index 9000 is a real cell of this chart and
    // must not be moved to 8000. Index 20000 lies outside and is refused.
    chart->PointCount = 6000;
    const std::vector<float> values(12'000, 1);
    const float value = 5;
    for (unsigned data : {QCP_faYDATA, QCP_faZDATA}) {
        QCvset(chart, data, values.data(), 12'000);
        EXPECT_EQ(QCvsetcell(chart, data, 9000, &value), 1);
        EXPECT_EQ(QCvsetcell(chart, data, 20'000, &value), 0);
        // The old value shows that the write did not land here instead.
        EXPECT_EQ(chart.Cell<float>(data, 8000), 1);
        EXPECT_EQ(chart.Cell<float>(data, 9000), value);
    }
    // Labels go by points, not by cells, and 9000 is beyond the 6000 points.
    EXPECT_EQ(QCvsetcell(chart, QCP_szaPOINTLABELS, 9000, "none"), 0);
}

TEST(Cells, ReadResultsOfTheImage)
{
    // The chart owner takes the graph over; the plain pointer is valid only while the chart is
    // registered.
    Graph *const graph = new Graph;
    const PropertyChart chart{ChartOwner(graph)};
    graph->FitCoefficients[2][5] = 1.5;
    // The rows are laid end to end with ten coefficients each: 2 * 10 + 5 = 25.
    EXPECT_EQ(chart.Cell<double>(QCP_daBESTFITCOEFFS, 25), 1.5);
    graph->SliceOutlines[0] = {{1, 2, 3, 4}};
    EXPECT_EQ(chart.Cell<RECT>(QCP_rectaPIEOUTLINE, 0).bottom, 4);
    // The answer to a null buffer is 1 here, not the size in bytes of the outline.
    EXPECT_EQ(QCvget(chart, QCP_rectaPIEOUTLINE, nullptr), 1);
    graph->VisibleAxes = {3, 5};
    EXPECT_EQ(chart.Cell<int>(QCP_naVISIBLEAXES, 1), 5);
}

TEST(Cells, FollowSubsetAndPoint)
{
    const PropertyChart graph(QCGRAPH), plot(QCSGRAPH);
    for (const int chart : {int(graph), int(plot)}) {
        QCnset(chart, QCP_nSUBSETS, 5);
        QCnset(chart, QCP_nPOINTS, 10);
    }
    graph->Tables[0].Columns = 7;
    // Finds the index that a subset and point lead to. The list is emptied by writing size 0, then
    // one cell is written, and the list grows just far enough to hold it: 96 bytes are 24 cells,
    // so the index was 23. This works only for cells of four bytes and gives -1 when the write is
    // refused.
    const auto place = [](const PropertyChart &chart, unsigned id, int subset, int point) {
        const int mark = 1;
        EXPECT_EQ(QCvsetcell(chart, id, -1, "\0\0\0\0\0\0\0\0"), 1);
        return QCvsetcellEx(chart, id, subset, point, &mark) ? QCvget(chart, id, nullptr) / 4 - 1 : -1;
    };
    // Subset by subset with ten points each, 2 * 10 + 3 = 23.
    EXPECT_EQ(place(graph, QCP_faYDATA, 2, 3), 23);
    // A graph has one row of X values for all subsets, so the subset does not count; the plot
    // below has a row for each.
    EXPECT_EQ(place(graph, QCP_faXDATA, 2, 3), 3);
    EXPECT_EQ(place(plot, QCP_faXDATA, 2, 3), 23);
    // The table goes by its own seven columns: 2 * 7 + 3 = 17.
    EXPECT_EQ(place(graph, QCP_naTABLECELLKINDS, 2, 3), 17);
    // The menu has 30 entries to a row, 2 * 30 + 3 = 63. Row 31 would start at 930, beyond the
    // last cell, 900.
    EXPECT_EQ(place(graph, QCP_naCUSTOMMENUCHECK, 2, 3), 63);
    EXPECT_EQ(place(graph, QCP_naCUSTOMMENUCHECK, 31, 0), -1);
    EXPECT_EQ(place(graph, QCP_naCUSTOMMENUCHECK, 0, -1), -1);
    QCnset(graph, QCP_nSUBSETBYPOINT, 0);
    // Now the subsets of a point lie together: 3 * 5 + 2 = 17. The table keeps its own order and
    // gives the same number by chance.
    EXPECT_EQ(place(graph, QCP_faYDATA, 2, 3), 17);
    EXPECT_EQ(place(graph, QCP_naTABLECELLKINDS, 2, 3), 17);
    // The index would be 5000000002, which cut to 32 bits becomes the harmless-looking 705032706.
    EXPECT_EQ(place(graph, QCP_faYDATA, 2, 1000000000), -1); // does not wrap around
}

TEST(Cells, KeepThreeColoursOfTheSurface)
{
    SGraph3D *const surface = new SGraph3D;
    const PropertyChart chart{ChartOwner(surface)}, graph(QCGRAPH);
    // The indexes 32000 to 32002 stand for single colours of the surface rather than cells of the
    // list; the last one reads -1 until it is set.
    EXPECT_EQ(chart.Cell<int>(QCP_dwaSUBSETCOLORS, 32002), -1);
    for (COLORREF color = 32000; color <= 32002; ++color)
        EXPECT_EQ(QCvsetcell(chart, QCP_dwaSUBSETCOLORS, int(color), &color), 1);
    EXPECT_EQ(surface->WireFrameColor, 32000u);
    EXPECT_EQ(surface->SurfaceColor, 32001u);
    // The surface colour is held in two places, and one write has to reach both.
    EXPECT_EQ(surface->DataPolygons.ListColor, 32001u);
    EXPECT_EQ(chart.Cell<int>(QCP_dwaSUBSETCOLORS, 32002), 32002);
    EXPECT_EQ(QCvsetcell(graph, QCP_dwaSUBSETCOLORS, 32000, "abcd"), 0);
}

TEST(Runs, GrowCopyAndFill)
{
    const PropertyChart chart(QCGRAPH);
    NCFloatArray &values = chart->DataArrays[DataY];
    values = {0, 1, 2, 3};
    chart.TakeMark();
    const float fill = 9, source[] = {7, 8};
    // Without a source the run takes the fill value, but the gap before it does not: cell 4
    // becomes 0, cells 5 and 6 become 9.
    EXPECT_EQ(QCvsetEx(chart, QCP_faYDATA, 5, 2, nullptr, &fill), 1);
    // A source goes before the fill value.
    EXPECT_EQ(QCvsetEx(chart, QCP_faYDATA, 1, 2, source, &fill), 1);
    EXPECT_EQ(Values(values), (std::vector<float>{0, 7, 8, 3, 0, 9, 9}));
    // Unlike writing a cell, writing a run leaves the chart unmarked.
    EXPECT_FALSE(chart.TakeMark());

    // Starting from -1 shows that the cell past the end is really written as 0 and not just left
    // alone.
    float found[3] = {-1, -1, -1};
    EXPECT_EQ(QCvgetEx(chart, QCP_faYDATA, 5, 3, found), 1);
    EXPECT_EQ(found[1], 9);
    EXPECT_EQ(found[2], 0); // past the end
    // The last pair would overflow when start and count are added.
    for (const auto &[start, count] : {std::pair{-1, 2}, {0, -2}, {std::numeric_limits<int>::max(), 2}})
        EXPECT_EQ(QCvsetEx(chart, QCP_faYDATA, start, count, nullptr, &fill), 0);
    EXPECT_EQ(values.GetSize(), 7);

    QCvsetEx(chart, QCP_szaSUBSETLABELS, 2, 2, "two\tthree", nullptr);
    // Labels 0 and 1 came into being as the gap before the run, so four are stored.
    EXPECT_EQ(QCvgetEx(chart, QCP_szaSUBSETLABELS, 0, 0, nullptr), 4);
    char text[11] = {};
    EXPECT_EQ(QCvgetEx(chart, QCP_szaSUBSETLABELS, 2, 2, text), 1);
    EXPECT_STREQ(text, "two\tthree\t");
}

TEST(Runs, ReachWhatTheTypeKeepsAndNothingElse)
{
    const PropertyChart pie(QCPIECHART), plot(QCSGRAPH);
    const int values[] = {1, 2};
    EXPECT_EQ(QCvsetEx(pie, QCP_daYDATA, 0, 1, nullptr, nullptr), 0);
    EXPECT_EQ(QCvsetEx(pie, QCP_naAXISSUBSETS, 0, 2, values, nullptr), 0);
    EXPECT_EQ(QCvgetEx(pie, QCP_naPOINTLABELSTEPS, 0, 0, nullptr), 0);
    // Refused by the other functions, but the chart keeps it.
    EXPECT_EQ(QCvsetEx(plot, QCP_naPOINTLABELSTEPS, 0, 2, values, nullptr), 1);
    EXPECT_EQ(QCvsetEx(pie, QCP_dwaPOINTCOLORS, 0, 2, values, nullptr), 1);
}

// Counts the quick redraws.
class StreamingGraph : public Graph {
public:
    // Counting comes before the destroy, and nothing of the object is used after it, because the
    // graph may be gone by then.
    bool ResetImage(ImageAction action, Extent) override
    {
        EXPECT_EQ(action, ImageAction::LabelsAndData);
        ++Redraws;
        QCdestroy(Handle); // the host may do so in the middle of the build
        return true;
    }
    int Redraws = 0, Handle = 0;
};

TEST(Appends, ShiftTheGridOfTheChart)
{
    const float given[] = {100, 101, 102, 103};
    // Count is in points for each subset, so two subsets take 2 * Count values from the source.
    // The first case drops 0 and 10 and adds 100 and 101 at the ends of the rows. Without a source
    // the missing value is added instead. Four new points do not fit into three, and the call
    // gives 1 but changes nothing. In the last case only the one shared X row moves.
    const struct {
        int Type;
        unsigned Id;
        int SubsetMajor, AtEnd, Count;
        bool WithSource;
        std::vector<float> Expected; // X or Y values, from 0 1 2 and 10 11 12
    } cases[] = {
        {QCSGRAPH, QCP_faAPPENDYDATA, 1, 1, 1, true, {1, 2, 100, 11, 12, 101}},
        {QCSGRAPH, QCP_faAPPENDYDATA, 1, 0, 1, true, {100, 0, 1, 101, 10, 11}},
        {QCSGRAPH, QCP_faAPPENDYDATA, 0, 1, 2, true, {2, 12, 100, 101, 102, 103}},
        {QCSGRAPH, QCP_faAPPENDYDATA, 1, 1, 1, false, {1, 2, -5, 11, 12, -5}},
        {QCSGRAPH, QCP_faAPPENDYDATA, 1, 1, 4, true, {0, 1, 2, 10, 11, 12}},
        {QCSGRAPH, QCP_faAPPENDXDATA, 1, 1, 1, false, {1, 2, -6, 11, 12, -6}},
        {QCGRAPH, QCP_faAPPENDXDATA, 1, 1, 1, true, {1, 2, 100, 10, 11, 12}},
    };
    for (const auto &c : cases) {
        const PropertyChart chart(c.Type);
        QCnset(chart, QCP_nSUBSETS, 2);
        QCnset(chart, QCP_nPOINTS, 3);
        QCnset(chart, QCP_nSUBSETBYPOINT, c.SubsetMajor);
        static_cast<BaseGrph &>(*chart).AppendDirection = c.AtEnd;
        const double missingY = -5, missingX = -6;
        QCvset(chart, QCP_dNULLDATAVALUE, &missingY, 1);
        if (c.Type == QCSGRAPH)
            QCvset(chart, QCP_dNULLXVALUE, &missingX, 1);
        NCFloatArray &values = chart->DataArrays[c.Id == QCP_faAPPENDYDATA ? DataY : DataX];
        // Both lists hold the same grid, first by subset, then by point.
        values = c.SubsetMajor ? NCFloatArray{0, 1, 2, 10, 11, 12} : NCFloatArray{0, 10, 1, 11, 2, 12};
        chart.TakeMark();
        EXPECT_EQ(QCvset(chart, c.Id, c.WithSource ? given : nullptr, c.Count), 1);
        EXPECT_EQ(Values(values), c.Expected) << c.Id << c.SubsetMajor << c.AtEnd << c.Count;
        EXPECT_FALSE(chart.TakeMark());
    }
}

// The host appends some X values, too, before or after the Y values.
TEST(Appends, DatesGoOn)
{
    const double wednesday = 45000, hour = 1 / 24.0, start = wednesday + 9 * hour;
    // The chart starts with 9 and 10 o'clock on two days. Two appended Y values move it on by two
    // points, to the second and a third day. X values from the host replace the generated dates at
    // the end, and an X and Y pair moves the chart once, not twice.
    const struct {
        const char *Appends;
        std::vector<double> Dates; // from two on each day
    } cases[] = {
        {"YY",
         {wednesday + 1 + 9 * hour, wednesday + 1 + 10 * hour, wednesday + 2 + 9 * hour,
          wednesday + 2 + 10 * hour}},
        {"YXYX", {wednesday + 1 + 9 * hour, wednesday + 1 + 10 * hour, 50000, 50001}},
        {"XYXY", {wednesday + 1 + 9 * hour, wednesday + 1 + 10 * hour, 50000, 50001}},
    };
    for (const int isDouble : {0, 1}) {
        for (const auto &c : cases) {
            const PropertyChart chart(QCGRAPH);
            for (const auto &[id, value] : {std::pair(QCP_nSUBSETS, 1),
                                            {QCP_nPOINTS, 4},
                                            {QCP_nDATETIMEMODE, 1},
                                            {QCP_nDATEINTERVAL, 60},
                                            {QCP_nDATEPOINTSPERDAY, 2},
                                            {QCP_nDOUBLEXDATA, isDouble}})
                QCnset(chart, unsigned(id), value);
            QCvset(chart, QCP_dDATESTART, &start, 1);
            // The dates are generated here, so the settings and the start have to be in place
            // before.
            QCreinitialize(chart);
            double own = 50000;
            for (const char *order = c.Appends; *order; ++order) {
                const float single = float(own), value = 1;
                if (*order == 'Y')
                    QCvset(chart, QCP_faAPPENDYDATA, &value, 1);
                else if (isDouble)
                    QCvset(chart, QCP_daAPPENDXDATA, &own, 1);
                else
                    QCvset(chart, QCP_faAPPENDXDATA, &single, 1);
                // The next date is due only after one was handed over, so Y values do not use any
                // up.
                own += *order == 'X';
            }
            // Another pass must neither generate the dates anew from the start nor lose those of
            // the host.
            QCreinitialize(chart);
            for (int point = 0; point < 4; ++point)
                EXPECT_NEAR(static_cast<BaseGrph &>(*chart).DateOfPoint(point), c.Dates[size_t(point)], 1e-6)
                    << c.Appends << ' ' << isDouble << ' ' << point;
        }
    }
}

TEST(Appends, FillShortListsWithMissingData)
{
    const PropertyChart chart(QCSGRAPH3D);
    QCnset(chart, QCP_nSUBSETS, 1);
    QCnset(chart, QCP_nPOINTS, 3);
    const double missing = -1, value = 8;
    QCvset(chart, QCP_dNULLZVALUE, &missing, 1);
    chart.TakeMark();
    // The list is still empty, so it is first filled up to three points with the missing value,
    // and the new value takes the last place.
    QCvset(chart, QCP_daAPPENDZDATA, &value, 1);
    // Here an append does mark the chart, unlike in the grid test above.
    EXPECT_TRUE(chart.TakeMark());
    EXPECT_EQ(Values(static_cast<SGraph3D &>(*chart).Axes[DataZ].DoubleData),
              (std::vector<double>{-1, -1, 8}));

    chart->PointLabels.SetFromTabbed("a\tb\tc", 3);
    QCvset(chart, QCP_szaAPPENDPOINTLABELS, "d", 1);
    EXPECT_EQ(chart->PointLabels.GetTabbed(), "b\tc\td\t");
    // As many new labels as there are points change nothing, though the list could have been
    // replaced whole.
    QCvset(chart, QCP_szaAPPENDPOINTLABELS, "x\ty\tz", 3);
    EXPECT_EQ(chart->PointLabels.GetTabbed(), "b\tc\td\t");
}

TEST(Appends, RedrawAGraphAtOnce)
{
    const float value = 1;
    StreamingGraph *const graph = new StreamingGraph;
    const PropertyChart chart{ChartOwner(graph)};
    // The handle exists only after registration, so the graph learns it here, before the first
    // redraw.
    graph->Handle = chart;
    QCnset(chart, QCP_nAPPENDOPTION, 1);
    EXPECT_EQ(QCvset(chart, QCP_faAPPENDYDATA, &value, 1), 1);
    EXPECT_EQ(graph->Redraws, 0);
    QCnset(chart, QCP_nAPPENDOPTION, 0);
    EXPECT_EQ(QCvset(chart, QCP_faAPPENDYDATA, &value, 0), 1); // no data, nothing to draw
    EXPECT_EQ(graph->Redraws, 0);
    // The redraw destroys the chart inside this call, which still has to return 1. The graph
    // pointer must not be used from here on, so the proof is that the handle finds no chart.
    EXPECT_EQ(QCvset(chart, QCP_faAPPENDYDATA, &value, 1), 1);
    EXPECT_EQ(FindChart(chart), nullptr);
}

} // namespace
