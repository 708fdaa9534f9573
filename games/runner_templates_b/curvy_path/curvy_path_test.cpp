/*
 * Plays curvy path with five kinds of simulated hands and prints how long their games last.
 * `steer` finds the nearest row of balls and swipes to a fitting one or away from a wrong one.
 * `runs` repeats this through `prove` and returns the sorted times. Each game also prints one line
 * about its end.
 */
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/runner_templates_b/curvy_path/curvy_ball.h"
#include "games/runner_templates_b/curvy_path/curvy_road.h"

namespace runner_templates_b::curvy_path {

// Set when a game opens and cleared by its first report, so a game over that is asked about again
// prints nothing more.
static bool one_;
class CurvyPathTest : public GameTest {
protected:
    Ref<CurvyPath_GameManager> game() { return findOne<CurvyPath_GameManager>(); }
    CurvyPath_PlayerBallController& ball() { return *game()->playerController->playerBall; }
    Vec3 place() { return ball().object().position(); }

    // Looks at what lies nearest ahead, and swipes to the ball of the own colour or away from another one.
    void steer(PlayingHand& hand, float sight) {
        const Vec3 me = place();
        // Starts at the limit of sight and shrinks to the nearest row found so far, as the balls
        // may come in any order.
        float nearest = me.z + sight;
        std::optional<float> goal;
        Ref<CurvyPath_BallController> swinging;
        for (auto& other : findAll<CurvyPath_BallController>()) {
            const Vec3 at = other->object().position();
            if (at.z < me.z || at.z > nearest + 1) continue;
            // A ball more than 1 nearer opens a new row, so what was found farther off is
            // forgotten: a goal at 50 is dropped for a ball at 30. Balls within 1 of each other
            // count as one row.
            if (at.z < nearest - 1) goal.reset(), swinging = {};
            nearest = at.z;
            if (other->move) swinging = other;
            else if (other->object().tag == ball().object().tag) goal = at.x;
        }
        if (swinging) {
            const float x = swinging->object().position().x;
            // It swipes to where a swinging ball of its own colour is now. From another colour it
            // flees to the other side: to -18 if the ball is at 5, to 18 if it is at -5.
            goal = swinging->object().tag == ball().object().tag ? x : x > 0 ? -18 : 18;
        }
        // Without a goal, or with less than 3 units to go, it stays in its line.
        if (!goal || std::abs(*goal - me.x) < 3) return;
        const Vec2 from(960, 300);
        hand.stroke({from, from + Vec2(ball().pixelsFor(*goal - me.x), 0)}, 1500);
    }
    std::vector<float> runs(float glance, float sight, int count, float most, HandKind kind = {}) {
        std::vector<float> scores;
        const LevelProof proof = prove({.open = [&] { one_=true; open("CurvyPath"); },
                                        .play =
                                            [&](PlayingHand& hand) {
                                                while (hand.looks(glance)) steer(hand, sight);
                                            },
                                        .stars = [&]() -> std::optional<int> {
                                            // The line names the ball nearest along the road, the
                                            // likeliest one to have ended the game. Such a game
                                            // has no win, so each end gives 0 stars and the time
                                            // is what counts.
                                            if (game()->GameState() == CurvyPath_GameState::GameOver) {scores.push_back(curvyPath().score); if (one_) {one_=false; float mz=1e9; Ref<CurvyPath_BallController> n; for (auto& o: findAll<CurvyPath_BallController>()) { float d=std::abs(o->object().position().z-place().z); if (d<mz) mz=d,n=o;} printf("  [x %.0f me %s; %s at %.0f move %d speed %.0f score %d]\n", place().x, ball().object().tag.c_str(), n?n->object().tag.c_str():"-", n?n->object().position().x:0, n?n->move:0, game()->speed, curvyPath().score);} return 0;}
                                            return std::nullopt;
                                        },
                                        .atMost = most,
                                        .hands = std::vector<HandKind>(count, kind)});
        std::vector<float> times;
        for (const LevelProof::Game& one : proof.games) times.push_back(one.seconds);
        // Sorted, so that the sixth of eleven is the median.
        std::ranges::sort(times);
        return times;
    }
};

TEST_F(CurvyPathTest, Tune) {
    struct Case {
        const char* name; float glance, sight; HandKind kind; 
    };
    // The idle hand waits 1000 seconds between looks in games of at most 120, and sees only 1 unit
    // ahead: a measure for doing next to nothing.
    for (const Case& one : {Case{"idle", 1000, 1, {}}, {"good", 0.1f, 300, {}}, {"late", 0.2f, 450, {"", 0.3f, 10}}, {"slow", 0.5f, 450, {"", 0.4f, 30}}, {"slower", 0.6f, 450, {"", 0.6f, 40}}}) {
        auto t = runs(one.glance, one.sight, 11, 120, one.kind);
        printf("%s:", one.name); for (float s : t) printf(" %.0f", s); printf("\n");
    }
}

}  // namespace runner_templates_b::curvy_path
