/*
 * Plays the puzzle through its real screens with simulated fingers, presses and save files. The
 * fixture turns a shape's solution cell into a screen point and drags the shape there, so a solved
 * level passes through picking up, snapping and recording just as in play. The tests then compare
 * what the screen shows with the manager's board, the coins and the saved file. Opening the game a
 * second time within a test shows what outlives a restart.
 */
#include "games/block_templates/block_placement/block_placement.h"
#include "games/block_templates/block_kit/currency.h"
#include "games/block_templates/block_kit/test_screens.h"
#include "games/block_templates/block_placement/game_area.h"
#include "games/block_templates/block_placement/level_complete.h"

namespace block_templates::block_placement {
namespace {
class BlockPuzzle : public BlockGameTest {
protected:
    static BlockPuzzleGameManager& manager() { return *BlockPuzzleGameManager::Instance(); }
    static BlockPuzzleGameArea& area() { return *findOne<BlockPuzzleGameArea>(); }
    static int coins() { return BlockPuzzleCurrencyManager::Instance()->GetAmount("coins"); }
    static std::string saveFile() { return dataFolder() + "/SaveFiles/game.json"; }
    static auto& placed() { return manager().activeBoard().placedCellPositions; }
    static int hintsShown() { return findObject("placed_hints_container")->childCount(); }

