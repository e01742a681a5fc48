// A server at random: threads that share charts, worker processes forked in between, files of every kind, and
// allocations that fail. What is drawn does not matter; nothing may crash, hang or call a failure a success.
//
// STRESS_ROUNDS sets how long it goes on, STRESS_SEED where it begins.
#include "Allocations.h"
#include "ServerChart.h"
#include "Worker.h"
#include "support/ClosedStreams.h"
#include "support/ForeignState.h"

#include <fcntl.h>
#include <sys/stat.h>

#include <array>
#include <atomic>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

namespace {

// The same seed gives the same sequence, so the choices of a single thread can be repeated. A
// count has to be above 0, as it is a divisor.
class Dice {
public:
    explicit Dice(unsigned seed) : engine(seed) {}
    int Below(int count) { return int(engine() % unsigned(count)); }
    template <typename List> const auto &Of(const List &list)
    {
        // A reference into the list, which therefore must not be empty and has to outlive its use.
        return list[size_t(Below(int(std::size(list))))];
    }

private:
    std::mt19937 engine;
};

int Setting(const char *variable, int usual)
{
    const char *const text = std::getenv(variable);
    return text ? std::atoi(text) : usual;
}

unsigned Seed()
{
    return unsigned(Setting("STRESS_SEED", 1));
}

constexpr int Types[] = {QCGRAPH, QCSGRAPH, QCPGRAPH, QCPIECHART, QCSGRAPH3D};

// What a file name may lead to.
class Files {
public:
    explicit Files(unsigned seed)
    {
        std::string name = std::filesystem::temp_directory_path() / "qcgrpcs-XXXXXX";
        folder = mkdtemp(name.data());
        const int chart = MakeSampleChart(), size[] = {60, 50};
        QCsavetofile(chart, Name("chart").c_str());
        QCcopypngtofile(chart, size, Name("picture").c_str());
        QCdestroy(chart);
        std::ofstream(Name("noise")) << std::string(5000, '\x9A');
        std::ofstream(Name("empty"));
        mkfifo(Name("pipe").c_str(), 0600);
        // The first link leads to a name that does not exist, the second to itself, so opening
        // either for reading fails.
        std::filesystem::create_symlink("nowhere", Name("dangling"));
        std::filesystem::create_symlink("loop", Name("loop"));
        // The last two have not been made above: nothing is called missing, and the dot is the
        // folder itself.
        for (const char *own :
             {"chart", "picture", "noise", "empty", "pipe", "dangling", "loop", "missing", "."})
            Names.push_back(Name(own));
        // Reading zero never ends and full refuses what is written; these names go in as they are,
        // without the folder in front.
        for (const char *others : {"/dev/zero", "/dev/full", "/proc/self/maps", "/proc/self/mem", "", "/"})
            Names.push_back(others);
        Dice dice(seed);
        for (size_t i = 0; i < 40; ++i)
            StoreForeignChart(Types[i % std::size(Types)], dice);
    }
    ~Files() { std::filesystem::remove_all(folder); }

    const char *Any(Dice &dice) const { return dice.Of(Names).c_str(); }
    std::string Name(const char *file) const { return folder / file; }

    std::vector<std::string> Names;
    std::vector<std::string> ForeignCharts; // of strangers who know how charts are stored

private:
    // Stores a fresh chart, alters the stored bytes and writes them behind a header, as a file
    // that LoadForeignChart gives to the library.
    void StoreForeignChart(int type, Dice &dice)
    {
        const RECT place = {0, 0, 400, 300};
        const int chart = QCcreate(type, 0, &place, 0, 1);
        HGLOBAL block = 0;
        unsigned size = 0;
        QCstore(chart, &block, &size);
        const auto *const first = static_cast<const unsigned char *>(GlobalLock(block));
        Bytes state(first, first + size);
        GlobalFree(block);
        const auto below = [&dice](int count) { return dice.Below(count); };
        for (int i = 0; i < 3; ++i)
            foreign::LengthenText(state, below);
        // The counts come from the chart that was stored, so it has to live until here.
        if (dice.Below(2))
            foreign::ChangeCounts(state, QCnget(chart, QCP_nSUBSETS), QCnget(chart, QCP_nPOINTS), below);
        QCdestroy(chart);
        // The eight words not named here are 0, and the state begins at byte 44 of the file.
        const std::uint32_t header[11] = {3, std::uint32_t(type), std::uint32_t(state.size())};
        ForeignCharts.push_back(Name("foreign") + std::to_string(ForeignCharts.size()));
        std::ofstream(ForeignCharts.back(), std::ios::binary)
            .write(reinterpret_cast<const char *>(header), sizeof header)
            .write(reinterpret_cast<const char *>(state.data()), std::streamsize(state.size()));
    }

