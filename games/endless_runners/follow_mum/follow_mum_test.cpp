/*
 * Tests the field, the mother's ways and whole sessions of the game in which young follow their
 * mother. The first tests call the field and the mother directly, without beginning a session. The
 * others play, by AutoInput(), by real swipes and taps, or by direct calls to the flock. Since a
 * step is only taken up while the flock may move, they wait with waitForMove() between steps, and
 * then compare positions, the number of young, the score and what was stored.
 */
#include <set>

#include "games/endless_runners/follow_mum/follow_mum.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace endless_runners::follow_mum {

class FollowMumTest : public GameTest {
protected:
    Ref<FM_GameManager> game() { return findOne<FM_GameManager>(); }
    FM_GameSessionController& session() { return *game()->gameSession; }
    FM_LeaderController& mother() { return *session().leader; }
    FM_FlockController& flock() { return *session().flock; }
    FM_EnvironmentManager& field() { return *session().environmentManager; }
    bool over() { return game()->GameState() == FM_GameState::GameOver; }

    void openForMove() {
        open("FollowMum");
        waitForMove();
    }
    void waitForMove() {
        waitUntil([&] { return flock().allowToMove && !flock().IsMoving(); });
    }
    void swipe(Cell way) { swipeFrom({960, 400}, {way.x * 200, way.y * 200}); }
    // Somewhere free beside the way.
    Cell wrongWay() {
        // A wrong cell must be one that the flock can enter: walkable and free of young, yet not
        // the next on the mother's way. If no side fits, the way returned has no length.
        for (Cell way : fourSides) {
            const Cell cell = flock().Position() + way;
            const bool taken =
                std::ranges::any_of(flock().Followers(), [&](auto& one) { return one->crrPosition == cell; });
            if (field().IsWalkableCeil(cell) && !taken && cell != mother().GetNextPosition()) return way;
        }
        return {};
    }
};

TEST_F(FollowMumTest, StripsFollowEachOtherWithAFreeMiddleAndNothingOnFreeCells) {
    open("FollowMum", 3, true);
    field().Clear();
    for (int i = 0; i < 80; i++) field().GenerateNextChunk();
    std::set<std::pair<Cell, Cell>> turns;
    // Works on neighbouring pairs, so the last strip serves only as a successor.
    for (int i = 0; i + 1 < 80; i++) {
        const FM_EnvironmentChunk &one = field().GeneratedChunks()[i],
                                  &next = field().GeneratedChunks()[i + 1];
        turns.insert({one.ForwardVector, next.ForwardVector});
        // From the middle of the last row one steps into the next strip, and from there along it to its end.
        const CellBounds& size = one.walkableMap;
        // The cell by which a strip is left depends on its direction: upwards the middle of the
        // last row, to the sides the fourth row at the left or right border.
        const Cell ends[] = {{size.columns / 2, size.rows - 1}, {0, 3}, {size.columns - 1, 3}};
        Cell at = one.indexOffset + ends[one.ForwardVector == upward     ? 0
                                         : one.ForwardVector == leftward ? 1
                                                                         : 2];
        EXPECT_EQ(field().GetChunkIndex(at), i);
        // This single step must cross the border, so the index goes from i to i + 1.
        at = at + one.ForwardVector;
        EXPECT_EQ(field().GetChunkIndex(at), i + 1);
        // Goes on in the old direction even if the next strip turns, so its first three cells must
        // be free for both.
        for (int step = 0; step < 3; step++, at = at + one.ForwardVector)
            EXPECT_TRUE(field().IsWalkableCeil(at)) << i;
        for (auto& thing : next.VisualizerObject->find("Things")->children()) {
            const Vec3 place = thing->position();
            // What stands on a strip is rounded to its cell, which must be one that nobody can
            // walk on.
            EXPECT_FALSE(field().IsWalkableCeil({rounded(place.x), rounded(place.z)})) << i;
        }
    }
    // Compares the whole set, so it demands that all seven turns occur and forbids the other two:
    // left straight after right, and right after left.
    EXPECT_EQ(turns, (std::set<std::pair<Cell, Cell>>{{upward, upward},
                                                      {upward, leftward},
                                                      {upward, rightward},
                                                      {leftward, upward},
                                                      {leftward, leftward},
                                                      {rightward, upward},
                                                      {rightward, rightward}}));
    // The cell below the first row belongs to no strip, which the index shows as -1.
    EXPECT_EQ(field().GetChunkIndex({3, -1}), -1);
    EXPECT_FALSE(field().IsWalkableCeil({3, -1}));
}

