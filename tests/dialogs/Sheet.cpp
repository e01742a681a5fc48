// The customisation sheet as a window: its pages, its buttons, and hosts that change or destroy the chart
// while it is open. And the maximized view.
#include "OpenSheet.h"
#include "interaction/LiveChart.h"
#include "platform/user/Window.h"

#include <QKeyEvent>
#include <QScreen>

namespace {

// Opens the customisation sheet on a live chart, works its controls as a user would, and then
// compares the chart, its properties and the host's log with what is expected. A modal launch
// returns only after the sheet has closed, so tests that run modally queue their steps with a
// timer of 0 before they launch, and the steps run inside the launch call. A modeless launch
// returns at once and the same steps are simply called after it. Controls are addressed by number;
// 1600 is the field whose text ends in MainTitle.
const LiveChart::Values Rising = {{1, 2, 3, 4}, {2, 4, 6, 8}, {3, 1, 4, 1}};

// Puts the blank before each title but the first, so the result has none at its end and compares
// directly with a literal: General, Font and Color give "General Font Color". Without tabs it is
// empty.
std::string TabNames(const OpenSheet &sheet)
{
    std::string names;
    for (int i = 0; i < sheet.Tabs().count(); ++i)
        names += (i ? " " : "") + sheet.Tabs().tabText(i).toStdString();
    return names;
}

TEST(Sheet, HasThePagesOfTheChart)
{
    // Pages are the titles from left to right. A page that is switched off moves those behind it:
    // Color is at index 6 in the first row, and at 4 in the second, where General and Font are
    // missing. That is why the test below asks for the title of the current tab and not for its
    // index.
    const struct {
        int Type;
        std::vector<std::pair<int, int>> Settings;
        const char *Pages;
    } cases[] = {
        {QCGRAPH, {}, "General Plot Subsets Points Axis Font Color Style"},
        {QCGRAPH, {{QCP_nPAGE2934, 0}, {QCP_nPAGE2930, 0}}, "Plot Subsets Points Axis Color Style"},
        {QCSGRAPH, {}, "General Plot Subsets Axis Font Color Style"},
        {QCPGRAPH, {}, "General Plot Subsets Font Color Style"},
        {QCPGRAPH, {{QCP_nPOLARMODE, 2}}, "General Subsets Font Color Style"},
        {QCPIECHART, {}, "General Font Color Style"},
        {QCPIECHART, {{QCP_nEDITDEFAULTSET, 0}}, "General Slices Font Color Style"},
        {QCSGRAPH3D, {}, "General More Font Color Style"},
    };
    for (const auto &c : cases) {
        LiveChart live(c.Type, Rising, Rising);
        for (const auto &[property, value] : c.Settings)
            live.Set({{property, value}});
        const OpenSheet sheet(live.Handle, ColorPage);
        EXPECT_EQ(TabNames(sheet), c.Pages);
        EXPECT_EQ(sheet.Tabs().tabText(sheet.Tabs().currentIndex()), "Color");
    }
    LiveChart large(QCGRAPH, Rising);
    // The count is set directly, without data to match, because only the page numbers are asked
    // for and no sheet is opened.
    large.Chart().PointCount = 65001; // too many for the Points page
    // A page that is missing yields 0, which is also the index of the first page, so this line
    // alone would prove little. The next one shows that Points has really gone: Axis moves from 4
    // to 3.
    EXPECT_EQ(large.Chart().GetCustomizePageIndex(PointsPage), 0);
    EXPECT_EQ(large.Chart().GetCustomizePageIndex(AxisPage), 3);
}

TEST(Sheet, TellsTheHostWhichButtonWasPressed)
{
    // IsTold means that the log gets an F86 entry. Stays and IsTold describe the button alone; in
    // the modal run a Cancel has to follow Apply, which changes what is expected further down.
    const struct {
        int Button;
        bool Stays;
        bool IsTold;
        const char *Next; // the dialog that takes the place of the sheet
    } buttons[] = {
        {OkButton, false, true, ""},
        {CancelButton, false, false, ""},
        {ApplyButton, true, true, ""},
        {OriginalButton, false, true, ""},
        {ExportButton, false, true, "Exporting By the user"},
        {MaximizeButton, false, true, "Click Here or Press 'Esc' to Return"},
    };
    for (const bool isModal : {false, true}) {
        for (const auto &b : buttons) {
            SCOPED_TRACE(std::to_string(b.Button) + (isModal ? " modal" : ""));
            LiveChart live(QCGRAPH, Rising);
            live.Set({{QCP_nEDITDEFAULTSET, 0}, {QCP_nMODALDIALOGS, isModal}});
            // Drops what the settings have logged, so that an F86 found later comes from the
            // launch or the sheet.
            live.Log.clear();
            std::string next;
            QTimer whenItWaits;
            // Export and Maximize open a modal dialog after the sheet, and the launch would wait
            // in it for good. The timer fires in the event loop of that dialog, notes its title
            // and closes it. It repeats, since the dialog may not be there yet at the first tick.
            QObject::connect(&whenItWaits, &QTimer::timeout, [&next] {
                if (QWidget *const dialog = QApplication::activeModalWidget()) {
                    next = dialog->windowTitle().toStdString();
                    dialog->close();
                }
            });
            const auto press = [&] {
                const OpenSheet sheet;
                // A failed ASSERT leaves only this lambda, not the test.
                ASSERT_TRUE(sheet.IsOpen());
                // Has to be asked before anything is typed: typing is what makes Apply available,
                // and click() does nothing on a disabled button.
                EXPECT_FALSE(sheet.Get<QAbstractButton>(ApplyButton).isEnabled());
                sheet.Type(1600, "By the user");
                sheet.Click(b.Button);
                EXPECT_EQ(sheet.IsOpen(), b.Stays);
                // Apply keeps the sheet open, and a modal launch would then not return. Cancel
                // ends it, so Cancel is also the result that the host reads in this case.
                if (isModal && b.Stays)
                    sheet.Click(CancelButton);
                // Started only when the sheet has been dealt with, so that the timer meets the
                // dialog that follows and not the sheet itself.
                whenItWaits.start(1);
            };
            // Queued before the launch, because the line after the launch is reached only when the
            // sheet is closed.
            if (isModal)
                QTimer::singleShot(0, press);
            const int result = QClaunchcustomize(live.Handle);
            if (!isModal)
                press();
            whenItWaits.stop();
            // In the modeless run no event loop runs between the start of the timer and its stop,
            // so next stays empty there whatever the button.
            EXPECT_EQ(next, isModal ? b.Next : "");
            // With modal dialogs an Apply that is followed by Cancel leaves no F86 in the log.
            const bool isTold = b.IsTold && !(isModal && b.Stays);
            EXPECT_EQ(live.Log.find("F86") != std::string::npos, isTold) << live.Log;
            EXPECT_EQ(live.Get(QCP_nDIALOGRESULT), isModal && b.Stays ? int(CancelButton) : b.Button);
            // A modal launch returns the button that ended the sheet; a modeless one returns 0
            // while the sheet is still open.
            EXPECT_EQ(result, isModal ? live.Get(QCP_nDIALOGRESULT) : 0);
            // What Apply has written stays, even in the modal run where Cancel comes after it.
            const bool isTaken = b.Button != CancelButton && b.Button != OriginalButton;
            EXPECT_EQ(live.Chart().MainTitle == "By the user", isTaken);
        }
    }
}

// Titles in a code page stay so: only what the user typed may change them.
TEST(Sheet, WritesTitlesAsTheHostDoes)
{
    const struct {
        const char *Given;
        const char16_t *Typed;
        const char *Taken;
    } cases[] = {
        {"Ums\xE4tze", nullptr, "Ums\xE4tze"},
        {"two\nlines", nullptr, "two\nlines"},
        {"Ums\xE4tze", u"Gr\u00F6\u00DFe", "Gr\xF6\xDF\x65"},
        {"Ums\xC3\xA4tze f\xC3\xBCr H\xC3\xB6\x66\x65", u"Gr\u00F6\u00DFe", "Gr\xC3\xB6\xC3\x9F\x65"},
        {"Ums\xE4tze", u"\u6771\u4EAC", "\xE6\x9D\xB1\xE4\xBA\xAC"}, // no letters of that code page
    };
    for (const auto &c : cases) {
        LiveChart live(QCGRAPH, Rising);
        QCszset(live.Handle, QCP_szMAINTITLE, c.Given);
        live.Set({});
        const OpenSheet sheet(live.Handle);
        if (c.Typed)
            sheet.Type(1600, QString::fromUtf16(c.Typed).toStdString().c_str());
        sheet.Click(OkButton);
        EXPECT_EQ(live.Chart().MainTitle, c.Taken);
    }
}

// The same letters come back as the same bytes, whatever the other texts of the chart are in.
TEST(Sheet, WritesTitlesInTheCharacterSetThatTheHostHasNamed)
{
    const struct {
        int CharSet;
        const char *Typed, *Taken;
    } cases[] = {{0, "\u00FC", "\xC3\xBC"},
                 {238, "\u00FC", "\xFC"},
                 {204, "\u0413\u043E\u0434", "\xC3\xEE\xE4"},
                 {204, "\u00FC", "\xC3\xBC"}}; // no letter of that set
    for (const auto &c : cases) {
        // One label is plain ASCII, the other Greek in UTF-8. If the encoding were guessed from
        // all texts of the chart, the second would change the bytes of the title.
        for (const char *label : {"North", "\u03A9\u03A9\u03A9\u03A9"}) {
            LiveChart live(QCGRAPH, Rising);
            QCvset(live.Handle, QCP_szaSUBSETLABELS, label, 1);
            live.Set({{QCP_nCHARSET, c.CharSet}});
            const OpenSheet sheet(live.Handle);
            sheet.Type(1600, c.Typed);
            sheet.Click(OkButton);
            EXPECT_EQ(live.Chart().MainTitle, c.Taken) << c.CharSet << label;
        }
    }
}

TEST(Sheet, ReadsAndWritesTheMainTitleInTheCharacterSetOfItsFont)
{
    LiveChart live(QCGRAPH, Rising);
    // The number behind the bar names the character set. QCP_nCHARSET is not set here, so the font
    // alone decides how the four bytes of the title are read and how the typed word is written
    // back.
    QCszset(live.Handle, QCP_szMAINTITLEFONT, "Arial|204");
    QCszset(live.Handle, QCP_szMAINTITLE, "\xD6\xE5\xED\xFB");
    live.Set({});
    const OpenSheet sheet(live.Handle);
    EXPECT_EQ(sheet.Get<QLineEdit>(1600).text(), QStringLiteral("Цены"));
    EXPECT_TRUE(sheet.Window()->windowTitle().startsWith(QStringLiteral("Цены")));
    sheet.Type(1600, "Год");
    sheet.Click(OkButton);
    EXPECT_EQ(live.Chart().MainTitle, "\xC3\xEE\xE4");
}

// The host may do it in any notification, of which each change of the chart sends some.
TEST(Sheet, EndsWithItsChart)
{
    for (const bool isModal : {false, true}) {
        for (int button : {int(OkButton), int(ApplyButton), int(OriginalButton), int(MaximizeButton)}) {
            // The value of last picks the notification in which the host destroys the chart, so
            // that the end comes at different depths of the sheet's work: while it opens, while a
            // page is chosen or while a button is handled.
            for (int last = 1; last <= 4; ++last) {
                LiveChart live(QCGRAPH, Rising);
                live.Set({{QCP_nEDITDEFAULTSET, 0}, {QCP_nMODALDIALOGS, isModal}});
                int notifications = 0;
                live.OnNotify = [&](int) {
                    if (++notifications == last)
                        QCdestroy(live.Handle);
                };
                const auto work = [button] {
                    const OpenSheet sheet;
                    // Choosing a page may already notify the host and so end the chart. That is
                    // why the sheet is asked whether it is still open before each click.
                    sheet.Tabs().setCurrentIndex(1);
                    if (sheet.IsOpen())
                        sheet.Click(button);
                    if (sheet.IsOpen())
                        sheet.Click(CancelButton);
                };
                if (isModal)
                    QTimer::singleShot(0, work);
                QClaunchcustomize(live.Handle);
                if (!isModal)
                    work();
                // If fewer than last notifications came, the chart is still alive. Its destruction
                // below could send the missing one, and the handler would then destroy it a second
                // time from within.
                live.OnNotify = nullptr;
                if (FindChart(live.Handle))
                    QCdestroy(live.Handle);
                EXPECT_FALSE(OpenSheet().IsOpen());
                // Delivers what is still queued, while live exists, so that an event left over
                // from the sheet meets the destroyed chart here and not in a later round.
                QApplication::processEvents();
            }
        }
    }
}

TEST(Sheet, StandsChangesOfTheHost)
{
    for (int type : {QCGRAPH, QCPIECHART, QCSGRAPH3D}) {
        LiveChart live(type, Rising, Rising);
        live.Set({{QCP_nEDITDEFAULTSET, 0}});
        const OpenSheet sheet(live.Handle);
        for (int page = 0; page < sheet.Tabs().count(); ++page) {
            sheet.Tabs().setCurrentIndex(page);
            // The counts go up and down from page to page: page 1 gives 2 subsets, 3 points and
            // mode 1, page 2 gives 1 subset, 4 points and mode 2. A page that remembers old counts
            // would then reach past the new ones.
            live.Set({{QCP_nSUBSETS, 1 + page % 2}, {QCP_nPOINTS, 2 + page % 3}, {QCP_nPOLYMODE, page % 5}});
            // Makes the page paint itself with the changed chart.
            sheet.Window()->grab();
        }
        sheet.Click(OkButton);
        EXPECT_FALSE(sheet.IsOpen());
    }
}

TEST(Sheet, HasHelpForItsControls)
{
    // The topic depends on the type as well as on the control: 1101 has topic 20 in a graph and
    // 230 in a pie chart. 0 stands for a control without help, and OkButton has a topic although
    // it belongs to no page.
    const struct {
        int Type, Page, Control, Topic;
    } cases[] = {
        {QCGRAPH, GeneralPage, 1101, 20},   {QCPIECHART, GeneralPage, 1101, 230},
        {QCPIECHART, GeneralPage, 1568, 0}, {QCGRAPH, FontPage, 1010, 110},
        {QCSGRAPH3D, ColorPage, 201, 518},  {QCGRAPH, FontPage, OkButton, 310},
    };
    for (const auto &c : cases) {
        LiveChart live(c.Type, Rising, Rising);
        const OpenSheet sheet(live.Handle, c.Page);
        QApplication::processEvents(); // it gets the keyboard
        sheet.Get<QWidget>(c.Control).setFocus();
        EXPECT_EQ(QCgethelpcontext(GetFocus()), c.Topic) << c.Control;
    }
}

TEST(Sheet, LeadsTheKeyboardThroughThePageToTheButtons)
{
    const struct {
        int Page, First;
        const char *Way;
    } cases[] = {
        {SubsetsPage, 1110, "1120 1 2 "},
        {GeneralPage, 1106, "1087 1563 1 "}, // of radio buttons it comes to the checked one
    };
    LiveChart live(QCGRAPH, Rising);
    for (const auto &c : cases) {
        const OpenSheet sheet(live.Handle, c.Page);
        QApplication::processEvents(); // it gets the keyboard
        sheet.Get<QWidget>(c.First).setFocus();
        std::string way;
        // The key goes to whichever widget has the focus at that moment, so three presses make
        // three steps. Object names are the numbers of the controls, and a blank follows each,
        // also the last.
        for (int i = 0; i < 3; ++i) {
            QKeyEvent tabulator(QEvent::KeyPress, Qt::Key_Tab, Qt::NoModifier);
            QApplication::sendEvent(QApplication::focusWidget(), &tabulator);
            way += QApplication::focusWidget()->objectName().toStdString() + " ";
        }
        EXPECT_EQ(way, c.Way);
        // A sheet that is still open would be handed out again with its old page, as IsOnlyOne
        // shows, and the next case would start on the wrong one.
        sheet.Click(CancelButton);
    }
}

TEST(Sheet, GivesTheKeyboardToOkAfterApply)
{
    LiveChart live(QCGRAPH, Rising);
    const OpenSheet sheet(live.Handle);
    QApplication::processEvents(); // it gets the keyboard
    sheet.Type(1600, "Applied");
    // click() does not move the focus, so Apply has to get it first, as it would from a real
    // click.
    sheet.Get<QWidget>(ApplyButton).setFocus();
    sheet.Click(ApplyButton);
    EXPECT_EQ(QApplication::focusWidget(), &sheet.Get<QWidget>(OkButton));
}

TEST(Sheet, OpensBesideItsChart)
{
    const QRect screen = QGuiApplication::primaryScreen()->geometry();
    constexpr Extent size = {300, 200};
    // The four corners of the screen: on one of 1920 by 1080 the last place is 1620, 880. The
    // sheet has to choose another side of the chart each time and still fit on the screen.
    for (const POINT place :
         {POINT{0, 0}, POINT{screen.width() - size.Width, 0}, POINT{0, screen.height() - size.Height},
          POINT{screen.width() - size.Width, screen.height() - size.Height}}) {
        LiveChart live(QCGRAPH, Rising, {}, size);
        MoveWindow(GetParent(live.Handle), place.x, place.y, size.Width, size.Height, true);
        const OpenSheet sheet(live.Handle);
        RECT chart = {};
        GetWindowRect(live.Handle, &chart);
        // A QRect made of two points includes the second one, while right and bottom of a RECT lie
        // just outside. The area is thus one pixel wider and higher than the chart.
        const QRect covered(QPoint(chart.left, chart.top), QPoint(chart.right, chart.bottom));
        EXPECT_FALSE(sheet.Window()->geometry().intersects(covered));
        EXPECT_TRUE(screen.contains(sheet.Window()->geometry()));
    }
}

TEST(Sheet, ShowsLongNamesToTheirEnd)
{
    LiveChart live(QCGRAPH, Rising);
    QCvset(live.Handle, QCP_szaSUBSETLABELS, ("All\t" + std::string(200, 'a') + "\tB").c_str(), 3);
    const OpenSheet sheet(live.Handle, SubsetsPage);
    QApplication::processEvents(); // it is laid out
    // Before the layout the range of the scroll bar would still be 0.
    EXPECT_GT(sheet.Get<QListView>(1110).horizontalScrollBar()->maximum(), 0);
}

TEST(Sheet, IsOnlyOne)
{
    LiveChart live(QCGRAPH, Rising);
    // The second request names another page, but gets the open window, which stays on its first
    // page.
    const OpenSheet first(live.Handle), second(live.Handle, StylePage);
    EXPECT_EQ(first.Window(), second.Window());
    EXPECT_EQ(first.Tabs().currentIndex(), 0);
}

TEST(MaximizedView, ShowsACopyOfTheChart)
{
    for (int type : {QCGRAPH, QCSGRAPH, QCPGRAPH, QCPIECHART, QCSGRAPH3D}) {
        SCOPED_TRACE(type);
        LiveChart live(type, Rising, Rising);
        QCszset(live.Handle, QCP_szMAINTITLE, "Maximized");
        live.Set({{QCP_nALLOWMAXIMIZE, 0}});
        EXPECT_FALSE(QClaunchmaximize(live.Handle));
        live.Set({{QCP_nALLOWMAXIMIZE, 1}});
        // Only live exists at this point. After two launches there may be one chart more, and once
        // live is erased from the list, the copy is its first entry.
        const std::vector<int> before = ChartHandles();
        EXPECT_TRUE(QClaunchmaximize(live.Handle));
        EXPECT_TRUE(QClaunchmaximize(live.Handle)); // the same view again
        std::vector<int> charts = ChartHandles();
        ASSERT_EQ(charts.size(), before.size() + 1);
        std::erase(charts, live.Handle);
        const RBaseEnt &copy = *FindChart(charts[0]);
        EXPECT_EQ(copy.MainTitle, "Maximized");
        EXPECT_EQ(copy.SubsetCount, 3);
        // The copy must not offer to be maximized again, although the chart it was made from
        // allows it.
        EXPECT_FALSE(copy.AllowMaximize);
        QApplication::processEvents();
        RECT place = {};
        GetWindowRect(copy.Handle(), &place); // with its scroll bars
        EXPECT_EQ(place.right - place.left, QGuiApplication::primaryScreen()->size().width());

        // Escape goes straight to the window of the copy and ends it, so copy must not be used
        // from here on. The original keeps its own setting.
        SendMessageA(copy.Handle(), WM_KEYDOWN, VK_ESCAPE, 0);
        EXPECT_EQ(ChartHandles(), before);
        EXPECT_EQ(live.Get(QCP_nALLOWMAXIMIZE), 1);
    }
}

} // namespace
