/*
 * Takes a block one way through its modes: frame() slides it as a kinematic body, drop() leaves it
 * to physics, and the first contact with a block or the ground ends the fall. slide() has to come
 * first, as it sets the height, speed and number.
 */
#include "games/jump/towers/block.h"

#include "engine/base/random.h"
#include "engine/draw/model.h"
#include "engine/physics/body3d.h"
#include "engine/physics/events.h"
#include "games/kit/pops.h"

namespace jump::towers {

namespace {
constexpr float goneIn = 0.3f;
}

void TowersObstacle::slide(const Picture& texture, int speed, int number) {
    get<Model>()->own().picture = texture;
    movingSpeed = float(speed);
    index = number;
    get<Body3D>()->type = BodyType::kinematic;
    const Vec3 place = object().position();
    yPos = place.y;
    object().setPosition({randomFloat(minXPosition, maxXPosition), yPos, place.z});
}

void TowersObstacle::frame() {
    if (mode != Mode::slides) return;
    const Vec3 place = object().position();
    const float x = place.x + (direction ? movingSpeed : -movingSpeed) * frameTime();
    object().setPosition({x, yPos, place.z});
    // Set by the edge, not toggled: a block still outside after a short frame would otherwise turn
    // round again.
    if (x > maxXPosition) direction = false;
    if (x < minXPosition) direction = true;
}

void TowersObstacle::drop() {
    mode = Mode::falls;
    get<Body3D>()->type = BodyType::dynamic;
}

void TowersObstacle::contactEnter(const Contact& contact) {
    const bool onBlock = contact.other.tag == "Respawn", onGround = contact.other.tag == "Finish";
    if (mode == Mode::falls && (onBlock || onGround)) {
        // Set before the signal, so a further contact cannot report a second landing.
        mode = Mode::down;
        landed(onBlock || index == 0);
    } else if (mode == Mode::down && onGround && index > 0) {
        slipped();
    }
}

void TowersObstacle::takeAway(float delay) {
    // Without tag and body, it can no longer count as a landing place while it shrinks.
    object().tag.clear();
    get<Body3D>()->setOn(false);
    shrinkAway(object(), goneIn).delay(delay).thenDestroy();
}

}  // namespace jump::towers
