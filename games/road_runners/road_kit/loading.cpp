#include "games/road_runners/road_kit/loading.h"

#include "engine/base/format.h"
#include "engine/world/scene_load.h"
#include "games/kit/interval.h"
#include "games/road_runners/road_kit/road.h"

namespace road_runners {

namespace {
constexpr float speed = 1.2f, enough = 0.95f;  // of the bar
constexpr float dotTime = 0.1f, pictureTime = 0.4f;
}  // namespace

void LoadingManager::started() {
    // Both hold for this time alone: next may come another game's loading scene, opened by itself.
    next = target.empty() ? road().scene("Home") : std::exchange(target, {});
    if (const Picture its = std::exchange(background, {}); picture && its) picture->picture = its;
    if (road().own.loadingText.find("{0}") == std::string::npos) showDots();
    else CRLoadScene();
}

void LoadingManager::frame() {
    if (!ImageBg1 || !ImageBg2 || !intervalOver(waited, pictureTime)) return;
    const bool first = ImageBg1->on();
    ImageBg1->setOn(!first);
    ImageBg2->setOn(first);
}

Routine LoadingManager::CRLoadScene() {
    for (float amount = 0;; amount += speed * frameTime()) {
        SetLoadingAmount(std::min(amount, 1.0f));
        if (amount >= enough) break;
        co_await nextFrame();
    }
    loadSceneGently(next);
}

Routine LoadingManager::showDots() {
    loadSceneGently(next);
    for (int dots = 0;; dots = (dots + 1) % 3) {
        loadingPercentText->text = road().own.loadingText + std::string(dots + 1, '.');
        co_await seconds(dotTime);
    }
}

void LoadingManager::SetLoadingAmount(float amount) {
    if (loadingSliderImage) loadingSliderImage->value = amount;
    loadingPercentText->text = formatText(road().own.loadingText, std::nearbyint(amount * 100));
}

}  // namespace road_runners
