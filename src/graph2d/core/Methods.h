// Codes of the 2-D types: plotting methods, axes, and the steps of dates.
#pragma once

#include <algorithm>
#include <cstdint>

// Plotting methods as hosts and states store them.
enum class PlotMethod {
    Line = 0,
    Bar = 1,
    Points = 2,
    Area = 3,
    AreaStacked = 4,
    AreaStackedPercent = 5,
    BarStacked = 6,
    BarStackedPercent = 7,
    BestFitLine = 8,
    BestFitLineShown = 9,
    Histogram = 10,
    HighLow = 11,
    Bubble = 12,
    BestFitCurve = 13,
    BestFitCurveShown = 14,
    PointsSpline = 15,
    Spline = 16,
    PointsLine = 17,
    HorzBar = 18,
    HorzBarStacked = 19,
    HorzBarStackedPercent = 20,
    Step = 21,
    Ribbon = 22,
    ContourLines = 23,
    ContourColors = 24,
    HighLowBars = 25,
    HighLowSticks = 26,
    HighLowClose = 27,
    OpenHighLowClose = 28,
    CandleStick = 29,
    StackedLines = 30,
    StackedPercentLines = 31,
    NotDrawn = 999
};

// A subset with a method of its own also chooses its scales.
struct SubsetMethod {
    PlotMethod Method;
    bool Right; // measured by the right scale
    bool TopX;  // measured by the top X axis
};
constexpr SubsetMethod ReadSubsetMethod(uint32_t stored)
{
    constexpr uint32_t unit = 1000, right = 1, rightAndTopX = 2, topX = 3; // more is no choice
    const uint32_t choice = std::min(stored / unit, topX);
    return {PlotMethod(stored - choice * unit), choice == right || choice == rightAndTopX,
            choice >= rightAndTopX};
}

// What a Graph shows, as in GraphTableDisplay.
enum TableDisplay { GraphOnly = 0, TableOnly = 1, GraphAndTable = 2 };

enum class LineForm { Joined, Steps, Sticks };

// The left or right value scale of a band.
enum class AxisSide { Left = 0, Right = 1 };

// Axes are drawn at once, or in two halves with the data between them.
enum class AxisPass { Whole = 0, BehindData = 1, InFrontOfData = 2 };

enum class XAxisKind { Bottom, Top, ExtraBottom, ExtraTop };

enum class TickAxisType {
    BottomX = 0,
    Left = 1,
    Right = 2,
    TopX = 3,
    Contour = 4,
    ExtraBottomX = 5,
    ExtraTopX = 6
};

// Steps of a date axis, from coarse to fine.
enum class DateTimeGranularity {
    Years20 = 0,
    Years10,
    Years5,
    Years2,
    Year,
    Quarter,
    Month,
    QuarterMonth,
    Day,
    HalfDay,
    Hours6,
    Hours3,
    Hour,
    Minutes30,
    Minutes15,
    Minutes5,
    Minute,
    Seconds30,
    Seconds15,
    Seconds5,
    Second
};

// DateInterval; positive ones are minutes.
enum DateSpacing { MonthlyDates = -3, WeeklyDates = -2, DailyDates = -1 };

enum class AxisTitles { All, XOnly };
enum class AnnotatedAxis { Y = 0, X = 1 };

// Line annotations are drawn with the data; what must lie over axes and grid follows in a second pass.
enum class LinePass { WithData = 0, OverAxes = 1 };
