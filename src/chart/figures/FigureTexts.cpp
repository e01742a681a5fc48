/*
 * Reads the placing code at the head of an annotation text, finds a place for the text and writes
 * it. Select must come before measuring or writing, because it sets the face and size that the
 * other methods share. Expect is meant to see the entries before they are drawn: it gathers their
 * columns and the likely places of coded texts, from which WriteBeside judges how far a text may
 * move. Texts without a code take the other path, where FindPlace returns a rectangle and WriteIn
 * fills it later.
 */
#include "chart/figures/FigureTexts.h"

#include "chart/draw/HatchGaps.h"
#include "chart/figures/Annotations.h"
#include "chart/text/Parts.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>

enum class TextSide { Before, Centered, After }; // left and above, or right and below

// The two directions are independent of each other: 'C' is centred across its point and lies one
// half figure below it.
struct TextCode {
    char Letter;
    bool IsVertical; // reads upward
    TextSide Across;
    float GapAcross; // in half figures
    TextSide Down;
    float GapDown;
};

namespace {

using enum TextSide;
constexpr float Near = NearFigure;
constexpr TextCode textCodes[] = {
    {'r', false, Before, Near, Before, Near}, {'l', false, After, Near, Before, Near},
    {'R', false, Before, Near, After, Near},  {'L', false, After, Near, After, Near},
    {'C', false, Centered, 0, After, 1},      {'s', true, Before, 1, After, 1},
    {'m', true, After, 1, After, 0.5f},       {'S', true, After, 1, Before, 0},
    {'M', true, Before, 1, Before, 0},        {'d', true, Before, 1, Centered, 0},
    {'D', true, After, 1, Centered, 0},       {'e', true, Centered, 0, Before, 1},
    {'E', true, Centered, 0, After, 1.1f},
};
constexpr TextCode above = {0, false, Centered, 0, Before, 1}; // all other letters

// Behind these letters the text holds its own place: x, separator, y, separator.
constexpr TextCode ownPlaceCodes[] = {{'H', false, After, 0, Before, 0}, {'V', true, After, 0, Before, 0}};

// Null for a letter that is not in the table, which lets callers try another table or a default.
template <size_t Count> const TextCode *Find(const TextCode (&codes)[Count], char letter)
{
    const auto code = std::find_if(std::begin(codes), std::end(codes),
                                   [letter](const TextCode &row) { return row.Letter == letter; });
    return code == std::end(codes) ? nullptr : code;
}

// Takes the place out of the text; false when it holds none.
bool ReadOwnPlace(FigureText &text, char separator, const PlaceFinder &placeOf)
{
    // Nothing is changed until both separators are found, so the caller can still use the whole
    // text when this fails.
    const size_t first = text.Shown.find(separator);
    const size_t second = first == std::string::npos ? first : text.Shown.find(separator, first + 1);
    if (second == std::string::npos)
        return false;
    // With ';' as separator, "3;5;Note" gives x = 3 and y = 5 and leaves "Note". The parser gets
    // the rest of the text too and has to stop at the separator.
    const double x = ParseDouble(text.Shown), y = ParseDouble(std::string_view(text.Shown).substr(first + 1));
    text.OwnPlace = placeOf(x, y);
    text.Shown.erase(0, second + 1);
    return true;
}

// One side of a text at its point.
void PlaceSide(TextSide side, int point, int gap, int length, LONG &low, LONG &high)
{
    // For the point 100, a gap of 5 and a length of 40, Before gives 55 to 95, After 105 to 145
    // and Centered 80 to 120; the gap does not count when centred.
    low = side == Before ? point - gap - length : side == After ? point + gap : point - length / 2;
    high = low + length;
}

// A text that just touches the edge counts as whole.
bool IsWhole(const RECT &text, const RECT &band)
{
    return text.left >= band.left && text.right <= band.right && text.top >= band.top &&
           text.bottom <= band.bottom;
}

// A text that would be cut goes to the other side of its point, or only as far as it must.
enum class Way { Across, Along };
void KeepInside(Way way, int point, int from, int to, LONG &low, LONG &high)
{
    if (low >= from && high <= to)
        return;
    // In a band from 0 to 200, a text from 185 to 225 at the point 180 is mirrored to 135 to 175.
    // Along the band it would move only to 160 to 200.
    const int length = high - low, mirrored = 2 * point - high;
    // A text that covers its point gains nothing from being mirrored, so it is shifted instead.
    const bool isBeside = high <= point || low >= point;
    // A text longer than the band starts at its beginning and runs out at the end.
    low = way == Way::Across && isBeside && mirrored >= from && mirrored + length <= to
              ? mirrored
              : std::max(std::min(low, to - length), from);
    high = low + length;
}

// False when neither way leads to a free place; the text stays inside all the same.
template <typename IsFree> bool TakeOtherSide(RECT &text, POINT point, const RECT &band, const IsFree &isFree)
{
    const RECT wanted = text;
    // Across comes a second time so that, when nothing is free, the text is left mirrored and not
    // shifted over its point.
    for (Way way : {Way::Across, Way::Along, Way::Across}) {
        // Each try starts from the wanted place, since KeepInside leaves alone what an earlier try
        // has already moved inside.
        text = wanted;
        KeepInside(way, point.x, band.left, band.right, text.left, text.right);
        KeepInside(way, point.y, band.top, band.bottom, text.top, text.bottom);
        if (isFree(text))
            return true;
    }
    return false;
}

// The nearest free place up or down, or else to the side.
template <typename IsFree>
bool TakeNearPlace(RECT &text, const RECT &band, Extent farthest, const IsFree &isFree)
{
    // Changes the text only when the new place is whole and free, so a failed search leaves it
    // where it was.
    const auto take = [&](int across, int down) {
        const RECT moved = {text.left + across, text.top + down, text.right + across, text.bottom + down};
        if (!IsWhole(moved, band) || !isFree(moved))
            return false;
        text = moved;
        return true;
    };
    // Goes one unit further each time, up before down and later left before right, so the first
    // free place is also the nearest in its direction.
    for (int distance = 1; distance <= farthest.Height; ++distance) {
        if (take(0, -distance) || take(0, distance))
            return true;
    }
    for (int distance = 1; distance <= farthest.Width; ++distance) {
        if (take(-distance, 0) || take(distance, 0))
            return true;
    }
    return false;
}

} // namespace

