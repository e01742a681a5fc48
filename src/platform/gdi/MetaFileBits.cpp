// Pictures in the published form with 16-bit numbers, for other programs. Positions that do not fit are moved
// to the nearest one that does. Where another program is named, the form is chosen for its sake.
#include "platform/gdi/Curves.h"
#include "platform/gdi/Cutting.h"
#include "platform/gdi/Dashes.h"
#include "platform/gdi/Fonts.h"
#include "platform/gdi/Hatches.h"
#include "platform/gdi/LetterEdges.h"
#include "platform/gdi/MetaFileRecords.h"
#include "platform/gdi/Picture.h"
#include "platform/gdi/Pictures.h"
#include "platform/gdi/Raster.h"
#include "platform/gdi/TextShape.h"
#include "platform/kernel/HostText.h"

#include <QString>

#include <algorithm>
#include <array>
#include <limits>
#include <numbers>

namespace {

// A picture that is 600 pixels wide shows thinner lines on no screen. LibreOffice and Inkscape let them fade.
constexpr int ThinLinesAcross = 600;

class MetaFileWriter : public DrawingTarget {
public:
    explicit MetaFileWriter(POINT extent) : thinnest(std::max(extent.x / ThinLinesAcross, 1))
    {
        constexpr int least = std::numeric_limits<int16_t>::min(), most = std::numeric_limits<int16_t>::max();
        page = visible = {least, least, most, most};
        if (extent.x > 0 && extent.y > 0) {
            page = visible = {0, 0, std::min(extent.x, most), std::min(extent.y, most)};
            records.Put(Record::SetWindowOrigin, {0, 0});
            records.Put(Record::SetWindowExtent, {extent.y, extent.x});
        }
        // It is so from the beginning, but readers who are not told put boxes behind the first texts.
        records.Put(Record::SetBackgroundMode, {OPAQUE});
        records.Put(Record::SaveContext);
    }

    DeviceMetrics Metrics() const override { return {}; }

    void Draw(const ContextState &context, const DrawingCall &call) override
    {
        if (!AreSame(context.Clip, clip))
            WriteClip(context.Clip);
        if (visible.left >= visible.right || visible.top >= visible.bottom)
            return;
        DrawingState state = context.Drawing;
        state.Pen.Width = std::max(context.PenWidth(), thinnest);
        const std::span<const POINT> points = context.Map.ToPixels(call.Points);
        if (call.What == Shape::Text) {
            WriteText(state, points[0], call.Text, context.Map);
            return;
        }
        if (call.What == Shape::Pixel) { // Inkscape leaves single ones out
            const POINT at = Near(points[0]);
            state.Brush = Brush::Solid(state.Pen.Color);
            state.Pen.LineStyle = Pen::Null;
            WriteRectangle(state, at, {at.x + thinnest, at.y + thinnest});
            return;
        }
        if (call.What == Shape::Fill)
            state.Pen.LineStyle = Pen::Null;
        // LibreOffice and Inkscape have smooth edges, and the paper shines through where areas meet.
        if (call.What == Shape::Polygon && state.Pen.LineStyle == Pen::Null &&
            state.Brush.Fill == Brush::Kind::Solid)
            state.Pen = {Pen::Solid, std::max(thinnest / 2, 1), state.Brush.Color};
        WriteShape(state, call.What, points);
    }

    std::vector<unsigned char> Finish()
    {
        PutBack();
        return records.Finish();
    }

private:
    static constexpr size_t MostPoints = 32000;

    // A clip area can only become smaller. So the context is put back first, and with it all that was
    // selected.
    void WriteClip(const Clip &next)
    {
        PutBack();
        records.Put(Record::SaveContext);
        clip = next;
        visible = page;
        marginAround = -1;
        if (!clip)
            return;
        // Regions of other shapes are in pixels and would not follow when the picture is scaled. So figures
        // are cut to them.
        const RECT &area = clip->Bounds;
        records.Put(Record::IntersectClipRect, {area.bottom, area.right, area.top, area.left});
        visible = {std::max(page.left, area.left), std::max(page.top, area.top),
                   std::min(page.right, area.right), std::min(page.bottom, area.bottom)};
    }

