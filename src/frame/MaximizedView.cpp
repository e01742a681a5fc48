/*
 * Shows a chart on the whole screen by building a second chart from it inside a dialog. The dialog
 * creates the copy through the exported functions, gives it the original's data and settings,
 * switches off what needs the host, and only then reinitialises and shows it. The copy follows the
 * size of its area and is destroyed when the dialog ends. The original is held by reference, so a
 * ChartCall from Guard has to keep it in existence.
 */
#include "frame/MaximizedView.h"

#include "frame/Charts.h"
#include "platform/gdi/Pictures.h"

namespace {

// The area is a control of the dialog and the copy is a child of the area, so the same number
// serves for both.
constexpr int Template = 134, ChartArea = 10000, ChartId = 10000;

// The copy answers no host: it cannot be maximized again, has no menu entries of the host, and marks nothing
// that only the host would react to.
constexpr struct {
    int ObjectType;
    // Set to 0 in the copy only. A type without an entry, such as QCSGRAPH3D, loses nothing by
    // this table.
    std::initializer_list<unsigned> SwitchedOff;
} hostFeatures[] = {
    {QCGRAPH,
     {QCP_nNOSUBSETSCROLL, QCP_nSHIFTZOOM, QCP_nTABLECELLHOTSPOTS, QCP_nPOINTLABELHOTSPOTS,
      QCP_nGRAPHANNOTATIONHOTSPOTS, QCP_nVERTLINEHOTSPOTS, QCP_nHORZLINEHOTSPOTS, QCP_nAXISANNOTATIONOPTION,
      QCP_nAXISANNOTATIONOPTION2}},
    {QCSGRAPH,
     {QCP_nNOSUBSETSCROLL, QCP_nSHIFTZOOM, QCP_nGRAPHANNOTATIONHOTSPOTS, QCP_nVERTLINEHOTSPOTS,
      QCP_nHORZLINEHOTSPOTS, QCP_nAXISANNOTATIONOPTION, QCP_nAXISANNOTATIONOPTION2}},
    {QCPIECHART, {QCP_nPOINTLABELHOTSPOTS}},
    {QCPGRAPH, {QCP_nNOSUBSETSCROLL, QCP_nSHIFTZOOM, QCP_nGRAPHANNOTATIONHOTSPOTS}},
};

// Points keep their hot spots where the chart itself uses them: for prompts, and for a cursor that the mouse
// places.
bool NeedsPointHotSpots(int chart)
{
    const int objectType = FindChart(chart)->ObjectType, cursor = QCnget(chart, QCP_nCURSORMODE);
    if (objectType == QCPIECHART || objectType == QCSGRAPH3D)
        return true;
    // Cursor mode 3 counts for all types that get this far, mode 2 not for QCPGRAPH. Even then the
    // mouse must move the cursor, unless prompts are on.
    const bool isAtPoint = cursor == 3 || (cursor == 2 && objectType != QCPGRAPH);
    return QCnget(chart, QCP_nDBLCLICKPROMPT) || (QCnget(chart, QCP_nMOUSECURSORMOVES) && isAtPoint);
}

// Must run after CopyChart, which would overwrite these settings, and before the copy is
// reinitialised, which puts them into effect.
void LeaveHostOut(int chart)
{
    QCnset(chart, QCP_nALLOWMAXIMIZE, 0);
    QCnset(chart, QCP_nSUBSETLABELHOTSPOTS, 0);
    if (!QCnget(chart, QCP_nFIXEDFONT)) {
        constexpr int small = 2;
        QCnset(chart, QCP_nFONTSIZE, small);
        QCnset(chart, QCP_nFONTSIZE2, small);
    }
    for (unsigned menu :
         {QCP_naCUSTOMMENUSTATE, QCP_naCUSTOMMENUCHECK, QCP_naCUSTOMMENULOCATION, QCP_szaCUSTOMMENUTEXT})
        QCvset(chart, menu, nullptr, 0);
    for (const auto &features : hostFeatures) {
        if (features.ObjectType != FindChart(chart)->ObjectType)
            continue;
        for (unsigned property : features.SwitchedOff)
            QCnset(chart, property, 0);
    }
    if (!NeedsPointHotSpots(chart))
        QCnset(chart, QCP_nPOINTHOTSPOTS, 0);
}

class CMaximizeDlg : public Dialog {
public:
    explicit CMaximizeDlg(RBaseEnt &target) : Dialog(Template), original(target) { FillScreen(); }
    // Ended here because the destructor of the base class could no longer reach OnEnd of this
    // class, and the copy would be left over.
    ~CMaximizeDlg() override { End(CancelButton); }

protected:
    void OnInit() override
    {
        const RECT place = {0, 0, 400, 400};
        // Style 0 lacks WS_VISIBLE, so the copy stays hidden until it has its settings. The 400 by
        // 400 rectangle lasts until the area reports a new size.
        copy = QCcreate(original.ObjectType, 0, &place, AreaWindow(ChartArea), ChartId);
        if (!copy)
            return;
        CopyChart(original, *FindChart(copy));
        QCnset(copy, QCP_nMAXIMIZEDWINDOW, WindowHandle());
        LeaveHostOut(copy);
        QCreinitialize(copy);
        ShowWindow(copy, SW_SHOW);
        SetFocus(copy);
    }
    void OnControl(int id, ControlEvent event) override
    {
        if (id == ChartArea && event == ControlEvent::Resized) {
            RECT area = {};
            GetClientRect(AreaWindow(ChartArea), &area);
            MoveWindow(copy, 0, 0, area.right, area.bottom, true);
        }
        Dialog::OnControl(id, event);
    }
    void OnDeactivate() override
    {
        if (original.DialogsCloseOnDeactivate)
            End(CancelButton);
    }
    // The member is cleared before the destruction starts, so nothing that runs meanwhile finds
    // the old handle in it.
    void OnEnd() override { QCdestroy(std::exchange(copy, 0)); }
    std::shared_ptr<void> Guard() override { return std::make_shared<ChartCall>(original); }

private:
    RBaseEnt &original;
    int copy = 0;
};

} // namespace

std::shared_ptr<Dialog> MakeMaximizedView(RBaseEnt &chart)
{
    return std::make_shared<CMaximizeDlg>(chart);
}
