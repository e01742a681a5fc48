// Logarithmic X axes at the bottom, at the top and beside the graph.
#include "ScienceChart.h"

#include <cmath>
#include <map>

namespace {

// One below the graph and one above it, over the same range as the data.
void AddExtraAxes(const ScienceChart &chart, double low, double high)
{
    ExtraAxisRec axis = {};
    axis.Size = sizeof axis;
    // A logarithmic extra axis takes its ends as exponents: 1 to 1000 is passed as 0 to 3.
    axis.Min = float(std::log10(low));
    axis.Max = float(std::log10(high));
    axis.LogScale = 1;
    axis.Color = 1;
    for (unsigned place : {QCP_structEXTRAAXIS, QCP_structEXTRATOPAXIS})
        QCvset(chart.Handle, place, &axis, sizeof axis);
}

} // namespace

TEST(LogXAxes, NumbersKeepApartWhereTheirValuesStand)
{
    // The ranges go from a hundredth of their value, 1000 to 1010, to thirty decades, so some hold
    // no power of ten inside and others far too many to number them all.
    const struct {
        double Low, High;
    } ranges[] = {{2, 6.4},  {6, 19},    {0.02, 0.5}, {790, 1250},  {1000, 1010},
                  {1, 1000}, {0.3, 4e5}, {1e-3, 1e4}, {1e-15, 1e15}};
    for (const auto &[low, high] : ranges) {
        for (int width : {300, 3000}) {
            for (int powers : {0, 1}) {
                for (int vertical : {0, 1}) {
                    SCOPED_TRACE(testing::Message()
                                 << low << " to " << high << ", " << width << " wide, powers " << powers
                                 << ", vertical " << vertical);
                    const ScienceChart chart({width, 400});
                    chart.SetData(1, {low, high}, {1, 2});
                    chart.Set({{QCP_nXSCALE, 2},
                               {QCP_nTOPXSCALE, 2},
                               {QCP_nTOPXMIRROR, 1},
                               {QCP_nLOGDECADETICKS, powers},
                               {QCP_nPOINTLABELORIENTX, vertical}});
                    // The ends are fixed to the data, so the same formula gives the place of a
                    // number on all of the axes.
                    chart.SetXRange(low, high);
                    AddExtraAxes(chart, low, high);
                    ASSERT_TRUE(chart.Build());

                    std::map<int, std::vector<ScienceChart::Number>> axes; // by the place of their numbers
                    // Level numbers of one axis share their top, which is below 10000 in a picture
                    // 400 high, so the key keeps axes and types apart. Upright numbers are grouped
                    // by type alone, and the usual axis and the extra one then fall together,
                    // which leaves two groups instead of four.
                    for (const ScienceChart::Number &number : chart.XNumbers())
                        axes[number.Area.type * 10000 + (vertical ? number.Area.type : number.Area.top)]
                            .push_back(number);
                    EXPECT_EQ(axes.size(), vertical ? 2u : 4u);
                    const RECT &graph = chart.Chart().GraphRect;
                    for (const auto &[place, numbers] : axes) {
                        EXPECT_GE(numbers.size(), 2u);
                        for (size_t i = 0; i < numbers.size(); ++i) {
                            const auto &[value, area] = numbers[i];
                            EXPECT_TRUE(area.left >= 0 && area.right <= width);
                            // The share of the width is the share of the decades: from 1 to 1000,
                            // the value 10 belongs a third of the way across.
                            const double x =
                                graph.left + (graph.right - graph.left) *
                                                 (std::log10(value / low) / std::log10(high / low));
                            // A number may be moved aside by up to its own width: an area from 100
                            // to 130 allows places from 70 to 160.
                            EXPECT_TRUE(x >= area.left - area.right + area.left &&
                                        x <= 2 * area.right - area.left)
                                << value;
                            // An upright group holds two axes one after the other, so its values
                            // start again in the middle and cannot be compared with their
                            // neighbors.
                            if (!vertical && i > 0) {
                                EXPECT_GT(value, numbers[i - 1].Value);
                                EXPECT_GE(area.left, numbers[i - 1].Area.right) << value;
                            }
                        }
                    }
                }
            }
        }
    }
}