    void PutBack()
    {
        records.Put(Record::RestoreContext, {-1});
        records.DeleteObjects();
        written.reset();
        textCharSet = -1;
    }

    void WriteState(const DrawingState &state)
    {
        auto differs = [&](auto DrawingState::*field) {
            return !written || !((*written).*field == state.*field);
        };
        if (differs(&DrawingState::BkMode))
            records.Put(Record::SetBackgroundMode, {state.BkMode});
        if (differs(&DrawingState::BkColor))
            records.PutColor(Record::SetBackgroundColor, state.BkColor);
        if (differs(&DrawingState::TextColor))
            records.PutColor(Record::SetLetterColor, state.TextColor);
        if (differs(&DrawingState::TextAlign))
            records.Put(Record::SetAlignment, {int(state.TextAlign)});
        if (differs(&DrawingState::PolyFillMode))
            records.Put(Record::SetFillMode, {state.PolyFillMode});
        if (differs(&DrawingState::ROP2))
            records.Put(Record::SetDrawingMode, {state.ROP2});
        if (differs(&DrawingState::Pen)) {
            records.Begin(Record::CreatePen);
            records.Add(state.Pen.LineStyle == Pen::Null ? int(Pen::Null) : int(Pen::Solid));
            records.Add(state.Pen.Width);
            records.Add(0);
            records.AddColor(state.Pen.Color);
            records.EndAndSelect(MetaFileRecords::PenObject);
        }
        if (differs(&DrawingState::Brush)) {
            enum BrushStyle { SolidBrush, HollowBrush };
            records.Begin(Record::CreateBrush);
            records.Add(state.Brush.Fill == Brush::Kind::Hollow ? HollowBrush : SolidBrush);
            records.AddColor(state.Brush.Color);
            records.Add(0);
            records.EndAndSelect(MetaFileRecords::BrushObject);
        }
        written = state;
    }

    // The size of the em is negative. Inkscape, GIMP and ImageMagick take any other for it, too, though it is
    // that of the whole cell.
    void WriteFont(const Font &font, int charSet, int em, int width)
    {
        if (font == writtenFont && charSet == textCharSet)
            return;
        writtenFont = font;
        textCharSet = charSet;
        constexpr int bold = 700, boldFrom = 600, normal = 400, outlines = 2, variablePitch = 2,
                      longestName = 31;
        const FontSpec &spec = font.Spec();
        records.Begin(Record::CreateFont);
        for (const int value :
             {-em, width, spec.Escapement, spec.Escapement, spec.Weight >= boldFrom ? bold : normal})
            records.Add(value);
        const char flags[8] = {char(spec.Italic),  0, 0, char(charSet), 0, 0, char(outlines),
                               char(variablePitch)};
        records.AddBytes({flags, sizeof flags}, sizeof flags);
        const std::string face = EncodeText(DecodeText(spec.Face, spec.CharSet), charSet)[0].Bytes;
        const std::string name = face.empty() ? "Arial" : face.substr(0, longestName);
        records.AddBytes(name, name.size() + 1);
        records.EndAndSelect(MetaFileRecords::FontObject);
    }

