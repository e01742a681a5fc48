// The export dialogs, as users and hosts work with them.
#include "dialogs/UserDialog.h"
#include "graph_image/ShownGraph.h"

#include <QClipboard>
#include <QFileDialog>
#include <QImage>
#include <QMimeData>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

// Ids by which the tests click, read and fill the controls. The three units follow each other, so
// a unit's id less PlainSize is its value for QCP_nEXPORTUNITS: Inches is 1057 - 1055 = 2.
enum Control {
    MetafileButton = 1500,
    BmpButton = 1501,
    JpegButton = 1502,
    PngButton = 1503,
    TextButton = 1505,
    ClipboardButton = 1024,
    FileButton = 1025,
    PrinterButton = 1026,
    BrowseButton = 1030,
    FileEdit = 1027,
    PlainSize = 1055,
    Millimetres = 1056,
    Inches = 1057,
    WidthEdit = 1037,
    HeightEdit = 1038,
    UnitLabel = 1043,
};

class ExportDialogs : public testing::Test {
protected:
    // Members are initialised before this body runs, so folder has its path here although it is
    // declared further down. Each test has its own fixture object and so starts with an empty
    // folder and a new chart.
    ExportDialogs() { std::filesystem::create_directories(folder); }
    ~ExportDialogs() override { std::filesystem::remove_all(folder); }

    // Works only while dialogs are not modal: a modal launch returns when its dialog is closed,
    // too late for the caller to use it.
    UserDialog Open() const
    {
        QClaunchexport(graph.Handle);
        return UserDialog();
    }
    std::string Read(const char *name) const
    {
        // A file that does not exist reads as an empty string. Binary mode keeps "\r\n" as it was
        // written, which the text export is compared with.
        std::stringstream text;
        text << std::ifstream(folder / name, std::ios::binary).rdbuf();
        return text.str();
    }

    // The process id keeps test programs that run at the same time out of each other's folders.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("export-dialogs-" + std::to_string(getpid()));
    // Two subsets of four points. The window of 400 by 300 gives the sizes that the dialog
    // proposes: 1000 by 750, or 4.166667 by 3.125 inches at 96 pixels an inch.
    const ShownGraph graph{{{10, 25, 40, 15}, {30, 5, 20, 45}}, {400, 300}};
};

} // namespace

TEST_F(ExportDialogs, OfferWhatGoesTogether)
{
    QCnset(graph.Handle, QCP_nEXPORTFORMAT, 7); // no such format
    const UserDialog dialog = Open();
    ASSERT_TRUE(dialog.IsOpen());
    EXPECT_EQ(QCnget(graph.Handle, QCP_nEXPORTFORMAT), 0);
    EXPECT_EQ(dialog.Get<QLineEdit>(HeightEdit).text(), "750");

    // The cases share one dialog and build on each other, so their order matters: Inches is
    // clicked while the printer is still chosen, hence "Print...". 4.166667 inches times 25.4 are
    // the 105.8333 millimetres of the next case.
    const struct {
        std::initializer_list<int> Clicks;
        // One sign for each control in the order given to State below. "+oo+--" says that the
        // printer and inches can be used, the file name and its browse button cannot, and the
        // width and its unit are hidden.
        const char *Controls; // + can be used, o cannot, - hidden
        const char *Button, *Width;
    } cases[] = {
        {{MetafileButton, ClipboardButton}, "+oo+++", "Export", "1000"},
        {{PrinterButton}, "+oo+--", "Print...", "1000"}, // a full page
        {{Inches}, "+oo+++", "Print...", "4.166667"},
        {{Millimetres}, "+oo+++", "Print...", "105.8333"},
        {{JpegButton}, "o++o++", "Export", "1000"}, // to a file, in pixels
        {{TextButton}, "o++---", "Export...", "1000"},
        {{MetafileButton, PrinterButton, PngButton}, "o++o++", "Export", "1000"},
    };
    for (const auto &c : cases) {
        for (int id : c.Clicks)
            dialog.Click(id);
        // The last id clicked names the case when a check fails.
        SCOPED_TRACE(*(c.Clicks.end() - 1));
        EXPECT_EQ(dialog.State({PrinterButton, FileEdit, BrowseButton, Inches, WidthEdit, UnitLabel}),
                  c.Controls);
        EXPECT_EQ(dialog.Get<QAbstractButton>(OkButton).text(), c.Button);
        EXPECT_EQ(dialog.Get<QLineEdit>(WidthEdit).text(), c.Width);
    }

    // A host that names only the unit leaves the size to the chart.
    dialog.Click(CancelButton);
    QCnset(graph.Handle, QCP_nEXPORTUNITS, Inches - PlainSize);
    const UserDialog inInches = Open();
    EXPECT_EQ(inInches.Get<QLineEdit>(WidthEdit).text(), "4.166667");
    EXPECT_EQ(inInches.Get<QLineEdit>(HeightEdit).text(), "3.125");
    inInches.Click(PngButton);
    // PNG is measured in pixels, so the inches that the host asked for give way to the proposed
    // 1000.
    EXPECT_EQ(inInches.Get<QLineEdit>(WidthEdit).text(), "1000");
}

