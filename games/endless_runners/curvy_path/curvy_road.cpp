/*
 * Lays an endless road out of a fixed number of pieces and puts balls, slopes, coins and scenery
 * on it. started() fills the pools and lays the first pieces, and frame() moves each piece that
 * has fallen behind the camera to the far end while the game is played. play() starts two
 * routines: one bends the scene slowly, the other raises isCreateBall from time to time. The next
 * piece laid spends that flag and gets what the course has ready in coming. Signs for points and
 * coins rise from the ball.
 */
#include "games/endless_runners/curvy_path/curvy_road.h"

#include "engine/base/random.h"
#include "engine/draw/daylight.h"
#include "games/endless_runners/curvy_path/curvy_ball.h"
#include "games/kit/random_place.h"

namespace endless_runners::curvy_path {

namespace {
constexpr float startZ = -75;    // the road reaches back behind the camera
constexpr float tilt = -44.13f;  // of what lies on the road
constexpr float ballHeight = 6, slopeHeight = 2.5f;
constexpr float ballAhead = 10, coinAhead = 150;  // on a piece of the road
constexpr float swingPart = 0.66f;                // of the road's width

// The widest offset of 1000 gives a bend of 0.0006 to the side and 0.00015 upwards.
const Vec2 bendFactor(6e-7f, 1.5e-7f);  // of the offsets; a higher crest would hide what comes
constexpr float widestOffset = 1000, bendTime = 20, bendAfter = 0.1f;

constexpr float openSky = 180;    // the start has scenery of its own
constexpr float farthest = 1.4f;  // times as far aside as its template, at most

constexpr float popUpTime = 1.5f, popUpRise = 5;
}  // namespace

void CurvyPath_PlayerController::started() {
    auto fill = [&](std::vector<Pool>& pools, const std::vector<Ref<Model>>& templates) {
        for (size_t i = 0; i < templates.size(); i++) {
            // Index i holds colour i + 1, which is why the spawning methods subtract 1 from a
            // colour.
            templates[i]->own().color = game->colorOf(int(i) + 1);
            pools.emplace_back(Ref<Object>(templates[i]->object()));
        }
    };
    fill(ballPools, balls);
    fill(slopePools, ChangeTag);
    for (auto& thing : scenery) sceneryPools.emplace_back(thing);
    coins = Pool(coin);

    // Drawn before anything can spawn, since spawn() uses what is in coming first and draws its
    // successor afterwards.
    coming = course.next();
    nextPlane = startZ;
    // Lays limitPlane + 1 pieces. The flag is still down, so these first ones carry no balls.
    for (int i = 0; i <= game->limitPlane; i++) {
        planes.push_back(copy(plane, Ref<Object>()));
        ReUsePlane(*planes.back());
    }
    bend();
}

void CurvyPath_PlayerController::play() {
    playerBall->roll();
    game->round.add(allowBalls());
    game->round.add(Curved());
}

void CurvyPath_PlayerController::Die() { PlayerDied(); }

// ---- The road

void CurvyPath_PlayerController::frame() {
    if (!game->playing()) return;
    const float limit = mainCamera()->object().position().z;
    // The position is the middle of a piece, so half its length must be behind the camera too. It
    // is a loop because a slow frame may leave several pieces behind.
    while (planes.front()->object().position().z + game->lenght / 2 < limit) {
        // Pushed before it is popped, so that the reference is held throughout and the nearest
        // piece stays in front.
        planes.push_back(planes.front());
        planes.pop_front();
        // Comes before the piece is laid anew, so that what was passed is switched off before new
        // things are taken from the pools.
        takeBack(limit);
        ReUsePlane(*planes.back());
    }
}

void CurvyPath_PlayerController::ReUsePlane(Model& piece) {
    const Vec3 place{0, 0, nextPlane};
    nextPlane += game->lenght;
    piece.object().setPosition(place);
    // The colour alternates with each laying and does not belong to the piece. With an odd number
    // of pieces a fixed colour would put two alike side by side.
    piece.own().color = color ? game->planeFirstColor : game->planeSecondColor;
    color = !color;
    if (place.z > openSky) createScenery(place.z);
    // Lowers the flag as it reads it, so one raising gives one spawn, however many pieces are laid
    // in a frame.
    if (std::exchange(isCreateBall, false)) spawn(place);
}

void CurvyPath_PlayerController::takeBack(float limit) {
    for (auto* pools : {&ballPools, &slopePools, &sceneryPools})
        for (Pool& pool : *pools)
            for (auto& thing : pool.inUse())
                if (thing->position().z < limit) thing->setOn(false);
    for (auto& thing : coins.inUse())
        if (thing->position().z < limit) thing->setOn(false);
}

void CurvyPath_PlayerController::bend() { sceneLight().bend = offsetShader * bendFactor; }

Routine CurvyPath_PlayerController::Curved() {
    for (;;) {
        co_await seconds(bendAfter);
        // Starts from the present bend, so nothing jumps between two legs. After 10 of the 20
        // seconds it is halfway; the target itself is not quite reached, as time stays below
        // bendTime.
        const Vec2 from = offsetShader, to = randomWithin(Vec2(widestOffset));
        for (float time = 0; time < bendTime; time += frameTime()) {
            offsetShader = mix(from, to, time / bendTime);
            bend();
            co_await nextFrame();
        }
    }
}

// ---- What lies on it

Routine CurvyPath_PlayerController::allowBalls() {
    for (;;) {
        // Only a flag, so that things appear on a piece just laid at the far end and not in view.
        // Raising it twice before a piece is laid still gives one spawn.
        isCreateBall = true;
        co_await seconds(game->timeCreateBall);
    }
}

void CurvyPath_PlayerController::spawn(Vec3 place) {
    using Kind = Spawn::Kind;
    if (coming.kind == Kind::row) CreateBall(place);
    else if (coming.kind == Kind::moveBall) CreateMoveBall(place);
    else CreateSlope(place);
    coming = course.next();
}

void CurvyPath_PlayerController::CreateBall(Vec3 place) {
    // The middle comes first, then right and left, so colors[0] is the middle lane.
    constexpr std::array lanes{0.0f, 1.0f, -1.0f};
    for (size_t i = 0; i < lanes.size(); i++)
        ballPools[coming.colors[i] - 1].take(place + Vec3(lanes[i] * game->spacing, ballHeight, ballAhead),
                                             turnAbout({1, 0, 0}, tilt));
    // The coin lies 140 units behind its row, as the balls are 10 ahead of the piece's middle and
    // the coin 150.
    if (coming.coin) coins.take(place + Vec3(float(*coming.coin) * game->spacing, ballHeight, coinAhead));
}

void CurvyPath_PlayerController::CreateMoveBall(Vec3 place) {
    const float side = float(coming.lane);
    Ref<Object> ball = ballPools[coming.colors[0] - 1].take(
        place + Vec3(side * game->spacing, ballHeight, ballAhead), turnAbout({1, 0, 0}, tilt));
    // Swings towards the other side: from lane 1 with a width of 50 it goes 33 units to the left
    // and back.
    ball->get<CurvyPath_BallController>()->swing(-side * swingPart * game->width);
}

void CurvyPath_PlayerController::CreateSlope(Vec3 place) {
    slopePools[coming.colors[0] - 1].take(place + Vec3(0, slopeHeight, 0), turnAbout({1, 0, 0}, tilt));
}

// On the left and the right in turn.
void CurvyPath_PlayerController::createScenery(float z) {
    Ref<Object> thing = pick(sceneryPools).take();
    const Vec3 place = thing->position();
    // Stretches only the distance from the middle: an x of 40 ends between 40 and 56, times the
    // side whose turn it is.
    thing->setPosition({place.x * randomFloat(1, farthest) * float(scenerySide), place.y, z});
    scenerySide = -scenerySide;
}

// ---- Signs

void CurvyPath_PlayerController::AddScore(int score) { popUp(addScore, "+" + std::to_string(score)); }
void CurvyPath_PlayerController::AddCoin() { popUp(addCoin, addCoin->text); }

// They go along with the ball.
void CurvyPath_PlayerController::popUp(const Ref<WorldText>& source, const std::string& text) {
    Ref<WorldText> sign = copy(source, playerBall->look);
    sign->text = text;
    // The sign is destroyed when its rise ends, which is also when both fades end. With InQuad it
    // has lost only a quarter of its colour at half time.
    moveBy(sign->object(), {0, popUpRise, 0}, popUpTime).thenDestroy();
    change(*sign, sign->color, sign->color.withAlpha(0), popUpTime).ease(Ease::InQuad);
    change(*sign, sign->outlineColor, sign->outlineColor.withAlpha(0), popUpTime).ease(Ease::InQuad);
}

}  // namespace endless_runners::curvy_path
