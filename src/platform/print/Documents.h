// Several documents in one file.
#pragma once

#include <vector>

// A PDF file, which may be empty, with the pages of a document behind its own. Both are as Cairo writes them
// for version 1.4, or as this function does. Empty when one is not.
std::vector<unsigned char> JoinDocuments(const std::vector<unsigned char> &file,
                                         const std::vector<unsigned char> &document);
