#pragma once
// For the tests of the slicing games: a hand that cuts.
#include "engine/physics/body3d.h"
#include "engine/physics/physics.h"
#include "games/kit/level_proof.h"

namespace reaction {

// Through the thing that has risen highest, away from what harms. A late hand aims a little ahead.
template <class Thrown, class Harmful = void>
void cutAsTheyCome(PlayingHand& hand) {
    while (hand.looks(0.05f))
        for (auto& thing : findAll<Thrown>()) {
            const Body3D& body = *thing->template get<Body3D>();
            const float ahead = hand.kind.late * 0.7f;
            const Vec3 fall = gravity3D() * body.gravity * ahead * ahead / 2.0f;
            const Vec2 place = pointOnScreen(thing->object().position() + body.velocity * ahead + fall);
            if (place.y < 330 || body.velocity.y > 15) continue;
            if constexpr (!std::is_void_v<Harmful>) {
                const bool isNear = std::ranges::any_of(findAll<Harmful>(), [&](auto& one) {
                    return glm::distance(pointOnScreen(one->object().position()), place) < 210;
                });
                if (isNear) continue;
            }
            hand.stroke({place - Vec2(90, 40), place + Vec2(90, 40)}, 1500);
            break;
        }
}

}  // namespace reaction
