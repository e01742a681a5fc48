// Texts of annotations and borders between axes that the user moves.
#include "interaction/LiveChart.h"
#include "qccodes.h"

#include <cmath>

namespace {

// Tests dragging with the mouse: the text of an annotation, and the border between two bands of
// axes. DragMouse plays a whole drag and gives back what its release notifies, while the parts
// about lost capture and a host that interferes send their messages one by one. The outcome is
// read from the chart itself, as the changed annotation text or the changed proportions.
constexpr LPARAM At(POINT place)
{
    return place.x | place.y << 16;
}

std::string DragMouse(LiveChart &live, POINT from, POINT to)
{
    live.Send(WM_LBUTTONDOWN, MK_LBUTTON, At(from));
    // A stop halfway, so that the drag consists of more than one move. Only the codes of the
    // release are returned; those of the press and the moves are dropped.
    live.Send(WM_MOUSEMOVE, MK_LBUTTON, At({(from.x + to.x) / 2, (from.y + to.y) / 2}));
    SendMessageA(live.Handle, WM_MOUSEMOVE, MK_LBUTTON, At(to));
    return live.Send(WM_LBUTTONUP, 0, At(to));
}

} // namespace

TEST(Drags, MoveTheTextOfAPointer)
{
    // A moved text has the form prefix, x, bar, y, bar, words, such as "|H4|40|Peak". A place that
    // the text already had, like 2 and 20 in the second case, is replaced.
    const struct {
        const char *Text, *Prefix, *Words;
    } cases[] = {{"Peak", "|H", "|Peak"}, {"|H2|20|Peak", "|H", "|Peak"}, {"|mPeak", "|V", "|Peak"}};
    for (const int type : {QCGRAPH, QCSGRAPH}) {
        for (const auto &c : cases) {
            SCOPED_TRACE(c.Text);
            LiveChart live(type, {{10, 20, 30, 40, 50}}, {{1, 2, 3, 4, 5}});
            const double x = 2, y = 20;
            const unsigned pointer = 37, hotSpot = 1;
            QCvset(live.Handle, QCP_daGRAPHANNOTX, &x, 1);
            QCvset(live.Handle, QCP_daGRAPHANNOTY, &y, 1);
            QCvset(live.Handle, QCP_naGRAPHANNOTTYPE, &pointer, 1);
            QCvset(live.Handle, QCP_szaGRAPHANNOTTEXT, c.Text, 1);
            QCvset(live.Handle, QCP_naGRAPHANNOTHOTSPOT, &hotSpot, 1);
            live.Set(
                {{QCP_nSHOWANNOTATIONS, 1}, {QCP_nCLICKCLEARSHIT, 1}, {QCP_nGRAPHANNOTATIONHOTSPOTS, 1}});
            const auto spots = live.HotSpots(DataSpots, HotSpotGraphAnnotation);
            ASSERT_FALSE(spots.empty());
            const POINT text = {(spots[0].left + spots[0].right) / 2, (spots[0].top + spots[0].bottom) / 2};

            // To the place of the last but one value
            const BaseGrph &chart = live.Chart();
            GraphPlace target = {0, 0, 0, 4, 40};
            ASSERT_TRUE(chart.ValueToPixel(target, AxisSide::Left, false));
            EXPECT_EQ(DragMouse(live, text, {target.X, target.Y}), "F96");
            const std::string moved = chart.GraphAnnotationTexts.GetAt(0);
            EXPECT_EQ(moved.substr(0, 2), c.Prefix);
            EXPECT_EQ(moved.substr(moved.rfind('|')), c.Words);
            double toX = 0, toY = 0;
            // Skips the two characters of the prefix; the numbers are near 4 and 40 only, as the
            // mouse moves in whole pixels.
            ASSERT_EQ(sscanf(moved.c_str() + 2, "%lf|%lf", &toX, &toY), 2) << moved;
            EXPECT_NEAR(toX, 4, 0.1);
            EXPECT_NEAR(toY, 40, 1);

            // Read again, because the text now lies elsewhere. The drags below start two pixels
            // inside its corner.
            const HotSpot spot = live.HotSpots(DataSpots, HotSpotGraphAnnotation)[0];
            live.Send(WM_LBUTTONDOWN, MK_LBUTTON, At({spot.left + 2, spot.top + 2}));
            SendMessageA(live.Handle, WM_MOUSEMOVE, MK_LBUTTON, At(text));
            // The text follows the mouse during the drag already, so losing the capture has to put
            // the former one back.
            EXPECT_NE(chart.GraphAnnotationTexts.GetAt(0), moved);
            SendMessageA(live.Handle, WM_CAPTURECHANGED, 0, live.Parent);
            EXPECT_EQ(chart.GraphAnnotationTexts.GetAt(0), moved) << "the mouse was lost";

            for (const bool goesOn : {false, true}) {
                // The round before ends with "News", so the moved text is put back, and the Set
                // brings its hot spot back to spot.
                QCvset(live.Handle, QCP_szaGRAPHANNOTTEXT, moved.c_str(), 1);
                live.Set({});
                live.Send(WM_LBUTTONDOWN, MK_LBUTTON, At({spot.left + 2, spot.top + 2}));
                SendMessageA(live.Handle, WM_MOUSEMOVE, MK_LBUTTON, At(text));
                // The host writes while the drag is under way. A further move covers its text for
                // the moment, but giving up the drag must bring back "News" and not the text from
                // before the drag.
                QCvset(live.Handle, QCP_szaGRAPHANNOTTEXT, "News", 1);
                if (goesOn)
                    SendMessageA(live.Handle, WM_MOUSEMOVE, MK_LBUTTON, At({text.x + 9, text.y}));
                EXPECT_EQ(chart.GraphAnnotationTexts.GetAt(0) == "News", !goesOn);
                SendMessageA(live.Handle, WM_CAPTURECHANGED, 0, live.Parent);
                EXPECT_EQ(chart.GraphAnnotationTexts.GetAt(0), "News") << "of the host, meanwhile";
            }
        }
    }
}

