// Drawing calls painted by Qt where pixels are out of reach, as on printer pages.
#pragma once

#include "platform/gdi/DrawingTarget.h"

void SetClip(QPainter &painter, const Clip &clip);

class PainterTarget : public DrawingTarget {
public:
    void Draw(const ContextState &state, const DrawingCall &call) override;

protected:
    // The painter with the clip area and nothing else set; null when there is nothing to paint on.
    virtual QPainter *Open(const ContextState &state) = 0;

private:
    QPainter *ImagePainter(const ContextState &state) override { return Open(state); }
};
