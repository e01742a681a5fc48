// The texts of axis numbers, and the host's part in them.
#include "AxisChart.h"
#include "chart/axes/TypedNumber.h"
#include "frame/Charts.h"

#include <cstring>

namespace {

// The defaults describe a plain number without decimals, so that a case names only what differs
// from it.
struct NumberCase {
    const char *Text;
    double Value; // of the axis
    const char *Format = "%.0f";
    const char *Template = "";
    NumberLayout Layout = {};
    int Exponent = 0;
    bool Negated = false;
    bool Grouped = false;
    double FractionStep = 0;
};

// Fits the template "$|0| net": one character stands before the number and four after it.
constexpr NumberLayout Dollars = {1, 4, 0, 0};

// Exponents without a letter, such as 15 and 1, give the e form, and zero stays a bare 0 even with
// an exponent or a changed sign. Fractions are reduced, so 2.5 in steps of 0.25 is 2 1/2. Decimals
// stay if the step is no suitable fraction, like 0.3 or 0.75, or if the value is not a multiple of
// it, like 1.6 in steps of 0.5.
const NumberCase numberCases[] = {
    {"12", 12},
    {"0.50", 0.5, "%.2f"},
    {"-7", 7, "%.0f", "", {}, 0, true},
    {"0", 0, "%.0f", "", {}, 0, true},
    {"$5 net", 5, "%.0f",
     "$|0|"
     " net",
     Dollars},
    // Powers of ten get a letter, or the e form.
    {"2K", 2000, "%.0f", "", {}, 3},
    {"1.5M", 1.5e6, "%.1f", "", {}, 6},
    {"4T", 4e12, "%.0f", "", {}, 12},
    {"3m", 0.003, "%.0f", "", {}, -3},
    {"7p", 7e-12, "%.0f", "", {}, -12},
    {"2e15", 2e15, "%.0f", "", {}, 15},
    {"5e1", 50, "%.0f", "", {}, 1},
    {"0", 0, "%.0f", "", {}, 6},
    {"$2M net", 2e6, "%.0f",
     "$|0|"
     " net",
     Dollars, 6},
    // Thousands
    {"1,234", 1234, "%.0f", "", {}, 0, false, true},
    {"999", 999, "%.0f", "", {}, 0, false, true},
    {"-123,456.5", 123456.5, "%.1f", "", {}, 0, true, true},
    {"12,345,678,901", 12345678901.0, "%.0f", "", {}, 0, false, true},
    // Fractions
    {"2 3/4", 2.75, "%.3f", "", {}, 0, false, false, 0.25},
    {"2 1/2", 2.5, "%.3f", "", {}, 0, false, false, 0.25},
    {"3", 3, "%.3f", "", {}, 0, false, false, 0.5},
    {"1 5/64", 1.078125, "%.6f", "", {}, 0, false, false, 0.015625},
    {"1,200 1/2", 1200.5, "%.1f", "", {}, 0, false, true, 0.5},
    {"0.6", 0.6, "%.1f", "", {}, 0, false, false, 0.3},
    {"2.250", 2.25, "%.3f", "", {}, 0, false, false, 0.75},
    {"1.600", 1.6, "%.3f", "", {}, 0, false, false, 0.5},
};

} // namespace

TEST(GridNumbers, Texts)
{
    AxisChart chart;
    for (const NumberCase &c : numberCases) {
        // Named strings live as long as the style made from them, so it may refer to them without
        // a copy.
        const std::string format = c.Format, numberTemplate = c.Template;
        const GridNumberStyle style = {.Format = format,
                                       .Template = numberTemplate,
                                       .Layout = c.Layout,
                                       .Exponent = c.Exponent,
                                       .Negated = c.Negated,
                                       .Grouped = c.Grouped};
        const GridNumberLabel label =
            GridNumberText(chart, style, {.Value = style.Shown(c.Value), .FractionStep = c.FractionStep});
        EXPECT_EQ(label.Text, c.Text);
        // The label carries the number with the sign it is shown with. The tolerance is relative,
        // so a value of 0 has to come back exactly.
        EXPECT_NEAR(label.Value, c.Negated ? -c.Value : c.Value, std::abs(c.Value) * 1e-12) << c.Text;
    }
}

