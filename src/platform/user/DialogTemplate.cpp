/*
 * Finds one dialog in the text of dialogs.txt and turns its lines into a flat vector of rows,
 * where nesting survives as the index of the enclosing row. LoadDialogTemplate hands a text to
 * FindDialog, which cuts it into lines, has ParseRow split them into words, and derives the parent
 * from the indent. The helpers shrink views from the front, while the text of a row is a copy and
 * outlasts the file.
 */
#include "platform/user/DialogTemplate.h"

#include "platform/kernel/Numbers.h"
#include "platform/kernel/ResourceFiles.h"

#include <algorithm>
#include <optional>
#include <string_view>

namespace {

constexpr struct {
    std::string_view Word;
    ControlKind Kind;
} kinds[] = {
    {"dialog", ControlKind::Dialog},       {"panel", ControlKind::Panel},
    {"buttons", ControlKind::Buttons},     {"group", ControlKind::Group},
    {"area", ControlKind::Area},           {"pages", ControlKind::Pages},
    {"label", ControlKind::Label},         {"icon", ControlKind::Icon},
    {"edit", ControlKind::Edit},           {"radio", ControlKind::Radio},
    {"check", ControlKind::Check},         {"button", ControlKind::Button},
    {"swatch", ControlKind::Swatch},       {"choice", ControlKind::Choice},
    {"list", ControlKind::List},           {"multilist", ControlKind::MultiList},
    {"scrollbar", ControlKind::ScrollBar}, {"display", ControlKind::Display},
};

bool HoldsControls(ControlKind kind)
{
    // Relies on the order in ControlKind: Dialog, Panel, Buttons and Group must stay in front of
    // the rest.
    return kind <= ControlKind::Group;
}

std::string_view TakeLine(std::string_view &text)
{
    const std::string_view line = text.substr(0, text.find('\n'));
    text.remove_prefix(std::min(line.size() + 1, text.size()));
    return line.ends_with('\r') ? line.substr(0, line.size() - 1) : line;
}

std::string_view TakeWord(std::string_view &line)
{
    const std::string_view word = line.substr(0, line.find(' '));
    line.remove_prefix(std::min(word.size() + 1, line.size()));
    return word;
}

// A line without its indent; none when its kind is unknown.
std::optional<ControlRow> ParseRow(std::string_view line)
{
    // From "+ button 12/340 Show all" come IsBeside, Button, the id 12, the topic 340 and the text
    // "Show all".
    ControlRow row;
    std::string_view word = TakeWord(line);
    if (word == "+") {
        row.IsBeside = true;
        word = TakeWord(line);
    }
    const auto kind = std::ranges::find(kinds, word, &std::remove_reference_t<decltype(kinds[0])>::Word);
    if (kind == std::end(kinds))
        return std::nullopt;
    row.Kind = kind->Kind;
    const std::string_view number = TakeWord(line);
    row.Id = ParseInt(number);
    if (const size_t slash = number.find('/'); slash != std::string_view::npos)
        row.HelpTopic = ParseInt(number.substr(slash + 1));
    row.Text = line;
    return row;
}

std::vector<ControlRow> FindDialog(std::string_view file, int id)
{
    std::vector<ControlRow> rows;
    std::vector<std::pair<size_t, size_t>> open; // indent and row of the groups around the line
    while (!file.empty()) {
        std::string_view line = TakeLine(file);
        const size_t indent = line.find_first_not_of(' ');
        if (indent == std::string_view::npos || line[indent] == '#')
            continue;
        if (indent == 0 && !rows.empty())
            break; // the next dialog
        line.remove_prefix(indent);
        std::optional<ControlRow> row = ParseRow(line);
        const bool begins = row && indent == 0 && row->Kind == ControlKind::Dialog && row->Id == id;
        // Before the dialog is found, all but its first line is passed over. Later, what is
        // indented below a line of unknown kind falls to the group around that line.
        if (!row || (rows.empty() ? !begins : row->Kind == ControlKind::Dialog))
            continue;
        // Closes the groups that the indent has left; the dialog stays. With a group in row 1 at
        // indent 2, an edit at 4 gets parent 1, and a label at 2 after it gets parent 0.
        while (open.size() > 1 && open.back().first >= indent)
            open.pop_back();
        row->Parent = open.empty() ? 0 : open.back().second;
        // Counts the dialog too. A deeper group is still a row, but its controls become its
        // neighbours.
        constexpr size_t deepest = 8; // Qt lays groups out one inside the other
        if (HoldsControls(row->Kind) && open.size() < deepest)
            open.emplace_back(indent, rows.size());
        rows.push_back(std::move(*row));
    }
    return rows;
}

} // namespace

std::vector<ControlRow> LoadDialogTemplate(int id)
{
    const QString name = QStringLiteral("dialogs.txt");
    std::vector<ControlRow> rows = FindDialog(ReadResourceText(ResourceFile(name)), id);
    // The second file counts only when the first yields no row; the two are not mixed.
    return rows.empty() ? FindDialog(ReadResourceText(OwnResourceFile(name)), id) : rows;
}