    // On the base line, because GIMP and ImageMagick look for the top of the letters in a place of their own.
    // They take texts on the left of a point for centred ones, so that is what these become.
    void WriteText(DrawingState state, POINT place, std::string_view letters, const Mapping &map)
    {
        constexpr unsigned onBaseLine = 24;
        const FontSpec font = state.Font.Spec();
        // Letters keep their proportions where the picture does not.
        const double scale = std::min(std::abs(map.ScaleX()), std::abs(map.ScaleY()));
        const TextLine line = LayText(state.Font, letters, state.TextAlign, scale, scale);
        const double turn = font.Escapement * std::numbers::pi / 1800;
        const auto at = [&](double along, double down) {
            return POINT{place.x + int(std::lround(down * std::sin(turn) + along * std::cos(turn))),
                         place.y + int(std::lround(down * std::cos(turn) - along * std::sin(turn)))};
        };
        const auto write = [&](const EncodedText &text, double along, unsigned align) {
            state.TextAlign = align | onBaseLine;
            WriteState(state);
            WriteFont(state.Font, text.CharSet, int(std::lround(line.Size)),
                      int(std::lround(font.Width * scale)));
            WriteLetters(text.Bytes, at(along, line.Base));
        };

        const auto fill = [&](const TextLine::Box &box, COLORREF color) {
            DrawingState area = state;
            area.Pen.LineStyle = Pen::Null;
            area.Brush = Brush::Solid(color);
            WriteArea(area, std::array{at(box.Left, box.Top), at(box.Right, box.Top),
                                       at(box.Right, box.Bottom), at(box.Left, box.Bottom)});
        };

        const std::vector<EncodedText> pieces = FindPieces(letters, font.CharSet);
        if (pieces.size() == 1 && !pieces[0].Bytes.empty()) {
            const bool isLeft = (state.TextAlign & TA_CENTER) == TA_LEFT;
            write(pieces[0], isLeft ? 0 : (line.Cell.Left + line.Cell.Right) / 2,
                  isLeft ? TA_LEFT : TA_CENTER);
        } else {
            // The box of one piece could cover the letters of another.
            if (state.BkMode == OPAQUE)
                fill(line.Cell, state.BkColor);
            state.BkMode = TRANSPARENT;
            double left = line.Cell.Left;
            for (const EncodedText &piece : pieces) {
                const TextLine part = LayText(state.Font, piece.Text, TA_LEFT, scale, scale);
                if (piece.Bytes.empty())
                    WriteLetterEdges(state, part, [&](double along, double down) {
                        return at(left + along, line.Base - part.Base + down);
                    });
                else
                    write(piece, left, TA_LEFT);
                left += part.Cell.Right;
            }
        }
        // LibreOffice puts a box behind texts whose font has the line.
        if (line.Underline.Left < line.Underline.Right)
            fill(line.Underline, state.TextColor);
    }

    // What runs in different directions is placed piece by piece: LibreOffice tears it apart.
    static std::vector<EncodedText> FindPieces(std::string_view letters, int charSet)
    {
        std::vector<EncodedText> pieces;
        for (const std::u32string &part : SplitByDirection(DecodeText(letters, charSet).toStdU32String())) {
            for (EncodedText &piece : EncodeText(QString::fromStdU32String(part), charSet))
                pieces.push_back(std::move(piece));
        }
        return pieces;
    }

    template <typename Place> void WriteLetterEdges(DrawingState state, const TextLine &line, const Place &at)
    {
        state.Pen.LineStyle = Pen::Null;
        state.Brush = Brush::Solid(state.TextColor);
        state.PolyFillMode = WINDING;
        WriteFigureState(state);
        for (const PlacedLetter &letter : line.Letters) {
            std::vector<std::vector<POINT>> areas;
            for (const std::vector<RealPoint> &edge :
                 FindLetterEdges(*letter.Face, letter.Glyph, line.Size)) {
                std::vector<POINT> area;
                for (const RealPoint &point : edge) {
                    const POINT corner = at(letter.X + point.x * line.Stretch, letter.Y + point.y);
                    if (area.empty() || corner.x != area.back().x || corner.y != area.back().y)
                        area.push_back(corner);
                }
                if (!Surroundings(state.Pen).Contains(area))
                    area = Surroundings(state.Pen).PartOf(area);
                if (area.size() > 2)
                    areas.push_back(std::move(area));
            }
            WritePolygons(areas);
        }
    }

    void WritePolygons(const std::vector<std::vector<POINT>> &areas)
    {
        if (areas.empty())
            return;
        records.Begin(Record::DrawPolygons);
        records.Add(int(areas.size()));
        for (const std::vector<POINT> &area : areas)
            records.Add(int(area.size()));
        for (const std::vector<POINT> &area : areas) {
            for (const POINT &corner : area) {
                records.Add(corner.x);
                records.Add(corner.y);
            }
        }
        records.End();
    }

