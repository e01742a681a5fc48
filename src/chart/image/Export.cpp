// Pictures of a chart for files and memory. The writers of the formats are still missing: every export fails, as
// it does when a file cannot be written, and leaves the chart as it is.
#include "chart/RBaseEnt.h"

bool RBaseEnt::RunExport()
{
    return false;
}

bool RBaseEnt::CopyMetaToFile(Extent, const std::string &)
{
    return false;
}

bool RBaseEnt::CopyBitmapToFile(Extent, const std::string &)
{
    return false;
}

bool RBaseEnt::CopyJpegToFile(Extent, const std::string &)
{
    return false;
}

bool RBaseEnt::CopyPngToFile(Extent, const std::string &)
{
    return false;
}

std::optional<GlobalBlock> RBaseEnt::CopyJpegToHGlobal(Extent)
{
    return std::nullopt;
}

std::optional<GlobalBlock> RBaseEnt::CopyPngToHGlobal(Extent)
{
    return std::nullopt;
}
