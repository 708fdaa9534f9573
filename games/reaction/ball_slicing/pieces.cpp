/*
 * Turns strokes into cut balls, and bombs into the end of the game. The blade finds things along
 * its stroke or through its edge trigger, and both ways lead to cut(), which goes by the tag. A
 * ball falls into halves, leaves light, splatter and bits, and reports to the controller; a bomb
 * flings the balls around it away and then ends the game. What nobody cuts reaches the boundary
 * below, where balls are reported as missed. Things are switched off when they are done with, and
 * cut() passes over whatever is not shown.
 */
#include "games/reaction/ball_slicing/pieces.h"

#include "engine/draw/model.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/physics/body3d.h"
#include "engine/physics/events.h"
#include "engine/physics/search3d.h"
#include "games/kit/pops.h"
#include "games/reaction/ball_slicing/ball_slicing.h"

namespace reaction::ball_slicing {

namespace {
constexpr const char *ballTag = "Player", *bombTag = "Marked";

// The ways of the blade, by the direction of the stroke.
constexpr Vec2 cutWays[] = {{0, 1}, {1, 0}, {0.7071f, 0.7071f}, {-0.7071f, 0.7071f}};

// Of a cut
constexpr Parting parting{.speed = 9, .spin = 190, .gravity = 45, .seconds = 1.8f};
constexpr float beside = 4;       // units along the stroke at which light and splatter lie
constexpr float slashLifts = 10;  // towards the viewer
constexpr float splatChance = 0.85f;
// The splatter is mixed this far towards white.
constexpr float pale = 0.6f;     // or a ball before it would hardly be seen
constexpr float regrows = 0.6f;  // seconds, in the menu
constexpr float slashSeconds = 0.18f, burstSeconds = 1.2f;
constexpr float splatStays = 2.5f, splatFades = 1;

// Of a bomb
constexpr float push = 3, shakeSeconds = 0.5f, shakeStrength = 0.9f;
constexpr float smokeLifts = 20, smokeSeconds = 2;
}  // namespace

// ---- The blade

bool BallSlicingOSGTouchSlicer::plays() const {
    const Ref<BallSlicingGameController> game = BallSlicingGameController::GameControllerInstance;
    return !game || game->running();  // there is none in the menu
}

void BallSlicingOSGTouchSlicer::frame() {
    Blade::frame();
    edge->setOn(plays() && touched());
    untilSound -= frameTime();
    // The sound needs a stroke of some length and a pause since the last one, so a resting finger
    // stays silent and a long stroke does not rattle.
    if (!plays() || glm::length(along()) <= minimumSliceDistanceForAudio || untilSound > 0) return;
    playOnce(pick(swordSlashSounds));
    untilSound = minimumTimeBetweenSwipes;
}

// The result is an index into cutWays. The sign of x * y tells the slants apart: (150, 150) is at
// 45 degrees with a positive product and gives 2, (150, -150) is at 135 with a negative one and
// gives 3.
int BallSlicingOSGTouchSlicer::SpawnProperBallDebris() const {
    const Vec2 way = along();
    const float angle = std::abs(degrees(std::atan2(way.x, way.y)));  // 0 is up, 90 to either side
    const bool slantsRight = way.x * way.y > 0;
    if (angle < 22.5f || angle > 157.5f) return 0;
    const bool slants = (angle > 22.5f && angle < 67.5f) || (angle > 112.5f && angle < 157.5f);
    return !slants ? 1 : slantsRight ? 2 : 3;
}

// Whether it was a ball of the game.
bool BallSlicingOSGTouchSlicer::cut(Object& thing) {
    // The stroke, the edge and a neighbour's cut can all reach the same ball, and only the first
    // may count.
    if (!thing.shown()) return false;
    if (thing.tag == bombTag) thing.get<BallSlicingDestroyBomb>()->GameOverBombDestroy();
    if (thing.tag != ballTag) return false;
    BallSlicingDestroyBall& ball = *thing.get<BallSlicingDestroyBall>();
    ball.CutBall(SpawnProperBallDebris());
    return ball.inGameScene;
}

// Neighbours go through cut() and not meet(), so the cut does not spread from ball to ball. The
// tag keeps a bomb beside a ball from going off with it. Balls in the menu return false and take
// no neighbours along.
void BallSlicingOSGTouchSlicer::meet(Object& thing) {
    const Vec3 place = thing.position();
    if (!cut(thing)) return;
    for (auto& near : collidersInSphere(place, neighbours, {.layers = 1u << cuts}))
        if (near->object().tag == ballTag) cut(near->object());
}

void BallSlicingOSGTouchSlicer::overlapEnter(const Overlap& overlap) {
    if (plays()) cut(overlap.other);
}

// ---- Balls

void BallSlicingDestroyBall::CutBall(int ballDebrisNum) {
    // A menu ball that is still growing back has a tween and cannot be cut again until it is done.
    if (!object().shown() || hasTweens(object())) return;
    // The halves and the light are turned to one of the four fixed ways, while the light and the
    // splatter are shifted along the true stroke.
    const Vec2 way = cutWays[ballDebrisNum];
    const Vec2 stroke = normalized(BallSlicingOSGTouchSlicer::currentSlicer->along());
    const Vec3 place = object().position();
    Parting flight = parting;
    if (auto body = get<Body3D>()) flight.drift = flat(body->velocity) * 0.5f;
    for (Ref<Half>& half : cutOpen(object(), {.along = way, .inside = inside}, core)) half->fly(flight);

    Ref<Object> light = copy(*slash);
    light->setPosition(place + deep(stroke * beside) - Vec3(0, 0, slashLifts));
    light->setAngles({0, 0, signedAngle({1, 0}, way)});
    scaleTo(*light, Vec3(1, 0, 1), slashSeconds).ease(Ease::InQuad).thenDestroy();

    PlayBallDestroyParticle(stroke);
    playOnce(pick(splatSounds));
    // A menu ball has to leave here, as there is no controller to report to. It stays on and grows
    // back.
    if (!inGameScene) {
        growIn(object(), 0.1f, regrows);
        return;
    }
    BallSlicingGameController::GameControllerInstance->ballCut();
    object().setOn(false);
}

void BallSlicingDestroyBall::PlayBallDestroyParticle(Vec2 slicerDirection) {
    const Vec3 place = object().position();
    const Color clay = get<Model>()->material->color;
    if (randomChance(splatChance)) {
        Ref<Object> splat = copy(pick(splatters));
        // A reference to the shared value, so the step below lasts for the whole game: the first
        // splatter lies at 55, the next at 54.99, a little nearer to the viewer.
        float& depth = BallSlicingGameController::splatterQuadSpawnDistance;
        splat->setPosition(place + deep(slicerDirection * beside, depth));
        splat->setAngles({0, 0, signedAngle({0, 1}, slicerDirection)});
        depth -= 0.01f;  // each lies on the one before
        Sprite& picture = *splat->get<Sprite>();
        picture.color = mix(clay, Color::white, pale);
        change(picture, picture.color.a, 0, splatFades).delay(splatStays).thenDestroy();
    }
    Ref<Object> bits = copy(*burst);
    bits->get<Particles>()->setColor(clay);
    bits->setPosition(place - Vec3(0, 0, 3));
    destroyAfter(bits, burstSeconds);
}

// ---- Bombs

void BallSlicingDestroyBomb::GameOverBombDestroy() {
    const Vec3 place = object().position();
    // Switched off at once, so that the same stroke cannot set it off twice.
    object().setOn(false);
    playOnce(bang);
    Ref<Object> bits = copy(*gameOverBombGibs), smoke = copy(*gameOverBombParticleEffect);
    bits->setPosition(place);
    smoke->setPosition(place - Vec3(0, 0, smokeLifts));
    destroyAfter(bits, smokeSeconds);
    destroyAfter(smoke, smokeSeconds);
    shake(mainCamera()->object(), shakeSeconds, {shakeStrength, shakeStrength, 0}, 20);
    ExplosionBlastForce();
    BallSlicingGameController::GameControllerInstance->TakeBallAndEndGame();
}

void BallSlicingDestroyBomb::ExplosionBlastForce() {
    const Vec3 place = object().position();
    for (auto& near : collidersInSphere(place, blast)) {
        Ref<Body3D> body = near->object().get<Body3D>();
        if (near->object().tag != ballTag || !body) continue;
        // A ball 12 units to the right gets an impulse of 36 to the right, straight away from the
        // bomb.
        body->addImpulse((near->object().position() - place) * push);
        body->addTurnImpulse(randomInBall());
    }
}

void BallSlicingDojoBoundaryController::overlapEnter(const Overlap& overlap) {
    Object& thing = overlap.other;
    // The place is passed on while the ball is still there, for the mark of the loss. A bomb that
    // falls in costs nothing.
    if (thing.tag == ballTag) BallSlicingGameController::GameControllerInstance->ballMissed(thing.position());
    if (thing.tag == ballTag || thing.tag == bombTag) thing.setOn(false);
}

}  // namespace reaction::ball_slicing