TEST(GridNumbers, SeparatorsOfTheLocale)
{
    // The two marks change places, which shows that neither is fixed in the code. A minus sign is
    // no digit, so no separator may follow it directly.
    AxisChart chart;
    chart.Locale.ThousandsSeparator = ".";
    chart.Locale.DecimalSeparator = ",";
    const std::string none;
    const NumberLayout layout;
    const auto text = [&](const std::string &format, double value) {
        return GridNumberText(chart, {.Format = format, .Template = none, .Layout = layout, .Grouped = true},
                              {.Value = value})
            .Text;
    };
    EXPECT_EQ(text("%.0f", 1234567), "1.234.567");
    EXPECT_EQ(text("%.0f", -1e15), "-1.000.000.000.000.000");
    EXPECT_EQ(text("%.2f", 1234567.25), "1.234.567,25");
}

TEST(TypedNumbers, AreReadAsTheyAreWritten)
{
    AxisChart chart;
    chart.UnitPrefixes = "p n µ m K M B T";
    const struct {
        const char *Point, *Thousands;
        // If both marks occur, the last one is the decimal point, so 1.150,5 is read even where
        // the comma separates thousands. With a decimal comma, 1.150 is 1150, but 1.5 and 0.125
        // are decimals, as neither could be a group of thousands. The literal with \xA0 is split
        // because a hex escape would swallow the digits after it.
        std::vector<std::pair<const char *, double>> Read;
        // A lone 1,5 is refused where the comma separates thousands, since a guess could be wrong
        // by a factor of ten. The last group needs three digits, 1e400 does not fit a double, and
        // nan, inf and 0x10 are refused though strtod would take them.
        std::vector<const char *> Refused;
    } cases[] = {
        {".",
         ",",
         {{"1,150.5", 1150.5},
          {" -12 ", -12},
          {"+.5", 0.5},
          {"1.2e+03", 1200},
          {"7.", 7},
          {"0.8M", 8e5},
          {"12,345,678", 12345678},
          {"2e-3", 0.002},
          {"1,00,000.5", 100000.5}, // as in India
          {"12,34,56,789", 123456789},
          {"-१,५०,०००", -150000},
          {"\u061C-١٬٢٣٤٫٥", -1234.5},
          {"۲۰", 20},
          {"－１２．５", -12.5}, // as Japanese keyboards write
          {"5 µ", 5e-6},
          {"1.150,5", 1150.5},
          {"-3 K", -3000},
          {"2e15", 2e15}},
         {"", "abc", "1e400", "1,5", "12,34", "1 2", "--1", "1-2", "-", ".", "1,00,00", "123,45,678", "e5",
          "1e", "nan", "inf", "0x10", "1.2.3", "5 mm"}},
        {",",
         ".",
         {{"1.150,5", 1150.5},
          {"1.150", 1150},
          {"1.5", 1.5},
          {"0.125", 0.125},
          {"1.234.567", 1234567},
          {"8,0000", 8},
          {"1,235e+06", 1.235e6},
          {"1,150.5", 1150.5}},
         {"1.23.456"}},
        {",",
         "\u202F",
         {{"1 150,5", 1150.5},
          {"1\u00A0150,5", 1150.5},
          {"1\u202F150,5", 1150.5},
          {"1\xA0"
           "150,5",
           1150.5},
          {"1.150", 1.15}},
         {"1 15,5"}},
        {".",
         "\u2019",
         {{"1\u2019150.5", 1150.5},
          {"12,5", 12.5},
          {"1'150,50", 1150.5},
          {"1'150.5", 1150.5},
          {"\u221212", -12}},
         {"1'5"}},
    };
    for (const auto &c : cases) {
        chart.Locale.DecimalSeparator = c.Point;
        chart.Locale.ThousandsSeparator = c.Thousands;
        // No case expects -999, so a text that is wrongly refused shows up as a mismatch.
        for (const auto &[text, value] : c.Read)
            EXPECT_DOUBLE_EQ(TypedNumber(chart, text).value_or(-999), value) << text << " with " << c.Point;
        for (const char *text : c.Refused)
            EXPECT_FALSE(TypedNumber(chart, text)) << text << " with " << c.Point;
    }
}