// Without a unit, one side below 1000 makes a metafile ten times larger.
TEST_F(ExportDialogs, ProposeTheSameSizeForEveryShape)
{
    // The longer side becomes 1000 and the other follows the window, cut to a whole number: 340 *
    // 1000 / 600 = 566.67 gives 566. A square would have no side below 1000, so it gets 999 twice.
    const struct {
        Extent Window;
        const char *Width, *Height;
    } cases[] = {{{600, 340}, "1000", "566"}, {{400, 400}, "999", "999"}, {{300, 400}, "750", "1000"}};
    for (const auto &c : cases) {
        const ShownGraph shaped{{{10, 25, 40, 15}}, c.Window};
        QClaunchexport(shaped.Handle);
        const UserDialog dialog;
        EXPECT_EQ(dialog.Get<QLineEdit>(WidthEdit).text(), c.Width);
        EXPECT_EQ(dialog.Get<QLineEdit>(HeightEdit).text(), c.Height);
    }
}

TEST_F(ExportDialogs, RefuseSizesAndMissingNames)
{
    // Each case breaks one rule only. 12 by 1 inches has both sides between 1 and 17 but is wider
    // than 10 to 1, and 101 is just more than ten times 10. No file name is given in any of them,
    // yet only the last, whose size is right, is told so: the size is checked first.
    const struct {
        int Format, Unit;
        const char *Width, *Height, *Message;
    } cases[] = {{MetafileButton, PlainSize, "x", "10", "enter a number"},
                 {MetafileButton, PlainSize, "0", "10", "between 1 and 10000"},
                 {MetafileButton, Inches, "18", "2", "between 1 and 17"},
                 {MetafileButton, Inches, "12", "1", "greater than 10 to 1"},
                 {MetafileButton, PlainSize, "10", "101", "less than 1 to 10"},
                 {MetafileButton, Millimetres, "24", "30", "between 25 and 432"},
                 {BmpButton, PlainSize, "2001", "500", "not more than 2000"},
                 {PngButton, PlainSize, "320", "240", "filename is required"}};
    const UserDialog dialog = Open();
    dialog.Click(FileButton);
    for (const auto &c : cases) {
        // The format comes first because it decides which units can be used, and the size comes
        // last because a change of unit converts the numbers in the fields.
        dialog.Click(c.Format);
        dialog.Click(c.Unit);
        dialog.Type(WidthEdit, c.Width);
        dialog.Type(HeightEdit, c.Height);
        QString message;
        // The click is handed over instead of done here, since the message box has to be answered
        // before the click can return.
        EXPECT_TRUE(AnswerBox([&] { dialog.Click(OkButton); }, "OK", &message));
        EXPECT_TRUE(message.contains(c.Message)) << message.toStdString();
        EXPECT_TRUE(dialog.IsOpen());
    }
}

