// The rings and arcs of Smith charts.
#include "interaction/LiveChart.h"
#include "types/polar/PGraph.h"

#include <cmath>

namespace {

// Draws the grids of Smith charts and checks them by looking at pixels. Most tests pick a pair of
// resistance and reactance, let the chart convert it to a pixel and look there for anything that
// is not white. Rings and arcs are shown separately, so that one cannot stand in for the other.
// The remaining tests follow the numbers of the grid, both as the host is told of them and as they
// are drawn.
constexpr COLORREF White = 0xFFFFFF;
enum { RingsOnly = 1, ArcsOnly = 2 };

// Rings and arcs at a few values, without numbers. The only value is missing.
class SmithGrid : public LiveChart {
public:
    SmithGrid(int mode, Extent size, const std::vector<float> &values)
        : LiveChart(QCPGRAPH, {{0}}, {{1}}, size)
    {
        // The Z values decide where the rings and arcs lie. White as a title colour hides what
        // would be drawn in it, and the middle line is switched off, since these tests count any
        // colour but white as a line.
        QCvset(Handle, QCP_faZDATA, values.data(), int(values.size()));
        Set({{QCP_nPOLARMODE, mode},
             {QCP_nGRIDINFRONT, 0},
             {QCP_nYAXISTITLECOLOR, White},
             {QCP_nSMITHCENTERLINES, 0}});
    }
    // Refers to the live layout, so the tests copy it when they need the rectangle of one
    // particular image.
    const RECT &Disc() const { return static_cast<PGraph &>(Chart()).PlotRect; }
};

// Looks at nine pixels, which forgives one pixel of rounding in each direction. Pale pixels at the
// edge of a smoothed line count as well.
bool HasLineNear(const RgbImage &image, POINT at)
{
    for (int y = at.y - 1; y <= at.y + 1; ++y) {
        for (int x = at.x - 1; x <= at.x + 1; ++x) {
            if (ColorAt(image, x, y) != White)
                return true;
        }
    }
    return false;
}

} // namespace

TEST(SmithGrid, CirclesMeetWhereTheirValuesLie)
{
    const std::vector<float> values = {0.5f, 1, 2};
    for (const int mode : {1, 3}) {
        for (const Extent size : {Extent{200, 200}, {201, 240}, {333, 300}, {340, 301}, {1200, 900}}) {
            SCOPED_TRACE(testing::Message() << "mode " << mode << ", " << size.Width << " x " << size.Height);
            const SmithGrid live(mode, size, values);
            live.Set({{QCP_nGRIDLINES, RingsOnly}});
            const RgbImage rings = live.Shown();
            live.Set({{QCP_nGRIDLINES, ArcsOnly}});
            const RgbImage arcs = live.Shown();
            for (const double resistance : values) {
                // One list of positive values yields arcs on both sides of the middle line, so the
                // negative reactances need no entries of their own. Each ring has to meet six
                // arcs.
                for (const double reactance : {0.5, 1.0, 2.0, -0.5, -1.0, -2.0}) {
                    int axis = 0, x = 0, y = 0;
                    double xValue = resistance, yValue = reactance;
                    QCconvpixeltograph(live.Handle, &axis, &x, &y, &xValue, &yValue, 0, 0, 1);
                    EXPECT_TRUE(HasLineNear(rings, {x, y})) << resistance << ", " << reactance;
                    EXPECT_TRUE(HasLineNear(arcs, {x, y})) << resistance << ", " << reactance;
                }
            }
            // All rings lie on both sides of the middle line in the same way.
            const RECT disc = live.Disc();
            for (int y = disc.top; y < disc.bottom; ++y) {
                for (int x = disc.left; x < disc.right; x += 3)
                    ASSERT_EQ(ColorAt(rings, x, y), ColorAt(rings, x, disc.top + disc.bottom - 1 - y))
                        << x << ", " << y;
            }
        }
    }
}

