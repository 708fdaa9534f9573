#include "games/reaction/food_catch/food_catch.h"

#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/kit/name_has.h"
#include "games/kit/test_play.h"

namespace reaction::food_catch {
namespace {

class FoodCatchTest : public GameTest {
protected:
    FoodGameManager& game() { return *findOne<FoodGameManager>(); }
    int score() { return parseInt(shell()->score->text).value_or(-1); }
    void start(const std::string& scene) {
        open(scene);
        tapButton("开始");
        waitForPlay();
    }
    // The lowest thing.
    Vec2 fallingAt() {
        Vec2 lowest(0, 100);
        for (auto& sprite : findAll<Sprite>())
            if (nameHas(sprite->object(), "Thing") && sprite->object().position().y < lowest.y)
                lowest = sprite->object().position();
        return lowest;
    }
};

TEST_F(FoodCatchTest, FoodCountsAndWhatPricksEndsIt) {
    for (auto [points, after, score] : {std::tuple(1, true, 1), {5, true, 5}, {0, false, 0}}) {
        open("MagicalAdventurer");
        for (auto& kind : game().objects) kind.points = points;
        tapButton("开始");
        waitForPlay();
        for (int i = 0; i < 900 && shell()->running() && this->score() < 1; i++) {
            game().pelican->setPosition(Vec2(fallingAt().x, -2.6f));
            runSeconds(1.0 / 60);
        }
        EXPECT_EQ(shell()->running(), after);
        EXPECT_EQ(this->score(), score);
        EXPECT_EQ(game().lostFood(), 8);
    }
    runSeconds(1);
    goOn("再玩一次");
    EXPECT_TRUE(shell()->running());  // without the start page
}

TEST_F(FoodCatchTest, WhoeverDoesNothingLosesEightLivesAndTheGapsShrink) {
    start("RescueOperation");
    EXPECT_NEAR(game().interval(), 2.4f, 1e-4);
    const double begun = sceneTime();
    runSeconds(3);
    EXPECT_TRUE(eyesApart());
    tapButton("BtnSetting");
    const Vec2 place = fallingAt();
    runSeconds(5);
    EXPECT_EQ(fallingAt(), place);
    tapButton("继续");
    waitUntil([&] { return !shell()->running(); });
    EXPECT_GT(sceneTime() - begun, 20);
    EXPECT_EQ(game().lostFood(), 0);
    EXPECT_LT(game().interval(), 1.7f);
    EXPECT_GE(game().interval(), 0.4f);
}

TEST_F(FoodCatchTest, ThePelicanFollowsAFingerThatRestsOnTheWater) {
    start("MagicalAdventurer");
    auto x = [&] { return game().pelican->position().x; };
    const float first = x();
    holdAt(pointOnScreen(game().pelican->position()), 1);
    EXPECT_EQ(x(), first);
    holdAt({960, 60}, 0.5);
    const float then = x();
    EXPECT_LT(then, first - 2);
    runSeconds(1);
    EXPECT_EQ(x(), then);
}

}  // namespace
}  // namespace reaction::food_catch
