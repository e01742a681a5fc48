// The help that the menu and the dialogs of a chart open, in the program that the user has for such files.
#include "OpenSheet.h"
#include "interaction/LiveChart.h"
#include "support/UserMenu.h"

#include <QDesktopServices>
#include <QTextBrowser>
#include <filesystem>
#include <fstream>

// Whoever sends a chart must not start a program on the computer of its reader.
TEST(Help, OfAStoredChartIsOnlyRead)
{
    // Each way launches one window and uses its help control: command 53056 in the menu, 57670 in
    // the sheet, 9 in the export and print dialogs, 1518 in the text dialog. The comma operator
    // finishes the launch before UserDialog is constructed.
    const struct {
        const char *Name;
        std::function<void(int chart)> Open;
    } ways[] = {
        {"menu", [](int chart) { SendMessageA(chart, WM_COMMAND, 53056, 0); }},
        {"sheet", [](int chart) { OpenSheet(chart).Click(57670); }},
        {"export", [](int chart) { QClaunchexport(chart), UserDialog().Click(9); }},
        {"print", [](int chart) { QClaunchprintdialog(chart, 1, nullptr), UserDialog().Click(9); }},
        {"texts", [](int chart) { QClaunchtextexport(chart, 0, nullptr), UserDialog().Click(1518); }},
    };
    const auto folder = std::filesystem::temp_directory_path() / ("help-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    const std::string stored = folder / "chart";
    for (const auto &[name, open] : ways) {
        LiveChart live(QCGRAPH, {{1, 2, 3}});
        // Returns the name of the file that the desktop was asked to open, or an empty string if
        // there was no request. The handler passes file URLs to the reader instead of starting a
        // program, and it is removed before the reader is destroyed.
        const auto opened = [&, &open = open] {
            QTextBrowser reader;
            QDesktopServices::setUrlHandler("file", &reader, "setSource");
            open(live.Handle);
            QDesktopServices::unsetUrlHandler("file");
            return reader.source().fileName().toStdString();
        };
        for (const std::string file : {"help.html", "help.desktop"}) {
            SCOPED_TRACE(name + (' ' + file));
            std::ofstream(folder / file) << "Help";
            QCszset(live.Handle, QCP_szHELPFILE, (folder / file).c_str());
            EXPECT_EQ(opened(), file);
            ASSERT_TRUE(QCsavetofile(live.Handle, stored.c_str()));
            // The path is cleared so that whatever opens next must come from the stored chart.
            QCszset(live.Handle, QCP_szHELPFILE, "");
            ASSERT_TRUE(QCloadfromfile(live.Handle, stored.c_str()));
            // Both files open above, where the host itself names them. After loading, help.html
            // still opens, but help.desktop, which a desktop could run, must give an empty name.
            EXPECT_EQ(opened(), file == "help.html" ? file : "");
        }
    }
    std::filesystem::remove_all(folder);
}

TEST(Help, IsGreyWithoutItsFile)
{
    const auto file = std::filesystem::temp_directory_path() / ("help-" + std::to_string(getpid()) + ".txt");
    std::ofstream(file) << "Help";
    for (int type : {QCGRAPH, QCSGRAPH3D}) {
        for (bool isThere : {false, true}) {
            LiveChart live(type, {{1, 2, 3}});
            QCszset(live.Handle, QCP_szHELPFILE, isThere ? file.c_str() : "missing.html");
            const std::string menu = OpenMenu(live.Handle);
            // A grey item stands in parentheses in the menu's text, so this entry must be missing
            // exactly when the file is there.
            EXPECT_EQ(menu.find("\n(Help)\n") == std::string::npos, isThere) << menu;
            // The same mark is expected of the help button in all four windows: "+" with the file,
            // "o" without it.
            const std::string expected = isThere ? "+" : "o";
            EXPECT_EQ(OpenSheet(live.Handle).State({57670}), expected);
            CloseDialogs(live.Chart());
            EXPECT_EQ((QClaunchexport(live.Handle), UserDialog().State({9})), expected);
            CloseDialogs(live.Chart());
            EXPECT_EQ((QClaunchprintdialog(live.Handle, 1, nullptr), UserDialog().State({9})), expected);
            CloseDialogs(live.Chart());
            EXPECT_EQ((QClaunchtextexport(live.Handle, 0, nullptr), UserDialog().State({1518})), expected);
        }
    }
    std::filesystem::remove(file);
}
