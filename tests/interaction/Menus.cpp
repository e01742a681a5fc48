// The menus of Graph and SGraph: what they offer by data and settings, and what their commands change.
#include "chart/menu/Commands.h"
#include "interaction/LiveChart.h"
#include "support/UserMenu.h"

namespace {

// Checks the menus of charts by their text, and the menu commands by the properties and pictures
// they leave behind. HasEntry looks for a line in the text that OpenMenu gives, while commands are
// sent to the chart as WM_COMMAND. Many properties exist twice, for the host and, with a 2 at the
// end, for the user. QCP_nEDITDEFAULTSET decides which of the two a command writes, and
// QCP_nUSECUSTOMSET is 1 while the user's are in effect. Several tests therefore run once for the
// host and once for the user.
const LiveChart::Values FourPoints = {{10, 25, 40, 15}};
// The -6 is what makes a stack negative in the first test.
const LiveChart::Values TwoSubsets = {{10, 25, 40, 15}, {5, -6, 7, 8}};

// Compares whole lines: "Undo Zoom" is not found in "(Undo Zoom)", nor "  Line" in "  * Line", so
// brackets, indents and check marks count. The menu gets a line break in front so that its first
// line is found like the others.
bool HasEntry(const std::string &menu, std::string entry)
{
    return ('\n' + menu).find("\n" + entry + "\n") != std::string::npos;
}

} // namespace

