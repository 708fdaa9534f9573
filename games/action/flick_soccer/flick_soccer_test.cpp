/*
 * Plays whole matches through the screen and checks turns, goals, stored wins and the menu's
 * choices. For the aimed match a small simulation stands in for the physics: bestShot() copies
 * discs and ball into Rolling values, rollOut() moves them for the length of a turn with knock()
 * for each pair, and the best direction becomes a real drag through flick(). The fixture's start()
 * opens a game for one player, and playWith() repeats wait, choose and flick until the match ends.
 */
#include "games/action/flick_soccer/flick_soccer.h"

#include "engine/base/heading.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::flick_soccer {
namespace {

// ---- A look ahead, for a player who knows the game

constexpr float discRadius = 1.3f, ballRadius = 0.8f;
constexpr float goalLine = 17, goalHalf = 3.8f, sideLine = 8, middle = -0.75f, bounce = 0.7f;

struct Rolling {
    Vec2 place, velocity{0};
    float radius, mass, drag;
};

void knock(Rolling& one, Rolling& other) {
    const Vec2 way = other.place - one.place;
    const float distance = glm::length(way), overlap = one.radius + other.radius - distance;
    // Two centres on the same spot have no direction between them, and dividing by the distance
    // would fail.
    if (overlap <= 0 || distance <= 0) return;
    const Vec2 normal = way / distance;
    const float sum = one.mass + other.mass, closing = glm::dot(one.velocity - other.velocity, normal);
    // Pushes them apart by mass, the lighter one further, so that the same overlap is not met
    // again in the next step.
    one.place -= normal * overlap * (other.mass / sum);
    other.place += normal * overlap * (one.mass / sum);
    // They are already parting; another impulse would speed them up.
    if (closing <= 0) return;
    // With equal masses and a closing speed of 10, one loses 10 * 1.7 * 0.5 = 8.5 and the other
    // gains it, so they part at 7, which is 0.7 of 10.
    one.velocity -= normal * closing * (1 + bounce) * (other.mass / sum);
    other.velocity += normal * closing * (1 + bounce) * (one.mass / sum);
}

// Where the last of them, the ball, is after a turn; behind a goal line when it goes in.
Vec2 rollOut(std::vector<Rolling> all) {
    constexpr float step = 1 / 60.0f;
    // As long as the game's default wait between a shot and the next turn.
    for (float time = 0; time < 3; time += step) {
        for (Rolling& one : all) {
            // Dividing slows without ever reversing the direction, whatever the drag.
            one.velocity /= 1 + one.drag * step;
            one.place += one.velocity * step;
            const Vec2 off = one.place - Vec2(0, middle);
            // Turned round just while still heading outwards; otherwise one beyond the edge would
            // flip at each step and stick there.
            if (std::abs(off.y) > sideLine - one.radius && off.y * one.velocity.y > 0)
                one.velocity.y *= -bounce;
            // The end wall is open at the goal: the ball passes while its centre is within 3.8 -
            // 0.4 = 3.4 of the middle.
            if (std::abs(off.x) > goalLine - one.radius && off.x * one.velocity.x > 0 &&
                std::abs(off.y) > goalHalf - one.radius / 2)
                one.velocity.x *= -bounce;
        }
        if (std::abs(all.back().place.x) > goalLine + ballRadius) break;
        for (size_t i = 0; i < all.size(); i++)
            for (size_t j = i + 1; j < all.size(); j++) knock(all[i], all[j]);
    }
    return all.back().place;
}

struct Shot {
    Ref<Object> disc;
    Vec2 direction{0};
};

// Of the team on the left. Tries each disc with the ball hit in the middle and more and more beside it. What
// lies next to a shot counts as well, since no hand is exact.
Shot bestShot(const FSK_GlobalGameManager& game) {
    constexpr int tries = 11;
    constexpr float apart = 0.35f;
    std::vector<Rolling> all;
    const auto add = [&](const Ref<Object>& one, float radius) {
        const Body& body = *one->get<Body>();
        all.push_back({one->position(), Vec2(0), radius, body.mass, body.drag});
    };
    // The order matters: team 1 takes the indexes 0 to 4, which the loop below uses for the
    // shooters, and the ball comes last, where rollOut() looks for it.
    for (int number : {1, 2})
        for (auto& one : game.team(number)) add(one, discRadius);
    add(game.ball, ballRadius);
    // The game raises the drag of a slow ball, so the value read from a resting one would be too
    // high for a ball that has been hit.
    all.back().drag = 0.9f;

    const Vec2 target = all.back().place, goal(goalLine, middle);
    Shot best;
    float most = -1e9f;
    for (size_t i = 0; i < teamSize; i++) {
        Rolling& shooter = all[i];
        const Vec2 toBall = normalized(target - shooter.place), across(-toBall.y, toBall.x);
        Vec2 directions[tries];
        float worth[tries];
        for (int t = 0; t < tries; t++) {
            // The aim runs from -5 * 0.35 = -1.75 to 1.75 beside the ball's centre, less than the
            // 2.1 at which disc and ball touch.
            directions[t] = normalized(target + across * (float(t - tries / 2) * apart) - shooter.place);
            // 36 is the impulse of a full pull, 3 units at 12 each.
            shooter.velocity = directions[t] * 36.0f / shooter.mass;
            // rollOut() works on its own copy, so the table is unchanged for the next try.
            const Vec2 end = rollOut(all);
            // A goal on the right is worth about 105 and an own goal about -105; without one, the
            // nearer the ball ends to the right goal, the better.
            worth[t] =
                std::abs(end.x) > goalLine + ballRadius ? 100 * end.x / goalLine : -glm::distance(end, goal);
        }
        // Back to rest, or this disc would also move while the next one is tried.
        shooter.velocity = Vec2(0);
        for (int t = 1; t + 1 < tries; t++) {
            // One lucky direction between two poor ones loses to a broad one: -5, 105, -5 give
            // 200, three times 105 give 420. The outermost tries serve as neighbours and are not
            // chosen themselves.
            const float sum = worth[t - 1] + 2 * worth[t] + worth[t + 1];
            if (sum <= most) continue;
            most = sum;
            best = {game.team(1)[i], directions[t]};
        }
    }
    return best;
}

class FlickSoccerTest : public GameTest {
protected:
    FSK_GlobalGameManager& game() { return *findOne<FSK_GlobalGameManager>(); }
    void start() {
        open("FlickSoccer", 3, true);
        tapButton("单人游戏");
        goOn("开赛");
        waitForPlay();
    }
    // Pulls the disc back against this direction and lets go.
    void flick(Object& disc, Vec2 direction, float length = 3) {
        const Vec2 place = disc.position();
        carry(pointOnScreen(place),
              {pointOnScreen(place - direction * length / 2.0f), pointOnScreen(place - direction * length)});
        letGo();
    }
    // Off by up to so many degrees.
    void playWith(const std::function<Shot()>& choose, float error) {
        while (shell()->running()) {
            waitUntil([&] { return !shell()->running() || game().turn() == 1; });
            // The wait also ends when the match does, and then there is no turn left to play.
            if (!shell()->running()) return;
            runSeconds(1);
            const Shot shot = choose();
            flick(*shot.disc, wayAt(angleOf(shot.direction) + randomFloat(-error, error)));
            runSeconds(1);
        }
    }
};

TEST_F(FlickSoccerTest, WhoeverAimsWellWinsAndWinsAreCounted) {
    int won = 0;
    for (uint64_t seed = 1; seed <= 5; seed++) {
        seedRandom(seed);
        start();
        playWith([&] { return bestShot(game()); }, 2);
        // Follows the game's own count: one up for a win, one down otherwise, not below 0.
        won = std::max(won + (game().goals(1) > game().goals(2) ? 1 : -1), 0);
        runSeconds(1.5);
        EXPECT_EQ(LocalPrefs::GetInt("FSK_PlayerWins"), won);
        EXPECT_EQ(GameStatic::GameTrainScore, toText(won));
        EXPECT_EQ(shell()->overScore->text, toText(won));
    }
    EXPECT_GE(LocalPrefs::GetInt("FSK_PlayerWinsHistory"), 2);
    goOn("再玩一次");
    waitForPlay();  // without the pages before it
    EXPECT_EQ(LocalPrefs::GetInt("FSK_LoadSceneAsync"), 1);
}

TEST_F(FlickSoccerTest, OnlyAPullOfTheSideOnTurnShootsAndAGoalCountsOnce) {
    start();
    waitUntil([&] { return game().turn() == 1; });
    const auto speed = [](const Ref<Object>& disc) { return glm::length(disc->get<Body>()->velocity); };
    // With one player, team 2 belongs to the computer and cannot be pulled.
    flick(*game().team(2)[0], {-1, 0});
    EXPECT_EQ(speed(game().team(2)[0]), 0);
    // A pull of 0.5 is below the least distance of 0.75.
    flick(*game().team(1)[0], {0, 1}, 0.5f);
    EXPECT_EQ(speed(game().team(1)[0]), 0);
    EXPECT_EQ(game().turn(), 1);
    flick(*game().team(1)[0], {0, 1}, 5);
    // The pull of 5 is cut to 3, so the impulse is 36; the tolerance leaves room for drag.
    EXPECT_NEAR(speed(game().team(1)[0]), 36 / 1.6f, 2);
    // The turn's one shot is spent, so a second disc stays still.
    flick(*game().team(1)[1], {0, 1});
    EXPECT_EQ(speed(game().team(1)[1]), 0);
    waitUntil([&] { return game().turn() == 2; });

    // Beyond 17.8, where the whole ball is over the line.
    game().ball->setPosition(Vec2(18.2f, -0.75f));
    runSeconds(0.5);
    EXPECT_EQ(game().turn(), 0);
    // With the half second before, this covers the 1 + 1 + 3 s of managePostGoal(), but not the
    // second the computer waits before shooting, so its discs still stand in formation.
    runSeconds(5);
    EXPECT_EQ(game().goals(1), 1);
    EXPECT_EQ(game().turn(), 2);  // who conceded it kicks off
    EXPECT_NEAR(game().team(2)[0]->position().x, 15, 0.01f);
}

TEST_F(FlickSoccerTest, TwoCanPlayAndChooseHowTheyStand) {
    open("FlickSoccer", 3, true);
    tapButton("双人游戏");
    // One step back from the first formation wraps round to the last, index 4.
    tapButton("FieldBack");
    tapButton("TimeNext");
    EXPECT_EQ(LocalPrefs::GetInt("FSK_intAvailableFormations1"), 4);
    EXPECT_EQ(LocalPrefs::GetInt("FSK_GameMode"), 1);
    goOn("开赛");
    waitUntil([&] { return game().turn() == 1; });
    EXPECT_EQ(game().gameTimer, 300);
    // Exact equality holds because the slide ends at exactly 1.
    EXPECT_EQ(Vec2(game().team(1)[4]->position()), getPositionInFormation(4, 4));
    flick(*game().team(1)[0], {0, -1});
    waitUntil([&] { return game().turn() == 2; });
    runSeconds(3);
    EXPECT_EQ(game().turn(), 2);
    flick(*game().team(2)[0], {0, -1});
    waitUntil([&] { return game().turn() == 1; });
}

}  // namespace
}  // namespace action::flick_soccer
