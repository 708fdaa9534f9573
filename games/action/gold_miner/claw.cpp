#include "games/action/gold_miner/claw.h"

namespace action::gold_miner {

void GO_Player::StartInit() {
    nowDir = left;
    angle = 90;
    length = atRest;
    isOut = isReeledIn = false;
    letGo();
    show();
}

void GO_Player::PlayRotate(float seconds) {
    if (nowDir == right && angle <= Swing::least) nowDir = left;
    else if (nowDir == left && angle >= Swing::most) nowDir = right;
    else angle += (nowDir == right ? angleSpeed : -angleSpeed) * seconds;
    show();
}

bool GO_Player::move(float seconds) {
    length += (isReeledIn ? -speed : speed) * seconds;
    const bool arrived = isReeledIn && length <= atRest;
    if (arrived) {
        length = atRest;
        isOut = isReeledIn = false;
    }
    show();
    return arrived;
}

void GO_Player::take(Object& thing) {
    const float away = glm::distance(Vec2(thing.position()), Vec2(object().position()));
    thing.setParent(object());
    thing.setLocalPosition({0, -away, 0});
    speed *= Swing::loaded;
    PlayerSr->picture = closed;
    turnBack();
}

void GO_Player::letGo() {
    speed = moveSpeed;
    PlayerSr->picture = open;
}

void GO_Player::show() {
    const Vec2 from = startTrans->position(), to = from + direction() * length;
    object().setPosition(to);
    object().setAngles({0, 0, 90 - angle});
    lineRenderer->points = {Vec3(from, 0), Vec3(to, 0)};
}

}  // namespace action::gold_miner