// They leave out the crowd at the shared end unless the host wants them whole.
TEST(SmithGrid, ArcsEndAtTheirLimit)
{
    for (const int mode : {1, 3}) {
        const SmithGrid live(mode, {900, 900}, {0.5f});
        for (const int limited : {0, 1}) {
            live.Set({{QCP_nGRIDLINES, ArcsOnly}, {QCP_nSMITHARCLIMIT, limited}});
            const RgbImage arcs = live.Shown();
            for (const double reactance : {0.5, -0.5}) {
                // With the limit on, the arcs stop at a resistance of about 3: 2.9 must still be
                // on the line and 3.2 no longer. Without it all four places are covered.
                for (const double resistance : {0.1, 2.9, 3.2, 9.0}) {
                    int axis = 0, x = 0, y = 0;
                    double xValue = resistance, yValue = reactance;
                    QCconvpixeltograph(live.Handle, &axis, &x, &y, &xValue, &yValue, 0, 0, 1);
                    EXPECT_EQ(HasLineNear(arcs, {x, y}), !limited || resistance < 3)
                        << resistance << ", " << reactance << ", mode " << mode << ", " << limited;
                }
            }
        }
    }
}

TEST(SmithGrid, OffersEveryNumberToTheHost)
{
    for (const int mode : {1, 3}) {
        // The list stops at 0: the 7 behind it brings neither a ring nor an arc, as the expected
        // texts show.
        SmithGrid live(mode, {500, 400}, {0.05f, 0.5f, 1, 0, 7});
        std::string resistances, reactances; // with the values that the host is told
        live.OnNotify = [&](int code) {
            CustomGridNumberRec number;
            // Other notifications arrive here too. The record is filled by QCvget before it is
            // read, and kind 2 marks a reactance.
            if (code != NotifyCustomGridNumber)
                return;
            QCvget(live.Handle, QCP_structCUSTOMGRIDNUMBER, &number);
            char text[80];
            snprintf(text, sizeof text, "%s/%g ", number.Text, number.Value);
            (number.Kind == 2 ? reactances : resistances) += text;
        };
        // The handler is already in place, since the numbers are offered while the image is being
        // built.
        live.Set({{QCP_nGRIDINFRONT, 1}, {QCP_nCUSTOMXGRIDNUMBERS, 1}, {QCP_nCUSTOMYGRIDNUMBERS, 1}});
        EXPECT_EQ(resistances, "0.05/0.05 0.5/0.5 1/1 ");
        // The text carries the minus but the value does not. The mirrored chart offers the
        // negative half first.
        EXPECT_EQ(reactances, mode == 1 ? "0.05/0.05 0.5/0.5 1/1 -0.05/0.05 -0.5/0.5 -1/1 "
                                        : "-0.05/0.05 -0.5/0.5 -1/1 0.05/0.05 0.5/0.5 1/1 ");
    }
}

// The middle line would be read as its minus.
TEST(SmithGrid, NumbersStandClearOfTheLineThatTheyInterrupt)
{
    constexpr COLORREF Red = 0x0000FF;
    for (const Extent size : {Extent{250, 220}, {500, 400}, {1200, 900}}) {
        const SmithGrid live(1, size, {0.5f});
        live.Set({{QCP_nGRIDINFRONT, 1}, {QCP_nSMITHCENTERLINES, 1}, {QCP_nXAXISTITLECOLOR, Red}});
        const RgbImage image = live.Shown();
        const RECT disc = live.Disc();
        const int middle = (disc.top + disc.bottom) / 2;
        // Shrinks to the leftmost reddish column found so far. The inner loop ends there, so later
        // rows search just the part further left.
        int number = disc.right; // where it begins
        for (int y = middle - 20; y < middle + 20; ++y) {
            for (int x = disc.left; x < number; ++x) {
                const COLORREF color = ColorAt(image, x, y);
                // Red is the low byte of a COLORREF and green the next. White and greys give 0,
                // while a half blended red such as 255 and 128 gives 127, so smoothed edges of the
                // digits count too.
                if (int(color & 0xFF) - int(color >> 8 & 0xFF) > 20)
                    number = x;
            }
        }
        ASSERT_LT(number, disc.right);
        // The pixel just before the number must be blank, while 15 pixels further left the middle
        // line must run again: a gap, but a short one.
        EXPECT_EQ(ColorAt(image, number - 1, middle), White) << size.Width;
        EXPECT_TRUE(HasLineNear(image, {number - 15, middle})) << size.Width;
    }
}
