// The shape of all bars of a subset, where points are so crowded that bars are a pixel wide and cover each
// other.
#pragma once

#include "platform/gdi/DeviceContext.h"

#include <vector>

class Silhouette {
public:
    // Width is that of the image, across the bars.
    Silhouette(int width, bool lyingBars);

    void Add(const RECT &bar);
    void Add(const Silhouette &other);

    // What a cover hides may have any form: it becomes as simple as it can be.
    void SimplifyBehind(const Silhouette &cover);

    // Fills the shape with the selected brush.
    void Fill(DeviceContext &dc) const;

private:
    // What the bars take of a line of pixels; nothing while both are equal.
    struct Span {
        int From = 0, To = 0;
        bool IsEmpty() const { return From == To; }
    };
    void Add(size_t line, const Span &span);

    std::vector<Span> lines;
    bool lies;
};
