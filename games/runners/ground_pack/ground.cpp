#include "games/runners/ground_pack/ground.h"

#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "games/kit/name_has.h"
#include "games/runners/ground_pack/things.h"

namespace runners::ground_pack {

namespace {
constexpr float itemHeight = 0.3f;
constexpr float deepestFall = 15;  // whoever falls through a hole keeps it open so far
constexpr float repairTime = 1;

Pool stock(const Ref<Object>& source, const Ref<Object>& home, int count) {
    Pool pool(source, home, {.empty = Pool::Empty::giveNothing});
    pool.fill(count);
    return pool;
}
// Of all kinds together so many.
std::vector<Pool> stocks(const std::vector<Ref<Object>>& kinds, const Ref<Object>& home, int count) {
    std::vector<Pool> pools;
    const int each = (count + int(kinds.size()) - 1) / std::max(int(kinds.size()), 1);
    for (const auto& kind : kinds) pools.push_back(stock(kind, home, each));
    return pools;
}
// Of the kind of which the fewest are out, so that the later ones come only where there are many.
Ref<Object> takeOne(std::vector<Pool>& kinds, const std::function<void(Object&)>& prepare) {
    if (kinds.empty()) return {};
    return std::ranges::min_element(kinds, {}, [](const Pool& kind) { return kind.inUse().size(); })
        ->take(prepare);
}
}  // namespace

bool ER_Ground::leftBehind(const Object& thing) const {
    Vec3 place = thing.position();
    place.y = 0;  // what is under the ground, or falls, is still beside it
    return mainCamera()->toPart(place).y <= belowView;
}

std::optional<CastHit3D> solidAt(Vec3 from, Vec3 way, float length) {
    return castRay({from, way}, length, {.triggers = false});
}

// ---- Colours

void ER_Ground::paint() {
    const GroundColor& colors = groundColors[randomInt(0, int(groundColors.size()))];
    originalDarkGroundMat->color = dgHighLight->color = colors.DarkColor;
    originalLightGroundMat->color = lgHighLight->color = colors.LightColor;
    const float strength = std::pow(groundHighlightIntensity, 1 / 2.2f);  // as the eye sees it
    dgHighLight->glow = lgHighLight->glow = groundHighlightColor * strength;
}

void ER_Ground::HighLightObject(Object& tile) const {
    if (nameHas(tile, "DarkGround")) tile.get<Model>()->material = dgHighLight;
    else if (nameHas(tile, "LightGround")) tile.get<Model>()->material = lgHighLight;
}

// ---- Rows

void ER_Ground::created() {
    Instance = *this;
    paint();
    const int all = firstRowNumber + initialRowNumber;
    darkRows = Pool(darkGroundPackTemplate, object());
    lightRows = Pool(lightGroundPackTemplate, object());
    for (Pool* pool : {&darkRows, &lightRows}) pool->fill((all + 1) / 2);
    repairs = stock(replaceListItemTemplate, object(), all);
    stars = stock(invincibleListItemTemplate, object(), all);
    coins = stock(coinTemplate, object(), all);
    obstaclePools = stocks(obstacles, object(), all);
    trapPools = stocks(traps, object(), all);

    currentDarkGroundPack = firstDarkGroundPack;
    currentLightGroundPack = firstLightGroundPack;
    rows = {firstLightGroundPack, firstDarkGroundPack};
    for (int i = 0; i < firstRowNumber; i++) GenerateGroundPack(true);
    for (int i = 0; i < initialRowNumber; i++) GenerateGroundPack(false);
}

void ER_Ground::GenerateGroundPack(bool createGroundOnly) {
    const bool light = counter++ % 2 == 1;
    Ref<Object>& last = light ? currentLightGroundPack : currentDarkGroundPack;
    last = (light ? lightRows : darkRows).take(last->position() + ahead);
    rows.push_back(last);
    floats->lay(last->position(), counter);
    if (!createGroundOnly) RandomObject(*last);
}

void ER_Ground::frame() {
    while (leftBehind(*rows.front())) {
        if (!Pool::giveBackToItsPool(rows.front())) rows.front()->setOn(false);  // one of the scene's own
        rows.pop_front();
        GenerateGroundPack(false);
    }
}

// ---- What lies on them

void ER_Ground::RandomObject(Object& row) {
    // The ends of a dark row stay free: from those of the light row before there is no other way on.
    const int tiles = row.childCount(), end = nameHas(row.child(0), "DarkGround") ? 1 : 0;
    const int hazard = randomInt(end, tiles - end);
    const int item = (hazard + randomInt(1, tiles)) % tiles;  // any other one
    Object& tile = row.child(hazard);
    switch (randomInt(0, 3)) {
        case 0:
            if (randomChance(hiddenGroundFrequency)) tile.setOn(false);
            break;
        case 1:
            if (randomChance(obstacleFrequency))
                takeOne(obstaclePools, [&](Object& thing) { thing.setPosition(tile.position()); });
            break;
        case 2:
            if (randomChance(trapFrequency)) layTrap(tile);
            break;
    }
    layItem(row.child(item).position() + Vec3(0, itemHeight, 0));
}

void ER_Ground::layTrap(Object& tile) {
    const Ref<Object> thing = takeOne(trapPools, [&](Object& made) {
        ER_TrapController& trap = *made.get<ER_TrapController>();
        Vec3 place = tile.position();
        if (trap.trapType == ER_TrapType::MOVING_TRAP) {
            trap.originalPosY = moveDistance;
            place.y -= moveDistance;
            trap.movingTrapSpeed = randomFloat(minMovingTime, maxMovingTime);
        }
        trap.thornMovingSpeed = randomFloat(minThornMovingTime, maxThornMovingTime);
        made.setPosition(place);
    });
    if (!thing) return;
    thing->get<ER_TrapController>()->StartActivity();
    tile.setOn(false);
}

void ER_Ground::layItem(Vec3 place) {
    switch (randomInt(0, 3)) {
        case 0:
            if (randomChance(replaceItemFrequency)) repairs.take(place);
            break;
        case 1:
            if (randomChance(goldFrequency)) coins.take(place);
            break;
        case 2:
            if (randomChance(invincibleItemFrequency)) stars.take(place);
            break;
    }
}

void ER_Ground::HandleHitReplaceItem() {
    for (const auto& row : rows)
        for (const auto& tile : row->children()) {
            if (tile->on()) continue;
            const Vec3 place = tile->position();
            if (solidAt(place - Vec3(0, 1, 0), {0, 1, 0}, 1) || solidAt(place, {0, -1, 0}, deepestFall))
                continue;
            tile->setOn(true);
            destroyAfter(copy(hitReplaceItemParticle, place), repairTime);
        }
}

}  // namespace runners::ground_pack
