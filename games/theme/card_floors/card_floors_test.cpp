#include "games/theme/card_floors/card_floors.h"

#include "games/theme/framework/theme_game_test.h"

namespace theme::card_floors {
namespace {
using vision::layered_search::LayerBoard, vision::layered_search::LayerCell;

class CardFloorsTest : public ThemeGameTest {
protected:
    CardFloorsTest() { TEBCGameManager::Score = 10, TEBCGameManager::Layer = 1; }
    void play(int theme, int grid) {
        LocalPrefs::SetInt("ThemeCardFloorsPullDown", grid);
        openInTheme("ThemeCardFloors", theme);
        tapButton("开始");
    }
    std::vector<Ref<LayerCell>> cards(bool targets) {
        const Picture wanted = findOne<LayerBoard>()->ImageGameScelet->picture;
        auto all = findAll<LayerCell>();
        std::erase_if(all, [&](auto& card) { return (card->copies[0]->picture == wanted) != targets; });
        return all;
    }
    int clearFloor() {
        auto targets = cards(true);
        for (auto& card : targets) tapOn(card->object());
        return int(targets.size());
    }
    void goOn(const std::string& button) {
        runSeconds(0.5);
        tapButton(button);
        runSeconds(0.3);
    }
};

TEST_F(CardFloorsTest, FloorAndScoreGoOnThroughAllThemesAndGrids) {
    int expected = 10;
    for (int theme = 0; theme < themes; theme++) {
        const int grid = theme % 7;
        play(theme, grid);
        ASSERT_TRUE(canRead("第" + toText(theme + 1) + "层"));
        const auto& config = findOne<TEBCGameManager>()->LevelList->at(grid);
        EXPECT_LE(config.SkinCount, int(ThemeAssetLoad::Instance->GameAsset.size()));
        if (theme == 1) EXPECT_TRUE(eyesApart({"Tray"}));
        expected += (2 + grid) * clearFloor();
        EXPECT_EQ(GameStatic::GameTrainScore, toText(expected));
        goOn("下一层");
        EXPECT_EQ(int(findAll<LayerCell>().size()), config.LevelCount);
    }
    EXPECT_EQ(LocalPrefs::GetInt("ThemeCardFloorsHistory"), expected);
}

TEST_F(CardFloorsTest, ALostFloorIsPlayedAgainFromItsFirstScore) {
    play(0, 0);
    for (int i = 0; i < 5; i++) tapOn(cards(false).at(0)->object());
    EXPECT_TRUE(shell()->running());
    tapOn(cards(false).at(0)->object());
    EXPECT_EQ(shell()->overScore->text, "0");
    goOn("再玩一次");

    const std::string carried = toText(10 + 2 * clearFloor());
    goOn("下一层");
    tapOn(cards(false).at(0)->object());
    tapButton("BtnSetting");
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
