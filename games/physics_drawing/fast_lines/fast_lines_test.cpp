/*
 * Plays whole rounds as a child would, through buttons and traced strokes, and looks at the pen,
 * at a vehicle that gets stuck and at the picture. Two small levels made by hand serve most tests;
 * the first test takes its level and its winning strokes from the game's own data.
 */
#include "engine/physics/search.h"
#include "engine/ui/text.h"
#include "games/physics_drawing/fast_lines/pen.h"
#include "games/physics_drawing/fast_lines/test_lines.h"

namespace physics_drawing::fast_lines {
namespace {

// The ledge's top is at -3.25 + 0.3 = -2.95, so the goal's middle is 0.95 above it.
const Level plainSlope{.rider = {-5, 1},
                       .goal = {4, -2},
                       .ledges = {{4, -3.25f, 3, 0.6f}},
                       .ways = {{{-6.3f, 0.5f}, {2.7f, -2.5f}}}};
// The road runs from -10 to 30 with its top at -1.4. The block's left face is at 4.5, before the
// goal, so the truck can't arrive.
const Level wall{.truck = true,
                 .rider = {0, -0.55f},
                 .goal = {20, 0},
                 .ledges = {{10, -1.7f, 40, 0.6f}, {5, 1, 1, 5}},
                 .ways = {{{5, 0}, {8, 0}}}};

class FastLinesTest : public LinesTest {
protected:
    // Counted from 0: the button "2" stores 1.
    int stored() { return LocalPrefs::GetInt("FastLinesGameMode"); }
    int strokes() { return findObject("Lines")->childCount(); }
    void drawFirst() {
        for (const auto& way : game()->Levels->at(size_t(stored())).ways) {
            traceInWorld(way, 0.1f);
            letGo();
        }
    }
};

TEST_F(FastLinesTest, AChildChoosesALevelLosesWinsAndPlaysItAgain) {
    open("FastLines", 3, true);
    tapButton("开始");
    runSeconds(1);
    tapButton("2");
    runSeconds(1);
    EXPECT_EQ(stored(), 1);
    tapButton("出发");  // without a track
    // Opens and closes the menu while the lost level waits to begin anew; that wait must outlive
    // the rest.
    tapButton("BtnSetting");
    tapButton("继续");
    runSeconds(5);
    ASSERT_TRUE(shell()->running()) << "it begins anew by itself, without the menu";

    drawFirst();
    tapButton("出发");
    waitUntil([&] { return game()->isOver; });
    runSeconds(2);
    EXPECT_TRUE(canRead("用时（秒）：" + shell()->time->text));
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
    tapButton("再玩一次");
    runSeconds(0.5);
    EXPECT_EQ(stored(), 1);
    EXPECT_NEAR(findObject("Ball")->position().x, game()->Levels->at(1).rider.x, 0.01f);
}

TEST_F(FastLinesTest, TracksBeginNeitherOnAButtonNorOnTheVehicle) {
    play(wall);
    for (const char* part : {"Truck", "Wheel"}) tapAt(pointOnScreen(findObject(part)->position()));
    tapButton("BtnSetting");
    tapButton("继续");
    EXPECT_EQ(strokes(), 0);

    const auto pen = findOne<FastLinesLineFactory>();
    // The way of 8 units is too long for 20 points, so the pen ends the stroke while the finger is
    // still down, and no second one may follow.
    pen->maxPoints = 20;
    traceInWorld({{0, 2}, {8, 2}}, 0.2f);
    EXPECT_EQ(strokes(), 1);
    const Ref<Object> line = findObject("Line");
    EXPECT_EQ(line->get<DrawnStroke>()->points.size(), 20u);
    EXPECT_FLOAT_EQ(line->get<EdgeCollider>()->radius, line->get<Line>()->width / 2);
    // Asked before the finger lifts: in the mode set at first, a track is solid while it grows.
    EXPECT_TRUE(colliderAt({1, 2}));
    letGo();
    pen->lineEnableMode = LineEnableMode::ON_RELASE;
    traceInWorld({{0, 3}, {2, 3}}, 0.2f);
    EXPECT_FALSE(colliderAt({1, 3}));
    letGo();
    EXPECT_TRUE(colliderAt({1, 3}));
}

TEST_F(FastLinesTest, AVehicleStuckForThreeSecondsBeginsAnewUnlessItHasArrived) {
    play(wall);
    waitUntil([&] { return findObject("Truck")->position().x > 3; });
    // Just short of the three seconds, counted from before the truck touches the block.
    runSeconds(2.8);
    EXPECT_FALSE(game()->isLost);
    waitUntil([&] { return game()->isLost; });
    // Longer than the 0.7 seconds between the loss and the new beginning.
    runSeconds(1.5);
    EXPECT_FALSE(game()->isLost);
    EXPECT_TRUE(shell()->running());

    Level arrived = wall;
    // Before the block at 4.5, so the truck arrives first and may then stand still for longer than
    // three seconds.
    arrived.goal = {4, 0};
    play(arrived);
    waitUntil([&] { return game()->isOver; });
    runSeconds(8);
    EXPECT_TRUE(game()->isOver);
    EXPECT_FALSE(game()->isLost);
}

TEST_F(FastLinesTest, TheEyesStayApart) {
    Level many = wall;  // a tint for each
    for (float x = -2; x < 8; x += 2) many.ledges.push_back({x, 3, 1, 0.6f});
    for (const char* scene : {"FoodRescue", "CyclingDiary"})
        for (const Level& level : {plainSlope, many}) {
            play(level, scene);
            traceInWorld({{-1, 2}, {6, 0}}, 0.2f);
            letGo();
            EXPECT_TRUE(eyesApart()) << scene;
        }
}

}  // namespace
}  // namespace physics_drawing::fast_lines
