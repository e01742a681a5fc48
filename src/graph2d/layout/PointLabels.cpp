// The labels under the points of a Graph: which points have one, and in which size, rows and direction they
// stand.
#include "chart/Rounding.h"
#include "chart/axes/ValueText.h"
#include "chart/legend/LegendCodes.h"
#include "chart/text/HostTexts.h"
#include "chart/text/Parts.h"
#include "chart/text/TextHeight.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/layout/LayoutPass.h"
#include "graph2d/layout/PointAxis.h"
#include "graph2d/layout/PointLabelLines.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <limits>

namespace {

constexpr int Horizontal = 2; // orientation of labels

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

// The text whose room counts for all labels.
std::string FindSizingText(BaseGrph &chart)
{
    if (!chart.HistogramMode)
        return chart.MeasurePointLabels().Text;
    const std::string low = chart.ClassLimitText(chart.LeftAxis[0].SavedMin);
    const std::string high = chart.ClassLimitText(chart.LeftAxis[0].SavedMax);
    return low.size() > high.size() ? low : high;
}

// With a character that stays free beside it.
int LabelLength(const BaseGrph &chart, const std::string &label, CharSize size)
{
    return chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, label, 1});
}

int LabelsInView(const BaseGrph &chart)
{
    return chart.HistogramMode          ? chart.HistogramBins + 1 // a class has two limits
           : chart.PointLabelCount != 0 ? chart.PointLabelCount
                                        : chart.VisiblePointList->GetSize();
}

// What stands free beside the graph below a point at one of its ends: names reach as far to both sides.
double RoomAtEnd(const BaseGrph &chart, size_t pointsBefore, double distance, bool left)
{
    const int legend = chart.LegendLocation == (left ? LegendAtLeft : LegendAtRight) ? chart.LegendWidth : 0;
    const int beside = left ? chart.GraphRect.left : chart.LogicalExtent.Width - chart.GraphRect.right;
    return beside - legend + (double(pointsBefore) + chart.PointAxisPad) * distance;
}

// Of the names under the points, each with a character that stays free beside it.
std::vector<int> NameLengths(const BaseGrph &chart, CharSize size, char gap)
{
    const PointAxis axis(chart);
    const Font font = chart.CreateChartFont(size, chart.WorkingStyle.LabelFont);
    std::vector<int> lengths;
    for (int label = 1; label <= axis.Labels(); ++label) {
        const std::string name =
            chart.NameOfPoint(int(chart.VisiblePointList->GetAt(axis.PlaceOf(label) - 1)));
        int &length = lengths.emplace_back();
        for (std::string_view line : chart.MultiLinePointLabels ? SplitText(name, chart.SeparatorCharacter())
                                                                : std::vector<std::string_view>{name})
            length = std::max(length, font.TextWidth(std::string(line) + gap));
    }
    return lengths;
}

// The most that a name takes in two rows, where two points have this room. It is less than its length where
// those beside it are shorter. Names near the ends of the axis must not reach far beyond it.
double WidestPlace(const BaseGrph &chart, CharSize size, double room)
{
    const std::vector<int> lengths = NameLengths(chart, size, 'X');
    double widest = 0;
    for (size_t i = 0; i < lengths.size(); ++i) {
        const size_t after = lengths.size() - 1 - i, fromEnd = std::min(i, after);
        const double atEnd = 2 * RoomAtEnd(chart, fromEnd, room / 2, i < after);
        widest = std::max(widest, lengths[i] / std::max(1 + double(fromEnd) / 2, atEnd / room));
        if (i >= 2)
            widest = std::max(widest, (lengths[i - 2] + lengths[i]) / 2.0);
    }
    return widest;
}

// The height at which the labels have room in two rows. It is not rounded, so that a growing image changes
// its mind about turning them only once. Pages of one chart all have the room of its longest name.
double FindHeightInTwoRows(const BaseGrph &chart, const std::string &sizing, int labels)
{
    constexpr int large = 100;
    const double room = 2.0 * (chart.GraphRect.right - chart.GraphRect.left) / labels;
    const bool hasPages = chart.VisiblePointList->GetSize() < chart.PointCount;
    const bool hasOwnNames =
        !chart.HistogramMode && !chart.MultiLinePointLabels && chart.PointLabelSizingText.empty();
    const double length = hasOwnNames && !hasPages && room > LeastTextHeight(chart)
                              ? WidestPlace(chart, TextOfHeight(large), room)
                              : LabelLength(chart, sizing, TextOfHeight(large));
    return room * large / std::max(length, 1.0);
}

