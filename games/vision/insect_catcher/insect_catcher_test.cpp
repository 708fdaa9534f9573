#include "games/vision/insect_catcher/insect_catcher.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/vision/simultaneous/test_steering.h"

namespace vision::insect_catcher {
namespace {

class InsectCatcherTest : public GameTest {
protected:
    InsectCatcherTest() {
        LocalPrefs::SetInt("SliderValue", 0);  // nothing is faint when the eyes are compared
        open("InsectCatcher");
        tapButton("开始");
    }
    Ref<InsectCatcherManager> game() { return findOne<InsectCatcherManager>(); }
    Vec3 net() { return game()->object().position(); }
    std::vector<Ref<Object>> falling() {
        auto items = findObject("Products")->children();
        std::erase_if(items, [](auto& item) { return !item->shown(); });
        return items;
    }
    // Goes for the lowest thing of this name, but out of the way of anything else that is about to land.
    void chase(const std::string& name, double seconds) {
        for (double left = seconds; left > 0 && game()->inPlay(); left -= 1.0 / 60) {
            Vec3 goal{net().x, 100, 0};
            for (auto& item : falling()) {
                const Vec3 place = item->position();
                if (item->name == name && place.y > net().y && place.y < goal.y) goal = place;
            }
            for (auto& item : falling()) {
                const Vec3 apart = item->position() - net();
                if (item->name != name && std::abs(apart.x) < 1.9f && apart.y > -0.2f && apart.y < 2)
                    goal.x = net().x - glm::sign(apart.x);
            }
            finger.steer(goal.x - net().x, 0.2f);
        }
    }
    SteeringFinger finger;
};

TEST_F(InsectCatcherTest, TwoMinutesWithMoreToCatchTowardsTheEnd) {
    chase("Insect", 79);
    EXPECT_LE(falling().size(), 6);
    EXPECT_FALSE(game()->MoreImage->object().shown());
    chase("Insect", 2);
    EXPECT_TRUE(game()->MoreImage->object().shown());
    chase("Insect", 9);
    EXPECT_FALSE(game()->MoreImage->object().shown());
    EXPECT_GT(falling().size(), 6);
    EXPECT_TRUE(eyesApart());
    chase("Insect", 31);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_GT(game()->Score(), 50);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + toText(game()->Score()));
}

TEST_F(InsectCatcherTest, RubbishInTheEmptyNetEndsItAndTheNextGameBeginsAtOnce) {
    chase("Rubbish", 60);
    finger.lift();
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(shell()->overScore->text, "0");
    tapButton("再玩一次");
    EXPECT_TRUE(shell()->running());
}

TEST_F(InsectCatcherTest, TheNetStaysInViewAndThePauseOnlyLetsThingsLand) {
    game()->setScore(10);
    for (int frame = 0; frame < 150; frame++) finger.steer(1);
    finger.lift();
    EXPECT_NEAR(net().x, 5 * 16 / 9.0 - 1, 0.01);
    tapButton("BtnSetting");
    const float time = game()->RemainingTime();
    runSeconds(7);
    EXPECT_TRUE(falling().empty());
    EXPECT_EQ(game()->RemainingTime(), time);
}

}  // namespace
}  // namespace vision::insect_catcher
