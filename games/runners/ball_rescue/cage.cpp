#include "games/runners/ball_rescue/cage.h"

#include "engine/physics/body3d.h"
#include "games/kit/pops.h"
#include "games/runners/ball_rescue/cars.h"

namespace runners::ball_rescue {

namespace {
constexpr float turnPull = 15;  // a second
constexpr float lockFlight = 0.5f, doorFlight = 0.3f, roofFlight = 1;
constexpr float doorFall = 75;
constexpr Vec3 lockGoal{0, 2, -1}, c1Goal{1.155f, 0.224f, -0.483f}, c2Goal{-1.8f, -0.18f, -1.625f},
    c3Goal{-0.159f, 5.251f, -0.078f};
constexpr size_t lockOrder[] = {3, 4, 2};  // of the parts, by the locks that are left when one flies off
}  // namespace

void BallRescueLastPlatformObj::created() {
    for (const auto& part : showGameObjs) part->setOn(false);
    m_AnNuiObj->Init([this] { Hi(); });
}

void BallRescueLastPlatformObj::Show(const std::function<Ref<Object>(Ref<Object>)>& makeBall) {
    const std::optional<int> next = cars().nextCar();
    if (isWaiting || !next) return;
    isWaiting = true;
    const int locks = BallRescueCarManager::LockedNum(*next);
    for (size_t i : {0, 1}) showGameObjs[i]->setOn(true);
    for (int i = 0; i < locks; i++) showGameObjs[lockOrder[i]]->setOn(true);
    caged = makeBall(spawnPoint);
    caged->get<Body3D>()->type = BodyType::kinematic;
}

void BallRescueLastPlatformObj::frame() {
    if (turns) object().setTurn(mix(object().turn(), Quat(1, 0, 0, 0), turnPull * frameTime()));
}

void BallRescueLastPlatformObj::Hi() {
    isWaiting = false;
    turns = true;
    const int left = cars().openLock();
    const Ref<Object> lock = showGameObjs[lockOrder[left]];
    moveTo(*lock, lockGoal, lockFlight).ease(Ease::OutQuad).then(*this, [this, left, lock] {
        lockBurst->object().setPosition(lock->position());
        lockBurst->play();
        destroy(lock);
        if (left == 0) open();
    });
    pressed(left == 0);
}

void BallRescueLastPlatformObj::open() {
    moveTo(*c1, c1Goal, doorFlight).ease(Ease::OutQuad);
    moveTo(*c2, c2Goal, doorFlight).ease(Ease::OutQuad);
    turnTo(*c1, {0, 0, -doorFall}, doorFlight * 2).ease(Ease::OutBounce);
    turnTo(*c2, {0, 0, doorFall}, doorFlight * 2).ease(Ease::OutBounce);
    moveTo(*c3, c3Goal, roofFlight).ease(Ease::OutQuad);
    caged->get<Body3D>()->type = BodyType::dynamic;
}

}  // namespace runners::ball_rescue
