// What drawing costs: recorded polylines against the same ones drawn by Qt, and texts that are measured
// again.
#include "platform/gdi/Pictures.h"

#include <benchmark/benchmark.h>

#include <cmath>

#include <QImage>
#include <QPainter>

namespace {

// Compares two ways to draw the same eight noisy waves and times the measuring of text. DrawWithQt
// paints the polylines straight into an image; RecordAndPlay records them into a metafile and
// plays that onto a memory bitmap of the same size. Both take their points from Waves and clear
// the background in each round, so the difference lies in the drawing path.
constexpr int Width = 800, Height = 600, Lines = 8, Points = 1000;
// A COLORREF holds red in its lowest byte, so 0x0000FF is red and 0xFF0000 is blue.
constexpr COLORREF Colors[Lines] = {0x0000FF, 0xFF0000, 0x008000, 0x800080,
                                    0x808000, 0x000080, 0x404040, 0x0080FF};

// A noisy wave each, as measured data are.
std::vector<std::vector<POINT>> Waves()
{
    std::vector<std::vector<POINT>> waves(Lines);
    unsigned noise = 1;
    for (int line = 0; line < Lines; ++line) {
        for (int i = 0; i < Points; ++i) {
            noise = noise * 1664525 + 1013904223;
            const double y = Height / 2 + 200 * std::sin(i * 0.01 * (line + 1)) + double(noise >> 24) / 8;
            // X runs from 0 to 799 and y stays between 100 and 531, so nothing is clipped.
            waves[size_t(line)].push_back({i * Width / Points, int(y)});
        }
    }
    return waves;
}

void DrawWithQt(benchmark::State &state)
{
    QImage image(Width, Height, QImage::Format_RGB32);
    std::vector<std::vector<QPoint>> waves;
    for (const std::vector<POINT> &wave : Waves()) {
        // The reference stays valid, since the outer vector does not grow again until the next
        // wave.
        std::vector<QPoint> &points = waves.emplace_back();
        for (const POINT &point : wave)
            points.emplace_back(point.x, point.y);
    }
    for (auto _ : state) {
        QPainter painter(&image);
        painter.fillRect(0, 0, Width, Height, Qt::white);
        for (int line = 0; line < Lines; ++line) {
            // Taken apart by channel, because QColor expects red, green and blue separately.
            painter.setPen(QColor(Red(Colors[line]), Green(Colors[line]), Blue(Colors[line])));
            painter.drawPolyline(waves[size_t(line)].data(), Points);
        }
    }
}
BENCHMARK(DrawWithQt)->Unit(benchmark::kMicrosecond);

void RecordAndPlay(benchmark::State &state)
{
    const std::vector<std::vector<POINT>> waves = Waves();
    DeviceContext *dc = CreateMemoryContext();
    const HBITMAP bitmap = CreateBitmap(Width, Height);
    SelectBitmap(*dc, bitmap);
    for (auto _ : state) {
        // Recording, playing and deleting are all timed, as one picture needs all three. Closing
        // turns the recording into the picture that can be played.
        DeviceContext *recording = CreateMetaFile();
        recording->FillRect({0, 0, Width, Height}, Brush::Solid(0xFFFFFF));
        for (int line = 0; line < Lines; ++line) {
            recording->SelectPen({Pen::Solid, 1, Colors[line]});
            recording->Polyline(waves[size_t(line)]);
        }
        const HMETAFILE picture = CloseMetaFile(recording);
        dc->PlayMetaFile(picture);
        DeleteMetaFile(picture);
    }
    // The context goes first, because the bitmap is still selected into it.
    DeleteContext(dc);
    DeleteObject(bitmap);
}
BENCHMARK(RecordAndPlay)->Unit(benchmark::kMicrosecond);

void MeasureText(benchmark::State &state)
{
    FontSpec spec;
    spec.Height = 14;
    spec.Face = "Arial";
    const Font font(spec);
    // The argument picks plain ASCII or a text with a narrow no-break space and a degree sign. The
    // font is made once, so only measuring is timed.
    const std::string_view text = state.range(0) ? "1\u202F234,5 \u00B0C" : "Revenue 1,234.50";
    for (auto _ : state)
        benchmark::DoNotOptimize(font.TextWidth(text));
}
BENCHMARK(MeasureText)->ArgName("foreign")->Arg(0)->Arg(1)->Unit(benchmark::kNanosecond);

} // namespace
