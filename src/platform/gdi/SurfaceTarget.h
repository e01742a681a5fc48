// The output of contexts on windows and bitmaps.
#pragma once

#include "platform/gdi/Stamp.h"
#include "platform/gdi/Surface.h"

#include <utility>

class SurfaceTarget : public DrawingTarget {
public:
    explicit SurfaceTarget(std::shared_ptr<Surface> pixels) : surface(std::move(pixels)) {}

    DeviceMetrics Metrics() const override;
    void Draw(const ContextState &state, const DrawingCall &call) override;
    Surface *Pixels() override { return surface.get(); }
    // For memory contexts: the surface of the bitmap that is selected.
    std::shared_ptr<Surface> Exchange(std::shared_ptr<Surface> next) { return std::exchange(surface, next); }

private:
    std::shared_ptr<Surface> surface;
    Stamp stamp;
};
