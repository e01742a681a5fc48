// One property of a chart: the number by which hosts address it, the kind of its value, the member of the
// chart that keeps it, and what setting it does besides.
#pragma once

#include "graph2d/BaseGrph.h"
#include "types/graph3d/Graph3DRecord.h"

#include <cstdint>
#include <string_view>
#include <type_traits>

enum class ValueKind : std::uint8_t {
    Int, // also colours and handles
    Float,
    Double,
    Text,
    Record, // copied as it lies in memory
    FloatArray,
    DoubleArray,
    UIntArray,
    LabelArray,
    DoubleCells, // a table of fixed size, read cell by cell
    RectList,    // the same for rectangles
    Polygons,
};

template <typename T> consteval ValueKind KindOf()
{
    if (std::is_integral_v<T>)
        return ValueKind::Int;
    if (std::is_same_v<T, float>)
        return ValueKind::Float;
    if (std::is_same_v<T, double>)
        return ValueKind::Double;
    if (std::is_same_v<T, std::string>)
        return ValueKind::Text;
    if (std::is_same_v<T, NCFloatArray>)
        return ValueKind::FloatArray;
    if (std::is_same_v<T, NCDoubleArray>)
        return ValueKind::DoubleArray;
    if (std::is_base_of_v<NCUIntArray, T>)
        return ValueKind::UIntArray;
    if (std::is_same_v<T, NCLabelArray>)
        return ValueKind::LabelArray;
    if (std::is_same_v<T, CRectArray>)
        return ValueKind::RectList;
    if (std::is_same_v<T, PolygonList>)
        return ValueKind::Polygons;
    if (std::is_same_v<T, decltype(ChartRecord::GridNumberValues)> ||
        std::is_same_v<T, decltype(Graph2DRecord::FitCoefficients)>)
        return ValueKind::DoubleCells;
    return ValueKind::Record;
}

// Where a value comes from.
struct ValueSource {
    ValueKind Kind;
    std::uint16_t Size; // bytes of a plain value or record
    bool OneOfFamily;   // there is one for every axis or table
    void *(*Member)(RBaseEnt &chart, int element) = nullptr;
    void (*Compute)(RBaseEnt &chart, int element, void *destination) = nullptr;
    void (*Copy)(RBaseEnt &from, RBaseEnt &to, int element) = nullptr;
};

// Makes the source from a function that gives a member of the chart, or computes a value.
template <typename Chart, typename Function>
constexpr ValueSource SourceOf(Function, std::string_view expression)
{
    using Result = std::invoke_result_t<Function, Chart &, int>;
    using Value = std::remove_cvref_t<Result>;
    ValueSource source = {KindOf<Value>(), sizeof(Value), expression.find("[i]") != expression.npos};
    if constexpr (std::is_reference_v<Result>) {
        source.Member = [](RBaseEnt &chart, int i) -> void * {
            auto &member = Function{}(static_cast<Chart &>(chart), i);
            if constexpr (std::is_base_of_v<NCUIntArray, Value>)
                return static_cast<NCUIntArray *>(&member);
            else
                return &member;
        };
        source.Copy = [](RBaseEnt &from, RBaseEnt &to, int i) {
            Function{}(static_cast<Chart &>(to), i) = Function{}(static_cast<Chart &>(from), i);
        };
    } else {
        source.Compute = [](RBaseEnt &chart, int i, void *destination) {
            const Value value = Function{}(static_cast<Chart &>(chart), i);
            std::memcpy(destination, &value, sizeof value);
        };
    }
    return source;
}

