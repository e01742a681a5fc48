// Byte files that notice short writes.
#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <vector>

enum class FileCare {
    Whole,  // the file is the old one or the new one, never a part of it
    OnDisk, // the same after a power failure: takes longer
};
// Replaces the file as a whole. Where that would change its owner, its rights or its other names, or is
// forbidden, the bytes go into the file itself; only then can the end of the process cost what was there.
bool WriteFile(const std::string &fileName, std::span<const unsigned char> bytes,
               FileCare care = FileCare::Whole);
// Tells why a file was not written: false when the name or the rights are to blame, not the disk.
bool CanOpenForWriting(const std::string &fileName);
// Regular files of up to 256 MB. False when the file cannot be read to its end.
bool ReadFile(const std::string &fileName, std::vector<unsigned char> &bytes);
// The numbers 0 to 2 belong to the standard streams, even where a host has closed them: messages of its other
// threads would get into the file or connection that has one. Comes before whatever is opened.
void KeepStandardStreams();
