// Printers: contexts for their pages, and the way of finished documents to them.
#pragma once

#include "platform/print/PageTarget.h"

// A printer by the three texts that hosts know. A PDF file is one, too; its port is the name of the file.
struct PrinterName {
    std::string Device, Driver, Port;

    bool IsFile() const;
};

enum class Orientation { OfPrinter, Portrait, Landscape };

// The context of a printer whose pages can be drawn between BeginDocument and EndDocument of its target. It
// is ended with DeleteContext.
class PrinterTarget : public PageTarget {
public:
    PrinterTarget(PrinterName printer, Orientation orientation);

    const PrinterName Printer;
};
// Null for any other context.
PrinterTarget *PrinterOf(DeviceContext &dc);
