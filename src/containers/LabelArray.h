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
    bool HasTexts() const;
    void SetSize(int size);
    void RemoveAll() { SetSize(0); }

    // Lengthens the list by blank labels that only make room: they are read like any other, but drawn as if
    // they were missing.
    void MakeRoom(int size);

    const std::string &GetAt(int index) const; // the stored text; empty outside
    std::string GetLabel(int index) const;     // as it is drawn: past the end a generated one
    bool IsGenerated(int index) const { return index >= int(given); }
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
    std::string Generated(int index) const;

    std::vector<std::string> labels;
    size_t given = 0; // labels behind them are only room
};
