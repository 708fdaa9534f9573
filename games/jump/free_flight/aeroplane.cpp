/*
 * Turns the child's stick into commands for FlightModel, widens the view with speed, and brings
 * the aeroplane back after a crash or a flight out of the level. Control and view work in the
 * physics step, while being stuck or outside is judged once a frame. Both ways back first drop the
 * trails and then go through ObjectResetter: a crash after a short wait, a flight out of bounds
 * once the picture is white. The glow and the scratches they change belong to the scene's
 * ScreenEffects.
 */
#include "games/jump/free_flight/aeroplane.h"

#include "engine/device/input.h"
#include "engine/draw/line.h"
#include "engine/physics/events.h"

namespace jump::free_flight {

namespace {
constexpr float airAfter = 3;          // seconds in which it only rolls
constexpr float noiseStrength = 0.3f;  // more would flicker too much for a child
constexpr float stuckSpeed = 3, stuckTime = 2;
constexpr float noiseTime = 1, crashTime = 0.4f;

constexpr float whiteGlow = 2.5f, whiteOver = 0.1f;
constexpr float flarePace = 1.5f, backPace = 2, backTweenPace = 3;  // each second

float partFor(float pace) { return std::clamp(frameTime() * pace, 0.0f, 1.0f); }

void loseTrails(const Component& plane) {
    if (auto trails = plane.get<FK_AirplaneTrails>()) {
        trails->DeactivateTrails();
        trails->ClearTrails();
    }
}
}  // namespace

// ---- The stick

void FK_AirplaneUserControl::started() {
    // With the effect at 0 the model's grip is 0, so neither stick nor lift does anything until
    // the timer puts the usual value back.
    const float usual = std::exchange(_airplane->aerodynamicEffect, 0.0f);
    after(airAfter, [this, usual] { _airplane->aerodynamicEffect = usual; });
}

Vec2 FK_AirplaneUserControl::stick() const {
    if (touchControl && touchControl->held()) return touchControl->value;
    const Vec2 other = input.stick();
    // Two keys at once give (1, 1), which is cut to about 0.71 each; a gamepad's smaller tilts
    // stay as they are.
    return glm::length(other) > 1 ? normalized(other) : other;
}

void FK_AirplaneUserControl::physicsStep() {
    const Vec2 value = stick();
    float roll = value.x, pitch = -value.y, throttle = 1;
    AdjustInputForMobileControls(roll, pitch, throttle);
    _airplane->move(roll, pitch, 0, throttle, false);
}

void FK_AirplaneUserControl::AdjustInputForMobileControls(float& roll, float& pitch, float& throttle) const {
    // Asks for the difference between wanted and present angle, in radians. Full right is 80
    // degrees or 1.40: level flight gets the full 1, a bank of 60 degrees only 0.35. With the
    // stick let go, a bank of 0.5 gets −0.5 and rolls back.
    roll = std::clamp(roll * radians(maxRollAngle) - _airplane->rollAngle(), -1.0f, 1.0f);
    pitch = std::clamp(pitch * radians(maxPitchAngle) - _airplane->pitchAngle(), -1.0f, 1.0f);
    // A throttle of 1 aims at 1, so at 0.4 it asks for 0.6 more, and for nothing once it is full.
    throttle = std::clamp(throttle * 0.5f + 0.5f - _airplane->throttle(), -1.0f, 1.0f);
}

// ---- The view

void FK_FOVController::started() {
    auto control = findOne<FK_AirplaneUserControl>();
    _mainCamera = mainCamera();
    // Leaves _airplaneRigidBody empty, which is what physicsStep() checks before it touches the
    // camera.
    if (!control || !_mainCamera) return;
    _airplaneRigidBody = control->get<Body3D>();
    _baseFov = _mainCamera->fieldOfView;
    _maxFovIncrease = _baseFov * (maxFovChangeFactor - 1);
    const float top = control->get<FlightModel>()->maxSpeed;
    _maxSpeedSqr = top * top;
}

void FK_FOVController::physicsStep() {
    if (!_airplaneRigidBody) return;
    const Vec3 speed = _airplaneRigidBody->velocity;
    // Grows with the square of the speed: half of maxSpeed gives a quarter of the increase.
    // Nothing caps it above maxSpeed.
    _mainCamera->fieldOfView = _baseFov + _maxFovIncrease * glm::dot(speed, speed) / _maxSpeedSqr;
}

void FK_AirplaneTrails::ActivateTrails() {
    if (trailsContainer) trailsContainer->setOn(true);
}

void FK_AirplaneTrails::DeactivateTrails() {
    if (trailsContainer) trailsContainer->setOn(false);
}

void FK_AirplaneTrails::ClearTrails() {
    if (trailsContainer)
        for (auto& trail : trailsContainer->getAllBelow<Trail>(true)) trail->clear();
}

// ---- Hits and crashes

void FK_CrashController::contactEnter(const Contact& contact) {
    // The two limits are tested apart: with the defaults an impulse of 12 is both a hit and a
    // crash. The platform is spared the hit but not the crash.
    if (contact.other.name != "TakeOffPlatform" && contact.impulse > hitImpulse) RegisterHit();
    if (contact.impulse > crashImpulse) RegisterCrash();
}

// One that leans against a house after a soft hit would never come free.
void FK_CrashController::frame() {
    // While the control is off the aeroplane counts as flying, so one that waits for its start is
    // not taken for stuck.
    const bool flies =
        !get<FK_AirplaneUserControl>()->on() || glm::length(get<Body3D>()->velocity) > stuckSpeed;
    stuckFor = flies ? 0 : stuckFor + frameTime();
    if (stuckFor < stuckTime) return;
    // The way back takes a moment, and without this each frame until then would crash it again.
    stuckFor = 0;
    RegisterCrash();
}

void FK_CrashController::RegisterHit() {
    if (_soundSource && _soundSource->active()) _soundSource->playOnce(crash);
    Ref<ScreenEffects> film = findOne<ScreenEffects>();
    if (!film) return;
    film->scratches = noiseStrength;
    // A second knock gets its full second; the first timer would end it early.
    noise.cancel();
    noise = after(noiseTime, [film] {
        if (film) film->scratches = 0;
    });
}

void FK_CrashController::RegisterCrash() {
    if (_soundSource) _soundSource->playOnce(hit);
    loseTrails(*this);
    // A further crash during the wait starts the wait over, so a row of them ends in one reset.
    if (auto resetter = get<ObjectResetter>()) resetter->DelayedReset(crashTime);
}

// ---- The level's bounds

void FK_LevelBroundsTracker::started() {
    _soundSource = get<SoundSource>();
    if (auto bloom = findOne<ScreenEffects>()) {
        // Noted before any flare changes them; whiteOut() returns to these values.
        _defaultBloomIntensity = bloom->glow;
        _defaultBloomThreshold = bloom->glowFrom;
    }
}

void FK_LevelBroundsTracker::overlapEnter(const Overlap& overlap) {
    if (overlap.other.name == "BoundsSensor") _currentSensorsCount++;
}

void FK_LevelBroundsTracker::overlapExit(const Overlap& overlap) {
    if (overlap.other.name != "BoundsSensor") return;
    _currentSensorsCount--;
    leftOne = true;
}

// A reset may leave one volume before it enters the next, within the same step.
void FK_LevelBroundsTracker::frame() {
    // The flag is taken down even while a flare runs, so leaving a volume during one starts no
    // second flare afterwards.
    if (std::exchange(leftOne, false) && _currentSensorsCount <= 0 && !flare.running())
        RegisterAbandonedLevel();
}

void FK_LevelBroundsTracker::RegisterAbandonedLevel() {
    if (_soundSource && resetSound) _soundSource->playOnce(resetSound);
    loseTrails(*this);
    flare = whiteOut();
}

Routine FK_LevelBroundsTracker::whiteOut() {
    const Ref<ScreenEffects> bloom = findOne<ScreenEffects>();
    if (!bloom) {
        ResetAirplane();
        co_return;
    }
    // `tween` only measures time: it shrinks by a share each frame and falls below 0.1 after about
    // 1.5 seconds.
    for (float tween = 1; tween > whiteOver;) {
        co_await frameEnd();
        const float part = partFor(flarePace);
        bloom->glow = mix(bloom->glow, whiteGlow, part);
        bloom->glowFrom = mix(bloom->glowFrom, 0, part);
        tween = mix(tween, 0, part);
    }
    // Moved while the picture is at its whitest, which hides the jump.
    ResetAirplane();
    for (float tween = 1; tween > whiteOver;) {
        co_await frameEnd();
        const float part = partFor(backPace);
        bloom->glow = mix(bloom->glow, _defaultBloomIntensity, part);
        bloom->glowFrom = mix(bloom->glowFrom, 0, part);
        tween = mix(tween, 0, partFor(backTweenPace));
    }
    // After some 0.75 seconds the glow still has about a fifth of its way to go, so the usual
    // values are set outright.
    bloom->glowFrom = _defaultBloomThreshold;
    bloom->glow = _defaultBloomIntensity;
}

void FK_LevelBroundsTracker::ResetAirplane() {
    // No delay means at once, and it also cancels a crash reset that is still due.
    if (auto resetter = get<ObjectResetter>()) resetter->DelayedReset(0);
}

}  // namespace jump::free_flight
