#pragma once
// For this game's tests and its level maker: a child who draws a level's line, and waits.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/line_rescue/line_rescue.h"

namespace physics_drawing::line_rescue {

class RescueTest : public GameTest {
protected:
    static LineRescueGameManager& game() { return *LineRescueGameManager::instance; }
    void openLevel(int index) {
        LocalPrefs::SetInt(currentLevelKey, index);
        open("LineRescue", 3, true);
        shell()->play();
        runSeconds(0.1);
    }
    void openLevel(const Level& level) {
        LocalPrefs::SetInt(currentLevelKey, 0);
        open("LineRescue", 3, true);
        game().Levels = std::make_shared<std::vector<Level>>(1, level);
        shell()->play();
        runSeconds(0.1);
    }

    static std::optional<int> result() {
        if (game().undecided()) return {};
        return game().winTick->on();
    }
    LevelProof proofOf(const Level& level, const std::vector<Vec2>& line,
                       std::vector<HandKind> hands = severalHands) {
        return prove({.open = [&] { openLevel(level); },
                      .play = [&](PlayingHand& hand) { hand.draw(line); },
                      .stars = result,
                      .atMost = 20,
                      .hands = std::move(hands),
                      .mayLose = 1});
    }
    // By a child who draws the same in each level.
    bool wonByRing(const Level& level) {
        return std::ranges::any_of(std::array{1.25f, 1.8f}, [&](float radius) {
            std::vector<Vec2> ring;
            for (float turn = -90; turn <= 270; turn += 15)
                ring.push_back(level.hero.at +
                               radius * Vec2(std::cos(radians(turn)), std::sin(radians(turn))));
            return proofOf(level, ring, {{"exact"}}).won() > 0;
        });
    }
    // By a line that has nothing to do with it.
    bool wonByAnyLine(const Level& level) {
        const float side = level.hero.at.x < 0 ? 1 : -1;
        return proofOf(level, {{side * 6.5f, 4}, {side * 7.3f, 4}}, {{"anywhere"}}).won() > 0;
    }
};

}  // namespace physics_drawing::line_rescue
