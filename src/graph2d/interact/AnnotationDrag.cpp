// Moving the text of an annotation that points at its place. Its new place stands in the text itself.
#include "chart/ChartCall.h"
#include "chart/interact/Drag.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/interact/Drags.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <utility>

namespace {

enum { PointerType = 37, PointerOnRightScale = 1037 };

// Letters behind which a text reads upward; 'V' is the one with a place of its own.
bool ReadsUpward(const std::string &text, char separator)
{
    return text.size() > 1 && text[0] == separator &&
           std::string_view("VsSmMdDeE").find(text[1]) != std::string::npos;
}

std::string WordsOf(const std::string &text, char separator)
{
    if (text.empty() || text[0] != separator)
        return text;
    const bool hasPlace = text.size() > 1 && (text[1] == 'H' || text[1] == 'V');
    return hasPlace ? text.substr(text.rfind(separator) + 1) : text.substr(std::min<size_t>(text.size(), 2));
}

class AnnotationTextDrag : public Drag {
public:
    explicit AnnotationTextDrag(BaseGrph &owner) : chart(owner) {}

    bool Move(POINT client) override
    {
        const ::AnnotationDrag &drag = chart.AnnotationDrag;
        chart.SetMouseCursor(*Cursor());
        const std::optional<GraphPlace> place = ValuesAt(client);
        if (!place || drag.Annotation >= chart.GraphAnnotationX.GetSize()) // the host may have removed it
            return true;
        const char separator = chart.SeparatorCharacter();
        const std::string text = chart.GraphAnnotationTexts.GetAt(drag.Annotation);
        if (text != moved) // the host may give another one at any time
            before = text;
        constexpr int digits = 15;
        moved = ForHost(chart, std::string{separator, drag.CodedText ? 'V' : 'H'} +
                                   FormatGeneral(place->XValue, digits) + separator +
                                   FormatGeneral(place->YValue, digits) + separator +
                                   WordsOf(Readable(chart, text), separator));
        chart.GraphAnnotationTexts.SetAtGrow(drag.Annotation, moved);
        chart.ChangedByUser = 1;
        chart.RefreshAfterUserChange();
        return true;
    }
    // The host reads from the chart which annotation it was.
    void Drop(int, POINT) override
    {
        if (chart.NotifyParent(NotifyAnnotationDropped))
            End();
    }
    void Cancel() override
    {
        const int annotation = End();
        if (moved == before || chart.GraphAnnotationTexts.GetAt(annotation) != moved)
            return;
        chart.GraphAnnotationTexts.SetAtGrow(annotation, before);
        chart.RefreshAfterUserChange();
    }
    std::optional<int> Cursor() const override { return chart.LoadedCursors[DragCursor]; }

private:
    int End()
    {
        chart.AnnotationDrag.Active = 0;
        return std::exchange(chart.AnnotationDrag.Annotation, 0);
    }

    // The text stays inside the band of its axis.
    POINT KeepInBand(POINT at) const
    {
        const CharSize size = chart.TextSize;
        const RECT &band = chart.AxisRects[size_t(PositionOfAxis(chart, chart.AnnotationDrag.Axis))];
        const auto within = [](int value, int low, int high) {
            return std::clamp(value, low, std::max(low, high));
        };
        return {within(at.x, band.left + size.Width, band.right - 2 * size.Width),
                within(at.y, band.top + size.Height, band.bottom - size.Height / 8)};
    }
    std::optional<GraphPlace> ValuesAt(POINT client) const
    {
        const std::optional<POINT> mouse = chart.ClientToLogical(client);
        if (!mouse)
            return std::nullopt;
        const POINT at = KeepInBand(*mouse);
        GraphPlace place = {chart.AnnotationDrag.Axis, at.x, at.y, 0, 0};
        if (!ReadPlace(chart, place, chart.AnnotationDrag.Kind ? AxisSide::Right : AxisSide::Left, false))
            return std::nullopt;
        if (chart.ObjectType == QCPGRAPH && !IsSmith(chart.PolarMode)) {
            // Annotations count angles from the right and counter-clockwise, whatever the data do.
            const double start = chart.SeparatorStyleOrPolarAngle;
            place.XValue = chart.XAxis.NumbersNegated ? start - place.XValue : start + place.XValue;
        }
        return place;
    }

    BaseGrph &chart;
    std::string before; // the text with its place, as the host has given it
    std::string moved;  // the same at its new place
};

} // namespace

bool BeginAnnotationDrag(BaseGrph &chart, POINT client)
{
    if (!chart.AnnotationsMovable || chart.AnnotationDrag.Active)
        return false;
    const HotSpot hit = chart.FindHotSpot(client);
    const int annotation = hit.id1;
    if (hit.type != HotSpotGraphAnnotation)
        return false;
    const int type = int(chart.GraphAnnotationTypes[annotation]);
    if (type != PointerType && type != PointerOnRightScale)
        return false;
    BeginDrag(chart, std::make_shared<AnnotationTextDrag>(chart));
    chart.AnnotationDrag = {.Active = 1,
                            .Annotation = annotation,
                            .Axis = int(chart.GraphAnnotationAxes[annotation]),
                            .CodedText =
                                ReadsUpward(Readable(chart, chart.GraphAnnotationTexts.GetAt(annotation)),
                                            chart.SeparatorCharacter()),
                            .Kind = type == PointerOnRightScale};
    return true;
}
