// From the settings of host and user to what drawing reads: the checks, lists and style that all chart types
// share.
#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"

#include <algorithm>

namespace {

constexpr int ArrowShape = 1, NorthSouthShape = 11;

// One digit at most, because NumberFormat makes a single character of the precision.
constexpr int MostDecimals = 7;

// A list that already has the right length is kept with its contents, so a choice or order of the
// host's survives. Any other is refilled: a count of 3 gives 0, 1, 2.
void ListAll(NCUIntArray &list, int count)
{
    if (list.GetSize() == count)
        return;
    list.RemoveAll();
    for (int i = 0; i < count; ++i)
        list.Add(uint32_t(i));
}

void CutLabels(NCLabelArray &labels, int count)
{
    if (labels.GetSize() > count)
        labels.SetSize(count);
}

// 0 stands for a cursor nobody has set, or for a foreign handle that MoveCursors dropped on
// loading.
void ReplaceMissing(int &cursor, int replacement)
{
    if (cursor == 0)
        cursor = replacement;
}

} // namespace

// The inner max avoids a division by 0, the outer one keeps the upper bound at 1 or more, as
// std::clamp needs. With 300 others and room for 100000, a count of 500 becomes 333.
int RBaseEnt::FitCount(int count, int otherCount, int most)
{
    return std::clamp(count, 1, std::max(most / std::max(otherCount, 1), 1));
}

void RBaseEnt::CheckSizes()
{
    // Points come first and may take all the room; subsets get what is left, so that the product
    // stays within MostCells.
    PointCount = FitCount(PointCount, 1, MostCells);
    SubsetCount = FitCount(SubsetCount, PointCount, MostCells);

    constexpr float largestText = 100;
    for (float *factor : {&TextScale, &TitleScale, &TitleLineScales[0], &TitleLineScales[1], &GridNumberScale,
                          &AxisTitleSizeFactor, &DataTableSizeFactor, &PromptTextScale, &LegendFontScale})
        KeepWithin(*factor, 0.0f, largestText);

    // Hosts set the size as an unsigned number: a negative one is larger than the largest.
    constexpr unsigned leastPercent = 20, mostPercent = 500;
    // As unsigned, -1 is 4294967295 and so becomes 500, not 20.
    AnnotationTextSize = int(std::clamp(unsigned(AnnotationTextSize), leastPercent, mostPercent));
    KeepWithin(LabelPlacementRounds, 0, 100);
}

bool RBaseEnt::Reinitialize()
{
    for (StyleSet *set : {&DefaultStyleSet, &CustomStyleSet}) {
        if (set->DataShadows != NoDataShadows && set->DataShadows != ThreeDimensionalData)
            set->DataShadows = FlatDataShadows;
    }
    if (HelpFile.empty())
        HelpFile = "qcgraphs.hlp";
    if (InteractionMode < 0 || InteractionMode > 3)
        InteractionMode = 1;

    NeedsReinitialize = 0;
    NeedsResetImage = 1;
    Drawable = 1;

    // Comes before the lists and labels, which take their lengths from the checked counts.
    CheckSizes();
    ListAll(SubsetList, SubsetCount);
    ListAll(PointList, PointCount);

    CutLabels(SubsetLabels, SubsetCount);
    SubsetLabels.CountOverride = SubsetCount;
    SubsetLabels.Prefix = "Subset ";
    if (ObjectType == QCGRAPH)
        CutLabels(PointLabels, PointCount);
    PointLabels.CountOverride = PointCount;
    TextsInPage = FindTextsInPage(*this);
    LabelMeasureCache.fill(-1);
    return true;
}

// Leaves the chart undrawable but still due for another try; the result is always false, so a
// caller can return it directly.
bool RBaseEnt::FailToReinitialize()
{
    Drawable = 0;
    NeedsReinitialize = 1;
    return false;
}

bool RBaseEnt::ReinitializeCustoms()
{
    LabelMeasureCache.fill(-1); // the user may have chosen another kind of names
    ReplaceMissing(CursorSettings.Default, ArrowShape);
    ReplaceMissing(CursorSettings.Zoom, LoadedCursors[ZoomCursor]);
    ReplaceMissing(CursorSettings.ZoomTooSmall, LoadedCursors[TooSmallCursor]);
    ReplaceMissing(CursorSettings.HotSpot, LoadedCursors[HotSpotCursor]);
    ReplaceMissing(CursorSettings.Separator, NorthSouthShape);
    NeedsReinitialize = 0;

    CheckSizes();

    StyleSet &chosen = ChosenStyleSet();
    // Corrects the chosen set itself, not just the working copy, so the host's or user's set keeps
    // the valid value.
    if (chosen.NumericPrecision < 0 || chosen.NumericPrecision > MostDecimals)
        chosen.NumericPrecision = 1;
    // Pages and data table exist in 2-D charts only, which choose them for themselves.
    const int subsetsPerPage = WorkingStyle.SubsetsPerPage;
    const int tableDisplay = WorkingStyle.GraphTableDisplay;
    // Overwrites the whole working set, which is why the two values were saved above and are put
    // back below.
    WorkingStyle = chosen;
    WorkingStyle.SubsetsPerPage = subsetsPerPage;
    WorkingStyle.GraphTableDisplay = tableDisplay;

    const int style = WorkingStyle.ViewingStyle;
    WorkingColors = style == InColor ? WorkingStyle.ChartColors : WorkingStyle.MonochromeColors;
    // In colour, MonochromeSymbols keeps its last value.
    if (style == Monochrome || style == MonochromeWithSymbols)
        MonochromeSymbols = style == MonochromeWithSymbols;

    // A precision of 2 gives "%.2f".
    NumberFormat = {'%', '.', char('0' + WorkingStyle.NumericPrecision), 'f'};
    return true;
}

void RBaseEnt::StartUsersSettings()
{
    CustomStyleSet = DefaultStyleSet;
}

// Only these settings go back to the host's set; the user's fonts and colours do not, though
// StartUsersSettings copied them the other way.
void RBaseEnt::EndUsersSettings()
{
    for (int StyleSet::*setting :
         {&StyleSet::ViewingStyle, &StyleSet::FontSizeSetting, &StyleSet::NumericPrecision,
          &StyleSet::DataShadows, &StyleSet::MarkDataPoints, &StyleSet::ShowAnnotations, &StyleSet::SpareFlag,
          &StyleSet::GraphTableDisplay, &StyleSet::SubsetsPerPage})
        DefaultStyleSet.*setting = CustomStyleSet.*setting;
}
