/*
 * Plays the real scene through fed input and copied items, and checks score, levels, powers and
 * steering. One test lets a simple player dodge pigs for a long time and then run into one; the
 * others begin with openQuiet(), which holds back coins and pigs so that they alone decide what
 * appears. Waiting times are chosen around the durations in the game, so changing those can break
 * the tests.
 */
#include "games/jump/coin_scramble/coin_scramble.h"

#include "games/jump/coin_scramble/things.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::coin_scramble {

class CoinScrambleTest : public GameTest {
protected:
    CFGGameController& game() { return *findOne<CFGGameController>(); }
    Object& rabbit() { return game().player->object(); }

    void openQuiet() {  // nothing comes by itself
        open("CoinScramble");
        // enemyDelay is raised as well because LevelUp() reloads the count from it. Only a spawned
        // item reloads the other count, and none comes.
        game().itemDelayCount = game().enemyDelayCount = game().enemyDelay = 1e6f;
        // Outlasts the default start delay of one second, during which the game does not steer.
        runSeconds(1.1);
    }
    // Puts it where the rabbit stands.
    void pickUp(const std::string& name) {
        for (const CFGSpawn& one : game().items)
            if (one.spawnObject->name == name) copy(one.spawnObject, rabbit().position());
        runSeconds(0.1);
    }
    static float nearestPig(Vec3 place) {
        // With no pigs about, the answer lies far beyond the 1.6 that goal() minds.
        float nearest = 100;
        for (auto& pig : findAll<CFGEnemy>())
            nearest = std::min(nearest, length(pig->object().position() - place));
        return nearest;
    }
    // Towards the nearest thing without a pig beside it or on the way there, else away from the pigs.
    Vec3 goal() {
        const Vec3 here = rabbit().position();
        Vec3 best = here;
        // Above the worst cost of a direction, 20 + 5 * 160 = 820, so there is always somewhere to
        // go.
        float least = 1000;
        const auto consider = [&](Vec3 place, float cost) {
            // Five points on the way are checked. A thing 5 away with a pig 1.0 from one of them
            // costs 5 + 60 = 65 and loses to a clear direction at 20.
            for (float part : {0.15f, 0.3f, 0.5f, 0.75f, 1.0f})
                if (nearestPig(mix(here, place, part)) < 1.6f)
                    cost += 100 * (1.6f - nearestPig(mix(here, place, part)));
            if (cost < least) least = cost, best = place;
        };
        for (auto& thing : findAll<CFGItem>())
            consider(thing->object().position(), length(thing->object().position() - here));
        // Eight directions, two units each and kept inside the area. Their flat cost makes a clear
        // thing nearer than 20 the better choice.
        for (float angle = 0; angle < 360; angle += 45)
            consider(game().gameAreaLimits.nearest(
                         here + 2.0f * Vec3(std::sin(radians(angle)), 0, std::cos(radians(angle)))),
                     20);
        return best;
    }
};

TEST_F(CoinScrambleTest, WhoeverAvoidsThePigsRisesAndTheirBroomEndsIt) {
    open("CoinScramble");
    input.feed(FingerDown{1, {700, 500}});
    const float from = rabbit().position().x;
    runSeconds(2);
    EXPECT_LT(rabbit().position().x, from - 0.5f);  // the finger was there before it could run
    // 750 looks of 0.2 s make 150 seconds of play. The finger stays down throughout and only
    // moves.
    for (int look = 0; look < 150 * 5 && shell()->running(); look++) {
        input.feed(FingerMoved{1, pointOnScreen(goal())});
        runSeconds(0.2);
    }
    // The second half needs a living rabbit, so the test stops here if it was caught.
    ASSERT_TRUE(shell()->running()) << "level " << game().currentLevel << " score " << game().score;
    EXPECT_GE(game().currentLevel, 5);
    // Now the finger follows a pig, for a minute at most.
    for (int look = 0; look < 60 * 5 && shell()->running(); look++) {
        input.feed(FingerMoved{1, pointOnScreen(findOne<CFGEnemy>()->object().position())});
        runSeconds(0.2);
    }
    EXPECT_FALSE(shell()->running());
    const std::string points = std::to_string(int(game().score));
    runSeconds(2);
    EXPECT_EQ(GameStatic::GameTrainScore, points);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + points);
}

