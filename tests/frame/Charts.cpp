// Handles of charts, and charts that are destroyed while one of their operations runs.
#include "frame/Charts.h"
#include "platform/gdi/Pictures.h"

#include <gtest/gtest.h>

#include <functional>
#include <set>

namespace {

// Creates and destroys charts through the exported functions and checks what these return for
// good, unknown and vanished handles. Two classes derived from RBaseEnt play a host that
// interferes from inside a running call: one destroys its chart or throws, the other asks for a
// nested build. Handles are counted from 1 over all charts of the process, so a test has to give
// back what it made, or the numbers expected by the next one are wrong.
const RECT Place = {0, 0, 400, 300};

int NewChart(int typeOrHandle)
{
    return QCcreate(typeOrHandle, 0, &Place, 0, 1);
}

TEST(Charts, TakeTheLowestFreeHandle)
{
    const int first = NewChart(QCGRAPH), second = NewChart(QCPIECHART);
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 2);
    EXPECT_EQ(QCdestroy(first), 1);
    // The handle is unknown by now, which is reported with 0 and does no harm to the second chart.
    EXPECT_EQ(QCdestroy(first), 0);
    EXPECT_EQ(NewChart(QCSGRAPH3D), 1);
    // A handle in place of a type keeps the chart and gives it a new handle.
    FindChart(2)->MainTitle = "kept";
    // 1 is taken by the 3-D chart and 2 becomes free as the chart gives it up, so the lowest free
    // handle is 2 again.
    EXPECT_EQ(NewChart(2), 2);
    EXPECT_EQ(FindChart(2)->MainTitle, "kept");
    EXPECT_EQ(QCdestroy(1) + QCdestroy(2), 2);
}

TEST(Charts, HaveNoHandleThatIsAType)
{
    // QCcreate takes a type or a handle in the same argument. A handle equal to a type would make
    // that call ambiguous, so such numbers have to be skipped.
    std::set<int> handles;
    for (int i = 0; i < 320; ++i)
        handles.insert(NewChart(QCPIECHART));
    EXPECT_EQ(handles.size(), 320u);
    for (int type : {QCGRAPH, QCPIECHART, QCSGRAPH, QCPGRAPH, QCSGRAPH3D})
        EXPECT_FALSE(handles.contains(type)) << type;
    for (int handle : handles)
        QCdestroy(handle);
}

TEST(Charts, RefuseWhatCannotBeMade)
{
    EXPECT_EQ(NewChart(301), 0);
    EXPECT_EQ(QCcreate(QCGRAPH, 0, nullptr, 0, 1), 0);
    EXPECT_EQ(QCcreate(QCGRAPH, 0, &Place, 0, 0), 0);
    EXPECT_EQ(QCreset(77), 0);
    // This function reports an unknown handle with -1, where the others here return 0.
    EXPECT_EQ(QClaunchcustomize(77), -1);
    EXPECT_TRUE(ChartHandles().empty());
}

// Stands for a host that reacts to a notification while the chart reinitialises itself.
class NotifyingChart : public RBaseEnt {
public:
    // The counter belongs to the test and has to outlive the chart, whose destructor still writes
    // to it.
    NotifyingChart(int &livingCharts, std::function<void()> hostReaction)
        : living(livingCharts), react(std::move(hostReaction))
    {
        ++living;
    }
    ~NotifyingChart() override { --living; }
    bool Reinitialize() override
    {
        // Has to be made before the host reacts. It stands for the running call, for whose length
        // the object is kept, so the write to MainTitle after QCdestroy still meets a living
        // object. Alive then tells the caller what has happened.
        const ChartCall call(*this);
        react();
        MainTitle = "touched after the notification";
        return call.Alive();
    }

private:
    int &living;
    std::function<void()> react;
};

