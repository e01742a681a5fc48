// Numbers in the pictures of every type of chart, where the user's system writes them with a comma.
#include "frame/Charts.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <vector>

namespace {

// The texts of a picture, one in each line.
std::string TextsOf(HMETAFILE picture)
{
    // A metafile in memory starts with a header of 18 bytes. Each record after it begins with four
    // bytes for its size and two for its function, so its parameters start six bytes in.
    constexpr size_t header = 18, recordHead = 6;
    constexpr int drawText = 0x0521;
    // Without a buffer the call only returns the size, which the second call needs. A picture
    // without bits gives size 0, the loop below is never entered and the result is an empty text.
    std::vector<unsigned char> bits(GetMetaFileBitsEx(picture, 0, nullptr));
    GetMetaFileBitsEx(picture, UINT(bits.size()), bits.data());
    // The low byte comes first. Reading with at() makes a record that is cut off throw instead of
    // reading past the end.
    const auto word = [&](size_t at) { return bits.at(at) | bits.at(at + 1) << 8; };
    std::string texts;
    // The closing record consists of its six bytes of head alone, so at + recordHead equals the
    // size there and the loop ends without looking into it.
    for (size_t at = header; at + recordHead < bits.size();) {
        if (word(at + 4) == drawText) {
            // The parameters of this record begin with the length of the text in two bytes, and
            // the characters follow. Taking exactly that length leaves out the byte that fills up
            // a text of odd length.
            const size_t text = at + recordHead + 2;
            texts.append(bits.begin() + long(text), bits.begin() + long(text) + word(text - 2));
            texts += '\n';
        }
        // The size counts 16-bit words and includes the head, so a record of 5 words moves the
        // position on by 10 bytes.
        at += 2 * size_t(word(at) | word(at + 2) << 16);
    }
    return texts;
}

// Tells a decimal separator from punctuation: the comma of "2.000, 0.870M" does not count because
// a blank follows it, while the one of "0,5" does.
bool HasBetweenDigits(const std::string &text, char separator)
{
    // For a separator at the very start, at - 1 wraps round to the largest size_t, which the
    // comparison with the size turns down before any character is read.
    const auto isDigit = [&](size_t at) { return at < text.size() && text[at] >= '0' && text[at] <= '9'; };
    size_t at = text.find(separator);
    while (at != std::string::npos && !(isDigit(at - 1) && isDigit(at + 1)))
        at = text.find(separator, at + 1);
    return at != std::string::npos;
}

} // namespace

