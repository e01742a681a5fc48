// What hosts store in LegendLocation and LegendStyle, and the numbers of entries and their samples.
#pragma once

enum LegendPlace { LegendAbove = 0, LegendBelow = 1, LegendAtLeft = 2, LegendAtRight = 3 };

enum LegendLook {
    LabelUnderSample = 0,
    LabelBesideSample = 1, // in flowing rows above and below the graph
    LegendsInBands = 2,    // from here on every band has its own
    LegendsAboveBands = 3,
    LegendsOverPlots = 4,
    LegendsInColumns = 5, // beside the bands
};

constexpr bool StandsInGraph(int legendStyle)
{
    return legendStyle == LegendsInBands || legendStyle == LegendsOverPlots;
}

// Where the columns beside the bands begin, in text widths from the left edge of the image.
constexpr double LegendColumnStart = 5.5;

constexpr int MostLegendItems = 299;
constexpr int FirstHostItem = 10000; // Id of the host's own entries

// Sample codes hold a symbol or line type with an offset that tells size and kind.

constexpr int PointSample(int symbol, int size)
{
    enum { Small = 0, Large = 2 };
    constexpr int lastSymbol = 99;
    if (symbol < 0 || symbol > lastSymbol)
        symbol = 0;
    const bool oneSize = symbol == 72 || symbol == 73 || (symbol >= 92 && symbol <= 99);
    return symbol + (oneSize ? 1 : size == Small ? 13 : size == Large ? 25 : 1);
}

constexpr int LineSample(int lineType)
{
    constexpr int thin = 38, wide = 78, lastPlainType = 6, firstWideType = 9, lastWideType = 13;
    if (lineType >= firstWideType && lineType <= lastWideType)
        return lineType + wide;
    return thin + (lineType >= 0 && lineType <= lastPlainType ? lineType : 0);
}