    std::filesystem::path folder;
};

// Made at the first call and removed at normal exit. The fixture calls it early, before its
// threads run or allocations fail.
const Files &AllFiles()
{
    static const Files files(Seed());
    return files;
}

// Deeds take no memory of their own, so that only the library hears of its end.

constexpr int Sizes[][2] = {{400, 300}, {150, 100}, {0, 0}, {1000, 100}, {-5, 70000}};
// Handles that all threads use, 0 where there is no chart. A deed works on a number read
// beforehand, so another thread may destroy that chart meanwhile.
std::array<std::atomic<int>, 4> charts;

void Create(Dice &dice, int)
{
    const RECT place = {0, 0, 400, 300};
    const int chart = QCcreate(dice.Of(Types), 0, &place, 0, 1);
    // The exchange hands each old chart to one thread only, so none is destroyed twice. A failed
    // creation leaves 0 in the slot.
    QCdestroy(charts[size_t(dice.Below(int(charts.size())))].exchange(chart));
}

void SetNumber(Dice &dice, int chart)
{
    constexpr unsigned first = QCP_nOBJECTTYPE, count = 2000;
    const unsigned property = first + unsigned(dice.Below(count));
    // Four times in five this is a small value from 0 to 3, otherwise anything below 16777216.
    if (property != QCP_nDEBUGOUTPUT)
        QCnset(chart, property, dice.Below(5) ? dice.Below(4) : dice.Below(1 << 24));
}

void SetData(Dice &dice, int chart)
{
    std::array<float, 600> values;
    for (float &value : values)
        value = float(dice.Below(1000));
    // SetNumber may have left a huge number of points; going down to one first keeps the new
    // subsets from multiplying it.
    QCnset(chart, QCP_nPOINTS, 1);
    QCnset(chart, QCP_nSUBSETS, 1 + dice.Below(6));
    // At most 6 subsets of 100 points, which is what the 600 values suffice for.
    QCnset(chart, QCP_nPOINTS, 1 + dice.Below(100));
    for (const unsigned data : {QCP_faYDATA, QCP_faXDATA, QCP_faZDATA})
        QCvset(chart, data, values.data(), int(values.size()));
    QCvset(chart, QCP_szaPOINTLABELS, "one\ttwo\t\xC3\xA4\xE7\xA7\x8B", 3);
}

void SetPicture(Dice &dice, int chart)
{
    QCnset(chart, QCP_nBITMAPGRADIENTSTYLES, 1);
    QCnset(chart, QCP_nDESKBMPSTYLE, dice.Below(11));
    QCszset(chart, QCP_szDESKBMPFILE, AllFiles().Any(dice));
}

void Build(Dice &dice, int chart)
{
    QCreinitialize(chart);
    const auto &size = dice.Of(Sizes);
    QCresetimage(chart, size[0], size[1]);
}

void ExportToMemory(Dice &dice, int chart)
{
    HGLOBAL block = 0;
    const int count =
        (dice.Below(2) ? QCcopypngtohglobal : QCcopyjpegtohglobal)(chart, dice.Of(Sizes), &block);
    // Both or neither: a length without a block, or a block without a length, ends the test.
    if ((count > 0) != (block != 0))
        std::abort();
    GlobalFree(block);
}

void ExportToFile(Dice &dice, int chart)
{
    const char *const name = AllFiles().Any(dice);
    struct stat status;
    if (stat(name, &status) == 0 && S_ISFIFO(status.st_mode))
        return; // somebody has to read there
    const auto write =
        dice.Of(std::array{QCcopypngtofile, QCcopyjpegtofile, QCcopybitmaptofile, QCcopymetatofile});
    // Writing to /dev/full fails for want of space, so a success there is a false report.
    if (write(chart, dice.Of(Sizes), name) && std::strcmp(name, "/dev/full") == 0)
        std::abort();
}

void StoreAndLoad(Dice &dice, int chart)
{
    HGLOBAL block = 0;
    unsigned size = 0;
    // The slot that takes the state may hold a chart of another type, the same chart or none.
    if (QCstore(chart, &block, &size))
        QCload(dice.Of(charts), &block);
    GlobalFree(block);
}

void LoadFile(Dice &dice, int chart)
{
    QCloadfromfile(chart, AllFiles().Any(dice));
}

void LoadForeignChart(Dice &dice, int chart)
{
    QCloadfromfile(chart, dice.Of(AllFiles().ForeignCharts).c_str());
}

void ChangeResources(Dice &dice, int)
{
    QCchangeresources(AllFiles().Any(dice), 0, 0);
    QCchangeresources(nullptr, 0, 0);
}

void Reset(Dice &, int chart)
{
    QCreset(chart);
}

void DoSomething(Dice &dice)
{
    // Repeats are weights: SetNumber has 4 of the 17 places. Being constant, the table costs no
    // allocation.
    constexpr std::array deeds = {
        Create,       SetNumber, SetNumber,      SetNumber,       SetNumber,       SetData,
        Build,        Build,     ExportToMemory, ExportToMemory,  ExportToFile,    SetPicture,
        StoreAndLoad, LoadFile,  Reset,          ChangeResources, LoadForeignChart};
    dice.Of(deeds)(dice, dice.Of(charts));
}

class RandomServer : public testing::Test {
protected:
    RandomServer()
    {
        AllFiles();
        Dice dice(seed);
        for (int i = 0; i < 20; ++i)
            Create(dice, 0);
    }
    ~RandomServer() override
    {
        for (std::atomic<int> &chart : charts)
            QCdestroy(chart.exchange(0));
    }

