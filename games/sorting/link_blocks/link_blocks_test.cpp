/*
 * Checks the level data against the rules, and then the real scene against both. The level tests
 * need no screen: they solve each level and look at how columns are filled. The scene tests save a
 * level number, open the scene, and feed finger events at the places where cells appear, running
 * the clock between them. What they compare is the board, the objectives, the moves and the saved
 * values. Waiting times matter throughout, since blocks pop and fall over many frames.
 */
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/sorting/link_blocks/boosters.h"
#include "games/sorting/link_blocks/effects.h"
#include "games/sorting/link_blocks/level_maker.h"
#include "games/sorting/link_blocks/line_input.h"
#include "games/sorting/link_blocks/objectives.h"

namespace sorting::link_blocks {
namespace {
using enum FruitTowerBlockColor;
constexpr const char* levelsPath = "games/sorting/link_blocks/levels.data";

class LinkBlocksLevels : public GameTest {};

class LinkBlocks : public GameTest {
protected:
    // The values are saved before the scene opens, so that it starts on this level. The wait lets
    // the board fill and come to rest, as the tests expect to find it.
    void play(int level) {
        LocalPrefs::SetInt("FruitTowerSceneSaved", level);
        LocalPrefs::SetInt("FruitTowerFirst", 1);
        LocalPrefs::SetInt("FruitTowerMenu", 0);
        open("FruitTower");
        runSeconds(2.2);
    }
    // A 5 by 5 board, all of one colour that never runs out, with an objective out of reach.
    void playPlain() {
        play(4);
        for (auto& block : findAll<FruitTowerBlock>()) block->MyBlockColor = H;
        // The list is replaced after the panels were made. A single entry has index 0, so it uses
        // the level's own first panel.
        objectives()._currentObjectives = {{H, 1000}};
    }
    static FruitTowerGridGroup& board() { return *FruitTowerGameController::Instance()->CurrentGridGroup; }
    static FruitTowerObjectiveManager& objectives() { return *FruitTowerObjectiveManager::Instance(); }
    static const FruitTowerLevelProperties& level() {
        return FruitTowerGameController::Instance()->currentLevel();
    }
    static size_t held() { return FruitTowerInputController::Instance()->curSelectedBlocks.size(); }
    // True when each cell holds a block that a line may take, so blocks on their way down make it
    // false.
    static bool full() { return !board().fruits().find(std::logical_not()); }

    // Input looks at the pointer once a frame, so each cell gets a frame of its own. The finger
    // stays down afterwards, and a second call goes on with the same line until lift().
    void drag(const Chain& cells) {
        for (Cell cell : cells) {
            const Vec2 point = placeOnScreen(board().at(cell).object());
            if (std::exchange(down, true)) input.feed(FingerMoved{1, point});
            else input.feed(FingerDown{1, point});
            runSeconds(1.0 / 60);
        }
    }
    void lift() {
        down = false;
        letGo(1.0 / 60);
    }
    void draw(const Chain& cells, double wait = 2.5) {
        drag(cells);
        lift();
        runSeconds(wait);
    }

