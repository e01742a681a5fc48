// The grid of polar charts: which texts stand around it, and where.
#include "interaction/LiveChart.h"
#include "types/polar/PGraph.h"

#include <cmath>

namespace {

// A host that is asked about every number of the grid.
class AskedHost : public LiveChart {
public:
    // Callers pass angles first, but the base constructor takes radii before angles, so the two
    // swap places here.
    AskedHost(const Values &angles, const Values &radii, Extent size = {500, 400})
        : LiveChart(QCPGRAPH, radii, angles, size)
    {
        // The record is fetched only after the code check, since other notifications pass through
        // the same handler. Kind 2 counts as an angle and any other kind as a radius. A space
        // follows each text, which is why the expected lists end in one.
        OnNotify = [this](int code) {
            CustomGridNumberRec number;
            if (code != NotifyCustomGridNumber)
                return;
            QCvget(Handle, QCP_structCUSTOMGRIDNUMBER, &number);
            (number.Kind == 2 ? Degrees : Radii) += number.Text + std::string(" ");
        };
    }
    // Gathers the texts of a single build. The requests for custom numbers must be on before the
    // reinitialisation, and the strings are emptied after it, so that whatever was asked earlier
    // doesn't mix with the answers of the final QCresetimage.
    void Ask(const Settings &settings)
    {
        Set(settings);
        QCnset(Handle, QCP_nCUSTOMXGRIDNUMBERS, 1);
        QCnset(Handle, QCP_nCUSTOMYGRIDNUMBERS, 1);
        QCreinitialize(Handle);
        Degrees = Radii = "";
        QCresetimage(Handle, 0, 0);
    }
    // The cast is unchecked and holds because the constructor passes QCPGRAPH.
    const PGraph &Polar() const { return static_cast<PGraph &>(Chart()); }
    const RECT &Grid() const { return Polar().PlotRect; }

    std::string Degrees, Radii;
};

} // namespace

TEST(PolarGrid, WritesAnglesCounterClockwise)
{
    constexpr int wide = 1;
    // Texts are compared in the order in which the grid asks for them, so a negated axis shows as
    // a reversed list. With a step of 112.5 the angles are 0, 112.5, 225 and 337.5; the next, 450,
    // is past the full circle. With 72 the fifth step lands on 360, which is 0 again and isn't
    // written twice.
    const struct {
        LiveChart::Settings Settings;
        double Step;
        std::string Texts;
        const char *Format = "";
    } cases[] = {
        {{}, 0, "0 45 90 135 180 225 270 315 "},
        {{{QCP_nNEGATEXAXIS, 1}, {QCP_nPOLARANGLEOFFSET, 90}}, 0, "0 315 270 225 180 135 90 45 "},
        {{{QCP_nXMANUALSPACING, 1}}, 72, "0 72 144 216 288 "},
        {{{QCP_nXMANUALSPACING, 1}}, 112.5, "0 112.5 225 337.5 "},
        {{{QCP_nXMANUALSPACING, 1}}, 90, "0deg 90deg 180deg 270deg ", "||deg"},
        {{{QCP_nXAXISFORM, wide}}, 0, ""},
    };
    for (const auto &c : cases) {
        AskedHost host({{10, 100, 200}}, {{10, 20, 30}});
        QCszset(host.Handle, QCP_szXAXISFORMAT, c.Format);
        // Format and step go in before Ask, because Ask reinitialises and builds with what is set
        // by then.
        QCvset(host.Handle, QCP_dXTICKSTEP, &c.Step, 1);
        host.Ask(c.Settings);
        EXPECT_EQ(host.Degrees, c.Texts);
    }
}

// Steps that no reinitialisation has checked.
TEST(PolarGrid, EndsWhateverTheSteps)
{
    // A step of 0 never advances, -5 runs backwards, 1e-300 would need far too many steps to get
    // round, 1e300 leaves the circle at once, and NaN makes every ordering comparison false.
    for (const double step : {0.0, -5.0, 1e-300, 1e300, std::nan("")}) {
        AskedHost host({{10, 100, 200}}, {{10, 20, 30}});
        // The first build runs with the chart's own steps. Automatic rebuilding is off, so the
        // steps set below reach the next QCresetimage without a reinitialisation in between.
        host.Ask({{QCP_nXMANUALSPACING, 1}, {QCP_nEXTENDXTICKS, 1}, {QCP_nAUTOREBUILD, 0}});
        host.Degrees = "";
        QCvset(host.Handle, QCP_dXTICKSTEP, &step, 1);
        QCvset(host.Handle, QCP_dXMINORSTEP, &step, 1);
        EXPECT_TRUE(QCresetimage(host.Handle, 0, 0));
        EXPECT_TRUE(host.Degrees.starts_with("0 "));
        // The limit is 25200 characters, room for 3600 texts of seven characters with their space.
        EXPECT_LE(host.Degrees.size(), 3600u * 7) << step;
    }
}

