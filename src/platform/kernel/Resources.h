// What the library loads by number: texts, bitmaps and cursors. They come from the library's own resources
// or from a resource library of the same layout that a host names at run time.
#pragma once

#include "qcplatform.h"

#include <string>

std::string LoadString(int id); // empty for an unknown number
// Opens a resource library and uses it from now on; false keeps the one in use. Its texts are UTF-8 or in the
// code page of the character set. What it lacks comes from the library's own resources.
bool OpenResourceLibrary(const std::string &fileName, int charSet = 0);
void CloseResourceLibrary(); // back to the library's own
std::string LibraryFolder(); // where the library's file lies, with a slash at the end

// How the user writes numbers and dates: an entry such as "sDecimal" in the "intl" section of the user's
// file, else the habit of the system, else the default.
std::string GetRegionalText(const char *name, const std::string &missing);
int GetRegionalNumber(const char *name, int missing);

// One line for the debugger; see SetDebugOutput.
void OutputDebugString(const std::string &text);
