#include "games/vision/pig_and_wolves/wolf.h"

#include "engine/draw/animator.h"
#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/vision/pig_and_wolves/pig_and_wolves.h"

namespace vision::pig_and_wolves {

namespace {
constexpr float creepTime = 20;  // seconds that it would need at its present pace
constexpr int hitPoints = 1, fencePoints = -3;
constexpr float ballRange = 10, ballSpeed = 2;  // units, and units a second
}  // namespace

void BigWolfWolfPlay::started() {
    look->color = randomEyeColor();
    look->flipX = object().position().x > Player->position().x;
    keepInView(object(), look->size);
    popUp(object());
}

void BigWolfWolfPlay::frame() {
    if (atFence || Manager->IsPause()) return;
    object().setPosition(mix(object().position(), Player->position(), frameTime() / creepTime));
}

void BigWolfWolfPlay::overlapEnter(const Overlap& overlap) {
    if (!Manager->inPlay()) return;
    if (overlap.other.name == "Player") Manager->GameOver();
    if (overlap.other.name != "Safe" || std::exchange(atFence, true)) return;
    get<ClipPlayer>()->stop();
    playOnce(ClipAtFence);
    count(fencePoints);
}

void BigWolfWolfPlay::hit() {
    if (!Manager->inPlay()) return;
    playOnce(ClipDefeat);
    count(hitPoints);
    destroy(object());
}

void BigWolfWolfPlay::count(int points) {
    burst->showAt(*look, points);
    Manager->setScore(Manager->Score() + points);
}

void BigWolfBulletPlay::frame() {
    if (Manager->IsPause()) return;
    const float way = ballSpeed * frameTime();
    object().move(object().up() * way);
    if ((flown += way) >= ballRange) destroy(object());
}

void BigWolfBulletPlay::overlapEnter(const Overlap& overlap) {
    Ref<BigWolfWolfPlay> wolf = overlap.other.get<BigWolfWolfPlay>();
    if (!wolf || doomed()) return;
    wolf->hit();
    destroy(object());
}

}  // namespace vision::pig_and_wolves
