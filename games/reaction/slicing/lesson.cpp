#include "games/reaction/slicing/lesson.h"

#include "engine/device/input.h"
#include "games/kit/in_world.h"

namespace reaction {

void Lesson::follow(const std::vector<Ref<Body3D>>& thrown, bool needed, HintHand& hand,
                    const std::vector<Ref<Object>>& harmful) {
    constexpr Vec2 reach{190, 70};           // pixels to either side
    constexpr float away = 330;              // pixels from what harms
    constexpr float lowest = 400;            // on the screen
    constexpr float apart = 180, room = 60;  // pixels: one before the other would look like one thing
    constexpr float whileTouched = 0.25f;    // time runs slower, or a stroke would come too late

    std::erase_if(all, [](const Waiting& one) { return !one.body || !one.body->active(); });
    for (Waiting& one : all) {
        if (one.left <= 0) continue;
        one.left -= frameTime() * (input.pointer.held ? whileTouched : 1);
        if (one.left <= 0) one.body->gravity = one.gravity;
    }
    for (const Ref<Body3D>& body : thrown) {
        const bool known = std::ranges::any_of(all, [&](const Waiting& one) { return one.body == body; });
        if (!needed || known || !body->active() || body->velocity.y > 0) continue;
        const Vec2 place = pointOnScreen(body->object().position());
        const bool hidden = std::ranges::any_of(all, [&](const Waiting& one) {
            return one.left > 0 && glm::distance(pointOnScreen(one.body->object().position()), place) < apart;
        });
        if (place.y < lowest || (hidden && place.y > lowest + room)) continue;  // it falls on
        all.push_back({body, body->gravity, patience});
        body->gravity = 0;
        body->velocity = Vec3(0);
    }

    const auto next = std::ranges::find_if(all, [](const Waiting& one) { return one.left > 0; });
    const Ref<Body3D> target = next == all.end() ? Ref<Body3D>() : next->body;
    const Vec2 place = target ? pointOnScreen(target->object().position()) : Vec2(0);
    const bool blocked = std::ranges::any_of(harmful, [&](const Ref<Object>& one) {
        return glm::distance(pointOnScreen(one->position()), place) < away;
    });
    const Ref<Body3D> before = std::exchange(shown, blocked ? Ref<Body3D>() : target);
    if (!shown) return hand.hide();
    if (shown == before) return hand.aim({place - reach, place + reach});
    next->left = patience;  // there is time to watch the hand and do the same
    hand.slide(place - reach, place + reach);
}

bool Lesson::holds() const {
    return std::ranges::any_of(all, [](const Waiting& one) { return one.left > 0; });
}

void Lesson::end() {
    for (const Waiting& one : all)
        if (one.body && one.left > 0) one.body->gravity = one.gravity;
    all.clear();
}

}  // namespace reaction
