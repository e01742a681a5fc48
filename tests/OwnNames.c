/* A program may have functions that are called like those of the library, which must not call them. */
#include "qcgrpcs.h"

#include <stdlib.h>

BOOL DeleteObject(HGDIOBJ object)
{
    abort();
}

BOOL GlobalUnlock(HGLOBAL block)
{
    abort();
}

HWND GetParent(HWND window)
{
    abort();
}

int main(void)
{
    const RECT place = {0, 0, 400, 300};
    const int size[] = {400, 300};
    HGLOBAL block = 0;
    unsigned length = 0;
    int chart = QCcreate(QCGRAPH, 0, &place, 0, 1);
    QCreinitialize(chart);
    return !(QCcopypngtohglobal(chart, size, &block) && QCstore(chart, &block, &length) &&
             QCload(chart, &block) && QCdestroy(chart));
}
