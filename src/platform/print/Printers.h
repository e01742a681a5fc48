// Printers: what there is, what they can do, contexts for their pages, and the way of documents to them.
// Whatever asks the network takes its time, in which the host's code may run.
#pragma once

#include "platform/print/PageTarget.h"

#include <optional>
#include <string>
#include <vector>

// A printer by the three texts that hosts know. A PDF file is one, too: its port is the name of the file, or
// FilePort while nobody has said it.
struct PrinterName {
    std::string Device, Driver, Port;

    bool IsFile() const;
    bool operator==(const PrinterName &) const = default;
};
inline constexpr char FilePort[] = "FILE:";

struct PrinterList {
    std::vector<PrinterName> Names; // the PDF file is the last one
    size_t Default = 0;
};
PrinterList InstalledPrinters();

// How the user and how the printer calls a thing.
struct PrinterChoice {
    std::string Name, Keyword;
};
struct Paper : PrinterChoice {
    int Width = 21000, Height = 29700; // 0.01 mm, upright
    RECT Margins = {};                 // that the printer cannot reach
};
struct PageSetup {
    ::Paper Paper;
    PrinterChoice Source; // empty where there is only one
    bool IsLandscape = false;
};
struct PrinterAbilities {
    std::vector<Paper> Papers;
    std::vector<PrinterChoice> Sources;
    PageSetup Usual;
};
// None: the printer is gone.
std::optional<PrinterAbilities> AskPrinter(const PrinterName &printer);

// The context of a printer whose pages can be drawn between BeginDocument and EndDocument of its target. It
// is ended with DeleteContext.
class PrinterTarget : public PageTarget {
public:
    PrinterTarget(PrinterName printer, PageSetup setup);

    const PrinterName Printer;
    const PageSetup Setup;
    std::vector<unsigned char> File; // what has been printed to a file so far
};
DeviceContext *CreatePrinterContext(const PrinterName &printer, const PageSetup &setup);
PrinterTarget *PrinterOf(DeviceContext &dc); // null for any other context

// Hands a finished document to the queue of a printer that is no file. False when it was not taken.
bool SendToQueue(const PrinterTarget &printer, const std::string &title, int charSet,
                 const std::vector<unsigned char> &document);
