#pragma once
// Simulated hands for the game's tests and for the maker of its levels.
#include "games/action/catch_doll/catch_doll.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::catch_doll {

class CatchDollTest : public GameTest {
protected:
    CatchDollGamePlayScript& game() { return *findOne<CatchDollGamePlayScript>(); }
    void tap() { tapAt({300, 200}); }
    // Without the hook that waits for a new child.
    void start(int level) {
        if (!findOne<CatchDollGamePlayScript>()) open("CatchDoll", 3, true);
        if (shell()->running()) shell()->leave(true);
        game().LevelLoadTemplate(level);
        waitForPlay();
        game().lessons = 0;
    }
    // Casts at anything good, so many seconds too early or too late at most.
    void play(float off) {
        double before = 0;
        while (shell()->running()) {
            runSeconds(1.0 / 60);
            const Vec2 way = Vec2(game().luoiCau->position()) - Vec2(game().dayCau->position());
            const double angle = glm::degrees(std::atan2(way.x, -way.y)), speed = (angle - before) * 60;
            before = angle;
            if (game().action() != CatchDollGamePlayScript::TypeAction::Nghi || std::abs(speed) > 200)
                continue;
            const Thing* one = game().pointedAt(0.3f, float(speed) * off);
            if (!one || isCrumb(one->kind) || one->kind == Kind::cracker) continue;
            runSeconds(randomFloat(0, 2 * off));
            if (shell()->running()) tap();
        }
    }
    // Casts as soon as it can.
    void playBlindly() {
        while (shell()->running()) {
            runSeconds(randomFloat(0.02f, 0.7f));
            if (shell()->running()) tap();
        }
    }
    bool isWon() { return game().money() >= game().target(); }
};

}  // namespace action::catch_doll
