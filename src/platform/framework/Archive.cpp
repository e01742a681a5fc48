/*
 * Moves values between memory and a byte stream, in the direction the archive was constructed for.
 * Each Exchange ends in Write, which appends to the stored bytes, or in Read, which copies from
 * the source and advances the position. Lengths and counts have a short form and wider ones
 * announced by a marker, so the writing and reading functions must agree on the limits. Bad data
 * ends in an ArchiveException.
 */
#include "platform/framework/Archive.h"

#include <bit>
#include <cstring>

static_assert(std::endian::native == std::endian::little, "values are copied as they stand in memory");

namespace {

// A length that does not fit its width is announced by these and follows in the next larger one.
constexpr uint8_t LongerThanByte = 0xFF;
constexpr uint16_t LongerThanWord = 0xFFFF;
constexpr uint16_t LongestWordLength = 0xFFFD; // the number after it marks texts of another kind

} // namespace

Archive::Archive(std::span<const unsigned char> bytes) : storing(false), source(bytes)
{
}

void Archive::Write(const void *bytes, size_t count)
{
    const auto *first = static_cast<const unsigned char *>(bytes);
    written.insert(written.end(), first, first + count);
}

void Archive::Read(void *bytes, size_t count)
{
    // Checked before anything is copied or moved, so a failed read leaves the position where it
    // was.
    if (count > Remaining())
        throw ArchiveException("the data ends too early");
    if (count > 0)
        std::memcpy(bytes, source.data() + position, count);
    position += count;
}

size_t Archive::Remaining() const
{
    return source.size() - position;
}

size_t Archive::Position() const
{
    return storing ? written.size() : position;
}

void Archive::Seek(size_t next)
{
    // The end itself is a valid position, with nothing remaining.
    if (next > source.size())
        throw ArchiveException("a position lies behind the end of the data");
    position = next;
}

namespace {

template <class Value> void Move(Archive &archive, Value &value)
{
    if (archive.IsStoring())
        archive.Write(&value, sizeof value);
    else
        archive.Read(&value, sizeof value);
}

template <class Value> Value Get(Archive &archive)
{
    Value value;
    archive.Read(&value, sizeof value);
    return value;
}

// Lengths up to 254 take one byte. 255 is the marker itself, so it is written as the marker and a
// word, as are lengths up to 65533; from 65534 on both markers and 32 bits follow.
void WriteTextLength(Archive &archive, size_t length)
{
    auto byte = uint8_t(length);
    auto word = uint16_t(length);
    auto whole = uint32_t(length);
    // The narrowed copies above may be cut off, but only the one that holds the length is written;
    // this refuses lengths beyond 32 bits.
    if (length != whole)
        throw ArchiveException("a text is too long");
    if (length < LongerThanByte)
        return archive.Exchange(byte);
    archive.Write(&LongerThanByte, sizeof LongerThanByte);
    if (length <= LongestWordLength)
        return archive.Exchange(word);
    archive.Write(&LongerThanWord, sizeof LongerThanWord);
    archive.Exchange(whole);
}

uint32_t ReadTextLength(Archive &archive)
{
    const auto byte = Get<uint8_t>(archive);
    if (byte != LongerThanByte)
        return byte;
    const auto word = Get<uint16_t>(archive);
    if (word <= LongestWordLength)
        return word;
    // Only 0xFFFE gets this far without being the marker of a 32-bit length.
    if (word != LongerThanWord)
        throw ArchiveException("a text is not of single bytes");
    return Get<uint32_t>(archive);
}

} // namespace

void Archive::Exchange(int32_t &value)
{
    Move(*this, value);
}

void Archive::Exchange(uint32_t &value)
{
    Move(*this, value);
}

void Archive::Exchange(uint16_t &value)
{
    Move(*this, value);
}

void Archive::Exchange(uint8_t &value)
{
    Move(*this, value);
}

void Archive::Exchange(float &value)
{
    Move(*this, value);
}

void Archive::Exchange(double &value)
{
    Move(*this, value);
}

void Archive::Exchange(std::string &text)
{
    if (storing) {
        WriteTextLength(*this, text.size());
        Write(text.data(), text.size());
        return;
    }
    const uint32_t length = ReadTextLength(*this);
    // Comes before the resize, so that a damaged length cannot demand memory far beyond the size
    // of the data.
    CheckCount(length, 1);
    text.resize(length);
    Read(text.data(), length);
}

uint32_t Archive::ReadCount()
{
    const auto count = Get<uint16_t>(*this);
    return count == LongerThanWord ? Get<uint32_t>(*this) : count;
}

void Archive::WriteCount(uint32_t count)
{
    auto word = uint16_t(count);
    // A count of 65535 equals the marker and must take the long form, or ReadCount would take the
    // next four bytes for the count.
    if (count < LongerThanWord)
        return Exchange(word);
    Write(&LongerThanWord, sizeof LongerThanWord);
    Exchange(count);
}

void Archive::CheckCount(uint64_t count, size_t elementSize) const
{
    // Dividing avoids the overflow that count times elementSize could have; elementSize must not
    // be 0.
    if (count > Remaining() / elementSize)
        throw ArchiveException("a list is longer than the data");
}
