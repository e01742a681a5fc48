// An SGraph without a window or titles, and the numbers on its X axes.
#pragma once

#include "chart_drawing/Drawing.h"
#include "support/HostChart.h"
#include "types/sgraph/SGraph.h"

class ScienceChart : public HostChart<SGraph> {
public:
    explicit ScienceChart(Extent imageSize) : HostChart(QCSGRAPH, imageSize, false), size(imageSize)
    {
        for (unsigned title : {QCP_szMAINTITLE, QCP_szSUBTITLE})
            QCszset(Handle, title, "");
        Set({{QCP_nSHOWLEGEND, 0}, {QCP_nXLABELHOTSPOTS, 1}, {QCP_nDOUBLEXDATA, 1}});
    }

    void SetNumber(int property, double value) const { QCvset(Handle, unsigned(property), &value, 1); }

    // One subset for each row.
    void SetData(int rows, const std::vector<double> &x, const std::vector<float> &y,
                 const std::vector<float> &z = {}) const
    {
        Set({{QCP_nSUBSETS, rows}, {QCP_nPOINTS, int(x.size()) / rows}});
        QCvset(Handle, QCP_daXDATA, x.data(), int(x.size()));
        QCvset(Handle, QCP_faYDATA, y.data(), int(y.size()));
        QCvset(Handle, QCP_faZDATA, z.data(), int(z.size()));
    }
    void SetXRange(double low, double high) const
    {
        Set({{QCP_nXRANGEMODE, 3}});
        SetNumber(QCP_dXMANUALMIN, low);
        SetNumber(QCP_dXMANUALMAX, high);
    }

    // False when there is no image.
    bool Build() const
    {
        QCreinitialize(Handle);
        return Chart().ResetImage(ImageAction::Full, size);
    }
    RgbImage Picture() const { return HostChart::Picture(size); }

    // The X numbers of the image, axis by axis, from left to right.
    struct Number {
        double Value;
        HotSpot Area;
    };
    std::vector<Number> XNumbers() const
    {
        std::vector<Number> numbers;
        for (const HotSpot &spot : Chart().HotSpotLists[TitlesAndNumbers]) {
            if (spot.type == HotSpotBottomNumber || spot.type == HotSpotTopNumber)
                numbers.push_back({Chart().GridNumberValues[size_t(spot.id2)], spot});
        }
        return numbers;
    }

private:
    const Extent size;
};
