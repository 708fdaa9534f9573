#pragma once
// The bat at the table's end: a finger pulls it back like a slingshot, and it sends off one ball after the
// other.
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/media/sound.h"
#include "engine/world/signal.h"
#include "games/kit/held_finger.h"

namespace reaction::balls_and_bricks {

// Flies straight on, and off whatever it hits.
class BallsBall : public Component {
public:
    Ref<Sprite> Renderer;
    std::vector<Picture> Skins;
    Sound hitBrick;
    float timeToConsiderBeingStuck = 15;  // seconds without a brick or a ring
    Vec2 baseOffsetDirection{0, -0.1f};   // then the next wall pushes it so
    Signal<BallsBall&> HitFloor;

    void fly(Vec2 from, Vec2 direction, float speed);
    bool flies() const { return speed > 0; }
    void foundSomething() { timer = 0; }

    void created() override;
    void physicsStep() override;
    FIELDS(Renderer, Skins, hitBrick, timeToConsiderBeingStuck, baseOffsetDirection)

private:
    void head(Vec2 newDirection);

    Vec2 direction{0};
    float speed = 0, timer = 0;
};

class BallsPlayer : public Component {
public:
    Ref<BallsBall> ballTemplate;
    Ref<Object> dotTemplate;
    Ref<Object> spriteRenderer;      // the bat
    Ref<WorldText> nRemainingBalls;  // still to be sent off
    float offsetRotation = 10;       // degrees: no shot is flatter
    int numberOfDots = 10;
    Sound shoots, refuses;
    Signal<> TurnEnded;  // all balls are back

    // Told by the game.
    float Speed = 0, SpawnFrequency = 0, BallScale = 1;
    float farthest = 0;  // from the middle

    void SetUpTrajectoryDots();
    void SetUpBalls();
    void AddBall();
    void StartTurn();
    int ballCount() const { return int(balls.size()); }

    bool waitsForAim() const { return ready && !startPosition; }

    void frame() override;
    FIELDS(ballTemplate, dotTemplate, spriteRenderer, nRemainingBalls, offsetRotation, numberOfDots, shoots,
           refuses)

private:
    // `movement` leads from the finger back to where it came down.
    bool canFire(Vec2 movement) const;
    void Fire(Vec2 movement);  // only shows where to
    void relax();              // shows nothing any more
    void EndFiring(Vec2 movement);
    Routine launch(Vec2 direction);
    void OnBallHitWall(BallsBall& ball);
    void SetNRemainingBalls(int count);
    void showBat();

    std::vector<Ref<BallsBall>> balls;
    std::vector<Ref<Sprite>> trajectoryDots;
    int stopedBallsCount = 0;
    bool ready = false;
    HeldFinger finger;
    std::optional<Vec2> startPosition;  // of the finger, in the world
};

}  // namespace reaction::balls_and_bricks
