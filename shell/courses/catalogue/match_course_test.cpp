// The match and merge games under the host.
#include "core/state/local_prefs.h"
#include "games/match/fruit_merge/fruit_merge.h"
#include "games/match/triple_merge/touch_game.h"
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {

using MatchCourseTest = SingleCourseTest;

// Each is begun, begun anew, and ended by the host: in play or, every other one, in its settings.
TEST_F(MatchCourseTest, GamesPlayUnderTheHost) {
    struct Game {
        std::string scene, playScene;
        std::vector<std::string> buttons;  // from its first page into play
    };
    const Game games[] = {
        {"Popplesnap", "Popplesnap", {"开始"}},
        {"FusePopplesnap", "FusePopplesnap", {"开始"}},
        {"DisPopplesnap", "DisPopplesnap", {"开始"}},
        {"Compound", "Compound", {"开始"}},
        {"FuseCom", "FuseCom", {"开始"}},
        {"DisCom", "DisCom", {"开始"}},
        {"LainLianKan", "LainLianKan", {"开始"}},
        {"FoodChain", "FoodChain", {"开始"}},
        {"ColorChain", "ColorChainGame", {"开始"}},
        {"ZoomerMain", "ZoomerGame", {"开始", "2"}},
        {"WaterSortPuzzle", "WaterSortPuzzleGame", {"开始", "2"}},
        {"BalanceMaster", "BalanceMasterGame", {"3"}},
        {"ColorSortPuzzle", "ColorSortPuzzle", {"5"}},
    };
    enterMode(child, "FullyOpenMode");
    size_t played = 0;
    for (const auto& [scene, playScene, buttons] : games) {
        SCOPED_TRACE(scene);
        ASSERT_NO_FATAL_FAILURE(beginCourse(scene));
        pressInTurn(buttons);
        EXPECT_EQ(sceneName(), playScene);
        if (findControl("BtnRestart")) {
            press("BtnRestart");
        } else {
            press("BtnSetting");
            pass(1);
            press("BtnAgain");
        }
        pass(2);
        EXPECT_EQ(sceneName(), playScene);
        EXPECT_FALSE(findControl("开始"));
        EXPECT_EQ(timeScale(), 1);
        if (played++ % 2) press("BtnSetting");
        ASSERT_NO_FATAL_FAILURE(endCourse());
    }
    EXPECT_EQ(sent("/appUser/endTrain").size(), played);
}

TEST_F(MatchCourseTest, TheFarmKeepsItsBoardWhenTheHostEndsTheCourse) {
    using namespace match::triple_merge;
    enterMode(child, "FullyOpenMode");
    ASSERT_NO_FATAL_FAILURE(beginCourse("TF_GameMenu"));
    press("开始");
    pass(1);
    Ref<TF_TouchGame> game = findOne<TF_TouchGame>();
    const std::string seeded = game->farm.text();
    const Cell cell = game->farm.cellsWith(Code::empty).front();
    for (int tap = 0; tap < 2; tap++) game->OnBoardTap(cell);
    pass(1);
    const std::string left = game->farm.text();
    EXPECT_NE(left, seeded);
    game->TouchItems("bomb");  // its panel is still open when the course ends
    ASSERT_NO_FATAL_FAILURE(endCourse());
    EXPECT_EQ(TF_GameData::load().farm.text(), left);
}

TEST_F(MatchCourseTest, FruitMergeBanksItsCoinsWhenTheHostEndsTheCourse) {
    enterMode(child, "FullyOpenMode");
    ASSERT_NO_FATAL_FAILURE(beginCourse("Compound"));
    press("开始");
    pass(1);
    findOne<match::fruit_merge::ComUIManager>()->AddScore(250);
    ASSERT_NO_FATAL_FAILURE(endCourse());
    EXPECT_EQ(LocalPrefs::GetInt("CompoundCoin"), 2);
}

}  // namespace courses::catalogue
