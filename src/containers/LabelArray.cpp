/*
 * Keeps a list of texts and, in given, the number of them that count as supplied. Labels from
 * given on are blanks that only make room or lie past the end, and GetLabel makes those up from
 * Prefix and their number. given never exceeds the stored length, which Serialize needs when it
 * writes that many labels by index. The tabbed readers share NextLabel, which uses up the text
 * from call to call.
 */
#include "containers/LabelArray.h"

#include "platform/kernel/Numbers.h"

#include <algorithm>

namespace {

constexpr int FirstVersionWithLongCounts = 4023;

// The next label of a tab-separated text. A run of tabs counts as one separator.
std::string_view NextLabel(std::string_view &text)
{
    // With nothing but tabs left the search gives npos, and the minimum turns that into the whole
    // length. From "\t\tA\tB" this takes A and leaves "\tB", whose tab the next call skips.
    text.remove_prefix(std::min(text.find_first_not_of('\t'), text.size()));
    const std::string_view label = text.substr(0, text.find('\t'));
    text.remove_prefix(label.size());
    return label;
}

} // namespace

const std::string &NCLabelArray::GetAt(int index) const
{
    // Never destroyed, so the reference stays valid even while other statics go at exit.
    static const std::string *const none = new std::string;
    return index >= 0 && index < GetSize() ? labels[size_t(index)] : *none;
}

bool NCLabelArray::HasTexts() const
{
    return std::any_of(labels.begin(), labels.end(), [](const std::string &label) { return !label.empty(); });
}

void NCLabelArray::SetSize(int size)
{
    const auto count = size_t(std::max(size, 0));
    // Growing counts the new blanks as given. With 3 of 5 labels given, SetSize(8) makes it 8, but
    // SetSize(4) leaves 3.
    given = count > labels.size() ? count : std::min(given, count);
    labels.resize(count);
}

void NCLabelArray::MakeRoom(int size)
{
    if (GetSize() < size)
        labels.resize(size_t(size));
}

std::string NCLabelArray::Generated(int index) const
{
    // The sum is a long long, so the largest int cannot overflow. Index 0 gives number 1.
    return Prefix + FormatInt(index + 1LL);
}

std::string NCLabelArray::GetLabel(int index) const
{
    return IsGenerated(index) ? Generated(index) : GetAt(index);
}

void NCLabelArray::SetAt(int index, std::string text)
{
    if (index < 0 || index >= GetSize())
        return;
    labels[size_t(index)] = std::move(text);
    // Blanks before the index become given as well, and are then drawn empty instead of numbered.
    given = std::max(given, size_t(index) + 1);
}

void NCLabelArray::SetAtGrow(int index, std::string text)
{
    MakeRoom(index + 1);
    SetAt(index, std::move(text));
}

int NCLabelArray::Add(std::string text)
{
    labels.push_back(std::move(text));
    given = labels.size();
    return GetUpperBound();
}

std::string NCLabelArray::GetTabbed(int start, int count) const
{
    std::string text;
    for (int i = 0; i < count; ++i)
        text += (start + i < GetSize() ? GetAt(start + i) : Generated(start + i)) + '\t';
    return text;
}

void NCLabelArray::SetFromTabbed(std::string_view text, int count)
{
    if (count < 0)
        return;
    std::vector<std::string> found;
    while (int(found.size()) < count) {
        const std::string_view label = NextLabel(text);
        // Runs of tabs are skipped, so an empty label can only mean that the text is used up.
        if (label.empty())
            break;
        found.emplace_back(label);
    }
    // A text without any label gives empty ones, a text that runs out ends the list.
    if (found.empty())
        found.resize(size_t(count));
    labels = std::move(found);
    given = labels.size();
}

void NCLabelArray::SetRangeFromTabbed(std::string_view text, int start, int count)
{
    if (start < 0 || count < 0)
        return;
    MakeRoom(start + count);
    // Raised before reading: where the text runs out, the labels behind keep their old texts but
    // count as given.
    given = std::max(given, size_t(start) + size_t(count));
    for (int i = start; i < start + count; ++i) {
        const std::string_view label = NextLabel(text);
        if (label.empty())
            return;
        labels[size_t(i)] = label;
    }
}

void NCLabelArray::ShiftAppend(const char *text, int n, bool atEnd)
{
    if (n <= 0 || n >= GetSize())
        return;
    given = labels.size();
    // The labels that leave make room at the other end.
    std::rotate(labels.begin(), atEnd ? labels.begin() + n : labels.end() - n, labels.end());
    std::string_view rest = text ? text : "";
    // Of A, B, C, D with n = 1 at the end, the rotation makes B, C, D, A, and A is overwritten
    // here.
    const auto first = atEnd ? labels.end() - n : labels.begin();
    std::for_each(first, first + n, [&rest](std::string &label) { label = NextLabel(rest); });
}

void NCLabelArray::Serialize(Archive &archive)
{
    auto count = std::uint32_t(given);
    if (archive.Version < FirstVersionWithLongCounts) {
        auto shortCount = std::uint16_t(count);
        archive.Exchange(shortCount);
        // Taken back from the short number, so that the loop below handles as many labels as the
        // stream states.
        count = shortCount;
    } else {
        archive.Exchange(count);
    }
    if (!archive.IsStoring()) {
        archive.CheckCount(count, 1);
        labels.assign(count, {});
        given = count;
    }
    for (size_t i = 0; i < count; ++i)
        archive.Exchange(labels[i]);
    archive.Exchange(CountOverride);
    archive.Exchange(Prefix);
    // More comes from a damaged stream and would make the list generate labels without end.
    constexpr size_t longestPrefix = 64;
    if (CountOverride < 0 || CountOverride > MostLabels || Prefix.size() > longestPrefix)
        CountOverride = 0;
}
