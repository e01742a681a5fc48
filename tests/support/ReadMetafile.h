// Metafiles as another program shows them.
#pragma once

#include <QImage>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <unistd.h>
#include <vector>

inline bool CanReadMetafiles()
{
    return std::system("command -v wmf2gd > /dev/null") == 0;
}

// In the largest size with its proportions that fits; null on failure.
inline QImage ReadMetafile(const std::vector<unsigned char> &file, QSize size)
{
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("metafile-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "picture.wmf", std::ios::binary)
        .write(reinterpret_cast<const char *>(file.data()), std::streamsize(file.size()));
    // The program insists on a list of fonts, whichever.
    std::ofstream(folder / "fonts") << "/Times-Roman (LiberationSerif-Regular.ttf) ;\n";
    const std::string command =
        "cd " + folder.string() +
        " && wmf2gd -t png -o picture.png --maxsize --maxwidth=" + std::to_string(size.width()) +
        " --maxheight=" + std::to_string(size.height()) +
        " --wmf-fontdir=/usr/share/fonts/truetype/liberation --wmf-gs-fontmap=fonts"
        " picture.wmf > log 2>&1";
    const bool isDrawn = std::system(command.c_str()) == 0;
    const QImage picture = isDrawn ? QImage(QString::fromStdString(folder / "picture.png")) : QImage();
    std::filesystem::remove_all(folder);
    return picture;
}
