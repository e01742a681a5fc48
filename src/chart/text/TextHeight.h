// The height of an image's texts before it was rounded.
#pragma once

class RBaseEnt;

// For limits that a growing image should cross only once.
double ExactTextHeight(const RBaseEnt &chart);
