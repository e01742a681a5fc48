// The dialog in which the user chooses what to export of the data as text, and how it is laid out.
#pragma once

#include "dialogs/TaskDialog.h"
#include "output/TextExport.h"

class ExportTextDialog : public TaskDialog {
public:
    // No file name: the text goes to the clipboard.
    ExportTextDialog(RBaseEnt &chart, const std::optional<std::string> &fileName);

    void SetDestination(const std::optional<std::string> &next) { fileName = next; }
    bool CarryOut() override;

protected:
    void OnInit() override;
    void OnControl(int id, ControlEvent event) override;

private:
    void FillLists();
    void Follow();
    TextExportDescriptor Choice() const;

    std::optional<std::string> fileName;
    TextExportDescriptor choice;
};

// True when the dialog is modal and the text was exported.
bool LaunchTextExport(RBaseEnt &chart, const std::optional<std::string> &fileName);
