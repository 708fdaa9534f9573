#include "games/road_runners/road_kit/coins.h"

#include "games/kit/runner_sounds.h"
#include "games/road_runners/road_kit/road.h"

namespace road_runners {

namespace {
constexpr float delayUp = 0.25f, delayDown = 0.15f;
}

void CoinCount::started() {
    text = get<Text>();
    from = to = road().seenCoins.value_or(road().coins());
    text->text = std::to_string(to);
}

void CoinCount::frame() {
    int& seen = road().seenCoins.emplace(road().seenCoins.value_or(to));
    if (const int now = road().coins(); now != to) {
        from = seen;
        to = now;
        time = 0;
        if (to > from && RunnerSounds::any) RunnerSounds::any->PlaySound(RunnerSounds::any->rewarded);
    }
    if (seen == to) return;
    time += frameTime();
    const float count = to > from ? road().own.countUp : road().own.countDown;
    const float left = time - (to > from ? delayUp : count > 0 ? delayDown : 0);
    if (left < 0) return;
    seen = left < count ? int(std::nearbyint(mix(float(from), float(to), ease(Ease::OutQuad, left / count))))
                        : to;
    text->text = std::to_string(seen);
}

}  // namespace road_runners
