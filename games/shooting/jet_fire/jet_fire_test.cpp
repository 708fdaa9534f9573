#include "games/shooting/jet_fire/jet_fire.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/shooting/jet_fire/world.h"

namespace shooting::jet_fire {

class JetFireTest : public GameTest {
protected:
    Ref<JetFireGameController> game() { return findOne<JetFireGameController>(); }
    JetFirePlayerController& pilot() { return *game()->pilot; }
    float health() { return game()->playerHPBar->value; }

    // Shows it right where the other one is.
    void meet(Object& thing, const Object& where) {
        thing.setOn(true);
        thing.setPosition(where.position());
        runSeconds(0.05);
    }
    Ref<Object> seed() { return copy(game()->enemiesRun->child(0).get<JetFireEnemy>()->templateBullet); }
    Object& part(int obstacle, const char* name) {
        Object& whole = game()->obstacles->child(obstacle);
        whole.setOn(true);
        return *whole.find(name);
    }
};

TEST_F(JetFireTest, ObstaclesFollowEachOtherFromTheFirstOneOn) {
    open("JetFirePlay");
    const auto shown = [&] { return std::ranges::count_if(game()->obstacles->childList(), &Object::on); };
    runSeconds(3.4);
    EXPECT_EQ(shown(), 0);
    runSeconds(0.2);
    Object& first = game()->obstacles->child(0);
    EXPECT_TRUE(first.on());
    first.find("Coin")->setOn(false);
    pilot().HP = 1000;
    waitUntil([&] { return game()->IsRespawnObstacle; });
    EXPECT_NEAR(first.position().x, -4.8, 0.1);
    EXPECT_EQ(shown(), 2);
    waitUntil([&] { return !first.on(); });
    EXPECT_EQ(shown(), 1);
    EXPECT_FALSE(game()->IsRespawnObstacle);
    EXPECT_TRUE(first.find("Coin")->on()) << "ready for the next time";
}

TEST_F(JetFireTest, WhatThePilotMeetsCostsOrGivesHealth) {
    open("JetFirePlay");
    Object& heart = game()->itemTypes->child(6);
    meet(heart, pilot().object());
    EXPECT_EQ(pilot().HP, 120);
    EXPECT_FLOAT_EQ(health(), 1);
    EXPECT_EQ(game()->coinText->text, "1") << "each item brings coins, too";
    EXPECT_EQ(LocalPrefs::GetFloat("JetFireCoin"), 1);

    meet(game()->itemTypes->child(4), pilot().object());
    EXPECT_EQ(pilot().typeBullet, 5);
    EXPECT_EQ(game()->fireButton->get<Image>()->picture,
              pilot().bulletTypes[4].bullet->get<Sprite>()->picture);

    pilot().HP = 21;
    Object& bush = part(1, "Trap");
    meet(bush, pilot().object());
    EXPECT_EQ(pilot().HP, 1);
    EXPECT_TRUE(bush.on());
    EXPECT_TRUE(game()->running());

    pilot().HP = 10;
    meet(*seed(), pilot().object());
    EXPECT_FALSE(game()->running());
    EXPECT_EQ(LocalPrefs::GetFloat("JetFireCoin"), 2);
    EXPECT_EQ(LocalPrefs::GetFloat("JetFireBestScore"), pilot().distance());
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
    runSeconds(1.5);
    EXPECT_TRUE(shell()->overPage->on());
    tapButton("再玩一次");
    waitForPlay();
}

TEST_F(JetFireTest, WeaponsDifferInHitsAndInWhatStopsThem) {
    open("JetFirePlay");
    for (int type = 1; type <= 6; type++) {
        const auto fliesOnAfter = [&](Object& target) {
            const Ref<Object> weapon = pilot().bulletTypes[type - 1].bullet;
            const Ref<Object> shot = copy(weapon->childCount() > 0 ? Ref<Object>(weapon->child(0)) : weapon);
            meet(target, *shot);
            const bool fliesOn = shot->on();
            shot->setOn(false);
            return fliesOn;
        };
        Object& flyer = game()->enemiesFly->child(0);
        EXPECT_FALSE(fliesOnAfter(flyer)) << type;
        EXPECT_EQ(flyer.on(), type <= 4) << type;
        if (flyer.on()) fliesOnAfter(flyer);
        EXPECT_FALSE(flyer.on()) << type;
        const Ref<Object> bullet = seed();
        EXPECT_EQ(fliesOnAfter(*bullet), type == 5) << type;
        EXPECT_FALSE(bullet->on());
    }
}

TEST_F(JetFireTest, CoinsBuyAnotherChild) {
    LocalPrefs::SetFloat("JetFireCoin", 600);
    open("JetFire", 3, true);
    tapButton("BtnShop");
    tapButton("BtnAfter");
    runSeconds(0.5);
    tapButton("购买");
    EXPECT_EQ(LocalPrefs::GetFloat("JetFireCoin"), 50);
    EXPECT_EQ(LocalPrefs::GetInt("JetFireCharState2"), 1);
    runSeconds(1);
    tapButton("使用");
    EXPECT_EQ(LocalPrefs::GetInt("JetFireCharacterSelect"), 2);
    tapButton("BtnHome");
    runSeconds(0.5);
    tapButton("开始");
    waitUntil([&] { return game() && game()->running(); });
    EXPECT_EQ(pilot().look->picture, pilot().runtimes[1]);
}

}  // namespace shooting::jet_fire
