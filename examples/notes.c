/* Values over bars, and a note that points to one of them. */
#include "qcgrpcs.h"

/* Builds a bar chart without a window, lays seven annotations over it from parallel lists of
   places, kinds and texts, and writes the picture to a file. */
int main(void)
{
    enum { Bars = 6, Notes = Bars + 1 };
    const float visitors[Bars] = {31, 42, 58, 97, 64, 39};
    /* X counts points from 1: six notes sit at the tops of their bars, the seventh a little right
       of the tallest one. */
    const double x[Notes] = {1, 2, 3, 4, 5, 6, 4.4}, y[Notes] = {31, 42, 58, 97, 64, 39, 90};
    /* Entries 0 to 5 are not named here and so become 0. */
    const unsigned figures[Notes] = {[Bars] = 37}; /* only texts, and a text with a pointer */
    const COLORREF blue = 0xB4783C;
    const double zero = 0, most = 110;
    const int size[] = {600, 340};
    const RECT place = {0, 0, 600, 340};

    int chart = QCcreate(QCGRAPH, 0, &place, 0, 1);
    QCnset(chart, QCP_nSUBSETS, 1);
    QCnset(chart, QCP_nPOINTS, Bars);
    QCvset(chart, QCP_faYDATA, visitors, Bars);
    QCvset(chart, QCP_szaPOINTLABELS, "Mon\tTue\tWed\tThu\tFri\tSat", Bars);
    QCvset(chart, QCP_dwaSUBSETCOLORS, &blue, 1);
    QCnset(chart, QCP_nAXISMETHOD, 1);
    QCnset(chart, QCP_nYRANGEMODE, 3);
    QCvset(chart, QCP_dAXISMANUALMIN, &zero, 1);
    QCvset(chart, QCP_dAXISMANUALMAX, &most, 1);
    QCszset(chart, QCP_szMAINTITLE, "Visitors");
    QCszset(chart, QCP_szSUBTITLE, "");
    QCszset(chart, QCP_szXAXISTITLE, "");
    QCszset(chart, QCP_szYAXISTITLE, "");

    QCnset(chart, QCP_nGRIDLINES, 3); /* none */
    QCnset(chart, QCP_nSHOWANNOTATIONS, 1);
    QCnset(chart, QCP_nGRAPHANNOTATIONSIZE, 110);
    QCvset(chart, QCP_daGRAPHANNOTX, x, Notes);
    QCvset(chart, QCP_daGRAPHANNOTY, y, Notes);
    QCvset(chart, QCP_naGRAPHANNOTTYPE, figures, Notes);
    /* Six tabs part seven texts, in the order of x and y; the figures repeat visitors by hand, so
       change both together. */
    QCvset(chart, QCP_szaGRAPHANNOTTEXT, "|c31\t|c42\t|c58\t|c97\t|c64\t|c39\t|H5|95|Open day", Notes);
    QCreinitialize(chart);
    return !QCcopypngtofile(chart, size, "notes.png");
}
