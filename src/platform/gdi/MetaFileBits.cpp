// Pictures in the published form with 16-bit numbers, for other programs. Positions that do not fit are moved
// to the nearest one that does.
#include "platform/gdi/Cutting.h"
#include "platform/gdi/Picture.h"
#include "platform/gdi/Pictures.h"
#include "platform/kernel/HostText.h"

#include <algorithm>
#include <array>
#include <initializer_list>
#include <limits>

namespace {

using Words = std::initializer_list<int>;

// The low byte numbers the record, the high one says how many words its parameters had at first.
enum Record : uint16_t {
    EndOfFile = 0x0000,
    SaveContext = 0x001E,
    SetBackgroundMode = 0x0102,
    SetDrawingMode = 0x0104,
    SetFillMode = 0x0106,
    RestoreContext = 0x0127,
    Select = 0x012D,
    SetAlignment = 0x012E,
    CreatePatternBrush = 0x0142,
    Delete = 0x01F0,
    SetBackgroundColor = 0x0201,
    SetLetterColor = 0x0209,
    SetWindowOrigin = 0x020B,
    SetWindowExtent = 0x020C,
    DrawLineTo = 0x0213,
    MoveTo = 0x0214,
    CreatePen = 0x02FA,
    CreateFont = 0x02FB,
    CreateBrush = 0x02FC,
    DrawPolygon = 0x0324,
    DrawPolyline = 0x0325,
    IntersectClipRect = 0x0416,
    DrawEllipse = 0x0418,
    DrawRectangle = 0x041B,
    DrawPixel = 0x041F,
    DrawText = 0x0521,
    DrawRoundRect = 0x061C,
    DrawArc = 0x0817,
    DrawPie = 0x081A,
};

uint16_t Saturate(int value)
{
    return uint16_t(
        std::clamp<int>(value, std::numeric_limits<int16_t>::min(), std::numeric_limits<int16_t>::max()));
}

class MetaFileWriter {
public:
    explicit MetaFileWriter(POINT extent)
    {
        constexpr int least = std::numeric_limits<int16_t>::min(), most = std::numeric_limits<int16_t>::max();
        page = visible = {least, least, most, most};
        words.resize(HeaderWords);
        if (extent.x > 0 && extent.y > 0) {
            page = visible = {0, 0, std::min(extent.x, most), std::min(extent.y, most)};
            Put(SetWindowOrigin, {0, 0});
            Put(SetWindowExtent, {extent.y, extent.x});
        }
        Put(SaveContext, {});
    }

    void operator()(const DrawingState &next) { wanted = next; }

    // A clip area can only become smaller. So the context is put back first, and with it all that was
    // selected.
    void operator()(const Clip &clip)
    {
        PutBack();
        Put(SaveContext, {});
        visible = page;
        if (!clip)
            return;
        // Regions of other shapes are in pixels and would not follow when the picture is scaled.
        const RECT &area = clip->Bounds;
        Put(IntersectClipRect, {area.bottom, area.right, area.top, area.left});
        visible = {std::max(page.left, area.left), std::max(page.top, area.top),
                   std::min(page.right, area.right), std::min(page.bottom, area.bottom)};
    }

    void operator()(const DrawingCall &call)
    {
        DrawingState state = wanted;
        if (call.What == Shape::Fill)
            state.Pen.LineStyle = Pen::Null;
        if (call.What == Shape::Text) {
            WriteText(state, call);
            return;
        }
        // The mode matters for gaps only, but some readers make every colour translucent by it.
        if (state.Brush.Fill != Brush::Kind::Hatch && !state.Pen.IsDashed())
            state.BkMode = OPAQUE;
        WriteShape(state, call);
    }

    std::vector<unsigned char> Finish()
    {
        PutBack();
        Put(EndOfFile, {});
        const uint32_t size = uint32_t(words.size());
        const uint16_t header[HeaderWords] = {1,
                                              HeaderWords,
                                              0x0300,
                                              uint16_t(size),
                                              uint16_t(size >> 16),
                                              uint16_t(slots.size()),
                                              uint16_t(longest),
                                              uint16_t(longest >> 16),
                                              0};
        std::copy(std::begin(header), std::end(header), words.begin());
        std::vector<unsigned char> bytes;
        bytes.reserve(words.size() * 2);
        for (const uint16_t word : words) {
            bytes.push_back(static_cast<unsigned char>(word));
            bytes.push_back(static_cast<unsigned char>(word >> 8));
        }
        return bytes;
    }

private:
    static constexpr int HeaderWords = 9;
    static constexpr size_t MostPoints = 32000;
    enum ObjectKind { PenObject, BrushObject, FontObject, ObjectKinds };

