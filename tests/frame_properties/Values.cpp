// Integers and texts whose setters do more than store the value, and what the functions answer when they
// refuse.
#include "PropertyChart.h"
#include "chart/Diagnostics.h"
#include "types/graph/Graph.h"
#include "types/sgraph/SGraph.h"

#include <cstring>

namespace {

TEST(Acceptance, FollowsTheTypeAndNotTheTables)
{
    const struct {
        int Type;
        unsigned Id;
        bool Accepted;
    } cases[] = {
        {QCGRAPH, 2099, false},    {QCGRAPH, 2100, true},     {QCGRAPH, 2999, true},
        {QCGRAPH, 3599, true},     {QCGRAPH, 3600, false},    {QCGRAPH, 3658, true},
        {QCGRAPH, 3660, false},    {QCSGRAPH, 3317, true},    {QCSGRAPH, 3318, false},
        {QCSGRAPH, 3600, true},    {QCSGRAPH, 3899, true},    {QCSGRAPH, 4050, true},
        {QCSGRAPH, 4013, false},   {QCPGRAPH, 3318, true},    {QCPGRAPH, 3900, false},
        {QCPIECHART, 3042, true},  {QCPIECHART, 3043, false}, {QCPIECHART, 3999, true},
        {QCPIECHART, 4000, false}, {QCSGRAPH3D, 3141, true},  {QCSGRAPH3D, 3104, false},
        {QCSGRAPH3D, 4199, true},  {301, 2500, true},         {301, 3000, false},
    };
    for (const auto &c : cases)
        EXPECT_EQ(QCValidateProperty(c.Type, c.Id), c.Accepted) << c.Type << " " << c.Id;
}

TEST(Failures, SayWhatWentWrong)
{
    const PropertyChart graph(QCGRAPH), surface(QCSGRAPH3D);
    const Diagnostics diagnostics;
    const auto text = [](Diagnostic code) { return LoadString(int(code)); };
    int value = 0;

    const int unregistered = 31999;
    EXPECT_EQ(QCnget(unregistered, QCP_nSUBSETS), -1);
    EXPECT_EQ(diagnostics.Take(), text(Diagnostic::InvalidHandle));
    EXPECT_EQ(QCvget(unregistered, QCP_faYDATA, nullptr), -1);
    EXPECT_EQ(diagnostics.Take(), text(Diagnostic::InvalidHandle));
    EXPECT_EQ(QCnset(unregistered, QCP_nSUBSETS, 1), 0);
    EXPECT_EQ(diagnostics.Take(), text(Diagnostic::InvalidHandle));

    EXPECT_EQ(QCnget(graph, QCP_nPOLARMODE), 0); // refused by the type
    EXPECT_EQ(diagnostics.Take(), "QCGRAPHS.DLL Property Id is not recognized: 3800.\n");
    EXPECT_EQ(QCnget(surface, QCP_nPOLARMODE), 0); // the 3-D chart does so in silence
    EXPECT_EQ(diagnostics.Take(), "");
    EXPECT_EQ(QCnget(graph, QCP_szaSUBSETLABELS), -1); // not an integer
    EXPECT_EQ(diagnostics.Take(), "QCGRAPHS.DLL Property Id is not recognized: 2125.\n");

    // A null source is reported before anything else, except where it stands for missing data.
    EXPECT_EQ(QCvset(unregistered, QCP_faYDATA, nullptr, 5), 0);
    EXPECT_EQ(diagnostics.Take(), text(Diagnostic::NullSource));
    EXPECT_EQ(QCvsetcellEx(unregistered, QCP_faYDATA, 0, 0, nullptr), 0);
    EXPECT_EQ(diagnostics.Take(), text(Diagnostic::NullSource));
    EXPECT_EQ(QCvset(graph, QCP_fTEXTSCALE, nullptr, 0), 0);
    EXPECT_EQ(diagnostics.Take(), text(Diagnostic::NullSource));
    EXPECT_EQ(QCvset(surface, QCP_dwaAPPENDPOINTCOLORS, nullptr, 1), 0);
    EXPECT_EQ(diagnostics.Take(), "");
    EXPECT_EQ(QCsetglobal(graph, nullptr), 0);
    EXPECT_EQ(diagnostics.Take(), text(Diagnostic::NullSource));
    EXPECT_EQ(QCgetglobal(graph, nullptr), 0);
    EXPECT_EQ(diagnostics.Take(), text(Diagnostic::NullDestination));

    // Getters have nothing to say to a host that gives them no room.
    EXPECT_EQ(QCvgetcell(graph, QCP_faYDATA, 0, nullptr), 0);
    EXPECT_EQ(QCszget(graph, QCP_szMAINTITLE, nullptr), 0);
    EXPECT_EQ(QCvgetcell(graph, QCP_nSUBSETS, 0, &value), 0);
    EXPECT_EQ(diagnostics.Take(), "QCGRAPHS.DLL Property Id is not recognized: 2115.\n");

    EXPECT_EQ(QCnset(graph, QCP_nPOINTS, 100), 1);
    EXPECT_EQ(diagnostics.Take(), "");
    EXPECT_EQ(QCnset(graph, QCP_nSUBSETS, 100), 1);
    EXPECT_EQ(diagnostics.Take(), "QCGRAPHS.DLL More than 8000 values. Count used: 80.\n");
}

TEST(Integers, AreBroughtIntoRange)
{
    const struct {
        int Type;
        unsigned Id;
        int Given;
        int Stored;
    } cases[] = {
        {QCGRAPH, QCP_nPRECISION, 9, 3},         {QCGRAPH, QCP_nPRECISION2, -2, -2},
        {QCPIECHART, QCP_nWORKINGTABLE, 19, 19}, {QCPIECHART, QCP_nWORKINGTABLE, 20, 0},
        {QCGRAPH, QCP_nWORKINGAXIS, 9, 5},       {QCGRAPH, QCP_nWORKINGAXIS, -2, 0},
        {QCGRAPH, QCP_nPLOTLIMITMARGIN, -1, 0},  {QCGRAPH, QCP_nPLOTLIMITMARGIN, 2000000001, 2000000000},
        {QCGRAPH, QCP_nSCROLLSUBSETS, -5, 0},    {QCGRAPH, QCP_nAXISMETHOD, 5, 0},
        {QCGRAPH, QCP_nAXISMETHOD2, 8, 8},       {QCSGRAPH, QCP_nAXISMETHOD, 5, 5},
        {QCSGRAPH3D, QCP_nAXISMETHOD, 4, 4},     {QCGRAPH, QCP_nPOINTSTYLE, 3, 3},
        {QCGRAPH, QCP_nPOINTSTYLE, 4, 0},        {QCGRAPH, QCP_nPOINTSPERPAGE, 4, 4},
        {QCGRAPH, QCP_nPOINTSPERPAGE, 5, 0},     {QCGRAPH, QCP_nPOINTSPERPAGE2, -4, 0},
        {QCPGRAPH, QCP_nPOLARMODE, 3, 3},        {QCPGRAPH, QCP_nPOLARMODE, 7, 1},
        {QCSGRAPH3D, QCP_nPAGE2933, 5, 0}, // a page that this type does not have
    };
    for (const auto &c : cases) {
        const PropertyChart chart(c.Type);
        chart.TakeMark();
        EXPECT_EQ(QCnset(chart, c.Id, c.Given), 1) << c.Id;
        EXPECT_EQ(QCnget(chart, c.Id), c.Stored) << c.Id << " = " << c.Given;
        EXPECT_TRUE(chart.TakeMark()) << c.Id;
    }
}

TEST(Integers, MarkTheChartUnlessTheyOnlyReport)
{
    const PropertyChart chart(QCGRAPH);
    chart.TakeMark();
    for (const unsigned id : {QCP_nUSERCHANGED, QCP_nIMAGEDIRTY, QCP_nALTTARGETWINDOW}) {
        EXPECT_EQ(QCnset(chart, id, 1), 1);
        EXPECT_FALSE(chart.TakeMark()) << id;
    }
}

TEST(Counts, GiveWayToTheOtherCount)
{
    const struct {
        int Other; // number of points
        int Given; // subsets
        int Stored;
    } cases[] = {
        {4, 0, 1}, {4, 2001, 2000}, {3, 3000, 2666}, {4, 0x40000000, 2000}, {40000, 7, 1}, {0, 5, 5},
    };
    for (const auto &c : cases) {
        const PropertyChart chart(QCPIECHART);
        chart->PointCount = c.Other;
        EXPECT_EQ(QCnset(chart, QCP_nSUBSETS, c.Given), 1);
        EXPECT_EQ(QCnget(chart, QCP_nSUBSETS), c.Stored) << c.Other << " x " << c.Given;
        EXPECT_EQ(QCnget(chart, QCP_nPOINTS), c.Other);
    }
}

TEST(Counts, PresizeLargeCharts)
{
    const int none = 0;
    for (const int type : {QCGRAPH, QCSGRAPH, QCPIECHART, QCSGRAPH3D}) {
        const PropertyChart chart(type);
        chart->SubsetCount = 10;
        for (NCFloatArray &values : chart->DataArrays)
            values.RemoveAll();
        QCnset(chart, QCP_nPOINTS, 99);
        EXPECT_EQ(QCvget(chart, QCP_faYDATA, nullptr), none);
        QCnset(chart, QCP_nPOINTS, 100);
        EXPECT_EQ(chart->DataArrays[DataY].GetSize(), 1000);
        EXPECT_EQ(chart->DataArrays[DataX].GetSize(), type == QCGRAPH ? 0 : 1000);
        EXPECT_EQ(chart->DataArrays[DataZ].GetSize(), type == QCSGRAPH3D ? 1000 : 0);
        EXPECT_EQ(chart->PointLabels.GetSize(), type == QCGRAPH ? 100 : 0);
    }
    const PropertyChart chart(QCSGRAPH);
    QCnset(chart, QCP_nDOUBLEYDATA, 1);
    QCnset(chart, QCP_nPOINTS, 1000);
    EXPECT_EQ(QCvget(chart, QCP_daYDATA, nullptr), 8000);
}

TEST(Counts, WhatOnlyGotItsSizeCountsAsMissing)
{
    const PropertyChart chart(QCGRAPH);
    QCnset(chart, QCP_nPOINTS, 1000);
    chart->PointLabels.SetSize(1000); // as files keep it
    HGLOBAL state = 0;
    unsigned size = 0;
    EXPECT_EQ(QCstore(chart, &state, &size), 1);
    EXPECT_EQ(QCload(chart, &state), 1);
    GlobalFree(state);
    EXPECT_EQ(chart->PointLabels.GetSize(), 1000);
    EXPECT_EQ(chart->PointLabels.GetLabel(999), "1000");

    SGraph *const graph = new SGraph;
    const PropertyChart scattered{ChartOwner(graph)};
    QCvset(scattered, QCP_faXDATA, nullptr, 0);
    QCnset(scattered, QCP_nPOINTS, 1000);
    QCreinitialize(scattered);
    EXPECT_EQ(graph->PointIndexX, 1);
    const float x = 5;
    QCvsetcell(scattered, QCP_faXDATA, 7, &x);
    QCreinitialize(scattered);
    EXPECT_EQ(graph->PointIndexX, 0);
}

TEST(SideEffects, ReachTheSettingsThatDependOnOthers)
{
    Graph *const graph = new Graph;
    const PropertyChart chart{ChartOwner(graph)};
    graph->RememberedInsideLegendStyle = graph->RememberedSideLegendStyle = 2;
    QCnset(chart, QCP_nLEGENDSTYLE, 1);
    EXPECT_EQ(graph->RememberedInsideLegendStyle + graph->RememberedSideLegendStyle, -2);

    graph->PointScrollPosition = 9;
    QCnset(chart, QCP_nPOINTPAGE, 3);
    EXPECT_EQ(graph->PointScrollPosition, 0);

    graph->AxisBitmap[2].Loaded = graph->AxisBitmap[3].Loaded = 1;
    QCnset(chart, QCP_nWORKINGAXIS, 2);
    QCszset(chart, QCP_szGRAPHBMPFILE, "1705");
    EXPECT_EQ(graph->AxisBitmap[2].Loaded, 0);
    EXPECT_EQ(graph->AxisBitmap[3].Loaded, 1);

    // Two zoom windows behind one number.
    const double inWindow = 1.5, inBox = 2.5;
    QCvset(chart, QCP_dZOOMXMIN, &inWindow, 1);
    QCnset(chart, QCP_nKEEPZOOM, 1);
    QCvset(chart, QCP_dZOOMXMIN, &inBox, 1);
    EXPECT_EQ(graph->XDrawn.ZoomMin, inWindow);
    EXPECT_EQ(graph->SavedRange1.Min, inBox);
}

TEST(PerAxisProperties, CountOnceWhereATypeHasOneBand)
{
    const PropertyChart polar(QCPGRAPH), pie(QCPIECHART);
    QCnset(polar, QCP_nWORKINGAXIS, 2);
    QCnset(polar, QCP_nINTEGERSTEPS, 1);
    EXPECT_EQ(polar->LeftTickLimits[0].IntegerSteps, 1);
    QCnset(pie, QCP_nGRAPHBMPSTYLE, 7);
    EXPECT_EQ(pie->AxisBitmap[0].Style, 7);
}

// Stands for the chart types, which move the cursor and tell the host.
class CursorChart : public SGraph {
public:
    void MoveDataCursor(CursorAction action) override
    {
        EXPECT_EQ(action, CursorAction::Recheck);
        ++Moves;
        if (DestroyHandle)
            QCdestroy(DestroyHandle);
    }
    void DrawDataCursor(HDC, CursorDraw) override { ++Draws; }

