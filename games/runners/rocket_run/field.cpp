/*
 * Keeps a strip of space filled around the camera while the rocket flies through it.
 * InitObstacles() lays five rows and the walls; from then on frame() replaces rows that are out of
 * reach with new ones, drops distant ships and moves wall pieces on. Each row remembers the places
 * it has given away, so that new things keep their distance from those in the other rows too.
 * Ships and bullets do not belong to a row and are cleared separately.
 */
#include "games/runners/rocket_run/field.h"

#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "games/kit/in_world.h"
#include "games/kit/pops.h"
#include "games/kit/random_place.h"

namespace runners::rocket_run {

namespace {
constexpr int mapWidth = 3;       // half screens from the middle
constexpr float wallEdge = 1.2f;  // a shielded rocket glides along it
constexpr float groupHeight = 10, groupsReach = 20;
constexpr float wallReach = 45;
constexpr int placesTried = 60;
constexpr float collectedAfter = 0.6f;
constexpr float bulletTime = 2, tapTime = 0.3f;
constexpr float vanishTime = 0.3f;

// Between two things, for the rocket: the more of them harm it.
constexpr float roomFor(int harmful) { return 0.5f + 0.5f * float(harmful); }
}  // namespace

// ---- Rows

void RR_Field::InitObstacles() {
    clearEnemies();
    for (const Group& group : groups) destroy(group.object);
    groups.clear();
    resetWalls();

    // The row in the middle gets shadows alone, which leaves the start free of obstacles.
    makeShadows(makeGroup(0));
    for (float y : {10.f, 20.f, -10.f, -20.f}) makeNextGroup(y, false);
}

void RR_Field::showRows(bool on) {
    // InitObstacles() makes the empty row first, so it has index 0 and is left out here.
    for (size_t i = 1; i < groups.size(); i++) groups[i].object->setOn(on);
}

RR_Field::Group& RR_Field::makeGroup(float y) {
    groups.push_back({makeObject("ObstaclesGroup", object()), y});
    groups.back().object->setPosition(Vec2(0, y));
    // The reference holds just until groups grows or shrinks again.
    return groups.back();
}

void RR_Field::makeNextGroup(float y, bool enemiesEnabled) {
    Group& group = makeGroup(y);
    makeObstacle(group, planetTemplate, numOfBigPlanets, {bigPlanetMinSize, bigPlanetMaxSize});
    makeObstacle(group, planetTemplate, numOfSmallPlanets, {smallPlanetMinSize, smallPlanetMaxSize});
    makeObstacle(group, satelliteTemplate, numberOfSatellites, {satelliteSizeMin, satelliteSizeMax});
    makeObstacle(group, fuelTemplate, numberOfFuels);  // before the row is full
    makeObstacle(group, powerTemplate, numberOfPowers);
    makeObstacle(group, shieldTemplate, numberOfShields);
    // The template is picked once, so the coins of a row are all of one kind.
    makeObstacle(group, pick(coinTemplates), numberOfCoins);
    makeShadows(group);
    if (enemiesEnabled) makeEnemies(y);
}

Vec2 RR_Field::drawPlace(float y) const {
    // With half a screen of 3 the places reach from -8 to 8, well inside the walls, which stand at
    // 12 with wallMapWidth 4.
    const float side = mainCamera()->halfSize().x * mapWidth - 1;
    return {randomFloat(-side, side), y + randomFloat(-groupHeight / 2, groupHeight / 2)};
}

// Apart from all that lies in this row and in its neighbours.
std::optional<Vec2> RR_Field::freePlace(const Group& group, float radius, bool harms) const {
    for (int i = 0; i < placesTried; i++) {
        const Vec2 place = drawPlace(group.y);
        const bool free = std::ranges::none_of(groups, [&](const Group& other) {
            return std::ranges::any_of(other.taken, [&](const Group::Taken& one) {
                // The room grows with the danger: 0.5 between two harmless things, 1 if one of
                // them harms, 1.5 if both do. A coin of radius 0.5 stays 1 + 0.5 + 1 = 2.5 from
                // the centre of a planet of radius 1.
                return glm::distance(one.place, place) < one.radius + radius + roomFor(one.harms + harms);
            });
        });
        if (free) return place;
    }
    return {};
}

void RR_Field::makeObstacle(Group& group, const Ref<Object>& source, int count, Range sizes) {
    const Vec3 extent = boundsOf(*source, true).size();
    // A template with a tag counts as harmful when room is measured.
    const bool harms = !source->tag.empty();
    for (int i = 0; i < count; i++) {
        const float size = sizes.pick();
        const float radius = std::max(extent.x, extent.y) / 2 * size;
        const std::optional<Vec2> place = freePlace(group, radius, harms);
        // After 60 failed draws the thing is left out, so a crowded row may hold fewer than count.
        if (!place) continue;
        // Noted at once, so that the next copy in this loop keeps clear of it.
        group.taken.push_back({*place, radius, harms});
        copy(source, deep(*place), Quat(1, 0, 0, 0), group.object)->setLocalScale(size);
    }
}

void RR_Field::makeShadows(Group& group) {
    // Shadows are not noted in taken, so they may lie behind anything and use up no room.
    for (int i = 0; i < numberOfShadows; i++) {
        const float size = randomFloat(shadowSizeMin, shadowSizeMax);
        const float side = eitherWay();
        copy(spaceShadowTemplate, deep(drawPlace(group.y)), Quat(1, 0, 0, 0), group.object)
            ->setLocalScale(Vec3(side * size, size, 1));
    }
}

void RR_Field::frame() {
    const float middle = mainCam->position().y;
    for (size_t i = 0; i < groups.size(); i++) {
        // Copied, because the row is erased before its height is used. With the camera at 30.5,
        // the row at 10 is out of reach and comes again at 50.
        const float y = groups[i].y;
        if (std::abs(y - middle) <= groupsReach) continue;
        destroy(groups[i].object);
        // The next row moves into this index, so i steps back to visit it as well.
        groups.erase(groups.begin() + long(i--));
        makeNextGroup(y + (y > middle ? -2 : 2) * groupsReach, true);
    }
    // Goes over a copy of the list, since removeEnemy() erases from the real one.
    for (auto& enemy : std::vector(enemies))
        if (std::abs(enemy->position().y - middle) > groupsReach) removeEnemy(*enemy);
    moveWalls();
}

// ---- Walls

void RR_Field::resetWalls() {
    const float side = mainCamera()->halfSize().x * float(wallMapWidth);
    player->farthest = side - wallEdge;
    // Pieces are kept from one start to the next and only missing ones are made. Even ones stand
    // on the left, odd ones on the right, mirrored.
    for (int i = int(walls.size()); i < 2 * numOfWalls; i++) {
        walls.push_back(copy(wallTemplate, object()));
        if (i % 2) walls.back()->setLocalScale(Vec3(-1, 1, 1));
    }
    for (int i = 0; i < int(walls.size()); i++) {
        walls[size_t(i)]->setPosition(Vec2(i % 2 ? side : -side, wallHeight * float(i / 2)));
        walls[size_t(i)]->get<RR_Wall>()->ResetObjects(wallHeight);
    }
}

void RR_Field::moveWalls() {
    const float middle = mainCam->position().y;
    for (auto& wall : walls) {
        const float above = wall->position().y - middle;
        if (std::abs(above) <= wallReach) continue;
        // Two heights fit two pieces on each side: the one at 0 moves to 80, beyond the one at 40.
        // With another numOfWalls this step has to change too.
        wall->move({0, (above > 0 ? -2 : 2) * wallHeight, 0});
        wall->get<RR_Wall>()->ResetObjects(wallHeight);
    }
}

void RR_Wall::ResetObjects(float height) {
    auto strew = [&](Object& one, float from, float to) {
        // Local places let the mirrored pieces on the right use the same ranges.
        one.setLocalPosition({randomFloat(from, to), randomFloat(-height / 2, height / 2), 0});
    };
    for (auto& rock : rocks) strew(*rock, 1.8f, 2.6f);
    for (auto& shadow : shadows) {
        shadow->setLocalScale(randomFloat(0.5f, 1));
        strew(*shadow, 0.5f, 1.87f);
    }
    for (auto& thing : objects) {
        thing->setLocalScale(randomFloat(0.5f, 1));
        strew(*thing, 0.5f, 2.5f);
        thing->setOn(randomChance(0.5f));
    }
}

// ---- Ships

void RR_Field::makeEnemies(float y) {
    const Ref<Object> source = pick(enemyTemplate);
    for (int i = 0; i < numberOfEnemies; i++)
        enemies.push_back(copy(source, deep(drawPlace(y)), Quat(1, 0, 0, 0), object()));
}

void RR_Field::removeEnemy(Object& enemy) {
    // The list must forget the ship before it is destroyed, or frame() would still go over it.
    std::erase_if(enemies, [&](auto& one) { return one.get() == &enemy; });
    destroy(enemy);
}

void RR_Field::clearEnemies() {
    for (auto& enemy : std::exchange(enemies, {})) shrinkAway(*enemy, vanishTime).thenDestroy();
    for (auto& bullet : findAllTagged("Marked")) destroy(bullet);
}

void RR_Enemy::started() { playerObject = object().getAbove<RR_Field>()->player; }

void RR_Enemy::physicsStep() {
    const Vec3 seen = mainCamera()->toPart(object().position());
    // Off the screen a ship neither moves nor counts down to its next shot.
    if (seen.x < 0 || seen.x > 1 || seen.y < 0 || seen.y > 1) return;
    const Vec2 goal = flat(playerObject->object().position());
    // Takes a share of the remaining way, so the ship slows down as it gets near.
    const Vec2 place = mix(flat(object().position()), goal, enemySpeed * stepTime());
    object().setPosition(place);
    const Quat ahead = turnFromAngles({0, 0, signedAngle({0, 1}, goal - place)});
    object().setTurn(glm::slerp(object().turn(), ahead, enemyRotationSpeed * stepTime()));
    // It starts at 0, so a ship shoots in its first step on the screen if the rocket is active.
    cooldown -= stepTime();
    if (cooldown <= 0 && playerObject->active()) fire();
}

void RR_Enemy::fire() {
    // Needs at least one muzzle; shotPos goes through them in turn.
    const Object& muzzle = *spawnPoints[shotPos];
    Ref<Object> bullet = copy(bulletTemplate, muzzle.position(), object().turn(), object().parent());
    bullet->get<Body>()->velocity = flat(muzzle.up()) * bulletSpeed;
    destroyAfter(bullet, bulletTime);
    playOnce(shoot);
    shotPos = (shotPos + 1) % spawnPoints.size();
    // A rate of 2 gives half a second between shots, so fireRate must not be 0.
    cooldown = 1.0f / float(fireRate);
}

// ---- Small things

void RR_Item::CollectItem() {
    taken = true;
    // Without its collider it cannot be touched again while the star shrinks and the particles
    // play out.
    get<Collider>()->setOn(false);
    particle->play();
    shrinkAway(*starObj, collectedAfter / 2).thenHide();
    destroyAfter(object(), collectedAfter);
}

void RR_TapEffects::frame() {
    if (!input.pointer.down) return;
    const Ref<Object> effect = effects.take(deep(pointerInWorld()));
    effect->get<Particles>()->play();
    effects.giveBackAfter(effect, tapTime);
}

void RR_ObstacleRotation::started() {
    object().rotate({0, 0, float(randomInt(0, 90))});
    Speed = randomFloat(minSpeed, maxSpeed);
}

void RR_RandomSprite::started() {
    // The upper bound is left out: three pictures give index 0 or 1, and a single one gives 0.
    get<Sprite>()->picture = sprites[size_t(randomInt(0, std::max(int(sprites.size()) - 1, 1)))];
}

}  // namespace runners::rocket_run