    void WriteLetters(std::string_view bytes, POINT place)
    {
        constexpr size_t longestText = 32000;
        bytes = bytes.substr(0, longestText);
        records.Begin(Record::DrawText);
        records.Add(int(bytes.size()));
        records.AddBytes(bytes, bytes.size());
        records.Add(place.y);
        records.Add(place.x);
        records.End();
        // Some readers make a paragraph of texts that follow each other, with a line distance of its own.
        // A move keeps them apart.
        records.Put(Record::MoveTo, {place.y, place.x});
    }

    void WriteShape(const DrawingState &state, Shape what, std::span<const POINT> points)
    {
        switch (what) {
        case Shape::Polyline:
            WriteLine(state, points);
            break;
        case Shape::Strokes:
            for (size_t i = 0; i + 1 < points.size(); i += 2)
                WriteLine(state, points.subspan(i, 2));
            break;
        case Shape::Arc:
            WriteLine(state, CurveOf(what, points));
            break;
        case Shape::RoundRect:
        case Shape::Ellipse: // GIMP draws no insides of ellipses
            WriteArea(state, CurveOf(what, points));
            break;
        case Shape::Polygon:
            WriteArea(state, points);
            break;
        case Shape::Rectangle:
            WriteRectangle(state, points[0], points[1]);
            break;
        case Shape::Fill: // without an outline a rectangle is one unit smaller
            WriteRectangle(state, points[0], points[1], 1);
            break;
        case Shape::Pixel:
        case Shape::Text:
            break;
        }
    }

    static std::vector<POINT> &CurveOf(Shape what, std::span<const POINT> points)
    {
        const RECT box = {points[0].x, points[0].y, points[1].x, points[1].y};
        const double radius =
            std::max({std::abs(double(box.right) - box.left), std::abs(double(box.bottom) - box.top), 1.0}) /
            2;
        const double step = 2 * std::sqrt(radius); // lies half a unit beside the curve
        if (what == Shape::RoundRect)
            return RoundBoxPoints(box, points[2], step);
        if (what == Shape::Ellipse)
            return CurvePoints(box, {}, {}, step);
        return CurvePoints(box, points[2], points[3], step);
    }

    // LibreOffice draws dashed pens as solid ones, Inkscape wide ones, and ImageMagick leaves some out. So
    // each dash is a line.
    void WriteLine(DrawingState state, std::span<const POINT> points)
    {
        const Pen pen = state.Pen;
        if (pen.IsDashed() && state.BkMode == OPAQUE) {
            state.Pen = {Pen::Solid, pen.Width, state.BkColor};
            WriteLine(state, points);
        }
        if (pen.LineStyle != Pen::Null)
            state.Pen.LineStyle = Pen::Solid;
        state.Pen.Color = pen.Color;
        WriteFigureState(state);
        const auto write = [&](std::span<const POINT> piece) {
            if (pen.IsDashed())
                WriteDashes(piece, pen);
            else
                WritePolyline(piece);
        };
        const CuttingArea &area = Surroundings(pen);
        if (area.Contains(points)) {
            write(points);
            return;
        }
        for (const std::vector<POINT> &piece : area.PiecesOf(points))
            write(piece);
    }

    // Dashes as close as those of a curve that fills its area look like one line anyway.
    void WriteDashes(std::span<const POINT> line, const Pen &pen)
    {
        constexpr size_t mostPieces = 20'000;
        std::vector<POINT> ends;
        VisitDashes(line, DashesOf(pen), pen.Width, [&](POINT from, POINT to) {
            if (ends.size() < 2 * mostPieces)
                ends.insert(ends.end(), {from, to});
        });
        if (ends.size() == 2 * mostPieces) {
            WritePolyline(line);
            return;
        }
        std::vector<POINT> dash;
        for (size_t i = 0; i < ends.size(); i += 2) {
            const bool goesOn = i > 0 && ends[i].x == ends[i - 1].x && ends[i].y == ends[i - 1].y;
            if (!goesOn) {
                WritePolyline(dash);
                dash = {ends[i]};
            }
            dash.push_back(ends[i + 1]);
        }
        WritePolyline(dash);
    }