TEST_F(CoinScrambleTest, ScoresLeadFromLevelToLevel) {
    openQuiet();
    // Each pair is the score that ends the level and the number of pigs allowed.
    game().levels = {{200, 1}, {500, 3}, {600, 4}};
    struct Case {
        int change, level;
        float bar;
    };
    // The bar starts anew with each level: 190 / 200 = 0.95, then 200 gives 0, 350 gives 150 / 300
    // = 0.5, and 500 gives 0 again. The last level has none after it, so 5500 just fills its bar.
    for (const Case& one :
         std::vector<Case>{{190, 0, 0.95f}, {10, 1, 0}, {150, 1, 0.5f}, {150, 2, 0}, {5000, 2, 1}}) {
        game().ChangeScore(one.change);
        // Gives the shown score time to catch up, since the bar and the text follow that one.
        runSeconds(2);
        EXPECT_EQ(game().currentLevel, one.level) << game().score;
        EXPECT_NEAR(game().progressCanvas->value, one.bar, 0.01) << game().score;
        EXPECT_EQ(shell()->score->text, std::to_string(int(game().score)));
    }
    game().LevelUp();  // there is none above
    EXPECT_EQ(game().currentLevel, 2);

    // With no delay a pig may come each frame, so the limit of the third level is what stops them
    // at 4. Immortality keeps their touches from ending the round.
    game().enemyDelayCount = game().enemyDelay = 0;
    game().player->isImmortal = true;
    runSeconds(5);
    EXPECT_EQ(findAll<CFGEnemy>().size(), 4);
}

TEST_F(CoinScrambleTest, PowersLastAndEndOnce) {
    openQuiet();
    pickUp("Clover");
    pickUp("Coin");
    // A coin is worth 10, doubled by the clover.
    EXPECT_EQ(game().score, 20);
    runSeconds(6.8);
    // The first clover has run for about 7 seconds. If the second did not refill it, the doubling
    // would be over 3 seconds from here, well before the next check.
    pickUp("Clover");  // ten seconds from now
    runSeconds(9.5);
    EXPECT_EQ(game().scoreMultiplier, 2);
    runSeconds(0.6);
    EXPECT_EQ(game().scoreMultiplier, 1);
    EXPECT_FALSE(isShown("Game/Play/Page/Double"));

    pickUp("Carrot");
    pickUp("Shoe");
    // Longer than the one second that growing takes.
    runSeconds(1.2);
    EXPECT_NEAR(rabbit().localScale().x, 1.5, 0.01);
    EXPECT_NEAR(game().player->speedMultiplier, 1.7, 0.01);
    // The carrot's immortality must turn this away; the same call further down, after the powers
    // have ended, must go through.
    game().player->Die();
    EXPECT_TRUE(shell()->running());
    runSeconds(9);
    EXPECT_NEAR(rabbit().localScale().x, 1, 0.01);
    EXPECT_EQ(game().player->speedMultiplier, 1);
    game().player->Die();
    EXPECT_FALSE(shell()->running());
}

TEST_F(CoinScrambleTest, ATapOnTheTopOfACoinLeadsToItFromAllSides) {
    openQuiet();
    int points = 0;
    // The four ways cancel out, so the rabbit ends up near where it began.
    for (Vec3 way : {Vec3(3, 0, 0), Vec3(0, 0, 3), Vec3(0, 0, -3), Vec3(-3, 0, 0)}) {
        const Vec3 place = rabbit().position() + way;
        copy(game().items[0].spawnObject, place);
        runSeconds(0.6);
        // The ray through the coin's top meets the ground behind the coin, yet walking there must
        // still pick it up.
        tapAt(pointOnScreen(place + Vec3(0, 1.3f, 0)));
        runSeconds(1.5);
        EXPECT_EQ(game().score, points += 10) << "from " << way.x << ", " << way.z;
    }
}

TEST_F(CoinScrambleTest, AStickSteersToTheEdgeAndNoFurther) {
    openQuiet();
    feed(PadPlugged{true});
    feed(PadStick{false, {1, 1}}, 5);
    EXPECT_NEAR(rabbit().position().x, 6, 0.01);
    EXPECT_NEAR(rabbit().position().z, 6, 0.01);
    feed(PadStick{false, {0, -1}}, 5);
    // The stick's x is 0 now, so the target's x stays at the edge.
    EXPECT_NEAR(rabbit().position().x, 6, 0.01);
    EXPECT_NEAR(rabbit().position().z, -2, 0.01);
}

}  // namespace jump::coin_scramble
