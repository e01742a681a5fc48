// The labels under the points of a Graph: which points have one, and in which size, rows and direction they
// stand.
#include "chart/Rounding.h"
#include "chart/axes/ValueText.h"
#include "chart/text/TextHeight.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/layout/LayoutPass.h"
#include "graph2d/layout/PointLabelLines.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

enum Orientation { Automatic = 0, Horizontal = 2 };

// Labels that a step leaves over. The last one needs room behind it.
int LabelsOf(int points, int step)
{
    const double labels = double(points) / step;
    return TruncToInt(labels) - (labels - std::floor(labels) < 0.25 ? 1 : 0);
}

// The step of the host's list, or any step, that comes closest to the wanted number of labels.
int ChooseStep(const BaseGrph &chart, int points)
{
    const int target = std::max(chart.PointLabelTarget, 0);
    if (chart.XLabelList.IsEmpty())
        return std::max(int(std::ceil(double(points) / (target + 1.0) - 0.5)), 1);
    int chosen = 1, least = 30000;
    for (uint32_t entry : chart.XLabelList) {
        const int step = int(std::min(entry, uint32_t(points)));
        const int distance = step < 1 ? least : std::abs(LabelsOf(points, step) - target);
        if (distance < least) {
            least = distance;
            chosen = step;
        }
    }
    return chosen;
}

// The number of the first labelled point on a page, from 1: pages may begin within a step.
int FirstLabel(const BaseGrph &chart, int step)
{
    const int skipped = int(chart.VisiblePointList->GetAt(0) % uint32_t(step));
    const int place = (step - 1 - skipped + chart.PointLabelPhase) % step;
    return 1 + (place < 0 ? place + step : place);
}

// The text whose room counts for all labels, with the characters that stay free beside it.
struct SizingText {
    std::string Text;
    int FreeCharacters;
};

SizingText FindSizingText(BaseGrph &chart)
{
    if (chart.HistogramMode) {
        const std::string low = chart.ClassLimitText(chart.LeftAxis[0].SavedMin);
        const std::string high = chart.ClassLimitText(chart.LeftAxis[0].SavedMax);
        return {low.size() > high.size() ? low : high, 1};
    }
    if (!chart.PointLabelSizingText.empty())
        return {Readable(chart, chart.PointLabelSizingText), 1};
    const WidestLabel widest = chart.MeasurePointLabels();
    const bool wraps = chart.MultiLinePointLabels && !chart.HorizontalBarMode && !chart.PointLabelsVertical &&
                       !chart.PointLabelsSlanted;
    return {wraps ? chart.ScratchString : chart.NameOfPoint(widest.Index), 1};
}

int LabelLength(const BaseGrph &chart, const SizingText &sizing, CharSize size)
{
    return chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, sizing.Text, sizing.FreeCharacters});
}

int LabelsInView(const BaseGrph &chart)
{
    return chart.HistogramMode          ? chart.HistogramBins + 1 // a class has two limits
           : chart.PointLabelCount != 0 ? chart.PointLabelCount
                                        : chart.VisiblePointList->GetSize();
}

// Names that are longer than the distance of two points are turned, which takes the height of the graph.
// Where the points stand apart, somewhat smaller names are better, and where they stand far apart, even small
// and cut ones. Lengths are not rounded, so that a growing image changes its mind only once.
bool StaysLevel(const BaseGrph &chart, const SizingText &sizing, int names)
{
    constexpr double apart = 1 / 12.0, farApart = 1 / 8.0; // of the image's height
    constexpr double readable = 0.017;                     // of the image's width
    if (chart.HistogramMode || chart.WorkingStyle.GraphTableDisplay == TableOnly)
        return false;
    const Extent image = chart.LogicalExtent;
    const double distance = double(image.Width - chart.LegendWidth) / std::max(names, 1);
    if (distance < apart * image.Height || distance > farApart * image.Height)
        return distance > farApart * image.Height;
    constexpr int large = 100;
    const double height = std::max<double>(readable * image.Width, LeastTextHeight(chart));
    const double length = LabelLength(chart, sizing, TextOfHeight(large)) * height / large;
    return length * names < 2.0 * (chart.GraphRect.right - chart.GraphRect.left);
}

} // namespace

