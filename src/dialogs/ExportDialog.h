// The dialog in which the user chooses format, destination and size of a picture of the chart.
#pragma once

#include "dialogs/TaskDialog.h"
#include "output/Export.h"

class ExportDialog : public TaskDialog {
public:
    explicit ExportDialog(RBaseEnt &chart);

    bool CarryOut() override;

protected:
    void OnInit() override;
    void OnControl(int id, ControlEvent event) override;

private:
    void Follow();
    void FollowUnit();
    bool Browse(); // false: the user has chosen no file
    bool ConfirmFile();
    void Accept();
    void Refuse(int message, int control);

    ExportFormat Format() const;
    ExportDestination Destination() const;
    ExportSizeUnit Unit() const;

    ExportSizeUnit shownUnit = ExportSizeUnit::None; // of the size that the edits show
    ScalePair inches;                                // the size as a length
    std::string plainWidth, plainHeight;             // and without a unit, as typed
    std::string chosenFile;                          // by the user himself
    bool isProposal = false;                         // the file that is shown, and no more than that
    ExportChoice choice;
};

// False: it could not be shown.
bool LaunchExport(RBaseEnt &chart);
