/*
 * Checks the random crossings by scripted numbers and then plays the game itself. The helpers put
 * pieces straight ahead of the frog, whichever way it faces, so that a shot's outcome does not
 * hang on random paths. The last test chooses its shots by a simple rule, at levels 0 and 2, until
 * the clock runs out.
 */
#include "games/vision/frog_tongue/frog_tongue.h"

#include "engine/device/window.h"
#include "engine/draw/animator.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::frog_tongue {
namespace {

TEST(FrogCrossing, LeadsFromAnEdgeToTheOppositeOne) {
    struct Case {
        double side;
        Vec2 from, to;
    };
    for (const Case& one : {Case{0, {100, 300}, {350, -300}},
                            {1, {100, -300}, {350, 300}},
                            {2, {-500, 100}, {500, 350}},
                            {3, {500, 100}, {-500, 350}}}) {
        // The script feeds the side, the place along it and the drift, in the order they are
        // drawn. Half the pond is 500 by 300, so for side 0 the way leads from (100, 300) to (100
        // + 250, -300).
        sharedRandom().script({one.side, 100, 250});
        const Crossing way = randomCrossing({1000, 600});
        EXPECT_EQ(way.SpawnPos, one.from);
        EXPECT_EQ(way.TargetPos, one.to);
    }
}

class FrogTongueTest : public GameTest {
protected:
    FrogTongueTest() { resizeWindow(1920, 1080); }
    Ref<FCBGameManager> game() { return findOne<FCBGameManager>(); }
    FCBPlayerManager& frog() { return *game()->Player; }

    void fire() { tapOn(frog().ClickBtn->object()); }
    void putAhead(FCBItem& item, float distance) {
        const Vec2 place = flat(frog().object().up()) * distance;
        // Both ends are the same, which holds the piece still for 100 seconds.
        item.cross({place, place}, 100);
    }
    // Whether a piece is about where the tongue would go.
    template <class Piece>
    bool inLine(float width) {
        return std::ranges::any_of(findAll<Piece>(), [&](auto& piece) {
            const Vec3 place = frog().object().toLocal(piece->object().position());
            return place.y > -width && place.y < 900 && std::abs(place.x) < width;
        });
    }
};

TEST_F(FrogTongueTest, InsectsScoreWhenTheTongueIsBack) {
    open("FrogTongue", 1);
    putAhead(*game()->spawnBug(), 400);
    putAhead(*game()->spawnBug(), 400);
    fire();
    const Quat facing = frog().object().turn();
    runSeconds(0.3);
    EXPECT_TRUE(frog().isBack && !frog().ClickBtn->usable);
    EXPECT_EQ(frog().object().turn(), facing);
    EXPECT_EQ(shell()->score->text, "0");
    EXPECT_TRUE(eyesApart({"Tip", "Tongue"}));
    runSeconds(0.3);
    // Two insects in one shot, so 10 points for each at this level.
    EXPECT_EQ(shell()->score->text, "20");
    EXPECT_TRUE(frog().get<Animator>()->is("Gulp"));
    EXPECT_TRUE(frog().ClickBtn->usable && findAll<FCBBug>().empty());
}

TEST_F(FrogTongueTest, OnlyATongueThatIsOutIsHurtAndItTurnsAtTheEdge) {
    open("FrogTongue", 0);
    Ref<FCBObstacle> obstacle = game()->spawnObstacle();
    putAhead(*obstacle, 60);
    runSeconds(0.1);
    ASSERT_TRUE(shell()->running());

    // Behind the frog, so that the shot meets the pond's edge first.
    putAhead(*obstacle, -400);
    fire();
    while (!frog().isBack) runSeconds(0.01);
    EXPECT_LT(frog().Tongue->height(), 600);
    // The tongue is already coming back: the tip picks up the insect at 380, then meets the
    // obstacle at 200 before swallow() can score.
    putAhead(*game()->spawnBug(), 380);
    putAhead(*obstacle, 200);
    runSeconds(1.5);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(shell()->overScore->text, "0");  // the insect never came in
}

TEST_F(FrogTongueTest, ACarefulChildPlaysUntilTimeIsUp) {
    for (int level : {0, 2}) {
        open("FrogTongue", level, true);
        tapButton("开始");
        EXPECT_EQ(LocalPrefs::GetInt("FCBDifficulty"), level);
        // At 30 steps a second the cap of 4000 allows about 133 seconds, so a clock that stands
        // still cannot hang the test.
        for (int i = 0; i < 4000 && shell()->running(); i++) {
            if (!frog().isFire && inLine<FCBBug>(40) && !inLine<FCBObstacle>(400)) fire();
            runSeconds(1.0 / 30);
            if (i == 300) EXPECT_TRUE(eyesApart({"Tip", "Tongue"}));
        }
        EXPECT_EQ(shell()->time->text, "0");
        const int score = std::stoi(shell()->overScore->text);
        EXPECT_GE(score, 8 * game()->DiffSets[level].AddScore);
        EXPECT_GE(LocalPrefs::GetInt("FCBHistory"), score);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
}

}  // namespace
}  // namespace vision::frog_tongue