// A text that does not begin with the separator keeps a null code, which later sends it to
// FindPlace. After a separator the code is always set. A letter for an own place whose numbers are
// missing is not in the common table either, so that text goes above its point.
FigureText ReadFigureText(const RBaseEnt &chart, int index, const PlaceFinder &placeOf)
{
    constexpr size_t codeLength = 2;
    FigureText text;
    if (chart.GraphAnnotationTexts.IsEmpty())
        return text;
    text.Shown = Readable(chart, chart.GraphAnnotationTexts.GetLabel(index));
    const char separator = chart.SeparatorCharacter();
    if (!text.Shown.starts_with(separator))
        return text;
    // A separator alone has no letter; it is removed and leaves an empty text.
    const char letter = text.Shown.size() < codeLength ? 0 : text.Shown[1];
    text.Shown.erase(0, codeLength);
    text.Code = placeOf ? Find(ownPlaceCodes, letter) : nullptr;
    if (!text.Code || !ReadOwnPlace(text, separator, placeOf))
        text.Code = Find(textCodes, letter);
    if (!text.Code)
        text.Code = &above;
    return text;
}

FigureTextPainter::FigureTextPainter(RBaseEnt &target, DeviceContext &context) : chart(target), dc(context)
{
    expected.Reset(chart.LogicalExtent, chart.GraphRect);
    dc.SetTextAlign(TA_LEFT | TA_TOP);
    // Set once for all texts; Write only switches between opaque and transparent.
    if (chart.AnnotationBackColor != Transparent)
        dc.SetBkColor(chart.AnnotationBackColor);
}

void FigureTextPainter::Select(int index, COLORREF color)
{
    // Belongs to one text only: KeepInBand sets it and Write reads it.
    isMoved = false;
    // Lists may be shorter than the number of annotations; entries beyond their end follow the
    // label font of the chart.
    const auto flag = [index](const NCUIntArray &list, int common) {
        return index < list.GetSize() ? int(list[index]) : common;
    };
    face = chart.WorkingStyle.LabelFont;
    if (const std::string &own = chart.GraphAnnotationFonts.GetAt(index); !own.empty())
        face.Face = own;
    face.Bold = flag(chart.GraphAnnotationBold, face.Bold);
    face.Italic = flag(chart.GraphAnnotationItalic, face.Italic);
    face.Underline = flag(chart.GraphAnnotationUnderline, face.Underline);
    // Multiplies the common percentage: 80 with a factor of 1.5 asks for 120 percent of the chart
    // text. Zero or less means no size of its own.
    const float factor = chart.GraphAnnotationTextSizes[index];
    size = PercentOfText(chart, double(chart.AnnotationTextSize) * (factor > 0 ? factor : 1));
    // This level font is the one that FindPlace measures with and WriteIn writes in. WriteBeside
    // selects its own, which may be upright.
    dc.SelectFont(chart.CreateChartFont(size, face));
    chart.SetTextColor(dc, color);
}

Font FigureTextPainter::FontOf(const TextCode &code) const
{
    constexpr int upward = 900;
    return chart.CreateChartFont(size, face, code.IsVertical ? upward : 0);
}

