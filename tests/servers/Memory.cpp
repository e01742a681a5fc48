// Allocations that fail, one at a time: what a call was asked for happens altogether or not at all.
#include "Allocations.h"
#include "ServerChart.h"

#include <cstdint>
#include <cstring>
#include <functional>

#ifdef QC_ALLOCATIONS_CAN_FAIL

namespace {

// Lets each allocation of a call fail in turn, until it needs no more of them. The check hears what the call
// returned.
void FailEach(const std::function<int()> &call, const std::function<void(int result)> &check)
{
    constexpr int most = 100'000;
    for (int number = 0; number < most; ++number) {
        allocationsLeft = number;
        const int result = call();
        // A failure leaves -1 behind, so a count of 0 or more means that the call ended before its
        // turn came. If a call needs three allocations, numbers 0 to 2 fail one each and number 3
        // ends the loop.
        const bool isOver = allocationsLeft >= 0;
        // The check allocates too, and would otherwise meet a failure meant for the call.
        allocationsLeft = NoneFails;
        check(result);
        if (isOver || testing::Test::HasFailure())
            return;
    }
    FAIL() << "no end of it";
}

Bytes Stored(int chart)
{
    HGLOBAL block = 0;
    unsigned size = 0;
    EXPECT_EQ(QCstore(chart, &block, &size), 1);
    const auto *const first = static_cast<const unsigned char *>(GlobalLock(block));
    const Bytes state(first, first + size);
    GlobalFree(block);
    return state;
}

HGLOBAL BlockOf(const Bytes &bytes)
{
    const HGLOBAL block = GlobalAlloc(GMEM_MOVEABLE, bytes.size());
    std::memcpy(GlobalLock(block), bytes.data(), bytes.size());
    GlobalUnlock(block);
    return block;
}

TEST(ScarceMemory, LoadsAndResetsAWholeChartOrNothing)
{
    for (const int type : {QCGRAPH, QCSGRAPH, QCPGRAPH, QCPIECHART, QCSGRAPH3D}) {
        SCOPED_TRACE(type);
        const RECT place = {0, 0, 400, 300};
        const int model = QCcreate(type, 0, &place, 0, 1), chart = QCcreate(type, 0, &place, 0, 1);
        QCnset(model, QCP_nPOINTS, 9);
        QCszset(model, QCP_szMAINTITLE, "A title that is too long for the string itself");
        // The model's settings set the two states apart, so a load that stops halfway matches
        // neither.
        const Bytes wanted = Stored(model), before = Stored(chart);
        HGLOBAL source = BlockOf(wanted), plain = BlockOf(before);
        FailEach([&] { return QCload(chart, &source); },
                 [&](int result) {
                     EXPECT_TRUE(Stored(chart) == (result ? wanted : before));
                     // Failures are off by now, so this puts the old state back and the next round
                     // starts like the first.
                     QCload(chart, &plain);
                 });
        // The reset needs something to undo: it begins from the model's former state, and a failed
        // one has to leave just that.
        QCload(chart, &source);
        QCreset(model);
        const Bytes defaults = Stored(model);
        FailEach([&] { return QCreset(chart); },
                 [&](int result) {
                     if (result) // lists that follow from the settings may have had to wait
                         QCreinitialize(chart);
                     EXPECT_TRUE(Stored(chart) == (result ? defaults : wanted)) << result;
                     QCload(chart, &source);
                 });
        GlobalFree(source);
        GlobalFree(plain);
        QCdestroy(model);
        QCdestroy(chart);
    }
}

TEST(ScarceMemory, DrawsTheWholePictureOrNone)
{
    const int chart = MakeSampleChart();
    const Bytes expected = Export(chart);
    const int size[] = {500, 300};
    HGLOBAL block = 0;
    FailEach([&] { return QCcopypngtohglobal(chart, size, &block); },
             [&](int result) {
                 // A success has to be the complete file; a shorter length would be a picture cut
                 // off.
                 EXPECT_EQ(result, result ? int(expected.size()) : 0);
                 EXPECT_EQ(result > 0, block != 0);
                 GlobalFree(block);
                 // Without this, a failed round could see the handle of an earlier success.
                 block = 0;
             });
    // The failures must not have changed the chart itself either.
    EXPECT_EQ(Export(chart), expected);
    QCdestroy(chart);
}

TEST(ScarceMemory, MakesNoHalfCharts)
{
    const RECT place = {0, 0, 400, 300};
    // A failed creation returns 0, and destroying 0 has to report 0 as well; any other number has
    // to be a chart that can be destroyed.
    FailEach([&] { return QCcreate(QCGRAPH, 0, &place, 0, 1); },
             [](int chart) { EXPECT_EQ(QCdestroy(chart), chart != 0); });
    FailEach([] { return GlobalAlloc(GMEM_MOVEABLE, 100); }, [](int block) { GlobalFree(block); });
}

} // namespace

#endif