    void WritePolyline(std::span<const POINT> points)
    {
        if (points.size() == 2) { // ImageMagick leaves out polylines of two points
            records.Put(Record::MoveTo, {points[0].y, points[0].x});
            records.Put(Record::DrawLineTo, {points[1].y, points[1].x});
            return;
        }
        // A long line goes on from the last point of the record before.
        for (size_t i = 0; i + 1 < points.size(); i += MostPoints - 1)
            WritePoints(Record::DrawPolyline, points.subspan(i, std::min(points.size() - i, MostPoints)), 1);
    }

    bool HasLines(const Brush &brush) const
    {
        return brush.Fill == Brush::Kind::Dots ||
               (brush.Fill == Brush::Kind::Hatch && brush.Hatch >= Brush::Horizontal &&
                brush.Hatch <= Brush::DiagonalCross);
    }
    // The inside, the lines on it and the outline come one after the other.
    bool HasParts(const DrawingState &state) const
    {
        return state.Pen.IsDashed() || HasLines(state.Brush) || (clip && clip->Ellipse);
    }

    void WriteArea(const DrawingState &state, std::span<const POINT> corners)
    {
        if (corners.empty())
            return;
        std::vector<POINT> outline;
        DrawingState inside = state;
        if (HasParts(state) && state.Pen.LineStyle != Pen::Null) {
            outline.assign(corners.begin(), corners.end());
            outline.push_back(corners[0]);
            inside.Pen.LineStyle = Pen::Null;
        }
        if (HasLines(state.Brush))
            inside.Brush = state.BkMode == OPAQUE ? Brush::Solid(state.BkColor) : Brush::Hollow();
        std::vector<POINT> cut;
        const CuttingArea &area = Surroundings(state.Pen);
        if (!area.Contains(corners))
            corners = cut = area.PartOf(corners);
        if (!corners.empty()) {
            WriteFigureState(inside);
            WritePoints(Record::DrawPolygon, corners, corners.size() / MostPoints + 1);
            WriteHatch(state, corners);
        }
        if (!outline.empty())
            WriteLine(state, outline);
    }

    // As lines and dots: LibreOffice fills hatched areas with their colour, Inkscape scales the pattern.
    void WriteHatch(DrawingState state, std::span<const POINT> corners)
    {
        if (!HasLines(state.Brush))
            return;
        constexpr int pixels = 8, mostAcross = 200;
        constexpr DashPattern dots = {2, {0.5, 3.5}}; // all but GIMP make the ends round
        const int distance = std::max({thinnest * pixels, (page.right - page.left) / mostAcross, 1});
        const Brush brush = state.Brush;
        const bool hasDots = brush.Fill == Brush::Kind::Dots;
        state.Pen = hasDots ? Pen{Pen::Solid, std::max(distance / 4, 1), state.TextColor}
                            : Pen{Pen::Solid, thinnest, brush.Color};
        WriteFigureState(state);
        const auto write = [&](Brush::HatchStyle direction) {
            const std::vector<POINT> lines = HatchLines(corners, direction, distance);
            for (size_t i = 0; i < lines.size(); i += 2) {
                const std::span<const POINT> line(&lines[i], 2);
                if (hasDots)
                    VisitDashes(line, dots, state.Pen.Width, [this](POINT from, POINT to) {
                        WritePolyline(std::array{from, to});
                    });
                else
                    WritePolyline(line);
            }
        };
        if (hasDots)
            write(Brush::Horizontal);
        else if (brush.Hatch == Brush::Cross || brush.Hatch == Brush::DiagonalCross)
            for (const Brush::HatchStyle direction :
                 {brush.Hatch == Brush::Cross ? Brush::Horizontal : Brush::ForwardDiagonal,
                  brush.Hatch == Brush::Cross ? Brush::Vertical : Brush::BackwardDiagonal})
                write(direction);
        else
            write(Brush::HatchStyle(brush.Hatch));
    }

    // The background matters for what is written already, but some readers make every colour translucent
    // where it is transparent.
    void WriteFigureState(DrawingState state)
    {
        state.BkMode = OPAQUE;
        if (HasLines(state.Brush))
            state.Brush = Brush::Hollow();
        WriteState(state);
    }

