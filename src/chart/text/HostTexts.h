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

// UTF-8 as the host writes its texts.
std::string ForHost(const RBaseEnt &chart, std::string text);

// Whether the host's texts are in its code page rather than in UTF-8. Those too short to tell do not count.
bool FindTextsInPage(const RBaseEnt &chart);
