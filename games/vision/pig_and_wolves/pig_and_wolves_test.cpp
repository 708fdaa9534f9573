#include "games/vision/pig_and_wolves/pig_and_wolves.h"

#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/kit/test_thumb.h"

namespace vision::pig_and_wolves {
namespace {

class PigAndWolvesTest : public GameTest {
protected:
    PigAndWolvesTest() {
        resizeWindow(1920, 1080);
        open("BigWolf");
        tapButton("开始");
        runSeconds(0.5);
    }
    Ref<BigWolfGameManager> game() { return findOne<BigWolfGameManager>(); }
    static std::vector<Ref<BigWolfWolfPlay>> wolves() { return findAll<BigWolfWolfPlay>(); }

    void walkHome() {
        thumb.push(normalized(-flat(game()->SheepPlay->object().position())));
        for (int i = 0; i < 40 && !game()->House->inSafeHouse; i++) runSeconds(0.1);
        ASSERT_TRUE(game()->House->inSafeHouse);
        runSeconds(0.3);
    }
    void shootAt(const Object& wolf) {
        thumb.push(normalized(flat(wolf.position() - game()->House->Cannon->position())));
        runSeconds(0.7);
        tapOn(*game()->House->ButtonFireBullet);
    }

    Thumb thumb;
};

TEST_F(PigAndWolvesTest, TwoThumbsKeepTheWolvesOffForAMinute) {
    runSeconds(3);
    EXPECT_TRUE(wolves().empty());
    EXPECT_EQ(shell()->time->text, "56");
    EXPECT_FALSE(findControl("Fire"));
    walkHome();
    ASSERT_EQ(wolves().size(), 3u);
    EXPECT_TRUE(eyesApart({"CannonHolder"}));
    while (game()->running()) {
        auto nearest =
            std::ranges::min(wolves(), {}, [](auto& wolf) { return glm::length(wolf->object().position()); });
        shootAt(nearest->object());
        runSeconds(1);
    }
    EXPECT_EQ(shell()->time->text, "0");
    EXPECT_GT(LocalPrefs::GetInt("BigWolfHistory"), 8);
}

TEST_F(PigAndWolvesTest, WolvesWaitAtTheFenceAndCostThreeEach) {
    walkHome();
    game()->setScore(5);
    auto all = wolves();
    all[0]->object().setPosition(Vec2(0, 3));
    all[1]->object().setPosition(Vec2(6, -0.5f));
    all[2]->object().setPosition(Vec2(-9, 0));
    runSeconds(4);
    EXPECT_EQ(game()->Score(), 2);
    EXPECT_NEAR(all[1]->object().position().x, 6 * std::exp(-4 / 20.0f), 0.02);
    const Vec3 waiting = all[0]->object().position();
    runSeconds(14);
    EXPECT_EQ(all[0]->object().position(), waiting);
    EXPECT_EQ(wolves().size(), 3u);
    EXPECT_FALSE(game()->running());
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(shell()->score->text, "0");
}

TEST_F(PigAndWolvesTest, AWolfThatGetsToThePigEndsTheGame) {
    walkHome();
    game()->setScore(5);
    findObject("Safe")->setOn(false);
    wolves()[0]->object().setPosition(Vec2(1.3f, -0.5f));
    runSeconds(4);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(LocalPrefs::GetInt("BigWolfHistory"), 5);
}

TEST_F(PigAndWolvesTest, NoWolfComesBehindAControl) {
    walkHome();
    const Vec2 house = placeOnScreen(game()->House->object());
    const Bounds2D stick = areaOnScreen(findOne<Joystick>()->object()),
                   fire = areaOnScreen(*game()->House->ButtonFireBullet);
    for (int i = 0; i < 100; i++) {
        for (auto& wolf : wolves()) destroy(wolf->object());
        runSeconds(0.1);
        for (auto& wolf : wolves())
            for (float way = 0; way < 1; way += 0.1f) {
                const Vec2 place = mix(placeOnScreen(wolf->object()), house, way);
                ASSERT_FALSE(stick.contains(place) || fire.contains(place));
            }
    }
}

TEST_F(PigAndWolvesTest, OneBallASecondAndAllStandsUnderTheSettings) {
    walkHome();
    for (auto& wolf : wolves()) wolf->object().setPosition(Vec2(-9, 0));
    thumb.push({1, 0});
    runSeconds(1);
    thumb.lift();
    for (int i = 0; i < 3; i++) tapButton("Fire");
    ASSERT_EQ(findAll<BigWolfBulletPlay>().size(), 1u);

    tapButton("BtnSetting");
    const Ref<Object> ball = findOne<BigWolfBulletPlay>()->object(), wolf = wolves()[0]->object();
    const Vec3 ballPlace = ball->position(), wolfPlace = wolf->position();
    runSeconds(10);
    EXPECT_EQ(ball->position(), ballPlace);
    EXPECT_EQ(wolf->position(), wolfPlace);
    shell()->settings->setOn(false);
    runSeconds(1);
    EXPECT_NEAR(ball->position().x - ballPlace.x, 2, 0.05);
    runSeconds(4);
    EXPECT_FALSE(ball);
}

}  // namespace
}  // namespace vision::pig_and_wolves
