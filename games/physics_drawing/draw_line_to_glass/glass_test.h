/*
 * Opens the game on a numbered level or on one made up for a test, and plays a line on it. proofOf
 * joins these into a proof: it opens the level, draws the way, and reads the result once the round
 * is over.
 */
#pragma once
// For this game's tests and its level maker: a child who draws a level's line, and waits.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/kit/name_has.h"
#include "games/physics_drawing/draw_line_to_glass/draw_line_to_glass.h"

namespace physics_drawing::draw_line_to_glass {

class GlassTest : public GameTest {
protected:
    // The flag is static and would open the next test on the list of levels.
    ~GlassTest() override { HCDL_GameManager::toLevels = false; }

    static HCDL_GameManager& game() { return *HCDL_GameManager::instance; }
    void openLevel(int number) {
        open("DrawLineToGlass", 3, true);
        game().LoadScene(number);
    }
    void openLevel(const Level& level) {
        openLevel(1);
        // level() takes the index modulo the size, so a list of one serves for any number.
        game().Golist = std::make_shared<std::vector<Level>>(1, level);
        game().begin(0);
        runSeconds(0.1);
    }

    LevelProof proofOf(const Level& level, const std::vector<Vec2>& way,
                       std::vector<HandKind> hands = severalHands, int mayLose = 1) {
        return prove({.open = [&] { openLevel(level); },
                      .play = [&](PlayingHand& hand) { hand.draw(way); },
                      .stars = [&]() -> std::optional<int> {
                          if (game().running()) return {};
                          // A win without a star counts as 1, since 0 stands for a loss.
                          return game().IsWin ? std::max(game().starCount, 1) : 0;
                      },
                      .atMost = 14,
                      .hands = std::move(hands),
                      .mayLose = mayLose});
    }
    bool wonByATap(const Level& level) { return proofOf(level, {{0, 4}}, {{"idle"}}).won() > 0; }
};

}  // namespace physics_drawing::draw_line_to_glass
