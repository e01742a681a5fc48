// An SGraph as a host uses it: by its handle, without a window.
#pragma once

#include "chart_drawing/Drawing.h"
#include "frame/Charts.h"
#include "types/sgraph/SGraph.h"

#include <vector>

class ScienceChart {
public:
    explicit ScienceChart(Extent imageSize) : size(imageSize)
    {
        const RECT place = {0, 0, size.Width, size.Height};
        Handle = QCcreate(QCSGRAPH, 0, &place, 0, 1);
        for (unsigned title : {QCP_szMAINTITLE, QCP_szSUBTITLE})
            QCszset(Handle, title, "");
        Set({{QCP_nSHOWLEGEND, 0}, {QCP_nXLABELHOTSPOTS, 1}, {QCP_nDOUBLEXDATA, 1}});
    }
    ~ScienceChart() { QCdestroy(Handle); }
    ScienceChart(const ScienceChart &) = delete;
    ScienceChart &operator=(const ScienceChart &) = delete;

    void Set(std::initializer_list<std::pair<int, int>> properties) const
    {
        for (const auto &[id, value] : properties)
            QCnset(Handle, unsigned(id), value);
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
    RgbImage Picture() const
    {
        const HBITMAP bitmap = Chart().RenderToBitmap(size);
        const RgbImage image = ReadBitmap(bitmap);
        DeleteObject(bitmap);
        return image;
    }
    SGraph &Chart() const { return static_cast<SGraph &>(*FindChart(Handle)); }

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

    int Handle = 0;

private:
    const Extent size;
};
