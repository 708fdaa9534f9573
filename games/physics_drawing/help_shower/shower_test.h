#pragma once
// For this game's tests and its level maker: a child who lets the water push the duck along.
#include "engine/physics/body.h"
#include "engine/physics/search.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/help_shower/help_shower.h"

namespace physics_drawing::help_shower {

struct Skill {
    float aside = 1.7f;  // of the duck, behind it
    float fast = 5;      // from here on it needs no more water
};

class ShowerTest : public GameTest {
protected:
    ~ShowerTest() override { HelpShowerUiCanvas::levelNumber = 0; }

    static HelpShowerUiCanvas& game() { return *HelpShowerUiCanvas::Instance; }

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

    static bool isFree(Vec2 from, Vec2 to) {
        const ColliderSearch search{.triggers = false, .skip = Ref<Object>(game().stage->duck->object())};
        const auto hits = castRayAll(from, normalized(to - from), glm::distance(from, to), search);
        return std::ranges::all_of(hits, [](const CastHit& hit) { return hit.object().layer == waterLayer; });
    }
    // Close behind the duck, or in front of the wall at its back. Under a roof the water has to flow there.
    static Vec2 whereWaterHelps(float behind) {
        const HelpShowerLevelStage& stage = *game().stage;
        const Vec2 duck = flat(stage.duck->object().position());
        const float side = -stage.direction(), top = stage.shower->hydrantPosy - 3;
        auto isOpen = [&](float x) { return isFree({x, top}, {x, duck.y}); };
        for (float away = behind; away >= -1; away -= 0.3f)
            if (const float x = duck.x + side * away; isOpen(x)) return {x, duck.y};
        for (float away = behind; away < 2 * stage.view->size && isFree(duck, {duck.x + side * away, duck.y});
             away += 0.3f)
            if (const float x = duck.x + side * away; isOpen(x)) return {x, duck.y};
        return {duck.x + side * behind, duck.y};
    }
    static void solve(PlayingHand& hand, Skill skill = {}) {
        bool down = false;
        while (hand.looks(0.1f)) {
            const float speed = game().stage->duck->get<Body>()->velocity.x * game().stage->direction();
            const Vec2 place = pointOnScreen(whereWaterHelps(skill.aside));
            if (speed > skill.fast) hand.letGo(), down = false;
            else if (std::exchange(down, true)) hand.moveTo(place);
            else hand.press(place);
        }
    }
    LevelProof proofOf(const Level& level, std::vector<HandKind> hands = severalHands, Skill skill = {}) {
        return prove({.open = [&] { openLevel(level); },
                      .play = [&](PlayingHand& hand) { solve(hand, skill); },
                      .stars = [&]() -> std::optional<int> {
                          if (game().running()) return {};
                          return game().starNumber();
                      },
                      .atMost = 30,
                      .hands = std::move(hands),
                      .mayLose = 1});
    }
    // Whoever finds out where to hold it, and when to let go, can earn them all.
    bool givesThreeStars(const Level& level) {
        for (float fast : {1.0f, 2.5f, 5.0f})
            for (float aside : {1.7f, 1.2f, 2.3f})
                if (proofOf(level, {{"exact"}}, {aside, fast}).stars() == 3) return true;
        return false;
    }
};

}  // namespace physics_drawing::help_shower