TEST(Charts, OutliveTheirOwnDestruction)
{
    int living = 0, handle = 0;
    // Takes handle by reference, because its value is known only after the chart with this
    // reaction has been registered. Inside the call the handle is already dead, while the object
    // still counts as living.
    const auto destroy = [&] {
        EXPECT_EQ(QCdestroy(handle), 1);
        EXPECT_EQ(FindChart(handle), nullptr);
        EXPECT_EQ(QCreinitialize(handle), 0);
        EXPECT_EQ(living, 1);
    };
    handle = RegisterChart(ChartOwner(new NotifyingChart(living, destroy)), {});
    ASSERT_NE(handle, 0);
    EXPECT_EQ(QCreinitialize(handle), 0);
    EXPECT_EQ(living, 0);
}

// A host that asks for another size in the middle of a build.
class SizedChart : public RBaseEnt {
public:
    bool ResetImage(ImageAction, Extent size) override
    {
        if (size.Width == 50)
            return false; // the nested build
        // Asks for 50 by 50 during the build of 400 by 300. The nested call comes back into this
        // method and ends at the check above, which also stops the recursion.
        QCresetimageEx(Handle, 50, 50, 0, 0);
        // Read after the nested call, which must have put the outer width of 400 back.
        WidthAfterwards = TargetImageSize.Width;
        return true;
    }
    int Handle = 0, WidthAfterwards = 0;
};

TEST(Charts, KeepTheSizeOfABuildToItsEnd)
{
    SizedChart *const chart = new SizedChart;
    const int handle = chart->Handle = RegisterChart(ChartOwner(chart), {});
    EXPECT_EQ(QCresetimageEx(handle, 400, 300, 0, 0), 1);
    EXPECT_EQ(chart->WidthAfterwards, 400);
    EXPECT_EQ(chart->TargetImageSize.Width, 0);
    QCdestroy(handle);
}

TEST(Charts, LetNoExceptionOut)
{
    int living = 0;
    const auto fail = [] { throw std::bad_alloc(); };
    const int handle = RegisterChart(ChartOwner(new NotifyingChart(living, fail)), {});
    // The exception ends as a plain 0. The chart keeps its handle and is destroyed in the usual
    // way afterwards.
    EXPECT_EQ(QCreinitialize(handle), 0);
    EXPECT_EQ(QCdestroy(handle), 1);
    EXPECT_EQ(living, 0);
}

TEST(Charts, HandOutHotSpotsInPixels)
{
    const int handle = NewChart(QCGRAPH);
    RBaseEnt &chart = *FindChart(handle);
    chart.ImageSize = {500, 400};
    const HRGN region = CreatePolygonRgn(std::vector<POINT>{{0, 0}, {10, 0}, {10, 10}});
    // Rectangles are kept in 5000ths of the picture: 1000 of 5000 in a width of 500 is pixel 100,
    // and 500 of 5000 in a height of 400 is pixel 40.
    chart.HotSpotLists[DataSpots].Add({1000, 500, 2000, 1000, 5, 1, 2});
    chart.HotSpotLists[DataSpots].Add(RegionHotSpot(region, 5, 3, 4));

    HotSpot spot = {};
    // Index -1 asks for the number of spots and needs no place for a result.
    EXPECT_EQ(QCgethotspotdata(handle, 2, -1, nullptr), 2);
    EXPECT_EQ(QCgethotspotdata(handle, 2, 0, &spot), 1);
    EXPECT_EQ(spot.left, 100);
    EXPECT_EQ(spot.top, 40);
    EXPECT_EQ(spot.right, 200);
    EXPECT_EQ(spot.bottom, 80);
    EXPECT_EQ(QCgethotspotdata(handle, 2, 1, &spot), 1);
    // A region spot carries its region handle in left, so this value must come through without
    // being scaled.
    EXPECT_EQ(spot.left, region);
    EXPECT_TRUE(IsRegionHotSpot(spot));
    EXPECT_EQ(QCgethotspotdata(handle, 2, 2, &spot), 0);
    EXPECT_EQ(QCgethotspotdata(handle, 5, 0, &spot), 0);
    QCdestroy(handle);
    EXPECT_FALSE(PtInRegion(region, 5, 5)); // went with the chart
}

} // namespace
