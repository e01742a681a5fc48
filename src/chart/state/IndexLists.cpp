/*
 * Compacts a list of indices in place, keeping those below a count in their order and reporting
 * the others.
 */
#include "chart/state/IndexLists.h"

#include <vector>

void DropBeyond(NCUIntArray &list, int count, Diagnostic diagnostic)
{
    int kept = 0;
    // Duplicates are dropped only when the list is longer than count.
    std::vector<bool> listed(list.GetSize() > count ? size_t(count) : 0);
    for (int i = 0; i < list.GetSize(); ++i) {
        const uint32_t entry = list[i];
        if (entry >= uint32_t(count)) {
            Report(diagnostic);
        } else if (listed.empty() || !listed[entry]) {
            list.SetAt(kept++, entry);
            if (!listed.empty())
                listed[entry] = true;
        }
    }
    list.SetSize(kept);
}
