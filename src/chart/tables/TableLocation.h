// Where a table annotation stands: the values of TableAnnotation::Location and what follows from them.
#pragma once

enum TableLocation : int {
    // Around the graph. Inside it the same places follow in the same order.
    TopMiddle,
    TopLeft,
    LeftMiddle,
    BottomLeft,
    BottomMiddle,
    BottomRight,
    RightMiddle,
    TopRight,
    FirstInsideGraph,
    FreeTable = 16, // where host or user put it
    // By the band of an axis or of a group of axes, whose number is added.
    InBand = 100,
    BesideBand = 200,
    BelowGraph = 300, // joined to the data table; no number is added
    AtBandEdge = 400,
};

inline bool IsAroundGraph(int location)
{
    return location >= 0 && location < FirstInsideGraph;
}

// The layout of the axes places these.
inline bool IsAnchored(int location)
{
    return location >= InBand;
}

// Texts, lines and background take the colours of the graph, not those of the desk.
inline bool HasGraphColors(int location)
{
    return location >= FirstInsideGraph && location < BesideBand;
}

// Drawn with the titles and axes, which partial builds keep.
inline bool LiesOnFrameLayer(int location)
{
    return IsAroundGraph(location) || (location >= BesideBand && location < BelowGraph);
}
