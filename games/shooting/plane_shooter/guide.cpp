#include "games/shooting/plane_shooter/guide.h"

#include "engine/physics/search3d.h"
#include "games/shooting/plane_shooter/plane_shooter.h"

namespace shooting::plane_shooter {

namespace {
constexpr float lookEvery = 0.1f;                     // seconds
constexpr float sight = 3;                            // seconds ahead
constexpr float wing = 0.85f;                         // half its width, and some more
constexpr float angles[] = {15, 30, 45, 60, 75, 90};  // at which it looks for a free way
constexpr float coinAngles[] = {12, 24, 36, 48, 60};
constexpr float overshoot = 20;  // of a child who lets go late
constexpr int lessons = 4;
constexpr float longIdle = 3, soon = 1.6f;  // seconds
}  // namespace

void PlaneGuide::frame() {
    if (!player->gm->running()) return;
    const bool acts = player->slideDO || player->fireDO;
    idle = acts ? 0 : idle + frameTime();
    acted |= acts;
    if ((sinceLook += frameTime()) < lookEvery) return;
    sinceLook = 0;

    const float length = player->speed * sight;
    const Sight ahead = look(0, length);
    const bool danger = !ahead.what.empty();
    if (inDanger && !danger && acted) dodged++, learned++;
    if (!inDanger) acted = false;
    inDanger = danger;

    const bool helpless = danger && (shown || (idle > longIdle && ahead.distance < player->speed * soon));
    show(learned < lessons || helpless ? advice(ahead, length) : Ref<Object>());
}

void PlaneGuide::show(Ref<Object> button) {
    if (button == shown) return;
    shown = button;
    if (button) hand->tap(*button);
    else hand->hide();
}

void PlaneGuide::crashed() {
    if (dodged < lessons) learned = 0;
}

PlaneGuide::Sight PlaneGuide::look(float aside, float length, bool forCoins) const {
    const Vec3 place = turnAbout({0, 0, 1}, aside) * player->place();
    for (const CastHit3D& hit : castSphere(place, wing, {0, 0, 1}, length, {.skip = player->object()})) {
        const std::string& name = hit.object().name;
        if (forCoins ? name == "coin" : name == "zhangai" || name == "zhangaiDestroy")
            return {hit.distance, name};
    }
    return {length, ""};
}

Ref<Object> PlaneGuide::advice(const Sight& ahead, float length) const {
    const auto button = [&](float side) { return side > 0 ? right : left; };
    if (ahead.what == "zhangaiDestroy" && player->bulletCountTemp > 0) return fire;
    if (!ahead.what.empty()) {
        for (float angle : angles)
            for (float side : {1.0f, -1.0f})
                if (open(side * angle, length)) return button(side);
        return {};
    }
    if (!look(0, length, true).what.empty()) return {};
    for (float angle : coinAngles)
        for (float side : {1.0f, -1.0f})
            if (!look(side * angle, length, true).what.empty() && open(side * angle, length) &&
                open(side * (angle + overshoot), length))
                return button(side);
    return {};
}

}  // namespace shooting::plane_shooter
