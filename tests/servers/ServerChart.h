// A chart that shows one of everything, drawn without a window.
#pragma once

#include "qccodes.h"
#include "qcgrpcs.h"

#include <gtest/gtest.h>

#include <vector>

using Bytes = std::vector<unsigned char>;

// The chart belongs to the caller, who ends it with QCdestroy.
inline int MakeSampleChart(HWND parent = 0)
{
    const RECT place = {0, 0, 500, 300};
    // Two subsets of four points, hence eight values and four labels.
    const float values[] = {12, 14, 19, 23, 9, 13, 12, 17};
    const int chart = QCcreate(QCGRAPH, 0, &place, parent, 1);
    QCnset(chart, QCP_nSUBSETS, 2);
    QCnset(chart, QCP_nPOINTS, 4);
    QCvset(chart, QCP_faYDATA, values, 8);
    QCvset(chart, QCP_szaPOINTLABELS, "Spring\tSummer\tF\xC3\xAAte\t\xE7\xA7\x8B", 4);
    QCszset(chart, QCP_szMAINTITLE, "Sales 2\xC2\xB2");
    QCnset(chart, QCP_nBITMAPGRADIENTSTYLES, 1);
    QCnset(chart, QCP_nDESKBACK, 1);
    QCnset(chart, QCP_nDESKGRADSTYLE, 1);
    QCnset(chart, QCP_nDESKGRADSTART, 0xC0E0FF);
    return chart;
}

// The picture as a PNG file; nothing when that fails.
inline Bytes Export(int chart)
{
    const int size[] = {500, 300};
    HGLOBAL block = 0;
    const int count = QCcopypngtohglobal(chart, size, &block);
    const auto *const first = static_cast<const unsigned char *>(GlobalLock(block));
    // When the export fails there is no memory to read, and the count is not looked at. Otherwise
    // the bytes are copied, as the block is freed below.
    const Bytes picture = first ? Bytes(first, first + count) : Bytes();
    GlobalUnlock(block);
    GlobalFree(block);
    return picture;
}

// Makes a new chart each time and destroys it, so the result serves as a reference for what
// threads, workers or failures may have disturbed.
inline Bytes DrawChart()
{
    const int chart = MakeSampleChart();
    const Bytes picture = Export(chart);
    QCdestroy(chart);
    return picture;
}
