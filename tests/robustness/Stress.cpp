// A host without manners: random and extreme values for every property, builds and exports of any size,
// input, damaged states, and notifications that are answered by changing or destroying the chart. What a
// chart draws then does not matter; it must not crash, hang, write past a buffer or call a failure a success.
//
// STRESS_SEEDS "first count" plays other games, STRESS_STEPS "1 2 ..." only some steps of them, STRESS_TRACE
// tells what they do.
#include "frame/Charts.h"
#include "frame/properties/PropertyTables.h"
#include "qccodes.h"
#include "qcgrpcs.h"
#include "support/ClosedStreams.h"
#include "support/ForeignState.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QTimer>
#include <QWidget>

#include <algorithm>
#include <cfloat>
#include <climits>
#include <cmath>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <memory>
#include <random>
#include <set>
#include <sstream>
#include <string>
#include <thread>
#include <vector>

namespace {

using Bytes = std::vector<unsigned char>;

// Random choices that are the same on every machine.
class Dice {
public:
    // The standard fixes the numbers that mt19937_64 gives for a seed, but not what its
    // distributions make of them. So the methods below reduce the raw numbers themselves.
    explicit Dice(std::uint64_t seed) : engine(seed) {}
    // Gives 0 to count - 1. The count must be positive: zero would divide by zero, and a negative
    // one would become a huge unsigned divisor.
    int Below(int count) { return int(engine() % std::uint64_t(count)); }
    bool OneIn(int count) { return Below(count) == 0; }
    // Both ends are included, so Between(-1, 50) picks one of 52 values. The span has to fit an
    // int.
    int Between(int low, int high) { return low + Below(high - low + 1); }
    // An entry that is listed twice comes twice as often: {0, 0, 20, 5, 2} gives 0 in two of five
    // draws. The result refers into the list, so that of a temporary list must be used or copied
    // within the same expression. The list may not be empty.
    template <typename List> auto &Of(const List &list) { return list[size_t(Below(int(std::size(list))))]; }
    unsigned Bits() { return unsigned(engine()); }

private:
    std::mt19937_64 engine;
};

bool tracing = false;
template <typename... Parts> void Trace(const Parts &...parts)
{
    // std::endl flushes, so the last line is out even if the next call crashes. The arguments are
    // evaluated whether or not anything is printed, and Load relies on that.
    if (tracing)
        ((std::cerr << parts << ' '), ...) << std::endl;
}

// Values

int AnyInt(Dice &dice)
{
    constexpr int extremes[] = {INT_MIN, INT_MIN + 1, -1000000, -8000, -100,  -2,     -1,      8000,
                                8001,    10000,       32000,    32767, 65535, 100000, INT_MAX, INT_MAX - 1};
    // Half of the draws reach the default and give 0 to 3; the extremes come once in eight.
    switch (dice.Below(8)) {
    case 0:
        return dice.Of(extremes);
    case 1:
        return dice.Between(0, 300);
    case 2:
        return dice.Between(0, 0xFFFFFF);
    case 3:
        return dice.Between(0, 40);
    default:
        return dice.Between(0, 3);
    }
}

int AnySide(Dice &dice)
{
    constexpr int sides[] = {0, 1, 50, 5000, -1, INT_MAX, INT_MIN, 100000, 76, 200, 300, 400, 800};
    return dice.OneIn(2) ? dice.Of(sides) : dice.Between(50, 1500);
}

double AnyReal(Dice &dice)
{
    constexpr double extremes[] = {0,    -0.0,  NAN,          INFINITY, -INFINITY, 1e308,           -1e308,
                                   1e38, -1e38, DBL_TRUE_MIN, 1e-300,   1e-30,     1 + DBL_EPSILON, 1e9,
                                   -1e9, 1e15,  2958465};
    // The date case moves in steps of an hour, from 40000 to just below 56667. The powers of ten
    // include zero, as the factor runs from -9 to 9.
    switch (dice.Below(8)) {
    case 0:
        return dice.Of(extremes);
    case 1:
        return 40000 + dice.Below(400000) / 24.0; // a date
    case 2:
        return std::pow(10.0, dice.Between(-12, 12)) * dice.Between(-9, 9);
    case 3:
        return dice.Between(-100, 100);
    default:
        return dice.Between(0, 1000) / 10.0;
    }
}

std::string AnyText(Dice &dice)
{
    // None of these contains a tab, because AnyTexts and SetTopic use it to end each element.
    // "%s%n%f" would show if a text were ever used as a printf format.
    static const std::string texts[] = {"",
                                        " ",
                                        "a",
                                        "Sales",
                                        "Two|parts|and more",
                                        "one line\nand another",
                                        "100%",
                                        "%s%n%f",
                                        "1700",
                                        "1710",
                                        "/nowhere.bmp",
                                        "\xFF\xFE\x80",
                                        "\xC3",
                                        "\xE6\x97\xA5\xE6\x9C\xAC",
                                        std::string(70, 'w'),
                                        std::string(2000, 'x'),
                                        "a b c d e f g h i j k",
                                        std::string(300, '\xE2'),
                                        "Arial",
                                        "||||",
                                        "12.5",
                                        "+|-|x",
                                        "\x01\x02\x03",
                                        "yyyy-mm-dd",
                                        "$|.2|f",
                                        "-1e99"};
    return dice.Of(texts);
}

// Properties, as the header lists them

enum class Kind { Int, Text, Float, Double, Record, Floats, Doubles, Ints, Texts, ReadOnly };
// One entry of the header: "QCP_szaSUBSETLABELS = number" becomes that number, the name
// "szaSUBSETLABELS" and Kind::Texts.
struct Property {
    unsigned Id;
    std::string Name;
    // The order of the enumerators counts: SetCell and Read compare with Kind::Floats to tell the
    // arrays from single values and records.
    Kind What;
};

std::vector<Property> ReadProperties()
{
    // The first match wins, so a longer prefix has to stand before the shorter one that it begins
    // with. With "sz" ahead of "sza", szaSUBSETLABELS would pass for a single text. A name that
    // fits no prefix keeps Kind::Int, the zero value.
    const std::pair<const char *, Kind> kinds[] = {
        {"recta", Kind::ReadOnly}, {"rect", Kind::Record}, {"struct", Kind::Record}, {"sza", Kind::Texts},
        {"sz", Kind::Text},        {"dwa", Kind::Ints},    {"da", Kind::Doubles},    {"fa", Kind::Floats},
        {"na", Kind::Ints},        {"n", Kind::Int},       {"f", Kind::Float},       {"d", Kind::Double},
    };
    std::vector<Property> properties;
    std::ifstream header(QC_PROPERTIES_HEADER);
    // Reads words separated by white space, so that comments and other declarations fall through.
    // The number ends at the comma after it. If no number follows the equals sign, the stream
    // fails and the loop ends there, which the test notices by the count of properties.
    for (std::string name, is; header >> name;) {
        Property property = {};
        if (name.rfind("QCP_", 0) != 0 || !(header >> is) || is != "=" || !(header >> property.Id))
            continue;
        property.Name = name.substr(4);
        for (const auto &[prefix, kind] : kinds) {
            if (property.Name.rfind(prefix, 0) == 0) {
                property.What = kind;
                break;
            }
        }
        properties.push_back(property);
    }
    header.clear();
    return properties;
}

const std::vector<Property> &Properties()
{
    // Read once and never changed afterwards, so pointers to its elements, as in SetProperty and
    // SetCell, stay valid.
    static const std::vector<Property> properties = ReadProperties();
    return properties;
}

// The type of the argument decides how many bytes are added, so callers convert first:
// float(value) adds four, a double eight. Only types that may be copied byte by byte fit.
template <typename T> void Append(Bytes &bytes, T value)
{
    const auto *const first = reinterpret_cast<const unsigned char *>(&value);
    bytes.insert(bytes.end(), first, first + sizeof value);
}

// Exactly as many bytes as the library may read.
Bytes AnyElements(Dice &dice, Kind kind, int count)
{
    Bytes bytes;
    // A count of zero or less leaves the result empty, and its data() may then be null. Hosts may
    // pass such counts too, so callers hand them on unchanged.
    for (int i = 0; i < count; ++i) {
        if (kind == Kind::Floats || kind == Kind::Float)
            Append(bytes, float(AnyReal(dice)));
        else if (kind == Kind::Doubles || kind == Kind::Double)
            Append(bytes, AnyReal(dice));
        else
            Append(bytes, AnyInt(dice));
    }
    return bytes;
}

// Faces in space; few of them are what a host should pass.
Bytes AnyFaces(Dice &dice, int count)
{
    Bytes bytes;
    for (int i = 0; i < count; ++i) {
        Polygon3D face = {};
        for (auto &corner : face.Vertex) {
            for (float &place : corner)
                place = dice.OneIn(10) ? float(AnyReal(dice)) : float(dice.Between(-100, 100));
        }
        // One count in eight is any int and may go far beyond the corners that the face has room
        // for, or below zero.
        face.VertexCount = dice.OneIn(8) ? AnyInt(dice) : dice.Between(3, 4);
        face.Color = COLORREF(dice.Below(0xFFFFFF));
        face.Flags = dice.OneIn(3) ? dice.Bits() : unsigned(dice.Below(64));
        Append(bytes, face);
    }
    return bytes;
}

std::string AnyTexts(Dice &dice, int count)
{
    std::string texts;
    // The last text gets its tab as well, so the number of tabs equals the count. A count of zero
    // or less gives an empty string.
    for (int i = 0; i < count; ++i)
        texts += AnyText(dice) + '\t';
    return texts;
}

// Reads into a buffer of the size that the library promises to keep to.
template <typename Function> void ReadInto(size_t promised, const std::string &name, const Function &read)
{
    constexpr unsigned char untouched = 0xA5;
    constexpr std::ptrdiff_t behind = 64;
    // For a promise of 12 bytes the buffer has 76, and the last 64 must still hold the pattern
    // after the call. A promise of 0 means that nothing may be written at all.
    Bytes buffer(promised + size_t(behind), untouched);
    read(buffer.data());
    EXPECT_EQ(std::count(buffer.end() - behind, buffer.end(), untouched), behind) << name;
}

// The host

class Session {
public:
    // A session is one game with one chart. The seed alone decides the type of chart, whether it
    // has a host window, how eagerly notifications are answered, and each step.
    explicit Session(std::uint64_t seed);
    ~Session();
    // Needs no step before it: it makes a new chart if there is none, and its dice depend only on
    // the seed and the number.
    void Step(int number);