TEST_F(FollowMumTest, WaysAreAsLongAsTheyShouldBeAndCrossNothing) {
    open("FollowMum", 3, true);
    field().GenerateNextChunk();
    struct Case {
        int least, most, cells;
    };
    // The number of cells follows the least, even where it exceeds the most: {4, 3} gives 4 and
    // {8, 7} gives 8.
    for (const Case& one : {Case{3, 3, 3}, {2, 3, 2}, {4, 3, 4}, {8, 7, 8}})
        for (int i = 0; i < 30; i++) {
            mother().minStepCount = one.least;
            mother().maxStepCount = one.most;
            mother().directionChangeRate = 0.8f;
            mother().SetPosition({3, 5}, {3, 4});
            mother().StartJumpToNextStop();
            const std::vector<Cell>& way = mother().RecentJumpHistory;
            // The path begins with the cell behind her, (3, 4), so a way of 3 cells fills 4
            // places.
            EXPECT_EQ(way.size(), one.cells + 1);
            // A set drops duplicates, so equal sizes mean that no cell is entered twice.
            EXPECT_EQ(std::set(way.begin(), way.end()).size(), way.size());
            for (size_t step = 1; step < way.size(); step++) {
                const Cell move = way[step] - way[step - 1];
                // Only x is taken without its sign: a step to either side or up gives 1, a step
                // down gives -1 and fails.
                EXPECT_EQ(std::abs(move.x) + move.y, 1);  // never down
                EXPECT_TRUE(field().IsWalkableCeil(way[step]));
            }
            // Her jumps would otherwise run on into the next round, which puts her back at the
            // start.
            mother().stopRoutines();
        }

    // With no way out she still goes on as far as she can.
    mother().taken = {{3, 7}, {2, 6}, {4, 6}, {2, 5}, {4, 5}};
    // She still stands at (3, 5), where only (3, 6) is open, and all ways on from there are taken.
    // The least is still 8 from the last case, yet the way ends after that one cell.
    mother().StartJumpToNextStop();
    EXPECT_EQ(mother().RecentJumpHistory, (std::vector<Cell>{{3, 4}, {3, 5}, {3, 6}}));
}

TEST_F(FollowMumTest, WhoPlaysWellGoesOnForLongAndTheWaysGrow) {
    for (int seed = 1; seed <= 3; seed++) {
        seedRandom(seed);
        open("FollowMum");
        runSeconds(0.2);
        session().AutoInput();
        runSeconds(600);
        EXPECT_GT(followMum().score, 50) << seed;
        EXPECT_EQ(flock().Followers().size(), 4) << seed;
        // Ten minutes must suffice for the 12 raises from 3 to 15, each of which takes 4 turns.
        EXPECT_EQ(LocalPrefs::GetInt("MaxStepCount"), 15);
        EXPECT_FLOAT_EQ(LocalPrefs::GetFloat("ChangeDirRate"), 0.8f);
        EXPECT_GT(followMum().coins(), 10);
    }
}

TEST_F(FollowMumTest, EachWrongCellTakesOneOfTheYoungAndTheLastOneEndsTheGame) {
    open("FollowMum");
    tapAt({960, 700});
    waitForMove();
    runSeconds(20);  // nothing happens to who does nothing
    const Cell home = flock().Position();
    // Four young make four mistakes. The game must go on after each of the first three and end
    // with the fourth.
    for (int left = 3; left >= 0; left--) {
        EXPECT_FALSE(over());
        waitForMove();
        swipe(wrongWay());
        runSeconds(0.6);
        EXPECT_EQ(flock().Followers().size(), left);
        // After a mistake the flock is back where it was, so the next round looks for a wrong cell
        // from the same place.
        EXPECT_EQ(flock().Position(), home);
    }
    EXPECT_TRUE(over());
    runSeconds(1.2);
    EXPECT_EQ(GameStatic::GameTrainScore, "1");
    EXPECT_EQ(LocalPrefs::GetInt("FollowMumHistory"), 1);
    EXPECT_TRUE(shell()->overPage->on());
}

