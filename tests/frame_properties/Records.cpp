// Records of fixed layout: single ones, polygons, places in pixels, and the block of common settings.
#include "PropertyChart.h"
#include "types/graph/Graph.h"
#include "types/graph3d/SGraph3D.h"

#include <cstring>

namespace {

TEST(Records, EndTheTextsOfTheHost)
{
    const PropertyChart chart(QCSGRAPH);
    chart.TakeMark();
    CustomGridNumberRec number;
    std::memset(&number, 'x', sizeof number);
    EXPECT_EQ(QCvset(chart, QCP_structCUSTOMGRIDNUMBER, &number, 1), 1);
    EXPECT_FALSE(chart.TakeMark());
    EXPECT_EQ(std::string(chart->CustomGridNumber.Text).size(), 47u);

    ExtraAxisRec axis;
    std::memset(&axis, 'x', sizeof axis);
    QCnset(chart, QCP_nWORKINGAXIS, 4);
    EXPECT_EQ(QCvset(chart, QCP_structEXTRATOPAXIS, &axis, 1), 1);
    EXPECT_EQ(QCvget(chart, QCP_structEXTRATOPAXIS, &axis), 0);
    EXPECT_EQ(std::string(axis.Title).size(), 63u);
    EXPECT_EQ(std::string(axis.Format).size(), 15u);
    // The sixth working axis has no extra X axis.
    QCnset(chart, QCP_nWORKINGAXIS, 5);
    EXPECT_EQ(QCvset(chart, QCP_structEXTRATOPAXIS, &axis, 1), 0);
}

TEST(Records, GivePlacesInWindowPixels)
{
    Graph *const graph = new Graph;
    const PropertyChart chart{ChartOwner(graph)};
    graph->ImageSize = {400, 300};
    graph->LogicalExtent = {5000, 3000};
    graph->GraphRect = {500, 300, 4999, 3000};
    graph->AxisRects[2] = {0, 1000, 0, 0};
    RECT rect;
    EXPECT_EQ(QCvget(chart, QCP_rectGRAPHPIXELS, nullptr), 16);
    QCvget(chart, QCP_rectGRAPHPIXELS, &rect);
    EXPECT_EQ(rect.left, 40);
    EXPECT_EQ(rect.right, 399);
    EXPECT_EQ(rect.bottom, 300);
    QCnset(chart, QCP_nWORKINGAXIS, 2);
    QCvget(chart, QCP_rectAXISPIXELS, &rect);
    EXPECT_EQ(rect.top, 100);
    EXPECT_EQ(QCnget(chart, QCP_nCLIENTWIDTH), 400);
    EXPECT_EQ(QCnget(chart, QCP_nCLIENTHEIGHT), 300);
}

TEST(Records, ReplaceThePolygonsOfA3DChart)
{
    SGraph3D *const surface = new SGraph3D;
    const PropertyChart chart{ChartOwner(surface)};
    const Polygon3D polygons[] = {{{}, 4, 1, 0, 0}, {{}, 3, 2, 0, 0}};
    EXPECT_EQ(QCvset(chart, QCP_structPOLYGONS, polygons, 2), 1);
    EXPECT_EQ(QCvset(chart, QCP_structPOLYGONS, polygons, -1), 1);
    ASSERT_EQ(surface->DataPolygons.Polygons.size(), 2u);
    EXPECT_EQ(surface->DataPolygons.Polygons[1].Color, 2u);
    EXPECT_EQ(surface->DataPolygons.ListColor, 25600u);
}

TEST(GlobalRecord, MovesCommonSettingsWithoutTheirRules)
{
    const PropertyChart chart(QCPIECHART), other(QCGRAPH);
    GlobalPropertiesRec record = {};
    ASSERT_EQ(QCgetglobal(chart, &record), 1);
    EXPECT_EQ(record.ObjectType, QCPIECHART);
    EXPECT_STREQ(record.MainTitle, "Main Title");
    EXPECT_EQ(record.DesignRect.right, 785);
    EXPECT_STREQ(record.SubtitleFont2.Face, "Times New Roman");

    // Every member differs from its neighbours; texts get an end.
    for (int i = 0; i < int(sizeof record) / 4; ++i)
        std::memcpy(reinterpret_cast<char *>(&record) + 4 * i, &i, 4);
    for (char *text : {record.MainTitle, record.Subtitle, record.MainTitleFont.Face,
                       record.MainTitleFont2.Face, record.SubtitleFont.Face, record.SubtitleFont2.Face,
                       record.LabelFont.Face, record.LabelFont2.Face, record.TableFont, record.TableFont2})
        std::strcpy(text, ("text " + std::to_string(text - record.MainTitle)).c_str());
    std::memset(record.MainTitle, 'm', sizeof record.MainTitle);
    std::strcpy(record.Subtitle, "ABC   \t");
    record.Subsets = 0;
    record.Points = 40000;
    other.TakeMark();
    ASSERT_EQ(QCsetglobal(other, &record), 1);
    EXPECT_TRUE(other.TakeMark());
    EXPECT_EQ(other->MainTitle, std::string(47, 'm'));
    EXPECT_EQ(other->Subtitle, "ABC");
    EXPECT_EQ(other->SubsetCount, 0);
    EXPECT_EQ(other->PointCount, 40000);
    EXPECT_EQ(other->ObjectType, QCGRAPH);
    EXPECT_EQ(other->DefaultStyleSet.ChartColors.DeskBackColor, record.Colors.DeskBack);
    EXPECT_EQ(other->CustomStyleSet.MonochromeColors.TableAreaBackColor, record.MonochromeColors2.TableBack);
    EXPECT_EQ(other->CustomStyleSet.LabelFont.Underline, record.LabelFont2.Underline);
    EXPECT_EQ(other->CustomStyleSet.TableDataFace, record.TableFont2);
    EXPECT_EQ(other->PointLabelHotSpots, record.PointLabelHotSpots);

    // Counts that no memory holds change nothing.
    GlobalPropertiesRec endless = record;
    endless.Subsets = endless.Points = 2'000'000'000;
    EXPECT_EQ(QCsetglobal(other, &endless), 0);
    EXPECT_EQ(other->PointCount, 40000);

    GlobalPropertiesRec again;
    std::memset(&again, 1, sizeof again);
    ASSERT_EQ(QCgetglobal(other, &again), 1);
    EXPECT_EQ(
        std::memcmp(&again.Subsets, &record.Subsets,
                    offsetof(GlobalPropertiesRec, MainTitleFont) - offsetof(GlobalPropertiesRec, Subsets)),
        0);
    EXPECT_EQ(again.MainTitle[47], 0);
}

} // namespace
