#include "games/jump/watch_out_thorns/thorns.h"

#include "engine/draw/camera.h"
#include "games/kit/random_place.h"

namespace jump::watch_out_thorns {

namespace {
constexpr float belowTheView = 1.5f;
constexpr int bonusOneIn = 5;
constexpr float bonusFromMiddle = 0.6f, bonusScale = 1.2f;
constexpr float leastAboveThorn = 3, mostAboveThorn = 5;

float heightOf(const Ref<Object>& thing) { return thing->localPosition().y; }
}  // namespace

void WOTSpikeSpawner::created() {
    game = findOne<KitGame>(true);
    for (int i = 0; i < count; i++) {
        obstacles.push_back(copy(thorn, object()));
        grow(*obstacles.back(), growth.first());
    }
}

void WOTSpikeSpawner::frame() {
    if (!game->running()) return;
    for (auto& thing : object().children()) thing->move({0, speed * frameTime(), 0});

    const float end = -mainCamera()->halfSize().y - belowTheView;
    for (auto& spike : obstacles) {
        if (heightOf(spike) > end) continue;
        if (randomInt(1, 100) % bonusOneIn == 0) placeBonus();
        grow(*spike, growth.next());
    }
}

void WOTSpikeSpawner::grow(Object& spike, Growth::Step step) {
    const float inward = step.side == 0 ? 1 : -1;
    const float height = lastObject ? heightOf(lastObject) + step.gap : startingPos;
    spike.setLocalPosition({-inward * wall, height, 0});
    spike.setLocalScale({inward, 1, 1});
    lastObject = spike;
}

void WOTSpikeSpawner::placeBonus() {
    Object& item = *BonusItems[nextBonus];
    nextBonus = (nextBonus + 1) % int(BonusItems.size());
    const float side = eitherWay();
    const float height = heightOf(lastObject) + randomFloat(leastAboveThorn, mostAboveThorn);
    item.setLocalPosition({side * bonusFromMiddle, height, 0});
    item.setLocalScale({side * bonusScale, bonusScale, bonusScale});
    item.setOn(true);
    lastObject = item;
}

void WOTObjectScrolling::created() {
    game = findOne<KitGame>(true);
    start = object().localPosition().y;
}

void WOTObjectScrolling::frame() {
    if (!game->running()) return;
    way = std::fmod(way + scrollSpeed * frameTime(), period);
    Vec3 place = object().localPosition();
    place.y = start - way;
    object().setLocalPosition(place);
}

}  // namespace jump::watch_out_thorns
