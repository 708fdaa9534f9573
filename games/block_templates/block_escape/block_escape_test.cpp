/*
 * Plays the real scene through fed touches and button presses, then checks the texts, popups,
 * coins and stars that result. The fixture's slide() drags one block, and solve() replays the
 * level's stored solution with it. Most checks rest on that solution being the shortest, so that a
 * clean replay earns a star. Levels are reached through the menus or with start(), whose numbers
 * count from 0.
 */
#include "games/block_templates/block_escape/block_escape.h"
#include "games/block_templates/block_escape/level_complete.h"
#include "games/block_templates/block_kit/currency.h"
#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/test_screens.h"
#include "games/kit/score.h"

namespace block_templates::block_escape {
namespace {
class BlockEscape : public BlockGameTest {
protected:
    static BlockEscapeGameManager& manager() { return *BlockEscapeGameManager::Instance(); }
    static BlockEscapeGameArea& area() { return *findOne<BlockEscapeGameArea>(); }
    static BlockEscapeLevelSaveData& board() { return manager().activeBoard(); }
    static const std::vector<Move>& solution() { return manager().activeLevel().MovesToComplete(); }
    static int coins() { return BlockPuzzleCurrencyManager::Instance()->GetAmount("BlockEscapecoins"); }

    static void slide(Move move) {
        // Let go 25 off the target in both directions, so the board has to settle the block into
        // its cell by itself.
        const Vec2 goal = area().screenPointOf(move.pos) + Vec2(25, -25);
        feed(FingerDown{1, area().screenPointOf(board().blockPositions[move.blockIndex])});
        feed(FingerMoved{1, goal});
        feed(FingerUp{1, goal});
        runSeconds(0.2);
    }
    // A start above 0 carries on with a level whose first moves are already made.
    static void solve(int from = 0) {
        for (size_t next = from; next < solution().size(); next++) slide(solution()[next]);
        runSeconds(0.5);
    }
};
}  // namespace

TEST_F(BlockEscape, AStarNeedsTheShortestWayAndIsTheScore) {
    open("BlockEscape");
    press("开始");
    press("自行车关");
    tapLevel(1);
    // The second level is still locked, so the tap leaves the list open.
    EXPECT_EQ(screen(), "pack_levels");
    tapLevel(0);
    EXPECT_TRUE(canRead("第1关"));
    // One move too many: the solution of 2 then counts as 3, which completes the level without a
    // star.
    board().movesMade++;
    solve();
    EXPECT_EQ(textAt("Moves"), "3 / 2");
    EXPECT_TRUE(canRead("本场得分：0"));
    // The first round earns the star and the second is a replay, so the score has to stay at 1.
    for (int again = 0; again < 2; again++) {
        press("BtnLevels");
        tapLevel(0);
        solve();
        EXPECT_TRUE(canRead("本场得分：1") && canRead("历史最佳：1"));
    }
    EXPECT_EQ(GameStatic::GameTrainScore, "1");
    // Offering 0 cannot beat the stored best, so this reads it back.
    EXPECT_EQ(keepBest("BlockEscapeHistroy", 0), 1);
    // The same level was completed three times but counts once.
    EXPECT_EQ(manager().NumLevelsCompleted, 1);
    press("BtnNext");
    EXPECT_TRUE(canRead("第2关"));
    solve();
    press("BtnAgain");
    EXPECT_EQ(std::pair(screen(), manager().StarAmount()), std::pair(std::string("main"), 2));
}

TEST_F(BlockEscape, TheHardestLevelsCanBeSlidThroughAndNoBlockPassesAnother) {
    open("BlockEscape");
    for (int bundle = 0; bundle < 3; bundle++) {
        start(bundle, 4, 29);
        const int furthest = board().reach(manager().activeLevel(), 0).second;
        // Aims at column 9, but the block must stop at the furthest cell it can reach.
        slide({0, manager().activeLevel().Blocks()[0].slidTo(9)});
        EXPECT_EQ(board().blockPositions[0].x, furthest);
        press("BtnUndo");
        solve();
        // The star also shows that the undone slide is not counted as a move.
        EXPECT_EQ(manager().StarAmount(), bundle + 1);
        press("BtnPacks");
    }
}

TEST_F(BlockEscape, AHintLeadsToTheEndAndOutlastsTheScene) {
    open("BlockEscape");
    start(1, 1, 5);
    slide(solution()[0]);
    press("BtnHint");
    press("BtnHint");
    // The second press is refused, so 50 coins are paid once out of 200, and the reset has taken
    // back the slide made before the hint.
    EXPECT_EQ(std::pair(coins(), board().movesMade), std::pair(150, 0));
    slide(solution()[0]);
    // With a hint in use, neither undo nor dragging back may move the hinted block from its place;
    // the check after reopening relies on this.
    press("BtnUndo");
    slide({solution()[0].blockIndex, manager().activeLevel().Blocks()[solution()[0].blockIndex].pos});

    open("BlockEscape");
    start(1, 1, 5);
    EXPECT_EQ(board().blockPositions[solution()[0].blockIndex], solution()[0].pos);
    // The hint now points at the block of the second move.
    EXPECT_TRUE(area().blockObject(solution()[1].blockIndex).find("Arrow")->shown() &&
                findObject("Ghost(Clone)"));
    // The first move survived the reopening, so solving goes on from the second.
    solve(1);
    EXPECT_TRUE(popupOpen("level_complete"));
    EXPECT_FALSE(findObject("Ghost(Clone)"));
}

TEST_F(BlockEscape, PacksOpenForStarsOrCoinsAndTenLevelsPay) {
    open("BlockEscape");
    press("开始");
    press("大巴车关");
    EXPECT_TRUE(popupOpen("not_enough_stars"));
    pressKey(Key::escape);
    press("消防车关");
    press("BtnYes");
    EXPECT_EQ(std::pair(screen(), coins()), std::pair(std::string("pack_levels"), 100));
    EXPECT_THAT(findAll<BlockPuzzleLevelListItem>(), testing::Contains(testing::Truly([](auto& item) {
                    return item->object().find("Face/Lock")->shown() &&
                           item->levelNumberText->object().shown();
                })))
        << "a locked level keeps its number";
    press("BtnBack");
    press("BtnRight");
    // Leaves 99 coins, too few for a pack that costs 100.
    BlockPuzzleCurrencyManager::Instance()->TrySpend("BlockEscapecoins", 1);
    press("消防车关");
    press("BtnYes");
    EXPECT_TRUE(popupOpen("not_enough_coins"));
    press("好的");

    start(0, 0, 0);
    for (int level = 0; level < 10; level++) {
        if (level > 0) press("BtnNext");
        solve();
    }
    runSeconds(1.5);
    // The popup still reads 10 although the count is already back at 0.
    EXPECT_TRUE(canRead("10 / 10") && canRead("+100"));
    // 99 coins and the gift of 100 make 199.
    EXPECT_EQ(std::pair(coins(), manager().NumLevelsCompleted), std::pair(199, 0));
    // The stars from the ten levels are enough to open the third pack.
    EXPECT_FALSE(manager().IsPackLocked(manager().bundleInfos[0].packInfos[2]));

    std::string shown;
    findOne<BlockEscapeCoinAnimationController>()->Play(findObject("RewardCoin"), 25,
                                                        [&](int, int) { shown += textAt("Purse") + " "; });
    runSeconds(2);
    // The purse is replayed from 199 - 25 = 174 in steps of 9, 8 and 8: 183, 191, 199. The
    // callback reads the text three times, the first time while it still shows 199.
    EXPECT_EQ(shown + textAt("Purse"), "199 183 191 199");
}

TEST_F(BlockEscape, ADamagedSaveIsPutAsideAndLevelsStillComplete) {
    open("BlockEscape");
    const std::string file = edition().saveFolder() + "/game.json";
    // The world ends before the broken text is written, so the running game cannot save over it.
    // The path is taken earlier, while the edition is still there to ask.
    endWorld();
    writeFile(file, "{\"stars_earned\": [");
    open("BlockEscape");
    // The broken file has to be reported and kept under another name.
    EXPECT_TRUE(complained("game.json") && fileExists(file + ".damaged"));
    start(0, 0, 0);
    solve();
    EXPECT_TRUE(popupOpen("level_complete"));
}

}  // namespace block_templates::block_escape
