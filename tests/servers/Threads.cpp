// Charts in the threads and worker processes of a server.
#include "ServerChart.h"
#include "Worker.h"
#include "platform/kernel/Turn.h"

#include <sys/resource.h>

#include <algorithm>
#include <thread>

namespace {

TEST(Threads, OneAfterTheOtherDrawTheSamePicture)
{
    const Bytes expected = DrawChart();
    ASSERT_GT(expected.size(), 1000u);
    for (int i = 0; i < 20; ++i) {
        Bytes drawn;
        std::thread([&] { drawn = DrawChart(); }).join();
        ASSERT_EQ(drawn, expected) << i;
    }
}

TEST(Threads, AllAtOnceDrawTheSamePicture)
{
    const Bytes expected = DrawChart();
    constexpr size_t threads = 8, rounds = 20;
    std::vector<size_t> same(threads);
    std::vector<std::thread> running;
    for (size_t i = 0; i < threads; ++i) {
        running.emplace_back([&, i] {
            for (size_t round = 0; round < rounds; ++round)
                same[i] += DrawChart() == expected;
        });
    }
    for (std::thread &thread : running)
        thread.join();
    EXPECT_EQ(same, std::vector<size_t>(threads, rounds));
}

// What several threads do to one chart at the same time need not make sense, but it does no harm.
TEST(Threads, MayShareAChart)
{
    const int chart = MakeSampleChart();
    std::vector<std::thread> running;
    for (int i = 0; i < 6; ++i) {
        running.emplace_back([=] {
            for (int round = 0; round < 100; ++round) {
                QCnset(chart, QCP_nAXISMETHOD, unsigned(round * 7 + i) % 20);
                QCnset(chart, QCP_nPOINTS, 2 + round % 9);
                if (i % 2)
                    Export(chart);
                else
                    QCreinitialize(chart);
            }
            if (i == 5)
                QCdestroy(chart);
        });
    }
    for (std::thread &thread : running)
        thread.join();
    EXPECT_EQ(QCnget(chart, QCP_nPOINTS), -1);
}

TEST(Workers, DrawWhileTheThreadsOfTheirParentDo)
{
    if (!ForksAmidThreads)
        GTEST_SKIP();
    const Bytes expected = DrawChart();
    std::atomic<bool> isOver = false;
    std::vector<std::thread> running;
    for (int i = 0; i < 3; ++i) {
        running.emplace_back([&] {
            while (!isOver)
                DrawChart();
        });
    }
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(InWorker([&] { return DrawChart() == expected ? 7 : 1; }), 7);
    isOver = true;
    for (std::thread &thread : running)
        thread.join();
}

TEST(Workers, NeedNoThreadsOfTheirOwn)
{
    const Bytes expected = DrawChart();
    const int result = InWorker([&] {
        // Root may start threads past every limit.
        if (setuid(65534) != 0)
            return 7;
        const rlimit none = {0, 0};
        setrlimit(RLIMIT_NPROC, &none);
        return DrawChart() == expected ? 7 : 1;
    });
    EXPECT_EQ(result, 7);
}

// Qt starts programs in threads of its own, and waits for them while a chart is at work.
TEST(Workers, MayBeStartedByAThreadThatACallWaitsFor)
{
    const Turn call;
    int result = 0;
    std::thread([&] { result = InWorker([] { return DrawChart().size() > 1000 ? 7 : 1; }); }).join();
    EXPECT_EQ(result, 7);
}

// A host may ask a thread for something while it hears of a change, and the thread may draw.
TEST(Notifications, CanWaitForAThreadThatDraws)
{
    static size_t drawn;
    drawn = 0;
    const auto answer = [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
        if (message == WM_COMMAND)
            std::thread([] { drawn = DrawChart().size(); }).join();
        return DefWindowProcA(window, message, wParam, lParam);
    };
    const WNDCLASSA host = {0, answer, "WaitingHost"};
    RegisterClassA(&host);
    const HWND parent = CreateWindowExA(0, "WaitingHost", "", WS_POPUP, 0, 0, 400, 300, 0, 0);
    ASSERT_NE(parent, 0);
    const int chart = MakeSampleChart(parent);
    QCreinitialize(chart);
    EXPECT_GT(drawn, 1000u);
    DestroyWindow(parent);
}

} // namespace
