// A Graph with data, and the texts of its image with their places.
#pragma once

#include "platform/gdi/Picture.h"
#include "types/graph/Graph.h"

#include <gtest/gtest.h>

#include <functional>

// Builds a graph from a function of subset and point, draws it into a metafile and finds where
// each text of the image lies. The constructor of SpecialChart fills the data and labels, and Draw
// sends the picture through a TextCollector. That keeps the latest drawing state, since a text
// call has neither font nor alignment of its own. ExpectTextsApart then checks the areas in pairs
// and against the image.
struct DrawnText {
    std::string Text;
    RECT Area; // of its letters, a little smaller than their cells
};

// Keeps the texts of a picture.
struct TextCollector {
    std::vector<DrawnText> Texts;
    DrawingState State;

    void operator()(const DrawingState &state) { State = state; }
    void operator()(const Clip &) {}
    void operator()(const DrawingCall &call)
    {
        if (call.What != Shape::Text || call.Text.empty())
            return;
        const FontSpec &font = State.Font.Spec();
        const int length = State.Font.TextWidth(call.Text), height = font.Height, blank = height / 6;
        const unsigned align = State.TextAlign;
        // TA_CENTER contains the bit of TA_RIGHT, so it is compared as a whole and first. A text
        // 40 wide begins 20 left of its point if centred, 40 if right-aligned.
        const int before = (align & TA_CENTER) == TA_CENTER ? length / 2 : (align & TA_RIGHT) ? length : 0;
        const int above = align & TA_BOTTOM ? height : 0;
        const POINT at = call.Points[0];
        RECT area = {at.x - before, at.y - above + blank, at.x - before + length,
                     at.y - above + height - blank};
        // The length of turned text runs vertically. With length 40, height 12 and blank 2, upward
        // text at (100, 100) gets {102, 60, 110, 100}.
        if (font.Escapement == UpwardText)
            area = {at.x + blank, at.y - length, at.x + height - blank, at.y};
        else if (font.Escapement == DownwardText)
            area = {at.x - height + blank, at.y, at.x - blank, at.y + length};
        Texts.push_back({std::string(call.Text), area});
    }
};

class SpecialChart : public Graph {
public:
    // A value function returns this for a gap, as the constructor makes it the NullValue.
    static constexpr double Missing = -99999;

    SpecialChart(int subsets, int points, const std::function<double(int, int)> &value)
    {
        InitDefaults();
        SubsetCount = subsets;
        PointCount = points;
        XDataDouble = YDataDouble = 1;
        NullValue = Missing;
        NoStacking = 0;
        DataArrays[DataX].RemoveAll();
        SubsetLabels.RemoveAll();
        PointLabels.RemoveAll();
        // Values go in subset by subset: with 5 points, point 2 of subset 1 is the eighth one
        // added.
        for (int subset = 0; subset < subsets; ++subset) {
            SubsetLabels.Add("Subset " + std::to_string(subset + 1));
            for (int point = 0; point < points; ++point)
                YDataD.Add(value(subset, point));
        }
        for (int point = 0; point < points; ++point)
            PointLabels.Add("P" + std::to_string(point + 1));
    }

    // Failed expectations do not stop the test, and without a picture the result is empty.
    std::vector<DrawnText> Draw(Extent size)
    {
        EXPECT_TRUE(Reinitialize());
        EXPECT_TRUE(ResetImage(ImageAction::Full, size));
        TextCollector collector;
        if (const auto picture = FindPicture(ImageMetafile))
            picture->Read(collector);
        return collector.Texts;
    }
};

// No text covers another one or leaves the image.
inline void ExpectTextsApart(const std::vector<DrawnText> &texts, Extent size)
{
    const int tolerance = size.Width / 250 + 1;
    const auto meet = [tolerance](const RECT &a, const RECT &b) {
        // Areas meet only if they overlap by more than the tolerance in both directions. At a
        // width of 600 it is 3, so an overlap of 3 pixels still passes.
        return std::max(a.left, b.left) + tolerance < std::min(a.right, b.right) &&
               std::max(a.top, b.top) + tolerance < std::min(a.bottom, b.bottom);
    };
    const RECT image = {-tolerance, -tolerance, size.Width + tolerance, size.Height + tolerance};
    for (size_t i = 0; i < texts.size(); ++i) {
        const auto &[text, area] = texts[i];
        EXPECT_TRUE(area.left >= image.left && area.top >= image.top && area.right <= image.right &&
                    area.bottom <= image.bottom)
            << text << " leaves the image";
        for (size_t k = 0; k < i; ++k) {
            // Texts over lines are drawn twice, the first time with their background.
            const auto &[other, otherArea] = texts[k];
            const bool isAgain = text == other && area.left == otherArea.left && area.top == otherArea.top;
            EXPECT_FALSE(!isAgain && meet(area, otherArea)) << text << " covers " << other;
        }
    }
}
