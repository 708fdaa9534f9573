#include "games/vision/rotating_jigsaw/picture_view.h"

namespace vision::rotating_jigsaw {

namespace {
struct Spot {
    Vec2 middle;
    float size;
};
// They lie across the cuts, so that each fragment has something of its own and something of its neighbours,
// and none looks the same when turned.
const Spot spots[] = {{{0.29f, 0.82f}, 0.34f},
                      {{0.82f, 0.71f}, 0.34f},
                      {{0.5f, 0.5f}, 0.6f},
                      {{0.18f, 0.29f}, 0.34f},
                      {{0.71f, 0.18f}, 0.34f}};

// Where `inner` lies in `outer`, from 0 to 1.
Bounds2D partOf(Bounds2D outer, Bounds2D inner) {
    return {(inner.min - outer.min) / outer.size(), (inner.max - outer.min) / outer.size()};
}
}  // namespace

void PictureView::show(const Map& map) {
    const Picture ground = findPicture(map.ground);
    const float width = ground.size().x / ground.size().y;
    const float left = (1 - width) * float(map.side) / float(Map::Side::right);
    layers = {{ground, {{left, 0}, {left + width, 1}}}};
    for (size_t i = 0; i < std::min(map.things.size(), std::size(spots)); i++)
        layers.push_back(
            {findPicture(map.things[i]), Bounds2D::around(spots[i].middle, Vec2(spots[i].size))});
}

void PictureView::draw(Painter& painter, Bounds2D area) {
    for (const auto& [picture, place] : layers) {
        if (!place.overlaps(window)) continue;
        const Bounds2D seen{glm::max(place.min, window.min), glm::min(place.max, window.max)};
        const Bounds2D here = partOf(window, seen);
        painter.region(picture, {area.min + here.min * area.size(), area.min + here.max * area.size()},
                       partOf(place, seen), {color});
    }
}

}  // namespace vision::rotating_jigsaw