// How many times as long names in two rows can be before they meet the next ones, to which the edges of the
// image may move them.
double FindStretch(const BaseGrph &chart, const std::vector<int> &lengths)
{
    const PointAxis axis(chart);
    const auto placeOf = [&](size_t name) {
        return chart.GraphRect.left + axis.Offset(axis.PlaceOf(int(name) + 1));
    };
    const double width = chart.LogicalExtent.Width;
    double stretch = std::numeric_limits<double>::infinity();
    for (size_t i = 2; i < lengths.size(); ++i) {
        const double before = lengths[i - 2], name = lengths[i];
        stretch = std::min({stretch, 2 * (placeOf(i) - placeOf(i - 2)) / (before + name),
                            placeOf(i) / (before + name / 2), (width - placeOf(i - 2)) / (before / 2 + name),
                            width / (before + name)});
    }
    return stretch;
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

// Labels that are longer than the distance of two points stand in two rows, somewhat smaller if need be.
// Where they could not be read beside the other texts, they are turned, which takes the height of the graph.
void LayoutPass::FitPointLabelFont()
{
    BaseGrph &c = Chart;
    CharSize &size = c.PointLabelTextSize;
    size = c.AxisNumberSize();
    c.PointLabelsVertical = c.TwoRowPointLabels = c.LongestPointName = 0;
    const std::string sizing = FindSizingText(c);
    const int labels = std::max(LabelsInView(c), 1), width = c.GraphRect.right - c.GraphRect.left;
    if (int64_t(LabelLength(c, sizing, size)) * labels <= width)
        return;

    const bool mayTurn =
        c.WorkingPlotSet.PointLabelOrientation != Horizontal && !CutsLevelNames && !MostNameHeight;
    const double fitting = FindHeightInTwoRows(c, sizing, labels);
    const double readable = ExactTextHeight(c) * (c.FixedFontSize ? 0.8 : 0.65);
    const int least = LeastTextHeight(c);
    if (mayTurn && fitting < std::min<double>(std::max(readable, LeastNameHeight(c)), size.Height)) {
        c.PointLabelsVertical = 1;
        HeightInTwoRows = fitting;
        return;
    }
    c.TwoRowPointLabels = 1;
    size = TextOfHeight(std::min({size.Height, TruncToInt(fitting), MostNameHeight.value_or(size.Height)}));
    if (CutsLevelNames && size.Height < least) {
        size = TextOfHeight(least);
        c.LongestPointName = std::max(2 * width / labels - size.Width, 1);
    } else if (size.Width < 1) {
        size = {}; // no labels
    }
}

// Where the names at the ends stand is known once the strips beside the graph have their width.
bool LayoutPass::KeepNamesApart()
{
    BaseGrph &c = Chart;
    if (!c.TwoRowPointLabels || c.HistogramMode || c.RepaintGuard)
        return true;
    constexpr int large = 100;
    const int height = c.PointLabelTextSize.Height;
    std::vector<int> lengths = NameLengths(c, TextOfHeight(large), ' ');
    const auto heightFor = [&](int longest) { // where longer names count as this one
        for (int &length : lengths)
            length = std::min(length, longest);
        return large * FindStretch(c, lengths);
    };
    double fitting = heightFor(c.LongestPointName ? c.LongestPointName * large / height : INT_MAX);
    if (!c.PointLabelSizingText.empty() && !c.LongestPointName) {
        // Names that are longer than the host's sample rather meet others than that none can be read.
        const std::string sample = Readable(c, c.PointLabelSizingText) + ' ';
        const int longest = c.MeasureTextWidth({TextOfHeight(large), c.WorkingStyle.LabelFont, sample});
        fitting = std::max(fitting, std::min<double>(heightFor(longest), LeastTextHeight(c)));
    }
    if (fitting >= height)
        return true;
    if (c.LongestPointName) {
        c.LongestPointName = TruncToInt(FindStretch(c, std::vector<int>(lengths.size(), 1)));
        return true;
    }
    // Smaller names leave the graph more width, too: half of the way is enough at a time.
    MostNameHeight = std::min(height - 1, TruncToInt((height + fitting) / 2));
    return false;
}

// Names that are written upward take what the graph can spare. Where that is room for some letters only, as
// in very small images, they rather stay level, and where it is next to nothing, they go.
bool LayoutPass::CutPointNames()
{
    BaseGrph &c = Chart;
    if (!c.PointLabelsVertical || c.HistogramMode || ShowsDates(c) || !c.PointLabelTextSize.Height ||
        !HasNumberStrip(c.XAxis.Display))
        return false;
    const int missing = RoomMissingAboveNames();
    if (missing <= 0)
        return false;
    constexpr int few = 7, least = 3; // text heights
    const int band = c.BottomStrips.Labels - missing, height = c.PointLabelTextSize.Height;
    const int level = 2 * (c.GraphRect.right - c.GraphRect.left) / std::max(LabelsInView(c), 1);
    if (HeightInTwoRows > 0 && band < few * height && level > band / 2) {
        CutsLevelNames = true;
        c.PointLabelsVertical = 0;
        c.PointNameBand = 0;
        return true;
    }
    c.PointNameBand = band;
    if (band < least * height) {
        c.PointNameBand = 0;
        c.PointLabelTextSize = {};
    }
    return true;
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
    // The end of a short label lies lower by its height.
    const int end = TruncToInt(length * SlantSine + size.Height * SlantCosine);
    return std::max({Scaled(length, 0.75f), 4 * size.Width, end}) + gap;
}
