#pragma once
// The snake: a head that is steered, and parcels that trail it. What the head runs into costs parcels.
#include "engine/draw/world_text.h"
#include "engine/world/pool.h"
#include "games/kit/held_finger.h"

namespace road_runners::blocky_snake {

// On the head, and on each parcel behind it.
class B_S_BodyPartController : public Component {
public:
    Ref<Object> look;  // grows and shrinks again when the snake gets longer
    Ref<Object> shield;

    FIELDS(look, shield)
};

class B_S_PlayerController : public Component {
public:
    int originalBodySize = 10;  // with the head
    float bodyDistance = 1.8f;
    float minMovingSpeed = 12, maxMovingSpeed = 30;
    int scoreToIncreaseMovingSpeed = 30;
    float movingSpeedIncreaseAmount = 1;
    float rotatingSpeed = 300, limitRotatingAngle = 30;
    float bodyPartScaleFactor = 1.3f;
    float activeShieldTime = 5, magnetModeTime = 10;
    float size = 1.4f;  // of the head's cube, which runs into things

    Ref<Object> bodyPartTemplate;
    Ref<WorldText> textMesh;

    int length() const { return int(listActiveBodyPartControl.size()); }
    bool living() const { return alive; }
    bool IsImmortal() const { return shieldLeft > 0; }
    float heading() const;  // degrees to the right of straight ahead

    void AddBodyPart();
    void ScaleAllBodies() { pulse = 0; }  // one after the other, from the head on
    void EnableAllShields();
    void live();  // for the first time, or once more
    void move();  // in each frame of play

    void created() override;
    void lateFrame() override;
    FIELDS(originalBodySize, bodyDistance, minMovingSpeed, maxMovingSpeed, scoreToIncreaseMovingSpeed,
           movingSpeedIncreaseAmount, rotatingSpeed, limitRotatingAngle, bodyPartScaleFactor,
           activeShieldTime, magnetModeTime, size, bodyPartTemplate, textMesh)

private:
    void steer();
    void turnTo(float heading);
    void followHead();
    void showPulse();
    void showShields();
    Ref<Object> ahead(float beyond) const;
    void meet(Object& thing);
    void loseBodyPart();
    void PlayerDie();

    std::vector<Ref<B_S_BodyPartController>> listActiveBodyPartControl;  // the head first
    Pool bodyParts;
    bool alive = false;
    HeldFinger finger;
    float firstInputX = 0;
    float currentMovingSpeed = 0;
    float running = 0;   // seconds of this run
    float hold = 0;      // before it goes on
    float pulse = 1e6f;  // since it began
    float shieldLeft = 0;
    int shieldWave = 1 << 20;  // frames since the shield came or went: it runs along the snake
};

// Follows the head, and never goes back.
class B_S_CameraController : public Component {
public:
    float smoothTime = 0.1f;

    void FollowPlayer(Vec3 head);
    void ResetOriginalPosition(float seconds);  // back to the middle of the road

    void started() override;
    FIELDS(smoothTime)

private:
    Vec3 velocity{0};
    float originalZDistance = 0;
};

}  // namespace road_runners::blocky_snake
