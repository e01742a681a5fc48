// What the library loads by number: texts, bitmaps and cursors. They come from the library's own resources
// or from a resource library of the same layout that a host names at run time.
#pragma once

#include "qcplatform.h"

#include <string>

std::string LoadString(int id); // empty for an unknown number
// Opens a resource library and uses it from now on; false keeps the one in use.
bool OpenResourceLibrary(const std::string &fileName);
void CloseResourceLibrary(); // back to the library's own
std::string LibraryFolder(); // where the library's file lies, with a slash at the end

// The user's regional settings: an entry of the "intl" section, or the default.
std::string GetProfileString(const char *section, const char *key, const char *missing);
int GetProfileInt(const char *section, const char *key, int missing);

// One line for the debugger; see SetDebugOutput.
void OutputDebugString(const std::string &text);
