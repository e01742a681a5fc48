/*
 * Builds a list of compromises between pie size, text size and name length, from generous to
 * cramped. The names are measured once, independent of the final text size; then a loop lowers the
 * text height step by step, and a TermList appends a full copy of its current terms after each
 * change. Limits once cut stay cut in all later entries, so the order of the calls decides what is
 * given up first.
 */
#include "types/pie/PieTerms.h"

#include "chart/Rounding.h"
#include "chart/text/TextHeight.h"
#include "types/pie/Labels.h"
#include "types/pie/PieChart.h"

#include <algorithm>

namespace {

// In heights of their letters.
struct NameLengths {
    float Longest = 0;
    float Usual = 0; // the ends of much longer names say little
};

// Measured with letters 100 high, so that rounding to whole units hardly matters in the ratio of
// width to height.
NameLengths MeasureNames(const PieChart &chart)
{
    const CharSize size = TextOfHeight(100);
    std::vector<float> lengths;
    for (int i = 0; i < chart.SliceLabels.GetSize(); ++i) {
        constexpr float small = 1.2f; // small letters are wider by their height
        const int width =
            chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, chart.SliceLabels.GetAt(i)});
        lengths.push_back(small * float(width) / float(size.Height));
    }
    if (lengths.empty())
        return {};
    const auto middle = lengths.begin() + ptrdiff_t(lengths.size() / 2);
    // This puts the median at middle and nothing smaller after it, so the maximum of that tail is
    // the longest of all. A median of 8 gives a Usual of 24, one of 15 gives 30.
    std::nth_element(lengths.begin(), middle, lengths.end());
    constexpr float readable = 24, muchLonger = 2;
    return {*std::max_element(middle, lengths.end()), std::max(muchLonger * *middle, readable)};
}

// Each step adds one to the list.
class TermList {
public:
    // Shorter label names gain nothing when no names stand beside the slices or the host has fixed
    // the pie size; CutLabels then adds no entries.
    TermList(const PieChart &chart, NameLengths names, bool legend)
        : hasLegend(legend), cutsLabels(HasNamesBesideSlices(chart) && chart.PieSizePercent == 0)
    {
        next.LabelEnd = names.Longest + RoomForValue;
        next.LegendEnd = names.Longest;
    }

    void Add(CharSize text, float textSize, float pieSize)
    {
        next.Text = text;
        next.TextSize = textSize;
        next.PieSize = pieSize;
        List.push_back(next);
    }
    void ShrinkPie(double size)
    {
        // The last step lands exactly on size, which ends the loop: from 0.45 to 0.35 the sizes
        // are about 0.419, 0.389, 0.362 and 0.35.
        for (constexpr double smaller = 0.93; next.PieSize > size;) {
            next.PieSize = std::max(next.PieSize * smaller, size);
            List.push_back(next);
        }
    }
    void CutLabels(float length) { Cut(next.LabelEnd, length + RoomForValue, cutsLabels); }
    void CutLegend(float length) { Cut(next.LegendEnd, length, hasLegend); }

    std::vector<PieTerms> List;

private:
    // The reference leads into next, so each pushed copy has the shorter end. Nothing is added
    // when the end is already short enough.
    void Cut(float &end, float shortest, bool helps)
    {
        constexpr float shorter = 0.93f;
        while (helps && end > shortest) {
            end = std::max(end * shorter, shortest);
            List.push_back(next);
        }
    }

    const bool hasLegend, cutsLabels;
    PieTerms next;
};

} // namespace

std::vector<PieTerms> ListPieTerms(const PieChart &chart, bool hasLegend)
{
    constexpr float fairText = 0.85f, smallText = 0.6f, leastText = 0.4f;
    const CharSize wanted = {Scaled(chart.TextSize.Height, chart.GridNumberScale),
                             Scaled(chart.TextSize.Width, chart.GridNumberScale)};
    // The floor is 40 percent of the wanted height or the legible height, whichever is larger, but
    // not above the wanted height itself.
    const int smallest = std::max(Scaled(wanted.Height, leastText), std::min(LegibleHeight, wanted.Height));
    const NameLengths names = MeasureNames(chart);
    constexpr float smallPie = 0.6f; // beside one that is smaller yet, larger letters look lost
    const float leastPie = chart.LabelWidthChars > 0 ? smallPie : 0.45f; // the host's room for labels stays
    // The longer the names, the more a pie gains from slightly smaller letters.
    const float fairPie = std::clamp(0.6f + (names.Longest - 10) / 70, 0.6f, 0.8f);
    TermList terms(chart, names, hasLegend);
    CharSize text = wanted;
    // The next height is held at smallest, so the last round runs exactly there; a wanted height
    // already that small gives one round.
    for (bool isLast = false; !isLast; text = TextOfHeight(std::max(SmallerHeight(text.Height), smallest))) {
        isLast = text.Height <= smallest;
        const float textSize = float(text.Height) / float(std::max(wanted.Height, 1));
        // Falls from 1 at 0.85 of the wanted text to 0 at 0.6. Halfway, at 0.725, a fairPie of 0.8
        // gives a least pie of 0.7.
        const float share = std::clamp((textSize - smallText) / (fairText - smallText), 0.0f, 1.0f);
        terms.Add(text, textSize, smallPie + (fairPie - smallPie) * share);
        if (isLast)
            terms.Add(text, textSize, leastPie);
        if (isLast || textSize < fairText) {
            terms.CutLabels(names.Usual);
            terms.CutLegend(names.Usual);
        }
    }
    constexpr float shortestInLegend = 5;
    constexpr double tinyPie = 0.35;
    // Down to RoomForValue alone: nothing is reserved for the name any more.
    terms.CutLabels(0);
    if (hasLegend) // without it nobody would know what the slices are
        terms.ShrinkPie(tinyPie);
    terms.CutLegend(shortestInLegend);
    // A member is not moved implicitly on return; without std::move the list would be copied.
    return std::move(terms.List);
}
