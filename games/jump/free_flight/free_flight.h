#pragma once
// Free flight: the child flies an aeroplane through glowing spheres. Each refuels it, and an empty tank or
// the last sphere ends the flight. The scene opens anew afterwards.
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "games/jump/free_flight/aeroplane.h"
#include "games/kit/kit_game.h"

namespace jump::free_flight {

class AutoCam;

inline constexpr const char* flightScene = "DuzudiVuz";

class FK_UIEventsPublisher : public KitGame {
public:
    static inline Signal<> OnPlayEvent;

    void PublishPlay() { OnPlayEvent(); }
    void begin(int) override { PublishPlay(); }
    FIELDS_OF(KitGame, PublishPlay)
};

// On the aeroplane: tells when it leaves its platform, but not when it only hops on it.
class FK_TakeOffPublisher : public Component {
public:
    static inline Signal<> OnTakeOffEvent;
    static constexpr float MIN_LANDING_DURATION = 1, MIN_TIME_BETWEEN_LANDINGS = 10;  // seconds

    void contactEnter(const Contact& contact) override;
    void contactExit(const Contact& contact) override;
    FIELDS()

private:
    double _collisionEnterTime = -1;
};

class FK_ActivateOnTakeOff : public Component {
public:
    float delay = 0;
    std::vector<Ref<Object>> objectsToActivate;

    void OnTakeOff();
    void OnTakeOffCore();

    void enabled() override;
    void disabled() override { FK_TakeOffPublisher::OnTakeOffEvent.removeAllOf(*this); }
    FIELDS(delay, objectsToActivate)
};

// Shows the chosen aeroplane, and leads from the start page into the air.
class FK_StartLevelController : public Component {
public:
    bool playOnStart = false;
    bool enablePickupGrowingOnStart = true;
    Vec3 cameraPivotFinalPosition{0, 10, -15};
    Ref<AutoCam> _autoCam;
    Ref<Object> _pivot;
    Ref<FK_AirplaneUserControl> userControl;
    Ref<Dropdown> SkinDropdown;

    void StartLevel() { startSequence(); }
    void OnDropdownValueChanged(int index);
    void OnDeactivate() { FK_UIEventsPublisher::OnPlayEvent.removeAllOf(*this); }

    void created() override;
    void started() override;
    void frame() override;
    FIELDS(playOnStart, enablePickupGrowingOnStart, cameraPivotFinalPosition, _autoCam, _pivot, userControl,
           SkinDropdown, StartLevel, OnDropdownValueChanged, OnDeactivate)

private:
    Routine startSequence();

    float _turnSpeed = 0;
    Vec3 _initPivotPos{0};
    bool _isTweeningIn = false;
    float _tweenInProgress = 0;
    double _tweenInStartTime = 0;
};

class FK_FuelController : public Component {
public:
    static inline Signal<> OnFuelLowEvent, OnFuelEmptyEvent;
    static constexpr float LOW_FUEL_PERCENT = 0.25f;

    float fuelAmount = 1;       // 1 is a full tank; spheres may fill in more
    float consumptionRate = 1;  // hundredths of a tank each second
    float pickupFuelAmount = 0.25f;

    void HandlePickupCollected();
    void HandleTakeOff() { _isConsuming = true; }

    void enabled() override;
    void frame() override;
    void disabled() override;
    FIELDS(consumptionRate, pickupFuelAmount)

private:
    bool _isConsuming = false, _lowFuelRegistered = false;
};

class FK_SfxController : public Component {
public:
    Ref<SoundSource> audioSource;
    Sound lowFuelSound, levelFailSound;

    void HandleFuelLow();
    void HandleFuelEmpty();

    void enabled() override;
    void disabled() override;
    FIELDS(audioSource, lowFuelSound, levelFailSound)
};

class FK_LevelFailController : public Component {
public:
    virtual void HandleLevelFailed();

    void enabled() override;
    void disabled() override { FK_FuelController::OnFuelEmptyEvent.removeAllOf(*this); }
    FIELDS()
};

// Counts the spheres. With the last one time slows down, and all turns into light.
class FK_GameProgressTracker : public Component {
public:
    Ref<Text> pickupsCurrentText, pickupsTotalText;
    Ref<Image> pickupIconImage;
    Sound completeSound;

    void RegisterPickup();
    void ShowPickupCounter();
    virtual void RegisterLevelComplete();
    int collected() const { return _numPickupsCollected; }
    int total() const { return _numPickupsTotal; }

    void started() override;
    FIELDS(pickupsCurrentText, pickupsTotalText, pickupIconImage, completeSound)

private:
    Routine fadeOut();

    int _numPickupsCollected = 0, _numPickupsTotal = 0;
};

}  // namespace jump::free_flight
