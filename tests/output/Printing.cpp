// Charts on pages: their place and size, what is refused, and that the chart is as it was.
#include "output/Printing.h"
#include "graph_image/ShownGraph.h"
#include "platform/print/Printers.h"
#include "qccodes.h"

#include <QImage>

#include <cstdlib>
#include <filesystem>

namespace {

// Lives outside the fixture because the callback that fills it captures nothing and so can only
// reach a variable of static duration.
std::string diagnostics;

// Gives each test a PDF printer context, a folder for its file and a graph that reports
// diagnostics. folder, file and printer are each initialized from the one before, so their order
// of declaration matters.
class PrintedGraph : public testing::Test {
protected:
    PrintedGraph()
    {
        // The members are initialized before this body runs, so printer already names a file in a
        // folder that is created only here. It has to be there before the first print.
        std::filesystem::create_directories(folder);
        QCnset(graph.Handle, QCP_nDEBUGOUTPUT, 1);
        QCreinitialize(graph.Handle);
        SetDebugOutput([](const char *text) { diagnostics += text; });
        // Drops what was said during the setup, so that a test finds only its own messages.
        diagnostics.clear();
    }
    ~PrintedGraph() override
    {
        // The members outlive this body, so graph.Handle is still valid below. The context goes
        // before the folder that holds its file.
        DeleteDC(printer);
        SetDebugOutput(nullptr);
        QCnset(graph.Handle, QCP_nDEBUGOUTPUT, 0);
        std::filesystem::remove_all(folder);
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("printed-graph-" + std::to_string(getpid()));
    const std::string file = folder / "page.pdf";
    const HDC printer = CreateDCA(nullptr, "PDF", file.c_str(), nullptr);
    const ShownGraph graph{{{10, 25, 40, 15}, {30, 5, 20, 45}}};
};

bool CanReadPages()
{
    return std::system("command -v pdftoppm > /dev/null") == 0;
}

// A pixel is 0.01 inch.
QImage ReadPage(const std::string &file)
{
    // pdftoppm appends .png to the name it is given, so page.pdf becomes page.pdf.png. With
    // -singlefile it writes the first page only.
    EXPECT_EQ(std::system(("pdftoppm -png -singlefile -r 100 " + file + " " + file).c_str()), 0);
    return QImage(QString::fromStdString(file + ".png"));
}

RECT ColoredPart(const std::string &file)
{
    const QImage page = ReadPage(file);
    // Begins inside out, so that the first colored pixel sets all four sides; a blank page keeps
    // right and bottom at 0. Otherwise these two lie one past the last colored pixel.
    RECT part = {page.width(), page.height(), 0, 0};
    for (int y = 0; y < page.height(); ++y) {
        for (int x = 0; x < page.width(); ++x) {
            if (page.pixel(x, y) != 0xFFFFFFFF)
                part = {std::min(part.left, x), std::min(part.top, y), std::max(part.right, x + 1),
                        std::max(part.bottom, y + 1)};
        }
    }
    return part;
}

void ExpectColorAt(const std::string &file, const RECT &place)
{
    const RECT colored = ColoredPart(file);
    EXPECT_NEAR(colored.left, place.left, 1);
    EXPECT_NEAR(colored.top, place.top, 1);
    EXPECT_NEAR(colored.right, place.right, 1);
    EXPECT_NEAR(colored.bottom, place.bottom, 1);
}

} // namespace

TEST(PagePlaces, FollowTheResolutionOfThePrinter)
{
    // Sizes are wanted in 0.01 mm: 10000 is 3.937 inches, at 600 dots per inch 2362, and the rest
    // is halved, (4960 - 2362) / 2 = 1299. A chart larger than the paper stays centred, with
    // negative offsets. Without a size, 2 percent stay free on each side: 99 of 4960, which leaves
    // 4762. The narrow page expects 95 where exact arithmetic gives 96, so it notices a change in
    // how the margin is computed.
    constexpr DeviceMetrics paper = {4960, 7016, 600, 600}, narrow = {4800, 7016, 600, 600};
    const struct {
        DeviceMetrics Page;
        std::optional<Extent> Size;
        PagePlace Place;
    } cases[] = {
        {paper, std::nullopt, {{4762, 6736}, {99, 140}}},
        {narrow, std::nullopt, {{4610, 6736}, {95, 140}}},
        {paper, Extent{10000, 5000}, {{2362, 1181}, {1299, 2917}}},
        {paper, Extent{100000, 100000}, {{23622, 23622}, {-9331, -8303}}},
    };
    for (const auto &[page, size, expected] : cases) {
        const PagePlace place = PlaceOnPage(page, size);
        EXPECT_EQ(place.Size.Width, expected.Size.Width);
        EXPECT_EQ(place.Size.Height, expected.Size.Height);
        EXPECT_EQ(place.Offset.x, expected.Offset.x);
        EXPECT_EQ(place.Offset.y, expected.Offset.y);
    }
}

TEST_F(PrintedGraph, RefusesSizesAndDevices)
{
    const char *const dimension = "Illegal export dimension", *const aspect = "aspect ratio";
    // The last two sizes lie just beyond 1:10 and 10:1, with ratios of 0.099 and 10.001. A chart
    // of 2000 x 19000, about 0.105, is printed in TakesItsPlaceOnThePage.
    const struct {
        Extent Size;
        const char *Diagnostic;
    } cases[] = {{{1000, 0}, dimension},
                 {{0, 1000}, aspect},
                 {{-3000, -2000}, dimension},
                 {{99, 1000}, aspect},
                 {{10001, 1000}, aspect}};
    for (const auto &[size, diagnostic] : cases) {
        // Otherwise the message of the row before could satisfy this one.
        diagnostics.clear();
        EXPECT_EQ(QCprintgraph(graph.Handle, printer, size.Width, size.Height, 0), 0);
        EXPECT_NE(diagnostics.find(diagnostic), std::string::npos) << size.Width << " x " << size.Height;
    }
    const HDC memory = CreateCompatibleDC(0);
    EXPECT_EQ(QCprintgraph(graph.Handle, memory, 0, 0, 0), 0) << "no printer";
    DeleteDC(memory);
    EXPECT_EQ(QCprintgraph(graph.Handle, 12345, 0, 0, 0), 0) << "no context";
    EXPECT_EQ(QCprintgraph(graph.Handle, 0, 0, 0, 0), 0) << "no default printer, and no dialog";
    const HDC nowhere = CreateDCA(nullptr, "PDF", (folder / "no" / "page.pdf").c_str(), nullptr);
    EXPECT_EQ(QCprintgraph(graph.Handle, nowhere, 0, 0, 0), 0) << "no folder";
    DeleteDC(nowhere);
    // A refused call must not leave a file, though printer names one in this very folder.
    EXPECT_TRUE(std::filesystem::is_empty(folder));
}

// A coloured chart is as large on paper as it was wanted, upright and across.
TEST_F(PrintedGraph, TakesItsPlaceOnThePage)
{
    if (!CanReadPages())
        GTEST_SKIP() << "pdftoppm is not installed";
    // With one color for both grounds, the box around all colored pixels is the place of the whole
    // chart.
    graph.Set({{QCP_nDESKBACK, 0xC00000}, {QCP_nGRAPHBACK, 0xC00000}});
    // The places are those of PagePlaces in other units: 99 dots of 600 per inch are 0.165 inch,
    // hence 17. A width of 10000 is 3.94 inches, and 610 - 217 = 393.
    const struct {
        short Orientation;
        Extent Size;
        RECT Place; // in 0.01 inch
    } cases[] = {
        {DMORIENT_PORTRAIT, {}, {17, 23, 811, 1146}},
        {DMORIENT_LANDSCAPE, {}, {23, 17, 1146, 811}},
        {DMORIENT_PORTRAIT, {10000, 5000}, {217, 486, 610, 683}},
        {DMORIENT_LANDSCAPE, {2000, 19000}, {545, 39, 624, 787}},
    };
    for (const auto &[orientation, size, place] : cases) {
        const DEVMODEA mode = {DM_ORIENTATION, orientation};
        const HDC page = CreateDCA(nullptr, "PDF", file.c_str(), &mode);
        // Both calls print into one context, which still belongs to the caller. The place is then
        // measured on the first page.
        EXPECT_EQ(QCprintgraph(graph.Handle, page, size.Width, size.Height, 0), 1);
        EXPECT_EQ(QCprintgraph(graph.Handle, page, size.Width, size.Height, 0), 1) << "the host keeps it";
        DeleteDC(page);
        ExpectColorAt(file, place);
    }
}

// A report of several charts is one file, whole after each of them.
TEST_F(PrintedGraph, FollowsTheOneBeforeInTheFile)
{
    if (!CanReadPages())
        GTEST_SKIP() << "pdftoppm is not installed";
    constexpr COLORREF colors[] = {0xC00000, 0x00C000, 0x0000C0};
    const auto colorOfPage = [&](int number) {
        const std::string page = std::to_string(number), command = "pdftoppm -png -singlefile -r 20 -f " +
                                                                   page + " -l " + page + " " + file + " " +
                                                                   file;
        // Without this, a failed run would leave the picture of the page read before, and its
        // color would be taken for the new one.
        std::filesystem::remove(file + ".png");
        EXPECT_EQ(std::system((command + " 2> /dev/null").c_str()) == 0, number <= 3);
        const QRgb pixel = QImage(QString::fromStdString(file + ".png")).pixel(30, 30);
        return Rgb(qRed(pixel), qGreen(pixel), qBlue(pixel));
    };
    for (int printed = 0; printed < 3; ++printed) {
        // The title looks like the syntax of a PDF, with a parenthesis that is never closed.
        // Copied into the file as it is, it could break the pages read below.
        QCszset(graph.Handle, QCP_szMAINTITLE, "1 0 R (2 0 obj");
        // Text in the color of the ground cannot disturb the pixel that is compared.
        graph.Set({{QCP_nDESKBACK, int(colors[printed])}, {QCP_nDESKFORE, int(colors[printed])}});
        EXPECT_EQ(QCprintgraph(graph.Handle, printer, 0, 0, 0), 1);
        // Earlier pages are read again after each print, while the context is still open, so the
        // file must be complete every time.
        for (int page = 0; page <= printed; ++page)
            EXPECT_EQ(colorOfPage(page + 1), colors[page]) << page << " of " << printed;
    }
    // Makes a picture to play, so that the failure below comes from the context, which is between
    // two pages.
    QCresetimage(graph.Handle, 0, 0);
    EXPECT_FALSE(PlayMetaFile(printer, QCgetmeta(graph.Handle))) << "there is no page";
}

// A printer leaves out what comes too near to the edge of the paper, so nothing does.
TEST_F(PrintedGraph, KeepsOutOfThePrintersMargins)
{
    if (!CanReadPages())
        GTEST_SKIP() << "pdftoppm is not installed";
    graph.Set({{QCP_nDESKBACK, 0xC00000}, {QCP_nGRAPHBACK, 0xC00000}});
    const struct {
        bool IsLandscape;
        RECT Place; // in 0.01 inch, 2 percent inside of what the printer reaches
    } cases[] = {{false, {40, 70, 762, 1049}}, {true, {119, 65, 1050, 762}}};
    PageSetup setup;
    // In 0.01 mm, these are 0.25, 0.5, 0.5 and 1 inch for left, top, right and bottom. Upright,
    // the printer reaches from 25 to 777 across; 2 percent of 752 is 15, which gives 40 and 762.
    // Across, the larger margin of each opposite pair holds on both sides: 100 to 1069 is left of
    // 1169, and 2 percent more gives 119 and 1050.
    setup.Paper.Margins = {635, 1270, 1270, 2540};
    for (const auto &[isLandscape, place] : cases) {
        setup.IsLandscape = isLandscape;
        DeviceContext *const page = CreatePrinterContext({"PDF", "", file}, setup);
        EXPECT_EQ(PrintPages(graph.Chart(), *page, {.Title = "", .Size = std::nullopt}),
                  PrintResult::Printed);
        DeleteContext(page);
        ExpectColorAt(file, place);
    }
}

// Readers blend the edges of pictures that touch with the white paper.
TEST_F(PrintedGraph, HasNoHairsBetweenTiles)
{
    if (!CanReadPages())
        GTEST_SKIP() << "pdftoppm is not installed";
    constexpr int tiled = 2, transparent = 1;
    const HBITMAP black = CreateBitmap(13, 17);
    graph.Set({{QCP_nBITMAPGRADIENTSTYLES, 1},
               {QCP_nDESKBITMAP, int(black)},
               {QCP_nDESKBMPSTYLE, tiled},
               {QCP_nDESKBACK, transparent}});
    EXPECT_EQ(QCprintgraph(graph.Handle, printer, 0, 0, 0), 1);
    DeleteObject(black);
    const QImage page = ReadPage(file);
    // The lightest pixel of the strip decides, so a single seam that is blended with white raises
    // it above 0.
    int lightest = 0;
    for (int y = 25; y < 50; ++y) { // beside and behind the title, which is black, too
        for (int x = 25; x < 800; ++x)
            lightest = std::max(lightest, qGray(page.pixel(x, y)));
    }
    EXPECT_EQ(lightest, 0);
}
