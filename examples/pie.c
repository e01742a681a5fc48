/* A pie with its values and shares. */
#include "qcgrpcs.h"

/* Draws a pie chart without a window and writes it to a file; the exit code is 0 when the writing
   succeeded. */
int main(void)
{
    const float land[] = {51, 30, 9, 8, 2};
    const COLORREF colors[] = {0x5AAAE6, 0x5AA046, 0x9090A0, 0xA0602A, 0xD8C8B0};
    const int size[] = {600, 340};
    const RECT place = {0, 0, 600, 340};

    int chart = QCcreate(QCPIECHART, 0, &place, 0, 1);
    QCnset(chart, QCP_nSUBSETS, 1); /* one pie */
    QCnset(chart, QCP_nPOINTS, 5);  /* with five slices */
    /* A pie takes its values from the X data; these add up to 100, so each is also its percentage. */
    QCvset(chart, QCP_faXDATA, land, 5);
    QCvset(chart, QCP_szaPOINTLABELS, "Fields\tForest\tTowns\tWater\tOther", 5);
    QCvset(chart, QCP_dwaSUBSETCOLORS, colors, 5);
    QCszset(chart, QCP_szMAINTITLE, "Land Use");
    QCszset(chart, QCP_szSUBTITLE, "");
    QCnset(chart, QCP_nPRECISION, 0);
    QCnset(chart, QCP_nBORDERSTYLE, 2); /* none */
    QCreinitialize(chart);
    return !QCcopypngtofile(chart, size, "pie.png");
}
