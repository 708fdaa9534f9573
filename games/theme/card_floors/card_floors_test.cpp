/*
 * Plays the card floors through the real scene: one test wins a floor in every theme, the other
 * loses floors and checks which score and floor come back. The expected scores are worked out
 * beside the game from the number of taps that clearLayer returns.
 */
#include "games/theme/card_floors/card_floors.h"

#include "games/kit/test_play.h"
#include "games/theme/framework/theme_game_test.h"
#include "games/vision/layered_search/test_cells.h"

namespace theme::card_floors {
namespace {
using namespace vision::layered_search;

class CardFloorsTest : public ThemeGameTest {
protected:
    // Score and Layer are static and would otherwise carry over from the test before.
    CardFloorsTest() { TEBCGameManager::Score = 10, TEBCGameManager::Layer = 1; }
    void play(int theme, int grid) {
        // The grid has to be stored before the scene opens and reads it.
        LocalPrefs::SetInt("ThemeCardFloorsPullDown", grid);
        openInTheme("ThemeCardFloors", theme);
        tapButton("开始");
    }
};

TEST_F(CardFloorsTest, FloorAndScoreGoOnThroughAllThemesAndGrids) {
    int expected = 10;
    for (int theme = 0; theme < themes; theme++) {
        // Goes round the grids 0 to 6, so theme 8 plays grid 1 at 3 points a tap.
        const int grid = theme % 7;
        play(theme, grid);
        ASSERT_TRUE(canRead("第" + toText(theme + 1) + "层"));
        const auto& config = findOne<TEBCGameManager>()->LevelList->at(grid);
        EXPECT_LE(config.SkinCount, int(ThemeAssetLoad::Instance->GameAsset.size()));
        if (theme == 1) EXPECT_TRUE(eyesApart({"Tray"}));
        expected += (2 + grid) * clearLayer();
        EXPECT_EQ(GameStatic::GameTrainScore, toText(expected));
        goOn("下一层");
        EXPECT_EQ(int(findAll<LayerCell>().size()), config.LevelCount);
    }
    EXPECT_EQ(LocalPrefs::GetInt("ThemeCardFloorsHistory"), expected);
}

TEST_F(CardFloorsTest, ALostFloorIsPlayedAgainFromItsFirstScore) {
    play(0, 0);
    // Five wrong taps use up the 10 points but leave the floor running; the sixth ends it.
    for (int i = 0; i < 5; i++) tapOn(cells(false).at(0)->object());
    EXPECT_TRUE(shell()->running());
    tapOn(cells(false).at(0)->object());
    EXPECT_EQ(shell()->overScore->text, "0");
    goOn("再玩一次");

    const std::string carried = toText(10 + 2 * clearLayer());
    goOn("下一层");
    tapOn(cells(false).at(0)->object());
    tapButton("BtnSetting");
    // A minute behind the settings must not use up the floor's time, but the 42 seconds after it
    // do.
    runSeconds(60);
    tapButton("继续");
    EXPECT_TRUE(shell()->running());
    runSeconds(42);
    EXPECT_FALSE(canRead("下一层"));
    goOn("再玩一次");
    EXPECT_TRUE(canRead("第2层"));
    EXPECT_EQ(shell()->score->text, carried);

    tapButton("BtnSetting");
    tapButton("BtnHome");
    tapButton("从头开始");
    tapButton("开始");
    EXPECT_TRUE(canRead("第1层"));
    EXPECT_EQ(shell()->score->text, "10");
}

}  // namespace
}  // namespace theme::card_floors
