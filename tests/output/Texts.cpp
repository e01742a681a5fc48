// The data of every type of chart as text, as a spreadsheet reads it.
#include "frame/Charts.h"
#include "output/TextExport.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace {

// An ordinary number until a test makes it the chart's null value.
constexpr float NoValue = 1e20f;

// Two subsets, three points.
class TextChart {
public:
    // The first label has a comma and quotes, which a comma separated list must escape; tabs
    // separate the labels themselves. The settings are applied last and so override what is set
    // before them.
    explicit TextChart(int type, std::initializer_list<std::pair<unsigned, int>> settings = {})
    {
        const RECT place = {0, 0, 600, 400};
        Handle = QCcreate(type, 0, &place, 0, 1);
        QCnset(Handle, QCP_nSUBSETS, 2);
        QCnset(Handle, QCP_nPOINTS, 3);
        QCvset(Handle, QCP_szaSUBSETLABELS, "North, \"old\"\tSouth", 2);
        QCvset(Handle, QCP_szaPOINTLABELS, "Jan\tFeb\tMar", 3);
        for (const auto &[id, value] : settings)
            QCnset(Handle, id, value);
    }
    ~TextChart() { QCdestroy(Handle); }
    // A copy would destroy the same chart a second time.
    TextChart(const TextChart &) = delete;
    TextChart &operator=(const TextChart &) = delete;

    // Values run subset after subset: the first three belong to North, the next three to South.
    void SetData(unsigned id, std::initializer_list<float> values) const
    {
        QCvset(Handle, id, std::data(values), int(values.size()));
    }
    std::string Write(const TextExportDescriptor &choice) const
    {
        // Brings the chart up to date with the properties and data set since it was created,
        // before its text is written.
        QCreinitialize(Handle);
        return WriteExportText(*FindChart(Handle), choice);
    }

    int Handle = 0;
};

constexpr auto Whole = ExportPrecision::Whole;
constexpr auto Table = ExportStyle::Table;
constexpr auto Comma = TextDelimiter::Comma;

} // namespace

// Who reads a file expects the bytes of the host, also when nobody has told their character set.
TEST(TextExport, WritesTextsAsTheHostDoes)
{
    const std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("texts-" + std::to_string(getpid()));
    for (const int charSet : {0, 128}) {
        const TextChart graph(QCGRAPH, {{QCP_nCHARSET, charSet}});
        // The bytes are compared as they stand, so any conversion on the way to the file would
        // show, whichever character set is given.
        const std::string name = "\x94\x84\x8F\xE3\x83\x8C\x83|\x81[\x83g"; // Japanese
        QCvset(graph.Handle, QCP_szaSUBSETLABELS, (name + "\tSouth").c_str(), 2);
        QCreinitialize(graph.Handle);
        EXPECT_TRUE(ExportTextData(*FindChart(graph.Handle), {}, path.string()));
        // Binary, so that reading does not translate anything either.
        std::ifstream file(path, std::ios::binary);
        const std::string text(std::istreambuf_iterator<char>(file), {});
        EXPECT_NE(text.find(name), std::string::npos) << charSet;
    }
    std::filesystem::remove(path);
}