    bool down = false;
};
}  // namespace

// The prefix keeps GoogleTest from running this unless asked, since it overwrites the level file.
TEST_F(LinkBlocksLevels, DISABLED_Write) { writeFile(levelsPath, levelsFile()); }

TEST_F(LinkBlocksLevels, EachCanBeWonWithoutLuck) {
    const Data<Levels> levels = loadData<Levels>(levelsPath);
    // Asserted, because with fewer levels the loop would ask for one that isn't there.
    ASSERT_EQ(levels->size(), levelCount);
    for (int i = 0; i < levelCount; i++) EXPECT_FALSE(solve(levels->at(i)).empty()) << "level " << i + 1;
}

TEST_F(LinkBlocksLevels, ColumnsGiveTheirScriptAndThenWantedColours) {
    const FruitTowerLevelProperties level{.LevelObjectives = {{H, 1}}, .BlockData = {"ABC", "D", ""}};
    const Match match(level);
    // The script's first letter lands at the bottom: A in row 2, C in row 0. Four of the nine
    // cells are scripted, which leaves five for the wanted H.
    EXPECT_EQ((match.fruits[{0, 2}]), A);
    EXPECT_EQ((match.fruits[{0, 0}]), C);
    EXPECT_EQ(match.fruits.findAll([](auto color) { return color == H; }).size(), 5);
}

TEST_F(LinkBlocks, FromTheFirstMenuThroughTheTutorialToLevelTwo) {
    open("FruitTower");
    tapButton("开始");
    runSeconds(1);
    EXPECT_TRUE(isShown("Overlay") && !isShown("Play/Boosters"));
    // The lines come from solve(), so the test still wins if the level's data is written anew.
    for (const Chain& line : solve(level())) draw(line);
    EXPECT_TRUE(isShown("Game/Won") && isShown("Confetti") && !isShown("Overlay"));
    EXPECT_EQ(LocalPrefs::GetInt("FruitTowerGem"), level().LevelPrize);
    EXPECT_EQ(LocalPrefs::GetInt("FruitTowerTutorial"), 1);
    tapButton("下一关");
    runSeconds(1);
    EXPECT_EQ(UIManager::Instance()->LevelText->text, "第2关");
    EXPECT_TRUE(full() && isShown("Play/Boosters"));
}

// The proof of the levels is worth something only if the screen plays as the rules do.
TEST_F(LinkBlocks, EveryBoardPlaysAsTheRulesSay) {
    for (int number : {2, 5, 6, 7, 60, levelCount}) {
        play(number);
        // Uses the default seed, so the boards agree only if the screen also brings the same new
        // fruit in the same order.
        Match match(level());
        for (const Chain& line : solve(level())) {
            // Stops at the first difference; further lines would be drawn over fruit they weren't
            // meant for.
            ASSERT_TRUE(board().fruits() == match.fruits) << "level " << number;
            draw(line);
            match.pop(line);
            for (size_t i = 0; i < match.objectives.size(); i++)
                ASSERT_EQ(objectives()._currentObjectives[i].Count, match.objectives[i].Count) << number;
        }
        EXPECT_TRUE(isShown("Game/Won")) << number;
    }
}

TEST_F(LinkBlocks, ALineTakesNeighboursOfItsColourAndStepsBack) {
    playPlain();
    board().at({1, 0}).MyBlock->MyBlockColor = A;
    // From {0, 0}, the first is refused for its colour and {0, 2} for its distance. {1, 1} joins
    // diagonally and {0, 1} follows. {0, 0} is in the line but not next to last, so nothing
    // changes; {1, 1} is next to last, so {0, 1} comes off.
    for (auto [cell, count] : std::vector<std::pair<Cell, size_t>>{
             {{0, 0}, 1}, {{1, 0}, 1}, {{0, 2}, 1}, {{1, 1}, 2}, {{0, 1}, 3}, {{0, 0}, 3}, {{1, 1}, 2}}) {
        drag({cell});
        EXPECT_EQ(held(), count) << cell.x << ", " << cell.y;
    }
    // Two blocks are too few to pop, so no move is spent.
    lift();
    drag({{0, 4}, {1, 4}, {2, 4}});
    // Opening the settings with the finger still down must drop a line that was long enough to
    // pop.
    findObject("Game/Play/BtnSetting")->get<Button>()->press();
    runSeconds(0.3);
    EXPECT_EQ(held(), 0);
    EXPECT_EQ(objectives()._currentMoves, level().Moves);
    EXPECT_EQ(board().at({0, 0}).MyBlock->object().localScale().x, 1);
}

TEST_F(LinkBlocks, TheBombGrowsWithTheLine) {
    const Chain snake{{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}, {4, 1}, {3, 1}, {2, 1}, {1, 1}, {0, 1}};
    struct Case {
        Chain line;
        int counted;
    };
    // The chain, and what each bar of the cross finds of the old fruit.
    for (const auto& [line, counted] :
         {Case{{{0, 0}, {1, 0}, {2, 0}}, 2 + 1 + 1},
          Case{{{0, 0}, {1, 0}, {2, 0}, {2, 1}, {2, 2}}, 4 + 3 + 2}, Case{snake, 9 + 6 + 7}}) {
        // Opens the scene again for each case, so the count starts from 1000 and the moves from
        // the level's own number.
        playPlain();
        drag(line);
        EXPECT_EQ(objectives().SuperCombo(), line.size() == 10);
        EXPECT_EQ(objectives().superComboCountText->text, std::to_string(line.size()) + "/10");
        lift();
        runSeconds(2.5);
        EXPECT_EQ(1000 - objectives()._currentObjectives[0].Count, counted);
        EXPECT_EQ(objectives()._movesText->text, std::to_string(level().Moves - 1));
        EXPECT_EQ(FruitTowerAudioManager::Instance()->popPitch, 1);
        EXPECT_TRUE(full());
    }
}

TEST_F(LinkBlocks, APressDuringAPopBeginsItsOwnLineAndLosesWhatTheBombTakes) {
    playPlain();
    // With no wait, the next drag begins while this line is still popping.
    draw({{0, 0}, {1, 0}, {2, 0}, {2, 1}, {2, 2}}, 0);
    drag({{2, 4}, {2, 3}});
    EXPECT_EQ(held(), 2);
    // Off the board, the held finger can't add blocks while the others fall, so the held count can
    // only shrink.
    input.feed(FingerMoved{1, {5, 500}});
    runSeconds(1.5);
    EXPECT_EQ(held(), 1);
    // One block is left, too few to pop, so only the first line has cost a move.
    lift();
    EXPECT_EQ(objectives()._currentMoves, level().Moves - 1);
}

TEST_F(LinkBlocks, HastyLinesLeaveNoGapAndNoStuckBlock) {
    play(30);
    // Large enough that 80 lines bring neither a win nor a loss, either of which would stop the
    // input.
    objectives()._currentObjectives[0].Count = objectives()._currentMoves = 10000;
    for (int i = 0; i < 80; i++)
        draw(pick(possibleLines(board().fruits(), randomInt(3, 12))), randomFloat(0, 0.3f));
    runSeconds(4);
    EXPECT_TRUE(full());
    // The board has 81 cells, so no block was lost and none was made twice.
    EXPECT_EQ(findAll<FruitTowerBlock>().size(), 81);
}

TEST_F(LinkBlocks, TheLossComesTwoSecondsAfterTheLastMove) {
    playPlain();
    objectives()._currentMoves = 2;
    draw({{4, 0}, {4, 1}, {4, 2}}, 1);  // this one's two seconds don't count
    // Takes the moves to 0 and starts the two seconds. The third line takes them to -1, shown as
    // 0; about 1.8 seconds have then passed, and the 0.3 below goes beyond two.
    draw({{0, 0}, {1, 0}, {2, 0}}, 0.2);
    draw({{0, 4}, {1, 4}, {2, 4}}, 1.5);
    EXPECT_EQ(objectives()._movesText->text, "0");
    EXPECT_FALSE(isShown("Game/Lost"));
    runSeconds(0.3);
    tapButton("再玩一次");
    runSeconds(1.5);
    EXPECT_TRUE(board().fruits() == Match(level()).fruits);
}

TEST_F(LinkBlocks, BoostersAreBoughtAndCostNoMove) {
    LocalPrefs::SetInt("FruitTowerGem", 60);
    LocalPrefs::SetInt("FruitTowerBooster_ClearAll", 2);
    LocalPrefs::SetInt("FruitTowerBooster_ExtraMoves", 1);
    playPlain();
    tapOn(*findObject("ColorBomb"));
    // The first purchase takes 50 of the 60 gems; the second is refused and leaves the 10.
    tapButton("50");
    tapButton("50");
    EXPECT_EQ(UIManager::Instance()->MessageText->text, "钱不够!");
    EXPECT_EQ(LocalPrefs::GetInt("FruitTowerGem"), 10);
    tapButton("好的");
    tapButton("BtnBack");

    board().at({0, 0}).MyBlock->MyBlockColor = A;
    for (int i = 0; i < 3; i++) tapOn(*findObject("ColorBomb"));  // on, off and on
    tapOn(board().at({2, 2}).object());
    runSeconds(2);
    // All 25 cells but the one painted A.
    EXPECT_EQ(objectives()._currentObjectives[0].Count, 1000 - 24);
    EXPECT_EQ(LocalPrefs::GetInt("FruitTowerBooster_ColorBomb"), 2);
    EXPECT_FALSE(FruitTowerBoosterManager::Instance()->ColorBombBooster);

    // The A block: with the four below it gone, it has fallen from row 0 to row 4. ClearAll must
    // then destroy it, which empties this reference.
    const Ref<FruitTowerBlock> survivor = board().at({0, 4}).MyBlock;
    for (const char* button : {"ClearAll", "ExtraMoves"}) tapOn(*findObject(button));
    runSeconds(2);
    EXPECT_TRUE(!survivor && full() && isShown("ExtraMoves/Plus"));
    EXPECT_EQ(LocalPrefs::GetInt("FruitTowerBooster_ClearAll"), 1);
    EXPECT_EQ(objectives()._currentMoves, level().Moves + 3);
}

}  // namespace sorting::link_blocks
