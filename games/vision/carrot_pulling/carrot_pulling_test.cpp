#include "games/vision/carrot_pulling/carrot_pulling.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::carrot_pulling {
namespace {

using Kind = PRadishManager::ItemState;

class CarrotPullingTest : public GameTest {
protected:
    CarrotPullingTest() {
        LocalPrefs::SetInt("SliderValue", 0);  // nothing is faint when the eyes are compared
        open("CarrotPulling");
        tapButton("开始");
    }
    Ref<PRadishManager> game() { return findOne<PRadishManager>(); }
    // One that has just come up. Meanwhile only bombs are tapped.
    Ref<PRadishPlayer> next(Kind kind) {
        while (game()->inPlay()) {
            for (auto& item : findAll<PRadishPlayer>()) {
                if (item->ItemState == kind && item->_slider->value > 0.98f &&
                    item->Image->picture == item->NormalSprite)
                    return item;
            }
            for (auto& item : findAll<PRadishPlayer>())
                if (item->ItemState == Kind::Bomb) item->ButtonChick();
            runSeconds(1.0 / 60);
        }
        return {};
    }
};

TEST_F(CarrotPullingTest, ThreeItemsInThreeHolesUntilTimeIsUp) {
    runSeconds(1.6);
    bool lookedThroughGlasses = false;
    while (game()->inPlay()) {
        std::set<int> holes;
        std::set<Eye> eyes;
        for (auto& item : findAll<PRadishPlayer>()) {
            holes.insert(item->HoleId);
            eyes.insert(eyeOf(*item->Image));
        }
        ASSERT_EQ(findAll<PRadishPlayer>().size(), 3);
        ASSERT_EQ(holes.size(), 3);
        if (eyes.size() == 2 && game()->Score() > 20 && !std::exchange(lookedThroughGlasses, true))
            EXPECT_TRUE(eyesApart());
        for (auto& item : findAll<PRadishPlayer>())
            if (item->ItemState != Kind::Rabbit) tapOn(item->object());
        runSeconds(0.2);
    }
    runSeconds(1);
    EXPECT_TRUE(lookedThroughGlasses);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(shell()->time->text, "0");
    EXPECT_GT(LocalPrefs::GetInt("CarrotPullingHistory"), 100);
}

TEST_F(CarrotPullingTest, WhatFiveTapsBring) {
    for (auto [kind, score] : {std::pair{Kind::Rabbit, 1},
                               {Kind::Rabbit, 0},
                               {Kind::Burrowkin, 1},
                               {Kind::Bomb, 1},
                               {Kind::Carrot, 6}}) {
        Ref<PRadishPlayer> item = next(kind);
        ASSERT_TRUE(item);
        for (int tap = 0; tap < 5; tap++) tapOn(item->object());
        EXPECT_EQ(game()->Score(), score);
        EXPECT_NEAR(item->Image->object().localScale().y, kind == Kind::Carrot ? 0.75 : 1, 0.001);
    }
}

TEST_F(CarrotPullingTest, ABombIsHarmlessWhenTappedAtTheLastMomentAndEndsItWhenLeftAlone) {
    Ref<PRadishPlayer> bomb = next(Kind::Bomb);
    const double fuse = bomb->_countdownTime;
    runSeconds(fuse - 0.2);
    tapOn(bomb->object());
    runSeconds(0.6);
    ASSERT_TRUE(game()->inPlay());

    next(Kind::Bomb);
    shell()->openSettings();
    runSeconds(10);
    shell()->settings->setOn(false);
    runSeconds(fuse - 0.2);
    EXPECT_TRUE(game()->inPlay());
    runSeconds(1);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(shell()->overScore->text, "3");
}

}  // namespace
}  // namespace vision::carrot_pulling
