/*
 * Keeps the gap in view and fills the fog with houses. The camera eases towards two lengths, the
 * distance to the next roof and the bridge, and backs off until both fit. The town is settled at
 * the start around the place of the first roof, then about each later one, with houses from pools.
 * Both read the running game, so a ZT_IngameManager has to exist.
 */
#include "games/road_runners/zigzag_taxi/view.h"

#include "engine/base/smoothing.h"
#include "games/road_runners/zigzag_taxi/zigzag_taxi.h"

namespace road_runners::zigzag_taxi {

namespace {
constexpr float around = 2;                     // units beside the two middles
constexpr float buttons = 0.45f;                // part of the height that they take from the width
constexpr float upright = 0.62f, above = 5.4f;  // how high the view has to be, by the distance
constexpr float raised = 1.7f;                  // the same, by the bridge's length
constexpr float middleHeight = 0.08f;

ZT_IngameManager& game() { return static_cast<ZT_IngameManager&>(*IngameManager::any); }
float ahead() {
    // Before play begins there is no next roof; the first one will be this far.
    if (!game().NextPlatform) return 5;
    return glm::distance(game().CurrentPlatform->object().position(),
                         game().NextPlatform->object().position());
}
}  // namespace

void GapView::started() {
    shown = wanted();
    look();
}

// As far as the next roof and as high as the bridge.
Vec3 GapView::wanted() const { return {ahead(), bridgeLength(game().planks()), 0}; }

void GapView::lateFrame() {
    // Held still once the bridge is being laid: planks() is 0 by then, and the view would sink as
    // if nothing had been built.
    if (game().takesBridge()) shown = smoothTowards(shown, wanted(), speed, glide, frameTime());
    look();
}

void GapView::look() {
    const Camera& camera = *get<Camera>();
    const float half = std::tan(camera.fieldOfView / 2 * pi / 180);
    const float wide = (shown.x + around) / 2 / (half * (std::min(camera.aspect(), 16 / 9.0f) - buttons));
    // With roofs 8 apart the distance asks for a height of 4.96, until a bridge longer than about
    // 2.9 asks for more.
    const float high = (std::max(shown.x * upright, shown.y * raised) + above) / 2 / half;
    const Vec3 middle{0, shown.x * middleHeight, shown.x / 2};
    object().setLocalPosition(middle - object().localTurn() * Vec3(0, 0, std::max(wide, high)));
}

// ---- The town

void FogTown::started() {
    const size_t level = game().CurrentLevel - 1;
    const Morning& morning = mornings.at(level % mornings.size());
    mainCamera()->background = {morning.top, morning.bottom};
    light->sun = morning.sun;
    // With three kinds, level 1 takes templates 0 to 2 and level 2 takes 2 to 4, wrapping at the
    // end of the list.
    for (int i = 0; i < kinds; i++) pools.emplace_back(templates.at((level * 2 + i) % templates.size()));
    pools.emplace_back(surprise);
    settle(game().player->position() + Vec3(0, 0, ZT_IngameManager::firstDistance));
}

void FogTown::frame() {
    const Ref<ZT_PlatformController> next = game().NextPlatform;
    if (!next || next == last) return;
    // The first roof is only remembered, since started() has already settled the town around it.
    if (std::exchange(last, next)) settle({next->object().position().x, 0, next->object().position().z});
}

void FogTown::settle(Vec3 middle) {
    std::vector<Vec3> taken = {middle, game().player->position()};
    for (Pool& pool : pools)
        for (auto& one : pool.inUse()) {
            const Vec3 place = one->position();
            const float away = glm::distance(Vec3(place.x, 0, place.z), middle);
            // By default, houses farther than 42 or nearer than 6 go back; the others keep their
            // ground.
            if (away > farthest * 1.5f || away < nearest) pool.giveBack(one);
            else taken.push_back({place.x, 0, place.z});
        }
    for (int i = 0; i < count; i++) {
        const float angle = randomFloat(0, 2 * pi), away = randomFloat(nearest, farthest);
        const Vec3 place = middle + Vec3(std::cos(angle), 0, std::sin(angle)) * away;
        // A crowded spot is dropped and not drawn again, so count is the upper limit of new
        // houses.
        if (std::ranges::any_of(taken, [&](Vec3 other) { return glm::distance(place, other) < nearest; }))
            continue;
        taken.push_back(place);
        Pool& pool = pools[randomChance(surpriseChance) ? kinds : randomInt(0, kinds)];
        pool.take(place + Vec3(0, randomFloat(lowest, highest), 0),
                  turnAbout({0, 1, 0}, float(randomInt(0, 4)) * 90));
    }
}

}  // namespace road_runners::zigzag_taxi
