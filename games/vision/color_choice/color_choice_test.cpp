/*
 * Plays the colour game from its stored levels to its saved result. Each test writes the two
 * dropdown preferences before opening the scene, then reads the manager and the tiles. Right
 * answers go straight to the tile's method, while waiting is simulated time.
 */
#include "games/vision/color_choice/color_choice.h"

#include "games/kit/game_test.h"

namespace vision::color_choice {

class ColorChoiceTest : public GameTest {
protected:
    void play(int difficulty, int gridLevel) {
        LocalPrefs::SetInt("ColorChoiceDifficultyDropdown", difficulty);
        LocalPrefs::SetInt("ColorChoiceLevelDropdown", gridLevel);
        open("ColorChoice");
    }
    Ref<ColorChoice_Manager> game() { return findOne<ColorChoice_Manager>(); }
};

TEST_F(ColorChoiceTest, LevelsSetSizeTimeAndPoints) {
    struct Case {
        int difficulty, gridLevel, timer, points;
        float cell;
    };
    // Points are the side times one more than the difficulty: 3 * 3 = 9, 5 * 1 = 5, 4 * 2 = 8. The
    // cells and a gap of 1 between them fill the same width: 3 * 216 + 2, 5 * 129.2 + 4 and 4 *
    // 161.75 + 3 are all 650.
    for (const Case& one : {Case{2, 0, 2, 9, 216}, {0, 2, 4, 5, 129.2f}, {1, 1, 3, 8, 161.75f}}) {
        play(one.difficulty, one.gridLevel);
        EXPECT_EQ(game()->timer, one.timer);
        EXPECT_EQ(game()->AddScore, one.points);
        EXPECT_NEAR(game()->GridLayoutGroup->cell.x, one.cell, 0.001f);
        auto tiles = findAll<ColorChoice_Item>();
        int side = one.gridLevel + 3;
        EXPECT_EQ(int(tiles.size()), side * side);
        EXPECT_EQ(std::count_if(tiles.begin(), tiles.end(), [](auto& tile) { return tile->IsColor; }), 1);
        EXPECT_EQ(game()->shell().time->text, "02:59");
    }
}

TEST_F(ColorChoiceTest, IsLostByWaitingAndWonByPlaying) {
    play(0, 0);
    // From 100 points, 33 missed questions of 4 seconds leave 1, so play goes on; the next miss
    // ends it.
    runSeconds(4 * 33);
    EXPECT_TRUE(game()->running());
    runSeconds(6);
    EXPECT_FALSE(game()->running());
    EXPECT_EQ(GameStatic::GameTrainScore, "-2");  // after 34 questions of 3 points
    EXPECT_FALSE(shell()->wonSign->on());

    play(0, 0);
    for (int i = 0; i < 70; i++) {
        auto tiles = findAll<ColorChoice_Item>();
        (*std::find_if(tiles.begin(), tiles.end(), [](auto& tile) { return tile->IsColor; }))->CooseButton();
    }
    EXPECT_EQ(game()->Score, 310);
    runSeconds(181);
    // The 44 questions missed after the taps cost 132 of the 310 points.
    EXPECT_EQ(GameStatic::GameTrainScore, "178");
    EXPECT_EQ(LocalPrefs::GetInt("ColorChoicetHistory"), 178);
    EXPECT_TRUE(shell()->wonSign->on());
}

}  // namespace vision::color_choice