// Needs a text with a code, which it reads without a test.
RECT FigureTextPainter::PlaceBeside(const FigureText &text, POINT point, Extent half) const
{
    const TextCode &code = *text.Code;
    const int length = FontOf(code).TextWidth(text.Shown);
    // An upright text takes its line height across and its length down.
    const Extent box = code.IsVertical ? Extent{size.Height, length} : Extent{length, size.Height};
    RECT rect;
    PlaceSide(code.Across, point.x, Scaled(half.Width, code.GapAcross), box.Width, rect.left, rect.right);
    PlaceSide(code.Down, point.y, Scaled(half.Height, code.GapDown), box.Height, rect.top, rect.bottom);
    return rect;
}

void FigureTextPainter::Expect(const FigureText &text, POINT point, Extent half, const RECT &band)
{
    point = text.OwnPlace.value_or(point);
    // Recorded for texts without a code too, because RoomBeside needs the columns of all
    // neighbours.
    columns.insert(point.x);
    if (!text.Code || chart.AnnotationTextPlacement != 0)
        return;
    // A text that does not fit will be moved when it is written, so its place is not known yet and
    // is left out.
    if (const RECT place = PlaceBeside(text, point, half); IsWhole(place, band))
        expected.Add(place);
}

// How far a text may move away from its point: names at the ends of lines belong to points one above the
// other, and can stand side by side.
int FigureTextPainter::RoomBeside(POINT point) const
{
    const auto first = columns.lower_bound(point.x - size.Width),
               after = columns.upper_bound(point.x + size.Width);
    // With no second entry within a letter's width there is no stack of names to spread out, and 0
    // makes KeepInBand skip its wider search.
    if (first == after || std::next(first) == after)
        return 0;
    // With a text height of 12 the limit is 120. A column 80 to the left lowers it to 40, and one
    // 60 to the right to 30.
    int room = 10 * size.Height;
    // Farther away it would be read with the next point.
    if (first != columns.begin())
        room = std::min(room, (point.x - *std::prev(first)) / 2);
    if (after != columns.end())
        room = std::min(room, (*after - point.x) / 2);
    return room;
}

// What lies beside the band is not seen, unless the host lets texts stand there. Polar charts always end at
// their graph. The text may move to both sides where it has room there.
void FigureTextPainter::KeepInBand(RECT &rect, POINT point, const RECT &band, int room)
{
    const bool isInView =
        point.x >= band.left && point.x <= band.right && point.y >= band.top && point.y <= band.bottom;
    // The text of a point outside the band stays where it is and is not pulled into view.
    if ((chart.DataClippingOff && chart.ObjectType != QCPGRAPH) || !isInView || IsWhole(rect, band))
        return;
    isMoved = true;
    const RECT wanted = rect;
    const auto isFree = [this](const RECT &place) { return chart.LabelOccupancy.IsFree(place); };
    const auto isApart = [&](const RECT &place) {
        const int blank = size.Width; // or two texts would read as one
        // Widened only sideways, and no further than the band, or a text at its edge could never
        // count as apart.
        const RECT apart = {std::max(place.left - blank, band.left), place.top,
                            std::min(place.right + blank, band.right), place.bottom};
        // Also avoids the places of texts that are still to be written, which the occupancy does
        // not show yet.
        return isFree(apart) && expected.IsFree(apart);
    };
    // The near search starts from where TakeOtherSide has left the text, which is already inside
    // the band if it fits there.
    if (room > 0 && (TakeOtherSide(rect, point, band, isApart) ||
                     TakeNearPlace(rect, band, {room, size.Height}, isApart)))
        return;
    // Both searches may have moved the rectangle, so the last try starts afresh. It looks only at
    // places already taken, and its result is not needed: the text stays inside even if it
    // overlaps.
    rect = wanted;
    TakeOtherSide(rect, point, band, isFree);
}

