/*
 * Checks the rolling ball's game at three depths: the bare course generator, single things put on
 * the road, and whole runs by simulated hands. The fixture looks its objects up in the open scene,
 * so a test opens the scene first, mostly through roll(). After that meet() puts a copy in the
 * ball's way and lets just enough time pass, and the test reads score, speed, tag or place. The
 * fairness test goes through usualTime() instead, which plays many games with steer() as the
 * player.
 */
#include "engine/physics/body3d.h"
#include "games/endless_runners/curvy_path/curvy_ball.h"
#include "games/endless_runners/curvy_path/curvy_road.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"

namespace endless_runners::curvy_path {

TEST(CurvyCourseTest, NewColoursComeInTheirOrderAndLanesChange) {
    seedRandom(1);
    Course course;
    std::vector<int> before{3, 2, 1};
    int color = 3, balls = 0;
    std::optional<int> swinging;
    for (int i = 0; i < 3000; i++) {
        const Spawn made = course.next();
        if (made.kind == Spawn::Kind::slope) {
            // At i == 10 exactly ten balls must have gone by, and an earlier slope fails since i
            // is too small and balls is below 10. Later slopes are held only to the upper bound of
            // 14.
            EXPECT_TRUE(balls == 10 || i > 10);
            EXPECT_LE(balls, 14);
            EXPECT_NE(made.colors[0], color);
            // After colour 1 the slope may not bring 3, and the line above rules out 1, so 2 has
            // to follow.
            EXPECT_FALSE(color == 1 && made.colors[0] == 3);
            color = made.colors[0];
            balls = 0;
            swinging.reset();
            continue;
        }
        balls++;
        if (made.kind == Spawn::Kind::moveBall) {
            // The first swinging ball after a slope sets the colour, and those after it must keep
            // it until the next slope resets it.
            EXPECT_EQ(made.colors[0], swinging.value_or(made.colors[0]));
            swinging = made.colors[0];
            continue;
        }
        // Once a ball has swung, no row of three may come before the next slope.
        EXPECT_FALSE(swinging);
        // Compared lane by lane with the last row, even if slopes and swinging balls lay between,
        // since only rows write to before.
        for (int lane = 0; lane < 3; lane++) EXPECT_NE(made.colors[lane], before[lane]);
        before = made.colors;
    }
}

class CurvyPathTest : public GameTest {
protected:
    Ref<CurvyPath_GameManager> game() { return findOne<CurvyPath_GameManager>(); }
    CurvyPath_PlayerController& road() { return *game()->playerController; }
    CurvyPath_PlayerBallController& ball() { return *road().playerBall; }
    Vec3 place() { return ball().object().position(); }
    bool over() { return game()->GameState() == CurvyPath_GameState::GameOver; }

    // That a finger goes to push the ball so far.
    float pixelsFor(float distance) {
        // Turns the push around: the way grows with the pixels and swipeForce and shrinks with the
        // mass. The swipe test below relies on it in both directions.
        return distance * ball().get<Body3D>()->mass / (game()->swipeForce * 0.0004f);
    }

    // On the road, which is empty for the next seconds.
    void roll() {
        open("CurvyPath");
        runSeconds(1);
    }
    // Lies on the road so far ahead, and the ball rolls over it.
    Ref<Object> meet(const Ref<Model>& source, float x = 0, float ahead = 30) {
        // Height 6 is the one at which the road itself places its balls.
        Ref<Object> thing = copy(Ref<Object>(source->object()), Vec3(x, 6, place().z + ahead));
        // Lasts until the ball is 15 units past the thing. At a speed of 200 and 30 units ahead
        // that is 45 / 200 = 0.225 seconds.
        runSeconds((ahead + 15) / game()->speed);
        return thing;
    }