    void WriteRectangle(const DrawingState &state, POINT a, POINT b, int grown = 0)
    {
        const RECT box = Grown(visible, MarginOf(state.Pen));
        const auto [left, right] = std::minmax(a.x, b.x);
        const auto [top, bottom] = std::minmax(a.y, b.y);
        if (left == right || top == bottom)
            return;
        if (HasParts(state)) {
            const POINT corners[] = {{left, top}, {right, top}, {right, bottom}, {left, bottom}};
            WriteArea(state, corners);
            return;
        }
        WriteFigureState(state);
        records.Put(Record::DrawRectangle,
                    {std::clamp(bottom, box.top, box.bottom) + grown,
                     std::clamp(right, box.left, box.right) + grown, std::clamp(top, box.top, box.bottom),
                     std::clamp(left, box.left, box.right)});
    }

    static int MarginOf(const Pen &pen) { return std::clamp(pen.Width, 1, 10000) + 1; }
    static RECT Grown(const RECT &box, int margin)
    {
        return {box.left - margin, box.top - margin, box.right + margin, box.bottom + margin};
    }

    // The visible area and as much around it as hides the edges of what is cut there.
    const CuttingArea &Surroundings(const Pen &pen)
    {
        if (const int margin = MarginOf(pen); margin != marginAround) {
            marginAround = margin;
            around = CuttingArea(Grown(visible, margin));
            if (clip && clip->Ellipse)
                around.IntersectEllipse(*clip->Ellipse);
        }
        return around;
    }

    // Every so many points.
    void WritePoints(Record record, std::span<const POINT> points, size_t step)
    {
        records.Begin(record);
        records.Add(int((points.size() + step - 1) / step));
        for (size_t i = 0; i < points.size(); i += step) {
            records.Add(points[i].x);
            records.Add(points[i].y);
        }
        records.End();
    }

    const int thinnest;
    MetaFileRecords records;
    RECT page = {};
    RECT visible = {}; // of the page, inside the clip area
    Clip clip;
    CuttingArea around; // the visible area with a margin
    int marginAround = -1;
    std::optional<DrawingState> written;
    Font writtenFont;
    int textCharSet = -1;
};

std::vector<unsigned char> WriteRecords(const Picture &picture, const Mapping &map, POINT extent)
{
    ContextState at;
    at.Map = map;
    MetaFileWriter writer(extent);
    Play(picture, at, writer);
    return writer.Finish();
}

} // namespace

std::vector<unsigned char> MetaFileBits(HMETAFILE handle)
{
    const std::shared_ptr<const Picture> picture = FindPicture(handle);
    return picture ? WriteRecords(*picture, {}, picture->Extent) : std::vector<unsigned char>();
}

std::vector<unsigned char> PlaceableMetaFile(HMETAFILE handle, int width, int height)
{
    constexpr double hundredthsPerInch = 2540;
    constexpr int most = std::numeric_limits<int16_t>::max();
    const std::shared_ptr<const Picture> picture = FindPicture(handle);
    if (!picture)
        return {};
    const double inches = std::max({width, height, 1}) / hundredthsPerInch;
    const int unitsPerInch = std::clamp(int(most / inches), 1, 1000); // large pictures have coarser units
    const auto units = [&](int length) {
        return std::clamp(int(length / hundredthsPerInch * unitsPerInch), 1, most);
    };
    const POINT box = {units(width), units(height)};
    const int mode = picture->Extent.x > 0 ? MM_ANISOTROPIC : MM_TEXT;
    const std::vector<unsigned char> bits = WriteRecords(*picture, {.Mode = mode, .ViewportExt = box}, box);

    uint16_t header[11] = {0xCDD7, 0x9AC6, 0, 0, 0, uint16_t(box.x), uint16_t(box.y), uint16_t(unitsPerInch)};
    for (int i = 0; i < 10; ++i)
        header[10] ^= header[i];
    std::vector<unsigned char> file;
    file.reserve(sizeof header + bits.size());
    for (const uint16_t word : header) {
        file.push_back(static_cast<unsigned char>(word));
        file.push_back(static_cast<unsigned char>(word >> 8));
    }
    file.insert(file.end(), bits.begin(), bits.end());
    return file;
}
