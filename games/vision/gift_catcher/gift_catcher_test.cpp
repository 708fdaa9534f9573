/*
 * Plays the game with a steered finger and, for exact cases, by putting named items right on the
 * catcher. The fixture starts a game and waits until the cue has passed. Tests that drop items by
 * hand end the round's timer first, so that no random item mixes in. steer() either dodges
 * obstacles or looks for them, which lets one game run up to the monster, beyond it and then to
 * its end.
 */
#include "games/vision/gift_catcher/gift_catcher.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/vision/simultaneous/test_steering.h"

namespace vision::gift_catcher {
namespace {

// Three minutes at 60 frames a second, so a game that gets stuck fails instead of hanging.
constexpr int patience = 180 * 60;  // frames

class GiftCatcherTest : public GameTest {
protected:
    GiftCatcherTest() {
        LocalPrefs::SetInt("SliderValue", 0);  // nothing is faint when the eyes are compared
        open("GiftCatcher");
        tapButton("开始");
        EXPECT_TRUE(game()->ImageGo->shown());
        EXPECT_FALSE(shell()->playPage->shown());
        // Just past the cue of 1.5 seconds, before the first item at 2.
        runSeconds(1.6);
    }
    Ref<SNSManager> game() { return findOne<SNSManager>(true); }
    // One frame: under the next item, or beside it.
    void steer(bool avoidsObstacles) {
        const Vec3 catcher = game()->object().localPosition();
        Vec3 goal{catcher.x, 1000, 0};
        for (auto& item : findAll<SNAProduct>()) {
            const Vec3 place = item->object().localPosition();
            // Passes over what has fallen more than 20 below the catcher, and of the rest keeps
            // the lowest.
            if (place.y < catcher.y - 20 || place.y > goal.y) continue;
            goal = place;
            // True for an obstacle to dodge or, with avoidsObstacles false, for whatever is not an
            // obstacle; an item at 0 then sends the catcher to -160.
            if ((item->object().name == "Obstacle") == avoidsObstacles) goal.x = place.x > 100 ? 160 : -160;
        }
        finger.steer(goal.x - catcher.x, 10);
    }
    void drop(Kind kind) {
        Ref<Object> item = copy(game()->Product, game()->sky);
        item->name = kindNames[kind];
        item->setPosition(game()->object().position());
        runSeconds(0.1);
        EXPECT_FALSE(item->on());
    }
    SteeringFinger finger;
};

TEST_F(GiftCatcherTest, PlayedPastAMonsterAndThenIntoTheSpikes) {
    for (int frame = 0; frame < patience && !game()->Monster->on(); frame++) steer(true);
    ASSERT_EQ(game()->Score(), 30);
    for (int frame = 0; frame < patience && game()->Monster->on(); frame++) {
        steer(true);
        auto isShield = [](auto& item) { return item->object().name == "Shield"; };
        // Shields dealt before the monster came get four seconds to leave their paths.
        if (frame > 4 * 60) ASSERT_FALSE(std::ranges::any_of(findAll<SNAProduct>(), isShield));
    }
    ASSERT_FALSE(game()->Monster->on());
    auto bothEyesHaveOne = [] {
        std::set<Eye> eyes;
        for (auto& item : findAll<SNAProduct>()) eyes.insert(eyeOf(*item->get<Image>()));
        return eyes.size() == 2;
    };
    for (int frame = 0; frame < patience && !bothEyesHaveOne(); frame++) steer(true);
    EXPECT_TRUE(eyesApart());
    for (int frame = 0; frame < patience && game()->inPlay(); frame++) steer(false);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_GE(LocalPrefs::GetInt("GiftCatcherHistory"), 35);
}

TEST_F(GiftCatcherTest, AShieldLastsFiveSecondsOrOneObstacle) {
    game()->round.end();  // nothing else comes
    drop(shield);
    runSeconds(4);
    drop(shield);
    // Counted from the second shield, about 4.8 seconds have passed after this and 5.2 after the
    // next wait; counted from the first, the time would be over already.
    runSeconds(4.7);
    EXPECT_TRUE(game()->Shield->on());
    runSeconds(0.4);
    EXPECT_FALSE(game()->Shield->on());
    drop(shield);
    drop(obstacle);
    EXPECT_TRUE(game()->inPlay());
    drop(obstacle);
    EXPECT_FALSE(game()->inPlay());
}

TEST_F(GiftCatcherTest, TheFifthBombDrivesTheMonsterOffEvenOntoAMultipleOfThirty) {
    game()->round.end();
    EXPECT_FALSE(game()->Monster->on());
    game()->setScore(29);
    drop(gift);
    // Set by hand so that the five points for the fifth bomb land on 60, a multiple of 30, where
    // no new monster may come.
    game()->setScore(55);
    for (int bombs = 0; bombs < 5; bombs++) {
        EXPECT_TRUE(game()->Monster->on());
        drop(bomb);
    }
    EXPECT_FALSE(game()->Monster->on());
    EXPECT_EQ(game()->Score(), 60);
    EXPECT_EQ(game()->Blood->value, 1);
}

TEST_F(GiftCatcherTest, TheSettingsHoldTheItemsOnTheirPaths) {
    for (int frame = 0; frame < 60; frame++) finger.steer(-1);
    finger.lift();
    EXPECT_EQ(game()->object().localPosition().x, game()->Left->localPosition().x);
    tapButton("BtnSetting");
    Object& item = findOne<SNAProduct>()->object();
    const Vec3 place = item.localPosition();
    runSeconds(5);
    EXPECT_EQ(item.localPosition(), place);
    shell()->settings->setOn(false);
    runSeconds(0.5);
    EXPECT_LT(item.localPosition().y, place.y);
}

}  // namespace
}  // namespace vision::gift_catcher