    static constexpr int Steps = 150;

private:
    using Action = void (Session::*)(Dice &);
    struct Choice {
        const char *Name;
        int Weight;
        Action Run;
    };
    // Act draws from this list by weight, both for a step and for the answer to a notification.
    static const std::vector<Choice> Actions;

    // Not while it gets another window and handle.
    bool IsChart() const { return QCnget(chart, QCP_nOBJECTTYPE) == type; }

    // Stored charts may not name millions of cells without bringing data.
    bool LoadsItself() const
    {
        // The product is taken in double, since 100000 subsets of 100000 points would overflow an
        // int.
        constexpr double mostCells = 2'000'000;
        return IsChart() && double(QCnget(chart, QCP_nSUBSETS)) * QCnget(chart, QCP_nPOINTS) <= mostCells;
    }

    void Act(Dice &dice);
    void RunMessages(Dice &dice);
    size_t LongestText(const Property &property) const;
    void Create(Dice &dice);
    void Destroy(Dice &);
    void SetProperty(Dice &dice);
    void SetData(Dice &dice);
    void SetMethod(Dice &dice);
    void SetTopic(Dice &dice);
    void SetCell(Dice &dice);
    void SetRecord(Dice &dice);
    void Read(Dice &dice);
    void Reinitialize(Dice &dice);
    void Build(Dice &dice);
    void ExportFile(Dice &dice);
    void ExportMemory(Dice &dice);
    void Draw(Dice &dice);
    void PlayPicture(Dice &dice);
    void Store(Dice &dice);
    void Load(Dice &dice);
    void Files(Dice &dice);
    void Send(Dice &dice);
    void Command(Dice &dice);
    void Paint(Dice &dice);
    void Resize(Dice &dice);
    void CallPlatform(Dice &dice);
    void OpenMenu(Dice &dice);
    void Dialogs(Dice &dice);
    void Query(Dice &dice);

    // Static, as a window class takes a plain function; it finds its session through current.
    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

