// The match and merge games under the host.
#include "core/state/local_prefs.h"
#include "games/match/fruit_merge/fruit_merge.h"
#include "games/match/triple_merge/triple_merge.h"
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {

using MatchCourseTest = SingleCourseTest;

TEST_F(MatchCourseTest, GamesPlayUnderTheHost) {
    const std::vector<Game> games = {
        {"Popplesnap"},
        {"FusePopplesnap"},
        {"DisPopplesnap"},
        {"Compound"},
        {"FuseCom"},
        {"DisCom"},
        {"LainLianKan"},
        {"FoodChain"},
        {"ColorChain", {"开始"}, "ColorChainGame"},
        {"ZoomerMain", {"开始", "2"}, "ZoomerGame"},
        {"WaterSortPuzzle", {"开始", "2"}, "WaterSortPuzzleGame"},
        {"BalanceMaster", {"3"}, "BalanceMasterGame"},
        {"ColorSortPuzzle", {"5"}},
    };
    playEach(games, [&](const Game&) {
        if (findControl("BtnRestart")) pressThrough({"BtnRestart"});
        else pressThrough({"BtnSetting", "BtnAgain"});
        pass(1);
        EXPECT_FALSE(findControl("开始"));
    });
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
