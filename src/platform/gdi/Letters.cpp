/*
 * Turns the outlines of letters into pixels and keeps the small ones in a map. FindLetter looks
 * there first and has DrawLetter make what is missing. DrawLetter shapes and moves the outline,
 * lets Fill cover the pixels, and does right angles afterwards on the finished pixels. Large
 * letters share a single slot, because what is drawn of them fits only the visible area of that
 * call.
 */
#include "platform/gdi/Letters.h"

#include "platform/gdi/Typefaces.h"

#include <ft2build.h>

#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>
#include <new>
#include <numbers>
#include <unordered_map>

namespace {

constexpr int Unit = 64;         // FreeType counts in 64ths of a pixel
constexpr double LargeFrom = 64; // pixels: letters are even enough without hints, and too large to keep

// The stretch stands only in the factors for x, so the letter is widened first and then turned.
// Factors are 16.16 fixed point: 1.5 becomes 0x18000.
FT_Matrix TurnAndStretch(double angle, double stretch)
{
    const auto fixed = [](double value) { return FT_Fixed(std::lround(value * 0x10000)); };
    return {fixed(std::cos(angle) * stretch), fixed(-std::sin(angle)), fixed(std::sin(angle) * stretch),
            fixed(std::cos(angle))};
}

RECT PixelsAround(FT_Outline &outline)
{
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    const auto floor = [](FT_Pos position) { return int(position >> 6); };
    // Rounded outwards and turned over, as y goes down here: a yMax of 100 gives a top of -2, a
    // yMin of -10 a bottom of 1.
    return {floor(box.xMin), -floor(box.yMax + Unit - 1), floor(box.xMax + Unit - 1), -floor(box.yMin)};
}

LetterShape Fill(FT_Library library, FT_Outline &outline, const RECT &visible)
{
    const RECT all = PixelsAround(outline);
    const RECT box = {std::max(all.left, visible.left), std::max(all.top, visible.top),
                      std::min(all.right, visible.right), std::min(all.bottom, visible.bottom)};
    if (box.left >= box.right || box.top >= box.bottom)
        return {};
    const unsigned width = unsigned(box.right - box.left), height = unsigned(box.bottom - box.top);
    LetterShape shape = {box, std::vector<uint8_t>(size_t(width) * height)};
    FT_Bitmap bitmap = {};
    bitmap.rows = height;
    bitmap.width = width;
    bitmap.pitch = int(width);
    bitmap.buffer = shape.Cover.data();
    bitmap.num_grays = 256;
    bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
    // Brings the lower left corner of the box to the origin, where the bitmap begins. The outline
    // stays moved.
    FT_Outline_Translate(&outline, FT_Pos(-box.left) * Unit, FT_Pos(box.bottom) * Unit);
    if (FT_Outline_Get_Bitmap(library, &outline, &bitmap) == FT_Err_Out_Of_Memory)
        throw std::bad_alloc();
    return shape;
}

LetterShape QuarterTurned(const LetterShape &shape)
{
    const size_t width = size_t(shape.Box.right - shape.Box.left),
                 height = size_t(shape.Box.bottom - shape.Box.top);
    LetterShape turned = {QuarterTurned(shape.Box), std::vector<uint8_t>(shape.Cover.size())};
    // Counter-clockwise: in a letter 3 wide and 2 high the top right pixel, index 2, becomes the
    // top left one, index 0.
    for (size_t y = 0; y < height; ++y) {
        for (size_t x = 0; x < width; ++x)
            turned.Cover[(width - 1 - x) * height + y] = shape.Cover[y * width + x];
    }
    return turned;
}

LetterShape DrawLetter(const LetterLook &look, RECT visible)
{
    // Letters at right angles count as plain and can keep their hints: 2700 gives 3 turns and
    // angle 0, while 450 gives no turns and an eighth of a circle.
    const int turns = look.Direction % RightAngle == 0 ? look.Direction / RightAngle : 0;
    const double angle = turns ? 0 : look.Direction * std::numbers::pi / (2 * RightAngle);
    const bool isPlain = look.Stretch == 1 && angle == 0;
    FT_Outline *const outline =
        LoadOutline(*look.Face, look.Glyph, look.Size, isPlain && look.Size <= LargeFrom);
    if (!outline)
        return {};
    if (!isPlain) {
        const FT_Matrix matrix = TurnAndStretch(angle, look.Stretch);
        FT_Outline_Transform(outline, &matrix);
    }
    FT_Outline_Translate(outline, look.Shift.x * Unit / 4, -look.Shift.y * Unit / 4);

    // Makes up the full circle: a letter with 1 turn has its visible area turned 3 times.
    for (int turn = turns; turn > 0 && turn < 4; ++turn) // back to where the letter is level
        visible = QuarterTurned(visible);
    LetterShape shape = Fill(look.Face->File->glyph->library, *outline, visible);
    for (int turn = 0; turn < turns; ++turn)
        shape = QuarterTurned(shape);
    return shape;
}

struct LookHash {
    size_t operator()(const LetterLook &look) const
    {
        size_t hash = size_t(look.Face);
        for (const uint64_t part :
             {uint64_t(look.Glyph), std::bit_cast<uint64_t>(look.Size), std::bit_cast<uint64_t>(look.Stretch),
              uint64_t(look.Direction * 16 + look.Shift.x * 4 + look.Shift.y)})
            hash = (hash ^ part ^ hash >> 32) * 0x9E3779B97F4A7C15u;
        return hash ^ hash >> 32;
    }
};

} // namespace

const LetterShape &FindLetter(const LetterLook &look, const RECT &visible)
{
    static auto *const letters = new std::unordered_map<LetterLook, LetterShape, LookHash>;
    static size_t bytes = 0;
    if (look.Size > LargeFrom) {
        static auto &large = *new LetterShape;
        return large = DrawLetter(look, visible);
    }
    if (const auto found = letters->find(look); found != letters->end())
        return found->second;
    constexpr size_t mostBytes = 8 << 20;
    // Cleared before the new letter is drawn, so its reference stays good. The total can pass the
    // limit by one letter.
    if (bytes > mostBytes) {
        letters->clear();
        bytes = 0;
    }
    constexpr int far = 1 << 14;
    // A kept letter must be whole, as later calls may show another part of it, so the caller's
    // visible area is not used.
    LetterShape shape = DrawLetter(look, {-far, -far, far, far});
    constexpr size_t entry = 128;
    // Blanks are kept as well, and count 128 bytes each.
    bytes += entry + shape.Cover.size();
    return letters->emplace(look, std::move(shape)).first->second;
}
