#pragma once
// The car and what belongs to its drive: its trails, the edges of its street, the camera.
#include "engine/draw/camera.h"
#include "engine/draw/line.h"
#include "engine/physics/collider.h"

namespace runners::neon_drift {

enum class Side { none, left, right };

// It always drives on; turning makes it slide outwards.
class NeonDrift_Car : public Component {
public:
    float _velocity = 4;                    // ahead, units a second
    float _lerpSpeedVelocity = 0.5f;        // how quickly it begins to slide
    float _angularVelocity = 270;           // degrees a second
    float _lerpSpeedAngularVelocity = 1;    // how quickly it begins to turn
    float _minVelocityXForDrifting = 0.3f;  // sideways
    float _startTankCapacity = 100;
    float _tankMinusPerSecond = 8;

    void fillTank(int extraCapacity, float lossMultiplier);
    void IncreaseTankCapacity(int fuel) { _currentTankCapacity += float(fuel); }
    float fuel() const { return _currentTankCapacity; }
    float GetTankCapacityProgress() const { return _currentTankCapacity / _startTankCapacity; }
    bool IsDrifting() const { return std::abs(_localVelocity.x) > _minVelocityXForDrifting; }

    // Each for one step of physics.
    void drive(Side held);
    void glide();

    void created() override;
    void contactEnter(const Contact&) override { _isInCollisionWithBound = true; }
    void contactExit(const Contact&) override;
    FIELDS(_velocity, _lerpSpeedVelocity, _angularVelocity, _lerpSpeedAngularVelocity,
           _minVelocityXForDrifting, _startTankCapacity, _tankMinusPerSecond)

private:
    float _currentTankCapacity = 0;
    Vec2 _localVelocity{0};  // to its right, ahead
    bool _isInCollisionWithBound = false;
};

// Lays a trail behind each wheel while the car drifts.
class NeonDrift_CarTrail : public Component {
public:
    Ref<NeonDrift_Car> car;
    Ref<Trail> _trailRendererTemplate;
    std::vector<Ref<Object>> wheelsTransforms;

    void frame() override;
    FIELDS(car, _trailRendererTemplate, wheelsTransforms)

private:
    std::vector<Ref<Trail>> trails;  // one at each wheel, while it drifts
};

// Walls at the edges of the view. They move with the camera.
class NeonDrift_BoundsManager : public Component {
public:
    Ref<BoxCollider> leftBound, rightBound, BottonBound;

    void started() override;
    FIELDS(leftBound, rightBound, BottonBound)
};

// Follows upwards only.
class NeonDrift_CameraMain : public Component {
public:
    Ref<Object> target;
    float targetOffsetY = 0;
    Ref<Object> street;     // stays behind
    float streetTile = 14;  // after which it repeats

    void lateFrame() override;
    FIELDS(target, targetOffsetY, street, streetTile)
};

}  // namespace runners::neon_drift
