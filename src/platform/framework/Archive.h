// The archive of the state streams: little-endian values in memory, read with every length checked.
#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

// The data ends too early or makes no sense.
class ArchiveException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class Archive {
public:
    Archive() = default;                                     // storing
    explicit Archive(std::span<const unsigned char> source); // loading; the bytes must outlive the archive

    bool IsStoring() const { return storing; }
    // Version of the stream; lists and class parts read their older forms by it.
    int Version = 0;

    void Write(const void *bytes, size_t count);
    void Read(void *bytes, size_t count);
    size_t Remaining() const;
    size_t Position() const;
    void Seek(size_t position);

    // Moves a value in the direction of the archive.
    void Exchange(int32_t &value);
    void Exchange(uint32_t &value);
    void Exchange(uint16_t &value);
    void Exchange(uint8_t &value);
    void Exchange(float &value);
    void Exchange(double &value);
    void Exchange(std::string &text); // 1, 3 or 7 bytes of length, then the characters

    // Count of a word array: 16 bits, or 0xFFFF and 32 bits.
    uint32_t ReadCount();
    void WriteCount(uint32_t count);
    // Refuses a count of elements that the bytes left cannot hold.
    void CheckCount(uint64_t count, size_t elementSize) const;

    const std::vector<unsigned char> &Bytes() const { return written; } // what was stored

private:
    bool storing = true;
    std::vector<unsigned char> written;
    std::span<const unsigned char> source;
    size_t position = 0;
};
