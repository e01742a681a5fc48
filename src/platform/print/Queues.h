// The print queues of the system.
#pragma once

#include "platform/print/Printers.h"

// Without a default of the user's, `Default` is behind the last one.
PrinterList FindQueues();
std::optional<PrinterAbilities> AskQueue(const std::string &queue);
bool SendToQueue(const std::string &queue, const PageSetup &setup, const std::string &title,
                 const std::vector<unsigned char> &document);
