// What other programs find on the clipboard.
#include "graph_image/ShownGraph.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QImage>
#include <QMimeData>
#include <QPixmap>
#include <thread>

namespace {

using Copy = int (*)(int chart, const int *size);

// The copy functions read width and height from two ints in a row, so the Extent is unpacked into
// an array that lives until the call returns. Their result is passed on as it is: 1 for a copy, 0
// for a refusal.
int CopyGraph(const ShownGraph &graph, Copy copy, Extent size)
{
    const int pair[] = {size.Width, size.Height};
    return copy(graph.Handle, pair);
}

} // namespace

TEST(Clipboard, HasTheFormatsThatOthersAskFor)
{
    const ShownGraph graph({{10, 25, 40, 15}}, {400, 300});
    const QString office = "application/x-openoffice-wmf;windows_formatname=\"Image WMF\"";
    const struct {
        Copy Run;
        Extent Size;
        // The lists are compared whole, so a format that is added, dropped or offered in another
        // order fails the test.
        QStringList Formats;
    } cases[] = {{QCcopymetatoclipboard, {10000, 6000}, {office, "image/x-wmf"}},
                 {QCcopybitmaptoclipboard, {320, 240}, {"image/png", "image/bmp"}},
                 {QCcopyjpegtoclipboard, {320, 240}, {"image/png", "image/bmp"}},
                 {QCcopypngtoclipboard, {2001, 400}, {"image/png"}},
                 {QCcopyoletoclipboard, {10000, 6000}, {office, "image/x-wmf", "Native", "OwnerLink"}}};
    for (const auto &c : cases) {
        ASSERT_EQ(CopyGraph(graph, c.Run, c.Size), 1);
        const QClipboard &clipboard = *QGuiApplication::clipboard();
        const QMimeData *data = clipboard.mimeData();
        QStringList formats = data->formats();
        formats.removeOne("application/x-qt-image"); // for Qt programs in the same process
        EXPECT_EQ(formats, c.Formats);
        // Without PNG data, fromData gives a null image, and the same line then demands that the
        // clipboard has no image either.
        EXPECT_EQ(clipboard.image(), QImage::fromData(data->data("image/png")));
        EXPECT_EQ(clipboard.pixmap().isNull(), !c.Formats.contains("image/png"));
        for (const QString &format : c.Formats) {
            const QByteArray bytes = data->data(format);
            // This has to come before the test for "image", as "image/x-wmf" would match that one
            // too.
            if (format.contains("wmf")) {
                EXPECT_TRUE(bytes.startsWith("\xD7\xCD\xC6\x9A")) << "the header that tells the size";
            } else if (format.startsWith("image")) {
                EXPECT_EQ(QImage::fromData(bytes).size(), QSize(c.Size.Width, c.Size.Height));
            } else {
                EXPECT_TRUE(bytes.startsWith(format == "Native" ? "\xDE\xDE\x01" : "Test"));
            }
        }
    }
}

TEST(Clipboard, KeepsWhatItHasWhenACopyFails)
{
    const ShownGraph graph({{10, 25, 40, 15}}, {400, 300});
    ASSERT_EQ(CopyGraph(graph, QCcopypngtoclipboard, {320, 240}), 1);
    const QByteArray before = QGuiApplication::clipboard()->mimeData()->data("image/png");
    EXPECT_EQ(CopyGraph(graph, QCcopymetatoclipboard, {0, 100}), 0);
    // 100 to 1001 is just beyond 1 to 10; a height of 1000 would still be within it.
    EXPECT_EQ(CopyGraph(graph, QCcopymetatoclipboard, {100, 1001}), 0);
    EXPECT_EQ(CopyGraph(graph, QCcopyoletoclipboard, {-1, -1}), 0);
    // One more than the 2000 that a bitmap may have, while the same size is copied as PNG in the
    // test above.
    EXPECT_EQ(CopyGraph(graph, QCcopybitmaptoclipboard, {2001, 400}), 0);
    EXPECT_EQ(CopyGraph(graph, QCcopypngtoclipboard, {4001, 4000}), 0);

    // The clipboard belongs to the thread of the windows.
    std::thread([] {
        const ShownGraph other({{1, 2, 3, 4}});
        // The size is the one that was copied at first, so it cannot be the reason for the 0.
        EXPECT_EQ(CopyGraph(other, QCcopypngtoclipboard, {320, 240}), 0);
    }).join();
    EXPECT_EQ(QGuiApplication::clipboard()->mimeData()->data("image/png"), before);
}