    std::uint64_t seed;
    // The answers are counted per step. The depth tells how many notifications are being answered
    // at the moment, and an answerRate of 0 means that none is.
    int step = 0, answers = 0, depth = 0, answerRate;
    // Set only while QCcreate takes the chart to another window. Destroying it is expected to fail
    // in that time.
    bool isMoving = false;
    int type, chart = 0;
    HWND parent = 0;
    // The last state that Store kept as a whole, empty before that. Load damages a copy of it.
    Bytes state;
    // The counts that the chart had when the state was stored. Load passes them to ChangeCounts
    // together with the bytes.
    std::int32_t subsetsInState = 0, pointsInState = 0;
    std::string folder;
    // The session that Procedure serves. There can be only one at a time.
    static inline Session *current = nullptr;
};

constexpr int Types[] = {QCGRAPH, QCSGRAPH, QCPGRAPH, QCPIECHART, QCSGRAPH3D};

// The weights add up to 292, so "property" comes in about 41 of 100 draws. A change of weight,
// order or number of entries gives the old seeds other games, and a failure noted by its seed and
// step may no longer come back.
const std::vector<Session::Choice> Session::Actions = {
    {"property", 120, &Session::SetProperty},
    {"data", 12, &Session::SetData},
    {"method", 12, &Session::SetMethod},
    {"topic", 14, &Session::SetTopic},
    {"cell", 20, &Session::SetCell},
    {"record", 1, &Session::SetRecord},
    {"read", 6, &Session::Read},
    {"reinitialize", 14, &Session::Reinitialize},
    {"build", 14, &Session::Build},
    {"export file", 4, &Session::ExportFile},
    {"export memory", 3, &Session::ExportMemory},
    {"draw", 4, &Session::Draw},
    {"play", 3, &Session::PlayPicture},
    {"store", 3, &Session::Store},
    {"load", 3, &Session::Load},
    {"files", 2, &Session::Files},
    {"send", 25, &Session::Send},
    {"command", 8, &Session::Command},
    {"paint", 8, &Session::Paint},
    {"resize", 4, &Session::Resize},
    {"platform", 3, &Session::CallPlatform},
    {"menu", 1, &Session::OpenMenu},
    {"dialogs", 1, &Session::Dialogs},
    {"query", 6, &Session::Query},
    {"destroy", 1, &Session::Destroy},
};

Session::Session(std::uint64_t s) : seed(s)
{
    Dice dice(seed * 1000003);
    // Five seeds in a row cover the five types.
    type = Types[seed % std::size(Types)];
    // In two of five sessions notifications are never answered; in the others one in 20, 5 or 2
    // is.
    answerRate = dice.Of(std::vector{0, 0, 20, 5, 2});
    // The process id keeps test programs that run at the same time out of each other's files.
    folder = (std::filesystem::temp_directory_path() / ("stress-" + std::to_string(getpid()))).string();
    std::filesystem::create_directories(folder);
    // Has to come before the windows are created, as Procedure leaves messages to the default
    // while there is no session.
    current = this;
    const WNDCLASSA host = {0, Procedure, "StressHost"};
    RegisterClassA(&host);
    // Seeds 0 to 4 have no host window, 5 to 9 have one, and so on, so ten seeds in a row show
    // each type both ways.
    if (seed / std::size(Types) % 2)
        parent = CreateWindowExA(0, "StressHost", "", WS_POPUP | WS_VISIBLE, 0, 0, 700, 500, 0, 0);
    Create(dice);
}

Session::~Session()
{
    // Destroying windows may notify the host once more, and an answer would act on a session that
    // is ending.
    answerRate = 0;
    QCdestroy(chart);
    if (parent)
        DestroyWindow(parent);
    // Only after the windows are gone, so that Procedure still finds the session while they end.
    current = nullptr;
    std::filesystem::remove_all(folder);
}

void Session::Create(Dice &dice)
{
    const RECT place = {0, 0, dice.Between(0, 700), dice.Between(0, 500)};
    // The member chart stays 0 until QCcreate returns, so notifications sent during the creation
    // find no chart to act on.
    chart = QCcreate(type, dice.OneIn(8) ? 0 : WS_VISIBLE, &place, parent, 1);
    Trace("create", type, place.right, place.bottom, "->", chart);
}

void Session::Step(int number)
{
    step = number;
    answers = 0;
    // Each step has dice of its own, so leaving out steps does not change the choices of the
    // others. For seed 2 the constructor uses 2000006, step 0 uses 2000007 and step 1 uses
    // 2000008.
    Dice dice(seed * 1000003 + std::uint64_t(number) + 1);
    // This clock counts the time of the processor, so waiting does not make a step slow.
    const std::clock_t before = std::clock();
    // An earlier step, or an answer to a notification in it, may have destroyed the chart. The new
    // one has the same type.
    if (!chart)
        Create(dice);
    Act(dice);
    const double seconds = double(std::clock() - before) / CLOCKS_PER_SEC;
    // In seconds, read once for the whole run. Exceeding it is only reported and does not fail the
    // test.
    static const double limit = std::getenv("STRESS_SLOW") ? std::atof(std::getenv("STRESS_SLOW")) : 1;
    if (seconds > limit)
        std::cerr << "SLOW seed " << seed << " step " << number << ": " << seconds << " s\n";
}

void Session::Act(Dice &dice)
{
    int total = 0;
    for (const Choice &choice : Actions)
        total += choice.Weight;
    // Each weight is taken off until the place falls below zero. For 125, "property" leaves 5,
    // then "data" leaves -7 and is chosen.
    int place = dice.Below(total);
    for (const Choice &choice : Actions) {
        if ((place -= choice.Weight) < 0) {
            // Actions that answer a notification are indented by four more spaces for each level.
            Trace(std::string(size_t(depth) * 4, ' '), step, choice.Name);
            (this->*choice.Run)(dice);
            return;
        }
    }
}

LRESULT Session::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    // Only these two messages count as notifications. All others get the usual treatment and use
    // up no answer number.
    if (!current || (message != WM_COMMAND && message != RepaintRequest))
        return DefWindowProcA(window, message, wParam, lParam);
    Session &s = *current;
    // The count rises for each notification, answered or not, so the same sequence of messages in
    // a step meets the same dice again.
    Dice dice(s.seed * 1000003 + std::uint64_t(s.step) * 7919 + std::uint64_t(++s.answers) * 104729);
    // An answer may cause new notifications. Two levels below the step and fewer than 200
    // notifications per step keep that from going on without end. The rate is tested before OneIn,
    // which would divide by zero for 0.
    if (s.depth < 2 && s.answers < 200 && s.answerRate && dice.OneIn(s.answerRate)) {
        ++s.depth;
        Trace("notified", wParam >> 16);
        // There is no chart while the first one is being created or after it was destroyed.
        if (s.chart)
            s.Act(dice);
        // Running messages inside a notification lets timers and painting reach the chart in the
        // middle of the call that notified.
        if (dice.OneIn(3))
            s.RunMessages(dice);
        --s.depth;
    }
    return 0;
}