// A modal dialog and one beside the program do the same.
TEST_F(ExportDialogs, ExportWhatWasChosen)
{
    // The name has no ending, and the picture is read back under exactly this name, so the export
    // may not add one. QImage knows the format from the content.
    const std::string name = folder / "chart";
    QCszset(graph.Handle, QCP_szEXPORTFILE, name.c_str());
    for (const int isModal : {0, 1}) {
        QCnset(graph.Handle, QCP_nMODALDIALOGS, isModal);
        for (const int button : {int(OkButton), int(CancelButton)}) {
            // Runs in two places: after the launch when the dialog stands beside the program, or
            // from inside the launch when it is modal. It looks for the dialog itself, as nobody
            // can hand it over in the second case.
            const auto use = [button] {
                const UserDialog dialog;
                for (int id : {PngButton, FileButton})
                    dialog.Click(id);
                dialog.Type(WidthEdit, "320");
                dialog.Type(HeightEdit, "200");
                dialog.Click(button);
                EXPECT_FALSE(dialog.IsOpen());
            };
            // A modal launch does not return before the dialog is closed. The timer has to be set
            // first, so that the dialog's own event loop runs the steps.
            if (isModal)
                QTimer::singleShot(0, use);
            EXPECT_EQ(QClaunchexport(graph.Handle), 1);
            if (!isModal)
                use();
            // After Cancel there is no file, so the image is null and its size is 0 by 0.
            const QImage picture(QString::fromStdString(name));
            EXPECT_EQ(picture.size(), button == OkButton ? QSize(320, 200) : QSize(0, 0));
            // The export at 320 by 200 must leave the chart's own size alone.
            EXPECT_EQ(graph.Chart().ImageSize.Width, 400);
            // The next round would otherwise find this file: OK would ask about replacing it, and
            // Cancel would seem to have written it.
            std::filesystem::remove(name);
            if (isModal) {
                // The launch returns 1 for both buttons, so this property is what tells them
                // apart.
                EXPECT_EQ(QCnget(graph.Handle, QCP_nDIALOGRESULT), button);
            }
        }
    }
}

// Each case: what the file is called that somebody else has named, and what becomes of the export.
TEST_F(ExportDialogs, ReplaceFilesOnlyWhenTheUserWantsIt)
{
    const std::string old = folder / "old.png";
    const auto setDialogUp = [&](const char *name) {
        // The stream is a temporary and closes at the end of the statement, so the text is on disk
        // before the dialog looks for the file. As it is no picture, a file that loads as an image
        // later must have been replaced.
        std::ofstream(old) << "kept";
        QCszset(graph.Handle, QCP_szEXPORTFILE, (folder / name).c_str());
        UserDialog dialog = Open();
        for (const int id : {PngButton, FileButton})
            dialog.Click(id);
        return dialog;
    };
    for (const char *name : {"old.png", "old.wmf"}) { // a metafile's ending follows the format
        const UserDialog dialog = setDialogUp(name);
        EXPECT_EQ(dialog.Get<QLineEdit>(FileEdit).text(), QString::fromStdString(old));
        QString question;
        // "No" has to leave both file and dialog as they were, because the same dialog is then
        // used again for "Yes".
        EXPECT_TRUE(AnswerBox([&] { dialog.Click(OkButton); }, "No", &question));
        EXPECT_TRUE(question.contains("replace")) << question.toStdString();
        EXPECT_TRUE(dialog.IsOpen());
        EXPECT_EQ(Read("old.png"), "kept");
        EXPECT_TRUE(AnswerBox([&] { dialog.Click(OkButton); }, "Yes"));
        EXPECT_FALSE(dialog.IsOpen());
        EXPECT_FALSE(QImage(QString::fromStdString(old)).isNull());
    }
    EXPECT_FALSE(std::filesystem::exists(folder / "old.wmf"));

    // The user has to choose a file that came with a stored chart, even when there is none yet.
    const ShownGraph stranger({{1, 2}}, {400, 300});
    for (const char *name : {"old.png", "new.png"}) {
        QCszset(stranger.Handle, QCP_szEXPORTFILE, (folder / name).c_str());
        HGLOBAL state = 0;
        unsigned size = 0;
        // The stored state belongs to the test, which frees it once the other chart has loaded it.
        ASSERT_EQ(QCstore(stranger.Handle, &state, &size), 1);
        ASSERT_EQ(QCload(graph.Handle, &state), 1);
        GlobalFree(state);
        // Written anew, since the loop above has put a picture there.
        std::ofstream(old) << "kept";
        const UserDialog dialog = Open();
        for (const int id : {PngButton, FileButton})
            dialog.Click(id);
        // Rejecting comes first: it leaves the export dialog open, so the second turn can click OK
        // again.
        for (const bool isChosen : {false, true}) {
            QStringList proposed;
            // Set before the click, which returns only after the file dialog has closed. If
            // something else is modal, proposed stays empty and the comparison below fails.
            QTimer::singleShot(0, [&] {
                if (auto *const files = qobject_cast<QFileDialog *>(QApplication::activeModalWidget())) {
                    proposed = files->selectedFiles();
                    files->selectFile(QString::fromStdString(folder / "mine.png"));
                    // done is protected in QFileDialog but public in QDialog, hence the cast.
                    static_cast<QDialog *>(files)->done(isChosen ? QDialog::Accepted : QDialog::Rejected);
                }
            });
            dialog.Click(OkButton);
            EXPECT_EQ(proposed, QStringList(QString::fromStdString(folder / name)));
            EXPECT_EQ(dialog.IsOpen(), !isChosen);
            EXPECT_EQ(std::filesystem::exists(folder / "mine.png"), isChosen);
        }
        EXPECT_EQ(Read("old.png"), "kept");
        EXPECT_FALSE(std::filesystem::exists(folder / "new.png"));
        // The next name begins with a rejection, after which this file must not exist.
        std::filesystem::remove(folder / "mine.png");
    }
}

