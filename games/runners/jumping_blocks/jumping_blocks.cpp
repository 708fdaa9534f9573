#include "games/runners/jumping_blocks/jumping_blocks.h"

#include "engine/physics/collider.h"
#include "games/kit/game_shell.h"
#include "games/kit/holds.h"

namespace runners::jumping_blocks {

namespace {
constexpr int platformCount = 3;
constexpr float checkEvery = 0.5f;  // seconds
constexpr float sceneryPart = 0.4f;

}  // namespace

void JumpBGameManager::begin(int) {
    makeCourse();
    player->Reset(flat(spawnPoint->position()));
    showScore(score = 0);
    round.add(every(checkEvery, [this] { CheckPositions(); }));
    round.add(every(1, [this] { shell().score->text = toText(++score); }));
}

void JumpBGameManager::SetGameOver() {
    playOnce(gameoverSFX);
    end(score);
}

float JumpBGameManager::PlatformHeight() const { return startPlatform->get<BoxCollider>()->size.y; }

// ---- The course

void JumpBGameManager::makeCourse() {
    for (auto& old : platforms) destroy(old);
    for (auto& old : obstacles) destroy(old);
    platforms.clear(), obstacles.clear(), passedObstacles.clear();

    platformWidth = platformOffset = startPlatform->get<BoxCollider>()->size.x;
    for (int i = 0; i < platformCount; i++) {
        platforms.push_back(copy(platformTemplate));
        placeAhead(*platforms.back());
    }

    obstacleOffsetX = startOffset;
    for (auto& source : obstacleTemplates)
        for (int i = 0; i < poolCount; i++) obstacles.push_back(copy(source));
    obstacles = shuffled(obstacles);
    for (auto& obstacle : obstacles) placeObstacle(*obstacle);
}

void JumpBGameManager::placeAhead(Object& platform) {
    platform.setPosition(startPlatform->position() + Vec3(platformOffset, 0, 0));
    platformOffset += platformWidth;
}

void JumpBGameManager::placeObstacle(Object& obstacle) {
    const float height = randomFloat(minDistance.y, maxDistance.y);
    obstacle.setPosition(startPlatform->position() + Vec3(platformWidth / 2 + obstacleOffsetX, height, 0));
    obstacleOffsetX += randomFloat(minDistance.x, maxDistance.x);
}

// What lies far behind comes again ahead, the obstacles one at a time and in another order.
void JumpBGameManager::CheckPositions() {
    const float behind = player->object().position().x - platformWidth;
    for (auto& platform : platforms)
        if (platform->position().x < behind) placeAhead(*platform);
    for (auto& obstacle : obstacles)
        if (obstacle->position().x < behind && !holds(passedObstacles, obstacle))
            passedObstacles.push_back(obstacle);
    if (passedObstacles.size() < obstacles.size() / poolCount) return;
    const int drawn = randomInt(0, int(passedObstacles.size()));
    placeObstacle(*passedObstacles[drawn]);
    passedObstacles.erase(passedObstacles.begin() + drawn);
}

void JumpBPlayerCamera::lateFrame() {
    const float x = target->position().x + offsets.x;
    object().setPosition(Vec2(x, offsets.y));
    scenery->setLocalPosition({-wrapped(x * sceneryPart, sceneryTile), 0, scenery->localPosition().z});
}

}  // namespace runners::jumping_blocks
