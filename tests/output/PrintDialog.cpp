// The print dialog as users and hosts work with it, up to the document.
#include "dialogs/UserDialog.h"
#include "platform/user/WindowState.h"
#include "support/HostChart.h"

#include <QLabel>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <memory>

namespace {

// The numbers by which the controls are found. The paper choice and the landscape button are used
// in the setup dialog, where the number written as text is the object name of the widget.
enum Control {
    PrinterList = 1067,
    OrientationLabel = 1079,
    PaperLabel = 1080,
    SetupButton = 1071,
    InColorButton = 1715,
    MonochromeButton = 1716,
    SymbolButton = 1717,
    OnePage = 1531,
    SeveralPages = 1532,
    PageCount = 1533,
    PageCountBar = 1537,
    PaperChoice = 1074,
    LandscapeButton = 1083,
};

// No queue of the machine takes part.
const int withoutQueues = setenv("CUPS_SERVER", "/nowhere/cups.sock", 1);

// Prints into a file in a folder of its own and counts the pages there. What a test expects of the
// chart is compared before and after the dialog.
class PrintDialogs : public testing::Test {
protected:
    using Chart = HostChart<RBaseEnt>;

    PrintDialogs() { std::filesystem::create_directories(folder); }
    ~PrintDialogs() override { std::filesystem::remove_all(folder); }

