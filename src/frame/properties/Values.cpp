// Single integers and texts.
#include "frame/properties/Access.h"

#include <cstring>

// Gives hosts single integers and texts by property number. Each function passes a body to
// WriteProperty or AccessProperty, which hand it the chart and the property; the body answers
// nothing when the property is of another kind. A write runs in a fixed order: a setter of the
// property takes over completely, otherwise the value is filtered against the old one, stored and
// followed by the property's rule.
int QCnset(int chart, unsigned id, int value)
{
    return WriteProperty(chart, id, [value](RBaseEnt &c, const Property &p) -> Answer {
        if (p.Source.Kind != ValueKind::Int || p.IsReadOnly)
            return std::nullopt;
        if (p.SetBy)
            return p.SetBy(c, value);
        if (int *const field = static_cast<int *>(p.Place(c)))
            *field = p.Filtered ? p.Filtered(c, value, *field) : value;
        if (p.Then)
            p.Then(c, p.Element(c));
        return 1;
    });
}

int QCnget(int chart, unsigned id)
{
    return AccessProperty(chart, id, -1, [](RBaseEnt &c, const Property &p) -> Answer {
        if (p.Source.Kind != ValueKind::Int)
            return std::nullopt;
        int value = 0;
        // A computed value has no field to read. Without either, the answer stays 0.
        if (p.Source.Compute)
            p.Source.Compute(c, p.Element(c), &value);
        else if (const void *const field = p.Place(c))
            value = *static_cast<const int *>(field);
        return value;
    });
}

int QCszset(int chart, unsigned id, const char *text)
{
    // A null text is written as an empty one.
    const std::string_view given = text ? text : "";
    return WriteProperty(chart, id, [given](RBaseEnt &c, const Property &p) -> Answer {
        void *const place = p.Place(c);
        // Tested before the kind, because such a property is a list of labels that also takes one
        // text with tabs.
        if (p.IsAlsoText) {
            // LastCell gives an index, so a last cell of 9 means 10 labels.
            const std::int64_t size = LastCell(c, p.Bounds.Writable, 0) + 1;
            static_cast<NCLabelArray *>(place)->SetFromTabbed(given, CheckedSize(size));
            return 1;
        }
        if (p.Source.Kind != ValueKind::Text)
            return std::nullopt;
        *static_cast<std::string *>(place) = CutHostText(given, size_t(p.TextLimit), EncodingOf(c));
        if (p.Then)
            p.Then(c, p.Element(c));
        return 1;
    });
}

int QCszget(int chart, unsigned id, char *text)
{
    return AccessProperty(chart, id, 0, [text](RBaseEnt &c, const Property &p) -> Answer {
        const void *const place = p.Place(c);
        if (!p.IsAlsoText && p.Source.Kind != ValueKind::Text)
            return std::nullopt;
        // The kind is checked first, so a null buffer gives 0 only for a property that has a text.
        if (!text)
            return 0;
        if (p.IsAlsoText) {
            // Lists end without a zero byte; QCvget tells their length.
            const std::string labels = static_cast<const NCLabelArray *>(place)->GetTabbed();
            std::memcpy(text, labels.data(), labels.size());
        } else {
            CopyText(c, p, *static_cast<const std::string *>(place), text);
        }
        return 1;
    });
}
