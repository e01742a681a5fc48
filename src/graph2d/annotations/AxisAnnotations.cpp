// Texts at values of an axis. They stand inside the graph near the axis, and thin lines join them to their
// values; where values lie close together, their texts stand side by side around them.
#include "graph2d/annotations/Places.h"

#include <algorithm>

namespace {

struct AxisText {
    int Index = 0;
    std::string Text;
    double At = 0;         // distance of the value from the low end of the axis, logical units
    bool HasValue = false; // without one, the text stands beside the one before it
    double Slot = 0;       // where the text begins, counted in the same way
};

class AxisTextPainter {
public:
    AxisTextPainter(BaseGrph &target, DeviceContext &context, AnnotatedAxis axis, size_t bandPosition)
        : chart(target), dc(context), alongX(axis == AnnotatedAxis::X), position(bandPosition),
          list(alongX ? target.XAxisAnnotations : target.YAxisAnnotations), band(target.AxisRects[position]),
          size(PercentOfText(target, target.AxisAnnotationTextSize)),
          thickness(alongX ? size.Width : size.Height), pitch(alongX ? 2 * thickness : thickness),
          font(target.CreateChartFont(size, target.WorkingStyle.LabelFont, alongX ? Upward : 0))
    {
    }

    void Draw()
    {
        FindTexts();
        LeaveOutSome();
        ChooseSlots();
        dc.SelectFont(font);
        dc.SetTextAlign(TA_LEFT | TA_TOP);
        dc.SelectPen({Pen::Solid, chart.LineWidths.Thin, chart.WorkingColors.GraphForeColor});
        for (const AxisText &text : texts)
            DrawText(text);
    }

private:
    static constexpr int Upward = 900;

    // Along the axis. The cell of a turned text is a little wider than the place that it counts for.
    double Room() const
    {
        return alongX ? band.right - band.left - std::max(size.Height - pitch, 0) : band.bottom - band.top;
    }

    void FindTexts()
    {
        for (int i = 0; i < list.Values.GetSize(); ++i) {
            const double value = list.Values[i];
            const std::optional<double> at =
                alongX ? DistanceOnXAxis(chart, value) : DistanceOnScale(chart.LeftDrawn[position], value);
            const std::string text = Readable(chart, list.Texts.GetLabel(i));
            if (text.empty())
                continue;
            if (at)
                texts.push_back({i, text, *at, true});
            else if (value == chart.NullValue && !texts.empty())
                texts.push_back({i, text, texts.back().At, false});
        }
        std::stable_sort(texts.begin(), texts.end(),
                         [](const AxisText &a, const AxisText &b) { return a.At < b.At; });
    }

    // An axis has room for so many texts; of more, every second or third is shown.
    void LeaveOutSome()
    {
        const size_t most = size_t(std::max(Room() / pitch, 1.0)), count = texts.size();
        if (count <= most)
            return;
        for (size_t i = 0; i < most; ++i)
            std::swap(texts[i], texts[i * count / most]);
        texts.resize(most);
    }

    // Groups of texts are centred on their values. What would run past an end of the axis pushes the others
    // along.
    void ChooseSlots()
    {
        const double reach = alongX ? thickness : thickness / 10; // of a group, for every text in it
        const size_t longest = size_t(chart.AxisAnnotationLookAhead) + 1;
        double free = 0;
        for (size_t first = 0; first < texts.size();) {
            size_t end = first + 1;
            const auto center = [&] { return (texts[first].At + texts[end - 1].At) / 2; };
            while (end < texts.size() && end - first < longest &&
                   texts[end].At - thickness <= center() + double(end - first) * reach)
                ++end;
            free = std::max(free, center() - double(end - first) * pitch / 2);
            for (; first < end; ++first, free += pitch)
                texts[first].Slot = free;
        }
        double last = Room() - pitch;
        for (auto text = texts.rbegin(); text != texts.rend(); ++text, last -= pitch)
            last = text->Slot = std::min(text->Slot, last);
    }

    void DrawText(const AxisText &text)
    {
        const int length = font.TextWidth(text.Text), gap = size.Width / 4;
        const int slot = TruncToInt(text.Slot), at = TruncToInt(text.At);
        RECT rect;
        POINT lineStart, value;
        if (alongX) {
            const int foot = band.bottom - size.Height;
            rect = {band.left + slot, foot - length, band.left + slot + 2 * size.Width, foot};
            lineStart = {rect.left + size.Width, foot + gap};
            value = {band.left + at, band.bottom};
        } else {
            const int margin = chart.LeftStrips.Ticks + 2 * size.Width;
            const bool atRight = chart.YAxisPositionsSwapped != 0;
            const int left = atRight ? band.right - margin - length : band.left + margin;
            const int top = band.bottom - slot - size.Height;
            rect = {left, top, left + length, top + size.Height};
            lineStart = {atRight ? rect.right + gap : left - gap, top + size.Height / 2};
            value = {atRight ? band.right : band.left, band.bottom - at};
        }
        chart.SetTextColor(dc, AnnotationColor(chart, list.Colors, text.Index));
        chart.DrawLabelText(dc, rect.left, alongX ? rect.bottom : rect.top, text.Text);
        chart.LabelOccupancy.Add(rect);
        if (text.HasValue) {
            dc.MoveTo(lineStart.x, lineStart.y);
            dc.LineTo(value.x, value.y);
        }
        if (list.HotSpots)
            AddAnnotationHotSpot(chart, rect, alongX ? HotSpotXAnnotation : HotSpotYAnnotation, text.Index);
    }

    BaseGrph &chart;
    DeviceContext &dc;
    const bool alongX;
    const size_t position; // of the band next to the axis
    const ValueAnnotations &list;
    const RECT &band;
    const CharSize size;
    const int thickness, pitch; // across the texts, logical units
    const Font font;
    std::vector<AxisText> texts;
};

} // namespace

void BaseGrph::DrawAxisAnnotations(DeviceContext &dc, AnnotatedAxis axis)
{
    constexpr unsigned leastLookAhead = 5, mostLookAhead = 200;
    AxisAnnotationLookAhead =
        int(std::clamp(unsigned(AxisAnnotationLookAhead), leastLookAhead, mostLookAhead));
    // Texts at Y values belong to the first left scale and leave with it.
    const auto firstAxis = std::find(VisibleAxes.begin(), VisibleAxes.end(), 0u);
    const int position =
        axis == AnnotatedAxis::X ? VisibleAxes.GetSize() - 1 : int(firstAxis - VisibleAxes.begin());
    if (position < 0 || position >= VisibleAxes.GetSize() ||
        (axis == AnnotatedAxis::Y && !LeftDrawn[size_t(position)].Used))
        return;
    const PlotTools tools(*this, dc);
    AnnotationClip clip(*this, dc);
    clip.ToBand(position);
    AxisTextPainter(*this, dc, axis, size_t(position)).Draw();
}
