// Missing values in pictures and texts.
#include "output/TextExport.h"
#include "support/HostChart.h"

#include <gtest/gtest.h>

// Most decimal fractions have no exact float.
TEST(MissingValues, AreKnownWhateverNumberStandsForThem)
{
    constexpr int scatter = 4;
    const struct {
        const char *Name;
        int Type;
        HostChart<RBaseEnt>::Settings Settings;
    } cases[] = {
        {"lines", QCGRAPH, {}},
        {"stacked bars over their table",
         QCGRAPH,
         {{QCP_nNOSTACKING, 0}, {QCP_nAXISMETHOD, 4}, {QCP_nGRAPHTABLE, 1}}},
        {"X and Y", QCSGRAPH, {}},
        {"radii", QCPGRAPH, {}},
        {"points in space", QCSGRAPH3D, {{QCP_nPOLYMODE, scatter}}},
    };
    for (const auto &c : cases) {
        // Draws the same data with another number in its gaps and returns picture and text, so
        // that two results differ only if that number shows through.
        const auto show = [&c](double missing) {
            // The data hold the number as a float, but the chart is told the double. For -99.9 the
            // float is about -99.9000015, so the two are not equal when compared as doubles.
            const float gap = float(missing);
            const HostChart<RBaseEnt> chart(c.Type, {500, 300}, false);
            chart.SetData({{1, gap, 3, 4, 5}, {1, 2, 3, 4, 5}}, QCP_faXDATA);
            chart.SetData({{1, 1, 1, 1, gap}, {2, 2, 2, 2, 2}}, QCP_faZDATA);
            chart.SetData({{20, 30, gap, 25, 24}, {gap, 12, 14, gap, 13}});
            for (const unsigned id : {QCP_dNULLXVALUE, QCP_dNULLDATAVALUE, QCP_dNULLZVALUE})
                QCvset(chart.Handle, id, &missing, 1);
            QCvset(chart.Handle, QCP_faAPPENDYDATA, nullptr, 1); // "no data"
            chart.Set(c.Settings);
            return std::pair(chart.Picture({500, 300}).Pixels, WriteExportText(chart.Chart(), {}));
        };
        // -8192 is a power of two and exact as a float, which makes it the reference for the
        // others.
        const auto [picture, text] = show(-8192);
        // If it were taken for a value, 1e20 would stretch the axis until the real data were flat.
        for (const double missing : {-99.9, 1e20}) {
            const auto [otherPicture, otherText] = show(missing);
            EXPECT_TRUE(picture == otherPicture) << c.Name << missing;
            EXPECT_EQ(text, otherText) << c.Name;
        }
    }
}
