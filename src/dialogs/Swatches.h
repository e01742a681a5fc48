// Sixteen colours to choose from, as swatches 403-418 of a page. One of them is marked.
#pragma once

#include "platform/user/Dialog.h"

#include <array>

class ColorSwatches {
public:
    explicit ColorSwatches(ControlPanel &target) : page(target) {}

    void Show(const std::array<COLORREF, 16> &swatchColors);
    const std::array<COLORREF, 16> &Colors() const { return colors; }

    // Marks the first swatch of that colour; without one the mark stays.
    void Mark(COLORREF color);
    // The colour that the user has chosen now; none for other events. A double click first lets him change
    // it.
    std::optional<COLORREF> Answer(int id, ControlEvent event);
    // The arrow keys move among the swatches, and on to the radio buttons behind them.
    bool AnswerKey(int id, int key);

private:
    void Draw(size_t swatch);
    void MoveMark(size_t swatch);

    ControlPanel &page;
    std::array<COLORREF, 16> colors{};
    size_t marked = 0;
};
