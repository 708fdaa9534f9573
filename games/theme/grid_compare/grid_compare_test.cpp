#include "games/theme/grid_compare/grid_compare.h"

#include "games/theme/framework/theme_game_test.h"

namespace theme::grid_compare {

TEST(CompareBoard, HasJustItsPairsAndNeverHangs) {
    struct Case {
        int places, pairs, pictures, same;
    };
    for (const Case& one : {Case{9, 6, 20, 6}, {36, 4, 2, 4}, {4, 6, 20, 4}, {9, 6, 1, 9}})
        for (int deal = 0; deal < 50; deal++)
            EXPECT_EQ(std::ranges::count_if(dealBoard(one.places, one.pairs, one.pictures), &Place::isSame),
                      one.same);
}

class GridCompareTest : public ThemeGameTest {
protected:
    Ref<CompareGame> game() { return findOne<CompareGame>(); }
    void play(const std::string& scene, int level) {
        openAgain(scene, level);
        EXPECT_FALSE(game()->running()) << "it always opens on its start page";
        tapButton("开始");
    }
    // Cells of the right grid, by what is seen at the same spot of the left one.
    std::vector<Ref<Object>> cells(bool same) {
        std::vector<Ref<Object>> found;
        auto left = game()->list1Parent->object().getAllBelow<EyeChallenge_Grid>();
        auto right = game()->list2Parent->object().getAllBelow<EyeChallenge_Grid>();
        for (size_t i = 0; i < left.size(); i++)
            if ((left[i]->_skin->picture.name() == right[i]->_skin->picture.name()) == same)
                found.push_back(right[i]->object());
        return found;
    }
};

TEST_F(GridCompareTest, PairsGivePointsAndTimeAndThenANewBoard) {
    struct Case {
        const char* scene;
        int level, pairs, right, wrong, seconds, added;
    };
    for (const Case& one : {Case{"EyeChallenge", 0, 6, 10, 5, 100, 7},
                            {"TestYourEyes", 1, 5, 15, 10, 80, 5},
                            {"EyeChallenge", 2, 4, 20, 15, 60, 3}}) {
        play(one.scene, one.level);
        EXPECT_TRUE(eyesApart({"Cell"}));
        ASSERT_EQ(int(cells(true).size()), one.pairs);
        for (auto& cell : cells(true))
            for (int tap = 0; tap < 2; tap++) tapOn(*cell);
        EXPECT_EQ(game()->Timer, one.seconds + one.pairs * one.added);
        runSeconds(0.6);
        EXPECT_TRUE(findObject("Same"));
        runSeconds(0.2);
        EXPECT_FALSE(findObject("Same"));
        tapOn(*cells(false)[0]);
        const int score = 20 + one.pairs * one.right - one.wrong;
        EXPECT_EQ(game()->Score, score);

        runSeconds(150);
        EXPECT_TRUE(shell()->overPage->shown());
        EXPECT_EQ(shell()->overScore->text, std::to_string(score));
        EXPECT_EQ(LocalPrefs::GetInt(std::string(one.scene) + "BestHistory"), score);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
}

TEST_F(GridCompareTest, EndsBelowZeroAndBeginsAgainInPlace) {
    LocalPrefs::SetInt("TestYourEyesGrid", 3);
    play("TestYourEyes", 0);
    ASSERT_EQ(game()->list1.size(), 36u);
    Ref<Object> wrong = cells(false)[0];
    for (int i = 0; i < 4; i++) tapOn(*wrong);
    EXPECT_TRUE(game()->running());
    tapOn(*wrong);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(game()->Score, 0);

    tapButton("再玩一次");
    EXPECT_EQ(game()->Score, 20);
    EXPECT_FALSE(findObject("NotSame"));

    shell()->leave(true);
    game()->DropdownGird->set(1);
    tapButton("开始");
    EXPECT_EQ(LocalPrefs::GetInt("TestYourEyesGrid"), 1);
    EXPECT_EQ(cells(false).size(), 10u);
    for (auto& cell : cells(true)) tapOn(*cell);
    EXPECT_EQ(game()->Score, 80);
}

TEST_F(GridCompareTest, TheClockWaitsForTheSettingsButRunsOnBehindTheStartPage) {
    play("EyeChallenge", 2);
    tapOn(*cells(true)[0]);
    shell()->openSettings();
    runSeconds(5);
    EXPECT_EQ(game()->Timer, 63);
    shell()->leave(true);
    runSeconds(70);
    EXPECT_EQ(LocalPrefs::GetInt("EyeChallengeBestHistory"), 40);
    EXPECT_FALSE(shell()->overPage->on());
}

TEST_F(GridCompareTest, AThemeEndsWithTimeStandingStill) {
    for (int theme = 0; theme < themes; theme++) {
        playInTheme("ThemeEyeChallenge", theme);
        ASSERT_EQ(cells(true).size(), 5u);
        tapOn(*cells(true)[0]);
        EXPECT_EQ(game()->Score, 30);
        EXPECT_EQ(game()->Timer, 107);
    }
    EXPECT_TRUE(eyesApart({"Cell"}));
    shell()->openSettings();
    runSeconds(112);
    EXPECT_TRUE(findObject("Win"));
    EXPECT_EQ(timeScale(), 0);
    EXPECT_EQ(GameStatic::GameTrainScore, "30");

    tapButton("再玩一次");
    runSeconds(0.5);
    ASSERT_TRUE(game()->running());
    for (int i = 0; i < 5; i++) tapOn(*cells(false)[0]);
    EXPECT_TRUE(findObject("Fail"));
}

}  // namespace theme::grid_compare
