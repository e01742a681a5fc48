// Metafiles as other programs show them, beside the library's own pictures.
#include "graph_image/ShownGraph.h"
#include "support/ReadMetafile.h"

namespace {

// The writer is a parameter so that the PNG and the metafile of a chart go the same way through a
// file and can be compared.
std::vector<unsigned char> Exported(int chart, int (*write)(int chart, const int *size, const char *fileName),
                                    Extent size)
{
    const std::string name =
        std::filesystem::temp_directory_path() / ("exported-" + std::to_string(getpid()));
    const int pair[] = {size.Width, size.Height};
    EXPECT_EQ(write(chart, pair, name.c_str()), 1);
    std::ifstream file(name, std::ios::binary);
    // The name goes while the file is still open. POSIX systems keep the content until the stream
    // closes, so it can still be read below, and no file is left behind.
    std::filesystem::remove(name);
    return {std::istreambuf_iterator<char>(file), {}};
}

struct ColoredPart {
    int Count = 0;
    // Null as long as no pixel has matched. Uniting a null rectangle with the first pixel gives
    // just that pixel, so no special start is needed.
    QRect Place;
};
ColoredPart FindColor(const QImage &image, COLORREF color)
{
    constexpr int near = 60; // edges may be smooth
    ColoredPart part;
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x) {
            const QRgb pixel = image.pixel(x, y);
            // One channel that is too far off rules a pixel out. For 0xFF00FF, a red of 196 is
            // near enough and 195 is not, since 255 - 195 = 60.
            if (std::abs(qRed(pixel) - Red(color)) >= near ||
                std::abs(qGreen(pixel) - Green(color)) >= near ||
                std::abs(qBlue(pixel) - Blue(color)) >= near)
                continue;
            ++part.Count;
            part.Place |= QRect(x, y, 1, 1);
        }
    }
    return part;
}

} // namespace

// Each curve is as long there, has its dashes, and ends where the chart ends it.
TEST(Metafiles, HaveEveryCurveInOtherPrograms)
{
    // The metafiles are drawn by an outside program, so without it there is nothing to compare.
    if (!CanReadMetafiles())
        GTEST_SKIP() << "wmf2gd is not installed";
    enum { Lines, Points = 2, DottedGrid = 2 };
    const struct {
        int Type, Method;
        HostChart<RBaseEnt>::Settings Settings;
    } cases[] = {{QCGRAPH, Lines, {}},
                 {QCGRAPH, Points, {{QCP_nGRIDLINESTYLE, DottedGrid}}},
                 {QCSGRAPH, Lines, {{QCP_nEXPORTDPIX, 300}, {QCP_nEXPORTDPIY, 300}}},
                 {QCPGRAPH, Lines, {{QCP_nGRIDLINESTYLE, DottedGrid}}},
                 {QCPGRAPH, Lines, {{QCP_nCLIPDATA, 0}, {QCP_nYRANGEMODE, 3}}}};
    // Both are 3 to 2, like the window, so each curve should be at the same place in both
    // pictures.
    constexpr Extent pixels = {900, 600}, lengths = {12000, 8000};
    constexpr COLORREF gridColor = 0xFF00FF;
    constexpr int aside = 12; // texts have other sizes in pixels
    for (const auto &[type, method, settings] : cases) {
        SCOPED_TRACE(testing::Message()
                     << type << ", method " << method << ", " << settings.size() << " settings");
        const HostChart<RBaseEnt> chart(type, {600, 400}, false);
        chart.SetData({{10, 25, 40, 15}, {30, 5, 20, 45}, {22, 33, 11, 28}});
        // Four angles for each of the three subsets. QCGRAPH gets none, as its points are simply
        // counted.
        const float angles[12] = {0, 60, 150, 280, 0, 60, 150, 280, 0, 60, 150, 280};
        if (type != QCGRAPH)
            QCvset(chart.Handle, QCP_faXDATA, angles, 12);
        QCvset(chart.Handle, QCP_dwaSUBSETCOLORS, SubsetColors, 4);
        // Each subset has a value above 30, namely 40, 45 and 33, so each curve is tested where it
        // runs into the end of the axis.
        const double most = 30;
        QCvset(chart.Handle, QCP_dAXISMANUALMAX, &most, 1);
        QCnset(chart.Handle, QCP_nAXISMETHOD, method);
        // The grid gets a colour of its own, so it can be found and measured like a curve.
        QCnset(chart.Handle, QCP_nGRAPHFORE, int(gridColor));
        chart.Set(settings);
        const std::vector<unsigned char> own = Exported(chart.Handle, QCcopypngtofile, pixels);
        const QImage shown = QImage::fromData(own.data(), int(own.size()));
        const QImage read =
            ReadMetafile(Exported(chart.Handle, QCcopymetatofile, lengths), {pixels.Width, pixels.Height});
        EXPECT_EQ(read.size(), shown.size());
        for (const COLORREF color : {SubsetColors[0], SubsetColors[1], SubsetColors[2], gridColor}) {
            const ColoredPart expected = FindColor(shown, color), found = FindColor(read, color);
            SCOPED_TRACE(color);
            // If the library's picture has 1000 pixels of a colour, the other must have more than
            // 700 and fewer than 4000. Too few mean that a part is missing.
            EXPECT_GT(found.Count, expected.Count * 0.7);
            EXPECT_LT(found.Count, expected.Count * 4) << "lines are wider there, but have their gaps";
            EXPECT_NEAR(found.Place.left(), expected.Place.left(), aside);
            EXPECT_NEAR(found.Place.top(), expected.Place.top(), aside);
            EXPECT_NEAR(found.Place.right(), expected.Place.right(), aside);
            EXPECT_NEAR(found.Place.bottom(), expected.Place.bottom(), aside);
        }
    }
}

// A metafile has no gradients or bitmaps, whose light texts would be lost on white paper.
TEST(Metafiles, HaveTheTextsOfEveryQuickStyle)
{
    if (!CanReadMetafiles())
        GTEST_SKIP() << "wmf2gd is not installed";
    constexpr int styles = 12;
    const ShownGraph graph({{10, 25, 40, 15}, {30, 5, 20, 45}}, {600, 400});
    for (int style = 1; style <= styles; ++style) {
        graph.Set({{QCP_nBITMAPGRADIENTSTYLES, 1}, {QCP_nGRAPHTABLE, 2}, {QCP_nQUICKSTYLE, style}});
        const QImage read = ReadMetafile(Exported(graph.Handle, QCcopymetatofile, {12000, 8000}), {900, 600});
        // Black pixels show which texts can be read on white. If the title were light, the
        // uppermost of them would be further down, and likewise for the other two edges. If there
        // were none at all, the empty rectangle would end at -1 and fail the last check.
        const QRect dark = FindColor(read, 0).Place;
        EXPECT_LT(dark.top(), 25) << "the title of style " << style;
        EXPECT_LT(dark.left(), 25) << "the title of its axis";
        EXPECT_GT(dark.bottom(), 575) << "the values of its table";
    }
}
