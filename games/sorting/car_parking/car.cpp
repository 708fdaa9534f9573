#include "games/sorting/car_parking/car.h"

#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/physics/events.h"
#include "engine/physics/search.h"
#include "games/kit/in_world.h"
#include "games/sorting/car_parking/car_parking.h"
#include "games/sorting/car_parking/effects.h"
#include "games/sorting/car_parking/sound_manager.h"

namespace sorting::car_parking {
namespace {
constexpr float pressRadius = 0.01f, releaseRadius = 0.1f;
constexpr float skippedAtStart = 2;  // the scribble on the car itself is not driven
constexpr int lookAhead = 3;         // points
constexpr float snapAngle = 5;
constexpr float stoppingRange = 3.5f;  // with more of the way left, a spot is only driven through
constexpr float straightEnough = 12.001f;
constexpr float stepsPerSecond = 60;
constexpr float longestDrive = 0.07f;  // seconds in a frame

bool paused() { return timeScale() == 0; }
}  // namespace

void CarParkingController::started() {
    lineRenderer = get<Line>();
    CarParkingGameManager::Instance->RegisterCar(*this);
}

void CarParkingController::frame() {
    if (paused()) return;
    if (isMoving) drive();
    else if (!isReadyToGo) draw();
}

void CarParkingController::draw() {
    const Vec2 to = pointerInWorld();
    const Press press = finger.read();
    if (isDrawningLine && (press.down || !press.held)) finishDrawing(to);
    if (press.down)
        for (const Ref<Collider>& collider : collidersInCircle(to, pressRadius)) {
            if (&collider->object() != &object()) continue;
            isDrawningLine = true;
            if (CarParkingHandTutorial::Instance) CarParkingHandTutorial::Instance->StopAll();
            listOfPoints = {place()};
        }

    if (!isDrawningLine) return;
    if (glm::distance(to, listOfPoints.back()) > distance2points) listOfPoints.push_back(to);
    UpdateLine(listOfPoints);
}

void CarParkingController::finishDrawing(Vec2 end) {
    isDrawningLine = false;
    const auto under = collidersInCircle(end, releaseRadius);
    if (!input.pointer.up || under.empty() || !under.front()->get<CarParkingParkingTarget>()) {
        CarParkingSoundManager::PlaySfx(soundDropped);
        return UpdateLine({});
    }
    CarParkingSoundManager::PlaySfx(soundAccepted);
    isReadyToGo = true;
    CarParkingGameManager::Instance->CarLineConnected();
}

void CarParkingController::UpdateLine(std::span<const Vec2> points) {
    lineRenderer->points.clear();
    for (Vec2 one : points) lineRenderer->points.push_back(deep(one));
}

Vec2 CarParkingController::point(int number) const {
    return listOfPoints[std::min(number, pointCount() - 1)];
}

void CarParkingController::IPlay() {
    isMoving = isReadyToGo;
    while (isMoving && currentPos <= pointCount() && distanceTo(currentPos - 1) < skippedAtStart) passPoint();
}

void CarParkingController::passPoint() {
    UpdateLine(std::span(listOfPoints).subspan(size_t(currentPos)));
    currentPos++;
}

// In short steps: with one turn of the wheel in each frame, a slow machine would take every bend too wide.
// And after a hitch a car would jump over its spot.
void CarParkingController::drive() {
    const float seconds = std::min(frameTime(), longestDrive);
    const int steps = std::max(rounded(seconds * stepsPerSecond), 1);
    for (int i = 0; i < steps; i++) drive(seconds / float(steps));
}

void CarParkingController::drive(float seconds) {
    if (isReachToTheDestination) speed = 0;
    else steer(seconds);
    currentSpeed = mix(currentSpeed, speed, (isReachToTheDestination ? breakPower : accPower) * seconds);
    object().move(object().up() * currentSpeed * seconds);
    if (isReachToTheDestination) return;
    if (currentPos >= pointCount()) return ReachedTheTarget();
    if (distanceTo(currentPos) <= stopDistance || distanceTo(currentPos) >= distanceTo(currentPos + 1))
        passPoint();
}

void CarParkingController::steer(float seconds) {
    const float off = signedAngle(flat(object().up()), point(currentPos + lookAhead) - place());
    const float most = steeringPower * seconds;
    object().rotate({0, 0, std::abs(off) < snapAngle ? off : std::copysign(most, off)});
}

bool CarParkingController::canStopNow() const {
    for (int number = currentPos; number < pointCount(); number++)
        if (distanceTo(number) > stoppingRange) return false;
    return true;
}

void CarParkingController::overlapEnter(const Overlap& overlap) {
    if (!isMoving || !canStopNow()) return;
    const Ref<CarParkingParkingTarget> spot = overlap.other.get<CarParkingParkingTarget>();
    // A spot has two triggers, and the second must not sound a loss once more.
    if (std::exchange(_carParkingParkingTarget, spot) == spot || !spot) return;
    ReachedTheTarget();
}

void CarParkingController::ReachedTheTarget() {
    UpdateLine({});
    if (!std::exchange(isReachToTheDestination, true)) CarParkingSoundManager::PlaySfx(soundParked);
    isParkedCarCorrectly = isParkCarCorrectly();
    CarParkingGameManager::Instance->CheckCarFinish();
}

bool CarParkingController::isParkCarCorrectly() const {
    const Ref<CarParkingParkingTarget>& spot = _carParkingParkingTarget;
    return spot && spot->parkingColor == parkingColor &&
           std::abs(signedAngle(flat(spot->object().up()), flat(object().up()))) <= straightEnough;
}

void CarParkingController::contactEnter(const Contact& contact) {
    // The other car is told here, since this one is out of the world before that one's turn.
    Ref<CarParkingController> other = contact.other.get<CarParkingController>();
    crash();
    if (other) other->crash();
}

void CarParkingController::crash() {
    if (!object().on()) return;
    if (destroyFx) copy(destroyFx, object().position(), destroyFx->turn(), object().parent());
    CarParkingSoundManager::PlaySfx(soundDestroy);
    CarParkingGameManager::Instance->GameOver();
    object().setOn(false);
}

}  // namespace sorting::car_parking
