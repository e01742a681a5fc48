/* A chart as a picture, in as few lines as it takes. */
#include "qcgrpcs.h"

int main(void)
{
    const float sales[] = {12, 14, 19, 23, 9, 13, 12, 17};
    const COLORREF colors[] = {0xA0602A, 0x3C8CE6}; /* 0x00BBGGRR */
    const double zero = 0;
    const int size[] = {600, 340};
    const RECT place = {0, 0, 600, 340};

    int chart = QCcreate(QCGRAPH, 0, &place, 0, 1); /* without a parent there is no window */
    QCnset(chart, QCP_nSUBSETS, 2);
    QCnset(chart, QCP_nPOINTS, 4);
    QCvset(chart, QCP_faYDATA, sales, 8);
    QCvset(chart, QCP_szaSUBSETLABELS, "North\tSouth", 2);
    QCvset(chart, QCP_szaPOINTLABELS, "Spring\tSummer\tAutumn\tWinter", 4);
    QCvset(chart, QCP_dwaSUBSETCOLORS, colors, 2);
    QCszset(chart, QCP_szMAINTITLE, "Sales");
    QCszset(chart, QCP_szSUBTITLE, "in million euros");
    QCszset(chart, QCP_szXAXISTITLE, "");
    QCszset(chart, QCP_szYAXISTITLE, "");
    QCnset(chart, QCP_nAXISMETHOD, 1); /* bars */
    QCnset(chart, QCP_nYRANGEMODE, 1); /* a fixed minimum */
    QCvset(chart, QCP_dAXISMANUALMIN, &zero, 1);
    QCnset(chart, QCP_nBORDERSTYLE, 1); /* a line */
    QCreinitialize(chart);
    return !QCcopypngtofile(chart, size, "sales.png");
}
