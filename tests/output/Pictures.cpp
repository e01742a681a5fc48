// Pictures for files and memory: what is refused, and that nothing is left half-written or changed.
#include "graph_image/ShownGraph.h"
#include "output/Export.h"

#include <csignal>
#include <filesystem>
#include <fstream>
#include <string>
#include <sys/resource.h>

namespace {

using Export = int (*)(int chart, const int *size, const char *fileName);

// Outside the fixture because the receiver is a function without captures, which could not reach a
// member. Messages are only appended, so a test clears it before it looks for new ones.
std::string diagnostics;

// Gives each test a visible chart, an empty folder of its own and the messages of the chart. The
// exports write into that folder only through names that the tests build from it.
class GraphExports : public testing::Test {
protected:
    GraphExports()
    {
        std::filesystem::create_directories(folder);
        QCnset(graph.Handle, QCP_nDEBUGOUTPUT, 1);
        QCreinitialize(graph.Handle);
        SetDebugOutput([](const char *text) { diagnostics += text; });
        // Comes last, so that neither an earlier test nor the initialization above leaves a
        // message behind.
        diagnostics.clear();
    }
    ~GraphExports() override
    {
        // The chart is a member and is destroyed only after this body. Taking the receiver away
        // first keeps whatever it still says out of the messages of the next test.
        SetDebugOutput(nullptr);
        QCnset(graph.Handle, QCP_nDEBUGOUTPUT, 0);
        std::filesystem::remove_all(folder);
    }
    // Returns what the export returns. A null name is passed on as a null pointer instead of being
    // joined to the folder, so that this refusal can be tested too.
    int Write(Export write, Extent size, const char *name) const
    {
        const int pair[] = {size.Width, size.Height};
        return write(graph.Handle, pair, name ? (folder / name).c_str() : nullptr);
    }
    bool IsFolderEmpty() const { return std::filesystem::is_empty(folder); }