    // Picks the shape up and holds it with its anchor at this point of the screen. Answers where the finger
    // is.
    static Vec2 carry(int index, Vec2 anchorGoal) {
        // The first tile of a shape stands for its anchor, as it does in the dragging code.
        const Object& anchor = *area().shapes()[index].tiles[0];
        const Vec2 start = screenPoint(anchor);
        feed(FingerDown{1, start});
        // Touching the shape lifts it above the finger, so the anchor is measured again after the
        // touch. If it was touched at (100, 100) and now lies at (100, 160), a goal of (300, 400)
        // needs the finger at (300, 340).
        const Vec2 finger = start + anchorGoal - screenPoint(anchor);
        feed(FingerMoved{1, finger});
        return finger;
    }
    static void drop(int index, Vec2 anchorGoal) { feed(FingerUp{1, carry(index, anchorGoal)}); }
    static Vec2 placeOf(int index) {
        return screenPoint(*area().tileAt(manager().activeLevel().Shapes()[index].Anchor()));
    }
    static void solve() {
        // Shapes already on the board are left alone, so a level can also be finished from
        // halfway. The small offset makes each drop rely on snapping to the nearest tile.
        for (int index = 0; index < int(placed().size()); index++)
            if (!placed()[index]) drop(index, placeOf(index) + Vec2(9, -9));
        runSeconds(0.5);
    }
};
}  // namespace

TEST_F(BlockPuzzle, FromHomeThroughTheFirstLevelsAndBack) {
    open("BlockPuzzle");
    press("开始");
    press("小鸡关");
    // The second level is still locked, as the first has not been won, so the tap must leave the
    // list open.
    tapLevel(1);
    EXPECT_EQ(screen(), "pack_levels");
    tapLevel(0);
    EXPECT_TRUE(canRead("第1关"));
    solve();
    EXPECT_TRUE(popupOpen("level_complete"));
    EXPECT_EQ(findObject("GiftCount")->get<Text>()->text, "1 / 25");
    press("BtnNext");
    EXPECT_TRUE(canRead("第2关"));
    solve();
    press("BtnAgain");
    EXPECT_FALSE(placed()[0]);
    solve();
    press("BtnLevels");
    tapLevel(2);
    EXPECT_TRUE(canRead("第3关"));
    press("BtnSetting");
    press("BtnLevels");
    press("BtnBack");
    // The second level was won twice but counts once.
    EXPECT_TRUE(findControl("2 / 25"));
    pressKey(Key::escape);
    EXPECT_EQ(screen(), "main");
    EXPECT_FALSE(findControl("BtnBack"));
}

TEST_F(BlockPuzzle, TheEasiestAndHardestLevelOfEachKindAreWonByDragging) {
    open("BlockPuzzle");
    for (int bundle = 0; bundle < 4; bundle++) {
        // The first level of the first pack and the last level of the last one. After the latter
        // nothing follows, so there must be no button for a next level.
        for (auto [pack, index] : {std::pair{0, 0}, {4, 49}}) {
            start(bundle, pack, index);
            // Each shape has to fit its place in the tray; the extra 1 allows for rounding.
            for (const auto& shape : area().shapes())
                EXPECT_TRUE(glm::all(glm::lessThan(areaOnScreen(*shape.tileContainer).size(),
                                                   areaOnScreen(*shape.shapeContainerMarker).size() + 1.0f)));
            solve();
            ASSERT_TRUE(popupOpen("level_complete")) << bundle << " " << pack;
            EXPECT_EQ(bool(findControl("BtnNext")), pack == 0);
            runSeconds(6);
            press("BtnLevels");
        }
    }
}

TEST_F(BlockPuzzle, AShapeThatDoesNotFitGoesBackToTheTray) {
    open("BlockPuzzle");
    start(0, 2, 0);
    const Vec2 finger = carry(0, placeOf(0));
    EXPECT_TRUE(findObject("placed_hints_container/tile_container")->shown());  // the preview
    // A second finger must neither pick up another shape nor disturb the one that is held.
    feed(FingerDown{2, screenPoint(*area().shapes()[1].shapeContainerMarker)});
    feed(FingerUp{2, placeOf(1)});
    feed(FingerUp{1, finger});
    EXPECT_TRUE(placed()[0] && !placed()[1]);
    // The preview shares its container with the hints, so a count of 0 also shows that it was
    // removed after the drop.
    EXPECT_EQ(hintsShown(), 0);

    // Shape 0 already covers this place, so shape 1 is refused.
    drop(1, placeOf(0));
    EXPECT_FALSE(placed()[1]);
    const Vec2 tray = screenPoint(*findObject("Tray"));
    // A cancelled touch returns the shape to its last recorded cell, although it was over the
    // tray. The real drop that follows does send it to the tray.
    feed(FingerUp{1, carry(0, tray), true});  // taken away
    EXPECT_TRUE(placed()[0]);
    drop(0, tray);
    EXPECT_FALSE(placed()[0]);
    EXPECT_EQ(area().shapes()[0].tileContainer->parent(), area().shapes()[0].shapeContainerMarker);

    // Neither a reset nor the back key is troubled by a shape in the air.
    for (bool resets : {true, false}) {
        // The reset or the back key ends the drag, so the finger that is lifted afterwards must
        // not place anything.
        const Vec2 held = carry(0, placeOf(0));
        if (resets) findObject("BtnReset")->get<Button>()->press();
        else pressKey(Key::escape);
        feed(FingerUp{1, held});
        EXPECT_FALSE(placed()[0]);
    }
}

TEST_F(BlockPuzzle, HintsCostCoinsAndStayWithTheBoard) {
    open("BlockPuzzle");
    start(0, 0, 0);
    const int before = coins();
    drop(0, placeOf(0));
    // Shape 0 lies on its own anchor, which leaves shape 1 as the only candidate. The second press
    // finds none and must not be charged.
    for (int twice = 0; twice < 2; twice++) press("BtnHint");
    EXPECT_EQ(manager().activeBoard().hintsPlaced, std::vector{1});
    EXPECT_EQ(coins(), before - manager().hintCoinCost);

    open("BlockPuzzle");
    // A shape that is not on the board is saved as -1,-1, and the hint on shape 1 is saved beside
    // it.
    EXPECT_NE(readText(saveFile()).find(R"(,-1,-1","hints_placed":[1]}}]})"), std::string::npos);
    start(0, 0, 0);
    EXPECT_TRUE(placed()[0]);
    EXPECT_TRUE(area().shapes()[0].tileContainer->isBelow(*findObject("placed_shapes_container")));
    press("BtnReset");
    EXPECT_EQ(hintsShown(), 1);

    // Leaves one coin less than a hint costs: with 500 coins and a price of 50, 451 are spent and
    // 49 stay.
    BlockPuzzleCurrencyManager::Instance()->TrySpend("coins", coins() - manager().hintCoinCost + 1);
    EXPECT_EQ(findObject("Bulb")->get<Image>()->picture.name(), "block_placement/hint-off");
    press("BtnHint");
    EXPECT_TRUE(popupOpen("not_enough_coins") && canRead("金币不够"));
    EXPECT_EQ(hintsShown(), 1);
}

