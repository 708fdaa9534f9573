/*
 * Checks the level data by its rules alone and the game through its scenes. The data tests replay
 * each level's stored moves on a TileBoard without any scene. The others choose a level through
 * the statics of BS_GameManager, move fingers over the board and compare tiles, stored keys and
 * texts. Several replace the loaded board by a tiny one, whose rows of characters can be compared
 * directly.
 */
#include "games/puzzle/ball_sliding/ball_sliding.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/puzzle/ball_sliding/level_maker.h"
#include "games/puzzle/ball_sliding/menus.h"

namespace puzzle::ball_sliding {
namespace {
constexpr const char* levelsPath = "games/puzzle/ball_sliding/levels.data";
using BallSlidingLevels = GameTest;

class BallSliding : public GameTest {
protected:
    Ref<BS_Board> board() { return findOne<BS_Board>(); }

    void openLevel(Mode mode, int pack, int level) {
        // All four are set before the scene opens, because the loader reads them as it starts: the
        // name finds the template, the others go into labels and keys.
        BS_GameManager::levelMode = mode;
        BS_GameManager::currentPack = pack;
        BS_GameManager::currentLevel = level;
        BS_GameManager::LevelName = levelName(mode, pack, level);
        open("BallSlidingLoadLevel");
    }
    Vec2 onScreen(Cell cell) { return screenPoint(board()->object(), board()->layout.place(cell)); }
    // Down on the first cell, resting on each of the others, and up.
    void stroke(const std::vector<Cell>& cells) {
        input.feed(FingerDown{1, onScreen(cells.front())});
        // The finger goes straight from one cell to the next with no points between, so cells that
        // are not neighbours make a jump.
        for (Cell cell : cells) {
            runSeconds(0.05);
            input.feed(FingerMoved{1, onScreen(cell)});
            runSeconds(0.15);
        }
        input.feed(FingerUp{1, onScreen(cells.back())});
        runSeconds(0.2);
    }
    void win() {
        runSeconds(1);
        auto& levels = *findOne<BS_LevelLoader>()->LevelTemplates;
        // Plays the template's own moves. One without a direction is a turn, and becomes a stroke
        // that stays on its cell.
        for (auto [from, towards] :
             std::ranges::find(levels, BS_GameManager::LevelName, &LevelTemplate::name)->moves())
            stroke({from, towards ? from + stepTo(*towards) : from});
        runSeconds(7);
        // A failure here leaves only this helper; the test that called it goes on.
        ASSERT_TRUE(findObject("Completed"));
    }
    int hintsSeen() { return int(findObject("HintPath")->getAllBelow<Image>().size()); }
};
}  // namespace

// Runs only on request, and overwrites the file that the next test reads.
TEST_F(BallSlidingLevels, DISABLED_Write) { writeFile(levelsPath, levelsFile()); }

TEST_F(BallSlidingLevels, EachIsWonByItsLastMoveWithThreeStars) {
    const auto levels = loadData<std::vector<LevelTemplate>>(levelsPath);
    ASSERT_EQ(levels->size(), 200u);
    std::set<std::vector<std::string>> different;
    // Moves along with the three loops below, so the file must be ordered by mode, then pack, then
    // number.
    auto level = levels->begin();
    for (const Mode& mode : {STANDART_MODE, ROTATION_MODE})
        for (int pack = 1; pack <= mode.maxPacks; pack++)
            for (int number = 1; number <= mode.maxLevels; number++, level++) {
                ASSERT_EQ(level->name, levelName(mode, pack, number));
                SCOPED_TRACE(level->name);
                // insert reports false for tracks that were already seen, so no two levels may
                // share the same ones.
                EXPECT_TRUE(different.insert(level->tracks).second);
                // Within a pack no level takes fewer moves than the one before. The first of a
                // pack has no such neighbour and needs just one move.
                EXPECT_GE(level->moves().size(), number > 1 ? level[-1].moves().size() : 1);
                TileBoard board = level->board();
                for (Move move : level->moves()) {
                    // The track must still be open before each move, so that only the last one
                    // completes it.
                    ASSERT_TRUE(board.allows(move) && board.wholeTrack().empty());
                    board.make(move);
                }
                EXPECT_EQ(starsOn(board, board.wholeTrack()), starsInLevel);
            }
}

TEST_F(BallSliding, FromTheHomeThroughTheFirstLevel) {
    open("BallSlidingHome");
    tapButton("推一推");
    EXPECT_EQ(textAt("StarsCollectedText"), "0/120");
    EXPECT_FALSE(findControl("关卡 2"));
    tapButton("关卡 1");
    tapButton("1");
    // The default of -1 tells a key that was never written from one that holds 0, a level still
    // closed.
    EXPECT_EQ(LocalPrefs::GetInt("LP1_level-2", -1), 0);
    win();
    EXPECT_EQ(GameStatic::GameTrainScore, "3");
    EXPECT_EQ(textAt("Completed/Best"), "历史最佳：3");
    for (const char* key : {"LP1_level-1stars", "LP_level_pack_1stars", "BallSlidingLP113Score"})
        EXPECT_EQ(LocalPrefs::GetInt(key), 3) << key;
    EXPECT_EQ(LocalPrefs::GetInt("LP1_level-2"), 1);
    tapButton("下一关");
    EXPECT_EQ(textAt("LevelText"), "第2关");
}

TEST_F(BallSliding, ThePacksLastLevelsLeadBackToThePacks) {
    // The order matters for the total: both rotation packs add 3 stars, which makes the 6 below.
    for (auto [mode, pack] : {std::pair{STANDART_MODE, 4}, {ROTATION_MODE, 1}, {ROTATION_MODE, 2}}) {
        openLevel(mode, pack, mode.maxLevels);
        win();
        EXPECT_EQ(textAt("Completed/Score"), "3");
        tapButton("下一关");
        EXPECT_EQ(sceneName(), "BallSlidingSelectPack");
        EXPECT_TRUE(packStandings(mode)[pack - 1].completed);
    }
    EXPECT_FALSE(LocalPrefs::HasKey("LP_level_pack_5"));
    EXPECT_EQ(LocalPrefs::GetInt("RP_level_pack_2"), 1);
    EXPECT_EQ(LocalPrefs::GetInt("BallSlidingRPScore"), 6);
}

TEST_F(BallSliding, OnlyABetterFinishCounts) {
    // The results build on each other: 2 stars are stored, 0 does not lower them, and 3 replaces
    // them.
    for (auto [stars, best] : {std::pair{2, 2}, {0, 2}, {3, 3}}) {
        storeFinish(STANDART_MODE, 1, 1, stars);
        EXPECT_EQ(levelStandings(STANDART_MODE, 1)[0].stars, best);
        EXPECT_EQ(packStandings(STANDART_MODE)[0].stars, best);
    }
}

TEST_F(BallSliding, WhatAFingerDoesToTiles) {
    // A cell is given as column, then row, so {2, 1} is the f at the end of the middle row. Only s
    // slides in these cases and only t turns.
    const LevelTemplate level{.tiles = {"s..", "t.f", "a.z"}, .tracks = {"─..", "└.│", "╶.╴"}};
    const struct {
        std::vector<Cell> finger;
        const char *topRow, *middleTracks;
    } cases[] = {
        {{{0, 0}}, "s..", "└.│"},
        {{{0, 0}, {1, 0}, {2, 0}}, "..s", "└.│"},  // on and on
        {{{0, 0}, {2, 0}}, "s..", "└.│"},          // never by a jump
        {{{2, 1}, {2, 0}}, "s..", "└.│"},
        {{{0, 1}}, "s..", "┌.│"},
        {{{0, 1}, {2, 0}, {0, 1}}, "s..", "└.│"},  // that was a swipe
    };
    for (auto& [finger, topRow, middleTracks] : cases) {
        openLevel(STANDART_MODE, 1, 2);
        // Each case starts from the same fresh board, so a slide or turn in one does not show in
        // the next.
        board()->LoadLevel(level.board());
        stroke(finger);
        const LevelTemplate now = LevelTemplate::of("", board()->board, {});
        EXPECT_EQ(now.tiles[0], topRow);
        EXPECT_EQ(now.tracks[1], middleTracks);
    }
}

TEST_F(BallSliding, AFingerThatStaysWhenAnotherLiftsSlidesTilesAndTurnsNone) {
    openLevel(STANDART_MODE, 1, 2);
    board()->LoadLevel(
        LevelTemplate{.tiles = {"s..", "t..", "a.z"}, .tracks = {"─..", "└..", "╶.╴"}}.board());
    // The first finger slides the s one cell to the right although another has come and gone. The
    // second rests on the t, which a lone finger would turn, and it stays as it was.
    for (auto [from, to] : {std::pair{Cell{0, 0}, Cell{1, 0}}, {Cell{0, 1}, Cell{0, 1}}}) {
        feed(FingerDown{2, onScreen(from)});
        tapAt(onScreen({2, 0}));
        feed(FingerMoved{2, onScreen(to)});
        feed(FingerUp{2, onScreen(to)}, 0.3);
    }
    EXPECT_EQ(LevelTemplate::of("", board()->board, {}).tracks,
              (std::vector<std::string>{".─.", "└..", "╶.╴"}));
}

TEST_F(BallSliding, AWayPastTheStarsWinsWithoutThem) {
    openLevel(STANDART_MODE, 1, 2);
    board()->LoadLevel(LevelTemplate{.tiles = {"atz", "S.."}, .tracks = {"╶│╴", "─.."}}.board());
    // Set to another value first, so that the 0 below proves that the result was reported.
    GameStatic::GameTrainScore = "3";
    // One turn closes the track. A second one would open it again, so a whole track afterwards
    // shows that the tap was ignored.
    stroke({{1, 0}});
    stroke({{1, 0}});  // the ball is on its way: nothing turns any more
    EXPECT_FALSE(board()->board.wholeTrack().empty());
    runSeconds(1);
    EXPECT_FALSE(findObject("Completed"));
    runSeconds(0.5);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
    // The next level opens even after a finish without stars.
    EXPECT_EQ(LocalPrefs::GetInt("LP1_level-3"), 1);
}

TEST_F(BallSliding, EveryPressCostsAHintUntilNoneIsLeft) {
    openLevel(STANDART_MODE, 1, 2);
    EXPECT_EQ(LocalPrefs::GetInt("BallSlidingHints"), 20);
    // Brings the supply down from 20, so that two presses use it up.
    LocalPrefs::SetInt("BallSlidingHints", 2);
    tapButton("提示");
    tapButton("提示");
    runSeconds(1);
    EXPECT_EQ(hintsSeen(), 5);
    // With nothing left the press shows no hint, and the stored number stays at 0 and does not go
    // below.
    tapButton("提示(0)");
    runSeconds(1);
    EXPECT_EQ(hintsSeen(), 0);
    EXPECT_EQ(LocalPrefs::GetInt("BallSlidingHints"), 0);
}

TEST_F(BallSliding, AnUnknownLevelLeadsToTheList) {
    // A pack of this mode ends at level 40, so no template has this name.
    openLevel(STANDART_MODE, 1, 41);
    runSeconds(0.1);
    EXPECT_EQ(sceneName(), "BallSlidingSelectLevel");
}

}  // namespace puzzle::ball_sliding
