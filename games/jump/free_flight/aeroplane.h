#pragma once
// What sits on the aeroplane: the child's hand on its stick, and what happens when it hits something or flies
// away.
#include "engine/draw/camera.h"
#include "engine/draw/screen_effects.h"
#include "engine/media/sound.h"
#include "engine/ui/joystick.h"
#include "games/jump/free_flight/flight_model.h"

namespace jump::free_flight {

// Always at full throttle. The stick asks for an attitude: when it is let go, the aeroplane levels out.
class FK_AirplaneUserControl : public Component {
public:
    float maxRollAngle = 80, maxPitchAngle = 80;  // degrees, at full deflection
    Ref<Joystick> touchControl;

    void AdjustInputForMobileControls(float& roll, float& pitch, float& throttle) const;
    Vec2 stick() const;  // on the screen, or keys and gamepad

    void created() override { _airplane = get<FlightModel>(); }
    void started() override;
    void physicsStep() override;
    FIELDS(maxRollAngle, maxPitchAngle, touchControl)

private:
    Ref<FlightModel> _airplane;
};

// On the camera: the faster, the wider its view.
class FK_FOVController : public Component {
public:
    float maxFovChangeFactor = 1.2f;

    void started() override;
    void physicsStep() override;
    FIELDS(maxFovChangeFactor)

private:
    Ref<Camera> _mainCamera;
    Ref<Body3D> _airplaneRigidBody;
    float _baseFov = 0, _maxFovIncrease = 0, _maxSpeedSqr = 0;
};

class FK_AirplaneTrails : public Component {
public:
    Ref<Object> trailsContainer;

    virtual void ActivateTrails();
    virtual void DeactivateTrails();
    virtual void ClearTrails();
    FIELDS(trailsContainer, ActivateTrails, DeactivateTrails, ClearTrails)
};

// A knock shakes the picture like an old film; a crash brings the aeroplane back to its platform.
class FK_CrashController : public Component {
public:
    float crashImpulse = 10, hitImpulse = 5;
    Sound crash, hit;  // a hit sounds `crash`, and a crash `hit`

    void RegisterHit();
    void RegisterCrash();

    void started() override { _soundSource = get<SoundSource>(); }
    void frame() override;
    void contactEnter(const Contact& contact) override;
    FIELDS(crashImpulse, hitImpulse, crash, hit)

private:
    float stuckFor = 0;  // seconds
    Ref<SoundSource> _soundSource;
    Timer noise;
};

// The volumes called BoundsSensor are the level. Whoever leaves the last of them flies into white light, and
// comes out of it on the platform.
class FK_LevelBroundsTracker : public Component {
public:
    Sound resetSound;

    void RegisterAbandonedLevel();
    void ResetAirplane();

    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    void overlapExit(const Overlap& overlap) override;
    FIELDS(resetSound)

private:
    Routine whiteOut();

    int _currentSensorsCount = 0;
    bool leftOne = false;
    Ref<SoundSource> _soundSource;
    float _defaultBloomIntensity = 0, _defaultBloomThreshold = 0;
    Routine flare;
};

}  // namespace jump::free_flight