    // Records: size in words, kind, parameters with the last one first.
    void Begin(Record record)
    {
        start = words.size();
        words.insert(words.end(), {0, 0, record});
    }
    void Add(int value) { words.push_back(Saturate(value)); }
    void AddColor(COLORREF color)
    {
        words.push_back(uint16_t(color));
        words.push_back(uint16_t(color >> 16 & 255));
    }
    void AddBytes(std::string_view bytes, size_t size)
    {
        for (size_t i = 0; i < size; i += 2) {
            auto at = [&](size_t index) {
                return index < bytes.size() ? static_cast<unsigned char>(bytes[index]) : 0;
            };
            words.push_back(uint16_t(at(i) | at(i + 1) << 8));
        }
    }
    void End()
    {
        const uint32_t size = uint32_t(words.size() - start);
        words[start] = uint16_t(size);
        words[start + 1] = uint16_t(size >> 16);
        longest = std::max(longest, size);
    }
    void Put(Record record, Words parameters)
    {
        Begin(record);
        for (const int value : parameters)
            Add(value);
        End();
    }
    void PutColor(Record record, COLORREF color)
    {
        Begin(record);
        AddColor(color);
        End();
    }

    void PutBack()
    {
        Put(RestoreContext, {-1});
        for (const std::optional<int> &object : objects) {
            if (object)
                DeleteObject(*object);
        }
        objects = {};
        written.reset();
        textCharSet = -1;
    }

    // A new object takes the first number that is free.
    void SelectNew(ObjectKind kind)
    {
        End();
        const auto free = std::find(slots.begin(), slots.end(), false);
        const int index = int(free - slots.begin());
        if (free == slots.end())
            slots.push_back(true);
        else
            *free = true;
        Put(Select, {index});
        if (objects[kind])
            DeleteObject(*objects[kind]);
        objects[kind] = index;
    }
    void DeleteObject(int index)
    {
        Put(Delete, {index});
        slots[size_t(index)] = false;
    }

    void WriteState(const DrawingState &state)
    {
        auto differs = [&](auto DrawingState::*field) {
            return !written || !((*written).*field == state.*field);
        };
        if (differs(&DrawingState::BkMode))
            Put(SetBackgroundMode, {state.BkMode});
        if (differs(&DrawingState::BkColor))
            PutColor(SetBackgroundColor, state.BkColor);
        if (differs(&DrawingState::TextColor))
            PutColor(SetLetterColor, state.TextColor);
        if (differs(&DrawingState::TextAlign))
            Put(SetAlignment, {int(state.TextAlign)});
        if (differs(&DrawingState::PolyFillMode))
            Put(SetFillMode, {state.PolyFillMode});
        if (differs(&DrawingState::ROP2))
            Put(SetDrawingMode, {state.ROP2});
        if (differs(&DrawingState::Pen)) {
            Begin(CreatePen);
            Add(state.Pen.LineStyle > Pen::Null ? int(Pen::Solid) : state.Pen.LineStyle);
            Add(state.Pen.IsDashed() ? 1 : state.Pen.Width); // other programs draw wide dashes as solid lines
            Add(0);
            AddColor(state.Pen.Color);
            SelectNew(PenObject);
        }
        const bool hasDots = state.Brush.Fill == Brush::Kind::Dots;
        if (differs(&DrawingState::Brush) ||
            (hasDots && (differs(&DrawingState::TextColor) || differs(&DrawingState::BkColor) ||
                         differs(&DrawingState::BkMode)))) {
            if (!hasDots)
                WriteBrush(state.Brush);
            else if (state.BkMode == OPAQUE)
                WriteDots(state);
            else // patterns have no gaps here, hatches do
                WriteBrush(Brush::Hatched(state.TextColor, Brush::ForwardDiagonal));
        }
        written = state;
    }

