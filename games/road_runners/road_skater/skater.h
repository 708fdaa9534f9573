#pragma once
#include "engine/draw/line.h"
#include "engine/draw/model.h"
#include "engine/media/sound.h"
#include "engine/physics/body3d.h"
#include "engine/physics/collider3d.h"
#include "games/kit/figure.h"
#include "games/road_runners/road_kit/camera.h"
#include "games/road_runners/road_skater/rules.h"

namespace road_runners::road_skater {

class H_S_IngameManager;

// Rides by himself, to the right while the screen is touched and else to the left. Whoever crashes tumbles,
// and is put back in the middle of the road with some seconds in which nothing but the walls can hurt him.
class H_S_PlayerController : public Component {
public:
    Ref<H_S_IngameManager> game;
    Ref<Object> look;                                  // of the chosen skater: his Rider and his Board
    Ref<Body3D> skaterRigidbody, skateboardRigidbody;  // take them over, and tumble
    Ref<Collider3D> skateboardMeshCollider;            // what can be hit
    std::vector<Ref<Trail>> trails;                    // of the wheels
    Ref<Object> shieldMeshRenderer;
    Ref<Object> reduceLifeEffect;  // rises where a life is lost
    Ref<CameraRootController> cameraRoot;
    Sound playerCrashed, vehicleCrashed;

    float MovementSpeed = 20, SteeringSpeed = 1;  // of the level
    int lifeAmount = 3;
    bool isStopControl = true;
    bool isFlashing() const { return flashing > 0; }
    const Ride& ride() const { return riding; }
    float speed() const { return movementSpeed; }

    void PlayerLiving();    // from where he is
    void putBack(float z);  // in the middle of the road
    void PlayerCompletedLevel();

    void started() override;
    void frame() override;
    FIELDS(game, look, skaterRigidbody, skateboardRigidbody, skateboardMeshCollider, trails,
           shieldMeshRenderer, reduceLifeEffect, cameraRoot, playerCrashed, vehicleCrashed)

private:
    bool touches(int layer);
    void HitThings();
    void KnockVehicles();
    void Crash(int lives, bool byVehicle);
    Routine CRHandlingPlayerCrashed(bool byVehicle);
    Routine CRHandlingActionsReachedFinishLine();
    void place();
    void simulate(bool simulated);
    void showTrails(bool shown);
    void flash();
    void showAs(float alpha);

    Ride riding;
    Ref<Object> rider, board;
    Ref<Figure> figure;
    Vec3 savedSkaterLocalPos{0}, savedSkateboardLocalPos{0};
    float movementSpeed = 0, onTheWay = 0;  // and seconds since he set off
    float flashing = 0;
};

}  // namespace road_runners::road_skater
