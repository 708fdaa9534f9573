/*
 * Plays the shooter by its buttons in simulated time. Some tests clear the road and set one item
 * before the knight, so that score and charges can be worked out exactly; another steers through
 * minutes of random items. Both rely on helpers that find the nearest item ahead and read the
 * knight's position from the running scene.
 */
#include "games/vision/three_lane_shooter/three_lane_shooter.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::three_lane_shooter {
namespace {
using Kind = AIProduct::ItemState;

class ThreeLanesTest : public GameTest {
protected:
    void play() {
        open("ThreeLanes");
        ASSERT_FALSE(shell()->running());
        tapButton("开始");
    }
    // Ending the round's timer stops new items while the game itself runs on. The one that came at
    // the start is switched off by hand.
    void playOnEmptyRoad(int score, int charges) {
        play();
        game()->round.end();
        for (auto& item : findAll<AIProduct>()) item->object().setOn(false);
        game()->setScore(score);
        game()->setWeapon(charges);
    }
    Ref<AIGameManager> game() { return findOne<AIGameManager>(); }
    Vec3 knight() { return game()->player->object().position(); }
    void press(const char* button) { tapOn(*findObject(button)); }
    // spawn() picks kind and lane at random, so both are overwritten here, and the item stands in
    // the knight's own lane.
    Ref<AIProduct> ahead(Kind kind, float distance) {
        auto item = game()->spawn();
        item->become(kind);
        item->object().setPosition(knight() + Vec3(distance, 0, 0));
        return item;
    }
    // Items more than one unit behind the knight no longer count, and the result is empty when
    // nothing is left ahead.
    Ref<AIProduct> next() {
        Ref<AIProduct> nearest;
        for (auto& item : findAll<AIProduct>()) {
            float x = item->object().position().x;
            if (x > knight().x - 1 && (!nearest || x < nearest->object().position().x)) nearest = item;
        }
        return nearest;
    }
};

TEST_F(ThreeLanesTest, EachKindTouchedAndShot) {
    struct Case {
        Kind kind;
        int shots, score, charges;
        bool over = false;
    };
    // Kind, presses of the fire button, then score, charges and whether the game is over, starting
    // from score 1 and 2 charges. Touching a charge gives 2 + 5 = 7. One shot at a big enemy
    // leaves it standing, and its touch costs 2, which is more than the score, so the game ends at
    // 0. Three presses at the wall use only the two charges there are.
    for (Case c : {Case{Kind::Weapon, 0, 1, 7},
                   {Kind::Food, 0, 2, 2},
                   {Kind::EnemySmall, 0, 0, 2},
                   {Kind::EnemyBig, 0, 0, 2, true},
                   {Kind::Barrier, 0, 1, 2, true},
                   {Kind::Weapon, 1, 3, 1},
                   {Kind::Food, 1, 3, 1},
                   {Kind::EnemySmall, 1, 3, 1},
                   {Kind::EnemyBig, 1, 0, 1, true},
                   {Kind::EnemyBig, 2, 3, 0},
                   {Kind::Barrier, 3, 1, 0, true}}) {
        SCOPED_TRACE(toText(int(c.kind)) + " with shots: " + toText(c.shots));
        playOnEmptyRoad(1, 2);
        ahead(c.kind, 4);
        for (int i = 0; i < c.shots; i++) press("BtnFire");
        // The item needs about 2 seconds for its 4 units, and a star lives for 2, so both are gone
        // by then.
        runSeconds(3);
        EXPECT_EQ(shell()->score->text, toText(c.score));
        EXPECT_EQ(game()->TextWeapon->text, toText(c.charges));
        EXPECT_EQ(shell()->overPage->on(), c.over);
        EXPECT_FALSE(next());
        EXPECT_FALSE(findObject("Weapon(Clone)"));
    }
}

TEST_F(ThreeLanesTest, ABigEnemyDoesNotInheritTheHitOfAnEarlierOne) {
    playOnEmptyRoad(9, 2);
    // One shot each is not enough, so each enemy still costs 2: 9, 7, 5. Had the pooled item kept
    // its first hit, the second enemy would fall and add 2 instead.
    for (int score : {7, 5}) {
        ahead(Kind::EnemyBig, 4);
        press("BtnFire");
        runSeconds(3);
        EXPECT_EQ(game()->Score(), score);
    }
}

TEST_F(ThreeLanesTest, ACarefulChildPlaysOnUntilItRunsIntoAWall) {
    play();
    // Ten times a second, moves one lane towards a wanted item or out of the lane of an unwanted
    // one. From the top lane it gives way downwards, from the others upwards.
    auto steer = [this](auto wants) {
        runSeconds(0.1);
        auto item = next();
        if (!item) return;
        const float off = item->object().position().y - knight().y;
        if (wants(item->kind()) && off != 0) press(off > 0 ? "BtnUp" : "BtnDown");
        if (!wants(item->kind()) && off == 0) press(knight().y > 0 ? "BtnDown" : "BtnUp");
    };
    while (sceneTime() < 120) steer([](Kind kind) { return kind == Kind::Food || kind == Kind::Weapon; });
    ASSERT_TRUE(shell()->running());
    EXPECT_TRUE(eyesApart());
    // Two minutes bring about 60 items, some 18 of them charges worth 5 each, so 30 leaves ample
    // room for missed ones.
    EXPECT_GT(game()->Weapon(), 30);
    // Some 60 items have passed by now; few children means that the pool reuses them.
    EXPECT_LE(game()->object().childCount(), 6);

    tapButton("BtnSetting");
    const Vec3 before = next()->object().position();
    const size_t count = findAll<AIProduct>().size();
    // Five spawn times pass during the pause without a new item.
    runSeconds(10);
    EXPECT_EQ(next()->object().position(), before);
    EXPECT_EQ(findAll<AIProduct>().size(), count);
    tapButton("继续");

    while (shell()->running() && sceneTime() < 600) steer([](Kind kind) { return kind == Kind::Barrier; });
    EXPECT_GT(game()->Score(), 5);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + toText(game()->Score()));

    tapButton("再玩一次");
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(game()->Score() + game()->Weapon(), 0);
    // The old items are back in the pool, and the new round's timer has fired once at its start.
    EXPECT_EQ(findAll<AIProduct>().size(), 1);
    for (int i = 0; i < 4; i++) press("BtnUp");
    // More presses than there are lanes must end at the top one.
    EXPECT_EQ(knight().y, 1.5f);
}

}  // namespace
}  // namespace vision::three_lane_shooter
