#include "games/endless_runners/temple_escape/temple_escape.h"

#include "engine/base/random.h"
#include "engine/draw/model.h"
#include "engine/physics/search3d.h"
#include "games/endless_runners/temple_escape/temple_traps.h"

namespace endless_runners::temple_escape {

namespace {
constexpr int plainGround = 5;                   // before the first danger
constexpr float keptBehind = 28, besideIt = 48;  // units along both ways: the path, and what stands beside it
constexpr float lowCoin = 1, highCoin = 2.5f;    // above a piece
constexpr int torusStep = 5;                     // kinds of traps before it
constexpr float torusSight = 20, torusLook = 0.5f;
constexpr float sawAhead = 1;  // it is longer than a tile

float progress(const Object& thing) { return thing.position().x + thing.position().z; }
Vec3 sizeOf(const Ref<Object>& thing) { return thing->get<Model>()->localBounds().size(); }
Quat randomTurn() { return turnAbout({0, 1, 0}, float(randomInt(0, 361) / 90 * 90)); }
}  // namespace

void TES_GameManager::created() {
    RunnerGame::created();
    Instance = *this;
    groundSize = sizeOf(groundTemplate);
    lastGroundSize = sizeOf(lastGroundTemplate);
    sawTrapSize = sizeOf(sawTrapTemplate);
}

void TES_GameManager::started() {
    fillPools();
    nextPos = firstGround->position() + generateDirection * groundSize.x;
    groundNumberOnPath = randomInt(minGroundNumber, maxGroundNumber + 1);
    for (int i = 0; i < plainGround; i++) CreateGround();
    for (int i = 0; i < initialGround; i++) CreatePath();
}

void TES_GameManager::frame() {
    if (!playing()) return;
    takeBack();
    Vec3 runner = playerController->object().position();
    if (!fireBall->on() && distance(fireBall->position(), runner) >= maxDistance) fireBall->setOn(true);
}

// ---- Everything on the way is used again and again

void TES_GameManager::fillPools() {
    auto fill = [&](const Ref<Object>& source, int count) {
        Pool& made = pools[source.get()];
        made = Pool(source, {}, {.cloneNames = false});
        made.fill(count);
    };
    for (auto& source : {groundTemplate, coinTemplate}) fill(source, 2 * initialGround);
    for (auto& source : {lastGroundTemplate, stairTemplate, speedDownTrapTemplate, thornTrapTemplate,
                         sawTrapTemplate, fireTrapTemplate, iceTrapTemplate})
        fill(source, initialGround / 2);
    for (auto& source : {torusTrapTemplate, bulletTemplate}) fill(source, 3);
    for (auto& list : {listObstacleTemplate, listRockTemplate})
        for (auto& source : list) fill(source, 3);
}

Ref<Object> TES_GameManager::take(const Ref<Object>& source, Vec3 place, Quat turn) {
    return pools[source.get()].take(place, turn);
}

// What the child no longer sees. The path stays as long as it is laid, however fast the runner is.
void TES_GameManager::takeBack() {
    const float limit = progress(playerController->object()) - keptBehind;
    if (progress(*path.front()) >= limit) return;
    while (progress(*path.front()) < limit) {
        path.front()->setOn(false);
        path.pop_front();
        CreatePath();
    }
    startPoint->setOn(progress(*startPoint) > limit - besideIt);
    for (auto& [source, pool] : pools)
        for (auto& thing : pool.inUse())
            if (progress(*thing) < limit - besideIt) thing->setOn(false);
}

// ---- The path

Quat TES_GameManager::alongRun() const {
    return turnAbout({0, 1, 0}, generateDirection == forward ? 270 : 0);
}

Ref<Object> TES_GameManager::pieceAfter(const Ref<Object>& piece) const {
    auto found = std::ranges::find(path, piece);
    if (found == path.end()) return path.front();
    return ++found == path.end() ? Ref<Object>() : *found;
}

Object& TES_GameManager::lay(const Ref<Object>& source, Quat turn) {
    Object& piece = *path.emplace_back(take(source, nextPos, turn));
    nextPos += generateDirection * groundSize.x;
    return piece;
}

Object& TES_GameManager::CreateGround() { return lay(groundTemplate, randomTurn()); }

void TES_GameManager::CreatePath() {
    if (groundCount == groundNumberOnPath) return createCorner();
    groundCount++;
    const bool mayHarm = trapCount <= 1 && groundCount >= 2 && groundCount < groundNumberOnPath;
    if (mayHarm && randomChance(trapFrequency)) return createTrap();
    if (randomChance(0.5f) && randomChance(stairFrequency)) return createStair();
    if (mayHarm && randomChance(hiddenGroundFrequency)) {  // a gap
        trapCount++;
        nextPos += generateDirection * groundSize.x;
        return CreatePath();
    }
    Object& ground = CreateGround();
    if (mayHarm && randomChance(obstacleFrequency)) {
        trapCount++;
        take(pick(listObstacleTemplate), ground.position() + Vec3(0, groundSize.y, 0), randomTurn());
    } else {
        trapCount = 0;
        CreateCoin(ground);
    }
}

void TES_GameManager::createCorner() {
    const Object& corner = lay(lastGroundTemplate, randomTurn());
    const Vec3 place = corner.position();
    take(listRockTemplate[rockCount++ % listRockTemplate.size()], place);
    if (runner().score / scoreToCreateNewTrap >= torusStep && randomFloat() < trapFrequency) {
        Vec3 eye = place + Vec3(0, groundSize.y + torusLook, 0);
        if (castRay({eye, -generateDirection}, torusSight)) CreateCoin(corner);
        else
            take(torusTrapTemplate,
                 place + generateDirection * lastGroundSize.x + Vec3(0, lastGroundSize.y, 0),
                 turnAbout({0, 1, 0}, generateDirection == right ? 90 : 0));
    }
    generateDirection = generateDirection == forward ? right : forward;
    groundCount = trapCount = 0;
    groundNumberOnPath = randomInt(minGroundNumber, maxGroundNumber + 1);
    nextPos = place + generateDirection * lastGroundSize.x;
}

void TES_GameManager::createTrap() {
    trapCount++;
    Ref<Object> trap = PickATrap();
    const bool saw = trap == sawTrapTemplate;
    if (saw) nextPos += generateDirection * sawAhead;
    Vec3 place = lay(trap, saw ? alongRun() : Quat(1, 0, 0, 0)).position();
    if (saw) nextPos = place + generateDirection * (sawTrapSize.x - sawAhead);
}

void TES_GameManager::createStair() {
    lay(stairTemplate, alongRun());
    nextPos.y -= stairHeight;
    trapCount = 0;
}

// One kind more at each step of the score.
Ref<Object> TES_GameManager::PickATrap() const {
    const std::array kinds{speedDownTrapTemplate, thornTrapTemplate, fireTrapTemplate, iceTrapTemplate,
                           sawTrapTemplate};
    int known = std::min(runner().score / scoreToCreateNewTrap + 1, int(kinds.size()));
    return kinds[randomInt(0, known)];
}

void TES_GameManager::CreateCoin(const Object& piece) {
    if (!randomChance(coinFrequency)) return;
    float height = groundSize.y + (randomChance(0.5f) ? lowCoin : highCoin);
    take(coinTemplate, piece.position() + Vec3(0, height, 0));
}

}  // namespace endless_runners::temple_escape
