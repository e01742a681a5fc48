// Pictures in the published 16-bit form.
#include "platform/gdi/Pictures.h"

std::vector<unsigned char> MetaFileBits(HMETAFILE)
{
    return {};
}
