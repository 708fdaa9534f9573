/*
 * Moves the balls and turns a finger's pull into a volley. While `ready` is set, frame() shows the
 * aim through Fire() and passes a release to EndFiring(), which clears `ready` and has launch()
 * send the balls off one by one. Each ball then steers itself in physicsStep() until it meets the
 * bottom wall and reports through HitFloor. OnBallHitWall() counts these reports, and the last one
 * raises TurnEnded; the game answers in time with StartTurn().
 */
#include "games/reaction/balls_and_bricks/balls_player.h"

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "engine/physics/body.h"
#include "engine/physics/search.h"
#include "engine/world/tween.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/name_has.h"
#include "games/kit/pops.h"
#include "games/reaction/balls_and_bricks/balls_cell.h"

namespace reaction::balls_and_bricks {

namespace {
constexpr uint32_t wallsAndBricks = 1 << 0 | 1 << 9;  // layers
constexpr float looksAhead = 1.2f;                    // steps

constexpr float shortestPull = 0.4f;
constexpr float dotsTogether = 0.1f;  // of the pull lies between two of them
constexpr float faintDot = 0.3f;
constexpr float batGives = 0.12f, batGivesMost = 0.3f;  // units for each one of the pull
constexpr float rollSeconds = 0.2f;
}  // namespace

// ---- A ball

void BallsBall::created() {
    Renderer->picture = pick(Skins);
    Renderer->color = behindGlasses() ? randomEyeColor() : Color{randomFloat(), randomFloat(), randomFloat()};
}

void BallsBall::fly(Vec2 from, Vec2 newDirection, float newSpeed) {
    // The roll back to the bat could still be under way, and would move the ball and then hide it.
    endTweens(object());
    object().setPosition(from);
    object().setOn(true);
    // Has to be set before head(), which makes the body's velocity from it.
    speed = newSpeed;
    timer = 0;
    head(newDirection);
}

void BallsBall::head(Vec2 newDirection) {
    direction = newDirection;
    get<Body>()->velocity = direction * speed;
}

void BallsBall::physicsStep() {
    if (!flies()) return;
    timer += frameTime();
    // Looks a little further than one step: at speed 10 and a step of 0.02 s that is 0.24 units
    // instead of 0.2, so the ball turns before it is in the wall.
    const auto hit = castRay(flat(object().position()), direction, speed * frameTime() * looksAhead,
                             {.layers = wallsAndBricks});
    if (!hit) return;
    if (nameHas(hit->object(), "BottomWall")) {
        // Stops the ball before HitFloor is raised: the handler may end the turn, and flies() has
        // to be false by then.
        speed = 0;
        head(Vec2(0));
        return HitFloor(*this);
    }
    if (Ref<BallsCell> brick = hit->object().get<BallsCell>()) {
        brick->BallHit();
        playOnce(hitBrick);
        foundSomething();
    }
    Vec2 nudge(0);
    if (timer >= timeToConsiderBeingStuck) {
        nudge = baseOffsetDirection;
        timer = 0;
    }
    // A zero normal means that the cast began within a collider. Reflecting on it would leave the
    // direction as it is, so the ball turns back the way it came.
    const bool inside = same(hit->normal, Vec2(0));
    head((inside ? -direction : glm::reflect(direction, hit->normal)) + nudge);
}

// ---- The bat

void BallsPlayer::SetUpTrajectoryDots() {
    for (int i = 0; i < numberOfDots; i++) {
        Ref<Object> dot = copy(*dotTemplate);
        // The tenth dot has 0.55 of the first one's size; a 21st would have none left.
        dot->setLocalScale(dot->localScale() * BallScale * (1 - 0.05f * float(i)));
        dot->setOn(false);
        trajectoryDots.push_back(dot->get<Sprite>());
    }
}

void BallsPlayer::SetUpBalls() {
    balls.clear();
    AddBall();
}

void BallsPlayer::AddBall() {
    Ref<BallsBall> ball = copy(ballTemplate, object().position());
    ball->object().setLocalScale(ball->object().localScale() * BallScale);
    ball->object().setOn(false);
    ball->HitFloor.add(*this, [this](BallsBall& back) { OnBallHitWall(back); });
    balls.push_back(ball);
}

void BallsPlayer::StartTurn() {
    ready = true;
    // Behind glasses the bat stayed hidden when the first ball came back; otherwise it is there
    // already.
    if (!spriteRenderer->on()) showBat();
    nRemainingBalls->object().setOn(true);
    SetNRemainingBalls(ballCount());
}

void BallsPlayer::showBat() {
    spriteRenderer->setOn(true);
    growIn(*spriteRenderer, 0.3f, 0.3f);
}

void BallsPlayer::SetNRemainingBalls(int count) { nRemainingBalls->text = "x" + toText(count); }

void BallsPlayer::frame() {
    const Press pointer = finger.read();
    // Presses are followed even while balls fly, so a finger that is already down when the turn
    // starts aims at once.
    if (pointer.down) startPosition = pointerInWorld();
    if (!startPosition) return;
    // Taken before the start is forgotten below, because a release still needs the pull.
    const Vec2 movement = *startPosition - pointerInWorld();
    if (!pointer.held) startPosition.reset();
    if (!ready) return;
    if (startPosition) return Fire(movement);
    relax();
    if (pointer.up) EndFiring(movement);
}

bool BallsPlayer::canFire(Vec2 movement) const {
    const float flattest = 90 - offsetRotation;
    // The limit is 80 degrees by default; the small margin takes up rounding.
    return glm::length(movement) >= shortestPull &&
           std::abs(signedAngle({0, 1}, movement)) <= flattest + 0.001f;
}

void BallsPlayer::Fire(Vec2 movement) {
    const float length = glm::length(movement);
    if (length < 1e-5f) return relax();
    const bool fires = canFire(movement);
    for (size_t i = 0; i < trajectoryDots.size(); i++) {
        Sprite& dot = *trajectoryDots[i];
        dot.object().setOn(true);
        // Ten dots end exactly at the length of the pull, at 0.1 to 1.0 of it.
        dot.object().setPosition(flat(object().position()) + movement * dotsTogether * float(i + 1));
        dot.color.a = fires ? 1 : faintDot;
    }
    if (!fires) return;
    spriteRenderer->setLocalAngles({0, 0, signedAngle({0, 1}, movement)});
    // A pull of 2 gives 0.24 units; from 2.5 on it stays at 0.3.
    const float gives = std::min(length * batGives, batGivesMost);
    spriteRenderer->setLocalPosition(deep(-movement / length * gives));
}

void BallsPlayer::relax() {
    for (auto& dot : trajectoryDots) dot->object().setOn(false);
    spriteRenderer->setLocalAngles(Vec3(0));
    spriteRenderer->setLocalPosition(Vec3(0));
}

void BallsPlayer::EndFiring(Vec2 movement) {
    if (glm::length(movement) < shortestPull) return;
    if (!canFire(movement)) {
        playOnce(refuses);
        shakeTurn(*spriteRenderer, 0.4f, {0, 0, 20});
        return;
    }
    ready = false;
    stopedBallsCount = 0;
    scaleTo(*spriteRenderer, 0, 0.2f).alone().thenHide();
    launch(normalized(movement));
}

Routine BallsPlayer::launch(Vec2 direction) {
    // The first ball back moves the bat, perhaps while others still wait to leave, and the whole
    // volley must start from one place.
    const Vec2 from = flat(object().position());
    const std::vector<Ref<BallsBall>> volley = balls;
    for (size_t i = 0; i < volley.size(); i++) {
        volley[i]->fly(from, direction, Speed);
        playOnce(shoots);
        SetNRemainingBalls(int(volley.size() - 1 - i));
        co_await seconds(SpawnFrequency);
    }
    co_await seconds(2 * SpawnFrequency);
    // The next turn may have begun meanwhile and needs its number shown.
    if (!ready) nRemainingBalls->object().setOn(false);
}

// The next volley starts where the first ball came back.
void BallsPlayer::OnBallHitWall(BallsBall& ball) {
    if (stopedBallsCount == 0) {
        // With `farthest` at 4, a ball that lands at 4.2 puts the bat at 4, clear of the wall.
        const float x = std::clamp(ball.object().position().x, -farthest, farthest);
        object().setPosition(Vec2(x, object().position().y));
        // It stands there for both eyes, and the ball flew for one.
        if (!behindGlasses()) showBat();
    }
    moveTo(ball.object(), flat(object().position()), rollSeconds).thenHide();
    stopedBallsCount++;
    // Balls not yet sent off are in ballCount() too, so the turn cannot end before they have flown
    // and come back.
    if (stopedBallsCount == ballCount()) TurnEnded();
}

}  // namespace reaction::balls_and_bricks
