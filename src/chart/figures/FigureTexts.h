// The texts of graph annotations: beside their figure at a place that a code in the text names, at a place of
// their own, or where there is room.
#pragma once

#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"

#include <functional>
#include <optional>
#include <set>
#include <string>

struct TextCode;

struct FigureText {
    std::string Shown;              // empty: there is none
    const TextCode *Code = nullptr; // names the place beside the figure; null: any free one
    std::optional<POINT> OwnPlace;  // a text that was moved by the user stands here, not at its figure
};

// How near to the centre of its figure a text may begin: at the corners of most figures there is room.
constexpr float NearFigure = 0.75f; // in half figures
inline Extent TextGap(Extent half)
{
    return {Scaled(half.Width, NearFigure), Scaled(half.Height, NearFigure)};
}

// Finds the place of a pair of values in the image.
using PlaceFinder = std::function<POINT(double x, double y)>;

// Reads the text of an annotation. Without a finder, texts have no places of their own.
FigureText ReadFigureText(const RBaseEnt &chart, int index, const PlaceFinder &placeOf);

class FigureTextPainter {
public:
    FigureTextPainter(RBaseEnt &target, DeviceContext &context);

    // Takes font and colour of an annotation for what follows.
    void Select(int index, COLORREF color);

    // Tells of a text that will be written, so that those that have to move keep off it.
    void Expect(const FigureText &text, POINT point, Extent half, const RECT &band);

    // Writes a text with a code beside a figure; returns its rectangle, or none when the place was taken.
    std::optional<RECT> WriteBeside(const FigureText &text, POINT point, Extent half, const RECT &band);

    // Finds a place for a text without a code; `isAlone`: no figure is drawn.
    std::optional<RECT> FindPlace(const FigureText &text, POINT point, Extent half, bool isAlone,
                                  const RECT &band);
    void WriteIn(const RECT &place, const FigureText &text);

    // Writes lines one below the other, aligned like the last text.
    void WriteBlock(const std::string &text, POINT at);

private:
    Font FontOf(const TextCode &code) const;
    RECT PlaceBeside(const FigureText &text, POINT point, Extent half) const;
    int RoomBeside(POINT point) const;
    void KeepInBand(RECT &rect, POINT point, const RECT &band, int room);
    void Write(int x, int y, const std::string &text);

    RBaseEnt &chart;
    DeviceContext &dc;
    FontSetting face;
    CharSize size;
    std::multiset<int> columns; // where the points of all texts stand
    LabelAreas expected;        // the places of texts that will be written
    bool isMoved = false;       // to where it may cover data
};