// A loop of the host's own, or of its Qt program.
void Session::RunMessages(Dice &dice)
{
    if (dice.OneIn(2)) {
        QApplication::processEvents();
        return;
    }
    MSG message;
    // At most 50, since handling a message may post new ones and the loop would then not end.
    for (int i = 0; i < 50 && PeekMessageA(&message, 0, 0, 0, PM_REMOVE); ++i)
        DispatchMessageA(&message);
}

void Session::Destroy(Dice &dice)
{
    if (dice.OneIn(2)) {
        // The member becomes 0 before QCdestroy runs, so notifications that it sends find no
        // chart.
        EXPECT_EQ(QCdestroy(std::exchange(chart, 0)), isMoving ? 0 : 1);
    } else if (parent) {
        const RECT place = {0, 0, 300, 200};
        isMoving = true; // has no handle until it has arrived
        // Here the handle of the chart stands where Create passes a type: the existing chart moves
        // to the host window and gets a new handle. An answer during the move may set the member
        // to 0, but the handle returned here replaces that.
        chart = QCcreate(chart, WS_VISIBLE, &place, parent, 2);
        isMoving = false;
    }
}

void Session::SetProperty(Dice &dice)
{
    const Property *p = &dice.Of(Properties());
    // After 20 vain tries the last property is used even though it does not belong to this type of
    // chart, so the library gets to see such ones too.
    for (int i = 0; i < 20 && !QCValidateProperty(type, p->Id); ++i)
        p = &dice.Of(Properties());
    if (p->Id == QCP_nDEBUGOUTPUT)
        return;
    int count = 1, result = 0;
    switch (p->What) {
    case Kind::Int: {
        // The variable carries the value here, so that the trace at the end shows it.
        count = AnyInt(dice);
        result = QCnset(chart, p->Id, count);
        break;
    }
    case Kind::Text:
        result = QCszset(chart, p->Id, AnyText(dice).c_str());
        break;
    case Kind::Float:
    case Kind::Double:
        result = QCvset(chart, p->Id, AnyElements(dice, p->What, 1).data(), 1);
        break;
    case Kind::ReadOnly:
    case Kind::Record: {
        // The bytes need not fit the layout of the record. Other than for polygons there are 40
        // elements, however small the count.
        count = dice.Between(0, 8);
        const Kind kind = dice.Of(std::vector{Kind::Ints, Kind::Floats, Kind::Doubles});
        const Bytes source =
            p->Id == QCP_structPOLYGONS ? AnyFaces(dice, count) : AnyElements(dice, kind, 40);
        result = QCvset(chart, p->Id, source.data(), count);
        break;
    }
    case Kind::Texts:
        // The library gets the count as drawn, but only up to 1000 texts are built. The string may
        // therefore end long before the count is reached.
        count = dice.OneIn(5) ? AnyInt(dice) : dice.Between(0, 12);
        if (dice.OneIn(3))
            result = QCszset(chart, p->Id, AnyTexts(dice, dice.Between(0, 12)).c_str());
        else
            result = QCvset(chart, p->Id, AnyTexts(dice, std::clamp(count, 0, 1000)).c_str(), count);
        break;
    default: {
        count = dice.OneIn(10) ? dice.Between(-2, 9000) : dice.Between(0, 12);
        const bool appends = p->Name.find("APPEND") != std::string::npos;
        // Appending takes count elements for each subset: 12 for 5 subsets need 60. With at most
        // 9000 and 100000 the product stays within an int.
        const int subsets = std::clamp(QCnget(chart, QCP_nSUBSETS), 1, 100000);
        const Bytes source =
            AnyElements(dice, p->What, appends && count > 0 ? std::min(count * subsets, 1000000) : count);
        result = appends && dice.OneIn(4) ? QCvset(chart, p->Id, nullptr, count)
                                          : QCvset(chart, p->Id, source.data(), count);
    }
    }
    Trace("  ", p->Name, p->Id, count, "->", result);
}

void Session::SetData(Dice &dice)
{
    const int counts[] = {1, 2, 3, 4, 8, 20, 100, 1000, 8000};
    // With one point first, the new number of subsets does not meet the old number of points; 8000
    // by 8000 would be 64 million cells in between.
    QCnset(chart, QCP_nPOINTS, 1);
    QCnset(chart, QCP_nSUBSETS, dice.OneIn(3) ? dice.Of(counts) : dice.Between(1, 12));
    QCnset(chart, QCP_nPOINTS, dice.Of(counts));
    // The counts are read back, since the chart need not have taken those that were asked for.
    const int cells = std::clamp(QCnget(chart, QCP_nPOINTS) * QCnget(chart, QCP_nSUBSETS), 0, 8000);
    Trace("  ", QCnget(chart, QCP_nSUBSETS), "x", QCnget(chart, QCP_nPOINTS));
    for (unsigned id : {QCP_faYDATA, QCP_faXDATA, QCP_faZDATA}) {
        std::vector<float> values;
        const int style = dice.Below(5);
        for (int i = 0; i < cells; ++i)
            values.push_back(style == 0   ? float(AnyReal(dice))
                             : style == 1 ? float(i)
                             : style == 2 ? 40000.0f + float(i)
                                          : float(dice.Between(-100, 1000)));
        // Style 4 leaves the property as it is, so that old or default data meet the new counts.
        if (style != 4)
            QCvset(chart, id, values.data(), cells);
    }
}

void Session::SetMethod(Dice &dice)
{
    Trace("  ", "method");
    // Axis 0 comes most often: two draws in three take it at once, and the third may still hit it.
    if (type != QCPIECHART)
        QCnset(chart, QCP_nWORKINGAXIS, dice.Below(3) ? 0 : dice.Below(6));
    QCnset(chart, QCP_nAXISMETHOD, dice.Between(0, 31));
    if (dice.OneIn(3)) {
        std::vector<unsigned> methods;
        // The zero is listed twice, so two of five methods stay within 0 to 31. The others get
        // thousands added, such as 5 + 2000 = 2005.
        for (int i = dice.Between(0, 10); i > 0; --i)
            methods.push_back(unsigned(dice.Between(0, 31) + dice.Of(std::vector{0, 0, 1000, 2000, 3000})));
        QCvset(chart, QCP_naSUBSETMETHODS, methods.data(), int(methods.size()));
    }
    if (dice.OneIn(4)) {
        const unsigned axes[] = {unsigned(dice.Between(1, 4)), unsigned(dice.Between(1, 4)), 1};
        // The counts drawn here and for the groups go up to the length of their arrays but not
        // beyond, and may be 0.
        QCvset(chart, QCP_naAXISSUBSETS, axes, dice.Below(4));
        const unsigned groups[] = {unsigned(dice.Between(1, 3)), unsigned(dice.Between(1, 3))};
        QCvset(chart, QCP_naAXISGROUPS, groups, dice.Below(3));
    }
}

