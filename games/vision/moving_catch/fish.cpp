#include "games/vision/moving_catch/fish.h"

#include "engine/draw/camera.h"
#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/vision/moving_catch/moving_catch.h"

namespace vision::moving_catch {
namespace {
constexpr float driftSpeed = 0.1f;
constexpr float quickSwimming = 3;  // on the middle level
// Turning by chance, a fish could stray out of sight for minutes, and its wave would never end.
constexpr float nearestToEdge = 0.85f;
}  // namespace

void showToBothEyes(Sprite& left, Sprite& right, const Picture& picture) {
    const auto colors = eyeColorPair();
    left.picture = right.picture = picture;
    left.color = colors[0];
    right.color = colors[1];
}

void DT_Movement::SetItem(int diff, const Picture& sp2, DT_Manager& manager) {
    _manager = manager;
    showToBothEyes(*ImageLeft, *ImageRight, sp2);
    ItemAnimator->speed = driftSpeed;

    ClipPlayer& swimming = *get<ClipPlayer>();
    swimming.speed = diff == 1 ? quickSwimming : 1;
    swimming.setTime(randomFloat(0, swimming.length()));  // or all would wag in step
    for (auto& image : {ImageLeft, ImageRight}) image->get<ClipPlayer>()->setOn(diff == 2);
}

void DT_Movement::turn() { movementDirection = turned({1, 0}, float(randomInt(0, 360))); }

void DT_Movement::frame() {
    const Vec2 view = mainCamera()->halfSize();
    Vec2 place = flat(object().position()) + movementDirection * speed * frameTime();
    place = glm::clamp(place, nearestToEdge - view, view - nearestToEdge);
    object().setPosition(place);
    if (std::abs(place.x) > view.x - margin || std::abs(place.y) > view.y - margin) turn();
}

void DT_Movement::overlapEnter(const Overlap& overlap) {
    if (IsCooldown && overlap.other.tag == "Player") _manager->caught(*this);
}

}  // namespace vision::moving_catch
