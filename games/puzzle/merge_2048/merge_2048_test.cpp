/*
 * Tests the doubling tiles twice over: the bare TileBoard without a screen, and whole scenes
 * played by swipes and by gamepad. Known positions are laid out from text. Laying replaces the
 * tiles only: the score, and what the board remembers of its last InitPosition, stay as they were.
 * The manager is looked up anew at each use, because two of the scene tests go through several
 * scenes.
 */
#include "games/puzzle/merge_2048/merge_2048.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace puzzle::merge_2048 {
namespace {
// Rows from the top; a hexadecimal digit is a level.
void lay(TileBoard& board, const std::vector<std::string>& rows) {
    // Every cell is written: rows that are not given become empty, and no tile keeps its isShow.
    for (Cell cell : board.gameLIst.cells()) {
        const char sign = cell.y < int(rows.size()) ? rows[cell.y][cell.x] : '_';
        if (sign == '_') board.gameLIst[cell].reset();
        else board.gameLIst[cell] = Tile{std::stoi(std::string(1, sign), nullptr, 16)};
    }
}
int tileCount(const TileBoard& board) {
    return int(board.gameLIst.findAll([](auto& tile) { return bool(tile); }).size());
}
}  // namespace

TEST(TileBoard, MergesAlikeInEveryDirection) {
    // Each line is read from the edge inwards. In 001_ the second 0 makes the first a 1 for 4
    // points, then the 1 behind makes that a 2 for 8 more: 12. In 100_ the new 1 stays beside the
    // other, because its own turn in this move is over.
    const std::tuple<std::string, std::string, int> lines[] = {{"001_", "2___", 12}, {"100_", "11__", 4},
                                                               {"0000", "11__", 8},  {"0_00", "10__", 4},
                                                               {"1_1_", "2___", 8},  {"_0_1", "01__", 0}};
    for (auto [edge, step] :
         {std::pair<Cell, Cell>{{0, 1}, {-1, 0}}, {{3, 1}, {1, 0}}, {{2, 0}, {0, -1}}, {{2, 3}, {0, 1}}})
        for (auto& [before, wanted, points] : lines) {
            TileBoard board;
            for (int i = 0; i < boardSide; i++)
                if (before[i] != '_') board.gameLIst[edge - step * i] = Tile{before[i] - '0'};
            board.move(step);
            std::string after;
            for (int i = 0; i < boardSide; i++) {
                const auto& tile = board.gameLIst[edge - step * i];
                after += tile ? char('0' + tile->level) : '_';
            }
            EXPECT_EQ(after, wanted) << before;
            EXPECT_EQ(board.Score, points) << before;
        }

    TileBoard board;
    lay(board, {"002_"});
    board.gameLIst[{0, 0}]->isShow = true;
    board.move({-1, 0});
    EXPECT_EQ(board.highestLevel(), 3);  // two levels at first, then one
}

TEST(TileBoard, AMoveOnAFullBoardBringsNoTile) {
    TileBoard board;
    lay(board, {"_012", "3456", "1234", "5678"});
    EXPECT_EQ(board.InitPosition(), (Cell{0, 0}));
    EXPECT_FALSE(board.stuck());  // the new tile has its like beside it
    // The top row becomes 3___: 0 and 0 make 1, which takes in the 1 and then the 2. InitPosition
    // still goes by the full board of the call before.
    board.move({-1, 0});
    EXPECT_FALSE(board.InitPosition());
    board.move({-1, 0});
    EXPECT_TRUE(board.InitPosition());
}

class DoublingTiles : public GameTest {
protected:
    Two_GameManager& game() { return *findOne<Two_GameManager>(); }
    void setBoard(const std::vector<std::string>& rows) {
        lay(game().board, rows);
        game().showBoard();
    }
    void swipe(Vec2 way) {
        Object& tray = *findObject("Tray");
        layOutNow(tray.root());
        const Vec2 from = areaOnScreen(tray).center();
        dragOver(tray, {from + way * 0.5f, from + way});
    }
};

TEST_F(DoublingTiles, EachSetIsSwipedToItsEnd) {
    const std::tuple<std::string, std::string, std::string, std::string> sets[] = {
        {"TileMerge", "TwoSkinsDropdown", "TileMergeHistory", "本场得分："},
        {"2048Fun", "F_TwoSkinsDropdown", "F_TwoHistoryScore", ""},
        {"2048He", "HeTwoSkinsDropdown", "HeTwoHistoryScore", ""}};
    for (auto& [scene, skinKey, bestKey, before] : sets) {
        open(scene, 3, true);
        game().D_Skin->set(2);
        tapButton("开始");
        EXPECT_EQ(LocalPrefs::GetInt(skinKey), 2);
        swipe({90, 0});  // too short
        EXPECT_EQ(tileCount(game().board), 2);
        // Each swipe is a quarter turn from the last. The limit makes a game that never ends fail
        // below instead of hanging.
        for (int i = 0; i < 3000 && game().running(); i++) {
            swipe(turned(Vec2(300, 0), 90.0f * i));
            if (i != 40 || scene == "TileMerge") continue;
            runSeconds(0.5);
            EXPECT_TRUE(eyesApart({"Cell"}));
        }
        ASSERT_TRUE(shell()->overPage->on()) << scene;
        runSeconds(0.5);
        EXPECT_EQ(game().SetParent->getAllBelow<Two_Trellis>().size(), 16u);
        const int score = game().board.Score;
        EXPECT_EQ(GameStatic::GameTrainScore, toText(score));
        EXPECT_EQ(shell()->overScore->text, before + toText(score));
        EXPECT_EQ(LocalPrefs::GetInt(bestKey), score);
    }
}

TEST_F(DoublingTiles, The4096EndsItAndThe2048DoesNot) {
    open("TileMerge");
    setBoard({"____", "9___", "9___", "A___"});
    // Downwards, the upper 9 merges into the lower for 2048 points. The lower one has had its turn
    // by then, so the new A stays above the bottom A. The next swipe joins them for 4096 more:
    // 6144.
    swipe({0, -300});
    EXPECT_TRUE(game().running());
    swipe({0, 300});
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(GameStatic::GameTrainScore, "6144");
}

TEST_F(DoublingTiles, AHeadsetPlaysByGamepadAndBeginsAgainOnce) {
    GameStatic::InputModel = InputModel::Gamepad;
    for (std::string scene : {"TileMergeVR", "2048HeVR"}) {
        open(scene, 3, true);
        // The two As make a tile of the last level, and the 1 and the 2 close up. A 0 in the freed
        // corner would have no like beside it.
        setBoard({"AA12", "3456", "1234", "5678"});  // ends it, and leaves a dead board
        tapPad(PadButton::left, 1.9);
        EXPECT_TRUE(shell()->overPage->shown()) << scene;
        runSeconds(0.3);
        // Kept over the next three seconds: a second restart would replace this manager, and the
        // checks below would notice.
        Ref<Two_GameManager> second = game();
        runSeconds(3);
        ASSERT_TRUE(second);
        EXPECT_EQ(sceneName(), scene);
        EXPECT_TRUE(second->running());
        EXPECT_EQ(tileCount(second->board), 2);
    }
}

}  // namespace puzzle::merge_2048
