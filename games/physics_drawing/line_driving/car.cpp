/*
 * Starts the car at the first press of the pointer and keeps it driving until its fuel runs out or
 * it hits something tagged as an end. Fuel burns only while UseMotor is set, so waiting at the
 * start costs nothing. Each way of losing goes through explode, which destroys the car, so the
 * fuel gauge and the camera check that it still exists.
 */
#include "games/physics_drawing/line_driving/car.h"

#include "engine/device/input.h"
#include "engine/draw/particles.h"
#include "engine/physics/events.h"
#include "games/physics_drawing/line_driving/sounds.h"

namespace physics_drawing::line_driving {

namespace {
constexpr float explosionTime = 2;

void explode(const Ref<Object>& explosion, const Object& at, const Ref<Object>& car) {
    destroyAfter(copy(explosion, at.position(), at.turn()), explosionTime);
    LD_AudioManager::instance->Play("Explosion");
    destroy(car);
}
}  // namespace

void LD_CarController::frame() {
    if (input.pointer.down) UseMotor = true;
    for (WheelJoint* wheel : {wheelBack.get(), wheelFront.get()}) {
        wheel->motor = UseMotor;
        if (!UseMotor) continue;
        // The back wheel's torque serves both, so a value set on the front one is overwritten.
        wheel->torque = wheelBack->torque;
        wheel->speed = speed;
    }
}

void LD_FuelManager::started() { cc = car->get<LD_CarController>(); }

void LD_FuelManager::frame() {
    if (!car || !cc->UseMotor) return;
    // At 0.1 a second a full tank lasts ten seconds.
    currentFuel = std::clamp(currentFuel - reduceValue * frameTime(), 0.0f, 1.0f);
    fuelBar->amount = currentFuel;
    fuelPercent->text = formatText("{0:0}%", currentFuel * 100);
    if (currentFuel > 0) return;
    cc->UseMotor = false;
    explode(explosion, *car, car);
}

void LD_CarCollision::contactEnter(const Contact& contact) {
    if (contact.other.tag == "Finish") explode(explosion, object(), object());
}

void LD_RoofCollision::overlapEnter(const Overlap& overlap) {
    if (overlap.other.tag == "Finish" || overlap.other.tag == "Respawn") explode(explosion, object(), target);
}

void LD_CarFollow::frame() {
    if (!target) return;
    Vec3 place = object().position();
    place.x = target->position().x + offsetX;
    object().setPosition(place);
}

}  // namespace physics_drawing::line_driving
