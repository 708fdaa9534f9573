/*
 * Moves rings towards the player and judges each touch, without any drawing. A step spawns what is
 * due, moves the rings, tests those that cross the player's place and drops those well behind.
 * Rings are added at the far end and share one speed, so the deque stays sorted by distance and
 * removal only looks at its front. Meeting another piece is only reported: the caller has to end
 * the game.
 */
#include "games/runners/color_tunnel/flight.h"

#include <algorithm>
#include <cmath>

#include "engine/base/random.h"
#include "engine/base/smoothing.h"

namespace runners::color_tunnel {

namespace {
constexpr float speeds[] = {16, 28, 40, 20};  // units a second; the last one for any other choice
constexpr float farthest = 160, behindPlayer = -6;
constexpr float bottom = -90;

// Seconds, between rings and before the first one.
constexpr float firstAfter = 6, timeBetweenSpawns = 3, timeReduce = 0.03f, minTimeBetweenSpawns = 1.5f;
constexpr int tokenSpawnFrequency = 5;

// A kind of ring: so many pieces, this far apart. Three or more hold a piece of each shape.
struct Kind {
    int pieces;
    float apart;
};
constexpr Kind kinds[] = {{3, 120}, {4, 90}, {3, 65}, {5, 72}, {2, 180}, {6, 60}};
constexpr int rotationSpeedMin = 10, rotationSpeedMax = 35;

constexpr float touchesAhead = 0.75f;                    // and behind
constexpr float touchesPiece = 21, touchesDiamond = 32;  // degrees to either side: six pieces leave a way
constexpr float unhurtTime = 0.1f;                       // after a like
}  // namespace

Flight::Flight(int speedChoice)
    : movementSpeed(speeds[speedChoice >= 0 && speedChoice < 3 ? speedChoice : 3]),
      interval(timeBetweenSpawns),
      angleNow(bottom),
      shapeNow(Shape(randomInt(0, playerShapes))) {
    float time = firstAfter;
    // Lays the rings that are already within 160 units. At 16 units a second these are at 96 and
    // 144; the next is due at the player after 12 seconds and flies for 10, so it spawns after 2.
    for (; time * movementSpeed < farthest; time += interval) spawn(time * movementSpeed);
    untilSpawn = time - farthest / movementSpeed;
}

void Flight::spawn(float distance) {
    const Kind kind = kinds[randomInt(0, int(std::size(kinds)))];
    // A ring of two uses just the first two of these, so the player's like may be missing. Pieces
    // after the third get any shape.
    std::vector<Shape> shapes = shuffled(std::vector{Shape::cube, Shape::prism, Shape::sphere});
    while (int(shapes.size()) < kind.pieces) shapes.push_back(Shape(randomInt(0, playerShapes)));
    Ring ring{.distance = distance, .angle = randomFloat(0, 360)};
    const int turns = randomInt(0, 4);  // one way, the other or not at all
    if (turns == 1 || turns == 2)
        ring.turning = float(randomInt(rotationSpeedMin, rotationSpeedMax)) * (turns == 1 ? 1.0f : -1.0f);
    for (int i = 0; i < kind.pieces; i++) ring.pieces.push_back({float(i) * kind.apart, shapes[size_t(i)]});
    ahead.push_back(ring);
}

Flight::Met Flight::step(float seconds) {
    if ((untilSpawn -= seconds) <= 0) {
        spawn(farthest);
        // One ring in five, on average, sends a diamond half an interval later, so that it flies
        // midway between two rings.
        if (randomInt(0, tokenSpawnFrequency) == 0) untilDiamond = interval / 2;
        // Adding, rather than setting, keeps what this frame ran over, so the rhythm doesn't drift
        // with the frame rate.
        untilSpawn += interval;
        if (interval - timeReduce >= minTimeBetweenSpawns) interval -= timeReduce;
    }
    if (untilDiamond > 0 && (untilDiamond -= seconds) <= 0)
        ahead.push_back(
            {.distance = farthest, .angle = randomFloat(0, 360), .pieces = {{0, Shape::diamond}}});

    Met met = Met::nothing;
    unhurt -= seconds;
    for (Ring& ring : ahead) {
        const float before = ring.distance;
        ring.distance -= movementSpeed * seconds;
        ring.angle += ring.turning * seconds;
        // The whole way of this step counts, so a long frame can't jump over the player: from 2 to
        // -2 is still tested. After a like the shape has changed while the ring is still in reach;
        // even at 16 units a second its 1.5 units take 0.094 seconds, just less than unhurtTime.
        if (ring.distance > touchesAhead || before < -touchesAhead || unhurt > 0) continue;
        float apart = 0;
        Piece* piece = nearest(ring, apart);
        if (!piece) continue;
        const bool diamond = piece->shape == Shape::diamond, like = piece->shape == shapeNow;
        if (apart > (diamond ? touchesDiamond : touchesPiece)) continue;
        piece->taken = true;
        met = diamond ? Met::diamond : like ? Met::like : Met::other;
        if (!like) continue;
        points++;
        unhurt = unhurtTime;
        shapeNow = Shape(randomInt(0, playerShapes));
    }
    while (!ahead.empty() && ahead.front().distance < behindPlayer) {
        ahead.pop_front();
        gone++;
    }
    return met;
}

Piece* Flight::nearest(Ring& ring, float& apart) const {
    Piece* found = nullptr;
    for (Piece& piece : ring.pieces) {
        const float way = std::abs(angleBetween(angleNow, ring.angle + piece.angle));
        // A taken piece can't be met twice. If all are taken the result is null and apart means
        // nothing.
        if (piece.taken || (found && way >= apart)) continue;
        found = &piece;
        apart = way;
    }
    return found;
}

}  // namespace runners::color_tunnel
