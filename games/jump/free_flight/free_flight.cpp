/*
 * Carries one flight from the start page to its end, with parts that mostly talk through static
 * signals. Play starts the camera move, after which the controls come on. A proper take-off sets
 * the fuel burning, and each collected sphere adds fuel and is counted. An empty tank reopens the
 * scene at once, the last sphere only after a slow fade. Static signals belong to no scene, so
 * listeners are added with an owner, by which they can be removed.
 */
#include "games/jump/free_flight/free_flight.h"

#include "engine/draw/screen_effects.h"
#include "engine/physics/events.h"
#include "games/jump/free_flight/auto_cam.h"
#include "games/jump/free_flight/flight_music.h"
#include "games/jump/free_flight/pickup_sphere.h"
#include "games/kit/group_of.h"

namespace jump::free_flight {

namespace {
constexpr float platformHeight = 8;
constexpr float introSpeed = 0.14f, introOver = 0.99f;

constexpr float counterFadeTime = 5;
constexpr float endGlow = 2.3f, endGlowFrom = 0.4f, endSpeed = 0.5f, endOver = 0.1f;
}  // namespace

// ---- Take-off

void FK_TakeOffPublisher::contactEnter(const Contact& contact) {
    if (contact.other.name != "TakeOffPlatform") return;
    // A landing is timed anew only when the last timed one is over ten seconds old, so bumps don't
    // restart the clock. Touching at 20, hopping off at 20.5 and touching again at 20.6 keeps 20.
    // Leaving at 21.4 is then a take-off, as 1.4 is more than 1.
    if (_collisionEnterTime < 0 || gameTime() - _collisionEnterTime > MIN_TIME_BETWEEN_LANDINGS)
        _collisionEnterTime = gameTime();
}

void FK_TakeOffPublisher::contactExit(const Contact& contact) {
    if (contact.other.name == "TakeOffPlatform" && gameTime() - _collisionEnterTime > MIN_LANDING_DURATION)
        OnTakeOffEvent();
}

void FK_ActivateOnTakeOff::enabled() {
    FK_TakeOffPublisher::OnTakeOffEvent.add(*this, [this] { OnTakeOff(); });
}

void FK_ActivateOnTakeOff::OnTakeOff() {
    after(delay, [this] { OnTakeOffCore(); });
}

void FK_ActivateOnTakeOff::OnTakeOffCore() {
    for (auto& thing : objectsToActivate)
        if (thing) thing->setOn(true);
}

// ---- The start

void FK_StartLevelController::created() { FK_PickupSphere::growingEnabled = false; }

void FK_StartLevelController::started() {
    if (!userControl)
        if (Ref<Object> player = findTagged("Player")) userControl = player->get<FK_AirplaneUserControl>();
    if (SkinDropdown) {
        SkinDropdown->onChange.add(*this, [this](int index) { OnDropdownValueChanged(index); });
        // Applied once by hand, so that the plane shown matches the dropdown from the start.
        // _autoCam may still be null here, which the handler allows for.
        OnDropdownValueChanged(SkinDropdown->chosen);
    }
    if (!_autoCam) {
        logWarning("在场景中找不到AutoCam组件。");
        setOn(false);
        return;
    }
    _turnSpeed = _autoCam->turnSpeed;
    _autoCam->turnSpeed = 0;
    _autoCam->look();
    if (!playOnStart) {
        FK_UIEventsPublisher::OnPlayEvent.add(*this, [this] { StartLevel(); });
        return;
    }
    StartLevel();
    // On this path the controller hasn't subscribed, so telling the others that play has begun
    // doesn't start the sequence twice.
    if (auto publisher = findOne<FK_UIEventsPublisher>()) publisher->PublishPlay();
}

// Counted from the call, the camera starts after half a second, the controls come on after one,
// and spheres may grow after three, or after one with playOnStart. The pivot's place is taken
// before the tween begins, because frame() mixes from it.
Routine FK_StartLevelController::startSequence() {
    co_await seconds(0.5);
    _initPivotPos = _pivot->localPosition();
    _isTweeningIn = true;
    _tweenInStartTime = gameTime();
    _autoCam->setOn(true);
    co_await seconds(0.5);
    if (userControl) userControl->setOn(true);
    co_await seconds(playOnStart ? 0 : 2);
    if (enablePickupGrowingOnStart) FK_PickupSphere::growingEnabled = true;
}

void FK_StartLevelController::frame() {
    if (!_isTweeningIn) return;
    // The last argument reaches 1 after 1 / 0.14, about 7.1 seconds. Above 0.99 the progress snaps
    // to 1, so that turn speed and pivot end exactly on their final values.
    _tweenInProgress = mixSmooth(0, 1, float(gameTime() - _tweenInStartTime) * introSpeed);
    if (_tweenInProgress > introOver) {
        _isTweeningIn = false;
        _tweenInProgress = 1;
    }
    _autoCam->turnSpeed = _tweenInProgress * _turnSpeed;
    _autoCam->ahead = _tweenInProgress;
    _pivot->setLocalPosition(mix(_initPivotPos, cameraPivotFinalPosition, _tweenInProgress));
}

void FK_StartLevelController::OnDropdownValueChanged(int index) {
    if (!userControl) return;
    Object& plane = userControl->object();
    const Vec3 place = plane.position();
    plane.setPosition({place.x, platformHeight, place.z});
    // An index outside the children hides them all and leaves the camera's target as it was.
    for (int i = 0; i < plane.childCount(); i++) plane.child(i).setOn(i == index);
    if (_autoCam && index >= 0 && index < plane.childCount()) _autoCam->target = plane.child(index);
}

// ---- Fuel

void FK_FuelController::enabled() {
    FK_PickupSphere::OnCollectEvent.add(*this, [this] { HandlePickupCollected(); });
    FK_TakeOffPublisher::OnTakeOffEvent.add(*this, [this] { HandleTakeOff(); });
}

void FK_FuelController::disabled() {
    FK_PickupSphere::OnCollectEvent.removeAllOf(*this);
    FK_TakeOffPublisher::OnTakeOffEvent.removeAllOf(*this);
}

void FK_FuelController::HandlePickupCollected() {
    fuelAmount += pickupFuelAmount;
    // Lets the low-fuel signal be sent again at the next shortage.
    if (fuelAmount >= LOW_FUEL_PERCENT) _lowFuelRegistered = false;
}

void FK_FuelController::frame() {
    if (!_isConsuming) return;
    // At rate 1 a second burns 0.01, so a full tank lasts 100 seconds.
    fuelAmount -= consumptionRate * frameTime() * 0.01f;
    if (!_lowFuelRegistered && fuelAmount < LOW_FUEL_PERCENT) {
        _lowFuelRegistered = true;
        OnFuelLowEvent();
    }
    // While nobody listens the amount just sinks below zero. Consuming stops before the signal
    // goes out, so that the next frame doesn't send it again.
    if (fuelAmount <= 0 && !OnFuelEmptyEvent.empty()) {
        _isConsuming = false;
        OnFuelEmptyEvent();
    }
}

void FK_SfxController::enabled() {
    if (!audioSource) {
        setOn(false);
        return;
    }
    FK_FuelController::OnFuelLowEvent.add(*this, [this] { HandleFuelLow(); });
    FK_FuelController::OnFuelEmptyEvent.add(*this, [this] { HandleFuelEmpty(); });
}

void FK_SfxController::disabled() {
    FK_FuelController::OnFuelLowEvent.removeAllOf(*this);
    FK_FuelController::OnFuelEmptyEvent.removeAllOf(*this);
}

void FK_SfxController::HandleFuelLow() {
    if (lowFuelSound) audioSource->playOnce(lowFuelSound);
}

// The scene goes at the same moment, and its sources with it.
void FK_SfxController::HandleFuelEmpty() {
    if (levelFailSound) playOnce(levelFailSound);
}

void FK_LevelFailController::enabled() {
    FK_FuelController::OnFuelEmptyEvent.add(*this, [this] { HandleLevelFailed(); });
}

void FK_LevelFailController::HandleLevelFailed() { loadScene(flightScene); }

// ---- Progress

void FK_GameProgressTracker::started() {
    auto find = []<class Part>(Ref<Part>& field, std::string_view name) {
        for (auto& part : findAll<Part>(true))
            if (!field && part->object().name == name) field = part;
    };
    find(pickupsCurrentText, "PickupsCurrent");
    find(pickupsTotalText, "PickupsTotal");
    find(pickupIconImage, "PickupIcon");
    _numPickupsTotal = int(findAll<FK_PickupSphere>().size());
    if (pickupsTotalText) pickupsTotalText->text = toText(_numPickupsTotal);
    FK_PickupSphere::OnCollectEvent.add(*this, [this] { RegisterPickup(); });
}

void FK_GameProgressTracker::RegisterPickup() {
    if (_numPickupsCollected == 0) ShowPickupCounter();
    _numPickupsCollected++;
    logInfo("spheres: {0} of {1}", _numPickupsCollected, _numPickupsTotal);
    if (pickupsCurrentText) pickupsCurrentText->text = toText(_numPickupsCollected);
    if (_numPickupsCollected >= _numPickupsTotal) RegisterLevelComplete();
}

void FK_GameProgressTracker::ShowPickupCounter() {
    for (Ref<Graphic> part :
         {Ref<Graphic>(pickupIconImage), Ref<Graphic>(pickupsCurrentText), Ref<Graphic>(pickupsTotalText)}) {
        if (!part) continue;
        part->setOn(true);
        OpacityGroup& group = groupOf(part->object());
        group.alpha = 0;
        change(group, group.alpha, 1, counterFadeTime);
    }
}

void FK_GameProgressTracker::RegisterLevelComplete() {
    // Otherwise the tank could run empty during the fade and reopen the scene early.
    if (auto fuel = findOne<FK_FuelController>()) fuel->setOn(false);
    playOnce(completeSound);
    fadeOut();
}

// While the settings or a rest hold the time it waits, and leaves the time scale to them.
Routine FK_GameProgressTracker::fadeOut() {
    const Ref<ScreenEffects> bloom = findOne<ScreenEffects>();
    const Ref<FK_MusicController> music = findOne<FK_MusicController>();
    const float step = stepTime();
    double last = realTime();
    for (float tween = 1; tween > endOver;) {
        co_await frameEnd();
        const float part = std::clamp(float(realTime() - last) * endSpeed, 0.0f, 1.0f);
        // Moved on during a rest too. Otherwise the whole rest would count as one frame
        // afterwards, part would be clamped to 1, and the fade would end in a leap.
        last = realTime();
        if (timeScale() == 0) continue;
        if (bloom) {
            bloom->glowFrom = mix(bloom->glowFrom, endGlowFrom, part);
            bloom->glow = mix(bloom->glow, endGlow, part);
        }
        if (music && music->gameplay) music->gameplay->volume = mix(music->gameplay->volume, 0, part);
        setTimeScale(mix(timeScale(), 0, part));
        // The physics step shrinks with the time scale, so slow motion stays as fine: at scale 0.5
        // a step of 0.02 becomes 0.01.
        setStepTime(step * timeScale());
        // Falls from 1 to 0.1 in about ln 10 / 0.5, or 4.6 real seconds, rests not counted.
        tween = mix(tween, 0, part);
    }
    loadScene(flightScene);
}

}  // namespace jump::free_flight
