// Stacked polar charts: where the subsets lie, and their key.
#include "interaction/LiveChart.h"
#include "types/polar/PGraph.h"

#include <cmath>

namespace {

constexpr COLORREF Inner = 0x0000FF, Middle = 0x00FF00, Outer = 0xFF0000;

// Three subsets that add up to 60 at the angles 45 and 90, without a grid.
struct Stack : LiveChart {
    explicit Stack(Extent size = {500, 400})
        : LiveChart(QCPGRAPH, {{10, 10}, {20, 20}, {30, 30}}, {{45, 90}, {45, 90}, {45, 90}}, size)
    {
        const COLORREF colors[] = {Inner, Middle, Outer};
        QCvset(Handle, QCP_dwaSUBSETCOLORS, colors, 3);
        Set({{QCP_nPOLARMODE, 2}, {QCP_nGRIDLINES, 3}});
    }
    PGraph &Polar() const { return static_cast<PGraph &>(Chart()); }

    // Pixels of a colour across the direction of an angle, at a radius.
    int WidthAt(double angle, double radius, COLORREF color) const
    {
        int axis = 0, x = 0, y = 0, width = 0;
        double xValue = angle, yValue = radius;
        QCconvpixeltograph(Handle, &axis, &x, &y, &xValue, &yValue, 0, 0, 1);
        const RgbImage image = Shown();
        const double turn = angle * 0.0174532925;
        for (int i = -40; i <= 40; ++i)
            width += ColorAt(image, int(std::round(x + i * std::sin(turn))),
                             int(std::round(y + i * std::cos(turn)))) == color;
        return width;
    }
};

// The columns, or rows, of the key in which a colour appears.
int KeyPixels(const Stack &live, COLORREF color)
{
    const RgbImage image = live.Shown();
    const RECT &grid = live.Polar().PlotRect;
    int count = 0;
    for (int y = 0; y < image.Height; ++y) {
        for (int x = 0; x < image.Width; ++x)
            count += (x > grid.right || y > grid.bottom) && ColorAt(image, x, y) == color;
    }
    return count;
}

} // namespace

TEST(StackedPolar, LaterSubsetsLieFartherOutAndAreWider)
{
    const Stack live;
    const int widest = 2 * 10; // 2 % of the image on either side
    for (const double angle : {45, 90}) {
        EXPECT_NEAR(live.WidthAt(angle, 5, Inner), 1, 1) << angle;
        EXPECT_NEAR(live.WidthAt(angle, 20, Middle), widest / 2, 2) << angle;
        EXPECT_NEAR(live.WidthAt(angle, 45, Outer), widest, 2) << angle;
        EXPECT_EQ(live.WidthAt(angle, 61, Outer), 0) << angle;
    }
}

// Comparison subsets have no place in the stack unless they are like the others, and missing values leave
// theirs to the next subset.
TEST(StackedPolar, LeavesOutWhatDoesNotCount)
{
    Stack live;
    live.SetData({{10, 10}, {0, 0}, {30, 30}});
    live.Set({});
    EXPECT_GT(live.WidthAt(90, 15, Outer), 10);
    live.SetData({{10, 10}, {20, 20}, {30, 30}});
    live.Set({{QCP_nCOMPARISONSUBSETS, 1}});
    EXPECT_GT(live.WidthAt(90, 20, Middle), 0);
    EXPECT_EQ(live.WidthAt(90, 45, Outer), 0);
    EXPECT_EQ(KeyPixels(live, Outer), 0);
    live.Set({{QCP_nCOMPARENORMAL, 1}});
    EXPECT_GT(live.WidthAt(90, 45, Outer), 10);
    EXPECT_GT(KeyPixels(live, Outer), 0);
}

TEST(StackedPolar, TheDataCursorStandsAtTheEndOfABar)
{
    Stack live;
    for (int subset = 0; subset < 3; ++subset) {
        live.Set({{QCP_nCURSORMODE, BoxAtPoint}, {QCP_nCURSORSUBSET, subset}, {QCP_nCURSORPOINT, 1}});
        live.Chart().DrawDataCursor(0, CursorDraw::Move);
        const double ends[] = {10, 30, 60};
        int axis = 0, x = 0, y = 0;
        double angle = 90, radius = ends[subset];
        QCconvpixeltograph(live.Handle, &axis, &x, &y, &angle, &radius, 0, 0, 1);
        const RECT &box = live.Polar().DataCursor.Lines;
        EXPECT_NEAR((box.left + box.right) / 2, x, 1) << subset;
        EXPECT_NEAR((box.top + box.bottom) / 2, y, 1) << subset;
    }
}

TEST(StackedPolar, HasAKeyWhateverTheNamesAndTheSize)
{
    const std::string longName(300, 'W');
    for (const Extent size : {Extent{200, 200}, {500, 400}, {300, 700}, {900, 250}}) {
        const Stack live(size);
        QCvset(live.Handle, QCP_szaSUBSETLABELS, ("a\t" + longName + "\tc").c_str(), 3);
        live.Set({});
        SCOPED_TRACE(testing::Message() << size.Width << " x " << size.Height);
        for (const COLORREF color : {Inner, Middle, Outer})
            EXPECT_GT(KeyPixels(live, color), 5);
        EXPECT_GT(live.Polar().PlotRect.right - live.Polar().PlotRect.left,
                  std::min(size.Width, size.Height) / 4);
    }
}
