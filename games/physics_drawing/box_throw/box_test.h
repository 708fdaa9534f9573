/*
 * Lets tests and the level maker play the game in two ways: a hand that strokes across the screen,
 * or a ball that gets its speed directly. A level of one's own is played by opening the scene
 * first and then laying the level in it, as laying works on the running controller. Level and
 * result are read from the manager, which outlives a scene and is therefore reset after a test.
 */
#pragma once
// For this game's tests and its level maker: a child who knows how far to pull.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/box_throw/box_throw.h"

namespace physics_drawing::box_throw {

class BoxTest : public GameTest {
protected:
    ~BoxTest() override { TBGameManager::instance() = {}; }

    static TBGameController& game() { return *TBGameController::GControlManager; }
    static TBGameManager& state() { return TBGameManager::instance(); }
    static bool isWon() { return state().CurrentGameState == TBGameState::CompletedState; }

    void openLevel(int number) {  // from 0
        // The stored progress also picks the level: the controller starts at the highest one
        // reached.
        LocalPrefs::SetInt("levelNos", number);
        open("BoxThrow", 3, true);
        game().shell().play();
        runSeconds(0.6);
    }
    static void lay(const Level& level) {  // in the scene that is open
        // With a list of one, the current level has to be 0, for it is the index into that list.
        game().levels = std::make_shared<std::vector<Level>>(1, level);
        state().CurrentLevel = 0;
        game().SetUpLevel();
        runSeconds(0.5);
    }
    void openLevel(const Level& level) {
        openLevel(0);
        lay(level);
    }

    static void pull(PlayingHand& hand, Vec2 from, Vec2 by) {
        hand.stroke({pointOnScreen(from), pointOnScreen(from + by)}, 900);
    }
    static void solve(PlayingHand& hand) {
        while (hand.plays() && !isWon()) {
            pull(hand, throwPlace, game().level().pull);
            // The throw starts in a later physics step. Asked at once, flies() would still be
            // false and the wait would end before the ball has left.
            hand.wait(0.1f);
            hand.waitFor([] { return isWon() || !game().flies(); });
        }
    }
    LevelProof proofOf(const Level& level, std::vector<HandKind> hands = severalHands, int mayLose = 1) {
        return prove({.open = [&] { openLevel(level); },
                      .play = [&](PlayingHand& hand) { solve(hand); },
                      .stars = []() -> std::optional<int> {
                          if (!isWon()) return {};
                          return 1;
                      },
                      .hands = std::move(hands),
                      .mayLose = mayLose});
    }

    // Without a finger, in what stands there now.
    static std::vector<Vec2> flight(Vec2 pull, float atMost = 4) {
        TBObjectThrowScript& launcher = *game().launcher;
        launcher.removeBall();
        launcher.ballObj = copy(launcher.ball, deep(throwPlace));
        launcher.ballObj->name = "Ball";
        Body3D& body = *launcher.ballObj->get<Body3D>();
        body.gravity = 1;
        // The launcher's own formula: a pull of (-2, 0) gives 1.2 * 2 * 2 = 4.8 to the right.
        // onThrow isn't signalled, so the controller's clock doesn't start.
        body.velocity = deep(-pull * launcher.velocityFactor * glm::length(pull));
        std::vector<Vec2> path{throwPlace};
        // With atMost 0 no frame runs, and the ball is merely set down.
        for (float time = 0; time < atMost && !isWon(); time += PlayingHand::frame) {
            runFrame(PlayingHand::frame, false);
            path.push_back(flat(launcher.ballObj->position()));
        }
        return path;
    }
    // So many throws a child needs on average who doesn't know the solution: it pulls farther or less far
    // after a miss, and tries another angle when that doesn't help.
    static float throwsOfBeginner(const Level& level, Random& chance) {
        constexpr int children = 6, mostThrows = 12, throwsAtAnAngle = 3;
        int throws = 0;
        for (int child = 0; child < children; child++) {
            float length = chance.number(1.6f, 2.6f), angle = chance.number(30, 55);
            for (int i = 1; i <= mostThrows; i++) {
                lay(level);
                const float slip = chance.number(0.96f, 1.04f);
                const auto path = flight(turned({-length * slip, 0}, angle + chance.number(-4, 4)));
                // A child who doesn't win counts with all 12 throws, so the average lies between 1
                // and 12.
                throws++;
                if (isWon()) break;
                const float rim = level.box.y + 1.3f * level.size;
                float came = path.back().x;
                // Going backwards without a stop leaves the earliest fall through the rim's
                // height; without one, the last place counts.
                for (size_t step = path.size() - 1; step > 0; step--)
                    if (path[step].y < rim && path[step - 1].y >= rim) came = path[step].x;
                const float wanted = level.box.x - throwPlace.x, got = std::max(came - throwPlace.x, 0.6f);
                // The distance grows roughly with the fourth power of the pull, hence the fourth
                // root: 8 wanted and 4 got make a pull of 2 into 2.38. The floor of 0.6 above
                // keeps the divisor positive after a throw that went backwards.
                length = std::clamp(length * std::pow(wanted / got, 0.25f), 1.2f, 2.9f);
                if (i % throwsAtAnAngle == 0) angle = chance.number(15, 65);
            }
        }
        return float(throws) / children;
    }
};

}  // namespace physics_drawing::box_throw
