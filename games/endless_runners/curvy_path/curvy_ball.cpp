/*
 * Rolls the player's ball forward, turns finger travel into sideways force and settles what
 * happens at each thing it meets. frame gathers travel in swiped, physicsStep spends it and sets
 * the speed, and lateFrame moves only what is seen. Three flags open in turn: isCollision at the
 * first landing, start half a second later, and collision whenever no hop is under way. A ball of
 * another colour isn't fatal at once but waits in wrongBall for the next physics step.
 */
#include "games/endless_runners/curvy_path/curvy_ball.h"

#include "engine/device/input.h"
#include "engine/physics/body3d.h"
#include "engine/world/step_clock.h"
#include "games/endless_runners/curvy_path/curvy_road.h"
#include "games/kit/name_has.h"

namespace endless_runners::curvy_path {

namespace {
const std::string changeTo = "ChangeTo";  // begins the tags of slopes

constexpr float stepTime = 0.02f;
constexpr float steerAfter = 0.5f;   // seconds on the road
constexpr float longestSwipe = 150;  // pixels in the time of a step
constexpr float narrowerRight = 5;   // the way to the right edge
constexpr float glideTime = 0.03f;   // fingers move by jerks, and what is seen of it doesn't

constexpr float spin = 3;  // degrees for each unit ahead
constexpr float hopHeight = 15, hopLength = 50;

constexpr int scoreOfBall = 1, scoreOfMoveBall = 4;

constexpr float seenAside = 0.5f;  // the camera goes so far aside with the ball
}  // namespace

void CurvyPath_PlayerBallController::started() { dress(*RunnerCharacters::any->current()); }

void CurvyPath_PlayerBallController::dress(const RunnerCharacter& character) {
    Ref<Model> look = character.get<Model>();
    body->mesh = look->mesh;
    body->material = look->material.copy();
    // Comes after the new material, which would otherwise cover the ball's colour with the
    // character's own.
    showColor(object().tag);
}

void CurvyPath_PlayerBallController::showColor(const std::string& name) {
    object().tag = name;
    // The last character of the tag is the colour's number, so a tag that ends in 2 gives color2.
    // The tag must not be empty.
    const Color color = game->colorOf(name.back() - '0');
    body->own().color = trail->color = color;
    trail->endColor = color.withAlpha(0);
}

void CurvyPath_PlayerBallController::roll() {
    // With gravity the ball comes down to the road, where contactEnter sets it rolling.
    get<Body3D>()->gravity = 1;
    trail->object().setOn(true);
}

void CurvyPath_PlayerBallController::frame() {
    if (isCollision && game->playing()) body->object().rotate({velocity * spin * frameTime(), 0, 0});
    const Press press = finger.read();
    // Kept up to date even while swipes don't count, so the first one that does starts from a
    // fresh place.
    const float x = input.pointer.position.x, before = std::exchange(fingerX, x);
    // The frame of the touch itself is left out, since its difference would be the jump from where
    // the last finger was. The frame of the release still counts.
    if (start && !press.down && (press.held || press.up)) swiped += x - before;
}

void CurvyPath_PlayerBallController::lateFrame() {
    const Vec3 place = object().position();
    const float x = smoothTowards(look->position().x, place.x, glide, glideTime, frameTime());
    // Fills in the way since the last physics step: at a speed of 200, 0.01 seconds after it, the
    // ball is shown 2 units further on.
    look->setPosition({x, place.y, place.z + get<Body3D>()->velocity.z * sinceStep()});
}

void CurvyPath_PlayerBallController::physicsStep() {
    if (!game->playing()) {
        get<Body3D>()->velocity = Vec3(0);
        return;
    }
    // Where two balls are met at once, that of the own colour counts first.
    if (wrongBall && wrongBall->position().z != coordinatesScore) return die();
    wrongBall = {};
    if (!isCollision) return;
    // Clears the sideways speed at each step, so a swipe moves the ball only as long as the finger
    // travels.
    get<Body3D>()->velocity = {0, 0, velocity};
    processSwipe(std::exchange(swiped, 0));
    keepOnRoad();
}

// ---- Steering

float CurvyPath_PlayerBallController::leftEdge() const { return -game->width / 2; }
// A width of 50 lets the ball go from -25 to 20.
float CurvyPath_PlayerBallController::rightEdge() const { return game->width / 2 - narrowerRight; }

void CurvyPath_PlayerBallController::processSwipe(float travel) {
    const float x = object().position().x;
    if (travel > 0 ? x >= rightEdge() : x <= leftEdge()) return;
    // The limit grows with long frames, in which more travel gathers: 0.04 seconds allow 300
    // pixels, while 0.02 or less allow 150.
    const float longest = longestSwipe * std::max(frameTime() / stepTime, 1.0f);
    travel = std::clamp(travel, -longest, longest);
    get<Body3D>()->addForce({travel * game->swipeForce, 0, 0});
}

void CurvyPath_PlayerBallController::keepOnRoad() {
    const Vec3 place = object().position();
    const float x = std::clamp(place.x, leftEdge(), rightEdge());
    if (x != place.x) object().setPosition({x, place.y, place.z});
}

// ---- What it meets

void CurvyPath_PlayerBallController::contactEnter(const Contact& hit) {
    // Only the first landing counts, because isCollision stays set from then on.
    if (isCollision || !game->playing() || !nameHas(hit.other, "Plane")) return;
    isCollision = true;
    velocity = game->speed;
    game->round.add(after(steerAfter, [this] { start = true; }));
}

void CurvyPath_PlayerBallController::overlapEnter(const Overlap& hit) {
    if (!game->playing() || !hit.other.on()) return;
    // Its own colour is tested first, and whatever is neither that, a coin nor a slope counts as a
    // wrong ball.
    if (hit.other.tag == object().tag) pass(hit.other);
    else if (auto coin = hit.other.get<CurvyPath_CoinController>()) {
        coin->collect();
        game->playerController->AddCoin();
    } else if (hit.other.tag.starts_with(changeTo)) changeColor(hit.other);
    else wrongBall = hit.other;
}

void CurvyPath_PlayerBallController::pass(Object& ball) {
    const int score = ball.get<CurvyPath_BallController>()->move ? scoreOfMoveBall : scoreOfBall;
    curvyPath().score += score;
    coordinatesScore = ball.position().z;
    auto& sounds = *CurvyPath_SoundManager::Instance;
    sounds.PlaySound(sounds.score);
    play(*collisionEffect);
    scatterWool(ball.position());
    game->playerController->AddScore(score);
    ball.setOn(false);
}

void CurvyPath_PlayerBallController::changeColor(const Object& slope) {
    if (!collision) return;
    // Closed until FixPosition ends, so that one slope can't change the colour and raise the speed
    // twice.
    collision = false;
    // What follows the prefix becomes the ball's new tag, and from now on balls with that tag
    // score.
    showColor(slope.tag.substr(changeTo.size()));
    // With the usual ratio 200 becomes 210, then 220.5. The ball itself rolls at the new speed
    // only after the hop, when FixPosition copies it to velocity.
    game->speed =
        game->speed < game->limitSpeed ? game->speed * (1 + game->increaseSpeedRatio) : game->limitSpeed;
    auto& sounds = *CurvyPath_SoundManager::Instance;
    sounds.PlaySound(sounds.jump);
    play(*collisionEffect);
    game->round.add(FixPosition());
}

Routine CurvyPath_PlayerBallController::FixPosition() {
    // A faster ball hops for a shorter time, so the hop covers about the same stretch of road: 50
    // units at 210 take about 0.24 seconds.
    const float hopTime = hopLength / game->speed;
    const KeyCurve curve{{{0, 0}, {0.5f, hopHeight}, {1, 0}}};
    for (float time = 0; time < hopTime; time += frameTime()) {
        // Only the body rises. The object that physicsStep moves stays on the road.
        body->object().setLocalPosition({0, curve.at(time / hopTime), 0});
        co_await nextFrame();
    }
    body->object().setLocalPosition(Vec3(0));
    collision = true;
    velocity = game->speed;
}

void CurvyPath_PlayerBallController::die() {
    body->object().setOn(false);
    trail->object().setOn(false);
    scatterWool(object().position());
    camera->Shake();
    game->playerController->Die();
}

void CurvyPath_PlayerBallController::scatterWool(Vec3 place) {
    scoreEffect->object().setPosition(place);
    play(*scoreEffect);
}

void CurvyPath_PlayerBallController::play(Particles& effect) {
    // Taken at the moment of playing, so after a slope the effect already has the new colour.
    effect.setColor(body->material->color);
    effect.play();
}

// ---- The camera

Vec3 CurvyPath_CameraController::goal() const {
    Vec3 goal = RunnerCamera::goal();
    // A goal 20 units aside becomes 10.
    goal.x *= seenAside;
    return goal;
}

}  // namespace endless_runners::curvy_path
