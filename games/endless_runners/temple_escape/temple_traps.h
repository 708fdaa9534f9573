#pragma once
#include "engine/draw/model.h"
#include "games/endless_runners/temple_escape/temple_runner.h"

namespace endless_runners::temple_escape {

// A corner of the path.
class TES_LastGroundController : public Component {
public:
    Mesh highLightMesh;

    void Change() { get<Model>()->mesh = highLightMesh; }  // the runner turned on it

    FIELDS(highLightMesh)
};

// Something on a trap that flickers or bubbles: it shows one mesh after the other.
class TES_MeshTrapController : public Component {
public:
    std::vector<Mesh> listMesh;
    float changeTime = 0.2f;  // seconds

    void frame() override;
    FIELDS(listMesh, changeTime)

private:
    float time = 0;
};

class TES_ThornTrapController : public Component {
public:
    void GoUp();
    FIELDS(GoUp)
};

// Its first child, a gear, rolls to and fro along the path.
class TES_SawTrapController : public Component {
public:
    float movingTime = 2;  // from one end to the other

    void enabled() override;
    void frame() override;
    FIELDS(movingTime)

private:
    float start = 0, time = 0;
};

// Stands beyond a corner, and shoots once along the run that leads to it when the runner enters that.
class TES_TorusTrapController : public Component {
public:
    void enabled() override { fired = false; }
    void frame() override;
    void Fire();
    FIELDS(Fire)

private:
    bool fired = false;
};

class TES_BulletController : public Component {
public:
    void frame() override;
    FIELDS()
};

// Rolls along the path behind the runner, from piece to piece, and leaps over gaps.
class TES_FireBallController : public Component {
public:
    Ref<TES_GameManager> gameManager;
    Ref<TES_PlayerController> playerController;
    Ref<Object> ball;  // what turns

    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS(gameManager, playerController, ball)

private:
    Vec3 goal() const;

    Ref<Object> next;  // the piece that it rolls to
    Vec3 start{0};     // where it left the one before
    float way = 0;     // units since then
};

}  // namespace endless_runners::temple_escape
