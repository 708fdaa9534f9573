/*
 * Plays whole games by tapping tiles, with the targets found as a child would find them, by the
 * colour named in the tip. The grid and the minutes are stored as preferences before the scene
 * opens, because the game reads its choices when play begins. Scores, clock and start page are
 * then checked through the shell.
 */
#include "games/vision/find_coloured/find_coloured.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::find_coloured {
namespace {

class FindColouredTest : public GameTest {
protected:
    void play(const std::string& scene, int grid, int minutes) {
        LocalPrefs::SetInt(scene + "_matrix", grid);
        LocalPrefs::SetInt(scene + "_minute", minutes);
        open(scene, 3, true);
        tapButton("开始");
    }
    // As a child tells them apart: by the colour that the tip names.
    std::vector<Ref<SC_Cell>> tiles(bool named) {
        const Color color = canRead("红色")   ? Color{1, 0, 0, 1}
                            : canRead("绿色") ? Color{0, 1, 0, 1}
                                              : Color{0, 0, 1, 1};
        auto all = findAll<SC_Cell>();
        // A tile goes when its having the named colour differs from what was asked, so false
        // leaves the wrong tiles.
        std::erase_if(all, [&](auto& tile) { return (tile->Image->color == color) != named; });
        return all;
    }
    int clock() { return std::stoi(shell()->time->text); }
};

TEST_F(FindColouredTest, RoundsFollowEachOtherUntilTimeIsUp) {
    // Each entry holds the scene, the index of the grid, the most targets of a round and the words
    // before the final score.
    for (auto [scene, grid, most, label] :
         {std::tuple{"SuperChallenge", 0, 3, "本场得分："}, {"CityChallenge", 5, 8, ""}}) {
        play(scene, grid, 0);
        EXPECT_TRUE(eyesApart());
        int found = 0;
        std::set<int> counts;
        for (int round = 0; round < 60; round++) {
            // The list is taken once for each round, since the last tap deals the same cells anew.
            auto targets = tiles(true);
            int left = int(targets.size());
            counts.insert(left);
            found += left;
            for (auto& tile : targets) {
                // The tip is read before the tap, and left is lowered after its value is used:
                // three targets must read 3, 2 and 1.
                ASSERT_TRUE(canRead("温馨提示：请找出" + toText(left--) + "张"));
                tapOn(tile->object());
                // After the last target the tile already belongs to the next round, where a second
                // tap could score or cost a second.
                if (left > 0) tapOn(tile->object());  // it is gone
            }
        }
        // Sixty rounds make it nearly certain that both the smallest and the largest number come
        // up.
        EXPECT_EQ(*counts.begin(), 2);
        EXPECT_EQ(*counts.rbegin(), most);
        // Choice 0 is 180 seconds, so this goes past the end however little time the taps took.
        runSeconds(184);
        EXPECT_EQ(shell()->overScore->text, label + toText(found * (grid + 1)));
        EXPECT_EQ(LocalPrefs::GetInt(std::string(scene) + "Best"), found * (grid + 1));
        // The score is kept as the scene's own best and must not reach the training score.
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
}

TEST_F(FindColouredTest, AWrongTileCostsASecondAndThePauseNone) {
    play("CityChallenge", 2, 1);
    for (int i = 0; i < 3; i++) tapOn(tiles(false)[0]->object());
    // Choice 1 gives 300 seconds, and three wrong taps take one each.
    EXPECT_EQ(clock(), 297);
    tapButton("BtnSetting");
    runSeconds(5);
    EXPECT_EQ(clock(), 297);
    tapButton("继续");
    while (shell()->running()) tapOn(tiles(false)[0]->object());
    // Wrong taps can bring the clock to 0 while the game still runs, so the loop goes on tapping
    // until the clock's next step, and the time must not fall below 0.
    EXPECT_EQ(clock(), 0);
}

TEST_F(FindColouredTest, OnlyItsOwnRestartSkipsTheStartPage) {
    open("SuperChallenge", 1);
    EXPECT_FALSE(shell()->running());
    shell()->leave(false);
    runSeconds(0.1);
    // What was left a moment ago is another scene, so this one must still show its start page.
    open("CityChallenge", 1);
    EXPECT_FALSE(shell()->running());
    open("SuperChallenge", 1, true);  // a later course
    EXPECT_TRUE(shell()->running());
    shell()->leave(true);
    runSeconds(0.1);
    EXPECT_FALSE(shell()->running());
}

}  // namespace
}  // namespace vision::find_coloured
