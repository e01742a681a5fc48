// The state stream of all five types: whole and partial transfers, older versions, damaged streams and files.
#include "frame/Charts.h"
#include "graph2d/BaseGrph.h"
#include "platform/kernel/Files.h"
#include "support/ReadBitmap.h"
#include "types/graph/Graph.h"
#include "types/graph3d/SGraph3D.h"
#include "types/pie/PieChart.h"
#include "types/polar/PGraph.h"
#include "types/sgraph/SGraph.h"

#include <gtest/gtest.h>

#include <cstring>
#include <filesystem>
#include <functional>

namespace {

using Bytes = std::vector<unsigned char>;

constexpr int AllTypes[] = {QCGRAPH, QCPIECHART, QCSGRAPH, QCPGRAPH, QCSGRAPH3D};
// The loops over versions end here, and new charts are compared in this form.
constexpr int NewestVersion = 4026;

// An archive made without bytes collects what SerializeState writes; the same method reads when
// the archive was made from bytes, as below. Version 0 is what a caller passes who wants no
// particular older form.
Bytes Store(RBaseEnt &chart, StatePart part = StatePart::Full, int version = 0)
{
    Archive archive;
    archive.Version = version;
    chart.SerializeState(archive, part);
    return archive.Bytes();
}

// Returns the number of bytes that were not read, so 0 means that the stream was taken to its end.
// No version is given: the chart has to find it in the stream itself.
size_t LoadAndCountRest(RBaseEnt &chart, const Bytes &state, StatePart part = StatePart::Full)
{
    Archive archive(state);
    chart.SerializeState(archive, part);
    return archive.Remaining();
}

// A chart behind a handle, for the length of a test.
class HostedChart {
public:
    explicit HostedChart(int type)
    {
        const RECT place = {0, 0, 400, 300};
        Handle = QCcreate(type, 0, &place, 0, 1);
    }
    // Copying a HostedChart would destroy the same handle twice, so helpers take it by reference.
    ~HostedChart() { QCdestroy(Handle); }
    // Looks the chart up anew at each use instead of keeping a pointer. It needs a living chart:
    // after a failed creation there would be nothing to refer to.
    RBaseEnt &operator*() const { return *FindChart(Handle); }
    RBaseEnt *operator->() const { return FindChart(Handle); }

