// Texts at values of an axis. They stand inside the graph near the axis, and thin lines join them to their
// values; where values lie close together, their texts stand side by side around them.
#include "graph2d/annotations/Places.h"

#include <algorithm>

namespace {

struct AxisText {
    int Index;
    double At;       // distance of the value from the low end of the axis, logical units
    bool IsMissing;  // it has no value: the text stands beside the one before it
    double Slot = 0; // where the text begins, counted in the same way
};

// What differs between texts along the two axes; logical units.
struct TextRow {
    double Length; // of the axis
    double Unit;   // thickness of a text
    double Pitch;  // from one text to the next
    double Reach;  // what a text adds to its group on each side
    int LongestGroup;
};

template <typename Distance>
std::vector<AxisText> FindTexts(const ValueAnnotations &list, double missing, const Distance &distance)
{
    std::vector<AxisText> texts;
    for (int i = 0; i < list.Values.GetSize(); ++i) {
        const double value = list.Values[i];
        if (const std::optional<double> at = distance(value))
            texts.push_back({i, *at, false});
        else if (value == missing && !texts.empty())
            texts.push_back({i, texts.back().At, true});
    }
    std::stable_sort(texts.begin(), texts.end(),
                     [](const AxisText &a, const AxisText &b) { return a.At < b.At; });
    return texts;
}

// Gives every text a place of its own. Groups are centred on their values; texts that would run past an end
// of the axis push the others along.
void ChooseSlots(std::vector<AxisText> &texts, const TextRow &row)
{
    const double room = std::max(row.Length - row.Pitch, 0.0); // for all but the last
    const double pitch = std::min(row.Pitch, room / double(std::max(texts.size() - 1, size_t(1))));
    double free = 0;
    for (size_t first = 0; first < texts.size();) {
        size_t end = first + 1;
        const auto center = [&] { return (texts[first].At + texts[end - 1].At) / 2; };
        while (end < texts.size() && end - first < size_t(row.LongestGroup) &&
               texts[end].At - row.Unit <= center() + double(end - first) * row.Reach)
            ++end;
        free = std::max(free, center() - double(end - first) * pitch / 2);
        for (; first < end; ++first, free += pitch)
            texts[first].Slot = free;
    }
    double limit = room;
    for (auto text = texts.rbegin(); text != texts.rend(); ++text, limit -= pitch)
        limit = text->Slot = std::min(text->Slot, limit);
}

} // namespace

void BaseGrph::DrawAxisAnnotations(DeviceContext &dc, AnnotatedAxis axis)
{
    constexpr unsigned leastLookAhead = 5, mostLookAhead = 200;
    AxisAnnotationLookAhead =
        int(std::clamp(unsigned(AxisAnnotationLookAhead), leastLookAhead, mostLookAhead));
    const bool alongX = axis == AnnotatedAxis::X;
    if (!alongX && !LeftDrawn[0].Used)
        return;

    const ValueAnnotations &list = alongX ? XAxisAnnotations : YAxisAnnotations;
    std::vector<AxisText> texts = FindTexts(list, NullValue, [&](double value) {
        return alongX ? DistanceOnXAxis(*this, value) : DistanceOnScale(LeftDrawn[0], value);
    });
    std::erase_if(texts, [&](const AxisText &text) { return list.Texts.GetLabel(text.Index).empty(); });
    if (texts.empty())
        return;

    const CharSize size = PercentOfText(*this, AxisAnnotationTextSize);
    const RECT &band = AxisRects[0];
    const RECT area = {GraphRect.left, band.top, GraphRect.right, alongX ? GraphRect.bottom : band.bottom};
    const double thickness = alongX ? size.Width : size.Height;
    ChooseSlots(texts, {.Length = double(alongX ? area.right - area.left : area.bottom - area.top),
                        .Unit = thickness,
                        .Pitch = alongX ? 2 * thickness : thickness,
                        .Reach = alongX ? thickness : thickness / 10,
                        .LongestGroup = AxisAnnotationLookAhead + 1});

    const PlotTools tools(*this, dc);
    constexpr int upward = 900;
    const Font font = CreateChartFont(size, WorkingStyle.LabelFont, alongX ? upward : 0);
    dc.SelectFont(font);
    dc.SetTextAlign(TA_LEFT | TA_TOP);
    dc.SelectPen({Pen::Solid, 1, WorkingColors.GraphForeColor});
    AnnotationClip clip(*this, dc);
    clip.ToBand(alongX ? VisibleAxes.GetSize() - 1 : 0);
    const bool marked = (alongX ? XAxisAnnotations : YAxisAnnotations).HotSpots != 0;
    for (const AxisText &text : texts) {
        const std::string label = list.Texts.GetLabel(text.Index);
        const int length = font.TextWidth(label), slot = TruncToInt(text.Slot), at = TruncToInt(text.At);
        RECT rect;
        POINT from, to;
        if (alongX) {
            const int foot = area.bottom - size.Height;
            rect = {area.left + slot, foot - length, area.left + slot + 2 * size.Width, foot};
            from = {rect.left + size.Width, foot};
            to = {area.left + at, area.bottom};
        } else {
            const int left = area.left + LeftStrips.Ticks + 2 * size.Width;
            const int top = area.bottom - slot - size.Height;
            rect = {left, top, left + length, top + size.Height};
            from = {left, top + size.Height / 2};
            to = {area.left, area.bottom - at};
        }
        SetTextColor(dc, AnnotationColor(*this, list.Colors, text.Index));
        DrawLabelText(dc, rect.left, alongX ? rect.bottom : rect.top, label);
        if (marked)
            AddAnnotationHotSpot(*this, rect, alongX ? HotSpotXAnnotation : HotSpotYAnnotation, text.Index);
        if (!text.IsMissing) {
            dc.MoveTo(from.x, from.y);
            dc.LineTo(to.x, to.y);
        }
    }
}
