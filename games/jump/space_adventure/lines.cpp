/*
 * Sends rows of pieces down the screen and settles what happens when the rocket meets one. The
 * spawner copies a row from its template; the row fills itself by drawRow() once started, glides
 * down and, part of the way, calls the spawner again, so the rows form a chain. A shared static
 * speed of 0 holds them all. Pieces share one overlap check and differ in met(), which reports to
 * the canvas.
 */
#include "games/jump/space_adventure/lines.h"

#include <algorithm>

#include "engine/base/random.h"
#include "engine/physics/events.h"
#include "engine/world/time.h"
#include "engine/world/tween.h"
#include "games/jump/space_adventure/row.h"
#include "games/jump/space_adventure/space_adventure.h"
#include "games/kit/game_shell.h"

namespace jump::space_adventure {

namespace {
constexpr float top = 7;        // rows travel from here to as far below
constexpr float topSpeed = 10;  // at which a row would take no time
constexpr float nextRowAfter[] = {0.7f, 0.5f, 0.3f};
constexpr int firstScoring = 2;  // the first two rows give no point
constexpr int fruitPoints = 10;
constexpr float swell = 1.5f, swellTime = 0.25f;
}  // namespace

// ---- One row after the other

void SpaceAdventureObstacleLineSpawner::enabled() {
    // Levels 0 to 2 replace the fields; with others these stay as set. The upper bound is left out
    // when the count is drawn, so level 1 brings exactly 2 biscuits.
    const int level = game->shell().level();
    if (level >= 0 && level < int(std::size(nextRowAfter))) {
        minObstacles = level + 1;
        maxObstacles = level + 2;
        spawnPlace = nextRowAfter[level];
    }
    spawnLine();
}

void SpaceAdventureObstacleLineSpawner::spawnLine() {
    copy(lineTemplate, object())->setOn(true);
    if (lineIndex >= firstScoring) game->AddScore(1);
    game->passed(lineIndex);
    lineIndex++;
}

void SpaceAdventureObstaclesLine::created() { object().setPosition(Vec2(object().position().x, top)); }

void SpaceAdventureObstaclesLine::started() {
    startPos = object().position();
    endPos = {startPos.x, -top, startPos.z};
    const SpaceAdventureObstacleLineSpawner& by = *LineSpawner;
    const Row row = drawRow({.minObstacles = by.minObstacles,
                             .maxObstacles = by.maxObstacles,
                             .halfWidth = by.randomizeObstaclesXOffest,
                             .coinRate = by.coinSpawnRate,
                             .fruitRate = by.FruitSpawnRate});
    for (float x : row.obstacles) put(pick(obstacles), x);
    if (row.coin) put(coin, *row.coin);
    if (row.fruit) put(Fruit, *row.fruit);
}

void SpaceAdventureObstaclesLine::put(const Ref<Object>& source, float x) {
    Ref<Object> piece = copy(source, Vec3(x, top + randomFloat(0, LineSpawner->randomizeObstaclesOffest), 0));
    piece->setParent(object());
}

void SpaceAdventureObstaclesLine::frame() {
    if (object().position() == endPos) return destroy(object());
    if (speed == 0) return;
    // At speed 8 the way of 14 takes 10 - 8 = 2 seconds, and with spawnPlace 0.7 the next row
    // follows after about 1.4. The speed must stay below topSpeed.
    duration += frameTime() / (topSpeed - speed);
    object().setPosition(startPos + (endPos - startPos) * std::min(duration, 1.0f));
    // duration stays past spawnPlace until the row is gone, so without the flag each further frame
    // would add a row.
    if (duration <= LineSpawner->spawnPlace || newLineSpawned) return;
    newLineSpawned = true;
    LineSpawner->spawnLine();
}

// ---- What the rocket meets

void SpaceAdventurePiece::overlapEnter(const Overlap& overlap) {
    if (crashed || !game->running() || (overlap.other.name != "Front" && overlap.other.name != "Back"))
        return;
    // Front and back can both touch one piece; the flag lets only the first touch count.
    crashed = true;
    playOnce(sound);
    met();
}

void SpaceAdventurePiece::vanish() {
    scaleTo(object(), swell, swellTime / 2);
    scaleTo(object(), 0, swellTime).delay(swellTime / 2).thenHide();
}

void SpaceAdventureCoin::met() {
    game->AddCoin();
    vanish();
}

void SpaceAdventureObstacle::started() {
    // Fruit inherits this and frame(), so it too draws a picture from its list and turns, up to 60
    // degrees a second either way.
    spriteRenderer->picture = pick(list);
    speed = randomFloat(-1, 1);
}

void SpaceAdventureObstacle::frame() {
    if (!crashed) spriteRenderer->object().rotate({0, 0, speed * 60 * frameTime()});
}

void SpaceAdventureObstacle::met() { game->GameOver(); }

void SpaceAdventureFruit::met() {
    game->AddScore(fruitPoints);
    game->caught(object().position());
    vanish();
}

}  // namespace jump::space_adventure