// Settings that belong together, with values that make sense: tables, annotations, dates ... get drawn then.
void Session::SetTopic(Dice &dice)
{
    constexpr const char *topics[] = {
        "TABLE",      "TABLE",      "TABLE",    "GRAPHANNOT", "HORZLINEANNOT", "VERTLINEANNOT",
        "XAXISANNOT", "YAXISANNOT", "CONTOUR",  "GRAD",       "BMP",           "DATE",
        "DATE",       "LEGEND",     "ZOOM",     "HIST",       "STACK",         "LABEL",
        "CUSTOM",     "POLAR",      "EXPONENT", "ZONE",       "CURSOR",        "PAGE"};
    const std::string topic = dice.Of(topics);
    const int count = dice.Between(1, 12);
    Trace("  ", topic, count);
    if (topic == "TABLE")
        QCnset(chart, QCP_nWORKINGTABLE, dice.Below(20));
    // Takes about three in four of the valid properties with the topic in their names. The arrays
    // all get the same count, so that those that are used together have matching lengths. The
    // working table is left out, as changing it midway would spread the settings over several
    // tables.
    for (const Property &p : Properties()) {
        if (p.Name.find(topic) == std::string::npos || !QCValidateProperty(type, p.Id) || dice.OneIn(4) ||
            p.Id == QCP_nWORKINGTABLE)
            continue;
        // Drawn anew for each property. The low limits come most often, so that switches are
        // mostly 0 or 1.
        const int most = dice.Of(std::vector{1, 1, 1, 3, 12, 50, 150});
        Bytes values;
        std::string texts;
        for (int i = 0; i < count; ++i) {
            texts += AnyText(dice) + "\t";
            // Either rising indexes, which put elements in order, or values from 0 to 100 in
            // tenths.
            const double value = dice.Below(2) ? i : dice.Between(0, 1000) / 10.0;
            if (p.What == Kind::Floats || p.What == Kind::Float)
                Append(values, float(value));
            else if (p.What == Kind::Doubles || p.What == Kind::Double)
                Append(values, value);
            else
                Append(values, dice.Between(0, most));
        }
        if (p.What == Kind::Int)
            QCnset(chart, p.Id, dice.Between(0, most));
        else if (p.What == Kind::Text)
            QCszset(chart, p.Id, AnyText(dice).c_str());
        else if (p.What == Kind::Texts)
            QCvset(chart, p.Id, texts.c_str(), count);
        else if (p.What != Kind::Record)
            QCvset(chart, p.Id, values.data(), count);
    }
    // After the loop, which may have switched them off.
    for (unsigned id : {QCP_nSHOWANNOTATIONS, QCP_nTABLESHOW, QCP_nSHOWTABLES})
        QCnset(chart, id, 1);
    QCnset(chart, QCP_nNOSTACKING, dice.Below(2));
}

void Session::SetCell(Dice &dice)
{
    const Property *p = &dice.Of(Properties());
    // Leaves the four kinds of arrays: floats, doubles, ints and texts. There is no limit to the
    // tries, so each type of chart must have at least one of them.
    while (p->What < Kind::Floats || p->What == Kind::ReadOnly || !QCValidateProperty(type, p->Id))
        p = &dice.Of(Properties());
    const bool isText = p->What == Kind::Texts;
    const int index = dice.OneIn(4) ? AnyInt(dice) : dice.Between(0, 20);
    Trace("  ", p->Name, p->Id, index);
    switch (dice.Below(5)) {
    case 0:
        if (isText)
            QCvsetcellEx(chart, p->Id, index, AnyInt(dice), AnyText(dice).c_str());
        else
            QCvsetcellEx(chart, p->Id, index, AnyInt(dice), AnyElements(dice, p->What, 1).data());
        break;
    case 1: {
        // When elements are passed, there are as many as the count says. When a single value is
        // passed instead of the array, the count may be any int, since only one element is there
        // to be read.
        const int count = dice.Between(-1, 50);
        if (isText)
            QCvsetEx(chart, p->Id, index, count, AnyTexts(dice, count).c_str(), nullptr);
        else if (dice.OneIn(3))
            QCvsetEx(chart, p->Id, index, dice.OneIn(5) ? AnyInt(dice) : count, nullptr,
                     AnyElements(dice, p->What, 1).data());
        else
            QCvsetEx(chart, p->Id, index, count, AnyElements(dice, p->What, count).data(), nullptr);
        break;
    }
    default:
        if (isText)
            QCvsetcell(chart, p->Id, index, AnyText(dice).c_str());
        else
            QCvsetcell(chart, p->Id, index, AnyElements(dice, p->What, 1).data());
    }
}

void Session::SetRecord(Dice &dice)
{
    GlobalPropertiesRec record = {};
    QCgetglobal(chart, &record);
    const int counts[] = {record.Subsets, record.Points};
    // Overwrites the record in units of an int, whatever its fields are. Starting from the current
    // settings leaves most of them sensible.
    auto *const ints = reinterpret_cast<int *>(&record);
    for (int i = dice.Between(0, 30); i > 0; --i)
        ints[dice.Below(int(sizeof record / sizeof(int)))] = AnyInt(dice);
    if (!dice.OneIn(20)) { // they have no limit here, so that images may take long
        record.Subsets = counts[0];
        record.Points = counts[1];
    }
    QCsetglobal(chart, &record);
}

// In bytes, with the zero.
size_t Session::LongestText(const Property &property) const
{
    // The qualified name ::Property means the type of the library, not the one above. Without a
    // chart or a known property the result is 0, and ReadInto then allows no byte to be written.
    const RBaseEnt *const object = FindChart(chart);
    const ::Property *const known = object ? FindProperty(*object, property.Id) : nullptr;
    return known ? size_t(known->TextLimit) + 1 : 0;
}

