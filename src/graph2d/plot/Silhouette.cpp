#include "graph2d/plot/Silhouette.h"

#include <algorithm>

Silhouette::Silhouette(int width, bool lyingBars) : lines(size_t(std::max(width, 0))), lies(lyingBars)
{
}

void Silhouette::Add(const RECT &bar)
{
    const int from = lies ? bar.left : bar.top, to = lies ? bar.right : bar.bottom;
    if (from >= to)
        return;
    const int end = std::min(lies ? bar.bottom : bar.right, int(lines.size()));
    for (int i = std::max(lies ? bar.top : bar.left, 0); i < end; ++i) {
        Span &line = lines[size_t(i)];
        line = line.From == line.To ? Span{from, to} : Span{std::min(line.From, from), std::max(line.To, to)};
    }
}

void Silhouette::Fill(DeviceContext &dc) const
{
    constexpr int longest = 8000; // recorded pictures count the corners with 16 bits
    const auto at = [this](int line, int along) { return lies ? POINT{along, line} : POINT{line, along}; };
    const auto isEmpty = [this](int line) { return lines[size_t(line)].From == lines[size_t(line)].To; };
    const int size = int(lines.size());
    const Pen before = dc.SelectPen({Pen::Null, 1, 0});
    std::vector<POINT> corners;
    for (int first = 0; first < size;) {
        int end = first;
        while (end < size && end - first < longest && !isEmpty(end))
            ++end;
        corners.clear();
        for (int i = first; i < end; ++i) {
            corners.push_back(at(i, lines[size_t(i)].From));
            corners.push_back(at(i + 1, lines[size_t(i)].From));
        }
        for (int i = end; i-- > first;) {
            corners.push_back(at(i + 1, lines[size_t(i)].To));
            corners.push_back(at(i, lines[size_t(i)].To));
        }
        dc.Polygon(corners);
        first = std::max(end, first + 1);
    }
    dc.SelectPen(before);
}
