// The texts beside data points.
#include "ScienceChart.h"
#include "graph_special/SpecialChart.h"

// Values that would cover each other are left out; texts of the host are all there.
TEST(DataLabels, OfCrowdedPointsCanBeRead)
{
    constexpr int points = 60, subsets = 2;
    std::vector<double> x;
    std::vector<float> y;
    std::string names;
    // Both subsets have the X values 1 to 60, and all heights lie between 100 and 122, so 120
    // labels compete for little room.
    for (int i = 0; i < subsets * points; ++i) {
        x.push_back(i % points + 1);
        y.push_back(100 + float(i * 37 % 23));
        names += (i ? "\tname " : "name ") + std::to_string(i);
    }
    const ScienceChart chart({640, 400});
    chart.SetData(subsets, x, y);
    QCvset(chart.Handle, QCP_szaDATAPOINTLABELS, names.c_str(), subsets * points);
    enum { Values = 1, OwnTexts = 3 };
    for (const PlotMethod method : {PlotMethod::Line, PlotMethod::Points}) {
        for (const int kind : {Values, OwnTexts}) {
            chart.Set({{QCP_nAXISMETHOD, int(method)},
                       {QCP_nINCLUDEDATALABELS, 1},
                       {QCP_nDATALABELSALLOWED, kind}});
            ASSERT_TRUE(chart.Build());
            TextCollector collector;
            // Reads the texts and their areas back from the drawn picture, so labels that were
            // left out do not appear.
            FindPicture(chart.Chart().ImageMetafile)->Read(collector);
            // Labels of values are known by the list separator in them, those of the host by "name
            // ". Other texts, such as numbers of the axes, are passed over.
            const std::string part = kind == Values ? chart.Chart().Locale.ListSeparator : "name ";
            std::vector<RECT> labels;
            for (const DrawnText &text : collector.Texts) {
                if (text.Text.find(part) != std::string::npos)
                    labels.push_back(text.Area);
            }
            if (kind == OwnTexts) {
                EXPECT_EQ(labels.size(), size_t(subsets * points)) << int(method);
                // Texts of the host may overlap, so only their number counts.
                continue;
            }
            // Leaving out nearly all labels would also avoid overlaps; this bound forbids it.
            EXPECT_GT(labels.size(), 15u) << int(method);
            for (size_t i = 0; i < labels.size(); ++i) {
                for (size_t k = 0; k < i; ++k)
                    EXPECT_FALSE(HasArea(Intersection(labels[i], labels[k]))) << int(method);
            }
        }
    }
}