TEST(Drags, MoveTheBorderBetweenAxes)
{
    // Both bands start at 0.5. Dragging up by half of the upper band leaves 0.25. A share of 0.01
    // is too little to move anything or to notify, and 0.95 would leave 0.025 but is stopped near
    // 0.13.
    const struct {
        double Share; // of the upper band; below 0 down into the lower one
        float Upper;
        const char *Told;
    } cases[] = {{0.5, 0.25f, "F8A"}, {-0.5, 0.75f, "F8A"}, {0.01, 0.5f, ""}, {0.95, 0.13f, "F8A"}};
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Share);
        LiveChart live(QCGRAPH, {{10, 20, 30}, {1, 2, 3}});
        const unsigned each[] = {1, 1};
        const float halves[] = {0.5, 0.5};
        QCvset(live.Handle, QCP_naAXISSUBSETS, each, 2);
        QCvset(live.Handle, QCP_faAXISPROPORTIONS, halves, 2);
        live.Set({{QCP_nDRAGAXISSEPARATORS, 1}});
        const BaseGrph &chart = live.Chart();
        // A copy, as the drag changes the frames of the chart.
        const RECT upper = chart.AxisFrameRect[0];
        const POINT border = {(upper.left + upper.right) / 2, upper.bottom};
        const int distance = int(std::lround(c.Share * (upper.bottom - upper.top)));
        EXPECT_EQ(DragMouse(live, border, {border.x, border.y - distance}), c.Told);
        EXPECT_NEAR(chart.AxisProportions[0], c.Upper, 0.02);
        // What one band loses the other one gains.
        EXPECT_NEAR(chart.AxisProportions[0] + chart.AxisProportions[1], 1, 1e-5);
    }
}
