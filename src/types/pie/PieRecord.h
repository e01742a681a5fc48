// What a PieChart has beyond every chart: its settings and the slices of the last image.
#pragma once

#include "chart/ChartRecord.h"

// Values of PieSet.SliceMode, PieRecord.ExplodeOnDoubleClick and PieRecord.SliceLabelStyle.
enum SliceModeCode : int { AllSlices = 0, ExplodedSlices = 1, ChartedSlices = 2 };
enum ExplodeCode : int { NoExploding = 0, ExplodesEverySubset = 1, ExplodesShownSubset = 2 };
enum SliceLabelCode : int { ValueAndName = 0, ValueOnly = 1, NameOnly = 2, NoSliceLabels = 3 };

// What a user may change on a pie only. Held three times: DefaultPieSet, CustomPieSet, WorkingPieSet.
struct PieSet {
    int GroupPercent = 0;  // slices of this percentage and under become one, 1-5; 0 none
    int DataLabelType = 0; // slices show 0 percentages, 1 values
    // The lists ExplodeSliceList or ChartSliceList hold; stays AllSlices in the default set
    int SliceMode = AllSlices;
};

struct PieRecord {
    // Settings
    PieSet DefaultPieSet;                   // the host's settings
    PieSet CustomPieSet;                    // the user's settings
    PieSet WorkingPieSet;                   // the set in effect
    NCUIntArray ChartSliceList;             // points to chart, chosen on the Slices page
    NCUIntArray ExplodeSliceList;           // points to explode, chosen on the Slices page
    int ExplodeOnDoubleClick = NoExploding; // a double click takes a slice out of the pie
    int SliceLabelStyle = ValueAndName;
    // The legend is drawn beside the pie; 0 also lets the pie stand in the middle
    int ShowPieLegend = 0;
    int PieStartAngle = 95; // angle of the first slice, degrees
    int PieSizePercent = 0; // radius in percent of the image width; 0 by the layout
    // Room for labels at each side, in character widths, 0-80; 0 measured
    int LabelWidthChars = 0;
    int HatchInColor = 0; // hatches in colour too
    int NoShadowIn3D = 1; // no drop shadow in the 3-D style

    // The slices of the last image. Positions are 1-based places in SliceList.
    const NCUIntArray *SliceList = nullptr; // points that are slices: all, or ChartSliceList
    NCDWordArray SliceColors;               // colour of each drawn slice
    NCLabelArray SliceLabels;               // its text
    // Its hatch; the length of these three lists is the number of drawn slices
    NCUIntArray SliceHatches;
    NCUIntArray OtherSlicePositions;      // slices grouped into "* Other"
    int OtherSliceCount = 0;              // how many; 0 no group
    NCUIntArray ZeroSlicePositions;       // slices without a value, left out while there is no group
    int ZeroSliceCount = 0;               // how many
    double PieTotal = 0;                  // sum of the slices
    int LastNonZeroSlice = 0;             // last slice with an angle
    CharSize LabelTextSize;               // size of the slice labels
    float LegendNameLength = 0;           // most of a name in the legend, in heights of its letters
    std::vector<std::string> LegendNames; // what is shown of them, by slice
};
