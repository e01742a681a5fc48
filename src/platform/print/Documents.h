// Several documents in one file.
#pragma once

#include <span>
#include <vector>

// The pages of PDF documents one after the other, under the title of the first. The documents are as Cairo
// writes them for version 1.4. Empty when one is not.
std::vector<unsigned char> JoinDocuments(std::span<const std::vector<unsigned char>> documents);