    int Moves = 0, Draws = 0, DestroyHandle = 0;
};

TEST(DataCursor, GoesOnlyToPointsWithData)
{
    CursorChart *const graph = new CursorChart;
    const PropertyChart chart{ChartOwner(graph)};
    graph->SubsetCount = 3;
    graph->DataArrays[DataX] = graph->DataArrays[DataY] = {1, 2, 3, 4, 1, 2, 3, 4, 1, -9, 3, 4};
    const double missing = -9;
    QCvset(chart, QCP_dNULLDATAVALUE, &missing, 1);
    const NCUIntArray shown = {0, 2, 1, 2};
    graph->SubsetsInUse = &shown;

    QCnset(chart, QCP_nCURSORMODE, 1);
    QCnset(chart, QCP_nCURSORSUBSET, 2);
    EXPECT_EQ(graph->DataCursor.SubsetPosition, 3);
    QCnset(chart, QCP_nCURSORSUBSET, 7);
    EXPECT_EQ(graph->DataCursor.SubsetPosition, 0);
    EXPECT_EQ(QCnget(chart, QCP_nCURSORSUBSET), 0);

    graph->DataCursor.SubsetPosition = 2;
    chart.TakeMark();
    for (const int refused : {1, 4, -1}) {
        EXPECT_EQ(QCnset(chart, QCP_nCURSORPOINT, refused), 0) << refused;
        EXPECT_FALSE(chart.TakeMark());
    }
    EXPECT_EQ(graph->Moves, 0);
    EXPECT_EQ(QCnset(chart, QCP_nCURSORPOINT, 3), 1);
    EXPECT_TRUE(chart.TakeMark());
    EXPECT_EQ(graph->DataCursor.PointPosition, 3);
    EXPECT_EQ(graph->Moves, 1);

    // A setter inside the notification of a move does not move again.
    graph->DataCursor.MoveGuard = 1;
    EXPECT_EQ(QCnset(chart, QCP_nCURSORPOINT, 2), 1);
    EXPECT_EQ(graph->Moves, 1);
    graph->DataCursor.MoveGuard = 0;

    // Lines that follow the mouse stand anywhere.
    QCnset(chart, QCP_nCURSORMODE, 5);
    EXPECT_EQ(QCnset(chart, QCP_nCURSORPOINT, 321), 1);
    EXPECT_EQ(QCnset(chart, QCP_nCURSORSUBSET, 123), 1);
    EXPECT_EQ(QCnget(chart, QCP_nCURSORPOINT), 321);
    EXPECT_EQ(QCnget(chart, QCP_nCURSORSUBSET), 123);
    EXPECT_EQ(graph->Draws, 1);

    // The host may destroy the chart when it hears of the move.
    QCnset(chart, QCP_nCURSORMODE, 1);
    graph->DestroyHandle = chart;
    QCnset(chart, QCP_nCURSORPOINT, 0);
    EXPECT_EQ(FindChart(chart), nullptr);
}

TEST(Texts, AreCutBetweenCharacters)
{
    const PropertyChart graph(QCGRAPH), surface(QCSGRAPH3D);
    const auto read = [](int chart, unsigned id) {
        char text[300] = {};
        EXPECT_EQ(QCszget(chart, id, text), 1);
        return std::string(text);
    };
    QCszset(graph, QCP_szMAINTITLE, std::string(300, 'x').c_str());
    EXPECT_EQ(read(graph, QCP_szMAINTITLE), std::string(255, 'x'));
    QCszset(graph, QCP_szMAINTITLE, (std::string(254, 'x') + "\u00e4").c_str());
    EXPECT_EQ(read(graph, QCP_szMAINTITLE), std::string(254, 'x'));
    QCszset(graph, QCP_szMAINTITLE, nullptr);
    EXPECT_EQ(read(graph, QCP_szMAINTITLE), "");
    QCszset(graph, QCP_szUNITPREFIXES, "0123456789abcdefghi");
    EXPECT_EQ(read(graph, QCP_szUNITPREFIXES), "0123456789abcdef");
    for (const int chart : {int(graph), int(surface)})
        QCszset(chart, QCP_szYAXISTITLE, std::string(120, 'y').c_str());
    EXPECT_EQ(read(graph, QCP_szYAXISTITLE).size(), 64u);
    EXPECT_EQ(read(surface, QCP_szYAXISTITLE).size(), 100u);
}

// Files may hold texts of any length. Hosts have room for the limit of the property and a zero, for each
// label.
TEST(Texts, OfFilesFitTheBuffersOfHosts)
{
    const PropertyChart chart(QCGRAPH);
    const std::string foreign(5000, 'x'), title(255, 'x'), label(64, 'x');
    chart->MainTitle = foreign;
    QCnset(chart, QCP_nSUBSETS, 2);
    QCvset(chart, QCP_szaSUBSETLABELS, (foreign + '\t' + foreign).c_str(), 2);
    std::string buffer(10000, '#');
    const auto read = [&buffer](const auto &function, auto... arguments) {
        std::fill(buffer.begin(), buffer.end(), '#');
        EXPECT_EQ(function(arguments..., buffer.data()), 1);
        return buffer.substr(0, buffer.find('#'));
    };
    EXPECT_EQ(read(QCszget, int(chart), QCP_szMAINTITLE), title + '\0');
    EXPECT_EQ(read(QCvgetcell, int(chart), QCP_szaSUBSETLABELS, 1), label + '\0');
    EXPECT_EQ(read(QCvgetEx, int(chart), QCP_szaSUBSETLABELS, 0, 2), label + '\t' + label + '\t');
    EXPECT_EQ(chart->MainTitle, foreign) << "the chart keeps it whole";
}

TEST(Texts, FillLabelListsToTheSizeOfTheChart)
{
    const PropertyChart chart(QCGRAPH);
    QCnset(chart, QCP_nSUBSETS, 2);
    QCszset(chart, QCP_szaSUBSETLABELS, "One\tTwo\tThree");
    EXPECT_EQ(chart->SubsetLabels.GetTabbed(), "One\tTwo\t");
    QCnset(chart, QCP_nSUBSETS, 4);
    QCszset(chart, QCP_szaSUBSETLABELS, "One\tTwo\tThree");
    EXPECT_EQ(chart->SubsetLabels.GetTabbed(), "One\tTwo\tThree\t");
    char text[] = "##############";
    EXPECT_EQ(QCszget(chart, QCP_szaSUBSETLABELS, text), 1);
    EXPECT_STREQ(text, "One\tTwo\tThree\t");
}

} // namespace
