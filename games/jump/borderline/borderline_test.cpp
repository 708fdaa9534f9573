/*
 * Tests the thread's geometry by itself and then whole games played by a simple autopilot. The
 * geometry tests draw many random stretches and check rules that must hold for each. The fixture
 * looks at the stars and buttons near the bead, picks one of three lanes and holds a finger on
 * that side of the screen. Scores, the level and the bead are then read from the running game.
 */
#include "games/jump/borderline/borderline.h"

#include "engine/base/smoothing.h"
#include "engine/physics/collider.h"
#include "games/jump/borderline/player.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::borderline {

TEST(BorderlineStretchTest, TheWalkGoesInUnitStepsAndNeverDown) {
    // Walks are random, so the rules are tried on many of them.
    for (int i = 0; i < 200; i++) {
        const std::vector<Vec2> walk = drawnWalk({3, 4}, 170);
        ASSERT_EQ(walk.size(), 50);
        EXPECT_EQ(walk.front(), Vec2(3, 4));
        for (size_t k = 1; k < walk.size(); k++) {
            EXPECT_NEAR(glm::distance(walk[k - 1], walk[k]), 1, 1e-4);
            // The small slack lets level steps pass despite rounding.
            EXPECT_GT(walk[k].y - walk[k - 1].y, -1e-4);
        }
    }
}

TEST(BorderlineStretchTest, TheCurveKeepsBothEndsAndHasAsManyPointsAsItIsSmooth) {
    const std::vector<Vec2> walk = drawnWalk({0, 0}, 90);
    // For 50 points the expected counts are 50 times the smoothness, taken as at least 1 and
    // rounded with halves going to the even number: 1.5 and 2.5 both become 2 and give 100.
    for (auto [smoothness, count] : {std::pair(0.2f, 50), {1, 50}, {1.5f, 100}, {2.5f, 100}, {4, 200}}) {
        const std::vector<Vec2> curve = MakeSmoothCurve(walk, smoothness);
        EXPECT_EQ(curve.size(), count) << smoothness;
        EXPECT_EQ(curve.front(), walk.front());
        EXPECT_LT(glm::distance(curve.back(), walk.back()), 1e-3);
    }
    // The middle of a curve drawn by three points: a quarter of each end plus half of (1, 2) makes
    // (1, 1).
    EXPECT_TRUE(same(MakeSmoothCurve({{0, 0}, {1, 2}, {2, 0}}, 1)[1], {1, 1}));
}

TEST(BorderlineStretchTest, ThingsKeepTheirDistanceAndLoopsLeaveTheThreadWhole) {
    std::set<std::string> kinds;
    // Points of the thread that must stay free after each kind. Loops, b_circle, have no entry and
    // are skipped below before at() would throw.
    const std::map<std::string, int> room{{"b_center", 20},    {"b_sides", 20},     {"b_side", 20},
                                          {"b_JIangli1", 100}, {"b_JIangli2", 100}, {"b_JIangli3", 100}};
    for (int i = 0; i < 200; i++) {
        const Stretch stretch = decorated(MakeSmoothCurve(drawnWalk({0, 0}, 90), 4));
        for (size_t k = 1; k < stretch.points.size(); k++)
            EXPECT_LT(glm::distance(stretch.points[k - 1], stretch.points[k]), 0.4f);
        // Each loop adds 49 points to the 200 of the plain curve, so one loop makes 249.
        EXPECT_EQ((stretch.points.size() - 200) % 49, 0);
        for (size_t k = 0; k < stretch.things.size(); k++) {
            const Sewn& thing = stretch.things[k];
            kinds.insert(thing.what);
            EXPECT_GE(thing.point, 20);
            if (k + 1 == stretch.things.size() || thing.what == "b_circle") continue;
            EXPECT_GT(stretch.things[k + 1].point, thing.point + room.at(thing.what)) << thing.what;
        }
    }
    // The six kinds in room and the loop: each has to turn up at least once in all the stretches.
    EXPECT_EQ(kinds.size(), 7);
}

