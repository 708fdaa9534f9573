#include "games/tile_templates/bus_stop/passenger.h"

#include "engine/physics/collider3d.h"
#include "games/tile_templates/bus_stop/coins_and_sounds.h"
#include "games/tile_templates/bus_stop/level_controller.h"
#include "games/tile_templates/tile_kit/particle_effects.h"

namespace tile_templates::bus_stop {
namespace {
constexpr float shakeDistance = 0.05f, shakeTime = 0.08f;
constexpr float headShake = 28, headShakeTime = 0.45f;  // degrees, seconds
constexpr float pointReached = 0.05f;
constexpr float setOffTurnSpeed = 1200, setOffTurnLeft = 0.1f;
constexpr float restTurnSpeed = 900, restTurnLeft = 0.15f;
constexpr float walkPace = 2;
constexpr float readySize = 0.8f, waitingSize = 0.64f, standUpTime = 0.2f;
constexpr Vec3 towardsChild{-16, 180, 0};  // it leans back, or the camera would see only its hair

constexpr const char* animals[] = {"fox", "monkey", "pig", "cat", "dog", "rabbit", "mouse"};  // by colour
constexpr const char* unknownAnimal = "bear";
constexpr Color unknownColor = Color::hex(0x77808F);
constexpr Color readyOutline = Color::hex(0x2B1C12), waitingOutline = Color::hex(0x6B5B4E);

Vec3 alongGround(Vec3 way) { return {way.x, 0, way.z}; }
}  // namespace

void Passenger::Initialise(ElementType itsType, ElementPosition position) {
    BusStopLevelElementBehavior::Initialise(itsType, position);
    Unload();
    setDisguised(false);
    showReady(false);
}

void Passenger::setDisguised(bool disguised) {
    figure->setAnimal(disguised ? unknownAnimal : animals[int(type) - int(ElementType::Block_Red)]);
    figure->setColor(disguised ? unknownColor : colorOf(type));
}

void Passenger::OnElementPlacedOnMap() {
    isSubmitted = false;
    get<BoxCollider3D>()->setOn(true);
    lookAtChild(true);
    showReady(isHighlighted);
}

void Passenger::MarkAsSubmitted() {
    isSubmitted = true;
    get<BoxCollider3D>()->setOn(false);
    refusing.end();
    lookAtChild(false);
    showReady(true);
}

void Passenger::lookAtChild(bool looks) { figure->object().setLocalAngles(looks ? towardsChild : Vec3(0)); }

void Passenger::Highlight(bool firstSpawn) {
    BusStopLevelElementBehavior::Highlight(firstSpawn);
    showReady(true);
}

void Passenger::Unhighlight() {
    BusStopLevelElementBehavior::Unhighlight();
    if (!isSubmitted) showReady(false);
}

void Passenger::showReady(bool ready) {
    figure->surface().outline = ready ? outlineActiveWidth : outlineDisableWidth;
    figure->surface().outlineColor = ready ? readyOutline : waitingOutline;
    figure->setPose(ready ? Figure::Pose::idle : Figure::Pose::sit);
    scaleTo(figure->object(), ready ? readySize : waitingSize, standUpTime).alone().ease(Ease::OutBack);
}

void Passenger::Unload() {
    refusing.end();
    turning.stop();
    stopWalking();
}

void Passenger::OnObjectClicked() {
    if (isSubmitted) return;
    BusStopLevelController& level = *BusStopLevelController::Instance;
    BusStopSoundContorller::Instance->PlayCharacterClick();
    if (level.SubmitIsAllowed() && isHighlighted && !IsMovementActive()) {
        level.OnElementClicked(*this);
        return setOff();
    }
    BusStopSoundContorller::Instance->playRefused();
    refusing.end();
    refusing.add(shakeGrowing(object(), shakeTime, shakeDistance));
    refusing.add(punchTurn(figure->object(), {0, headShake, 0}, headShakeTime));
}

void Passenger::setOff() {
    BusStopLevelController& level = *BusStopLevelController::Instance;
    std::vector<Vec3> way = level.CalculatePath(elementPosition);
    if (way.empty()) return;
    level.SubmitElement(*this);
    trailParticles->play();
    const Quat towardsFirst = turnAlong(alongGround(way[0] - object().position()));
    turnTowards(towardsFirst, setOffTurnSpeed, setOffTurnLeft, [this, way] {
        MoveTo(way, false,
               [this] { BusStopLevelController::Instance->OnElementSubmittedToSlot(*this, false); });
    });
}

void Passenger::OnElementSubmittedToBus() {
    ParticlesController::PlayParticle("Poof").SetPosition(object().position() + Vec3(0, 1, 0));
    figure->setPose(Figure::Pose::sit);
}

void Passenger::MoveTo(std::vector<Vec3> points, bool isSlots, std::function<void()> onCompleted) {
    walking.stop();
    path = std::move(points);
    figure->setPose(isSlots ? Figure::Pose::walk : Figure::Pose::run);
    figure->setPace(walkPace);
    walking = walk(!isSlots, std::move(onCompleted));
}

void Passenger::stopWalking() {
    walking.stop();
    figure->setPose(Figure::Pose::idle);
    figure->setPace(1);
    trailParticles->stop();
}

Routine Passenger::walk(bool turns, std::function<void()> onCompleted) {
    for (size_t index = 0; index < path.size();) {
        co_await nextFrame();
        const Vec3 from = object().position(), to = path[index];
        if (turns) object().setTurn(turnAlong(alongGround(to - from), {0, 1, 0}, object().turn()));
        object().setPosition(stepTowards(from, to, movementSpeed * frameTime()));
        if (glm::distance(from, to) <= pointReached) index++;
    }
    // The callback may well start the next walk.
    walking = {};
    stopWalking();
    if (onCompleted) onCompleted();
}

void Passenger::turnTowards(Quat goal, float speed, float minimumDistance,
                            std::function<void()> onCompleted) {
    turning.stop();
    turning = turn(goal, speed, minimumDistance, std::move(onCompleted));
}

void Passenger::turnToRest(float yaw) { turnTowards(turnAbout({0, 1, 0}, yaw), restTurnSpeed, restTurnLeft); }

Routine Passenger::turn(Quat goal, float speed, float minimumDistance, std::function<void()> onCompleted) {
    for (bool there = false; !there;) {
        co_await nextFrame();
        const float part = speed * frameTime();
        object().setTurn(mix(object().turn(), goal, part));
        there = part >= 1 || angleBetween(object().turn(), goal) <= minimumDistance * minimumDistance;
    }
    object().setTurn(goal);
    if (onCompleted) onCompleted();
}

}  // namespace tile_templates::bus_stop