// A comma in the template asks for separators, whichever way the numbers are written.
TEST(GridNumbers, GroupedByTheirTemplate)
{
    for (int turned : {0, 1}) {
        AxisChart chart;
        chart.MinorSpacingRule = turned;
        chart.LeftAxis[0].NumberTemplate = "|,|";
        chart.Show(chart.LeftDrawn[0], {0, 50000}, chart.Height(), 10000, "%.0f");
        chart.Reserve();
        // The test never sets Grouped itself: the view of the axis has to derive it from the comma
        // in the template.
        const GridNumberStyle style = chart.ViewYAxis(0, AxisSide::Left).Numbers;
        EXPECT_EQ(GridNumberText(chart, style, {.Value = 40000}).Text, "40,000") << turned;
    }
}

TEST(GridNumbers, LogarithmicAxes)
{
    // Both lists come from the same ticks and so have equal length. Narrow ranges need more
    // digits: from 790 to 1250 the step is 50 up to 1000 and 100 after it, so 850 becomes
    // 8.5*10^2.
    const struct {
        double Low, High;
        std::vector<std::string> WrittenOut, Powers; // "mantissa^exponent"
    } cases[] = {
        {1, 1000, {"1", "10", "100", "1000"}, {"10^0", "10^1", "10^2", "10^3"}},
        {0.02,
         0.5,
         {".02", ".04", ".06", ".08", ".1", ".2", ".4"},
         {"2*10^-2", "4*10^-2", "6*10^-2", "8*10^-2", "10^-1", "2*10^-1", "4*10^-1"}},
        {2,
         2.5,
         {"2.0", "2.1", "2.2", "2.3", "2.4", "2.5"},
         {"2.0*10^0", "2.1*10^0", "2.2*10^0", "2.3*10^0", "2.4*10^0", "2.5*10^0"}},
        {790,
         1250,
         {"800", "850", "900", "950", "1000", "1100", "1200"},
         {"8.0*10^2", "8.5*10^2", "9.0*10^2", "9.5*10^2", "1.0*10^3", "1.1*10^3", "1.2*10^3"}},
        {0.14,
         0.16,
         {".140", ".145", ".150", ".155", ".160"},
         {"1.40*10^-1", "1.45*10^-1", "1.50*10^-1", "1.55*10^-1", "1.60*10^-1"}},
    };
    AxisChart chart;
    const std::string none;
    const NumberLayout layout;
    GridNumberStyle style = {.Format = none, .Template = none, .Layout = layout};
    for (const auto &c : cases) {
        std::vector<std::string> writtenOut, powers;
        // Ticks take the powers of the limits. Those without a number are skipped, as only the
        // texts matter here.
        for (const DecadeTick &tick : DecadeTicks({std::log10(c.Low), std::log10(c.High)}, {0, 0}, 7)) {
            if (!tick.Numbered)
                continue;
            // One style serves both forms. Written out, the whole number is in Mantissa; as a
            // power, the exponent comes apart, and the caret is put in by the test only.
            style.WrittenOut = true;
            writtenOut.push_back(DecadeNumberText(chart, style, tick).Mantissa);
            style.WrittenOut = false;
            const NumberPieces label = DecadeNumberText(chart, style, tick);
            powers.push_back(label.Mantissa + "^" + label.Exponent);
        }
        EXPECT_EQ(writtenOut, c.WrittenOut);
        EXPECT_EQ(powers, c.Powers);
    }
}