std::string BaseGrph::ClassLimitText(double value) const
{
    const AxisScale &scale = LeftAxis[0];
    if (!scale.Log)
        return ValueText(
            *this, value,
            {.Exponent = scale.Exponent, .Ends = {scale.SavedMin, scale.SavedMax}, .Classes = HistogramBins});
    std::string text = FormatNumber(NumberFormat, ScaleDataInPlace ? value + scale.Exponent : value);
    LocalizeDecimalPoint(text);
    return "e" + text;
}

void BaseGrph::ChoosePointLabelStep()
{
    PointLabelCount = PointLabelOffset = 0;
    if (!PointIndexX)
        return;
    const int points = VisiblePointList->GetSize();
    const int step = HistogramMode || points < PointLabelMinPoints ? 1 : ChooseStep(*this, points);
    XDrawn.MajorTickStep = XDrawn.MinorTickStep = 100.0 * step;
    if (step == 1)
        return;
    if (WorkingStyle.GraphTableDisplay > 0 || DataTableMode) {
        PointLabelCount = std::max(LabelsOf(points, step), 1);
    } else if (PointLabelPhase < step && ObjectType == QCGRAPH) { // other charts show round numbers
        PointLabelOffset = FirstLabel(*this, step);
        PointLabelCount = (points - PointLabelOffset) / step + 1;
    } else {
        PointLabelCount = points / step;
    }
}

void BaseGrph::FitPointLabelFont()
{
    PointLabelTextSize = AxisNumberSize();
    PointLabelsVertical = TwoRowPointLabels = LongestPointName = 0;
    const SizingText sizing = FindSizingText(*this);
    const int count = LabelsInView(*this);
    const int available = GraphRect.right - GraphRect.left;
    const auto needed = [&] { return int64_t(LabelLength(*this, sizing, PointLabelTextSize)) * count; };

    const bool horizontalOnly = WorkingPlotSet.PointLabelOrientation == Horizontal;
    const bool fitsTwoRows = needed() / 2 < available;
    const bool staysLevel = !horizontalOnly && !fitsTwoRows && StaysLevel(*this, sizing, count);
    if (available < needed() && !PointLabelsSlanted)
        TwoRowPointLabels = horizontalOnly || staysLevel || fitsTwoRows;
    const int rows = TwoRowPointLabels ? 2 : 1;
    // Labels that would become smaller are turned, when they may be.
    const double leastHeight = std::max(LogicalExtent.Width * 0.0055 / double(WidthPerHeight),
                                        TextSize.Height * (FixedFontSize ? 0.8 : 0.65));
    const bool mayTurn = !horizontalOnly && !staysLevel && !ShowsDates(*this);
    CharSize &size = PointLabelTextSize;
    for (bool shrunk = false; available < needed() / rows; shrunk = true) {
        if (shrunk && mayTurn && size.Height < leastHeight) {
            size = AxisNumberSize();
            PointLabelsVertical = 1;
            TwoRowPointLabels = 0;
            return;
        }
        if (staysLevel && size.Height <= LeastTextHeight(*this)) {
            LongestPointName = std::max(available * rows / count - size.Width, 1);
            return;
        }
        size = TextOfHeight(Scaled(size.Height, 0.98f));
        if (size.Height <= 1 || size.Width < 1) {
            size = {}; // no labels
            return;
        }
    }
}

// Labels wider than two places have not been fitted yet.
int BaseGrph::HalfPointLabel()
{
    return std::min(MeasurePointLabels().Width / 2, LogicalExtent.Width / std::max(LabelsInView(*this), 1));
}

int BaseGrph::MeasurePointLabelBand()
{
    const int gap = XNumberRoom();
    const CharSize size = PointLabelTextSize;
    if (!PointLabelsVertical) {
        const int lines = LinesOfPointLabels(*this);
        return (TwoRowPointLabels ? 2 : 1) * lines * size.Height + gap;
    }
    if (size.Height < 1)
        return 0;
    const int length =
        HistogramMode ? LabelLength(*this, FindSizingText(*this), size) : MeasurePointLabels().Width;
    if (!PointLabelsSlanted)
        return length + gap;
    // They fall by 35 degrees, and the end of a short label lies lower by its height.
    constexpr double sine = 0.573576, cosine = 0.819152;
    return std::max(
               {Scaled(length, 0.75f), 4 * size.Width, TruncToInt(length * sine + size.Height * cosine)}) +
           gap;
}
