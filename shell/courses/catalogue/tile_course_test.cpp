// The tile-clearing puzzles under the host. They bring their own pages and change scenes by themselves.
#include "core/state/local_prefs.h"
#include "games/kit/test_play.h"
#include "games/tile_templates/bubble_merge/bubble_merge.h"
#include "games/tile_templates/bus_stop/bus_stop.h"
#include "games/tile_templates/hex_arrows/hex_arrows.h"
#include "games/tile_templates/hex_arrows/puzzle_maker.h"
#include "games/tile_templates/tile_kit/save_file.h"
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {
namespace {
using namespace tile_templates;

// Each test begins in the FullyOpenMode list, entered after the base constructor has the files
// served. The destructor keeps an order: the world ends, then pending writes are finished, and the
// bus game's save state is unloaded last, when no object of the test's world is left to use it.
class TileCourseTest : public SingleCourseTest {
protected:
    TileCourseTest() { enterMode(child, "FullyOpenMode"); }
    ~TileCourseTest() override {
        endWorld();
        finishWriting();
        BusStopSaveController::Unload();
    }

    void tap(Object& thing) {
        tapOn(thing);
        pass(1);
    }
};
}  // namespace

// The two courses have different ids, "BusStop@0" and "BusStop@1", so what carries over is the
// game's own progress and not the state of one course.
TEST_F(TileCourseTest, BusStopGoesOnWhereTheCourseBeforeEnded) {
    using bus_stop::BusStopLevelController;
    ASSERT_NO_FATAL_FAILURE(beginCourse("BusStop", 0));
    pressThrough({"开始"});
    // Wins the first level: the cells are tapped in the order of the map, and the button for the
    // next level appears only if that order clears the board.
    for (Cell cell : BusStopLevelController::Instance->LevelMap.cells())
        tap(BusStopLevelController::Instance->GetLevelElement(cell)->object());
    pass(4);
    pressThrough({"下一关"});
    // One tap leaves the second level unfinished, so the course ends in the middle of it.
    tap(BusStopLevelController::Instance->GetLevelElement({1, 0})->object());
    pressThrough({"BtnSetting"});
    ASSERT_NO_FATAL_FAILURE(endCourse());

    ASSERT_NO_FATAL_FAILURE(beginCourse("BusStop", 1));
    pressThrough({"开始"});
    EXPECT_TRUE(canRead("第2关") && canRead("400"));
    tap(BusStopLevelController::Instance->GetLevelElement({1, 0})->object());
    EXPECT_TRUE(findControl("Undo"));
    // This time the course ends on the shop page, outside any level.
    pressThrough({"BtnSetting", "BtnHome", "商店"});
    ASSERT_NO_FATAL_FAILURE(endCourse());
    EXPECT_EQ(sent("/appUser/endTrain").size(), 2u);
}

TEST_F(TileCourseTest, HexArrowsMayEndWhileTheCoinsFly) {
    using hex_arrows::board;
    ASSERT_NO_FATAL_FAILURE(beginCourse("HexArrows", 0));
    pressThrough({"开始", "1", "BtnSetting", "BtnAgain"});
    // The solution is worked out once, from the board as "BtnAgain" restarted it; each platform is
    // looked up only when its turn comes.
    for (Cell cell : solve(board().LevelData)) tap(board().PlatformsGrid.Get(cell)->object());
    pressThrough({"下一关"});
    ASSERT_NO_FATAL_FAILURE(endCourse());

    ASSERT_NO_FATAL_FAILURE(beginCourse("HexArrows", 1));
    pressThrough({"开始", "2"});
    EXPECT_TRUE(canRead("第2关"));
    pressThrough({"BtnSetting"});
    ASSERT_NO_FATAL_FAILURE(endCourse());
    EXPECT_EQ(sent("/appUser/endTrain").size(), 2u);
}

TEST_F(TileCourseTest, BubbleMergeMayEndInPlayOrPaused) {
    // Set before the game opens, because the test goes into level 2 without having won level 1.
    LocalPrefs::SetInt("MCMaxLevel", 1);
    for (int difficulty : {0, 1}) {
        ASSERT_NO_FATAL_FAILURE(beginCourse("BubbleMerge", difficulty));
        pressThrough({"开始", "1", "BtnSetting", "BtnHome", "开始", "2", "BtnSetting", "BtnAgain"});
        EXPECT_TRUE(bubble_merge::controller().IsGameplayActive);
        EXPECT_FALSE(bubble_merge::board().GetBubbles().empty());
        // Difficulty 0 ends in the settings, difficulty 1 in play.
        if (difficulty == 0) pressThrough({"BtnSetting"});
        ASSERT_NO_FATAL_FAILURE(endCourse());
    }
    EXPECT_EQ(sent("/appUser/endTrain").size(), 2u);
}

}  // namespace courses::catalogue