// Places and writes in one step. A place read from the text itself is kept as given; only texts at
// the point of their figure are moved into the band. When the place is refused nothing is written,
// and the empty result tells DrawEntry that there is no text to point from or to click.
std::optional<RECT> FigureTextPainter::WriteBeside(const FigureText &text, POINT point, Extent half,
                                                   const RECT &band)
{
    const TextCode &code = *text.Code;
    RECT rect = PlaceBeside(text, text.OwnPlace.value_or(point), half);
    if (!text.OwnPlace)
        KeepInBand(rect, point, band, RoomBeside(point));

    const bool tested = chart.AnnotationTextPlacement != 0;
    if (!chart.PlaceLabelRect(rect, {}, tested ? LabelPlacement::AsGivenIfFree : LabelPlacement::AsGiven))
        return std::nullopt;
    dc.SelectFont(FontOf(code));
    if (code.IsVertical) {
        dc.SetTextAlign(TA_LEFT | TA_TOP);
        // Reading upward, the text begins at the lower end of its rectangle.
        Write(rect.left, rect.bottom, text.Shown);
        return rect;
    }
    // Aligned towards the figure, which a following block of lines takes over.
    const bool right = code.Across == Before, centered = code.Across == Centered,
               bottom = code.Down == Before;
    dc.SetTextAlign((right ? TA_RIGHT : centered ? TA_CENTER : TA_LEFT) | (bottom ? TA_BOTTOM : TA_TOP));
    // The reference point has to match the alignment: 'r' is aligned right and bottom and so is
    // written at the right and bottom edges.
    Write(right      ? rect.right
          : centered ? (rect.left + rect.right) / 2
                     : rect.left,
          bottom ? rect.bottom : rect.top, text.Shown);
    return rect;
}

std::optional<RECT> FigureTextPainter::FindPlace(const FigureText &text, POINT point, Extent half,
                                                 bool isAlone, const RECT &band)
{
    LabelSpot spot = {
        .Point = point, .Gap = TextGap(half), .Size = {dc.State().Font.TextWidth(text.Shown), size.Height}};
    enum { Free = 0, FirstCorner = 2, LastCorner = 5 };
    const int wanted = chart.AnnotationTextPlacement;
    if (wanted != Free) {
        // Setting 2 gives AboveRight and 3 to 5 the values after it, so this relies on the order
        // of LabelPlacement. Other settings except 0 use FreeCorner.
        const int corner = wanted - FirstCorner + int(LabelPlacement::AboveRight);
        const bool isCorner = wanted >= FirstCorner && wanted <= LastCorner;
        RECT rect = {};
        if (!chart.PlaceLabelRect(rect, spot, isCorner ? LabelPlacement(corner) : LabelPlacement::FreeCorner))
            return std::nullopt;
        return rect;
    }
    const bool fits = spot.Size.Width <= band.right - band.left;
    LabelPlacement search = LabelPlacement::FirstAngle;
    // AnyCorner is only for a text that has a figure and fits the band; one that is alone or too
    // wide keeps FirstAngle.
    if (chart.LabelPlacementRounds < 1) {
        search = LabelPlacement::FirstAngleFree;
    } else if (!isAlone && fits) {
        search = LabelPlacement::AnyCorner;
        spot.Gap = half; // at the sides there is less room than at the corners
    }
    RECT rect = chart.PlaceLabelByAngle(spot, search, band.top, band.bottom).Rect;
    // Without room the text goes to the other side or just as far as it must, with no search
    // nearby.
    KeepInBand(rect, point, band, 0);
    // Of a text that is too long at least the beginning can be read.
    if (!fits)
        rect = {band.left, rect.top, band.right, rect.bottom};
    return rect;
}

void FigureTextPainter::WriteIn(const RECT &place, const FigureText &text)
{
    // An earlier WriteBeside may have left another alignment.
    dc.SetTextAlign(TA_LEFT | TA_TOP);
    Write(place.left, place.top, text.Shown);
}

void FigureTextPainter::WriteBlock(const std::string &text, POINT at)
{
    // Each line goes one text height lower: from 40 with a height of 12, they stand at 40, 52 and
    // 64.
    for (std::string_view part : SplitText(text, '\n')) {
        Write(at.x, at.y, std::string(part));
        at.y += size.Height;
    }
}

void FigureTextPainter::Write(int x, int y, const std::string &text)
{
    const bool hasBack = chart.AnnotationBackColor != Transparent;
    dc.SetBkMode(hasBack ? OPAQUE : TRANSPARENT);
    if (isMoved && !hasBack) { // dark letters on a dark bar need a light edge
        const int edge = std::max(chart.LineWidths.Thin, 1);
        // Returns the colour of the text, which is put back after the edge is drawn.
        const COLORREF color = dc.SetTextColor(ColorBehindData(chart));
        // Writes the text at nine places around its own in the colour behind the data; the last
        // TextOut then covers the middle.
        for (int across : {-edge, 0, edge}) {
            for (int down : {-edge, 0, edge})
                dc.TextOut(x + across, y + down, text);
        }
        dc.SetTextColor(color);
    }
    if (chart.WantsTextShadow(face.Bold)) {
        // The background first: that of the text would cover the shadow.
        if (hasBack)
            dc.TextOut(x, y, text);
        // Stays transparent for the final text as well, which would otherwise paint its background
        // over the shadow.
        dc.SetBkMode(TRANSPARENT);
        chart.DrawTextShadow(dc, x, y, text);
    }
    dc.TextOut(x, y, text);
}
