#include "games/theme/picture_matching/picture_matching.h"

#include "games/kit/test_play.h"
#include "games/theme/framework/theme_game_test.h"
#include "games/vision/target_matching/test_pictures.h"

namespace theme::picture_matching {
namespace {
using namespace vision::target_matching;

class PictureMatchingTest : public ThemeGameTest {
protected:
    PictureMatchingTest() { ThemeMatchingManager::progress = {}; }
};

TEST_F(PictureMatchingTest, LevelAndScoreGoOnThroughAllThemes) {
    int expected = 10;
    for (int theme = 0; theme < themes; theme++) {
        openInTheme("ThemeMatching", theme);
        tapButton("开始");
        ASSERT_TRUE(canRead("第" + toText(theme + 1) + "关"));
        EXPECT_EQ(findAll<MatchingPicture>().size(), 7u);
        if (theme == 0) EXPECT_TRUE(eyesApart({"Target", "Background"}));
        expected += 2 * clearLevel();
        EXPECT_EQ(GameStatic::GameTrainScore, toText(expected));
        goOn("下一关");
        EXPECT_TRUE(shell()->running());
    }
    EXPECT_EQ(LocalPrefs::GetInt("ThemeMatchingHistory"), expected);
}

TEST_F(PictureMatchingTest, ANegativeScoreStaysUntilItIsReset) {
    ThemeMatchingManager::progress = {4, 2};
    openInTheme("ThemeMatching", 0);
    tapButton("开始");
    for (int i : {0, 0}) tapOn(pictures(false).at(i)->object());
    EXPECT_TRUE(shell()->running());
    tapOn(pictures(false).at(1)->object());
    EXPECT_EQ(GameStatic::GameTrainScore, "-2");
    runSeconds(1);
    EXPECT_FALSE(canRead("下一关"));
    goOn("再玩一次");
    EXPECT_TRUE(canRead("第4关"));
    tapOn(pictures(false).at(0)->object());
    EXPECT_EQ(GameStatic::GameTrainScore, "-4");

    goOn("BtnHome");
    tapButton("从头开始");
    EXPECT_FALSE(canRead("从头开始"));
    tapButton("开始");
    EXPECT_TRUE(canRead("第1关"));
    EXPECT_EQ(shell()->score->text, "10");

    ThemeMatchingManager::progress = {1, -4};
    openInTheme("ThemeMatching", 0);
    tapButton("开始");
    tapOn(pictures(true).at(0)->object());
    runSeconds(1);
    EXPECT_FALSE(findObject("Fail")) << "a right tap never loses";
}

}  // namespace
}  // namespace theme::picture_matching
