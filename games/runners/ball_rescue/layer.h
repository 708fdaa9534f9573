#pragma once
// A floor of the tower: a ring of ice, of which a part is glass. The ball bounces on ice and breaks glass.
#include "engine/draw/material.h"
#include "engine/media/sound.h"
#include "engine/world/world.h"
#include "games/runners/ball_rescue/spawner.h"

namespace runners::ball_rescue {

// What may stand on a layer.
struct LayerThings {
    Ref<Object> ZhangAiWu, RotateZhangAi, Wall, RotateWall, AnNui, LockedObj, CoinObj;
    RECORD(ZhangAiWu, RotateZhangAi, Wall, RotateWall, AnNui, LockedObj, CoinObj)
};

class BallRescuePlatformObj : public Component {
public:
    static constexpr float ballAngle = 180;  // where the ball stands, seen from above
    static constexpr float ballPlace = 1.286f;

    std::string blocks;  // twelve parts: o is ice, a dot glass. The first one lies away from the viewer
    Ref<Object> ice, glass, pian;
    Material clear, frosted;  // of the glass, also while it is locked
    bool isReward = false;

    bool locked = false, turned = false;  // to read

    bool canLock() const { return !isReward && glassAt.size() == 1; }
    bool isPerfect(Vec3 hit) const;

    void paint(const Material& newIce);
    void SetPian(bool shown);
    void Spawn(const BallRescueSpawnLevel& spawner, const LayerThings& things);
    void Turn(Object& newParent);
    void OnAnNuiCol();
    void Clear();

    void created() override;
    void frame() override;
    FIELDS(blocks, ice, glass, pian, clear, frosted, isReward)

private:
    void addArc(size_t from, size_t length, bool isGlass);
    LayerPlaces places() const;
    float fromBall(float angle) const;
    Ref<Object> put(const Ref<Object>& thing, float angle);

    void setLocked(bool newLocked);

    std::vector<float> SpawnPoints, m_WallPoint, glassAt;  // angles on the layer
    std::vector<Ref<Object>> pians, Yuanhuans, TouMingHuan, placed;
};

// A button that works once. Its object is called "anniu".
class BallRescueAnNuiObj : public Component {
public:
    Sound click;

    void Init(std::function<void()> newHandler) { handler = std::move(newHandler); }
    void OnCollision();
    FIELDS(click)

private:
    std::function<void()> handler;
};

// A part of a broken layer. It shoots out, and then falls faster and faster.
class BallRescuePlatformMove : public Component {
public:
    void frame() override;
    FIELDS()

private:
    float Z_timer = 0.2f, zSpeed = 5;
};

// Goes around with its layer, and by itself. What only stands in the way turns back before the ball.
class BallRescueRotateObj : public Component {
public:
    float speed = 180;  // degrees a second
    bool turnsBack = false;

    void started() override;
    void physicsStep() override;
    FIELDS(speed, turnsBack)
};

}  // namespace runners::ball_rescue
