#pragma once

// Called before long computations and after Qt has painted. Qt leaves the upper halves of the vector
// registers in use when it fills an area, and many processors then let every floating-point instruction wait
// for the one before: charts took up to twice as long.
void ReleaseWideRegisters();
