// Data that lose the power of ten of their axis themselves: each value stays what its host means, whatever
// the host reads, gives and changes.
#include "PropertyChart.h"
#include "graph2d/core/SubsetRoles.h"
#include "types/graph3d/SGraph3D.h"

#include <cmath>
#include <functional>

namespace {

using Values = std::vector<float>;
// The first two values belong to subset 0, the others to subset 1. Divided in place, Thousands are
// held as 133.456, 120, 110 and 100 with an exponent of 3.
const Values Thousands = {133456, 120000, 110000, 100000}, Millions = {9.1e6f, 8.2e6f, 7.3e6f, 6.4e6f},
             Small = {13, 12, 11, 10};

// Two subsets of two points.
class DividedChart : public PropertyChart {
public:
    // The final QCreinitialize divides the values, so each test starts with a chart whose data
    // have already lost their power.
    explicit DividedChart(int type, const Values &values = Thousands) : PropertyChart(type)
    {
        QCnset(*this, QCP_nSUBSETS, 2);
        QCnset(*this, QCP_nPOINTS, 2);
        QCnset(*this, QCP_nNOAXISEXPONENT, 1);
        Give(values);
        EXPECT_EQ(QCreinitialize(*this), 1);
    }

    void Give(const Values &values) const { QCvset(*this, QCP_faYDATA, values.data(), int(values.size())); }

    // The order counts: Read treats everything from ByCell on as a getter of single cells.
    enum Getter { AtOnce, InARun, ByCell, BySubset };
    Values Read(Getter getter) const
    {
        Values read(4);
        if (getter == AtOnce)
            QCvget(*this, QCP_faYDATA, read.data());
        if (getter == InARun)
            QCvgetEx(*this, QCP_faYDATA, 0, 4, read.data());
        // The last getter addresses a cell by subset and point: cell 3 is point 1 of subset 1.
        for (int i = 0; i < 4 && getter >= ByCell; ++i) {
            if (getter == ByCell)
                QCvgetcell(*this, QCP_faYDATA, i, &read[size_t(i)]);
            else
                QCvgetcellEx(*this, QCP_faYDATA, i / 2, i % 2, &read[size_t(i)]);
        }
        return read;
    }

