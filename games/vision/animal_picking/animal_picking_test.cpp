#include "games/vision/animal_picking/animal_picking.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::animal_picking {
namespace {

class AnimalPickingTest : public GameTest {
protected:
    void play(int grid) {
        open("AnimalPicking");
        ASSERT_FALSE(shell()->running());  // whatever the host's flag says
        game()->Dropdown->chosen = grid;
        tapButton("开始");
    }
    Ref<AnCityManager> game() { return findOne<AnCityManager>(); }
    // As the child finds them: by their pictures, once the hint has gone.
    std::vector<Ref<Image>> pictures(bool ofTarget) {
        while (game()->hintWindow->on()) runSeconds(0.1);
        const auto& animals = game()->Animal;
        auto place = std::ranges::find(animals.ColorAnimal, game()->ImageRight->picture);
        const Picture wanted = animals.WhiteAnimal.at(place - animals.ColorAnimal.begin());
        std::vector<Ref<Image>> found;
        for (auto& answer : findAll<AnCityAnswer>())
            if (answer->picture->active() && (answer->picture->picture == wanted) == ofTarget)
                found.push_back(answer->picture);
        return found;
    }
};

TEST_F(AnimalPickingTest, DealsFollowEachOtherUntilTimeIsUp) {
    for (auto [grid, count] : {std::pair{0, 6}, {4, 48}}) {
        play(grid);
        EXPECT_EQ(std::ssize(findAll<AnCityAnswer>()), count);
        int score = 3;
        for (int deal = 0; deal < 20; deal++) {
            auto targets = pictures(true);
            ASSERT_FALSE(targets.empty());
            if (deal == 0 && grid > 0) EXPECT_TRUE(eyesApart());
            for (auto& target : targets) {
                EXPECT_FALSE(game()->hintWindow->on());
                tapOn(target->object());
                score++;
            }
            EXPECT_TRUE(game()->hintWindow->on());
        }
        runSeconds(120);
        EXPECT_TRUE(shell()->overPage->shown());
        EXPECT_EQ(shell()->overScore->text, toText(score));
        EXPECT_EQ(shell()->overBest->text, "历史最佳：" + toText(score));
        EXPECT_EQ(LocalPrefs::GetInt("AnimalPickingHistory"), score);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
}

TEST_F(AnimalPickingTest, TheFourthMistakeEndsItAndTheNextGameIsFresh) {
    play(3);
    for (int i = 0; i < 3; i++) tapOn(pictures(false)[0]->object());
    EXPECT_TRUE(shell()->running());
    tapOn(pictures(false)[0]->object());
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(shell()->score->text, "0");
    EXPECT_EQ(shell()->overScore->text, "0");

    tapButton("BtnHome");
    game()->Dropdown->chosen = 1;
    tapButton("开始");
    EXPECT_EQ(shell()->time->text, "120");
    EXPECT_EQ(game()->Score(), 3);
    EXPECT_EQ(findAll<AnCityAnswer>().size(), 12);
    EXPECT_EQ(game()->RightCount, std::ssize(pictures(true)));
}

}  // namespace
}  // namespace vision::animal_picking
