// Byte files that notice short writes.
#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <vector>

// Replaces the file as a whole: the bytes go to a temporary file beside it, which takes its name only when
// everything has reached the disk. False leaves what was there.
bool WriteFile(const std::string &fileName, std::span<const unsigned char> bytes);
// Tells why a file was not written: false when the name or the rights are to blame, not the disk.
bool CanOpenForWriting(const std::string &fileName);
// False when the file cannot be read to its end.
bool ReadFile(const std::string &fileName, std::vector<unsigned char> &bytes);