    // Looks at what lies nearest, and swipes to the ball of the own colour or away from another one.
    void steer(PlayingHand& hand) {
        constexpr float sight = 450, edge = -25, closeEnough = 3;
        const Vec3 me = place();
        float nearest = me.z + sight;
        std::optional<float> goal;
        for (auto& other : findAll<CurvyPath_BallController>()) {
            const Vec3 at = other->object().position();
            if (at.z < me.z || at.z > nearest) continue;
            // A nearer ball makes what was found farther away worthless. Balls at the same z keep
            // the goal, so a row is judged as a whole, in whatever order its balls are found.
            if (at.z < nearest) goal.reset();
            nearest = at.z;
            // A row needs no edge: its own colour gives the goal, and a still ball of another
            // colour sets none. Only a swinging one of another colour sends the player to the left
            // edge.
            if (other->object().tag == ball().object().tag) goal = at.x;
            else if (other->move) goal = edge;
        }
        // Within 3 units of the goal no swipe is made, so the hand does not correct itself at
        // every glance.
        if (!goal || std::abs(*goal - me.x) < closeEnough) return;
        const Vec2 from(960, 300);
        hand.stroke({from, from + Vec2(pixelsFor(*goal - me.x), 0)}, 1500);
    }
    // Seconds for which a half of such players roll.
    float usualTime(float glance, HandKind hand, float most) {
        LevelProof proof = prove({.open = [&] { open("CurvyPath"); },
                                  .play =
                                      [&](PlayingHand& hand) {
                                          while (hand.looks(glance)) steer(hand);
                                      },
                                  .stars = [&] { return over() ? std::optional(0) : std::nullopt; },
                                  .atMost = most,
                                  .hands = std::vector<HandKind>(11, std::move(hand))});
        std::ranges::sort(proof.games, {}, &LevelProof::Game::seconds);
        // With eleven games sorted by length, index 5 is the median: five are no longer and five
        // no shorter.
        return proof.games[5].seconds;
    }
};

TEST_F(CurvyPathTest, IsFairToBeginnersAndLongForGoodPlayers) {
    // The third number is the time at which a game is cut off, so the bounds stay below it. Here
    // at least six of eleven slow hands must last more than 20 of 25 seconds; the two lines below
    // ask for nearly the whole time.
    EXPECT_GT(usualTime(0.6f, {"slow", 0.6f, 40}, 25), 20);
    EXPECT_GT(usualTime(0.5f, {"late", 0.4f, 30}, 50), 49);
    EXPECT_GT(usualTime(0.1f, {"good"}, 100), 99);
}

TEST_F(CurvyPathTest, WhoeverWaitsScoresNothing) {
    open("CurvyPath");
    waitUntil([&] { return shell()->overPage->on(); });
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(CurvyPathTest, TheSettingsEndTheRunAndStopTheBall) {
    roll();
    // The ball starts with colour 3, which is balls[2], so this scores the one point that the
    // history must show at the end.
    meet(road().balls[2]);
    tapButton("BtnSetting");
    tapButton("BtnEnd");
    EXPECT_TRUE(over());
    const float z = place().z;
    waitUntil([&] { return shell()->overPage->on(); });
    // The ball may roll out a little after the end, but no more than 5 units while the page comes
    // up.
    EXPECT_NEAR(place().z, z, 5);
    EXPECT_EQ(LocalPrefs::GetInt("CurvyPathHistory"), 1);
}

TEST_F(CurvyPathTest, ScoresWithTheColourThatItHas) {
    roll();
    meet(road().balls[2]);
    EXPECT_EQ(curvyPath().score, 1);
    // Index 1 stands for colour 2, so from here on balls[1] is the right one and balls[2] the
    // wrong one.
    meet(road().ChangeTag[1]);
    runSeconds(0.5);
    EXPECT_EQ(ball().body->material->color, game()->color2);
    Ref<Object> passed = meet(road().balls[1]);
    EXPECT_EQ(curvyPath().score, 2);
    EXPECT_FALSE(passed->on());
    Ref<Object> own = meet(road().ChangeTag[1]);  // of the colour that it has
    EXPECT_TRUE(own->on());
    EXPECT_EQ(curvyPath().score, 2);

    Ref<Object> swinging = copy(Ref<Object>(road().balls[1]->object()), place() + Vec3(0, 0, 40));
    // A way of 1 keeps the ball between x = 0 and x = 1, so it is surely met. A swinging ball is
    // worth 4 points, which takes the score from 2 to 6.
    swinging->get<CurvyPath_BallController>()->swing(1);
    runSeconds(0.5);
    EXPECT_EQ(curvyPath().score, 6);

    meet(road().balls[2]);
    EXPECT_TRUE(over());
    runSeconds(2);
    EXPECT_EQ(GameStatic::GameTrainScore, "6");
}

TEST_F(CurvyPathTest, ItsNeighboursInTheRowDoNoHarm) {
    roll();
    const float z = place().z + 40;
    // Colour 3 lies as far to the right as colour 1 to the left, and the ball rolls between them.
    // Only its own may count. The lone ball at -5 further down ends the run, which shows that the
    // wrong one was within reach too.
    copy(Ref<Object>(road().balls[2]->object()), Vec3(5, 6, z));
    copy(Ref<Object>(road().balls[0]->object()), Vec3(-5, 6, z));
    runSeconds(0.6);
    EXPECT_FALSE(over());
    EXPECT_EQ(curvyPath().score, 1);
    meet(road().balls[0], -5);
    EXPECT_TRUE(over());
}

TEST_F(CurvyPathTest, EachSlopeMakesItFaster) {
    roll();
    game()->speed = 200;
    game()->limitSpeed = 300;
    // Each slope adds 5 percent: 200 becomes 210, then 220.5. From 295.49, still below the limit,
    // it goes once to 310.27, and only the next slope brings it to 300.
    for (float speed :
         {210.0f, 220.5f, 231.525f, 243.10f, 255.26f, 268.02f, 281.42f, 295.49f, 310.27f, 300.0f, 300.0f}) {
        // The slopes lie 20 and 35 units ahead. The first gives colour 1; were the second one
        // touched, the tag would be Color2. From the second round on the ball has colour 1 already
        // and must still get faster.
        for (int i = 0; i < 2; i++)
            copy(Ref<Object>(road().ChangeTag[i]->object()), place() + Vec3(0, 0, 20 + i * 15));
        // The road goes on laying balls meanwhile, and one of another colour would end the run.
        for (auto& one : findAll<CurvyPath_BallController>()) one->object().setOn(false);
        runSeconds(0.6);  // the second one lies under its hop
        EXPECT_NEAR(game()->speed, speed, 0.01f);
        EXPECT_EQ(ball().object().tag, "Color1");
    }
}

TEST_F(CurvyPathTest, SwipesPushItWithinTheRoad) {
    roll();
    auto swipe = [&](float way, int steps) {
        input.feed(FingerDown{1, {960, 300}});
        runSeconds(0.04);
        for (int i = 1; i <= steps; i++) {
            input.feed(FingerMoved{1, {960 + way * float(i) / float(steps), 300}});
            runFrame(0.02, false);
        }
        input.feed(FingerUp{1, {960 + way, 300}});
        runSeconds(0.04);
    };
    swipe(pixelsFor(10), 5);
    EXPECT_NEAR(place().x, 10, 0.5f);
    swipe(-pixelsFor(10), 5);

    // Where frames are slow the last bit comes together with the release.
    const Vec2 from(960, 300), way(pixelsFor(5), 0);
    feed(FingerDown{1, from}, 0.06);
    input.feed(FingerMoved{1, from + way});
    runFrame(0.06, false);
    // Both events arrive in one frame, so the second half of the way is lost unless the move is
    // counted before the release. Two halves of 5 units make the 10 expected below.
    input.feed(FingerMoved{1, from + way * 2.0f}, FingerUp{1, from + way * 2.0f});
    runFrame(0.06, false);
    runFrame(0.02, false);
    EXPECT_NEAR(place().x, 10, 0.5f);
    swipe(-pixelsFor(10), 5);

    swipe(400, 1);  // counts as 150 pixels
    EXPECT_NEAR(pixelsFor(place().x), 150, 5);
    // Steps of 90 pixels stay below the 150 that count at once, so the whole way pushes and the
    // ball stops at the edge of the road. The edges are not alike: 20 on the right, -25 on the
    // left.
    swipe(900, 10);
    EXPECT_NEAR(place().x, 20, 0.01f);
    swipe(-900, 10);
    EXPECT_NEAR(place().x, -25, 0.01f);
}

TEST_F(CurvyPathTest, TheGiftWaitsOnTheFirstStartPageAndOnEveryEnd) {
    for (bool first : {true, false}) {
        // The number of rounds played decides: the gift shows on the start page only while it is
        // 0.
        curvyPath().rounds = first ? 0 : 1;
        open("CurvyPath", 3, true);
        runSeconds(0.1);
        EXPECT_EQ(findOne<CurvyPath_UIManager>()->firstGift->on(), first);
    }
    open("CurvyPath");
    waitUntil([&] { return shell()->overPage->on(); });
    runSeconds(0.5);
    findOne<CurvyPath_UIManager>()->GrabDailyReward();
    runSeconds(10);
    EXPECT_GE(LocalPrefs::GetInt("CurvyPath_PELLMAR_COINS"), 20);
    EXPECT_NE(LocalPrefs::GetString("PELLMAR_NEXT_DAILY_REWARD_TIME"), "");
}

}  // namespace endless_runners::curvy_path
