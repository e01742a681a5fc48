// The numbered messages that tell a host's programmer about misuse and forced rebuilds. A diagnostic never
// changes what an operation returns. The numbers are those of the texts in the string table.
#pragma once

#include <optional>

enum class Diagnostic : int {
    CreationFailed = 50002,
    NoPageWidth = 50003,
    NoPageHeight = 50004,
    IllegalExportSize = 50005,
    IllegalExportAspect = 50006,
    NoRasterDevice = 50007,
    ChartsLeft = 50008,
    InvalidHandle = 50009,
    NullSource = 50010,
    NullDestination = 50011,
    UnknownProperty = 50012,
    PropertyException = 50013,
    InvalidCreateArguments = 50014,
    InvalidObjectType = 50015,
    InvalidLoadArgument = 50016,
    InvalidStoreArgument = 50017,
    NullFileName = 50019,
    IllegalBitmapSize = 50020,
    InvalidData = 50021,
    ForcedGraphReinitialize = 50023,
    ForcedSGraphReinitialize = 50024,
    ForcedPieReinitialize = 50025, // the 3-D chart too
    ForcedReinitializeAndImage = 50026,
    ForcedImage = 50027,
    InvalidSubsetToGraph = 50028,
    InvalidPointToGraph = 50029,
    InvalidAutoStatSubset = 50030,
    TooManyValues = 50031,
    NoFonts = 50032,
};

// The host wants to see them; one setting for all charts.
extern int DiagnosticsEnabled;

// Writes the message when it does, with a number that says what it is about.
void Report(Diagnostic diagnostic, std::optional<unsigned> about = {});

// Pictures without a letter are no failure. So this is said, once, on a machine that has no font.
void ReportMissingFonts();
