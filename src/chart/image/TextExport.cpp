// The text export of a chart type that has no values of its own to write.
#include "chart/RBaseEnt.h"

bool RBaseEnt::LaunchTextExport(const std::optional<std::string> &)
{
    return true;
}

bool RBaseEnt::WriteExportText(TextExportDescriptor &, const std::optional<std::string> &)
{
    return false;
}

void RBaseEnt::FindWidestValue()
{
}
