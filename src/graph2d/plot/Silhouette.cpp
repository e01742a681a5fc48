/*
 * Reduces a crowd of bars to one span per line of pixels, so that Fill can paint them as a few
 * polygons. Line i is column i of the image for standing bars and row i for lying ones. Each added
 * bar or silhouette widens the spans it touches. SimplifyBehind alters the spans gathered so far,
 * so it belongs after the last Add of both shapes and before Fill.
 */
#include "graph2d/plot/Silhouette.h"

#include <algorithm>

Silhouette::Silhouette(int width, bool lyingBars) : lines(size_t(std::max(width, 0))), lies(lyingBars)
{
}

void Silhouette::Add(const RECT &bar)
{
    const Span span = lies ? Span{bar.left, bar.right} : Span{bar.top, bar.bottom};
    if (span.From >= span.To)
        return;
    const int end = std::min(lies ? bar.bottom : bar.right, int(lines.size()));
    for (int i = std::max(lies ? bar.top : bar.left, 0); i < end; ++i)
        Add(size_t(i), span);
}

void Silhouette::Add(const Silhouette &other)
{
    // Lines are paired by index, so the other silhouette must be at least as wide as this one.
    for (size_t i = 0; i < lines.size(); ++i) {
        if (!other.lines[i].IsEmpty())
            Add(i, other.lines[i]);
    }
}

void Silhouette::Add(size_t line, const Span &span)
{
    Span &own = lines[line];
    // One span has no room for a gap: 10 to 20 and 40 to 50 become 10 to 50. An empty span is
    // replaced, as its zeros would otherwise pull the new one to 0.
    own = own.IsEmpty() ? span : Span{std::min(own.From, span.From), std::max(own.To, span.To)};
}

void Silhouette::SimplifyBehind(const Silhouette &cover)
{
    Span before;
    for (size_t i = 0; i < lines.size(); ++i) {
        Span &line = lines[i];
        const Span &hidden = cover.lines[i];
        if (!hidden.IsEmpty()) {
            // Ends that cannot be seen follow those before them.
            const auto follow = [&hidden](int end, int endBefore) {
                // With a cover from 20 to 80, a hidden end at 50 moves to 30 if the end before was
                // 30, and to 80 if that was 90.
                const bool isHidden = end >= hidden.From && end <= hidden.To;
                return isHidden ? std::clamp(endBefore, hidden.From, hidden.To) : end;
            };
            // An empty line in the cover's shade gets both ends hidden, so it takes on the span
            // before it and the polygon need not break there.
            if (line.IsEmpty())
                line = {hidden.From, hidden.From};
            line = {follow(line.From, before.From), follow(line.To, before.To)};
        }
        before = line;
    }
}

void Silhouette::Fill(DeviceContext &dc) const
{
    constexpr size_t longest = 8000; // recorded pictures count the corners with 16 bits
    const Pen pen = dc.SelectPen({Pen::Null, 1, 0});
    std::vector<POINT> corners;
    const auto add = [&](size_t line, int end) {
        corners.push_back(lies ? POINT{end, int(line)} : POINT{int(line), end});
    };
    for (size_t first = 0; first < lines.size(); ++first) {
        if (lines[first].IsEmpty())
            continue;
        size_t last = first;
        // A run has at most 8001 lines, which makes at most 4 + 4 * 8000 = 32004 corners. The rest
        // of a longer run starts the next polygon.
        while (last + 1 < lines.size() && last - first < longest && !lines[last + 1].IsEmpty())
            ++last;

        // Once around, with corners where an end changes.
        corners.clear();
        add(first, lines[first].From);
        for (size_t i = first + 1; i <= last; ++i) {
            if (lines[i].From != lines[i - 1].From) {
                add(i, lines[i - 1].From);
                add(i, lines[i].From);
            }
        }
        // Line i covers the strip from i to i + 1, so the shape closes at last + 1.
        add(last + 1, lines[last].From);
        add(last + 1, lines[last].To);
        for (size_t i = last; i > first; --i) {
            if (lines[i].To != lines[i - 1].To) {
                add(i, lines[i].To);
                add(i, lines[i - 1].To);
            }
        }
        add(first, lines[first].To);
        dc.Polygon(corners);
        first = last;
    }
    dc.SelectPen(pen);
}
