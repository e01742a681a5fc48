/* Prices by date, with the traded volume on a second Y axis. */
#include "qcgrpcs.h"

int main(void)
{
    enum { Days = 8 };
    /* One subset after the other, not in pairs: entries 0 to 7 are the volume, 8 to 15 the price,
       so day i has its price at values[Days + i]. */
    const float values[] = {7, 9, 6, 12, 15, 9, 8, 11, /* volume */
                            41.2f, 42.0f, 41.6f, 43.1f, 44.8f, 44.5f, 44.9f, 46.0f};
    const unsigned methods[] = {1, 1000}, lines[] = {0, 9}; /* bars; a wide line on the right scale */
    const COLORREF colors[] = {0xD8C8B0, 0x3C50C8};
    const int size[] = {600, 340};
    const RECT place = {0, 0, 600, 340};
    const DateTimeRec first = {.month = 6, .day = 29, .year = 126}; /* years count from 1900 */
    const double zero = 0;
    double days[Days];

    QCcreateserialdate(&days[0], &first, 1);
    /* A serial date counts in days, so adding 2 to 29 June gives 1 July without any care for the
       length of the month. */
    for (int i = 1; i < Days; ++i)
        days[i] = days[0] + i;

    int chart = QCcreate(QCGRAPH, 0, &place, 0, 1);
    QCnset(chart, QCP_nSUBSETS, 2);
    QCnset(chart, QCP_nPOINTS, Days);
    /* The count covers both subsets, 2 * 8 = 16 values, and must change along with QCP_nSUBSETS
       and QCP_nPOINTS. */
    QCvset(chart, QCP_faYDATA, values, 2 * Days);
    QCnset(chart, QCP_nDOUBLEXDATA, 1);
    QCvset(chart, QCP_daXDATA, days, Days);
    QCnset(chart, QCP_nDATETIMEMODE, 1);
    QCvset(chart, QCP_naSUBSETMETHODS, methods, 2);
    QCvset(chart, QCP_naSUBSETLINETYPES, lines, 2);
    QCvset(chart, QCP_dwaSUBSETCOLORS, colors, 2);
    QCvset(chart, QCP_szaSUBSETLABELS, "Volume\tPrice", 2);
    QCszset(chart, QCP_szMAINTITLE, "Share Price");
    QCszset(chart, QCP_szSUBTITLE, "");
    QCszset(chart, QCP_szXAXISTITLE, "");
    QCszset(chart, QCP_szYAXISTITLE, "Thousands");
    QCszset(chart, QCP_szRIGHTYAXISTITLE, "Euros");
    /* Mode 1 fixes the lower end alone, so that the bars stand on zero. */
    QCnset(chart, QCP_nYRANGEMODE, 1);
    QCvset(chart, QCP_dAXISMANUALMIN, &zero, 1);
    QCreinitialize(chart);
    /* A written picture gives a nonzero result, which becomes exit code 0. */
    return !QCcopypngtofile(chart, size, "dates.png");
}
