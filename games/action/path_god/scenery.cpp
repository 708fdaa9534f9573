#include "games/action/path_god/scenery.h"

#include "engine/base/smoothing.h"

namespace action::path_god {

namespace {
constexpr float tallest = 12;         // units of the view with what sticks out, on a narrow screen
constexpr float pictureScale = 0.5f;  // they are drawn finer than the world
constexpr float unevenness = 0.3f;    // so much farther aside some are
constexpr float drift = 0.03f;        // of the view's way to the side
}  // namespace

void Scenery::started() {
    for (const FarLayer& layer : layers) {
        shown.emplace_back();
        for (int i = 0; i < int(tallest / layer.gap) + 1; i++) {
            Ref<Object> made = makeObject("Sight", object());
            made->setLocalScale(pictureScale);
            shown.back().push_back(made->add<Sprite>());
            shown.back().back()->order = layer.order;
        }
    }
}

void Scenery::lateFrame() {
    const Ref<Camera> view = mainCamera();
    const Vec2 middle = view->object().position();
    const float time = wrapped(season + middle.y / year, 1);
    view->background = {skyTops.at(time), skyBottoms.at(time)};
    for (size_t n = 0; n < layers.size(); n++) {
        const FarLayer& layer = layers[n];
        const float risen = middle.y * layer.speed, kinds = float(layer.pictures.size());
        const int count = int(shown[n].size()), first = int(std::floor(risen / layer.gap)) - count / 2 + 1;
        for (int i = first; i < first + count; i++) {
            const Ref<Sprite> one = shown[n][size_t(wrapped(float(i), float(count)))];
            one->picture = layer.pictures[size_t(wrapped(float(i) + std::floor(season * kinds), kinds))];
            if (layer.isMist) one->color = air.at(time);
            const float out = layer.aside + unevenness * wrapped(float(i), 3);
            one->object().setPosition(
                middle + Vec2((i % 2 == 0 ? -out : out) - middle.x * drift, float(i) * layer.gap - risen));
        }
    }
}

}  // namespace action::path_god