TEST_F(BlockPuzzle, TheTwentyFifthLevelBringsItsGiftOnce) {
    // Levels count from 0, so 23 means that 24 levels are won and level 24 is the twenty-fifth.
    writeFile(saveFile(), R"({"last_completed":[{"pack_id":"square1","last_completed_level":23}]})");
    open("BlockPuzzle");
    const int gifted = coins() + manager().numCoinsPerGift;
    start(0, 0, 24);
    solve();
    runSeconds(3.6);
    EXPECT_TRUE(canRead("25 / 25") && canRead("+200"));
    runSeconds(2);
    // Winning the same level again must not bring a second gift. The coins are compared at the
    // very end, which covers this and the level played without gifts.
    press("BtnAgain");
    solve();
    EXPECT_EQ(findObject("GiftCount")->get<Text>()->text, "0 / 25");
    EXPECT_TRUE(findObject("Gift/GiftBox/Wrapped")->shown());
    press("BtnAgain");

    manager().numLevelsForGift = 0;
    start(1, 0, 24);
    solve();
    EXPECT_FALSE(findObject("Gift"));
    EXPECT_EQ(coins(), gifted);
}

TEST_F(BlockPuzzle, BundlesSlideAndPacksAreBoughtOnce) {
    open("BlockPuzzle");
    press("开始");
    EXPECT_FALSE(findControl("BtnLeft"));
    // The second tap comes while the list is still sliding and must not count: the two taps
    // together move on by one bundle.
    for (int twice = 0; twice < 2; twice++) tapOn(*findObject("BtnRight"));
    runSeconds(0.6);
    EXPECT_TRUE(canRead("六角花园"));
    press("BtnRight");
    EXPECT_EQ(findAll<BlockPuzzlePackListItem>().size(), 5u);

    // The first pack costs 100 and leaves too little for the next. After the restart the coins and
    // the locks show that the purchase was saved and charged once.
    const int before = coins();
    press("小虎关");
    press("BtnBack");
    press("飞龙关");
    EXPECT_TRUE(popupOpen("not_enough_coins"));
    open("BlockPuzzle");
    EXPECT_EQ(coins(), before - 100);
    const auto& packs = manager().bundleInfos[2].packInfos;
    EXPECT_TRUE(!manager().IsPackLocked(packs[3]) && manager().IsPackLocked(packs[4]));
}

TEST_F(BlockPuzzle, OnlyWhatIsWrongInASaveIsLost) {
    open("BlockPuzzle");
    const auto levels = manager().bundleInfos[0].packInfos[0].LevelDatas();
    // The running game is ended before its save file is replaced, so that the next start reads the
    // new one.
    endWorld();
    auto board = [&](int index, const std::string& stamp, const char* cells, const char* hints) {
        return formatText(
            R"({{"id":"square1_{0}","data":{{"timestamp":"{1}","placed_cell_positions":"{2}","hints_placed":[{3}]}}}})",
            index, stamp, cells, hints);
    };
    // Each entry is spoilt in its own way: board 0 has a cell list that breaks off, board 1 an
    // outdated stamp, board 2 a hint for shape 7, and board 3 a shape in column 40. The pack is
    // also listed twice, the second time without a level.
    writeFile(saveFile(),
              R"({"last_completed":[{"pack_id":"square1","last_completed_level":5},{"pack_id":"square1"}],)"
              R"("level_save_datas":[)" +
                  board(0, levels[0]->Timestamp(), "0,0,1", "0") + "," + board(1, "old", "-1,-1,-1,-1", "0") +
                  "," + board(2, levels[2]->Timestamp(), "-1,-1,-1,-1", "7") + "," +
                  board(3, levels[3]->Timestamp(), "40,2,-1,-1", "1") + "]}");
    open("BlockPuzzle");
    EXPECT_TRUE(complained("listed twice"));
    // The first of the two entries for the pack is the one that holds.
    EXPECT_TRUE(manager().IsLevelCompleted(*levels[5]));
    for (int index = 0; index < 4; index++) {
        start(0, 0, index);
        EXPECT_FALSE(placed()[0]);
        // Board 3 loses only the misplaced shape and keeps its hint; the hints of the other three
        // are gone.
        EXPECT_EQ(hintsShown(), index == 3 ? 1 : 0);
    }
}

}  // namespace block_templates::block_placement
