// Every property of every type, by the tables: what a host sets it reads back, and no two properties share a
// member unless they are meant to.
#include "PropertyChart.h"
#include "frame/properties/PropertyTables.h"

#include <cstring>
#include <map>
#include <set>

namespace {

// Walks a range of property numbers for five chart types and drives them through the calls that a
// host uses. SubjectsOf turns table rows into subjects, one for each working axis or table that
// counts; Choose selects that axis or table in the chart, and Set and Read then pick the call by
// the kind of the row. The seed of a subject gives both the value written and the value expected.
// The last test does without subjects and checks which call answers for which number.
constexpr int Types[] = {QCGRAPH, QCPIECHART, QCSGRAPH, QCPGRAPH, QCSGRAPH3D};
constexpr unsigned First = 2100, Last = 4199;

// Numbers with rules of their own, and second numbers of a member.
const std::set<unsigned> Special = {
    QCP_nSUBSETS,        QCP_nPOINTS,           QCP_nMAXPRECISION,   QCP_nCURSORSUBSET,
    QCP_nCURSORPOINT,    QCP_nDEBUGOUTPUT,      QCP_nQUICKSTYLE,     QCP_nWORKINGTABLE,
    QCP_nWORKINGAXIS,    QCP_nPOINTSTYLE,       QCP_nKEEPZOOM,       QCP_nPOINTSPERPAGE,
    QCP_nPOINTSPERPAGE2, QCP_nPOLARANGLEOFFSET, QCP_nFEWPOINTSPAGE2, QCP_nPOINTLABELORIENTX,
    QCP_nPOLARMODE,
};

// Row points into what FindProperty returned, which has to outlive the subject. Elements stay
// below 8, so seeds cannot meet: 2100 with element 5 gives 16805, and 2101 starts at 16808. The
// largest seed, 33597, is still exact as a float.
struct Subject {
    unsigned Id;
    int Element; // working axis or table
    const Property &Row;
    // Differs from the value of every other subject.
    int Seed() const { return int(Id) * 8 + Element; }
};

std::vector<Subject> SubjectsOf(const PropertyChart &chart)
{
    std::vector<Subject> subjects;
    for (unsigned id = First; id <= Last; ++id) {
        const Property *const row = FindProperty(*chart, id);
        // Left out is whatever cannot make the plain round trip of one write and one equal read.
        if (!row || row->IsReadOnly || row->IsAppend || Special.count(id) ||
            !(row->Source.Member || row->Source.Compute) || row->Source.Kind == ValueKind::Polygons ||
            row->Source.Kind == ValueKind::DoubleCells || !QCValidateProperty(chart->ObjectType, id))
            continue;
        // A single property has one value whatever axis is chosen. Several subjects for it would
        // overwrite each other and fail when read back.
        const bool isSingle = row->Chosen == Choice::None ||
                              (row->Chosen == Choice::Band && chart->ObjectType == QCPGRAPH) ||
                              chart->ObjectType == QCPIECHART || chart->ObjectType == QCSGRAPH3D;
        // The order matters: a table property keeps six elements even on the types that count as
        // single for axes.
        const int count = row->Chosen == Choice::ExtraAxis           ? 5
                          : isSingle && row->Chosen != Choice::Table ? 1
                                                                     : 6;
        for (int element = 0; element < count; ++element)
            subjects.push_back({id, element, *row});
    }
    return subjects;
}

// The choice is state of the chart, not an argument of the calls, so it has to precede each Set
// and each Read.
void Choose(const PropertyChart &chart, const Subject &subject)
{
    QCnset(chart, QCP_nWORKINGTABLE, subject.Element);
    if (chart->ObjectType != QCPIECHART && chart->ObjectType != QCSGRAPH3D)
        QCnset(chart, QCP_nWORKINGAXIS, subject.Element);
}

// The bytes that QCvset takes for a property; its number of elements in `count`.
std::string BytesFor(const Subject &subject, int &count)
{
    const auto bytes = [](const auto &values) {
        return std::string(reinterpret_cast<const char *>(&values), sizeof values);
    };
    const int seed = subject.Seed();
    // Three is the length of the arrays and labels below; scalars and records are passed with the
    // same count.
    count = 3;
    switch (subject.Row.Source.Kind) {
    case ValueKind::Float:
        return bytes(float(seed));
    case ValueKind::Double:
        return bytes(seed + 0.5);
    case ValueKind::FloatArray:
        return bytes(std::array{float(seed), 1.0f, 2.0f});
    case ValueKind::DoubleArray:
        return bytes(std::array{seed + 0.5, 1.0, 2.0});
    case ValueKind::UIntArray:
        return bytes(std::array{seed, 1, -2});
    case ValueKind::LabelArray:
        // Labels are read back with a tab after the last one too, so the text is written in that
        // form to compare equal.
        return std::to_string(seed) + "\tb\tc\t";
    default: {
        std::string record(subject.Row.Source.Size, 0);
        std::memcpy(record.data(), &seed, sizeof seed);
        // A mark in the last byte shows whether the whole record was kept, not just its beginning.
        record[record.size() - 1] = 7;
        if (subject.Id == QCP_structCUSTOMGRIDNUMBER)
            record.back() = 0; // the end of its text
        return record;
    }
    }
}

int Set(const PropertyChart &chart, const Subject &subject)
{
    if (subject.Row.Source.Kind == ValueKind::Int)
        return QCnset(chart, subject.Id, subject.Seed());
    if (subject.Row.Source.Kind == ValueKind::Text)
        return QCszset(chart, subject.Id, std::to_string(subject.Seed()).c_str());
    int count = 0;
    const std::string bytes = BytesFor(subject, count);
    return QCvset(chart, subject.Id, bytes.c_str(), count);
}

std::string Read(const PropertyChart &chart, const Subject &subject)
{
    if (subject.Row.Source.Kind == ValueKind::Int)
        return std::to_string(QCnget(chart, subject.Id));
    if (subject.Row.Source.Kind == ValueKind::Text) {
        char text[300] = {};
        EXPECT_EQ(QCszget(chart, subject.Id, text), 1);
        return text;
    }
    // A null buffer asks for the size. The call can also give -1, which would become a huge length
    // without the lower bound of 0.
    std::string bytes(size_t(std::max(QCvget(chart, subject.Id, nullptr), 0)), 0);
    EXPECT_EQ(QCvget(chart, subject.Id, bytes.data()), 0);
    return bytes;
}

// What Read gives after Set.
std::string Expected(const Subject &subject)
{
    int count = 0;
    const ValueKind kind = subject.Row.Source.Kind;
    // Both kinds come back from Read as decimal text; the others compare byte by byte.
    return kind == ValueKind::Int || kind == ValueKind::Text ? std::to_string(subject.Seed())
                                                             : BytesFor(subject, count);
}

TEST(EveryProperty, KeepsItsOwnValue)
{
    for (const int type : Types) {
        const PropertyChart chart(type);
        ASSERT_NE(int(chart), 0);
        // The limit of 1048576 lies far above the largest seed and is set first, so that it cuts
        // no written value short.
        QCnset(chart, QCP_nMAXPRECISION, 1 << 20);
        const std::vector<Subject> subjects = SubjectsOf(chart);
        // Without this, a filter that dropped everything would let the loops pass without testing
        // anything.
        EXPECT_GT(subjects.size(), 300u);
        for (const Subject &subject : subjects) {
            Choose(chart, subject);
            EXPECT_EQ(Set(chart, subject), 1) << subject.Id << " on " << type;
        }
        // Reading starts only after the last write, so two properties that share a member show up:
        // the earlier one returns the seed of the later one.
        for (const Subject &subject : subjects) {
            SCOPED_TRACE(testing::Message() << subject.Id << " of " << subject.Element << " on " << type);
            Choose(chart, subject);
            EXPECT_EQ(Read(chart, subject), Expected(subject));
        }
    }
}

TEST(EveryProperty, IsResetToThatOfANewChart)
{
    // These survive a reset, so the written value is expected of them instead of that of a new
    // chart.
    const std::set<unsigned> ofTheWindow = {QCP_nDIALOGOPEN, QCP_nMAXIMIZEDWINDOW, QCP_nALTTARGETWINDOW};
    for (const int type : Types) {
        const PropertyChart chart(type), fresh(type);
        const std::vector<Subject> subjects = SubjectsOf(chart);
        for (const Subject &subject : subjects) {
            Choose(chart, subject);
            Set(chart, subject);
        }
        EXPECT_EQ(QCreset(chart), 1);
        QCreinitialize(fresh);
        QCnset(fresh, QCP_nIMAGEDIRTY, 1); // the picture of the reset chart has changed
        for (const Subject &subject : subjects) {
            SCOPED_TRACE(testing::Message() << subject.Id << " of " << subject.Element << " on " << type);
            // Each chart has its own working axis and table, and both must point to the same
            // element.
            Choose(chart, subject);
            Choose(fresh, subject);
            EXPECT_EQ(Read(chart, subject),
                      ofTheWindow.count(subject.Id) ? Expected(subject) : Read(fresh, subject));
        }
    }
}

TEST(EveryProperty, IsKnownToTheFunctionsOfItsKindOnly)
{
    for (const int type : Types) {
        const PropertyChart chart(type);
        alignas(8) char buffer[1 << 15] = {};
        for (unsigned id = First; id <= Last; ++id) {
            // A number that the type does not have gives 0, while a known one asked through the
            // wrong function gives -1.
            if (!QCValidateProperty(type, id)) {
                EXPECT_EQ(QCnget(chart, id), 0) << id;
                EXPECT_EQ(QCvget(chart, id, buffer), 0) << id;
                continue;
            }
            const Property *const row = FindProperty(*chart, id);
            // A valid number may have no row; it then counts as neither integer nor text.
            const bool isInt = row && row->Source.Kind == ValueKind::Int;
            const bool isText = row && (row->Source.Kind == ValueKind::Text || row->IsAlsoText);
            if (!isInt) {
                EXPECT_EQ(QCnget(chart, id), -1) << id;
            }
            EXPECT_EQ(QCszget(chart, id, buffer), isText) << id;
            // A property that is also text answers QCvget as well, so it is left out here.
            if (isInt || (isText && !row->IsAlsoText)) {
                EXPECT_EQ(QCvget(chart, id, buffer), -1) << id;
            }
            // All four ways of writing must refuse, including the cell and run calls.
            if (row && row->IsReadOnly) {
                EXPECT_EQ(QCnset(chart, id, 1), 0) << id;
                EXPECT_EQ(QCvset(chart, id, buffer, 1), 0) << id;
                EXPECT_EQ(QCvsetcell(chart, id, 0, buffer), 0) << id;
                EXPECT_EQ(QCvsetEx(chart, id, 0, 1, buffer, nullptr), 0) << id;
            }
        }
    }
}

} // namespace
