// What the pages of the customisation sheet show, and what becomes of it in the chart.
#include "OpenSheet.h"
#include "interaction/LiveChart.h"
#include "types/pie/PieChart.h"

#include <QKeyEvent>
#include <QMouseEvent>

namespace {

// Three subsets of four points. The tests rely on these counts, for instance when they scroll to 3
// subsets, expect "4" points or explode slice 3, the last one.
const LiveChart::Values Rising = {{1, 2, 3, 4}, {2, 4, 6, 8}, {3, 1, 4, 1}};

// Draws the chart as a PNG of fixed size and copies the bytes out before the block is freed. Equal
// strings mean equal pictures, so tests can compare what the user sees without naming the
// properties behind it.
std::string Picture(int chart)
{
    const int size[] = {400, 300};
    HGLOBAL block = 0;
    const int bytes = QCcopypngtohglobal(chart, size, &block);
    const std::string picture(static_cast<const char *>(GlobalLock(block)), size_t(bytes));
    GlobalFree(block);
    return picture;
}

// The stored form of the chart as bytes. It also differs where a property changed without any
// effect on the picture.
std::string State(int chart)
{
    HGLOBAL block = 0;
    unsigned bytes = 0;
    QCstore(chart, &block, &bytes);
    const std::string state(static_cast<const char *>(GlobalLock(block)), size_t(bytes));
    GlobalFree(block);
    return state;
}

TEST(Pages, ChangeNothingWhenTheUserOnlyLooks)
{
    for (int type : {QCGRAPH, QCSGRAPH, QCPGRAPH, QCPIECHART, QCSGRAPH3D}) {
        for (int editsHosts : {1, 0}) {
            // The last digit of the trace is editsHosts, the digits before it are the chart type.
            SCOPED_TRACE(type * 10 + editsHosts);
            LiveChart live(type, Rising, Rising);
            QCszset(live.Handle, QCP_szMAINTITLE, std::string(255, 'T').c_str());
            // The title is long, and this text has a byte beyond ASCII and an ampersand, which
            // controls often take as the mark of a shortcut. A page that writes back what it shows
            // could damage either.
            QCszset(live.Handle, QCP_szSUBTITLE, "Ums\xE4tze & mehr");
            QCszset(live.Handle, QCP_szLABELFONT, "Unknown Face|238");
            // No decimal text of a few digits gives this value back: 3.3333 read from a field
            // would already be another maximum.
            const double third = 10 / 3.0;
            QCvset(live.Handle, QCP_dAXISMANUALMAX, &third, 1);
            // The order is deliberate. A page that rebuilt the list from its selection would store
            // 0, 2 and so change the state.
            const unsigned chosen[] = {2, 0};
            QCvset(live.Handle, QCP_naSUBSETSTOGRAPH1, chosen, 2);
            live.Set({{QCP_nEDITDEFAULTSET, editsHosts}, {QCP_nYRANGEMODE, 2}, {QCP_nMAXPRECISION, 7}});
            const std::string picture = Picture(live.Handle), state = State(live.Handle);

            const OpenSheet sheet(live.Handle);
            ASSERT_TRUE(sheet.IsOpen());
            // Going from the last page to the first makes the sheet build and leave each of them,
            // so all their writing code runs before OK.
            for (int page = sheet.Tabs().count() - 1; page >= 0; --page) {
                sheet.Tabs().setCurrentIndex(page);
                EXPECT_EQ(sheet.Tabs().currentIndex(), page);
            }
            sheet.Click(OkButton);
            EXPECT_TRUE(Picture(live.Handle) == picture);
            // With the user's set, OK may switch the chart over to that set, which changes the
            // state but not the picture. So only the host's case compares the state.
            if (editsHosts) {
                EXPECT_TRUE(State(live.Handle) == state);
            }
        }
    }
}

// The menu works while the sheet is open. Whatever page is there shows that, and does not undo it.
TEST(Pages, KeepWhatTheMenuChangesMeanwhile)
{
    for (int type : {QCGRAPH, QCSGRAPH, QCPGRAPH, QCPIECHART, QCSGRAPH3D}) {
        for (int editsHosts : {1, 0}) {
            LiveChart live(type, Rising, Rising);
            live.Set({{QCP_nEDITDEFAULTSET, editsHosts}});
            const OpenSheet sheet(live.Handle);
            for (int page = 0; page < sheet.Tabs().count(); ++page) {
                SCOPED_TRACE(std::to_string(type) + " " + sheet.Tabs().tabText(page).toStdString());
                sheet.Tabs().setCurrentIndex(page);
                // The values vary from page to page, so that a page which restores old ones is
                // noticed: page 0 gives 1 and 0, page 1 gives 0 and 1, page 2 gives 1 and 2.
                const int isMonochrome = page % 2 == 0, decimals = page % 3;
                if (page == 0)
                    sheet.Type(1601, "Typed before"); // the page keeps this, too
                // On page 1, for example, these are 52999 for color, 53099 for one decimal, 53003,
                // and 53058 for a pie or 53011 for the other charts.
                for (int command : {52999 + isMonochrome, 53098 + decimals, 53002 + page % 3,
                                    type == QCPIECHART ? 53057 + page : 53010 + page % 3})
                    live.Send(WM_COMMAND, WPARAM(command));
                const std::string picture = Picture(live.Handle);
                // Leaving the page is the moment when it writes its settings, and so when it could
                // undo the menu's. The remainder leads from the last page back to the first.
                sheet.Tabs().setCurrentIndex((page + 1) % sheet.Tabs().count());
                // Page 0 is left out because its typed subtitle reaches the chart only now and
                // rightly changes the picture.
                if (page > 0) {
                    EXPECT_TRUE(Picture(live.Handle) == picture);
                }
                EXPECT_EQ(live.Chart().WorkingStyle.ViewingStyle, isMonochrome);
                EXPECT_EQ(live.Chart().WorkingStyle.NumericPrecision, decimals);
            }
            EXPECT_EQ(live.Chart().Subtitle, "Typed before");
            // Here the page stays in front while the menu acts, so its button must follow at once
            // and not only when the page is shown again.
            sheet.Tabs().setCurrentIndex(0);
            live.Send(WM_COMMAND, 53000);
            EXPECT_TRUE(sheet.Get<QAbstractButton>(1102).isChecked());
        }
    }
}

// A control, and the property of the host's and of the user's set that it changes; one for settings without
// sets.
struct ControlCase {
    int Type;
    int Page;
    int Control; // a radio button or check box to click
    int HostsProperty;
    // 0 if there is no such property. The host's is then expected to change in either case.
    int UsersProperty;
    // What the property holds after the click. It must differ from the value before, or the case
    // would prove nothing.
    int Value;
    int Preset = 0; // a property that the control needs, on
};
// The first row, for example, clicks 1102 and expects 1 in property 2230 when the host's set is
// edited. When the user's is edited, 2235 becomes 1 and 2230 stays as it was.
constexpr ControlCase controls[] = {
    {QCGRAPH, GeneralPage, 1102, 2230, 2235, 1},
    {QCGRAPH, GeneralPage, 1088, 2435, 2440, 2},
    {QCGRAPH, GeneralPage, 1561, 2425, 2430, 1},
    {QCGRAPH, GeneralPage, 1571, 2943, 0, 3},
    {QCGRAPH, GeneralPage, 1609, 3290, 3202, 1, QCP_nALLOWANNOTATIONS},
    {QCGRAPH, GeneralPage, 1543, 3100, 3105, 3},
    {QCGRAPH, GeneralPage, 1557, 3110, 3115, 1},
    {QCGRAPH, GeneralPage, 1108, 3355, 3360, 2},
    {QCSGRAPH, GeneralPage, 1541, 3100, 3105, 1},
    {QCPIECHART, GeneralPage, 1091, 3910, 3915, 1},
    {QCPIECHART, GeneralPage, 1578, 3900, 3905, 4},
    {QCPIECHART, GeneralPage, 1687, 2240, 2245, 2},
    {QCSGRAPH3D, GeneralPage, 1542, 3100, 3105, 2},
    {QCSGRAPH3D, GeneralPage, 1618, 4010, 0, 1},
    {QCGRAPH, SecondPage, 1687, 2240, 2245, 2},
    {QCGRAPH, SecondPage, 1615, 3215, 3220, 1},
    {QCSGRAPH3D, SecondPage, 1623, 4005, 0, 2},
    {QCSGRAPH3D, SecondPage, 1625, 4031, 0, 0},
    {QCSGRAPH3D, SecondPage, 1629, 4024, 0, 2},
    {QCGRAPH, PointsPage, 1612, 3345, 3350, 1},
    {QCGRAPH, AxisPage, 1648, 3045, 0, 2},
    {QCGRAPH, AxisPage, 1655, 3050, 0, 3},
    {QCPGRAPH, FontPage, 1010, 2450, 2470, 1},
    {QCGRAPH, FontPage, 1020, 2540, 2560, 1},
    {QCGRAPH, ColorPage, 425, 2672, 0, 7}, // medium, line
};

TEST(Pages, WriteTheirSettingsWhenTheUserLeavesThem)
{
    for (const ControlCase &c : controls) {
        for (bool editsHosts : {true, false}) {
            SCOPED_TRACE(std::to_string(c.Control) + (editsHosts ? " host's" : " user's"));
            LiveChart live(c.Type, Rising, Rising);
            live.Set({{QCP_nEDITDEFAULTSET, editsHosts}});
            if (c.Preset)
                live.Set({{c.Preset, 1}});
            // Read after the preset, so that it holds exactly what the sheet finds when it opens.
            const int before = live.Get(c.HostsProperty);
            const OpenSheet sheet(live.Handle, c.Page);
            sheet.Click(c.Control);
            sheet.Click(OkButton);
            EXPECT_FALSE(sheet.IsOpen());
            const bool isUsers = !editsHosts && c.UsersProperty;
            EXPECT_NE(before, c.Value);
            EXPECT_EQ(live.Get(isUsers ? c.UsersProperty : c.HostsProperty), c.Value);
            // Editing the user's set also puts it into effect, even if the control has only one
            // property. The axis page is the exception and leaves the switch at 0.
            EXPECT_EQ(live.Get(QCP_nUSECUSTOMSET), !editsHosts && c.Page != AxisPage);
            if (isUsers) {
                EXPECT_EQ(live.Get(c.HostsProperty), before);
            }
        }
    }
}

// Sends the press straight to the button and returns when it has been handled. No release follows,
// so the swatch has to react to the press alone.
void PressSwatch(const OpenSheet &sheet, int swatch)
{
    QMouseEvent press(QEvent::MouseButtonPress, QPointF(5, 5), QPointF(5, 5), Qt::LeftButton, Qt::LeftButton,
                      {});
    QApplication::sendEvent(&sheet.Get<QAbstractButton>(swatch), &press);
}

// They are in effect, but changes go to the host's, which take their place: with all that the page shows, and
// what the menu changes.
TEST(Pages, HandTheUsersSettingsToTheHost)
{
    const unsigned chosen[] = {0, 2};
    const struct {
        int Type;
        int Page;
        std::function<void(int chart)> Choose; // what only this page shows
    } cases[] = {
        {QCGRAPH, GeneralPage, [](int) {}},
        {QCSGRAPH3D, SecondPage, [](int) {}},
        {QCPIECHART, FontPage, [](int chart) { QCszset(chart, QCP_szLABELFONT2, "Courier New"); }},
        {QCPGRAPH, ColorPage, [](int chart) { QCnset(chart, QCP_nMONODESKBACK2, 0xE0E0E0); }},
        {QCSGRAPH, SubsetsPage, [&](int chart) { QCvset(chart, QCP_naSUBSETSTOGRAPH2, chosen, 2); }},
        {QCGRAPH, PointsPage,
         [&](int chart) {
             // The switch and the list belong together: the list names points 0 and 2, and the
             // switch makes the chart use it.
             QCnset(chart, QCP_nSELECTEDPOINTS2, 1);
             QCvset(chart, QCP_naPOINTSTOGRAPH2, chosen, 2);
         }},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(std::to_string(c.Type) + " " + std::to_string(c.Page));
        LiveChart live(c.Type, Rising, Rising);
        // The page's own setting is made before Set, so that it is already there when the chart is
        // set up with the common ones.
        c.Choose(live.Handle);
        live.Set({{QCP_nUSECUSTOMSET, 1},
                  {QCP_nVIEWINGSTYLE2, 1},
                  {QCP_nPRECISION2, 1},
                  {QCP_nGRIDLINES2, 2},
                  {QCP_nAXISMETHOD2, 1}});
        const std::string picture = Picture(live.Handle);
        OpenSheet(live.Handle, c.Page).Click(OkButton);
        // The user's set is off afterwards, yet the picture is the same. That is only possible if
        // the host's set has taken over each visible setting, including those of pages that were
        // not opened.
        EXPECT_TRUE(Picture(live.Handle) == picture);
        EXPECT_EQ(live.Get(QCP_nUSECUSTOMSET), 0);
    }
}

// The host's settings are still there when the user has his own.
TEST(Pages, GoBackToTheHostsSettings)
{
    LiveChart live(QCGRAPH, Rising);
    live.Set({{QCP_nEDITDEFAULTSET, 0}});
    const std::string picture = Picture(live.Handle);
    {
        const OpenSheet sheet(live.Handle, ColorPage);
        sheet.Click(205); // background of the graph
        PressSwatch(sheet, 417);
        EXPECT_FALSE(Picture(live.Handle) == picture); // at once
        // A COLORREF has red in its lowest byte, so this is full red and green without blue:
        // yellow.
        EXPECT_EQ(live.Chart().WorkingColors.GraphBackColor, 0x00FFFFu);
        QApplication::processEvents(); // the sheet gets the keyboard
        // The arrow key moves to the next swatch and applies its color without a click.
        QKeyEvent right(QEvent::KeyPress, Qt::Key_Right, {});
        QApplication::sendEvent(&sheet.Get<QAbstractButton>(417), &right);
        EXPECT_EQ(live.Chart().WorkingColors.GraphBackColor, 0xC0C0C0u);
        // Changing pages and closing with OK keep both the color and the method in the user's set.
        // A new sheet must then be able to drop them together.
        sheet.Tabs().setCurrentIndex(1);
        sheet.SelectText(1089, "Bar");
        sheet.Click(OkButton);
    }
    EXPECT_EQ(live.Chart().WorkingPlotSet.AxisMethod[0], 1);
    // The sheet is a new one, so the way back cannot depend on anything that the first sheet
    // remembered.
    OpenSheet(live.Handle).Click(OriginalButton);
    EXPECT_TRUE(Picture(live.Handle) == picture);
}

TEST(Pages, ShowTheQuickStyleOfTheChart)
{
    LiveChart live(QCGRAPH, Rising);
    const OpenSheet sheet(live.Handle, ColorPage);
    const int darkInset = 427, lightInset = 419, lastSwatch = 418;
    sheet.Click(darkInset);
    EXPECT_EQ(live.Get(QCP_nQUICKSTYLE), 9);
    QApplication::processEvents(); // the sheet gets the keyboard
    // From the last swatch, the arrow leads out of the group to the next button. It may only move
    // the focus there: if it also pressed the button, the light inset would replace quick style 9.
    sheet.Get<QWidget>(lastSwatch).setFocus();
    QKeyEvent right(QEvent::KeyPress, Qt::Key_Right, {});
    QApplication::sendEvent(&sheet.Get<QWidget>(lastSwatch), &right);
    EXPECT_EQ(QApplication::focusWidget(), &sheet.Get<QWidget>(lightInset));
    EXPECT_TRUE(sheet.Get<QAbstractButton>(darkInset).isChecked());
    EXPECT_EQ(live.Get(QCP_nQUICKSTYLE), 9);
}

TEST(Pages, ColorSolidsAtOnce)
{
    // These are the values of the two properties as the chart takes them: modes start at 1,
    // methods at 0.
    enum { Surface = 1, Bars = 2 };
    enum { Wires, Plain, Shaded, Pixels, Contours };
    const struct {
        // Colors is the number of entries that the page lists for this mode and method, each with
        // a color of its own.
        int PolyMode, Method, Colors;
    } cases[] = {
        {Surface, Wires, 1},    {Surface, Plain, 2}, {Surface, Shaded, 1}, {Surface, Pixels, 1},
        {Surface, Contours, 7}, {Bars, Wires, 1},    {Bars, Plain, 3},     {Bars, Shaded, 3},
    };
    for (const auto &c : cases) {
        LiveChart live(QCSGRAPH3D, Rising);
        live.Set({{QCP_nPOLYMODE, c.PolyMode}, {QCP_nAXISMETHOD, c.Method}});
        const OpenSheet sheet(live.Handle, StylePage);
        EXPECT_EQ(sheet.Get<QListView>(1638).model()->rowCount(), c.Colors);
        for (int color = 0; color < c.Colors; ++color) {
            SCOPED_TRACE(std::to_string(c.PolyMode) + " " + std::to_string(c.Method) + " " +
                         std::to_string(color));
            const std::string before = Picture(live.Handle);
            sheet.Select(1638, {color});
            // Each entry gets another swatch. Seven contour colors use 412 to 418, which is as far
            // as the swatches go.
            PressSwatch(sheet, 412 + color);
            const std::string colored = Picture(live.Handle);
            EXPECT_FALSE(colored == before);
            // A rebuild draws the chart from its properties again. A color that had reached only
            // the current drawing would be lost here.
            QCreinitialize(live.Handle);
            EXPECT_TRUE(Picture(live.Handle) == colored);
        }
    }
}

TEST(Pages, ColorEveryBandOfContours)
{
    const LiveChart::Values apart = {{1, 2, 3, 4}, {5, 6, 7, 8}, {9, 10, 11, 12}};
    LiveChart live(QCSGRAPH, apart, Rising);
    live.SetData(Rising, QCP_faZDATA);
    constexpr int contourColors = 24;
    const COLORREF colors[] = {0xE00000, 0x00C0F0, 0x30A030}; // they repeat
    // More bands than colors are wanted, so band 3 starts again with 0xE00000 and band 4 takes
    // 0x00C0F0.
    QCvset(live.Handle, QCP_dwaSUBSETCOLORS, colors, 3);
    live.Set({{QCP_nALLOWCONTOURCOLORS, 1}, {QCP_nAXISMETHOD, contourColors}});
    const std::string before = Picture(live.Handle);
    const OpenSheet sheet(live.Handle, StylePage);
    const int bands = sheet.Get<QListView>(1638).model()->rowCount();
    // Without more bands than subsets, the test would not reach colors beyond the three that were
    // set.
    EXPECT_GT(bands, int(Rising.size()));
    sheet.Select(1638, {bands - 1});
    PressSwatch(sheet, 417);
    EXPECT_FALSE(Picture(live.Handle) == before);
    // To color the last band, the list must grow and be filled with the repeated colors. Gaps
    // would show as other values here.
    for (int band = 0; band < bands - 1; ++band) // the others keep theirs
        EXPECT_EQ(live.Chart().SubsetColors[band], colors[band % 3]);
}

TEST(Pages, ChooseSubsetsAndPoints)
{
    LiveChart live(QCGRAPH, Rising);
    const OpenSheet sheet(live.Handle, SubsetsPage);
    // Subsets are selected as 2, 0 but stored in ascending order as 0, 2. This happens when the
    // next page is chosen, without OK.
    sheet.Select(1110, {2, 0});
    sheet.Get<QScrollBar>(1120).setValue(2);
    EXPECT_EQ(sheet.Get<QLineEdit>(1113).text(), "2");
    sheet.Tabs().setCurrentIndex(3); // points
    EXPECT_EQ(live.Chart().DefaultPlotSet.RandomSubsetsToGraph, (NCUIntArray{0, 2}));
    EXPECT_EQ(live.Get(QCP_nSCROLLSUBSETS), 2);

    EXPECT_EQ(sheet.Get<QLineEdit>(1119).text(), "4");
    sheet.Click(1553); // selected ones
    EXPECT_FALSE(sheet.Get<QScrollBar>(1121).isEnabled());
    // A single point is refused before anything is written: the sheet stays open and the switch
    // stays 0. Two points pass, and 3, 1 is stored as 1, 3.
    sheet.Select(1554, {3});
    EXPECT_TRUE(AnswerBox([&] { sheet.Click(OkButton); }, "OK")); // one point is no graph
    ASSERT_TRUE(sheet.IsOpen());
    EXPECT_EQ(live.Get(QCP_nSELECTEDPOINTS), 0);
    sheet.Select(1554, {3, 1});
    EXPECT_FALSE(AnswerBox([&] { sheet.Click(OkButton); }, "OK"));
    EXPECT_EQ(live.Get(QCP_nSELECTEDPOINTS), 1);
    EXPECT_EQ(live.Chart().DefaultPlotSet.RandomPointsToGraph, (NCUIntArray{1, 3}));
}

// Also when some are chosen or on the right scale, and after the host's next rebuild.
TEST(Pages, ShowAllSubsetsAtOnce)
{
    const int all = int(Rising.size());
    const unsigned second = 1;
    for (const int chosen : {0, 1}) {
        for (const int right : {0, 1}) {
            SCOPED_TRACE(testing::Message() << chosen << " chosen, " << right << " on the right scale");
            LiveChart live(QCGRAPH, Rising);
            // The count decides: with 0 the list is empty, with 1 it holds only subset 1.
            QCvset(live.Handle, QCP_naSUBSETSTOGRAPH1, &second, chosen);
            live.Set({{QCP_nRIGHTAXISSUBSETS, right}, {QCP_nSCROLLSUBSETS, 1}, {QCP_nGRAPHTABLE, 2}});
            {
                const OpenSheet sheet(live.Handle, SubsetsPage);
                // The chart starts with one scrolling subset. The bar's end asks for all three,
                // which must win over a chosen list and over a right scale.
                sheet.Get<QScrollBar>(1120).setValue(all);
                sheet.Click(OkButton);
            }
            const std::string picture = Picture(live.Handle);
            EXPECT_EQ(live.Chart().VisibleAxisSubsets[0].GetSize(), all);
            // An empty Set only rebuilds the chart. The same picture shows that the properties
            // agree with what the sheet had drawn directly.
            live.Set({});
            EXPECT_TRUE(Picture(live.Handle) == picture);
        }
    }
}

TEST(Pages, ChooseSlices)
{
    LiveChart live(QCPIECHART, Rising);
    live.Set({{QCP_nEDITDEFAULTSET, 0}});
    // The cast to a reference throws if the chart is no pie. Since it refers to the chart itself,
    // later reads see each change.
    const auto &pie = dynamic_cast<const PieChart &>(*FindChart(live.Handle));
    const OpenSheet sheet(live.Handle, SecondPage);
    sheet.Click(1528);
    sheet.Select(1524, {0, 3});
    // 1528 and 1529 are two modes that share the list 1524 but keep separate selections: slices 0
    // and 3 remain with the first while slice 2 is chosen for the second. One slice is too few for
    // the second, hence the question.
    sheet.Click(1529);
    sheet.Select(1524, {2});
    EXPECT_TRUE(AnswerBox([&] { sheet.Click(ApplyButton); }, "Cancel"));
    EXPECT_TRUE(pie.ExplodeSliceList.IsEmpty()); // the page has not been left
    // OK accepts the whole pie, mode 0, instead of the refused choice, but the exploded slices are
    // still stored.
    EXPECT_TRUE(AnswerBox([&] { sheet.Click(ApplyButton); }, "OK"));
    EXPECT_EQ(pie.WorkingPieSet.SliceMode, 0);
    EXPECT_EQ(pie.ExplodeSliceList, (NCUIntArray{0, 3}));
    // No new selection is made. Slices 0 and 3 are still there for this mode, so Apply passes
    // without a question.
    sheet.Click(1528);
    sheet.Click(ApplyButton);
    EXPECT_EQ(pie.WorkingPieSet.SliceMode, 1);

    // The mouse puts one back while the page is open.
    live.Set({{QCP_nDBLCLICKEXPLODE, 1}});
    HotSpot label;
    ASSERT_TRUE(QCgethotspotdata(live.Handle, PointLabelSpots, 0, &label));
    // The position is packed with x in the low 16 bits and y above them; x 11 and y 21 give 11 +
    // 21 * 65536. Adding 1 moves the point inside the label's spot.
    live.Send(WM_LBUTTONDBLCLK, 0, (label.left + 1) | (label.top + 1) << 16);
    // This is a copy, as the chart's own list may change again with the OK below. That OK must not
    // bring back the slice that the mouse has returned.
    const NCUIntArray left = pie.ExplodeSliceList;
    EXPECT_EQ(left.GetSize(), 1);
    sheet.Click(1528);
    sheet.Click(OkButton);
    EXPECT_EQ(pie.ExplodeSliceList, left);
}

// The user answers once, whether he has touched the page or not.
TEST(Pages, SlicesThatWentWithTheirDataLeaveAWholePie)
{
    LiveChart live(QCPIECHART, Rising);
    live.Set({{QCP_nEDITDEFAULTSET, 0}});
    const auto &pie = dynamic_cast<const PieChart &>(*FindChart(live.Handle));
    {
        const OpenSheet sheet(live.Handle, SecondPage);
        sheet.Click(1529);
        sheet.Select(1524, {1, 3});
        sheet.Click(OkButton);
        ASSERT_EQ(pie.WorkingPieSet.SliceMode, 2);
    }
    // Slice 3 was the fourth point and is gone now. Of slices 1 and 3 only one is left, which is
    // too few for mode 2.
    live.Set({{QCP_nPOINTS, 3}});
    const OpenSheet sheet(live.Handle, SecondPage);
    EXPECT_TRUE(AnswerBox([&] { sheet.Click(OkButton); }, "OK"));
    EXPECT_EQ(pie.WorkingPieSet.SliceMode, 0);
}

TEST(Pages, ChooseMethodsOfAxesAndSubsets)
{
    LiveChart live(QCGRAPH, {{5, 6}, {1, 2}, {2, 3}, {4, 5}});
    // The list shows one entry for two properties: with method 11, type 4 is "Open/High/Low/Close"
    // and type 5 is "Candle Stick". The choice therefore changes the type and leaves the method
    // alone.
    live.Set({{QCP_nHIGHLOWTYPE, 4}, {QCP_nAXISMETHOD, 11}, {QCP_nNOSTACKING, 0}});
    {
        const OpenSheet sheet(live.Handle, SecondPage);
        EXPECT_EQ(sheet.Get<QListView>(1089).selectionModel()->currentIndex().data(), "Open/High/Low/Close");
        sheet.SelectText(1089, "Candle Stick");
        sheet.Click(OkButton);
        EXPECT_EQ(live.Get(QCP_nHIGHLOWTYPE), 5);
        EXPECT_EQ(live.Get(QCP_nAXISMETHOD), 11);
    }
    const unsigned methods[] = {6, 1002, 0, 0};
    QCvset(live.Handle, QCP_naSUBSETMETHODS, methods, 4);
    live.Set({});
    const OpenSheet sheet(live.Handle, SecondPage);
    EXPECT_FALSE(sheet.Get<QListView>(1089).isEnabled()); // a stack needs all its bars
    sheet.Select(1638, {1});
    sheet.SelectText(1089, "Area");
    // Only the selected subset changes, and at once. Its 1002 becomes 1003, so the 1000 in it
    // outlasts the choice of another method.
    EXPECT_EQ(live.Chart().SubsetMethods, (NCUIntArray{6, 1003, 0, 0}));
}

TEST(Pages, FixTheEndsOfAnAxis)
{
    const struct {
        const char *Typed;
        double Maximum;
    } cases[] = {{"250", 250}, {"1e7", 1e7}, {"12.5", 12.5}, {"1,150.5", 1150.5}};
    // The texts cover a whole number, an exponent, a fraction and a comma between thousands.
    for (const auto &c : cases) {
        LiveChart live(QCGRAPH, Rising);
        const double eight = 8;
        QCvset(live.Handle, QCP_dAXISMANUALMAX, &eight, 1);
        live.Set({{QCP_nYRANGEMODE, 2}});
        const OpenSheet sheet(live.Handle, AxisPage);
        // Mode 2 fixes only the maximum, so the field of the minimum is closed.
        EXPECT_FALSE(sheet.Get<QLineEdit>(1643).isEnabled());
        EXPECT_EQ(sheet.Get<QLineEdit>(1644).text(), "8.0000");
        sheet.Type(1644, c.Typed);
        sheet.Click(OkButton);
        double maximum = 0;
        QCvget(live.Handle, QCP_dAXISMANUALMAX, &maximum);
        EXPECT_EQ(maximum, c.Maximum) << c.Typed;
    }
}

TEST(Pages, RefuseWhatIsNoNumber)
{
    // Nothing, a word, a number beyond the range of a double, and a comma that does not separate
    // thousands.
    for (const char *typed : {"", "much", "1e400", "1,5"}) {
        LiveChart live(QCGRAPH, Rising);
        const OpenSheet sheet(live.Handle, AxisPage);
        sheet.Click(1654); // a fixed maximum
        const double before = live.Chart().LeftAxis[0].ManualMax;
        sheet.Type(1644, typed);
        EXPECT_TRUE(AnswerBox([&] { sheet.Click(OkButton); }, "OK")) << typed;
        ASSERT_TRUE(sheet.IsOpen());
        EXPECT_EQ(sheet.Window()->focusWidget(), &sheet.Get<QLineEdit>(1644));
        // The button for a fixed maximum is chosen, but the page is refused as a whole, so even
        // the mode is not written.
        EXPECT_EQ(live.Get(QCP_nYRANGEMODE), 0);
        EXPECT_EQ(live.Chart().LeftAxis[0].ManualMax, before);
        sheet.Click(1645); // an automatic range has no use for it
        EXPECT_FALSE(AnswerBox([&] { sheet.Click(OkButton); }, "OK")) << typed;
        EXPECT_FALSE(sheet.IsOpen());
    }
}

TEST(Pages, TakeTheEndsOfAnAxisInAnyOrder)
{
    LiveChart live(QCGRAPH, Rising);
    const OpenSheet sheet(live.Handle, AxisPage);
    sheet.Click(1655); // both fixed
    sheet.Type(1643, "20");
    sheet.Type(1644, "2");
    sheet.Click(ApplyButton);
    // The ends are swapped, and the fields are filled anew from the chart. Otherwise the second
    // field would still hold 2, and the last maximum could not be 20.
    EXPECT_EQ(live.Chart().LeftAxis[0].RangeMin, 2);
    EXPECT_EQ(live.Chart().LeftAxis[0].RangeMax, 20);
    EXPECT_EQ(sheet.Get<QLineEdit>(1643).text(), "2.0000");
    sheet.Type(1643, "1");
    sheet.Click(OkButton);
    EXPECT_EQ(live.Chart().LeftAxis[0].RangeMin, 1);
    EXPECT_EQ(live.Chart().LeftAxis[0].RangeMax, 20);
}

} // namespace
