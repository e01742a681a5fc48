// Data arrays and label lists: reading past the end, appends, the tab-separated form and the stream forms.
#include "containers/DataArrays.h"
#include "containers/LabelArray.h"

#include <gtest/gtest.h>

#include <numeric>

namespace {

// Changes arrays and label lists through their different ways in, also with indices and counts
// that do not fit, and compares the whole content afterwards. Values copies an array into a vector
// for that, while labels are compared in their tab-separated form or one by one. The stream tests
// go through StoredSize, which writes a list, reads it back and returns the number of bytes.
std::vector<float> Values(const NCFloatArray &array)
{
    return {array.begin(), array.end()};
}

TEST(DataArray, ReadsZeroAndWritesNothingOutside)
{
    NCFloatArray array = {1, 2};
    // A single write outside is dropped and does not make the array longer.
    array.SetAt(-1, 9);
    array.SetAt(2, 9);
    EXPECT_EQ(array.GetAt(-1), 0);
    EXPECT_EQ(array.GetAt(2), 0);
    EXPECT_EQ(Values(array), (std::vector<float>{1, 2}));
    array.SetFromBuffer(nullptr, -1);
    EXPECT_EQ(array.GetSize(), 2);

    const float seven = 7;
    // SetRange does grow the array: one value at index 4 makes five of them, with zeros in the
    // gap. The second call has no source and takes its value from the last argument, which fills
    // index 3 and leaves the 0 at index 2.
    array.SetRange(&seven, 4, 1, nullptr);
    array.SetRange(nullptr, 3, 1, &seven);
    EXPECT_EQ(Values(array), (std::vector<float>{1, 2, 0, 7, 7}));
}

// Two subsets of three points, 0-2 and 10-12; new points are 100 and up.
TEST(DataArray, AppendsPointsAtEitherEndInBothCellOrders)
{
    // The size stays the same, so new points push old ones out at the other end. In the first row
    // each subset loses its first point: 0 1 2 becomes 1 2 100, and 10 11 12 becomes 11 12 101.
    // Without a source the new cells are -1. A count of 3 replaces everything; 0 and 4, more than
    // there are points, change nothing.
    const struct {
        bool SubsetMajor, AtEnd, WithSource;
        int Count;
        std::vector<float> Expected;
    } cases[] = {
        {true, true, true, 1, {1, 2, 100, 11, 12, 101}},
        {true, false, true, 2, {100, 101, 0, 102, 103, 10}},
        {false, true, true, 1, {1, 11, 2, 12, 100, 101}},
        {false, false, true, 2, {100, 101, 102, 103, 0, 10}},
        {true, true, false, 2, {2, -1, -1, 12, -1, -1}},
        {true, true, true, 3, {100, 101, 102, 103, 104, 105}},
        {true, true, true, 4, {0, 1, 2, 10, 11, 12}},
        {true, true, true, 0, {0, 1, 2, 10, 11, 12}},
    };
    std::vector<float> source(12);
    std::iota(source.begin(), source.end(), 100.0f);
    for (const auto &c : cases) {
        // The same six points, once subset after subset and once point after point.
        NCFloatArray array =
            c.SubsetMajor ? NCFloatArray{0, 1, 2, 10, 11, 12} : NCFloatArray{0, 10, 1, 11, 2, 12};
        array.ShiftAppendBlock(c.WithSource ? source.data() : nullptr, {2, 3, c.SubsetMajor}, c.Count,
                               c.AtEnd, -1);
        EXPECT_EQ(Values(array), c.Expected) << c.SubsetMajor << c.AtEnd << c.WithSource << c.Count;
    }
}

TEST(LabelArray, GeneratesTheLabelsThatAreMissing)
{
    NCLabelArray labels;
    // Two tabs in a row separate only once, so the list holds A and B although three labels were
    // asked for.
    labels.SetFromTabbed("A\t\tB", 3);
    EXPECT_EQ(labels.GetSize(), 2);
    labels.Prefix = "Subset ";
    // With four labels demanded, the third and fourth are made of the prefix and their number
    // counted from 1. GetAt still gives only what is stored.
    labels.CountOverride = 4;
    EXPECT_EQ(labels.GetTabbed(), "A\tB\tSubset 3\tSubset 4\t");
    EXPECT_EQ(labels.GetAt(2), "");
    EXPECT_EQ(labels.GetLabel(-1), "");
}

TEST(LabelArray, DrawsRoomAsMissingLabels)
{
    NCLabelArray labels;
    labels.MakeRoom(3);
    EXPECT_EQ(labels.GetTabbed(), "\t\t\t");
    EXPECT_EQ(labels.GetLabel(2), "3");
    // An entry that is set turns the missing ones before it into real empty labels. The first now
    // draws as nothing, B follows, and the third is still missing and draws as 3. The append below
    // does the same to that one.
    labels.SetAtGrow(1, "B");
    EXPECT_EQ(labels.GetLabel(0) + labels.GetLabel(1) + labels.GetLabel(2), "B3");
    labels.ShiftAppend("D", 1, true);
    EXPECT_EQ(labels.GetLabel(0) + labels.GetLabel(1) + labels.GetLabel(2), "BD");
}

TEST(LabelArray, ReplacesRangesAndShifts)
{
    NCLabelArray labels;
    labels.SetFromTabbed("", 2);
    EXPECT_EQ(labels.GetSize(), 2);
    labels.SetRangeFromTabbed("C\tD", 2, 2);
    EXPECT_EQ(labels.GetTabbed(), "\t\tC\tD\t");
    // Two labels leave at the front, but the text names only one for the two free places, so the
    // last stays empty.
    labels.ShiftAppend("E", 2, true);
    EXPECT_EQ(labels.GetTabbed(), "C\tD\tE\t\t");
    labels.ShiftAppend(nullptr, 1, false);
    EXPECT_EQ(labels.GetTabbed(), "\tC\tD\tE\t");
    labels.ShiftAppend("X\tX\tX\tX", 4, true); // as many as there are: refused
    EXPECT_EQ(labels.GetTabbed(), "\tC\tD\tE\t");
}

// The version is set on both archives, because the list does not store it. The comparison and the
// empty rest together show that reading takes exactly the bytes that writing made.
template <typename List> size_t StoredSize(List list, int version)
{
    Archive archive;
    archive.Version = version;
    list.Serialize(archive);

    Archive source(archive.Bytes());
    source.Version = version;
    List loaded;
    loaded.Serialize(source);
    EXPECT_TRUE(loaded == list) << version;
    EXPECT_EQ(source.Remaining(), 0u);
    return archive.Bytes().size();
}

TEST(Streams, CountsGrewWithTheVersions)
{
    // The first term is the count, the second the values: three floats need 12 bytes, and their
    // count grows from 2 bytes to 4 between the two versions.
    EXPECT_EQ(StoredSize(NCFloatArray{1, 2, 3}, 2999), 2u + 12);
    EXPECT_EQ(StoredSize(NCFloatArray{1, 2, 3}, 4026), 4u + 12);
    EXPECT_EQ(StoredSize(NCDoubleArray{1, 2, 3}, 2999), 2u + 24);
    EXPECT_EQ(StoredSize(NCUIntArray{1, 2, 3}, 2999), 4u + 12);
    NCDWordArray colors;
    colors.Add(7);
    EXPECT_EQ(StoredSize(colors, 4026), 2u + 4);
    colors.SetSize(0xFFFF);
    // 0xFFFF entries no longer fit the short count, which then takes six bytes instead of two.
    EXPECT_EQ(StoredSize(colors, 4026), 6u + 4 * 0xFFFF);
    NCLabelArray labels;
    labels.Add("ab");
    labels.Prefix = "P";
    // The texts take one byte more than their letters: 3 for ab and 2 for P. Only the count
    // differs between 4022 and 4023.
    EXPECT_EQ(StoredSize(labels, 4022), 2u + 3 + 4 + 2);
    EXPECT_EQ(StoredSize(labels, 4023), 4u + 3 + 4 + 2);
}

TEST(Streams, RefuseCountsThatTheBytesCannotHold)
{
    // Read as a count of four bytes this is 0x7FFFFFFF, with four bytes behind it. The colours
    // read FF FF as the mark of a long count and then 0x7FFF, with two bytes left. Neither can be
    // true, and the load has to throw instead of making room for it.
    const unsigned char bytes[] = {0xFF, 0xFF, 0xFF, 0x7F, 0, 0, 0, 0};
    for (int kind = 0; kind < 3; ++kind) {
        Archive source(bytes);
        source.Version = 4026;
        NCFloatArray values;
        NCDWordArray colors;
        NCLabelArray labels;
        const auto load = [&] {
            kind == 0   ? values.Serialize(source)
            : kind == 1 ? colors.Serialize(source)
                        : labels.Serialize(source);
        };
        EXPECT_THROW(load(), ArchiveException) << kind;
    }
}

} // namespace
