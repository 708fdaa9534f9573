#pragma once
// For this game's tests and its level maker: a child who lets the water push the duck along.
#include "engine/physics/body.h"
#include "engine/physics/search.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/help_shower/game.h"

namespace physics_drawing::help_shower {

class ShowerTest : public GameTest {
protected:
    ~ShowerTest() override { HelpShowerUiCanvas::levelNumber = 0; }

    static HelpShowerUiCanvas& game() { return *HelpShowerUiCanvas::Instance; }
    static Vec2 duckPlace() { return flat(game().stage->duck->object().position()); }

    void openLevel(int number) {
        open("HelpShower", 3, true);
        game().LoadLevelTemplate(number);
        runSeconds(0.1);
    }
    void openLevel(const Level& level) {
        openLevel(1);
        game().levels = std::make_shared<std::vector<Level>>(1, level);
        game().begin(0);
        runSeconds(0.1);
    }

    static void solve(PlayingHand& hand, const Level& level) {
        constexpr float aside = 1.7f, fast = 5;
        bool down = false;
        while (hand.looks(0.1f)) {
            const Vec2 duck = duckPlace();
            const float way = directionAt(level.way, duck);
            const bool runs = game().stage->duck->get<Body>()->velocity.x * way > fast;
            const Vec2 place = pointOnScreen(Vec2(openAbove(duck, -way, aside), 3));
            if (runs) hand.letGo(), down = false;
            else if (std::exchange(down, true)) hand.moveTo(place);
            else hand.press(place);
        }
    }
    LevelProof proofOf(const Level& level, std::vector<HandKind> hands = severalHands, int mayLose = 1) {
        return prove({.open = [&] { openLevel(level); },
                      .play = [&](PlayingHand& hand) { solve(hand, level); },
                      .stars = [&]() -> std::optional<int> {
                          if (game().running()) return {};
                          return game().starNumber();
                      },
                      .atMost = 30,
                      .hands = std::move(hands),
                      .mayLose = mayLose});
    }

private:
    // Where the way leads from here, −1 or 1.
    static float directionAt(const std::vector<Vec2>& way, Vec2 duck) {
        float nearest = 1e6f, direction = 1;
        for (size_t i = 1; i < way.size(); i++) {
            const Vec2 along = way[i] - way[i - 1];
            const float part =
                std::clamp(glm::dot(duck - way[i - 1], along) / glm::dot(along, along), 0.0f, 1.0f);
            const float distance = glm::distance(duck, way[i - 1] + along * part);
            if (distance < nearest && std::abs(along.x) > 0.5f)
                nearest = distance, direction = along.x > 0 ? 1 : -1;
        }
        return direction;
    }
    // A place behind the duck from which water reaches it; under a roof it has to flow there.
    static float openAbove(Vec2 duck, float side, float aside) {
        auto blocked = [](Vec2 from, Vec2 to) {
            const ColliderSearch search{.triggers = false, .skip = Ref<Object>(game().stage->duck->object())};
            const auto hits = castRayAll(from, normalized(to - from), glm::distance(from, to), search);
            return std::ranges::any_of(hits,
                                       [](const CastHit& hit) { return hit.object().layer != waterLayer; });
        };
        auto open = [&](float x) {
            return !blocked({x, game().stage->shower->hydrantPosy - 3}, {x, duck.y});
        };
        for (float away = aside; away >= -1; away -= 0.3f)
            if (const float x = duck.x + side * away; open(x)) return x;
        for (float away = aside; away < 15; away += 0.3f) {
            const float x = duck.x + side * away;
            if (blocked(duck, {x, duck.y})) break;
            if (open(x)) return x;
        }
        return duck.x + side * aside;
    }
};

}  // namespace physics_drawing::help_shower
