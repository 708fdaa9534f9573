// How the course is laid.
#include "engine/base/random.h"
#include "games/endless_runners/hover_runner/hover_runner.h"
#include "games/endless_runners/hover_runner/hover_things.h"
#include "games/kit/random_place.h"

namespace endless_runners::hover_runner {

namespace {
constexpr Vec3 left{0, 0, 7.5f};  // from the middle to the edge
constexpr int spareRows = 5;
constexpr float holeDepth = 3, pyramidDepth = 0.1f, flatPyramid = 0.01f;

Object& anyTile(const Object& pack) { return pack.child(randomInt(0, pack.childCount())); }
Object& innerTile(const Object& pack) { return pack.child(randomInt(1, pack.childCount() - 1)); }
}  // namespace

// ---- Everything on the course is used again and again

Pool& SkimvaultGameManager::pool(const Ref<Object>& source, int count) {
    Pool& made = pools[source.get()];
    made = Pool(source, {}, {.pick = Pool::Pick::any, .empty = Pool::Empty::giveNothing});
    made.fill(count);
    return made;
}

void SkimvaultGameManager::fillPools() {
    int rows = firstPathNumber + initialPath + spareRows;
    for (auto& source : {pathPackTemplate, blackHoleTemplate}) pool(source, rows);
    for (const SkimvaultEnvironment& environment : environments)
        for (auto& side : {environment.listLeftBG, environment.listRightBG})
            for (auto& source : side) pool(source, rows);
    for (auto& source : {boxesTemplate, rollingRockTemplate, pyramidTemplate, rotatingWallTemplate,
                         spindleTemplate, hingeTemplate, rollingBallTemplate})
        pool(source, obstacleNumber);
    for (auto& source : {leftBarrierTemplate, rightBarrierTemplate}) pool(source, obstacleNumber / 2);
    pool(bombTemplate, 2 * obstacleNumber);
    for (auto& source : {coinTemplate, hitObstacle}) pool(source, coinNumber);
    for (auto& source : {laserTemplate, magnetTemplate}) pool(source, otherItemNumber);
    pool(hitItem, coinNumber + otherItemNumber);
}

// Nothing when all are in use.
Ref<Object> SkimvaultGameManager::take(const Ref<Object>& source, Vec3 place) {
    return pools[source.get()].take(place, source->turn());
}

void SkimvaultGameManager::takeBack() {
    float limit = mainCamera()->object().position().x - pathSize.x / 2;
    for (auto& [source, pool] : pools)
        for (auto& thing : pool.inUse())
            if (thing->position().x < limit) thing->setOn(false);
    while (course.front()->position().x < limit) {
        course.front()->setOn(false);
        course.pop_front();
        runner().score++;
        CreatePath(false);
    }
}

// ---- Rows

void SkimvaultGameManager::started() {
    pathSize = pathPackTemplate->child(0).get<Model>()->localBounds().size();
    fillPools();
    environmentIndex = randomInt(0, int(environments.size()));
    createScenery(firstPathPack->position());
    course.push_back(firstPathPack);
    for (int i = 0; i < firstPathNumber + initialPath; i++) CreatePath(i < firstPathNumber);
    currentSkyColorIndex = randomInt(0, int(skyColors.size()));
    showSky(skyColors[currentSkyColorIndex]);
}

void SkimvaultGameManager::CreatePath(bool createPathOnly) {
    Vec3 place = course.back()->position() + Vec3(pathSize.x, 0, 0);
    if (int score = runner().score; score > 0 && score % changeEnvironmentScore == 0) {
        environmentIndex = (environmentIndex + 1) % environments.size();
        playerController->IncreaseSpeed();
        auto& sounds = *Pellmar::SkimvaultSoundManager::Instance;
        sounds.PlaySound(sounds.scenery);
    }
    createScenery(place);
    Object& pack = *course.emplace_back(take(pathPackTemplate, place));
    take(blackHoleTemplate, place - Vec3(0, holeDepth, 0));
    if (createPathOnly) return;
    if (coinPathNumber > 0) {
        coinPathNumber--;
        for (auto& tile : pack.children()) tile->setOn(tile->place() == pathChildIndex);
        placeItem(coinTemplate, pack.child(pathChildIndex));
    } else {
        CreateTrap(pack);
        createItem(pack);
    }
}

void SkimvaultGameManager::createScenery(Vec3 place) {
    const SkimvaultEnvironment& look = environments[environmentIndex];
    take(pick(look.listLeftBG), place + left);
    take(pick(look.listRightBG), place - left);
}

void SkimvaultGameManager::createItem(Object& pack) {
    std::vector<Ref<Object>> tiles = pack.children();
    std::erase_if(tiles, [](const Ref<Object>& tile) { return !tile->on(); });
    const Object& tile = *pick(tiles);
    if (randomChance(coinFrequency)) return placeItem(coinTemplate, tile);
    switch (randomInt(0, 3)) {
        case 0:
            if (!randomChance(coinPathFrequency)) break;
            coinPathNumber = randomInt(minCoinPathNumber, maxCoinPathNumber);
            pathChildIndex = randomInt(0, pack.childCount());
            break;
        case 1:
            if (randomChance(magnetFrequency)) placeItem(magnetTemplate, tile);
            break;
        case 2:
            if (randomChance(laserFrequency)) placeItem(laserTemplate, tile);
            break;
    }
}

void SkimvaultGameManager::placeItem(const Ref<Object>& source, const Object& tile) {
    Vec3 place = tile.position() + Vec3(pathSize.x / 2, 0, 0);
    place.y = playerController->object().position().y;
    take(source, place);
}

// ---- Traps

void SkimvaultGameManager::CreateTrap(Object& pack) {
    const Vec3 place = pack.position();
    const Vec3 craftHeight{0, playerController->object().position().y, 0};
    switch (randomInt(0, 11)) {
        case 0:  // holes
            for (auto& tile : pickDistinct(pack.children(), randomFloat() > 0.5f ? 2 : 1)) tile->setOn(false);
            break;
        case 1:
            take(boxesTemplate, place);
            break;
        case 2: {
            float height = rollingRockTemplate->get<Model>()->localBounds().size().y;
            take(rollingRockTemplate, anyTile(pack).position() + Vec3(0, height / 2, 0));
            break;
        }
        case 3:
            if (randomChance(0.5f)) take(leftBarrierTemplate, place + left);
            else take(rightBarrierTemplate, place - left);
            break;
        case 4:
        case 8:
            pools[pyramidTemplate.get()].take([&](Object& pyramid) {
                pyramid.setPosition(anyTile(pack).position() - Vec3(0, pyramidDepth, 0));
                pyramid.setLocalScale({1, flatPyramid, 1});
            });
            break;
        case 5:
            take(rotatingWallTemplate, anyTile(pack).position());
            break;
        case 6:
            take(spindleTemplate, innerTile(pack).position());
            break;
        case 7: {
            const Object& tile = innerTile(pack);
            float side = tile.name == "MiddleLeft" ? 1 : -1;
            take(hingeTemplate, tile.position() + Vec3(0, 0, side * pathSize.z / 2));
            break;
        }
        case 9: {
            int kind = randomInt(0, 3);
            std::vector<Ref<Object>> tiles = pickDistinct(pack.children(), pack.childCount());
            int count = kind == 2 ? int(tiles.size()) - 2 : kind + 1;  // or on all tiles but two
            for (int i = 0; i < count; i++) take(bombTemplate, tiles[i]->position() + craftHeight);
            break;
        }
        case 10: {
            float side = eitherWay();
            take(rollingBallTemplate, place + Vec3(0, 0, side * lastLane) + craftHeight);
            break;
        }
    }
}

}  // namespace endless_runners::hover_runner
