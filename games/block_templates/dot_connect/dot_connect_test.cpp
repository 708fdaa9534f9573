/*
 * Plays the game through its screens, with fingers fed in at the places where the cells are shown.
 * The level's own solution serves as the drawing, so the tests hold for whichever level is opened.
 * What they expect is read from the screen, the manager and, once the world has ended, the save
 * file.
 */
#include "games/block_templates/dot_connect/dot_connect.h"
#include "core/state/path_static.h"
#include "engine/ui/canvas.h"
#include "games/block_templates/block_kit/test_screens.h"

namespace block_templates::dot_connect {
namespace {
class DotConnect : public BlockGameTest {
protected:
    // The count is static and would otherwise carry over from one test to the next, where a
    // damaged save would no longer reload the scene.
    DotConnect() { LinePuzzleGame_GameManager::LoadCount = 0; }

    static LinePuzzleGame_GameManager& manager() { return *findOne<LinePuzzleGame_GameManager>(); }
    static std::string saveFile() { return PathStatic::PersistentDataPath::DATAPACKET() + "/save.json"; }
    static const std::vector<Way>& solution() {
        return static_cast<LinePuzzleGame_LevelData&>(*manager().ActiveLevelData).LinePositions();
    }
    static Vec2 placeOf(Cell cell) { return screenPoint(manager().gameGrid->viewAt(cell).object()); }
    // The first move repeats the cell of the press, which the grid ignores as already reached.
    // Without the lift, finger 1 stays on the board for what follows.
    static void draw(const Way& way, bool lifts = true) {
        feed(FingerDown{1, placeOf(way[0])});
        for (Cell cell : way) feed(FingerMoved{1, placeOf(cell)});
        if (lifts) feed(FingerUp{1, placeOf(way.back())});
    }
    static void solve() {
        for (const Way& way : solution()) draw(way);
        runSeconds(0.5);
    }
};
}  // namespace

TEST_F(DotConnect, AStarNeedsOneMoveALine) {
    open("LinePuzzleGame");
    press("开始");
    press("章鱼关");
    EXPECT_TRUE(popupOpen("pack_locked") && canRead("收集 10 "));
    press("好的");
    press("小鱼关");
    tapLevel(2);
    EXPECT_TRUE(canRead("关卡 3"));
    EXPECT_FALSE(manager().nextLevelButton->usable);
    // A stroke too many: solve() then draws every line as well, so the moves exceed the number of
    // lines and the full board earns no star.
    draw({solution()[1][0], solution()[1][1]});
    if (solution()[1].size() == 3) draw({solution()[1][0]});  // one cell joins so short a line
    solve();
    EXPECT_TRUE(popupOpen("level_complete") && findObject("NoPrize"));
    EXPECT_EQ(std::pair(textAt("Filled"), textAt("StarCount")),
              std::pair(std::string("100%"), std::string("0")));
    // The first perfect round earns the star, and the second must leave the total at 1.
    for (int again = 0; again < 2; again++) {
        press("BtnAgain");
        EXPECT_EQ(textAt("Moves") + " " + textAt("Filled"), "0 0%");
        EXPECT_FALSE(manager().gameGrid->undoButton->usable);
        solve();
        EXPECT_EQ(textAt("StarCount"), "1");
    }
    press("BtnNext");
    press("BtnLastLevel");
    EXPECT_TRUE(canRead("关卡 3"));
    endWorld();
    const Json saved = Json::parse(readText(saveFile()));
    // Level index 2, shown as level 3, with its star.
    EXPECT_EQ(toJson(saved["game"]["level_statuses"]), R"([{"pack_id":"rainbow1","level_statuses":"2_1"}])");
    EXPECT_EQ(saved["game"]["level_save_datas"][0].keys(),
              (std::vector<std::string>{"placed_line_segments", "num_moves", "hints", "id"}));
    EXPECT_TRUE(saved["sound_manager"]["is_music_on"].asBool());
}

TEST_F(DotConnect, BundlesDoNotMixAndTheirHardestLevelsCanBeDrawn) {
    open("LinePuzzleGame");
    press("开始");
    for (int bundle = 0; bundle < 4; bundle++) {
        EXPECT_EQ(findAll<BlockPuzzlePackListItem>().size(), 5u);
        start(bundle, 4, 29);
        solve();
        EXPECT_EQ(manager().StarAmount(), bundle + 1);
        press("BtnPacks");
        if (bundle < 3) press("BtnRight");
    }
}

TEST_F(DotConnect, OnlyAShownHintCostsAndTheGiftBringsOne) {
    open("LinePuzzleGame");
    start(0, 2, 24);
    draw(solution()[0], false);
    // Finger 1 still holds the board, so the hint is refused and all 5 remain.
    manager().ShowHint();
    EXPECT_EQ(manager().HintAmount, 5);
    // The press of a second finger is ignored, but its lift ends the stroke, which counts as one
    // move. The later lift of finger 1 then finds no press to end.
    feed(FingerDown{2, placeOf(solution()[1][0])});
    feed(FingerUp{2, placeOf(solution()[1][0])});
    EXPECT_EQ(textAt("Moves"), "1");
    feed(FingerUp{1, placeOf(solution()[0][0])});
    manager().HintAmount = 1;
    // The first press spends the last hint. The second has none to spend, so the board opened anew
    // shows "+" and two lines: the drawn one and the hinted one.
    press("BtnHint");
    press("BtnHint");

    open("LinePuzzleGame");
    start(0, 2, 24);
    EXPECT_EQ(manager().hintAmountText->text + textAt("Lines"), formatText("+2/{0}", int(solution().size())));
    press("BtnReset");
    EXPECT_EQ(textAt("Moves"), "1");
    solve();
    runSeconds(5);
    EXPECT_EQ(textAt("GiftCount"), "25 / 25");
    EXPECT_TRUE(findObject("Contents") && !findObject("Base"));
    press("BtnAgain");
    solve();
    EXPECT_TRUE(findObject("Base"));
    // The gift raised 0 to 1, and solving the same level again added nothing.
    EXPECT_EQ(manager().HintAmount, 1);
}

TEST_F(DotConnect, ADamagedSaveReloadsOnceAndGivesANewPlayersState) {
    // Both rounds belong to one run of the app. The first reloads the scene, whose new save
    // manager finds no damage. The second stays in the scene that found it. The star must reach
    // the file both times, so saving has to work after either.
    for (int failure = 1; failure <= 2; failure++) {
        writeFile(saveFile(), "{\"game\": {");
        open("LinePuzzleGame");
        runSeconds(0.1);
        EXPECT_TRUE(complained("save.json"));
        EXPECT_EQ(BlockPuzzleSaveManager::Instance()->foundDamage(), failure == 2);
        EXPECT_EQ(manager().HintAmount, 5);
        start(0, 0, 0);
        solve();
        endWorld();
        EXPECT_EQ(Json::parse(readText(saveFile()))["game"]["star_amount"].asInt(), 1);
    }
}

}  // namespace block_templates::dot_connect