TEST(TextExport, LaysOutListsAndTables)
{
    const TextChart graph(QCGRAPH);
    graph.SetData(QCP_faYDATA, {1.5f, 1234567, NoValue, 1e25f, -0.25f, 7});
    // Widened from the float on purpose: 1e20f is not exactly 1e20, and the marker has to equal
    // the stored data. The value 1e25f is larger than the marker and still counts as a number.
    const double missing = NoValue;
    QCvset(graph.Handle, QCP_dNULLDATAVALUE, &missing, 1);

    // A missing value becomes a single space, as does the corner of a table. Without Whole, the
    // values have the decimals of the chart, -0.250 instead of -0.25. Kind 1 adds the number of
    // the point, counted from 1. Quotes are doubled only where commas separate; a table keeps its
    // tabs even if Comma is chosen, and so leaves North, "old" as it is.
    const struct {
        const char *Name;
        TextExportDescriptor Choice;
        const char *Text;
    } cases[] = {
        {"a list of values",
         {.WithLabels = false, .Precision = Whole},
         "1.5\r\n1234567\r\n \r\n1e+25\r\n-0.25\r\n7\r\n"},
        {"as shown", {.Subsets = {1}, .Points = {1, 2}, .WithLabels = false}, "-0.250\r\n7.000\r\n"},
        {"numbered, with commas",
         {.Kind = 1, .Points = {0}, .Precision = Whole, .Delimiter = Comma},
         "\"North, \"\"old\"\"\",Jan,1,1.5\r\nSouth,Jan,1,1e+25\r\n"},
        {"a table, always with tabs",
         {.Precision = Whole, .Style = Table, .Delimiter = Comma},
         " \tJan\tFeb\tMar\r\nNorth, \"old\"\t1.5\t1234567\t \r\nSouth\t1e+25\t-0.25\t7\r\n"},
        {"points as rows",
         {.Subsets = {1}, .Precision = Whole, .Style = Table, .Rows = TableRows::Points},
         " \tSouth\r\nJan\t1e+25\r\nFeb\t-0.25\r\nMar\t7\r\n"},
        {"numbered cells",
         {.Kind = 1, .Points = {0}, .WithLabels = false, .Precision = Whole, .Style = Table},
         "1, 1.5\r\n1, 1e+25\r\n"},
    };
    for (const auto &c : cases)
        EXPECT_EQ(graph.Write(c.Choice), c.Text) << c.Name;
}

// Currents of some nanoamperes are read back as such, with any number of decimals.
TEST(TextExport, WritesNoZeroForWhatIsNone)
{
    for (int type : {QCGRAPH, QCSGRAPH, QCPGRAPH, QCPIECHART, QCSGRAPH3D}) {
        const TextChart chart(type);
        for (unsigned data : {QCP_faXDATA, QCP_faYDATA, QCP_faZDATA}) {
            // A pie has its values in the X data alone.
            if (type != QCPIECHART || data == QCP_faXDATA)
                chart.SetData(data, {3.72e-9f, 0, 0.0004f, 0.5f, 2, 3});
        }
        // Leaves the precision at its default, since a fixed number of decimals is what would turn
        // 3.72e-9 into zero.
        const auto write = [&](unsigned point) {
            return chart.Write({.Subsets = {0}, .Points = {point}, .WithLabels = false});
        };
        // Some types write several values in a line. The start checks the first column and the end
        // the last one.
        EXPECT_TRUE(write(0).starts_with("3.72e-09")) << type << write(0);
        EXPECT_TRUE(write(0).ends_with("3.72e-09\r\n")) << type << write(0);
        EXPECT_TRUE(write(2).starts_with("0.0004")) << type << write(2);
    }
}

TEST(TextExport, GivesTheDataOfEveryType)
{
    const TextExportDescriptor list = {
        .Subsets = {0}, .Points = {0, 1}, .WithLabels = false, .Precision = Whole};
    const auto write = [&](int type, std::initializer_list<std::pair<unsigned, int>> settings, int kind = 0) {
        const TextChart chart(type, settings);
        // The first subset adds up to 100, so for a pie each value equals its percentage, and the
        // texts of kinds 0 and 1 differ only in the sign.
        chart.SetData(QCP_faXDATA, {10, 30, 60, 1, 2, 3});
        if (type != QCPIECHART)
            chart.SetData(QCP_faYDATA, {100, 200, 300, 4, 5, 6});
        if (type == QCSGRAPH3D)
            chart.SetData(QCP_faZDATA, {0.1f, 0.2f, 0.3f, 7, 8, 9});
        TextExportDescriptor choice = list;
        choice.Kind = kind;
        return chart.Write(choice);
    };
    EXPECT_EQ(write(QCSGRAPH, {}), "10\t100\r\n30\t200\r\n");
    EXPECT_EQ(write(QCPGRAPH, {}), "10\t100\r\n30\t200\r\n");
    EXPECT_EQ(write(QCPIECHART, {}), "10.000000\r\n30.000000\r\n");
    EXPECT_EQ(write(QCPIECHART, {}, 1), "10.000000%\r\n30.000000%\r\n");
    // The columns come in the order X, Z, Y. In the polygon mode of the next check, only Y is
    // written.
    EXPECT_EQ(write(QCSGRAPH3D, {}), "10\t0.1\t100\r\n30\t0.2\t200\r\n");
    EXPECT_EQ(write(QCSGRAPH3D, {{QCP_nPOLYMODE, 2}}), "100\r\n200\r\n");
}
