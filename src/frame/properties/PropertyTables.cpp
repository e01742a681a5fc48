/*
 * Turns a property number into its description. The tables are built at compile time, one per
 * chart type or shared level, each with a direct index by number and a link to the table of the
 * type it is made from, so a search costs one array read per level. FindProperty picks the table
 * by the chart's type, while IsAppendProperty asks without a chart. CopySettings walks the same
 * range of numbers and takes each property as the target chart knows it.
 */
#include "frame/properties/PropertyTables.h"

#include "frame/properties/CommonProperties.h"
#include "frame/properties/Graph2DProperties.h"
#include "frame/properties/Graph3DProperties.h"
#include "frame/properties/PieProperties.h"

#include <array>

namespace {

constexpr unsigned FirstProperty = QCP_nOBJECTTYPE;
constexpr unsigned PropertyCount = 2100;

// The rows of one class behind an index by number, and the table of the class it is made from.
class PropertyTable {
public:
    template <size_t Count>
    consteval PropertyTable(const Property (&properties)[Count], const PropertyTable *parent)
        : rows(properties), base(parent)
    {
        for (size_t i = 0; i < Count; ++i) {
            // A throw during constant evaluation stops the build. Equal numbers fail too, so no
            // table holds a number twice. A number outside the range also fails, at the write into
            // `places`.
            if (i > 0 && properties[i].Id <= properties[i - 1].Id)
                throw "the rows must stand in the order of their numbers";
            places[properties[i].Id - FirstProperty] = std::uint16_t(i + 1);
        }
    }

    constexpr const Property *Find(unsigned id) const
    {
        // A number below FirstProperty wraps round to a huge unsigned value, so the one comparison
        // refuses both ends.
        const unsigned place = id - FirstProperty;
        if (place >= PropertyCount)
            return nullptr;
        // The own table comes first, so its row hides one with the same number further down the
        // chain.
        for (const PropertyTable *table = this; table; table = table->base) {
            if (const int row = table->places[place])
                return table->rows + row - 1;
        }
        return nullptr;
    }

private:
    const Property *rows;
    const PropertyTable *base;
    std::array<std::uint16_t, PropertyCount> places{}; // 1 + place of the row; 0 none
};

constexpr PropertyTable Common(CommonProperties::Rows, nullptr);
constexpr PropertyTable Any2D(Graph2DProperties::Rows, &Common);
constexpr PropertyTable OfGraph(GraphProperties::Rows, &Any2D);
constexpr PropertyTable OfSGraph(SGraphProperties::Rows, &Any2D);
constexpr PropertyTable OfPGraph(PGraphProperties::Rows, &Any2D);
constexpr PropertyTable OfPie(PieProperties::Rows, &Common);
constexpr PropertyTable Of3D(Graph3DProperties::Rows, &Common);

constexpr const Property *FindAnywhere(unsigned id)
{
    // Rows of Common are reached through all three chains. The first hit answers, so the counts
    // below take a number once, not once per type.
    for (const PropertyTable *table : {&OfPGraph, &Of3D, &OfPie}) {
        if (const Property *const property = table->Find(id))
            return property;
    }
    return nullptr;
}

// A number that drops out of a table, or changes its kind, breaks hosts that exist.
template <typename Predicate> consteval int CountNumbers(Predicate counts)
{
    int count = 0;
    for (unsigned id = FirstProperty; id < FirstProperty + PropertyCount; ++id) {
        const Property *const property = FindAnywhere(id);
        count += property && counts(*property);
    }
    return count;
}
constexpr auto IsInt = [](const Property &p) { return p.Source.Kind == ValueKind::Int; };
static_assert(CountNumbers([](const Property &) { return true; }) == 775);
static_assert(CountNumbers(IsInt) == 554);
// 17 of the 554 integers are read-only, which leaves 537.
static_assert(CountNumbers([](const Property &p) { return IsInt(p) && !p.IsReadOnly; }) == 537);
static_assert(CountNumbers([](const Property &p) { return p.IsList(); }) == 89);
static_assert(CountNumbers([](const Property &p) { return p.IsList() && !p.IsReadOnly; }) == 88);
static_assert(CountNumbers([](const Property &p) { return p.Source.Kind == ValueKind::Text; }) == 39);
static_assert(CountNumbers([](const Property &p) { return p.IsAlsoText; }) == 3);
static_assert(CountNumbers([](const Property &p) { return p.IsAppend; }) == 8);

} // namespace

const Property *FindProperty(const RBaseEnt &chart, unsigned id)
{
    switch (chart.ObjectType) {
    case QCGRAPH:
        return OfGraph.Find(id);
    case QCSGRAPH:
        return OfSGraph.Find(id);
    case QCPGRAPH:
        return OfPGraph.Find(id);
    case QCPIECHART:
        return OfPie.Find(id);
    case QCSGRAPH3D:
        return Of3D.Find(id);
    }
    // A chart of another type still has the common properties.
    return Common.Find(id);
}

bool IsAppendProperty(unsigned id)
{
    const Property *const property = FindAnywhere(id);
    return property && property->IsAppend;
}

void CopySettings(RBaseEnt &from, RBaseEnt &to)
{
    constexpr unsigned OfTheWindow[] = {QCP_nDIALOGOPEN, QCP_nMAXIMIZEDWINDOW, QCP_nIMAGEDIRTY,
                                        QCP_nALTTARGETWINDOW};
    for (unsigned id = FirstProperty; id < FirstProperty + PropertyCount; ++id) {
        const Property *const property = FindProperty(to, id);
        // An append property would add data to the target instead of setting something, so it is
        // left out like the read-only ones.
        if (!property || !property->Source.Copy || property->IsReadOnly || property->IsAppend ||
            std::ranges::count(OfTheWindow, id))
            continue;
        for (int element = 0; element < property->ElementCount(); ++element) {
            property->Source.Copy(from, to, element);
            // Runs after each element, as after a write by the host. Properties with higher
            // numbers still have their old values then.
            if (property->Then)
                property->Then(to, element);
        }
    }
}