    std::unique_ptr<Chart> MakeChart(int type, const Chart::Settings &settings) const
    {
        auto chart = std::make_unique<Chart>(type, Extent{400, 300}, true);
        // Five subsets of three points each; the page counts that the tests expect depend on them.
        chart->SetData({{10, 25, 40}, {30, 5, 20}, {5, 6, 7}, {9, 8, 7}, {1, 2, 3}});
        chart->Set(settings);
        QCresetimage(chart->Handle, 0, 0);
        // The host names the file, so that nobody is asked.
        chart->OnNotify = [this, handle = chart->Handle](int code) {
            // The name is read when the notification comes, not when the chart is made. A test can
            // therefore change the file afterwards and still direct the next job.
            if (code == NotifyPrintSettings)
                QCszset(handle, QCP_szPRINTERPORT, file.c_str());
        };
        return chart;
    }
    // The pages of the document; 0 without one.
    int Pages() const
    {
        // Without a readable document pdfinfo prints nothing to the pipe, the number cannot be
        // read and the result is 0. The pipe is closed by the pointer on either way out.
        const std::string command = "pdfinfo '" + file + "' 2>/dev/null | sed -n 's/^Pages://p'";
        std::unique_ptr<FILE, int (*)(FILE *)> answer(popen(command.c_str(), "r"), pclose);
        int pages = 0;
        return fscanf(answer.get(), "%d", &pages) == 1 ? pages : 0;
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("print-dialogs-" + std::to_string(getpid()));
    // Declared after the folder because members are initialized in that order and this one is
    // built from it.
    std::string file = folder / "page.pdf";
};

} // namespace

TEST_F(PrintDialogs, OfferWhatTheChartCanDo)
{
    const struct {
        int Type;
        Chart::Settings Settings;
        const char *Styles, *Pages, *Count; // + can be used, o cannot, - hidden
    } cases[] = {
        {QCGRAPH, {}, "+++", "----", "0"},
        {QCGRAPH, {{QCP_nPRINTSTYLECHOICE, 0}}, "---", "----", "0"},
        {QCGRAPH, {{QCP_nSCROLLSUBSETS, 2}}, "+++", "++oo", "2"}, // 1 and 2, 3 and 4, 4 and 5
        {QCPIECHART, {}, "++-", "++oo", "4"},
        {QCSGRAPH3D, {}, "++-", "----", "0"},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(&c - cases);
        const auto chart = MakeChart(c.Type, c.Settings);
        EXPECT_EQ(QClaunchprintdialog(chart->Handle, 1, nullptr), 1);
        // Created only after the launch, when there is a dialog to find. The call has returned
        // with the dialog still open, since these charts do not ask for modal ones.
        const UserDialog dialog;
        ASSERT_TRUE(dialog.IsOpen());
        EXPECT_EQ(dialog.State({InColorButton, MonochromeButton, SymbolButton}), c.Styles);
        EXPECT_EQ(dialog.State({OnePage, SeveralPages, PageCount, PageCountBar}), c.Pages);
        // Choosing several pages offers the largest number first. The bar counts from 0, so its
        // lowest position means one page.
        if (*c.Count != '0') {
            dialog.Click(SeveralPages);
            EXPECT_EQ(dialog.Get<QLineEdit>(PageCount).text(), c.Count);
            dialog.Get<QScrollBar>(PageCountBar).setValue(0);
            EXPECT_EQ(dialog.Get<QLineEdit>(PageCount).text(), "1");
        }
    }
    // A chart that may not be exported, and then a launch without a size, must both return 0 and
    // leave no dialog open.
    const auto chart = MakeChart(QCGRAPH, {{QCP_nALLOWEXPORT, 0}});
    EXPECT_EQ(QClaunchprintdialog(chart->Handle, 1, nullptr), 0);
    chart->Set({{QCP_nALLOWEXPORT, 1}});
    EXPECT_EQ(QClaunchprintdialog(chart->Handle, 0, nullptr), 0) << "no size";
    EXPECT_FALSE(UserDialog().IsOpen());
}

// The chart shows the style on paper until the job has ended, in whichever way.
TEST_F(PrintDialogs, GiveTheChartItsStyleBack)
{
    enum Ending { Printed, Cancelled, Unwritable };
    for (const int isModal : {0, 1}) {
        for (const Ending ending : {Printed, Cancelled, Unwritable}) {
            for (const int hasSymbols : {0, 1}) {
                SCOPED_TRACE(testing::Message() << isModal << ending << hasSymbols);
                const auto chart = MakeChart(QCGRAPH, {{QCP_nPRINTSTYLECHOICE, 2},
                                                       {QCP_nMONOSYMBOLS, hasSymbols},
                                                       {QCP_nMODALDIALOGS, isModal}});
                const auto before = chart->Shown().Pixels;
                // Works after the chart was made, because the notification reads the name late.
                // The folder does not exist, so the job fails when it wants to write.
                if (ending == Unwritable)
                    file = folder / "missing" / "page.pdf";
                // Everything that happens while the dialog is open. It looks for the dialog
                // itself, since there is none yet when this is defined.
                const auto use = [&] {
                    const UserDialog dialog;
                    EXPECT_EQ(chart->Get(QCP_nVIEWINGSTYLE), 1 + hasSymbols);
                    EXPECT_NE(chart->Shown().Pixels, before);
                    // Changes the style twice before the end, so that the chart has to go back to
                    // the style before the dialog and not merely to the previous one.
                    dialog.Click(InColorButton);
                    dialog.Click(MonochromeButton);
                    dialog.Click(ending == Cancelled ? CancelButton : OkButton);
                    EXPECT_FALSE(dialog.IsOpen());
                };
                // A modal launch returns only when its dialog is closed. The use is queued
                // beforehand and runs in the dialog's own event loop; called afterwards, it would
                // come too late.
                if (isModal)
                    QTimer::singleShot(0, use);
                const int result = QClaunchprintdialog(chart->Handle, 1, nullptr);
                // Without a modal dialog the result only says that it opened, so it is 1 for every
                // ending. A modal one returns 1 only if the chart was printed.
                EXPECT_EQ(result, !isModal || ending == Printed);
                if (!isModal)
                    use();
                EXPECT_EQ(Pages(), ending == Printed);
                EXPECT_EQ(chart->Get(QCP_nVIEWINGSTYLE), 0);
                EXPECT_EQ(chart->Get(QCP_nMONOSYMBOLS), hasSymbols);
                EXPECT_EQ(chart->Shown().Pixels, before);
                EXPECT_TRUE(FindWindowState(chart->Handle)->Widget->isEnabled());
                file = folder / "page.pdf";
                // Otherwise the next round would count the page of this one, even if it was
                // cancelled.
                std::filesystem::remove(file);
            }
        }
    }
}

TEST_F(PrintDialogs, LeaveTheChartTheStyleThatItsMenuGaveIt)
{
    constexpr int monochromeWithSymbols = 53001, smallTexts = 53004;
    // Decides which property the menu changes: the one of the host, or the separate one that is
    // read at the end of the round.
    for (const int editsHosts : {1, 0}) {
        // A style chosen in the menu during the dialog stays after Cancel, here 2. A command that
        // has nothing to do with styles leaves nothing to keep, so the chart goes back to 0.
        for (const auto &[command, style] : {std::pair(monochromeWithSymbols, 2), std::pair(smallTexts, 0)}) {
            const auto chart =
                MakeChart(QCGRAPH, {{QCP_nPRINTSTYLECHOICE, 2}, {QCP_nEDITDEFAULTSET, editsHosts}});
            QClaunchprintdialog(chart->Handle, 1, nullptr);
            EXPECT_EQ(chart->Get(QCP_nVIEWINGSTYLE), 1);
            chart->Send(WM_COMMAND, WPARAM(command));
            UserDialog().Click(CancelButton);
            EXPECT_EQ(chart->Get(editsHosts ? QCP_nVIEWINGSTYLE : QCP_nVIEWINGSTYLE2), style);
        }
    }
}

TEST_F(PrintDialogs, PrintAllPagesOrNone)
{
    for (const int type : {QCGRAPH, QCPIECHART}) {
        // Starts from a subset other than the first, so that printing page after page has a
        // position to restore.
        const auto chart = MakeChart(type, {{QCP_nSCROLLSUBSETS, 1}, {QCP_nFIRSTSUBSET, 2}});
        const auto before = chart->Shown().Pixels;
        const int first = chart->Get(QCP_nFIRSTSUBSET);
        for (const bool isCancelled : {false, true}) {
            QClaunchprintdialog(chart->Handle, 1, nullptr);
            const UserDialog dialog;
            dialog.Click(SeveralPages);
            dialog.Get<QScrollBar>(PageCountBar).setValue(2);
            // The click on OK prints before it returns. Cancel is therefore queued first and
            // arrives during the job, which must then drop the pages already made as well.
            if (isCancelled)
                QTimer::singleShot(0, [] { UserDialog().Click(CancelButton); });
            dialog.Click(OkButton);
            // Position 2 of the bar stands for three pages.
            EXPECT_EQ(Pages(), isCancelled ? 0 : 3);
            EXPECT_EQ(chart->Get(QCP_nFIRSTSUBSET), first);
            EXPECT_EQ(chart->Shown().Pixels, before);
            std::filesystem::remove(file);
        }
    }
}

TEST_F(PrintDialogs, FollowSetupAndHost)
{
    const auto chart = MakeChart(QCGRAPH, {{QCP_nPRINTSTYLE, 2}});
    QClaunchprintdialog(chart->Handle, 1, nullptr);
    const UserDialog dialog;
    const auto shows = [&dialog](int label) { return dialog.Get<QLabel>(label).text().toStdString(); };
    EXPECT_EQ(shows(OrientationLabel), "Portrait");
    // The setup dialog is modal and holds up the click that opens it, so its operation is queued
    // before that click.
    QTimer::singleShot(0, [] {
        auto *const setup = QApplication::activeModalWidget();
        setup->findChild<QComboBox *>(QString::number(PaperChoice))->setCurrentText("A5");
        // The two numbers come from different enumerations; the list needs one common type.
        for (const int button : {int(LandscapeButton), int(OkButton)})
            setup->findChild<QAbstractButton *>(QString::number(button))->click();
    });
    dialog.Click(SetupButton);
    EXPECT_EQ(shows(OrientationLabel), "Landscape");
    EXPECT_EQ(shows(PaperLabel), "A5");

    // A host that takes the driver away keeps the dialog from printing.
    const auto nameFile =
        std::exchange(chart->OnNotify, [&](int) { QCszset(chart->Handle, QCP_szPRINTERDRIVER, ""); });
    dialog.Click(OkButton);
    // A refused job leaves the dialog open with its choices, so that the next click on OK can
    // print with them.
    EXPECT_TRUE(dialog.IsOpen());
    chart->OnNotify = nameFile;
    dialog.Click(OkButton);
    EXPECT_FALSE(dialog.IsOpen());
    EXPECT_EQ(Pages(), 1);

    // A queue that nobody has.
    chart->OnNotify = [&](int) { QCszset(chart->Handle, QCP_szPRINTERDEVICE, "gone"); };
    // Removes the document of the first part, so that 0 pages at the end means that none was
    // written.
    std::filesystem::remove(file);
    QClaunchprintdialog(chart->Handle, 1, nullptr);
    QString message;
    // The message box holds up the click on OK until it is answered, so the click is handed over
    // as an action instead of being made here.
    EXPECT_TRUE(AnswerBox([] { UserDialog().Click(OkButton); }, "OK", &message));
    EXPECT_TRUE(message.contains("printer driver")) << message.toStdString();
    EXPECT_EQ(Pages(), 0);
}