    void WriteBrush(const Brush &brush)
    {
        enum BrushStyle { SolidBrush, HollowBrush, HatchedBrush };
        const bool isHatched = brush.Fill == Brush::Kind::Hatch && brush.Hatch >= Brush::Horizontal &&
                               brush.Hatch <= Brush::DiagonalCross;
        Begin(CreateBrush);
        Add(brush.Fill == Brush::Kind::Hollow ? HollowBrush : isHatched ? HatchedBrush : SolidBrush);
        AddColor(brush.Color);
        Add(isHatched ? brush.Hatch : 0);
        SelectNew(BrushObject);
    }

    // A bitmap of 8 x 8 pixels with two colours.
    void WriteDots(const DrawingState &state)
    {
        constexpr int patternBrush = 3, infoHeader = 40, size = 8;
        constexpr std::array<int, size> rows = {0, 0, 0, 0x18, 0x18, 0, 0, 0};
        Begin(CreatePatternBrush);
        for (const int word : {patternBrush, 0, infoHeader, 0, size, 0, size, 0, 1, 1})
            Add(word);
        for (int i = 0; i < (infoHeader - 16) / 2; ++i)
            Add(0);
        for (const COLORREF color : {state.BkColor, state.TextColor}) {
            words.push_back(uint16_t(Blue(color) | Green(color) << 8));
            words.push_back(uint16_t(Red(color)));
        }
        for (const int row : rows) {
            Add(row);
            Add(0);
        }
        SelectNew(BrushObject);
    }

    void WriteFont(const Font &font, int charSet)
    {
        if (font == writtenFont && charSet == textCharSet)
            return;
        writtenFont = font;
        textCharSet = charSet;
        constexpr int bold = 700, boldFrom = 600, normal = 400, outlines = 2, variablePitch = 2,
                      longestName = 31;
        const FontSpec &spec = font.Spec();
        Begin(CreateFont);
        for (const int value : {spec.Height, spec.Width, spec.Escapement, spec.Escapement,
                                spec.Weight >= boldFrom ? bold : normal})
            Add(value);
        const char flags[8] = {char(spec.Italic), char(spec.Underline), 0, char(charSet), 0, 0,
                               char(outlines),    char(variablePitch)};
        AddBytes({flags, sizeof flags}, sizeof flags);
        const std::string face = EncodeText(DecodeText(spec.Face, spec.CharSet), charSet).Bytes;
        const std::string name = face.empty() ? "Arial" : face.substr(0, longestName);
        AddBytes(name, name.size() + 1);
        SelectNew(FontObject);
    }

    void WriteText(const DrawingState &state, const DrawingCall &call)
    {
        constexpr size_t longestText = 32000;
        const int charSet = state.Font.Spec().CharSet;
        EncodedText text = EncodeText(DecodeText(call.Text, charSet), charSet);
        text.Bytes.resize(std::min(text.Bytes.size(), longestText));
        WriteState(state);
        WriteFont(state.Font, text.CharSet);
        Begin(DrawText);
        Add(int(text.Bytes.size()));
        AddBytes(text.Bytes, text.Bytes.size());
        Add(call.Points[0].y);
        Add(call.Points[0].x);
        End();
    }

    void WriteShape(const DrawingState &state, const DrawingCall &call)
    {
        if (visible.left >= visible.right || visible.top >= visible.bottom)
            return;
        WriteState(state);
        const std::span<const POINT> points = call.Points;
        switch (call.What) {
        case Shape::Polyline:
            WriteLines(points, Surroundings(state.Pen));
            break;
        case Shape::Strokes:
            for (size_t i = 0; i + 1 < points.size(); i += 2)
                WriteLines(points.subspan(i, 2), Surroundings(state.Pen));
            break;
        case Shape::Polygon:
            WriteArea(points, Surroundings(state.Pen));
            break;
        case Shape::Rectangle:
        case Shape::Fill:
            WriteRectangle(call, Surroundings(state.Pen));
            break;
        case Shape::RoundRect:
            Put(DrawRoundRect,
                {points[2].y, points[2].x, points[1].y, points[1].x, points[0].y, points[0].x});
            break;
        case Shape::Ellipse:
            Put(DrawEllipse, {points[1].y, points[1].x, points[0].y, points[0].x});
            break;
        case Shape::Arc:
        case Shape::Pie:
            Put(call.What == Shape::Arc ? DrawArc : DrawPie,
                {points[3].y, points[3].x, points[2].y, points[2].x, points[1].y, points[1].x, points[0].y,
                 points[0].x});
            break;
        case Shape::Pixel:
            Begin(DrawPixel);
            AddColor(state.Pen.Color);
            Add(points[0].y);
            Add(points[0].x);
            End();
            break;
        case Shape::Text:
            break;
        }
    }

