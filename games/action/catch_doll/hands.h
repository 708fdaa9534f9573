#pragma once
// Simulated hands for the game's tests and for the maker of its levels.
#include "engine/base/heading.h"
#include "games/action/catch_doll/catch_doll.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::catch_doll {

class CatchDollTest : public GameTest {
protected:
    CatchDollGamePlayScript& game() { return *findOne<CatchDollGamePlayScript>(); }
    void tap() { tapAt({300, 200}); }
    void start(int level) {
        if (!findOne<CatchDollGamePlayScript>()) open("CatchDoll", 3, true);
        if (shell()->running()) shell()->leave(true);
        game().LevelLoadTemplate(level);
        waitForPlay();
    }
    // What a cast at this angle would meet nearly in its middle.
    const Thing* pointedAt(float angle) {
        constexpr float hookRadius = 0.4f, exact = 0.3f;
        const Vec2 from = game().dayCau->position(), ahead = wayAt(angle - 90);
        const Thing* nearest = nullptr;
        float least = 100;
        for (auto& one : game().lying()) {
            const Vec2 way = Vec2(one.object->position()) - from;
            const float along = glm::dot(way, ahead), aside = glm::length(way - ahead * along);
            if (along < 0 || aside > (about(one.is.kind).radius + hookRadius) * exact || along > least)
                continue;
            least = along;
            nearest = &one.is;
        }
        return nearest;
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
            const Thing* one = pointedAt(float(angle + speed * off));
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
