#include "games/vision/monster_shooter/monster_shooter.h"

#include "engine/device/window.h"
#include "engine/physics/body.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::monster_shooter {
namespace {

class MonsterShooterTest : public GameTest {
protected:
    MonsterShooterTest() {
        resizeWindow(1920, 1080);
        open("MonsterShooter");
        tapButton("开始");
    }
    Ref<AFireManager> game() { return findOne<AFireManager>(); }
    static std::vector<Ref<Body>> monsters() { return findAll<Body>(); }
};

TEST_F(MonsterShooterTest, AWholeGameKeepsTenMonstersInSightAndStartsAnewInPlace) {
    EXPECT_EQ(shell()->time->text, "120");
    runSeconds(0.04);
    for (auto& monster : monsters()) EXPECT_GT(glm::length(monster->velocity), 0);
    for (int half = 0; half < 240; half++) {
        ASSERT_EQ(monsters().size(), 10u);
        for (auto& monster : monsters()) ASSERT_TRUE(inView(monster->object()));
        if (half == 21) EXPECT_TRUE(eyesApart({"Gun", "Crosshair"}));
        input.feed(MouseMoved{placeOnScreen(pick(monsters())->object())});
        runSeconds(0.5);
    }
    const int score = game()->Score();
    EXPECT_GT(score, 60);
    runSeconds(3);
    EXPECT_EQ(game()->Score(), score);
    EXPECT_EQ(shell()->overBest->text, "历史最佳:" + std::to_string(score));

    const Ref<AFireManager> first = game();
    tapButton("再玩一次");
    EXPECT_TRUE(first && first->running());
    EXPECT_FALSE(shell()->overPage->on());
    EXPECT_EQ(shell()->score->text, "0");
    EXPECT_EQ(monsters().size(), 10u);
}

TEST_F(MonsterShooterTest, BulletsFollowTheFingerAndOnlyMonstersScore) {
    auto all = monsters();
    for (auto& monster : all) monster->object().setOn(false);
    input.feed(FingerDown{1, {200, 700}});
    runSeconds(6);
    EXPECT_EQ(game()->Score(), 0);
    EXPECT_LE(game()->BulletPool->childCount(), 6);

    all[0]->object().setOn(true);
    all[0]->object().setPosition(game()->Crosshair->position());
    runSeconds(0.3);
    EXPECT_GE(game()->Score(), 1);
    EXPECT_EQ(monsters().size(), 1u);
    input.feed(FingerUp{1, {200, 700}});
}

TEST_F(MonsterShooterTest, SettingsStopShotsAndClockButNotWhatMoves) {
    tapButton("BtnSetting");
    const float time = game()->RemainingTime();
    const Vec3 place = monsters()[0]->object().position();
    runSeconds(5);
    EXPECT_TRUE(findAll<AFireBullet>().empty());
    EXPECT_EQ(game()->RemainingTime(), time);
    EXPECT_FALSE(same(monsters()[0]->object().position(), place));
}

}  // namespace
}  // namespace vision::monster_shooter
