#include "games/shooting/plane_shooter/guide.h"

#include "engine/physics/search3d.h"
#include "games/kit/interval.h"
#include "games/shooting/plane_shooter/plane_shooter.h"

namespace shooting::plane_shooter {

namespace {
constexpr float lookEvery = 0.1f;          // seconds
constexpr float sight = 3;                 // seconds ahead
constexpr float muzzle = 8;                // degrees aside; what lies before both is surely hit
constexpr float clears = 1.1f;             // seconds that shots need to clear a storm away
constexpr float step = 15, farthest = 90;  // degrees, in search of a free way
constexpr float overshoot = 30;            // of a child who lets go late
constexpr float besides = 1.2f;            // seconds; nearer things are hit while it rolls past
constexpr float behind = 2.5f;             // units; so are those that it passes right now
constexpr float farthestCoin = 60;
constexpr float justClear = 0.85f, wellClear = 1.15f;  // half the plane's width, and some more
constexpr int lessons = 4;
constexpr float idleTime = 1.5f, soon = 2.2f;  // seconds
}  // namespace

void PlaneGuide::frame() {
    if (!player->gm->running()) return;
    const bool acts = player->slideDO || player->fireDO;
    idle = acts ? 0 : idle + frameTime();
    acted |= acts;
    if (!intervalOver(sinceLook, lookEvery)) return;

    const float length = player->speed * sight;
    const Sight ahead =
        look(0, length, {.radius = shown ? wellClear : justClear});  // or it would let go too soon
    const bool danger = !ahead.what.empty();
    if (inDanger && !danger && acted) dodged++, learned++;
    if (!inDanger) acted = false;
    inDanger = danger;

    const bool helpless = danger && (shown || (idle > idleTime && ahead.distance < player->speed * soon));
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

PlaneGuide::Sight PlaneGuide::look(float aside, float length, const Search& search) const {
    const Vec3 place = turnAbout({0, 0, 1}, aside) * player->place() - Vec3(0, 0, search.behind);
    for (const CastHit3D& hit :
         castSphere(place, search.radius, {0, 0, 1}, length + search.behind, {.skip = player->object()})) {
        const std::string& name = hit.object().name;
        if (search.coins ? name == "coin" : name == "zhangai" || name == "zhangaiDestroy")
            return {hit.distance, name};
    }
    return {length, ""};
}

// Nothing is in the way there, nor so near beside it that it would be hit on the way or a little beyond.
bool PlaneGuide::open(float aside, float length) const {
    const float side = aside > 0 ? 1 : -1;
    for (float angle = step; angle <= std::abs(aside) + overshoot; angle += step)
        if (look(side * angle, player->speed * besides, {.behind = behind}).what != "") return false;
    return look(aside, length).what.empty();
}

Ref<Object> PlaneGuide::advice(const Sight& ahead, float length) const {
    const auto button = [&](float side) { return side > 0 ? right : left; };
    if (!ahead.what.empty()) {
        const auto hits = [&](float aside) {
            return look(aside, length, {.radius = 0.1f}).what == "zhangaiDestroy";
        };
        if (player->bulletCountTemp > 0 && ahead.distance > player->speed * clears && hits(muzzle) &&
            hits(-muzzle))
            return fire;
        for (float angle = step; angle <= farthest; angle += step)
            for (float side : {1.0f, -1.0f})
                if (open(side * angle, length)) return button(side);
        return {};
    }
    if (!look(0, length, {.coins = true}).what.empty()) return {};
    for (float angle = step; angle <= farthestCoin; angle += step)
        for (float side : {1.0f, -1.0f})
            if (!look(side * angle, length, {.coins = true}).what.empty() && open(side * angle, length))
                return button(side);
    return {};
}

}  // namespace shooting::plane_shooter
