// Numbers, streams, files, memory blocks and resources that every chart relies on.
#include "platform/framework/Archive.h"
#include "platform/kernel/Files.h"
#include "platform/kernel/Handles.h"
#include "platform/kernel/Numbers.h"
#include "platform/kernel/Region.h"
#include "platform/kernel/Resources.h"
#include "platform/user/DialogTemplate.h"
#include "qccodes.h"

#include <gtest/gtest.h>

#include <fcntl.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <cmath>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <thread>

namespace {

using Bytes = std::vector<unsigned char>;

// Gives each test an empty directory of its own and removes it with all its contents afterwards,
// also when an assertion ended the test early. Two aliases let files and resources use it as
// separate suites.
class Folder : public testing::Test {
protected:
    Folder()
    {
        // mkdtemp writes the final name over the six X in place, so it needs a string that may be
        // changed.
        std::string name = std::filesystem::temp_directory_path() / "qcgrpcs-XXXXXX";
        Path = mkdtemp(name.data());
    }
    ~Folder() override { std::filesystem::remove_all(Path); }

    std::filesystem::path Path;
};
using Files = Folder;
using Resources = Folder;

Bytes BytesOf(const std::string &text)
{
    return Bytes(text.begin(), text.end());
}

TEST(Numbers, FormatAsHostsExpect)
{
    // The value is a double even for %02d, so it has to be converted before it is formatted. The
    // width counts the sign: -2.25 in %06.1f gives "-002.2". A format without a complete
    // conversion comes out as it stands.
    const struct {
        const char *Format;
        double Value;
        const char *Text;
    } cases[] = {
        {"%.2f", 3.14159, "3.14"},
        {"%.0f", 2.5, "2"}, // halves go to the even neighbour
        {"%.0f", 1e22, "10000000000000000000000"},
        {"%03.0f", 7, "007"},
        {"%06.1f", -2.25, "-002.2"},
        {"%f", 0.1, "0.100000"},
        {"%g", 0.0001, "0.0001"},
        {"%g", 1234567, "1.23457e+06"},
        {"%.15g", 0.1, "0.1"},
        {"%02d", 5, "05"},
        {"%.1e", 12345, "1.2e+04"},
        {"$%.1f k", 1.25, "$1.2 k"},
        {"%", 1, "%"},
        {"%.2", 1, "%.2"},
        {"no number", 1, "no number"},
    };
    for (const auto &c : cases)
        EXPECT_EQ(FormatNumber(c.Format, c.Value), c.Text) << c.Format;
    // One sign, the 309 digits of 1e308, the point and 400 decimals make 711 characters, none of
    // which may be cut off.
    EXPECT_EQ(FormatFixed(-1e308, 400).size(), 1 + 309 + 1 + 400u);
}

TEST(Numbers, ReadWhatStandsAtTheBeginning)
{
    // Blanks and one sign may precede the number, and reading ends at the first character that
    // does not fit. ParseInt therefore stops at the "e" and gets 1 from "1e3", where ParseDouble
    // gets 1000. Whole numbers out of range stop at the nearest limit, and a text without a number
    // is 0.
    const struct {
        const char *Text;
        double Real;
        int Whole;
    } cases[] = {
        {" \t+12.5 apples", 12.5, 12},
        {"-3,5", -3, -3},
        {".5", 0.5, 0},
        {"1e3", 1000, 1},
        {"", 0, 0},
        {"+-1", 0, 0},
        {"- 1", 0, 0},
        {"nan", 0, 0},
        {"-99999999999", -99999999999.0, INT32_MIN},
        {"99999999999", 99999999999.0, INT32_MAX},
        {"1e999", HUGE_VAL, 1},
        {"1e-999", 0, 1},
    };
    for (const auto &c : cases) {
        EXPECT_EQ(ParseDouble(c.Text), c.Real) << c.Text;
        EXPECT_EQ(ParseInt(c.Text), c.Whole) << c.Text;
    }
}

TEST(ArchiveTest, TextsAndCountsHaveTheirPrefix)
{
    // Lengths up to 254 take one byte. From 255 on, 0xFF announces two bytes, low one first; from
    // 0xFFFE on, 0xFFFF in their place announces four more. So 70000, which is 0x11170, is written
    // as FF, FF FF, 70 11 01 00.
    const struct {
        size_t Length;
        Bytes Prefix;
    } cases[] = {
        {0, {0}},
        {254, {254}},
        {255, {0xFF, 255, 0}},
        {0xFFFD, {0xFF, 0xFD, 0xFF}},
        {0xFFFE, {0xFF, 0xFF, 0xFF, 0xFE, 0xFF, 0, 0}},
        {70000, {0xFF, 0xFF, 0xFF, 0x70, 0x11, 1, 0}},
    };
    for (const auto &c : cases) {
        std::string text(c.Length, 'x');
        Archive stored;
        stored.Exchange(text);
        // Has to hold before the prefix is cut out, or the range could reach beyond the end of the
        // bytes.
        ASSERT_EQ(stored.Bytes().size(), c.Prefix.size() + c.Length);
        EXPECT_EQ(Bytes(stored.Bytes().begin(), stored.Bytes().begin() + ptrdiff_t(c.Prefix.size())),
                  c.Prefix);

        std::string loaded;
        // Exchange works both ways: an archive made from bytes loads into its argument, one made
        // without them stores it.
        Archive source(stored.Bytes());
        source.Exchange(loaded);
        EXPECT_EQ(loaded, text);
    }
    Archive counts;
    // Counts have a prefix of their own: 0xFFFE still fits into two bytes, and only 0xFFFF is the
    // mark for four more. Texts already change to the long form at 0xFFFE.
    counts.WriteCount(0xFFFE);
    counts.WriteCount(0xFFFF);
    EXPECT_EQ(counts.Bytes(), (Bytes{0xFE, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0, 0}));
    Archive source(counts.Bytes());
    EXPECT_EQ(source.ReadCount(), 0xFFFEu);
    EXPECT_EQ(source.ReadCount(), 0xFFFFu);
}

TEST(ArchiveTest, DataThatEndEarlyAreRefusedAtEveryCut)
{
    Archive stored;
    int32_t whole = 4026;
    double real = 1.5;
    std::string text(300, 'x');
    stored.Exchange(whole);
    stored.Exchange(text);
    stored.Exchange(real);
    // The full length is left out, since that is the one at which loading succeeds. The cuts fall
    // into the numbers, the text and its prefix alike.
    for (size_t length = 0; length < stored.Bytes().size(); ++length) {
        Archive source(std::span(stored.Bytes()).first(length));
        EXPECT_THROW(
            {
                source.Exchange(whole);
                source.Exchange(text);
                source.Exchange(real);
            },
            ArchiveException)
            << length;
    }
    // The prefix announces 0xFFFFFFFF characters and one follows. The length has to be checked
    // against what is left, as a failed allocation would throw something other than
    // ArchiveException.
    const Bytes hugeText = {0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 'x'};
    Archive source(hugeText);
    EXPECT_THROW(source.Exchange(text), ArchiveException);
}

TEST(Handles, AreUsedAgainWhenAllOthersHaveBeen)
{
    constexpr int first = 1000, last = 1999, count = last - first + 1;
    HandleNumbers numbers(first, last);
    // This number is not given back, so 999 are left to go round, and it must not turn up again.
    const int32_t kept = numbers.Take();
    std::vector<int> uses(count);
    // 5000 takes from 999 numbers make about five rounds. The 0 in "before" lies outside the range
    // and so matches no number in the first step.
    for (int32_t before = 0, i = 0; i < 5 * count; ++i) {
        const int32_t number = numbers.Take();
        ASSERT_TRUE(number >= first && number <= last && number != kept && number != before) << number;
        ++uses[size_t(number - first)];
        numbers.GiveBack(number);
        before = number;
        // Skips the slot of the first number, which "kept" holds and whose count stays 0. A spread
        // of at most 1 means that no number comes again before all other free ones have had their
        // turn.
        const auto [least, most] = std::minmax_element(uses.begin() + 1, uses.end());
        ASSERT_LE(*most - *least, 1);
    }
}

TEST(GlobalMemory, BlocksAreKnownByTheirHandleOnly)
{
    const HGLOBAL block = GlobalAlloc(GMEM_MOVEABLE | GMEM_ZEROINIT, 1000);
    // Handles lie above the range of 16 bits; the check also catches the 0 of a failed allocation.
    ASSERT_GE(block, 65536);
    EXPECT_EQ(GlobalSize(block), 1000u);
    auto *bytes = static_cast<char *>(GlobalLock(block));
    EXPECT_EQ(std::count(bytes, bytes + 1000, 0), 1000);
    // GlobalFree returns 0 when it succeeds and the handle itself when it fails, as the loop below
    // expects for handles that name no block.
    EXPECT_EQ(GlobalFree(block), 0);
    for (const HGLOBAL stale : {block, 0, block + 1, -1}) {
        EXPECT_EQ(GlobalLock(stale), nullptr);
        EXPECT_EQ(GlobalSize(stale), 0u);
        EXPECT_EQ(GlobalFree(stale), stale);
    }
    // A size that cannot be had gives the handle 0, not an exception.
    EXPECT_EQ(GlobalAlloc(GMEM_MOVEABLE, SIZE_MAX / 2), 0);
}

TEST_F(Files, AreReplacedAsAWhole)
{
    const std::string name = Path / "chart.state", link = Path / "link";
    ASSERT_TRUE(WriteFile(name, BytesOf("first")));
    // These rights differ from what a new file commonly gets, so the check at the end notices a
    // replacement that does not take them over.
    chmod(name.c_str(), 0640);
    std::filesystem::create_symlink("chart.state", link);
    // Written through the link, the text has to reach the file behind it. Putting a new file in
    // place of the name given would destroy the link.
    ASSERT_TRUE(WriteFile(link, BytesOf("second")));
    EXPECT_TRUE(std::filesystem::is_symlink(link));

    Bytes read;
    ASSERT_TRUE(ReadFile(name, read));
    EXPECT_EQ(read, BytesOf("second"));
    struct stat status;
    ASSERT_EQ(stat(name.c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 07777, 0640u);
}

// Also one with two names, which is written over because it cannot be replaced.
TEST_F(Files, AWriteThatFailsLeavesTheFileAsItWas)
{
    const std::string name = Path / "chart.state", first = Path / "first", second = Path / "second";
    ASSERT_TRUE(WriteFile(name, BytesOf("kept")));
    ASSERT_TRUE(WriteFile(first, BytesOf("kept, too")));
    std::filesystem::create_hard_link(first, second);
    // A limit on the size of files stands for a disk that fills up on the way.
    std::signal(SIGXFSZ, SIG_IGN);
    // With SIGXFSZ ignored, a write beyond the limit fails with an error; otherwise the signal
    // would end the process.
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit goes down. The hard one stays, so the old value can be set again without
    // special rights.
    const rlimit small = {1000, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    // The second write runs only if the first has failed, so "written" is false just when both
    // did. 5000 bytes exceed the limit of 1000 each time.
    const bool written = WriteFile(name, Bytes(5000)) || WriteFile(first, Bytes(5000));
    // The limit is lifted before anything is checked, so that it does not hit what the test
    // program itself writes.
    setrlimit(RLIMIT_FSIZE, &before);

    EXPECT_FALSE(written);
    Bytes read;
    ASSERT_TRUE(ReadFile(name, read));
    EXPECT_EQ(read, BytesOf("kept"));
    ASSERT_TRUE(ReadFile(second, read));
    EXPECT_EQ(read, BytesOf("kept, too"));
    // The three are chart.state and the two names of the other file; a temporary file left over
    // would be a fourth.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(Path), {}), 3) << "something was left behind";

    // Each write to /dev/full fails as on a full disk. The device must still be there afterwards,
    // since a write that replaces its target would put a plain file in its place.
    EXPECT_FALSE(WriteFile("/dev/full", Bytes(10)));
    EXPECT_TRUE(std::filesystem::is_character_file("/dev/full"));
    EXPECT_FALSE(WriteFile(Path, Bytes(10)));
    EXPECT_FALSE(WriteFile(Path / "none" / "x", Bytes(10)));
    EXPECT_FALSE(ReadFile(Path, read));
    EXPECT_FALSE(ReadFile(Path / "none", read));
}

// Messages of a daemon that has closed its standard streams must not get into files.
TEST_F(Files, LeaveTheStandardStreamsAlone)
{
    const std::string name = Path / "pipe";
    ASSERT_EQ(mkfifo(name.c_str(), 0600), 0);
    // The reader is opened first and without blocking: it need not wait for a writer, and the
    // writer then finds the other end open. A copy of the error stream is kept to restore it
    // later.
    const int reader = open(name.c_str(), O_RDONLY | O_NONBLOCK), kept = dup(STDERR_FILENO);
    const Bytes bytes(200'000); // more than a pipe holds
    // Frees descriptor 2, the lowest number free if the other standard streams are open, so the
    // next file opened would get it. WriteFile must not go on working with that number.
    close(STDERR_FILENO);
    std::thread writer([&] { EXPECT_TRUE(WriteFile(name, bytes)); });
    const char message[] = "message";
    size_t length = 0;
    bool isLost = true;
    for (std::array<char, 4096> part; length < bytes.size();) {
        // Runs while the writer is still at work, as the pipe cannot take all bytes at once. Were
        // the pipe open as descriptor 2, the message would go into it; a single write that
        // succeeds makes isLost false for good.
        isLost &= write(STDERR_FILENO, message, sizeof message) < 0;
        // An empty pipe makes read return -1, which counts as 0 bytes, and the loop tries again.
        length += size_t(std::max<ssize_t>(read(reader, part.data(), part.size()), 0));
    }
    writer.join();
    // The error stream is back before the checks, so that their messages can be seen.
    dup2(kept, STDERR_FILENO);
    close(kept);
    close(reader);
    EXPECT_TRUE(isLost);
    EXPECT_EQ(length, bytes.size());
}

// Each case: a file that exists before, and what the write has to leave as it is.
TEST_F(Files, KeepTheirOwnersNamesAndRights)
{
    // Returns 0 if the file cannot be examined, since status starts out empty.
    const auto mode = [](const std::filesystem::path &path) {
        struct stat status = {};
        stat(path.c_str(), &status);
        return status.st_mode & 07777;
    };
    const auto text = [](const std::filesystem::path &path) {
        Bytes read;
        EXPECT_TRUE(ReadFile(path, read)) << path;
        return std::string(read.begin(), read.end());
    };
    // A new file gets what the mask leaves of 0666: without 027 that is 0640. The mask belongs to
    // the whole process and is set back right after.
    const mode_t mask = umask(027);
    ASSERT_TRUE(WriteFile(Path / "new", BytesOf("new")));
    EXPECT_EQ(mode(Path / "new"), 0640u);
    umask(mask);

    // Two names of one file go on naming one file.
    std::filesystem::create_hard_link(Path / "new", Path / "other");
    // A new file put under the name "new" would leave "other" with the old text, so the write has
    // to go into the existing file.
    ASSERT_TRUE(WriteFile(Path / "new", BytesOf("x")));
    EXPECT_EQ(text(Path / "other"), "x");

    // The link leads to a file that does not exist yet. The write creates it there and does not
    // replace the link.
    std::filesystem::create_symlink("target", Path / "dangling");
    ASSERT_TRUE(WriteFile(Path / "dangling", BytesOf("behind the link")));
    EXPECT_EQ(text(Path / "target"), "behind the link");

    // The longest name that common file systems take. A temporary name made by adding to it would
    // be too long, yet the write has to succeed.
    constexpr size_t longest = 255;
    ASSERT_TRUE(WriteFile(Path / std::string(longest, 'n'), BytesOf("long")));
    EXPECT_FALSE(WriteFile(Path / std::string(longest + 1, 'n'), BytesOf("too long")));

    // A file that anybody may write in a folder that is closed to others, and one that belongs to somebody
    // else.
    if (geteuid() != 0)
        GTEST_SKIP() << "only root can play two users";
    constexpr uid_t somebody = 1234, another = 1235;
    const std::filesystem::path open = Path / "open";
    ASSERT_TRUE(WriteFile(open, BytesOf("first and longer")));
    ASSERT_EQ(chown(open.c_str(), somebody, somebody), 0);
    // Written by root, yet the file must still belong to "somebody", which the last check of this
    // test confirms.
    ASSERT_TRUE(WriteFile(open, BytesOf("second and longer")));
    // Everybody may now write the file, but only root may add names to the folder. The other user
    // cannot replace the file and has to write into it.
    chmod(open.c_str(), 0666);
    chmod(Path.c_str(), 0755);
    // Changes the effective user only; the real one stays root, which makes the way back possible.
    ASSERT_EQ(seteuid(another), 0);
    // Both results are kept and checked after the return to root. "third" is shorter than the text
    // before it, so a write that does not cut the file would leave the old end standing.
    const bool isWritten = WriteFile(open, BytesOf("third")),
               isMade = WriteFile(Path / "mine", BytesOf("no"));
    ASSERT_EQ(seteuid(0), 0);
    EXPECT_TRUE(isWritten);
    EXPECT_FALSE(isMade);
    EXPECT_EQ(text(open), "third");
    struct stat status = {};
    stat(open.c_str(), &status);
    EXPECT_EQ(status.st_uid, somebody);
}

TEST_F(Files, ThatAreNoneAreNotRead)
{
    const std::filesystem::path pipe = Path / "pipe", huge = Path / "huge";
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    std::ofstream(huge) << "x";
    // Sets the length to 8 GB without writing them, so the file has to be refused by its size. The
    // pipe has no writer, so an ordinary open would wait without end, and /dev/zero has no end to
    // its data.
    std::filesystem::resize_file(huge, std::uintmax_t(1) << 33);
    Bytes read;
    for (const std::filesystem::path &path : {std::filesystem::path("/dev/zero"), pipe, huge, Path})
        EXPECT_FALSE(ReadFile(path, read)) << path;
}

TEST(Strings, ComeFromTheOwnTable)
{
    EXPECT_EQ(LoadString(50002), "QCGRAPHS.DLL Error creating object.\n");
    EXPECT_EQ(LoadString(61713), "Please enter a number.");
    EXPECT_EQ(LoadString(61736), "Error writing information to disk. ")
        << "the blank at the end belongs to it";
    // Numbers without a text, negative ones included, give an empty string and no error.
    EXPECT_EQ(LoadString(1), "");
    EXPECT_EQ(LoadString(-1), "");
}

TEST_F(Resources, ALibraryTakesThePlaceOfTheOwnTexts)
{
    // Qt's form of one directory "qcgrpcs" with the file "strings.txt" in it.
    std::ofstream(Path / "strings.txt") << "\xEF\xBB\xBF"
                                           "61713 Bitte eine Zahl.\n61736 Gr\xF6\xDF\x65\n";
    // Holds what a reader must cope with: a line before any dialog, both kinds of line ends, an
    // empty line, indentation, and "radios", which is no known kind. The 7 after the slash is the
    // help topic.
    std::ofstream(Path / "dialogs.txt") << "lost 1 Text\ndialog 138/7 Zeichnung\r\n  group x Achsen\n\n"
                                           "     radio 1601 Eins  \n  radios 2 No kind\n  + label\n"
                                           "dialog 139 Daten\n";
    std::ofstream(Path / "library.qrc")
        << R"(<RCC><qresource prefix="/qcgrpcs"><file>strings.txt</file><file>dialogs.txt</file></qresource></RCC>)";
    // The library is built by Qt's own compiler, so the test reads the real binary form.
    const std::string compiler = QC_RESOURCE_COMPILER, library = Path / "texts.rcc";
    const std::string command = compiler + " --binary -o " + library + " " + (Path / "library.qrc").string();
    ASSERT_EQ(std::system(command.c_str()), 0) << command;

    ASSERT_TRUE(OpenResourceLibrary(library));
    EXPECT_EQ(LoadString(61713), "Bitte eine Zahl.");
    EXPECT_EQ(LoadString(61736), "Gr\u00F6\u00DFe");
    // The fallback works text by text: what the library lacks still comes from the own table, as
    // it does for dialogs below.
    EXPECT_EQ(LoadString(50002), "QCGRAPHS.DLL Error creating object.\n") << "the library has no such text";
    const std::vector<ControlRow> dialog = LoadDialogTemplate(138);
    // Row 0 is the dialog itself, then follow the group, the radio button and the label marked
    // with "+". Parent is an index into these rows: the 1 of the radio button is the group. Blanks
    // at the end of a text are kept.
    ASSERT_EQ(dialog.size(), 4u); // what is no control is left out
    EXPECT_EQ(dialog[0].Text, "Zeichnung");
    EXPECT_EQ(dialog[0].HelpTopic, 7);
    EXPECT_EQ(dialog[2].Text, "Eins  ");
    EXPECT_EQ(dialog[2].Parent, 1u);
    EXPECT_TRUE(dialog[3].IsBeside);
    EXPECT_EQ(LoadDialogTemplate(137)[0].Text, "General") << "the library has no such dialog";
    EXPECT_FALSE(OpenResourceLibrary(Path / "none"));
    EXPECT_EQ(LoadString(61713), "Bitte eine Zahl.") << "a library that cannot be opened changes nothing";

    Bytes whole;
    ASSERT_TRUE(ReadFile(library, whole));
    // Every shorter length has to be refused. The stream is a temporary that closes at the end of
    // its statement, so the file is complete before it is opened as a library.
    for (size_t length = 0; length < whole.size(); ++length) {
        std::ofstream(Path / "cut")
            .write(reinterpret_cast<const char *>(whole.data()), std::streamsize(length));
        EXPECT_FALSE(OpenResourceLibrary(Path / "cut")) << length;
    }
    // Any byte may be damaged: the library is refused, or gives other texts or none.
    for (size_t at = 0; at < whole.size(); ++at) {
        for (const unsigned char value : {0x00, 0x01, 0x7F, 0xFF}) {
            Bytes damaged = whole;
            damaged[at] = value;
            ASSERT_TRUE(WriteFile(Path / "damaged", damaged));
            // Nothing is expected of the text itself; reading it has to get through without a
            // crash, even if damaged offsets or lengths were accepted.
            if (OpenResourceLibrary(Path / "damaged"))
                LoadString(61713);
        }
    }
    CloseResourceLibrary();
    EXPECT_EQ(LoadString(61713), "Please enter a number.");
}

// A directory of one long name that a hundred thousand files share, in a file of 1.5 MB.
TEST_F(Resources, ASmallLibraryCannotNameFilesWithoutEnd)
{
    // The header is the mark "qres" and four numbers of 4 bytes: version and the places of tree,
    // data and names.
    constexpr uint32_t header = 20, files = 100'000;
    constexpr uint16_t nameLength = 60'000, directory = 2;
    Bytes library = {'q', 'r', 'e', 's'};
    // Writes each value with its highest byte first, in as many bytes as its type has, so the
    // types of the constants decide the layout.
    const auto put = [&library](auto... values) {
        const auto putOne = [&library](auto value) {
            for (int shift = 8 * int(sizeof value) - 8; shift >= 0; shift -= 8)
                library.push_back(static_cast<unsigned char>(value >> shift));
        };
        (putOne(values), ...);
    };
    // An entry takes 4 + 2 + 4 + 4 = 14 bytes. The root and 100,000 files end at 20 + 14 * 100,001
    // = 1,400,034, where 4 bytes of data follow, and then the names.
    constexpr uint32_t data = header + 14 * (files + 1), names = data + 4, none = 0, first = 1;
    put(uint32_t(1), header, data, names);
    // The root is a directory whose children begin at entry 1. Each child has the name offset 0,
    // so all share the one name.
    put(none, directory, files, first);
    for (uint32_t i = 0; i < files; ++i)
        put(none, uint16_t(0), none, none); // name, flags, language, place
    // The first value fills the 4 bytes of data; the name begins after it with its length and a
    // hash. Its 60,000 letters take 2 bytes each. Spelled out for each file, they would make 6
    // billion letters.
    put(none, nameLength, none);
    library.resize(library.size() + 2 * nameLength, 'a');
    ASSERT_TRUE(WriteFile(Path / "endless", library));
    EXPECT_FALSE(OpenResourceLibrary(Path / "endless"));
}

TEST_F(Resources, RegionalSettingsComeFromTheUsersFileOrTheSystem)
{
    // The key in [other] must not count, the section is found in capitals, and the quotes around
    // the value are taken off.
    std::ofstream(Path / "qcgrpcs.ini") << "[other]\nsDecimal=x\r\n[INTL]\r\nsDecimal = \"'\"\r\niDate=2\n";
    setenv("XDG_CONFIG_HOME", Path.c_str(), 1);
    EXPECT_EQ(GetRegionalText("sDecimal", "."), "'");
    EXPECT_EQ(GetRegionalNumber("iDate", 0), 2);
    // The file has no sTime, so the system is asked. The default comes back only where the tests
    // run without a language, as in the "C" row of the next test.
    EXPECT_EQ(GetRegionalText("sTime", "default"), "default") << "a system without a language has no habits";
    unsetenv("XDG_CONFIG_HOME");
}

TEST(Region, HasTheHabitsOfItsLanguage)
{
    // Each text lists the settings in the order of the names below, and "-" stands for one the
    // language does not define. In Korean the separator of dates is a point and a blank, hence two
    // blanks after it.
    const std::pair<const char *, std::string> habits[] = {
        {"en_US", ". , , / : 0 0 0"},  {"de_DE", ", . ; . : 1 1 1"},      {"de_CH", ". \u2019 , . : 1 1 1"},
        {"da_DK", ", . ; . . 1 1 1"},  {"fr_FR", ", \u00A0 ; / : 1 1 1"}, {"ja_JP", ". , , / : 1 2 0"},
        {"ko_KR", ". , , .  : 1 2 0"}, {"C", "- - - - - - - -"},
    };
    for (const auto &[language, expected] : habits) {
        std::string all;
        for (const char *name :
             {"sDecimal", "sThousand", "sList", "sDate", "sTime", "iTime", "iDate", "iTLZero"})
            all += RegionalSetting(name, QLocale(QString::fromLatin1(language))).value_or("-") + ' ';
        EXPECT_EQ(all, expected + ' ') << language;
    }
}

} // namespace
