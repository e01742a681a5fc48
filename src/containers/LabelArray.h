// A list of texts. It can be longer than what is stored: the missing labels are made from a prefix and their
// number.
#pragma once

#include "platform/framework/Archive.h"

#include <string>
#include <string_view>
#include <vector>

class NCLabelArray {
public:
    static constexpr int MostLabels = 1 << 20; // no host has more

    int GetSize() const { return int(labels.size()); }
    int GetUpperBound() const { return GetSize() - 1; }
    bool IsEmpty() const { return labels.empty(); }
    void SetSize(int size) { labels.resize(size_t(size < 0 ? 0 : size)); }
    void RemoveAll() { labels.clear(); }

    const std::string &GetAt(int index) const; // the stored text; empty outside
    std::string GetLabel(int index) const;     // the stored text, or the generated one past the end
    void SetAt(int index, std::string text);
    void SetAtGrow(int index, std::string text);
    int Add(std::string text);

    // The tab-separated form of the property functions: every label is followed by a tab.
    int TabbedCount() const { return CountOverride ? CountOverride : GetSize(); }
    std::string GetTabbed() const { return GetTabbed(0, TabbedCount()); }
    std::string GetTabbed(int start, int count) const;
    void SetFromTabbed(std::string_view text, int count);
    void SetRangeFromTabbed(std::string_view text, int start, int count);
    // Drops n labels at one end and puts the first n of the text (or empty ones) at the other.
    void ShiftAppend(const char *text, int n, bool atEnd);

    void Serialize(Archive &archive);

    int CountOverride = 0; // number of labels that are handed out, when not 0
    std::string Prefix;    // before the number of a generated label

    bool operator==(const NCLabelArray &) const = default;

private:
    std::vector<std::string> labels;
};
