// Where the files of the resources are, for the rest of the layer.
#pragma once

#include <QString>

#include <string>

// The path under which Qt opens a resource, such as "bitmaps/1700.png": that of the resource library in use,
// or the library's own when there is none or it lacks the file.
QString ResourceFile(const QString &name);
QString OwnResourceFile(const QString &name);

// A file of texts as UTF-8; empty when it cannot be read.
std::string ReadResourceText(const QString &path);
