// The corners of a line, without those that nobody can see: of many in one column of pixels, the first, the
// lowest, the highest and the last one cover all that the others do, whatever the width of the pen.
#pragma once

#include "platform/gdi/Dashes.h"
#include "platform/gdi/DeviceContext.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <numeric>
#include <span>
#include <type_traits>
#include <vector>

// The places are POINTs, or RealPoints on a curve, which keeps all of them.
template <class At> class LineCorners {
public:
    // The pen is the one that will be selected.
    explicit LineCorners(const Pen &pen) : isDashed(pen.IsDashed())
    {
        if (isDashed) {
            const DashPattern &dashes = DashesOf(pen);
            period = int(std::accumulate(dashes.Lengths, dashes.Lengths + dashes.Count, 0.0)) *
                     std::max(pen.Width, 1);
        }
    }

    void Add(At place)
    {
        if (!isCurve) {
            if (places.empty() || places.back().x != place.x) {
                EndColumn(false);
                column = places.size();
                way = 0;
                isCrowded = false;
            } else if (places.back().y == place.y) {
                return;
            } else {
                way += std::abs(int64_t(place.y) - int64_t(places.back().y));
            }
        }
        places.push_back(place);
        if (!isCurve && places.size() > column + most)
            Thin(true);
    }
    // What the line covers in the column of its last corner, and how far it goes there when that matters.
    void AddRange(int top, int bottom, int64_t length)
    {
        const bool goesDown = std::abs(End().y - top) < std::abs(End().y - bottom);
        const int64_t total = way + length;
        for (const int y : {goesDown ? top : bottom, goesDown ? bottom : top})
            Add({End().x, decltype(At::y)(y)});
        way = total;
        isCrowded = true;
    }

    // Draws the line with the selected pen, and forgets it.
    void Draw(DeviceContext &dc)
    {
        constexpr size_t longest = 32000; // recorded pictures count the corners with 16 bits
        if (!isCurve)
            EndColumn(true);
        const std::span<const At> all = places;
        for (size_t start = 0; start + 1 < all.size(); start += longest - 1)
            dc.Polyline(all.subspan(start, std::min(longest, all.size() - start)));
        if (!filled.empty()) {
            const Pen pen = dc.State().Pen;
            dc.SelectPen({Pen::Solid, pen.Width, pen.Color});
            for (size_t i = 1; pen.Width <= 1 && i < filled.size(); i += 2)
                ++filled[i].y; // the last pixel is left out
            dc.Strokes(filled);
            dc.SelectPen(pen);
        }
        places.clear();
        filled.clear();
        column = 0;
    }

    size_t Count() const { return places.size(); }
    At End() const { return places.back(); }

private:
    static constexpr bool isCurve = !std::is_same_v<At, POINT>;
    static constexpr size_t fewest = 4, most = 16; // corners of a column: when it is complete, and before

    void EndColumn(bool mayEnd)
    {
        const size_t count = places.size() - column;
        if (!isDashed) {
            if (count > fewest)
                Thin(mayEnd);
        } else if (isCrowded && count > 1) {
            EndDashes(mayEnd);
        }
    }
    void EndDashes(bool mayEnd)
    {
        constexpr int waysWithoutGaps = 4; // back and forth
        const auto [highest, lowest] = Ends(places.end());
        const POINT top = {int(highest->x), int(highest->y)}, bottom = {int(lowest->x), int(lowest->y)};
        if (way >= waysWithoutGaps * (int64_t(bottom.y) - top.y)) {
            filled.insert(filled.end(), {top, bottom});
            places[column + 1] = places.back();
            places.resize(column + 2);
        } else {
            Thin(mayEnd);
        }
        // The dashes behind the column stay where they are: the line makes up for what it is shorter.
        int64_t length = 0;
        for (size_t i = column + 1; i < places.size(); ++i)
            length += std::abs(int64_t(places[i].y) - int64_t(places[i - 1].y));
        const At last = places.back(), from = places[places.size() - 2];
        const int up = int(from.y) - top.y, down = bottom.y - int(from.y), room = std::max(up, down);
        places.pop_back();
        for (int rest = int((way - length) % period / 2); rest > 0; rest -= room) {
            const int step = std::min(rest, room);
            places.push_back({from.x, decltype(At::y)(from.y + (down > up ? step : -step))});
            places.push_back(from);
        }
        places.push_back(last);
    }

    // A thin line leaves out its last pixel, unless it has been there before: where the line may end, the
    // corner before the last one tells.
    void Thin(bool mayEnd)
    {
        const auto last = places.end() - 1;
        const auto [top, bottom] = Ends(last);
        const At kept[] = {*std::min(top, bottom), *std::max(top, bottom), mayEnd ? last[-1] : *last, *last};
        places.resize(column + 1);
        for (const At &place : kept) {
            if (place.y != places.back().y)
                places.push_back(place);
        }
        isCrowded = true;
    }

    auto Ends(typename std::vector<At>::iterator end)
    {
        return std::minmax_element(places.begin() + ptrdiff_t(column), end,
                                   [](const At &a, const At &b) { return a.y < b.y; });
    }

    const bool isDashed;
    int period = 1; // of the dashes
    std::vector<At> places;
    std::vector<POINT> filled; // ends of what dashes cover without gaps
    size_t column = 0;         // where the last one begins
    int64_t way = 0;           // of the line in it
    bool isCrowded = false;    // it has lost corners
};