// Draws a chart for every place that writes numbers by itself and searches all its texts. A place
// that ignores the separator of the chart shows up as a point between digits.
TEST(Numbers, HaveTheDecimalPointOfTheUser)
{
    const struct {
        const char *Name;
        int Type;
        std::vector<std::pair<unsigned, int>> Settings;
    } cases[] = {
        {"values", QCGRAPH, {{QCP_nGRAPHTABLE, 2}}},
        {"data labels", QCSGRAPH, {{QCP_nINCLUDEDATALABELS, 1}}},
        {"powers of ten", QCSGRAPH, {{QCP_nXSCALE, 2}, {QCP_nYSCALE, 2}}},
        {"contour colours", QCSGRAPH, {{QCP_nALLOWCONTOURCOLORS, 1}, {QCP_nAXISMETHOD, 24}}},
        {"contour lines", QCSGRAPH, {{QCP_nALLOWCONTOURLINES, 1}, {QCP_nAXISMETHOD, 23}}},
        {"colour scale",
         QCSGRAPH,
         {{QCP_nALLOWCONTOURCOLORS, 1}, {QCP_nAXISMETHOD, 24}, {QCP_nCONTOURCOLORLEGEND, 1}}},
        {"polar", QCPGRAPH, {}},
        {"Smith", QCPGRAPH, {{QCP_nPOLARMODE, 1}}},
        {"slices", QCPIECHART, {}},
        {"surface", QCSGRAPH3D, {{QCP_nAXISMETHOD, 4}}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        const RECT place = {0, 0, 600, 400};
        const int chart = QCcreate(c.Type, 0, &place, 0, 1);
        // Set in the chart itself and before anything is drawn, so that the result does not depend
        // on the settings of the machine that runs the test.
        FindChart(chart)->Locale.DecimalSeparator = ",";
        std::vector<float> x, y, z;
        // Makes 20 values for 4 subsets of 5 points: X runs from 2 to 2.4, Y from 2 to 2.7 and Z
        // from 0 to 2.1. Such narrow ranges need decimals in their numbers, without which there
        // would be no separator to find.
        for (int subset = 0; subset < 4; ++subset) {
            for (int point = 0; point < 5; ++point) {
                x.push_back(2 + 0.1f * float(point));
                y.push_back(2 + 0.1f * float(subset + point));
                z.push_back(0.3f * float(subset + point));
            }
        }
        QCnset(chart, QCP_nSUBSETS, 4);
        QCnset(chart, QCP_nPOINTS, 5);
        QCvset(chart, QCP_faXDATA, x.data(), int(x.size()));
        QCvset(chart, QCP_faYDATA, y.data(), int(y.size()));
        if (c.Type != QCPGRAPH) // has the rings of Smith charts there
            QCvset(chart, QCP_faZDATA, z.data(), int(z.size()));
        for (const auto &[id, value] : c.Settings)
            QCnset(chart, id, value);
        QCreinitialize(chart);
        QCresetimage(chart, 600, 400);
        const std::string texts = TextsOf(QCgetmeta(chart));
        // This check keeps the next one honest, which would also pass for a picture without any
        // decimals.
        EXPECT_TRUE(HasBetweenDigits(texts, ',')) << texts;
        EXPECT_FALSE(HasBetweenDigits(texts, '.')) << texts;
        QCdestroy(chart);
    }
}

// Compares how the same value is written in tables, labels and classes with the power of ten that
// its axis uses. The texts are those of the finished picture.
TEST(Numbers, OfDataAreInTheUnitOfTheirAxis)
{
    using Settings = std::vector<std::pair<unsigned, int>>;
    // The second values are the ones to look for. In millions, 8.7e5 becomes 0.870M. The similar
    // values differ by 700 at most, so three decimals leave only 1.234M and 1.235M to tell them
    // apart.
    const std::vector<float> large = {2e5f, 8.7e5f, 4e6f, 0, 7e5f, 5e5f}, decades = {2, 20, 200, 5, 50, 500},
                             small = {2e-9f, 5e-9f, 3e-9f, 1e-9f, 4e-9f, 2e-9f},
                             similar = {1234400, 1234567, 1235100, 1234500, 1234600, 1235000};
    const Settings table = {{QCP_nGRAPHTABLE, 2}}, labels = {{QCP_nINCLUDEDATALABELS, 1}},
                   box = {{QCP_nPOLYMODE, 4}, {QCP_nINCLUDEDATALABELS, 1}, {QCP_nDATALABELSALLOWED, 1}};
    const struct {
        const char *Name;
        int Type;
        // Only a reference, so the vectors above have to live as long as the cases do.
        const std::vector<float> &Values;
        // The second list is applied after the first and can therefore add to it or override it.
        Settings How, More;
        // TextsOf ends each text with a line break. A break on both sides thus asks for a text
        // that consists of the number alone, while the labels, with a break only at their end, may
        // have something in front.
        const char *Expected; // of the second point
    } cases[] = {
        {"table", QCGRAPH, large, table, {}, "\n0.870M\n"},
        {"table, divided data", QCGRAPH, large, table, {{QCP_nNOAXISEXPONENT, 1}}, "\n0.870M\n"},
        {"table, logarithmic",
         QCGRAPH,
         decades,
         table,
         {{QCP_nYSCALE, 2}, {QCP_nYEXPONENTSET, 6}},
         "\n20.000\n"},
        {"table, opposite sign", QCGRAPH, large, table, {{QCP_nNEGATEYLABELS, 1}}, "\n-0.870M\n"},
        {"labels", QCSGRAPH, large, labels, {}, "2.000, 0.870M\n"},
        {"labels, logarithmic", QCSGRAPH, large, labels, {{QCP_nYSCALE, 2}}, "2.000, 870000.000\n"},
        {"labels, right-hand", QCSGRAPH, large, labels, {{QCP_nRIGHTAXISSUBSETS, 1}}, "2.000, 0.870M\n"},
        {"labels, whole axis near zero", QCSGRAPH, small, labels, {{QCP_nAUTOEXPONENT, 0}}, "2.000, 5e-09\n"},
        {"table, similar values", QCGRAPH, similar, table, {}, "\n1.235M\n"},
        {"classes", QCGRAPH, similar, {{QCP_nALLOWHISTOGRAM, 1}, {QCP_nAXISMETHOD, 10}}, {}, "\n1.2345M\n"},
        {"polar", QCPGRAPH, large, labels, {}, "2.000, 0.870M\n"},
        {"box", QCSGRAPH3D, large, box, {}, "2.000, 0.870M\n"},
    };
    for (const auto &c : cases) {
        const RECT place = {0, 0, 900, 600};
        const int chart = QCcreate(c.Type, 0, &place, 0, 1);
        // X counts from 1, so the second point has X = 2, which is the "2.000" in front of the
        // expected labels.
        const float x[] = {1, 2, 3, 4, 5, 6}, z[] = {1, 1, 1, 1, 1, 1};
        QCnset(chart, QCP_nSUBSETS, 1);
        QCnset(chart, QCP_nPOINTS, 6);
        QCvset(chart, QCP_faXDATA, x, 6);
        QCvset(chart, QCP_faYDATA, c.Values.data(), 6);
        QCvset(chart, QCP_faZDATA, z, 6);
        for (const Settings &settings : {c.How, c.More}) {
            for (const auto &[id, value] : settings)
                QCnset(chart, id, value);
        }
        QCreinitialize(chart);
        QCresetimage(chart, 900, 600);
        const std::string texts = TextsOf(QCgetmeta(chart));
        EXPECT_NE(texts.find(c.Expected), std::string::npos) << c.Name << ":\n" << texts;
        QCdestroy(chart);
    }
}

// Gives the Y axis a fixed range and step and reads its numbers from the bottom up. A number has
// to be exact enough for the place where its tick stands.
TEST(Numbers, OfAxesSayWhereTheirTicksStand)
{
    // Ticks from the minimum start on the minimum itself: -7.25 with step 4 goes on to -3.25 and
    // 0.75. A step of 0.25 is written in fractions, where "0 1/4" is one text. Up to 5e-7 the
    // numbers near zero have exponents, while a range up to 5e-6 shows eight decimals.
    const struct {
        const char *Name;
        std::vector<std::pair<unsigned, int>> Settings;
        double Low, High, Step; // step 0: the chart's own
        const char *Expected;   // the first numbers of the Y axis
    } cases[] = {
        {"steps that are no fractions", {{QCP_nFRACTIONSTEPS, 1}}, 0, 4, 0.75, "0.000 0.750 1.500 2.250"},
        {"fractions", {{QCP_nFRACTIONSTEPS, 1}}, 0, 2, 0.25, "0 0 1/4 0 1/2 0 3/4 1"},
        {"from the minimum", {{QCP_nTICKSFROMMINIMUM, 1}}, 0.6, 5, 1, "0.6 1.6 2.6"},
        {"fractions from the minimum",
         {{QCP_nTICKSFROMMINIMUM, 1}, {QCP_nFRACTIONSTEPS, 1}},
         0.6,
         3,
         0.5,
         "0.600 1.100 1.600"},
        {"from a negative minimum", {{QCP_nTICKSFROMMINIMUM, 1}}, -7.25, 9, 4, "-7.25 -3.25 0.75"},
        {"near zero", {{QCP_nAUTOEXPONENT, 0}}, 0, 5e-9, 5e-10, "0 5e-10 1e-09 1.5e-09"},
        {"near zero, below", {{QCP_nAUTOEXPONENT, 0}}, -5e-9, 0, 2.5e-9, "-5e-09 -2.5e-09 0"},
        {"sixteenths near zero", {{QCP_nAUTOEXPONENT, 0}}, 0, 5e-7, 6.25e-8, "0 6.25e-08 1.25e-07 1.875e-07"},
        {"small steps", {{QCP_nAUTOEXPONENT, 0}}, 0, 5e-6, 1.25e-6, "0.00000000 0.00000125 0.00000250"},
    };
    for (const auto &c : cases) {
        const RECT place = {0, 0, 900, 600};
        const int chart = QCcreate(QCSGRAPH, 0, &place, 0, 1);
        // The two points lie on the ends of the manual range, so the data stay within it.
        const float x[] = {1, 2}, y[] = {float(c.Low), float(c.High)};
        QCnset(chart, QCP_nSUBSETS, 1);
        QCnset(chart, QCP_nPOINTS, 2);
        QCvset(chart, QCP_faXDATA, x, 2);
        QCvset(chart, QCP_faYDATA, y, 2);
        for (const auto &[id, value] : c.Settings)
            QCnset(chart, id, value);
        QCnset(chart, QCP_nYRANGEMODE, 3);
        QCvset(chart, QCP_dAXISMANUALMIN, &c.Low, 1);
        QCvset(chart, QCP_dAXISMANUALMAX, &c.High, 1);
        QCnset(chart, QCP_nMANUALSPACING, 1);
        QCvset(chart, QCP_dAXISTICKSTEP, &c.Step, 1);
        // With a minor step as large as the main one, no further position lies between two ticks.
        QCvset(chart, QCP_dAXISMINORSTEP, &c.Step, 1);
        QCreinitialize(chart);
        QCresetimage(chart, 900, 600);
        std::string texts = TextsOf(QCgetmeta(chart));
        // The numbers of an axis are separate texts. Joined by blanks they can be compared as one
        // sequence, which holds only if they follow each other directly in the picture.
        std::replace(texts.begin(), texts.end(), '\n', ' ');
        EXPECT_NE(texts.find(c.Expected), std::string::npos) << c.Name << ":\n" << texts;
        QCdestroy(chart);
    }
}

// Whatever the chart decides for other data.
TEST(Numbers, KeepThePowerOfTenOfTheHost)
{
    const struct {
        int Type;
        // The property with the exponent of one axis, and the value for QCP_nAUTOEXPONENT while
        // the host sets that exponent.
        unsigned Power, Automatic;
    } cases[] = {
        {QCGRAPH, QCP_nYEXPONENT, 1},    {QCGRAPH, QCP_nYEXPONENT, 0},    {QCSGRAPH, QCP_nXEXPONENT, 1},
        {QCSGRAPH3D, QCP_nZEXPONENT, 1}, {QCSGRAPH3D, QCP_nXEXPONENT, 0},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Type << ' ' << c.Power << ' ' << c.Automatic);
        const RECT place = {0, 0, 600, 400};
        const int chart = QCcreate(c.Type, 0, &place, 0, 1);
        // Gives all three axes the values factor, 2 * factor and 3 * factor. No picture is needed,
        // since the exponent can be read once the chart is initialized.
        const auto show = [&](float factor) {
            const std::vector<float> values = {factor, 2 * factor, 3 * factor};
            for (unsigned data : {QCP_faXDATA, QCP_faYDATA, QCP_faZDATA})
                QCvset(chart, data, values.data(), 3);
            QCreinitialize(chart);
        };
        QCnset(chart, QCP_nSUBSETS, 1);
        QCnset(chart, QCP_nPOINTS, 3);
        // First the chart decides alone: 1e6 to 3e6 give the exponent 6, and 1 to 3 give 0 again,
        // so its own choice does not outlast the data.
        show(1e6f);
        EXPECT_EQ(QCnget(chart, c.Power), 6) << "its own";
        show(1);
        EXPECT_EQ(QCnget(chart, c.Power), 0) << "ends with its values";
        // Brings the chart's own exponent back to 6, so that the host's first value has to replace
        // one that the chart chose.
        show(1e6f);
        QCnset(chart, QCP_nAUTOEXPONENT, int(c.Automatic));
        for (int power : {3, 6, 0}) {
            QCnset(chart, c.Power, power);
            // For the values 1 to 3 the chart itself would take 0, so 3 and 6 can only come from
            // the host. Repeated runs show that a later initialization does not drop them either.
            for (int run = 0; run < 3; ++run) {
                show(1);
                EXPECT_EQ(QCnget(chart, c.Power), power);
            }
        }
        QCdestroy(chart);
    }
}

