// Common settings that move in one block of fixed layout, and the layout of all records that hosts share with
// the library.
#include "frame/properties/Access.h"

#include <algorithm>
#include <cstddef>
#include <cstring>

static_assert(sizeof(POINT) == 8 && sizeof(RECT) == 16);
static_assert(sizeof(HotSpot) == 28 && offsetof(HotSpot, type) == 16);
static_assert(sizeof(DateTimeRec) == 32 && offsetof(DateTimeRec, weekday) == 24);
static_assert(sizeof(LastKeyRec) == 12);
static_assert(sizeof(GraphPositionRec) == 24 && offsetof(GraphPositionRec, X) == 8);
static_assert(sizeof(CustomGridNumberRec) == 64 && offsetof(CustomGridNumberRec, Value) == 8 &&
              offsetof(CustomGridNumberRec, Text) == 16);
static_assert(sizeof(ExtraAxisRec) == 120 && offsetof(ExtraAxisRec, TickStep) == 76 &&
              offsetof(ExtraAxisRec, Format) == 84 && offsetof(ExtraAxisRec, Color) == 116);
static_assert(sizeof(Polygon3D) == 64 && offsetof(Polygon3D, VertexCount) == 48);
static_assert(sizeof(GlobalPropertiesRec) == 776 && offsetof(GlobalPropertiesRec, DesignRect) == 156 &&
              offsetof(GlobalPropertiesRec, MonochromeColors) == 184 &&
              offsetof(GlobalPropertiesRec, Precision) == 296 &&
              offsetof(GlobalPropertiesRec, MainTitleFont) == 312 &&
              offsetof(GlobalPropertiesRec, TableFont) == 672 &&
              offsetof(GlobalPropertiesRec, PointLabelHotSpots) == 772);

namespace {

// Members of the record that lie one behind the other, and the properties that keep them. Numbers of the
// properties follow in steps of five.
struct RecordPart {
    std::size_t Offset;
    unsigned First;
    int Count = 1;
};
constexpr unsigned PropertyStep = 5;

#define MEMBER(name) offsetof(GlobalPropertiesRec, name)
constexpr RecordPart Parts[] = {
    {MEMBER(MainTitle), QCP_szMAINTITLE},
    {MEMBER(Subtitle), QCP_szSUBTITLE},
    {MEMBER(Subsets), QCP_nSUBSETS, 2},
    {MEMBER(MonochromeSymbols), QCP_nMONOSYMBOLS, 4},
    {MEMBER(DataShadows), QCP_nDATASHADOWS},
    {MEMBER(AllowCustomize), QCP_nALLOWCUSTOMIZE, 5},
    {MEMBER(PageWidth), QCP_nPAGEWIDTH, 3},
    {MEMBER(UseCustomSet), QCP_nUSECUSTOMSET, 3},
    {MEMBER(MonochromeColors), QCP_nMONODESKBACK, 28},
    {MEMBER(Precision), QCP_nPRECISION, 4},
    {MEMBER(MainTitleFont), QCP_szMAINTITLEFONT, 26},
    {MEMBER(SubsetLabelHotSpots), QCP_nSUBSETLABELHOTSPOTS, 2},
};
#undef MEMBER

constexpr std::size_t TextSize = sizeof GlobalPropertiesRec::MainTitle;

// Calls the body with each member of the record and the member of the chart behind it. The rules of single
// properties do not count here.
template <typename Byte, typename Body> void ForEachMember(RBaseEnt &chart, Byte *record, const Body &body)
{
    for (const RecordPart &part : Parts) {
        Byte *member = record + part.Offset;
        for (int i = 0; i < part.Count; ++i) {
            const Property &property = *FindProperty(chart, part.First + PropertyStep * unsigned(i));
            body(member, property, property.Place(chart));
            member += property.Source.Kind == ValueKind::Text ? TextSize : property.Source.Size;
        }
    }
}

// Texts come without their trailing blanks and control characters.
std::string TextFrom(const RBaseEnt &chart, const char *member)
{
    std::string_view text(member, strnlen(member, TextSize));
    while (!text.empty() && static_cast<unsigned char>(text.back()) <= ' ')
        text.remove_suffix(1);
    return std::string(CutHostTextToBytes(text, TextSize - 1, EncodingOf(chart)));
}

} // namespace

int QCsetglobal(int chart, const void *record)
{
    if (!record) {
        Report(Diagnostic::NullSource);
        return 0;
    }
    return withChart(chart, 0, [record](RBaseEnt &c) {
        // The counts may go beyond what single properties take, but not beyond all memory.
        GlobalPropertiesRec given;
        std::memcpy(&given, record, sizeof given);
        CheckedSize(std::int64_t(std::max(given.Subsets, 1)) * std::max(given.Points, 1));
        c.NeedsReinitialize = 1;
        ForEachMember(c, static_cast<const char *>(record),
                      [&c](const char *member, const Property &property, void *place) {
                          if (property.Source.Kind == ValueKind::Text)
                              *static_cast<std::string *>(place) = TextFrom(c, member);
                          else
                              std::memcpy(place, member, property.Source.Size);
                      });
        return true;
    });
}

int QCgetglobal(int chart, void *record)
{
    if (!record) {
        Report(Diagnostic::NullDestination);
        return 0;
    }
    return withChart(chart, 0, [record](RBaseEnt &c) {
        std::memcpy(record, &c.ObjectType, sizeof c.ObjectType);
        ForEachMember(c, static_cast<char *>(record),
                      [&c](char *member, const Property &property, const void *place) {
                          if (property.Source.Kind == ValueKind::Text) {
                              const std::string_view text = CutHostTextToBytes(
                                  *static_cast<const std::string *>(place), TextSize - 1, EncodingOf(c));
                              std::memset(member, 0, TextSize);
                              std::memcpy(member, text.data(), text.size());
                          } else {
                              std::memcpy(member, place, property.Source.Size);
                          }
                      });
        return true;
    });
}
