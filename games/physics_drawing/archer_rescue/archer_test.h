#pragma once
// For this game's tests and its level maker: a child who aims by eye.
#include "engine/base/heading.h"
#include "engine/device/window.h"
#include "engine/physics/collider.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/archer_rescue/archer_rescue.h"
#include "games/physics_drawing/archer_rescue/level_maker.h"
#include "games/physics_drawing/archer_rescue/things.h"

namespace physics_drawing::archer_rescue {

class ArcherTest : public GameTest {
protected:
    ~ArcherTest() override { RTMGameManager::levelNumber = 1; }

    static RTMGameManager& game() { return *RTMGameManager::instance; }
    void openLevel(int number) {
        RTMGameManager::levelNumber = number;
        open("RTMLoadScene");
    }
    void openLevel(const Level& level) {
        openLevel(1);
        game().levels = std::make_shared<std::vector<Level>>(1, level);
        for (Ref<Object>& child : game().stage->object().children()) destroyNow(child);
        game().stage->friends.clear();
        game().stage->things.clear();
        game().begin(0);
        runSeconds(0.1);
    }

    // The finger's way on the screen that turns the bow to this angle and pulls it fully.
    static Vec2 pullTowards(float angle) { return turned({-0.36f, 0}, angle) * screenSize(); }
    static void shoot(PlayingHand& hand, float angle) {
        const Vec2 from = Vec2(0.7f, 0.5f) * screenSize();
        hand.stroke({from, from + pullTowards(angle)}, 1500);
    }
    static bool isDone(const Shot& shot) {
        constexpr float isAway = 2;  // from where a thing stood
        const Stage& stage = *game().stage;
        if (shot.rope >= 0) return stage.friends[shot.rope]->isRescued;
        const Ref<Object>& thing = stage.things[shot.thing];
        const Vec2 place = (*game().levels)[RTMGameManager::levelNumber - 1].things[shot.thing].at;
        return !thing || !thing->get<Collider>()->on() ||
               glm::distance(flat(thing->position()), place) > isAway;
    }
    static Vec2 placeOf(const Shot& shot) {  // to be hit
        const Stage& stage = *game().stage;
        if (shot.thing >= 0) return flat(stage.things[shot.thing]->position());
        const Object& rope = *stage.friends[shot.rope]->object().find("rope");
        return flat(rope.toWorld({0, (shot.part - 0.5f) * rope.get<BoxCollider>()->size.y, 0}));
    }
    // Aims straight at things, as children do, and higher or lower after each miss.
    static void solve(PlayingHand& hand, const Level& level) {
        for (const Shot& shot : level.solution) {
            float higher = 0, step = 5;  // degrees
            while (hand.plays() && game().arrowCurrent > 0 && !isDone(shot)) {
                const Vec2 way = placeOf(shot) - flat(game().bow->object().position());
                const float angle = angleOf(way) + higher;
                shoot(hand, angle);
                for (int i = 0; i < 15 && !isDone(shot); i++) hand.wait(0.1f);
                higher += angle < angleTo(way).value_or(45) ? step : -step;
                step = std::max(step * 0.7f, 2.0f);
            }
        }
    }
    LevelProof proofOf(const Level& level, std::vector<HandKind> hands = severalHands, int mayLose = 1) {
        return prove({.open = [&] { openLevel(level); },
                      .play = [&](PlayingHand& hand) { solve(hand, level); },
                      .stars = [&]() -> std::optional<int> {
                          if (game().running()) return {};
                          return game().RemainMonsters == 0;
                      },
                      .atMost = 100,
                      .hands = std::move(hands),
                      .mayLose = mayLose});
    }
};

}  // namespace physics_drawing::archer_rescue
