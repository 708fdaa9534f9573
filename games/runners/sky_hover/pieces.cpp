/*
 * Places things and coins on a piece of land around the free way, and then moves them. layOut()
 * reads the piece's position and the way, so the piece must already stand in its place and the way
 * be drawn past its end. lay() gives the things their places; enabled() then draws sizes and
 * speeds and starts the routines. Because lay() doesn't know the size yet, it reckons with the
 * largest scale.
 */
#include "games/runners/sky_hover/pieces.h"

#include "engine/draw/model.h"
#include "games/kit/random_place.h"
#include "games/runners/sky_hover/craft.h"
#include "games/runners/sky_hover/sky_hover.h"

namespace runners::sky_hover {

namespace {
constexpr float border = 100;               // nothing stands farther from the middle
constexpr float close = 8, scattered = 60;  // from the free way at most
constexpr float slack = 6;                  // ahead of a thing and behind it

constexpr float coinsFrom = 170, coinGap = 13;  // before, the craft can't take any yet

constexpr float around = 1.2f;  // a pyramid needs more room when it turns

using Things = std::vector<Ref<Object>>;

// Measured without the object's own scale, so a thorn that is still scaled to nothing gets its
// full room.
float widthOf(const Ref<Object>& thing) { return thing->getBelow<Model>(true)->localBounds().size().x; }

// One after the other, and alternately close to the free way and somewhere. `reach` is how far a thing gets
// from its middle, in its own widths.
void putBeside(const Things& things, const FreeWay& way, float reach) {
    // The list must not be empty, and its things must be direct children of the piece.
    const Object& piece = *things.front()->parent();
    const float length = piece.get<Model>()->localBounds().size().z;
    float side = eitherWay();
    for (size_t i = 0; i < things.size(); i++) {
        // Each thing gets its own slice of the length and keeps off the slice's ends. With 4
        // things on a length of 100, the first lands 45 to 30 before the middle.
        const float z = piece.position().z +
                        length * ((float(i) + randomFloat(0.2f, 0.8f)) / float(things.size()) - 0.5f);
        const float room = widthOf(things[i]) * reach;
        const float away = randomFloat(0, i % 2 == 0 ? close : scattered);
        // The edge is taken over the thing's whole depth, not just at its middle, since the way
        // may bend towards it. It is a lambda so that it can be asked again after `side` changes.
        auto place = [&] { return way.edge(z, side, room + slack) + side * (room + away); };
        // Too far out on this side, so it goes to the other: an edge at 90 with 5 of room and 20
        // away would be 115.
        if (std::abs(place()) > border) side = -side;
        things[i]->setPosition({place(), things[i]->position().y, z});
        // Changes only after the close ones, so these take turns: 0 on one side, 1 and 2 on the
        // other, 3 and 4 on the first again, unless the border forced a swap.
        if (i % 2 == 0) side = -side;
    }
}

void resize(const Things& things, float least, float most) {
    for (auto& thing : things) thing->setLocalScale(randomFloat(least, most));
}

std::vector<float> spins(size_t count, float slowest, float fastest) {
    std::vector<float> speeds(count);
    for (float& speed : speeds) speed = randomFloat(slowest, fastest) * eitherWay();
    return speeds;
}
}  // namespace

void layOut(Object& piece, const FreeWay& way) {
    for (auto& controller : piece.getAll<SkyHoverPathController>()) controller->lay(way);
    Things coins;
    for (auto& child : piece.children())
        if (child->get<SkyHoverCoinController>()) coins.push_back(child);
    // Centres the row on the piece: 5 coins begin 26 before its middle and end 26 after it.
    const float start = piece.position().z - coinGap * float(coins.size() - 1) / 2;
    for (size_t i = 0; i < coins.size(); i++) {
        const float z = start + coinGap * float(i);
        coins[i]->setPosition({way.at(z), coins[i]->position().y, z});
        // The first coin decides for the whole row, so a row is never shown in part. Setting it
        // each time also brings back coins that were switched off.
        coins[i]->setOn(start > coinsFrom);
    }
}

// ---- What stands still

void SkyHoverStaticRocksPathController::lay(const FreeWay& way) {
    putBeside(scallingRocks, way, maxScaleX / 2);
}
void SkyHoverStaticRocksPathController::enabled() {
    for (auto& rock : scallingRocks) {
        const float x = randomFloat(minScaleX, maxScaleX), y = randomFloat(minScaleY, maxScaleY);
        rock->setLocalScale({x, y, randomFloat(minScaleZ, maxScaleZ)});
    }
}

void SkyHoverStaticPinesPathController::lay(const FreeWay& way) {
    putBeside(scallingPines, way, maxPineScale / 2);
}
void SkyHoverStaticPinesPathController::enabled() {
    resize(scallingPines, minPineScale, maxPineScale);
    for (auto& pine : scallingPines) pine->setAngles({0, float(randomInt(0, 360)), 0});
}

// ---- What turns

void SkyHoverRotatingPyramidsPathController::lay(const FreeWay& way) {
    putBeside(pyramids, way, maxScale / 2 * around);
}
void SkyHoverRotatingPyramidsPathController::enabled() {
    resize(pyramids, minScale, maxScale);
    // One speed for each pyramid, in the same order, since frame() looks them up by index.
    speeds = spins(pyramids.size(), minRotatingSpeed, maxRotatingSpeed);
}
void SkyHoverRotatingPyramidsPathController::frame() {
    for (size_t i = 0; i < pyramids.size(); i++) pyramids[i]->rotate({0, speeds[i] * frameTime(), 0});
}

void SkyHoverSpindlesPathController::lay(const FreeWay& way) { putBeside(spindles, way, maxScale / 2); }
void SkyHoverSpindlesPathController::enabled() {
    resize(spindles, minScale, maxScale);
    speeds = spins(spindles.size(), minRotatingSpeed, maxRotatingSpeed);
}
void SkyHoverSpindlesPathController::frame() {
    for (size_t i = 0; i < spindles.size(); i++)
        spindles[i]->child(0).rotate({0, 0, speeds[i] * frameTime()});
}

// ---- What slides

void SkyHoverMovingWallsPathController::lay(const FreeWay& way) {
    const Object& piece = object();
    const float length = piece.get<Model>()->localBounds().size().z;
    // The pair stands on the side where its midpoint lies, and the limit nearer to the middle of
    // the land is the one that moves.
    const float side = leftWall->position().x + rightWall->position().x > 0 ? 1 : -1;
    Object& inner = side > 0 ? *leftWall : *rightWall;
    // Half the length plus slack covers the whole piece, so the limit clears the way at every bend
    // along it.
    inner.setPosition({way.edge(piece.position().z, side, length / 2 + slack), 0, piece.position().z});
    const float middle = (leftWall->position().x + rightWall->position().x) / 2;
    // Starting halfway keeps each wall away from its limits. Move() takes its leg time from this
    // distance, and a leg of no time would never reach its co_await.
    for (auto& wall : movingWalls) wall->setPosition({middle, wall->position().y, wall->position().z});
}

void SkyHoverMovingWallsPathController::enabled() {
    // Must come before Move(), which measures the wall once, at its start.
    resize(movingWalls, minScale, maxScale);
    for (auto& wall : movingWalls)
        Move(wall, randomFloat(minWallMovingSpeed, maxWallMovingSpeed), eitherWay());
}

// The way to the first limit takes its time, and each one after it as long.
Routine SkyHoverMovingWallsPathController::Move(Ref<Object> wall, float speed, float side) {
    const float half = wall->get<Model>()->bounds().size().x / 2;
    const float left = leftWall->position().x, right = rightWall->position().x;
    // The free way may have pushed the inner limit so far out that the wall has no room to slide;
    // then it stays where it is.
    if (right - left <= 2 * half) co_return;
    // Say the limits are 0 and 80, the wall is 20 wide and the speed 20. From 40 the time is 2
    // seconds: the first leg goes to 70 in that time, and the next from 70 to 10, twice as fast.
    const float legTime = std::abs((side > 0 ? right : left) - wall->position().x) / speed;
    for (;; side = -side) {
        const float from = wall->position().x, to = side > 0 ? right - half : left + half;
        for (float time = 0; time < legTime;) {
            co_await nextFrame();
            time += frameTime();
            const Vec3 place = wall->position();
            wall->setPosition({mix(from, to, time / legTime), place.y, place.z});
        }
    }
}

// ---- What grows

void SkyHoverGrowingConesPathController::lay(const FreeWay& way) {
    putBeside(growingCones, way, maxScale / 2);
}
void SkyHoverGrowingConesPathController::enabled() {
    // The full size is drawn once and kept, while pulse() draws new times for every round.
    for (auto& cone : growingCones) pulse(cone, Vec3(randomFloat(minScale, maxScale)));
}

Routine SkyHoverGrowingConesPathController::pulse(Ref<Object> cone, Vec3 size) {
    for (;;) {
        float seconds = randomFloat(minScalingDownTime, maxScalingDownTime);
        for (float time = 0; time < seconds; time += frameTime()) {
            // Shrinking comes first, so a cone appears at full size and the growing half can start
            // from nothing.
            cone->setLocalScale(size * (1 - ease(scalingDownLerpType, time / seconds)));
            co_await nextFrame();
        }
        seconds = randomFloat(minScalingUpTime, maxScalingUpTime);
        for (float time = 0; time < seconds; time += frameTime()) {
            cone->setLocalScale(size * ease(scalingUpLerpType, time / seconds));
            co_await nextFrame();
        }
    }
}

void SkyHoverGrowingThornsPathController::lay(const FreeWay& way) {
    putBeside(growingThorns, way, maxScale / 2);
}
void SkyHoverGrowingThornsPathController::enabled() {
    for (auto& thorn : growingThorns) {
        // Hidden until Grow() finds the craft near enough.
        thorn->setLocalScale(0);
        thorn->setLocalAngles({0, float(randomInt(0, 360)), 0});
        const float distance = randomFloat(minDistance, maxDistance), size = randomFloat(minScale, maxScale);
        const float seconds = randomFloat(minScalingTime, maxScalingTime);
        Grow(thorn, distance, Vec3(size), seconds, pick(lerpTypes));
    }
}

Routine SkyHoverGrowingThornsPathController::Grow(Ref<Object> thorn, float distance, Vec3 newScale,
                                                  float scalingTime, Ease lerpType) {
    const Object& craft = SkyHoverPlayerController::Instance->object();
    // Waits at least one frame before it measures. The distance counts height and sideways offset
    // too, not only the way ahead.
    do co_await nextFrame();
    while (glm::distance(craft.position(), thorn->position()) > distance);
    for (float time = 0; time < scalingTime;) {
        time += frameTime();
        thorn->setLocalScale(newScale * ease(lerpType, time / scalingTime));
        co_await nextFrame();
    }
}

// ---- What rolls

void SkyHoverRollingBoxsPathController::lay(const FreeWay& way) { putBeside(rollingBoxs, way, 2.5f); }

Routine SkyHoverRollingBoxsPathController::roll() {
    const float first = rotateDirection == SkyHoverRotateRirection::LEFT ? -1 : 1;
    // The first box's size, with its scale, serves for all; a box of another size would tip over
    // the wrong edge.
    const float size = widthOf(rollingBoxs.front()) * rollingBoxs.front()->localScale().x;
    for (;;) {
        // One time for all eight rolls of a round.
        const float seconds = randomFloat(minRotatingTime, maxRotatingTime);
        // Counted in widths with `first` at -1, the boxes stand at -1, -2, -1, 0, 1, 2, 1, 0, so
        // each round ends where it began. Two widths and half a box make the 2.5 that lay() asks
        // for.
        for (float side : {first, first, -first, -first, -first, -first, first, first}) {
            std::vector<Vec3> places;
            std::vector<Quat> turns;
            // Every frame of a roll is reckoned from these, not from the frame before, so errors
            // don't add up. Capping the time at 1 ends the roll at exactly 90 degrees.
            for (auto& box : rollingBoxs) places.push_back(box->position()), turns.push_back(box->turn());
            for (float time = 0; time < seconds;) {
                co_await nextFrame();
                time += frameTime();
                const Quat by = turnAbout({0, 0, 1}, -side * 90 * std::min(time / seconds, 1.0f));
                const Vec3 fromEdge = Vec3(-side, 1, 0) * size / 2.0f;  // over which they tip
                for (size_t i = 0; i < rollingBoxs.size(); i++) {
                    // Goes from the centre to the edge and back along the turned arm. For side 1
                    // and size 10 the arm is (-5, 5), and after 90 degrees (5, 5): the box has
                    // moved 10 aside and is as high as before.
                    rollingBoxs[i]->setPosition(places[i] - fromEdge + by * fromEdge);
                    rollingBoxs[i]->setTurn(by * turns[i]);
                }
            }
        }
    }
}

}  // namespace runners::sky_hover