    // What the user reads at the axes.
    void ExpectShown(const Values &values) const
    {
        for (int cell = 0; cell < 4; ++cell) {
            const float value = values[size_t(cell)];
            // Multiplying the held value by the power of its axis gives what is meant: 133.456
            // with exponent 3 is 133456.
            const double shown = (**this).DataArrays[DataY][cell] * std::pow(10, ExponentOf(cell / 2));
            // The tolerance is relative, about 1.3 for 133456, which leaves room for float
            // rounding.
            EXPECT_NEAR(shown, value, 1e-5 * value) << "cell " << cell;
        }
    }

private:
    int ExponentOf(int subset) const
    {
        // Here one Y axis serves all subsets. In the other types the scale depends on the subset,
        // as subsets can lie on different axes.
        if ((**this).ObjectType == QCSGRAPH3D)
            return static_cast<SGraph3D &>(**this).Axes[DataY].Exponent;
        auto &graph = static_cast<BaseGrph &>(**this);
        return ScaleOf(graph, RolesOfSubsets(graph)[size_t(subset)], DataY).Exponent;
    }
};

Values Times(float factor, Values values)
{
    for (float &value : values)
        value *= factor;
    return values;
}

TEST(DividedData, StayWhatTheirHostMeans)
{
    // Each update returns the values that it means, given those from before.
    using Update = std::function<Values(const DividedChart &, const Values &)>;
    // Each update runs three times on the same chart, so it also has to work on the state that it
    // left itself.
    std::vector<std::pair<std::string, Update>> cases = {
        {"smaller ones",
         [](auto &chart, auto &) {
             chart.Give(Small);
             return Small;
         }},
        {"subset by subset",
         [](auto &chart, auto &) {
             for (const int start : {0, 2})
                 QCvsetEx(chart, QCP_faYDATA, start, 2, &Thousands[size_t(start)], nullptr);
             return Thousands;
         }},
        {"cell by cell",
         [](auto &chart, auto &) {
             // This order alternates between the subsets, so neither is complete before the third
             // value.
             for (const int cell : {0, 2, 1, 3})
                 QCvsetcell(chart, QCP_faYDATA, cell, &Thousands[size_t(cell)]);
             return Thousands;
         }},
        {"a look at one value",
         [](auto &chart, auto &) {
             // Having seen one value does not mean that the host knows the divided unit: 13 must
             // stay 13 and not become 13000.
             chart.template Cell<float>(QCP_faYDATA, 1);
             chart.Give(Small);
             return Small;
         }},
        {"a look at no value",
         [](auto &chart, auto &) {
             float value = 0;
             // An index out of range returns 0 and must not count as a look either.
             EXPECT_EQ(QCvgetcell(chart, QCP_faYDATA, INT_MIN, &value), 0);
             chart.Give(Small);
             return Small;
         }},
        {"many looks at one value",
         [](auto &chart, auto &) {
             // Four looks match the number of cells, but at one and the same cell they must not
             // pass for a reading of all the data.
             for (int i = 0; i < 4; ++i)
                 chart.template Cell<float>(QCP_faYDATA, 1);
             chart.Give(Small);
             return Small;
         }},
        {"one value again and again",
         [](auto &chart, Values before) {
             // The held 133.456 becomes 66.728, which means 66728 beside the other divided values.
             // Writing it four times must not pass for a full set of new data.
             const float half = chart->DataArrays[DataY][1] / 2;
             for (int i = 0; i < 4; ++i)
                 QCvsetcell(chart, QCP_faYDATA, 1, &half);
             before[1] /= 2;
             return before;
         }},
        {"a value in the unit of the others",
         [](auto &chart, Values before) {
             const float half = chart->DataArrays[DataY][1] / 2;
             QCvsetcell(chart, QCP_faYDATA, 1, &half);
             before[1] /= 2;
             return before;
         }},
        {"a unit of the host",
         [](auto &chart, auto &) {
             // With an exponent written by the host its values count in that unit, so 133456 means
             // 133456000.
             QCnset(chart, QCP_nYEXPONENT, 3);
             chart.Give(Thousands);
             return Times(1000, Thousands);
         }},
    };
    for (const auto getter :
         {DividedChart::AtOnce, DividedChart::InARun, DividedChart::ByCell, DividedChart::BySubset}) {
        const std::string name = "getter " + std::to_string(getter);
        // Even after a full reading, values of the original size are new and not in the divided
        // unit.
        cases.push_back({name + ", new ones", [=](auto &chart, auto &) {
                             chart.Read(getter);
                             chart.Give(Thousands);
                             return Thousands;
                         }});
        // The host gives back 133.456 as it read it, and that must go on meaning 133456.
        cases.push_back({name + ", the same again", [=](auto &chart, const Values &before) {
                             chart.Give(chart.Read(getter));
                             return before;
                         }});
        cases.push_back({name + ", larger ones", [=](auto &chart, const Values &before) {
                             // Scaled readings keep the divided unit: 1.5 times 133.456 is 200.184
                             // and means 200184. The factor builds up over the three rounds.
                             chart.Give(Times(1.5f, chart.Read(getter)));
                             return Times(1.5f, before);
                         }});
    }
    for (const int type : {QCGRAPH, QCSGRAPH, QCPGRAPH, QCSGRAPH3D}) {
        for (const auto &[name, update] : cases) {
            SCOPED_TRACE(std::to_string(type) + ": " + name);
            const DividedChart chart(type);
            Values meant = Thousands;
            for (int i = 0; i < 3; ++i) {
                meant = update(chart, meant);
                EXPECT_EQ(QCreinitialize(chart), 1);
                chart.ExpectShown(meant);
            }
        }
    }
}

TEST(DividedData, FollowTheirSubsetsToOtherScales)
{
    using Counts = std::vector<unsigned>;
    // The arrangements put both subsets on one scale, part them and join them again, so data
    // divided for one scale must be adapted to the next.
    const struct {
        int OnRight;
        Counts OnAxes;
    } places[] = {{1, {2}}, {0, {2}}, {0, {1, 1}}, {1, {2}}, {0, {1, 1}}, {0, {2}}};
    // The first pass only moves the data that are there. The second also gives new ones with each
    // arrangement.
    for (const bool isNew : {false, true}) {
        const DividedChart chart(QCGRAPH, Millions);
        Values meant = Millions;
        for (const auto &[onRight, onAxes] : places) {
            if (isNew) {
                // Switching between Small and Millions changes the magnitude of the data along
                // with their scales.
                meant = meant == Small ? Millions : Small;
                chart.Give(meant);
            }
            QCnset(chart, QCP_nRIGHTAXISSUBSETS, onRight);
            QCvset(chart, QCP_naAXISSUBSETS, onAxes.data(), int(onAxes.size()));
            EXPECT_EQ(QCreinitialize(chart), 1);
            chart.ExpectShown(meant);
        }
    }

    // New data have lost the power of neither scale, though their host could know the old ones.
    const DividedChart chart(QCGRAPH, {9.1e6f, 8.2e6f, 13, 12});
    QCnset(chart, QCP_nRIGHTAXISSUBSETS, 1);
    QCreinitialize(chart);
    chart.Read(DividedChart::AtOnce);
    chart.Give(Millions);
    QCnset(chart, QCP_nRIGHTAXISSUBSETS, 0);
    QCreinitialize(chart);
    chart.ExpectShown(Millions);
}

TEST(DividedData, OfSeveralAxesAreNewTogether)
{
    // Subset 0 holds 1 and 2, subset 1 holds values above 100000, and each gets its own axis. The
    // Thousands given after the reading must count as new on both.
    const DividedChart chart(QCGRAPH, {1, 2, 120000, 110000});
    const unsigned onAxes[] = {1, 1};
    QCvset(chart, QCP_naAXISSUBSETS, onAxes, 2);
    QCreinitialize(chart);
    chart.Read(DividedChart::AtOnce);
    chart.Give(Thousands);
    QCreinitialize(chart);
    chart.ExpectShown(Thousands);
}

TEST(DividedData, TakeTheirLimitsAlong)
{
    const DividedChart chart(QCGRAPH);
    const double limit = 150000;
    double drawn = 0;
    // Set once, before the loop. The limit must be drawn at 150 in each round and not be divided
    // again, to 0.15, when the same data come anew.
    QCvset(chart, QCP_dUPPERLIMIT, &limit, 1);
    for (int i = 0; i < 3; ++i) {
        chart.Give(Thousands);
        QCreinitialize(chart);
        QCvget(chart, QCP_dUPPERLIMIT, &drawn);
        EXPECT_NEAR(drawn, 150, 0.01);
    }
}

TEST(DividedData, DoNotMindOtherAxes)
{
    const DividedChart chart(QCSGRAPH);
    // X values that lose a power do not make the Y values new that the host has read.
    const Values read = chart.Read(DividedChart::AtOnce);
    QCvset(chart, QCP_faXDATA, Millions.data(), 4);
    QCreinitialize(chart);
    // The readings, such as 133.456, are still in the unit of the Y axis and must keep meaning
    // 133456.
    chart.Give(read);
    QCreinitialize(chart);
    chart.ExpectShown(Thousands);
    // For a while the axis alone loses it: new data, and those that are there.
    for (const int inPlace : {0, 1, 0, 1}) {
        QCnset(chart, QCP_nNOAXISEXPONENT, inPlace);
        if (inPlace)
            chart.Give(Thousands);
        QCreinitialize(chart);
        EXPECT_EQ(QCnget(chart, QCP_nYEXPONENT), 3);
        EXPECT_NEAR(chart->DataArrays[DataY][0], inPlace ? 133.456 : 133456, 0.01);
    }
}

// A live host appends values in the unit of those that are there, as often as it likes.
TEST(DividedData, GoOnWithAppendedValues)
{
    for (const int type : {QCGRAPH, QCSGRAPH}) {
        const DividedChart chart(type);
        QCnset(chart, QCP_nSUBSETBYPOINT, 1);
        Values meant = Thousands;
        for (int i = 0; i < 5; ++i) {
            const Values next = {200.0f + float(i), 300.0f + float(i)};
            // The count is in points, so 1 takes two values here, one for each subset.
            QCvset(chart, QCP_faAPPENDYDATA, next.data(), 1);
            // Each subset drops its oldest point and gains one in thousands. The first round gives
            // 120000, 200000, 100000 and 300000.
            meant = {meant[1], 1000 * next[0], meant[3], 1000 * next[1]};
            QCreinitialize(chart);
            chart.ExpectShown(meant);
        }
    }
}

// Carries a chart over through a memory block, whole or without its data. The storing call fills
// the block, and the caller has to free it.
void Load(int from, int to, bool withData)
{
    HGLOBAL block = 0;
    unsigned size = 0;
    (withData ? QCstore : QCstorepartial)(from, &block, &size);
    EXPECT_EQ((withData ? QCload : QCloadpartial)(to, &block), 1);
    GlobalFree(block);
}

// What the data of a stored chart have lost comes with them, but not with its settings alone.
TEST(DividedData, ComeFromStoredCharts)
{
    const double limit = 150000;
    for (const int type : {QCGRAPH, QCPGRAPH, QCSGRAPH3D}) {
        const DividedChart stored(type);
        QCvset(stored, QCP_dUPPERLIMIT, &limit, 1);
        stored.Give(Thousands);
        QCreinitialize(stored);
        for (const bool withData : {true, false}) {
            SCOPED_TRACE(std::to_string(type) + (withData ? " whole" : " settings"));
            const DividedChart chart(type, Small);
            Load(stored, chart, withData);
            QCreinitialize(chart);
            // With settings alone the chart keeps its own Small values, which must not be taken
            // for thousands because the stored data were divided.
            chart.ExpectShown(withData ? Thousands : Small);
            chart.Give(Thousands);
            QCreinitialize(chart);
            chart.ExpectShown(Thousands);
            // The start value lets the check below pass for the types whose limit is not read.
            double drawn = 150;
            if (type == QCGRAPH)
                QCvget(chart, QCP_dUPPERLIMIT, &drawn);
            EXPECT_NEAR(drawn, 150, 0.01);
        }
    }
}

// Settings that divide no data leave them whole, and bring the power that their host has written.
TEST(DividedData, EndWithLoadedSettings)
{
    const Values hundreds = {512, 256, 128, 64};
    for (const int type : {QCGRAPH, QCSGRAPH, QCPGRAPH, QCSGRAPH3D}) {
        // One target keeps the data that it has already divided, the other gets new ones after
        // loading.
        const DividedChart stored(type, hundreds), old(type), live(type);
        QCnset(stored, QCP_nNOAXISEXPONENT, 0);
        QCnset(stored, QCP_nYEXPONENT, 3);
        QCreinitialize(stored);
        Load(stored, old, false);
        QCreinitialize(old);
        // The loaded settings switch the division off, so the held 133.456 has to become 133456
        // again.
        EXPECT_NEAR(old->DataArrays[DataY][0], Thousands[0], 0.1) << type;
        Load(stored, live, false);
        live.Give(hundreds);
        QCreinitialize(live);
        // The 3 is what the host wrote into the stored chart, and it must survive both the loading
        // and the new data.
        EXPECT_EQ(QCnget(live, QCP_nYEXPONENT), 3) << type;
    }
}

} // namespace
