#include "games/shooting/plane_shooter/player.h"

#include "core/tools/input_tool.h"
#include "engine/base/smoothing.h"
#include "engine/device/input.h"
#include "engine/physics/body3d.h"
#include "games/shooting/plane_shooter/plane_shooter.h"
#include "games/shooting/plane_shooter/targets.h"

namespace shooting::plane_shooter {

namespace {
constexpr float topSpeed = 34;
constexpr int bulletsInBox = 50;
constexpr float before = 0.5f;  // the wreck lies in front of what was hit
}  // namespace

void PlanePlayerControl::Begin() {
    firePoint = {object().find("plane/firePoint01"), object().find("plane/firePoint02")};
    bulletCountTemp = bulletCount;
    distTemp = object().position().z + speedAddDist;
    speedTemp = speed;
}

Vec3 PlanePlayerControl::place() const { return object().find("plane")->position(); }

void PlanePlayerControl::frame() {
    if (gameOverDO) return;
    hearKeys();
    if (!gm->running()) return;
    fly();
    if (slideDO) roll();
    if (fireDO) fire();
}

// ---- Controls

void PlanePlayerControl::hearKeys() {
    int way = InputTool::RightArrow() - InputTool::LeftArrow();
    if (InputTool::LeftArrow() && InputTool::RightArrow())  // the later one counts
        way = InputTool::LeftArrowDown() ? -1 : InputTool::RightArrowDown() ? 1 : keysWay;
    if (way != std::exchange(keysWay, way)) way == 0 ? slideOff() : slide(way);
    if (const bool fire = InputTool::Space(); fire != std::exchange(keyFires, fire))
        fire ? fireOn() : fireOff();
}

void PlanePlayerControl::slide(int way) {
    if (slideDO && fangxiang == way) return;
    fangxiang = way;
    slideDO = true;
    speedRotateTemp = 0;
}

void PlanePlayerControl::slideOff() {
    slideDO = false;
    speedRotateTemp = 0;
}

void PlanePlayerControl::fireOn() {
    fireDO = true;
    timeTemp = sceneTime() + fireCD;
}

// ---- In the air

void PlanePlayerControl::fly() {
    const float distance = object().position().z;
    if (distance > distTemp && speed < topSpeed) {
        speed += speedAdd;
        distTemp = distance + speedAddDist;
    }
    get<Body3D>()->velocity = object().forward() * speed;
}

void PlanePlayerControl::roll() {
    speedRotateTemp = smoothTowards(speedRotateTemp, speedRotate, velocity, smoothTime, frameTime());
    object().rotate({0, 0, speedRotateTemp * float(fangxiang) * frameTime()});
}

void PlanePlayerControl::fire() {
    if (sceneTime() <= timeTemp || bulletCountTemp <= 0) return;
    for (auto& muzzle : firePoint) {
        copy(muzzleFlash, muzzle->position(), object().turn(), muzzle->parent());
        copy(bullet, muzzle->position(), muzzle->turn())->get<PlaneBullet>()->speed += speed - speedTemp;
    }
    timeTemp = sceneTime() + fireCD;
    bulletCountTemp--;
    gm->showBullets();
    gm->PlayClip("fire");
}

// ---- What it meets

void PlanePlayerControl::overlapEnter(const Overlap& hit) {
    if (gameOverDO || !gm->running()) return;
    const std::string& name = hit.other.name;
    if (name == "zhangai" || name == "zhangaiDestroy") {
        GameOver();
    } else if (name == "coin") {
        gm->coinAdd();
        take(hit.other);
    } else if (name == "bulletObj") {
        bulletCountTemp += bulletsInBox;
        gm->showBullets();
        take(hit.other);
    }
}

void PlanePlayerControl::take(Object& thing) {
    copy(pickedUp, thing.position());
    destroy(thing);
    gm->PlayClip("coin");
}

void PlanePlayerControl::GameOver() {
    gameOverDO = true;
    get<Body3D>()->velocity = Vec3(0);
    copy(wreck, place() - Vec3(0, 0, before));
    object().find("plane")->setOn(false);
    gm->gameOver();
}

}  // namespace shooting::plane_shooter
