/*
 * Plays the lane game in its scenes by button taps and gamepad input, and checks pace, ammunition,
 * score and endings. Most tests don't wait for random items: ahead() puts a chosen kind in the
 * explorer's lane at a chosen distance. Contacts are settled while the game runs, so runSeconds()
 * has to come between an action and its check.
 */
#include "games/vision/lane_explorer/lane_explorer.h"

#include <set>

#include "engine/device/window.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::lane_explorer {
namespace {
using Kind = WobbletarnItem::ItemType;

class LaneExplorerTest : public GameTest {
protected:
    // The entrance and the explorer's place follow from the width of the view, so a fixed window
    // keeps distances the same in each run.
    LaneExplorerTest() { resizeWindow(1920, 1080); }
    Ref<WobbletarnManager> game() { return findOne<WobbletarnManager>(); }
    Vec3 explorer() { return game()->Player->object().position(); }
    int score() { return std::stoi(shell()->score->text); }

    static void press(const std::string& button) { tapOn(*findObject("Controls/" + button)); }
    // Uses the kind's number as index into SkinsList, so that list must keep the order of
    // ItemType. The speed stays random unless the test sets it.
    Ref<WobbletarnItem> ahead(Kind kind, float distance) {
        Ref<WobbletarnItem> item = copy(game()->ItemPre, game()->Pool);
        item->SetItem(kind, game()->SkinsList[int(kind)].Sprites);
        item->object().setPosition(explorer() + Vec3(distance, 0, 0));
        return item;
    }
};

TEST_F(LaneExplorerTest, LevelsSetPaceAndAmmunition) {
    struct Case {
        const char* scene;
        int level;
        double interval;
        const char* ammunition;
    };
    // The last case passes a level beyond the table and expects the usual 4 seconds and 30 stars.
    for (const Case& one :
         {Case{"Wobbletarn", 0, 5, "40"}, {"LittleExplorer", 2, 3, "20"}, {"WobbletarnVR", 3, 4, "30"}}) {
        open(one.scene, one.level);
        // Looks just before and just after the interval: for 5 seconds, nothing at 4.9 and one
        // item at 5.1.
        runSeconds(one.interval - 0.1);
        EXPECT_EQ(game()->TextGameCount->text, one.ammunition);
        EXPECT_EQ(game()->Pool->childCount(), 0);
        runSeconds(0.2);
        EXPECT_EQ(game()->Pool->childCount(), 1);
    }
}

TEST_F(LaneExplorerTest, ShotsMeetEachKind) {
    open("Wobbletarn", 0);
    Ref<WobbletarnItem> weapon = ahead(Kind::Wuqi, 7), chest = ahead(Kind::BaoXiang, 8);
    Ref<WobbletarnItem> monster = ahead(Kind::GuaiWu, 9), obstacle = ahead(Kind::ZangAi, 10);
    Ref<WobbletarnItem> sheltered = ahead(Kind::BaoXiang, 11);
    // Standing still, the items keep their order, so their distance alone decides which one a shot
    // meets first.
    for (auto& item : findAll<WobbletarnItem>()) item->Speed = 0;
    auto shoot = [] {
        press("Throw");
        // Longer than the 0.9 seconds a shot lives, so each is gone before the next is thrown.
        runSeconds(1);
    };

    // This shot passes through the weapon at 7 and opens the chest at 8.
    shoot();
    // The hits are read before the monster is first struck, as the number counts down afterwards.
    const int treasure = score(), hits = monster->GuaiWuBlood;
    EXPECT_TRUE(weapon && !chest && treasure >= 2 && treasure <= 4);
    for (int i = 0; i < hits; i++) shoot();
    EXPECT_FALSE(monster);
    // The obstacle swallows this shot, which keeps the chest behind it closed.
    shoot();
    EXPECT_TRUE(obstacle && sheltered);
    EXPECT_EQ(score(), treasure + hits);
    // One shot for the chest, one for the obstacle and one for each hit: a monster of 2 leaves 40
    // - 4 = 36.
    EXPECT_EQ(game()->WuQiCount, 38 - hits);

    // With 1 left, the count falls to 0 and the throw is refused.
    game()->WuQiCount = 1;
    press("Throw");
    EXPECT_FALSE(findTagged("Respawn"));
    EXPECT_EQ(game()->TextGameCount->text, "0");
}

TEST_F(LaneExplorerTest, HeCollectsUntilHeRunsIntoSomething) {
    for (Kind danger : {Kind::GuaiWu, Kind::ZangAi}) {
        open("LittleExplorer", 1);
        // He starts in the third lane, so two presses reach the top and the third must change
        // nothing.
        for (int i = 0; i < 3; i++) press("Up");
        EXPECT_EQ(explorer().y, game()->Heights.front());
        for (int i = 0; i < 6; i++) press("Down");
        EXPECT_EQ(explorer().y, game()->Heights.back());

        // Even the slowest item covers half a unit in the second that follows. The weapon raises
        // the count from 30 to 31, the chest gives at least 2 points.
        ahead(Kind::Wuqi, 1), ahead(Kind::BaoXiang, 1);
        runSeconds(1);
        EXPECT_EQ(game()->WuQiCount, 31);
        ahead(danger, 1);
        runSeconds(2);
        EXPECT_TRUE(shell()->overPage->on() && !game()->Player);
        EXPECT_GE(score(), 2);
        EXPECT_EQ(GameStatic::GameTrainScore, shell()->score->text);
        EXPECT_GE(LocalPrefs::GetInt("LittleExplorerHistory"), score());
    }
}

TEST_F(LaneExplorerTest, WithAGamepadALossBeginsAgainAtOnce) {
    GameStatic::InputModel = InputModel::Gamepad;
    open("WobbletarnVR", 2, true);
    // Up takes him from the third lane to the second, and the south button throws one of his 20
    // stars.
    input.feed(PadPlugged{true}, PadPressed{PadButton::up}, PadPressed{PadButton::south});
    runSeconds(0.1);
    input.feed(PadReleased{PadButton::up}, PadReleased{PadButton::south}, PadPlugged{false});
    EXPECT_EQ(explorer().y, game()->Heights[1]);
    EXPECT_EQ(game()->WuQiCount, 19);

    game()->AddScore(7);
    // At distance 0 the obstacle touches him at once. The full 20 stars afterwards show that a new
    // round has begun, while the 7 points stay recorded.
    ahead(Kind::ZangAi, 0);
    runSeconds(0.1);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(game()->WuQiCount, 20);
    EXPECT_EQ(GameStatic::GameTrainScore, "7");
}

TEST_F(LaneExplorerTest, ItemsTakeFreeLanesOnlyAndKeepTheEyesApart) {
    for (const char* scene : {"Wobbletarn", "LittleExplorer"}) {
        open(scene, 0);
        std::set<float> taken;
        // No time passes between these calls, so each item still blocks its lane at the entrance
        // and the next must choose another.
        for (size_t i = 0; i < game()->Heights.size(); i++)
            taken.insert(game()->spawn()->object().position().y);
        EXPECT_EQ(taken.size(), game()->Heights.size());
        EXPECT_FALSE(game()->spawn());

        runSeconds(7);
        press("Throw");
        game()->burstAt({0, 0, 0}, Color::red, "+2");
        // Short enough that the shot, which lives 0.9 seconds, and the burst, which lasts 1, are
        // still there for the check.
        runSeconds(0.2);
        EXPECT_TRUE(eyesApart());
    }
}

}  // namespace
}  // namespace vision::lane_explorer
