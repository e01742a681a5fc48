/*
 * Ends a region by its handle; false when the handle names none.
 */
#pragma once

#include "qcplatform.h"

bool DeleteRegion(HRGN region);