TEST(PolarGrid, WritesRadiiBetweenMiddleAndRim)
{
    // The ends of the range are normally left out: 0 to 100 in steps of 20 gives 20, 40, 60 and
    // 80. Only the case with mode 2 expects 0 and 100 too. On the logarithmic scale whole decades
    // are written, but 0.2 to 0.9 holds no power of ten and gets .4, .6 and .8.
    const struct {
        double Min, Max;
        LiveChart::Settings Settings;
        std::string Texts;
        const char *Format = "";
    } cases[] = {
        {0, 100, {}, "20 40 60 80 "},
        {20, 100, {}, "40 60 80 "},
        {-40, 0, {}, "-20 "},
        {0, 100, {}, "20dB 40dB 60dB 80dB ", "||dB"},
        {0, 100, {{QCP_nPOLARMODE, 2}}, "0 20 40 60 80 100 "},
        {1, 1e4, {{QCP_nYSCALE, 2}, {QCP_nLOGDECADETICKS, 0}}, "10 100 1000 "},
        {0.2, 0.9, {{QCP_nYSCALE, 2}, {QCP_nLOGDECADETICKS, 0}}, ".4 .6 .8 "},
        {1e-3, 1, {{QCP_nYSCALE, 2}, {QCP_nLOGDECADETICKS, 0}}, ".01 .1 "},
    };
    for (const auto &c : cases) {
        AskedHost host({{10, 100, 200}}, {{10, 20, 30}});
        const double step = 20;
        QCvset(host.Handle, QCP_dAXISMANUALMIN, &c.Min, 1);
        QCvset(host.Handle, QCP_dAXISMANUALMAX, &c.Max, 1);
        QCvset(host.Handle, QCP_dAXISTICKSTEP, &step, 1);
        QCvset(host.Handle, QCP_dAXISMINORSTEP, &step, 1);
        QCszset(host.Handle, QCP_szYAXISFORMAT, c.Format);
        QCnset(host.Handle, QCP_nYRANGEMODE, 3);
        QCnset(host.Handle, QCP_nMANUALSPACING, 1);
        host.Ask(c.Settings);
        EXPECT_EQ(host.Radii, c.Texts) << c.Min << " to " << c.Max;
    }
}

// Without a fixed minimum radii begin at 0, and negative ones lie on the other side of the middle.
TEST(PolarGrid, HoldsNegativeRadii)
{
    // Only the rows with nothing but negative radii may start elsewhere than at 0. The row of
    // equal radii checks that a range without spread still starts there.
    const struct {
        std::vector<float> Radii;
        bool FromZero;
    } cases[] = {
        {{-50, 10, 30}, true}, {{-40, -12, -3}, false}, {{-30, -12, -0.1f}, false}, {{5, 5, 5}, true}};
    for (const auto &c : cases) {
        AskedHost host({{10, 100, 200}}, {c.Radii});
        const DrawnScale &radii = host.Chart().LeftDrawn[0];
        EXPECT_EQ(radii.Min == 0, c.FromZero);
        // Distance from the minimum counts, whatever its sign: with a minimum of 0, the radius -50
        // needs a width of at least 50.
        for (const float radius : c.Radii)
            EXPECT_LE(std::abs(radius - radii.Min), radii.Width) << radius;
    }
}

TEST(PolarGrid, LeavesRoomForNames)
{
    AskedHost host({{10, 100, 200}}, {{10, 20, 30}});
    // Grid returns a reference into the chart, so the old rectangle has to be copied before the
    // names change it.
    const RECT before = host.Grid();
    const std::string longName = "Number of complaints in the last year";
    // The long name is first and fifth of eight, so it stands at opposite sides of the grid and
    // needs room on both.
    QCvset(host.Handle, QCP_szaPOINTLABELS, (longName + "\tb\tc\td\t" + longName + "\tf\tg\th").c_str(), 8);
    host.Set({});
    const RECT grid = host.Grid(), graph = host.Chart().GraphRect;
    EXPECT_LT(grid.right, before.right);
    const PGraph &chart = static_cast<PGraph &>(host.Chart());
    // Measured with the chart's own label size and font, so that the width matches the text it
    // draws.
    const int width = chart.MeasureTextWidth({chart.PolarLabelSize, chart.WorkingStyle.LabelFont, longName});
    EXPECT_LE(grid.right + width, graph.right);
    EXPECT_GE(grid.left - width, graph.left);
}

// They neither leave the graph nor cover the key of a stacked chart.
TEST(PolarGrid, CutsNamesWithoutRoom)
{
    const std::string longName(100, 'W');
    for (const int mode : {0, 2}) {
        AskedHost host({{10, 100, 200}}, {{10, 20, 30}});
        QCvset(host.Handle, QCP_szaPOINTLABELS, (longName + "\tb\tc\td\t" + longName).c_str(), 5);
        host.Set({{QCP_nPOLARMODE, mode}});
        const RgbImage picture = host.Picture({500, 400});
        const RECT &graph = host.Chart().GraphRect, &grid = host.Grid(), &area = host.Polar().RimTextArea;
        // Names of any length must not squeeze the grid away.
        EXPECT_GT(grid.right - grid.left, 100) << mode;
        const int middle = (grid.top + grid.bottom) / 2;
        const COLORREF back = ColorAt(picture, graph.left + 2, graph.top + 2);
        for (int y = middle - 5; y < middle + 5; ++y) {
            // Samples ten rows at the height of the middle, where the two long names stand. The
            // right column is the edge of the text area, held inside the graph by the minimum; a
            // name running too far would colour it.
            for (const int x : {int(graph.left) + 1, std::min(int(area.right), int(graph.right) - 2)})
                EXPECT_EQ(ColorAt(picture, x, y), back) << mode << ", " << x;
        }
    }
}

