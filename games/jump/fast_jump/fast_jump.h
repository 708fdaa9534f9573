#pragma once
// Fast jump: a press charges the leap, its release lets go. Whatever the piece lands on sinks, so it has to
// leap on.
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "games/jump/fast_jump/pieces.h"
#include "games/kit/held_finger.h"
#include "games/kit/kit_game.h"

namespace jump::fast_jump {

// Follows to the right alone.
class FastJumpCameraFollowTarget : public Component {
public:
    Ref<KitGame> uIManager;
    Ref<Object> TargetXFollow;
    float speed = 6;    // part of the way left, each second
    float xOffset = 0;  // so far ahead of it

    void lateFrame() override;
    FIELDS(uIManager, TargetXFollow, speed, xOffset)
};

class FastJumpUIManager : public KitGame {
public:
    Ref<Camera> cam;
    Ref<FastJumpPlayer> player;
    Ref<FastJumpObstacle> obstacleTemplate;
    Ref<Object> row;  // holds them
    std::vector<Picture> playerSpritesLst, obstacleSprites;
    float xDistanceBetweenObstacles = 2.5f;
    float minYObstaclePosition = -4, maxYObstaclePosition = 2;

    float maxPressTime = 0.2f;  // seconds; a longer one leaps no farther
    float minJumpForce = 700, maxJumpForce = 1800, multiplier = 0.36f;
    float MinXJumpForce = 185, MaxXJumpForce = 210;

    Ref<Object> perfectAnimator;  // its clip plays whenever it is shown
    Ref<Particles> drops;
    Sound buttonClick, jump, hit, gameOver, perfect;

    Vec2 jumpForce(float pressTime) const;

    void started() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, cam, player, obstacleTemplate, row, playerSpritesLst, obstacleSprites,
              xDistanceBetweenObstacles, minYObstaclePosition, maxYObstaclePosition, maxPressTime,
              minJumpForce, maxJumpForce, multiplier, MinXJumpForce, MaxXJumpForce, perfectAnimator, drops,
              buttonClick, jump, hit, gameOver, perfect)

    // To read.
    std::vector<Ref<FastJumpObstacle>> obstacles;  // those that are left, from the left
    bool inAir = false;

private:
    void createScene();
    void addObstacle(Vec2 place);
    void addObstacles(int most);
    void tidy();
    void charge();
    void release();
    void land(FastJumpObstacle& obstacle);
    void splash(Vec2 place);
    void lose();

    Ref<FastJumpObstacle> standsOn;
    double pressStartTime = 0, leaptAt = 0;
    HeldFinger finger;
    bool isPressing = false, untouched = true;
    int obstacleIndex = 0, points = 0;
};

}  // namespace jump::fast_jump
