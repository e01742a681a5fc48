// The plotting methods in the lists of the pages.
#pragma once

#include "platform/user/Dialog.h"

#include <algorithm>
#include <string>
#include <vector>

// In the string table the number of the method stands at the end of its name, for lists that know no other
// place for it.
std::string LoadMethodName(int textId);

inline void SortByName(std::vector<ListEntry> &entries)
{
    std::ranges::stable_sort(entries, {}, &ListEntry::Text);
}
