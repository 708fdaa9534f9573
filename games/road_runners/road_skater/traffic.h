#pragma once
#include "engine/draw/model.h"
#include "engine/physics/body3d.h"
#include "engine/physics/collider3d.h"

namespace road_runners::road_skater {

// Layers of colliders.
constexpr int barrierLayer = 8, vehicleLayer = 9, obstacleLayer = 10, finishLayer = 11;

// Comes the other way, and swerves before whatever is ahead of it. The skater's shield knocks it off the
// road.
class H_S_VehicleController : public Component {
public:
    std::vector<Ref<Model>> meshRenderer;  // turn grey when it is knocked
    Ref<BoxCollider3D> meshCollider;
    Ref<Object> smoke;
    float MovementSpeed = 0;  // at most
    bool IsCrashed = false;

    void OnSetup(float speed);
    void HandleCollideWithPlayer(Vec3 player, Color burned);
    float speed() const { return movementSpeed; }
    float width() const { return meshCollider->size.x; }

    Ref<H_S_VehicleController> DetectedVehicle() const;
    bool IsDetectedObstacle() const;
    bool IsAbleTurningLeft() const { return object().position().x > 2 * width() - 12; }
    bool IsAbleTurningRight() const { return object().position().x < 12 - 2 * width(); }

    void frame() override;
    FIELDS(meshRenderer, meshCollider, smoke)

private:
    Routine CRHandlingCrashed(Vec3 player);

    float movementSpeed = 0, steering = 0, side = -1;
    bool isSteering = false;
    std::vector<Color> originalColor;
};

}  // namespace road_runners::road_skater
