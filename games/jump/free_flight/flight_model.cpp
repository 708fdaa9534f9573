/*
 * Flies the aeroplane by changing its body's spin and velocity directly in each physics step, and
 * puts it back on its platform. Everything the air does is scaled by `grip`, which grows with
 * forward speed. The reset also calls Reset by name, which sets the model's throttle to 0.
 */
#include "games/jump/free_flight/flight_model.h"

#include "engine/physics/physics.h"

namespace jump::free_flight {

namespace {
constexpr float throttlePace = 1.2f;  // each second
constexpr float spinAnswer = 5;       // how soon it turns as its rudders want, each second
constexpr float headingAnswer = 3;    // how soon it flies where its nose points
constexpr float lowestHum = 0.6f;
constexpr float brakes = 0.6f;  // speed lost each second
}  // namespace

float FlightModel::rollAngle() const { return std::atan2(-object().right().y, object().up().y); }

float FlightModel::pitchAngle() const { return std::asin(std::clamp(object().forward().y, -1.0f, 1.0f)); }

void FlightModel::move(float roll, float pitch, float yaw, float throttleChange, bool airBrakes) {
    const float time = stepTime();
    throttleNow = std::clamp(throttleNow + throttleChange * throttlePace * time, 0.0f, 1.0f);

    const Vec3 up(0, 1, 0), nose = object().forward();
    const float speed = glm::dot(body->velocity, nose);
    // Half of liftSpeed gives a grip of 0.5; flying backwards gives 0.
    const float grip = std::clamp(speed / liftSpeed, 0.0f, 1.0f) * aerodynamicEffect;
    if (engine) {
        if (!engine->playing()) engine->restart();
        engine->pitch = lowestHum + speed / maxSpeed * (1 - lowestHum);
    }

    // A bank turns it, as in any aeroplane.
    const Vec3 side = normalized(glm::cross(up, nose));
    const Vec3 wanted = -nose * roll * rollRate - side * pitch * pitchRate +
                        up * (std::sin(rollAngle()) * turnRate + yaw * rudderRate);
    // Without grip the wanted spin is 0, so spin fades instead of lasting. The cap of 1 keeps a
    // long step from overshooting.
    body->spin += (wanted * grip - body->spin) * std::min(1.0f, spinAnswer * time);

    // At full grip this cancels gravity.
    const Vec3 lift = -gravity3D() * body->gravity * grip;
    // Sets the top speed: 16 / 20 is 0.8 of the velocity each second, which at 20 eats up the
    // whole push of 16.
    const Vec3 drag = body->velocity * (power / maxSpeed + (airBrakes ? brakes : 0));
    // The part of the lift along the nose is taken out, so that lift neither drives nor slows the
    // aeroplane.
    body->velocity += (nose * power * throttleNow + lift - nose * glm::dot(lift, nose) - drag) * time;
    const float pace = glm::length(body->velocity);
    // Turns the flight towards the nose and keeps its pace. Almost at rest there is no direction
    // to turn.
    if (pace > 0.1f)
        body->velocity = mixRound(body->velocity, nose * pace, std::min(1.0f, headingAnswer * grip * time));
}

void ObjectResetter::started() {
    place = object().position();
    turn = object().turn();
}

void ObjectResetter::DelayedReset(float delay) {
    // A newer request replaces the one still waiting.
    due.cancel();
    if (delay > 0) due = after(delay, [this] { reset(); });
    else reset();
}

void ObjectResetter::reset() {
    object().setPosition(place);
    object().setTurn(turn);
    if (Ref<Body3D> body = get<Body3D>()) body->velocity = body->spin = Vec3(0);
    object().call("Reset");
}

}  // namespace jump::free_flight
