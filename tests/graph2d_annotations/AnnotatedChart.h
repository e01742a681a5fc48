// A chart with values from 0 to 100 on both axes, and the annotations that a test gives it.
#pragma once

#include "chart_drawing/Drawing.h"
#include "graph2d/BaseGrph.h"

constexpr COLORREF Ink = 0x0000FF; // of annotations only; letters have paler edges

template <typename Type> class AnnotatedChart : public Type {
public:
    explicit AnnotatedChart(int subsets = 1)
    {
        constexpr int points = 11;
        this->InitDefaults();
        this->MainTitle = this->Subtitle = "";
        this->SubsetCount = subsets;
        this->PointCount = points;
        this->NullValue = this->ScaledNullValue = -1;
        this->PointIndexX = this->ObjectType == QCGRAPH;
        for (NCFloatArray &data : this->DataArrays)
            data.RemoveAll();
        for (int i = 0; i < points * subsets; ++i) {
            for (NCFloatArray &data : this->DataArrays)
                data.Add(float(i % points * 10));
        }
        SetRange(this->XAxis, 0, 100);
        for (AxisScale &scale : this->LeftAxis)
            SetRange(scale, 0, 100);
        for (AxisScale &scale : this->RightAxis)
            SetRange(scale, 0, 10);
        this->DefaultStyleSet.ShowAnnotations = 1;
        this->DefaultStyleSet.ChartColors.DeskBackColor = Transparent; // covers nothing that leaves the graph
        this->AnnotationHotSpots = 1;
        this->ShowLegend = 0;
    }
    static void SetRange(AxisScale &scale, double min, double max)
    {
        scale.RangeMode = 3;
        scale.ManualMin = min;
        scale.ManualMax = max;
    }

    void Note(double x, double y, int type, const std::string &text = "", int axis = 0)
    {
        this->GraphAnnotationX.Add(x);
        this->GraphAnnotationY.Add(y);
        this->GraphAnnotationTypes.Add(uint32_t(type));
        this->GraphAnnotationTexts.Add(text);
        this->GraphAnnotationAxes.Add(uint32_t(axis));
        this->GraphAnnotationColors.Add(Ink);
    }
    void Clear()
    {
        this->GraphAnnotationX.RemoveAll();
        this->GraphAnnotationY.RemoveAll();
        this->GraphAnnotationTypes.RemoveAll();
        this->GraphAnnotationTexts.RemoveAll();
        this->GraphAnnotationAxes.RemoveAll();
        this->GraphAnnotationColors.RemoveAll();
    }
    static void Add(ValueAnnotations &list, double value, const std::string &text, int type = 0)
    {
        list.Values.Add(value);
        list.Texts.Add(text);
        list.Types.Add(uint32_t(type));
        list.Colors.Add(Ink);
        list.HotSpots = 1;
    }

    Pixels Build(Extent size = {600, 400})
    {
        EXPECT_TRUE(this->Reinitialize());
        EXPECT_TRUE(this->ResetImage(ImageAction::Full, size));
        return {this->ImageMetafile, size};
    }

    std::vector<HotSpot> Spots(HotSpotType type) const
    {
        std::vector<HotSpot> found;
        for (const HotSpot &spot : this->HotSpotLists[DataSpots]) {
            if (spot.type == type)
                found.push_back(spot);
        }
        return found;
    }

    // Place of values in percent of the graph.
    POINT At(double x, double y) const
    {
        const RECT &graph = this->GraphRect;
        return {graph.left + int((graph.right - graph.left) * x / 100),
                graph.bottom - int((graph.bottom - graph.top) * y / 100)};
    }
};

inline bool HasInk(const Pixels &picture, const RECT &area)
{
    for (int y = area.top; y < area.bottom; ++y) {
        for (int x = area.left; x < area.right; ++x) {
            const COLORREF color = picture.At(x, y);
            if (Red(color) > std::max(Green(color), Blue(color)) + 60)
                return true;
        }
    }
    return false;
}
inline bool HasInk(const Pixels &picture, POINT center)
{
    return HasInk(picture, {center.x - 1, center.y - 1, center.x + 2, center.y + 2});
}