TEST_F(ExportDialogs, ExportTheChosenTexts)
{
    enum {
        Selected = 1509,
        SubsetList = 1506,
        PointList = 1507,
        DataOnly = 1510,
        Table = 1516,
        Comma = 1559,
        PointsAreRows = 1520,
        SecondKind = 1527,
        ThirdKind = 1528,
        Whole = 1522
    };
    // The 1 asks for a file, and without a name for it the launch is refused with 0 and opens
    // nothing. With 0, as further down, the text goes to the clipboard and needs no name.
    EXPECT_EQ(QClaunchtextexport(graph.Handle, 1, nullptr), 0);
    EXPECT_FALSE(UserDialog().IsOpen());

    const std::string first = folder / "first", second = folder / "second";
    QClaunchtextexport(graph.Handle, 1, first.c_str());
    const UserDialog dialog;
    EXPECT_EQ(dialog.State({SubsetList, PointList, SecondKind, ThirdKind, Comma, PointsAreRows}), "oo+-+o");
    for (int id : {Selected, Table, PointsAreRows, DataOnly, Whole})
        dialog.Click(id);
    // With these choices both lists and PointsAreRows can be used and Comma no longer can, while
    // ThirdKind stays hidden.
    EXPECT_EQ(dialog.State({SubsetList, PointList, SecondKind, ThirdKind, Comma, PointsAreRows}), "+++-o+");
    // Points count from 0, so 1 and 3 are the second and fourth: 25 and 15 in the first subset, 5
    // and 45 in the second. With points as rows that makes the two lines expected below.
    dialog.Select(PointList, {1, 3});
    QClaunchtextexport(graph.Handle, 1, second.c_str()); // the same dialog, for another file
    dialog.Click(OkButton);
    EXPECT_FALSE(dialog.IsOpen());
    EXPECT_EQ(Read("second"), "25\t5\r\n15\t45\r\n");
    EXPECT_FALSE(std::filesystem::exists(first));

    QCnset(graph.Handle, QCP_nMODALDIALOGS, 1);
    QTimer::singleShot(0, [] { UserDialog().Click(DataOnly), UserDialog().Click(OkButton); });
    // Unlike the launch of the other dialog, a modal one here tells OK from Cancel by its result,
    // 1 or 0.
    EXPECT_EQ(QClaunchtextexport(graph.Handle, 0, nullptr), 1);
    // The choices made in the dialog before are not kept: the values stand one to a line again,
    // with three decimals.
    EXPECT_TRUE(QGuiApplication::clipboard()->text().startsWith("10.000\r\n25.000\r\n"));
    QTimer::singleShot(0, [] { UserDialog().Click(CancelButton); });
    EXPECT_EQ(QClaunchtextexport(graph.Handle, 0, nullptr), 0);
}

TEST_F(ExportDialogs, EndWithTheirChart)
{
    ShownGraph other({{1, 2, 3}}, {400, 300});
    QClaunchexport(other.Handle);
    QClaunchtextexport(other.Handle, 0, nullptr);
    // Two dialogs are open for the chart. This one holds on to one of them, and the new search at
    // the end shows that the other has closed as well.
    const UserDialog dialog;
    QCdestroy(other.Handle);
    EXPECT_FALSE(dialog.IsOpen());
    EXPECT_FALSE(UserDialog().IsOpen());
}