// The way goes straight up in steps of 0.2, with a button in the middle at height 6. A pair on
// both sides forces the bead back to the middle: 4 units later there is time for that, 1.5 units
// later there isn't, and at the same height all three lanes are shut.
TEST(BorderlineStretchTest, OnlyWhatLeavesTimeToMoveIsPassable) {
    std::vector<Vec2> way;
    for (int i = 0; i < 100; i++) way.push_back({0, float(i) * 0.2f});
    const Button middle{{0, 6}, 0.36f};
    EXPECT_TRUE(passable(way, {middle}));
    EXPECT_TRUE(passable(way, {middle, {{-0.95f, 10}, 0.36f}, {{0.95f, 10}, 0.36f}}));
    EXPECT_FALSE(passable(way, {middle, {{-0.95f, 7.5f}, 0.36f}, {{0.95f, 7.5f}, 0.36f}}));
    EXPECT_FALSE(passable(way, {middle, {{-0.95f, 6}, 0.36f}, {{0.95f, 6}, 0.36f}}));
}

class BorderlineTest : public GameTest {
protected:
    Ref<Borderline_GameManager> game() { return findOne<Borderline_GameManager>(); }
    Ref<Borderline_PlayerScript> player() { return findOne<Borderline_PlayerScript>(); }
    int score() { return std::stoi(shell()->score->text); }

    // What lies on each of the three ways between these points of the thread, as seen from the bead.
    std::array<int, 3> count(const char* tag, int from, int to) {
        // from and to count points relative to the bead's PointIndex. The range stops one short of
        // the last point, because the direction needs the next one.
        std::array<int, 3> found{};
        const std::vector<Vec2>& points = game()->currentLineSegment->stretch.points;
        const int here = player()->PointIndex;
        for (int i = std::max(here + from, 0); i < std::min(here + to, int(points.size()) - 1); i++) {
            const Vec2 along = normalized(points[size_t(i) + 1] - points[size_t(i)]);
            for (auto& thing : findAll<CircleCollider>())
                for (int lane = 0; thing->object().tag == tag && lane < 3; lane++) {
                    // Lanes 0, 1 and 2 become -1, 0 and 1 times aside: on a thread going straight
                    // up, left, middle and right.
                    const Vec2 bead = points[size_t(i)] + Vec2(along.y, -along.x) * aside * float(lane - 1);
                    const float distance = glm::distance(bead, flat(thing->object().position()));
                    // A thing near several points is counted at each of them, so the result weighs
                    // how much of a lane it covers and isn't a number of things.
                    found[size_t(lane)] += distance < thing->radius + beadRadius + 0.1f;
                }
        }
        return found;
    }
    int bestSide() {
        // Looks from 6 points behind to 2 ahead in the middle lane; going back too early would run
        // the bead into the button it is passing.
        if (side != 0 && count("Respawn", -6, 2)[1] > 0) return side;  // it isn't past the button yet
        const auto stars = count("Finish", -2, 8), buttons = count("Respawn", -6, 12);
        // The middle is kept unless a side is free of buttons and either the best so far is
        // blocked or the side has more stars. If all are blocked, it stays in the middle.
        int best = 1;
        for (int lane : {0, 2})
            if (buttons[size_t(lane)] == 0 &&
                (buttons[size_t(best)] > 0 || stars[size_t(lane)] > stars[size_t(best)]))
                best = lane;
        return best - 1;
    }
    void steer(int to) {
        if (to == side) return;
        // Reads side when it is called, so the finger is lifted where it was put down, and after
        // the change the new one lands on the other half.
        auto finger = [&] { return Vec2(side < 0 ? 200 : 1720, 200); };
        if (side != 0) input.feed(FingerUp{1, finger()});
        side = to;
        if (side != 0) input.feed(FingerDown{1, finger()});
    }
    void playFor(float seconds) {
        for (int frame = 0; frame < int(seconds * 60) && shell()->running(); frame++) {
            // Decides ten times a second at 60 frames, and stops early if the game ends.
            if (frame % 6 == 0) steer(bestSide());
            runFrame(1.0 / 60, false);
        }
        // Lifts the finger, so that what follows in a test starts without a held side.
        steer(0);
    }
    int side = 0;  // that is held
};

