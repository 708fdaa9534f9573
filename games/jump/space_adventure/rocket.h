#pragma once
// The milk-bottle rocket hops from lane to lane.
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "games/jump/space_adventure/lines.h"

namespace jump::space_adventure {

class SpaceAdventureUICanvas;

class SpaceAdventureRocketController : public Component {
public:
    Ref<SpaceAdventureUICanvas> game;
    Ref<SpaceAdventureObstacleLineSpawner> spawner;
    float speed = 8;             // of the lines
    float changeLanesSpeed = 2;  // at 2 a hop takes no time
    Ref<Object> parts;           // one look of its trail for each stored choice
    Ref<Object> looks;
    Sound moveSound;

    int lane = 0;  // 0 is the middle

    void Pause();
    void Resume();
    void UpdateObstaclesSpeed(float speed);
    void move(bool toTheRight);

    void enabled() override;
    void frame() override;
    FIELDS(game, spawner, speed, changeLanesSpeed, parts, looks, moveSound, Pause, Resume,
           UpdateObstaclesSpeed, move)

private:
    void head();

    float duration = 0;
    Vec3 startPos{0}, endPos{0};
    bool paused = false;
};

// Leans a little after the rocket.
class SpaceAdventureCameraController : public Component {
public:
    Ref<Object> target;
    float smoothSpeed = 0.125f;
    Vec3 offset{0};

    void lateFrame() override;
    FIELDS(target, smoothSpeed, offset)
};

// Turns for ever, and goes on after a restart where it was.
class SpaceAdventureLoadBar : public Component {
public:
    float progress = 1;  // degrees, 60 times a second

    void saveRotation() { lastRotation = object().angles().z; }
    void started() override { object().setAngles({0, 0, lastRotation}); }
    void frame() override;
    FIELDS(progress, saveRotation)

private:
    static inline float lastRotation = 0;
};

}  // namespace jump::space_adventure
