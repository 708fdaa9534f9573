/*
 * Puts on the model the first wardrobe mesh listed for the figure's animal, if any.
 */
#include "games/action/restaurant/wear.h"

#include "games/kit/figure.h"

namespace action::restaurant {

void Wear::created() {
    auto found = std::ranges::find(*wardrobe, get<Figure>()->animal, &Wearable::animal);
    if (found != wardrobe->end()) model->mesh = found->mesh;
}

}  // namespace action::restaurant
