// How names that stand beside each other are cut where they have no room: no two of them read alike then.
#pragma once

#include <functional>
#include <string>
#include <vector>

// Whether a text has room in the place of the name with that index.
using FitsName = std::function<bool(size_t index, const std::string &text)>;

// Dots stand for what is cut. A name becomes empty when what has room says nothing or stands for another one,
// too.
void ShortenNames(std::vector<std::string> &names, const FitsName &fits);
