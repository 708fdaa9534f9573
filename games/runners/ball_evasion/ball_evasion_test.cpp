/*
 * Checks the tunnel's geometry and the pace by themselves, then plays whole rounds in the real
 * scenes. The fixture steers by reading the tunnel: wayToTurn() measures how far the next turn is,
 * and play() taps there with a chosen error. The scene tests cover climbing, crashing, restarting,
 * the gamepad, collecting coins and buying balls.
 */
#include "games/runners/ball_evasion/ball_evasion.h"

#include <map>
#include <set>

#include "games/kit/game_test.h"
#include "games/kit/glasses.h"
#include "games/kit/name_has.h"
#include "games/kit/test_play.h"

namespace runners::ball_evasion {
namespace {

TEST(TunnelTest, WallsJoinAndTheBallAlwaysFitsBetweenThem) {
    const auto ends = [](const Bar& bar, bool leansRight) {
        // A bar's middle lies halfway between its ends, so half its length along its own lean
        // leads to the upper end, and the same way back to the lower one.
        const Vec2 half = (leansRight ? upRight : upLeft) * bar.length / 2.0f;
        return std::pair(bar.middle - half, bar.middle + half);
    };
    std::set<int> widths;
    for (int seed = 0; seed < 50; seed++) {
        seedRandom(seed);
        Tunnel tunnel({200, 230, 260});
        for (int i = 0; i < 300; i++) tunnel.grow();
        const auto& pairs = tunnel.pairs();
        EXPECT_EQ(pairs[0].right.kind, 2);
        EXPECT_EQ(pairs[0].left.kind, 2);
        for (size_t i = 0; i < pairs.size(); i++) {
            EXPECT_EQ(pairs[i].leansRight, i % 2 == 0);
            EXPECT_GT(pairs[i].width, 15);
            EXPECT_LT(pairs[i].width, 73);
            // Widths are gathered by tens, 38 counting as 3. The check at the end wants each group
            // from 1 to 7, so the draws must use the whole range and not just stay within it.
            widths.insert(int(pairs[i].width) / 10);
            if (i == 0) continue;
            for (auto wall : {&BarPair::right, &BarPair::left}) {
                // The upper end of a bar has to meet the lower end of the next one on the same
                // side; the small tolerance is for float rounding.
                const Vec2 gap = ends(pairs[i - 1].*wall, pairs[i - 1].leansRight).second -
                                 ends(pairs[i].*wall, pairs[i].leansRight).first;
                EXPECT_LT(glm::length(gap), 0.05f);
            }
        }
    }
    EXPECT_EQ(widths, (std::set{1, 2, 3, 4, 5, 6, 7}));
}

TEST(PaceTest, LevelsComeEverMoreSlowlyAndARestartKeepsTheSpeed) {
    Pace pace(0.8f);
    std::map<int, int> begins;  // the step in which a level came
    for (int step = 1; step <= 60 * 60; step++) {
        const int points = pace.step();
        // try_emplace leaves an existing entry alone, so the first step of each level is what
        // stays.
        begins.try_emplace(pace.level, step);
        EXPECT_EQ(points, int(std::sqrt(float(pace.level)))) << pace.level;
    }
    // A level can begin only on a whole step, so each one may add up to a sixtieth of delay: level
    // 10 may be 10 steps off, about 0.17 s.
    for (auto [level, seconds] : {std::pair(2, 0.02f), {3, 0.11f}, {4, 0.29f}, {10, 3.81f}, {20, 22.98f}})
        EXPECT_NEAR(float(begins[level]) / 60, seconds, float(level) / 60) << level;
    const float reached = pace.speed;
    EXPECT_NEAR(reached, 0.88f, 0.02f);
    pace.restart();
    EXPECT_EQ(pace.level, 1);
    EXPECT_EQ(pace.speed, reached);
}

class BallEvasionTest : public GameTest {
protected:
    Ref<BallEvasionGameManager> game() { return findOne<BallEvasionGameManager>(); }
    void tap() { tapAt({960, 300}); }
    float climbed() { return game()->ball().position().y; }
    // How far the ball may roll on before it turns in the middle of the next way.
    float wayToTurn() {
        // Walls that lean against the ball's way lie straight across it. The first one whose span
        // the ball's path meets, with 5 to spare, is the wall ahead; half the way's width is taken
        // off to turn in the middle. A wall 60 ahead in a way 40 wide leaves 40 to roll.
        const Vec2 ball = flat(game()->ball().position());
        const bool right = game()->goesRight();
        const Vec2 way = right ? upRight : upLeft, across = right ? upLeft : upRight;
        for (const BarPair& pair : game()->tunnel().pairs()) {
            const Bar& wall = right ? pair.right : pair.left;
            const Vec2 ahead = wall.middle - ball;
            if (pair.leansRight != right && std::abs(glm::dot(ahead, across)) <= wall.length / 2 + 5)
                return glm::dot(ahead, way) - pair.width / 2;
        }
        return 1;
    }
    void start(const std::string& scene) {
        // Afterwards the round is on, but the ball still waits for its first tap.
        open(scene, 3, true);
        tapButton("开始");
        runSeconds(0.5);
    }
    // Taps where the next way begins, up to so many seconds too early or too late.
    void play(double seconds, float misses) {
        float miss = 0;
        for (double end = sceneTime() + seconds; sceneTime() < end && game()->running();) {
            // miss is in seconds, and 110 units a second is about the ball's speed at a moveSpeed
            // of 1.3: 1.3 * 60 along both x and y. A miss of 0.03 taps 3.3 units early, a negative
            // one taps late.
            if (wayToTurn() <= miss * 110) {
                input.feed(FingerDown{1, {960, 300}});
                input.feed(FingerUp{1, {960, 300}});
                // A new error is drawn after each tap, so early and late turns mix.
                miss = randomFloat(-misses, misses);
            }
            runFrame(1.0 / 60, false);
        }
    }
};

TEST_F(BallEvasionTest, WhoeverTurnsInTimeClimbsAndAWallEndsIt) {
    for (const char* scene : {"BallEvasion", "RavodOzozevavo", "VuredAze"}) {
        start(scene);
        // Without a tap the ball must stay where it is, however long the round has been open.
        runSeconds(3);
        EXPECT_EQ(climbed(), 0);
        tap();
        play(60, 0.03f);
        ASSERT_TRUE(game()->running()) << scene << climbed();
        // At 1.3 a step the ball climbs 78 a second, or 4680 in a minute, before any speed is
        // gained.
        EXPECT_GT(climbed(), 4600);
        if (behindGlasses()) EXPECT_TRUE(eyesApart()) << scene;

        // Nobody taps any more, so the ball rolls straight into a wall.
        waitUntil([&] { return !game()->running(); });
        const std::string score = shell()->score->text;
        runSeconds(1);
        EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
        EXPECT_EQ(shell()->overBest->text, "历史最佳: " + score);
        EXPECT_EQ(LocalPrefs::GetInt(std::string(scene) + "HighScore"), std::stoi(score));
        EXPECT_EQ(GameStatic::GameTrainScore, "0");

        tapButton("再玩一次");
        runSeconds(1);
        EXPECT_EQ(climbed(), 0);
        EXPECT_EQ(shell()->score->text, "0");
        tap();
        runSeconds(0.9);
        // At 1.3 a step, 0.9 s gives a climb of about 70. Passing 72 needs the speed gained in the
        // round before, which a restart keeps.
        EXPECT_GT(climbed(), 72) << "no faster than at the first start";
    }
}

TEST_F(BallEvasionTest, AGamepadPlaysToo) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    start("BallEvasion");
    tapPad(PadButton::south);
    runSeconds(0.5);
    EXPECT_GT(climbed(), 10);
    tapPad(PadButton::south);
    EXPECT_FALSE(game()->goesRight());
}

TEST_F(BallEvasionTest, DropsBuyBallsAndEachSetHasItsOwn) {
    // The half coin shows that the purse keeps decimals when whole coins are added.
    LocalPrefs::SetFloat("BallEvasionDropsCollected", 4.5f);
    start("BallEvasion");
    // Opening the scene is enough to store the free ball, since the manager's created() asks for
    // the shop.
    EXPECT_EQ(LocalPrefs::GetString("BallEvasionUnlockedPlayerInfos"), "0");
    tap();
    int drops = 0;
    for (auto& drop : findAll<BallEvasionCoin>()) {
        const Vec3 place = drop->object().position();
        const int number = drop->object().parent()->get<BallEvasionGun>()->number;
        // The number leads to the pair as long as no lower pair has been removed.
        const BarPair& pair = game()->tunnel().pairs().at(number / 2);
        const auto aside = [&](const Bar& bar) {
            return glm::dot(flat(place) - bar.middle, pair.leansRight ? upLeft : upRight);
        };
        // The distances to the two walls have opposite signs just when the coin hangs between
        // them.
        EXPECT_LT(aside(pair.left) * aside(pair.right), 0) << "it hangs outside";
        game()->ball().setPosition(place);
        runSeconds(0.05);
        ASSERT_TRUE(game()->running()) << "it hangs in a wall";
        EXPECT_FALSE(drop->object().on());
        EXPECT_EQ(drop->object().parent()->name, "Map") << "or it would go with its wall";
        drops++;
    }
    EXPECT_GT(drops, 2);
    EXPECT_EQ(LocalPrefs::GetFloat("BallEvasionDropsCollected"), 4.5f + float(drops));
    // A known sum makes the price visible: 5.5 before buying and 0.5 after it means 5 coins.
    LocalPrefs::SetFloat("BallEvasionDropsCollected", 5.5f);

    game()->ball().setPosition(Vec3(0));
    tapButton("BtnSetting");
    tapButton("BtnHome");
    runSeconds(0.5);
    tapButton("BtnShop");
    EXPECT_EQ(textAt("Balls/Game/Shop/Coins"), "5.5");
    tapButton("BtnAfter");
    runSeconds(0.5);
    tapButton("BtnBuy");
    EXPECT_EQ(textAt("Balls/Game/Shop/Coins"), "0.5");
    EXPECT_EQ(LocalPrefs::GetString("BallEvasionUnlockedPlayerInfos"), "0;1");
    tapButton("BtnHome");
    tapButton("开始");
    EXPECT_TRUE(nameHas(game()->ball(), "PlayerHedgehog"));

    // The ball bought in the first scene must not show up here, because the keys carry the scene's
    // name.
    start("VuredAze");
    EXPECT_TRUE(nameHas(game()->ball(), "PlayerPangolin"));
}

}  // namespace
}  // namespace runners::ball_evasion
