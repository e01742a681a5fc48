#include "chart/figures/LineAnnotations.h"

#include "chart/text/Parts.h"

#include <algorithm>

// A bar and a letter may stand in front, whatever character divides other texts.
LineText ReadLineText(std::string_view text)
{
    LineText read;
    if (text.starts_with('|')) {
        read.Place = text.size() > 1 ? text[1] : 0;
        text.remove_prefix(std::min<size_t>(text.size(), 2));
    }
    if (text.empty())
        return read;
    for (std::string_view line : SplitText(text, '\n'))
        read.Lines.emplace_back(line.ends_with('\r') ? line.substr(0, line.size() - 1) : line);
    return read;
}
