// Whole pictures of 3-D charts.
#include "support/HostChart.h"
#include "types/graph3d/SGraph3D.h"

#include <gtest/gtest.h>

namespace {

struct Points : HostChart<SGraph3D> {
    explicit Points(const std::vector<float> &heights) : HostChart(QCSGRAPH3D, {400, 300}, true)
    {
        const double ends[] = {0, 10};
        SetData({heights});
        SetData({{2, 4, 6, 8}}, QCP_faXDATA);
        SetData({{5, 5, 5, 5}}, QCP_faZDATA);
        for (const auto &[mode, low, high] : {std::tuple{QCP_nXRANGEMODE, QCP_dXMANUALMIN, QCP_dXMANUALMAX},
                                              {QCP_nYRANGEMODE, QCP_dAXISMANUALMIN, QCP_dAXISMANUALMAX},
                                              {QCP_nZRANGEMODE, QCP_dCONTOURMIN, QCP_dCONTOURMAX}}) {
            QCnset(Handle, mode, 3);
            QCvset(Handle, low, &ends[0], 1);
            QCvset(Handle, high, &ends[1], 1);
        }
        Set({{QCP_nPOLYMODE, 4}, {QCP_nAXISMETHOD, 2}, {QCP_nROTATION, 20}});
        QCresetimage(Handle, 0, 0);
    }
};

} // namespace

TEST(BoxPictures, TakeNewPointsWithoutANewImage)
{
    const Points live({3, 8, 0, 0}), fresh({3, 8, 4, 9});
    live.Shown();
    const HMETAFILE image = live.Chart().ImageMetafile;
    const float values[] = {3, 8, 4, 9};
    QCvset(live.Handle, QCP_faYDATA, values, 4);
    QCpartialresetimage(live.Handle, 2, 100);
    EXPECT_TRUE(live.Shown().Pixels == fresh.Shown().Pixels);
    EXPECT_EQ(live.Chart().ImageMetafile, image);
}
