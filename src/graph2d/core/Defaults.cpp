// A new 2-D chart: the values that Graph, SGraph and PGraph start with, and the pages of their customisation
// sheet.
#include "chart/Customize.h"
#include "graph2d/BaseGrph.h"
#include "platform/kernel/Numbers.h"

namespace {

constexpr int NotInUse = 5; // ExtraAxisRec::Placement

ExtraAxisRec UnusedExtraAxis(const char *title)
{
    ExtraAxisRec axis = {};
    axis.Size = sizeof axis;
    axis.Min = 1.0f;
    axis.Max = 100.0f;
    // copy writes no terminator and stops one character short of the array, so a longer title is
    // cut and the zero left by the initialiser ends the string.
    std::string(title).copy(axis.Title, sizeof axis.Title - 1);
    axis.Placement = NotInUse;
    axis.Color = 1;
    return axis;
}

} // namespace

BaseGrph::BaseGrph()
{
    ExtraAxes.fill(UnusedExtraAxis("Extra X Axis"));
    ExtraTopAxes.fill(UnusedExtraAxis("Extra Top X Axis"));
    XDrawn.Used = 1;
    TopXDrawn.ZoomMin = 1.0;
    for (auto *scales : {&ExtraDrawn, &ExtraTopDrawn}) {
        for (DrawnScale &scale : *scales)
            scale.ZoomMin = 1.0;
    }
}

// The views point into the strings of the scales themselves, so they hold only until one of these
// texts changes or the chart is destroyed.
std::vector<std::string_view> BaseGrph::AxisTexts() const
{
    std::vector<std::string_view> texts;
    VisitScales(*this, [&texts](const AxisScale &scale) {
        texts.insert(texts.end(), {scale.Title, scale.NumberTemplate});
    });
    return texts;
}

// The base class sets its defaults first; if it fails, none of those below are set. ObjectType
// must be known by now, since it chooses the arrays to start with.
bool BaseGrph::InitDefaults()
{
    if (!RBaseEnt::InitDefaults())
        return false;
    XAxis.Title = "X Axis";
    TopXAxis.Title = "Top X Axis";
    for (size_t i = 0; i < LeftAxis.size(); ++i) {
        LeftAxis[i].Title = "Y Axis #" + FormatInt((long long)i + 1);
        RightAxis[i].Title = "Right Y Axis #" + FormatInt((long long)i + 1);
    }
    UpperZone.Text = "Upper";
    LowerZone.Text = "Lower";
    LeftZone.Text = "Left";
    RightZone.Text = "Right";

    if (ObjectType == QCSGRAPH) {
        DataArrays[DataX] = {10, 25, 75, 125};
    } else if (ObjectType == QCPGRAPH) {
        DataArrays[DataX] = {0, 0.1f, 1, 10};
        DataArrays[DataY] = {0, 0.1f, 1, 10};
        // The R and X values at which a Smith chart draws its rings.
        DataArrays[DataZ] = {0.2f, 0.4f, 0.6f, 0.8f, 1, 1.5f, 2, 3, 4, 5, 10, 20, 50, 0};
    }
    XLabelList.RemoveAll();
    // Point types start over after twelve entries and line types after seven, so no pair comes
    // twice among the fourteen: the first is 3 with 0, the eighth 4 with 0, the thirteenth 3 with
    // 5.
    SubsetPointTypes = {3, 9, 5, 11, 1, 0, 2, 4, 8, 10, 7, 6, 3, 9};
    SubsetLineTypes = {0, 1, 2, 3, 4, 5, 6, 0, 1, 2, 3, 4, 5, 6};
    return true;
}

std::vector<CustomizePage> BaseGrph::CustomizePages() const
{
    using enum CustomizePageKind;
    constexpr int mostPointsOnPage = 65000;
    std::vector<CustomizePage> pages = {{2930, General}};
    if (ObjectType != QCPGRAPH || PolarMode != StackedPolarView)
        pages.push_back({2931, Plot});
    pages.push_back({2932, Subsets});
    // The limit is inclusive: a Graph with 65000 points still gets this page, one with 65001 does
    // not.
    if (ObjectType == QCGRAPH && PointCount <= mostPointsOnPage)
        pages.push_back({2933, Points});
    if (AxisSubsetCounts.GetSize() < 2)
        pages.push_back({2937, Axis});
    const std::vector<CustomizePage> common = RBaseEnt::CustomizePages();
    pages.insert(pages.end(), common.begin(), common.end());
    return pages;
}