// The grid asks in the middle of a build.
TEST(PolarGrid, LetsHostsDoAnythingWhileItAsks)
{
    const std::vector<std::function<void(AskedHost &)>> deeds = {
        [](AskedHost &host) { EXPECT_EQ(QCresetimage(host.Handle, 0, 0), 0); },
        [](AskedHost &host) {
            QCnset(host.Handle, QCP_nPOINTS, 1);
            // Turns 0 into 3, 1 into 2 and back, so the mode differs from the one being built in
            // every run.
            QCnset(host.Handle, QCP_nPOLARMODE, 3 - host.Get(QCP_nPOLARMODE));
            QCreinitialize(host.Handle);
        },
        [](AskedHost &host) { QCdestroy(host.Handle); },
    };
    for (const int mode : {0, 1, 2, 3}) {
        for (size_t deed = 0; deed < deeds.size(); ++deed) {
            SCOPED_TRACE(testing::Message() << "mode " << mode << ", deed " << deed);
            AskedHost host({{10, 100, 200}}, {{10, 20, 30}});
            int asked = 0;
            // Replaces the gathering handler, so Degrees and Radii stay empty here. The deed runs
            // once, at the third number, in the midst of the grid; builds that it starts itself
            // can't set it off again.
            host.OnNotify = [&](int code) {
                if (code == NotifyCustomGridNumber && ++asked == 3)
                    deeds[deed](host);
            };
            host.Ask({{QCP_nPOLARMODE, mode}});
            EXPECT_GE(asked, 3);
            // The deed that destroys the chart leaves nothing to find, while a chart that survived
            // must still be able to build.
            if (FindChart(host.Handle)) {
                EXPECT_TRUE(QCresetimage(host.Handle, 0, 0));
            }
        }
    }
}

// Lines through the middle and circles around it: nothing is half a pixel off.
TEST(PolarGrid, LiesAlikeOnBothSidesOfTheMiddle)
{
    const double right = 90;
    // Odd and even widths and heights are mixed, since the middle falls on a pixel in one case and
    // between two in the other.
    for (const Extent size : {Extent{200, 200}, {201, 240}, {333, 300}, {340, 301}, {900, 700}}) {
        SCOPED_TRACE(testing::Message() << size.Width << " x " << size.Height);
        const LiveChart live(QCPGRAPH, {{0, 10}}, {{10, 0}}, size); // no value is complete
        QCvset(live.Handle, QCP_dXTICKSTEP, &right, 1);
        QCvset(live.Handle, QCP_dXMINORSTEP, &right, 1);
        live.Set({{QCP_nXMANUALSPACING, 1}, {QCP_nGRIDINFRONT, 0}});
        const RECT grid = static_cast<PGraph &>(live.Chart()).PlotRect;
        const RgbImage image = live.Shown();
        // Black at the left end of the horizontal line proves that a grid was drawn; an empty
        // picture would pass the mirror test below.
        EXPECT_EQ(ColorAt(image, grid.left, (grid.top + grid.bottom) / 2), 0u);
        for (int y = grid.top; y < grid.bottom; ++y) {
            // The bottom is exclusive, hence the -1: with top 10 and bottom 20, row 10 is compared
            // with row 19.
            for (int x = grid.left; x < grid.right; ++x)
                ASSERT_EQ(ColorAt(image, x, y), ColorAt(image, x, grid.top + grid.bottom - 1 - y))
                    << x << ", " << y;
        }
    }
}

TEST(PolarGrid, CutNamesDoNotReadAlike)
{
    // The names differ only in their last word, so cutting off their ends would make them the
    // same.
    const std::string north = "Regional office for statistics and census, North",
                      south = "Regional office for statistics and census, South";
    const struct {
        int Mode;
        unsigned Property;
        std::string Names;
        int Count;
    } cases[] = {
        {0, QCP_szaPOINTLABELS, north + "\tb\tc\td\t" + south, 5}, // at both sides of the grid
        {2, QCP_szaSUBSETLABELS, north + '\t' + south, 2},         // in the key
    };
    for (const auto &c : cases) {
        AskedHost host({{10, 100}, {10, 100}}, {{10, 20}, {10, 20}}, {400, 300});
        QCvset(host.Handle, c.Property, c.Names.c_str(), c.Count);
        host.Set({{QCP_nPOLARMODE, c.Mode}});
        QCresetimage(host.Handle, 0, 0);
        const std::string picture = host.Recording();
        // The dots show that a name was in fact shortened, and the two words that the part telling
        // them apart was kept.
        for (const char *text : {"...", "North", "South"})
            EXPECT_NE(picture.find(text), std::string::npos) << c.Mode << ", " << text;
    }
}
