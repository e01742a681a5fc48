// The walk over the stored fields of a chart. One list of them serves writing and reading, so that both
// always agree; it says which version of the stream brought a field and what older streams leave in it.
#pragma once

#include "chart/ChartRecord.h"
#include "chart/Operations.h"
#include "platform/framework/Archive.h"

#include <array>

// The stream that says so holds nothing more.
constexpr int EmptyStateVersion = 1;
// A stream without a signature comes from the time before versions.
constexpr int UnsignedStateVersion = 0;

// The newest version, which charts are stored in.
constexpr int StateStreamVersion = 4026;

// A version that brought fields. Those of a later one than the newest would be lost, so it doesn't compile.
struct FieldVersion {
    consteval FieldVersion(int number) : Number(number)
    {
        if (number > StateStreamVersion)
            throw "StateStreamVersion must be raised, too";
    }
    int Number;
};

class StateStream {
public:
    StateStream(Archive &target, StatePart transferred) : archive(target), part(transferred) {}

    bool IsLoading() const { return !archive.IsStoring(); }
    int Version() const { return archive.Version; }

    // The fields that follow are in streams of this version and later.
    void Since(FieldVersion version) { since = version.Number; }

    // Moves the fields, in stream order.
    template <typename... Fields> void operator()(Fields &...fields)
    {
        if (IsHeld())
            (Move(fields), ...);
    }

    // The same for fields that get a value of their own from streams too old to hold them.
    template <typename Value, typename... Fields> void OrElse(Value older, Fields &...fields)
    {
        if (IsHeld())
            (Move(fields), ...);
        else if (IsLoading())
            ((fields = older), ...);
    }

    // Data and lists, which a transfer of the settings leaves out.
    template <typename... Fields> void WholeOnly(Fields &...fields)
    {
        if (part == StatePart::Full)
            (*this)(fields...);
    }

    // Lists that stand elsewhere in a whole transfer.
    template <typename... Fields> void SettingsOnly(Fields &...fields)
    {
        if (part == StatePart::SettingsOnly)
            (*this)(fields...);
    }

    // Places that no reader looks at.
    void Unused(int count = 1)
    {
        for (int value = 0; count > 0; --count, value = 0)
            (*this)(value);
    }

private:
    bool IsHeld() const { return archive.Version >= since; }

    template <typename Field> void Move(Field &field)
    {
        if constexpr (requires { field.Serialize(archive); })
            field.Serialize(archive);
        else
            archive.Exchange(field);
    }
    template <typename Field, size_t Size> void Move(std::array<Field, Size> &fields)
    {
        for (Field &field : fields)
            Move(field);
    }
    void Move(Range &range)
    {
        Move(range.Min);
        Move(range.Max);
    }
    void Move(DateTimeRec &date) { MoveBytes(&date, sizeof date); }
    void Move(ExtraAxisRec &axis)
    {
        MoveBytes(&axis, sizeof axis);
        axis.Title[sizeof axis.Title - 1] = 0;
        axis.Format[sizeof axis.Format - 1] = 0;
    }
    void MoveBytes(void *bytes, size_t count)
    {
        if (IsLoading())
            archive.Read(bytes, count);
        else
            archive.Write(bytes, count);
    }

    Archive &archive;
    StatePart part;
    int since = 0;
};

// Settings of every chart that the parts of the chart types store in the same order
// (chart/state/StateGroups.cpp).

void MoveFont(StateStream &stream, FontSetting &font);
void MoveCursors(StateStream &stream, ChartRecord &chart);
void MoveSwatches(StateStream &stream, ChartRecord &chart);
void MoveTextFactors(StateStream &stream, ChartRecord &chart);
// The first table came earlier into the stream than the others.
void MoveFirstTable(StateStream &stream, ChartRecord &chart);
void MoveOtherTables(StateStream &stream, ChartRecord &chart);
void MoveTablePlaces(StateStream &stream, ChartRecord &chart);
void MoveImageMargins(StateStream &stream, ChartRecord &chart);
void MovePieShadow(StateStream &stream, ChartRecord &chart);
// What all types offer in their menus, and the quick style.
void MoveCommonOffers(StateStream &stream, ChartRecord &chart);
void MoveDialogModes(StateStream &stream, ChartRecord &chart);
// All menu offers of the 2-D types.
void Move2DOffers(StateStream &stream, ChartRecord &chart);
// Gradient and bitmap style behind an area, and the file name, after which the loaded bitmap is forgotten.
void MoveBackground(StateStream &stream, Gradient &gradient, BackgroundBitmap &bitmap);
void MoveBitmapName(StateStream &stream, BackgroundBitmap &bitmap);
// The backgrounds of types with a single graph area.
void MoveSingleBackgrounds(StateStream &stream, ChartRecord &chart);
void MoveBackgroundOffers(StateStream &stream, ChartRecord &chart);
void MoveUnitPrefixes(StateStream &stream, ChartRecord &chart);
void MoveLabelPlacement(StateStream &stream, ChartRecord &chart);
void MoveExportDefaults(StateStream &stream, ChartRecord &chart);
void MoveShadows(StateStream &stream, ChartRecord &chart);
void MoveAnnotationFonts(StateStream &stream, ChartRecord &chart);
void MoveResolution(StateStream &stream, ChartRecord &chart);
void MoveCustomMenus(StateStream &stream, ChartRecord &chart);
