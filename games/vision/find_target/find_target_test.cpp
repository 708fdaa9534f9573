/*
 * Plays the picture search with simulated taps in a chosen difficulty, grid and skin. Each test
 * starts through play(), which goes past the wanted picture to the grid, and then taps right or
 * wrong cells by their IsImage flag. The tests cover both ways to end, by time and by score, and
 * what restarts the shuffle interval.
 */
#include "games/vision/find_target/find_target.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::find_target {
namespace {

class FindTargetTest : public GameTest {
protected:
    // The choices are stored before the scene opens, so that its dropdowns start with them.
    void play(int difficulty, int grid, int skin = 0) {
        LocalPrefs::SetInt("ClickHappyDropdownLevel", grid);
        LocalPrefs::SetInt("ClickHappyDropdownSkin", skin);
        open("ClickHappy", difficulty, true);
        tapButton("开始");
        waitForPlay();
        tapButton("记住了");
    }
    // Taps the first matching cell that findAll returns and stops there, since the tap shuffles
    // the grid.
    void tapCell(bool right) {
        for (auto& cell : findAll<ClickHappy_ItemVo>())
            if (cell->IsImage == right) return tapOn(cell->object());
    }
    // Gives the names in the order findAll meets the cells, such as "3 0 2 1 ", so a shuffle shows
    // as another text.
    std::string order() {
        std::string names;
        for (auto& cell : findAll<ClickHappy_ItemVo>()) names += cell->object().name + " ";
        return names;
    }

    ServedSkins skins;
};

TEST_F(FindTargetTest, FindsCountUntilTimeIsUp) {
    play(0, 0);
    for (int i = 0; i < 20; i++) tapCell(true);
    // 100 points at the start and 20 finds of 2 points each.
    EXPECT_EQ(shell()->score->text, "140");
    runSeconds(177);
    EXPECT_TRUE(shell()->running());
    runSeconds(3);
    EXPECT_EQ(GameStatic::GameTrainScore, "140");
    EXPECT_EQ(LocalPrefs::GetInt("ClickHappyBestScore"), 140);
    EXPECT_TRUE(shell()->overPage->on());
}

TEST_F(FindTargetTest, NineWrongTapsUseUpTheScoreInEverySkin) {
    for (int skin = 0; skin < 5; skin++) {
        play(2, 7, skin);
        std::set<std::string> pictures;
        for (auto& cell : findAll<ClickHappy_ItemVo>()) {
            pictures.insert(cell->image->picture.name());
            EXPECT_EQ(cell->IsImage,
                      cell->image->picture == findOne<ClickHappy_GameManager>()->PanelTipImage->picture);
        }
        EXPECT_EQ(pictures.size(), 30u);
        // Each wrong tap costs 12 here: 100 - 8 * 12 = 4, and the ninth stops at 0.
        for (int i = 0; i < 8; i++) tapCell(false);
        EXPECT_EQ(shell()->score->text, "4");
        tapCell(false);
        EXPECT_EQ(shell()->overScore->text, "0");
        EXPECT_TRUE(shell()->overPage->on());
    }
}

TEST_F(FindTargetTest, OnlyAFindPutsOffTheNextShuffle) {
    play(2, 7);  // every 3 s
    runSeconds(2);
    tapCell(true);
    std::string before = order();
    // This is 4 seconds into the search, past the first interval, so the order holds only if the
    // find restarted it.
    runSeconds(2);
    EXPECT_EQ(order(), before);
    tapCell(false);
    // The exchange returns the order from before the tap and keeps the new one for the last check.
    EXPECT_NE(std::exchange(before, order()), order());
    // Makes 3.1 seconds since the find, so the wrong tap can't have restarted the interval.
    runSeconds(1.1);
    EXPECT_NE(order(), before);
}

}  // namespace
}  // namespace vision::find_target
