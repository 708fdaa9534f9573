#include "games/vision/figure_assembly/figure_view.h"

#include "engine/world/tween.h"

namespace vision::figure_assembly {

namespace {
const Color ringColor = Color::hex(0x484848);
constexpr float ringSize = 0.7f;  // of the part's
}  // namespace

void FigureView::showWhole(const Player& figure) {
    showEmpty(figure);
    for (const Player::Part& part : figure.Sprites) put(part, Color::white);
}

void FigureView::showEmpty(const Player& figure) {
    base->picture = findPicture(figure.base);
    for (auto& place : places) place->object().setOn(false);
    for (const Player::Part& part : figure.Sprites) {
        Image& ring = imageOf(part);
        ring.picture = findPicture("shape/ring-thin");
        ring.color = ringColor;
        endTweens(ring.object());
        ring.object().setLocalScale(ringSize);
        ring.object().setOn(true);
    }
}

Object& FigureView::put(const Player::Part& part, Color color) {
    Image& image = imageOf(part);
    image.picture = findPicture(part.picture);
    image.color = color;
    image.object().setLocalScale(1);
    return image.object();
}

void FigureView::copyLook(const FigureView& other) {
    base->picture = other.base->picture;
    for (size_t i = 0; i < places.size(); i++) {
        places[i]->picture = other.places[i]->picture;
        places[i]->color = other.places[i]->color;
        places[i]->object().setOn(other.places[i]->object().on());
    }
}

}  // namespace vision::figure_assembly