    // The process number keeps test runs at the same time out of each other's folders, which
    // matters because the destructor removes everything in it.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("graph-exports-" + std::to_string(getpid()));
    const ShownGraph graph{{{10, 25, 40, 15}, {30, 5, 20, 45}}};
};

// A file that does not exist gives no bytes, just as an empty one does.
std::vector<unsigned char> ReadBytes(const std::filesystem::path &name)
{
    std::ifstream file(name, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

// The low byte comes first, as in metafiles and bitmaps. A file that is too short throws here
// instead of being read past its end.
int Word(const std::vector<unsigned char> &bytes, size_t at)
{
    return bytes.at(at) | bytes.at(at + 1) << 8;
}

} // namespace

// Calls every export just outside its limits. Each must return 0, give the right message or none,
// and leave no file behind.
TEST_F(GraphExports, RefuseSizesAndNames)
{
    const char *const dimension = "Illegal export dimension", *const aspect = "aspect ratio",
                      *const name = "Null pointer", *const bitmap = "bitmap dimensions", *const silent = "";
    // The sizes lie close to the limits: 1001 to 100 is slightly more than ten to one, and 31 is
    // one less than the 32 pixels that other tests export. With 2000000000 on both sides, the
    // number of pixels does not fit into 32 bits.
    struct Case {
        Export Write;
        Extent Size;
        const char *Name, *Said;
    } const cases[] = {
        {QCcopymetatofile, {0, 100}, "x", dimension},
        {QCcopymetatofile, {100, 1001}, "x", aspect},
        {QCcopymetatofile, {100, 100}, nullptr, name},
        {QCcopymetatofile, {-100, -100}, "x", dimension},
        {QCcopybitmaptofile, {2001, 300}, "x", bitmap},
        {QCcopybitmaptofile, {31, 300}, "x", bitmap},
        {QCcopybitmaptofile, {100, 1001}, "x", aspect},
        {QCcopybitmaptofile, {100, 100}, nullptr, name},
        {QCcopypngtofile, {15001, 15000}, "x", silent},
        {QCcopypngtofile, {100, 1001}, "x", silent},
        {QCcopypngtofile, {-5, -5}, "x", silent},
        {QCcopypngtofile, {100, 100}, nullptr, silent},
        {QCcopyjpegtofile, {31, 31}, "x", silent},
        {QCcopyjpegtofile, {2000000000, 2000000000}, "x", silent},
    };
    for (const Case &c : cases) {
        diagnostics.clear();
        EXPECT_EQ(Write(c.Write, c.Size, c.Name), 0) << c.Size.Width << " x " << c.Size.Height;
        // Searching for the words alone would not notice a message in the silent cases, so this
        // line also compares whether there is one at all.
        EXPECT_EQ(diagnostics.empty(), !*c.Said) << diagnostics;
        EXPECT_NE(diagnostics.find(c.Said), std::string::npos) << diagnostics;
    }
    EXPECT_TRUE(IsFolderEmpty());
}

TEST_F(GraphExports, FailWhereNothingCanBeDrawn)
{
    const ShownGraph::Values values = {{1, 2, 3}};
    const HostChart<BaseGrph> chart(QCSGRAPH, {400, 300}, false);
    chart.SetData(values, QCP_faXDATA);
    chart.SetData(values);
    // A zoom from 2 to 2 has no width, so nothing can be drawn while zooming is on. Turning it off
    // makes the same chart drawable again.
    const double same = 2;
    QCvset(chart.Handle, QCP_dZOOMXMIN, &same, 1);
    QCvset(chart.Handle, QCP_dZOOMXMAX, &same, 1);
    const int size[] = {400, 300};
    // The failing round has to come first, because the files of the other one stay in the folder
    // and it would no longer be empty.
    for (const bool isEmpty : {true, false}) {
        chart.Set({{QCP_nZOOMED, isEmpty}});
        EXPECT_EQ(QCresetimage(chart.Handle, 400, 300), !isEmpty);
        EXPECT_EQ(QCgetmeta(chart.Handle) == 0, isEmpty);
        for (const Export write : {QCcopypngtofile, QCcopyjpegtofile, QCcopybitmaptofile, QCcopymetatofile})
            EXPECT_EQ(write(chart.Handle, size, (folder / "picture").c_str()), !isEmpty);
        EXPECT_EQ(IsFolderEmpty(), isEmpty);
    }
}

TEST_F(GraphExports, WriteWholeFilesOfEveryFormat)
{
    // The size is in hundredths of a millimetre and the header has thousandths of an inch: 10000 /
    // 2.54 gives 3937, and 5000 / 2.54 gives 1968.5, cut to 1968.
    EXPECT_EQ(Write(QCcopymetatofile, {10000, 5000}, "a.wmf"), 1);
    const std::vector<unsigned char> metafile = ReadBytes(folder / "a.wmf");
    EXPECT_EQ(Word(metafile, 0), 0xCDD7);
    EXPECT_EQ(Word(metafile, 10), 3937);
    EXPECT_EQ(Word(metafile, 12), 1968);
    // The checksum combines the ten words before it by exclusive or. The two words of the key,
    // 0xCDD7 and 0x9AC6, together with 1000 units per inch make 0x54F9. Width and height are the
    // only other words that are not zero.
    EXPECT_EQ(Word(metafile, 20), 0x54F9 ^ 3937 ^ 1968);
    // The metafile proper follows the 22 bytes of the placeable header and states its own length
    // in words, so a file that was cut short does not match.
    EXPECT_EQ(size_t(Word(metafile, 28) | Word(metafile, 30) << 16) * 2, metafile.size() - 22);

    EXPECT_EQ(Write(QCcopybitmaptofile, {201, 100}, "a.bmp"), 1);
    const std::vector<unsigned char> bitmap = ReadBytes(folder / "a.bmp");
    EXPECT_EQ(Word(bitmap, 10), 54);
    // Rows of a bitmap are filled up to a multiple of four bytes: 201 pixels take 603 bytes and
    // therefore 604. An even multiple of four would not show a missing fill byte. The two headers
    // take 14 + 40 = 54 bytes.
    EXPECT_EQ(bitmap.size(), 54u + 604 * 100);

    const std::string png = "\x89PNG\r\n", jpg = "\xFF\xD8\xFF";
    // Both pictures are exactly ten to one with a side of 32 pixels, the extremes that are still
    // accepted.
    EXPECT_EQ(Write(QCcopypngtofile, {32, 320}, "a.png"), 1);
    EXPECT_EQ(Write(QCcopyjpegtofile, {320, 32}, "a.jpg"), 1);
    for (const auto &[name, start] : {std::pair("a.png", png), std::pair("a.jpg", jpg)}) {
        const std::vector<unsigned char> bytes = ReadBytes(folder / name);
        EXPECT_EQ(std::string(bytes.begin(), bytes.begin() + long(start.size())), start);
    }

    const int size[] = {300, 200};
    for (auto copy : {QCcopypngtohglobal, QCcopyjpegtohglobal}) {
        HGLOBAL block = 0;
        // The result counts the bytes of the picture, while the block is at least as large as the
        // plain pixels, here 180000 bytes. The caller owns the block and frees it.
        const int bytes = copy(graph.Handle, size, &block);
        EXPECT_GT(bytes, 1000);
        EXPECT_GE(GlobalSize(block), size_t(300 * 200 * 3)) << "hosts count on it";
        GlobalFree(block);
    }

    // A tiny picture takes more room than its pixels.
    const int tiny[] = {32, 32};
    HGLOBAL block = 0;
    const int bytes = QCcopyjpegtohglobal(graph.Handle, tiny, &block);
    // Keeps the index bytes - 2 below from going negative when the export fails.
    ASSERT_GT(bytes, 2);
    const auto *jpeg = static_cast<const unsigned char *>(GlobalLock(block));
    // A JPEG ends with the bytes FF D9. Finding them at the very end shows that the data were not
    // cut to the 3072 bytes of the pixels.
    EXPECT_TRUE(jpeg[bytes - 2] == 0xFF && jpeg[bytes - 1] == 0xD9) << "its end mark";
    GlobalFree(block);
}

// A disk without room, and a name that cannot be written: the file that was there stays.
TEST_F(GraphExports, LeaveNothingHalfWritten)
{
    ASSERT_EQ(Write(QCcopypngtofile, {100, 100}, "kept"), 1);
    const std::vector<unsigned char> before = ReadBytes(folder / "kept");

    struct rlimit limit;
    getrlimit(RLIMIT_FSIZE, &limit);
    // Only the soft limit becomes 500 bytes. The hard one stays, since a process without
    // privileges could not raise it again afterwards.
    const struct rlimit full = {500, limit.rlim_max};
    // Going over the limit sends a signal that ends the process by default. Ignored, it lets the
    // write fail with an error instead, so this must be done before the limit is set and undone
    // after it is lifted.
    const auto handler = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    for (Export write : {QCcopymetatofile, QCcopybitmaptofile, QCcopyjpegtofile, QCcopypngtofile}) {
        diagnostics.clear();
        EXPECT_EQ(Write(write, {400, 300}, "kept"), 0);
        EXPECT_NE(diagnostics.find("Error writing"), std::string::npos) << diagnostics;
    }
    setrlimit(RLIMIT_FSIZE, &limit);
    std::signal(SIGXFSZ, handler);

    // The folder "missing" does not exist, so this fails on opening. The messages of the last
    // round are still there, which is why another wording is looked for.
    EXPECT_EQ(Write(QCcopypngtofile, {400, 300}, "missing/x"), 0);
    EXPECT_NE(diagnostics.find("attempting to open"), std::string::npos) << diagnostics;
    EXPECT_TRUE(diagnostics.ends_with('\n')) << diagnostics;
    EXPECT_TRUE(ReadBytes(folder / "kept") == before);
    // Counts the entries of the folder: only "kept" may be there, whatever the failed exports
    // wrote on their way.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1) << "no temporary files";
    EXPECT_EQ(Write(QCcopypngtofile, {400, 300}, "kept"), 1) << "the chart is still usable";
}

// The image that a chart has, with its size, layers and hot spots, whoever can see it.
TEST_F(GraphExports, LeaveTheImageAsItWas)
{
    struct Case {
        const char *Name;
        Extent Window, Image;
        bool IsHidden;
    } const cases[] = {{"shown", {400, 300}, {}, false},
                       {"hidden", {400, 300}, {}, true},
                       {"of another size than its window", {400, 300}, {500, 260}, false},
                       {"in a tiny window", {60, 55}, {}, false},
                       {"without a window", {}, {420, 310}, false}};
    for (const Case &c : cases) {
        SCOPED_TRACE(c.Name);
        const ShownGraph chart({{10, 25, 40, 15}}, c.Window);
        chart.Set({{QCP_nPOINTHOTSPOTS, 1}});
        if (c.IsHidden)
            ShowWindow(chart.Handle, SW_HIDE);
        QCresetimage(chart.Handle, c.Image.Width, c.Image.Height);
        // Puts the image size, the corners of the data hot spots and all bytes of the picture into
        // one list, so that a single comparison notices a change in any of them.
        const auto look = [&] {
            std::vector<int> seen = {chart.Chart().ImageSize.Width, chart.Chart().ImageSize.Height};
            for (const HotSpot &spot : chart.HotSpots(DataSpots, HotSpotDataPoint))
                seen.insert(seen.end(), {spot.left, spot.top});
            const auto picture = MetaFileBits(QCgetmeta(chart.Handle));
            seen.insert(seen.end(), picture.begin(), picture.end());
            return seen;
        };
        const std::vector<int> before = look();
        const std::string name = folder / "x";
        // One size is wide and the other tall, and neither is the size of an image above, so a
        // size left over from an export would be noticed.
        for (const Extent size : {Extent{1600, 200}, Extent{90, 500}}) {
            const int pair[] = {size.Width, size.Height};
            EXPECT_EQ(QCcopypngtofile(chart.Handle, pair, name.c_str()), 1);
            EXPECT_TRUE(look() == before);
            EXPECT_EQ(QCcopymetatofile(chart.Handle, pair, name.c_str()), 1);
            EXPECT_TRUE(look() == before);
            const HDC printer = CreateDCA(nullptr, "PDF", name.c_str(), nullptr);
            EXPECT_EQ(QCprintgraph(chart.Handle, printer, size.Width, size.Height, 0), 1);
            // Closed before the comparison, so that it covers the whole life of the print job.
            DeleteDC(printer);
            EXPECT_TRUE(look() == before);
        }
        // Only these layers are drawn anew and the rest is taken from what the chart has kept.
        // Layers left in the size of an export would therefore appear in the picture here.
        chart.Chart().ResetImage(ImageAction::LegendAndData, c.Image);
        EXPECT_TRUE(look() == before) << "a quick update has the other layers";
    }
}

// Of the height of a metafile, in its own units.
double LargestText(const std::vector<unsigned char> &metafile)
{
    // The window extent has its height before its width, and a font starts with its height, so for
    // both records the first parameter is the one needed.
    constexpr int setExtent = 0x020C, makeFont = 0x02FB;
    int height = 1, largest = 0;
    // The records start after the placeable header of 22 bytes and the metafile header of 18.
    // Eight bytes must be left for a head and one parameter, and a size of 0 counts as 1 so that
    // the loop always moves on.
    for (size_t at = 40; at + 8 <= metafile.size(); at += 2 * size_t(std::max(Word(metafile, at), 1))) {
        // Font heights may be negative, which says that they measure the characters and not the
        // line. Hence the conversion to a signed number, and the absolute value below.
        const int record = Word(metafile, at + 4), value = int16_t(Word(metafile, at + 6));
        if (record == setExtent)
            height = value;
        else if (record == makeFont)
            largest = std::max(largest, std::abs(value));
    }
    return double(largest) / height;
}

// Fixed fonts have a size in pixels, which metafiles do not have.
TEST_F(GraphExports, ShowFixedFontsInReadableSizes)
{
    graph.Set({{QCP_nFIXEDFONT, 1}});
    // The first round uses the image as the chart made it, the second one an image of a size that
    // was asked for.
    for (const Extent picture : {Extent{}, Extent{400, 300}}) {
        if (picture.Width)
            QCresetimage(graph.Handle, picture.Width, picture.Height);
        for (const int dotsPerInch : {0, 96, 300}) {
            graph.Set({{QCP_nEXPORTDPIX, dotsPerInch}, {QCP_nEXPORTDPIY, dotsPerInch}});
            EXPECT_EQ(Write(QCcopymetatofile, {10160, 7620}, "a.wmf"), 1); // 4 x 3 inches
            const double title = LargestText(ReadBytes(folder / "a.wmf"));
            // Of a height of 3 inches this is between 0.15 and 0.3 inches, whatever resolution is
            // set.
            EXPECT_TRUE(title > 0.05 && title < 0.1)
                << title << " with " << dotsPerInch << " dots, " << picture.Width;
        }
    }
}

// What the export dialog hands over.
TEST_F(GraphExports, FollowTheChoice)
{
    // Each call writes over the same file and returns its bytes, so the result has to be used or
    // kept before the file is needed again.
    const auto write = [this](ExportFormat format, ExportSizeUnit unit, float width, float height) {
        const std::string name = folder / "x";
        EXPECT_TRUE(ExportAs(graph.Chart(), {format, ExportDestination::File, unit, width, height, name}));
        return ReadBytes(name);
    };
    // Lengths with a unit are converted: 50.8 mm and 144 points are both 2 inches. Without a unit
    // only the proportions are given and the scale varies: 3 becomes 3 / 2.54 = 1.181 inches, but
    // 999 becomes 999 / 254 = 3.933.
    const struct {
        ExportSizeUnit Unit;
        float Width, Height;
        double InchWidth, InchHeight;
    } cases[] = {{ExportSizeUnit::Inches, 3, 2, 3, 2},
                 {ExportSizeUnit::Millimetres, 50.8f, 25.4f, 2, 1},
                 {ExportSizeUnit::Points, 144, 72, 2, 1},
                 {ExportSizeUnit::None, 3, 2, 1.181, 0.787},
                 {ExportSizeUnit::None, 999, 9990, 3.933, 39.33}}; // too large for the customary units
    for (const auto &c : cases) {
        const std::vector<unsigned char> file = write(ExportFormat::Metafile, c.Unit, c.Width, c.Height);
        // Read from the file because it is not the same for all sizes: with 1000 units per inch,
        // 39.33 inches would be 39330 and exceed the 32767 of a signed word.
        const double unitsPerInch = Word(file, 14);
        EXPECT_NEAR(Word(file, 10) / unitsPerInch, c.InchWidth, 0.003);
        EXPECT_NEAR(Word(file, 12) / unitsPerInch, c.InchHeight, 0.003);
    }
    EXPECT_EQ(Word(write(ExportFormat::Bmp, ExportSizeUnit::Inches, 64, 48), 18), 64) << "always pixels";

    // Over a painted background the chart has no colour of its own; on paper it is white.
    graph.Set({{QCP_nBITMAPGRADIENTSTYLES, 1}, {QCP_nDESKBACK, 1}, {QCP_nDESKFORE, 0xFFFFFF}});
    // A copy, so that it keeps the colours from before the export while the chart may change its
    // own for the paper.
    const ColorSet before = graph.Chart().WorkingColors;
    write(ExportFormat::Metafile, ExportSizeUnit::Inches, 3, 2);
    EXPECT_EQ(graph.Chart().WorkingColors.DeskBackColor, before.DeskBackColor);
    EXPECT_EQ(graph.Chart().WorkingColors.DeskForeColor, before.DeskForeColor);
    // A size of 0 by 0 has no proportions to scale, so the export has to refuse it.
    EXPECT_FALSE(ExportAs(graph.Chart(), {ExportFormat::Metafile, ExportDestination::File,
                                          ExportSizeUnit::None, 0, 0, (folder / "y").string()}));
}