    const unsigned seed = Seed();
    const int rounds = Setting("STRESS_ROUNDS", 400);
};

TEST_F(RandomServer, ThreadsAndWorkersShareCharts)
{
    std::atomic<int> running = 3;
    std::vector<std::thread> threads;
    for (unsigned i = 0; i < 3; ++i) {
        threads.emplace_back([&, i] {
            // With seed 1 the threads get 100 to 102 and the workers 111 and up, so no two start
            // from the same number.
            Dice dice(seed * 100 + i);
            for (int round = 0; round < rounds; ++round)
                DoSomething(dice);
            --running;
        });
    }
    const auto wait = [&threads] {
        for (std::thread &thread : threads) {
            if (thread.joinable())
                thread.join();
        }
    };
    // In this case running is 0 before the first fork, and exactly ten workers follow.
    if (!ForksAmidThreads)
        wait();
    for (unsigned worker = 1; worker <= 10 || running > 0; ++worker) {
        const int result = InWorker([&] {
            Dice dice(seed * 100 + 10 + worker);
            for (int i = 0; i < 20; ++i)
                DoSomething(dice);
            // After its deeds the worker still has to draw a picture of its own; 7 says that it
            // got this far.
            return DrawChart().size() > 1000 ? 7 : 1;
        });
        EXPECT_EQ(result, 7) << "worker " << worker;
    }
    wait();
}

// Other threads of a daemon go on writing to its closed output.
TEST_F(RandomServer, DaemonsKeepTheirFilesClean)
{
#ifdef __SANITIZE_ADDRESS__
    GTEST_SKIP() << "the sanitizer opens pipes of its own under the free numbers";
#endif
    const Bytes expected = DrawChart();
    const std::string name = AllFiles().Name("of a daemon");
    const int result = InWorker([&] {
        std::atomic<bool> isOver = false;
        const ClosedStreams daemon;
        std::thread messages([&isOver] {
            while (!isOver) {
                // Four bytes written mean that something was opened under one of these numbers and
                // now has a stray message in it.
                for (const int stream : {STDOUT_FILENO, STDERR_FILENO})
                    if (write(stream, "lost", 4) == 4)
                        std::abort();
            }
        });
        const int chart = MakeSampleChart(), size[] = {500, 300};
        Dice dice(seed);
        bool isClean = true;
        for (int round = 0; round < rounds / 10 && isClean; ++round) {
            DoSomething(dice);
            const ClosedStreams again; // what the library has put there is gone, too
            const bool isSaved = QCcopypngtofile(chart, size, name.c_str());
            std::ifstream file(name, std::ios::binary);
            isClean = isSaved && Bytes(std::istreambuf_iterator<char>(file), {}) == expected;
        }
        // The thread ends only by this, so it has to come before the join.
        isOver = true;
        messages.join();
        return isClean ? 7 : 1;
    });
    EXPECT_EQ(result, 7);
}

#ifdef QC_ALLOCATIONS_CAN_FAIL
TEST_F(RandomServer, MemoryRunsOut)
{
    const Bytes expected = DrawChart();
    Dice dice(seed);
    for (int round = 0; round < 5 * rounds; ++round) {
        // Half of the rounds aim at the first 30 allocations, the others at the first 3000, to hit
        // deeds both early and late.
        allocationsLeft = dice.Below(dice.Below(2) ? 30 : 3000);
        DoSomething(dice);
        // A deed may end before its failure was due; the rest of the count must not reach what
        // comes after it.
        allocationsLeft = NoneFails;
    }
    EXPECT_EQ(DrawChart(), expected);
}
#endif

} // namespace
