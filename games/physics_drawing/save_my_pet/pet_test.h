/*
 * Puts a single level of the test's choice into the real level scene and lets hands play it until
 * the game stops running. The overloads build on each other: openLevel swaps the level in, the
 * first proofOf plays it in any given way, and the others choose that way, the level's own line or
 * a mere tap.
 */
#pragma once
// For this game's tests and its level maker: a child who draws a level's line, and waits.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/save_my_pet/save_my_pet.h"

namespace physics_drawing::save_my_pet {

class PetTest : public GameTest {
protected:
    using STATE = SMPGameController::STATE;

    static SMPGameController& game() { return *SMPGameController::instance; }
    void openLevel(int index) {
        LocalPrefs::SetInt(currentLevelKey, index);
        open("SaveMyPetLevel");
    }
    // The scene has to be open first, since it brings the game and a stage that already holds
    // another level. That one's objects and pups are cleared before begin lays the new one, or its
    // pups would count too.
    void openLevel(const Level& level) {
        openLevel(0);
        game().levelConfig = std::make_shared<std::vector<Level>>(1, level);
        for (Ref<Object>& child : game().stage->object().children()) destroyNow(child);
        game().stage->dogList.clear();
        game().begin(0);
        runSeconds(0.1);
    }

    LevelProof proofOf(const Level& level, const std::function<void(PlayingHand&)>& play,
                       std::vector<HandKind> hands, int mayLose = 100) {
        return prove({.open = [&] { openLevel(level); },
                      .play = play,
                      .stars = [&]() -> std::optional<int> {
                          if (game().running()) return {};
                          // Nothing as long as the game runs; then a win gives 1 and a loss 0.
                          return game().currentState == STATE::FINISH;
                      },
                      .atMost = 30,
                      .hands = std::move(hands),
                      .mayLose = mayLose});
    }
    LevelProof proofOf(const Level& level, std::vector<HandKind> hands = severalHands) {
        return proofOf(
            level, [&](PlayingHand& hand) { hand.draw(level.solution); }, std::move(hands), 1);
    }
    bool wonByATap(const Level& level) {
        auto tap = [](PlayingHand& hand) { hand.tap(pointOnScreen(Vec2(0, 4))); };
        // Three tries, of which a single win is enough.
        return proofOf(level, tap, {{"idle"}, {"idle"}, {"idle"}}).won() > 0;
    }
};

}  // namespace physics_drawing::save_my_pet