void Session::Read(Dice &dice)
{
    for (const Property &p : Properties()) {
        if (!QCValidateProperty(type, p.Id) || dice.OneIn(3))
            continue;
        const size_t longest = LongestText(p);
        if (p.What == Kind::Int) {
            QCnget(chart, p.Id);
        } else if (p.What == Kind::Text) {
            // These limits include the closing zero: 49 bytes for names with FONT and 256 for the
            // others. A raised limit in the property tables fails here.
            EXPECT_LE(longest, p.Name.find("FONT") == std::string::npos ? 256u : 49u) << p.Name;
            ReadInto(longest, p.Name, [&](void *text) { QCszget(chart, p.Id, static_cast<char *>(text)); });
        } else if (const int size = QCvget(chart, p.Id, nullptr); size >= 0) {
            if (p.What != Kind::ReadOnly)
                ReadInto(size_t(size), p.Name, [&](void *all) { QCvget(chart, p.Id, all); });
            // The size of one element, which is all that reading a single cell may write. An int
            // counts as four bytes, like a float.
            const size_t element = p.What == Kind::Texts      ? longest
                                   : p.What == Kind::ReadOnly ? sizeof(RECT)
                                   : p.What == Kind::Doubles  ? sizeof(double)
                                                              : sizeof(float);
            const int cell = dice.OneIn(3) ? AnyInt(dice) : dice.Below(12);
            ReadInto(element, p.Name, [&](void *value) { QCvgetcell(chart, p.Id, cell, value); });
            ReadInto(element, p.Name,
                     [&](void *value) { QCvgetcellEx(chart, p.Id, cell, AnyInt(dice), value); });
            // A negative count promises no bytes, so nothing may be written then.
            const int count = dice.Between(-1, 100);
            if (p.What >= Kind::Floats && p.What != Kind::ReadOnly)
                ReadInto(size_t(std::max(count, 0)) * element, p.Name,
                         [&](void *range) { QCvgetEx(chart, p.Id, cell, count, range); });
        }
    }
}

void Session::Reinitialize(Dice &dice)
{
    // One call in ten resets, 18 in 100 renew only the customs, and the remaining 72 are plain.
    if (dice.OneIn(10))
        QCreset(chart);
    else if (dice.OneIn(5))
        QCreinitializecustoms(chart);
    else
        QCreinitialize(chart);
}

void Session::Build(Dice &dice)
{
    const int width = AnySide(dice), height = AnySide(dice);
    int result = 0;
    switch (dice.Below(6)) {
    case 0:
        result = QCresetimageEx(chart, width, height, AnySide(dice), AnySide(dice));
        break;
    case 1:
        result = QCpartialresetimage(chart, AnyInt(dice), AnyInt(dice));
        break;
    case 2:
        result = QCresetimage(chart, 400, 300);
        break;
    default:
        result = QCresetimage(chart, width, height);
    }
    // The traced width and height are those drawn at the top, which the partial and the 400 by 300
    // builds do not use.
    Trace("  ", width, height, "->", result);
}

void Session::ExportFile(Dice &dice)
{
    // Each format has its file name, the two bytes that its files begin with, and the function
    // that writes it.
    const struct {
        const char *Name, *Magic;
        int (*Write)(int, const int *, const char *);
    } formats[] = {{"a.wmf", "\xD7\xCD", QCcopymetatofile},
                   {"a.bmp", "BM", QCcopybitmaptofile},
                   {"a.png", "\x89P", QCcopypngtofile},
                   {"a.jpg", "\xFF\xD8", QCcopyjpegtofile}};
    const auto &format = dice.Of(formats);
    int size[] = {dice.Between(0, 1300), dice.Between(0, 1300)};
    if (dice.OneIn(5))
        size[0] = AnySide(dice), size[1] = AnySide(dice);
    const std::string name = folder + "/" + format.Name;
    // A file left by an earlier export would make a failed one look like a success.
    std::filesystem::remove(name);
    int result = 0;
    {
        // The inner block ends this object before Trace writes to std::cerr again.
        const auto daemon = dice.OneIn(3) ? std::make_unique<ClosedStreams>() : nullptr;
        result = format.Write(chart, size, name.c_str());
    }
    Trace("  ", format.Name, size[0], size[1], "->", result);
    std::ifstream file(name, std::ios::binary);
    char magic[2] = {};
    file.read(magic, 2);
    // Checks both directions: a success needs a file with the right beginning, and a failure may
    // not leave one. A file that is missing or shorter than two bytes counts as none.
    EXPECT_EQ(result, file && std::memcmp(magic, format.Magic, 2) == 0) << format.Name;
}

void Session::ExportMemory(Dice &dice)
{
    const int size[] = {dice.Between(0, 1000), dice.Between(0, 1000)};
    HGLOBAL block = 0;
    const int count = (dice.OneIn(2) ? QCcopypngtohglobal : QCcopyjpegtohglobal)(chart, size, &block);
    Trace("  ", size[0], size[1], "->", count);
    // A block must come with a positive count and only then. It belongs to the host, which frees
    // it.
    EXPECT_EQ(count > 0, block != 0);
    GlobalFree(block);
}

// A context on a bitmap, for the calls that draw for the host.
class Canvas {
public:
    // Members are initialized in the order of their declaration, so DC has to be declared before
    // Bitmap, and both before the object that was selected first.
    Canvas(int width, int height)
        : DC(CreateCompatibleDC(0)), Bitmap(CreateCompatibleBitmap(DC, width, height)),
          before(SelectObject(DC, Bitmap))
    {
    }
    ~Canvas()
    {
        // The first object goes back into the context, since GDI does not delete a bitmap that is
        // still selected.
        SelectObject(DC, before);
        DeleteDC(DC);
        DeleteObject(Bitmap);
    }
    const HDC DC;
    const HBITMAP Bitmap;

private:
    const HGDIOBJ before;
};

void Session::Draw(Dice &dice)
{
    const Canvas canvas(300, 200);
    const HDC dc = dice.OneIn(8) ? 0 : canvas.DC;
    switch (dice.Below(4)) {
    case 0:
        QCdrawtable(chart, dice.OneIn(3) ? AnyInt(dice) : dice.Below(20), dc);
        break;
    case 1:
        QCdrawcursor(chart, dc, AnyInt(dice));
        break;
    case 2:
        QCallocateindmemory(chart);
        break;
    default: {
        // Nothing orders the sides, so the area may be inverted, empty or far outside the bitmap.
        const RECT area = {AnyInt(dice), AnyInt(dice), AnyInt(dice), AnyInt(dice)};
        QCbitmapandgradients(chart, dc, dc, dice.OneIn(5) ? nullptr : &area);
    }
    }
}

void Session::PlayPicture(Dice &dice)
{
    const HMETAFILE picture = QCgetmeta(chart);
    // Without a buffer the function returns the size that is needed; the second call then copies
    // the bits.
    Bytes bits(GetMetaFileBitsEx(picture, 0, nullptr));
    GetMetaFileBitsEx(picture, UINT(bits.size()), bits.data());
    Trace("  ", picture, bits.size());
    const Canvas canvas(dice.Between(1, 900), dice.Between(1, 900));
    PlayMetaFile(canvas.DC, picture);
}