    // The visible area and as much around it as hides the edges of what is cut there.
    RECT Surroundings(const Pen &pen) const
    {
        const int margin = std::clamp(pen.Width, 1, 10000) + 1;
        return {visible.left - margin, visible.top - margin, visible.right + margin, visible.bottom + margin};
    }

    static bool Surrounds(const RECT &box, std::span<const POINT> points)
    {
        return std::all_of(points.begin(), points.end(), [&](POINT point) {
            return point.x >= box.left && point.x <= box.right && point.y >= box.top && point.y <= box.bottom;
        });
    }

    void WriteLines(std::span<const POINT> points, const RECT &box)
    {
        if (!Surrounds(box, points)) {
            for (const std::vector<POINT> &piece : CutPolyline(points, box))
                WriteLines(piece, box);
            return;
        }
        if (points.size() == 2) { // some readers leave out polylines of two points
            Put(MoveTo, {points[0].y, points[0].x});
            Put(DrawLineTo, {points[1].y, points[1].x});
            return;
        }
        // A long line goes on from the last point of the record before.
        for (size_t i = 0; i + 1 < points.size(); i += MostPoints - 1)
            WritePoints(DrawPolyline, points.subspan(i, std::min(points.size() - i, MostPoints)), 1);
    }

    void WriteArea(std::span<const POINT> corners, const RECT &box)
    {
        std::vector<POINT> cut;
        if (!Surrounds(box, corners))
            corners = cut = CutPolygon(corners, box);
        if (!corners.empty())
            WritePoints(DrawPolygon, corners, corners.size() / MostPoints + 1);
    }

    void WriteRectangle(const DrawingCall &call, const RECT &box)
    {
        const auto [left, right] = std::minmax(call.Points[0].x, call.Points[1].x);
        const auto [top, bottom] = std::minmax(call.Points[0].y, call.Points[1].y);
        if (left == right || top == bottom)
            return;
        const int grown = call.What == Shape::Fill; // without an outline a rectangle is one unit smaller
        Put(DrawRectangle,
            {std::clamp(bottom, box.top, box.bottom) + grown, std::clamp(right, box.left, box.right) + grown,
             std::clamp(top, box.top, box.bottom), std::clamp(left, box.left, box.right)});
    }

    // Every so many points.
    void WritePoints(Record record, std::span<const POINT> points, size_t step)
    {
        Begin(record);
        Add(int((points.size() + step - 1) / step));
        for (size_t i = 0; i < points.size(); i += step) {
            Add(points[i].x);
            Add(points[i].y);
        }
        End();
    }

    std::vector<uint16_t> words;
    size_t start = 0; // of the record that is being written
    uint32_t longest = 0;
    RECT page = {};
    RECT visible = {}; // of the page, inside the clip area
    DrawingState wanted;
    std::optional<DrawingState> written;
    Font writtenFont;
    int textCharSet = -1;
    std::vector<bool> slots;
    std::array<std::optional<int>, ObjectKinds> objects;
};

} // namespace

std::vector<unsigned char> MetaFileBits(HMETAFILE handle)
{
    const std::shared_ptr<const Picture> picture = FindPicture(handle);
    if (!picture)
        return {};
    MetaFileWriter writer(picture->Extent);
    picture->Read(writer);
    return writer.Finish();
}

std::array<unsigned char, 22> PlaceableHeader(int width, int height)
{
    constexpr double hundredthsPerInch = 2540;
    constexpr int most = std::numeric_limits<int16_t>::max();
    const double inches = std::max({width, height, 1}) / hundredthsPerInch;
    const int unitsPerInch = std::clamp(int(most / inches), 1, 1000); // large pictures have coarser units
    auto units = [&](int length) { return Saturate(int(length / hundredthsPerInch * unitsPerInch)); };
    uint16_t words[11] = {0xCDD7, 0x9AC6, 0, 0, 0, units(width), units(height), uint16_t(unitsPerInch),
                          0,      0,      0};
    for (int i = 0; i < 10; ++i)
        words[10] ^= words[i];
    std::array<unsigned char, 22> header = {};
    for (size_t i = 0; i < header.size(); ++i)
        header[i] = static_cast<unsigned char>(words[i / 2] >> (i % 2 * 8));
    return header;
}
