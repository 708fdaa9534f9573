#pragma once
// Space: rows of planets, satellites, coins and help, with wind-up ships among them, between two walls. Rows
// that fall behind come again ahead.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/pool.h"
#include "games/runners/rocket_run/rocket.h"

namespace runners::rocket_run {

enum class RR_ItemType { COIN, POWER, SHIELD, FUEL };

// What is good for the rocket.
class RR_Item : public Component {
public:
    RR_ItemType itemType = RR_ItemType::COIN;
    Ref<Particles> particle;
    Ref<Object> starObj;

    void CollectItem();
    bool collected() const { return taken; }
    FIELDS(itemType, particle, starObj)

private:
    bool taken = false;
};

// A ship that follows the rocket once it is on the screen, and shoots.
class RR_Enemy : public Component {
public:
    float enemySpeed = 0.5f, enemyRotationSpeed = 4;  // as those of the rocket
    Ref<Object> bulletTemplate;
    std::vector<Ref<Object>> spawnPoints;  // its muzzles, in turn
    float bulletSpeed = 5;
    int fireRate = 1;  // a second
    Sound shoot;

    void started() override;
    void physicsStep() override;
    FIELDS(enemySpeed, enemyRotationSpeed, bulletTemplate, spawnPoints, bulletSpeed, fireRate, shoot)

private:
    void fire();
    Ref<RR_Player> playerObject;
    float cooldown = 0;
    size_t shotPos = 0;
};

class RR_ObstacleRotation : public Component {
public:
    float minSpeed = -30, maxSpeed = 30;  // degrees a second

    void started() override;
    void frame() override { object().rotate({0, 0, Speed * frameTime()}); }
    FIELDS(minSpeed, maxSpeed)

private:
    float Speed = 0;
};

class RR_RandomSprite : public Component {
public:
    std::vector<Picture> sprites;  // one of them by chance; the last one is only for the template itself

    void started() override;
    FIELDS(sprites)
};

class RR_SpaceDot : public Component {
public:
    std::vector<Color> colors;

    void started() override { get<Sprite>()->color = pick(colors); }
    FIELDS(colors)
};

// One piece of a wall. What lies on it is strewn anew each time that it comes again.
class RR_Wall : public Component {
public:
    std::vector<Ref<Object>> rocks, shadows, objects;

    void ResetObjects(float height);
    FIELDS(rocks, shadows, objects)
};

class RR_Field : public Component {
public:
    Ref<RR_Player> player;
    Ref<Object> mainCam;

    // ---- A row. Sizes are factors.
    Ref<Object> planetTemplate, satelliteTemplate, spaceShadowTemplate;
    int numOfBigPlanets = 2, numOfSmallPlanets = 3, numberOfSatellites = 3, numberOfShadows = 3;
    float bigPlanetMinSize = 1, bigPlanetMaxSize = 1.4f, smallPlanetMinSize = 0.5f, smallPlanetMaxSize = 0.8f;
    float satelliteSizeMin = 0.8f, satelliteSizeMax = 1, shadowSizeMin = 0.7f, shadowSizeMax = 1.4f;
    std::vector<Ref<Object>> coinTemplates, enemyTemplate;
    Ref<Object> fuelTemplate, powerTemplate, shieldTemplate;
    int numberOfCoins = 11, numberOfFuels = 3, numberOfPowers = 2, numberOfShields = 1, numberOfEnemies = 1;

    // ---- The walls
    Ref<Object> wallTemplate;
    int wallMapWidth = 4;  // half screens from the middle
    int numOfWalls = 2;    // on each side
    float wallHeight = 40;

    void InitObstacles();
    void showRows(bool on);  // all but the empty one in the middle
    void clearEnemies();
    void removeEnemy(Object& enemy);

    void frame() override;
    FIELDS(player, mainCam, planetTemplate, satelliteTemplate, spaceShadowTemplate, numOfBigPlanets,
           numOfSmallPlanets, numberOfSatellites, numberOfShadows, bigPlanetMinSize, bigPlanetMaxSize,
           smallPlanetMinSize, smallPlanetMaxSize, satelliteSizeMin, satelliteSizeMax, shadowSizeMin,
           shadowSizeMax, coinTemplates, enemyTemplate, fuelTemplate, powerTemplate, shieldTemplate,
           numberOfCoins, numberOfFuels, numberOfPowers, numberOfShields, numberOfEnemies, wallTemplate,
           wallMapWidth, numOfWalls, wallHeight)

private:
    struct Group {
        Ref<Object> object;
        float y;
        struct Taken {
            Vec2 place;
            float radius;
            bool harms;
        };
        std::vector<Taken> taken{};
    };
    Group& makeGroup(float y);
    void makeNextGroup(float y, bool enemiesEnabled);
    void makeObstacle(Group& group, const Ref<Object>& source, int count, Range sizes = 1);
    void makeShadows(Group& group);
    void makeEnemies(float y);
    Vec2 drawPlace(float y) const;
    std::optional<Vec2> freePlace(const Group& group, float radius, bool harms) const;
    void resetWalls();
    void moveWalls();

    std::vector<Group> groups;
    std::vector<Ref<Object>> enemies, walls;
};

// Shows for a moment where a finger came down.
class RR_TapEffects : public Component {
public:
    Ref<Object> tapTemplate;

    void started() override { effects = Pool(tapTemplate, object()); }
    void frame() override;
    FIELDS(tapTemplate)

private:
    Pool effects;
};

}  // namespace runners::rocket_run