TEST(Menus, FollowDataAndSettings)
{
    const struct {
        const char *Name;
        int Type;
        std::vector<std::pair<int, int>> Settings;
        std::vector<const char *> Present, Absent;
    } cases[] = {
        {"Graph as created",
         QCGRAPH,
         {},
         {"Plotting Method", "  * Line", "  * Show X and Y Axis Grid Lines", "  Slanted", "* Show Legend",
          "Mark Data Points"},
         {"Undo Zoom", "(Undo Zoom)", "  Bar Stacked", "  Stick", "Comparison Subsets as Normal",
          "Multiple Axis Style", "Include Data Labels", "What to Table"}},
        {"SGraph as created",
         QCSGRAPH,
         {},
         {"  * Line", "  Stick", "Include Data Labels"},
         {"Graph and/or Table", "Point Label Orientation", "  Horizontal Bar", "  Histogram"}},
        {"negative stacks have no percents",
         QCGRAPH,
         {{QCP_nNOSTACKING, 0}, {QCP_nAXISMETHOD, 6}},
         {"  * Bar Stacked"},
         {"  Bar Stacked Percent", "  Area Stacked", "  Area Stacked Percent"}},
        {"a greyed sub-menu", QCGRAPH, {{QCP_nMENUGRID, 2}}, {"(Grid Options)"}, {"Grid Options"}},
        {"Undo Zoom waits for a zoom", QCGRAPH, {{QCP_nZOOMDIRECTION, 1}}, {"(Undo Zoom)"}, {}},
        {"candle sticks",
         QCGRAPH,
         {{QCP_nHIGHLOWTYPE, 5}, {QCP_nAXISMETHOD, 11}},
         {"  * Candle Stick"},
         {"  High / Low"}},
        {"an unknown high-low type", QCSGRAPH, {{QCP_nHIGHLOWTYPE, 6}}, {"  Undefined"}, {}},
        {"the legend inside",
         QCGRAPH,
         {{QCP_nMENULEGENDSTYLE, 1}, {QCP_nLEGENDSTYLE, 2}},
         {"Legend Style", "  * Inside Axis"},
         {"* Show Legend", "  Outside Axis", "  * Top"}},
        {"contours have no legend inside",
         QCSGRAPH,
         {{QCP_nMENULEGENDSTYLE, 1}, {QCP_nALLOWCONTOURLINES, 1}},
         {"  * Top"},
         {"  Inside Axis"}},
        {"a hidden legend",
         QCSGRAPH,
         {{QCP_nMENULEGENDSTYLE, 1}, {QCP_nSHOWLEGEND, 0}},
         {"  * Hide Legend"},
         {"  * Top"}},
        {"comparison subsets",
         QCGRAPH,
         {{QCP_nCOMPARISONSUBSETS, 1}, {QCP_nMENUCOMPARENORMAL, 1}},
         {"Comparison Subsets as Normal"},
         {}},
        {"no menu", QCGRAPH, {{QCP_nALLOWPOPUP, 0}}, {}, {"Help"}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        const LiveChart chart(c.Type, TwoSubsets);
        // Set resets the image after each property, so an earlier one is in effect before the
        // next: QCP_nNOSTACKING 0 comes before QCP_nAXISMETHOD 6.
        for (const auto &[property, value] : c.Settings)
            chart.Set({{property, value}});
        const std::string menu = OpenMenu(chart.Handle);
        for (const char *entry : c.Present)
            EXPECT_TRUE(HasEntry(menu, entry)) << entry << "\n" << menu;
        for (const char *entry : c.Absent)
            EXPECT_FALSE(HasEntry(menu, entry)) << entry;
    }
    const LiveChart twoAxes(QCGRAPH, TwoSubsets);
    // The data are those of the cases above, where a new Graph offers the entry. Here each subset
    // has an axis of its own.
    const unsigned axes[] = {1, 1};
    QCvset(twoAxes.Handle, QCP_naAXISSUBSETS, axes, 2);
    QCreinitialize(twoAxes.Handle);
    EXPECT_FALSE(HasEntry(OpenMenu(twoAxes.Handle), "Plotting Method"));
}

TEST(Menus, ChangeWhatTheyShow)
{
    const struct {
        int Type;
        // Where a number is added to the command, it is the value that the property gets:
        // GridLinesCommand + 3 gives QCP_nGRIDLINES 3.
        int Command;
        int HostsProperty, UsersProperty;
        int Value;
    } cases[] = {
        {QCGRAPH, PlottingMethodCommand + 1, QCP_nAXISMETHOD, QCP_nAXISMETHOD2, 1},
        {QCGRAPH, GridLinesCommand + 3, QCP_nGRIDLINES, QCP_nGRIDLINES2, 3},
        {QCGRAPH, GridInFrontCommand, QCP_nGRIDINFRONT, QCP_nGRIDINFRONT2, 1},
        {QCGRAPH, GraphTableCommand + 2, QCP_nGRAPHTABLE, QCP_nGRAPHTABLE2, 2},
        {QCGRAPH, MarkPointsCommand, QCP_nMARKPOINTS, QCP_nMARKPOINTS2, 1},
        {QCGRAPH, FontSizeCommand, QCP_nFONTSIZE, QCP_nFONTSIZE2, 0},
        {QCSGRAPH, PlottingMethodCommand + 4, QCP_nAXISMETHOD, QCP_nAXISMETHOD2, 4},
        {QCSGRAPH, DataLabelsCommand, QCP_nINCLUDEDATALABELS, QCP_nINCLUDEDATALABELS2, 1},
    };
    for (const auto &c : cases) {
        for (bool forHost : {true, false}) {
            SCOPED_TRACE(std::to_string(c.Command) + (forHost ? " host" : " user"));
            LiveChart chart(c.Type, FourPoints);
            chart.Set({{QCP_nEDITDEFAULTSET, forHost}});
            const int before = chart.Get(c.HostsProperty);
            // A value that the chart has already would let the checks below pass without any
            // effect of the command.
            ASSERT_NE(before, c.Value);
            EXPECT_EQ(chart.Send(WM_COMMAND, WPARAM(c.Command)), "F79 F87");
            EXPECT_EQ(chart.Get(c.HostsProperty), forHost ? c.Value : before);
            // With forHost the user's property must still differ from the value, so it may not be
            // the value by default either.
            EXPECT_EQ(chart.Get(c.UsersProperty) == c.Value, !forHost);
            EXPECT_EQ(chart.Get(QCP_nUSECUSTOMSET), !forHost);
        }
    }
}

TEST(Menus, LeadBackFromMethodsWithoutTablesAndPages)
{
    for (bool forHost : {true, false}) {
        for (PlotMethod other : {PlotMethod::HorzBar, PlotMethod::HighLow, PlotMethod::BarStackedPercent}) {
            SCOPED_TRACE(std::to_string(int(other)) + (forHost ? " host" : " user"));
            // Positive values throughout: a negative one would take Bar Stacked Percent out of the
            // menu.
            LiveChart chart(QCGRAPH, {{10, 25, 40}, {5, 6, 7}, {8, 3, 9}});
            // Tables and pages of two subsets are set up so that there is something to lose on the
            // way through the other method.
            chart.Set({{QCP_nEDITDEFAULTSET, forHost},
                       {QCP_nGRAPHTABLE, 2},
                       {QCP_nTABLEALLSUBSETS, 1},
                       {QCP_nNOSTACKING, 0},
                       {QCP_nSCROLLSUBSETS, 2},
                       {QCP_nHIGHLOWTYPE, 1}});
            const RgbImage before = chart.Window();
            chart.Send(WM_COMMAND, WPARAM(PlottingMethodCommand + int(other)));
            // Without a visible change the way back would prove nothing.
            EXPECT_FALSE(chart.Window().Pixels == before.Pixels);
            chart.Send(WM_COMMAND, WPARAM(PlottingMethodCommand));
            EXPECT_TRUE(chart.Window().Pixels == before.Pixels);
        }
    }
}

// A curve beside them has its points elsewhere.
TEST(Menus, ChooseBarsThatKeepTheirWidth)
{
    for (bool forHost : {true, false}) {
        SCOPED_TRACE(forHost);
        // The x values of the first row are 10 apart, those of the second 1 apart, so a bar width
        // taken from the wrong row would be quite another.
        LiveChart chart(QCSGRAPH, {{10, 25, 40, 15}, {5, 6, 7, 8}}, {{10, 20, 30, 40}, {11, 12, 13, 14}});
        chart.Set({{QCP_nEDITDEFAULTSET, forHost}, {QCP_nCOMPARISONSUBSETS, 1}});
        chart.Send(WM_COMMAND, PlottingMethodCommand + 1);
        // Shows the bars as the command left them. The empty Set then has the image built anew
        // from the settings.
        const RgbImage chosen = chart.Window();
        chart.Set({});
        EXPECT_TRUE(chart.Window().Pixels == chosen.Pixels);
    }
}

// There the image has smaller texts, which is nobody's choice.
TEST(Menus, KeepTheTextSizeInLowWindows)
{
    for (bool forHost : {true, false}) {
        SCOPED_TRACE(forHost);
        LiveChart chart(QCGRAPH, TwoSubsets, {}, {240, 60});
        chart.Set({{QCP_nEDITDEFAULTSET, forHost}, {QCP_nFONTSIZE, 0}, {QCP_nGRAPHTABLE, 2}});
        // Makes sure that the window is low enough for the smaller texts, or the test would show
        // nothing.
        ASSERT_GT(chart.Chart().TextHeightLimit, 0);
        // A change of something else. For the user it is the first one, which fills his settings,
        // the size of the texts among them.
        chart.Send(WM_COMMAND, BorderStyleCommand + 1);
        EXPECT_EQ(chart.Get(forHost ? QCP_nFONTSIZE : QCP_nFONTSIZE2), 0);
        EXPECT_TRUE(HasEntry(OpenMenu(chart.Handle), "  * Large"));
    }
}

// With his first change the user's settings take the place of the host's. Leaving the zoom of a Graph or an
// SGraph is no such change.
TEST(Menus, LeaveAllOtherSettingsAsTheHostSetThem)
{
    for (int type : {QCGRAPH, QCSGRAPH, QCPGRAPH, QCPIECHART, QCSGRAPH3D}) {
        SCOPED_TRACE(type);
        const LiveChart::Values values = {{10, 25, 40, 15}, {5, 6, 7, 8}};
        LiveChart chart(type, values, values);
        QCszset(chart.Handle, QCP_szLABELFONT, "Courier New");
        chart.Set({{QCP_nEDITDEFAULTSET, 0},
                   {QCP_nZOOMDIRECTION, 3},
                   {QCP_nDESKBACK, 0x80FFFF},
                   {QCP_nGRIDLINES, 2},
                   {QCP_nPOINTSPERPAGE, 3},
                   {QCP_nAXISMETHOD, 1},
                   {QCP_nINCLUDEDATALABELS, 1},
                   {QCP_nGROUPPERCENT, 5}});
        const RgbImage before = chart.Window();
        chart.Send(WM_COMMAND, UndoZoomCommand);
        // With the other types even this command counts as a change, though nothing was zoomed.
        EXPECT_EQ(chart.Get(QCP_nUSECUSTOMSET), type != QCGRAPH && type != QCSGRAPH);
        // Where the line above found 1, this leads back to the host's settings. Elsewhere there is
        // nothing to go to, so both cases meet at 0.
        chart.Send(WM_KEYDOWN, 'T'); // to the other settings, when there are some of the user
        EXPECT_TRUE(chart.Window().Pixels == before.Pixels);
        EXPECT_EQ(chart.Get(QCP_nUSECUSTOMSET), 0);
        chart.Send(WM_COMMAND, TableAnnotationsCommand); // there are none
        EXPECT_TRUE(chart.Window().Pixels == before.Pixels);
        // Proves that the picture compared just before was drawn with the user's settings, which
        // thus look like the host's.
        EXPECT_EQ(chart.Get(QCP_nUSECUSTOMSET), 1);
    }
}

// They are in effect, but changes go to the host's, which take their place. Only fonts and colours stay the
// host's.
TEST(Menus, LeaveAllOtherSettingsAsTheUserSetThem)
{
    for (int type : {QCGRAPH, QCSGRAPH, QCPGRAPH, QCPIECHART, QCSGRAPH3D}) {
        SCOPED_TRACE(type);
        const LiveChart::Values values = {{10, 25, 40, 15}, {5, 6, 7, 8}};
        LiveChart chart(type, values, values);
        const unsigned first = 0;
        QCvset(chart.Handle, QCP_naSUBSETSTOGRAPH1, &first, 1);
        // QCP_nEDITDEFAULTSET is left alone, so the command below writes the host's settings while
        // the user's are shown.
        chart.Set({{QCP_nUSECUSTOMSET, 1},
                   {QCP_nSCROLLSUBSETS, 1},
                   {QCP_nVIEWINGSTYLE2, 1},
                   {QCP_nPRECISION2, 2},
                   {QCP_nGRIDLINES2, 2},
                   {QCP_nPOINTSPERPAGE2, 3},
                   {QCP_nAXISMETHOD2, 1},
                   {QCP_nINCLUDEDATALABELS2, 1},
                   {QCP_nDATALABELTYPE2, 1}});
        const RgbImage before = chart.Window();
        // Set after the picture was taken: if the command took over this font as well, the next
        // comparison would fail.
        QCszset(chart.Handle, QCP_szLABELFONT2, "Courier New");
        chart.Send(WM_COMMAND, TableAnnotationsCommand); // there are none
        EXPECT_TRUE(chart.Window().Pixels == before.Pixels);
        EXPECT_EQ(chart.Get(QCP_nUSECUSTOMSET), 0);
    }
}
