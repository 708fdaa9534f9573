/*
 * Builds a picture of a stack by copying the ingredient templates one above the other, sized to
 * fit the given room.
 */
#include "games/action/restaurant/product_image.h"

#include "games/action/restaurant/carried.h"

namespace action::restaurant {

namespace {
constexpr Vec2 layerSize{1.7f, 1};  // as it is seen, from a little above
constexpr float layersApart = 0.45f;
constexpr float layerDepth = 0.2f;
constexpr int cooked = 1;
}  // namespace

Ref<Object> makeProductImage(const std::vector<Ref<Object>>& ingredients, const std::vector<int>& layers,
                             const Ref<Object>& place, Vec2 room) {
    // Four layers: high is 1.35, so the height needs 2.35 and a room of 1.75 by 1.85 gives a scale
    // of 0.79, set by the height.
    const float high = layersApart * float(layers.size() - 1);
    const float scale = std::min(room.x / layerSize.x, room.y / (layerSize.y + high));
    const Ref<Object> image = makeObject("customerNeeds", place);
    for (size_t i = 0; i < layers.size(); i++) {
        const Ref<Object> layer = copy(ingredients[size_t(layers[i] - 1)], image);
        const float n = float(i);
        // The stack is centred on its place, and each layer has a lower z than the one below it.
        layer->setLocalPosition(Vec3(0, layersApart * n - high / 2, -layerDepth * n) * scale);
        layer->setLocalScale(scale);
        showStage(*layer, cooked);
    }
    return image;
}

}  // namespace action::restaurant