// The host sees each number once, in a record of its own, and may change the text.
namespace {

constexpr int ControlId = 321;
// The window procedure is a plain function without a place for test data, so chart, answer and
// offers are shared through these variables.
int hostChart = 0;
std::string hostAnswer;
std::vector<CustomGridNumberRec> offered;
bool rebuildInside = false;

LRESULT AnswerNumbers(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    // The high word of wParam is the kind of notice and the low word the id of the control.
    // Anything else goes on to the default procedure.
    if (message != WM_COMMAND || int(wParam >> 16) != NotifyCustomGridNumber)
        return DefWindowProcA(window, message, wParam, lParam);
    EXPECT_EQ(int(wParam & 0xFFFF), ControlId);
    CustomGridNumberRec record;
    QCvget(hostChart, QCP_structCUSTOMGRIDNUMBER, &record);
    // Stored before the text is replaced, so the tests see what the chart has offered.
    offered.push_back(record);
    if (rebuildInside) {
        // The record is a local copy, so it outlasts the rebuild and can still be handed back
        // afterwards.
        QCreinitialize(hostChart);
        QCresetimage(hostChart, 400, 300);
    }
    // std::string::copy writes no terminator, so the zeros put here end the text. An answer that
    // fills the whole field has none.
    std::memset(record.Text, 0, sizeof record.Text);
    hostAnswer.copy(record.Text, sizeof record.Text);
    QCvset(hostChart, QCP_structCUSTOMGRIDNUMBER, &record, 1);
    return 0;
}

class CustomNumbers : public testing::Test {
protected:
    void SetUp() override
    {
        const WNDCLASSA host = {0, AnswerNumbers, "GridNumberHost"};
        RegisterClassA(&host);
        parent = CreateWindowExA(0, "GridNumberHost", "", WS_POPUP, 0, 0, 500, 400, 0, 0);
        const RECT rect = {0, 0, 400, 300};
        hostChart = QCcreate(QCSGRAPH, WS_CHILD, &rect, parent, ControlId);
        ASSERT_NE(hostChart, 0);
        // Cleared after the chart is created, so that numbers offered during creation do not
        // count. The variables outlive each test and would carry over into the next.
        offered.clear();
        rebuildInside = false;
    }
    void TearDown() override
    {
        // The chart goes before its parent, since destroying a window takes its children along.
        QCdestroy(hostChart);
        DestroyWindow(parent);
    }
    std::string Ask(const std::string &text)
    {
        // Goes straight to the exchange of a single number, with kind 3, axis 2 and value 0.5,
        // which must reach the host unchanged.
        return FindChart(hostChart)->ExchangeGridNumber(3, 2, 0.5, text);
    }

    HWND parent = 0;
};

} // namespace

TEST_F(CustomNumbers, HostRewritesTheText)
{
    hostAnswer = "half";
    EXPECT_EQ(Ask("0.5"), "half");
    ASSERT_EQ(offered.size(), 1u);
    EXPECT_EQ(offered[0].Kind, 3);
    EXPECT_EQ(offered[0].Axis, 2);
    EXPECT_EQ(offered[0].Value, 0.5);
    EXPECT_STREQ(offered[0].Text, "0.5");

    // An empty answer is a valid one and removes the number.
    hostAnswer = "";
    EXPECT_EQ(Ask("0.5"), "");
    // 45 characters are the longest answer taken. From 46 on the chart keeps its own text.
    hostAnswer = std::string(45, 'x');
    EXPECT_EQ(Ask("0.5"), hostAnswer);
    hostAnswer = std::string(46, 'x');
    EXPECT_EQ(Ask("0.5"), "0.5") << "too long to have been meant";
    hostAnswer = std::string(48, 'x'); // without an end
    EXPECT_EQ(Ask("0.5"), "0.5");
}

TEST_F(CustomNumbers, LongTextsAreOfferedCutAndStayWhole)
{
    // 49 bytes, with a character of two bytes after the 46th. The offer stops before that
    // character instead of splitting it, and a host that hands the cut text back must not shorten
    // the number.
    const std::string text = std::string(46, 'a') + "\xC3\xA9" + "b";
    hostAnswer = std::string(46, 'a');
    EXPECT_EQ(Ask(text), text);
    EXPECT_STREQ(offered.at(0).Text, hostAnswer.c_str()) << "no half characters";
}

// Anything may happen inside: the build goes on and ends.
TEST_F(CustomNumbers, HostRebuildsInside)
{
    QCnset(hostChart, QCP_nCUSTOMYGRIDNUMBERS, 1);
    QCnset(hostChart, QCP_nCUSTOMXGRIDNUMBERS, 1);
    // Applies the two switches while the host still answers plainly; rebuilding inside begins only
    // with the next call.
    QCreinitialize(hostChart);
    rebuildInside = true;
    hostAnswer = "?";
    EXPECT_EQ(QCresetimage(hostChart, 400, 300), 1);
    // Without an offer the host would never have rebuilt anything, and the success above would
    // prove nothing.
    EXPECT_FALSE(offered.empty());
}
