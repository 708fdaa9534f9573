#pragma once
#include "engine/draw/line.h"
#include "engine/draw/model.h"
#include "engine/draw/particles.h"
#include "engine/physics/events.h"
#include "games/endless_runners/curvy_path/curvy_path.h"
#include "games/kit/held_finger.h"
#include "games/kit/runner_camera.h"

namespace endless_runners::curvy_path {

class CurvyPath_CameraController;

// The player's ball. It rolls by itself, and swipes push it aside. Its tag is its colour, as with all balls.
class CurvyPath_PlayerBallController : public Component {
public:
    static constexpr int startOrder = -10;  // the camera follows afterwards

    Ref<CurvyPath_GameManager> game;
    Ref<CurvyPath_CameraController> camera;
    Ref<Object> look;  // all that is seen of it
    Ref<Model> body;   // spins and hops
    Ref<Trail> trail;  // the thread behind it
    Ref<Particles> scoreEffect, collisionEffect;

    void dress(const RunnerCharacter& character);
    void roll();

    void started() override;
    void frame() override;
    void lateFrame() override;
    void physicsStep() override;
    void contactEnter(const Contact& hit) override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS(game, camera, look, body, trail, scoreEffect, collisionEffect)

private:
    void showColor(const std::string& name);
    void processSwipe(float travel);
    void keepOnRoad();
    float leftEdge() const;
    float rightEdge() const;
    void pass(Object& ball);
    void changeColor(const Object& slope);
    void die();
    Routine FixPosition();
    void scatterWool(Vec3 place);
    void play(Particles& effect);

    float velocity = 0;        // forward; a new speed counts from the end of a hop
    bool isCollision = false;  // it has come down on the road
    bool start = false;        // swipes count
    bool collision = true;     // slopes do
    HeldFinger finger;
    float fingerX = 0, swiped = 0;  // since the last step
    float glide = 0;                // how fast it is seen to go aside
    float coordinatesScore = -1;    // where along the road it passed the last ball
    Ref<Object> wrongBall;          // that it has just met
};

class CurvyPath_CameraController : public RunnerCamera {
public:
    Ref<CurvyPath_GameManager> game;

    bool follows() override { return game->playing(); }
    FIELDS_OF(RunnerCamera, game)

protected:
    Vec3 goal() const override;
};

}  // namespace endless_runners::curvy_path