TEST_F(FollowMumTest, WhoSwipesAlongLongWaysMayEndTheRunInTheSettings) {
    // Stored before the scene opens, so that the very first way is already long and winding.
    LocalPrefs::SetInt("MaxStepCount", 7);
    LocalPrefs::SetFloat("ChangeDirRate", 0.8f);
    openForMove();
    while (followMum().score < 5) {
        waitForMove();
        // The difference of the two cells is the direction, so each swipe goes one cell along her
        // way.
        swipe(mother().GetNextPosition() - flock().Position());
    }
    EXPECT_EQ(flock().Followers().size(), 4);
    tapButton("BtnSetting");
    tapButton("BtnEnd");
    EXPECT_TRUE(over());
    waitUntil([&] { return shell()->overPage->on(); });
    EXPECT_EQ(GameStatic::GameTrainScore, "5");
    EXPECT_EQ(LocalPrefs::GetInt("FollowMumHistory"), 5);
}

TEST_F(FollowMumTest, TapsRepeatTheDirectionAndOfQuickSwipesTheLastOneCounts) {
    openForMove();
    const Cell start = flock().Position();
    // Keeps the difficulty from rising while the test moves the flock about.
    session().turnPerDifficulty = 100;
    // Replaces her path by a block of 5 by 12 cells, all of them activated, so that no step in it
    // costs one of the young.
    mother().RecentJumpHistory = {start};  // everything around is right
    for (int x = 1; x <= 5; x++)
        for (int y = 1; y <= 12; y++)
            mother().RecentJumpHistory.push_back({x, y}), mother().ActivatePosition({x, y});
    auto moved = [&](Cell from) {
        runSeconds(0.6);
        return flock().Position() - from;
    };
    holdAt({960, 400}, 0.3);  // too long for a tap
    // Held for 0.3 seconds, the finger is past the 0.1 that a tap may last, and without a way it
    // is no swipe either.
    EXPECT_EQ(moved(start), Cell());
    tapAt({960, 400});
    EXPECT_EQ(moved(start), upward);
    // All three come before the next frame: the first starts a move, and of the two that wait the
    // later one replaces the earlier.
    for (Cell way : {rightward, leftward, upward}) flock().MoveInDirection(way);
    // Counted from the very start, so the tap's cell is included: up, then right, then up again.
    EXPECT_EQ(moved(start), upward * 2 + rightward);
}

TEST_F(FollowMumTest, AnotherFamilyStandsOnTheFieldAtOnce) {
    LocalPrefs::SetInt("PELLMAR_COINS", 60);
    LocalPrefs::SetInt("MaxStepCount", -5);
    open("FollowMum", 3, true);
    // The stored -5 lies below the range and is read as the initial 3.
    EXPECT_EQ(session().PlayerUnlockedMaxStep(), 3);
    tapButton("换动物");
    runSeconds(0.5);
    game()->characters->ShowNext();
    runSeconds(0.6);
    tapButton("购买");
    tapButton("选择");
    runSeconds(0.2);
    // The rabbit costs 50 of the 60 coins.
    EXPECT_EQ(followMum().coins(), 10);
    EXPECT_EQ(LocalPrefs::GetInt("FOLLOWMUMRABBIT"), 1);
    EXPECT_EQ(mother().animator->animal, "rabbit");
    // Exactly four: the former young must be gone and not stand beside the new ones. It stops the
    // test here because the next line needs a follower to look at.
    ASSERT_EQ(findAll<FM_FollowerController>().size(), 4);
    EXPECT_EQ(findOne<FM_FollowerController>()->animator->animal, "rabbit");
}

}  // namespace endless_runners::follow_mum