// Rows of a table write VALUE(an expression of `chart`) or FIELD(a member of it). Owner is the class that the
// table describes, i the axis or table that the host has chosen.
#define VALUE(expression)                                                                                    \
    SourceOf<Owner>([](Owner &chart, int i) -> decltype(auto) { return (expression); }, #expression)
#define FIELD(member) VALUE(chart.member)

// The type knows the number but keeps no value: setting it does nothing, an integer reads 0.
template <typename T> constexpr ValueSource NoValue = {KindOf<T>(), sizeof(T), false};

// Of several values, the one that the host has chosen before.
enum class Choice : std::uint8_t {
    None,
    Axis,      // property QCP_nWORKINGAXIS
    Band,      // the same on a Graph and an SGraph, else the first
    ExtraAxis, // the same, but the sixth axis has none
    Table,     // property QCP_nWORKINGTABLE
};
constexpr int ExtraAxisCount = int(std::tuple_size_v<decltype(Graph2DRecord::ExtraAxes)>);
constexpr Choice PerAxis = Choice::Axis, PerBand = Choice::Band, PerExtraAxis = Choice::ExtraAxis,
                 PerTable = Choice::Table;

// The last cell of a list that a host may address: a number, or what the chart holds.
enum CellBound : int {
    NoCells = -1,
    UpToSubsets = -2,
    UpToPoints = -3,
    UpToData = -4, // subsets x points
    UpToStored = -5,
    UpToAny = -6,
};
struct Cells {
    int Writable = NoCells;
    int Readable = NoCells;
};

struct Length {
    int Characters; // a longer text is cut. Hosts read at most so many bytes
};

enum class Trait {
    ReadOnly,
    KeepsImage, // setting it needs no reinitialisation
    AlsoText,   // a list that the text functions know too; it takes as many labels as it has writable cells
};
constexpr Trait ReadOnly = Trait::ReadOnly, KeepsImage = Trait::KeepsImage, AlsoText = Trait::AlsoText;

// Setting it appends data to the list. Cells without data get the value of another property.
struct Appends {
    unsigned NullValue = 0;
};

// What setting a property does besides.
using Filter = int (*)(const RBaseEnt &chart, int value, int before); // the integer to store instead
using Setter = bool (*)(RBaseEnt &chart, int value);                  // stores it itself; false refuses
using Effect = void (*)(RBaseEnt &chart, int element);                // follows the storing
using StandIn = void *(*)(RBaseEnt &chart); // the list that getters read instead; null: the stored one

// An effect on the owner of the row: a statement that begins with a member of it.
#define THEN(statement) Effect([](RBaseEnt &chart, int i) { static_cast<Owner &>(chart).statement; })

struct Property {
    template <typename... Options>
    constexpr Property(unsigned id, const ValueSource &source, Options... options) : Id(id), Source(source)
    {
        (Take(options), ...);
        if (source.OneOfFamily != (Chosen != Choice::None))
            throw "a row needs both [i] and the choice that it follows, or neither";
    }

    // Which of several values is meant.
    int Element(const RBaseEnt &chart) const
    {
        if (Chosen == Choice::None ||
            (Chosen == Choice::Band && chart.ObjectType != QCGRAPH && chart.ObjectType != QCSGRAPH))
            return 0;
        return Chosen == Choice::Table ? chart.CurrentTable
                                       : static_cast<const BaseGrph &>(chart).WorkingAxis;
    }
    // How many there are of it.
    constexpr int ElementCount() const
    {
        switch (Chosen) {
        case Choice::None:
            return 1;
        case Choice::ExtraAxis:
            return ExtraAxisCount;
        case Choice::Table:
            return int(std::tuple_size_v<decltype(ChartRecord::Tables)>);
        case Choice::Axis:
        case Choice::Band:
            break;
        }
        return int(std::tuple_size_v<decltype(Graph2DRecord::LeftAxis)>);
    }
    // The member that keeps it; null when it is computed or the type keeps none.
    void *Place(RBaseEnt &chart) const
    {
        return Source.Member ? Source.Member(chart, Element(chart)) : nullptr;
    }
    void *ReadPlace(RBaseEnt &chart) const
    {
        void *const other = ReadInstead ? ReadInstead(chart) : nullptr;
        return other ? other : Place(chart);
    }
    constexpr bool IsList() const
    {
        return Source.Kind >= ValueKind::FloatArray && Source.Kind <= ValueKind::LabelArray && !IsAppend;
    }

    unsigned Id;
    ValueSource Source;
    Choice Chosen = Choice::None;
    bool IsReadOnly = false;
    bool NeedsNoRebuild = false;
    bool IsAlsoText = false;
    bool IsAppend = false;
    unsigned NullValue = 0;
    int TextLimit = 0; // 0 none
    Cells Bounds;
    Filter Filtered = nullptr;
    Setter SetBy = nullptr;
    Effect Then = nullptr;
    StandIn ReadInstead = nullptr;

private:
    constexpr void Take(Choice choice) { Chosen = choice; }
    constexpr void Take(Cells cells) { Bounds = cells; }
    constexpr void Take(Length limit) { TextLimit = limit.Characters; }
    constexpr void Take(Filter rule) { Filtered = rule; }
    constexpr void Take(Setter rule) { SetBy = rule; }
    constexpr void Take(Effect rule) { Then = rule; }
    constexpr void Take(StandIn rule) { ReadInstead = rule; }
    constexpr void Take(Appends append)
    {
        IsAppend = true;
        NullValue = append.NullValue;
    }
    constexpr void Take(Trait trait)
    {
        (trait == ReadOnly ? IsReadOnly : trait == KeepsImage ? NeedsNoRebuild : IsAlsoText) = true;
    }
};
