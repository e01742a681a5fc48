/*
 * Builds a metafile in memory as one growing vector of 16-bit words. Begin reserves room for a
 * record's size, the Add methods append parameters, and End fills the size in, so records cannot
 * be nested. EndAndSelect also keeps track of which object slots are taken. Finish appends the
 * last record and fills in the header, for which the constructor reserved the first words;
 * DeleteObjects therefore has to run before it.
 */
#include "platform/gdi/MetaFileRecords.h"

#include <algorithm>
#include <limits>

uint16_t MetaFileRecords::Saturate(int value)
{
    return uint16_t(
        std::clamp<int>(value, std::numeric_limits<int16_t>::min(), std::numeric_limits<int16_t>::max()));
}

void MetaFileRecords::Begin(Record record)
{
    start = words.size();
    // The two zeros hold the place of the size, low word first, until End knows it.
    words.insert(words.end(), {0, 0, uint16_t(record)});
}

void MetaFileRecords::AddColor(COLORREF color)
{
    // Goes round Saturate, which would clamp words above 0x7FFF: 0x00332211 becomes 0x2211, then
    // 0x0033.
    words.push_back(uint16_t(color));
    words.push_back(uint16_t(color >> 16 & 255));
}

void MetaFileRecords::AddBytes(std::string_view bytes, size_t size)
{
    // An odd size is rounded up to a whole word: "abc" with size 3 gives 0x6261, 0x0063.
    for (size_t i = 0; i < size; i += 2) {
        const auto at = [&](size_t index) {
            return index < bytes.size() ? static_cast<unsigned char>(bytes[index]) : 0;
        };
        words.push_back(uint16_t(at(i) | at(i + 1) << 8));
    }
}

void MetaFileRecords::End()
{
    // The size counts its own two words and the kind, so one parameter makes 4.
    const uint32_t size = uint32_t(words.size() - start);
    words[start] = uint16_t(size);
    words[start + 1] = uint16_t(size >> 16);
    longest = std::max(longest, size);
}

void MetaFileRecords::Put(Record record, std::initializer_list<int> parameters)
{
    Begin(record);
    for (const int value : parameters)
        Add(value);
    End();
}

void MetaFileRecords::PutColor(Record record, COLORREF color)
{
    Begin(record);
    AddColor(color);
    End();
}

void MetaFileRecords::EndAndSelect(ObjectKind kind)
{
    End();
    const auto free = std::find(slots.begin(), slots.end(), false);
    const int index = int(free - slots.begin());
    if (free == slots.end())
        slots.push_back(true);
    else
        *free = true;
    // The new object is selected before the old one is deleted, so a selected object is never
    // deleted. With a pen in slot 0, the next pen takes slot 1, and slot 0 is free again
    // afterwards.
    Put(Record::Select, {index});
    if (objects[kind])
        DeleteObject(*objects[kind]);
    objects[kind] = index;
}

void MetaFileRecords::DeleteObjects()
{
    for (std::optional<int> &object : objects) {
        if (object)
            DeleteObject(*object);
        object.reset();
    }
}

void MetaFileRecords::DeleteObject(int index)
{
    Put(Record::Delete, {index});
    slots[size_t(index)] = false;
}

std::vector<unsigned char> MetaFileRecords::Finish()
{
    Put(Record::EndOfFile);
    const uint32_t size = uint32_t(words.size());
    // Slots are reused but never removed, so their number is the most objects that existed at
    // once.
    const uint16_t header[HeaderWords] = {1,
                                          HeaderWords,
                                          0x0300,
                                          uint16_t(size),
                                          uint16_t(size >> 16),
                                          uint16_t(slots.size()),
                                          uint16_t(longest),
                                          uint16_t(longest >> 16),
                                          0};
    std::copy(std::begin(header), std::end(header), words.begin());
    std::vector<unsigned char> bytes;
    bytes.reserve(words.size() * 2);
    for (const uint16_t word : words) {
        // Low byte first, whatever the byte order of the machine.
        bytes.push_back(static_cast<unsigned char>(word));
        bytes.push_back(static_cast<unsigned char>(word >> 8));
    }
    return bytes;
}
