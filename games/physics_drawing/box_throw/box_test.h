#pragma once
// For this game's tests and its level maker: a child who knows how far to pull.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/box_throw/game.h"

namespace physics_drawing::box_throw {

class BoxTest : public GameTest {
protected:
    ~BoxTest() override { TBGameManager::instance() = {}; }

    static TBGameController& game() { return *TBGameController::GControlManager; }
    static TBGameManager& state() { return TBGameManager::instance(); }
    static bool isWon() { return state().CurrentGameState == TBGameState::CompletedState; }

    void openLevel(int number) {  // from 0
        LocalPrefs::SetInt("levelNos", number);
        open("BoxThrow", 3, true);
        game().shell().play();
        runSeconds(0.6);
    }
    static void lay(const Level& level) {  // in the scene that is open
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
            if (const Ref<Rolling> rolling = game().stage->box->get<Rolling>())
                hand.waitFor([&] { return rolling->arrived(); });
            pull(hand, throwPlace, game().level().pull);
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
        body.velocity = deep(-pull * launcher.velocityFactor * glm::length(pull));
        std::vector<Vec2> path{throwPlace};
        for (float time = 0; time < atMost && !isWon(); time += PlayingHand::frame) {
            runFrame(PlayingHand::frame, false);
            path.push_back(flat(launcher.ballObj->position()));
        }
        return path;
    }
};

}  // namespace physics_drawing::box_throw