TEST(Numbers, OfContourLinesSayTheirLevels)
{
    const RECT place = {0, 0, 900, 600};
    const int chart = QCcreate(QCSGRAPH, 0, &place, 0, 1);
    std::vector<float> x, y, z;
    // A grid of 8 by 8 where each row is a subset. Z is 0.6 along two edges and grows to 0.6 +
    // 0.09 * 49 = 5.01 in the opposite corner.
    for (int cell = 0; cell < 64; ++cell) {
        x.push_back(float(cell % 8));
        y.push_back(float(cell / 8));
        z.push_back(0.6f + 0.09f * float((cell % 8) * (cell / 8)));
    }
    QCnset(chart, QCP_nSUBSETS, 8);
    QCnset(chart, QCP_nPOINTS, 8);
    QCvset(chart, QCP_faXDATA, x.data(), 64);
    QCvset(chart, QCP_faYDATA, y.data(), 64);
    QCvset(chart, QCP_faZDATA, z.data(), 64);
    const double step = 1;
    QCvset(chart, QCP_dCONTOURSTEP, &step, 1);
    for (unsigned id : {QCP_nALLOWCONTOURLINES, QCP_nINCLUDEDATALABELS, QCP_nTICKSFROMMINIMUM})
        QCnset(chart, id, 1);
    QCnset(chart, QCP_nAXISMETHOD, 23);
    QCreinitialize(chart);
    QCresetimage(chart, 900, 600);
    const std::string texts = TextsOf(QCgetmeta(chart));
    // Levels that start from the minimum 0.6 with step 1 are 1.6, 2.6 and so on. Levels at
    // multiples of the step would be labelled 1 and 2 instead.
    EXPECT_NE(texts.find("\n1.6\n"), std::string::npos) << texts;
    QCdestroy(chart);
}
