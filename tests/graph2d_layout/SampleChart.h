// Charts with data of any size, and the places of the texts in their images.
#pragma once

#include "chart_drawing/Drawing.h"
#include "types/graph/Graph.h"
#include "types/sgraph/SGraph.h"

#include <functional>
#include <memory>

using Values = std::function<double(int subset, int point)>;

// Stores the values subset after subset, so point p of subset s lies at s * points + p. Charts
// other than QCGRAPH also get X values, the point numbers from 0. Labels and the split into axes
// stay as they were.
inline void SetData(BaseGrph &chart, int subsets, int points, const Values &value)
{
    chart.SubsetCount = subsets;
    chart.PointCount = points;
    chart.YDataDouble = 1;
    // Must be set before the loop, which asks it whether to store X values.
    chart.XDataDouble = chart.ObjectType != QCGRAPH;
    // Add appends, so without emptying the arrays a second call, as StackAxes makes after
    // MakeChart, would leave the old values in front.
    chart.YDataD.RemoveAll();
    chart.XDataD.RemoveAll();
    for (int subset = 0; subset < subsets; ++subset) {
        for (int point = 0; point < points; ++point) {
            chart.YDataD.Add(value(subset, point));
            if (chart.XDataDouble)
                chart.XDataD.Add(point);
        }
    }
}

// All texts have hot spots.
inline std::unique_ptr<BaseGrph> MakeChart(int type, int subsets = 3, int points = 12)
{
    std::unique_ptr<BaseGrph> chart;
    if (type == QCGRAPH)
        chart = std::make_unique<Graph>();
    else
        chart = std::make_unique<SGraph>();
    chart->InitDefaults();
    // TextsOf reads the hot spots, so a text without one would escape FindCollisions.
    chart->TitleHotSpots = chart->TopLineHotSpots = chart->BottomLineHotSpots = 1;
    chart->AxisTitleHotSpots = chart->YGridNumberHotSpots = chart->GridNumberHotSpots = 1;
    chart->LegendHotSpots = chart->PointLabelHotSpots = 1;
    // By default the values run from 3 to 20 * 2 + 7 * 11 + 3 = 120.
    SetData(*chart, subsets, points, [](int subset, int point) { return 20.0 * subset + 7.0 * point + 3; });
    return chart;
}

// So many axes with two subsets each; the second one may have the right scale.
inline void StackAxes(BaseGrph &chart, int axes, bool bothSides)
{
    // Two subsets per axis, to match the counts added below. The number of points stays what it
    // was.
    SetData(chart, 2 * axes, chart.PointCount,
            [](int subset, int point) { return double(subset + 1) * point; });
    chart.AxisSubsetCounts.RemoveAll();
    for (int axis = 0; axis < axes; ++axis) {
        chart.AxisSubsetCounts.Add(2);
        // Becomes 1 or 0. Entries beyond the last axis keep their former value.
        chart.RightAxisSubsetCounts[size_t(axis)] = bothSides;
    }
}

// Comes after all settings; the hot spots and rectangles that the tests read are those it leaves
// behind.
inline void Build(BaseGrph &chart, Extent size)
{
    chart.Reinitialize();
    chart.ResetImage(ImageAction::Full, size);
}

struct PlacedText {
    std::string Name;
    RECT Area;
};

// Turns the hot spots of lists 0, 1 and 3 into named areas. The names serve messages and also the
// comparison of two charts.
inline std::vector<PlacedText> TextsOf(const RBaseEnt &chart)
{
    const auto nameOf = [&chart](const HotSpot &spot) {
        const std::string ids = std::to_string(spot.id1) + ' ' + std::to_string(spot.id2);
        if (spot.type == HotSpotSubsetLabel)
            return "legend " + ids;
        if (spot.type == HotSpotPointLabel)
            return "point " + ids;
        // Takes every type from here upwards, which is why legends and point labels are sorted out
        // before. Here id2 is an index into GridNumberValues.
        if (spot.type >= HotSpotLeftNumber)
            return "number " + std::to_string(chart.GridNumberValues[size_t(spot.id2)]) + " of type " +
                   std::to_string(spot.type) + " axis " + std::to_string(spot.id1);
        return "title " + std::to_string(spot.type) + ' ' + ids;
    };
    std::vector<PlacedText> texts;
    for (size_t list : {0, 1, 3}) {
        for (const HotSpot &spot : chart.HotSpotLists[list])
            texts.push_back({nameOf(spot), {spot.left, spot.top, spot.right, spot.bottom}});
    }
    return texts;
}

// What is wrong with the places of the texts; empty when nothing is. Cells of letters have blank rows, which
// may meet or lie outside.
inline std::string FindCollisions(const RBaseEnt &chart)
{
    constexpr int blank = 4, legible = 6; // part of a text's height; pixels
    // The shorter side, because a turned text has its letter height across.
    const auto heightOf = [](const RECT &area) {
        return std::min(area.bottom - area.top, area.right - area.left);
    };
    const auto print = [](const RECT &area) {
        return std::to_string(area.left) + ',' + std::to_string(area.top) + '-' + std::to_string(area.right) +
               ',' + std::to_string(area.bottom);
    };
    std::string found;
    const std::vector<PlacedText> texts = TextsOf(chart);
    for (size_t i = 0; i < texts.size(); ++i) {
        const RECT &a = texts[i].Area;
        if (heightOf(a) < legible)
            continue;
        // A text 16 pixels high may stand out by 4 pixels; 5 are reported.
        const int margin = heightOf(a) / blank;
        if (a.left < -margin || a.top < -margin || a.right > chart.ImageSize.Width + margin ||
            a.bottom > chart.ImageSize.Height + margin)
            found += texts[i].Name + " leaves the image: " + print(a) + '\n';
        for (size_t k = 0; k < i; ++k) {
            const RECT &b = texts[k].Area;
            // Negative where there is a gap between the two.
            const int across = std::min(a.right, b.right) - std::max(a.left, b.left);
            const int down = std::min(a.bottom, b.bottom) - std::max(a.top, b.top);
            // Both directions must exceed their tolerance. Two texts of 80 x 16 may share up to 21
            // pixels across or 5 down; sharing 22 x 6 is a collision.
            if (heightOf(b) >= legible && across > std::min(a.right - a.left, b.right - b.left) / blank + 1 &&
                down > std::min(a.bottom - a.top, b.bottom - b.top) / blank + 1)
                found +=
                    texts[i].Name + " meets " + texts[k].Name + ": " + print(a) + " and " + print(b) + '\n';
        }
    }
    return found;
}
