// Texts in every language that hosts may write, in UTF-8 and in the code page of its character set. They are
// read from metafiles, where each stands in bytes again, beside the character set of its font.
#include "platform/gdi/Pictures.h"
#include "platform/kernel/HostText.h"
#include "support/HostChart.h"
#include "support/UserMenu.h"
#include "types/graph/Graph.h"
#include "types/pie/PieChart.h"

#include <gtest/gtest.h>

#include <array>
#include <filesystem>
#include <fstream>
#include <numeric>

namespace {

// A title, a name of one or two letters beyond ASCII, a unit, and the letter for a million.
struct Language {
    int CharSet;
    // Four texts in UTF-8, divided by slashes. None of them may contain a slash itself, as Words
    // cuts there.
    const char *Texts;
    // The same four texts as bytes of the code page. The escapes are octal because they end after
    // three digits at most: in "\263a" the letter stays a letter, while "\xB3a" would take it as
    // another digit.
    const char *InPage;
};
constexpr Language languages[] = {
    {0, "Ventes par r\u00E9gion/\u00C9t\u00E9/\u20AC/\u00B5", "Ventes par r\351gion/\311t\351/\200/\265"},
    {238, "\u0179r\u00F3d\u0142a dochod\u00F3w/P\u00D3\u0141NOC/z\u0142/\u0142",
     "\217r\363d\263a dochod\363w/P\323\243NOC/z\263/\263"},
    {204,
     "\u041F\u0440\u043E\u0434\u0430\u0436\u0438 \u043F\u043E "
     "\u0440\u0435\u0433\u0438\u043E\u043D\u0430\u043C/\u042E\u0433/\u0440./\u041C",
     "\317\360\356\344\340\346\350 \357\356 \360\345\343\350\356\355\340\354/\336\343/\360./\314"},
    {161,
     "\u03A0\u03C9\u03BB\u03AE\u03C3\u03B5\u03B9\u03C2 \u03B1\u03BD\u03AC "
     "\u03C0\u03B5\u03C1\u03B9\u03BF\u03C7\u03AE/\u039D\u03CC\u03C4\u03BF\u03C2/\u20AC/\u039C",
     "\320\371\353\336\363\345\351\362 \341\355\334 "
     "\360\345\361\351\357\367\336/\315\374\364\357\362/\200/\314"},
    {162, "B\u00F6lgelere g\u00F6re sat\u0131\u015Flar/K\u0131\u015F/TL/\u011F",
     "B\366lgelere g\366re sat\375\376lar/K\375\376/TL/\360"},
    {186, "Pardavim\u0173 \u0161altiniai \u0105\u010D\u0119\u0117/\u0160iaur\u0117/\u20AC/\u010D",
     "Pardavim\370 \360altiniai \340\350\346\353/\320iaur\353/\200/\350"},
    {177,
     "\u05DE\u05DB\u05D9\u05E8\u05D5\u05EA \u05DC\u05E4\u05D9 "
     "\u05D0\u05D6\u05D5\u05E8/\u05E7\u05D9\u05E5/\u20AA/\u05DE",
     "\356\353\351\370\345\372 \354\364\351 \340\346\345\370/\367\351\365/\244/\356"},
    {178,
     "\u0627\u0644\u0645\u0628\u064A\u0639\u0627\u062A \u062D\u0633\u0628 "
     "\u0627\u0644\u0645\u0646\u0637\u0642\u0629/\u0635\u064A\u0641/\u062F/\u0645",
     "\307\341\343\310\355\332\307\312 \315\323\310 \307\341\343\344\330\336\311/\325\355\335/\317/\343"},
    {222,
     "\u0E22\u0E2D\u0E14\u0E02\u0E32\u0E22\u0E15\u0E32\u0E21\u0E20\u0E39\u0E21\u0E34\u0E20\u0E32\u0E04/"
     "\u0E43\u0E15\u0E49/\u0E1A\u0E32\u0E17/\u0E25",
     "\302\315\264\242\322\302\265\322\301\300\331\301\324\300\322\244/\343\265\351/\272\322\267/\305"},
    {163, "Doanh thu theo v\u00F9ng mi\u1EC1n/H\u1EA1/\u0111/\u0111",
     "Doanh thu theo v\371ng mi\352\314n/Ha\362/\360/\360"},
    {128, "\u58F2\u4E0A\u30EC\u30DD\u30FC\u30C8/\u6771\u30DD/\u5186/\u767E",
     "\224\204\217\343\203\214\203|\201[\203g/\223\214\203|/\211~/\225S"},
    {134, "\u6309\u5730\u533A\u9500\u552E\u989D/\u5143/\u5143/\u5146",
     "\260\264\265\330\307\370\317\372\312\333\266\356/\324\252/\324\252/\325\327"},
    {136, "\u8A31\u529F\u84CB\u7684\u92B7\u552E\u984D/\u529F/\u5143/\u5146",
     "\263\134\245\134\273\134\252\272\276P\260\342\303B/\245\134/\244\270/\245\374"},
    {129, "\uC9C0\uC5ED\uBCC4 \uB9E4\uCD9C/\uBD81/\uC6D0/\uBC31",
     "\301\366\277\252\272\260 \270\305\303\342/\272\317/\277\370/\271\351"},
};

// One entry of the table, cut at its slashes. The words are copies, so they do not depend on the
// text they were cut from.
struct Words {
    explicit Words(std::string_view texts)
    {
        for (std::string *word : {&Title, &Name, &Unit, &Million}) {
            *word = texts.substr(0, texts.find('/'));
            // The 1 is for the slash. Nothing follows the last word, so the step is limited to
            // what is left; remove_prefix may not go beyond the end.
            texts.remove_prefix(std::min(word->size() + 1, texts.size()));
        }
    }
    std::string Title, Name, Unit, Million;
};

// The texts of a metafile, each in brackets, and braces where letters are drawn. Marks that only order
// letters are left out.
std::string TextsOf(int chart)
{
    const std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("languages-" + std::to_string(getpid()));
    const int size[] = {16000, 10000};
    EXPECT_TRUE(QCcopymetatofile(chart, size, path.c_str()));
    std::ifstream file(path, std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(file), {});
    std::filesystem::remove(path);
    // Metafile numbers have their low byte first. Without the casts, a byte from 0x80 up would
    // become negative where char is signed and spoil the upper bits.
    const auto word = [&bytes](size_t at) {
        return static_cast<unsigned char>(bytes[at]) | static_cast<unsigned char>(bytes[at + 1]) << 8;
    };
    // The file begins with a 22-byte header that tells the size and the 18-byte header of the
    // metafile. Each record then has four bytes for its length and two for its function before its
    // parameters. In a font, five 16-bit numbers and three single bytes precede the character set,
    // which makes 13.
    constexpr size_t headers = 22 + 18, parameters = 6, charSetInFont = parameters + 13;
    constexpr int createFont = 0x02FB, drawText = 0x0521, drawPolygons = 0x0538;
    // Texts and drawn letters are collected in the order of their records. Several polygon records
    // in a row give a single "{}", so the result does not depend on how many a word takes.
    std::string texts;
    int charSet = -1;
    for (size_t at = headers, length; at + parameters <= bytes.size(); at += length) {
        // Lengths are counted in 16-bit words: the closing record has 3, which are 6 bytes, and
        // stepping over it ends the loop.
        length = size_t(word(at) | word(at + 2) << 16) * 2;
        // The font created last decides how the texts after it are decoded; which font gets
        // selected is not looked at. A text record has the number of its bytes first, then the
        // bytes themselves.
        if (word(at + 4) == createFont)
            charSet = static_cast<unsigned char>(bytes[at + charSetInFont]);
        else if (word(at + 4) == drawText)
            texts += '[' +
                     DecodeText( // short texts, too, are in the page
                         bytes.substr(at + parameters + 2, size_t(word(at + parameters))), {charSet, true})
                         .toStdString() +
                     ']';
        else if (word(at + 4) == drawPolygons && !texts.ends_with("{}"))
            texts += "{}";
        // A broken record without a length would keep the loop at the same place for ever.
        if (length == 0)
            break;
    }
    const std::string mark = "\u200F";
    for (size_t at; (at = texts.find(mark)) != std::string::npos;)
        texts.erase(at, mark.size());
    return texts;
}

// Runs each test 28 times: 14 languages, each once in UTF-8 and once in its code page.
class Written : public testing::TestWithParam<std::tuple<Language, bool>> {
protected:
    const Language language = std::get<0>(GetParam());
    const bool isInPage = std::get<1>(GetParam());
    // What is given changes with the encoding, but what is expected is always the UTF-8 text. Both
    // are made from the members above, which therefore have to be declared first.
    const Words expected{language.Texts}, given{isInPage ? language.InPage : language.Texts};
};

TEST_P(Written, InPictures)
{
    const HostChart<Graph> chart(QCGRAPH, {700, 450}, false);
    // The values are in millions so that the axis needs the letter for a million.
    chart.SetData({{2e6f, 45e6f}, {8e6f, 9e6f}});
    QCszset(chart.Handle, QCP_szMAINTITLE, given.Title.c_str());
    QCvset(chart.Handle, QCP_szaSUBSETLABELS, (given.Name + "\tB").c_str(), 2);
    QCszset(chart.Handle, QCP_szYAXISFORMAT, ("||" + given.Unit).c_str());
    // The language's own letter takes the place of M, between k and G.
    QCszset(chart.Handle, QCP_szUNITPREFIXES, ("p n u m k " + given.Million + " G T").c_str());
    // The texts are already in the chart when their character set becomes known, so they cannot be
    // decoded for good on arrival.
    chart.Set({{QCP_nCHARSET, language.CharSet}}); // hosts set it last
    const std::string texts = TextsOf(chart.Handle);
    // Title and name must each be a text of their own, with both brackets. The last one has only
    // the closing bracket, because a number of the axis stands before the letter and the unit.
    for (const std::string &text :
         {'[' + expected.Title + ']', '[' + expected.Name + ']', expected.Million + expected.Unit + ']'})
        EXPECT_NE(texts.find(text), std::string::npos) << text << " in " << texts;
}

TEST_P(Written, InMenus)
{
    const HostChart<Graph> chart(QCGRAPH, {700, 450}, true);
    chart.SetData({{1, 2}});
    QCszset(chart.Handle, QCP_szMAINTITLE, given.Title.c_str());
    // Entries are divided by "|", but in Japanese bytes the name ends in "\203|", where the same
    // byte is the second half of a letter. A search for single bytes would cut the menu there.
    QCvset(chart.Handle, QCP_szaCUSTOMMENUTEXT, (given.Name + '|' + given.Title + '|' + given.Unit).c_str(),
           1);
    chart.Set({{QCP_nCHARSET, language.CharSet}});
    const std::string menu = OpenMenu(chart.Handle);
    // The line break put before the menu lets its first line match too, and those around the words
    // make sure that whole lines are compared. The two spaces are the indent of entries below the
    // name.
    EXPECT_NE(
        ('\n' + menu).find('\n' + expected.Name + "\n  " + expected.Title + "\n  " + expected.Unit + '\n'),
        std::string::npos)
        << menu;
}

TEST_P(Written, CutAtWholeCharacters)
{
    const HostChart<PieChart> chart(QCPIECHART, {400, 300}, false);
    chart.SetData({{1, 2}}, QCP_faXDATA);
    std::string name, whole;
    // Sixty titles are too long for both the picture and the host's buffer: the French one alone
    // has 17 letters and a space, so 1080 bytes in its page.
    for (int i = 0; i < 60; ++i) {
        name += given.Title + ' ';
        whole += expected.Title + ' ';
    }
    QCvset(chart.Handle, QCP_szaPOINTLABELS, (name + "\tB").c_str(), 2);
    chart.Set({{QCP_nCHARSET, language.CharSet}});
    const std::string texts = TextsOf(chart.Handle);
    // The shortened label is the text that ends in "...", and the nearest bracket before it is its
    // beginning.
    const size_t end = texts.find("...]"), start = texts.rfind('[', end);
    ASSERT_NE(end, std::string::npos) << texts;
    // Half a character would be decoded as something else, and the rest would no longer be the
    // beginning of the whole text.
    EXPECT_TRUE(whole.starts_with(texts.substr(start + 1, end - start - 1))) << texts;

    // What a host reads has room in the buffer that it has for the property.
    QCszset(chart.Handle, QCP_szMAINTITLE, name.c_str());
    std::array<char, 256> title;
    // Filled so that a zero found later must have been written by QCszget.
    title.fill('x');
    QCszget(chart.Handle, QCP_szMAINTITLE, title.data());
    // The view ends with the array, so a missing zero makes the check fail instead of being
    // searched for in the memory behind.
    EXPECT_LT(std::string_view(title.data(), title.size()).find('\0'), title.size());
    EXPECT_TRUE(whole.starts_with(DecodeText(title.data(), language.CharSet).toStdString())) << title.data();
}

INSTANTIATE_TEST_SUITE_P(InAllLanguages, Written,
                         testing::Combine(testing::ValuesIn(languages), testing::Bool()));

// Whatever the languages of a text, each letter is there: in the code page of its neighbours if that has it
// or one that stands for it, else in another with its word, else drawn.
TEST(MetafileTexts, AreWhole)
{
    const struct {
        // The pieces stand from left to right as on paper. A Hebrew line therefore begins with its
        // last words, while the digits of 2026 keep their own order.
        const char *Title, *Pieces;
    } cases[] = {
        {"CO\u2082 \u00E9mis (kg)", "[CO\u2082 ][\u00E9mis (kg)]"},
        {"Widerstand in k\u03A9 (h\u00F6her = besser), \u03D1",
         "[Widerstand in ][k\u03A9 ][(h\u00F6her = besser), ]{}"},
        {"Pr\u016Fm\u011Br, m\u00B2", "[Pr\u016Fm\u011Br, ][m\u00B2]"},
        {"\u0418\u0442\u043E\u0433\u043E, \u043C\u043B\u043D \u20BD",
         "[\u0418\u0442\u043E\u0433\u043E, \u043C\u043B\u043D ]{}"},
        {"Bucure\u0219ti \u021Aara", "[Bucure\u015Fti \u0162ara]"},
        {"Cafe\u0301 \u22125\u202F\u03BCm", "[Caf\u00E9 \u20135\u00A0\u00B5m]"},
        {"\u6C17\u6E29 25 \u2103", "[\u6C17\u6E29 25 \u2103]"},
        {"\u0939\u093F\u0928\u094D\u0926\u0940 2026", "{}[2026]"},
        {"\u10D2\u10DD\u10E0\u10D8", "{}"},
        {"\u0540\u0561\u0575", "{}"},
        {"Sales \U0001F600 2026", "[Sales ]{}[2026]"},
        // To the left, each direction on its own
        {"\u0641\u0627\u0631\u0633\u06CC", "[\u0641\u0627\u0631\u0633\u064A]"},
        {"\u05DE\u05DB\u05D9 2026 (\u05D0\u05D1)", "[ (\u05D0\u05D1)][2026][\u05DE\u05DB\u05D9 ]"},
        {"\u0645\u0628\u064A\u0639 12 ABC", "[ABC][ ][12][\u0645\u0628\u064A\u0639 ]"},
        {"\u0645\u0628 \u0661\u0662", "{}[\u0645\u0628 ]"},
        {"\u06A9\u06C6\u0628 \u0645\u0628", "{}"},
    };
    for (const auto &c : cases) {
        // No character set is set here, so the pages are chosen from the letters alone.
        const HostChart<Graph> chart(QCGRAPH, {700, 450}, false);
        QCszset(chart.Handle, QCP_szMAINTITLE, c.Title);
        const std::string texts = TextsOf(chart.Handle);
        // The subtitle comes right after the title in the file. Searching for both together shows
        // that no further piece of the title follows the expected ones.
        EXPECT_NE(texts.find(c.Pieces + std::string("[Sub Title]")), std::string::npos)
            << c.Pieces << " of " << c.Title << " in " << texts;
        // Conversions to a code page commonly put a question mark for a letter that the page
        // lacks.
        EXPECT_EQ(texts.find('?'), std::string::npos) << texts;
    }
}

TEST(Months, HaveTheirLettersInAnyCharacterSet)
{
    for (const Language &language : languages) {
        const HostChart<Graph> chart(QCGRAPH, {700, 450}, false);
        // 300 days from 1 January reach 26 October in a leap year, so both April and October are
        // on the axis.
        std::vector<double> days(300);
        std::iota(days.begin(), days.end(), 45292); // 1 January 2024
        // The values are all the same, as only the dates below them matter.
        chart.SetData({std::vector<float>(days.size(), 3)});
        QCnset(chart.Handle, QCP_nDOUBLEXDATA, 1);
        QCvset(chart.Handle, QCP_daXDATA, days.data(), int(days.size()));
        chart.Set({{QCP_nDATETIMEMODE, 1}, {QCP_nCHARSET, language.CharSet}});
        const std::string texts = TextsOf(chart.Handle);
        EXPECT_NE(texts.find("[Apr]"), std::string::npos) << texts;
        EXPECT_NE(texts.find("[Oct]"), std::string::npos) << texts;
    }
}

} // namespace