    int Handle = 0;
};

// The caller gets the block and has to release it with GlobalFree.
HGLOBAL BlockOf(const Bytes &bytes)
{
    return MakeGlobalBlock(bytes).value().Handle;
}

// Charts that other programs stored have exactly these lengths.
TEST(State, NewChartsHaveKnownSizes)
{
    // A field that is added, dropped or made wider changes these numbers, and stored charts would
    // then no longer be readable. The difference within a row is what a partial transfer leaves
    // out: 213 bytes for a QCGRAPH.
    const struct {
        int Type;
        size_t Whole, SettingsOnly;
    } cases[] = {
        {QCGRAPH, 9526, 9313},    {QCSGRAPH, 9542, 9313},   {QCPGRAPH, 7535, 7234},
        {QCPIECHART, 4874, 4768}, {QCSGRAPH3D, 6849, 5547},
    };
    for (const auto &c : cases) {
        const ChartOwner chart = MakeChart(c.Type);
        EXPECT_EQ(Store(*chart).size(), c.Whole) << c.Type;
        EXPECT_EQ(Store(*chart, StatePart::SettingsOnly).size(), c.SettingsOnly) << c.Type;
    }
}

// Stored charts in which every field has a value of its own: field k holds 1000 + k, texts the letter T
// before it. Stored charts of hosts look like these, so they must never have to be made anew.
Bytes StoredChart(const char *name)
{
    Bytes bytes;
    EXPECT_TRUE(ReadFile(std::string(QC_STORED_CHARTS) + name, bytes)) << name;
    return bytes;
}

TEST(State, EveryStoredFieldArrivesAndIsStoredAgain)
{
    // Objects of their own types and not charts behind handles, because the checks below need the
    // fields of the derived classes.
    Graph graph;
    SGraph scientific;
    PGraph polar;
    PieChart pie;
    SGraph3D solid;
    const struct {
        RBaseEnt &Chart;
        const char *Name;
    } cases[] = {{graph, "graph.state"},
                 {scientific, "sgraph.state"},
                 {polar, "pgraph.state"},
                 {pie, "pie.state"},
                 {solid, "sgraph3d.state"}};
    for (const auto &c : cases) {
        const Bytes state = StoredChart(c.Name);
        // Must be read to the end before anything is compared. The polar chart is excluded from
        // the repair below by its address, since it is a BaseGrph too, but keeps its cursors.
        EXPECT_EQ(LoadAndCountRest(c.Chart, state), 0u) << c.Name;
        // The mouse cursors of a Graph and an SGraph are the only fields that a load resets.
        if (auto *chart = dynamic_cast<BaseGrph *>(&c.Chart); chart && chart != &polar)
            chart->CursorSettings = {1543, 1544, 1546, 1545, 0};
        // Compares inside EXPECT_TRUE, so that a failure prints the name and not thousands of
        // bytes.
        EXPECT_TRUE(Store(c.Chart) == state) << c.Name;
    }

    // The comparison above would not notice two fields of the same width that are swapped both in
    // reading and in writing. These checks tie single fields to their places: SubsetCount is field
    // 30 and holds 1030, floating-point fields may have a half added as in 1519.5, and texts have
    // their letter in front.
    EXPECT_EQ(graph.SubsetCount, 1030);
    EXPECT_EQ(graph.DefaultStyleSet.ChartColors.ShadowColor, 1082u);
    EXPECT_EQ(graph.LeftAxis[5].Title, "T1357");
    EXPECT_EQ(graph.AllowMethod.HorzBarStacked, 1486);
    EXPECT_EQ(graph.TopXDrawn.ZoomMax, 1519.5);
    EXPECT_EQ(graph.RightAxis[4].FractionSteps, 1605);
    EXPECT_EQ(graph.SubsetSwatches[15], 1663u);
    EXPECT_EQ(graph.Tables[0].TextSizePercent, 1759);
    EXPECT_EQ(graph.Tables[19].MinColumnWidths.GetAt(0), 2194u);
    EXPECT_EQ(graph.AxisBitmap[5].Name, "T2284");
    EXPECT_EQ(graph.RightTickLimits[5].IntegerSteps, 2347);
    EXPECT_EQ(graph.ContourMaxDecimals, 2476);
    EXPECT_EQ(scientific.XZeroPad, 1486);
    EXPECT_EQ(scientific.XDataD.GetAt(0), 1444);
    EXPECT_EQ(scientific.ZNullValue, 2474.5);
    EXPECT_EQ(polar.PolarZoomFactor, 1547.5f);
    EXPECT_EQ(polar.DegreeLineStart[2], 1636.5);
    EXPECT_EQ(polar.PolarClampBelowMin, 2279);
    EXPECT_EQ(pie.CustomPieSet.SliceMode, 1145);
    EXPECT_EQ(pie.MenuItemSettings.GroupPercent, 1667);
    EXPECT_EQ(pie.PieSizePercent, 1805);
    EXPECT_EQ(solid.Axes[DataY].LineAnnotations.Texts.GetAt(0), "L1202");
    EXPECT_EQ(solid.Axes[DataZ].DoubleData.GetAt(0), 1248);
    EXPECT_EQ(solid.ContourTickLimits.IntegerSteps, 1849);
}

TEST(State, SettingsTravelWithoutData)
{
    const HostedChart from(QCSGRAPH), to(QCSGRAPH);
    from->MainTitle = "moved";
    // Five values, where a new chart has four, so that the size alone tells later whose data the
    // target holds.
    from->DataArrays[DataY] = {1, 2, 3, 4, 5};
    from->SubsetLabels.Add("stays");
    HGLOBAL block = 0;
    unsigned size = 0;
    ASSERT_EQ(QCstorepartial(from.Handle, &block, &size), 1);
    EXPECT_EQ(QCloadpartial(to.Handle, &block), 1);
    GlobalFree(block);
    EXPECT_EQ(to->MainTitle, "moved");
    // Still the four values of the target itself: neither data nor labels came with the settings.
    EXPECT_EQ(to->DataArrays[DataY].GetSize(), 4);
    EXPECT_TRUE(to->SubsetLabels.IsEmpty());
}

// The values that follow are as many as in the chart that was stored.
TEST(State, SettingsKeepTheirCounts)
{
    // No data stand behind these counts, and yet 300 times 200 is kept in full. Only the number of
    // subsets has a limit here: 2,000,000 become 100,000. A whole transfer is stricter, as
    // LargeCountsNeedData shows.
    const struct {
        int Subsets, Points;
        int KeptSubsets;
    } cases[] = {{1, 40'000, 1}, {300, 200, 300}, {2'000'000, 1, 100'000}};
    for (int type : AllTypes) {
        for (const auto &c : cases) {
            SCOPED_TRACE(std::to_string(type) + " " + std::to_string(c.Subsets));
            const HostedChart from(type), to(type);
            // Set directly in the chart, so that the large counts are stored without any data
            // being made for them.
            from->SubsetCount = c.Subsets;
            from->PointCount = c.Points;
            HGLOBAL block = 0;
            unsigned size = 0;
            ASSERT_EQ(QCstorepartial(from.Handle, &block, &size), 1);
            EXPECT_EQ(QCloadpartial(to.Handle, &block), 1);
            GlobalFree(block);
            EXPECT_EQ(to->SubsetCount, c.KeptSubsets);
            EXPECT_EQ(to->PointCount, c.Points);
        }
    }
}

// After settings were loaded, it looks as if the chart had added some of the subsets.
TEST(State, HostsSayWhichSubsetsAreForComparison)
{
    enum : unsigned { Average = 3, Pareto = 90 };
    // Subsets and Comparison are what the host sets itself; Added lists the codes of the curves
    // that the chart is to calculate.
    struct Chart {
        int Subsets, Comparison;
        std::vector<unsigned> Added;
    };
    // The expected number is the host's own comparison subsets and one for the average that the
    // chart adds: 1 + 1, 2 + 1 and 0 + 1. A chart that took the loaded counts for the host's would
    // add wrongly.
    const struct {
        const char *What;
        Chart Stored, Host;
        int Comparison, Right;
    } cases[] = {
        {"one subset less", {4, 1, {}}, {3, 1, {Average}}, 2, 0},
        {"as many as with the average before", {4, 1, {Average}}, {4, 2, {Average}}, 3, 0},
        {"curves of the chart", {3, 0, {Average, Pareto}}, {3, 0, {Average, Pareto}}, 1, 3},
    };
    for (const auto &c : cases) {
        const HostedChart from(QCGRAPH), to(QCGRAPH);
        // Works in the order of a host: first the counts, then the codes, and last the
        // reinitialisation, in which the chart adds its curves. An empty list passes a count of 0.
        const auto give = [](const HostedChart &chart, const Chart &given) {
            QCnset(chart.Handle, QCP_nSUBSETS, given.Subsets);
            QCnset(chart.Handle, QCP_nCOMPARISONSUBSETS, given.Comparison);
            QCvset(chart.Handle, QCP_naAUTOSTATCODES, given.Added.data(), int(given.Added.size()));
            QCreinitialize(chart.Handle);
        };
        give(from, c.Stored);
        HGLOBAL block = 0;
        unsigned size = 0;
        QCstorepartial(from.Handle, &block, &size);
        QCloadpartial(to.Handle, &block);
        GlobalFree(block);
        // The host sets its own numbers after the load, on top of what the settings have left in
        // the chart.
        give(to, c.Host);
        EXPECT_EQ(QCnget(to.Handle, QCP_nCOMPARISONSUBSETS), c.Comparison) << c.What;
        EXPECT_EQ(QCnget(to.Handle, QCP_nRIGHTAXISSUBSETS), c.Right) << c.What;

        // The chart adds subsets to the first axis only.
        QCnset(to.Handle, QCP_nWORKINGAXIS, 1);
        QCnset(to.Handle, QCP_nCOMPARISONSUBSETS, 0);
        QCnset(to.Handle, QCP_nSUBSETS, 2 * c.Host.Subsets);
        QCreinitialize(to.Handle);
        // The count is back at the host's own number: 1, 2 and 0, where it was 2, 3 and 1 before.
        EXPECT_EQ(QCnget(to.Handle, QCP_nCOMPARISONSUBSETS), c.Host.Comparison) << c.What;
    }
}

// A power of ten that the stored values called for ends with them; one that the host chose stays.
TEST(State, PowersOfTenEndWithTheirValues)
{
    // HostsPower 0 means that the chart chooses. Stored is the power before the transfer, Loaded
    // the one after the values have been replaced by small ones: 133,000 calls for 3, which goes
    // with it, while a 3 that the host has set for 5,000 remains.
    const struct {
        float Value;
        int HostsPower, Stored, Loaded;
        bool FixedMinimum = false;
    } cases[] = {{133'000, 0, 3, 0},     {0.98e6f, 0, 3, 0},       {0.0005f, 0, -6, 0},      {5'000, 3, 3, 3},
                 {5'000, 3, 3, 3, true}, {133'000, 0, 3, 0, true}, {0.0005f, 0, -6, 0, true}};
    // The first value is the largest, and the other three are fractions of it. The power is worked
    // out when the chart reinitialises, so the call after the data is needed.
    const auto fill = [](int chart, float value) {
        const float values[] = {value, value / 2, value / 3, value / 4};
        QCvset(chart, QCP_faYDATA, values, 4);
        QCreinitialize(chart);
    };
    for (int type : {QCGRAPH, QCSGRAPH, QCPGRAPH, QCSGRAPH3D}) {
        for (bool isWhole : {true, false}) {
            for (const auto &c : cases) {
                SCOPED_TRACE(std::to_string(type) + " " + std::to_string(c.Value));
                const HostedChart from(type), to(type);
                const double zero = 0;
                QCvset(from.Handle, QCP_dAXISMANUALMIN, &zero, 1);
                // The manual minimum of 0 is set in any case, but counts only in the rows that
                // turn this mode on.
                QCnset(from.Handle, QCP_nYRANGEMODE, c.FixedMinimum);
                fill(from.Handle, c.Value);
                // Set after the data and followed by a second reinitialisation, so that it stands
                // against the power that the chart has just found.
                if (c.HostsPower) {
                    QCnset(from.Handle, QCP_nYEXPONENT, c.HostsPower);
                    QCreinitialize(from.Handle);
                }
                // Makes sure that there was a power to carry over; without it the last check would
                // pass for nothing.
                EXPECT_EQ(QCnget(from.Handle, QCP_nYEXPONENT), c.Stored);
                HGLOBAL block = 0;
                unsigned size = 0;
                (isWhole ? QCstore : QCstorepartial)(from.Handle, &block, &size);
                (isWhole ? QCload : QCloadpartial)(to.Handle, &block);
                GlobalFree(block);
                // Values of 5 and less need no power, so one that is still there after this comes
                // from the stored chart.
                fill(to.Handle, 5);
                // Settings of a 3-D chart with a fixed end do not tell what the power was for.
                const bool isUnknown = type == QCSGRAPH3D && c.FixedMinimum && !isWhole;
                // In the unknown case even a power of 3 that the host had chosen ends as 0.
                EXPECT_EQ(QCnget(to.Handle, QCP_nYEXPONENT), isUnknown ? 0 : c.Loaded);
            }
        }
    }
}

// An axis that turns to dates keeps the one of its last numbers, which says nothing about the next ones.
TEST(State, PowersOfTenOutliveDatesOnly)
{
    const HostedChart stored(QCSGRAPH), loaded(QCSGRAPH);
    // Gives the chart four values, as numbers or as dates, and returns the power that it has after
    // reinitialising.
    const auto fill = [](const HostedChart &chart, int isDate, float first) {
        const float values[] = {first, first * 2, first * 3, first * 4};
        QCvset(chart.Handle, QCP_faXDATA, values, 4);
        QCnset(chart.Handle, QCP_nDATETIMEMODE, isDate);
        QCreinitialize(chart.Handle);
        return QCnget(chart.Handle, QCP_nXEXPONENT);
    };
    EXPECT_EQ(fill(stored, 0, 2e6f), 6);
    // The values are dates now and the 6 of the numbers before them stays, so it also goes into
    // the stream.
    EXPECT_EQ(fill(stored, 1, 10'000), 6);
    HGLOBAL block = 0;
    unsigned size = 0;
    QCstore(stored.Handle, &block, &size);
    QCload(loaded.Handle, &block);
    GlobalFree(block);
    // Small numbers again, in the chart itself and in the one that was loaded: both must let the
    // old 6 go.
    for (const HostedChart *chart : {&stored, &loaded})
        EXPECT_EQ(fill(*chart, 0, 10), 0);
}

// A stream of any version is read to its end, and what it held is written again.
TEST(State, OlderStreamsAreReadCompletely)
{
    for (int type : AllTypes) {
        // The numbers lie on both sides of changes in the stream, such as the longer counts of
        // label lists after 4022. A change to the format needs its own number here.
        for (int version :
             {2999, 3000, 3008, 3012, 3017, 3023, 3029, 4002, 4010, 4014, 4022, NewestVersion}) {
            const ChartOwner from = MakeChart(type), to = MakeChart(type);
            const Bytes state = Store(*from, StatePart::Full, version);
            // A rest would mean that a field was read in a version that does not have it in this
            // form, or was left out.
            EXPECT_EQ(LoadAndCountRest(*to, state), 0u) << type << " version " << version;
            // Writing in the same old version must give the same bytes, so nothing that the stream
            // held was lost or altered on the way.
            EXPECT_EQ(Store(*to, StatePart::Full, version), state) << type << " version " << version;
        }
    }
}

TEST(State, OlderStreamsLeaveTheirDefaults)
{
    using Value = std::function<int &(BaseGrph &)>;
    // Version is the one that the stream is written in, Field picks the member to watch, and
    // Expected is its value after the load. The newest version appears too, for members that a
    // load resets although the stream is up to date.
    const struct {
        const char *What;
        int Version;
        Value Field;
        int Expected;
    } cases[] = {
        {"hatch colour", 3006, [](BaseGrph &c) -> int & { return (int &)c.HatchBackColor; }, -1},
        {"user changes", 3008, [](BaseGrph &c) -> int & { return c.UserChangesToDefaultSet; }, 1},
        {"separator", 3016, [](BaseGrph &c) -> int & { return c.CustomMenuSeparator; }, '|'},
        {"first table", 3017, [](BaseGrph &c) -> int & { return c.Tables[0].TextSizePercent; }, 100},
        {"other tables", 3023, [](BaseGrph &c) -> int & { return c.Tables[19].TextSizePercent; }, 100},
        {"axis separation", 3020, [](BaseGrph &c) -> int & { return c.AxisSeparationPercent; }, 100},
        {"placement rounds", 4002, [](BaseGrph &c) -> int & { return c.LabelPlacementRounds; }, 35},
        {"custom numbers", NewestVersion, [](BaseGrph &c) -> int & { return c.LeftAxis[3].CustomNumbers; },
         0},
        {"zoom cursor", NewestVersion, [](BaseGrph &c) -> int & { return c.CursorSettings.Zoom; }, 0},
        {"a field that is kept", 4020, [](BaseGrph &c) -> int & { return c.SegmentColorFromStart; }, 7},
    };
    for (const auto &c : cases) {
        const ChartOwner from = MakeChart(QCGRAPH), to = MakeChart(QCGRAPH);
        auto &target = dynamic_cast<BaseGrph &>(*to);
        // 7 is expected only in the last row, where the load leaves the field alone. In the other
        // rows a 7 that is still there shows that the default was not set.
        c.Field(target) = 7;
        LoadAndCountRest(*to, Store(*from, StatePart::Full, c.Version));
        EXPECT_EQ(c.Field(target), c.Expected) << c.What;
    }

    // Data that were once divided by a power of ten.
    const ChartOwner from = MakeChart(QCGRAPH), to = MakeChart(QCGRAPH);
    dynamic_cast<BaseGrph &>(*from).XAxis.Exponent = 2;
    // The stream is of a version whose data could be stored divided. A power of 2 in it has to
    // turn ScaleDataInPlace on in the chart that reads it.
    LoadAndCountRest(*to, Store(*from, StatePart::Full, 3008));
    EXPECT_EQ(to->ScaleDataInPlace, 1);
}

// Whatever a host changed before: the state of a new chart brings all of it back.
TEST(State, LoadsReplaceEveryStoredSetting)
{
    for (int type : AllTypes) {
        const HostedChart changed(type), fresh(type);
        // Goes through the whole range of numbers without asking which of them are properties, so
        // that a new property is covered as soon as its number lies in it.
        for (unsigned id = 2100; id < 4200; ++id) {
            if (id != QCP_nDEBUGOUTPUT) // counts for all charts
                QCnset(changed.Handle, id, 2);
        }
        // The loop sets numbers only, so a text is changed by hand.
        changed->MainTitle = "changed";
        // Without a difference at this point the equality after the load would prove nothing.
        EXPECT_FALSE(Store(*changed) == Store(*fresh)) << type;
        LoadAndCountRest(*changed, Store(*fresh));
        EXPECT_TRUE(Store(*changed) == Store(*fresh)) << type;

        changed->MainTitle = "changed";
        // A reset has to bring back the title of a new chart, also after a load.
        EXPECT_EQ(QCreset(changed.Handle), 1);
        EXPECT_EQ(changed->MainTitle, "Main Title");
    }
}

TEST(State, StreamsWithoutVersionOrContent)
{
    const HostedChart chart(QCGRAPH);
    chart->MainTitle = "before";
    Bytes skipped = Store(*chart);
    // Leaves 20 bytes, the same head that is cut off further down. With byte 15 changed the load
    // reports success, but takes nothing from the stream: the title stays.
    skipped.resize(20);
    skipped[15] = 0xF4;
    HGLOBAL block = BlockOf(skipped);
    // Cleared first, so that the 1 found after the call was set by the load.
    chart->ImageChanged = 0;
    EXPECT_EQ(QCload(chart.Handle, &block), 1);
    GlobalFree(block);
    EXPECT_EQ(chart->MainTitle, "before");
    EXPECT_EQ(chart->ImageChanged, 1);

    // The oldest streams begin without a signature; behind the shared part of the 2-D types they end.
    const ChartOwner old = MakeChart(QCGRAPH);
    old->MainTitle = "old";
    old->Tables[3].Rows = 5;
    Bytes unsigned3 = Store(*old, StatePart::Full, 2999);
    // Without these 20 bytes the stream begins with the content itself. The title still arrives,
    // but the 5 rows of the fourth table do not.
    unsigned3.erase(unsigned3.begin(), unsigned3.begin() + 20);
    block = BlockOf(unsigned3);
    EXPECT_EQ(QCload(chart.Handle, &block), 1);
    GlobalFree(block);
    EXPECT_EQ(chart->MainTitle, "old");
    EXPECT_EQ(chart->Tables[3].Rows, 0);
}

// Whatever is missing at the end: the load fails and the chart is as it was.
TEST(State, CutStreamsChangeNothing)
{
    for (int type : AllTypes) {
        const HostedChart chart(type);
        const Bytes state = Store(*MakeChart(type));
        // A title that differs from the stored one, so that a load which gave up only after the
        // title would leave a trace.
        chart->MainTitle = "untouched";
        const Bytes before = Store(*chart);
        // Every place near the beginning, then one in each field of four bytes or more.
        for (size_t length = 1; length < state.size(); length += length < 300 ? 1 : 3) {
            // A step of 3 is shorter than a field of four bytes, so no such field is jumped over.
            HGLOBAL block = BlockOf({state.begin(), state.begin() + std::ptrdiff_t(length)});
            ASSERT_EQ(QCload(chart.Handle, &block), 0) << type << " cut to " << length;
            GlobalFree(block);
        }
        // Compared once, after all the cuts: what any of them had left behind would still be in
        // the chart.
        EXPECT_EQ(Store(*chart), before) << type;
    }
}

TEST(State, DamagedCountsFail)
{
    const HostedChart chart(QCGRAPH);
    // The first count lies directly behind the 20 bytes of the head. Filled with 7F it reads
    // 2,139,062,143, far more than the rest of the stream can hold.
    constexpr size_t FirstCount = 20;
    Bytes state = Store(*chart);
    std::fill_n(state.begin() + FirstCount, 4, 0x7F);
    HGLOBAL block = BlockOf(state);
    EXPECT_EQ(QCload(chart.Handle, &block), 0);
    GlobalFree(block);

    const ChartOwner huge = MakeChart(QCGRAPH);
    // Each count is possible alone, but their product is 2 to the power of 40 and overflows 32
    // bits. This load fails as a whole and the chart keeps its single subset, while the counts in
    // the next test are cut down.
    huge->SubsetCount = huge->PointCount = 1 << 20;
    block = BlockOf(Store(*huge));
    EXPECT_EQ(QCload(chart.Handle, &block), 0);
    GlobalFree(block);
    EXPECT_EQ(chart->SubsetCount, 1);
}

// Memory follows the counts of a chart, so a small file must not name large ones.
TEST(State, LargeCountsNeedData)
{
    // Subsets times points may reach 8000, or the number of stored values if that is larger.
    // 500,000 by 4 becomes 2000 by 4, and 80 by 100 just fits. With 100,000 values, 9 by 40,000
    // becomes 2 by 40,000, since a third subset would need 120,000. Subsets give way first; points
    // are cut only when one subset alone is too long.
    const struct {
        int Subsets, Points, Values;
        int LoadedSubsets, LoadedPoints;
    } cases[] = {
        {500'000, 4, 10, 2000, 4},         {3, 600'000, 0, 1, 8000},        {80, 100, 0, 80, 100},
        {1, 100'000, 100'000, 1, 100'000}, {9, 40'000, 100'000, 2, 40'000},
    };
    const RECT place = {0, 0, 300, 200};
    for (const int type : {QCGRAPH, QCSGRAPH, QCPIECHART, QCSGRAPH3D}) {
        for (const auto &c : cases) {
            const int stored = QCcreate(type, 0, &place, 0, 1), loaded = QCcreate(type, 0, &place, 0, 1);
            RBaseEnt &chart = *FindChart(stored);
            chart.SubsetCount = c.Subsets;
            chart.PointCount = c.Points;
            // One array with values is enough to justify larger counts; the other arrays are left
            // as they are.
            chart.DataArrays[DataX].SetSize(c.Values);
            HGLOBAL state = 0;
            unsigned size = 0;
            ASSERT_EQ(QCstore(stored, &state, &size), 1);
            // Counts that are too large are reduced and do not make the load fail.
            ASSERT_EQ(QCload(loaded, &state), 1);
            EXPECT_EQ(QCnget(loaded, QCP_nSUBSETS), c.LoadedSubsets) << type;
            EXPECT_EQ(QCnget(loaded, QCP_nPOINTS), c.LoadedPoints) << type;
            GlobalFree(state);
            QCdestroy(stored);
            QCdestroy(loaded);
        }
    }
}

TEST(State, HostPolygonsAreStoredUnrotated)
{
    SGraph3D from, to;
    from.PolyMode = 3;
    from.RotationAngle = 30;
    from.DataPolygons.Polygons = {{{{-10, 0, 10}, {10, 0, 10}, {0, 5, 0}}, 3, 0, 0, 0}};
    from.Reinitialize();
    // The picture is built with the angle of 30 before the chart is stored. Without this step the
    // polygons would not have been worked on yet, and the test could not tell stored corners from
    // rotated ones.
    from.ResetImage(ImageAction::Full, {300, 200});
    LoadAndCountRest(to, Store(from));
    ASSERT_EQ(to.DataPolygons.Polygons.size(), 1u);
    EXPECT_EQ(to.RotationAngle, 30);
    // The corner as the host gave it, at -10 and 10. The angle arrives separately, so corners
    // stored after the rotation would be turned twice.
    EXPECT_EQ(to.DataPolygons.Polygons[0].Vertex[0][0], -10);
    EXPECT_EQ(to.DataPolygons.Polygons[0].Vertex[0][2], 10);
}

TEST(State, ArgumentsOfStoreAndLoad)
{
    const HostedChart chart(QCPIECHART);
    HGLOBAL block = 0;
    // The size is read as well as written: with 70000 in it and no block, the call refuses. A 0
    // lets it make the block and fill in the size.
    unsigned size = 70000;
    EXPECT_EQ(QCstore(chart.Handle, &block, &size), 0);
    EXPECT_EQ(QCload(chart.Handle, &block), 0);
    size = 0;
    EXPECT_EQ(QCstore(chart.Handle, &block, &size), 1);
    // The size that is reported and that of the block have to agree, because a load gets only the
    // block.
    EXPECT_EQ(size, GlobalSize(block));
    EXPECT_EQ(QCload(chart.Handle + 1, &block), 0);
    GlobalFree(block);

    const int framed = QCserializetohglobal(chart.Handle, &block);
    // The framed form puts 23 bytes before the state. The last four of them, from offset 19 on,
    // hold its length.
    EXPECT_EQ(framed, int(size) + 23);
    std::uint32_t length = 0;
    // Copied byte by byte, since offset 19 is not aligned for a number of four bytes.
    std::memcpy(&length, static_cast<unsigned char *>(GlobalLock(block)) + 19, sizeof length);
    EXPECT_EQ(length, size);
    GlobalUnlock(block);
    GlobalFree(block);
}

// The host need not reinitialise a chart that it has loaded.
TEST(State, LoadedChartsLookLikeTheStoredOnes)
{
    const float powers[] = {1, 10, 100, 1000, 10000, 100000}, heights[] = {1, 5, 20, 40, 60, 90};
    // Of the six powers with the logarithms 0 to 5, only 100, 1000 and 10000 lie between 1.5 and
    // 4.5, so the visible part differs clearly from the whole.
    const double window[] = {1.5, 4.5}; // logarithms
    for (const int type : {QCPIECHART, QCSGRAPH, QCSGRAPH3D}) {
        // The third chart is not drawn by picture, so that its hot spots can come only from the
        // export.
        const HostedChart stored(type), loaded(type), exported(type);
        QCnset(stored.Handle, QCP_nSUBSETS, 1);
        QCnset(stored.Handle, QCP_nPOINTS, 6);
        QCnset(stored.Handle, QCP_nPOINTHOTSPOTS, 1);
        if (type == QCSGRAPH3D)
            QCnset(stored.Handle, QCP_nPOLYMODE, 4); // single points
        QCvset(stored.Handle, QCP_faXDATA, powers, 6);
        QCvset(stored.Handle, QCP_faYDATA, heights, 6);
        if (type == QCSGRAPH) { // a part of the X axis with values that follow it
            QCnset(stored.Handle, QCP_nXSCALE, 2);
            QCnset(stored.Handle, QCP_nUSEVISIBLELISTS, 1);
            QCreinitialize(stored.Handle);
            QCresetimage(stored.Handle, 400, 300);
            QCvset(stored.Handle, QCP_dZOOMXMIN, &window[0], 1);
            QCvset(stored.Handle, QCP_dZOOMXMAX, &window[1], 1);
            QCnset(stored.Handle, QCP_nZOOMED, 1);
        }
        QCresetimage(stored.Handle, 400, 300);
        // Draws the chart and returns the bare pixels. The bitmap belongs to the caller of
        // RenderToBitmap and is deleted here.
        const auto picture = [](const HostedChart &chart) {
            const HBITMAP bitmap = chart->RenderToBitmap({400, 300});
            const RgbImage image = ReadBitmap(bitmap);
            DeleteObject(bitmap);
            return image.Pixels;
        };
        const std::vector<unsigned char> shown = picture(stored);
        // A new chart must look different, or the comparison after the load would say nothing.
        EXPECT_NE(picture(loaded), shown);
        HGLOBAL block = 0;
        unsigned size = 0;
        ASSERT_EQ(QCstore(stored.Handle, &block, &size), 1);
        // No call to reinitialise follows, for either of the two charts.
        EXPECT_EQ(QCload(loaded.Handle, &block), 1);
        EXPECT_EQ(QCload(exported.Handle, &block), 1);
        GlobalFree(block);
        EXPECT_TRUE(picture(loaded) == shown) << type;
        const int extent[] = {400, 300};
        HGLOBAL png = 0;
        // The export is the first thing that this chart does after the load, so it has to prepare
        // the chart by itself.
        EXPECT_GT(QCcopypngtohglobal(exported.Handle, extent, &png), 0);
        GlobalFree(png);
        HotSpot before = {}, after = {}; // the host finds the points in its picture
        // A pie chart has no spots of this kind and returns 0, which leaves both records zero and
        // equal.
        EXPECT_EQ(QCgethotspotdata(stored.Handle, 2, 0, &before), type != QCPIECHART);
        QCgethotspotdata(exported.Handle, 2, 0, &after);
        EXPECT_TRUE(before.left == after.left && before.bottom == after.bottom) << type;
    }
}

// A new start moves the dates that the chart has made. Those of the host stay, even regular ones.
TEST(State, StoredDatesFollowANewStart)
{
    // The fraction .375 is nine o'clock. With three points a day at 60 minutes the dates are 9, 10
    // and 11 o'clock, and then 9 and 10 of the next day.
    const double start = 45000.375, later = 45100.375;
    for (const bool ofHost : {false, true}) {
        const HostedChart stored(QCGRAPH), loaded(QCGRAPH);
        for (const auto &[id, value] : {std::pair(QCP_nSUBSETS, 1),
                                        {QCP_nPOINTS, 5},
                                        {QCP_nDATETIMEMODE, 1},
                                        {QCP_nDATEINTERVAL, 60},
                                        {QCP_nDATEPOINTSPERDAY, 3}})
            QCnset(stored.Handle, unsigned(id), value);
        QCvset(stored.Handle, QCP_dDATESTART, &start, 1);
        // The same times as the chart would make itself, so that their values alone do not tell
        // who made them.
        const float dates[] = {45000.375f, float(45000 + 10 / 24.0), float(45000 + 11 / 24.0), 45001.375f,
                               float(45001 + 10 / 24.0)};
        if (ofHost)
            QCvset(stored.Handle, QCP_faXDATA, dates, 5);
        QCreinitialize(stored.Handle);
        // The append drops the first point, so the chart now begins at 10 o'clock. A load that
        // took its first date for the start of a day would be wrong from here on.
        if (!ofHost) { // the first date is then not the first one of its day
            const float value = 1;
            QCvset(stored.Handle, QCP_faAPPENDYDATA, &value, 1);
        }
        HGLOBAL block = 0;
        unsigned size = 0;
        ASSERT_EQ(QCstore(stored.Handle, &block, &size), 1);
        EXPECT_EQ(QCload(loaded.Handle, &block), 1);
        GlobalFree(block);
        auto &chart = static_cast<BaseGrph &>(*FindChart(loaded.Handle));
        QCreinitialize(loaded.Handle);
        // Points count from 0, so point 1 is at 10 o'clock with the dates of the host, and at 11
        // after the append.
        EXPECT_NEAR(chart.DateOfPoint(1), 45000 + (ofHost ? 10 : 11) / 24.0, 1e-6);
        QCvset(loaded.Handle, QCP_dDATESTART, &later, 1);
        QCreinitialize(loaded.Handle);
        // Point 3 is the first of the second day: 45101.375 if the chart moved its dates to the
        // new start, 45001.375 if the host's stayed.
        EXPECT_NEAR(chart.DateOfPoint(3), (ofHost ? start : later) + 1, 1e-6) << ofHost;
    }
}

TEST(State, ChartFiles)
{
    const std::string name = testing::TempDir() + "chart.qcg";
    const HostedChart graph(QCGRAPH), other(QCGRAPH), scientific(QCSGRAPH);
    graph->MainTitle = "from a file";
    ASSERT_EQ(QCsavetofile(graph.Handle, name.c_str()), 1);
    // A file has 44 bytes more than the bare state.
    EXPECT_EQ(std::filesystem::file_size(name), Store(*graph).size() + 44);
    EXPECT_EQ(QCloadfromfile(other.Handle, name.c_str()), 1);
    EXPECT_EQ(other->MainTitle, "from a file");
    // The file is in order, but holds another type of chart than the one that is to load it.
    EXPECT_EQ(QCloadfromfile(scientific.Handle, name.c_str()), 0);

    other->MainTitle = "kept";
    // The lengths have to go down, since a file that is made longer again would not get its
    // content back. 5000 ends within the state, 43 is one byte short of the 44 that a file has
    // besides it, and 0 is an empty file.
    for (std::uintmax_t length : {5000, 43, 0}) {
        std::filesystem::resize_file(name, length);
        EXPECT_EQ(QCloadfromfile(other.Handle, name.c_str()), 0) << length;
    }
    // None of the three failed loads may have changed the chart.
    EXPECT_EQ(other->MainTitle, "kept");
    std::filesystem::remove(name);
    EXPECT_EQ(QCloadfromfile(other.Handle, name.c_str()), 0);
    // This device of Linux can be opened, but fails each write for lack of space, so the error
    // shows only while writing. The path in the next line cannot even be opened.
    EXPECT_EQ(QCsavetofile(graph.Handle, "/dev/full"), 0);
    EXPECT_EQ(QCsavetofile(graph.Handle, "/nowhere/chart.qcg"), 0);
    EXPECT_EQ(QCserializetofile(graph.Handle, "/dev/full"), 0);
}

} // namespace
