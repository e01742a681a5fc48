// What setting a property does besides storing the value, and values that are computed when a host asks. The
// tables of the properties name these rules.
#pragma once

#include "graph2d/BaseGrph.h"

#include <algorithm>
#include <climits>

// Integers that are brought into range before they are stored

template <int Least, int Most> int Clamped(const RBaseEnt &, int value, int)
{
    return std::clamp(value, Least, Most);
}

// Other values change nothing.
template <int Least, int Most> int OnlyWithin(const RBaseEnt &, int value, int before)
{
    return value < Least || value > Most ? before : value;
}

// At least one, and no more data values than a chart takes: the count just set gives way, not the other one.
int LimitSubsets(const RBaseEnt &chart, int count, int);
int LimitPoints(const RBaseEnt &chart, int count, int);

int LimitPrecision(const RBaseEnt &chart, int decimals, int);

// More points than there are mean all of them, as 0 does.
int LimitPointsPerPage(const RBaseEnt &chart, int points, int);

// A Graph without stacked methods draws lines instead.
int UnstackedMethod(const RBaseEnt &chart, int method, int);

int KnownPolarMode(const RBaseEnt &chart, int mode, int);

// Integers that are not simply stored; false refuses the value

// Modes with a free height take it as it is; in the others the cursor goes to the subset when it moves next.
bool PlaceCursorSubset(RBaseEnt &chart, int subset);
// Moves the cursor at once, but not to a point without data.
bool PlaceCursorPoint(RBaseEnt &chart, int point);
bool ApplyQuickStyle(RBaseEnt &chart, int style);

// What follows a change

// Gives large charts all their data cells at once: hosts fill them one by one.
void PresizeData(RBaseEnt &chart, int);
// Counts of a file hold without data up to the limit of the setters, beyond it as far as there are values.
void FitCountsToData(RBaseEnt &chart);
void ForgetDeskBitmap(RBaseEnt &chart, int);
void ForgetBandBitmap(RBaseEnt &chart, int band);
void ForgetTableBitmap(RBaseEnt &chart, int);
void ForgetLegendStyles(RBaseEnt &chart, int);
void ForgetScrollPosition(RBaseEnt &chart, int);
// Texts in records of the host may come without an end.
void EndGridNumberText(RBaseEnt &chart, int);
void EndExtraAxisTexts(RBaseEnt &chart, int axis);
// The host reads or gives these cells of the data. Those that have lost their power of ten in place have
// it again when it gives all of them anew, unless it may go on from those that it has read.
constexpr int AllCells = INT_MAX; // from the first one on
void NoteReadData(RBaseEnt &chart, unsigned id, int first, int count);
void NoteGivenData(RBaseEnt &chart, unsigned id, int first, int count);
// A Graph shows appended Y values without waiting for a rebuild.
void ShowAppendedData(RBaseEnt &chart, int count);

// Values that are computed or chosen when they are read

// What a shown histogram has counted; null without one.
void *CountsOfHistogram(RBaseEnt &chart);

int ClientWidth(const RBaseEnt &chart);
int ClientHeight(const RBaseEnt &chart);
// A part of the image, in pixels of the window or, without one, of the image.
RECT InWindowPixels(const RBaseEnt &chart, const RECT &rect);
