// The way of the host's texts into pictures, menus and dialogs, and back. A chart keeps the bytes that the
// host gave: it may name their character set later.
#pragma once

#include "platform/kernel/HostText.h"

#include <optional>
#include <string>

class RBaseEnt;

TextEncoding EncodingOf(const RBaseEnt &chart);

// A text of the host as UTF-8, with SeparatorCharacter where the host's own stands. No character set: the
// chart's.
std::string Readable(const RBaseEnt &chart, std::string text, std::optional<int> charSet = std::nullopt);

// The main title, whose face may name a character set of its own behind a separator.
std::string ReadableMainTitle(const RBaseEnt &chart);
std::optional<int> OwnCharSetOfMainTitle(const RBaseEnt &chart);

// What names the chart elsewhere, as in captions: the subtitle when it has no main title.
std::string NameOfChart(const RBaseEnt &chart, size_t longest = std::string::npos);

// UTF-8 as the host writes its texts.
std::string ForHost(const RBaseEnt &chart, std::string text, std::optional<int> charSet = std::nullopt);

// Whether the host's texts are in its code page rather than in UTF-8. Those too short to tell do not count.
bool FindTextsInPage(const RBaseEnt &chart);