void Session::Store(Dice &dice)
{
    HGLOBAL block = 0;
    unsigned size = 0;
    const bool whole = !dice.OneIn(3);
    const int stored = (whole ? QCstore : QCstorepartial)(chart, &block, &size);
    // Storing must succeed exactly when the handle names a chart, which it does not during a move.
    EXPECT_EQ(stored, IsChart());
    const auto *const bytes = static_cast<const unsigned char *>(GlobalLock(block));
    // Partial states are not kept, so Load always starts from a whole one.
    if (whole && stored) {
        state.assign(bytes, bytes + size);
        subsetsInState = QCnget(chart, QCP_nSUBSETS);
        pointsInState = QCnget(chart, QCP_nPOINTS);
    }
    GlobalUnlock(block);
    // The block goes back through the function that matches the one that stored it. The chart may
    // refuse its own state only if its counts exceed the limit in LoadsItself.
    EXPECT_EQ((whole ? QCload : QCloadpartial)(chart, &block), LoadsItself()) << "what it stored itself";
    GlobalFree(block);
}

void Session::Load(Dice &dice)
{
    Bytes bytes = state;
    if (bytes.empty())
        return;
    const auto below = [&dice](int count) { return dice.Below(count); };
    // The texts and counts are changed before single bytes are, while the layout of the state is
    // still as it was stored.
    for (int i = dice.Below(4); i > 0; --i)
        foreign::LengthenText(bytes, below);
    if (dice.OneIn(3))
        foreign::ChangeCounts(bytes, subsetsInState, pointsInState, below);
    const int changes = dice.OneIn(2) ? dice.Below(20) : 0;
    for (int i = 0; i < changes; ++i)
        bytes[size_t(dice.Below(int(bytes.size())))] =
            (unsigned char)(dice.OneIn(2) ? 0xFF : dice.Below(256));
    // Cuts the state to a length between one byte and all of them.
    if (dice.OneIn(5))
        bytes.resize(size_t(dice.Below(int(bytes.size()))) + 1);
    HGLOBAL block = GlobalAlloc(GMEM_MOVEABLE, bytes.size());
    std::memcpy(GlobalLock(block), bytes.data(), bytes.size());
    GlobalUnlock(block);
    // The loading itself happens in this argument, so it must run even when nothing is traced. Any
    // result is accepted, as damage may or may not make a state unusable.
    Trace("  ", changes, "changes ->", (dice.OneIn(4) ? QCloadpartial : QCload)(chart, &block));
    GlobalFree(block);
    Read(dice); // before anything else has looked at it
}

void Session::Files(Dice &dice)
{
    const std::string name = folder + "/chart.qcg";
    if (dice.OneIn(3)) {
        HGLOBAL block = 0;
        QCserializetohglobal(chart, &block);
        GlobalFree(block);
        QCserializetofile(chart, name.c_str());
        return;
    }
    EXPECT_EQ(QCsavetofile(chart, name.c_str()), IsChart());
    if (dice.OneIn(2)) {
        EXPECT_EQ(QCloadfromfile(chart, name.c_str()), LoadsItself());
    } else {
        const RECT place = {0, 0, 300, 200};
        // May fail when the file holds more cells than a stored chart may name; the result goes to
        // QCdestroy unchecked.
        const int other = QCcreatefromfile(name.c_str(), parent, &place, 3);
        QCdestroy(other);
    }
}

void Session::Send(Dice &dice)
{
    constexpr UINT messages[] = {
        WM_SETFOCUS,      WM_KILLFOCUS,   WM_KEYDOWN,   WM_KEYDOWN,       WM_KEYDOWN,
        WM_KEYUP,         WM_CHAR,        WM_TIMER,     WM_HSCROLL,       WM_VSCROLL,
        WM_HSCROLL,       WM_VSCROLL,     WM_MOUSEMOVE, WM_LBUTTONDOWN,   WM_LBUTTONUP,
        WM_MOUSEMOVE,     WM_LBUTTONDOWN, WM_LBUTTONUP, WM_LBUTTONDBLCLK, WM_RBUTTONUP,
        WM_RBUTTONDBLCLK, WM_MBUTTONDOWN, WM_MBUTTONUP, WM_MBUTTONDBLCLK, WM_MOUSEWHEEL,
        NotifyAutoResize, WM_GETDLGCODE,  WM_SIZE,      WM_SETREDRAW};
    constexpr int keys[] = {VK_PRIOR, VK_NEXT,   VK_END,    VK_HOME, VK_LEFT,  VK_UP,   VK_RIGHT,
                            VK_DOWN,  VK_ESCAPE, VK_RETURN, VK_TAB,  VK_SPACE, VK_BACK, VK_DELETE};
    // The chart is tested each time, because the answer to a notification may have destroyed it
    // during the last message.
    for (int i = dice.Between(1, 6); i > 0 && chart; --i) {
        const UINT message = dice.Of(messages);
        WPARAM wParam = WPARAM(dice.Below(32));
        // A position as mouse messages carry it, with x in the low word and y in the high one: 10
        // and 2 give 10 + 2 * 65536 = 131082.
        LPARAM lParam = dice.Below(700) | dice.Below(500) << 16;
        if (message == WM_KEYDOWN || message == WM_KEYUP) {
            wParam = WPARAM(dice.OneIn(3) ? dice.Between('A', 'Z') : dice.Of(keys));
        } else if (message == WM_HSCROLL || message == WM_VSCROLL) {
            // The low word is the scroll code and the high word the position of the thumb, half of
            // the time anywhere in its 16 bits.
            wParam = WPARAM(dice.Below(10)) | WPARAM(dice.Below(dice.OneIn(2) ? 10 : 65536)) << 16;
        } else if (message == WM_MOUSEWHEEL) {
            wParam = WPARAM(dice.Bits());
        } else if (message == WM_GETDLGCODE) {
            // Windows defines this as a pointer to a message or null, so a random number would be
            // an address to read from.
            lParam = 0;
        } else if (dice.OneIn(10)) {
            lParam = LPARAM(dice.Bits());
        }
        Trace("  ", message, wParam, lParam);
        SendMessageA(chart, message, wParam, lParam);
    }
}

void Session::Command(Dice &dice)
{
    // Four in five commands come from the first 151 numbers, the others from the whole range.
    const int command = dice.OneIn(5) ? dice.Between(52994, 54145) : dice.Between(52994, 53144);
    Trace("  ", command);
    SendMessageA(chart, WM_COMMAND, WPARAM(command), 0);
}

