// Pages of a PDF document as the output of a device context. What is drawn stays lines, areas and letters.
#pragma once

#include "platform/gdi/DrawingTarget.h"

#include <memory>
#include <string>
#include <vector>

struct _cairo;

class PageTarget : public DrawingTarget {
public:
    // The part of the pages that can be drawn on, and what is around it: in pixels.
    explicit PageTarget(const DeviceMetrics &printable, const RECT &around = {})
        : metrics(printable), margins(around)
    {
    }

    // Only what is drawn between these two shows. A document begins with a page; each further one begins with
    // the end of the one before.
    void BeginDocument(const std::string &title, int charSet);
    void EndPage();
    std::vector<unsigned char> EndDocument(); // the whole file; empty when memory did not suffice
    bool HasDocument() const { return page != nullptr; }

    DeviceMetrics Metrics() const override { return metrics; }
    bool IsReady() const override { return HasDocument(); }
    void Draw(const ContextState &state, const DrawingCall &call) override;
    void CopyPixels(const ContextState &state, const RECT &to, Surface &source, const RECT &from) override;
    void FillGradient(const ContextState &state, const RECT &area, COLORREF start, COLORREF end,
                      bool vertical) override;
    void FillPartly(const ContextState &state, const RECT &area, COLORREF color, int cover) override;

private:
    _cairo *PageWithin(const Clip &clip);

    struct Ender {
        void operator()(_cairo *ended) const;
    };
    const DeviceMetrics metrics;
    const RECT margins;
    std::vector<unsigned char> file;
    std::unique_ptr<_cairo, Ender> page; // null between documents
    Clip visible;
};