TEST_F(BorderlineTest, GoodPlayLastsAndEachStarCountsByItsLevel) {
    for (int level : {0, 1, 2, 2}) {
        open("Borderline", level);
        playFor(60);
        EXPECT_TRUE(shell()->running()) << "level " << level;
        EXPECT_GT(score(), 0);
        // A star is worth 10, 13 or 16 by level, so any other sum would mean a wrong count.
        EXPECT_EQ(score() % (10 + 3 * level), 0);
    }
}

TEST_F(BorderlineTest, AButtonEndsTheGameAndTheNextOneGoesOnAtItsLevelWithItsBead) {
    open("Borderline", 3, true);
    game()->DropdownSkin->setSilently(2);
    tapButton("开始");
    tapButton("困难");
    playFor(20);
    const int points = score();
    ASSERT_GT(points, 0);
    // Nobody steers now, so the bead stays in the middle until a button ends the game.
    waitUntil([&] { return !shell()->running(); });
    EXPECT_FALSE(player());
    runSeconds(2);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(GameStatic::GameTrainScore, shell()->score->text);
    // Stars may still be met after points was read, so the stored score can be higher.
    EXPECT_GE(LocalPrefs::GetInt("BorderlineHighscore"), points);

    // Asks for level 3 again, yet the level and the bead picked before must come back.
    openAgain("Borderline", 3);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(shell()->level(), 2);
    EXPECT_EQ(player()->CircleSR->picture, game()->Skins[2].picture);
}

TEST_F(BorderlineTest, TwoThumbsLeanInTurnAndTheSettingsHoldTheBead) {
    open("Borderline", 0);
    auto lean = [&] { return player()->ChildBall->localPosition().x; };
    feed(FingerDown{1, {200, 200}}, 0.2);
    EXPECT_FLOAT_EQ(lean(), -0.8f);
    feed(FingerDown{2, {1720, 200}}, 0.2);
    // The finger put down last decides, so lifting the first one changes nothing, and only without
    // any finger does the bead return to 0.
    EXPECT_FLOAT_EQ(lean(), 0.8f);
    feed(FingerUp{1, {200, 200}}, 0.2);
    EXPECT_FLOAT_EQ(lean(), 0.8f);
    feed(FingerUp{2, {1720, 200}}, 0.2);
    EXPECT_FLOAT_EQ(lean(), 0);

    tapButton("BtnSetting");
    const Vec3 place = player()->object().position();
    // Opening the settings has to hold the game, so a second later the bead is at the very same
    // place.
    runSeconds(1);
    EXPECT_EQ(player()->object().position(), place);
}

TEST_F(BorderlineTest, TheHeadsetIsSteeredByGamepadAndBeginsAgain) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("BorderlineVR", 2, true);
    EXPECT_TRUE(shell()->running());
    input.feed(PadPressed{PadButton::left});
    runSeconds(0.2);
    EXPECT_FLOAT_EQ(player()->ChildBall->localPosition().x, -0.8f);
    feed(PadReleased{PadButton::left}, 0.2);
    EXPECT_FLOAT_EQ(player()->ChildBall->localPosition().x, 0);
    // Without steering the run ends by itself, and then the game has to start again with no tap
    // and at the same level.
    waitUntil([&] { return !shell()->running(); });
    waitUntil([&] { return shell()->running(); });
    EXPECT_EQ(shell()->level(), 2);
}

}  // namespace jump::borderline