void Session::Paint(Dice &dice)
{
    if (dice.OneIn(2))
        InvalidateRect(chart, nullptr, dice.OneIn(2));
    // Paints at once instead of waiting for the loop, which RunMessages then runs for whatever is
    // left.
    UpdateWindow(chart);
    RunMessages(dice);
}

void Session::Resize(Dice &dice)
{
    if (dice.OneIn(10)) {
        ShowWindow(chart, dice.Below(6));
        return;
    }
    // Only one in 100, because these sides include negative ones and INT_MAX.
    const bool huge = dice.OneIn(100);
    const int width = huge ? AnySide(dice) : dice.Between(0, 900),
              height = huge ? AnySide(dice) : dice.Between(0, 900);
    Trace("  ", width, height);
    MoveWindow(chart, dice.Between(-100, 300), dice.Between(-100, 300), width, height, dice.OneIn(2));
}

// What the library offers besides charts, at places that no window has.
void Session::CallPlatform(Dice &dice)
{
    const RECT area = {AnyInt(dice), AnyInt(dice), AnyInt(dice), AnyInt(dice)};
    // The thread is joined at once, so the calls come from another thread but not at the same time
    // as those of this one, and the references to local variables stay valid.
    std::thread([&] { // any thread may ask for painting
        InvalidateRect(chart, &area, true);
        UpdateWindow(chart);
        PostMessageA(chart, WM_TIMER, 1, 0);
    })
        .join();
    InvalidateRect(chart, &area, false);
    int least = 0, most = 0;
    GetScrollRange(chart, dice.OneIn(4) ? AnyInt(dice) : dice.Below(2), &least, &most);
    GetScrollPos(chart, dice.OneIn(4) ? AnyInt(dice) : dice.Below(2));

    const HWND window = dice.OneIn(3) ? 0 : chart;
    const HDC dc = GetDC(window), memory = CreateCompatibleDC(dc);
    const HBITMAP bitmap = CreateCompatibleBitmap(memory, AnySide(dice), dice.Below(50));
    SelectObject(memory, bitmap);
    for (const HDC target : {dc, memory}) {
        const int x = AnyInt(dice), y = AnyInt(dice);
        SetPixel(target, x, y, COLORREF(AnyInt(dice)));
        // The coordinates are swapped, so that a place other than the one just set is read.
        GetPixel(target, y, x);
    }
    // A bitmap stands where a region is expected: the call has to cope with a handle of the wrong
    // kind.
    PtInRegion(bitmap, area.left, area.top);
    DeleteObject(bitmap);
    if (dice.OneIn(2))
        RunMessages(dice); // the window may end before its context
    ReleaseDC(window, dc);
    DeleteDC(memory);
}

void Session::OpenMenu(Dice &dice)
{
    const auto close = [] {
        if (QWidget *const popup = QApplication::activePopupWidget())
            popup->close();
    };
    if (!parent)
        return;
    // Set before the menu opens, as opening it may not return until it is closed. The second timer
    // is for a popup that the first one came too early for.
    QTimer::singleShot(0, close);
    QTimer::singleShot(10, close);
    POINT at = {dice.Below(400), dice.Below(300)};
    if (dice.OneIn(3))
        at = {AnyInt(dice), AnyInt(dice)};
    if (dice.OneIn(2))
        QClaunchpopupmenu(chart, &at);
    else
        SendMessageA(chart, WM_RBUTTONDOWN, 0, (at.x & 0xFFFF) | LPARAM(at.y & 0xFFFF) << 16);
}

void Session::Dialogs(Dice &dice)
{
    const int size[] = {AnyInt(dice), AnyInt(dice)};
    // Lies in the folder of the session, which the destructor removes.
    const std::string name = folder + "/a.txt";
    QClaunchcustomize(chart);
    QClaunchcustomizeEx(chart, AnyInt(dice));
    QClaunchcolordialog(chart);
    QClaunchfontdialog(chart);
    QClaunchexport(chart);
    QClaunchprintdialog(chart, AnyInt(dice), size);
    QClaunchmaximize(chart);
    QClaunchtextexport(chart, dice.Below(2), name.c_str());
}

void Session::Query(Dice &dice)
{
    for (int i = 0; i < 20; ++i) {
        HotSpot spot;
        QCgethotspot(chart, dice.OneIn(5) ? AnyInt(dice) : dice.Below(700),
                     dice.OneIn(5) ? AnyInt(dice) : dice.Below(500));
        QCgethotspotdata(chart, dice.Below(6), dice.OneIn(3) ? AnyInt(dice) : dice.Below(50), &spot);
        int axis = dice.OneIn(5) ? AnyInt(dice) : 0, x = AnyInt(dice), y = AnyInt(dice);
        double xValue = AnyReal(dice), yValue = AnyReal(dice);
        // The last flag chooses the direction: 1 turns the values into pixels. Both pairs are
        // filled at random, so either can be the input.
        QCconvpixeltograph(chart, &axis, &x, &y, &xValue, &yValue, dice.Below(2), dice.Below(2),
                           dice.Below(2));
    }
}

} // namespace

TEST(Charts, SurviveHostsWithoutManners)
{
    // Gives an empty string for a variable that is not set, so that the streams and the
    // dereferencing below need no test for null.
    const auto variable = [](const char *name) { return std::getenv(name) ? std::getenv(name) : ""; };
    // Stops the test if the header was not found or reading it ended early; the games would
    // otherwise have few properties or none to play with.
    ASSERT_GT(Properties().size(), 700u);
    int first = 0, count = 20;
    // What is missing keeps its default: "40" plays seeds 40 to 59. The default of 20 covers each
    // type with and without a host window twice.
    std::istringstream(variable("STRESS_SEEDS")) >> first >> count;
    // Any text that is not empty switches it on, even "0".
    tracing = *variable("STRESS_TRACE");
    std::set<int> chosen;
    std::istringstream steps(variable("STRESS_STEPS"));
    for (int step; steps >> step;)
        chosen.insert(step);
    for (int seed = first; seed < first + count; ++seed) {
        SCOPED_TRACE(testing::Message() << "seed " << seed);
        std::cerr << "SEED " << seed << std::endl;
        Session session{std::uint64_t(seed)};
        // A failure ends the game, as later steps would only add to it. It counts for the whole
        // test, so the seeds after it create their sessions but take no steps.
        for (int step = 0; step < Session::Steps && !HasFailure(); ++step) {
            if (chosen.empty() || chosen.count(step))
                session.Step(step);
        }
    }
}
