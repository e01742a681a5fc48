#include "graph2d/plot/CrowdedBars.h"

namespace {

// Along the bars; nothing when From is not below To.
struct Span {
    int From = 0, To = 0;
};

// What later bars cover of each line of pixels.
class Cover {
public:
    Cover(int width, bool lyingBars) : lines(size_t(std::max(width, 0))), lies(lyingBars) {}

    void Add(const RECT &area)
    {
        const Span bar = Along(area), across = Across(area);
        for (int i = across.From; i < across.To; ++i) {
            Span &line = lines[size_t(i)];
            if (line.From >= line.To)
                line = bar;
            else if (bar.From <= line.To && bar.To >= line.From) // else a gap could be seen between them
                line = {std::min(line.From, bar.From), std::max(line.To, bar.To)};
        }
    }

    // The part of a bar that can be seen. What is covered in the middle only stays.
    RECT Uncovered(RECT area) const
    {
        const Span across = Across(area);
        if (across.From >= across.To)
            return {};
        Span common = lines[size_t(across.From)]; // to all lines of the bar
        for (int i = across.From + 1; i < across.To; ++i) {
            common.From = std::max(common.From, lines[size_t(i)].From);
            common.To = std::min(common.To, lines[size_t(i)].To);
        }
        int &from = lies ? area.left : area.top, &to = lies ? area.right : area.bottom;
        if (common.From < common.To && common.From <= from)
            from = std::clamp(common.To, from, to);
        else if (common.From < common.To && common.To >= to)
            to = std::clamp(common.From, from, to);
        return area;
    }

private:
    Span Across(const RECT &area) const
    {
        const int end = int(lines.size());
        return {std::clamp(lies ? area.top : area.left, 0, end),
                std::clamp(lies ? area.bottom : area.right, 0, end)};
    }
    Span Along(const RECT &area) const
    {
        return lies ? Span{area.left, area.right} : Span{area.top, area.bottom};
    }

    std::vector<Span> lines;
    const bool lies;
};

} // namespace

void CutCoveredBars(std::vector<CrowdedBar> &bars, bool stacked, bool lie, int width)
{
    Cover cover(width, lie);
    std::vector<RECT> whole;
    for (size_t end = bars.size(); end > 0;) {
        size_t first = end - 1;
        while (stacked && first > 0 && bars[first - 1].Point == bars[first].Point)
            --first;
        whole.clear();
        for (size_t i = first; i < end; ++i) {
            whole.push_back(bars[i].Bar.Area);
            bars[i].Bar.Area = cover.Uncovered(whole.back());
        }
        for (const RECT &area : whole)
            cover.Add(area);
        end = first;
    }
}
