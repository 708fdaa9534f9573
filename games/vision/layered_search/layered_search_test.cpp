/*
 * Plays whole layers by tapping cells and checks what a win, a loss and the way home do to score
 * and layer number. cells() and clearLayer() find the targets by comparing pictures with the
 * wanted one, so the random deal doesn't matter.
 */
#include "games/vision/layered_search/layered_search.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/vision/layered_search/test_cells.h"

namespace vision::layered_search {
namespace {

class LayeredSearchTest : public GameTest {
protected:
    // The statics outlast a scene, so a test would otherwise start with the last one's score and
    // layer.
    LayeredSearchTest() { EBC_GameManager::Score = 10, EBC_GameManager::Layer = 1; }
    void play(const std::string& scene, int difficulty, int grid) {
        // The grid is a stored choice, which has to be there before the scene opens.
        LocalPrefs::SetInt(scene + "Level", grid);
        open(scene, difficulty);
    }
    std::string score() { return shell()->score->text; }
};

TEST_F(LayeredSearchTest, EachClearedLayerHandsItsScoreOn) {
    // The points are difficulty + grid + 1: 0 + 0 + 1 = 1, and 2 + 6 + 1 = 9.
    for (auto [scene, difficulty, grid, points] :
         {std::tuple{"LayeredSearch", 0, 0, 1}, {"LayeredSearchBig", 2, 6, 9}}) {
        play(scene, difficulty, grid);
        EXPECT_TRUE(eyesApart({"Tray"}));
        int expected = 10;
        for (int layer = 1; layer <= 30; layer++) {
            ASSERT_TRUE(canRead("第" + toText(layer) + "层"));
            EXPECT_EQ(score(), toText(expected));
            expected += points * clearLayer();
            EXPECT_EQ(GameStatic::GameTrainScore, toText(expected));
            tapButton("下一层");
        }
        EXPECT_EQ(LocalPrefs::GetInt(std::string(scene) + "History"), expected);
        tapButton("BtnSetting");
        tapButton("BtnHome");
        EXPECT_EQ(EBC_GameManager::Layer, 1);
    }
}

TEST_F(LayeredSearchTest, ADecoyCostsAtEveryTapAndAFoundCellCountsOnce) {
    play("LayeredSearchBig", 1, 4);  // 6 points
    // With a single target the first find would already end the layer.
    ASSERT_GT(cells(true).size(), 1u);
    // The second tap must add nothing: 10 + 6 = 16, not 22.
    for (int i = 0; i < 2; i++) tapOn(cells(true)[0]->object());
    EXPECT_EQ(score(), "16");
    // A decoy stays touchable, so both taps cost: 16 - 12 = 4.
    for (int i = 0; i < 2; i++) tapOn(cells(false)[0]->object());
    EXPECT_EQ(score(), "4");
    // 4 - 6 falls below zero, which loses the layer and shows 0.
    tapOn(cells(false)[0]->object());
    EXPECT_EQ(shell()->overScore->text, "0");
    EXPECT_EQ(shell()->overScore->color, Color::hex(0xAB7BED));
    EXPECT_FALSE(canRead("下一层"));
}

TEST_F(LayeredSearchTest, TimeRunningOutLeadsBackToTheFirstLayer) {
    play("LayeredSearch", 0, 0);
    clearLayer();
    tapButton("下一层");
    Ref<Image> bar = findOne<LayerBoard>()->ImageGameTime;
    // The second layer starts with its full time, whatever the first one used.
    EXPECT_EQ(bar->amount, 1);
    runSeconds(39);
    EXPECT_TRUE(shell()->running());
    runSeconds(2);
    EXPECT_EQ(bar->amount, 0);
    tapButton("再玩一次");
    EXPECT_TRUE(canRead("第1层"));
    // The points won in the first layer are gone as well.
    EXPECT_EQ(score(), "10");
}

}  // namespace
}  // namespace vision::layered_search
