#pragma once
// A slow child with one finger, for the tests and the level maker.
#include "engine/draw/camera.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/kit/way.h"
#include "games/match/balloon_balance/balloon_balance.h"

namespace match::balloon_balance {

class BalloonPlayer : public GameTest {
protected:
    using State = BalanceMasterGameControl::State;
    static constexpr double tick = 0.02;

    ~BalloonPlayer() override { BalanceMasterGameControl::LevelNumber = 0; }

    static BalanceMasterGameControl& game() { return *BalanceMasterGameControl::Current; }
    static Ref<BalanceMasterBalloon> balloon(size_t number) { return game().stage->balloons[number]; }
    static Vec2 placeOf(size_t number) { return flat(balloon(number)->object().position()); }
    static Vec2 overBar(float x) { return {x, barTop + threadLength}; }

    void openLevel(int number) {
        BalanceMasterGameControl::LevelNumber = number - 1;
        open("BalanceMasterGame");
    }
    void openLevel(const Level& level) {
        openLevel(100);
        game().stage->lay(level);
        runSeconds(tick, tick);
    }

    static void drag(const std::vector<Vec2>& way, bool lift = true) {
        traceInWorld(way, 0.4f, tick);
        if (lift) input.feed(FingerUp{1, pointOnScreen(way.back())});
        runSeconds(tick, tick);
    }

    // Up or down, across, and down to the bar, well clear of the blades. Empty when there is no such way.
    static std::vector<Vec2> safeWay(const Level& level, Vec2 from, Vec2 to) {
        constexpr float room = balloonRadius + bladeRadius + 0.35f;
        for (float y = to.y; y > -4; y = y > 4.5f ? to.y - 0.5f : y + (y < to.y ? -0.5f : 0.5f)) {
            const std::vector<Vec2> way{from, {from.x, y}, {to.x, y}, to};
            bool clear = true;
            for (Vec2 point : evenly(way, 0.2f))
                for (Vec2 blade : level.blades) clear &= glm::distance(point, blade) > room;
            if (clear) return way;
        }
        return {};
    }

    // Hangs the balloons at these places of the bar, with a pause before each, and waits for the end.
    static State play(const Level& level, const std::vector<float>& places, double pause = 1) {
        for (size_t i = 0; i < places.size(); i++) {
            runSeconds(pause, tick);
            if (!balloon(i)) return State::lost;
            const std::vector<Vec2> way = safeWay(level, placeOf(i), overBar(places[i]));
            if (way.empty()) return State::lost;
            drag(way);
        }
        for (int step = 0; step < 12 / tick && game().m_GameState == State::playing; step++)
            runSeconds(tick, tick);
        return game().m_GameState;
    }
};

}  // namespace match::balloon_balance
